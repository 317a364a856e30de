namespace Quorvale;

/// <summary>What counts how much in this ball.</summary>
public readonly record struct BallWorth()
{
    public int Four { get; init; } = 4;
    public int Six { get; init; } = 6;

    /// <summary>One that the batters run.</summary>
    public int Run { get; init; } = 1;

    /// <summary>Runs on top.</summary>
    public int Bonus { get; init; }

    /// <summary>Everything counts so many times.</summary>
    public int Times { get; init; } = 1;

    /// <summary>It brings more runs than others: one wants a moment to count them.</summary>
    public bool IsSpecial { get => field || Bonus != 0; init; }
}

/// <summary>The ball after the bat.</summary>
public readonly record struct HitBall()
{
    /// <summary>Once it has touched the grass; nothing leaves it as it is.</summary>
    public float? DragOnGround { get; init; }

    /// <summary>It goes through whatever stands in its way.</summary>
    public bool BreaksWalls { get; init; }
}
