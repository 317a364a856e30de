using Quorvale.Engine;

namespace Quorvale;

/// <summary>Lets the one next thing to do swell a little when the player has touched nothing for a while.</summary>
public sealed class Breathing : Component
{
    private const float Patience = 4, Swell = 0.03f;

    protected override void OnUpdate()
    {
        var idle = (float)(Time.RealNow - Game.Service<Canvases>().Pointers.LastTouch) - Patience;
        var scale = idle <= 0 ? 1 : 1 + Swell * (1 - MathF.Cos(idle * MathF.Tau / Theme.Current.Motion["breathe"].Seconds)) / 2;
        if (((Widget)Object).Scale != scale) ((Widget)Object).Scale = scale;
    }

    protected override void OnDisabled() => ((Widget)Object).Scale = 1;
}
