/*
 * Shows three cards, one for each step of a legend's own shot or ball, with its level, stars and
 * worth. Open builds them from the balancing values and marks the one he has reached. StarsOf and
 * WorthOf are static and need no open popup; the level up popup takes its explanation from
 * WorthOf.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What the stars of a legend's own shot or ball are worth, and at which levels they come.</summary>
public sealed class SpecialStepsPopup(SceneObject parent) : CardsPopup(parent, "steps info")
{
    private const float High = 300;

    private static BalancingValueHolder Levels => DataContainer.Instance.balancingValueHolder;

    /// <summary>How far his shot or his ball has come: one, three or all five stars.</summary>
    public static int StarsOf(CharacterFixedData legend) => StarsAt(Math.Min(2, Levels.StepOf(legend.isbatsman, legend.level)));

    /// <summary>
    /// Steps 0, 1 and 2 give 1, 3 and 5 stars; a caller who has only the stars gets back with
    /// (stars - 1) / 2.
    /// </summary>
    private static int StarsAt(int step) => 1 + 2 * step;

    /// <summary>What a step has brought.</summary>
    public static string WorthOf(bool isBatsman, int step) => (isBatsman, step) switch
    {
        (true, 0) => "Hits as hard as any other shot.",
        (true, _) => $"Hits {MathF.Round((Tables.Get<BattingShotDataHolder>("shots").SignaturePower[step] - 1) * 100)}% harder than at first.",
        (false, 0) => "Comes as it is.",
        (false, _) => $"Gets stronger with each fair ball before it, up to {StarsAt(step)}.",
    };

    public void Open(CharacterFixedData legend) => Open(legend.isbatsman ? "SIGNATURE SHOT" : "VARIATION BALL", High, cards =>
    {
        int[] from = [1, Levels.FirstStepAt(legend.isbatsman), Levels.LastStepAt(legend.isbatsman)];
        // His name goes to the card whose stars equal StarsOf. That caps the step at 2, as a
        // higher one would match no card.
        for (var step = 0; step < from.Length; step++)
            _ = new Step(cards, from[step], StarsAt(step), WorthOf(legend.isbatsman, step), StarsAt(step) == StarsOf(legend) ? legend.mCharacterName : "");
    });

    private sealed class Step(SceneObject parent, int level, int stars, string worth, string whose) : Card(parent, $"from level {level}", High, whose)
    {
        private const float Apart = 54;

        public override string Caption => $"LEVEL {level}";
        protected override object? Appearance => (level, stars, worth, IsHis);

        protected override void PaintFace(Pen pen, SKRect box)
        {
            // Centres the row about the middle: three stars lie at -54, 0 and 54.
            for (var i = 0; i < stars; i++) pen.Pin("star", box.MidX + (i - (stars - 1) / 2f) * Apart, box.Top + 62, 60);
            pen.Text(Caption, box.MidX, box.Top + 130, Style.Heading, pen.Ink, Align.Centre, box.Width - 24);
            Tell(pen, box, box.Top + 166, worth);
        }
    }
}
