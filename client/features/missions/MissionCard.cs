/*
 * Shows one mission with its rewards, hint and progress, and lets the player claim it or go where
 * it is done. Show takes the mission, the count reached and whether it was claimed, sets the bar
 * and the claim button from them, and hands the picture to the inner Face. Bar and button share
 * the lower edge, so one is hidden while the other stands. A click on the face goes to Choose,
 * which acts on the state that the last Show left.
 */
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What there is to do, how far it is done, and what it brings.</summary>
public sealed class MissionCard : Widget
{
    private readonly Face face;
    private readonly Bar progress;
    private readonly Button claim;
    private MissionRecord? shown;
    private bool isDone;

    public MissionCard(SceneObject parent, Action<MissionCard> claimed) : base(parent, "mission")
    {
        OwnSize = new System.Numerics.Vector2(590, 232);
        face = new Face(this) { Place = Place.Fill() };
        face.Clicked += Choose;
        progress = new Bar(this) { Place = Place.AlongBottom(42, 30, 176, 28) };
        claim = new Button(this, "CLAIM", () => claimed(this), Role.Gain) { Place = Place.AlongBottom(66, 20, 176, 28), Style = Style.Label, Name = "claim mission" };
        claim.Add<Breathing>();
    }

    /// <summary>
    /// Null until the first Show, whatever its type says, so read it only afterwards.
    /// </summary>
    public MissionRecord Mission => shown!;

    /// <summary>What is done wants to be claimed; to what is not, the card leads.</summary>
    private void Choose()
    {
        // Show activates the button only for a mission that is done and unclaimed, so a claimed
        // card passes both branches and does nothing.
        if (claim.ActiveSelf) claim.Click();
        else if (!isDone) MissionGuide.GoAndDo(Mission.Type);
    }

    /// <summary>Nobody asks for a reward twice.</summary>
    public bool MayClaim { set => claim.IsEnabled = value; }

    public void Show(MissionRecord mission, int done, bool isClaimed)
    {
        // Missing metadata and a goal of 0 both become 1, so a mission with 0 done isn't taken for
        // finished.
        var target = Math.Max(1, mission.MissionMetadata?.X ?? 1);
        // Must be compared before shown is replaced below, or it would hold for every mission.
        var isSame = shown?.Id == mission.Id;
        (shown, isDone) = (mission, isClaimed);
        face.Show(mission, isClaimed);
        claim.SetActive(done >= target && !isClaimed);
        // Undoes an earlier MayClaim = false, since the same card may be shown again.
        claim.IsEnabled = true;
        progress.SetActive(!claim.ActiveSelf);
        progress.Most = target;
        // What was done since he looked last is seen to move.
        if (isSame && done > progress.Value && progress.IsActive) progress.RunTo(done);
        else progress.Value = done;
        (progress.Text, progress.Role) = isClaimed ? ("DONE", Role.Gain) : ($"{done}/{target}", Role.Own);
    }

    private sealed class Face(SceneObject parent) : TouchedPicture(parent, "card")
    {
        protected override Widget Whole => (Widget)Parent!;

        private MissionRecord? mission;
        private bool isClaimed;

        public void Show(MissionRecord record, bool claimed)
        {
            (mission, isClaimed) = (record, claimed);
            Repaint();
        }

        private static string PinOf(string reward) => reward switch { "coins" => "coin", "gems" => "gem", "spin" => "wheel", _ => "star" };

        public override string Caption => mission?.Name ?? "";
        protected override object? Appearance => (mission, isClaimed);

        protected override void Paint(Pen pen, SKRect box)
        {
            if (mission == null) return;
            pen.Panel(box, PanelKind.Pad);
            pen.Figure(mission.ImgUrl, box.Left + 92, box.Top + 142, 118);
            if (isClaimed) pen.Pin("check", box.Left + 130, box.Top + 118, 70);
            // Rewards stack upwards, 34 apart, the last one lowest: of two, the first stands 70
            // above the lower edge and the second 36. One pair of braces stays in the text, as in
            // "{coin} 50".
            for (var i = 0; i < mission.Rewards.Count; i++)
                pen.Text($"{{{PinOf(mission.Rewards[i].ItemType)}}} {mission.Rewards[i].Unit}", box.Left + 92, box.Bottom - 36 - 34 * (mission.Rewards.Count - 1 - i), Style.Strong, pen.Ink, Align.Centre, 150);
            pen.Text(mission.Name.ToUpperInvariant(), box.Left + 176, box.Top + 36, Style.Heading, pen.Ink, max: box.Width - 200);
            pen.Text(mission.Description.ToUpperInvariant(), box.Left + 176, box.Top + 75, Style.Strong, pen.Theme.Quiet.OnLight, max: box.Width - 200);
            pen.Text(MissionGuide.HowToDo(mission.Type), box.Left + 176, box.Top + 110, Style.Body, pen.Theme.Quiet.OnLight, max: box.Width - 200);
        }
    }
}
