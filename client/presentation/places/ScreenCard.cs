using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// What stands on the big screens of a ground while no camera is on air: somebody with his figures, how the match stands, or a word to shout.
/// </summary>
/// <param name="Face">The picture beside it; without one the words fill the screen.</param>
/// <param name="Top">A few small words.</param>
/// <param name="Big">What is read from the other side of the ground.</param>
public readonly record struct ScreenCard(string Face, string Top, string Big, string Bottom, Role Role)
{
    public static ScreenCard Welcome(string ground) => new("", "WELCOME TO", ground, "QUORVALE", Role.Sky);

    public void Paint(Pen pen, SKRect box)
    {
        var (tone, sun) = (pen.Theme[Role], pen.Theme[Role.Sun].Base);
        using (var ground = Pen.Down(box, tone.Base, Pen.Mix(tone.Deep, SKColors.Black, 0.25f))) pen.Canvas.DrawRect(box, ground);
        var left = box.Left;
        if (Face.Length > 0)
        {
            left += box.Height * 0.84f;
            Shine(pen, box, left / 2, tone);
            pen.Figure(Face, left * 0.52f, box.Bottom, box.Height * 0.97f);
        }
        else Shine(pen, box, box.MidX, tone);
        var (middle, room) = ((left + box.Right) / 2, (box.Right - left) * 0.92f);
        pen.Text(Top, middle, box.Height * 0.17f, Style.Heading, sun, Align.Centre, room, box.Height * 0.17f);
        pen.Text(Big, middle, box.Height * 0.50f, Style.Cheer, SKColors.White, Align.Centre, room, box.Height * 0.46f, pen.Ink,
            box.Height * 0.022f, box.Height * 0.02f);
        pen.Text(Bottom, middle, box.Height * 0.83f, Style.Heading, SKColors.White, Align.Centre, room, box.Height * 0.17f);
        using var edge = Pen.Fill(sun);
        pen.Canvas.DrawRect(SKRect.Create(box.Left, box.Bottom - box.Height * 0.025f, box.Width, box.Height * 0.025f), edge);
    }

    /// <summary>Rays behind whom or what one shall look at.</summary>
    private static void Shine(Pen pen, SKRect box, float x, Tone tone)
    {
        const int Rays = 12;
        using var paint = Pen.Fill(tone.Light.WithAlpha(70));
        using var rays = Pen.Shape(to =>
        {
            for (var i = 0; i < Rays; i++)
            {
                var (from, till) = (MathF.SinCos(i * MathF.Tau / Rays), MathF.SinCos((i + 0.5f) * MathF.Tau / Rays));
                to.AddPoly([new(x, box.MidY), new(x + from.Cos * box.Width, box.MidY + from.Sin * box.Width),
                    new(x + till.Cos * box.Width, box.MidY + till.Sin * box.Width)]);
            }
        });
        pen.Canvas.Save();
        pen.Canvas.ClipRect(box);
        pen.Canvas.DrawPath(rays, paint);
        pen.Canvas.Restore();
    }
}
