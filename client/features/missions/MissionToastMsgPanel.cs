/*
 * Shows up to three plates with the progress of missions, then slides them out and hides the
 * panel. Build makes the plates once; each time properties arrive, OnPropertiesSet picks row or
 * column, measures them, fills the plates and starts the timer that ends in HideToast. The side
 * and distance of the slide are kept in fields, so that the plates leave by the way they came.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A mission that has come nearer to its end.</summary>
public sealed record MissionToastParameter(string missionId, string missionIcon, string missionTitle, int currentProgress, int updatedProgress, int maxProgress);

public sealed class MissionToastMsgPanelProperties(IReadOnlyList<MissionToastParameter> items) : PanelProperties
{
    public IReadOnlyList<MissionToastParameter> Items => items;
}

/// <summary>How far the missions have come by what was just done: up to three plates that come from above and leave by themselves.</summary>
public sealed class MissionToastMsgPanel : APanelController<MissionToastMsgPanelProperties>
{
    /// <summary>
    /// Most is both the number of plates built and the limit on items shown; a fourth item gets no
    /// plate and isn't reported to the analytics.
    /// </summary>
    private const int Most = 3, FromAbove = -2, FromBelow = 2;
    private const float Slide = 0.2f, Stay = 3, Highest = 108, Widescreen = 1900, BesideButton = 460;

    private readonly Plate[] plates = new Plate[Most];
    private Row row = null!;
    private Column column = null!;
    /// <summary>
    /// Set on each showing and read again by HideToast, together with way.
    /// </summary>
    private int from;
    private float way;

    protected override void Build()
    {
        TemplatePriority = PanelPriority.Blocker;
        row = new Row(Root) { Place = Place.Top(), Gap = 22 };
        column = new Column(Root) { Place = Place.TopRight(Theme.Current.Canvas.Side, Highest), Gap = 14 };
        for (var i = 0; i < Most; i++) plates[i] = new Plate(row);
    }

    protected override void OnPropertiesSet()
    {
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.RewardClaim);
        var isAfterMatch = UIFrame.Instance?.GetCurrentWindow() is VsWindow;
        // The scorecard has room for one only between the buttons below, and that only where the screen is wide.
        var isUnderCards = isAfterMatch && Properties!.Items.Count == 1 && Game.Service<Canvases>().Units.X >= Widescreen && Game.All<MatchSummaryPanel>().Any(static cards => cards.IsActive);
        // Parents and active states are settled before row and column are measured below, since
        // the height and the sliding distance are taken from them.
        for (var i = 0; i < Most; i++)
        {
            // Beside the great words over a match's winners, not on them.
            plates[i].SetParent(isAfterMatch && !isUnderCards ? column : row);
            plates[i].SetActive(i < Properties!.Items.Count);
        }
        var height = isAfterMatch ? Highest + column.Height : FreeHeight.For(new Vector2(row.Width, row.Height));
        // Under the scorecard a single plate, 132 high, comes from below over 132 + 80 = 212.
        // Otherwise the distance covers the height at which the row hangs, the row itself and 40
        // more, so that the plates start beyond the edge.
        row.Place = isUnderCards ? Place.BottomRight(BesideButton, Theme.Current.Canvas.Bottom) : Place.Top(height);
        (from, way) = isUnderCards ? (FromBelow, row.Height + 80) : (FromAbove, height + row.Height + 40);
        for (var i = 0; i < Math.Min(Most, Properties!.Items.Count); i++)
        {
            plates[i].ShowProgression(Properties.Items[i]);
            AnalyticsDetail.MissionMoved(Properties.Items[i].missionId, Properties.Items[i].updatedProgress >= Properties.Items[i].maxProgress);
            plates[i].ShowWithAnimation(Slide, from, distance: way);
        }
        // Has to come before the new timer, or the countdown of an earlier showing could take the
        // new plates away too soon.
        this.CancelTweens();
        // The plates begin to leave after 3.2 seconds. The bar has finished by 0.3 + 1.5 = 1.8,
        // which leaves about 1.4 to read the result.
        this.After(Slide + Stay, HideToast).InRealTime();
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
            OwnSize = new Vector2(560, 132);
            progress = new Bar(this) { Place = Place.AlongBottom(40, 22, 128, 26) };
            gain = new Label(this, "", Style.Heading, Colour.White) { Place = Place.TopRight(24, 20), Outline = 5, Drop = 3 };
        }

        public override string Caption => mission?.missionTitle ?? "";
        protected override object? Appearance => mission;

        /// <summary>
        /// Starts from the old count and runs to the new one. From 3 to 5 of 5 it first reads "3/5"
        /// and "+2", and ends with "DONE" and a check mark; from 3 to 4 it ends with "4/5" and no
        /// gain.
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
            // Nothing is drawn until ShowProgression has given the plate a mission.
            if (mission == null) return;
            pen.Shade(box, pen.Theme.Radius.M, "raised");
            pen.Plate(box, pen.Theme.Radius.M, pen.Ink);
            pen.Ring(Pen.Grow(box, -1.5f), pen.Theme.Radius.M, pen.Theme[Role.Sky].Deep, pen.Theme.Stroke.Hair);
            pen.Figure(mission.missionIcon, box.Left + 66, box.Bottom - 14, 104);
            // On a plate 560 wide the title gets 330: 128 are kept on the left for the figure and
            // 102 on the right for the gain.
            pen.Text(mission.missionTitle.ToUpperInvariant(), box.Left + 128, box.Top + 44, Style.Heading, SKColors.White, max: box.Width - 230);
        }
    }
}
