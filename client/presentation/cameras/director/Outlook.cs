using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What becomes of the ball, and when: whoever films it knows that before those who look on, and counts in their seconds.</summary>
internal sealed class Outlook(UniCamController director) : Crew(director)
{
    /// <summary>So shortly before it he is as good as there.</summary>
    public const float AlmostThere = 0.35f;

    /// <summary>A no-ball may go over the rope, too.</summary>
    public BallResult Result => Match.mScoreManager.ResultBehindNoBall;

    public Vector3 MeetingPoint => Match.Chase.fielderBallIntersectPoint;

    /// <summary>What comes now is the umpire's, or nobody's.</summary>
    public bool IsBallOver =>
        Match.mCurrentGamePlayState is GamePlayState.eNone or GamePlayState.eDroneUmpireState or GamePlayState.eRelaxState or GamePlayState.eTransiction;

    /// <summary>While the ball is in the field the game runs faster than our clocks.</summary>
    public static float ForUs(float seconds) => seconds / MathF.Max(Time.Scale, 0.5f);

    public bool IsFlying
    {
        get
        {
            const float low = 2.5f;
            return Match.mCurrentGamePlayState == GamePlayState.eBallInField && (BallAt.Y > low || Match.ActualBody.Velocity.Y > low);
        }
    }

    public float SecondsToGround
    {
        get
        {
            const float gravity = 9.81f;
            var up = Match.ActualBody.Velocity.Y;
            return ForUs((up + MathF.Sqrt(up * up + 2 * gravity * MathF.Max(BallAt.Y, 0))) / gravity);
        }
    }

    /// <summary>Until somebody has the ball, or it is over the rope.</summary>
    public float SecondsToPickUp
    {
        get
        {
            var chase = Match.Chase;
            return ForUs(Match.Foresight.mIsHitBoundary
                ? RopeSeat.AtRope.From * Match.Foresight.GetTimeForBallToReachBoundary - Match.Ball.mCurrentBallInFieldTime
                : chase.fielderWaitTime + chase.fielderRunningTime - chase.SecondsSinceStart);
        }
    }

    /// <summary>Until there is something else to see: he has the ball, or waits for it, or it comes to the rope.</summary>
    public float SecondsOfChase => IsFlying && Catch.IsTried ? SecondsToPickUp - AlmostThere
        : Result.IsBoundary() && Match.Foresight.mIsHitBoundary
        ? ForUs(Rope.Seat.From * Match.Foresight.GetTimeForBallToReachBoundary - Match.Ball.mCurrentBallInFieldTime)
        : SecondsToPickUp;

    public float SecondsToSetOff => ForUs(Match.Chase.fielderWaitTime - Match.Chase.SecondsSinceStart);

    public bool HasGivenUp(Fielder chaser) => Match.Chase.mFielderStartRunningAfterWaitTime && !chaser.mIsFielderRunning;

    /// <summary>Behind the striker's back it is there before one thinks.</summary>
    public bool GoesBehind => Match.Shot.GetCurrentShotAngle is > 120 and < 240;
}
