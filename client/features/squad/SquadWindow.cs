using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The squads that go onto the fields, one for outdoors and one for the halls, each with two line-ups; beside them everybody whom the player has
/// or may still win. Every change is kept at once.
/// </summary>
public sealed partial class SquadWindow : AWindowController, IFoldsAway
{
    public enum LegendsSort { Rarity, Level, Tour, Type, Class, UnlockedNew }

    private const int Outdoor = 0, Indoor = 1;

    private static UserSession Me => UserSession.Instance;
    private static CharacterFixedDataHolder Legends => DataContainer.Instance.allCharactersDataHolderObj;

    /// <summary>Everybody there is, as the player has sorted them so far.</summary>
    private IReadOnlyList<CharacterFixedData> sorted = [];

    /// <summary>0 outdoors, 1 in the halls.</summary>
    public int m_currentTab => tabs.Chosen;

    private StadiumType Ground => m_currentTab == Indoor ? StadiumType.eIndoor : StadiumType.eOutdoor;

    protected override void AddListeners()
    {
        Message.Subscribe<CharacterUpgraded>(_ => Fill(), this);
        Message.Subscribe<CharacterCardAdded>(_ => Fill(), this);
        Message.Subscribe<ArrangedElsewhere>(_ => Fill(anew: true), this);
        DeckKeeper.Instance.Refused += OnRefused;
        board.Swapped += OnSwapped;
        board.SwapCancelled += legend => AnalyticsDetail.SwapCancelled(legend.id);
        board.Filled += OnArranged;
        board.Regretted += () => Fill(anew: true);
        board.PlayerInfoWindowSignal += ShowPlayerInfoWindow;
        board.PlayerCompareSignal += ShowPlayerCompareWindow;
    }

    protected override void RemoveListeners()
    {
        Message.Unsubscribe(this);
        DeckKeeper.Instance.Refused -= OnRefused;
    }

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        DeckKeeper.Instance.TakeUp();
        if (Ui is { } ui) ui.BackButtonClicked = OnSquadBack;
        academy.ShowDefaultAcademy();
        // Whoever has looked at a legend's page finds every card where it was; whoever was called away, his seven.
        if (ComesBack && sorted.Count > 0) Fill();
        else SortAnew();
        Appear(isNew: !ComesBack);
        if (!ComesBack) AnalyticsDetail.SquadEntered();
        Legends.CharacterUpgradeNotified();
    }

    private void SortAnew()
    {
        sorted = [.. Legends.CharacterFixedDataList.Where(static each => each.enabled)];
        // Batters and bowlers lie mixed until the player wants them in an order.
        sorted = [.. sorted.OrderBy(static each => each.locked).ThenByDescending(static each => each.characterRarity)];
        if (sort.Value != (int)LegendsSort.Rarity) sorted = Sorted((LegendsSort)sort.Value);
        Fill(anew: true);
        if (Legends.CharacterFixedDataList.Exists(static each => each is { enabled: true, isNew: true, locked: false, isInSquad: false }))
            sort.Value = (int)LegendsSort.UnlockedNew;
    }

    /// <summary>First the cards, then the coach, if nobody is busy by then.</summary>
    private void Appear(bool isNew = true)
    {
        HideCoach();
        if (isNew) board.ShowSquadCardAnim();
        this.After(SquadManager.AppearTime, () =>
        {
            if (IsVisible && !board.IsSwapping) SquadTutorial();
        }).InRealTime();
    }

    protected override void WhileHiding()
    {
        board.Deselect();
        if (Ui is { } ui && ui.BackButtonClicked == OnSquadBack) ui.BackButtonClicked = null;
        AnalyticsDetail.SquadLeft();
    }

    bool IFoldsAway.Fold() => board.PutBack() || academy.PutBack();

    private static UIController? Ui => Game.First<UIController>();

    /// <summary>Six can't play: he stays until there are seven, or those are back whom he has taken out.</summary>
    private void OnSquadBack()
    {
        if (!board.HasFreePlace)
        {
            UI_Close();
            return;
        }
        Trouble.Tell("Please fill empty slots");
        // The arrow works once.
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
    }

    /// <summary>Leads back to the squad, or into it, where a legend takes his place.</summary>
    /// <param name="partner">With whom he changes; otherwise the player says for whom he shall play.</param>
    public static void Call(CharacterFixedData legend, CharacterFixedData? partner = null)
    {
        var (frame, windows) = (UIFrame.Instance!, UIFrame.Instance!.windowLayer);
        while (windows.CurrentWindow is not SquadWindow && windows.GetWindowHistory().Any(static each => each.Screen is SquadWindow))
            frame.CloseCurrentWindow();
        if (windows.CurrentWindow is not SquadWindow) frame.OpenWindow(UIController.UIWindowName.SquadWindow);
        if (windows.CurrentWindow is not SquadWindow squad) return;
        if (partner == null)
        {
            squad.board.SwapPlayersInitiate(legend);
            return;
        }
        // Whoever was taken out may be meant.
        if (squad.board.HasFreePlace) squad.Fill(anew: true);
        if (!PlaysOneOf(legend, partner, squad.Ground)) squad.tabs.Chosen = Indoor - squad.m_currentTab;
        squad.board.Swap(legend, partner);
    }

    /// <summary>Somebody has just joined: for whom shall he play?</summary>
    public static void Welcome(CharacterFixedData fresh)
    {
        Doors.Open(UIController.UIWindowName.SquadWindow);
        if (UIFrame.Instance!.windowLayer.CurrentWindow is SquadWindow) Call(fresh);
    }

    /// <summary>Leads to those who play in the halls.</summary>
    public static void CallIndoors()
    {
        Doors.Open(UIController.UIWindowName.SquadWindow);
        if (UIFrame.Instance!.windowLayer.CurrentWindow is SquadWindow squad) squad.tabs.Chosen = Indoor;
    }

    /// <summary>
    /// One of them plays already, and the other one waits for it: on the ground that the player has before him,
    /// or on any where he comes from elsewhere.
    /// </summary>
    public static bool CanSwap(CharacterFixedData one, CharacterFixedData other) =>
        UIFrame.Instance!.windowLayer.GetWindowHistory().Select(static each => each.Screen).OfType<SquadWindow>().FirstOrDefault() is { } squad
        ? PlaysOneOf(one, other, squad.Ground)
            : PlaysOneOf(one, other, StadiumType.eOutdoor) || PlaysOneOf(one, other, StadiumType.eIndoor);

    private static bool PlaysOneOf(CharacterFixedData one, CharacterFixedData other, StadiumType ground) =>
        Me.SquadFor(ground).Contains(one.id) != Me.SquadFor(ground).Contains(other.id);

    /// <param name="anew">As it was written down last. Else whoever makes room in it keeps the room.</param>
    private void Fill(bool anew = false)
    {
        CharacterFixedData?[] mine = board.HasFreePlace && !anew ? board.Places
            : [.. Me.SquadFor(Ground).Select(Legends.GetCharacterById).OfType<CharacterFixedData>()];
        foreach (var legend in Legends.CharacterFixedDataList) legend.isInSquad = mine.Contains(legend);
        board.UpdateSquadDisplay(mine, sorted);
        board.PavilionTitle = $"PAVILION  {sorted.Count(static each => !each.locked)}/{sorted.Count}";
        ShowPresets();
        CheckAndEnableCopyBtn();
    }

    private void SortLegends(int by)
    {
        sorted = Sorted((LegendsSort)by);
        Fill();
    }

    /// <summary>Whom the player has already comes first. Those who are alike stay in the order in which they were.</summary>
    private CharacterFixedData[] Sorted(LegendsSort by)
    {
        var all = sorted.OrderBy(static each => each.locked);
        return [.. by switch
        {
            LegendsSort.Level => all.ThenByDescending(static each => each.level).ThenByDescending(static each => each.characterRarity)
                .ThenByDescending(static each => each.isbatsman),
            LegendsSort.Tour => all.ThenByDescending(static each => each.tourUnlockLevel).ThenByDescending(static each => each.characterRarity)
                .ThenByDescending(static each => each.isbatsman),
            LegendsSort.Type => all.ThenByDescending(static each => each.isbatsman).ThenByDescending(static each => each.characterRarity),
            LegendsSort.Class => all.ThenByDescending(static each => each.isbatsman).ThenByDescending(static each => each.mBattingClass)
                .ThenByDescending(static each => each.mBowlingClass),
            LegendsSort.UnlockedNew => all.ThenByDescending(static each => each.isNew),
            _ => all.ThenByDescending(static each => each.characterRarity).ThenByDescending(static each => each.isbatsman),
        }];
    }

    private void TabClicked(int tab)
    {
        room.Tone = tab == Indoor ? Role.Violet : Role.Own;
        board.Deselect();
        academy.PutBack();
        Fill(anew: true);
        Appear();
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.AcceptButtonClick);
    }

    private void OnSwapped(CharacterFixedData fresh, CharacterFixedData old)
    {
        OnArranged();
        AnalyticsDetail.Swapped(fresh.id, old.id);
    }

    private void OnArranged()
    {
        HideCoach();
        var before = Me.SquadFor(Ground).ToArray();
        SaveSquad(Ground, board.Squad);
        if (m_currentTab == Indoor) MissionStateManager.Instance.LobbyMissionState(squadManage: 1);
        CheckAndEnableCopyBtn();
        OfferOtherSquad(came: [.. Me.SquadFor(Ground).Except(before)], left: [.. before.Except(Me.SquadFor(Ground))]);
    }

    /// <summary>Only the line-up on show changes.</summary>
    private static void SaveSquad(StadiumType ground, IEnumerable<CharacterFixedData> squad)
    {
        var deck = Me.Deck.Clone();
        var ids = UserSession.PresetOf(deck, ground).Squad;
        string[] order = [.. squad.Select(static each => each.id)];
        if (order.Length < ids.Count) return;
        ids.Clear();
        ids.AddRange(order);
        foreach (var legend in Legends.CharacterFixedDataList) legend.isInSquad = order.Contains(legend.id);
        DeckKeeper.Instance.Arrange(deck);
    }

    private void OnRefused(string reason)
    {
        Trouble.Tell(reason);
        if (Object.IsActive) Fill(anew: true);
    }

    // Two line-ups for each ground.

    private void ShowPresets()
    {
        var (presets, primary) = m_currentTab == Indoor ? (Me.Deck.Indoor, Me.Deck.IndoorPrimary) : (Me.Deck.Outdoor, Me.Deck.OutdoorPrimary);
        for (var i = 0; i < toggles.Length; i++)
        {
            toggles[i].IsEnabled = i < presets.Count && presets[i].Squad.Count > 0;
            toggles[i].Role = i == primary ? Role.Own : Role.Plain;
        }
    }

    private void ChoosePreset(int preset)
    {
        var deck = Me.Deck.Clone();
        if (m_currentTab == Indoor) deck.IndoorPrimary = preset;
        else deck.OutdoorPrimary = preset;
        if (deck.Equals(Me.Deck)) return;
        DeckKeeper.Instance.Arrange(deck);
        board.Deselect();
        Fill(anew: true);
        board.ShowSquadCardAnim();
    }

    private void ShowPlayerInfoWindow(CharacterFixedData legend)
    {
        if (!legend.locked) AnalyticsDetail.LookedAt(legend);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.PlayerInfoWindow, new CardSignal(legend));
    }

    private static void ShowPlayerCompareWindow(CharacterFixedData legend)
    {
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.PlayerCompareWindow, new PlayerCompareProperties(legend));
    }
}
