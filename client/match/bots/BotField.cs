using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Where the computer's men stand for the ball that it will bowl.</summary>
internal sealed class BotField(PhysicsSceneManager match)
{
    /// <summary>Share of his last strokes that the batter has lifted; the last one counts half.</summary>
    private float lifts;

    private static BowlingBotTable Table => Tables.Get<BowlingBotTable>("bowling-bot");

    public void Forget() => lifts = 0;

    /// <summary>Learns from a ball that was just scored.</summary>
    public void Learn()
    {
        if (match.Shot.ShotConnected) lifts = (lifts + (match.ShotForce.IsloftedShot ? 1 : 0)) / 2;
    }

    /// <summary>
    /// Men stand where this ball will be hit, or it takes one of the usual fields. Against a batter who lifts the ball they go out to the rope.
    /// </summary>
    public void UpdateFieldingBasedOnLength(BowlingLengthVariation ball, BowlingDifficulty difficulty)
    {
        var (field, plan) = (match.mFielderManager.Placement, Table.Fields[(int)ball / 4]);
        var isDeep = lifts >= 0.5f && match.Chance.Int(100) < Table.DeepField[(int)difficulty];
        var isOwn = !isDeep && match.Chance.Int(0, 101) <= Table.OwnField[(int)difficulty] && match.AtWork.Field.OwnField;
        var usual = isDeep ? Array.IndexOf(field.Presets, field.Presets.MaxBy(static preset => preset.Places.Average(static place => place.Length())))
            : plan.Usual[(int)difficulty];
        match.Innings.Captain.SetField(usual, Table.LearnsField[(int)difficulty],
            isOwn ? AsTrained((match.IsOutdoor ? plan.Outdoor : plan.Indoor)[(int)ball % 4 < 2 ? 0 : 1]) : null);
    }

    /// <summary>Where a side has not learnt to place somebody, he stands as near to it as its training goes.</summary>
    private int[] AsTrained(int[] plan)
    {
        var field = match.mFielderManager.Placement;
        var (locked, points, taken) = (field.GetCustomFieldSlotBlockIndex(), field.TotalFieldPoints, plan.ToArray());
        for (var i = 0; i < taken.Length; i++)
        {
            var wanted = points[taken[i]];
            if (locked.Contains(taken[i]))
                taken[i] = Enumerable.Range(0, points.Length).Where(point => !locked.Contains(point) && !taken.Contains(point))
                    .MinBy(point => Vector2.Distance(points[point], wanted));
        }
        return taken;
    }
}
