using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Takes the match along with the flow of the game: loads the ground, lets it be played, reports the result, and clears the ground again.
/// </summary>
public sealed class MatchFlow : Component, IGameFlowFollower, IMatchOfFlow
{
    /// <summary>So long one may look at the last ball before the winners meet.</summary>
    private const float LastLook = 0.2f;

    /// <summary>Seconds that the other device may need longer to load the venue.</summary>
    private const float LongestWait = 20;

    private const int MatchesToKnowHisSide = 3;

    private readonly MatchGround venue = new();
    private ShortMatch? play;
    private Rematch rematch = null!;
    private Stake? stake;

    /// <summary>Where the match stands that somebody has come back to.</summary>
    private Api.PlayOn? soFar;

    /// <summary>The player himself has begun his game anew, and is on his way to the field.</summary>
    private static bool IsComingBack => Manager.Last.Waits != null;

    private static MatchManager Manager => MatchManager.Instance;
    private static UserSession Me => UserSession.Instance;
    private static TutorialV2Controller Lessons => TutorialV2Controller.Instance;

    public MatchFlow() => Start = new MatchStart(this);

    /// <summary>The way into each kind of match.</summary>
    public MatchStart Start { get; }

    public MatchType Kind { get; internal set; }
    public StadiumName Ground => Manager.Opponent?.Stadium ?? StadiumName.Outdoor_Mumbai;
    public StadiumType Stadium => Ground.Kind();
    public bool IsCustomMatch => Kind == MatchType.eRealPlayerCustomRoomMatch;
    public bool IsForNothing => Kind.IsForNothing();
    public bool IsAgainstPlayer => Manager.Opponent is { IsPlayer: true };
    public Toss Toss { get; private set; } = new(MatchType.eNone, null, weWon: false);

    /// <summary>Only the first matches under a roof begin with them.</summary>
    public bool IsShowRuleIndoor => Kind is MatchType.eLocalBotMatchIndoor or MatchType.eThirdLocalBotMatchIndoor && Stadium == StadiumType.eIndoor
        && Me.MatchPlayed <= RemoteConfigService.Instance.RemoteConfigData.CohortTypeForIndoorMatch switch { 0 => 3, 1 => 6, _ => -1 };

    public bool myteamWin => Result?.Won ?? false;

    /// <summary>Only while he plays for an event.</summary>
    internal EventMatch? Event { get; set; }

    /// <summary>After a match for trophies the league's table comes first, once.</summary>
    public bool comingBackToLobbyFromGameplay { get; set; }

    /// <summary>The last match, once it is over.</summary>
    public FinalScore? Result { get; private set; }

    protected override void OnCreated()
    {
        Game.Current.Provide(this);
        Game.Current.Provide<IMatchOfFlow>(this);
        Game.Current.Host.MayClose = new ClosingWindow(Object, () => PriceOfLeaving, on => play.OrNull()?.Match.Hold(this, on)).MayClose;
        Manager.OnAllMatchRelatedDataReceived += OnFound;
        rematch = Object.Add<Rematch>(made => made.Flow = this);
        Manager.Line.Settled += EndWithOpponent;
        Manager.Line.PlaysOn += GoOnFrom;
        Manager.Line.OnTossDecisionReceived += HearTheirChoice;
        Lessons.tutorial_VsmainmenuEvents.OnPracticeBtnPressed += Start.BeginTutorialMatch;
    }

    protected override void OnDestroyed()
    {
        Game.Current.Host.MayClose = null;
        Manager.OnAllMatchRelatedDataReceived -= OnFound;
        Manager.Line.Settled -= EndWithOpponent;
        Manager.Line.PlaysOn -= GoOnFrom;
        Manager.Line.OnTossDecisionReceived -= HearTheirChoice;
        if (TutorialV2Controller.HasInstance) Lessons.tutorial_VsmainmenuEvents.OnPracticeBtnPressed -= Start.BeginTutorialMatch;
    }

    private void HearTheirChoice() => Toss.TakeTheirChoice();

    /// <summary>What is left of the match before goes. Boosters come only where something is at stake.</summary>
    internal void Prepare(MatchType kind)
    {
        DestoryAllGamePlayStuff();
        (Result, Kind, soFar) = (null, kind, null);
        if (kind != MatchType.eTutorialMatch) Me.Seat.CurrentMatchId = "";
        SelectedConsumables.Mine.StayAtHome = kind == MatchType.eTutorialMatch || IsForNothing;
    }

    /// <summary>One more of the same kind. How the last one went stands there until it begins.</summary>
    internal void PrepareAgain()
    {
        DestoryAllGamePlayStuff();
        soFar = null;
        SelectedConsumables.Mine.StayAtHome = IsForNothing;
    }

    public void DoBeforeGameFlowStateChange(GameFlowState next)
    {
        if (next != GameFlowState.eLobbyState) return;
        DestoryAllGamePlayStuff();
        SelectedConsumables.Mine.EndMatch();
        rematch.Forget();
        // What his room has cost was told while he may have had no line.
        if (IsCustomMatch && Manager.Room.IsHost) _ = Me.Refresh();
        Start.LeaveRoom();
        this.After(1, TellOfLastMatch);
        if (Kind == MatchType.eTutorialMatch && Lessons.TutorialV2Panel != null) Lessons.UnLoadTutorial();
    }

    public void DoAfterGameFlowStateChange(int propertyId)
    {
        switch (GameFlowManager.Instance.GetCurrentGameFlowState)
        {
            case GameFlowState.eLobbyState: Run(ReturnToMatch()); break;
            case GameFlowState.eStadiumLoadingState:
                if (Kind != MatchType.eTutorialMatch && Manager.Opponent is { } found) AnalyticsDetail.MatchFound(Kind, Manager.MyTeam, found);
                if (IsAgainstPlayer) Begin(Manager.Opponent!);
                Run(LoadStadiumV2());
                break;
            case GameFlowState.eStadiumIntroState when IsShowRuleIndoor:
                venue.ExplainIndoors(Ground, Manager.MyTeam, Manager.Opponent!.Team,
                    static () => UIFrame.Instance.OrNull()?.OpenWindow(UIController.UIWindowName.VsWindow));
                break;
            case GameFlowState.eTossState:
                venue.Flight?.Object.Add<TossCutsceneSystem>(made =>
                    (made.Ours, made.Theirs, made.tossWon) = (Manager.MyTeam, Manager.Opponent!.Team, Toss.WeWon));
                break;
            case GameFlowState.eStartFirstInningState: Play(); break;
            case GameFlowState.eCoachGamePlayState:
                Lessons.tutorialV2_PhyscenemanegerEvents.TriggerOnStadiumCutscenOver();
                Play();
                break;
            case GameFlowState.eMatchResultState:
                UnseenResult.Forget();
                SelectedConsumables.Mine.EndMatch();
                if (!IsForNothing) Preferences.Set(TrophyCounter.BounceTrophies, 1);
                if (play != null && Result != null && (!IsForNothing || IsCustomMatch))
                    LegendRecords.SendPlayerDataToServer(play!.Match.scoreboard.myTeamStats, Result.Won);
                UnloadStadium();
                // The match has gone with this frame, and the music comes back in a later one.
                this.After(0, static () => Game.Current.Host.GiveMemoryBack(0));
                break;
        }
    }

    /// <summary>The backend may say only now that another player still waits for him.</summary>
    private IEnumerable<Wait> ReturnToMatch()
    {
        yield return Wait.NextFrame;
        while (!IsComingBack && OpenMatch.Kept is { Meeting: not null }) yield return Wait.RealSeconds(0.2f);
        if (Manager.Last.Waits is { } meeting && GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eLobbyState) Start.GoBack(meeting);
    }

    /// <summary>Somebody's game has begun anew. Whoever stands on the field begins the ball that was broken off together with him.</summary>
    private void GoOnFrom(Api.PlayOn told)
    {
        soFar = told;
        if (told.BatsFirst == "" || play == null) return;
        EndPlay();
        this.After(0, Play);
    }

    private IEnumerable<Wait> LoadStadiumV2()
    {
        MatchTables.Prepare();
        // First the cover, then the work.
        yield return Wait.NextFrame;
        yield return Wait.NextFrame;
        // What menus have left would lie beside the ground and two teams that come now.
        Game.Current.Host.GiveMemoryBack(30);
        var opponent = Manager.Opponent!;
        foreach (var wait in venue.Load(Ground, Manager.MyTeam, opponent.Team)) yield return wait;
        var arrives = Time.RealNow + LoadingPanel.RollsFor;
        if (!opponent.IsPlayer) Begin(opponent);
        Toss = Toss.Of(Kind, opponent);
        if (Kind != MatchType.eTutorialMatch) AnalyticsDetail.MatchToss(Toss.WeWon);
        // The other device may have been faster.
        Toss.TakeTheirChoice();
        if (opponent.IsPlayer)
        {
            PlayerLine.Tell(DecisionMsgType.ePlayerIsReadyForMatch);
            // He may have gone while the ground was on its way.
            stake!.AskHowItStands();
            for (var end = Time.RealNow + LongestWait; IsComingBack ? soFar == null : !Manager.Line.Other.isOpponentReadyForMatch && Time.RealNow < end || Time.IsHeld;)
                yield return Wait.NextFrame;
        }
        // Nobody is torn from a bar that still stands at a third.
        while (Time.RealNow <= arrives) yield return Wait.NextFrame;
        Game.Current.Host.GiveMemoryBack(0);
        if (IsComingBack && soFar is { BatsFirst: not "" })
        {
            Toss.ChooseFirst(soFar.BatsFirst == Me.UserId ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam, sendMsg: false);
            GameFlowManager.Instance.SetCurrentGameFlowState(GameFlowState.eStartFirstInningState);
            yield break;
        }
        venue.LookAround(Ground);
        Signals.Get<LoadingPanelSignalsForComplete>().Dispatch();
    }

    /// <summary>Two players who know each other have a match, and each hears when the other one is away. In a room both may still go.</summary>
    private void OnFound(bool isAgainstComputer)
    {
        if (!isAgainstComputer && !Manager.Room.IsWaitingInRoom) Begin(Manager.Opponent!);
    }

    /// <summary>From now on it counts, and whoever leaves has lost.</summary>
    private void Begin(FoundOpponent opponent)
    {
        if (stake is { IsWatched: true }) return;
        if (opponent.IsPlayer) OpenMatch.Remember(Appointment.Of(Kind, opponent));
        Result = null;
        stake = new Stake(Object, Kind, opponent);
        stake.Ended += End;
        stake.Discontinued += OnMatchDiscontinue;
    }

    private void OnMatchDiscontinue()
    {
        stake?.Release();
        Manager.Line.Report(new MatchEnd { IsPartialMatch = true });
        // Whoever has not left for the ground yet is back before the tours.
        if (GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eLobbyState) Signals.Get<MatchMakingWindowSignals>().Dispatch(2);
        else Signals.Get<GamePlayRunningSignals>().Dispatch(1);
    }

    /// <summary>The match ends before its time.</summary>
    private void End(bool won, WonBy by)
    {
        if (play is { } running)
        {
            running.Match.Fixture.OnMatchForfeit(won, by);
            return;
        }
        // Nobody has taken the field yet: the book is still that of the match before.
        if (Result != null) return;
        StopRoutines();
        Game.Service<Scoreboard>().ResetData();
        Finish(stake!.EndBeforeBegin(won), Verdict.Of(won, by), new Team(), new Team());
    }

    /// <summary>Who still learns to hold a bat has enough to learn: nobody asks who plays.</summary>
    private bool IsForLearner => Kind is MatchType.eTutorialMatch or MatchType.eFirstTraineeMatchOutdoor
        || Kind == MatchType.ePracticeModeMatch && Me.MatchPlayed < 2;

    /// <summary>
    /// The ground and both sides are shown. With the coach, in the friendly before the first match, and in practice a player only sees the venue.
    /// </summary>
    public MatchOpening? Open()
    {
        if (venue.Flight is not { } flight) return null;
        var hasSides = Kind is not (MatchType.eTutorialMatch or MatchType.eFirstTraineeMatchOutdoor or MatchType.ePracticeModeMatch);
        // Against the computer one wants to play: after a few matches he knows his own side.
        var knowsHisOwn = !Manager.Opponent!.IsPlayer && Me.MatchPlayed >= MatchesToKnowHisSide;
        return MatchOpening.Begin(flight, Ground, hasSides && !knowsHisOwn ? Manager.MyTeam : null, hasSides ? Manager.Opponent!.Team : null,
            mayBeSkipped: !Manager.Opponent!.IsPlayer);
    }

    private void Play()
    {
        venue.EndLook();
        Manager.Last.Waits = null;
        var told = soFar;
        soFar = null;
        var opponent = Manager.Opponent!;
        play = ShortMatch.Start(new ShortMatchSetup(Manager.MyTeam, opponent.Team, Toss.Side,
            told?.Overs ?? (IsCustomMatch ? Manager.Room.Overs : AppConfig.OverLimit), opponent.Difficulty,
            Stadium: Ground, Seed: Game.Current.Chance.Int(1, int.MaxValue), Kind: Kind, PitchType: opponent.PitchType,
            BotTarget: opponent.Target, BotWinChance: Toss.IsBotToWin ? 100 : 0,
            LetsPlayerChoose: !IsForLearner, HasWonToss: Toss.WeWon), told);
        play.Match.Sounds = SoundManager.Instance;
        if (told is { Balls.Count: > 0 }) HighlightManager.Instance.FollowOn(play.Match);
        else HighlightManager.Instance.Follow(play.Match, Me.GetOpponentPlayerName, opponent.IsPlayer);
        play.Entered += static stretch => { if (stretch != GameFlowState.eMatchResultState) GameFlowManager.Instance.SetCurrentGameFlowState(stretch); };
        play.Finished += OnMatchFinish;
        stake!.Follow(play.Match);
        if (told == null) AnalyticsDetail.MatchBegins();
        Event?.Begin(play.Match);
        var waiting = new SyncLoadingController(play.Match.mGamePlayUIController.Sheet);
        if (!opponent.IsPlayer) return;
        var exchange = MatchExchange.OverNetwork(play.Match);
        waiting.Follow(exchange);
        Manager.Line.HandOver(exchange);
    }

    private void EndPlay()
    {
        // The bowler may have waited for a stroke.
        Time.Scale = 1;
        if (play != null) SoundManager.Instance.StopAllSound();
        play.OrNull()?.Object.Destroy();
        play = null;
    }

    /// <summary>Nobody sees the ground behind the result.</summary>
    private void UnloadStadium()
    {
        stake?.Release();
        EndPlay();
        venue.Unload();
    }

    private void DestoryAllGamePlayStuff()
    {
        Event = null;
        StopRoutines();
        UnloadStadium();
        ObjectPool.Instance.CleanAll();
        venue.SendAllHome();
        AnalyticsDetail.ResetData();
    }

    /// <summary>What closing the window would cost; nothing where it costs nothing.</summary>
    private string? PriceOfLeaving => stake is { IsWatched: true, Verdict: not null } || play.OrNull()?.Match.scoreboard.Verdict != null ? null
        : InterruptHandling.Instance is { IsAgainstPlayer: true } waiting
            ? $"If you aren't back in {Numbers.Counted(waiting.SecondsToComeBack, "second")}, you lose this match."
        : stake is { IsWatched: true } ? OpenMatch.Kept is { Stage: OpenMatch.Stages.Arranged } ? null : "You'll lose this match."
        : Event != null && play.OrNull() is not { Match.IsFinished: true }
            && GameFlowManager.Instance.GetCurrentGameFlowState is >= GameFlowState.eStadiumLoadingState and <= GameFlowState.eStartFirstInningState
            ? "Your runs count, but you lose the balls you have left." : null;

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
    private static void LeaveLesson() => Signals.Get<GamePlayRunningSignals>().Dispatch(IsFirstMatchDue ? 2 : 1);

    private void Finish(FinalScore result, Verdict verdict, Team ours, Team theirs)
    {
        stake?.Release();
        // What the match before has brought may have come late.
        Result = Me.Earnings.mIsMatchEndRewardUpdatedLocally ? result : result with { CoinsBefore = Me.Coins, TrophiesBefore = Me.Trophy };
        GameFlowManager.Instance.mGameWinThrough = verdict.Through;
        if (verdict.Through == GameWinThrough.eWinByDisconnected) rematch.MissOpponent();
        MatchKinds.Remember(Kind, Stadium, Result);
        HighlightManager.Instance.Match.mWon = result.Won;
        comingBackToLobbyFromGameplay = !IsForNothing;
        MatchReport.Send(Kind, Result, verdict, ours, theirs, batsFirst: play is { Match.scoreboard.Ours: BattingSide.First });
        // Who has won by their wrong balls celebrates like any other winner.
        var isEarned = !Result.Forfeited || verdict.Through is GameWinThrough.eWinByExceedExtraBalls or GameWinThrough.eLossByExceedExtraBalls;
        if (Kind == MatchType.eFirstTraineeMatchOutdoor && !isEarned)
        {
            // Whoever leaves a friendly has seen enough of it, and hears in the lobby how it ended.
            Signals.Get<GamePlayRunningSignals>().Dispatch(1);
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
