/*
 * Lets coloured paper snippets fall over the whole parent. The constructor gives each one its
 * traits once, and Draw works out position and angle from these and the age alone, so no frame
 * depends on the one before. Nothing ends the fall: it goes on for as long as the widget is drawn.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Paper snippets that fall for a win.</summary>
public sealed class Confetti : Widget
{
    private readonly Snippet[] snippets;
    private readonly double start = Time.RealNow;

    /// <summary>
    /// X and Y are shares of the area from 0 to 1, so the snippets stay spread when the size
    /// changes; Speed, Sway and Width are lengths.
    /// </summary>
    private readonly record struct Snippet(float X, float Y, float Speed, float Sway, float Width, float Turn, SKColor Colour);

    public Confetti(SceneObject? parent, int count = 80) : base(parent)
    {
        Place = Place.Fill();
        Role[] tones = [Role.Sun, Role.Paper, Role.Leaf, Role.Cherry, Role.Mint];
        // What only looks must not draw from the match's chance.
        var random = new Random(7);
        snippets = [.. Enumerable.Range(0, count)
            .Select(i => new Snippet(random.NextSingle(), random.NextSingle(), 90 + 120 * random.NextSingle(), 20 + 40 * random.NextSingle(),
            14 + random.NextSingle() * 16, 1 + 4 * random.NextSingle(), Theme.Current[tones[i % tones.Length]].Light))];
    }

    protected override void Draw(Brush brush)
    {
        var age = (float)(Time.RealNow - start);
        Span<Vector2> corners = stackalloc Vector2[4];
        foreach (var each in snippets)
        {
            // Wraps from 30 below the bottom to 30 above the top, out of sight. With Height 1080,
            // Y 0.5 and Speed 100, after 10 seconds: (570 + 1000) % 1140 - 30 = 400.
            var y = (each.Y * (Height + 60) + age * each.Speed) % (Height + 60) - 30;
            var x = each.X * Width + MathF.Sin(age * 1.7f + each.Turn * 5) * each.Sway;
            var (sin, cos) = MathF.SinCos(age * each.Turn + each.X * 6);
            var along = new Vector2(cos, sin) * each.Width / 2;
            // Seen from the side a snippet is thin.
            var across = new Vector2(-sin, cos) * each.Width / 4 * MathF.Abs(MathF.Cos(age * each.Turn * 1.3f));
            var middle = new Vector2(x, y);
            (corners[0], corners[1], corners[2], corners[3]) =
                (middle - along - across, middle + along - across, middle + along + across, middle - along + across);
            brush.Shape(corners, each.Colour);
        }
    }
}
