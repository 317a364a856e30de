using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Keeps a widget over the same point of the field when the window changes its shape in the middle of a ball. It hangs from the lower left corner.
/// </summary>
public sealed class StaysInPicture : Component
{
    private Vector2 units;

    private static Vector2 Now => Game.Service<Canvases>().Units;

    protected override void OnEnabled() => units = Now;

    protected override void OnUpdate()
    {
        if (Now == units || Object is not Widget widget) return;
        // A camera shows as much from top to bottom in every window.
        widget.At = Now / 2 + (widget.At - units / 2) * (Now.Y / units.Y);
        units = Now;
    }
}
