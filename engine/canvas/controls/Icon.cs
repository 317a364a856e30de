/*
 * Paints one named pin in the middle of its box, with an optional shadow and tone; what the
 * picture depends on is gathered in Appearance, and the setters pass their changes through Show.
 */
using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>An enamel pin by its name.</summary>
public sealed class Icon : PaintedWidget
{
    private string pin;
    private Role? role;
    private bool shadow;

    public Icon(SceneObject? parent, string pin, float size = 64) : base(parent, pin)
    {
        this.pin = pin;
        OwnSize = new Vector2(size);
    }

    public string Pin { get => pin; set => Show(ref pin, value); }

    /// <summary>All in the shades of one tone.</summary>
    public Role? Role { get => role; set => Show(ref role, value); }

    public bool Shadow { get => shadow; set => Show(ref shadow, value); }

    protected override float Margin => 12;
    protected override object? Appearance => (pin, role, shadow);

    protected override void Paint(Pen pen, SKRect box)
    {
        // The shorter side sets the size, so a box of 100 by 64 gets a pin of 64. An empty name
        // paints nothing.
        if (pin.Length > 0) pen.Pin(pin, box.MidX, box.MidY, Math.Min(box.Width, box.Height), shadow, role is { } own ? pen.Theme[own] : null);
    }
}
