using Quorvale.Engine;

namespace Quorvale;

/// <summary>How a short match is set up.</summary>
/// <param name="Side">What the player does first.</param>
/// <param name="Difficulty">How good the computer is, from 1.</param>
/// <param name="BotTarget">Runs that it goes for when it bats first.</param>
/// <param name="BotWinChance">How often it may win, in percent; without one it does its best.</param>
/// <param name="LetsPlayerChoose">He says who bats and who bowls; otherwise all come in the order of the line-up.</param>
/// <param name="HasWonToss">Whoever has lost it sees whom the other side sends out before he chooses himself.</param>
public sealed record ShortMatchSetup(TeamDataHolder Mine, TeamDataHolder Theirs, PlayerState Side, int Overs = 2, int Difficulty = 1,
    StadiumName Stadium = StadiumName.Outdoor_Jamaica, int Seed = 1, MatchType Kind = MatchType.eOnlineBotMatch, string PitchType = "",
    int BotTarget = 30, int? BotWinChance = null,
    bool LetsPlayerChoose = false, bool HasWonToss = true);

/// <summary>The pages of a match, from the first innings to the winners on their lap. What comes before and after it is the flow's.</summary>
public sealed partial class ShortMatch : Component
{
    private WalkIn? walkIn;

    public PhysicsSceneManager Match { get; private set; } = null!;

    /// <summary>Where on its way the match is.</summary>
    public event Action<GameFlowState>? Entered;

    /// <summary>The match is over; the player has won it or not.</summary>
    public event Action<bool>? Finished;

    /// <param name="soFar">It goes on from here; nothing where no ball was bowled yet.</param>
    public static ShortMatch Start(ShortMatchSetup setup, Api.PlayOn? soFar = null)
    {
        var scene = new SceneObject("Match");
        var match = SetUp(scene, setup);
        return scene.Add<ShortMatch>(play =>
            (play.Match, play.letsPlayerChoose, play.hasWonToss, play.soFar) = (match, setup.LetsPlayerChoose, setup.HasWonToss, soFar));
    }

    /// <summary>A match as it was agreed, before anybody has taken the field.</summary>
    public static PhysicsSceneManager SetUp(SceneObject scene, ShortMatchSetup setup)
    {
        var match = scene.Add<PhysicsSceneManager>();
        match.Chance = new Chance(setup.Seed);
        (match.Fixture.mMyTeamData, match.Fixture.mOpponentTeamData) = (setup.Mine, setup.Theirs);
        match.Fixture.mCurrentMatchType = setup.Kind;
        // In a lesson, in practice and in an event somebody plays by himself: there the computer only helps him to it.
        match.Fixture.isSinglePlayClicked = setup.Kind is MatchType.eTutorialMatch or MatchType.ePracticeModeMatch or MatchType.eEventModeMatch_TopScorer;
        match.Fixture.mIsBotMatch = !match.Fixture.isSinglePlayClicked
            && setup.Kind is not (MatchType.eRealPlayerOnlineMatch or MatchType.eRealPlayerCustomRoomMatch);
        match.Fixture.mOverLimit = setup.Overs;
        match.Fixture.BotDifficulty = setup.Difficulty;
        match.Fixture.BotTarget = setup.BotTarget;
        if (setup.BotWinChance is { } chance) match.Fixture.mBotWillWin = setup.Difficulty <= 5 && match.Chance.Percent(chance);
        match.Fixture.mCurrentStadiumName = setup.Stadium;
        match.Fixture.mCurrentStadiumType = setup.Stadium.Kind();
        match.Fixture.LoadStadiumColliders();
        match.pitchConditionsManager.SetPitchCondition(setup.PitchType);
        match.Innings.SetCurrentPlayerState(setup.Side);
        match.Fixture.battingOrBowlingSelectionFirst = setup.Side == PlayerState.eBattingTeam
            ? DecisionMsgType.eChooseAsBattingTeam : DecisionMsgType.eChooseAsBowlingTeam;
        return match;
    }

    protected override void OnStarted()
    {
        Match.GameStateChanged += (_, page) => this.After(0, () => Answer(page));
        Match.NextBatter.NextBatsmanChooser = SendInNextBatsman;
        Match.SetCurrentGameState(GameState.eStadiumIntro);
        Match.Fixture.OnStartFirstInning();
        if (soFar is { Balls.Count: > 0 }) GoOn(soFar);
        else BeginInnings();
    }

    /// <summary>The winners meet in the middle of the ground, and the others look on.</summary>
    public void ShowTeamWinMatchEndCutscene(Action then)
    {
        var film = Match.Fixture.myteamWin == Match.IsBatting ? CutScenesInGame.TM_Match_Win_Batsman : CutScenesInGame.TM_Match_Win_Fielding;
        var words = new Canvas("Winners", order: 5, parent: Object);
        var line = MatchSummaryPanel.WinningText(Match.scoreboard, Match.Fixture.myteamWin);
        new Cheer(words, line, Cheer.Fitting(line, 96)) { Place = Place.Bottom(90) }.Jump();
        // So close a match has a word of its own, before one reads who has got it.
        if (MatchSummaryPanel.BrokenBy(Match.scoreboard) != null) new Cheer(words, "A TIE!", 130) { Place = Place.Top(24) }.Jump();
        Match.mTimelineManager.PlayCutScene(film.ToString(), default, () =>
        {
            words.Destroy();
            VictoryCutscene.ShowCutscene(Match, VictoryCutscene.Next(Match.LookChance), then);
        });
    }

    private void ShowWalkIn(TeamDataHolder? team, bool areBatters = false)
    {
        walkIn.OrNull()?.Object.Destroy();
        walkIn = team == null ? null : WalkIn.Begin(Match, team, areBatters);
    }

    private void Enter(GameFlowState stretch)
    {
        // Somebody has given up while the other one still read.
        if (Match.IsFinished) return;
        Entered?.Invoke(stretch);
        switch (stretch)
        {
            case GameFlowState.eFirstInningOverState when !Match.IsTutorial && Next(stretch) == GameFlowState.eStartSecondInningState:
                // Those who bat next are on their way.
                ShowWalkIn(Match.Innings.FieldingTeam, areBatters: true);
                Match.mGamePlayUIController.MakeRoom();
                new FirstInningEndPanel(Match.mGamePlayUIController.Sheet, Match.scoreboard, isShared: Match.Exchange != null, () => Enter(Next(stretch)));
                break;
            case GameFlowState.eFirstInningOverState or GameFlowState.eSecondInningOverState: Enter(Next(stretch)); break;
            case GameFlowState.eStartSecondInningState: Match.Fixture.OnStartSecondInning(); break;
            case GameFlowState.eMatchResultState: Match.SetCurrentGameState(GameState.eMatchFinish); break;
        }
    }

    private GameFlowState Next(GameFlowState stretch) => MatchRoad.After(stretch, Match.Fixture.mCurrentMatchType, Match.Innings.mCurrentPlayerState);

    private void Answer(GameState page)
    {
        switch (page)
        {
            case GameState.eBowlerChoosePanel or GameState.eBatsmanChoosePanel when Match.Innings.ballCounter == 0: BeginInnings(); break;
            case GameState.eBowlerChoosePanel: BeginOver(); break;
            case GameState.eWaitingForOpponent when Match.Innings.myBowlerInfo == null: BeginOver(); break;
            case GameState.eMatchFinish: Finished?.Invoke(Match.Fixture.myteamWin); break;
            default:
                if (MatchRoad.BegunBy(page) is { } stretch) Enter(stretch);
                break;
        }
    }
}
