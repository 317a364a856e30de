using Quorvale.Engine;

namespace Quorvale;

/// <summary>What lies on show breathes and sways a little, each thing in a time of its own.</summary>
public sealed class Afloat : Component
{
    private const float Swell = 0.035f, Sway = 1.6f, Least = 2.6f, Spread = 1.1f, NextOne = 0.37f;

    private float seconds, phase;

    protected override void OnCreated()
    {
        // Neighbours never move together.
        phase = (Object.Parent?.SiblingIndex ?? 0) * NextOne;
        seconds = Least + Spread * (phase - MathF.Floor(phase));
    }

    protected override void OnUpdate()
    {
        var at = (float)(Time.RealNow / seconds + phase) * MathF.Tau;
        ((Widget)Object).Scale = 1 + Swell * MathF.Sin(at);
        ((Widget)Object).Turn = Sway * MathF.Sin(at / 2);
    }
}
