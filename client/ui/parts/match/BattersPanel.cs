/*
 * Writes two batters into a side panel, one below the other, with the bat beside the striker.
 * ShowBatter and Striker store the values, and PaintPanel lays them out from the side the panel
 * grows from.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The batters, on a panel that grows out of a side of the screen.</summary>
public sealed class BattersPanel(SceneObject? parent, bool fromLeft, bool isOwn) : SidePanel(parent, "batters", 380, fromLeft, isOwn)
{
    private (string Name, string Runs, string Balls) first, second;
    private int striker;

    public void ShowBatter(int line, string name, string runs, string balls)
    {
        if (line == 0) Show(ref first, (name, runs, balls));
        else Show(ref second, (name, runs, balls));
    }

    /// <summary>Whose line carries the bat.</summary>
    public int Striker { get => striker; set => Show(ref striker, value); }

    protected override object? Appearance => (first, second, striker, FromLeft, IsOwn);

    protected override void PaintPanel(Pen pen, SKRect box)
    {
        var x = box.Left + (FromLeft ? pen.Theme.Canvas.Side : 24);
        for (var i = 0; i < 2; i++)
        {
            var (name, runs, balls) = i == 0 ? first : second;
            // Until ShowBatter has been called for a line, its name is null, and the line stays
            // empty.
            if (string.IsNullOrEmpty(name)) continue;
            var y = box.Top + 34 + i * 50;
            if (i == striker) pen.Pin("bat", x + 14, y, 40);
            // Runs first: their width is taken from the name's 196, so runs 40 wide leave it 156.
            var wide = pen.Text(runs, x + 248, y, Style.Label, SKColors.White, Align.Right);
            pen.Text(name, x + 42, y, Style.Label, SKColors.White, size: 28, max: 196 - wide);
            pen.Text($"({balls})", x + 256, y, Style.Strong, Quiet(pen), max: 66);
        }
    }
}
