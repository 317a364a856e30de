using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Takes the match along with the flow of the game: chooses its kind, loads the ground, lets it be played, reports the result, and clears
/// the ground again.
/// </summary>
public sealed partial class MatchFlow : Component, IGameFlowFollower, IMatchOfFlow
{
    /// <summary>So long one may look at the last ball before the winners meet.</summary>
    private const float LastLook = 0.2f;

    /// <summary>Seconds that the other device may need longer to load the venue.</summary>
    private const float LongestWait = 20;

    private const int MatchesToKnowHisSide = 3;

    private readonly MatchGround venue = new();
    private ShortMatch? play;
    private InterruptHandling? interruptions;
    private Rematch rematch = null!;
    private int coinsBefore, trophiesBefore;

    private static MatchManager Manager => MatchManager.Instance;
    private static UserSession Me => UserSession.Instance;
    private static TutorialV2Controller Lessons => TutorialV2Controller.Instance;
    private static StadiumName Ground => Manager.Opponent?.Stadium ?? StadiumName.Outdoor_Mumbai;

    public MatchType Kind { get; private set; }
    public StadiumType Stadium => Ground.Kind();
    public bool IsCustomMatch => Kind == MatchType.eRealPlayerCustomRoomMatch;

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
        Game.Current.Host.MayClose = MayClose;
        Manager.OnAllMatchRelatedDataReceived += OnFound;
        rematch = Object.Add<Rematch>(made => made.Flow = this);
        Manager.Settled += EndWithOpponent;
        Manager.OnTossDecisionReceived += TakeTheirChoice;
        Lessons.tutorial_VsmainmenuEvents.OnPracticeBtnPressed += BeginTutorialMatch;
    }

    protected override void OnDestroyed()
    {
        Game.Current.Host.MayClose = null;
        Manager.OnAllMatchRelatedDataReceived -= OnFound;
        Manager.Settled -= EndWithOpponent;
        Manager.OnTossDecisionReceived -= TakeTheirChoice;
        if (TutorialV2Controller.HasInstance) Lessons.tutorial_VsmainmenuEvents.OnPracticeBtnPressed -= BeginTutorialMatch;
    }

    public void BeginTourMatch()
    {
        DestoryAllGamePlayStuff();
        Result = null;
        Me.CurrentMatchId = "";
        Kind = DataContainer.Instance.toursData.CurrentTour == null ? MatchType.ePracticeModeMatch
            : IsFriendlyDue ? MatchType.eFirstTraineeMatchOutdoor
            : NextKind(Me.MatchPlayed);
        SelectedConsumables.Mine.StayAtHome = IsForNothing;
        // Its time may have run out since he left the lobby.
        GearWarning.PutAway();
        Manager.Prepare(TeamDataHolder.OfPlayer());
        if (Kind == MatchType.eRealPlayerOnlineMatch) Manager.LookForPlayer();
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
        DestoryAllGamePlayStuff();
        (Result, Kind) = (null, MatchType.eTutorialMatch);
        SelectedConsumables.Mine.StayAtHome = true;
        Manager.MeetCoach();
        Lessons.tutorialActive = true;
        Lessons.UpdateTutorial_Version(RemoteConfigService.Instance.RemoteConfigData.BattingControllerType);
        Signals.Get<MatchMakingWindowSignals>().Dispatch(1);
    }

    public void DoBeforeGameFlowStateChange(GameFlowState next)
    {
        if (next != GameFlowState.eLobbyState) return;
        DestoryAllGamePlayStuff();
        rematch.Forget();
        // What his room has cost was told while he may have had no line.
        if (IsCustomMatch && Manager.IsHost) _ = Me.Refresh();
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
                    (made.Ours, made.Theirs, made.tossWon) = (Manager.MyTeam, Manager.Opponent!.Team, WeWonToss));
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
        Toss(opponent);
        if (opponent.IsPlayer)
        {
            MatchManager.Tell(DecisionMsgType.ePlayerIsReadyForMatch);
            // He may have gone while the ground was on its way.
            interruptions!.AskHowItStands();
            for (var end = Time.RealNow + LongestWait; !Manager.isOpponentReadyForMatch && Time.RealNow < end || Time.IsHeld;) yield return Wait.NextFrame;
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
        if (!isAgainstComputer && !Manager.IsWaitingInRoom) Begin(Manager.Opponent!);
    }

    /// <summary>From now on it counts, and whoever leaves has lost.</summary>
    private void Begin(FoundOpponent opponent)
    {
        if (interruptions.OrNull() != null) return;
        Result = null;
        Me.mIsMatchEndRewardUpdatedLocally = false;
        (coinsBefore, trophiesBefore) = (Me.Coins, Me.Trophy);
        if (Kind == MatchType.eTutorialMatch || IsForNothing && !opponent.IsPlayer) return;
        if (!IsForNothing)
        {
            Me.MatchPlayed++;
            // What it brings counts for the league of this week.
            _ = LeagueApiFetch.Instance?.EnterLeague();
        }
        if (!opponent.IsPlayer) Manager.Begin(MatchReport.ToBackend(FinalScore.Defeat, new Team(), new Team()));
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
        Manager.Report(new MatchEnd { IsPartialMatch = true });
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
        Finish(FinalScore.Defeat with { Won = won, CoinsBefore = coinsBefore, TrophiesBefore = trophiesBefore }, Verdict.Of(won, by), new Team(), new Team());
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
        play = ShortMatch.Start(new ShortMatchSetup(Manager.MyTeam, opponent.Team, Side,
            IsCustomMatch ? Manager.Overs : AppConfig.OverLimit, opponent.Difficulty,
            Stadium: Ground, Seed: Game.Current.Chance.Int(1, int.MaxValue), Kind: Kind, PitchType: opponent.PitchType,
            BotTarget: opponent.Target, BotWinChance: isBotToWin ? 100 : 0,
            LetsPlayerChoose: !IsForLearner, HasWonToss: WeWonToss));
        play.Match.Sounds = SoundManager.Instance;
        HighlightManager.Instance.Follow(play.Match, Me.GetOpponentPlayerName, opponent.IsPlayer);
        play.Entered += static stretch => { if (stretch != GameFlowState.eMatchResultState) GameFlowManager.Instance.SetCurrentGameFlowState(stretch); };
        play.Finished += OnMatchFinish;
        if (Kind is not (MatchType.eTutorialMatch or MatchType.ePracticeModeMatch or MatchType.eEventModeMatch_TopScorer))
            play.Match.GamePlayStateChanged += WriteDownWhatIsDecided;
        if (Kind == MatchType.eFirstTraineeMatchOutdoor) play.Match.BallScored += TellOfWrongBalls;
        AnalyticsDetail.MatchBegins();
        if (Kind == MatchType.eEventModeMatch_TopScorer) ShowEvent();
        var waiting = new SyncLoadingController(play.Match.mGamePlayUIController.Sheet);
        if (!opponent.IsPlayer)
        {
            if (interruptions.OrNull() != null) play.Match.GamePlayStateChanged += CountFromFirstBall;
            return;
        }
        var exchange = MatchExchange.OverNetwork(play.Match);
        waiting.Follow(exchange);
        Manager.HandOver(exchange);
    }

    /// <summary>Whoever has to go before that has lost nothing.</summary>
    private void CountFromFirstBall(GamePlayState before, GamePlayState now)
    {
        if (now != GamePlayState.eBowlerThrowBall) return;
        play!.Match.GamePlayStateChanged -= CountFromFirstBall;
        Manager.Count();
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
        StopRoutines();
        UnloadStadium();
        ObjectPool.Instance.CleanAll();
        venue.SendAllHome();
        AnalyticsDetail.ResetData();
    }
}
