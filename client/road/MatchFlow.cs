using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>How a match ended, for the screen that tells it.</summary>
/// <param name="OurBalls">Legal balls that we faced.</param>
/// <param name="StarBatsman">Our best batter; nobody where no ball was faced.</param>
/// <param name="StarBowler">Our best bowler.</param>
/// <param name="CoinsBefore">What the player had before the match was settled.</param>
public sealed record FinalScore(bool Won, bool Forfeited, int OurRuns, int OurWickets, int OurBalls, int TheirRuns, int TheirWickets, int TheirBalls,
    int CoinsBefore, int TrophiesBefore, CharacterId StarBatsman = CharacterId.None, CharacterId StarBowler = CharacterId.None)
{
    /// <summary>Of a match in which no ball was bowled.</summary>
    public static FinalScore Defeat { get; } = new(false, true, 0, 0, 0, 0, 0, 0, 0, 0);

    /// <summary>What would help most next time.</summary>
    public string? Advice { get; init; }
}

/// <summary>
/// Takes the match along with the flow of the game: chooses its kind, loads the ground, lets it be played, reports the result, and clears
/// the ground again.
/// </summary>
public sealed partial class MatchFlow : Component, IGameFlowFollower, IMatchOfFlow
{
    /// <summary>So long one may look at the last ball before the winners meet.</summary>
    private const float LastLook = 0.2f;

    /// <summary>Seconds that the other device may need longer to load the ground.</summary>
    private const float LongestWait = 20;

    private const int MatchesToKnowHisSide = 3;

    private readonly List<AssetHandle<Model>> figures = [];
    private ShortMatch? play;
    private InterruptHandling? interruptions;
    private SceneObject? look;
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
            : IsFriendlyDue ? MatchType.eFirstTraineeMatchOutdoor : NextKind(Me.MatchPlayed);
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
            case GameFlowState.eStadiumIntroState when IsShowRuleIndoor: ExplainIndoors(); break;
            case GameFlowState.eTossState:
                if (look.OrNull() is { } flight && flight.Get<StadiumIntroCutscene>() != null)
                    flight.Add<TossCutsceneSystem>(made => (made.Ours, made.Theirs, made.tossWon) = (Manager.MyTeam, Manager.Opponent!.Team, WeWonToss));
                break;
            case GameFlowState.eStartFirstInningState: Play(); break;
            case GameFlowState.eCoachGamePlayState:
                Lessons.tutorialV2_PhyscenemanegerEvents.TriggerOnStadiumCutscenOver();
                Play();
                break;
            case GameFlowState.eMatchResultState:
                UnseenResult.Forget();
                if (!IsForNothing) Preferences.Set(HudPanel.BounceTrophies, 1);
                if (play != null && Result != null && !IsForNothing) LegendRecords.SendPlayerDataToServer(play!.Match.scoreboard.myTeamStats, Result.Won);
                UnloadStadium();
                // The match has gone with this frame, and the music comes back in a later one.
                this.After(0, static () => Game.Current.Host.GiveMemoryBack(0));
                break;
        }
    }

    private IEnumerable<Wait> LoadStadiumV2()
    {
        var progress = Signals.Get<LoadingPanelSignalsForProgress>();
        MatchTables.Prepare();
        // First the cover, then the work.
        yield return Wait.NextFrame;
        yield return Wait.NextFrame;
        // What menus have left would lie beside the ground and two teams that come now.
        Game.Current.Host.GiveMemoryBack(30);
        var opponent = Manager.Opponent!;
        var legends = new[] { Manager.MyTeam, opponent.Team }.SelectMany(static side => side.characterSharedDataList).Select(static each => Legends.Get(each.mCharacterId)).ToArray();
        var tour = $"Tour_{Math.Max(0, DataContainer.Instance.toursData.currentTourIndex)}_{DeviceIdentification.Instance.currentConfiguration}";
        yield return Wait.For(OnDemandResourceManager.Instance.Need([tour, .. legends.Select(CharacterLook.ContentOf)]));
        SceneManagement.Instance.LoadScene(Ground.ToString());
        progress.Dispatch(0.4f);
        yield return Wait.NextFrame;
        // Near and from afar: whoever comes in later does so without a hitch.
        string[] models = [.. legends.Select(CharacterLook.GetCharacterPath).SelectMany(static name => new[] { name, name + CharacterLook.FromAfar }), "coin", "stumps", "wicket", "bat", "ball", "ball_near"];
        foreach (var model in models)
        {
            var figure = Assets.Load<Model>(model);
            figures.Add(figure);
            while (!figure.IsDone) yield return Wait.NextFrame;
            progress.Dispatch(0.4f + 0.6f * figures.Count / models.Length);
        }
        if (!opponent.IsPlayer) Begin(opponent);
        Toss(opponent);
        if (opponent.IsPlayer)
        {
            MatchManager.Tell(DecisionMsgType.ePlayerIsReadyForMatch);
            // He may have gone while the ground was on its way.
            interruptions!.AskHowItStands();
            for (var end = Time.RealNow + LongestWait; !Manager.isOpponentReadyForMatch && Time.RealNow < end || Time.IsHeld;) yield return Wait.NextFrame;
        }
        Game.Current.Host.GiveMemoryBack(0);
        look = StadiumIntroCutscene.Over(Ground);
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
        if (!opponent.IsPlayer) Manager.Begin(Report(FinalScore.Defeat, new Team(), new Team()));
        interruptions = Object.Add<InterruptHandling>(made => made.IsAgainstPlayer = opponent.IsPlayer);
        interruptions.Ended += End;
        interruptions.Discontinued += OnMatchDiscontinue;
    }

    private void OnMatchDiscontinue()
    {
        interruptions.OrNull()?.Destroy();
        MatchManager.Report(new MatchEnd { IsPartialMatch = true });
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
        // Nobody has taken the field yet.
        if (Result != null) return;
        StopRoutines();
        Finish(FinalScore.Defeat with { Won = won, CoinsBefore = coinsBefore, TrophiesBefore = trophiesBefore }, Verdict.Of(won, by), new Team(), new Team());
    }

    /// <summary>The rules first, then both sides are introduced as ever.</summary>
    private void ExplainIndoors()
    {
        look.OrNull()?.Destroy();
        var rules = IndoorRules.Of(Ground, Manager.MyTeam, Manager.Opponent!.Team);
        look = rules.Object;
        rules.Finished += () =>
        {
            look.OrNull()?.Destroy();
            look = StadiumIntroCutscene.Over(Ground);
            UIFrame.Instance.OrNull()?.OpenWindow(UIController.UIWindowName.VsWindow);
        };
    }

    /// <summary>Who still learns to hold a bat has enough to learn: nobody asks who plays.</summary>
    private bool IsForLearner => Kind is MatchType.eTutorialMatch or MatchType.eFirstTraineeMatchOutdoor || Kind == MatchType.ePracticeModeMatch && Me.MatchPlayed < 2;

    /// <summary>The ground and both sides are shown. With the coach, in the friendly before the first match, and in practice a player only sees the ground.</summary>
    public MatchOpening? Open()
    {
        if (look.OrNull()?.Get<StadiumIntroCutscene>() is not { } flight) return null;
        var hasSides = Kind is not (MatchType.eTutorialMatch or MatchType.eFirstTraineeMatchOutdoor or MatchType.ePracticeModeMatch);
        // Against the computer one wants to play: after a few matches he knows his own side.
        var knowsHisOwn = !Manager.Opponent!.IsPlayer && Me.MatchPlayed >= MatchesToKnowHisSide;
        return MatchOpening.Begin(flight, Ground, hasSides && !knowsHisOwn ? Manager.MyTeam : null, hasSides ? Manager.Opponent!.Team : null, mayBeSkipped: !Manager.Opponent!.IsPlayer);
    }

    private void Play()
    {
        look.OrNull()?.Destroy();
        var opponent = Manager.Opponent!;
        play = ShortMatch.Start(new ShortMatchSetup(Manager.MyTeam, opponent.Team, Side, IsCustomMatch ? Manager.Overs : AppConfig.OverLimit, opponent.Difficulty,
            Stadium: Ground, Seed: Game.Current.Chance.Int(1, int.MaxValue), Kind: Kind, PitchType: opponent.PitchType,
            BotTarget: opponent.Target, BotWinChance: isBotToWin ? 100 : 0,
            LetsPlayerChoose: !IsForLearner, HasWonToss: WeWonToss));
        play.Match.Sounds = SoundManager.Instance;
        HighlightManager.Instance.Follow(play.Match, Me.GetOpponentPlayerName);
        play.Entered += static stretch => { if (stretch != GameFlowState.eMatchResultState) GameFlowManager.Instance.SetCurrentGameFlowState(stretch); };
        play.Finished += OnMatchFinish;
        if (Kind is not (MatchType.eTutorialMatch or MatchType.ePracticeModeMatch or MatchType.eEventModeMatch_TopScorer)) play.Match.GamePlayStateChanged += WriteDownWhatIsDecided;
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

    /// <summary>The backend alone says who has won a match between players.</summary>
    private void EndWithOpponent(NotifyMatchEnd word)
    {
        var (won, by) = (word.WinnerId == Me.UserId, (WonBy)word.WonBy);
        if (Result != null)
        {
            Result = Result with { Won = won };
            GameFlowManager.Instance.mGameWinThrough = Verdict.Of(won, by).Through;
        }
        else if (play == null && interruptions.OrNull() == null)
        {
            Manager.NewsOfLastMatch = MatchManager.NewsOf(word);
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
        if (GameFlowManager.Instance.GetCurrentGameFlowState != GameFlowState.eLobbyState || Manager.NewsOfLastMatch is not { } news) return;
        Manager.NewsOfLastMatch = null;
        UnseenResult.Forget();
        GenericToastMsg.Instance.ShowToast(ToastIcon.None, news);
    }

    /// <summary>Whoever has to go before that has lost nothing.</summary>
    private void CountFromFirstBall(GamePlayState before, GamePlayState now)
    {
        if (now != GamePlayState.eBowlerThrowBall) return;
        play!.Match.GamePlayStateChanged -= CountFromFirstBall;
        Manager.Count();
    }

    /// <summary>Between the last ball and the result lie some films. Whoever closes the game there has won all the same.</summary>
    private void WriteDownWhatIsDecided(GamePlayState before, GamePlayState now)
    {
        var match = play!.Match;
        if (match.scoreboard.Verdict is not { } verdict) return;
        match.GamePlayStateChanged -= WriteDownWhatIsDecided;
        if (match.scoreboard.Judge.Ruling is { By: WonBy.Surrender or WonBy.LostLine }) return;
        var (ours, theirs) = (match.scoreboard.myTeamStats, match.scoreboard.oppnTeamStats);
        UnseenResult.Keep(verdict.WeWon, ours.totalScore, theirs.totalScore);
        if (!Manager.Opponent!.IsPlayer && !IsForNothing) MatchManager.Decide(Report(ScoreOf(verdict.WeWon, isForfeited: false), ours, theirs));
    }

    private FinalScore ScoreOf(bool won, bool isForfeited)
    {
        var (ours, theirs) = (play!.Match.scoreboard.myTeamStats, play.Match.scoreboard.oppnTeamStats);
        return new FinalScore(won, isForfeited, ours.totalScore, ours.totalWickets, theirs.totalBalls, theirs.totalScore, theirs.totalWickets, ours.totalBalls, coinsBefore, trophiesBefore);
    }

    private void OnMatchFinish(bool won)
    {
        if (Kind == MatchType.eTutorialMatch)
        {
            // Whoever leaves his coach needs him no longer.
            LeaveLesson();
            return;
        }
        if (Kind == MatchType.eEventModeMatch_TopScorer)
        {
            EndEventMatch();
            return;
        }
        if (Result != null) return;
        var match = play!.Match;
        var (ours, theirs) = (match.scoreboard.myTeamStats, match.scoreboard.oppnTeamStats);
        var isForfeited = !match.Fixture.IsPlayedToItsEnd;
        if (Kind == MatchType.ePracticeModeMatch)
        {
            interruptions.OrNull()?.Destroy();
            // It has one innings only, so it never comes to the end of the second one.
            isForfeited = match.scoreboard.Verdict is { Through: GameWinThrough.eLossBySelfForfeited };
            if (isForfeited && IsFirstMatchDue)
            {
                LeaveLesson();
                return;
            }
            Result = ScoreOf(won, isForfeited);
            this.After(LastLook, TellResult);
            return;
        }
        Finish(ScoreOf(won, isForfeited) with { StarBatsman = LegendRecords.SetMyStarBatsman(ours.batsmanStats), StarBowler = LegendRecords.SetMyStarBowler(ours.bowlerStats), Advice = match.CoachsNotes.Advice },
            match.scoreboard.Verdict!.Value, ours, theirs);
    }

    private static bool IsFirstMatchDue => IsFriendlyDue && Me.FtueProgress >= TutorialV2Controller.LessonsOver;

    /// <summary>Whoever knows enough and has not played yet goes from his practice straight into his first match, as long as it is for nothing.</summary>
    private static void LeaveLesson() => Signals.Get<GamePlayRunningSignals>().Dispatch(IsFirstMatchDue ? 2 : 1);

    private void Finish(FinalScore result, Verdict verdict, Team ours, Team theirs)
    {
        interruptions.OrNull()?.Destroy();
        // What the match before has brought may have come late.
        Result = Me.mIsMatchEndRewardUpdatedLocally ? result : result with { CoinsBefore = Me.Coins, TrophiesBefore = Me.Trophy };
        GameFlowManager.Instance.mGameWinThrough = verdict.Through;
        if (verdict.Through == GameWinThrough.eWinByDisconnected) rematch.MissOpponent();
        Remember(Result);
        AnalyticsDetail.SendAnalyticsEventsMatchInfoMatchFinish(result, verdict, ours, theirs, Manager.MyTeam, Ground.Kind(), Manager.Opponent!.Difficulty);
        if (IsCustomMatch) AnalyticsDetail.SendAnalyticsEventCustomRoomMatchComplete(Me.CustomRoomCode, Ground.ToString(), verdict.Through == GameWinThrough.eWinByDisconnected);
        HighlightManager.Instance.Match.mWon = result.Won;
        comingBackToLobbyFromGameplay = !IsForNothing;
        if (!IsForNothing) MissionStateManager.Instance.BroadcastTeamState(ours, theirs);
        if (Manager.Opponent!.IsPlayer) MatchManager.Report(ReportToBoth(Result, ours, theirs, batsFirst: play is { Match.scoreboard.Ours: BattingSide.First }));
        else if (!IsForNothing) _ = Manager.InitSetResultForDummyUser(Report(Result, ours, theirs));
        // Who has won by their wrong balls celebrates like any other winner.
        var isEarned = !Result.Forfeited || verdict.Through is GameWinThrough.eWinByExceedExtraBalls or GameWinThrough.eLossByExceedExtraBalls;
        if (Kind == MatchType.eFirstTraineeMatchOutdoor && !isEarned)
        {
            // Whoever leaves a friendly has seen enough of it, and hears in the lobby how it ended.
            Signals.Get<GamePlayRunningSignals>().Dispatch(1);
            if (!Result.Won) GenericToastMsg.Instance.ShowToast(ToastIcon.None, "YOU QUIT, SO THE MATCH IS LOST. A FRIENDLY COSTS YOU NOTHING.");
            return;
        }
        if (!isEarned || play == null) this.After(0, TellResult);
        else this.After(LastLook, () => play!.ShowTeamWinMatchEndCutscene(OnVictorySceneFinished));
    }

    private void OnVictorySceneFinished()
    {
        TransitionScreenGameplay.PlayTransitionWithPause(null, new BatBallInfo(play!.Match).GetCurrentBall);
        TellResult();
    }

    private static void TellResult() => Signals.Get<VsWindowSignals>().Dispatch(VsWindowSignals.MatchOver);

    /// <summary>Squads that were worth a match are told, too; who has won while chasing has shown less of his than the others.</summary>
    private static MatchEnd ReportToBoth(FinalScore result, Team ours, Team theirs, bool batsFirst) => new()
    {
        IsUserWin = result.Won, IsPartialMatch = result.Forfeited, UserRuns = ours.totalScore, OpponentRuns = theirs.totalScore,
        UserTotalWickets = theirs.totalWickets, OpponentTotalWickets = ours.totalWickets,
        // Here overs are those that a side has bowled.
        UserOvers = ours.GetTotalOvers(), OpponentOvers = theirs.GetTotalOvers(), TotalBallsBowled = ours.totalBalls, TotalDotBalls = ours.dotBallCount,
        UserBatGear = Manager.MyTeam.Bat, UserBallGear = Manager.MyTeam.Ball, OpponentBatGear = Manager.Opponent!.Team.Bat, OpponentBallGear = Manager.Opponent.Team.Ball,
        UserTeamData = result.Forfeited || result.Won && !batsFirst ? null : Manager.MyTeam.ToMessage(),
        OpponentTeamData = result.Forfeited || !result.Won && batsFirst ? null : Manager.Opponent.Team.ToMessage(),
    };

    private static BotMatchEndRequest Report(FinalScore result, Team ours, Team theirs)
    {
        var (opponent, rival, tours) = (Manager.Opponent!, Me.OpponentUser!, DataContainer.Instance.toursData);
        return new BotMatchEndRequest
        {
            IsUserWin = result.Won, IsPartialMatch = result.Forfeited, UserRuns = ours.totalScore, OpponentRuns = theirs.totalScore,
            UserOvers = theirs.GetTotalOvers(), OpponentOvers = ours.GetTotalOvers(), UserTotalWickets = theirs.totalWickets, OpponentTotalWickets = ours.totalWickets,
            TotalBallsBowled = ours.totalBalls, TotalDotBalls = ours.dotBallCount, TourId = tours.GetCurrentTourId(), TourIndex = tours.currentTourIndex,
            Stadium = opponent.Stadium.ToString(), IsIndoor = opponent.Stadium.IsIndoor(), BotDifficulty = opponent.Difficulty,
            OpponentUserId = rival.Id, OpponentUsername = rival.Username, OpponentTrophy = rival.CloudData.Trophy,
            OpponentAcademy = opponent.Team.UserCurrentAcademyLevel, OpponentPlayedChars = { MatchManager.PlayedBy(opponent.Team) },
            UserBatGear = Manager.MyTeam.Bat, UserBallGear = Manager.MyTeam.Ball, OpponentBatGear = opponent.Team.Bat, OpponentBallGear = opponent.Team.Ball,
        };
    }

    /// <summary>Nobody sees the ground behind the result.</summary>
    private void UnloadStadium()
    {
        Time.Scale = 1;
        interruptions.OrNull()?.Destroy();
        if (play != null) SoundManager.Instance.StopAllSound();
        play.OrNull()?.Object.Destroy();
        look.OrNull()?.Destroy();
        (play, look) = (null, null);
        if (Manager.Opponent != null) SceneManagement.Instance.UnloadScene(Ground.ToString());
    }

    private void DestoryAllGamePlayStuff()
    {
        StopRoutines();
        UnloadStadium();
        ObjectPool.Instance.CleanAll();
        figures.ForEach(static figure => figure.Release());
        figures.Clear();
    }
}
