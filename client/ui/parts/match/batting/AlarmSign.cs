/*
 * Draws a warning bubble with an exclamation mark and keeps it over a point that the caller
 * supplies as a function. Show stores that function and pops the sign up, Follow asks it for the
 * position again, and Leave fades the sign out and switches it off. After Show, the sign moves
 * only when Follow is called.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Over the head of a batter who sees that the ball is too much for him.</summary>
public sealed class AlarmSign : PaintedWidget
{
    private const float Wide = 78;

    private Func<Vector2>? overHead;

    public AlarmSign(SceneObject? parent) : base(parent, "alarm")
    {
        (Place, TakesInput) = (Place.BottomLeft().About(0.5f, 0), false);
        SetActive(false);
    }

    /// <param name="where">It stays there while he moves.</param>
    public void Show(Func<Vector2> where)
    {
        // A fade begun by Leave would otherwise go on and switch the sign off again.
        this.CancelTweens();
        overHead = where;
        SetActive(true);
        (Scale, Opacity) = (0.2f, 1);
        this.ScaleTo(1, 0.25f).With(Eases.BackOut);
        Follow();
    }

    public void Follow()
    {
        if (IsActive && overHead != null) At = overHead();
    }

    public void Leave()
    {
        if (IsActive) FadeTo(0, 0.15f).Then(() => SetActive(false));
    }

    protected override object? Appearance => null;
    protected override Vector2 Measure(float width) => new(Wide, Wide + 14);

    /// <summary>A bubble whose tip is at his head.</summary>
    protected override void Paint(Pen pen, SKRect box)
    {
        var middle = new SKPoint(box.MidX, box.Top + Wide / 2);
        using var bubble = Pen.Shape(shape =>
        {
            shape.AddCircle(middle.X, middle.Y, Wide / 2 - 5);
            // The tip stops 5 short of the bottom, as the circle does at the sides (78 / 2 - 5 =
            // 34), because the rim's stroke of 10 reaches 5 beyond the path.
            shape.AddPoly([new(middle.X - 15, middle.Y + Wide / 2 - 12), new(middle.X + 15, middle.Y + Wide / 2 - 12), new(middle.X, box.Bottom - 5)]);
        });
        using (var rim = Pen.Fill(pen.Ink))
        {
            (rim.Style, rim.StrokeWidth, rim.StrokeJoin) = (SKPaintStyle.StrokeAndFill, 10, SKStrokeJoin.Round);
            pen.Canvas.DrawPath(bubble, rim);
        }
        using (var face = Pen.Fill(pen.Theme[Role.Sun].Base)) pen.Canvas.DrawPath(bubble, face);
        pen.Text("!", middle.X, middle.Y, Style.Title, pen.Ink, Align.Centre);
    }
}
