using Quorvale.Engine;

namespace Quorvale;

/// <summary>Here the player chooses the tour of his next match, and pays its fee.</summary>
public sealed partial class TourWindow : AWindowController<TourWindowProperties>, IUsesArrows
{
    private const float UntilLockFalls = 1.5f;

    private bool isStarting, hasJustOpened, asksForKits;
    private IndoorModeUnlockPopup? mIndoorModeUnlockPopup;
    private Widget? pointedAt;

    // The hand leaves the price to be read.
    private static readonly System.Numerics.Vector2 PastPrice = new(222, 26);

    private static ToursDataContainer Tours => DataContainer.Instance.toursData;

    protected override void AddListeners() => Signals.Get<KitPanelSignals>().AddListener(OnKitPanelSignal);
    protected override void RemoveListeners() => Signals.Get<KitPanelSignals>().RemoveListener(OnKitPanelSignal);

    protected override void OnPropertiesSet()
    {
        isStarting = asksForKits = false;
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        UIFrame.Instance.HideLoadScreen(true);
        ConsumablePanel.UpdateConsumableData();
        ShowWhatIsBelow();
        training.SetCardData();
        UpdateList();
    }

    protected override void WhileHiding()
    {
        corner.Hide();
        DropIndoorModeUnlockPopup();
        if (Properties != null) Properties.animateTour = -1;
        foreach (var tour in Tours.ToursDataList) tour.animate = false;
        DownloadManager.Instance.ReleaseSubscribe(DownloadableCategory.Tours, (int)UIController.UIWindowName.TourWindow);
        UIFrame.Instance?.HidePanel(UIController.UIPanelName.HudPanel);
    }

    private void UpdateList()
    {
        var unlocked = Properties?.animateTour ?? -1;
        int[] opening = unlocked < 0 ? [] : [.. Tours.NewTours.Where(tour => tour < unlocked), unlocked];
        foreach (var tour in opening) Tours.ToursDataList[tour].animate = true;
        scrollView.UpdateContents([new ItemData(-1, null, OnClickTourBtn), .. Tours.ToursDataList.Select((tour, i) => new ItemData(i, tour, OnClickTourBtn))]);
        if (Properties is { LeadsToPractice: true })
        {
            Properties.LeadsToPractice = false;
            scrollView.SelectCell(0);
            return;
        }
        if (unlocked < 0) hasJustOpened = true;
        // Whoever only comes back from something that he has looked at finds the card that he has left.
        if (unlocked < 0 && ComesBack && scrollView.Context.SelectedIndex >= 0) return;
        var first = unlocked >= 0 ? unlocked : Tours.GetHighestUnlockedTour();
        scrollView.JumpTo(Math.Max(0, first));
        scrollView.SelectCell(first + 1);
        if (unlocked >= 0)
            UIFrame.Instance!.ShowPanel(UIController.UIPanelName.TourUnlockPanel, new TourUnlockPanelProperties(opening, () => AfterNewTours(opening)));
    }

    private void AfterNewTours(int[] opened)
    {
        foreach (var tour in opened)
        {
            if (DataContainer.Instance.trophyHolder.MilestoneList.Find(station =>
                TrophyHolder.TourOf(station) == Tours.ToursDataList[tour].tourId) is { } station)
                Announcements.TourSeen(station);
            if (scrollView.CellOf(tour + 1) is Cell cell) cell.OpenTour(Tours.ToursDataList[tour]);
            else Tours.ToursDataList[tour].animate = false;
        }
        if (Properties != null) Properties.animateTour = -1;
        this.After(UntilLockFalls, () => hasJustOpened = true);
    }

    /// <summary>The one that PLAY would begin. Before all of them lies the practice ground.</summary>
    private int TourInFront => Math.Max(scrollView.Context.SelectedIndex - 1, 0);

    private void CheckAndShowIndoorModeUnloackPopup()
    {
        if (MatchKinds.CheckAndReturnCurrentStatusOfIndoorMode() != IndoorMode.OpensNow) return;
        Preferences.Set(Constants.PlayerPrefNames.IndoorModeUnlockedPopupSeen, 1);
        UIFrame.Instance!.HidePanel(UIController.UIPanelName.HudPanel);
        mIndoorModeUnlockPopup = new IndoorModeUnlockPopup(this, Tours.ToursDataList[TourInFront].stadia[0]);
    }

    public void OnClickIndoorModeUnlockGotItBtn()
    {
        DropIndoorModeUnlockPopup();
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        (scrollView.CellOf(TourInFront + 1) as Cell)?.OpenHall();
    }

    private void DropIndoorModeUnlockPopup()
    {
        mIndoorModeUnlockPopup.OrNull()?.Destroy();
        mIndoorModeUnlockPopup = null;
    }

    /// <summary>Nobody overlooks the rewards of a tour that he has completed.</summary>
    private void CheckForPendingTourReward()
    {
        var waiting =
            Tours.ToursDataList.FindIndex(static tour => tour is { locked: false, IsComplete: true } && !UserSession.Instance.Claims.HasClaimedTour(tour.tourId));
        if (waiting < 0) return;
        scrollView.SelectCell(waiting + 1);
        this.After(0.5f, () => (scrollView.CellOf(waiting + 1) as Cell)?.ShowForceClaimReward());
    }

    /// <summary>Whoever has hardly played yet sees where his match begins.</summary>
    private void PointAtFirstTour()
    {
        // One hand at a time: gems that wait come first.
        var isNew = !TrainingMode.ClaimState && UserSession.Instance.MatchPlayed < 2 && scrollView.Context.SelectedIndex == 1
            && mIndoorModeUnlockPopup == null && Cell.CanPay(Tours.ToursDataList[0]);
        var play = isNew ? (scrollView.CellOf(1) as Cell)?.PlayButton : null;
        if (!ReferenceEquals(play, pointedAt)) hand.Show(pointedAt = play, HandAnimTutorial.HandAnimType.Hand_Tap, start: PastPrice);
    }

    /// <summary>The arrow keys lead from card to card.</summary>
    protected override void OnUpdate()
    {
        // One message at a time.
        if (hasJustOpened && mIndoorModeUnlockPopup == null) CheckAndShowIndoorModeUnloackPopup();
        if (hasJustOpened && mIndoorModeUnlockPopup == null)
        {
            hasJustOpened = false;
            CheckForPendingTourReward();
        }
        PointAtFirstTour();
        var keys = Game.Current.Host.KeysPressed;
        if (keys.Count == 0 || !MenuKeys.MayTurn(this)) return;
        if (keys.Contains(Key.Right)) scrollView.SelectNextCell();
        if (keys.Contains(Key.Left)) scrollView.SelectPrevCell();
    }

    private void OnSelectionChanged(int index)
    {
        room.Tone = TourSign.ToneOf(index - 1);
        ShowWhatIsBelow();
    }

    /// <summary>Boosters only where they come along; who practises has other things to choose.</summary>
    private void ShowWhatIsBelow()
    {
        facts.SetActive(MatchKinds.IsFriendlyDue);
        ConsumablePanel.SetActive(!facts.ActiveSelf);
        var isPractice = scrollView.Context.SelectedIndex == 0;
        if (isPractice) below.SetActive(false);
        else if (!below.ActiveSelf) below.ComeFrom(0, -250);
        if (isPractice && !corner.ActiveSelf) corner.Show();
        else if (!isPractice && corner.ActiveSelf) corner.Hide();
    }

    /// <summary>A second tap must not look for a second opponent.</summary>
    private async void OnClickTourBtn(int aTourIndex)
    {
        if (isStarting || aTourIndex >= 0 && !IsOnline()) return;
        Tours.currentTourIndex = aTourIndex;
        if (aTourIndex < 0) AnalyticsDetail.PracticeMode(PracticePlan.Current.IsIndoor ? 0 : 1);
        else AnalyticsDetail.MatchStartInformation(Analytics.SubEventNames.click_on_play);
        // Whoever comes from the lobby has been asked there.
        asksForKits = aTourIndex >= 0 && !MatchKinds.IsFriendlyDue && KitPanel.CheckForKitSlotsFull();
        if (asksForKits) UIFrame.Instance!.ShowPanel(nameof(KitSlotsFullWindow));
        else await GoOn();
    }

    /// <summary>The lobby asks the same: its answer only leads here, and begins no match.</summary>
    private void OnKitPanelSignal(SignalHolderForKitPanel answer)
    {
        if (answer != SignalHolderForKitPanel.eWantToPlayWithFullKitSlots || !asksForKits || !IsVisible) return;
        asksForKits = false;
        _ = GoOn(wasAsked: true);
    }

    /// <param name="wasAsked">One question is enough on the way into a match: the coach's advice comes before another one.</param>
    private async Task GoOn(bool wasAsked = false)
    {
        if (!wasAsked && !MatchKinds.IsFriendlyDue && Tours.CurrentTour is { } next
            && UpgradeFirstWindow.Tells(Tours.currentTourIndex + 1, next.fee, () => _ = GoOn()))
            return;
        if (Tours.CurrentTour is { IsComplete: true }) AskForFullTour();
        else await Start();
    }

    private static bool IsOnline()
    {
        if (InternetChecker.connected) return true;
        InternetChecker.ShowNoNetworkToastMsg();
        AnalyticsDetail.MatchStartInformation(Analytics.SubEventNames.match_not_found, hasLine: false);
        return false;
    }

    /// <summary>All trophies of this tour are won: does the player want to go on here?</summary>
    private void AskForFullTour()
    {
        AnalyticsDetail.WarningPopupEvent("4", "Already have 4 Chests");
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.GenericErrorPanel, new GenericErrorProperties(
        GenericErrorPopupType.MaxTrophyWarning, null, isRematch: false, isMaster: true, () => _ = Start(),
        () => { if (Tours.HasUncappedTour) scrollView.SelectCell(Tours.GetHighestUncappedTour() + 1); }));
    }

    private async Task Start()
    {
        // A question may have stood before it for long, and been answered twice.
        if (isStarting || Tours.CurrentTour != null && !IsOnline()) return;
        isStarting = true;
        // Whoever practises needs nobody, and no line.
        if (Tours.CurrentTour != null)
        {
            await UserSession.Instance.Skill.UpdateSkill(Tours.GetCurrentTourId());
            AnalyticsDetail.MatchStartInformation(Analytics.SubEventNames.select_tour);
        }
        if (!HasTurnedAway) Signals.Get<TourWindowSignals>().Dispatch();
        isStarting = false;
    }
}
