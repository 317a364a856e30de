/*
 * Listens for presses anywhere on the canvases and, while its object is active, moves its one
 * Sparks widget to the point and restarts it, so a new press cuts the old burst short.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A small burst where the player touches.</summary>
public sealed class TouchVFX : APanelController
{
    private Sparks m_tapVfx = null!;

    protected override void Build() => m_tapVfx = new Sparks(Root) { Place = Place.BottomLeft().About(0.5f, 0.5f) };

    protected override void AddListeners() => Game.Service<Canvases>().Pointers.PressedAnywhere += Burst;
    protected override void RemoveListeners() => Game.Service<Canvases>().Pointers.PressedAnywhere -= Burst;

    private void Burst(Vector2 at)
    {
        if (!Object.IsActive) return;
        m_tapVfx.At = at;
        m_tapVfx.Restart();
    }
}
