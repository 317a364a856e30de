using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// One of the six places for taunts or emojis that go into a match. Those that can be filled have nearly all the room; the others
/// are narrow, and say that there may be more.
/// </summary>
public sealed class SlotController : Pressable
{
    private const float High = 140, Narrow = 66, Widest = 196;

    private readonly int mMyIndex;
    private InventoryItem? mItemHolder;
    private bool mIsSlotActive, isChosen, isWaiting;

    public SlotController(SceneObject? parent, int index, Action<int> clicked) : base(parent, $"slot {index + 1}", Role.Plain)
    {
        this.mMyIndex = index;
        Clicked += () => clicked(index);
    }

    protected override ButtonStyle Slab => Theme.Current.Buttons.Tile;
    protected override float Margin => 46;
    protected override object? Appearance => (mMyIndex, mItemHolder?.Picture, mIsSlotActive, isChosen || isWaiting, State);

    /// <param name="item">Nothing for a free slot.</param>
    /// <param name="active">How many of the six the player owns enough to fill.</param>
    /// <param name="row">The room for all of them, without the gaps.</param>
    /// <param name="chosen">One looks at it.</param>
    /// <param name="waiting">Something is about to be put into one of them.</param>
    public void Show(InventoryItem? item, int active, float row, bool chosen, bool waiting)
    {
        IsEnabled = mMyIndex < active;
        Size = new Vector2(IsEnabled ? MathF.Min(Widest, (row - (ItemSlots.Count - active) * Narrow) / active) : Narrow, High);
        Show(ref mIsSlotActive, IsEnabled);
        Show(ref mItemHolder, item);
        Show(ref isChosen, chosen);
        if (waiting == isWaiting) return;
        Show(ref isWaiting, waiting);
        this.CancelTweens();
        Scale = 1;
        if (waiting && mIsSlotActive) this.Tween(1.1f, t => Scale = 1 + 0.06f * MathF.Sin(t * MathF.Tau)).After(mMyIndex * 0.08f).Repeat();
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        if (isChosen || isWaiting && mIsSlotActive) pen.Chosen(box, Slab.Radius);
        if (mItemHolder != null)
        {
            base.Paint(pen, box);
            return;
        }
        // What shines round it doesn't shine through.
        if (isChosen || isWaiting) pen.Plate(box, pen.Theme.Radius.M, pen.Theme[Role.Paper].Base);
        pen.Panel(box, PanelKind.Well);
        pen.Stitch(box, pen.Theme.Radius.M, pen.Theme[Role.Paper].Deep.WithAlpha((byte)(mIsSlotActive ? 255 : 110)));
        if (mIsSlotActive) pen.Text($"{mMyIndex + 1}", box.MidX, box.MidY, Style.Title, pen.Theme.Quiet.OnLight, Align.Centre);
        // One more of its kind, and it can be filled.
        else pen.Text("+", box.MidX, box.MidY, Style.Title, pen.Theme.Quiet.OnLight.WithAlpha(130), Align.Centre);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone) => ItemHolderPrefab.Paint(pen, mItemHolder!, Pen.Grow(face, -9));
}
