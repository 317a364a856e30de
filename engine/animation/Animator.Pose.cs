using System.Numerics;

namespace Quorvale.Engine;

// Bones: only those that somebody holds on to are moved in each frame. The rest waits until the figure is drawn.
public sealed partial class Animator
{
    private readonly Dictionary<string, SceneObject> sockets = [];
    private readonly List<(int Bone, SceneObject Socket)> held = [];
    private BonePose[] pose = [], before = [];
    private int[] wanted = [];
    private int[] all = [];
    private float fadeLeft, fadeLength;
    private BonePose path;

    private Model Figure => model ?? Model.Nothing;
    private Skeleton Skeleton => Figure.Skeleton;

    /// <summary>
    /// The clip's own movement over the ground moves this object within its parent. Without it figures stay on their spot.
    /// </summary>
    public bool MovesObject { get; set; } = true;

    /// <summary>The picture in which the figure's round shadow was drawn last.</summary>
    internal int ShadowDrawn { get; set; }

    /// <summary>
    /// An object that follows a bone. Hang things below it, or ask where it is: that is right at any time, also without a window.
    /// </summary>
    public SceneObject Bone(string name)
    {
        if (sockets.TryGetValue(name, out var known) && !known.IsDestroyed) return known;
        var socket = sockets[name] = new SceneObject(name, Object);
        var bone = Skeleton.Find(name);
        if (bone < 0) Log.Warn($"{Figure.Name} has no bone {name}.");
        held.Add((bone, socket));
        WantHeldBones();
        Pose();
        return socket;
    }

    /// <summary>
    /// Where a point at a bone will be when a share of a state has passed, seen from where this object stands at the state's start.
    /// </summary>
    public Vector3 PointAt(string name, float time, string bone, Vector3 offset = default, bool mirrored = false)
    {
        var at = Find(name);
        mirrored ^= at.Mirrored;
        var number = Skeleton.Find(bone);
        if (number < 0) return offset;
        var found = Sample(at, time, mirrored, number);
        for (var parent = Skeleton.Bones[number].Parent; parent >= 0; parent = Skeleton.Bones[parent].Parent)
            found = Sample(at, time, mirrored, parent).Apply(found);
        var start = Sample(at, 0, mirrored, 0);
        return found.Position + Vector3.Transform(offset, found.Rotation) - Flat(start.Position);
    }

    /// <summary>How far over the ground the first part of a state carries this object, as it stands at the state's start.</summary>
    public Vector3 WayOf(string name, float share)
    {
        var at = Find(name);
        return Flat(Sample(at, share, at.Mirrored, 0).Position) - Flat(Sample(at, 0, at.Mirrored, 0).Position);
    }

    internal Vector3 HipsInWorld => Skeleton.Hips < 0 ? Object.Position : Object.ToWorld(pose[Skeleton.Hips].Position);

    /// <summary>Where it was when the figure was drawn last; without such a bone, where the figure stands.</summary>
    internal Vector3 BoneInWorld(string name) => Skeleton.Find(name) is var bone and >= 0 ? Object.ToWorld(pose[bone].Position) : Object.Position;

    /// <summary>All bones as they are now, seen from this object.</summary>
    internal ReadOnlySpan<BonePose> PoseAll()
    {
        Pose(all);
        return pose;
    }

    private void PreparePose()
    {
        var skeleton = Skeleton;
        pose = [.. skeleton.RestInModel];
        before = new BonePose[pose.Length];
        all = [.. Enumerable.Range(0, pose.Length)];
        for (var i = 0; i < held.Count; i++) held[i] = (skeleton.Find(held[i].Socket.Name), held[i].Socket);
        EndFade();
        stillBones = 0;
        FindAims();
        WantHeldBones();
    }

    private void WantHeldBones()
    {
        var wants = new SortedSet<int>();
        foreach (var (bone, _) in held)
            for (var at = bone; at >= 0; at = Skeleton.Bones[at].Parent)
            {
                wants.Add(at);
                foreach (var (leader, _) in Skeleton.Bones[at].Follows) wants.Add(leader);
            }
        wanted = [.. wants];
    }

    private void Pose()
    {
        if (held.Count == 0) return;
        Pose(wanted);
        foreach (var (bone, socket) in held)
            if (bone >= 0 && !socket.IsDestroyed) (socket.LocalPosition, socket.LocalRotation) = pose[bone];
    }

    private void Pose(int[] bones)
    {
        if (state is not { } playing) return;
        var mirrored = IsMirrored ^ playing.Mirrored;
        var fade = fadeLength > 0 ? 1 - fadeLeft / fadeLength : 1;
        var held = HasEnded ? (NormalisedTime - 1) * playing.Seconds : 0;
        foreach (var bone in bones)
        {
            var parent = Skeleton.Bones[bone].Parent;
            if (Skeleton.Bones[bone].Follows is { Length: > 0 } leaders)
            {
                pose[bone] = Pulled(bone, leaders);
                continue;
            }
            var local = (stillBones >> bone & 1) == 0 ? Sample(playing, NormalisedTime, mirrored, bone) : Sample(stillAs!, 0, isStillMirrored, bone);
            if (parent < 0)
            {
                // The way over the ground belongs to the object.
                local = new BonePose(local.Position - Flat(local.Position), Quaternion.Conjugate(Heading(local.Rotation)) * local.Rotation);
            }
            if (fade < 1) local = BonePose.Blend(before[bone], local, fade);
            if (bone < shifts.Length) local = Shifted(bone, local);
            pose[bone] = parent < 0 ? local : pose[parent].Apply(local);
            if (held > 0) Breathe(bone, held);
            if (aims) Aim(bone);
        }
    }

    private BonePose Sample(AnimatorState from, float time, bool mirrored, int bone)
    {
        var skeleton = Skeleton;
        if (!mirrored) return from.Clip.Sample(from.ClipSeconds(time), skeleton, from.Map, bone);
        var other = from.Clip.Sample(from.ClipSeconds(time), skeleton, from.Map, skeleton.Twins[bone]);
        var parent = skeleton.Bones[bone].Parent;
        var unturn = parent < 0 ? Quaternion.Identity : Quaternion.Conjugate(skeleton.TwinTurns[parent]);
        return new BonePose(Vector3.Transform(Engine.Skeleton.Mirror(other.Position), unturn),
            unturn * Engine.Skeleton.Mirror(other.Rotation) * skeleton.TwinTurns[bone]);
    }

    private void KeepForFade(float seconds)
    {
        Pose(all);
        for (var bone = 0; bone < pose.Length; bone++)
        {
            var parent = Skeleton.Bones[bone].Parent;
            if (parent < 0) { before[bone] = pose[bone]; continue; }
            var unturn = Quaternion.Conjugate(pose[parent].Rotation);
            before[bone] = new BonePose(Vector3.Transform(pose[bone].Position - pose[parent].Position, unturn), unturn * pose[bone].Rotation);
        }
        fadeLength = fadeLeft = seconds;
    }

    private void AdvanceFade(float seconds)
    {
        if (fadeLength <= 0) return;
        fadeLeft -= seconds;
        if (fadeLeft <= 0) EndFade();
    }

    private void EndFade() => fadeLength = fadeLeft = 0;

    private void StartPath(AnimatorState playing) => path = Skeleton.Bones.Count == 0 ? BonePose.Still : PathAt(playing, NormalisedTime);

    private void MoveAlong(AnimatorState playing)
    {
        if (Skeleton.Bones.Count == 0) return;
        var now = PathAt(playing, NormalisedTime);
        if (now == path) return;
        if (MovesObject)
        {
            var back = Quaternion.Conjugate(path.Rotation);
            Object.LocalPosition += Vector3.Transform((now.Position - path.Position) * Object.LocalScale, Object.LocalRotation * back);
            Object.LocalRotation = Quaternion.Normalize(Object.LocalRotation * back * now.Rotation);
        }
        path = now;
    }

    /// <summary>How far the state has carried the figure over the ground. Looping states carry it on and on.</summary>
    private BonePose PathAt(AnimatorState playing, float time)
    {
        var mirrored = IsMirrored ^ playing.Mirrored;
        var root = Sample(playing, time, mirrored, 0);
        var at = new BonePose(Flat(root.Position), Heading(root.Rotation));
        if (!playing.Loops || time < 1) return at;
        var whole = Flat(playing.Clip.Sample(playing.To, Skeleton, playing.Map,
            0).Position - playing.Clip.Sample(playing.From, Skeleton, playing.Map, 0).Position);
        return at with { Position = at.Position + (mirrored ? Engine.Skeleton.Mirror(whole) : whole) * MathF.Floor(time) };
    }

    private static Vector3 Flat(Vector3 place) => place with { Y = 0 };

    private static Quaternion Heading(Quaternion rotation)
    {
        var length = MathF.Sqrt(rotation.Y * rotation.Y + rotation.W * rotation.W);
        return length < 1e-4f ? Quaternion.Identity : new Quaternion(0, rotation.Y / length, 0, rotation.W / length);
    }
}
