namespace Quorvale;

/// <summary>How an innings ended, as the book tells it.</summary>
/// <param name="Bowler">The name on whose account it goes.</param>
/// <param name="Fielder">The name of whoever had the ball last.</param>
public sealed record Dismissal(CharacterId Batter, BallResult How, string Bowler, string Fielder, int Runs, int Balls, int Fours, int Sixes)
{
    public string InBook => How switch
    {
        BallResult.eRunOut => $"R/O {Fielder}",
        BallResult.eStumpedOut => $"ST {Fielder}  B {Bowler}",
        BallResult.eCatchOut when Fielder == Bowler => $"C and B {Bowler}",
        BallResult.eCatchOut => $"C {Fielder}  B {Bowler}",
        _ => $"B {Bowler}",
    };

    /// <summary>Runs from a hundred balls.</summary>
    public float StrikeRate => Balls == 0 ? 0 : Runs * 100f / Balls;
}
