/*
 * Writes the bowler's figures and, below them, the balls of the over as six chips. ShowBowler and
 * CheckReqDeliveries set the two rows independently; PaintPanel reads both.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The bowler with the balls of the over.</summary>
public sealed class BowlerPanel(SceneObject? parent, bool fromLeft, bool isOwn) : SidePanel(parent, "bowler", 400, fromLeft, isOwn)
{
    private (string Name, string Figure, string Overs) line = ("", "", "");
    private string balls = "";

    public void ShowBowler(string name, string figure, string overs) => Show(ref line, (name, figure, overs));

    /// <summary>The balls of this over: runs, 4, 6, W, WD, NB. The latest six are shown.</summary>
    public void CheckReqDeliveries(params ReadOnlySpan<string> over)
    {
        var last = over.Length > 6 ? over[^6..] : over;
        // Kept as one string, which compares by content where an array wouldn't. PaintPanel splits
        // it at spaces, so a ball's sign must not contain one.
        Show(ref balls, string.Join(' ', last.ToArray()));
    }

    protected override object? Appearance => (line, balls, FromLeft, IsOwn);

    protected override void PaintPanel(Pen pen, SKRect box)
    {
        var x = box.Left + (FromLeft ? pen.Theme.Canvas.Side : 28);
        var y = box.Top + 34;
        pen.Pin("ball", x + 14, y, 40);
        var wide = pen.Text(line.Figure, x + 246, y, Style.Label, SKColors.White, Align.Right);
        pen.Text(line.Name, x + 42, y, Style.Label, SKColors.White, size: 28, max: 194 - wide);
        pen.Text($"({line.Overs})", x + 254, y, Style.Strong, Quiet(pen), max: 80);
        var chips = balls.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // Six places are drawn in any case: after two balls, the other four get null.
        for (var i = 0; i < 6; i++) pen.BallChip(x + 20 + i * 54, box.Top + 84, i < chips.Length ? chips[i] : null);
    }
}
