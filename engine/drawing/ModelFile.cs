/*
 * Turns a .glb file into a Model in two readings. Read takes the skeleton and materials at once
 * and gives the Model a callback that opens the file again for its parts, so the file's memory
 * never outlives a reading. Both go through Opened, which holds the bytes, parses the header and
 * hands out spans of numbers by accessor. ReadSkeleton sorts the joints anew, and the order it
 * returns must reach ReadSurface, or points would hang on the wrong bones.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Quorvale.Engine;

/// <summary>
/// Reads the .glb files that art/glb.py writes: nothing is looked for that it never puts there, so that a legend is read in a few
/// milliseconds. Their space is right-handed and their figures' right hand is at -x: negating x brings them into the game's
/// left-handed space with their right hand at +x. The camera turns handedness once more, so triangles keep their winding.
/// </summary>
internal static class ModelFile
{
    private const int Bytes = 5121, Shorts = 5123;

    private static readonly JsonSerializerOptions Names = new(JsonSerializerDefaults.Web);

    public static Model Read(string path)
    {
        using var file = new Opened(path);
        var (skeleton, order) = ReadSkeleton(file);
        var materials = (file.Header.Materials ?? []).Select(static material => new ModelMaterial(material.Name,
            material.PbrMetallicRoughness?.BaseColorFactor is { Length: 4 } colour ? new Vector4(colour) : Vector4.One)).ToArray();
        return new Model(Path.GetFileNameWithoutExtension(path), skeleton, [], materials, () => ReadParts(path, order));
    }

    private static Vector3 ToGame(Vector3 p) => new(-p.X, p.Y, p.Z);
    /// <summary>
    /// A mirror in x keeps turns about x and reverses those about y and z: (0, 0.71, 0, 0.71), a
    /// quarter turn about y, becomes (0, -0.71, 0, 0.71).
    /// </summary>
    private static Quaternion ToGame(Quaternion r) => new(r.X, -r.Y, -r.Z, r.W);

    private static Matrix4x4 ToGame(Matrix4x4 m)
    {
        // The mirror is its own inverse: a point goes back to the file's space, through m, and
        // into the game's again. M11 keeps its sign, M41 changes it.
        var mirror = Matrix4x4.CreateScale(-1, 1, 1);
        return mirror * m * mirror;
    }

    /// <summary>The bones, parents and those whom others follow first, and the number that each joint of the file has among them.</summary>
    private static (Skeleton, int[]) ReadSkeleton(Opened file)
    {
        if (file.Header.Skins is not [var skin, ..]) return (Skeleton.None, []);
        // Depth puts parents before their children, and the name settles ties, so that the result
        // doesn't hang on the file's order.
        var joints = skin.Joints.OrderBy(file.Depth).ThenBy(joint => file.Header.Nodes[joint].Extras?.Follows is not null)
            .ThenBy(joint => file.Header.Nodes[joint].Name, StringComparer.Ordinal).ToArray();
        var binds = MemoryMarshal.Cast<byte, Matrix4x4>(file.Data(skin.InverseBindMatrices));
        var bones = new Bone[joints.Length];
        for (var i = 0; i < joints.Length; i++)
        {
            var (node, parent) = (file.Header.Nodes[joints[i]], Array.IndexOf(joints, file.Parents[joints[i]]));
            // The parent is -1 for a root and also where the node above is no joint. Such a bone
            // takes in the places of all nodes above it, which no other bone would carry.
            var rest = parent < 0 ? file.PlaceOf(joints[i]) : node.Place;
            Matrix4x4.Decompose(rest, out _, out var rotation, out var position);
            // The binds lie in the skin's order, not in the sorted one, so the joint's number
            // there is looked up.
            bones[i] = new Bone(node.Name, parent, new BonePose(ToGame(position), ToGame(rotation)), ToGame(binds[Array.IndexOf(skin.Joints, joints[i])]))
            {
                // Only bones before i are searched, as later ones aren't made yet; a name not
                // found among them gives -1.
                Follows = [.. (node.Extras?.Follows
                    ?? []).Select(each => (Array.FindIndex(bones, 0, i, bone => bone.Name == each.Key), ToGame(new Vector3(each.Value))))],
            };
        }
        // Skin joints 7, 4 sorted to 4, 7 give 1, 0: a point that names joint 0 in the file moves
        // with bone 1.
        return (new Skeleton(bones), [.. skin.Joints.Select(joint => Array.IndexOf(joints, joint))]);
    }

    private static ModelPart[] ReadParts(string path, int[] order)
    {
        // The player may have thrown it away since, to make room.
        if (!File.Exists(path)) return [];
        using var file = new Opened(path);
        var parts = new List<ModelPart>();
        for (var i = 0; i < file.Header.Nodes.Length; i++)
        {
            if (file.Header.Nodes[i] is not { Mesh: { } mesh } node) continue;
            // Bones place a skinned part, so its node's own place is left out; other parts get the
            // whole chain of places above them.
            parts.Add(new ModelPart(node.Name, node.Skin is null ? ToGame(file.PlaceOf(i)) : Matrix4x4.Identity,
                [.. file.Header.Meshes![mesh].Primitives.Select(surface => ReadSurface(file, surface, order))]));
        }
        return [.. parts];
    }

    private static Surface ReadSurface(Opened file, SurfaceEntry surface, int[] order)
    {
        var points = Vectors("POSITION") ?? [];
        return new Surface(surface.Material, points, Vectors("NORMAL") ?? new Vector3[points.Length],
            surface.Attributes.TryGetValue("TEXCOORD_0", out var places) ? MemoryMarshal.Cast<byte, Vector2>(file.Data(places)).ToArray() : null,
            Fours("COLOR_0", static colour => colour[0] / 255f),
            Fours("JOINTS_0", joints => new Vector4(order[joints[0]], order[joints[1]], order[joints[2]], order[joints[3]])),
            Fours("WEIGHTS_0", static weights => new Vector4(weights[0], weights[1], weights[2], weights[3]) / 255), Corners(file, surface.Indices));

        Vector3[]? Vectors(string name)
        {
            if (!surface.Attributes.TryGetValue(name, out var accessor)) return null;
            // The copy is needed: the span lies in memory that is freed after the reading, and it
            // can't be written to.
            var vectors = MemoryMarshal.Cast<byte, Vector3>(file.Data(accessor)).ToArray();
            foreach (ref var vector in vectors.AsSpan()) vector.X = -vector.X;
            return vectors;
        }

        // Expects four unsigned bytes for each point, so a weight of 51 becomes 0.2. An attribute
        // that is missing gives null.
        T[]? Fours<T>(string name, Func<ReadOnlySpan<byte>, T> read)
        {
            if (!surface.Attributes.TryGetValue(name, out var accessor)) return null;
            var data = file.Data(accessor);
            var values = new T[data.Length / 4];
            for (var i = 0; i < values.Length; i++) values[i] = read(data.Slice(i * 4, 4));
            return values;
        }
    }

    private static int[] Corners(Opened file, int accessor)
    {
        var data = file.Data(accessor);
        if (file.Header.Accessors[accessor].ComponentType != Shorts) return MemoryMarshal.Cast<byte, int>(data).ToArray();
        var shorts = MemoryMarshal.Cast<byte, ushort>(data);
        var corners = new int[shorts.Length];
        // Widened as unsigned: corner 40000 would be negative as a signed short.
        for (var i = 0; i < corners.Length; i++) corners[i] = shorts[i];
        return corners;
    }

    /// <summary>
    /// The file as it lies in memory: a header in JSON, then plain numbers. It lies outside the heap, and is gone when all is read: megabytes for each
    /// legend and ground would soon be a heap of waste.
    /// </summary>
    private sealed unsafe class Opened : IDisposable
    {
        private readonly int size, numbers;
        private byte* file;

        public Opened(string path)
        {
            using var source = File.OpenHandle(path);
            size = (int)RandomAccess.GetLength(source);
            file = (byte*)NativeMemory.Alloc((nuint)size);
            try
            {
                // One read may bring fewer bytes than asked for, so it goes on until the memory is
                // full or the file ends.
                for (int at = 0, read; at < size && (read = RandomAccess.Read(source, new Span<byte>(file + at, size - at), at)) > 0;) at += read;
                Header = ReadHeader(path, out numbers);
            }
            catch
            {
                // When the constructor throws, the caller's using has no object to dispose of, so
                // the memory must be freed here.
                Dispose();
                throw;
            }
            Parents = new int[Header.Nodes.Length];
            // The file names only children. A node that nobody names keeps -1, which Depth and
            // PlaceOf take as the end of their climb.
            Array.Fill(Parents, -1);
            for (var i = 0; i < Parents.Length; i++)
                foreach (var child in Header.Nodes[i].Children ?? []) Parents[child] = i;
        }

        public void Dispose()
        {
            // Freeing null does nothing, so a second call does no harm. Spans from Data must not
            // be used after the first.
            NativeMemory.Free(file);
            file = null;
        }

        private ReadOnlySpan<byte> All => new(file, size);

        private Header ReadHeader(string path, out int after)
        {
            // The JSON's length stands at byte 12 and its text begins at 20. A file too short for
            // both gets -1 and fails below.
            var length = size > 20 ? BitConverter.ToInt32(All[12..]) : -1;
            if (length < 0 || length > size - 20) throw new InvalidDataException($"{path} is cut off.");
            // Skips the 8 bytes that head the second chunk. With 1000 bytes in all and 400 of JSON
            // the numbers begin at 428, and their stated length may be 572 at most.
            after = 20 + length + 8;
            if (size < after || BitConverter.ToInt32(All[(20 + length)..]) > size - after) throw new InvalidDataException($"{path} is cut off.");
            return JsonSerializer.Deserialize<Header>(All.Slice(20, length), Names) ?? throw new InvalidDataException($"{path} has no header.");
        }

        public Header Header { get; }
        public int[] Parents { get; }

        public int Depth(int node) => Parents[node] < 0 ? 0 : Depth(Parents[node]) + 1;
        /// <summary>
        /// Row vectors pass from left to right: first the node's own place, then its parent's, up
        /// to the root.
        /// </summary>
        public Matrix4x4 PlaceOf(int node) => Parents[node] < 0 ? Header.Nodes[node].Place : Header.Nodes[node].Place * PlaceOf(Parents[node]);

        /// <summary>
        /// Each accessor has to begin its view and lie tightly packed, as neither an offset of its
        /// own nor a stride is read. A hundred VEC3 of floats take 100 * 3 * 4 = 1200 bytes.
        /// </summary>
        public ReadOnlySpan<byte> Data(int accessor)
        {
            var entry = Header.Accessors[accessor];
            var wide = entry.Type switch { "SCALAR" => 1, "VEC2" => 2, "VEC3" => 3, "VEC4" => 4, _ => 16 };
            return All.Slice(numbers + Header.BufferViews[entry.BufferView].ByteOffset, entry.Count * wide * entry.ComponentType switch { Bytes =>
                1, Shorts => 2, _ => 4 });
        }
    }

    private sealed record Header(NodeEntry[] Nodes, AccessorEntry[] Accessors, ViewEntry[] BufferViews, MeshEntry[]? Meshes,
        MaterialOfFile[]? Materials, SkinEntry[]? Skins);
    private sealed record AccessorEntry(int BufferView, int ComponentType, int Count, string Type);
    private sealed record ViewEntry(int ByteOffset);
    private sealed record MeshEntry(SurfaceEntry[] Primitives);
    private sealed record SurfaceEntry(Dictionary<string, int> Attributes, int Indices, int Material);
    private sealed record MaterialOfFile(string Name, PaintEntry? PbrMetallicRoughness);
    private sealed record PaintEntry(float[]? BaseColorFactor);
    private sealed record SkinEntry(int[] Joints, int InverseBindMatrices);

    private sealed record ExtrasEntry(Dictionary<string, float[]>? Follows);

    private sealed record NodeEntry(string Name, int[]? Children, float[]? Translation, float[]? Rotation, int? Mesh, int? Skin, ExtrasEntry? Extras)
    {
        public Matrix4x4 Place
        {
            get
            {
                var place = Rotation is { } turn ? Matrix4x4.CreateFromQuaternion(new Quaternion(turn[0], turn[1], turn[2], turn[3])) : Matrix4x4.Identity;
                // Writes the fourth row alone, so the turn stays. A node without a turn or a way
                // simply adds none.
                if (Translation is { } way) place.Translation = new Vector3(way);
                return place;
            }
        }
    }
}
