using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The squad that goes onto the field, and below it everybody whom the player has or may still win.</summary>
public sealed partial class SquadWindow : AWindowController
{
    private enum LegendsSort { Rarity, Level, Tour, Type, Class, UnlockedNew }

    private CharacterFixedData? newcomer;
    private bool isSaving;

    private static UserSession Me => UserSession.Instance;
    private static CharacterFixedDataHolder Legends => DataContainer.Instance.allCharactersDataHolderObj;

    protected override void AddListeners()
    {
        Message.Subscribe<CharacterUpgraded>(_ => Fill(), this);
        Message.Subscribe<CharacterCardAdded>(_ => Fill(), this);
    }

    protected override void RemoveListeners() => Message.Unsubscribe(this);

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        Fill();
        if (Pavilion.Any(static each => each is { isNew: true, locked: false })) sort.Value = (int)LegendsSort.UnlockedNew;
    }

    protected override void WhileHiding() => newcomer = null;

    private void Fill()
    {
        var mine = Me.Squad.Select(Legends.GetCharacterById).OfType<CharacterFixedData>().ToArray();
        foreach (var legend in Legends.CharacterFixedDataList) legend.isInSquad = mine.Contains(legend);
        Show(squad, mine.Where(static each => each.isbatsman).Concat(mine.Where(static each => !each.isbatsman)), OnSquadCard);
        SortLegends(sort.Value);
        var owned = Legends.CharacterFixedDataList.Count(static each => each is { enabled: true, locked: false });
        pavilionTitle.Text = $"PAVILION  {owned}/{Legends.CharacterFixedDataList.Count(static each => each.enabled)}";
        ShowSwap();
    }

    private static IEnumerable<CharacterFixedData> Pavilion => Legends.CharacterFixedDataList.Where(static each => each is { enabled: true, isInSquad: false });

    /// <summary>Whom the player has already comes first, then whoever is closest.</summary>
    private void SortLegends(int by)
    {
        var all = Pavilion.OrderBy(static each => each.locked);
        all = (LegendsSort)by switch
        {
            LegendsSort.Level => all.ThenByDescending(static each => each.level).ThenByDescending(static each => each.characterRarity),
            LegendsSort.Tour => all.ThenByDescending(static each => each.locked ? -each.tourUnlockLevel : each.tourUnlockLevel).ThenByDescending(static each => each.characterRarity),
            LegendsSort.Type => all.ThenByDescending(static each => each.isbatsman).ThenByDescending(static each => each.characterRarity),
            LegendsSort.Class => all.ThenByDescending(static each => each.isbatsman).ThenBy(static each => each.class_),
            LegendsSort.UnlockedNew => all.ThenByDescending(static each => each.isNew).ThenByDescending(static each => each.IsUpgradable),
            _ => all.ThenByDescending(static each => each.characterRarity).ThenByDescending(static each => each.isbatsman),
        };
        Show(pavilion, all.ThenBy(static each => each.tourUnlockLevel).ThenBy(static each => each.mCharacterId), static legend => Open(legend));
    }

    /// <summary>Cards that stand already only take another legend.</summary>
    private static void Show(Widget row, IEnumerable<CharacterFixedData> legends, Action<CharacterFixedData> clicked)
    {
        var i = 0;
        foreach (var legend in legends)
        {
            if (i == row.Children.Count) new SquadCard(row, clicked);
            ((SquadCard)row.Children[i++]).Take(legend);
        }
        while (row.Children.Count > i) row.Children[^1].Destroy();
    }

    private void OnSquadCard(CharacterFixedData legend)
    {
        if (newcomer == null) Open(legend);
        else if (newcomer.isbatsman == legend.isbatsman) _ = Replace(legend, newcomer);
    }

    private static void Open(CharacterFixedData legend) => UIFrame.Instance!.OpenWindow(UIController.UIWindowName.PlayerInfoWindow, new PlayerInfoProperties(legend));

    /// <summary>Somebody wants to play: the player says for whom.</summary>
    public void BeginSwap(CharacterFixedData legend)
    {
        newcomer = legend;
        ShowSwap();
    }

    private void ShowSwap()
    {
        swapPlate.SetActive(newcomer != null);
        scroll.Opacity = newcomer != null ? 0.35f : 1;
        scroll.TakesInput = newcomer == null;
        if (newcomer != null) swapText.Text = $"FOR WHOM SHALL {newcomer.mCharacterName} PLAY?";
        foreach (var card in squad.Children.Cast<SquadCard>()) card.Offer(newcomer == null ? null : newcomer.isbatsman == card.Legend.isbatsman);
    }

    private void EndSwap()
    {
        newcomer = null;
        ShowSwap();
    }

    /// <summary>The squad is the same in every kind of match.</summary>
    private async Task Replace(CharacterFixedData old, CharacterFixedData fresh)
    {
        if (isSaving) return;
        isSaving = true;
        var deck = Me.Deck.Clone();
        foreach (var preset in deck.Outdoor.Concat(deck.Indoor))
            if (preset.Squad.IndexOf(old.id) is >= 0 and var place && !preset.Squad.Contains(fresh.id)) preset.Squad[place] = fresh.id;
        var isSaved = await NetworkService.ApiService.UpdateDeckAsync(deck);
        isSaving = false;
        if (IsDestroyed) return;
        if (!isSaved)
        {
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, InternetChecker.connected ? "THE SQUAD COULD NOT BE SAVED" : "CHECK INTERNET CONNECTION");
            return;
        }
        newcomer = null;
        MissionStateManager.Instance.LobbyMissionState(squadManage: 1);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CardSwap);
        Fill();
        squad.Children.Cast<SquadCard>().FirstOrDefault(card => card.Legend == fresh)?.Punch(1.12f, 0.35f);
    }
}
