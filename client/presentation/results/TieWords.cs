namespace Quorvale;

/// <summary>What parts two sides that have made as many runs, in words that ask for no knowledge of the game.</summary>
public static class TieWords
{
    /// <summary>What the winner has, and his number first: MORE SIXES, 2 TO 1.</summary>
    public static string InShort(TieBreak tie)
    {
        var (better, other) = tie.Ruling.Winner == BattingSide.First ? (tie.First, tie.Second) : (tie.Second, tie.First);
        var word = tie.Ruling.By switch { WonBy.DotBalls or WonBy.Wickets => "FEWER ", WonBy.BestScore => "", _ => "MORE " };
        return $"{word}{Of(tie.Ruling.By)}, {better} TO {other}";
    }

    /// <summary>Before it has come to that, in two or three words.</summary>
    public static string Reason(WonBy by) => by switch
    {
        WonBy.Boundaries => "MORE BIG HITS", WonBy.Sixes => "MORE SIXES", WonBy.DotBalls => "FEWER DOT BALLS", WonBy.Wickets => "FEWER WICKETS",
        _ => "BEST BATTER",
    };

    /// <summary>What each side has of it: SIXES: YOU 2, THEY 1.</summary>
    public static string ForBoth(TieBreak tie, BattingSide ours)
    {
        var (mine, theirs) = ours == BattingSide.First ? (tie.First, tie.Second) : (tie.Second, tie.First);
        return $"{Of(tie.Ruling.By)}: YOU {mine}, THEY {theirs}";
    }

    private static string Of(WonBy by) => by switch
    {
        WonBy.Boundaries => "FOURS AND SIXES",
        WonBy.Sixes => "SIXES",
        // A ball that took a wicket is none.
        WonBy.DotBalls => "DOT BALLS",
        // Who was run out does not count.
        WonBy.Wickets => "WICKETS BY BOWLERS",
        _ => "BEST BATTER",
    };
}
