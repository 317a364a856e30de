using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Gear, or anything of a rarity that is owned: the pin on its colour, and a word below, such as the time that it still lasts.</summary>
public sealed class GearTile : Pressable
{
    private string pin, text, picture = "";
    private Role rarity;
    private bool isChosen;

    public GearTile(SceneObject? parent, string pin, Role rarity, string text, Action? clicked = null) : base(parent, pin, Role.Plain)
    {
        (this.pin, this.rarity, this.text) = (pin, rarity, text);
        if (clicked is not null) Clicked += clicked;
    }

    public string Pin { get => pin; set => Show(ref pin, value); }

    /// <summary>The name of a picture that takes the pin's place.</summary>
    public string Picture { get => picture; set => Show(ref picture, value); }

    public string Text { get => text; set => Show(ref text, value); }
    public Role Rarity { get => rarity; set => Show(ref rarity, value); }
    public bool IsChosen { get => isChosen; set => Show(ref isChosen, value); }

    public override string Caption => text;
    protected override ButtonStyle Slab => Theme.Current.Buttons.Tile;
    protected override object? Appearance => (pin, picture, text, rarity, isChosen, State);
    protected override Vector2 Measure(float width) => new(Slab.Width, Slab.Height);

    protected override void Paint(Pen pen, SKRect box)
    {
        if (isChosen) pen.Chosen(box, Slab.Radius);
        base.Paint(pen, box);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        var window = new SKRect(face.Left + 10, face.Top + 10, face.Right - 10, face.Bottom - (text.Length > 0 ? 44 : 10));
        pen.Mown(window, pen.Theme.Radius.S, pen.Theme[rarity], 0.5f, 14);
        if (picture.Length > 0) pen.Figure(picture, window.MidX, window.Bottom - 2, window.Height - 4);
        else pen.Pin(pin, window.MidX, window.MidY, Math.Min(window.Width, window.Height) * 0.95f);
        if (text.Length > 0) pen.Text(text, face.MidX, face.Bottom - 23, Style.Tag, pen.Ink, Align.Centre, face.Width - 12);
    }
}
