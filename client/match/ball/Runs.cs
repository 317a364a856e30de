using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The batters' runs: taps of the player, wishes of the computer, and taps that come from the other device.</summary>
public sealed class Runs(Ball ball) : BallPart(ball)
{
    /// <summary>When a batter was last home, at each end.</summary>
    private readonly float?[] home = new float?[2];

    public int strikerRunningCount { get; set; }
    public int nonStrikerRunningCount { get; set; }
    public bool mRunBtnClicked { get; set; }
    public bool isDiveBtnClicked { get; set; }

    /// <summary>Runs that both batters have completed in this ball.</summary>
    public int totalCountThroughRunning { get; set; }

    /// <summary>Taps of the other side, to be made here at the same moment of the ball.</summary>
    public List<RunningBwWicketData> mRunningBwWicketDataList { get; } = [];

    /// <summary>All that the striker has called in this ball.</summary>
    public List<RunningBwWicketData> Calls { get; } = [];

    private void Call(int what) => Calls.Add(new RunningBwWicketData { mRunOrCancleRunOrDive = what, mBallDistanceFromStriker = Ball.mCurrentBallInFieldTime });

    public void OnClickRunBnt()
    {
        if (!AtWork.Striker.CanRun || !mBatsmanManager.BetweenWickets.MayRunOn) return;
        mRunBtnClicked = true;
        Call(MatchCodes.SetsOff);
        if (IsBatting) Ball.Moments.Note(BallMoment.RunAsked);
        if (IsBatting) Exchange?.BroadcastRunningBwWicketDataToOpponent(MatchCodes.SetsOff);
        if (mScoreManager.currentBallResult != BallResult.eNoBall) uniCamGroundEvents.OnSwitchCam(Shot.IsOffside);
        mBatsmanManager.BetweenWickets.WantToTakeRun(BatsmanSubState.eStriker);
        mBatsmanManager.BetweenWickets.UpdateRunInstructionForNonStriker();
    }

    public void OnClickCancleRunBtn()
    {
        if (!mBatsmanManager.BetweenWickets.MayTurnBack) return;
        Call(MatchCodes.TurnsBack);
        if (IsBatting) Exchange?.BroadcastRunningBwWicketDataToOpponent(MatchCodes.TurnsBack);
        mBatsmanManager.BetweenWickets.WantToCancleRun(BatsmanSubState.eStriker);
        mBatsmanManager.BetweenWickets.UpdateCancleRunInstructionForNonStriker();
    }

    /// <summary>The runner dives for the crease that the throw goes to.</summary>
    public void OnClickDiveBtn()
    {
        isDiveBtnClicked = true;
        var (atBowler, version) = (Chase.mCurrentThrowBallEnd == ThrowBallEnd.eBowlerEnd, Chance.Int(0, 2));
        var call = (atBowler, version) switch { (false, 0) => 2, (false, _) => 5, (true, 0) => 3, _ => 4 };
        Call(call);
        if (IsBatting) Exchange?.BroadcastRunningBwWicketDataToOpponent(call);
        mBatsmanManager.BetweenWickets.WantToDive(atBowler, version);
    }

    private void NoteWhoIsHome(Batsman batter) =>
        home[(int)(batter.mCurrentRunningState == RunningState.eStayInStrikerCrease ? ThrowBallEnd.eWkEnd : ThrowBallEnd.eBowlerEnd)] =
        Ball.mCurrentBallInFieldTime;

    /// <summary>The stumps are broken there: by how many seconds the batter has made his ground, or below zero missed it. Nothing when nobody ran.</summary>
    public float? MarginAt(ThrowBallEnd end, bool isOut) => isOut ? -MathF.Max(SecondsHome(end), 0.01f) : Ball.mCurrentBallInFieldTime - home[(int)end];

    public void OnStrikerReachedInCrease(bool aIsSuccess)
    {
        NoteWhoIsHome(mBatsmanManager.mStrikerBatsman!);
        if (IsBatting)
        {
            if (mScoreManager.currentBallResult == BallResult.eRunOut) BattingController?.DisableRunOption();
            else BattingController?.ResetRunBtnActiveState();
        }
        if (!aIsSuccess) return;
        strikerRunningCount++;
        if (nonStrikerRunningCount >= strikerRunningCount) CountRun();
    }

    public void OnNonStrikerReachedInCrease(bool aIsSuccess)
    {
        NoteWhoIsHome(mBatsmanManager.mNonStrikerBatsman!);
        if (!aIsSuccess) return;
        nonStrikerRunningCount++;
        if (strikerRunningCount >= nonStrikerRunningCount) CountRun();
    }

    public void EnableDiveOption(bool on) => BattingController?.EnableDiveOption(on);
    public void DisableRunOption() => BattingController?.DisableRunOption();
    public void OnFinishDive() => BattingController?.OnFinishDive();

    private void CountRun()
    {
        if (IsBatting) EnableDiveOption(false);
        if (mScoreManager.currentBallResult is BallResult.eRunOut or BallResult.eCatchOut) return;
        // Once it is said what the ball has brought, late runs are in vain.
        if (Ball.IsScored || mCurrentGamePlayState >= GamePlayState.eDroneUmpireState) return;
        totalCountThroughRunning++;
        if (IsBowling && Fixture.isSinglePlayClicked) mBattingAIController.CheckForAIToTakeRun(totalCountThroughRunning);
    }

    public void CheckRunningBwWicketForBowlingTeam()
    {
        if (!IsBowling || mRunningBwWicketDataList.Count == 0) return;
        var tap = mRunningBwWicketDataList[0];
        if (Ball.mCurrentBallInFieldTime < tap.mBallDistanceFromStriker) return;
        mRunningBwWicketDataList.RemoveAt(0);
        if (tap.mRunOrCancleRunOrDive > 1) Call(tap.mRunOrCancleRunOrDive);
        switch (tap.mRunOrCancleRunOrDive)
        {
            case MatchCodes.SetsOff: OnClickRunBnt(); break;
            case MatchCodes.TurnsBack: OnClickCancleRunBtn(); break;
            case 2 or 5: mBatsmanManager.BetweenWickets.WantToDive(false, tap.mRunOrCancleRunOrDive == 5 ? 1 : 0); break;
            case 3 or 4: mBatsmanManager.BetweenWickets.WantToDive(true, tap.mRunOrCancleRunOrDive == 4 ? 1 : 0); break;
        }
    }

    public IEnumerable<Wait> WaitAndCheckForNonStrikerReturn()
    {
        yield return Wait.Seconds(1);
        if (!mRunBtnClicked) mBatsmanManager.Moods.PlayNonStrikerBackToCreaseAnimationBeforeRun();
    }

    /// <summary>By how much the batters beat the throw: those who run, or those who would set off now. Below zero somebody is run out.</summary>
    public float SecondsToSpare => mFielderManager.InHand.GetSecondsToStumps() - SecondsHome(Chase.mCurrentThrowBallEnd);

    /// <summary>Both are at home, and nobody who set off now could make another run: what is still in the air changes nothing.</summary>
    public bool AreSettled => !mBatsmanManager.BetweenWickets.IsAnyBatsmanOutsideCrease()
        && (Exchange is { IsSlave: true } ? Exchange.isBatsmanScoreReceived : SecondsToSpare < -Foolhardy);

    /// <summary>Seconds by which even somebody who hopes for a bad throw would be run out.</summary>
    private const float Foolhardy = 0.4f;

    /// <summary>Until whoever runs to that end has his bat over the line; with both at home, as if they set off now.</summary>
    public float SecondsHome(ThrowBallEnd end) => mBatsmanManager.BetweenWickets.RunnerTo(end) is { } runner ? SecondsLeft(runner, end)
        : mBatsmanManager.BetweenWickets.IsAnyBatsmanOutsideCrease() ? 0
        : SecondsForNextRun(end);

    /// <summary>The same for a run that would be called now. Who still runs to the other end has to come home there first.</summary>
    public float SecondsForNextRun(ThrowBallEnd end)
    {
        const float toSetOff = 0.3f;
        var from = end == ThrowBallEnd.eWkEnd ? ThrowBallEnd.eBowlerEnd : ThrowBallEnd.eWkEnd;
        var late = mBatsmanManager.BetweenWickets.RunnerTo(from);
        return (late == null ? 0 : SecondsLeft(late, from)) + toSetOff + (2 * Pitch.Crease - ReachOfBat) * AtWork.For(late ?? mBatsmanManager.mStrikerBatsman!).Pace;
    }

    private float SecondsLeft(Batsman runner, ThrowBallEnd end) =>
        MathF.Max(MathF.Abs((end == ThrowBallEnd.eWkEnd ? -Pitch.Crease : Pitch.Crease) - runner.Position.Z) - ReachOfBat, 0) * AtWork.For(runner).Pace;

    private const float ReachOfBat = 2;

    public bool IsBatsmanOrNonStrikerCloseCallWhileRunning => IsStretching(Striker) || IsStretching(mBatsmanManager.mNonStrikerBatsman!.myCharacter);

    /// <summary>He throws himself home, or reaches for his line.</summary>
    public static bool IsStretching(Character batter) => batter.CurrentState is nameof(AnimIdForBatsman.DiveRunner) or nameof(AnimIdForBatsman.DiveRunner_v2)
        or nameof(AnimIdForBatsman.ReachInsideCrease);
}
