using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A player of the fielding side: bowler and keeper are fielders too.</summary>
public class Fielder : Component
{
    private Tween? run;

    public Character myCharacter { get; set; } = null!;
    public bool mIsFielderRunning { get; private set; }

    /// <summary>Seconds he needs for a metre.</summary>
    public float GetTimeToCoverUnitDistance { get; set; } = 0.14f;

    public float GetTimeToReachPos(Vector3 aTargetPos) =>
        Vector3.Distance(Position with { Y = 0 }, aTargetPos with { Y = 0 }) * GetTimeToCoverUnitDistance;

    public void StartRunning(float aReachTime, Vector3 aDestinationPoint, Action? aCallBack)
    {
        StopFielderRunning();
        mIsFielderRunning = true;
        run = Object.MoveTo(aDestinationPoint with { Y = Position.Y }, aReachTime).Then(() =>
        {
            mIsFielderRunning = false;
            aCallBack?.Invoke();
        });
    }

    /// <summary>The object follows to where the animation has carried the player.</summary>
    public void ResetFielderAfterFinishAnimation()
    {
        Position = myCharacter.RootPosition with { Y = Position.Y };
        myCharacter.Object.LocalPosition = Vector3.Zero;
    }

    public void StopFielderRunning()
    {
        run?.Cancel();
        mIsFielderRunning = false;
    }
}
