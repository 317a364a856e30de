using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Three missions a day. Their points lead along a road of rewards.</summary>
public sealed class MissionWindow : AWindowController
{
    private const int Mission = 1, Milestone = 2, Most = 100;

    private Row missions = null!, track = null!;
    private ScrollView scroll = null!;
    private Label points = null!;
    private TimerPlate timer = null!;
    private bool isClaiming;
    private int shownSecond = -1;

    private static MissionData Data => DataContainer.Instance.missionData;

    protected override void Build()
    {
        new Room(Root, Role.Leaf);
        new Label(Root, "MISSIONS OF THE DAY", Style.Title, Colour.White) { Place = Place.TopLeft(56, 132), Outline = 6, Drop = 5 };
        timer = new TimerPlate(Root) { Place = Place.TopRight(56, 136) };
        missions = new Row(Root) { Place = Place.AlongTop(290, 210, 48, 48), Gap = 26 };
        points = new Label(Root, "", Style.Title, Colour.White) { Place = Place.TopLeft(56, 528), Outline = 6, Drop = 5 };
        scroll = new ScrollView(Root, isVertical: false) { Place = Place.Fill(0, 580, 0, 10) };
        track = new Row(scroll) { Gap = 24, Padding = new(48, 40, 48, 30) };
    }

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        Fill();
        _ = Refresh();
    }

    protected override void OnUpdate()
    {
        if (Data.missionRoot?.Mission is not { } day) return;
        var left = TimeUtils.GetTimeRemaining(day.MissionEndTime);
        if ((int)Math.Ceiling(left.TotalSeconds) == shownSecond) return;
        shownSecond = (int)Math.Ceiling(left.TotalSeconds);
        timer.Text = ExtraUtils.GetTimerFormat(left);
        // A new day, new missions.
        if (left == TimeSpan.Zero) _ = Refresh();
    }

    /// <summary>The backend counts; what was played since then is in its answer.</summary>
    private async Task Refresh()
    {
        if (await NetworkService.ApiService.ListLActivenessMissionRecordsAsync(Most) is not { } reply || IsDestroyed) return;
        Data.missionRoot = reply;
        Fill();
        if (Object.IsActive && track.Children.ElementAtOrDefault(Data.milestones.Records.ToList().FindIndex(milestone => !Data.IsClaimed(milestone))) is Widget next) scroll.ScrollTo(next, 0.5f);
    }

    private void Fill()
    {
        var records = Data.missionRoot?.Mission?.Records;
        for (var i = 0; i < (records?.Count ?? 0); i++)
        {
            if (i == missions.Children.Count) new MissionCard(missions, mission => _ = Claim(Mission, mission.Id)) { Grow = 1 };
            ((MissionCard)missions.Children[i]).Show(records![i], Data.ProgressOf(records[i]), Data.IsClaimed(records[i]));
        }
        points.Text = $"YOUR POINTS: {Data.Points} {{star}}";
        for (var i = 0; i < Data.milestones.Records.Count; i++)
        {
            var milestone = Data.milestones.Records[i];
            if (i == track.Children.Count) new MilestoneCard(track, () => _ = Claim(Milestone, milestone.Id), () => Explain(milestone));
            var state = Data.IsClaimed(milestone) ? MilestoneCard.State.Claimed : milestone.MissionPoints <= Data.Points ? MilestoneCard.State.Ready : MilestoneCard.State.Locked;
            var look = milestone.RewardItems.FirstOrDefault() is { } reward ? RewardLook.Of(reward.ItemType, reward.Id, reward.Unit, reward.DisplayName) : null;
            ((MilestoneCard)track.Children[i]).Show($"{milestone.MissionPoints} {{star}}", look, state);
        }
    }

    private static void Explain(AMMileStoneRecord milestone)
    {
        if (milestone.RewardItems.FirstOrDefault() is { } reward) Showcase.Explain(reward.ItemType, reward.Id, reward.Unit, $"{milestone.MissionPoints} {{star}} REWARD");
    }

    private async Task Claim(int kind, string id)
    {
        if (isClaiming) return;
        isClaiming = true;
        var (api, failed) = (NetworkService.ApiService, "");
        var reply = kind == Mission ? await api.ClaimActivenessMissionRewardsAsync(id, kind, error => failed = error.Message) : await api.ClaimActivenessMilestoneRewardsAsync(id, kind, error => failed = error.Message);
        isClaiming = false;
        if (reply == null)
        {
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, !InternetChecker.connected ? "CHECK INTERNET CONNECTION" : failed.Length > 0 ? failed : "PLEASE TRY AGAIN AFTER SOMETIME");
            return;
        }
        var gains = Purse.Book(reply, RewardPlace.Mission)!;
        Data.Take(kind == Mission, id, reply.MissionPoints);
        if (IsDestroyed) return;
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.RewardClaim);
        Fill();
        // Coins and gems count up by themselves.
        if (kind == Milestone) Showcase.Open(gains);
    }

    /// <summary>What there is to do, how far it is done, and what it brings.</summary>
    private sealed class MissionCard : Widget
    {
        private readonly Face face;
        private readonly Bar progress;
        private readonly Button claim;
        private MissionRecord? shown;

        public MissionCard(SceneObject parent, Action<MissionRecord> claimed) : base(parent, "mission")
        {
            OwnSize = new System.Numerics.Vector2(590, 290);
            face = new Face(this) { Place = Place.Fill() };
            progress = new Bar(this) { Place = Place.AlongBottom(46, 36, 190, 30) };
            claim = new Button(this, "CLAIM", () => claimed(shown!), Role.Gain) { Place = Place.AlongBottom(88, 20, 190, 26), Style = Style.Label, Name = "claim mission" };
        }

        public void Show(MissionRecord mission, int done, bool isClaimed)
        {
            shown = mission;
            var target = Math.Max(1, mission.MissionMetadata?.X ?? 1);
            face.Show(mission, isClaimed);
            claim.SetActive(done >= target && !isClaimed);
            progress.SetActive(!claim.ActiveSelf);
            (progress.Most, progress.Value, progress.Text) = (target, done, isClaimed ? "DONE" : $"{done}/{target}");
            progress.Role = isClaimed ? Role.Gain : Role.Own;
        }

        private sealed class Face(SceneObject parent) : PaintedWidget(parent, "card")
        {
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
                pen.Figure(mission.ImgUrl, box.Left + 102, box.MidY + 62, 140);
                if (isClaimed) pen.Pin("check", box.Left + 142, box.MidY + 40, 76);
                pen.Text(mission.Name.ToUpperInvariant(), box.Left + 190, box.Top + 50, Style.Heading, pen.Ink, max: box.Width - 220);
                pen.Text(mission.Description, box.Left + 190, box.Top + 96, Style.Strong, pen.Theme.Quiet.OnLight, max: box.Width - 220);
                var gains = string.Join("   ", mission.Rewards.Select(static reward => $"{{{(reward.ItemType == "coins" ? "coin" : reward.ItemType == "gems" ? "gem" : "star")}}} {reward.Unit}"));
                pen.Text(gains, box.Left + 190, box.Top + 148, Style.Label, pen.Ink, max: box.Width - 220);
            }
        }
    }
}
