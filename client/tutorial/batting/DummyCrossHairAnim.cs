/*
 * Draws two rings that glide from a start point to a target, swell once there and begin again, for
 * as long as the delegate from the constructor returns a position.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A shadow of the scope that goes ahead to the red ball, again and again, until the player takes his stick and follows.</summary>
public sealed class DummyCrossHairAnim : Widget
{
    private const float DelayTime = 0.4f, MovementTime = 0.9f, ScaleTime = 0.3f, Rest = 0.3f, InitialAlpha = 0.15f, FinalAlpha = 0.75f, Grown = 0.2f;

    private readonly Func<(Vector2 From, Vector2 To, float Radius)?> way;
    private double began = double.NaN;

    /// <param name="way">Nothing as long as it shall wait.</param>
    public DummyCrossHairAnim(SceneObject parent, Func<(Vector2 From, Vector2 To, float Radius)?> way) : base(parent, "shadow of the scope")
    {
        this.way = way;
        Place = Place.Fill();
        TakesInput = false;
    }

    protected override void Draw(Brush brush)
    {
        // Null draws nothing and forgets the start, so the next round begins with its delay.
        if (way() is not { } now)
        {
            began = double.NaN;
            return;
        }
        if (double.IsNaN(began)) began = Time.RealNow;
        // A round lasts 0.4 + 0.9 + 2 * 0.3 + 0.3 = 2.2 seconds, so this runs from -0.4 to 1.8.
        var at = (float)((Time.RealNow - began) % (DelayTime + MovementTime + 2 * ScaleTime + Rest)) - DelayTime;
        if (at < 0) return;
        var gone = Eases.SineInOut(MathF.Min(at / MovementTime, 1));
        // Zero until the glide ends at 0.9, one at 1.2, zero again from 1.5 on.
        var pulse = 1 - MathF.Min(MathF.Abs((at - MovementTime) / ScaleTime - 1), 1);
        var (place, radius) = (Vector2.Lerp(now.From, now.To, gone), now.Radius * (1 + Grown * pulse));
        var colour = Theme.Current[Role.Leaf].Light.WithAlpha((byte)(255 * float.Lerp(InitialAlpha, FinalAlpha, gone)));
        brush.Arc(place.X, Height - place.Y, radius, 9, 0, 360, colour);
        brush.Arc(place.X, Height - place.Y, radius * 0.4f, 5, 0, 360, colour);
    }
}
