/*
 * Paints four fielding skills as bars whose values come from the academy's level, not from any
 * single player. The owner sets the level and the chosen mark, both of which are part of the
 * appearance, and gets a call on each click.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Lies beside the bowlers and tells in short what the fielders can, all of whom the academy teaches. A touch brings the rest.</summary>
public sealed class FieldersCard : Pressable
{
    /// <summary>
    /// The kind finds both the value and the pin, the text is only the label. The number of entries
    /// also sets the height of a row.
    /// </summary>
    private static readonly (AcademyV2RewardType Kind, string Name)[] Skills =
        [(AcademyV2RewardType.Catch_Attribute, "CATCHES"), (AcademyV2RewardType.Misfield_Attribute, "SAFE HANDS"),
            (AcademyV2RewardType.ThrowAccuracy_Attribute, "THROWS"), (AcademyV2RewardType.ThrowPower_Attribute, "AGILITY")];

    private int level;
    private bool isChosen;

    public FieldersCard(SceneObject parent, Action clicked) : base(parent, "fielders", Role.Own) => Clicked += clicked;

    /// <summary>The academy's own.</summary>
    public int Level { set => Show(ref level, value); }

    /// <summary>All of it is seen now.</summary>
    public bool IsChosen { set => Show(ref isChosen, value); }

    protected override ButtonStyle Slab => Theme.Current.Buttons.Tile with { Radius = Theme.Current.Radius.L };
    protected override object? Appearance => (level, isChosen, State);
    protected override Vector2 Measure(float width) => new(SquadManager.CardWidth, SquadManager.CardHeight);

    protected override void Paint(Pen pen, SKRect box)
    {
        // Painted before the base, so that the mark lies beneath the tile.
        if (isChosen) pen.Chosen(box, Slab.Radius);
        base.Paint(pen, box);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        // Leaves 10 above and 10 below; a face 420 high gives four rows of 100.
        var row = (face.Height - 20) / Skills.Length;
        for (var i = 0; i < Skills.Length; i++)
        {
            // A kind without a value at this level counts as 0 and shows an empty bar with 0%.
            var (top, value) = (face.Top + 10 + i * row, AcademyPerks.ValueOf(Skills[i].Kind, level) ?? 0);
            pen.Text(Skills[i].Name, face.Left + 72, top + 20, Style.Note, SKColors.White, Align.Left, face.Width - 84, pen.Theme.Smallest);
            pen.Bar(new SKRect(face.Left + 40, top + 34, face.Right - 14, top + 70), value / 100f, Role.Sun, $"{value}%");
            pen.Pin(AcademyPerks.PinOf(Skills[i].Kind), face.Left + 38, top + 44, 58);
        }
    }
}
