/*
 * Draws one academy level as a touchable card, whose look depends on whether the level is reached,
 * is the current one, and is chosen. The constructor fixes the milestone and its kind; SetData
 * must then be called with the academy's level and experience whenever these change. The bar is a
 * child widget while the rest is painted, so hasBar keeps the two in step: where the bar stands,
 * the gain is not written.
 */
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// A level of the academy on its track: its number, the sign of what it teaches, and the way to the next one. A touch shows what that is good for.
/// </summary>
public sealed class AcademyV2Reward : Pressable
{
    private readonly Bar progress;
    private bool isChosen, isReached, isNow, hasBar;

    public AcademyV2Reward(SceneObject parent, AcademyMilestone level, Action clicked) : base(parent, $"academy level {level.Level}", Role.Paper)
    {
        (Milestone, Kind) = (level, AcademyPerks.KindOf(level));
        Clicked += clicked;
        progress = new Bar(this) { Place = Place.AlongBottom(34, 20, 16, 16) };
    }

    public AcademyMilestone Milestone { get; }
    public AcademyV2RewardType Kind { get; }
    public bool IsChosen { get => isChosen; set => Show(ref isChosen, value); }
    public override string Caption => $"LEVEL {Milestone.Level}";

    /// <param name="level">The academy's level.</param>
    public void SetData(int level, int xp)
    {
        (isReached, isNow) = (Milestone.Level <= level, Milestone.Level == level);
        Role = isReached ? Role.Paper : Role.Ink;
        // The experience that this card's own level asks for, not the academy's current one.
        var next = DataContainer.Instance.academyHolder.GetLevelXp(Milestone.Level);
        // Only the current level has a bar, and the highest has none because nothing follows it.
        hasBar = isNow && next > 0;
        progress.SetActive(hasBar);
        (progress.Most, progress.Text) = (Math.Max(1, next), $"{xp}/{next}");
        progress.Value = xp;
        Repaint();
    }

    /// <summary>The experience fills its bar.</summary>
    public Tween Fill(int from, int to, float seconds)
    {
        // The bar may be hidden from the last SetData, so it is shown before it moves.
        progress.SetActive(true);
        // At least 1, so that a level that asks for nothing still gives the bar a range.
        var next = Math.Max(1, DataContainer.Instance.academyHolder.GetLevelXp(Milestone.Level));
        progress.Most = next;
        // The bar glides in fractions while its text counts whole points: 12.7 reads as 12.
        return progress.Tween(from, to, seconds, xp => (progress.Value, progress.Text) = (xp, $"{(int)xp}/{next}"));
    }

    protected override float Margin => 40;
    protected override ButtonStyle Slab => Theme.Current.Buttons.Tile;
    /// <summary>
    /// Names the changing state that the paint methods read; a new field that alters the picture
    /// belongs here too.
    /// </summary>
    protected override object? Appearance => (Milestone.Level, isChosen, isReached, isNow, hasBar, State);
    protected override System.Numerics.Vector2 Measure(float width) => new(196, 232);

    protected override void Paint(Pen pen, SKRect box)
    {
        // Drawn before the card, so that the card covers its middle.
        if (isChosen) pen.Chosen(box, Slab.Radius);
        base.Paint(pen, box);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        var window = new SKRect(face.Left + 12, face.Top + 50, face.Right - 12, face.Bottom - 16);
        pen.Mown(window, pen.Theme.Radius.S, pen.Theme[isReached ? Role.Sky : Role.Slate], 0.5f, 14);
        // On the way to the next level its own bar stands there.
        var gain = hasBar ? "" : AcademyPerks.GainOf(Milestone);
        // Moves up by 18 to make room for the bar or the gain, and stays in the middle when
        // neither is there.
        pen.Pin(AcademyPerks.PinOf(Kind), window.MidX, window.MidY - (hasBar || gain.Length > 0 ? 18 : 0), 104, tone: isReached ? null : pen.Theme[Role.Slate]);
        pen.Text(gain, window.MidX, window.Bottom - 22, Style.Heading, SKColors.White, Align.Centre, window.Width + 4, stroke: 6);
        pen.Text(Caption, face.MidX, face.Top + 28, Style.Label, isReached ? pen.Ink : SKColors.White, Align.Centre, face.Width - 24);
    }

    protected override void PaintMarks(Pen pen, SKRect box)
    {
        // With the academy at level 5, cards 1 to 4 get the check and 6 onwards the lock; the
        // fifth has neither.
        if (!isNow) pen.Pin(isReached ? "check" : "lock", box.Right - 9, box.Top + 8, 46);
    }
}
