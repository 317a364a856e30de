/*
 * Paints one quality as a picture to choose: a rounded cover, darkened and locked when the machine
 * cannot carry it, above a coloured foot with its name.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What a match looks like in one quality.</summary>
internal sealed class QualityPicture(SceneObject parent, QualityType quality, bool isChosen, bool isTooMuch) : TouchedPicture(parent, $"picture {quality}")
{
    private const float Foot = 46;

    public override string Caption => quality.ToString().ToUpperInvariant();
    protected override float Margin => 20;
    /// <summary>
    /// These three values decide all that Paint varies by, so a new one that Paint reads belongs
    /// here too.
    /// </summary>
    protected override object? Appearance => (quality, isChosen, isTooMuch);

    protected override void Paint(Pen pen, SKRect box)
    {
        var radius = pen.Theme.Radius.S + 4;
        if (isChosen) pen.Chosen(box, radius);
        // The clip must end before the lock and the caption are drawn, hence Save here and Restore
        // after the foot.
        pen.Canvas.Save();
        using (var clip = Pen.Shape(shape => shape.AddRoundRect(box, radius, radius))) pen.Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
        pen.Cover($"quality_{quality}".ToLowerInvariant(), box with { Bottom = box.Bottom - Foot });
        if (isTooMuch) pen.Plate(box, 0, pen.Ink.WithAlpha(150));
        // Too much outranks chosen: a quality that is both gets the slate foot.
        pen.Plate(box with { Top = box.Bottom - Foot }, 0, pen.Theme[isTooMuch ? Role.Slate : isChosen ? Role.Sun : Role.Ink].Base);
        pen.Canvas.Restore();
        if (isTooMuch) pen.Pin("lock", box.MidX, box.MidY - Foot / 2, 60);
        pen.Text(Caption, box.MidX, box.Bottom - Foot / 2, Style.Label, isChosen ? pen.Ink : SKColors.White, Align.Centre, box.Width - 20);
    }
}
