using System.Numerics;

namespace Quorvale.Engine;

/// <summary>
/// What a .glb file holds, or a .clips file, which has no surface, in the game's own space: a figure looks along +z with its right hand at +x.
/// It never changes, so that everybody who shows the same file shares it.
/// </summary>
public sealed class Model : IAsset<Model>
{
    /// <summary>What stands in for a model that is missing: nothing to see, and no bones.</summary>
    public static readonly Model Nothing = new("nothing", Skeleton.None, [], [new ModelMaterial("", Vector4.One)], static () => []);

    private readonly Lock gate = new();
    private readonly Func<ModelPart[]> readParts;
    private readonly WeakReference<ModelPart[]> seen = new([]);
    private volatile ModelPart[]? parts;
    private volatile bool isAwaited;

    public string Name { get; }
    public Skeleton Skeleton { get; }
    public IReadOnlyDictionary<string, Clip> Clips { get; }
    public IReadOnlyList<ModelMaterial> Materials { get; }

    internal Model(string name, Skeleton skeleton, IReadOnlyList<Clip> clips, ModelMaterial[] materials, Func<ModelPart[]> readParts)
    {
        Name = name;
        Skeleton = skeleton;
        Clips = clips.ToDictionary(static clip => clip.Name);
        Materials = materials;
        this.readParts = readParts;
    }

    public static string Folder => "models";
    public static IReadOnlyList<string> Endings => [".glb", ".clips"];
    public static Model Read(string path) => path.EndsWith(".clips", StringComparison.Ordinal) ? ClipFile.Read(path) : ModelFile.Read(path);

    /// <summary>The pieces that can be shown one by one. They are read when something is first drawn.</summary>
    public IReadOnlyList<ModelPart> Parts
    {
        get
        {
            lock (gate)
            {
                if (parts is { } known) return known;
                if (!seen.TryGetTarget(out var read) || read.Length == 0) seen.SetTarget(read = readParts());
                return parts = read;
            }
        }
    }

    /// <summary>Reads the parts in the background, so that the first picture need not wait.</summary>
    internal void Prepare()
    {
        if (parts != null) return;
        isAwaited = true;
        Task.Run(ReadAhead);
    }

    private void ReadAhead()
    {
        // On a busy machine the picture may have come first: then nobody would let go of them.
        if (isAwaited) _ = Parts;
        if (!isAwaited) parts = null;
    }

    /// <summary>
    /// The surfaces lie on the graphics card now. Here they would take 3 MB for each legend, who changes his clothes now
    /// and then only: they are read again then.
    /// </summary>
    internal void LetGoOfParts()
    {
        isAwaited = false;
        parts = null;
    }
}

public sealed record ModelMaterial(string Name, Vector4 Colour);

/// <summary>One node of the file with its surfaces. <see cref="Place"/> is where it stands within the model.</summary>
public sealed record ModelPart(string Name, Matrix4x4 Place, IReadOnlyList<Surface> Surfaces);

/// <summary>Triangles of one material. Skinned ones carry four bones a point.</summary>
public sealed record Surface(int Material, Vector3[] Points, Vector3[] Normals, Vector2[]? TextureAt, float[]? Openness,
    Vector4[]? Bones, Vector4[]? Weights, int[] Corners);
