using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A zone of the ground that is worth something. The foreseen ball settles the result, the real one brings it.</summary>
public class ScorePointer : Component
{
    private ScoreManager mScoreManager = null!;
    private Func<Vector3, BallResult> worthAt = null!;
    private int mMyDirection;

    /// <param name="worth">Of a ball that comes into the zone there.</param>
    public void InitScorePointer(ScoreManager aScoreManager, Collider zone, Func<Vector3, BallResult> worth, int direction)
    {
        (mScoreManager, worthAt, mMyDirection) = (aScoreManager, worth, direction);
        zone.Entered += OnEntered;
    }

    private void OnEntered(SphereBody ball)
    {
        if (ball.Object.Tag == "dummyBall")
        {
            if (mScoreManager.mIsCollisionAllowForDummyBall)
                mScoreManager.HitScorePointer(worthAt(ball.Position), GameBehaviour.eNormal, ball.Position, mMyDirection);
            return;
        }
        mScoreManager.Strike(worthAt(ball.Position), mMyDirection, ball.Position);
    }
}
