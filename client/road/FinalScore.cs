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

    /// <summary>Both sides were alike in everything that counts: nobody has won, and nobody loses anything.</summary>
    public bool IsDraw { get; init; }

    /// <summary>What would help most next time.</summary>
    public string? Advice { get; init; }
}
