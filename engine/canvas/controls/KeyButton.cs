using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>A small square button with a sign or a pin.</summary>
public sealed class KeyButton : Pressable
{
    private string sign;

    public KeyButton(SceneObject? parent, string sign, Action? clicked = null, Role role = Role.Plain) : base(parent, sign, role)
    {
        this.sign = sign;
        if (clicked is not null) Clicked += clicked;
    }

    /// <summary>back, left, right, down, x, plus, minus, menu, i, a digit, or the name of a pin.</summary>
    public string Sign { get => sign; set => Show(ref sign, value); }

    protected override ButtonStyle Slab => Theme.Current.Buttons.Key;
    protected override object? Appearance => (sign, Role, State);
    protected override Vector2 Measure(float width) => new(Slab.Width, Slab.Height);

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        var side = Math.Min(face.Width, face.Height);
        if (!pen.Glyph(sign, face.MidX, face.MidY, side * 0.56f, tone.On)) pen.Pin(sign, face.MidX, face.MidY, side * 0.72f);
    }
}
