/*
 * Draws one legend as a small pressable tile: his figure in a window coloured by rarity, a line of
 * text below it, and a lock pin in the corner while he is locked. The constructor fixes both the
 * legend and the kind of text, and a press hands that same legend to the callback. PaintFace draws
 * the tile, PaintMarks adds the pin.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A legend's face in a small frame, with his name or his level: one of many to choose from.</summary>
public sealed class PlayerIconCard : Pressable
{
    private readonly bool showsLevel;

    public PlayerIconCard(SceneObject? parent, CharacterFixedData legend, Action<CharacterFixedData>? clicked = null, bool showsLevel = false)
        : base(parent, $"face {legend.mCharacterName}", Role.Plain)
    {
        (Legend, this.showsLevel) = (legend, showsLevel);
        // Clicked passes no argument, so the lambda supplies the legend; without a callback
        // nothing is subscribed here.
        if (clicked != null) Clicked += () => clicked(legend);
    }

    public CharacterFixedData Legend { get; }
    public override string Caption => Legend.mCharacterName;

    protected override float Margin => 46;
    protected override ButtonStyle Slab => Theme.Current.Buttons.Tile;
    protected override object? Appearance => (showsLevel, Legend.mCharacterId, Legend.level, Legend.locked, State);
    protected override Vector2 Measure(float width) => new(140, 150);

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        var window = new SKRect(face.Left + 8, face.Top + 8, face.Right - 8, face.Bottom - 36);
        // One shade serves both the plate behind him and the tint on his figure, so a locked
        // legend darkens together with his window, and an unlocked one gets neither.
        var shade = pen.Theme[Role.Ink].Deep.WithAlpha(LegendCard.Shade);
        pen.Mown(window, pen.Theme.Radius.S, pen.Theme[PlayerCardInfo.RoleOf(Legend.characterRarity)], 0.5f, 14);
        if (Legend.locked) pen.Plate(window, pen.Theme.Radius.S, shade);
        pen.Figure($"face_{Legend.mCharacterId}", window.MidX, window.Bottom, window.Height + 8, tint: Legend.locked ? shade : null);
        pen.Text(showsLevel ? $"LEVEL {Legend.level}" : Legend.mCharacterName, face.MidX, face.Bottom - 19, Style.Tag, pen.Ink, Align.Centre, face.Width - 10);
    }

    protected override void PaintMarks(Pen pen, SKRect box)
    {
        if (Legend.locked) pen.Pin("lock", box.Left + 20, box.Top + 18, 48);
    }
}
