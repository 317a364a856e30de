using System.Numerics;

namespace Quorvale.Engine;

/// <summary>
/// The shown parts of a model, put together to one mesh for each way of painting: a dressed figure is drawn in one go.
/// Colours stay apart, in a palette that each view brings.
/// </summary>
internal sealed class GpuModel : IDisposable
{
    public const int MostColours = 64;

    /// <param name="Own">Another way of painting that a view asked for, or nothing.</param>
    /// <param name="Stretches">The corners of each matter stand together, those of shirts first.</param>
    public sealed record Layer(string Shader, Material? Own, GpuMesh Mesh, Vector2? Detail, Stretch[] Stretches)
    {
        /// <summary>What may have a pattern or a print, and all the rest.</summary>
        public Stretch[] ShirtAndRest { get; } = Stretches is [{ Matter: Matter.Shirt } shirt, _, ..]
            ? [shirt, new(Matter.Plain, shirt.Count, Stretches.Sum(static each => each.Count) - shirt.Count)] : Stretches;
    }

    /// <summary>Corners of one matter that follow each other.</summary>
    public readonly record struct Stretch(Matter Matter, int First, int Count);

    public GpuModel(Model model, string[]? shown, IReadOnlyDictionary<string, Material> own, IReadOnlyDictionary<string, MaterialEntry> table)
    {
        Model = model;
        IsSkinned = model.Skeleton.Bones.Count > 0;
        var surfaces = from part in model.Parts
                       where shown is null || shown.Contains(part.Name)
                       from surface in part.Surfaces
                       let name = model.Materials[surface.Material].Name
                       let matter = table.GetValueOrDefault(name)?.Matter ?? Matter.Plain
                       orderby matter != Matter.Shirt, matter
                       group (part, surface, matter) by own.TryGetValue(name, out var material) ? (material.Shader, material)
                       : (table.GetValueOrDefault(name)?.Shader ?? "lit", null);
        var layers = new List<Layer>();
        var (points, corners) = (Game.Service<Workbench>().Points, Game.Service<Workbench>().Corners);
        foreach (var layer in surfaces)
        {
            points.Clear();
            corners.Clear();
            var stretches = new List<Stretch>();
            foreach (var alike in layer.GroupBy(static each => each.matter))
            {
                var first = corners.Count;
                foreach (var (part, surface, matter) in alike) Append(part.Place, surface, matter, points, corners);
                stretches.Add(new Stretch(alike.Key, first, corners.Count - first));
            }
            if (corners.Count > 0)
                layers.Add(new Layer(layer.Key.Item1, layer.Key.Item2, new GpuMesh(points, corners), DetailOf(layer.Key.Item1, table), [.. stretches]));
        }
        Layers = [.. layers];
        Radius = MathF.Sqrt(Radius);
        HasOwnPaint = own.Count > 0;
        Bytes = layers.Sum(static layer => layer.Mesh.Bytes);
        HasGround = layers.Exists(static layer => layer.Detail is not null);
    }

    public Model Model { get; }

    /// <summary>Under which the store keeps it, beside the model.</summary>
    public required string Key { get; init; }

    public bool IsSkinned { get; }

    /// <summary>Figures throw their shadows onto a painted ground of its own; all else of the model stands far from them.</summary>
    public bool HasGround { get; }

    public Layer[] Layers { get; }

    public bool HasOwnPaint { get; }
    public long Bytes { get; }

    /// <summary>How far its points lie from its origin.</summary>
    public float Radius { get; private set; }

    /// <summary>How many views show it. Unused ones are thrown away.</summary>
    public int Users { get; set; }

    public Copies Copies { get; } = new();

    private static Vector2? DetailOf(string shader, IReadOnlyDictionary<string, MaterialEntry> table) =>
        table.Values.FirstOrDefault(entry => entry.Shader == shader && entry.Detail is not null)?.Detail;

    public void Dispose()
    {
        foreach (var layer in Layers) layer.Mesh.Dispose();
    }

    /// <summary>A mesh is put together here, then it goes to the graphics card. The next one finds the same room.</summary>
    private sealed class Workbench
    {
        public List<Corner> Points { get; } = [];
        public List<int> Corners { get; } = [];
    }

    private void Append(Matrix4x4 place, Surface surface, Matter matter, List<Corner> points, List<int> corners)
    {
        var first = points.Count;
        for (var i = 0; i < surface.Points.Length; i++)
        {
            var at = Vector3.Transform(surface.Points[i], place);
            var normal = Vector3.Normalize(Vector3.TransformNormal(surface.Normals[i], place)) * 127;
            var corner = new Corner
            {
                At = at,
                NormalX = (sbyte)normal.X, NormalY = (sbyte)normal.Y, NormalZ = (sbyte)normal.Z,
                TextureAt = surface.TextureAt?[i] ?? default,
                Palette = (byte)Math.Min(surface.Material, MostColours - 1),
                Openness = (byte)((surface.Openness?[i] ?? 1) * 255),
                Matter = (byte)matter,
            };
            if (surface.Bones is { } bones && surface.Weights is { } weights)
            {
                (corner.Bone1, corner.Bone2, corner.Bone3, corner.Bone4) = ((byte)bones[i].X, (byte)bones[i].Y, (byte)bones[i].Z, (byte)bones[i].W);
                var weight = weights[i] / MathF.Max(1e-5f, weights[i].X + weights[i].Y + weights[i].Z + weights[i].W) * 255;
                (corner.Weight2, corner.Weight3, corner.Weight4) = ((byte)MathF.Round(weight.Y), (byte)MathF.Round(weight.Z), (byte)MathF.Round(weight.W));
                corner.Weight1 = (byte)(255 - corner.Weight2 - corner.Weight3 - corner.Weight4);
            }
            points.Add(corner);
            Radius = MathF.Max(Radius, at.LengthSquared());
        }
        foreach (var corner in surface.Corners) corners.Add(first + corner);
    }
}
