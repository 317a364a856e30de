/*
 * Shows the class of a legend as a pressable tile and hands that legend to the callback on a
 * click. The legend is set from outside through the property and may be null: then the face stays
 * empty and a click does nothing.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What kind of player a legend is: its sign, its name, and in three words what it means. A touch explains all kinds.</summary>
public sealed class ClassSign : Pressable
{
    private CharacterFixedData? legend;

    public ClassSign(SceneObject? parent, Action<CharacterFixedData> clicked) : base(parent, "class", Role.Plain) => Clicked += () =>
    {
        if (legend != null) clicked(legend);
    };

    public CharacterFixedData? Legend { get => legend; set => Show(ref legend, value); }

    protected override ButtonStyle Slab => Theme.Current.Buttons.Tile;
    protected override object? Appearance => (legend, State);
    protected override Vector2 Measure(float width) => new(360, 92);

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        if (legend is not { } shown) return;
        pen.Figure(shown.classImage, face.Left + 50, face.Bottom - 6, face.Height - 12);
        // The first 100 are kept for the figure and 12 stay free on the right, so a face 360 wide
        // leaves 248 for the text.
        var (left, width) = (face.Left + 100, face.Width - 112);
        pen.Text(shown.class_.ToUpperInvariant(), left, face.MidY - 15, Style.Tag, pen.Ink, max: width);
        pen.Text(shown.ClassShortDescription, left, face.MidY + 17, Style.Note, pen.Theme.Quiet.OnLight, max: width);
    }
}
