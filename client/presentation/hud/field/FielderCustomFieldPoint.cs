/*
 * Paints one point of the ground as a translucent disc with a ring, fainter and with a lock on it
 * while it is blocked. The window sets IsLocked whenever it reads the blocked points anew.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A point of the ground where a fielder may stand.</summary>
public sealed class FielderCustomFieldPoint(SceneObject parent) : PaintedWidget(parent, "field point")
{
    private bool isLocked;

    /// <summary>A lock that opens jumps off.</summary>
    public bool IsLocked
    {
        get => isLocked;
        set
        {
            // The old value must be tested before Show overwrites it. Setting false on an open
            // point does nothing here, so repeated updates do not make it jump.
            if (isLocked && !value) Punch(1.6f, 0.3f);
            Show(ref isLocked, value);
        }
    }

    protected override object? Appearance => isLocked;
    protected override float Margin => 8;
    /// <summary>
    /// Half of 64 is 32, which holds the ring: radius 26 and half its line, 28.5 together.
    /// </summary>
    protected override Vector2 Measure(float width) => new(64);

    protected override void Paint(Pen pen, SKRect box)
    {
        using (var ground = Pen.Fill(SKColors.White.WithAlpha(isLocked ? (byte)40 : (byte)90))) pen.Canvas.DrawCircle(box.MidX, box.MidY, 26, ground);
        using (var line = Pen.Line(SKColors.White.WithAlpha(isLocked ? (byte)90 : (byte)220), 5)) pen.Canvas.DrawCircle(box.MidX, box.MidY, 26, line);
        if (isLocked) pen.Pin("lock", box.MidX, box.MidY, 52);
    }
}
