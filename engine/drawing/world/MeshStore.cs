using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>The meshes of all that is to be seen. Views that show the same parts in the same way share one.</summary>
internal sealed class MeshStore : IDisposable
{
    /// <summary>Meshes that nobody shows just now stay up to here, for legends come and go all the time.</summary>
    private const long MostSpareBytes = 8 << 20;

    private readonly Dictionary<(Model, string), GpuModel> built = [];
    private readonly Queue<GpuModel> spare = [];
    private long spareBytes;

    /// <summary>Puts together what a view shows since it was changed.</summary>
    public void Build(ModelView view)
    {
        view.BuiltVersion = view.Version;
        var (near, far) = (view.Near, view.Distant);
        view.Near = Take(view, view.Model!);
        view.Distant = view.FarModel is { } other ? Take(view, other) : view.Near;
        Leave(near);
        if (far != near) Leave(far);
    }

    /// <summary>The view is gone for good.</summary>
    public void Forget(ModelView view)
    {
        var (near, far) = (view.Near, view.Distant);
        (view.Near, view.Distant) = (null, null);
        Leave(near);
        if (far != near) Leave(far);
    }

    public void Dispose()
    {
        if (built.Count == 0 || !Raylib.IsWindowReady()) return;
        foreach (var mesh in built.Values) mesh.Dispose();
        built.Clear();
    }

    private GpuModel Take(ModelView view, Model model)
    {
        var key = string.Join(',', view.Shown ?? []) + "|" + string.Join(',', view.Materials.Select(static m => m.Key + m.Value.GetHashCode()));
        if (!built.TryGetValue((model, key), out var mesh))
            built[(model, key)] = mesh = new GpuModel(model, view.Shown, view.Materials, MaterialEntry.All) { Key = key };
        model.LetGoOfParts();
        mesh.Users++;
        return mesh;
    }

    private void Leave(GpuModel? mesh)
    {
        if (mesh is null || --mesh.Users > 0) return;
        // Paint of its own was made for this one view, and would keep alive whatever it shows, such as the match on a board.
        if (mesh.HasOwnPaint)
        {
            Drop(mesh);
            return;
        }
        spare.Enqueue(mesh);
        spareBytes += mesh.Bytes;
        while (spareBytes > MostSpareBytes && spare.TryDequeue(out var oldest))
        {
            spareBytes -= oldest.Bytes;
            // It may have been taken again since.
            if (oldest.Users == 0 && !spare.Contains(oldest)) Drop(oldest);
        }
    }

    private void Drop(GpuModel mesh)
    {
        built.Remove((mesh.Model, mesh.Key));
        mesh.Dispose();
    }
}
