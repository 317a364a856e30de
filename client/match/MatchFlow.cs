/*
 * Drives one match after another from the states of the game flow. BeginTourMatch settles kind,
 * toss and side and asks for an opponent; the loading state then loads scene and models frame by
 * frame, the first innings starts the ShortMatch, and its Finished event leads to OnFinished,
 * which fixes the Result and reports it. The result state takes the ground away, and the lobby or
 * the next match also releases the models. Ground is derived from the current opponent, so that
 * opponent has to be there before loading and unchanged until the scene is unloaded.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>How a match ended, for the screen that tells it.</summary>
/// <param name="OurBalls">Legal balls that we faced.</param>
/// <param name="CoinsBefore">What the player had before the match was settled.</param>
public sealed record FinalScore(bool Won, bool Forfeited, int OurRuns, int OurWickets, int OurBalls, int TheirRuns, int TheirWickets, int TheirBalls,
    int CoinsBefore, int TrophiesBefore);

/// <summary>
/// Takes the match along with the flow of the game: chooses its kind, loads the ground, lets it be played, reports the result, and clears
/// the ground again.
/// </summary>
public sealed partial class MatchFlow : Component, IGameFlowFollower, IMatchOfFlow
{
    /// <summary>So long one may look at the last ball.</summary>
    private const float LastLook = 1.5f;

    /// <summary>
    /// Handles of the loaded character models. They outlive LeaveGround, and only ClearGround
    /// releases them.
    /// </summary>
    private readonly List<AssetHandle<Model>> figures = [];
    /// <summary>
    /// Null until the first innings starts and again once the ground is left.
    /// </summary>
    private ShortMatch? play;
    private SceneObject? look;

    private static MatchManager Manager => MatchManager.Instance;
    private static UserSession Me => UserSession.Instance;
    /// <summary>
    /// Falls back to one ground while no opponent is known, so Stadium can be asked at any time.
    /// </summary>
    private static StadiumName Ground => Manager.Opponent?.Stadium ?? StadiumName.Outdoor_Mumbai;

    public MatchType Kind { get; private set; }
    public StadiumType Stadium => Ground.IsIndoor() ? StadiumType.eIndoor : StadiumType.eOutdoor;
    public bool IsPrivateRoom => false;
    public bool ShowsIndoorRules => false;
    /// <summary>
    /// Drawn for each kind of match, even where the kind alone decides who bats.
    /// </summary>
    public bool WeWonToss { get; private set; }
    /// <summary>
    /// False also while there is no result yet.
    /// </summary>
    public bool WeWon => Result?.Won ?? false;

    /// <summary>After a match the league's table comes first, where there is one.</summary>
    public bool ComesBackFromMatch => Result != null && Doors.IsOpen(UIController.UIWindowName.LeagueLastMatchRanking);

    /// <summary>What the player does first.</summary>
    public PlayerState Side { get; private set; }

    /// <summary>The last match, once it is over.</summary>
    public FinalScore? Result { get; private set; }

    protected override void OnCreated()
    {
        // Registered under both types, so that it is found by its class as well as by the
        // interface.
        Game.Current.Provide(this);
        Game.Current.Provide<IMatchOfFlow>(this);
    }

    public void BeginTourMatch()
    {
        // Has to come before InitialiseBotSystem: the scene to unload is named after the opponent
        // of the last match.
        ClearGround();
        Result = null;
        // Without a current tour it is practice. Otherwise the matches played before this one
        // decide, as the count goes up only in LoadGround.
        Kind = DataContainer.Instance.toursData.CurrentTour == null ? MatchType.ePracticeModeMatch : NextKind(Me.MatchPlayed);
        WeWonToss = Game.Current.Chance.Percent(50);
        // Two kinds fix the side: PlayerBatFirst gives batting and BotBatFirst gives bowling,
        // whatever the toss. In the others the toss decides, so a lost toss in an online bot match
        // means bowling first.
        Side = Kind == MatchType.eLocalBotMatchOutdoor_PlayerBatFirst || Kind != MatchType.eLocalBotMatchOutdoor_BotBatFirst && WeWonToss
            ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam;
        // Not awaited: this method returns while the opponent may still be on its way.
        _ = Manager.InitialiseBotSystem(Kind, Kind == MatchType.eOnlineBotMatch ? 5 : 3);
    }

    /// <summary>
    /// Kind and side are chosen here just as for a tour match.
    /// </summary>
    public void BeginTutorialMatch() => BeginTourMatch();

    public void DoBeforeGameFlowStateChange(GameFlowState next)
    {
        // Going back to the lobby also breaks off a load that is still running.
        if (next == GameFlowState.eLobbyState) ClearGround();
    }

    public void DoAfterGameFlowStateChange(int propertyId)
    {
        switch (GameFlowManager.Instance.GetCurrentGameFlowState)
        {
            // Runs as a routine over many frames, so ClearGround can stop it between two of them.
            case GameFlowState.eStadiumLoadingState: Run(LoadGround()); break;
            case GameFlowState.eStartFirstInningState: Play(); break;
            case GameFlowState.eMatchResultState: LeaveGround(); break;
        }
    }

    private IEnumerable<Wait> LoadGround()
    {
        var progress = Signals.Get<LoadingPanelSignalsForProgress>();
        // First the cover, then the work.
        yield return Wait.NextFrame;
        yield return Wait.NextFrame;
        SceneManagement.Instance.LoadScene(Ground.ToString());
        progress.Dispatch(0.4f);
        yield return Wait.NextFrame;
        // Needs the opponent: its team's models are loaded together with the player's own.
        var legends = new[] { TeamDataHolder.OfPlayer(), Manager.Opponent!.Team }.SelectMany(static side => side.characterSharedDataList).ToArray();
        foreach (var legend in legends)
        {
            var figure = Assets.Load<Model>(CharacterLook.ModelOf(Legends.Get(legend.mCharacterId)));
            // Stored before the wait, so that a load broken off halfway still has its handle
            // released.
            figures.Add(figure);
            while (!figure.IsDone) yield return Wait.NextFrame;
            // The scene counts for 0.4 and the models share the rest: with four of them the bar
            // goes to 0.55, 0.7, 0.85 and 1.
            progress.Dispatch(0.4f + 0.6f * figures.Count / legends.Length);
        }
        Me.mIsMatchEndRewardUpdatedLocally = false;
        // Counted before the match is built, because Fixture takes its match count from the
        // session with this match included. Practice does not count.
        if (Kind != MatchType.ePracticeModeMatch) Me.MatchPlayed++;
        look = GroundLook.Over(Ground);
        Signals.Get<LoadingPanelSignalsForComplete>().Dispatch();
    }

    private void Play()
    {
        // The view over the empty ground makes way for the match.
        look.OrNull()?.Destroy();
        var (mine, boosters) = (TeamDataHolder.OfPlayer(), SelectedConsumables.Mine);
        if (Kind != MatchType.ePracticeModeMatch)
        {
            (mine.battingConsumableType, mine.bowlingConsumableType) = (boosters.Batting, boosters.Bowling);
            // The ids are handed over before the selection is emptied, and the match doesn't wait
            // for the answer. Emptying it keeps these boosters from going into the next match as
            // well.
            _ = Me.DeductUserConsumablesAsync(boosters.Ids);
            (boosters.Batting, boosters.Bowling) = (ConsumableType.eNone, ConsumableType.eNone);
        }
        play = ShortMatch.Start(new ShortMatchSetup(mine, Manager.Opponent!.Team, Side, Difficulty: Manager.Opponent.Difficulty,
            Stadium: Ground, Seed: Game.Current.Chance.Int(1, int.MaxValue), Kind: Kind, PitchType: Manager.Opponent.PitchType,
            BotTarget: Manager.Opponent.Target, BotWinChance: Manager.Opponent.WinChance));
        // OnFinished reads play, which is set by now.
        play.Finished += OnFinished;
    }

    private void OnFinished(bool won)
    {
        // The first ending stands; a second call would report the match twice.
        if (Result != null) return;
        var match = play!.Match;
        var (ours, theirs) = (match.scoreboard.myTeamStats, match.scoreboard.oppnTeamStats);
        var isForfeited = !match.IsPlayedToItsEnd;
        // Balls are booked to the side that bowled them, so those we faced are in theirs. Coins
        // and trophies are read before the result is reported, as the record promises what the
        // player had before.
        Result = new FinalScore(won, isForfeited, ours.totalScore, ours.totalWickets, theirs.totalBalls, theirs.totalScore, theirs.totalWickets, ours.totalBalls, Me.Coins, Me.Trophy);
        // Only a match played to its end is judged by the score. One that is cut short is put down
        // to extra balls when won, and to the player's own forfeit when lost.
        GameFlowManager.Instance.mGameWinThrough = !isForfeited ? Verdict.Of(ours, theirs).Through
            : won ? GameWinThrough.eWinByExceedExtraBalls : GameWinThrough.eLossBySelfForfeited;
        Remember(Result);
        if (Kind != MatchType.ePracticeModeMatch) _ = Manager.InitSetResultForDummyUser(Report(Result, ours, theirs));
        // A forfeit has no last ball to look at, so its signal goes out without the delay.
        this.After(isForfeited ? 0 : LastLook, static () => Signals.Get<VsWindowSignals>().Dispatch(VsWindowSignals.MatchOver));
    }

    /// <summary>
    /// Overs are crossed over like the balls in FinalScore: the user's batting overs are those that
    /// the opponent bowled. Wickets are crossed too, so the user's are the ones in the opponent's
    /// stats.
    /// </summary>
    private static BotMatchEndRequest Report(FinalScore result, Team ours, Team theirs)
    {
        var (opponent, tours) = (Manager.Opponent!, DataContainer.Instance.toursData);
        return new BotMatchEndRequest
        {
            IsUserWin = result.Won, IsPartialMatch = result.Forfeited, UserRuns = ours.totalScore, OpponentRuns = theirs.totalScore,
            UserOvers = theirs.GetTotalOvers(), OpponentOvers = ours.GetTotalOvers(), UserTotalWickets = theirs.totalWickets, OpponentTotalWickets = ours.totalWickets,
            TotalBallsBowled = ours.totalBalls, TotalDotBalls = ours.dotBallCount, TourId = tours.GetCurrentTourId(), TourIndex = tours.currentTourIndex,
            Stadium = opponent.Stadium.ToString(), IsIndoor = opponent.Stadium.IsIndoor(), BotDifficulty = opponent.Difficulty,
            OpponentUserId = opponent.Bot.UserId, OpponentUsername = opponent.Bot.Username, OpponentTrophy = opponent.Bot.Trophy,
            OpponentAcademy = opponent.Team.UserCurrentAcademyLevel, OpponentPlayedChars = { MatchManager.PlayedBy(opponent.Team) },
            UserBatGear = Preferences.GetText(UserSession.GearKey(ModelMeshType.eBat)), UserBallGear = Preferences.GetText(UserSession.GearKey(ModelMeshType.eBall)),
        };
    }

    /// <summary>Nobody sees the ground behind the result.</summary>
    private void LeaveGround()
    {
        // The time scale is global and would outlast a match that left it changed.
        Time.Scale = 1;
        // May run twice for one match, at the result and again in ClearGround; OrNull and the
        // nulls set below let the second run pass over what is gone.
        play.OrNull()?.Object.Destroy();
        look.OrNull()?.Destroy();
        (play, look) = (null, null);
        if (Manager.Opponent != null) SceneManagement.Instance.UnloadScene(Ground.ToString());
    }

    private void ClearGround()
    {
        // The order matters: a running load could still add figures after the list is cleared, and
        // the match that shows the models goes before they are released.
        StopRoutines();
        LeaveGround();
        figures.ForEach(static figure => figure.Release());
        figures.Clear();
    }
}
