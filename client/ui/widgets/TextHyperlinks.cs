using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Colours the links of a label as the pointer passes over them, presses them and has used them.</summary>
public sealed class TextHyperlinks : Component
{
    // Blue before, violet after: both of the game's own tones.
    private static SKColor hoveredColor => Theme.Current[Role.Own].Light;
    private static SKColor pressedColor => Theme.Current[Role.Own].Deep;
    private static SKColor usedColor => Theme.Current[Role.Violet].Deep;
    private static SKColor usedHoveredColor => Theme.Current[Role.Violet].Base;
    private static SKColor usedPressedColor => Theme.Current[Role.Ink].Base;

    private readonly HashSet<int> usedLinks = [];
    private int hoveredLinkIndex = -1, pressedLinkIndex = -1;

    public Label linkText => (Label)Object;

    /// <summary>With the number of the link, when it is pressed.</summary>
    public event Action<int>? LinkClicked;

    public int GetLinkIndex()
    {
        var canvases = Game.Service<Canvases>();
        return linkText.LinkAt(canvases.FromWindow(Game.Current.Host.Hover));
    }

    protected override void OnCreated()
    {
        linkText.CatchesPointer = true;
        linkText.Pressed += pointer =>
        {
            pressedLinkIndex = linkText.LinkAt(pointer.Position);
            if (pressedLinkIndex < 0) return;
            Paint(pressedLinkIndex);
            LinkClicked?.Invoke(pressedLinkIndex);
        };
        linkText.Released += pointer =>
        {
            var pressed = pressedLinkIndex;
            pressedLinkIndex = -1;
            if (pressed < 0) return;
            if (linkText.LinkAt(pointer.Position) == pressed) usedLinks.Add(pressed);
            Paint(pressed);
        };
    }

    protected override void OnLateUpdate()
    {
        var now = GetLinkIndex();
        if (now == hoveredLinkIndex) return;
        var before = hoveredLinkIndex;
        hoveredLinkIndex = now;
        if (before >= 0) Paint(before);
        if (now >= 0) Paint(now);
    }

    private void Paint(int link)
    {
        var (isOver, isPressed, isUsed) = (link == hoveredLinkIndex, link == pressedLinkIndex, usedLinks.Contains(link));
        linkText.SetLinkColour(link,
            isPressed ? isUsed ? usedPressedColor : pressedColor : isOver ? isUsed ? usedHoveredColor : hoveredColor : isUsed ? usedColor : null);
    }
}

/// <summary>Text that runs round the top of a circle. A long one is smaller, so that it never hangs down its sides.</summary>
public sealed class CurveText(SceneObject? parent, string text, Style style = Style.Label) : PaintedWidget(parent, "curved text")
{
    private const float MostOfCircle = 0.28f;

    private float radius = 2.5f, scaleFactor = 100;

    public string Text { get => text; set => Show(ref text, value); }
    public float Radius { get => radius; set => Show(ref radius, MathF.Max(value, 0.001f)); }
    public float circumference => 2 * MathF.PI * radius * scaleFactor;
    public override string Caption => text;
    protected override object? Appearance => (text, style, radius, scaleFactor);
    protected override System.Numerics.Vector2 Measure(float width) => new(circumference * 200 / 360, Theme.Current[style].Size * 1.3f);

    private float LetterSize => Theme.Current[style].Size * MathF.Min(1, circumference * MostOfCircle / MathF.Max(1, TextBlock.Lay(text, style).Width));

    /// <summary>The ends hang lower than the middle.</summary>
    protected override float Margin => 8 + radius * scaleFactor * (1 - MathF.Cos(MathF.PI * MostOfCircle));

    protected override void Paint(Pen pen, SKRect box)
    {
        var size = LetterSize;
        float around = radius * scaleFactor, baseline = box.MidY + size * 0.35f;
        var width = pen.Measure(text, style, size);
        for (var i = 0; i < text.Length; i++)
        {
            var x = (pen.Measure(text[..i], style, size) + pen.Measure(text[..(i + 1)], style, size) - width) / 2;
            pen.Canvas.Save();
            pen.Canvas.RotateDegrees(x / circumference * 360, box.MidX, baseline + around);
            pen.Text(text[i].ToString(), box.MidX, baseline - size * 0.35f, style, SKColors.White, Align.Centre, size: size, stroke: 4);
            pen.Canvas.Restore();
        }
    }
}
