using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>One of the six places for taunts or emojis that go into a match.</summary>
public sealed class SlotController : Pressable
{
    private readonly int mMyIndex;
    private string picture = "";
    private bool mIsSlotActive, isWaiting;

    public SlotController(SceneObject? parent, int index, Action<int> clicked) : base(parent, $"slot {index + 1}", Role.Plain)
    {
        this.mMyIndex = index;
        Clicked += () => clicked(index);
    }

    protected override ButtonStyle Slab => Theme.Current.Buttons.Tile;
    protected override float Margin => 46;
    protected override object? Appearance => (mMyIndex, picture, mIsSlotActive, isWaiting, State);
    protected override System.Numerics.Vector2 Measure(float width) => new(124);

    /// <param name="item">Its picture; empty for a free slot.</param>
    /// <param name="active">Whether the player owns so many that he can fill it.</param>
    /// <param name="waiting">Something is about to be put into one of them.</param>
    public void Show(string item, bool active, bool waiting)
    {
        IsEnabled = active;
        Show(ref mIsSlotActive, active);
        Show(ref picture, item);
        if (waiting == isWaiting) return;
        Show(ref isWaiting, waiting);
        this.CancelTweens();
        Scale = 1;
        if (waiting && active) this.Tween(1.1f, t => Scale = 1 + 0.06f * MathF.Sin(t * MathF.Tau)).After(mMyIndex * 0.08f).Repeat();
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        if (isWaiting && mIsSlotActive) pen.Chosen(box, Slab.Radius);
        if (picture.Length > 0)
        {
            base.Paint(pen, box);
            return;
        }
        pen.Panel(box, PanelKind.Well);
        pen.Stitch(box, pen.Theme.Radius.M, pen.Theme[Role.Paper].Deep.WithAlpha((byte)(mIsSlotActive ? 255 : 110)));
        if (mIsSlotActive) pen.Text($"{mMyIndex + 1}", box.MidX, box.MidY, Style.Title, pen.Theme.Quiet.OnLight, Align.Centre);
        // One more of its kind, and it can be filled.
        else pen.Text("+", box.MidX, box.MidY, Style.Title, pen.Theme.Quiet.OnLight.WithAlpha(130), Align.Centre);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone) => pen.Figure(picture, face.MidX, face.Bottom - 10, face.Height - 18);
}
