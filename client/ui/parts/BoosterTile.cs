/*
 * Draws a square booster tile, enabled only while some are owned, whose pin shrinks and whose
 * count moves to the upper right once a name is set.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A booster for the next match, with how many are owned.</summary>
public sealed class BoosterTile : Pressable
{
    private string pin, label = "";
    private int count;
    private bool isChosen;

    public BoosterTile(SceneObject? parent, string pin, int count, Action? clicked = null) : base(parent, pin, Role.Plain)
    {
        (this.pin, this.count) = (pin, count);
        // The field was set directly, past the Count setter, so its rule is repeated here: with
        // none owned the tile is disabled.
        IsEnabled = count > 0;
        if (clicked is not null) Clicked += clicked;
    }

    public string Pin { get => pin; set => Show(ref pin, value); }
    public int Count { get => count; set { Show(ref count, value); IsEnabled = value > 0; } }

    /// <summary>Its name, below the pin.</summary>
    public string Text { get => label; set => Show(ref label, value); }

    public bool IsChosen { get => isChosen; set => Show(ref isChosen, value); }

    protected override ButtonStyle Slab => Theme.Current.Buttons.Tile;
    protected override object? Appearance => (pin, label, count, isChosen, State);
    protected override Vector2 Measure(float width) => new(128);

    protected override void Paint(Pen pen, SKRect box)
    {
        // Drawn first, so the mark lies beneath what the base paints.
        if (isChosen) pen.Chosen(box, Slab.Radius);
        base.Paint(pen, box);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        var rows = label.Length == 0 ? [] : RewardTile.RowsOf(label, face);
        // Each row of the name takes 24 units. A face 100 high with one row leaves 76: the pin is
        // centred 38 below the top at size 76 * 0.76, about 58. Without a name it gets 68.
        var room = face.Height - 24 * rows.Length;
        pen.Pin(pin, face.MidX, face.Top + room / 2, room * (rows.Length == 0 ? 0.68f : 0.76f), tone: State == ButtonState.Disabled ? tone : null);
        RewardTile.WriteName(pen, face, rows, tone.On, 0);
    }

    /// <summary>Never over its name.</summary>
    protected override void PaintMarks(Pen pen, SKRect box) => pen.Count(box.Right - 10, label.Length > 0 ? box.Top + 14 : box.Bottom - 14, count.ToString());
}
