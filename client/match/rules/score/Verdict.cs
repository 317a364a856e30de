namespace Quorvale;

/// <summary>Who has won a match that was played to its end, and by what.</summary>
public readonly record struct Verdict(bool WeWon, GameWinThrough Through)
{
    /// <summary>The runs decide. Between equal scores the first of these does in which the sides differ; without any difference we lose.</summary>
    public static Verdict Of(Team ours, Team theirs)
    {
        ReadOnlySpan<(int Lead, GameWinThrough Through)> marks =
        [
            (ours.totalScore - theirs.totalScore, GameWinThrough.eNormalWinHighScore),
            (Boundaries(ours) - Boundaries(theirs), GameWinThrough.eWinbyDrawMostBoundaries),
            (Sixes(ours) - Sixes(theirs), GameWinThrough.eWinbyDrawMostSixes),
            // What a side has faced and lost stands in the book of the other side's bowlers.
            (Dots(ours) - Dots(theirs), GameWinThrough.eWinbyDrawLeastDotBalls),
            (WicketsTaken(ours) - WicketsTaken(theirs), GameWinThrough.eWinbyDrawLeastWicketsLost),
        ];
        foreach (var (lead, through) in marks)
            if (lead != 0) return new Verdict(lead > 0, through);
        return new Verdict(Best(ours) > Best(theirs), GameWinThrough.eWinbyDrawHighestIndivisualScore);
    }

    private static int Sixes(Team side) => side.batsmanStats.Sum(static each => each.sixes.Count);
    private static int Boundaries(Team side) => Sixes(side) + side.batsmanStats.Sum(static each => each.fours.Count);
    private static int Dots(Team side) => side.bowlerStats.Sum(static each => each.numOfDots);
    private static int WicketsTaken(Team side) => side.bowlerStats.Sum(static each => each.wicketDeliveries.Count);
    private static int Best(Team side) => side.batsmanStats.Select(static each => each.totalRuns).DefaultIfEmpty().Max();
}
