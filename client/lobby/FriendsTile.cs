using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The way to friends. They bring the spins of the lucky wheel, which waits behind them.</summary>
public sealed class FriendsTile(SceneObject? parent, Action clicked) : Tile(parent, "friends", "FRIENDS", clicked)
{
    private int spins;

    public int Spins { get => spins; set => Show(ref spins, value); }

    protected override object? Appearance => (base.Appearance, spins);
    protected override float NewsDrop => spins > 0 ? 24 : base.NewsDrop;

    protected override void PaintMarks(Pen pen, SKRect box)
    {
        base.PaintMarks(pen, box);
        if (spins == 0) return;
        pen.Pin("wheel", box.Right - 10, box.Bottom - 72, 62);
        pen.Text(spins.ToString(), box.Right - 10, box.Bottom - 72, Style.Label, SKColors.White, Align.Centre, 50, stroke: 5);
    }
}
