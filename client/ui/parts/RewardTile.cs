/*
 * Paints a pin over an optional amount, on a plain well or, with a rarity, on a mown ground in its
 * colour. Paint first splits the amount into rows, then gives the pin the height that they leave,
 * and writes them last. The two static helpers take the box and the text as arguments, so they
 * need no tile.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A reward or a content: pin above, amount below. Flat, because it is only shown.</summary>
public sealed class RewardTile : PaintedWidget
{
    private string pin, amount;
    private Role? rarity;

    public RewardTile(SceneObject? parent, string pin, string amount = "", Role? rarity = null) : base(parent, pin)
    {
        (this.pin, this.amount, this.rarity) = (pin, amount, rarity);
        OwnSize = new Vector2(Theme.Current.Canvas.Module);
    }

    public string Pin { get => pin; set => Show(ref pin, value); }
    public string Amount { get => amount; set => Show(ref amount, value); }
    public Role? Rarity { get => rarity; set => Show(ref rarity, value); }

    public override string Caption => amount;
    protected override float Margin => 6;
    protected override object? Appearance => (pin, amount, rarity);

    protected override void Paint(Pen pen, SKRect box)
    {
        if (rarity is not { } role) pen.Panel(box, PanelKind.Well);
        else pen.Mown(box, pen.Theme.Radius.M, pen.Theme[role], 0.45f, 14);
        // The split is at the first space only, so a long name without a space stays in one row
        // and an empty amount still gives one row. That is why the next line asks for the length
        // of the amount and not for the number of rows.
        var rows = RowsOf(amount, box);
        var height = amount.Length == 0 ? box.Height : box.Height - 10 - 24 * rows.Length;
        pen.Pin(pin, box.MidX, box.Top + height / 2 + 3, Math.Min(box.Width, height) * (amount.Length == 0 ? 0.74f : 0.86f));
        if (amount.Length == 0) return;
        WriteName(pen, box, rows, rarity is null ? pen.Ink : SKColors.White, rarity is null ? 0 : 4);
    }

    /// <summary>A name that is too long for a line has two.</summary>
    public static string[] RowsOf(string name, SKRect box) => TextBlock.Lay(name, Style.Tag).Width > box.Width - 12 ? name.Split(' ', 2) : [name];

    /// <summary>Along the lower edge of a tile.</summary>
    public static void WriteName(Pen pen, SKRect box, string[] rows, SKColor colour, float stroke)
    {
        // Counted from the bottom: the last row is 22 above the edge, the first of two 46.
        for (var i = 0; i < rows.Length; i++)
            pen.Text(rows[i], box.MidX, box.Bottom - 22 - 24 * (rows.Length - 1 - i), Style.Tag, colour, Align.Centre, box.Width - 12, stroke: stroke);
    }
}
