using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Takes the match along with the flow of the game: chooses its kind, loads the ground, lets it be played, reports the result, and clears
/// the ground again.
/// </summary>
public sealed class MatchFlow : Component, IGameFlowFollower, IMatchOfFlow
{
    /// <summary>So long one may look at the last ball before the winners meet.</summary>
    private const float LastLook = 0.2f;

    /// <summary>Seconds that the other device may need longer to load the venue.</summary>
    private const float LongestWait = 20;

    private const int MatchesToKnowHisSide = 3;

    private readonly MatchGround venue = new();
    private readonly TourAway tourAway = new();
    private ShortMatch? play;
    private InterruptHandling? interruptions;
    private Rematch rematch = null!;
    private EventMatch? eventMatch;
    private Stake? stake;

    private static MatchManager Manager => MatchManager.Instance;
    private static UserSession Me => UserSession.Instance;
    private static TutorialV2Controller Lessons => TutorialV2Controller.Instance;
    private static StadiumName Ground => Manager.Opponent?.Stadium ?? StadiumName.Outdoor_Mumbai;

    public MatchType Kind { get; private set; }
    public StadiumType Stadium => Ground.Kind();
    public bool IsCustomMatch => Kind == MatchType.eRealPlayerCustomRoomMatch;
    public bool IsForNothing => Kind.IsForNothing();
    public bool IsAgainstPlayer => Manager.Opponent is { IsPlayer: true };
    public Toss Toss { get; private set; } = new(MatchType.eNone, null, weWon: false);

    /// <summary>Only the first matches under a roof begin with them.</summary>
    public bool IsShowRuleIndoor => Kind is MatchType.eLocalBotMatchIndoor or MatchType.eThirdLocalBotMatchIndoor && Stadium == StadiumType.eIndoor
        && Me.MatchPlayed <= RemoteConfigService.Instance.RemoteConfigData.CohortTypeForIndoorMatch switch { 0 => 3, 1 => 6, _ => -1 };

    public bool myteamWin => Result?.Won ?? false;

    /// <summary>After a match for trophies the league's table comes first, once.</summary>
    public bool comingBackToLobbyFromGameplay { get; set; }

    /// <summary>The last match, once it is over.</summary>
    public FinalScore? Result { get; private set; }

    protected override void OnCreated()
    {
        Game.Current.Provide(this);
        Game.Current.Provide<IMatchOfFlow>(this);
        Game.Current.Host.MayClose = new ClosingWindow(Object, () => PriceOfLeaving, on => play.OrNull()?.Match.Hold(on)).MayClose;
        Manager.OnAllMatchRelatedDataReceived += OnFound;
        rematch = Object.Add<Rematch>(made => made.Flow = this);
        Manager.Line.Settled += EndWithOpponent;
        Manager.Line.OnTossDecisionReceived += HearTheirChoice;
        Lessons.tutorial_VsmainmenuEvents.OnPracticeBtnPressed += BeginTutorialMatch;
    }

    protected override void OnDestroyed()
    {
        Game.Current.Host.MayClose = null;
        Manager.OnAllMatchRelatedDataReceived -= OnFound;
        Manager.Line.Settled -= EndWithOpponent;
        Manager.Line.OnTossDecisionReceived -= HearTheirChoice;
        if (TutorialV2Controller.HasInstance) Lessons.tutorial_VsmainmenuEvents.OnPracticeBtnPressed -= BeginTutorialMatch;
    }

    private void HearTheirChoice() => Toss.TakeTheirChoice();

    /// <summary>What is left of the match before goes. Boosters come only where something is at stake.</summary>
    private void Prepare(MatchType kind)
    {
        DestoryAllGamePlayStuff();
        (Result, Kind) = (null, kind);
        if (kind != MatchType.eTutorialMatch) Me.Seat.CurrentMatchId = "";
        SelectedConsumables.Mine.StayAtHome = kind == MatchType.eTutorialMatch || IsForNothing;
    }

    public void BeginTourMatch()
    {
        Prepare(DataContainer.Instance.toursData.CurrentTour == null ? MatchType.ePracticeModeMatch
            : MatchKinds.IsFriendlyDue ? MatchType.eFirstTraineeMatchOutdoor
            : MatchKinds.NextKind(Me.MatchPlayed));
        // Its time may have run out since he left the lobby.
        GearWarning.PutAway();
        Manager.Prepare(TeamDataHolder.OfPlayer());
        if (Kind == MatchType.eRealPlayerOnlineMatch) Manager.Line.LookForPlayer();
        else _ = Manager.InitialiseBotSystem(Kind, Kind == MatchType.eOnlineBotMatch ? 5 : 3);
    }

    /// <summary>Rather than wait any longer, the player meets the computer.</summary>
    public void InitRequiredDataForBotMatch()
    {
        Kind = MatchType.eOnlineBotMatch;
        _ = Manager.InitialiseBotSystem(Kind, 1);
    }

    /// <summary>The coach waits on an outdoor ground, and costs nothing.</summary>
    public void BeginTutorialMatch()
    {
        Prepare(MatchType.eTutorialMatch);
        Manager.MeetCoach();
        Lessons.tutorialActive = true;
        Lessons.UpdateTutorial_Version(RemoteConfigService.Instance.RemoteConfigData.BattingControllerType);
        Signals.Get<MatchMakingWindowSignals>().Dispatch(1);
    }

    /// <summary>Gets the player's side ready. Whoever opens the room passes its code on, the other one has it from him.</summary>
    /// <param name="levelCap">No legend plays above this level; 0 leaves it to the ground's tour.</param>
    public void BeginRoomMatch(string code, string ground, bool isOwn, int levelCap = 0, bool isChallenge = false)
    {
        Prepare(MatchType.eRealPlayerCustomRoomMatch);
        AnalyticsDetail.EnterRoom(ground);
        // Each tour is tuned in its own way: both must play by the same.
        tourAway.GoTo(DataContainer.Instance.toursData.TourOf(ground));
        Manager.Room.maxCapLevel = levelCap;
        Manager.Prepare(TeamDataHolder.OfPlayer());
        if (isOwn) Manager.Room.Open(code, isChallenge && Enum.TryParse<StadiumName>(ground, out var place) ? place : null);
        else Manager.Room.Enter(code);
    }

    /// <summary>The same ground and tour again, against the same player.</summary>
    /// <param name="code">The room that he has opened; without one it is opened here.</param>
    public void BeginRematch(string? code = null)
    {
        var ground = Ground;
        DestoryAllGamePlayStuff();
        SelectedConsumables.Mine.StayAtHome = IsForNothing;
        AnalyticsDetail.EnterRoom(ground.ToString());
        Manager.Prepare(TeamDataHolder.OfPlayer(ground.Kind()));
        if (code == null) Manager.Room.OpenRematch(ground);
        else Manager.Room.Enter(code);
    }

    /// <summary>The next match of the player's entry.</summary>
    /// <param name="isWanted">Over a bad line it takes a while to find his opponents; by then he may have turned away.</param>
    public async Task BeginEventMatch(Api.PlayerEventEntryResponse entry, Func<bool> isWanted)
    {
        Prepare(MatchType.eEventModeMatch_TopScorer);
        var isKnown = int.TryParse(entry.TourId, out var tour) && tour >= 1 && tour <= DataContainer.Instance.toursData.ToursDataList.Count;
        tourAway.GoTo(isKnown ? tour - 1 : 0);
        var next = eventMatch = EventMatch.Next(entry);
        await next.MeetOpponents();
        if (!isWanted())
        {
            LeaveRoom();
            return;
        }
        next.Open(entry.EventId);
        Signals.Get<MatchMakingWindowSignals>().Dispatch(1);
    }

    public void LeaveRoom()
    {
        Manager.Room.Leave();
        Manager.Room.maxCapLevel = 0;
        tourAway.ComeBack();
    }

    public void DoBeforeGameFlowStateChange(GameFlowState next)
    {
        if (next != GameFlowState.eLobbyState) return;
        DestoryAllGamePlayStuff();
        rematch.Forget();
        // What his room has cost was told while he may have had no line.
        if (IsCustomMatch && Manager.Room.IsHost) _ = Me.Refresh();
        LeaveRoom();
        this.After(1, TellOfLastMatch);
        if (Kind == MatchType.eTutorialMatch && Lessons.TutorialV2Panel != null) Lessons.UnLoadTutorial();
    }

    public void DoAfterGameFlowStateChange(int propertyId)
    {
        switch (GameFlowManager.Instance.GetCurrentGameFlowState)
        {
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
                if (!IsForNothing) Preferences.Set(HudPanel.BounceTrophies, 1);
                if (play != null && Result != null && (!IsForNothing || IsCustomMatch))
                    LegendRecords.SendPlayerDataToServer(play!.Match.scoreboard.myTeamStats, Result.Won);
                UnloadStadium();
                // The match has gone with this frame, and the music comes back in a later one.
                this.After(0, static () => Game.Current.Host.GiveMemoryBack(0));
                break;
        }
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
            interruptions!.AskHowItStands();
            for (var end = Time.RealNow + LongestWait; !Manager.Line.Other.isOpponentReadyForMatch && Time.RealNow < end || Time.IsHeld;) yield return Wait.NextFrame;
        }
        // Nobody is torn from a bar that still stands at a third.
        while (Time.RealNow <= arrives) yield return Wait.NextFrame;
        Game.Current.Host.GiveMemoryBack(0);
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
        if (interruptions.OrNull() != null) return;
        Result = null;
        Me.Earnings.Expect();
        stake = new Stake(Kind);
        if (Kind == MatchType.eTutorialMatch || IsForNothing && !opponent.IsPlayer) return;
        if (!IsForNothing)
        {
            Me.MatchPlayed++;
            // What it brings counts for the league of this week.
            _ = LeagueApiFetch.Instance?.EnterLeague();
        }
        if (!opponent.IsPlayer) BotResults.Begin(MatchReport.ToBackend(FinalScore.Defeat, new Team(), new Team()));
        WatchOver(opponent);
    }

    private void WatchOver(FoundOpponent opponent)
    {
        interruptions = Object.Add<InterruptHandling>(made => made.IsAgainstPlayer = opponent.IsPlayer);
        interruptions.Ended += End;
        interruptions.Discontinued += OnMatchDiscontinue;
    }

    /// <summary>A friendly needs nobody who watches over it. But whoever loses it by his wrong balls has to read why.</summary>
    private void TellOfWrongBalls()
    {
        if (play!.Match.scoreboard.Judge.Ruling is { By: WonBy.WrongBalls }) WatchOver(Manager.Opponent!);
    }

    private void OnMatchDiscontinue()
    {
        interruptions.OrNull()?.Destroy();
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
        var opponent = Manager.Opponent!;
        play = ShortMatch.Start(new ShortMatchSetup(Manager.MyTeam, opponent.Team, Toss.Side,
            IsCustomMatch ? Manager.Room.Overs : AppConfig.OverLimit, opponent.Difficulty,
            Stadium: Ground, Seed: Game.Current.Chance.Int(1, int.MaxValue), Kind: Kind, PitchType: opponent.PitchType,
            BotTarget: opponent.Target, BotWinChance: Toss.IsBotToWin ? 100 : 0,
            LetsPlayerChoose: !IsForLearner, HasWonToss: Toss.WeWon));
        play.Match.Sounds = SoundManager.Instance;
        HighlightManager.Instance.Follow(play.Match, Me.GetOpponentPlayerName, opponent.IsPlayer);
        play.Entered += static stretch => { if (stretch != GameFlowState.eMatchResultState) GameFlowManager.Instance.SetCurrentGameFlowState(stretch); };
        play.Finished += OnMatchFinish;
        if (Kind is not (MatchType.eTutorialMatch or MatchType.ePracticeModeMatch or MatchType.eEventModeMatch_TopScorer))
            stake!.WatchOver(play.Match);
        if (Kind == MatchType.eFirstTraineeMatchOutdoor) play.Match.BallScored += TellOfWrongBalls;
        AnalyticsDetail.MatchBegins();
        eventMatch?.Begin(play.Match);
        var waiting = new SyncLoadingController(play.Match.mGamePlayUIController.Sheet);
        if (!opponent.IsPlayer)
        {
            if (interruptions.OrNull() != null) play.Match.GamePlayStateChanged += CountFromFirstBall;
            return;
        }
        var exchange = MatchExchange.OverNetwork(play.Match);
        waiting.Follow(exchange);
        Manager.Line.HandOver(exchange);
    }

    /// <summary>Whoever has to go before that has lost nothing.</summary>
    private void CountFromFirstBall(GamePlayState before, GamePlayState now)
    {
        if (now != GamePlayState.eBowlerThrowBall) return;
        play!.Match.GamePlayStateChanged -= CountFromFirstBall;
        BotResults.Count();
    }

    /// <summary>Nobody sees the ground behind the result.</summary>
    private void UnloadStadium()
    {
        Time.Scale = 1;
        interruptions.OrNull()?.Destroy();
        if (play != null) SoundManager.Instance.StopAllSound();
        play.OrNull()?.Object.Destroy();
        play = null;
        venue.Unload();
    }

    private void DestoryAllGamePlayStuff()
    {
        eventMatch = null;
        StopRoutines();
        UnloadStadium();
        ObjectPool.Instance.CleanAll();
        venue.SendAllHome();
        AnalyticsDetail.ResetData();
    }

    /// <summary>What closing the window would cost; nothing where it costs nothing.</summary>
    private string? PriceOfLeaving => interruptions.OrNull() != null ? OpenMatch.Kept is { Stage: OpenMatch.Stages.Arranged } ? null : "You'll lose this match."
        : eventMatch != null && play.OrNull() is not { Match.IsFinished: true }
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
        else if (play == null && interruptions.OrNull() == null)
        {
            Manager.Last.News = LastMatch.NewsOf(word);
            TellOfLastMatch();
        }
        // Both were away: nobody has won.
        else if (word.IsMatchInvalid) interruptions.OrNull()?.CallOff();
        // What was played to its end is seen to its end.
        else if (by is WonBy.Surrender or WonBy.LostLine) interruptions.OrNull()?.End(won, by);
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
            this.After(LastLook, () => eventMatch!.ShowResult(match));
            return;
        }
        if (Result != null) return;
        var (ours, theirs) = (match.scoreboard.myTeamStats, match.scoreboard.oppnTeamStats);
        var isForfeited = !match.Fixture.IsPlayedToItsEnd;
        if (Kind == MatchType.ePracticeModeMatch)
        {
            interruptions.OrNull()?.Destroy();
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
        Finish(stake!.ScoreOf(match, won, isForfeited) with { StarBatsman = LegendRecords.SetMyStarBatsman(ours.batsmanStats),
            StarBowler = LegendRecords.SetMyStarBowler(ours.bowlerStats), Advice = match.CoachsNotes.Advice },
            match.scoreboard.Verdict!.Value, ours, theirs);
    }

    private static bool IsFirstMatchDue => MatchKinds.IsFriendlyDue && Me.Lessons.FtueProgress >= TutorialV2Controller.LessonsOver;

    /// <summary>
    /// Into the lobby. Whoever knows enough and has not played yet goes from his practice straight into his
    /// first match, as long as it is for nothing.
    /// </summary>
    private static void LeaveLesson() => Signals.Get<GamePlayRunningSignals>().Dispatch(IsFirstMatchDue ? 2 : 1);

    private void Finish(FinalScore result, Verdict verdict, Team ours, Team theirs)
    {
        interruptions.OrNull()?.Destroy();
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
