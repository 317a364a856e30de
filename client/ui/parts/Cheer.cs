using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The big word of a moment: its letters jump up one after the other, and its first O is the ball.</summary>
public sealed class Cheer : Widget
{
    public Cheer(SceneObject? parent, string text, float size = 0, Role role = Role.Primary) : base(parent, text)
    {
        if (size == 0) size = Theme.Current[Style.Cheer].Size;
        var width = TextBlock.Lay(text, Style.Cheer, size).Width;
        float middle = (text.Length - 1) / 2f, track = size * Track;
        // The ink around the letters comes first: no letter lies below its neighbour's.
        foreach (var isGround in new[] { true, false })
            for (var i = 0; i < text.Length; i++)
            {
                if (text[i] == ' ') continue;
                var k = (i - middle) / Math.Max(1, middle);
                var left = (TextBlock.Lay(text[..i], Style.Cheer, size).Width + TextBlock.Lay(text[..(i + 1)], Style.Cheer, size).Width) / 2;
                _ = new Letter(this, text[i], size, role, i == text.IndexOf('O'), isGround)
                {
                    Size = new Vector2(size), Turn = -k * 6,
                    At = new Vector2(left - width / 2 + (i - middle) * track, -k * k * size * 0.16f + (i % 2 == 0 ? 1 : -1) * size * 0.02f),
                };
            }
        OwnSize = new Vector2(width + track * text.Length, size * 1.2f);
        Words = text;
    }

    public string Words { get; }
    public override string Caption => Words;

    /// <summary>As large as that, or as fits into the window: names may be long, and made of wide letters.</summary>
    public static float Fitting(string text, float size) =>
        MathF.Min(size, size * (Game.Service<Canvases>().Units.X - 2 * Theme.Current.Canvas.Side) / (TextBlock.Lay(text, Style.Cheer,
            size).Width + Track * size * text.Length));

    private const float Track = 0.05f;

    /// <summary>Lets the letters jump up.</summary>
    public void Jump()
    {
        var motion = Theme.Current.Motion["cheer"];
        for (var i = 0; i < Children.Count; i++)
        {
            var letter = (Widget)Children[i];
            letter.CancelTweens();
            letter.Scale = 0;
            letter.ScaleTo(1, motion.Seconds).With(Eases.BackOut).After(i % (Children.Count / 2) * motion.Stagger).InRealTime();
        }
    }

    /// <summary>A letter, or the ink around it.</summary>
    private sealed class Letter(SceneObject parent, char sign, float size, Role role, bool isBall, bool isGround) : PaintedWidget(parent, sign.ToString())
    {
        protected override float Margin => size * 0.3f;
        protected override object? Appearance => (sign, size, role, isBall, isGround);

        protected override void Paint(Pen pen, SKRect box)
        {
            float x = box.MidX, y = box.MidY;
            if (isBall && !isGround) { Drawings.Ball(pen, x, y, size * 0.78f); return; }
            if (isBall)
            {
                pen.Plate(Pen.Box(x - size * 0.47f, y - size * 0.40f, size * 0.94f, size * 0.96f), size * 0.47f, pen.Ink);
                pen.Plate(Pen.Box(x - size * 0.47f, y - size * 0.47f, size * 0.94f, size * 0.94f), size * 0.47f, pen.Ink);
                return;
            }
            var text = sign.ToString();
            if (isGround)
            {
                pen.Text(text, x, y + size * 0.08f, Style.Cheer, pen.Ink, Align.Centre, size: size, stroke: size * 0.095f);
                pen.Text(text, x, y, Style.Cheer, pen.Ink, Align.Centre, size: size, stroke: size * 0.095f);
                return;
            }
            pen.Text(text, x, y, Style.Cheer, SKColors.White, Align.Centre, size: size, face: pen.Theme[role]);
        }
    }
}
