/*
 * Draws one legend as a card that can be pressed: his face on a ground in the colour of his
 * rarity, his name below, and a flag if something new waits for him. A click hands the legend to
 * the callback from the constructor; the card doesn't choose itself, its owner sets IsChosen,
 * which also makes it grow or shrink.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A legend's card: a touch lets him try things on.</summary>
public sealed class ChangeCharacterPrefab : Pressable
{
    private bool isChosen, isNew;

    public ChangeCharacterPrefab(SceneObject parent, CharacterFixedData legend, Action<CharacterFixedData> selected)
        : base(parent, $"dress {legend.mCharacterName}", Role.Plain)
    {
        Legend = legend;
        Clicked += () => selected(legend);
        Scale = 0.91f;
    }

    public CharacterFixedData Legend { get; }

    /// <summary>There is something new for him to wear.</summary>
    public bool hasNewItem { get => isNew; set => Show(ref isNew, value); }

    public bool IsChosen
    {
        get => isChosen;
        set
        {
            Show(ref isChosen, value);
            // A tween still running would pull against the new one when the choice changes
            // quickly.
            this.CancelTweens();
            this.ScaleTo(value ? 1.1f : 0.91f, 0.1f);
        }
    }

    protected override float Margin => 46;
    protected override ButtonStyle Slab => Theme.Current.Buttons.Tile;
    /// <summary>
    /// Holds all that the painting depends on. A new field that changes the picture belongs in here
    /// too.
    /// </summary>
    protected override object? Appearance => (Legend, isChosen, isNew, State);
    protected override System.Numerics.Vector2 Measure(float width) => new(140, 150);

    protected override void Paint(Pen pen, SKRect box)
    {
        // Painted before the slab, so that it lies behind it.
        if (isChosen) pen.Chosen(box, Slab.Radius);
        base.Paint(pen, box);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        // On a face of 140 by 150 this leaves 124 by 106. The figure is 8 higher than that, so the
        // head reaches the face's upper edge, and the lowest 36 are left for the name.
        var window = new SKRect(face.Left + 8, face.Top + 8, face.Right - 8, face.Bottom - 36);
        pen.Mown(window, pen.Theme.Radius.S, pen.Theme[PlayerCardInfo.RoleOf(Legend.characterRarity)], 0.5f, 14);
        pen.Figure($"face_{Legend.mCharacterId}", window.MidX, window.Bottom, window.Height + 8);
        pen.Text(Legend.mCharacterName, face.MidX, face.Bottom - 19, Style.Tag, pen.Ink, Align.Centre, face.Width - 10);
    }

    protected override void PaintMarks(Pen pen, SKRect box)
    {
        if (isNew) pen.Flag(box.MidX, box.Top + 4, "NEW");
    }
}
