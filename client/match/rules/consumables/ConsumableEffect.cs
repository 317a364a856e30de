using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A booster that one side has put into this innings. It lives as long as the innings, and puts back what it has changed.</summary>
public abstract class ConsumableEffect : Influence
{
    public ConsumableType Type { get; set; }

    /// <summary>Nothing for a type that is none.</summary>
    public static ConsumableEffect? Make(ConsumableType type, SceneObject on) => type switch
    {
        ConsumableType.eBowlingFogOnMinimap => on.Add<ConsumableBowling_FogOnMiniMap>(),
        ConsumableType.eBowlingHideNoBallZone => on.Add<ConsumableBowling_HideNoBallZone>(),
        ConsumableType.eBattingScoreAddingZone => on.Add<ConsumableBatting_ScoreAddingZone>(),
        ConsumableType.eBattingPowerPlay => on.Add<ConsumableBatting_PowerPlay>(),
        _ => null,
    };

    /// <summary>The innings begins.</summary>
    public virtual void TriggerConsumable() { }

    /// <summary>The innings is over.</summary>
    public virtual void DeleteConsumable() { }
}

/// <summary>assets/data/consumables.json: what boosters put into the field.</summary>
/// <param name="Outdoor">Places hold for a rope at 60 m and stretch with the ground.</param>
/// <param name="PowerPlayRadius">Of the circle that lights up on the grass: all but one man stand within it. It stretches with the ground, too.</param>
/// <param name="Boosters">What players are told of each.</param>
public sealed record ConsumableTable(BonusZone[] Outdoor, BonusZone[] Indoor, float PowerPlayRadius,
    Dictionary<ConsumableType, Booster> Boosters) : ICheckedTable
{
    public string? Fault => Outdoor.Concat(Indoor).Any(static zone => zone.Corners.Length < 3) ? "A zone needs three corners." : null;
}

/// <summary>A booster as players know it.</summary>
/// <param name="Pin">Its picture.</param>
/// <param name="Text">What it does, as its owner reads it.</param>
/// <param name="Against">The same as the other side reads it.</param>
/// <param name="Says">The commentator's words when an innings begins with it, and what the big board shows.</param>
public sealed record Booster(bool IsForBatters, string Pin, string Name, string Text, string Against, SoundLibary.CommentarySounds Says, string Board)
{
    public static IReadOnlyDictionary<ConsumableType, Booster> All => Tables.Get<ConsumableTable>("consumables").Boosters;

    public static Booster Of(ConsumableType type) => All[type];
}

/// <summary>A part of the field that adds runs to a ball that comes there.</summary>
/// <param name="Corners">As x and z, clockwise seen from above.</param>
public sealed record BonusZone(int Runs, Vector2[] Corners)
{
    public Vector2 Middle => Corners.Aggregate(static (sum, corner) => sum + corner) / Corners.Length;

    public BonusZone Stretched(float by) => this with { Corners = [.. Corners.Select(corner => corner * by)] };

    public bool Holds(Vector2 point)
    {
        for (var i = 0; i < Corners.Length; i++)
        {
            var (from, to) = (Corners[i], Corners[(i + 1) % Corners.Length]);
            if ((to.X - from.X) * (point.Y - from.Y) - (to.Y - from.Y) * (point.X - from.X) > 0) return false;
        }
        return true;
    }
}
