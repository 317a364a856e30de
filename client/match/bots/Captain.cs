using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The captain of the computer's side, in one innings. He remembers where he was hit to the rope, and sends his men there, one for each such ball: under
/// those that flew, in the way of those that ran. Nobody scores through the same gap all evening, and whoever lifts every ball is caught.
/// </summary>
public sealed class Captain(PhysicsSceneManager match) : MatchPart(match)
{
    private const int Memory = 4;

    /// <summary>
    /// So many degrees to either side a man covers on the rope, or closer in; and so many metres around him he is of use where a ball comes down.
    /// </summary>
    private const float Covers = 16, CoversNear = 9, Catches = 24;

    /// <summary>Metres from the middle on the smallest ground: who stands farther out guards the rope; and the rope itself.</summary>
    private const float Deep = 36, Rope = 60;

    /// <summary>A ball that hurt, as a right-hander would have hit it.</summary>
    /// <param name="Way">Degrees from down the pitch to the off side.</param>
    /// <param name="Down">Where it came down, if it flew.</param>
    private readonly record struct Hit(float Way, Vector2? Down);

    /// <summary>The latest first.</summary>
    private readonly List<Hit> hits = [];

    /// <summary>A ball was hit that way, and brought so many runs.</summary>
    /// <param name="down">Where it came down; nothing for one along the ground.</param>
    public void Saw(int runs, Vector3 way, Vector3? down = null)
    {
        if (runs < 4) return;
        var side = StrikerIsLefty ? -1 : 1;
        // A six is caught just inside the rope, or not at all.
        Vector2? under = down is { } at ? new Vector2(at.X * side, at.Z) * MathF.Min(Rope / Fixture.GetCurrentStadiumSizeUnit,
            (Rope - 4) / MathF.Max(new Vector2(at.X, at.Z).Length(), 1)) : null;
        hits.Insert(0, new Hit(float.RadiansToDegrees(MathF.Atan2(way.X * side, way.Z)), IsOutdoor ? under : null));
        if (hits.Count > Memory) hits.RemoveAt(Memory);
    }

    /// <summary>Sends the men to their places for the coming ball.</summary>
    /// <param name="usual">One of the usual fields, for what is bowled.</param>
    /// <param name="own">Points of the ground instead of it.</param>
    /// <param name="learns">How likely he thinks of where he was hit, in percent.</param>
    public void SetField(int usual, int learns, int[]? own = null)
    {
        var (field, all) = (mFielderManager.Placement, mFielderManager.Placement.TotalFieldPoints);
        var before = field.CurrentPreset;
        if (hits.Count > 0 && Chance.Int(100) < learns
            && Answer(own == null ? field.Presets[Math.Min(usual, field.Presets.Length - 1)].Places : [.. own.Select(point => all[point])]) is { } better)
            (usual, own) = better;
        field.IsCustomFieldPresetClicked = own != null;
        if (own != null)
        {
            usual = field.currentSelectedPreset;
            field.UpdateCustomFieldPreset(own);
        }
        mGamePlayUIController.mMinimapController.FieldKeys.SetNewFieldPreset(usual, !field.CurrentPreset.Places.AsSpan().SequenceEqual(before.Places), false);
    }

    /// <summary>
    /// The field that guards best where he was hit: one of the usual ones, or points of the ground. Nothing when the one that he has in mind will do.
    /// </summary>
    private (int Usual, int[]? Points)? Answer(IReadOnlyList<Vector2> inMind)
    {
        const float noticeable = 0.1f;
        var (best, most) = (default((int, int[]?)?), Worth(inMind) + noticeable);
        for (var usual = 0; usual < mFielderManager.Placement.Presets.Length; usual++) Consider(mFielderManager.Placement.Presets[usual].Places, (usual, null));
        if (!AtWork.Field.OwnField) return best;
        // He begins with the men where he has them, and moves those who are missed least.
        var (all, men) = (mFielderManager.Placement.TotalFieldPoints, new List<int>());
        foreach (var place in inMind) men.Add(Enumerable.Range(0, all.Length).Except(men).MinBy(point => Vector2.DistanceSquared(all[point], place)));
        for (var moves = 0; moves < hits.Count; moves++)
        {
            var (from, known) = (men.ToArray(), most);
            for (var man = 0; man < from.Length; man++)
                foreach (var to in Enumerable.Range(0, all.Length).Except(from))
                {
                    int[] moved = [.. from];
                    moved[man] = to;
                    if (Consider([.. moved.Select(point => all[point])], (0, moved))) men = [.. moved];
                }
            if (most <= known) break;
        }
        return best;

        bool Consider(IReadOnlyList<Vector2> places, (int, int[]?) field)
        {
            var worth = Worth(places);
            if (worth <= most) return false;
            (best, most) = (field, worth);
            return true;
        }
    }

    /// <summary>How well a field guards where he was hit; the last one weighs most.</summary>
    private float Worth(IReadOnlyList<Vector2> places)
    {
        var (worth, weight) = (0f, 1f);
        foreach (var hit in hits)
        {
            var guard = 0f;
            foreach (var place in places) guard = MathF.Max(guard, 1 - Off(place, hit));
            worth += weight * guard;
            weight *= 0.7f;
        }
        return worth;
    }

    /// <summary>0 for a man who stands right, 1 for one who stands too far off.</summary>
    private static float Off(Vector2 place, Hit hit)
    {
        if (hit.Down is { } down) return Vector2.Distance(place, down) / Catches;
        return MathF.Abs(Angles.Between(hit.Way, float.RadiansToDegrees(MathF.Atan2(place.X, place.Y - Pitch.Guard))))
            / (place.Length() > Deep ? Covers : CoversNear);
    }
}
