/*
 * Paints a row of key caps followed by a word, and a single cap for use on other widgets. Cap
 * names, and with them the widths, depend on the device in hand, so both widgets compare it with
 * the remembered one on each Draw and pass a change to Show. In a hint that can be held, pressing
 * stores the index of a cap, which Paint draws pressed and HeldCap reports.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Says which keys do something that has no button of its own.</summary>
public sealed class KeyHint : PaintedWidget
{
    private const float High = 64, Gap = 6, Side = 10, CapToWord = 12, End = 20;

    private readonly KeyCap[] caps;
    private readonly string word;
    private InHand inHand;
    private int? held;

    /// <summary>A mouse may hold them down as a finger does on the keyboard.</summary>
    public bool CanBeHeld { init => TakesInput = CatchesPointer = value; }

    /// <summary>The one that a mouse holds down now, counted from the left.</summary>
    public int? HeldCap => IsActive ? held : null;

    /// <summary>
    /// Input is off by default; CanBeHeld, being an init property, runs after this and can turn it
    /// on. At least one cap is needed, since Appearance reads the first.
    /// </summary>
    public KeyHint(SceneObject? parent, string word, params KeyCap[] caps) : base(parent, "hint " + word) =>
        (this.word, this.caps, TakesInput) = (word, caps, false);

    public override string Caption => word;
    protected override float Margin => 10;
    /// <summary>
    /// Paint never reads inHand, as each cap looks up its own name; it stands here because another
    /// device changes the picture.
    /// </summary>
    protected override object? Appearance => (word, inHand, caps.Length, caps[0], held);
    protected override bool WantsPress => CatchesPointer;

    protected override void PointerPressed(Pointer pointer)
    {
        // A gap belongs to the cap on its right, and whatever lies beyond the last cap to the
        // last. With two caps 46 wide, an x of 50 passes the first, becomes -2 and picks cap 1.
        var (x, cap) = (FromCanvas(pointer.Position).X - Box.Min.X - Side, 0);
        while (cap < caps.Length - 1 && x > caps[cap].Width) x -= caps[cap++].Width + Gap;
        Show(ref held, cap);
        base.PointerPressed(pointer);
    }

    protected override void PointerReleased(Pointer pointer, bool clicked)
    {
        Show(ref held, null);
        base.PointerReleased(pointer, clicked);
    }

    protected override void ActiveChanged()
    {
        base.ActiveChanged();
        // A hint hidden during a press may get no release, so the cap is let go here.
        Show(ref held, null);
    }

    protected override Vector2 Measure(float width) =>
        new(Side + caps.Sum(static cap => cap.Width + Gap) - Gap + CapToWord + TextBlock.Lay(word, Style.Tag).Width + End, High);

    protected override void Draw(Brush brush)
    {
        if (inHand != KeyCap.InHand) Show(ref inHand, KeyCap.InHand);
        base.Draw(brush);
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Plate(box, 18, pen.Ink.WithAlpha(120));
        var x = Side;
        for (var i = 0; i < caps.Length; i++)
        {
            caps[i].Paint(pen, x, box.MidY, i == held);
            x += caps[i].Width + Gap;
        }
        // Takes back the gap after the last cap, as Measure does: two caps of 46 leave x at 114,
        // and the word starts at 120.
        pen.Text(word, x - Gap + CapToWord, box.MidY, Style.Tag, SKColors.White);
    }
}

/// <summary>The cap alone, on something that says by itself what it does.</summary>
public sealed class CapTag : PaintedWidget
{
    private const float High = 50;

    private readonly KeyCap cap;
    private bool isPad;

    public CapTag(SceneObject? parent, KeyCap cap) : base(parent, "cap") => (this.cap, TakesInput) = (cap, false);

    protected override object? Appearance => (cap, isPad);
    protected override Vector2 Measure(float width) => new(cap.Width, High);

    protected override void Draw(Brush brush)
    {
        if (isPad != KeyCap.IsPad) Show(ref isPad, KeyCap.IsPad);
        base.Draw(brush);
    }

    protected override void Paint(Pen pen, SKRect box) => cap.Paint(pen, box.Left, box.MidY);
}
