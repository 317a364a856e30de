using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Ends a short log: the next match in it is still to be played, and nobody knows yet against whom.</summary>
public sealed class NextMatch : PaintedWidget
{
    public NextMatch(SceneObject parent, string way, Action go) : base(parent, "next match")
    {
        OwnSize = new Vector2(1000, 190);
        new Button(this, way, go, Role.Primary) { Place = Place.Centre(), Name = "play next match" };
    }

    protected override float Margin => 4;
    protected override object? Appearance => MeetingPicture.Captain;

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Panel(box, PanelKind.Well);
        pen.Canvas.Save();
        using (var edge = Pen.Shape(path => path.AddRoundRect(box, pen.Theme.Radius.M, pen.Theme.Radius.M))) pen.Canvas.ClipPath(edge, SKClipOperation.Intersect, true);
        pen.Figure($"legend_{MeetingPicture.Captain}", box.Left + 90, box.Top + 14 + 400, 400);
        // Whoever comes stands in his own shadow.
        pen.Figure("rival_Boxy", box.Right - 90, box.Bottom, 176, tint: pen.Theme[Role.Opponent].Deep);
        pen.Canvas.Restore();
        pen.Text("?", box.Right - 90, box.MidY + 24, Style.Hero, SKColors.White, Align.Centre, stroke: 8);
        pen.Text("WHO'S NEXT?", box.Left + 180, box.MidY, Style.Heading, pen.Ink, max: box.Width / 2 - 400);
    }
}
