/*
 * Shows up to three plates with the progress of missions, finds them a free place, and hides the
 * panel when they have slid out. OnPropertiesSet activates the plates, lets FindRoom choose
 * holder, form and direction, then fills them and starts the timer for HideToast. FindRoom runs
 * again from OnUpdate when the player leaves the match window while plates still hang. It writes
 * the side and distance of the slide to fields, so HideToast follows the latest place and not the
 * first.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A mission that has come nearer to its end.</summary>
public sealed record MissionToastParameter(string missionId, string missionIcon, string missionTitle,
    int currentProgress, int updatedProgress, int maxProgress);

public sealed class MissionToastMsgPanelProperties(IReadOnlyList<MissionToastParameter> items) : PanelProperties
{
    public IReadOnlyList<MissionToastParameter> Items => items;
}

/// <summary>How far the missions have come by what was just done: up to three plates that come from above and leave by themselves.</summary>
[OpensAs(nameof(UIController.UIPanelName.MissionToastMsgPanel))]
public sealed class MissionToastPanel : APanelController<MissionToastMsgPanelProperties>
{
    private const int Most = 3;

    /// <summary>Where plates leave the screen, for whoever moves them.</summary>
    private const int FromAbove = -2, FromBelow = 2;

    private const float Slide = 0.2f, Stay = 3, Highest = 24, BesideButton = 460, Lowest = 14;

    private readonly Plate[] plates = new Plate[Most];
    private MessageSpot spot = null!;
    private Row row = null!;
    /// <summary>
    /// The column hangs on Root and serves after a match; the pile shares the message spot with the
    /// row and takes three plates elsewhere.
    /// </summary>
    private Column column = null!, pile = null!;
    /// <summary>
    /// Remembers what FindRoom last saw, so that OnUpdate can notice that the match has been left.
    /// </summary>
    private bool isAfterMatch;
    private int from;
    private float way;

    protected override void Build()
    {
        TemplatePriority = PanelPriority.Blocker;
        spot = new MessageSpot(Root, "missions told") { Place = Place.Top() };
        row = new Row(spot) { Place = Place.Top(), Gap = 22 };
        pile = new Column(spot) { Place = Place.Top(), Gap = 4 };
        column = new Column(Root) { Gap = 4 };
        for (var i = 0; i < Most; i++) plates[i] = new Plate(row);
    }

    protected override void OnPropertiesSet()
    {
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.RewardClaim);
        // Comes before FindRoom, which measures the holder with the plates that are to be seen.
        for (var i = 0; i < Most; i++) plates[i].SetActive(i < Properties!.Items.Count);
        FindRoom();
        for (var i = 0; i < Math.Min(Most, Properties!.Items.Count); i++)
        {
            plates[i].ShowProgression(Properties.Items[i]);
            AnalyticsDetail.MissionMoved(Properties.Items[i].missionId, Properties.Items[i].updatedProgress >= Properties.Items[i].maxProgress);
            plates[i].ShowWithAnimation(Slide, from, distance: way);
        }
        // Has to come before the new timer, or the countdown of an earlier showing could take the
        // new plates away too soon.
        this.CancelTweens();
        this.After(Slide + Stay, HideToast).InRealTime();
    }

    /// <summary>
    /// Sets holder, form, place, from and way together, and may be called again while plates are
    /// visible. It needs Properties, since their count decides between pile and row.
    /// </summary>
    private void FindRoom()
    {
        isAfterMatch = UIFrame.Instance?.GetCurrentWindow() is VsWindow;
        // Three of them in a row would reach over the buttons on both sides.
        Widget holder = isAfterMatch ? column : Properties!.Items.Count >= Most ? pile : row;
        // Every plate moves, even an inactive one, so that all share one holder and form. Outside
        // a match two items stand tall in the row, while three become slim lines in the pile: 3 ×
        // 46 and two gaps of 4 make 146, where a row would be 3 × 560 + 2 × 22 = 1724 wide.
        foreach (var plate in plates)
        {
            plate.SetParent(holder);
            plate.IsSlim = holder != row;
        }
        // After a match they leave its faces and tables free: over the other captain's head, or between the buttons below the scorecard.
        var isUnderCards = isAfterMatch && Game.All<MatchSummaryPanel>().Any(static cards => cards.IsActive);
        column.Place = isUnderCards ? Place.BottomRight(BesideButton, Lowest) : Place.TopRight(Theme.Current.Canvas.Side, Highest);
        // Only outside a match is the message spot asked for a free height; the column has a fixed
        // place.
        var height = isAfterMatch ? Highest + column.Height : spot.Find(new Vector2(holder.Width, holder.Height));
        (from, way) = isUnderCards ? (FromBelow, column.Height + 80) : (FromAbove, height + holder.Height + 40);
    }

    /// <summary>Whoever leaves the match while they hang has his coins where they hung.</summary>
    protected override void OnUpdate()
    {
        // No window at all counts as still on the way, so it waits for the next one. FindRoom then
        // clears isAfterMatch, which keeps this from running on each update.
        if (isAfterMatch && UIFrame.Instance?.GetCurrentWindow() is not (VsWindow or null)) FindRoom();
    }

    private void HideToast()
    {
        foreach (var plate in plates) plate.HideWithAnimation(Slide, from, distance: way);
        // The extra 0.1 second lets the slide of 0.2 end before the panel is hidden.
        this.After(Slide + 0.1f, () => UIFrame.Instance?.HidePanel(ScreenId)).InRealTime();
    }

    private sealed class Plate : PaintedWidget
    {
        private const float SecondsToRun = 1.5f;

        private readonly Bar progress;
        private readonly Label gain;
        private MissionToastParameter? mission;

        public Plate(SceneObject parent) : base(parent, "mission toast")
        {
            progress = new Bar(this);
            gain = new Label(this, "", Style.Heading, Colour.White) { Outline = 5, Drop = 3 };
            // Runs the setter, which gives the plate its first size and places; bar and label must
            // exist by then.
            IsSlim = false;
        }

        /// <summary>All in one line.</summary>
        public bool IsSlim
        {
            get;
            set
            {
                field = value;
                // The width stays 560 in both forms; only the height changes, and bar and label
                // are placed anew to fit it.
                Size = new Vector2(560, value ? 46 : 132);
                progress.Place = value ? Place.Right(90, 170, 30) : Place.AlongBottom(40, 22, 128, 26);
                gain.Place = value ? Place.Right(16) : Place.TopRight(24, 20);
                gain.Style = value ? Style.Label : Style.Heading;
                Repaint();
            }
        }

        public override string Caption => mission?.missionTitle ?? "";
        /// <summary>
        /// Holds the form as well as the mission, because Paint draws the two forms differently.
        /// </summary>
        protected override object? Appearance => (mission, IsSlim);

        /// <summary>
        /// The bar waits 0.3 seconds, then runs for 1.5. From 3 to 5 of 5 it goes from "3/5" and
        /// "+2" to "DONE" and a check mark; short of the goal the gain is emptied at the end.
        /// </summary>
        public void ShowProgression(MissionToastParameter now)
        {
            mission = now;
            Repaint();
            (progress.Most, progress.Value, progress.Role) = (Math.Max(1, now.maxProgress), now.currentProgress, Role.Own);
            progress.Text = $"{now.currentProgress}/{now.maxProgress}";
            gain.Text = $"+{now.updatedProgress - now.currentProgress}";
            progress.Tween(now.currentProgress, now.updatedProgress, SecondsToRun, at =>
            {
                progress.Value = at;
                // A bar that is nearly full doesn't say 0 of 1.
                progress.Text = $"{MathF.Round(at)}/{now.maxProgress}";
            }).After(0.3f).InRealTime().Then(() =>
            {
                var isDone = now.updatedProgress >= now.maxProgress;
                (progress.Text, progress.Role) = isDone ? ("DONE", Role.Gain) : ($"{now.updatedProgress}/{now.maxProgress}", Role.Own);
                gain.Text = isDone ? "{check}" : "";
            });
        }

        protected override void Paint(Pen pen, SKRect box)
        {
            if (mission == null) return;
            pen.Shade(box, pen.Theme.Radius.M, "raised");
            pen.Plate(box, pen.Theme.Radius.M, pen.Ink);
            pen.Ring(Pen.Grow(box, -1.5f), pen.Theme.Radius.M, pen.Theme[Role.Sky].Deep, pen.Theme.Stroke.Hair);
            var title = mission.missionTitle.ToUpperInvariant();
            pen.Figure(mission.missionIcon, box.Left + (IsSlim ? 38 : 66), box.Bottom - (IsSlim ? 4 : 14), IsSlim ? 38 : 104);
            // The title must end before the bar and the gain on the same line, so it gets 560 −
            // 346 = 214; the tall form has the bar below and leaves it 330.
            if (IsSlim) pen.Text(title, box.Left + 72, box.MidY, Style.Label, SKColors.White, max: box.Width - 346);
            else pen.Text(title, box.Left + 128, box.Top + 44, Style.Heading, SKColors.White, max: box.Width - 230);
        }
    }
}
