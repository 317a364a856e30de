using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// What a match is about, from when it counts until everybody has heard how it ended. From then on whoever leaves has lost, and a broken line
/// is waited for.
/// </summary>
public sealed class Stake
{
    private readonly int coins = UserSession.Instance.Coins, trophies = UserSession.Instance.Trophy;
    private readonly SceneObject home;
    private readonly MatchType kind;
    private readonly FoundOpponent opponent;
    private InterruptHandling? interruptions;

    /// <param name="home">Where whoever watches over the match lives.</param>
    public Stake(SceneObject home, MatchType kind, FoundOpponent opponent)
    {
        (this.home, this.kind, this.opponent) = (home, kind, opponent);
        Me.Earnings.Expect();
        if (kind == MatchType.eTutorialMatch || kind.IsForNothing() && !opponent.IsPlayer) return;
        if (!kind.IsForNothing())
        {
            Me.MatchPlayed++;
            // What it brings counts for the league of this week.
            _ = LeagueApiFetch.Instance?.EnterLeague();
        }
        if (!opponent.IsPlayer) BotResults.Begin(MatchReport.ToBackend(FinalScore.Defeat, new Team(), new Team()));
        WatchOver();
    }

    private static UserSession Me => UserSession.Instance;

    /// <summary>The match ends before its time: won or not, and by what.</summary>
    public event Action<bool, WonBy>? Ended;

    /// <summary>Nobody here knows how it ends.</summary>
    public event Action? Discontinued;

    /// <summary>Whoever leaves it has lost.</summary>
    public bool IsWatched => interruptions.OrNull() != null;

    /// <summary>Nobody has taken the field.</summary>
    public FinalScore EndBeforeBegin(bool won) => FinalScore.Defeat with { Won = won, CoinsBefore = coins, TrophiesBefore = trophies };

    public FinalScore ScoreOf(PhysicsSceneManager match, bool won, bool isForfeited)
    {
        var (ours, theirs) = (match.scoreboard.myTeamStats, match.scoreboard.oppnTeamStats);
        return new FinalScore(won, isForfeited, ours.totalScore, ours.totalWickets, theirs.totalBalls, theirs.totalScore, theirs.totalWickets,
            ours.totalBalls, coins, trophies) { IsDraw = match.scoreboard.Judge.Ruling is { Winner: null } };
    }

    /// <summary>The first innings begins.</summary>
    public void Follow(PhysicsSceneManager match)
    {
        if (kind is not (MatchType.eTutorialMatch or MatchType.ePracticeModeMatch or MatchType.eEventModeMatch_TopScorer))
            match.GamePlayStateChanged += WriteDown;
        if (kind == MatchType.eFirstTraineeMatchOutdoor) match.BallScored += TellOfWrongBalls;
        if (IsWatched) match.GamePlayStateChanged += CountFromFirstBall;

        // Between the last ball and the result lie some films. Whoever closes the game there has won all the same.
        void WriteDown(GamePlayState before, GamePlayState now)
        {
            if (match.scoreboard.Verdict is not { } verdict) return;
            match.GamePlayStateChanged -= WriteDown;
            if (match.scoreboard.Judge.Ruling is { By: WonBy.Surrender or WonBy.LostLine }) return;
            var (ours, theirs) = (match.scoreboard.myTeamStats, match.scoreboard.oppnTeamStats);
            // Whoever wins by the others' wrong balls may have fewer runs than they.
            var score = ScoreOf(match, verdict.WeWon, isForfeited: match.scoreboard.Judge.Ruling is { By: WonBy.WrongBalls });
            UnseenResult.Keep(score.IsDraw ? null : score.Won, score.OurRuns, score.TheirRuns);
            if (!opponent.IsPlayer && !kind.IsForNothing()) BotResults.Decide(MatchReport.ToBackend(score, ours, theirs));
        }

        // A friendly needs nobody who watches over it. But whoever loses it by his wrong balls has to read why.
        void TellOfWrongBalls()
        {
            if (match.scoreboard.Judge.Ruling is { By: WonBy.WrongBalls }) WatchOver();
        }

        // Whoever has to go before that has lost nothing; and where there is no match after all, nothing was used up.
        void CountFromFirstBall(GamePlayState before, GamePlayState now)
        {
            if (now != GamePlayState.eBowlerThrowBall) return;
            match.GamePlayStateChanged -= CountFromFirstBall;
            _ = SelectedConsumables.Mine.UseUp();
            if (!opponent.IsPlayer) BotResults.Count();
        }
    }

    /// <summary>He may have gone while the ground was on its way.</summary>
    public void AskHowItStands() => interruptions.OrNull()?.AskHowItStands();

    /// <summary>The backend has ended it, while somebody may still wait for the other one.</summary>
    public void End(bool won, WonBy by) => interruptions.OrNull()?.End(won, by);

    /// <summary>What has been said of its end so far.</summary>
    public Verdict? Verdict => interruptions.OrNull()?.Verdict;

    /// <summary>Both were away: nobody has won.</summary>
    public void CallOff() => interruptions.OrNull()?.CallOff();

    /// <summary>From now on nobody loses it any more.</summary>
    public void Release() => interruptions.OrNull()?.Destroy();

    private void WatchOver()
    {
        interruptions = home.Add<InterruptHandling>(made => made.IsAgainstPlayer = opponent.IsPlayer);
        interruptions.Ended += (won, by) => Ended?.Invoke(won, by);
        interruptions.Discontinued += () => Discontinued?.Invoke();
    }
}
