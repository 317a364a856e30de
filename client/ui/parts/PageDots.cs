/*
 * Draws a row of dots, one for each page, in which the shown page is larger and has another
 * colour.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Which of some pages one looks at.</summary>
public sealed class PageDots(SceneObject? parent) : PaintedWidget(parent, "page")
{
    private const float Apart = 42, Large = 13, Small = 8;

    private int shown, count;

    public override string Caption => $"{shown + 1}/{count}";
    protected override object? Appearance => (shown, count);
    protected override Vector2 Measure(float width) => new(count * Apart, 2 * Large);

    /// <summary>
    /// Pages count from 0 and the caption from 1: Show(0, 3) reads 1/3.
    /// </summary>
    public void Show(int page, int pages)
    {
        Show(ref shown, page);
        Show(ref count, pages);
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        for (var i = 0; i < count; i++)
        {
            var radius = i == shown ? Large : Small;
            // Centred in a cell 42 wide, so three dots lie at 21, 63 and 105 whichever is large.
            pen.Plate(Pen.Box(box.Left + (i + 0.5f) * Apart - radius, box.MidY - radius, 2 * radius, 2 * radius), radius,
                i == shown ? pen.Theme[Role.Own].Base : pen.Theme[Role.Paper].Deep);
        }
    }
}
