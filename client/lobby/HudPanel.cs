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
    private const string Coins = "Coins", Gems = "Gems", Trophies = "Trophies";
    private const int MostCups = 15;

    private static UserSession Me => UserSession.Instance;

    protected override void AddListeners()
    {
        Me.CoinsObservable.OnChanged += SetCoins;
        Me.GemsObservable.OnChanged += SetGems;
        Me.TrophyObservable.OnChanged += SetTrophyCount;
        Me.AcademyXpObservable.OnChanged += SetAcademy;
        Me.AcademyLevelObservable.OnChanged += SetAcademy;
    }

    protected override void RemoveListeners()
    {
        Me.CoinsObservable.OnChanged -= SetCoins;
        Me.GemsObservable.OnChanged -= SetGems;
        Me.TrophyObservable.OnChanged -= SetTrophyCount;
        Me.AcademyXpObservable.OnChanged -= SetAcademy;
        Me.AcademyLevelObservable.OnChanged -= SetAcademy;
    }

    protected override void OnPropertiesSet()
    {
        var asked = Properties ??= HudPanelProperties.ForLobby();
        back.SetActive(asked.mShowBackBtn);
        back.IsEnabled = true;
        profile.SetActive(asked.mShowProfileBtn);
        trophy.SetActive(asked.mShowTrophyBtn);
        academy.SetActive(asked.mShowAcademyBtn);
        coins.SetActive(asked.mShowCoin);
        gems.SetActive(asked.mShowGems);
        inbox.SetActive(asked.mShowInbox);
        menu.SetActive(asked.mShowMainMenuBtn);

        profile.Team = Me.Username.ToUpperInvariant();
        profile.Badge = DataContainer.Instance.globalInventoryHolder.BadgeOf(Me.userBadgeId);
        trophy.Rank = DataContainer.Instance.trophyHolder.GetCurrentTrophyBadgeName().ToUpperInvariant();
        news.Count = Doors.IsOpen(UIController.UIWindowName.UIInbox) ? DataContainer.Instance.inboxData.GetMessagesCount : 0;
        SetAcademy();
        ShowBalances();
    }

    protected override void OnEnabled() => ShowBalances();

    private void SetCoins(Observable<int> _, int before, int now) => ShowBalances();
    private void SetGems(Observable<int> _, int before, int now) => ShowBalances();
    private void SetTrophyCount(Observable<int> _, int before, int now) => ShowBalances();
    private void SetAcademy(Observable<int> _, int before, int now) => SetAcademy();

    private void SetAcademy()
    {
        var next = DataContainer.Instance.academyHolder.GetLevelXp(Me.AcademyLevel);
        (academy.Level, academy.Points, academy.Next) = (Me.AcademyLevel, Me.AcademyXp, next);
    }

    private void ShowBalances()
    {
        if (Properties is null || !Object.IsActive) return;
        if (Properties.mCoins <= 0) Run(coins, coinBurst, Coins, Me.Coins);
        if (Properties.mGems <= 0) Run(gems, gemBurst, Gems, Me.Gems);
        RunTrophies();
    }

    /// <summary>From the balance that the player saw last to the present one.</summary>
    private void Run(CurrencyPlate plate, CoinShatterUI burst, string key, int now)
    {
        if (!Preferences.Has(key)) Preferences.Set(key, now);
        var seen = Preferences.GetInt(key);
        if (plate.Amount == now && seen == now) return;
        plate.Amount = seen;
        if (seen == now) return;
        Preferences.Set(key, now);
        // On the next frame everything stands in its place.
        if (Properties!.flyPos.OrNull() is { } from) this.After(0, () => burst.Play(from, plate.Counter, now - seen));
        plate.RunTo(now);
        SoundManager.Instance.PlaySFXSound(UIInteractionSounds.CurrencyAddOnTophud);
    }

    private void RunTrophies()
    {
        if (!Preferences.Has(Trophies)) Preferences.Set(Trophies, Me.Trophy);
        var (seen, now) = (Preferences.GetInt(Trophies), Me.Trophy);
        if (seen == now)
        {
            if (trophy.Trophies == 0) trophy.Trophies = now;
            return;
        }
        trophy.CancelTweens();
        trophy.Trophies = seen;
        Preferences.Set(Trophies, now);
        if (now > seen && Properties!.flyPos.OrNull() is { } from) trophyFlight.AddStars(from.Middle, trophy, Math.Min(now - seen, MostCups));
        trophy.Tween(1, t => trophy.Trophies = (int)(seen + (now - seen) * t)).After(0.2f).Then(() => trophy.Punch());
    }

    public void OnClickBackBtn()
    {
        back.IsEnabled = false;
        Signals.Get<HudPanelSignals>().Dispatch(1);
    }

    private static void OnClickMainMenuBtn() => Signals.Get<HudPanelSignals>().Dispatch(2);
    private static void OnClickPlusBtn() => Doors.Open(UIController.UIWindowName.ShopWindow);
    private static void OnClickAcademyBtn() => Doors.Open(UIController.UIWindowName.AcademyV2Window);
    private static void OnClickPlayerProfileBtn() => Doors.Open(UIController.UIWindowName.UIProfile);

    private static void OnClickTrophyBtn()
    {
        if (UIFrame.Instance?.GetCurrentWindow()?.ScreenId != nameof(TourWindow)) Doors.Open(UIController.UIWindowName.TrophyRoadWindow);
    }

    private static void OnInboxBtn()
    {
        if (DataContainer.Instance.inboxData.GetMessagesCount > 0) Doors.Open(UIController.UIWindowName.UIInbox);
        else GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "NO MESSAGES");
    }
}
