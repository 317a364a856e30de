using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>
/// A widget whose look is drawn once by the pen and then only composed. It is drawn again after <see cref="Repaint"/>,
/// when its size changes, and when the window does.
/// </summary>
public abstract class PaintedWidget(SceneObject? parent, string name = "") : Widget(parent, name)
{
    private const float Soon = 1600, Coarse = 1.2f;

    private Picture? picture;
    private float steadyScale;
    private int steady;
    private bool stale;

    /// <summary>Room around the box for shadows and for what hangs over its edges.</summary>
    protected virtual float Margin => 40;

    /// <summary>Pixels of the picture for each pixel of the screen. What is soft needs fewer, and is drawn so much sooner.</summary>
    protected virtual float Detail => 1;

    /// <summary>Multiplies the colours of the finished picture; white leaves them.</summary>
    public SKColor Tint { get; set; } = SKColors.White;

    /// <summary>Draws the widget; the box is its own, from (0, 0), y down.</summary>
    protected abstract void Paint(Pen pen, SKRect box);

    /// <summary>
    /// All that the look depends on besides the size; widgets of one type with equal looks share their picture. Null: it is drawn for this one alone.
    /// </summary>
    protected virtual object? Appearance => null;

    /// <summary>Draws it where nobody looks, to find words for which it has no room; empty where all can be read.</summary>
    public string FindCutWords()
    {
        using var nowhere = new SKNoDrawCanvas(1, 1);
        var pen = new Pen(nowhere);
        Paint(pen, SKRect.Create(Actual.X, Actual.Y));
        return pen.CutWords;
    }

    /// <summary>To be called when something changed that <see cref="Paint"/> shows.</summary>
    public void Repaint() => stale = true;

    protected override void Resized() => stale = true;

    /// <summary>Sets a value that shows: draws and lays out anew if it changed.</summary>
    protected void Show<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        stale = true;
        LayoutChanged();
    }

    protected internal override void Draw(Brush brush)
    {
        var size = Actual;
        if (!brush.Sees(size.X, size.Y, Margin))
        {
            // Lists run past without a jerk: what they show next is ready by then.
            if (picture is not { IsAlive: true } && brush.Sees(size.X, size.Y, Soon) && brush.TakesOneAhead()) PaintNow(brush);
            return;
        }
        if (picture is not { IsAlive: true } || stale || Rescaled(brush)) PaintNow(brush);
        brush.Draw(picture!, Tint, Part);
    }

    /// <summary>The part of the picture that is shown; null is all of it.</summary>
    protected virtual SKRect? Part => null;

    /// <summary>Shows a part once more, moved to the side.</summary>
    private protected void DrawPart(Brush brush, SKRect part, float aside)
    {
        if (picture is { IsAlive: true } drawn) brush.Draw(drawn, Tint, part, aside);
    }

    protected override void OnBuried()
    {
        base.OnBuried();
        if (picture is { Key: null } own) Game.Service<PictureStore>().Made?.Free(own);
        picture = null;
    }

    private void PaintNow(Brush brush)
    {
        // A widget that just grows from nothing is drawn for the size that it will have.
        var scale = MathF.Max(brush.PixelsPerUnit, steady >= 3 ? brush.Scale : 0);
        if (steady >= 3 && brush.Scale < brush.PixelsPerUnit) scale = brush.Scale;
        scale *= Detail;
        var size = Actual;
        object? key = Appearance is { } look ? (GetType(), look, size, scale) : null;
        if (picture is { Key: null }) brush.Pictures.Free(picture);
        picture = (key is null ? null : brush.Pictures.Find(key)) ?? brush.Pictures.Paint(size.X, size.Y, Margin, scale, Paint, key);
        stale = false;
    }

    /// <summary>
    /// While a size is on its way the old picture is stretched; it is drawn anew when the size stays. What never rests, such as a button that
    /// breathes, is drawn anew once the window has outgrown its picture.
    /// </summary>
    private bool Rescaled(Brush brush)
    {
        var scale = brush.Scale;
        if (MathF.Abs(scale - steadyScale) > 0.001f) (steadyScale, steady) = (scale, 0);
        else if (steady < 4) steady++;
        if (steady < 3) return MathF.Min(scale, brush.PixelsPerUnit) * Detail > picture!.Scale * Coarse;
        return scale > 0.01f && MathF.Abs(scale * Detail / picture!.Scale - 1) > 0.004f;
    }
}
