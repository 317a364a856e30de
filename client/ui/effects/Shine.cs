using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Light that runs over a button now and then. It is for what waits to be collected.</summary>
public sealed class Shine : Widget
{
    public Shine(Widget button) : base(button, "shine")
    {
        var edge = Theme.Current.Stroke.Line;
        Place = Place.Fill(edge, edge, edge, edge + Theme.Current.Buttons.Action.Depth);
        Clips = true;
        new Streak(this) { Place = Place.Fill() }.Add<ShineAnimcontroller>();
    }

    private sealed class Streak(Widget window) : Widget(window, "streak")
    {
        private const float Slant = 0.35f;

        protected override void Draw(Brush brush)
        {
            // Round corners are dark: the light comes and goes within the face.
            var way = MathF.Abs(LocalPosition.X) / MathF.Max(1, Width);
            var strength = Math.Clamp((0.46f - way) * 8, 0, 1);
            if (strength <= 0) return;
            Band(brush, Height * 0.9f, strength * 0.16f);
            Band(brush, Height * 0.5f, strength * 0.22f);
        }

        private void Band(Brush brush, float wide, float alpha)
        {
            float lean = Height * Slant, left = (Width - wide) / 2;
            Span<Vector2> corners = [new(left + lean, 0), new(left + wide + lean, 0), new(left + wide - lean, Height), new(left - lean, Height)];
            brush.Shape(corners, SKColors.White.WithAlpha((byte)(255 * alpha)));
        }
    }
}
