using System.Numerics;

namespace Quorvale.Engine;

// Small pieces of a figure that are moved on top of what its clip does: brows, a mouth, the eyes.
public sealed partial class Animator
{
    private Vector3[] shifts = [];
    private ulong stillBones;
    private AnimatorState? stillAs;
    private bool isStillMirrored;

    /// <summary>Moves a bone aside from where it rests, in its parent's axes. A clip that moves it farther goes first.</summary>
    public void Shift(string bone, Vector3 by)
    {
        if (Skeleton.Find(bone) is not (>= 0 and var number)) return;
        if (shifts.Length != pose.Length) shifts = new Vector3[pose.Length];
        shifts[number] = by;
    }

    /// <summary>
    /// Some bones stay as another state begins with them, whatever is played: so a hand goes on holding something. No bones: none does any more.
    /// </summary>
    public void Hold(string name, bool mirrored, params ReadOnlySpan<string> bones)
    {
        stillBones = 0;
        foreach (var bone in bones)
            if (Skeleton.Find(bone) is >= 0 and < 64 and var number) stillBones |= 1ul << number;
        if (stillBones != 0) (stillAs, isStillMirrored) = (Find(name), mirrored);
    }

    /// <summary>How far the clip itself moves a bone from where it rests.</summary>
    public float OwnShiftOf(string bone)
    {
        if (state is not { } playing || Skeleton.Find(bone) is not (>= 0 and var number)) return 0;
        return Vector3.Distance(Sample(playing, NormalisedTime, IsMirrored ^ playing.Mirrored, number).Position,
            Skeleton.Bones[number].Rest.Position);
    }

    /// <summary>The way from a bone to a point of the world, as the bone sees it: x to its right, z ahead.</summary>
    public Vector3 WayFrom(string bone, Vector3 point)
    {
        if (Skeleton.Find(bone) is not (>= 0 and var number)) return Vector3.UnitZ;
        var way = Object.ToLocal(point) - pose[number].Position;
        if (way.LengthSquared() < 1e-6f) return Vector3.UnitZ;
        var turned = pose[number].Rotation * Quaternion.Conjugate(Skeleton.RestInModel[number].Rotation);
        return Vector3.Transform(Vector3.Normalize(way), Quaternion.Conjugate(turned));
    }

    /// <summary>Where a bone is that only follows others.</summary>
    private BonePose Pulled(int bone, (int Bone, Vector3 Way)[] leaders)
    {
        var rest = Skeleton.Bones[bone];
        var parent = pose[rest.Parent];
        var at = rest.Rest.Position;
        foreach (var (leader, way) in leaders)
        {
            var gone = Vector3.Transform(pose[leader].Position - parent.Position, Quaternion.Conjugate(parent.Rotation)) - Skeleton.Bones[leader].Rest.Position;
            at += way * (gone.Y + gone.Z);
        }
        return parent.Apply(rest.Rest with { Position = at });
    }

    private BonePose Shifted(int bone, in BonePose local)
    {
        var by = shifts[bone];
        var rest = Skeleton.Bones[bone].Rest.Position;
        return by == Vector3.Zero || Vector3.DistanceSquared(local.Position, rest) >= by.LengthSquared() ? local
            : local with { Position = rest + by };
    }
}
