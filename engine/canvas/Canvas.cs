using System.Numerics;

namespace Quorvale.Engine;

/// <summary>
/// A sheet over the whole window that carries widgets. It is never smaller than 1920 x 1080 units; a wider or taller window adds room.
/// Several canvases lie over each other by their order; all share one measure, so that a widget can move from one to another.
/// </summary>
public sealed class Canvas : Widget
{
    public Canvas(string name, int order = 0, SceneObject? parent = null) : base(parent, name)
    {
        Order = order;
        IsOverScreen = true;
        Pivot = Vector2.Zero;
        Game.Service<Canvases>().Add(this);
    }

    /// <summary>A canvas with a higher order lies above.</summary>
    public int Order { get; set; }

    internal int Serial { get; set; }

    internal void FitWindow(Vector2 units)
    {
        if (Size == units) return;
        Size = units;
        ForceLayout();
    }

    protected override void OnBuried() => Game.Service<Canvases>().Remove(this);
}
