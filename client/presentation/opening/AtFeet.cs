using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Keeps a widget at the feet of a legend, wherever the camera goes. It hangs from the lower left corner of its parent.</summary>
public sealed class AtFeet : Component
{
    public Character Legend { get; set; } = null!;

    protected override void OnLateUpdate()
    {
        if (Legend.OrNull() is not { } legend || Camera.Main is not { } camera || Object is not Widget { Parent: Widget sheet } name) return;
        var at = camera.ToViewport(legend.Object.Position);
        name.At = new Vector2(at.X * sheet.Width, at.Y * sheet.Height - 8);
    }
}
