using System.Numerics;
using System.Text.Json.Nodes;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace Quorvale.Engine;

/// <summary>
/// Reads .glb files. Their space is right-handed and their figures' right hand is at -x: negating x brings them into the game's
/// left-handed space with their right hand at +x. The camera turns handedness once more, so triangles keep their winding.
/// </summary>
internal static class ModelFile
{
    public static Model Read(string path)
    {
        var file = ModelRoot.Load(path, new ReadSettings { Validation = ValidationMode.Skip });
        var (skeleton, joints, order) = ReadSkeleton(file);
        var clips = file.LogicalAnimations.Select(animation => ReadClip(animation, skeleton, joints)).ToList();
        var materials = file.LogicalMaterials.Select(static material =>
            new ModelMaterial(material.Name ?? "", material.FindChannel("BaseColor")?.Color ?? Vector4.One)).ToArray();
        return new Model(Path.GetFileNameWithoutExtension(path), skeleton, clips, materials, () => ReadParts(file, order));
    }

    public static Vector3 ToGame(Vector3 p) => new(-p.X, p.Y, p.Z);
    public static Quaternion ToGame(Quaternion r) => new(r.X, -r.Y, -r.Z, r.W);

    private static Matrix4x4 ToGame(Matrix4x4 m)
    {
        var mirror = Matrix4x4.CreateScale(-1, 1, 1);
        return mirror * m * mirror;
    }

    private static (Skeleton, Node[], int[]) ReadSkeleton(ModelRoot file)
    {
        // Files that hold clips only have bones without a skin.
        var skin = file.LogicalSkins.FirstOrDefault();
        var inFile = skin?.Joints.ToArray() ?? (file.LogicalAnimations.Count > 0 ? [.. file.LogicalNodes] : []);
        if (inFile.Length == 0) return (Skeleton.None, [], []);
        // Parents come before their children, whatever order the file has.
        var joints = inFile.OrderBy(Depth).ThenBy(static joint => joint.Name, StringComparer.Ordinal).ToArray();
        var order = inFile.Select(joint => Array.IndexOf(joints, joint)).ToArray();
        var binds = skin?.InverseBindMatrices ?? [.. inFile.Select(static _ => Matrix4x4.Identity)];
        var bones = joints.Select(joint =>
        {
            var parent = Array.IndexOf(joints, joint.VisualParent);
            var local = parent < 0 ? joint.WorldMatrix : joint.LocalMatrix;
            Matrix4x4.Decompose(local, out _, out var rotation, out var position);
            return new Bone(joint.Name, parent, new BonePose(ToGame(position), ToGame(rotation)), ToGame(binds[Array.IndexOf(inFile, joint)]));
        });
        return (new Skeleton([.. bones]), joints, order);
    }

    private static int Depth(Node node) => node.VisualParent is { } parent ? Depth(parent) + 1 : 0;

    private static Clip ReadClip(Animation animation, Skeleton skeleton, Node[] joints)
    {
        var duration = animation.Duration;
        var frames = Math.Max(2, (int)MathF.Round(duration * Clip.FramesPerSecond) + 1);
        var turns = new Quaternion[frames * joints.Length];
        var places = new Vector3[]?[joints.Length];
        for (var bone = 0; bone < joints.Length; bone++)
        {
            var rest = skeleton.Bones[bone].Rest;
            var turnKeys = animation.FindRotationChannel(joints[bone])?.GetRotationSampler().GetLinearKeys().ToArray() ?? [];
            var placeKeys = animation.FindTranslationChannel(joints[bone])?.GetTranslationSampler().GetLinearKeys().ToArray() ?? [];
            var along = placeKeys.Length == 0 ? null : new Vector3[frames];
            var moves = false;
            for (int frame = 0, turnKey = 0, placeKey = 0; frame < frames; frame++)
            {
                var time = duration * frame / (frames - 1);
                turns[frame * joints.Length + bone] = turnKeys.Length == 0 ? rest.Rotation : ToGame(Between(turnKeys, time, ref turnKey, Quaternion.Slerp));
                if (along is null) continue;
                along[frame] = ToGame(Between(placeKeys, time, ref placeKey, Vector3.Lerp));
                moves |= Vector3.DistanceSquared(along[frame], rest.Position) > 1e-6f;
            }
            // Only bones that really travel keep their places: all others take those of the figure that plays the clip.
            if (moves) places[bone] = along;
        }
        var notes = (animation.Extras as JsonObject)?.Where(static note => note.Value is JsonValue value && value.TryGetValue<double>(out _))
            .ToDictionary(static note => note.Key, static note => (float)note.Value!.GetValue<double>()) ?? [];
        return new Clip(animation.Name, skeleton, duration, frames, turns, places, notes);
    }

    /// <summary>The value at a time; <paramref name="key"/> remembers how far the search has come.</summary>
    private static T Between<T>((float Time, T Value)[] keys, float time, ref int key, Func<T, T, float, T> mix)
    {
        while (key < keys.Length - 2 && keys[key + 1].Time < time) key++;
        if (keys.Length == 1 || time <= keys[key].Time) return keys[key].Value;
        var (from, to) = (keys[key], keys[key + 1]);
        return mix(from.Value, to.Value, MathF.Min(1, (time - from.Time) / (to.Time - from.Time)));
    }

    private static ModelPart[] ReadParts(ModelRoot file, int[] order) =>
        [.. from node in file.LogicalNodes
            where node.Mesh is not null
            let place = node.Skin is null ? ToGame(node.WorldMatrix) : Matrix4x4.Identity
            select new ModelPart(node.Name, place, [.. node.Mesh.Primitives.Select(surface => ReadSurface(surface, order))])];

    private static Surface ReadSurface(MeshPrimitive surface, int[] order)
    {
        var points = surface.GetVertexAccessor("POSITION").AsVector3Array().Select(ToGame).ToArray();
        var normals = surface.GetVertexAccessor("NORMAL")?.AsVector3Array().Select(ToGame).ToArray() ?? new Vector3[points.Length];
        var bones = surface.GetVertexAccessor("JOINTS_0")?.AsVector4Array()
            .Select(b => new Vector4(order[(int)b.X], order[(int)b.Y], order[(int)b.Z], order[(int)b.W])).ToArray();
        return new Surface(surface.Material?.LogicalIndex ?? 0, points, normals,
            surface.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array().ToArray(),
            surface.GetVertexAccessor("COLOR_0")?.AsColorArray().Select(static colour => colour.X).ToArray(),
            bones, surface.GetVertexAccessor("WEIGHTS_0")?.AsVector4Array().ToArray(),
            [.. surface.GetTriangleIndices().SelectMany(static t => new[] { t.A, t.B, t.C })]);
    }
}
