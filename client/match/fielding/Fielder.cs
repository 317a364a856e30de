using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A player of the fielding side: bowler and keeper are fielders too.</summary>
public class Fielder : Component
{
    public const float GetReactionTime = 0.2f;

    private Tween? run;

    public Character myCharacter { get; set; } = null!;
    public bool mIsFielderRunning { get; private set; }

    /// <summary>Seconds he needs for a metre.</summary>
    public float GetTimeToCoverUnitDistance { get; set; } = 0.15f;

    public float GetTimeToReachPos(Vector3 aTargetPos) =>
        Vector3.Distance(Position with { Y = 0 }, aTargetPos with { Y = 0 }) * GetTimeToCoverUnitDistance;

    /// <summary>Runs straight to a place, at a pace that brings him there in time.</summary>
    public void StartRunning(float aReachTime, Vector3 aDestinationPoint, Action? aCallBack)
    {
        StopFielderRunning();
        mIsFielderRunning = true;
        var distance = Vector3.Distance(Position with { Y = 0 }, aDestinationPoint with { Y = 0 });
        if (distance > 0.3f) myCharacter.RunAt(AnimIdForBowlerAndFielder.FielderRunningInPlace, distance / MathF.Max(aReachTime, 0.01f));
        run = Object.MoveTo(aDestinationPoint with { Y = Position.Y }, aReachTime).Then(() =>
        {
            mIsFielderRunning = false;
            aCallBack?.Invoke();
        });
    }

    /// <summary>The object follows to where the animation has carried the player, and looks his way.</summary>
    public void ResetFielderAfterFinishAnimation()
    {
        var (place, facing) = (myCharacter.RootPosition, myCharacter.Object.Rotation);
        Position = place with { Y = Position.Y };
        Object.Rotation = facing;
        myCharacter.ResetCharData();
    }

    public void StopFielderRunning()
    {
        run?.Cancel();
        mIsFielderRunning = false;
    }

    public void LookAtGround(Vector3 point)
    {
        if (Vector3.DistanceSquared(Position with { Y = 0 }, point with { Y = 0 }) > 0.01f) Object.LookAt(point with { Y = Position.Y });
    }

    /// <summary>The direction to a point, as degrees from +z.</summary>
    public float YawTo(Vector3 point) => float.RadiansToDegrees(MathF.Atan2(point.X - Position.X, point.Z - Position.Z));

    public void TurnTo(float yaw, float seconds) => Object.TurnTo(Angles.FromEuler(new Vector3(0, yaw, 0)), seconds);

    /// <summary>Moves through his own animation and leaves the place where it ends to the next one.</summary>
    public void Play(AnimIdForBowlerAndFielder id, Action? then = null)
    {
        ResetFielderAfterFinishAnimation();
        myCharacter.PlayDirectAnimation(id, 0.99f, then);
    }
}
