namespace Quorvale;

/// <summary>The banners of the HUD.</summary>
public enum ScoreAnimationType
{
    None = 0,
    Quorvale = 1,
    Four = 2,
    WideBall_Right = 3,
    WideBall_Left = 4,
    NoBall_Right = 5,
    NoBall_Left = 6,
    NoBall_Timer = 7,
    Bowled = 8,
    Stumped = 9,
    RunOut = 10,
    CaughtOut = 11,
    AllOut = 12,
    Duck = 13,
    Hattrick = 14,
    BoosterRuns = 15,
    AbilityRuns = 16,
    Timer = 17,
    AbilityActivationMyTeam = 18,
    AbilityActivationOpponent = 19,
    AbilityDual = 20,
    HalfCentury = 21,
    MultipleRuns = 22,
    FreeHit = 23,
    SingleleRunsPossetive = 24,
    SingleleRunsNegative = 25,
    TopScorerLogo = 26,

    /// <summary>The stumps have fallen, and he stays in.</summary>
    Reprieve = 27,

    /// <summary>The batter has played at another ball than the one that came.</summary>
    Fooled = 28,
}
