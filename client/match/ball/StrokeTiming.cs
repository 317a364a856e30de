using System.Numerics;

namespace Quorvale;

/// <summary>Early, late or just right: told by where the ball is along the pitch when the batter plays.</summary>
public sealed class StrokeTiming(Ball ball) : BallPart(ball)
{
    public BatsmanHitTiming currentHitTiming { get; set; } = BatsmanHitTiming.eLateTiming;

    /// <summary>A green stretch on the pitch says where the ball must be: a help for the first two matches.</summary>
    public bool mIsPerfectTimeZoneOnPitchOn => IsTutorial || Fixture.MatchPlayed is 1 or 2;

    public bool IsPerfectTimeZoneOnPitchShown => mIsPerfectTimeZoneOnPitchOn && IsStriker
        && mCurrentGamePlayState is >= GamePlayState.eBowlerRunnerUp and < GamePlayState.eBallInField;

    /// <summary>Depth at which the stroke meets the ball.</summary>
    public float GetBatBallConnectionPoint_Z() => ShotSearch.mBallIndex is > 0 and < Trajectory.Points ? Trajectory.dataHolder[ShotSearch.mBallIndex].Z : mBatsmanManager.GetStrikerBatsmanPos.Z;

    /// <summary>Lays the windows before a stroke is chosen: where strokes meet most balls.</summary>
    public void ForeseeTiming()
    {
        const float usualDepth = -11.7f;
        ShotSearch.mBallIndex = Array.FindIndex(Trajectory.dataHolder, point => point.Z <= usualDepth);
        UpdateTimingBasedOnBatBallConnectionPose(battingTeam: true);
    }

    /// <summary>Lays the seven windows for this ball in front of the point where the stroke meets it.</summary>
    public void UpdateTimingBasedOnBatBallConnectionPose(bool battingTeam)
    {
        var bowling = CurrentBowler.GetMyBowllingClass;
        if (bowling == BowlingClass.eNone) return;
        var (distance, average, good, perfect) = StrikersWindows;
        if (!IsTutorial && mAbilityManager.GetCurrentBattingAbilityType() == AbilityType.eHundredPercent)
        {
            mBatsmanManager.mTimingRange.UpdatePerfectNLate(GetBatBallConnectionPoint_Z(), distance, 0, 0, perfect + 2 * (good + average));
            return;
        }
        var match = IsTutorial ? 0 : Fixture.MatchPlayed;
        if ((IsTutorial || match is >= 1 and <= 5) && DataContainer.Instance.balancingValueHolder.TimingValue(match, bowling.IsSpinBowlingClass()) is { } eased)
            (distance, average, good, perfect) = (eased[0], eased[1], eased[2], eased[3]);
        mBatsmanManager.mTimingRange.UpdatePerfectNLate(GetBatBallConnectionPoint_Z(), distance, average, good, perfect);
        if (!IsTutorial) Match.RaiseTimingBoosts(battingTeam);
    }

    /// <summary>The window that a ball at this depth is in. A mark belongs to the window nearer the bowler.</summary>
    public void UpdateShotTimingV2(float aBallZPos)
    {
        currentHitTiming = BatsmanHitTiming.eEarlyTiming;
        if (aBallZPos > WindowEnd(BatsmanHitTiming.eEarlyTiming)) return;
        do currentHitTiming++;
        while (currentHitTiming < BatsmanHitTiming.eLateTiming && !(aBallZPos >= WindowEnd(currentHitTiming)));
    }

    public Vector2 GetTimingRange(BatsmanHitTiming window) => mBatsmanManager.mTimingRange.Range(window);

    /// <summary>As wide as the striker's skill makes them against this bowler.</summary>
    public (float Distance, float Average, float Good, float Perfect) StrikersWindows =>
        mBatsmanManager.mStrikerBatsman!.Attribute.WindowsAgainst(CurrentBowler.GetMyBowllingClass, Delivery.GetBatsmanBowlerLevelDiff());

    private float WindowEnd(BatsmanHitTiming window) => GetTimingRange(window).Y;
}
