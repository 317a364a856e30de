namespace Quorvale;

/// <summary>The ball after the bat.</summary>
public readonly record struct HitBall()
{
    /// <summary>Once it has touched the grass; nothing leaves it as it is.</summary>
    public float? DragOnGround { get; init; }

    /// <summary>It goes through whatever stands in its way.</summary>
    public bool BreaksWalls { get; init; }

    /// <summary>Parts of the field that add runs to it.</summary>
    public BonusZone[] Zones { get; init; } = [];
}
