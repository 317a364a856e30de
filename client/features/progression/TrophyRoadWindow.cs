using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The whole way from the first trophy to the last, with a reward at each station.</summary>
public sealed class TrophyRoadWindow : AWindowController
{
    private ScrollView scroll = null!;
    private Row track = null!;
    private Label rank = null!;
    private Image badge = null!;
    private bool isClaiming;

    private static UserSession Me => UserSession.Instance;
    private static TrophyHolder Road => DataContainer.Instance.trophyHolder;

    protected override void Build()
    {
        new Room(Root, Role.Violet);
        badge = new Image(Root) { Place = Place.Top(126, 210, 230, -380), Whole = true };
        new Label(Root, "TROPHY ROAD", Style.Hero, Colour.White) { Place = Place.Top(150, x: 60), Outline = 7, Drop = 5 };
        rank = new Label(Root, "", Style.Heading, Colour.Sun) { Place = Place.Top(252, x: 60), Outline = 5 };
        scroll = new ScrollView(Root, isVertical: false) { Place = Place.Fill(0, 430, 0, 40) };
        track = new Row(scroll) { Gap = 26, Padding = new(48, 60, 48, 60) };
    }

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        Fill();
        this.After(0, () =>
        {
            var next = Road.MilestoneList.FindIndex(static milestone => !TrophyHolder.IsClaimed(milestone));
            if (track.Children.ElementAtOrDefault(Math.Max(0, next)) is Widget card) scroll.ScrollTo(card, 0.7f);
        });
    }

        private void Fill()
    {
        (badge.Picture, rank.Text) = (Road.GetCurrentTrophyBadge(), $"{Road.GetCurrentTrophyBadgeName().ToUpperInvariant()}   {Numbers.Grouped(Me.Trophy)} {{cup}}");
        var next = Road.MilestoneList.FindIndex(static milestone => milestone.Trophy > Me.MaxTrophy);
        for (var i = 0; i < Road.MilestoneList.Count; i++)
        {
            var milestone = Road.MilestoneList[i];
            if (i == track.Children.Count) new MilestoneCard(track, () => _ = Claim(milestone), () => Explain(milestone));
            var state = TrophyHolder.IsClaimed(milestone) ? MilestoneCard.State.Claimed : milestone.Trophy <= Me.MaxTrophy ? MilestoneCard.State.Ready : MilestoneCard.State.Locked;
            ((MilestoneCard)track.Children[i]).Show($"{Numbers.Grouped(milestone.Trophy)} {{cup}}", LookOf(milestone), state, i == next);
        }
    }

    private static RewardLook? LookOf(TrophiesMilestonesData milestone) => FirstOf(milestone) is { } first ? RewardLook.Of(first.Type, first.Id, first.Unit, first.DisplayName) : null;

    private static void Explain(TrophiesMilestonesData milestone)
    {
        if (FirstOf(milestone) is { } first) Showcase.Explain(first.Type, first.Id, first.Unit, $"{Numbers.Grouped(milestone.Trophy)} {{cup}} REWARD");
    }

    private static MilestoneRewards? FirstOf(TrophiesMilestonesData milestone)
    {
        var rewards = milestone.BaseRewards;
        return rewards?.Currency.Concat(rewards.Inventory).Concat(rewards.ChestBox).Concat(rewards.OtherItems).FirstOrDefault();
    }

    private async Task Claim(TrophiesMilestonesData milestone)
    {
        if (isClaiming) return;
        isClaiming = true;
        var failed = "";
        var gains = await Me.ClaimStation(milestone, error => failed = error.Message);
        isClaiming = false;
        if (IsDestroyed) return;
        if (gains == null)
        {
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, !InternetChecker.connected ? "CHECK INTERNET CONNECTION" : failed.Length > 0 ? failed : "PLEASE TRY AGAIN AFTER SOMETIME");
            return;
        }
        Fill();
        Showcase.Open(gains, then: () =>
        {
            Announcements.BadgeSeen(milestone);
            GoThere(milestone);
        });
    }

    /// <summary>A new tour and rooms for friends are places, not things: the player is led there.</summary>
    private static void GoThere(TrophiesMilestonesData milestone)
    {
        var opened = milestone.BaseRewards?.OtherItems.FirstOrDefault();
        if (opened?.Type == "tour_unlock") Doors.Open(UIController.UIWindowName.TourWindow, new TourWindowProperties(DataContainer.Instance.toursData.ToursDataList.FindIndex(tour => tour.tourId == opened.Id)));
        else if (opened?.Type == "custom_room") Doors.Open(UIController.UIWindowName.CustomRoomUnLockPopUpWindow, new CustomRoomUnLockPopUpWindowPropeties(null, null));
    }
}
