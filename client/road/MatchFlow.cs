using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Takes the match along with the flow of the game: loads the ground, lets it be played, reports the result, and clears the ground again.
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
    private bool isAgain;
    private Rematch rematch = null!;
    private Stake? stake;
    private readonly Comeback comeback;

    /// <summary>The result from which he looks for the next match, and with whom he has it in common.</summary>
    private (FinalScore Result, MatchType Kind, FoundOpponent? Opponent)? behind;

    private static MatchManager Manager => MatchManager.Instance;
    private static UserSession Me => UserSession.Instance;
    private static TutorialV2Controller Lessons => TutorialV2Controller.Instance;

    public MatchFlow() => comeback = new Comeback(Start = new MatchStart(this));

    /// <summary>The way into each kind of match.</summary>
    public MatchStart Start { get; }

    public MatchType Kind { get; internal set; }
    public StadiumName Ground => Manager.Opponent?.Stadium ?? StadiumName.Outdoor_Mumbai;
    public StadiumType Stadium => Ground.Kind();
    private string PlayedOn => $"PlayedOn{Ground}";
    public bool IsCustomMatch => Kind == MatchType.eRealPlayerCustomRoomMatch;
    public bool IsForNothing => Kind.IsForNothing();
    public bool IsAgainstPlayer => Manager.Opponent is { IsPlayer: true };
    public bool IsOnKnownGround => isAgain || Manager.Opponent is { IsPlayer: false } && Preferences.GetInt(PlayedOn) == 1;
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
        // Nobody shall ask for another match who is already looking for one.
        rematch.Forget();
        behind = Result is { } last && GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eMatchResultState ? (last, Kind, Manager.Opponent) : null;
        DestoryAllGamePlayStuff();
        (Result, Kind, isAgain) = (null, kind, false);
        comeback.Forget();
        if (kind != MatchType.eTutorialMatch) Me.Seat.CurrentMatchId = "";
        SelectedConsumables.Mine.StayAtHome = kind == MatchType.eTutorialMatch || IsForNothing;
    }

    /// <summary>The search was called off: he sits before his result again.</summary>
    public void StayAtResult()
    {
        if (behind is not { } last || GameFlowManager.Instance.GetCurrentGameFlowState != GameFlowState.eMatchResultState) return;
        (Result, Kind, behind) = (last.Result, last.Kind, null);
        Manager.StayWith(last.Opponent);
    }

    /// <summary>One more of the same kind. How the last one went stands there until it begins.</summary>
    internal void PrepareAgain()
    {
        isAgain = true;
        DestoryAllGamePlayStuff();
        comeback.Forget();
        SelectedConsumables.Mine.StayAtHome = IsForNothing;
    }

    public void DoBeforeGameFlowStateChange(GameFlowState next)
    {
        if (next != GameFlowState.eLobbyState) return;
        DestoryAllGamePlayStuff();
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
            case GameFlowState.eLobbyState: Run(comeback.Return()); break;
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
                Preferences.Set(PlayedOn, 1);
                if (!IsForNothing) Preferences.Set(TrophyCounter.BounceTrophies, 1);
                if (play != null && Result != null && (!IsForNothing || IsCustomMatch))
                    LegendRecords.SendPlayerDataToServer(play!.Match.scoreboard.myTeamStats, Result.Won);
                UnloadStadium();
                // The match has gone with this frame, and the music comes back in a later one.
                this.After(0, static () => Game.Current.Host.GiveMemoryBack(0));
                break;
        }
    }

    /// <summary>Somebody's game has begun anew. Whoever stands on the field begins the ball that was broken off together with him.</summary>
    private void GoOnFrom(Api.PlayOn told)
    {
        comeback.Hear(told);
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
            var longest = Time.RealNow + LongestWait;
            while (WaitsForOther(longest)) yield return Wait.NextFrame;
        }
        // Nobody is torn from a bar that still stands at a third.
        while (Time.RealNow <= arrives) yield return Wait.NextFrame;
        Game.Current.Host.GiveMemoryBack(0);
        if (Comeback.IsUnderWay && comeback.IsTossed)
        {
            Toss.ChooseFirst(comeback.FirstSide, sendMsg: false);
            GameFlowManager.Instance.SetCurrentGameFlowState(GameFlowState.eStartFirstInningState);
            yield break;
        }
        venue.LookAround(Ground);
        Signals.Get<LoadingPanelSignalsForComplete>().Dispatch();
    }

    /// <summary>Whoever comes back into a match has to hear first how it stands. Else one waits for the other one to be there, but not for ever.</summary>
    private bool WaitsForOther(double longest) => Comeback.IsUnderWay ? !comeback.IsTold
        : !Manager.Line.Other.isOpponentReadyForMatch && Time.RealNow < longest || Time.IsHeld;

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
        if (GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eLobbyState) Signals.Get<MatchMakingWindowSignals>().Dispatch(MatchMakingWindowSignals.CalledOff);
        else Signals.Get<GamePlayRunningSignals>().Dispatch(GamePlayRunningSignals.ToLobby);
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
        var knowsHisOwn = IsOnKnownGround || !Manager.Opponent!.IsPlayer && Me.MatchPlayed >= MatchesToKnowHisSide;
        return MatchOpening.Begin(flight, Ground, hasSides && !knowsHisOwn ? Manager.MyTeam : null, hasSides ? Manager.Opponent!.Team : null,
            isShared: Manager.Opponent!.IsPlayer, isKnown: IsOnKnownGround);
    }

    private void Play()
    {
        venue.EndLook();
        var told = comeback.Arrive();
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
        else CountIn(play.Match);
        Event?.Begin(play.Match);
        var waiting = new SyncLoadingController(play.Match.mGamePlayUIController.Sheet);
        if (!opponent.IsPlayer) return;
        var exchange = MatchExchange.OverNetwork(play.Match);
        waiting.Follow(exchange);
        Manager.Line.HandOver(exchange);
    }

    /// <summary>Who is asked first who plays next has time to find his way back.</summary>
    private static void CountIn(PhysicsSceneManager match)
    {
        const float toSeeAll = 0.4f;
        var isSoon = Time.RealNow + 2;
        match.GamePlayStateChanged += Wait;

        void Wait(GamePlayState left, GamePlayState entered)
        {
            if (entered != GamePlayState.eBowlingControlSelection) return;
            match.GamePlayStateChanged -= Wait;
            if (Time.RealNow < isSoon) match.After(toSeeAll, static () => InterruptHandling.Instance?.CountIn());
        }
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
    private string? PriceOfLeaving
    {
        get
        {
            if (stake is { IsWatched: true, Verdict: not null } || play.OrNull()?.Match.scoreboard.Verdict != null) return null;
            if (InterruptHandling.Instance is { IsAgainstPlayer: true } waiting)
                return $"If you aren't back in {Numbers.Counted(waiting.SecondsToComeBack, "second")}, you lose this match.";
            if (stake is { IsWatched: true }) return OpenMatch.Kept is { Stage: OpenMatch.Stages.Arranged } ? null : "You'll lose this match.";
            var isInEvent = Event != null && play.OrNull() is not { Match.IsFinished: true }
                && GameFlowManager.Instance.GetCurrentGameFlowState is >= GameFlowState.eStadiumLoadingState and <= GameFlowState.eStartFirstInningState;
            return isInEvent ? "Your runs count, but you lose the balls you have left." : null;
        }
    }
}
