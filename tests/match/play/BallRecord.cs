namespace Quorvale.Tests;

/// <summary>One ball, as somebody with a notebook would write it down.</summary>
public sealed record BallRecord
{
    public int Match { get; init; }
    public int Innings { get; init; }

    /// <summary>Both count from 1; a ball that has to be bowled again keeps its number.</summary>
    public int Over { get; init; }

    public int Ball { get; init; }

    /// <summary>Who bats: "player" or "computer".</summary>
    public string Side { get; init; } = "";

    public string Bowler { get; init; } = "";
    public string Batter { get; init; } = "";
    public string Partner { get; init; } = "";
    public string Delivery { get; init; } = "";
    public BowlerSide From { get; init; }
    public string Shot { get; init; } = "";

    /// <summary>A stroke that only this legend plays.</summary>
    public bool IsSignature { get; init; }

    public string Output { get; init; } = "";
    public string Timing { get; init; } = "";

    /// <summary>What the two legends used in this ball.</summary>
    public AbilityType BattingAbility { get; init; }

    public AbilityType BowlingAbility { get; init; }
    public BallResult Result { get; init; }

    /// <summary>Those who bat have won the match with it.</summary>
    public bool Wins { get; init; }

    /// <summary>What a no-ball came to besides being one.</summary>
    public BallResult Behind { get; init; }

    public bool RunOutOnNoBall { get; init; }
    public bool FreeHit { get; init; }
    public int Runs { get; init; }

    /// <summary>What the computer's batter went for, and how many runs he was short of what his side wants.</summary>
    public AIBattingOutComes? Wanted { get; init; }

    public int Needed { get; init; }
    public bool Lofted { get; init; }

    /// <summary>Degrees aside from straight back over the bowler.</summary>
    public double Aside { get; init; }

    /// <summary>Metres a second off the bat; so far from the striker somebody had it, after so many seconds.</summary>
    public double Speed { get; init; }

    public double FieldedAt { get; init; }

    /// <summary>So far from where a ball comes down the nearest man was placed.</summary>
    public double Room { get; init; }
    public double FieldedAfter { get; init; }

    /// <summary>Runs that the batters ran.</summary>
    public int Ran { get; init; }

    public bool Out { get; init; }

    /// <summary>A throw went past everybody.</summary>
    public bool ThrownWide { get; init; }

    public int Total { get; init; }
    public int Wickets { get; init; }

    /// <summary>From the release to the score.</summary>
    public double Seconds { get; init; }
}
