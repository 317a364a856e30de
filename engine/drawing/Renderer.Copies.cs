using System.Numerics;

namespace Quorvale.Engine;

// What stands about many times and looks the same, such as cones or balls, is drawn many at once. Nobody has to ask for it.
public sealed partial class Renderer
{
    private const int LeastCopies = 2;

    private readonly List<GpuModel> copied = [];

    private static bool IsCopy(in Item item, GpuModel gpu) => gpu.Users >= LeastCopies && !item.IsSkinned && item.Radius <= LargeRadius
        && item.View is { Opacity: >= 1, Material: null, Materials.Count: 0 } && (item.View.Colours.Count == 0 || item.View.IsAlike);

    /// <param name="shader">Paints all of it; nothing leaves each surface its own.</param>
    private void AddCopy(GpuModel gpu, in Item item, string? shader = null)
    {
        if (gpu.Copies.IsEmpty) copied.Add(gpu);
        if (gpu.Copies.Add(item.World, item.View)) DrawCopies(gpu, shader);
    }

    private void DrawCopies(string? shader = null)
    {
        foreach (var gpu in copied)
            if (!gpu.Copies.IsEmpty) DrawCopies(gpu, shader);
        copied.Clear();
    }

    private void DrawCopies(GpuModel gpu, string? shader)
    {
        foreach (var layer in gpu.Layers)
        {
            var program = shaders!.Get(shader ?? layer.Shader, Stance.Copied);
            Use(program);
            program.Set(program.Opacity, 1);
            program.Set(program.Bones, gpu.Copies.Places);
            program.Set(program.Palette, gpu.Copies.Any!.Palette(gpu.Model, MaterialTable));
            layer.Mesh.Draw(gpu.Copies.Count);
            Count(layer.Mesh, gpu.Copies.Count);
        }
        gpu.Copies.Clear();
    }
}

/// <summary>Where the copies of a model stand that wait to be drawn together.</summary>
internal sealed class Copies
{
    /// <summary>As many as the shader has room for.</summary>
    private const int Most = 48;

    private Vector4[] places = [];

    public int Count { get; private set; }
    public bool IsEmpty => Count == 0;
    public ReadOnlySpan<Vector4> Places => places.AsSpan(0, Count * 3);

    /// <summary>One of the views: all of them have the same colours.</summary>
    public ModelView? Any { get; private set; }

    /// <summary>True when no more find room.</summary>
    public bool Add(in Matrix4x4 m, ModelView view)
    {
        if (places.Length == 0) places = new Vector4[Most * 3];
        var at = Count++ * 3;
        places[at] = new Vector4(m.M11, m.M21, m.M31, m.M41);
        places[at + 1] = new Vector4(m.M12, m.M22, m.M32, m.M42);
        places[at + 2] = new Vector4(m.M13, m.M23, m.M33, m.M43);
        Any = view;
        return Count == Most;
    }

    public void Clear() => (Count, Any) = (0, null);
}
