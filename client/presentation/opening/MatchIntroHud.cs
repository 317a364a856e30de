using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Tells who a legend is: his name and level on the colour of his rarity, and whether he bats or bowls, or what he does best.</summary>
public sealed class MatchIntroHud : PaintedWidget
{
    private string name = "";
    private int level;
    private string pin = "";
    private Role rarity;

    public MatchIntroHud(SceneObject? parent) : base(parent, "legend") => Pivot = new Vector2(0.5f, 1);

    public override string Caption => name;
    protected override float Margin => 8;
    protected override object? Appearance => (name, level, pin, rarity);
    protected override Vector2 Measure(float width) => new(232, 64);

    /// <param name="tellsClass">There is time to look at it closely.</param>
    public void UpdateIntroHud(CharacterFixedData legend, int level, bool tellsClass = false)
    {
        (name, this.level, pin) = (legend.mCharacterName.ToUpperInvariant(), level, legend.isbatsman ? "bat" : "ball");
        if (tellsClass && BowlingMeter.PinOfClass(legend) is { Length: > 0 } best) pin = best;
        rarity = legend.characterRarity switch { CharacterRarity.epic => Role.Epic, CharacterRarity.rare => Role.Rare, _ => Role.Common };
        Repaint();
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        var tone = pen.Theme[rarity];
        pen.Plate(box, 18, pen.Ink);
        var face = Pen.Grow(box, -4);
        using (var ground = Pen.Face(face, tone)) pen.Canvas.DrawRoundRect(face, 15, 15, ground);
        pen.Level(face.Left + 26, face.MidY, 60, level, rarity);
        pen.Text(name, face.MidX + 4, face.MidY - 1, Style.Tag, tone.On, Align.Centre, face.Width - 108);
        pen.Pin(pin, face.Right - 26, face.MidY, 44);
    }
}
