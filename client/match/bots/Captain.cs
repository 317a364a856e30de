using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The captain of the computer's side, in one innings. He remembers where he was hit to the rope, and sends his men there: nobody scores
/// through the same gap all evening. He has the same fields as a player, and the points on which his side has learnt to stand.
/// </summary>
public sealed class Captain(PhysicsSceneManager match) : MatchPart(match)
{
    private const int Memory = 4;

    /// <summary>So many degrees to either side a man covers on the rope, or closer in.</summary>
    private const float Covers = 16, CoversNear = 9;

    /// <summary>Metres from the middle on the smallest ground: who stands farther out guards the rope.</summary>
    private const float Deep = 36;

    /// <summary>The latest first, in degrees from down the pitch to a right-hander's off side.</summary>
    private readonly List<float> hits = [];

    /// <summary>A ball was hit that way, and brought so many runs.</summary>
    public void Saw(int runs, Vector3 way)
    {
        if (runs < 4) return;
        hits.Insert(0, float.RadiansToDegrees(MathF.Atan2(StrikerIsLefty ? -way.X : way.X, way.Z)));
        if (hits.Count > Memory) hits.RemoveAt(Memory);
    }

    /// <summary>Sends the men to their places for the coming ball.</summary>
    /// <param name="usual">One of the usual fields, for what is bowled.</param>
    /// <param name="own">Points of the ground instead of it.</param>
    /// <param name="learns">How likely he thinks of where he was hit, in percent.</param>
    public void SetField(int usual, int learns, int[]? own = null)
    {
        var (field, all) = (mFielderManager, mFielderManager.TotalFieldPoints);
        var before = field.CurrentPreset;
        if (hits.Count > 0 && Chance.Int(100) < learns && Answer(own == null ? field.Presets[Math.Min(usual, field.Presets.Length - 1)].Places : [.. own.Select(point => all[point])]) is { } better) (usual, own) = better;
        field.IsCustomFieldPresetClicked = own != null;
        if (own != null)
        {
            usual = field.currentSelectedPreset;
            field.UpdateCustomFieldPreset(own);
        }
        mGamePlayUIController.mMinimapController.SetNewFieldPreset(usual, !field.CurrentPreset.Places.AsSpan().SequenceEqual(before.Places), false);
    }

    /// <summary>The field that guards best where he was hit: one of the usual ones, or points of the ground. Nothing when the one that he has in mind will do.</summary>
    private (int Usual, int[]? Points)? Answer(IReadOnlyList<Vector2> inMind)
    {
        var (best, most) = (default((int, int[]?)?), Worth(inMind) + 0.1f);
        for (var usual = 0; usual < mFielderManager.Presets.Length; usual++) Consider(mFielderManager.Presets[usual].Places, (usual, null));
        if (!AtWork.Field.OwnField) return best;
        var (all, locked) = (mFielderManager.TotalFieldPoints, mFielderManager.GetCustomFieldSlotBlockIndex());
        var free = Enumerable.Range(0, all.Length).Where(point => !locked.Contains(point)).ToArray();
        // He moves one man at a time: the one who is missed least.
        var men = free.Take(mFielderManager.Presets[0].Places.Length).ToArray();
        for (var man = 0; man < men.Length; man++)
            foreach (var to in free.Except(men).ToArray())
            {
                int[] moved = [.. men];
                moved[man] = to;
                Consider([.. moved.Select(point => all[point])], (0, moved));
            }
        return best;

        void Consider(IReadOnlyList<Vector2> places, (int, int[]?) field)
        {
            var worth = Worth(places);
            if (worth > most) (best, most) = (field, worth);
        }
    }

    /// <summary>How well a field guards the ways on which he was hit; the last one weighs most.</summary>
    private float Worth(IReadOnlyList<Vector2> places)
    {
        var (worth, weight) = (0f, 1f);
        foreach (var hit in hits)
        {
            var guard = 0f;
            foreach (var place in places)
            {
                var (off, covers) = (MathF.Abs(Angles.Between(hit, float.RadiansToDegrees(MathF.Atan2(place.X, place.Y - Delivery.BatZ)))), place.Length() > Deep ? Covers : CoversNear);
                guard = MathF.Max(guard, 1 - off / covers);
            }
            worth += weight * guard;
            weight *= 0.7f;
        }
        return worth;
    }
}
