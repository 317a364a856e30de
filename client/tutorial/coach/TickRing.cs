/*
 * Paints a circle that is dark while it waits and green once it is full, with a check mark as a
 * child on top. The mark moves by tweens, and isFull, which picks the colours, follows when it has
 * landed.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A ring that waits for its tick.</summary>
public sealed class TickRing : PaintedWidget
{
    private readonly Icon tick;
    private bool isFull;

    public TickRing(SceneObject? parent) : base(parent, "tick ring")
    {
        tick = new Icon(this, "check", 56) { Place = Place.Centre() };
        tick.SetActive(false);
    }

    public bool IsFull { get => isFull; private set => Show(ref isFull, value); }
    protected override object? Appearance => isFull;

    public void Empty()
    {
        // A jump still under way would go on changing the mark, so it is stopped before the ring
        // is emptied.
        tick.CancelTweens();
        tick.SetActive(false);
        IsFull = false;
    }

    /// <param name="atOnce">Without its jump: it was learnt another day.</param>
    public void ShowTickWithEffect(bool atOnce = false)
    {
        // A full ring keeps its tick as it is, so a strip shown again does not replay old lessons.
        if (IsFull) return;
        tick.SetActive(true);
        (tick.Scale, tick.Opacity) = (atOnce ? 1 : 5, atOnce ? 1 : 0);
        if (atOnce) IsFull = true;
        else
        {
            tick.FadeTo(1, 0.4f).InRealTime();
            // The ring turns green only when the tick has shrunk from five times its size onto it.
            tick.ScaleTo(1, 0.4f).With(Eases.SineIn).InRealTime().Then(() => IsFull = true);
        }
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        // Leaves room for the outline: in a box 72 wide the radius is 31.
        var radius = box.Width / 2 - 5;
        var tone = pen.Theme[isFull ? Role.Leaf : Role.Ink];
        using (var paint = Pen.Fill(isFull ? tone.Base : tone.Deep)) pen.Canvas.DrawCircle(box.MidX, box.MidY, radius, paint);
        using (var paint = Pen.Line(isFull ? tone.Light : SKColors.White.WithAlpha(150), 5)) pen.Canvas.DrawCircle(box.MidX, box.MidY, radius, paint);
    }
}
