using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A small burst where the player touches.</summary>
public sealed class TouchVFX : APanelController
{
    private TapBurst m_tapVfx = null!;

    protected override void Build() => m_tapVfx = new TapBurst(Root) { Place = Place.BottomLeft().About(0.5f, 0.5f) };

    protected override void AddListeners() => Game.Service<Canvases>().Pointers.PressedAnywhere += Burst;
    protected override void RemoveListeners() => Game.Service<Canvases>().Pointers.PressedAnywhere -= Burst;

    private void Burst(Vector2 at)
    {
        if (!Object.IsActive) return;
        m_tapVfx.At = at;
        m_tapVfx.Restart();
    }

    /// <summary>Sparks that fly apart and fade.</summary>
    private sealed class TapBurst(SceneObject parent) : Widget(parent)
    {
        private float age = 1;

        public void Restart()
        {
            this.CancelTweens();
            this.Tween(0.35f, t => age = t).InRealTime();
        }

        protected override void Draw(Brush brush)
        {
            if (age >= 1) return;
            var colour = Theme.Current[Role.Sun].Light.WithAlpha((byte)(255 * (1 - age)));
            brush.Arc(0, 0, 14 + 40 * age, 6 * (1 - age), 0, 360, colour);
            for (var i = 0; i < 6; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
                brush.Circle(cos * (20 + 70 * age), sin * (20 + 70 * age), 8 * (1 - age), colour);
            }
        }
    }
}
