/*
 * Shows a card for each achievement, with its progress bar and stars, and tells the caller whether
 * any has risen since the player last looked. Show clears the grid, compares each achievement with
 * the levels known before, and builds a Card that is marked new if it is higher. The Card sets up
 * the bar, while its Face paints panel, picture, texts and stars behind it.
 */
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What a captain reaches over all his matches, step by step.</summary>
public sealed class AchievementsPage : Widget
{
    private readonly Grid cards;

    public AchievementsPage(SceneObject parent) : base(parent, "achievements")
    {
        Place = Place.Fill();
        cards = new Grid(this, 2) { Place = Place.Top(24), Cell = new(898, 246), Gap = new(28, 20) };
    }

    /// <param name="known">How far he was when he looked last.</param>
    /// <returns>He has come farther since.</returns>
    public bool Show(IReadOnlyList<AchievementObject> all, IReadOnlyList<AchievementData> known)
    {
        foreach (var child in cards.Children.ToArray()) child.Destroy();
        var isNew = false;
        foreach (var each in all)
        {
            // New means a level above the known one, and an achievement that wasn't known counts
            // as level 0. So level 1 without an old entry is new, and level 0 without one isn't.
            var card = new Card(cards, each, each.AchLvl > (known.FirstOrDefault(old => old.AchId == each.Id)?.Level ?? 0));
            if (!card.IsNew) continue;
            isNew = true;
            card.Punch(1.06f, 0.5f);
        }
        // Played after the loop, so that several new cards give one sound and not one each.
        if (isNew) SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.ObejctiveCompleteUIFeedBack);
        return isNew;
    }

    private sealed class Card : Widget
    {
        private const float Left = 196;

        public Card(SceneObject parent, AchievementObject what, bool isNew) : base(parent, what.Id)
        {
            IsNew = isNew;
            new Face(this, what, isNew) { Place = Place.Fill() };
            // Done means that the level equals the number of steps; the bar then changes its role
            // and its text drops the target.
            var (count, isDone) = (CountOf(what), what.AchLvl == what.LvlData.Count);
            new Bar(this, role: isDone ? Role.Gain : Role.Own)
            {
                Place = Place.AlongBottom(44, 36, Left, 36), Most = what.AchTarget, Value = count,
                Text = isDone ? $"{Numbers.Grouped(count)}" : $"{Numbers.Grouped(count)}/{Numbers.Grouped(what.AchTarget)}",
            };
        }

        public bool IsNew { get; }

        /// <summary>
        /// The progress is text under the key "count" in the first step's data. If the step, the
        /// key or a readable whole number is missing, the bar stands at 0.
        /// </summary>
        private static int CountOf(AchievementObject what) =>
            int.TryParse(what.LvlData.FirstOrDefault()?.IdxVal.FirstOrDefault(static pair => pair.Key == "count")?.Val, out var count) ? count : 0;

        private sealed class Face(SceneObject parent, AchievementObject what, bool isNew) : PaintedWidget(parent, "card")
        {
            public override string Caption => isNew ? $"{what.DisplayName} NEW!" : what.DisplayName;
            protected override object? Appearance => (what, isNew);

            /// <summary>
            /// The stars are laid from the right edge, 62 apart: with three steps their centres lie
            /// 182, 120 and 58 from the edge. Those below the reached level keep their own colours,
            /// the rest are toned slate.
            /// </summary>
            protected override void Paint(Pen pen, SKRect box)
            {
                pen.Panel(box, PanelKind.Pad);
                pen.Pin(what.LvlData.FirstOrDefault()?.ImgUrl ?? "star", box.Left + 104, box.MidY, 138);
                pen.Text(what.DisplayName, box.Left + Left, box.Top + 50, Style.Heading, pen.Ink, max: 380);
                pen.Text(what.Description.ToUpperInvariant(), box.Left + Left, box.Top + 108, Style.Strong, pen.Theme.Quiet.OnLight, max: 380);
                // One star for each step.
                for (var i = 0; i < what.LvlData.Count; i++)
                    pen.Pin("star", box.Right - 58 - (what.LvlData.Count - 1 - i) * 62, box.Top + 60, 56, tone: i < what.AchLvl ? null : pen.Theme[Role.Slate]);
                if (isNew) pen.Text("NEW!", box.Right - 36, box.Top + 118, Style.Label, pen.Theme[Role.Cherry].Base, Align.Right);
            }
        }
    }
}
