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

    public MissionCard(SceneObject parent, Action<MissionCard> claimed) : base(parent, "mission")
    {
        OwnSize = new System.Numerics.Vector2(590, 232);
        face = new Face(this) { Place = Place.Fill() };
        face.Clicked += () => GoAndDo(shown!.Type);
        progress = new Bar(this) { Place = Place.AlongBottom(42, 30, 176, 28) };
        claim = new Button(this, "CLAIM", () => claimed(this), Role.Gain) { Place = Place.AlongBottom(66, 20, 176, 28), Style = Style.Label, Name = "claim mission" };
        claim.Add<Breathing>();
    }

    public MissionRecord Mission => shown!;

    private static void GoAndDo(string what)
    {
        if (what == "squad_manage") SquadWindow.CallIndoors();
        else Doors.Open(WhereToDo(what));
    }

    /// <summary>Most of it is done in a match.</summary>
    private static UIController.UIWindowName WhereToDo(string what) => what switch
    {
        "academy_open" => UIController.UIWindowName.AcademyV2Window,
        "inventory_change_legend_costume" => UIController.UIWindowName.CustomizationWindow,
        "lb_rank_check" => UIController.UIWindowName.LeagueRankingControllerWindow,
        "trophy_road_open" => UIController.UIWindowName.TrophyRoadWindow,
        _ => UIController.UIWindowName.TourWindow,
    };

    /// <summary>Nobody asks for a reward twice.</summary>
    public bool MayClaim { set => claim.IsEnabled = value; }

    public void Show(MissionRecord mission, int done, bool isClaimed)
    {
        var target = Math.Max(1, mission.MissionMetadata?.X ?? 1);
        var isSame = shown?.Id == mission.Id;
        shown = mission;
        face.Show(mission, isClaimed);
        claim.SetActive(done >= target && !isClaimed);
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

        public override string Caption => mission?.Name ?? "";
        protected override object? Appearance => (mission, isClaimed);

        protected override void Paint(Pen pen, SKRect box)
        {
            if (mission == null) return;
            pen.Panel(box, PanelKind.Pad);
            pen.Figure(mission.ImgUrl, box.Left + 92, box.MidY + 60, 128);
            if (isClaimed) pen.Pin("check", box.Left + 130, box.MidY + 40, 70);
            pen.Text(mission.Name.ToUpperInvariant(), box.Left + 176, box.Top + 36, Style.Heading, pen.Ink, max: box.Width - 200);
            pen.Text(mission.Description.ToUpperInvariant(), box.Left + 176, box.Top + 75, Style.Strong, pen.Theme.Quiet.OnLight, max: box.Width - 200);
            var gains = string.Join("   ", mission.Rewards.Select(static reward => $"{{{(reward.ItemType == "coins" ? "coin" : reward.ItemType == "gems" ? "gem" : reward.ItemType == "spin" ? "wheel" : "star")}}} {reward.Unit}"));
            pen.Text(gains, box.Left + 176, box.Top + 112, Style.Label, pen.Ink, max: box.Width - 200);
        }
    }
}
