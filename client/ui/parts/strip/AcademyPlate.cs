/*
 * Paints a plate of fixed length with a pin, the level and a bar that fills with the points.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Academy level with the way to the next one; below zero there is none.</summary>
public sealed class AcademyPlate(SceneObject? parent, int level = 1, int points = 0, int next = 1) : StripPlate(parent, "academy")
{
    public int Level { get => level; set => Show(ref level, value); }
    public int Points { get => points; set => Show(ref points, value); }
    public int Next { get => next; set => Show(ref next, value); }

    protected override object? Appearance => (level, points, next);
    protected override float Length => 270;

    protected override void PaintPlate(Pen pen, SKRect plate)
    {
        pen.Pin("academy", plate.Left + 28, plate.MidY - 4, 92);
        pen.Count(plate.Left + 50, plate.Bottom - 8, level.ToString());
        // 30 points of 120 fill a quarter and read "30/120". A negative next gives a full bar with
        // "MAX"; at zero the divisor is held at 1, so nothing is divided by zero.
        pen.Bar(Pen.Box(plate.Left + 84, plate.MidY - 19, plate.Width - 102, 38), next < 0 ? 1 : points / (float)Math.Max(1, next),
            Role.Own, next < 0 ? "MAX" : $"{points}/{next}");
    }
}
