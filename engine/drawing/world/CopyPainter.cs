using System.Numerics;

namespace Quorvale.Engine;

/// <summary>What stands about many times and looks the same, such as cones or balls, is drawn many at once. Nobody has to ask for it.</summary>
internal sealed class CopyPainter(Easel easel, Lighting light)
{
    private const int Least = 2;

    private readonly List<GpuModel> waiting = [];

    public static bool IsCopy(in ShownModel model, GpuModel mesh) => mesh.Users >= Least && !model.IsSkinned && !model.IsLarge
        && model.View is { Opacity: >= 1, Material: null, Materials.Count: 0 } && (model.View.Colours.Count == 0 || model.View.IsAlike);

    /// <param name="shader">Paints all of it; nothing leaves each surface its own.</param>
    public void Add(GpuModel mesh, in ShownModel model, string? shader = null)
    {
        if (mesh.Copies.IsEmpty) waiting.Add(mesh);
        if (mesh.Copies.Add(model.World, model.View)) Draw(mesh, shader);
    }

    public void Draw(string? shader = null)
    {
        foreach (var mesh in waiting)
            if (!mesh.Copies.IsEmpty) Draw(mesh, shader);
        waiting.Clear();
    }

    private void Draw(GpuModel mesh, string? shader)
    {
        foreach (var layer in mesh.Layers)
        {
            var program = easel.Shaders.Get(shader ?? layer.Shader, Stance.Copied);
            light.Use(program);
            program.Set(program.Opacity, 1);
            program.Set(program.Bones, mesh.Copies.Places);
            program.Set(program.Palette, mesh.Copies.Any!.Palette(mesh.Model));
            layer.Mesh.Draw(mesh.Copies.Count);
            easel.Count(layer.Mesh, mesh.Copies.Count);
        }
        mesh.Copies.Clear();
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
