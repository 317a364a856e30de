using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>
/// Text. Without a width it is as wide as its words; with one it shrinks to fit, or breaks into lines when it may wrap.
/// It shows pins as {coin} and the tags b, size, color, sprite and link.
/// </summary>
public class Label : PaintedWidget
{
    private string text = "";
    private Style style = Style.Label;
    private Colour colour = Colour.Ink;
    private Align align = Align.Centre;
    private SKColor? own;
    private Role? face;
    private float textSize, outline, drop;
    private bool wrap, fromTop;
    private string[]? sprites;
    private (int Link, SKColor Colour)[] linkColours = [];
    private Action<string>? linkClicked;
    private TextBlock? block;
    private Vector2 laidFor = new(-1);

    public Label(SceneObject? parent, string text = "", Style style = Style.Label, Colour colour = Colour.Ink) : base(parent)
    {
        (this.text, this.style, this.colour) = (text, style, colour);
    }

    public string Text { get => text; set => Change(ref text, value ?? ""); }
    public Style Style { get => style; set => Change(ref style, value); }
    public Colour Colour { get => colour; set => Change(ref colour, value); }

    /// <summary>A colour that data give, such as a tour's; null: the style's own.</summary>
    public SKColor? OwnColour { get => own; set => Change(ref own, value); }

    /// <summary>Text lit from above in a tone, for big words.</summary>
    public Role? Face { get => face; set => Change(ref face, value); }

    public Align Align { get => align; set => Change(ref align, value); }

    /// <summary>Begins at the upper edge; else the text stands in the middle of its height.</summary>
    public bool FromTop { get => fromTop; set => Change(ref fromTop, value); }

    public bool Wrap { get => wrap; set => Change(ref wrap, value); }

    /// <summary>A size between two styles, where a part needs one; 0: that of the style.</summary>
    public float TextSize { get => textSize; set => Change(ref textSize, value); }

    /// <summary>The ink line around the letters that text over the 3D world needs: 5 to 7.</summary>
    public float Outline { get => outline; set => Change(ref outline, value); }

    /// <summary>How far the line falls below the letters.</summary>
    public float Drop { get => drop; set => Change(ref drop, value); }

    /// <summary>The pins that &lt;sprite=N&gt; counts.</summary>
    public string[]? Sprites { get => sprites; set => Change(ref sprites, value); }

    /// <summary>Called with the value of the link that was clicked.</summary>
    public event Action<string>? LinkClicked { add { linkClicked += value; CatchesPointer = true; } remove => linkClicked -= value; }

    public override string Caption => TextBlock.Plain(text);

    /// <summary>Paints one link in a colour of its own; null: in that of all links.</summary>
    public void SetLinkColour(int link, SKColor? colour)
    {
        (int, SKColor)[] now = [.. linkColours.Where(each => each.Link != link)];
        Show(ref linkColours, colour is { } own ? [.. now, (link, own)] : now);
    }

    /// <summary>The number of the link at a point of the canvas, or -1.</summary>
    public int LinkAt(Vector2 canvasPoint)
    {
        var laid = Lay(Width, Height);
        var point = FromCanvas(canvasPoint);
        return laid.LinkAt(new Vector2(point.X - Box.Min.X, Box.Max.Y - point.Y - Top(laid, Height)), align, Width);
    }

    protected override float Margin => outline + drop + 14;
    protected override object? Appearance =>
        linkColours.Length > 0 ? null : (text, style, colour, own, face, align, (textSize, outline, drop, wrap, fromTop, sprites));
    protected internal override bool WantsPress => base.WantsPress || linkClicked is not null;

    protected internal override void PointerReleased(Pointer pointer, bool clicked)
    {
        base.PointerReleased(pointer, clicked);
        if (clicked && linkClicked is not null && LinkAt(pointer.Position) is var link and >= 0) linkClicked(Lay(Width, Height).Links[link]);
    }

    protected override Vector2 Measure(float width)
    {
        var laid = TextBlock.Lay(text, style, textSize, width, 0, wrap, sprites);
        return new Vector2(MathF.Ceiling(laid.Width), MathF.Ceiling(laid.Height));
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        if (text.Length == 0) return;
        var laid = Lay(box.Width, box.Height);
        pen.Text(laid, 0, Top(laid, box.Height), align, box.Width, own ?? pen.Theme[colour], stroke: outline, drop: drop,
            face: face is { } role ? pen.Theme[role] : null,
            linkColour: link => Array.Find(linkColours, each => each.Link == link) is { Colour.Alpha: > 0 } own ? own.Colour
            : colour is Colour.Ink or Colour.Quiet ? pen.Theme[Role.Sky].Base
            : pen.Theme[Role.Sun].Light);
    }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        block = null;
        Show(ref field, value);
    }

    private TextBlock Lay(float width, float height)
    {
        if (block is not null && laidFor == new Vector2(width, height)) return block;
        laidFor = new Vector2(width, height);
        return block = TextBlock.Lay(text, style, textSize, width, height, wrap, sprites);
    }

    private float Top(TextBlock laid, float height) => fromTop ? 0 : (height - laid.Height) / 2;
}
