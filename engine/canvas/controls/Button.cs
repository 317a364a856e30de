using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>A button with words and pins on it. The one next thing to do on a screen is <see cref="Role.Primary"/> and has a seam.</summary>
public sealed class Button : Pressable
{
    private string text, note = "";
    private Style style = Theme.Current.Buttons.Action.Text;
    private bool? seam;

    public Button(SceneObject? parent, string text, Action? clicked = null, Role role = Role.Secondary) : base(parent, text, role)
    {
        this.text = text;
        if (clicked is not null) Clicked += clicked;
    }

    public string Text { get => text; set => Show(ref text, value); }

    /// <summary>A small second line.</summary>
    public string Note { get => note; set => Show(ref note, value); }

    public Style Style { get => style; set => Show(ref style, value); }

    /// <summary>The stitches on the face; a primary button has them unless told otherwise.</summary>
    public bool Seam { get => seam ?? Role == Role.Primary; set => Show(ref seam, value); }

    public override string Caption => TextBlock.Plain(text);
    protected override object? Appearance => (text, note, style, Seam, Role, State);

    protected override Vector2 Measure(float width) => new(Theme.Current.Buttons.Action.Width, Theme.Current.Buttons.Action.Height);

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        if (Seam) pen.Stitch(face, Math.Min(Slab.Radius, (face.Height + Slab.Depth) * 0.36f), tone.Deep, face.Height < 80 ? 9 : 13);
        var (middle, high) = (face.MidY, face.Height);
        var room = face.Width - MathF.Min(48, face.Width * 0.16f);
        if (note.Length > 0)
        {
            var isLow = high < 90;
            pen.Text(note, face.MidX, face.Bottom - (isLow ? 20 : Seam ? 38 : 31), Style.Strong, tone.On, Align.Centre, room, isLow ? pen.Theme.Smallest : 0);
            high -= isLow ? 26 : 34;
            middle = face.Top + high / 2 + 1;
        }
        // Letters never grow out of a low button.
        var size = MathF.Min(pen.Theme[style].Size, high * 0.62f);
        pen.Text(text, face.MidX, middle, style, tone.On, Align.Centre, room, size);
    }
}
