namespace Quorvale;

/// <summary>What a match is about, from when it counts until everybody has heard how it ended.</summary>
public sealed class Stake(MatchType kind)
{
    private readonly int coins = UserSession.Instance.Coins, trophies = UserSession.Instance.Trophy;

    private static MatchManager Manager => MatchManager.Instance;

    /// <summary>Nobody has taken the field.</summary>
    public FinalScore EndBeforeBegin(bool won) => FinalScore.Defeat with { Won = won, CoinsBefore = coins, TrophiesBefore = trophies };

    public FinalScore ScoreOf(PhysicsSceneManager match, bool won, bool isForfeited)
    {
        var (ours, theirs) = (match.scoreboard.myTeamStats, match.scoreboard.oppnTeamStats);
        return new FinalScore(won, isForfeited, ours.totalScore, ours.totalWickets, theirs.totalBalls, theirs.totalScore, theirs.totalWickets,
            ours.totalBalls, coins, trophies);
    }

    /// <summary>Between the last ball and the result lie some films. Whoever closes the game there has won all the same.</summary>
    public void WatchOver(PhysicsSceneManager match)
    {
        match.GamePlayStateChanged += WriteDown;

        void WriteDown(GamePlayState before, GamePlayState now)
        {
            if (match.scoreboard.Verdict is not { } verdict) return;
            match.GamePlayStateChanged -= WriteDown;
            if (match.scoreboard.Judge.Ruling is { By: WonBy.Surrender or WonBy.LostLine }) return;
            var (ours, theirs) = (match.scoreboard.myTeamStats, match.scoreboard.oppnTeamStats);
            UnseenResult.Keep(verdict.WeWon, ours.totalScore, theirs.totalScore);
            if (!Manager.Opponent!.IsPlayer && !kind.IsForNothing())
                BotResults.Decide(MatchReport.ToBackend(ScoreOf(match, verdict.WeWon, isForfeited: false), ours, theirs));
        }
    }
}
