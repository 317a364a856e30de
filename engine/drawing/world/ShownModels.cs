using System.Numerics;

namespace Quorvale.Engine;

/// <summary>A model in this picture.</summary>
internal struct ShownModel
{
    /// <summary>Where it is larger than this, it is a ground with its stands, and no thing on it.</summary>
    private const float LargeRadius = 20;

    public ModelView View;
    public Matrix4x4 World;
    public Vector3 Centre;
    public float Radius;
    public bool IsSkinned, IsInSunMap;

    /// <summary>Metres from the camera that is drawing.</summary>
    public float Distance;

    public readonly bool IsLarge => Radius > LargeRadius;
}

/// <summary>All models to be seen in this picture, and those among them that the camera sees which is drawing.</summary>
internal sealed class ShownModels(MeshStore meshes)
{
    private readonly Views views = Game.Service<Views>();
    private ShownModel[] all = new ShownModel[64];
    private float[] places = new float[64];
    private int count, seen;

    public Span<ShownModel> All => all.AsSpan(0, count);

    /// <summary>From near to far. Large things come last: most of what they would paint is covered by then.</summary>
    public Span<ShownModel> Seen => all.AsSpan(0, seen);

    public void Collect()
    {
        (count, seen) = (0, 0);
        if (all.Length < views.All.Count)
        {
            Array.Resize(ref all, views.All.Count * 2);
            Array.Resize(ref places, all.Length);
        }
        for (var i = 0; i < views.All.Count; i++)
        {
            var view = views.All[i];
            if (view.Model is null) continue;
            if (view.BuiltVersion != view.Version) meshes.Build(view);
            if (view.Near is not { Layers.Length: > 0 } mesh) continue;
            ref var shown = ref all[count++];
            shown.View = view;
            shown.IsSkinned = mesh.IsSkinned && view.Animator.OrNull() is { Model: not null };
            shown.World = shown.IsSkinned ? view.Animator!.Object.World : view.Object.World;
            var scale = MathF.Sqrt(MathF.Max(shown.World.M11 * shown.World.M11 + shown.World.M12 * shown.World.M12 + shown.World.M13 * shown.World.M13,
                shown.World.M21 * shown.World.M21 + shown.World.M22 * shown.World.M22 + shown.World.M23 * shown.World.M23));
            shown.Centre = shown.World.Translation;
            shown.Radius = (mesh.IsSkinned ? MathF.Max(mesh.Radius * 1.3f, 2.2f) : mesh.Radius) * scale;
            if (shown.IsSkinned) view.TakePose();
        }
    }

    public void Sort(Camera camera, Viewpoint from)
    {
        for (var i = 0; i < count; i++)
        {
            ref var shown = ref all[i];
            places[i] = float.MaxValue;
            if ((camera.Layers >> (shown.View.Object.Layer & 31) & 1) == 0 || !from.Sees(shown)) continue;
            shown.Distance = from.DistanceTo(shown);
            places[i] = shown.Distance + (shown.IsLarge ? 1000 : 0);
        }
        places.AsSpan(0, count).Sort(All);
        for (seen = 0; seen < count && places[seen] < float.MaxValue; seen++) { }
    }
}
