using Quorvale.Engine;

namespace Quorvale;

/// <summary>A zone of the ground that is worth something. The foreseen ball settles the result, the real one brings it.</summary>
public class ScorePointer : Component
{
    private ScoreManager mScoreManager = null!;
    private BallResult mMyPointResult;
    private int mMyDirection;

    public void InitScorePointer(ScoreManager aScoreManager, Collider zone, BallResult result, int direction)
    {
        (mScoreManager, mMyPointResult, mMyDirection) = (aScoreManager, result, direction);
        zone.Entered += OnEntered;
    }

    private void OnEntered(SphereBody ball)
    {
        if (ball.Object.Tag == "dummyBall")
        {
            if (mScoreManager.mIsCollisionAllowForDummyBall)
                mScoreManager.HitScorePointer(mMyPointResult, GameBehaviour.eNormal, ball.Position, mMyDirection);
            return;
        }
        mScoreManager.Strike(mMyPointResult, mMyDirection, ball.Position);
    }
}
