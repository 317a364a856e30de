using System.Numerics;

namespace Quorvale;

// Early, late or just right: told by where the ball is along the pitch when the batter plays.
public sealed partial class PhysicsSceneManager
{
    public BatsmanHitTiming currentHitTiming { get; private set; } = BatsmanHitTiming.eLateTiming;

    /// <summary>Time slows down while the shot can be played: a help of the tutorial.</summary>
    public bool mIsTimingAssistOn { get; set; }

    /// <summary>A green stretch on the pitch says where the ball must be: a help for the first two matches.</summary>
    public bool mIsPerfectTimeZoneOnPitchOn => IsTutorial || MatchPlayed is 1 or 2;

    public bool IsPerfectTimeZoneOnPitchShown => mIsPerfectTimeZoneOnPitchOn && IsStriker
        && mCurrentGamePlayState is >= GamePlayState.eBowlerRunnerUp and < GamePlayState.eBallInField;

    private bool isTimeHeld;

    /// <summary>Matches that the player has played, this one counted in.</summary>
    public int MatchPlayed { get; set; } = UserSession.Instance.MatchPlayed;

    /// <summary>Depth at which the stroke meets the ball.</summary>
    public float GetBatBallConnectionPoint_Z() => mBallIndex is > 0 and < Points ? dataHolder[mBallIndex].Z : mBatsmanManager.GetStrikerBatsmanPos.Z;

    /// <summary>Lays the windows before a stroke is chosen: where strokes meet most balls.</summary>
    public void ForeseeTiming()
    {
        const float usualDepth = -11.7f;
        mBallIndex = Array.FindIndex(dataHolder, point => point.Z <= usualDepth);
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
        var match = IsTutorial ? 0 : MatchPlayed;
        if ((IsTutorial || match is >= 1 and <= 5) && DataContainer.Instance.balancingValueHolder.TimingValue(match, bowling.IsSpinBowlingClass()) is { } eased)
            (distance, average, good, perfect) = (eased[0], eased[1], eased[2], eased[3]);
        mBatsmanManager.mTimingRange.UpdatePerfectNLate(GetBatBallConnectionPoint_Z(), distance, average, good, perfect);
        if (!IsTutorial) RaiseTimingBoosts(battingTeam);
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

    /// <summary>Seconds until the ball pitches.</summary>
    public float GetBallSpottingTime() => dataTimeHolder[Math.Min(ballHitGroundIndex, Points - 1)] - dataTimeHolder[Math.Min(mCurrentBallIndex, Points - 1)];

    /// <summary>How far turn and bounce take the ball from where it seemed to go.</summary>
    public Vector2 GetBallDiviation()
    {
        var off = GetPredictedBallHitPos() - GetOffsetPoseFromPredictedPose();
        return new Vector2(off.X, off.Y);
    }

    /// <summary>A pupil who lets go too early or too late sees the next ball slower, until he hits one.</summary>
    private void CheckForTimingAssistIsRequired()
    {
        if (!IsTutorial || !IsBatting) return;
        if (CurrentBatsmanOutput.IsHit()) mIsTimingAssistOn = false;
        else if (CurrentBatsmanOutput is BatsmanOutput.eEarlyMiss or BatsmanOutput.eLateMiss) mIsTimingAssistOn = true;
    }

    private void HoldTimeWhileShotIsPossible(float ballZ)
    {
        var isNow = mIsTimingAssistOn && IsStriker && mCurrentGamePlayState == GamePlayState.eBowlerThrowBall
            && ballZ < GetTimingRange(BatsmanHitTiming.eAverageBeginningTiming).X && ballZ > GetTimingRange(BatsmanHitTiming.eAverageEndTiming).Y;
        if (isNow == isTimeHeld) return;
        isTimeHeld = isNow;
        BattingController?.UpdateTimingAssistEffect(isNow);
    }

    /// <summary>As wide as the striker's skill makes them against this bowler.</summary>
    private (float Distance, float Average, float Good, float Perfect) StrikersWindows =>
        mBatsmanManager.mStrikerBatsman!.Attribute.WindowsAgainst(CurrentBowler.GetMyBowllingClass, GetBatsmanBowlerLevelDiff());

    private float WindowEnd(BatsmanHitTiming window) => GetTimingRange(window).Y;
}
