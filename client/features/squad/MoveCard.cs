/*
 * Draws a touchable tile with a pin, a play sign, a title, a name in capitals and a description.
 * Show stores the texts and asks for a repaint, and PaintFace draws from those fields, so new
 * content has to go through Show.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Something that only he can do. A touch lets him show it.</summary>
public sealed class MoveCard : Pressable
{
    private string pin = "", title = "", called = "", tells = "";

    public MoveCard(SceneObject parent, Action shown) : base(parent, "move", Role.Secondary) => Clicked += shown;

    public override string Caption => called;
    protected override ButtonStyle Slab => Theme.Current.Buttons.Tile;
    /// <summary>
    /// Bundles what the face is drawn from; a new field that PaintFace reads belongs in here too.
    /// </summary>
    protected override object? Appearance => (pin, title, called, tells, Role, State);

    /// <param name="sign">Nothing where something else stands in its place.</param>
    public void Show(string sign, string what, string name, string words, Role rarity)
    {
        (pin, title, called, tells, Role) = (sign, what, name.ToUpperInvariant(), words, rarity);
        Repaint();
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        pen.Mown(face, Slab.Radius, tone, 0.3f);
        if (pin.Length > 0) pen.Pin(pin, face.Left + 68, face.Top + 66, 100);
        pen.Plate(Pen.Box(face.Left + 86, face.Top + 84, 48, 48), 24, pen.Ink);
        pen.Pin("play", face.Left + 111, face.Top + 108, 28);
        // Title and name start right of the play plate, the description runs below it: a face 400
        // wide gives them 240 and 364.
        float left = face.Left + 146, width = face.Right - 14 - left, whole = face.Width - 36;
        pen.Text(title, left, face.Top + 30, Style.Tag, SKColors.White, max: width, size: 22, stroke: 4);
        pen.Text(TextBlock.Lay(called, Style.Label, 0, width, 76, wrap: true), left, face.Top + 48, Align.Left, width, SKColors.White, stroke: 5);
        pen.Text(TextBlock.Lay(tells, Style.Note, 22, whole, 88, wrap: true), face.Left + 18, face.Top + 136, Align.Left, whole, tone.On);
    }
}
