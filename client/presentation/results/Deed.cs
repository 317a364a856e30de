namespace Quorvale;

/// <summary>Something that a side will remember of a match, and who did it, if it was one of them.</summary>
/// <param name="Worth">In runs, so that batters and bowlers can be compared.</param>
public sealed record Deed(string Pin, string Words, int Worth = 0, CharacterId? Who = null)
{
    private const int RunsForWicket = 8;

    /// <summary>The best with the bat and the best with the ball, also in a match that is lost; then what all of them did.</summary>
    /// <param name="hasStar">One's own best batter has a star on the scoreboard, and isn't always the one with most runs: his balls tell why.
    /// Of the others nobody has one, and one looks for most runs.</param>
    public static IEnumerable<Deed> Of(Team side, bool hasStar = true)
    {
        if ((hasStar ? LegendRecords.StarOf(side.batsmanStats) : side.batsmanStats.MaxBy(static each => each.totalRuns)) is { totalRuns: > 0 and var runs } batter)
            yield return By(batter.characterId, "bat", $"{runs} OFF {batter.perBallData.Count}", runs);
        if (LegendRecords.StarOf(side.bowlerStats) is { wicketDeliveries.Count: > 0 and var wickets } bowler)
            yield return By(bowler.characterId, "ball", $"{wickets} FOR {bowler.totalRunsGiven}", wickets * RunsForWicket);
        int fours = side.batsmanStats.Sum(static each => each.fours.Count), sixes = side.batsmanStats.Sum(static each => each.sixes.Count);
        if (fours + sixes > 0)
            yield return new("fire", sixes == 0 ? $"{fours}\n{(fours == 1 ? "FOUR" : "FOURS")}"
                : Numbers.Counted(sixes, "SIX", "ES") + (fours == 0 ? "" : "\n" + Numbers.Counted(fours, "FOUR")));
        if (side.bowlerStats.Sum(static each => each.numOfDots) is > 0 and var dots)
            yield return new("stumps", $"BOWLED {dots}\nDOT {(dots == 1 ? "BALL" : "BALLS")}");
    }

    private static Deed By(CharacterId who, string pin, string what, int worth) =>
        new(pin, $"{Legends.Get(who).mCharacterName.ToUpperInvariant()}\n{what}", worth, who);
}
