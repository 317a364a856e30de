using Quorvale.Engine;
using static Quorvale.UIController;

namespace Quorvale;

/// <summary>The home between matches: the player's squad at its training, and the ways to everything else.</summary>
public sealed partial class LobbyWindow : AWindowController, IAnswersEscape
{
    private const string SceneName = Constants.Scenes.LobbyScene;

    /// <summary>A legend who does not load must not keep the player out of his lobby.</summary>
    private const float Patience = 15;

    /// <summary>So many megabytes of garbage are worth a short pause.</summary>
    private const int WorthAPause = 30;

    private LobbyCharacterManager? ground;
    private CharacterId[] starPlayers = [];
    private Tween? patience;
    private bool isEntered, isAtNewcomer;
    private Widget? pointedAt;

    /// <summary>In the lower right corner: the squad, and what it may wear.</summary>
    public int KeysInCorner => squadPanel.Children.Count(static key => key.ActiveSelf);

    /// <summary>The squad stands, and its player may look around.</summary>
    public bool IsReady => !defaultPanel.ActiveSelf;

    /// <summary>He has been asked something since he came in: other questions wait for his next visit.</summary>
    public bool HasAsked { get; private set; }

    protected override void AddListeners()
    {
        Signals.Get<KitPanelSignals>().AddListener(OnHandleKitPanelSignals);
        Message.Subscribe<MissionsChanged>(_ => MissionNotificationUpdate(), this);
        Message.Subscribe<EventChanged>(_ => SetEventMode(), this);
        Message.Subscribe<LateGains>(static late => ShowLate(late.Gains), this);
        DataContainer.Instance.friendsData.ListsChanged += FriendsNotificationUpdate;
        DataContainer.Instance.friendsData.friendsOnlineStateChange += OnFriend;
    }

    protected override void RemoveListeners()
    {
        Message.Unsubscribe(this);
        Signals.Get<KitPanelSignals>().RemoveListener(OnHandleKitPanelSignals);
        DataContainer.Instance.friendsData.ListsChanged -= FriendsNotificationUpdate;
        DataContainer.Instance.friendsData.friendsOnlineStateChange -= OnFriend;
        LeaveGround();
        // The frame may go with the window still open.
        if (isEntered) SceneManagement.Instance?.UnloadScene(SceneName, shouldPreserve: true);
    }

    protected override void OnPropertiesSet()
    {
        UpdateBadges();
        // A popup that closes sets the window up again, but nobody had left. What it brought flies up now.
        if (isEntered)
        {
            if (defaultPanel.ActiveSelf) return;
            ShowHud();
            ShowFirstReward();
            // Somebody may have come to him meanwhile.
            if (DataContainer.Instance.allCharactersDataHolderObj.Newcomer is { } latest && ground.OrNull() is { } here && here.Newcomer != latest)
                here.LoadStuffForHomeLobby();
            return;
        }
        (isEntered, HasAsked) = (true, false);
        _ = DataContainer.Instance.friendsData.AskForNews();
        // After a defeat somebody may have written.
        if (UserSession.Instance is { MatchPlayed: > 0, myUser.CloudData.WinStreak: 0 }) _ = DataContainer.Instance.inboxData.UpdateInfoMessages();
        defaultPanel.SetActive(true);
        defaultPanel.Opacity = GlobalLoadingPanel.LobbyStands ? 0 : 1;
        foreach (var panel in new Widget[] { leftSidePanel, rightSidePanel, squadPanel }) panel.SetActive(false);
        patience = this.After(Patience, HideLoading);
        if (TutorialV2Controller.Instance.CheckForTutorial())
        {
            // The frame has to stand before the next one takes its place.
            this.After(0, TutorialV2Controller.Instance.BeginBattingTutorial);
            return;
        }
        SceneManagement.Instance.LoadScene(SceneName, EnterGround, HideLoading);
    }

    /// <summary>The best player of the last match has a star over his head.</summary>
    protected override void OnUpdate()
    {
        if (AppConfig.IsDeveloper && Game.Current.Host.KeysPressed.Contains(Key.F8)) UIFrame.Instance!.OpenHapticWindow(true);
        LookWherePointed();
        for (var i = 0; i < starPlayers.Length; i++)
        {
            var place = defaultPanel.ActiveSelf ? null : ground.OrNull()?.StarOf(starPlayers[i]);
            // What the lobby has to say comes first.
            stars[i].SetActive(place != null && !VanishTextPopUp.Instance.Active);
            if (place is { } at) stars[i].At = at + new System.Numerics.Vector2(0, 8 * MathF.Sin((float)Time.RealNow * 2 + i));
        }
    }

    /// <summary>Clocks hurry nobody: they are there for whoever points at what they belong to.</summary>
    private void LookWherePointed()
    {
        var now = Game.Service<Canvases>().Pointers.Hovered;
        if (ReferenceEquals(now, pointedAt)) return;
        pointedAt = now;
        MissionNotificationUpdate();
        if (ReferenceEquals(now, league)) _ = FetchLbUserRank();
        ShowShop();
        OnDailyRewardStartUpdate();
    }

    private void ShowShop()
    {
        var isOpen = RemoteConfigService.Instance.RemoteConfigData.ShopBtnState && Doors.IsOpen(UIWindowName.ShopWindow);
        (shop.Flag, shop.FlagRole) = !isOpen ? ("OPENING SOON", Role.Slate)
            : ShopWindowDataFetch.HasGift ? ("FREE", Role.Gain)
            : (ReferenceEquals(pointedAt, shop) ? "OPEN NOW" : "", Role.Own);
    }

    protected override void WhileHiding()
    {
        isEntered = false;
        patience?.Cancel();
        var frame = UIFrame.Instance;
        frame?.HidePanel(UIPanelName.KitPanel);
        frame?.HidePanel(UIPanelName.BoosterPanel);
        frame?.HidePanel(UIPanelName.HudPanel);
        SceneManagement.Instance.UnloadScene(SceneName, shouldPreserve: true);
    }

    private void EnterGround()
    {
        LeaveGround();
        ground = LobbyCharacterManager.In(SceneManagement.Instance.Find(SceneName)!);
        ground.HideLoadingScreen += HideLoading;
        ground.HideLoadingScreen += ShowNewcomer;
        ground.LoadingProgression += LoadingProgressionAction;
        isAtNewcomer = false;
        AppConfig.Servers.NameHouse?.Invoke(UserSession.Instance.Username);
        ground.LoadStuffForHomeLobby();
        // After a defeat nobody shines.
        starPlayers = Game.Current.Find<MatchFlow>()?.Result is { Won: true } result ? [result.StarBatsman, result.StarBowler] : [];
    }

    /// <summary>It outlives the window, and must not hold it.</summary>
    private void LeaveGround()
    {
        if (ground is not { } left) return;
        left.HideLoadingScreen -= HideLoading;
        left.HideLoadingScreen -= ShowNewcomer;
        left.LoadingProgression -= LoadingProgressionAction;
    }

    /// <summary>At home there is only the way out.</summary>
    public void OnEscape()
    {
        // The coach may have dimmed it.
        if (!defaultPanel.ActiveSelf && Game.Service<Canvases>().WidgetAt(squad.Middle) is var hit && (hit is Spotlight || ReferenceEquals(hit, squad)))
            Doors.AskToLeave(Root);
    }

    private void LookAtNewcomer(bool isAtHim)
    {
        isAtNewcomer = isAtHim && ground.OrNull()?.Newcomer != null;
        ground.OrNull()?.LookAtNewcomer(isAtNewcomer);
        ShowNewcomer();
    }

    private void ShowNewcomer()
    {
        newcomer.SetActive(ground.OrNull()?.Newcomer != null);
        newcomer.Text = isAtNewcomer ? "BACK TO THE SQUAD" : $"{{star}} MEET {ground.OrNull()?.Newcomer?.mCharacterName.ToUpperInvariant()}";
    }

    private void LoadingProgressionAction(int loaded, int target) => loadingBar.Value = loaded / (float)Math.Max(1, target);

    private void HideLoading()
    {
        patience?.Cancel();
        if (!isEntered || IsDestroyed || !defaultPanel.ActiveSelf) return;
        // Many menus leave much behind, and nobody sees anything yet.
        Game.Current.Host.GiveMemoryBack(WorthAPause);
        defaultPanel.SetActive(false);
        ReadyAhead.OnSquadStands();
        var frame = UIFrame.Instance!;
        frame.HideLoadScreen(true);
        frame.SetEnableVfxOnTouch(true);
        frame.ShowPanel(UIPanelName.KitPanel);
        frame.ShowPanel(UIPanelName.BoosterPanel);
        leftSidePanel.ComeFrom(-500, 0);
        rightSidePanel.ComeFrom(500, 0);
        squadPanel.ComeFrom(0, -400);
        ShowNewcomer();
        ShowHud();
        // News in the strip may have led him on already.
        if (!isEntered) return;
        TutorialV2Controller.Instance.GuideThroughLobby();
        Showcase.OpenPostponed();
        ShowOffers();
        IntroduceArrival();
        if (!RoomDoor.FollowLink() && DataContainer.Instance.toursData.ShouldShowShield()) frame.ShowPanel(UIPanelName.CoinRewardPopup);
    }

    private void ShowHud() => UIFrame.Instance!.ShowPanel(UIPanelName.HudPanel, HudPanelProperties.ForLobby(flyPos: Root));

    private void UpdateBadges()
    {
        ShowShop();
        var legends = DataContainer.Instance.allCharactersDataHolderObj;
        squad.Flag = legends.GetNewPlayerCount > 0 ? "NEW LEGEND" : "";
        OnDailyRewardStartUpdate();
        ShowLeague();
        SetEventMode();
        // What isn't open yet waits quietly.
        (room.Flag, room.IsLocked) = RoomDoor.IsOpen ? ("", false) : ($"AT {RoomDoor.Trophies} {{cup}}", true);
        FriendsNotificationUpdate();
        MissionNotificationUpdate();
        inventory.News = Goods.NewItems.Count.ToString();
        squad.News = legends.GetNewPlayerCount > 0 ? "" : legends.GetCharacterUpgradeCount.ToString();
        HideWhatIsToCome();
    }

    /// <summary>A prize or a result that waits, or a last chance.</summary>
    private void SetEventMode()
    {
        var now = EventAPIFetch.Instance;
        var isLastDay = now.CurrentEvent is { } running && TimeUtils.GetTimeRemaining(running.EndTime / 1000) is { TotalDays: > 0 and < 1 };
        eventMode.IsLocked = !EventAPIFetch.IsOpen;
        (eventMode.Flag, eventMode.FlagRole) = !EventAPIFetch.IsOpen ? ($"AT {EventAPIFetch.trophyRequiredForTheEvents} {{cup}}", Role.Slate)
            : now.IsParticipatedInEventAndRewardNotClaimed ? ("PRIZE", Role.Gain)
            : now.ResultWaits ? ("RESULT", Role.Gain)
            : (isLastDay ? "LAST DAY" : "", Role.Slate);
    }

    /// <summary>How many rewards wait; whoever has done all for today, or points at them, sees when the next day begins.</summary>
    private void MissionNotificationUpdate()
    {
        var data = DataContainer.Instance.missionData;
        missions.News = data.GetMissionCount.ToString();
        (missions.Flag, missions.FlagRole) = (data.IsAllClaimed ? ClockText.Short(TimeUtils.GetTimeRemaining(data.missionRoot!.Mission.MissionEndTime))
            : ReferenceEquals(pointedAt, missions) ? ClockText.Whole(TimeUtils.GetTimeRemaining(UserSession.Instance.LoginTill)) : "", Role.Slate);
    }

    private void FriendsNotificationUpdate()
    {
        var social = DataContainer.Instance.friendsData;
        friends.News = (social.friendRequestsReceived.Count + social.receivedGifts.Count).ToString();
        friends.Flag = social.OnlineFriends > 0 ? $"{social.OnlineFriends} ONLINE" : "";
        // Friends bring spins, and the wheel waits behind them, too.
        var spins = UserSession.Instance.SpinCount;
        wheel.News = spins > 1 ? spins.ToString() : "";
        wheel.SetActive(spins > 0 && !IsToCome(wheel));
    }

    private void OnFriend(string userId) => FriendsNotificationUpdate();

    /// <summary>Which gift comes next, and whether it waits or how long it still takes. After the seventh the next week begins at midnight.</summary>
    private void OnDailyRewardStartUpdate()
    {
        daily.SetActive(!TimeUtils.DailyRewardHasEnded() && !IsToCome(daily));
        if (!Doors.IsOpen(UIWindowName.DailyRewardsWindow)) return;
        daily.Gift = DataContainer.Instance.dailyRewardHolder.Next is { } next ? RewardLook.Of(next.RewardType, next.RewardItem, 1) : null;
        daily.Text = $"DAY {TimeUtils.GetCurrentDay() + 1}";
        (daily.Flag, daily.FlagRole) = TimeUtils.DailyRewardHasClaim() ? ("CLAIM", Role.Gain)
            : (ReferenceEquals(pointedAt, daily) ? ClockText.Digits(TimeUtils.GetDailyRewardTimeRemaining()) : "", Role.Slate);
    }

    private void OnHandleKitPanelSignals(SignalHolderForKitPanel answer)
    {
        switch (answer)
        {
            case SignalHolderForKitPanel.eResponseKitSlotIsFull:
                UIFrame.Instance!.ShowPanel(UIPanelName.GenericErrorPanel, new GenericErrorProperties(GenericErrorPopupType.KitSlotFullWarning, null,
                    isRematch: false, isMaster: true, static () => Signals.Get<KitPanelSignals>().Dispatch(SignalHolderForKitPanel.eWantToPlayWithFullKitSlots),
                    noAction: null, (KitPanel.WordsToOpen, KitPanel.OpenReady)));
                break;
            // Among the tours one is there already.
            case SignalHolderForKitPanel.eResponseKitSlotIsEmpty or SignalHolderForKitPanel.eWantToPlayWithFullKitSlots when IsVisible:
                GearWarning.Before(isRematch: false, isMaster: true,
                    static () => Signals.Get<LobbyPanelSignals>().Dispatch((int)SignalHolderForLobbyPanel.eOnTourClick),
                    static part => Doors.Open(UIWindowName.CustomizationWindow, new CustomizationPanelProperties(1, part == ModelMeshType.eBat ? 0 : 1)));
                break;
        }
    }

    private static void Go(UIWindowName window, SignalHolderForLobbyPanel signal) =>
        Doors.Pass(window, () => Signals.Get<LobbyPanelSignals>().Dispatch((int)signal));

    private static void OnClickSquadBtn() => Go(UIWindowName.SquadWindow, SignalHolderForLobbyPanel.eOnSquadClick);
    private static void OnClickInventoryBtn() => Doors.Open(UIWindowName.CustomizationWindow, new CustomizationPanelProperties());
    private static void OnClickLeaderboardBtn() => Go(UIWindowName.LeagueRankingControllerWindow, SignalHolderForLobbyPanel.eOnLeaderboardClick);
    private static void OnClickEventModeBtn()
    {
        if (EventAPIFetch.IsOpen) Go(UIWindowName.EventModeSelectionWindow, SignalHolderForLobbyPanel.eOnEventModeClick);
        else
            UnlockPreview.Show("EVENTS", EventAPIFetch.trophyRequiredForTheEvents, EventKind.All[0].Rules,
                ground: StadiumName.Indoor_Kolkata, promise: "WHO SCORES THE MOST?");
    }

    private static void OnClickCustomRoom()
    {
        AnalyticsDetail.RoomsVisited();
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CustomRoomClick);
        if (RoomDoor.IsOpen) Doors.Open(UIWindowName.CustomRoom);
        else
            UnlockPreview.Show("ROOMS", RoomDoor.Trophies, RoomDoor.About, AppConfig.Servers is { IsHere: true, Visited: null }
                ? ("HOST A GAME", RoomDoor.LetFriendsIn) : null, promise: "YOU AND YOUR FRIENDS, ON ANY GROUND");
    }

    private static void OnMissionsBtn() => Doors.Open(UIWindowName.MissionWindow);
    private static void OnDailyRewardBtn() => Doors.Open(UIWindowName.DailyRewardsWindow);

    private static void OnClickFriends()
    {
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CustomRoomClick);
        if (InternetChecker.connected) Doors.Open(UIWindowName.UIFriendSystem);
        else Trouble.Tell("CHECK INTERNET CONNECTION");
    }

    private static void PlayNextBg()
    {
        if (BgSoundManager.Instance.GetBgMusicOnOffStatus()) BgSoundManager.Instance.PlayNextBgMusic();
        else BgSoundManager.Instance.SetBgMusicOnOffStatus(true);
        GenericToastMsg.Instance.ShowToast(ToastIcon.None, $"{{music}} NOW PLAYING: {BgSoundManager.Instance.CurrentTitle}");
    }

    private static void OnClickShopBtn()
    {
        if (RemoteConfigService.Instance.RemoteConfigData.ShopBtnState) Doors.Open(UIWindowName.ShopWindow, new ShopWindowProperty(0));
        else Trouble.Tell("Coming soon!");
    }
}
