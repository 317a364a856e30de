using System.Numerics;

namespace Quorvale.Engine;

/// <summary>
/// A recorded movement. Every figure with bones of the same names can play it: rotations are taken over, the hips' path is
/// scaled to its size.
/// </summary>
public sealed class Clip
{
    private readonly Quaternion[] turns;
    private readonly Vector3[]?[] places;
    private readonly int frames, bones;

    internal Clip(string name, Skeleton skeleton, float seconds, int frames, Quaternion[] turns, Vector3[]?[] places, Dictionary<string, float> notes)
    {
        (Name, Skeleton, Seconds, Notes) = (name, skeleton, MathF.Max(seconds, 0.01f), notes);
        (this.frames, this.turns, this.places, bones) = (frames, turns, places, places.Length);
    }

    public string Name { get; }
    public Skeleton Skeleton { get; }
    public float Seconds { get; }
    public bool Loops => Notes.GetValueOrDefault("Loop") > 0;

    /// <summary>Numbers that the file keeps with the clip: moments in seconds from its start, ground speed and the like.</summary>
    public IReadOnlyDictionary<string, float> Notes { get; }

    /// <summary>Stands still at rest: what a figure does where a clip is missing.</summary>
    internal static Clip Still { get; } = new("", Skeleton.None, 1, 1, [], [], []);

    /// <summary>The pose of one bone of <paramref name="figure"/>, seen from its parent.</summary>
    internal BonePose Sample(float seconds, Skeleton figure, int[] map, int bone)
    {
        var rest = figure.Bones[bone].Rest;
        var source = map[bone];
        if (source < 0) return rest;
        var at = Math.Clamp(seconds / Seconds, 0, 1) * (frames - 1);
        var frame = Math.Min((int)at, frames - 2);
        var part = at - frame;
        var turn = Quaternion.Lerp(turns[frame * bones + source], turns[(frame + 1) * bones + source], part);
        if (places[source] is not { } path) return rest with { Rotation = turn };
        var place = Vector3.Lerp(path[frame], path[frame + 1], part);
        return new BonePose(source <= Skeleton.Hips ? place * (figure.HipsHeight / Skeleton.HipsHeight) : place, turn);
    }
}
