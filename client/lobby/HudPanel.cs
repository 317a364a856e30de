using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>What a window wants of the strip along its top.</summary>
public sealed class HudPanelProperties : PanelProperties
{
    public bool mShowBackBtn { get; init; }
    public bool mShowMainMenuBtn { get; init; }
    public bool mShowProfileBtn { get; init; } = true;
    public bool mShowTrophyBtn { get; init; } = true;
    public bool mShowAcademyBtn { get; init; } = true;
    public bool mShowCoin { get; init; } = true;
    public bool mShowGems { get; init; } = true;
    public bool mShowInbox { get; init; }

    /// <summary>Coins and gems that the window is about to add: the old balance stays until they arrive.</summary>
    public int mCoins { get; init; }
    public int mGems { get; init; }

    /// <summary>Something is celebrated below: what the player owns is only seen, and nobody leaves by pressing where the way back has been.</summary>
    public bool IsOnlySeen { get; init; }

    /// <summary>Lets light run over the back button: this screen has shown all that it had.</summary>
    public bool BackButtonVfx { get; init; }

    /// <summary>Where new coins, gems and trophies fly from; without it they only count up.</summary>
    public Widget? flyPos { get; init; }

    public static HudPanelProperties ForLobby(Widget? flyPos = null, int coins = 0, int gems = 0) =>
        new() { mShowMainMenuBtn = true, mShowInbox = true, mCoins = coins, mGems = gems, flyPos = flyPos };

    public static HudPanelProperties ForWindow => new() { mShowBackBtn = true };
}

/// <summary>
/// The strip along the top of every menu: who I am, what I own. It lives as long as its frame and hears the balances while it is hidden,
/// so that they run from what the player saw last to what they are now.
/// </summary>
public sealed partial class HudPanel : APanelController<HudPanelProperties>
{
    private const int CoinsTab = 3, GemsTab = 4;
    internal const string Coins = "Coins", Gems = "Gems";
    private const double DoubleClick = 0.3;
    private double lastBack = -DoubleClick;

    private static UserSession Me => UserSession.Instance;
    internal static bool IsLobbyInFront => UIFrame.Instance?.GetCurrentWindow()?.ScreenId == nameof(LobbyWindow);

    internal Widget Profile => profile;
    internal Widget Trophies => trophyPlate;

    /// <summary>What the window below wants of it.</summary>
    internal HudPanelProperties? Asked => Properties;

    protected override void AddListeners()
    {
        Me.TrophyObservable.OnChanged += SetTrophyCount;
        Me.AcademyLevelObservable.OnChanged += SetAcademy;
        Me.AcademyXpObservable.OnChanged += SetAcademy;
        Me.CoinsObservable.OnChanged += coins.CountSoon;
        Me.GemsObservable.OnChanged += gems.CountSoon;
        Message.Subscribe<InboxChanged>(_ => CountLetters(), this);
        Message.Subscribe<TeamChanged>(_ => ShowTeam(), this);
    }

    protected override void RemoveListeners()
    {
        Me.TrophyObservable.OnChanged -= SetTrophyCount;
        Me.AcademyLevelObservable.OnChanged -= SetAcademy;
        Me.AcademyXpObservable.OnChanged -= SetAcademy;
        Me.CoinsObservable.OnChanged -= coins.CountSoon;
        Me.GemsObservable.OnChanged -= gems.CountSoon;
        Message.Unsubscribe(this);
    }

    protected override void OnPropertiesSet()
    {
        var asked = Properties ??= HudPanelProperties.ForLobby();
        trophies.GoOn();
        strip.TakesInput = !asked.IsOnlySeen;
        back.SetActive(asked.mShowBackBtn);
        back.IsEnabled = true;
        backVfx.SetActive(asked.BackButtonVfx);
        profile.SetActive(asked.mShowProfileBtn);
        trophyPlate.SetActive(asked.mShowTrophyBtn);
        academyPlate.SetActive(asked.mShowAcademyBtn);
        coinPlate.SetActive(asked.mShowCoin);
        gemPlate.SetActive(asked.mShowGems);
        inbox.SetActive(asked.mShowInbox);
        menu.SetActive(asked.mShowMainMenuBtn);

        ShowTeam();
        CountLetters();
        trophies.ShowRank();
        ShowBalances();
    }

    private void ShowTeam()
    {
        profile.Team = Me.Username.ToUpperInvariant();
        profile.Badge = DataContainer.Instance.globalInventoryHolder.BadgeOf(Me.userBadgeId);
        profile.HasNews = Preferences.Has(Constants.PlayerPrefNames.NewTeamBadge);
    }

    private void CountLetters() => news.Count = Doors.IsOpen(UIController.UIWindowName.UIInbox) ? DataContainer.Instance.inboxData.GetMessagesCount : 0;

    protected override void OnEnabled() => ShowBalances();

    protected override void WhileHiding()
    {
        coins.StopFlight();
        gems.StopFlight();
    }

    /// <summary>Everything that changed since the player last looked runs to what it is now.</summary>
    private void ShowBalances()
    {
        if (Properties is null || !Object.IsActive) return;
        Count();
        trophies.Count();
        academy.Count();
    }

    /// <summary>What was being celebrated is counted now.</summary>
    public void Count()
    {
        coins.Count();
        gems.Count();
    }

    /// <summary>One message at a time: this one waits for its answer first.</summary>
    public static bool IsSomethingTold => PopupManager.Instance.IsPopupEnabled || IsOpen(nameof(CoinRewardPopup))
        || IsOpen(nameof(SettingWindowV2)) || IsOpen(nameof(BadgeRewardScreen));

    private static bool IsOpen(string panel) => UIFrame.Instance?.IsPanelOpen(panel) == true;

    private void SetTrophyCount(Observable<int> _, int before, int now)
    {
        trophies.ShowRank();
        if (Properties != null && Object.IsActive) trophies.Count();
    }

    private void SetAcademy(Observable<int> _, int before, int now)
    {
        // Level and experience come one after the other.
        if (Properties != null && Object.IsActive) this.After(0, academy.Count);
    }

    /// <summary>A double click leads one window back, not two.</summary>
    public void OnClickBackBtn()
    {
        if (Time.RealNow - lastBack < DoubleClick) return;
        lastBack = Time.RealNow;
        SoundManager.Instance.PlaySFXSound(UIInteractionSounds.BackButtonClick);
        if (EscapeKey.LeavePopup()) return;
        back.IsEnabled = false;
        Signals.Get<HudPanelSignals>().Dispatch(HudPanelSignals.Back);
    }

    private static void OnClickMainMenuBtn()
    {
        SoundManager.Instance.PlaySFXSound(UIInteractionSounds.PopupClose);
        Signals.Get<HudPanelSignals>().Dispatch(HudPanelSignals.Settings);
    }

    private static void OnClickCoinPlusBtn() => GoToShelf(CoinsTab);
    private static void OnClickGemsPlusBtn() => GoToShelf(GemsTab);

    private static void GoToShelf(int tab)
    {
        SoundManager.Instance.PlaySFXSound(UIInteractionSounds.PopupClose);
        if (UIFrame.Instance?.GetCurrentWindow() is ShopWindow shop) shop.GoToShelf(tab);
        else Doors.Open(UIController.UIWindowName.ShopWindow, new ShopWindowProperty(tab));
    }

    private static void OnClickAcademyBtn()
    {
        SoundManager.Instance.PlaySFXSound(UIInteractionSounds.Selection);
        Doors.Open(UIController.UIWindowName.AcademyV2Window);
    }

    private static void OnClickPlayerProfileBtn() => Doors.Open(UIController.UIWindowName.UIProfile, ProfileProperties.Own);

    /// <summary>At the end of the plate: below its middle lies the shop.</summary>
    public void ShowVanishingText() =>
        VanishTextPopUp.Instance.ShowPopUp(VanishingPopupItemTypes.ArrowUp, "TAP TO EDIT\nYOUR PROFILE",
            profile.Middle + new System.Numerics.Vector2(profile.Width / 2 - 16, -profile.Height / 2), about: profile);

    public void ShowTrophyVanishingObj(string words) =>
        VanishTextPopUp.Instance.ShowPopUp(VanishingPopupItemTypes.ArrowUp, words, trophyPlate.Middle - new System.Numerics.Vector2(0, trophyPlate.Height / 2), about: trophyPlate);

    private static void OnInboxBtn()
    {
        if (DataContainer.Instance.inboxData.GetMessagesCount > 0) Doors.Open(UIController.UIWindowName.UIInbox);
        else GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "NO MESSAGES");
    }
}
