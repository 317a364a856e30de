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

    private const int MatchesBeforeMusic = 4;

    private LobbyCharacterManager? ground;
    private Tween? patience;
    private Routine? day;
    private HouseWay? wayBack;
    private bool isEntered;

    /// <summary>In the lower right corner: the squad, and what it may wear.</summary>
    public int KeysInCorner => squadPanel.Children.Count(static key => key.ActiveSelf);

    /// <summary>The squad stands, and its player may look around.</summary>
    public bool IsReady => !defaultPanel.ActiveSelf;

    /// <summary>The player looks at it, and nothing else is told.</summary>
    public bool IsQuiet => IsVisible && ReferenceEquals(UIFrame.Instance?.GetCurrentWindow(), this) && !HudPanel.IsSomethingTold;

    /// <summary>There are new ones with each visit.</summary>
    public LobbyOffers Offers { get; private set; }

    public LobbyWindow() => Offers = new LobbyOffers(this);

    protected override void AddListeners()
    {
        Signals.Get<KitPanelSignals>().AddListener(OnHandleKitPanelSignals);
        Message.Subscribe<MissionsChanged>(_ => missions.Update(), this);
        Message.Subscribe<EventChanged>(_ => eventMode.Update(), this);
        Message.Subscribe<TeamChanged>(_ => { if (IsReady) ground.OrNull()?.FollowSquad(); }, this);
        Message.Subscribe<LateGains>(static late => ShowLate(late.Gains), this);
        DataContainer.Instance.friendsData.ListsChanged += OnFriends;
        DataContainer.Instance.friendsData.friendsOnlineStateChange += OnFriend;
    }

    protected override void RemoveListeners()
    {
        Message.Unsubscribe(this);
        Signals.Get<KitPanelSignals>().RemoveListener(OnHandleKitPanelSignals);
        DataContainer.Instance.friendsData.ListsChanged -= OnFriends;
        DataContainer.Instance.friendsData.friendsOnlineStateChange -= OnFriend;
        LeaveGround();
        // The frame may go with the window still open.
        if (isEntered) SceneManagement.Instance?.UnloadScene(SceneName, shouldPreserve: true);
    }

    protected override void OnPropertiesSet()
    {
        UpdateTiles();
        // A popup that closes sets the window up again, but nobody had left. What it brought flies up now.
        if (isEntered)
        {
            if (defaultPanel.ActiveSelf) return;
            ShowHud();
            LegendTile.TickOff();
            // Somebody may have come to him meanwhile.
            if (DataContainer.Instance.allCharactersDataHolderObj.Newcomer is { } latest && ground.OrNull() is { } here && here.Newcomer != latest)
                here.LoadStuffForHomeLobby();
            return;
        }
        (isEntered, Offers) = (true, new LobbyOffers(this));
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

    protected override void OnUpdate()
    {
        if (AppConfig.IsDeveloper && Game.Current.Host.KeysPressed.Contains(Key.F8)) UIFrame.Instance!.OpenHapticWindow(true);
        // Half a key under the words of a hint is neither read nor pressed.
        overHeads.SetActive(!VanishTextPopUp.Instance.Covers(overHeads));
        stars.Follow(IsReady ? ground.OrNull() : null);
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
        ground.HideLoadingScreen += newcomer.Update;
        ground.LoadingProgression += LoadingProgressionAction;
        newcomer.Enter(ground);
        AppConfig.Servers.NameHouse?.Invoke(UserSession.Instance.Username);
        ground.LoadStuffForHomeLobby();
        stars.Choose(Game.Current.Find<MatchFlow>()?.Result);
    }

    /// <summary>It outlives the window, and must not hold it.</summary>
    private void LeaveGround()
    {
        if (ground is not { } left) return;
        left.HideLoadingScreen -= HideLoading;
        left.HideLoadingScreen -= newcomer.Update;
        left.LoadingProgression -= LoadingProgressionAction;
    }

    /// <summary>At home there is only the way out.</summary>
    public void OnEscape()
    {
        // The coach may have dimmed it.
        if (!defaultPanel.ActiveSelf && Game.Service<Canvases>().WidgetAt(squad.Middle) is var hit && (hit is Spotlight || ReferenceEquals(hit, squad)))
            Doors.AskToLeave(Root);
    }

    private void LoadingProgressionAction(int loaded, int target) =>
        (loadingBar.Value, loadingBar.Text) = (loaded / (float)Math.Max(1, target), $"{100 * loaded / Math.Max(1, target)}%");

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
        newcomer.Update();
        ShowHud();
        // News in the strip may have led him on already.
        if (!isEntered) return;
        TutorialV2Controller.Instance.GuideThroughLobby();
        Showcase.OpenPostponed();
        PushNotificationManager.Instance.Init();
        DailyRewardHolder.Remind();
        day?.Stop();
        day = Run(CountDay());
        if (HouseWay.HasWayBack) Run((wayBack ??= new HouseWay(Root)).OfferWayBack(() => IsQuiet));
        LegendTile.TickOff();
        UpdateTiles();
        _ = league.FetchLeagueUserRank();
        Offers.Begin();
        if (Game.Current.Find<IMatchOfFlow>() is { } match) match.comingBackToLobbyFromGameplay = false;
        new Introductions(this, tiles).Begin();
        if (!RoomDoor.FollowLink() && DataContainer.Instance.toursData.ShouldShowShield()) frame.ShowPanel(UIPanelName.CoinRewardPopup);
    }

    private void ShowHud() => UIFrame.Instance!.ShowPanel(UIPanelName.HudPanel, HudPanelProperties.ForLobby(flyPos: Root));

    private void UpdateTiles()
    {
        foreach (var tile in tiles) tile.Update();
        nextMusic.SetActive(LobbyTile.IsDue(MatchesBeforeMusic));
    }

    private void OnFriends()
    {
        friends.Update();
        wheel.Update();
    }

    private void OnFriend(string userId) => OnFriends();

    /// <summary>A legend who still waits makes room.</summary>
    public void IntroduceEvents()
    {
        LegendTile.TickOff();
        UpdateTiles();
        new Introductions(this, tiles).IntroduceEvents();
    }

    /// <summary>Clocks run while one looks; a new day may begin, and a new week.</summary>
    private IEnumerable<Wait> CountDay()
    {
        const int patience = 15;
        for (var over = 0; ;)
        {
            daily.Update();
            missions.Update();
            over = TimeUtils.GetTimeRemaining(UserSession.Instance.LoginTill) == TimeSpan.Zero || TimeUtils.NewGiftsWait()
                || DataContainer.Instance.missionData.IsOver ? over + 1 : 0;
            if (over % patience == 1) _ = BeginDay();
            yield return Wait.RealSeconds(1);
        }
    }

    /// <summary>What it brings stands in his record, and that a new week of gifts begins. What he has left behind yesterday comes by letter.</summary>
    private static async Task BeginDay()
    {
        if (!await UserSession.Instance.Refresh()) return;
        await MissionStateManager.Instance.Read();
        await DataContainer.Instance.inboxData.UpdateInfoMessages();
    }

    /// <summary>The line was cut when he bought or claimed it. Badges have a celebration of their own, and whoever plays finds it in his purse.</summary>
    private static void ShowLate(IReadOnlyList<Gain> gains)
    {
        _ = MissionStateManager.Instance.Read();
        if (GameFlowManager.Instance.GetCurrentGameFlowState != GameFlowState.eLobbyState || gains.Any(static gain => gain.Type == RewardType.squdBadge))
            return;
        Showcase.Open([.. gains.Where(static gain => gain.Count > 0)], occasion: "IT HAS ARRIVED");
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
                    static () => Signals.Get<LobbyPanelSignals>().Dispatch(SignalHolderForLobbyPanel.eOnTourClick),
                    static part => Doors.Open(UIWindowName.CustomizationWindow, new CustomizationPanelProperties(1, part == ModelMeshType.eBat ? 0 : 1)));
                break;
        }
    }

    private static void PlayNextBg()
    {
        if (BgSoundManager.Instance.GetBgMusicOnOffStatus()) BgSoundManager.Instance.PlayNextBgMusic();
        else BgSoundManager.Instance.SetBgMusicOnOffStatus(true);
        GenericToastMsg.Instance.ShowToast(ToastIcon.None, $"{{music}} NOW PLAYING: {BgSoundManager.Instance.CurrentTitle}");
    }
}
