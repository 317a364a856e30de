/*
 * Paints one gain as a pressable card of fixed size. The constructor settles look, kind and count
 * once, and the name goes to the base as caption; PaintFace then only lays these out, so the kind
 * and count don't follow later changes to the gain.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Anything that the player has got, as a card of the size of a legend's: its picture on the colour of its rarity, what it is, and how many.</summary>
public sealed class RewardCard : Pressable
{
    private static readonly ButtonStyle Body = Theme.Current.Buttons.Tile with { Radius = Theme.Current.Radius.L };

    /// <summary>
    /// The name is centred 68 above the bottom edge, so at 60 high it spans 38 to 98 and stays
    /// within the 104 beneath the picture.
    /// </summary>
    private const float NameHeight = 60;

    private readonly RewardLook look;
    private readonly string kind, count;

    public RewardCard(SceneObject? parent, Gain gain, Action? clicked = null) : base(parent, GainWords.NameOf(gain), Role.Paper)
    {
        (look, kind) = (RewardLook.Of(gain), GainWords.KindOf(gain));
        // One or none shows no number; from two on it reads "x2".
        count = gain.Count > 1 ? $"x{Numbers.Grouped(gain.Count)}" : "";
        if (clicked != null) Clicked += clicked;
    }

    public override string Caption => Name;
    protected override float Margin => 60;
    protected override ButtonStyle Slab => Body;
    protected override object? Appearance => (look, Name, kind, count, State);
    protected override System.Numerics.Vector2 Measure(float width) => new(232, 356);

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        var window = new SKRect(face.Left + 12, face.Top + 12, face.Right - 12, face.Bottom - 104);
        look.Paint(pen, window);
        var words = InStyle(Style.Label);
        // Label is laid out without the limit, so that its true height can be measured; a name
        // taller than 60 is laid out again as Tag, held to that height.
        if (words.Height > NameHeight) words = InStyle(Style.Tag);
        pen.Text(words, face.Left + 12, face.Bottom - 68 - words.Height / 2, Align.Centre, face.Width - 24, pen.Ink);
        pen.Text(kind, face.MidX, face.Bottom - 24, Style.Note, pen.Theme.Quiet.OnLight, Align.Centre, face.Width - 24);
        if (count.Length > 0) pen.Text(count, window.Right - 12, window.Bottom - 26, Style.Heading, SKColors.White, Align.Right, stroke: 7);

        TextBlock InStyle(Style style) => TextBlock.Lay(Name, style, 0, face.Width - 24, style == Style.Tag ? NameHeight : 0, wrap: true);
    }
}
