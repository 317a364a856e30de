/*
 * The constructor starts the whole sequence: the padlock shakes for 0.7 seconds, then the sound,
 * the haptics and the callback come, and two tweens of 0.6 seconds run together. One moves and
 * fades the padlock; the other drives the field from which Draw takes the ring and the sparks, and
 * destroys the widget at its end.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A lock that rattles, bursts and falls: what lay behind it is open now.</summary>
public sealed class LockBreak : Widget
{
    private const float Rattle = 0.7f, Fall = 0.6f;
    private const int Sparks = 10;

    private readonly float size;
    private float burst = -1;

    /// <param name="over">What was locked. The lock hangs in the middle of it.</param>
    /// <param name="opened">Runs when it bursts.</param>
    public LockBreak(Widget over, float size, Action opened, Vector2 at = default) : base(over, "lock breaks")
    {
        this.size = size;
        Place = Place.Centre(at.X, at.Y, size, size);
        TakesInput = false;
        var padlock = new Icon(this, "lock", size) { Place = Place.Centre() };
        padlock.Tween(Rattle, t => (padlock.Turn, padlock.Scale) = (MathF.Sin(t * 42) * 16 * t, 1 + 0.25f * t)).Then(() =>
        {
            SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.ObejctiveCompleteUIFeedBack);
            HapticsController.CallOneShotHaptics(HapticsEvent.TossVictory);
            opened();
            this.Tween(Fall, t => burst = t).Then(Destroy);
            // The lock first hops, is back at its old height at t = 0.375 and ends 1.5 sizes below
            // it.
            padlock.Tween(Fall,
                t => (padlock.At, padlock.Turn, padlock.Opacity) = (new Vector2(size * 0.5f * t, size * (0.9f * t - 2.4f * t * t)), 120 * t, 1 - t * t));
        });
    }

    protected override void Draw(Brush brush)
    {
        // The field stays at -1 while the lock only rattles, so nothing is drawn before the burst.
        if (burst < 0) return;
        var (colour, middle) = (Theme.Current[Role.Sun].Light.WithAlpha((byte)(255 * (1 - burst))), size / 2);
        brush.Arc(middle, middle, size * (0.4f + 1.1f * burst), size * 0.14f * (1 - burst), 0, 360, colour);
        for (var i = 0; i < Sparks; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Sparks);
            brush.Circle(middle + cos * size * (0.5f + burst), middle + sin * size * (0.5f + burst), size * 0.09f * (1 - burst), colour);
        }
    }
}
