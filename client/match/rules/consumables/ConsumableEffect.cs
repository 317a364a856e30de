using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A booster that one side has put into this innings. It lives as long as the innings, and puts back what it has changed.</summary>
public abstract class ConsumableEffect : Component
{
    public ConsumableManager mConsumableManager { get; set; } = null!;
    public ConsumableType Type { get; set; }

    protected PhysicsSceneManager Match => mConsumableManager.mSceneManager;

    /// <summary>The innings begins.</summary>
    public virtual void TriggerConsumable() { }

    /// <summary>The moment of play has come that it waits for. May come more than once.</summary>
    public virtual void StartConsumableEffect() { }

    /// <summary>The innings is over.</summary>
    public virtual void DeleteConsumable() { }

    /// <summary>1 once its effect has started, where it has to wait for one.</summary>
    public virtual int GetIntValue() => 0;
}

/// <summary>assets/data/consumables.json: what boosters put into the field.</summary>
/// <param name="Outdoor">Places hold for a rope at 60 m and stretch with the ground.</param>
/// <param name="PowerPlayRadius">Of the circle that lights up on the grass.</param>
public sealed record ConsumableTable(BonusZone[] Outdoor, BonusZone[] Indoor, float PowerPlayRadius) : ICheckedTable
{
    public string? Fault => Outdoor.Concat(Indoor).Any(static zone => zone.Corners.Length < 3) ? "A zone needs three corners." : null;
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
