/*
 * Boils one ball down to a ScoreBroadcastData record, or refills the score manager from a record
 * that came from the other device. UpdateMyScore does both, depending on whether it is handed a
 * record. The target is worked out from the two score holders, whose totals are only read here.
 * Wides and no-balls run on a counter of their own, which ends the match once it reaches
 * MaxNoBallCounterToLoose.
 */
namespace Quorvale;

// The totals of both sides, and the record that one ball's score becomes.
public sealed partial class PhysicsSceneManager
{
    public ScoreBroadcastData mScoreBroadcastData { get; private set; } = new();

    /// <summary>Runs that the batting side still needs; −1 without a target.</summary>
    public int mRequiredRunToWin { get; private set; } = -1;

    /// <summary>
    /// The holders belong to the two sides, not to the roles, so IsBatting decides which one is
    /// meant and the answer swaps with the innings.
    /// </summary>
    public ScoreHolder GetScoreHolderOfBattingTeam => IsBatting ? mMyScoreHolder : mOpponentScoreHolder;
    public ScoreHolder GetScoreHolderOfBowlingTeam => IsBatting ? mOpponentScoreHolder : mMyScoreHolder;

    private bool HasTarget => mFirstInningOver && (!isSinglePlayClicked || mIsBotMatch) && !IsTutorial;

    /// <param name="aScoreData">The score as the other device made it; none settles it here.</param>
    public void UpdateMyScore(ScoreBroadcastData? aScoreData)
    {
        if (aScoreData != null)
        {
            mScoreBroadcastData = aScoreData;
            totalCountThroughRunning = aScoreData.mCountThroughRunning;
            mScoreManager.currentBallResult = (BallResult)(int)aScoreData.mCurrentBallResult;
            // A received wide also raises the wrong-ball counter, so applying the same record
            // twice would count that wide twice.
            if (mScoreManager.currentBallResult == BallResult.eWideBall) DoAfterWide();
            mScoreManager.abilityRunMultiplier = aScoreData.mRunMultiplier;
            mScoreManager.mIsRunoutAtNoBall = aScoreData.mIsRunoutAtNoBallStatus;
            mScoreManager.resurveInCaseOfNoBall = (BallResult)aScoreData.mReserveInCaseOfNoball;
            mScoreManager.mBonusZoneScore = aScoreData.mBonusZoneScore;
            // Compared only after the fields above are filled in. A difference is just logged: the
            // record keeps the sender's Runs, and nothing is corrected.
            if (mScoreManager.CountedRuns(totalCountThroughRunning) is var here && here != aScoreData.Runs)
                Engine.Log.Warn($"The ball counts {aScoreData.Runs} for the batting side, and {here} here.");
            return;
        }
        var result = mScoreManager.currentBallResult;
        var isBoundary = result.IsBoundary() || mScoreManager.resurveInCaseOfNoBall.IsBoundary();
        // Must come before the record is built, which takes the running count twice. Two runs
        // already taken become 0 on a catch or an outdoor boundary; on a no-ball the boundary
        // stands in resurveInCaseOfNoBall instead.
        if (result == BallResult.eCatchOut || (IsOutdoor && isBoundary)) totalCountThroughRunning = 0;
        mScoreBroadcastData = new ScoreBroadcastData
        {
            mCountThroughRunning = totalCountThroughRunning,
            mCurrentBallResult = (float)result,
            mRunMultiplier = mScoreManager.abilityRunMultiplier,
            mIsRunoutAtNoBallStatus = mScoreManager.mIsRunoutAtNoBall,
            mReserveInCaseOfNoball = (int)mScoreManager.resurveInCaseOfNoBall,
            mBonusZoneScore = mScoreManager.mBonusZoneScore,
            Runs = mScoreManager.CountedRuns(totalCountThroughRunning),
            Striker = Striker.GetMyCharacterId,
        };
    }

    /// <summary>
    /// One more than the gap, because level scores do not win: 40 against 33 leaves 40 - 33 + 1 =
    /// 8. The value is stored, so it has to be set again when a total changes.
    /// </summary>
    public void SetRequiredRunToWin() => mRequiredRunToWin = HasTarget
        ? GetScoreHolderOfBowlingTeam.mTotalScore - GetScoreHolderOfBattingTeam.mTotalScore + 1 : -1;

    /// <summary>
    /// Strictly greater: at 40 against 40 the chase is still open.
    /// </summary>
    public bool CheckForScoreChased() => HasTarget && GetScoreHolderOfBattingTeam.mTotalScore > GetScoreHolderOfBowlingTeam.mTotalScore;

    /// <summary>Counts a wide or a no-ball against the bowling side.</summary>
    public void UpdateMaxExtraRunInfo()
    {
        if (isSinglePlayClicked && !mIsBotMatch) return;
        currentNoBallCounterToLoose++;
        HudDisplayUpdate.ShowRemaingWrongBall(currentNoBallCounterToLoose);
    }

    /// <summary>Who bowls too many wrong balls has lost.</summary>
    private bool ShowWinOrLoosForConcedingMaxExtra()
    {
        if (currentNoBallCounterToLoose < MaxNoBallCounterToLoose) return false;
        // Cleared before the forfeit is reported, so the same wrong balls cannot end a match a
        // second time.
        currentNoBallCounterToLoose = 0;
        OnMatchForfeit(aIsMyTeamWin: IsBatting, WonBy.WrongBalls);
        return true;
    }

    private void DoAfterWide()
    {
        mIsContinueAbility = mMayBeWideBall = true;
        UpdateMaxExtraRunInfo();
    }

    private void UpdateScoreboard()
    {
        HudDisplayUpdate.SetBatterText(Striker.GetMyCharacterId);
        HudDisplayUpdate.SetBowler(CurrentBowler.GetMyCharacterId);
        if (HasTarget) HudDisplayUpdate.DisplayTarget();
    }
}
