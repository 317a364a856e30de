using System.Numerics;
using System.Runtime.CompilerServices;

namespace Quorvale.Engine;

/// <summary>Place and rotation of a bone, seen from its parent.</summary>
public readonly record struct BonePose(Vector3 Position, Quaternion Rotation)
{
    public static readonly BonePose Still = new(Vector3.Zero, Quaternion.Identity);

    public static BonePose Blend(in BonePose a, in BonePose b, float t) =>
        new(Vector3.Lerp(a.Position, b.Position, t), Quaternion.Lerp(a.Rotation, b.Rotation, t));

    /// <summary>A child's pose as seen from where this one is seen from.</summary>
    public BonePose Apply(in BonePose child) =>
        new(Position + Vector3.Transform(child.Position, Rotation), Rotation * child.Rotation);
}

/// <param name="Parent">Its number, or -1.</param>
/// <param name="Bind">Leads from the model to the bone as the surface was made.</param>
public sealed record Bone(string Name, int Parent, BonePose Rest, Matrix4x4 Bind)
{
    /// <summary>
    /// Bones of the same parent that pull this one along, and how far for each metre that they go up or ahead: so a face has muscles, while
    /// clips only tell that it laughs. No clip moves such a bone itself.
    /// </summary>
    public (int Bone, Vector3 Way)[] Follows { get; init; } = [];
}

/// <summary>The bones of a model, parents first. The left and right ones know each other by name: <c>Hand.L</c>, <c>Hand.R</c>.</summary>
public sealed class Skeleton
{
    public static readonly Skeleton None = new([]);

    private readonly Dictionary<string, int> numbers = [];
    private readonly ConditionalWeakTable<Skeleton, int[]> maps = [];

    internal Skeleton(Bone[] bones)
    {
        Bones = bones;
        for (var i = 0; i < bones.Length; i++) numbers[bones[i].Name] = i;
        RestInModel = new BonePose[bones.Length];
        for (var i = 0; i < bones.Length; i++)
            RestInModel[i] = bones[i].Parent < 0 ? bones[i].Rest : RestInModel[bones[i].Parent].Apply(bones[i].Rest);
        Twins = [.. bones.Select(bone => Find(OtherSide(bone.Name)) is var twin and >= 0 ? twin : Find(bone.Name))];
        // What is left of a bone's own rest position after its twin's was mirrored.
        TwinTurns = [.. bones.Select((_, i) => Mirror(Quaternion.Conjugate(RestInModel[Twins[i]].Rotation)) * RestInModel[i].Rotation)];
        Hips = Find("Hips");
        HipsHeight = Hips < 0 ? 1 : MathF.Max(RestInModel[Hips].Position.Y, 0.01f);
    }

    public IReadOnlyList<Bone> Bones { get; }
    public BonePose[] RestInModel { get; }

    internal int[] Twins { get; }
    internal Quaternion[] TwinTurns { get; }
    internal int Hips { get; }
    internal float HipsHeight { get; }

    public int Find(string name) => numbers.GetValueOrDefault(name, -1);

    public static string OtherSide(string name) =>
        name.EndsWith(".L", StringComparison.Ordinal) ? name[..^1] + "R" : name.EndsWith(".R", StringComparison.Ordinal) ? name[..^1] + "L" : name;

    internal static Quaternion Mirror(Quaternion r) => new(r.X, -r.Y, -r.Z, r.W);
    internal static Vector3 Mirror(Vector3 p) => new(-p.X, p.Y, p.Z);

    /// <summary>For each of our bones the number of the same bone in another skeleton, or -1.</summary>
    internal int[] MapTo(Skeleton other) => maps.GetValue(other, key => [.. Bones.Select(bone => key.Find(bone.Name))]);
}
