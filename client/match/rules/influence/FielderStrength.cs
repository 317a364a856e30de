using Quorvale.Engine;

namespace Quorvale;

/// <summary>What a fielder can do with this ball.</summary>
public readonly record struct FielderStrength
{
    /// <summary>Seconds for a metre.</summary>
    public float Pace { get; init; }

    /// <summary>Seconds from the bat in which he cannot move.</summary>
    public float FrozenFor { get; init; }

    /// <summary>How often he fumbles a ball on the ground, and drops a catch, in percent. From 100 on it is no bad luck.</summary>
    public float Misses { get; init; }

    public float Drops { get; init; }

    /// <summary>He has learnt all there is.</summary>
    public bool KnowsAll { get; init; }
}

/// <summary>How a side may stand.</summary>
/// <param name="Presets">The fields that it can choose from.</param>
/// <param name="OwnField">It may place its men by hand.</param>
public readonly record struct FieldChoice(FieldPreset[] Presets, bool OwnField = true)
{
    /// <summary>What the ground knows, before anything is at work.</summary>
    public static FieldChoice Of(PhysicsSceneManager match) => new(match.IsOutdoor ? Known.Outdoor : Known.Indoor);

    public static FieldingPresetModel Known => Tables.Get<FieldingTable>("fielding").Presets;
}
