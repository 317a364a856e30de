/*
 * Paints three rows, one for each pace, and moves a mark along them as the pull grows. Pull finds
 * the row through PaceOf and repaints only when the row changes; the mark is a child that draws
 * itself, so it can glide without that.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Beside a learner's band: how far he pulls for which pace, and how far he has pulled.</summary>
internal sealed class PullScale : PaintedWidget
{
    /// <summary>
    /// The index is what PaceOf returns, and Tones and the limits in From follow the same order.
    /// </summary>
    public static readonly string[] Paces = ["SLOW", "FASTER", "FASTEST"];

    private const float Top = 98, Step = 50, Left = 24, Breadth = 22;

    /// <summary>From these pulls on the ball is no longer slow, and then fast.</summary>
    private static readonly float[] From = [0, 0.33f, 0.9f, 1];

    private static readonly Role[] Tones = [Role.Sky, Role.Sun, Role.Mango];

    private readonly Widget mark;
    /// <summary>
    /// Null while nothing is pulled, so that no row is lit.
    /// </summary>
    private int? pace;

    public PullScale(SceneObject parent) : base(parent, "pull scale") => mark = new Mark(this);

    /// <summary>
    /// A limit belongs to the faster pace: 0.33 already gives 1, and 0.9 gives 2.
    /// </summary>
    public static int PaceOf(float pull) => pull < From[1] ? 0 : pull < From[2] ? 1 : 2;

    public float Pull
    {
        set
        {
            var now = PaceOf(value);
            // The share of the way through this pace; the closing 1 in From gives the last one its
            // end. A pull of 0.95 is pace 2, half way.
            var within = Math.Clamp((value - From[now]) / (From[now + 1] - From[now]), 0, 1);
            mark.SetActive(value > 0);
            // Rows are equally high though their ranges differ, so 0.95 stands 2.5 steps, or 125
            // units, below Top. Places count up from the middle, hence the subtraction.
            mark.At = new Vector2(Left + Breadth / 2 - Width / 2, Height / 2 - Top - (now + within) * Step);
            if (pace == (value > 0 ? now : null)) return;
            pace = value > 0 ? now : null;
            Repaint();
        }
    }

    protected override object? Appearance => pace;
    protected override Vector2 Measure(float width) => new(330, Top + Step * Paces.Length + 20);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Panel(box, PanelKind.Float);
        pen.Text("THE FURTHER YOU PULL,", box.Left + Left, box.Top + 34, Style.Note, SKColors.White, Align.Left, box.Width - 2 * Left);
        pen.Text("THE FASTER THE BALL", box.Left + Left, box.Top + 64, Style.Note, SKColors.White, Align.Left, box.Width - 2 * Left);
        for (var i = 0; i < Paces.Length; i++)
        {
            var piece = Pen.Box(box.Left + Left, box.Top + Top + i * Step, Breadth, Step - 4);
            using (var paint = Pen.Fill(pen.Theme[Tones[i]].Base)) pen.Canvas.DrawRoundRect(piece, 6, 6, paint);
            pen.Text(Paces[i], piece.Right + 22, piece.MidY, i == pace ? Style.Heading : Style.Label, i == pace ? pen.Theme[Tones[i]].Light : SKColors.White,
                Align.Left, 220);
        }
    }

    private sealed class Mark(SceneObject parent) : Widget(parent, "mark")
    {
        protected override void Draw(Brush brush)
        {
            Span<Vector2> bar = [new(-18, 0), new(18, 0)];
            brush.Line(bar, 14, Theme.Current[Role.Ink].Base, round: true);
            brush.Line(bar, 7, SKColors.White, round: true);
        }
    }
}
