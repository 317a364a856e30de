using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What the player has let go of flies into the hand of his bowler, who runs in with it: one sees whose ball it is from here on.</summary>
public sealed class Wisp : Widget
{
    private const float Seconds = 0.4f, SecondsToFlash = 0.3f, SizeAtEnd = 0.12f;

    /// <summary>The share of its way that its tail covers.</summary>
    private const float Tail = 0.35f;

    private readonly BallFace face;
    private Vector2 from, end;
    private float size, share, flash;
    private SKColor tone;

    public Wisp(SceneObject parent) : base(parent, "wisp")
    {
        Place = Place.Fill();
        TakesInput = false;
        face = new BallFace(this) { Place = Place.BottomLeft(0, 0, 128, 128).About(0.5f, 0.5f) };
        SetActive(false);
    }

    /// <param name="ball">The key of its look; without one only light flies.</param>
    /// <param name="start">Where it lies on the canvas, and how large.</param>
    /// <param name="goal">Where it flies to, which may move.</param>
    /// <param name="trail">The colour of what it has become.</param>
    public void Throw(string? ball, Vector2 start, float sizeNow, Func<Vector2> goal, SKColor trail, Action? then = null)
    {
        this.CancelTweens();
        (from, size, tone, flash) = (start, sizeNow, trail, 0);
        SetActive(true);
        face.SetActive(ball != null);
        if (ball != null) face.Picture = ball;
        Fly(0);
        this.Tween(0, 1, Seconds, Fly).With(Eases.SineIn).Then(() =>
        {
            face.SetActive(false);
            then?.Invoke();
            this.Tween(0, 1, SecondsToFlash, now =>
            {
                end = goal();
                flash = now;
            }).With(Eases.SineOut).Then(() => SetActive(false));
        });

        void Fly(float now)
        {
            (share, end) = (now, goal());
            face.At = WayAt(now);
            face.Scale = float.Lerp(size, SizeAtEnd, now);
        }
    }

    /// <summary>Up first, then over to him.</summary>
    private Vector2 WayAt(float now)
    {
        var over = new Vector2(from.X, MathF.Max(from.Y, end.Y) + 60);
        return Vector2.Lerp(Vector2.Lerp(from, over, now), Vector2.Lerp(over, end, now), now);
    }

    protected override void Draw(Brush brush)
    {
        if (flash > 0)
        {
            brush.Arc(end.X, Height - end.Y, 16 + 44 * flash, 10 * (1 - flash) + 2, 0, 360, tone.WithAlpha((byte)(255 * (1 - flash))));
            return;
        }
        // The farther back, the smaller and the paler.
        const int puffs = 9;
        for (var i = puffs; i > 0; i--)
        {
            var (now, left) = (share - Tail * i / puffs, 1 - (float)i / (puffs + 1));
            if (now <= 0) continue;
            var at = WayAt(now);
            brush.Circle(at.X, Height - at.Y, 58 * float.Lerp(size, SizeAtEnd, now) * left, tone.WithAlpha((byte)(150 * left)));
        }
    }
}
