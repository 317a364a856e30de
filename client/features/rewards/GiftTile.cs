using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The way to the daily gifts. It shows the one that comes next, and tells its day.</summary>
public sealed class GiftTile(SceneObject? parent, string label, Action clicked) : Tile(parent, "gift", label, clicked)
{
    private RewardLook? gift;

    /// <summary>None: a parcel.</summary>
    public RewardLook? Gift
    {
        get => gift;
        set => Show(ref gift, value);
    }

    protected override object? Appearance => (base.Appearance, gift);

    protected override void PaintPicture(Pen pen, float x, float y, float size, Tone? tone)
    {
        if (gift == null) base.PaintPicture(pen, x, y, size, tone);
        else gift.Paint(pen, SKRect.Create(x - size * 0.6f, y - size * 0.5f, size * 1.2f, size));
    }

    protected override void PaintMarks(Pen pen, SKRect box)
    {
        if (gift != null) pen.Pin("gift", box.Right - 12, box.Bottom - 86, 46);
        base.PaintMarks(pen, box);
    }
}
