using Api;
using Quorvale.Engine;

namespace Quorvale;

// How a match ends, and how its players hear of it.
public sealed partial class MatchFlow
{
    /// <summary>The backend alone says who has won a match between players.</summary>
    private void EndWithOpponent(NotifyMatchEnd word)
    {
        var (won, by) = (word.WinnerId == Me.UserId, (WonBy)word.WonBy);
        // The next match, on which both had agreed, has ended before it began.
        if (rematch.Now == Rematch.Standing.Begins)
        {
            Manager.Last.News = LastMatch.NewsOf(word);
            rematch.MissOpponent();
            return;
        }
        // The backend has lost it after the last ball: whoever waits for his prize must not read that he has won.
        if (Result != null && word.IsMatchInvalid) Manager.Last.News = IsForNothing ? null : LastMatch.NewsOf(word);
        else if (Result != null)
        {
            Result = Result with { Won = won };
            GameFlowManager.Instance.mGameWinThrough = Verdict.Of(won, by).Through;
        }
        else if (play == null && stake is not { IsWatched: true })
        {
            Manager.Last.News = LastMatch.NewsOf(word);
            TellOfLastMatch();
        }
        // Both were away: nobody has won.
        else if (word.IsMatchInvalid) stake?.CallOff();
        // What was played to its end is seen to its end.
        else if (by is WonBy.Surrender or WonBy.LostLine) stake?.End(won, by);
    }

    /// <summary>Whoever closed the game in the middle of a match hears in the lobby what became of it.</summary>
    private void TellOfLastMatch()
    {
        if (GameFlowManager.Instance.GetCurrentGameFlowState != GameFlowState.eLobbyState || Manager.Last.News is not { } news) return;
        Manager.Last.News = null;
        UnseenResult.Forget();
        GenericToastMsg.Instance.ShowToast(ToastIcon.None, news);
    }

    private void OnMatchFinish(bool won)
    {
        var match = play!.Match;
        if (Kind == MatchType.eTutorialMatch)
        {
            // Whoever leaves his coach needs him no longer, least of all in the match that may follow at once.
            Lessons.UnLoadTutorial();
            LeaveLesson();
            return;
        }
        if (Kind == MatchType.eEventModeMatch_TopScorer)
        {
            EventMatch.KeepScore(match);
            this.After(LastLook, () => Event!.ShowResult(match));
            return;
        }
        if (Result != null) return;
        var (ours, theirs) = (match.scoreboard.myTeamStats, match.scoreboard.oppnTeamStats);
        var isForfeited = !match.Fixture.IsPlayedToItsEnd;
        if (Kind == MatchType.ePracticeModeMatch)
        {
            stake?.Release();
            // It has one innings only, so it never comes to the end of the second one.
            isForfeited = match.scoreboard.Verdict is { Through: GameWinThrough.eLossBySelfForfeited };
            // Before the first ball there is nothing to tell of it.
            if (isForfeited && (IsFirstMatchDue || ours.totalBalls + theirs.totalBalls == 0))
            {
                LeaveLesson();
                return;
            }
            Result = stake!.ScoreOf(match, won, isForfeited);
            this.After(LastLook, TellResult);
            return;
        }
        // Whoever leaves a moment after the other one has won.
        var verdict = stake!.Verdict ?? match.scoreboard.Verdict!.Value;
        Finish(stake.ScoreOf(match, verdict.WeWon, isForfeited) with { StarBatsman = LegendRecords.SetMyStarBatsman(ours.batsmanStats),
            StarBowler = LegendRecords.SetMyStarBowler(ours.bowlerStats), Advice = match.CoachsNotes.Advice }, verdict, ours, theirs);
    }

    private static bool IsFirstMatchDue => MatchKinds.IsFriendlyDue && Me.Lessons.FtueProgress >= TutorialV2Controller.LessonsOver;

    /// <summary>
    /// Into the lobby. Whoever knows enough and has not played yet goes from his practice straight into his
    /// first match, as long as it is for nothing.
    /// </summary>
    private static void LeaveLesson() => Signals.Get<GamePlayRunningSignals>().Dispatch(
        IsFirstMatchDue ? GamePlayRunningSignals.ToFirstTour : GamePlayRunningSignals.ToLobby);

    private void Finish(FinalScore result, Verdict verdict, Team ours, Team theirs)
    {
        stake?.Release();
        // What the match before has brought may have come late.
        Result = Me.Earnings.mIsMatchEndRewardUpdatedLocally ? result : result with { CoinsBefore = Me.Coins, TrophiesBefore = Me.Trophy };
        GameFlowManager.Instance.mGameWinThrough = verdict.Through;
        if (verdict.Through == GameWinThrough.eWinByDisconnected) rematch.MissOpponent();
        MatchKinds.Remember(Kind, Stadium, Result);
        (HighlightManager.Instance.Match.mWon, HighlightManager.Instance.Match.mIsDraw) = (result.Won, result.IsDraw);
        comingBackToLobbyFromGameplay = !IsForNothing;
        MatchReport.Send(Kind, Result, verdict, ours, theirs, batsFirst: play is { Match.scoreboard.Ours: BattingSide.First });
        // Who has won by their wrong balls celebrates like any other winner.
        var isEarned = !Result.Forfeited || verdict.Through is GameWinThrough.eWinByExceedExtraBalls or GameWinThrough.eLossByExceedExtraBalls;
        if (Kind == MatchType.eFirstTraineeMatchOutdoor && !isEarned)
        {
            // Whoever leaves a friendly has seen enough of it, and hears in the lobby how it ended.
            Signals.Get<GamePlayRunningSignals>().Dispatch(GamePlayRunningSignals.ToLobby);
            if (!Result.Won) GenericToastMsg.Instance.ShowToast(ToastIcon.None, "YOU QUIT, SO THE MATCH IS LOST. A FRIENDLY COSTS YOU NOTHING.");
            return;
        }
        // Where nobody has won, nobody runs a lap.
        if (isEarned && play is { Match.Fixture.HasWinner: true } played)
            this.After(LastLook, () => played.ShowTeamWinMatchEndCutscene(OnVictorySceneFinished));
        else this.After(isEarned ? LastLook : 0, TellResult);
    }

    private void OnVictorySceneFinished()
    {
        TransitionScreenGameplay.PlayTransitionWithPause(null, new BatBallInfo(play!.Match).GetCurrentBall);
        TellResult();
    }

    private static void TellResult() => Signals.Get<VsWindowSignals>().Dispatch(VsWindowSignals.MatchOver);
}
