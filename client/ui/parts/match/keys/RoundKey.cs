/*
 * Paints a round button and decides which points belong to it. The setters hand new values to
 * Show; Paint lays a slab in the tone of the role, lets PaintFace put the sign on it and hangs the
 * label below as a flag. PlayKey inherits sign, label and lit state, but replaces the painting,
 * the measuring and the hit area.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A round key of the match; lit while its choice holds.</summary>
public class RoundKey : Pressable
{
    private string sign, label;
    private bool isLit;

    public RoundKey(SceneObject? parent, string sign, string label = "", Action? clicked = null, float radius = 62)
        : base(parent, label.Length > 0 ? label : sign, Role.Plain)
    {
        (this.sign, this.label) = (sign, label);
        OwnSize = new Vector2(radius * 2, radius * 2 + 10);
        if (clicked is not null) Clicked += clicked;
    }

    public string Sign { get => sign; set => Show(ref sign, value); }
    public string Text { get => label; set => Show(ref label, value); }
    /// <summary>
    /// The role follows the lit state, so setting this overwrites a role that was set from outside.
    /// </summary>
    public bool IsLit { get => isLit; set { Show(ref isLit, value); Role = value ? Role.Primary : Role.Plain; } }

    public override string Caption => label;
    protected override ButtonStyle Slab => new(Width, Height, 10, Width, Style.Tag);
    protected override object? Appearance => (sign, label, isLit, Role, State);
    protected override Vector2 Measure(float width) => OwnSize;
    /// <summary>
    /// A circle, not the box: with the default radius of 62 it reaches 70 from the middle.
    /// </summary>
    public override bool Covers(Vector2 point) => (FromCanvas(point) - Box.Middle).Length() <= Width / 2 + 8;

    protected override void Paint(Pen pen, SKRect box)
    {
        var look = pen.Theme.Buttons.Of(State);
        var tone = pen.Theme[look.Tone ?? Role];
        box.Offset(0, -look.Lift);
        var face = pen.Slab(box, box.Width / 2 + 3, tone, 10, look.Shadow, 10 * (1 - look.Edge));
        PaintFace(pen, face, tone);
        if (label.Length > 0) pen.Flag(face.MidX, face.Bottom - 6, label, isLit ? Role.Primary : Role.Plain);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        var radius = face.Width / 2;
        // A sign that can't be drawn as a glyph becomes a pin, raised by 8 when a label needs the
        // room below.
        if (!pen.Glyph(sign, face.MidX, face.MidY, radius * 0.84f, tone.On)) pen.Pin(sign, face.MidX, face.MidY - (label.Length == 0 ? 0 : 8), radius * 1.05f);
    }
}
