using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A player of the fielding side: bowler and keeper are fielders too.</summary>
public class Fielder : Component
{
    public const float GetReactionTime = 0.2f;

    /// <summary>Degrees that he turns in a frame at most.</summary>
    private const float FastestTurn = 10;

    /// <summary>Metres a second below which nobody sprints.</summary>
    private const float Jog = 4, Slowest = 2;

    private Tween? run;

    /// <summary>The direction to which he is turning.</summary>
    private float? facing;

    private (float Yaw, double Until) turning;

    public Character myCharacter { get; set; } = null!;
    public bool mIsFielderRunning { get; private set; }

    /// <summary>Where he runs, or has run last.</summary>
    public Vector3 Destination { get; private set; }

    /// <summary>What he can do with this ball.</summary>
    public FielderStrength Strength { get; set; } = new() { Pace = 0.15f };

    /// <summary>Seconds he needs for a metre.</summary>
    public float GetTimeToCoverUnitDistance => Strength.Pace;

    /// <summary>
    /// From where he reckons what he can reach; nothing: from where he stands. Who bowls still runs out when the batter hits, and a keeper still steps across,
    /// at one device a step farther than at the other: both must think of one place.
    /// </summary>
    public Vector3? Post { get; set; }

    private Vector3 Start => Post ?? Position;

    public float GetTimeToReachPos(Vector3 aTargetPos) =>
        Vector3.Distance(Start with { Y = 0 }, aTargetPos with { Y = 0 }) * GetTimeToCoverUnitDistance;

    /// <summary>From the start of an attempt until the ball is in his hand.</summary>
    public float SecondsToTake(AnimIdForBowlerAndFielder attempt) => myCharacter.LengthOf(attempt) * myCharacter.ContactOf(attempt);

    /// <summary>Where a ball is for him: x to his right, z ahead.</summary>
    public Vector3 Sees(Vector3 ball) => Object.ToLocal(ball + Position - Start);

    /// <summary>Runs straight to a place, at a pace that brings him there in time.</summary>
    public void StartRunning(float aReachTime, Vector3 aDestinationPoint, Action? aCallBack)
    {
        StopFielderRunning();
        Object.CancelTweens();
        ResetFielderAfterFinishAnimation();
        mIsFielderRunning = true;
        Destination = aDestinationPoint;
        var distance = Vector3.Distance(Position with { Y = 0 }, aDestinationPoint with { Y = 0 });
        LookTowards(aDestinationPoint);
        var speed = distance / MathF.Max(aReachTime, 0.01f);
        // For so little nobody takes a step: he reaches for the ball.
        var stays = distance <= 0.3f;
        // A jog slower than this would be a dance on the spot: he is there early, and waits.
        var (pace, late) = speed < Slowest && !stays ? (Slowest, aReachTime - distance / Slowest) : (speed, 0);
        if (!stays) myCharacter.RunAt(pace < Jog ? AnimIdForBowlerAndFielder.SlowRunning : AnimIdForBowlerAndFielder.FielderRunningInPlace, pace);
        // Whatever he was about to do is over, also where he only waits: a keeper does not step on to where the delivery would have come.
        else myCharacter.EaseInto(AnimIdForBowlerAndFielder.FielderReadyToField, 0.1f);
        run = Object.MoveTo(stays ? Position : aDestinationPoint with { Y = Position.Y }, aReachTime - late).Then(() =>
        {
            if (late <= 0)
            {
                Arrive();
                return;
            }
            StandReady();
            run = Object.After(late, Arrive);
        });

        void Arrive()
        {
            mIsFielderRunning = false;
            aCallBack?.Invoke();
            // Who is there, and finds nothing to do, stands.
            if (!mIsFielderRunning) StandReady();
        }

        void StandReady()
        {
            if (MovesHisLegs) myCharacter.EaseInto(AnimIdForBowlerAndFielder.FielderReadyToField, 0.15f);
        }
    }

    /// <summary>Who is there before the ball is still on duty, but he stands.</summary>
    public bool MovesHisLegs => myCharacter.CurrentState is nameof(AnimIdForBowlerAndFielder.FielderRunningInPlace)
        or nameof(AnimIdForBowlerAndFielder.SlowRunning);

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
        facing = null;
        mIsFielderRunning = false;
    }

    /// <summary>Turns to a point as a man does: fast, but not at once.</summary>
    public void LookTowards(Vector3 point)
    {
        if (Vector3.DistanceSquared(Position with { Y = 0 }, point with { Y = 0 }) > 0.01f) facing = YawTo(point);
    }

    /// <summary>For those whom nobody sees, or who stand anew.</summary>
    public void LookAtGround(Vector3 point)
    {
        facing = null;
        if (Vector3.DistanceSquared(Position with { Y = 0 }, point with { Y = 0 }) > 0.01f) Object.LookAt(point with { Y = Position.Y });
    }

    /// <summary>The direction to a point, as degrees from +z.</summary>
    public float YawTo(Vector3 point) => Angles.YawOf(point - Position);

    /// <summary>Where he looks, or will look in a moment.</summary>
    public float Heading => Time.Now < turning.Until ? turning.Yaw : facing ?? myCharacter.Facing;

    public void TurnTo(float yaw, float seconds)
    {
        (facing, turning) = (null, (yaw, Time.Now + seconds));
        Object.TurnTo(Angles.FromEuler(new Vector3(0, yaw, 0)), seconds);
    }

    /// <summary>Moves through his own animation and leaves the place where it ends to the next one. Whoever was running has stopped.</summary>
    /// <param name="at">The share of the animation after which it goes on.</param>
    public void Play(AnimIdForBowlerAndFielder id, Action? then = null, float at = 0.99f)
    {
        StopFielderRunning();
        Object.CancelTweens();
        ResetFielderAfterFinishAnimation();
        myCharacter.PlayDirectAnimation(id, at, then);
    }

    protected override void OnUpdate()
    {
        if (facing is not { } yaw) return;
        var now = Object.Euler.Y;
        var left = Angles.Between(now, yaw);
        Object.Euler = new Vector3(0, now + Math.Clamp(left * 0.22f, -FastestTurn, FastestTurn), 0);
        if (MathF.Abs(left) < 0.5f) facing = null;
    }
}
