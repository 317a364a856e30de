using Quorvale.Engine;
using static Quorvale.InventoryBtnType;

namespace Quorvale;

/// <param name="inventoryType">The page to begin with: 0 for clothes, 1 for bats and balls.</param>
/// <param name="inventorySubType">The button to begin with.</param>
/// <param name="legend">Whoever shall stand there first.</param>
public sealed class CustomizationPanelProperties(int inventoryType = 0, int inventorySubType = 0, CharacterFixedData? legend = null) : WindowProperties
{
    public CharacterFixedData? Legend { get; } = legend;
    public int inventoryType { get; } = inventoryType;
    public int inventorySubType { get; } = inventorySubType;
}

/// <summary>
/// The wardrobe: legends try on clothes, and the squad chooses its bat and ball. Whatever is owned is put on with a touch; the rest can be
/// tried on before it is bought.
/// </summary>
public sealed partial class CustomizationWindow : AWindowController<CustomizationPanelProperties>
{
    private const string SceneName = Constants.Scenes.LobbyScene;
    private const int GearPage = 1;

    private LobbyCharacterManager? ground;
    private CharacterFixedData? legend;
    private InventoryItem? tried;
    private bool isBuying;

    private static UserSession Me => UserSession.Instance;
    private bool IsGear => tabs.Chosen == GearPage;

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, new HudPanelProperties { mShowBackBtn = true, mShowProfileBtn = false, mShowTrophyBtn = false, mShowAcademyBtn = false });
        Properties ??= new CustomizationPanelProperties();
        legend = Properties.Legend ?? legend;
        // The window before leaves its ground in this frame.
        this.After(0, () => SceneManagement.Instance.LoadScene(SceneName, EnterGround));
    }

    protected override void WhileHiding()
    {
        ground.OrNull()?.EnableStuffForHomeLobby(true);
        SceneManagement.Instance.UnloadScene(SceneName, shouldPreserve: true);
        Me.Save();
    }

    private void EnterGround()
    {
        if (IsDestroyed || !Object.IsActive) return;
        ground = LobbyCharacterManager.In(SceneManagement.Instance.Find(SceneName)!);
        FillLegends();
        if (tabs.Chosen == Properties!.inventoryType) ShowPage(Properties.inventoryType);
        else tabs.Chosen = Properties.inventoryType;
    }

    private void FillLegends()
    {
        foreach (var child in legends.Children.ToArray()) child.Destroy();
        var all = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList;
        foreach (var each in all.Where(static each => each is { enabled: true, locked: false }).OrderByDescending(static each => each.isInSquad).ThenByDescending(static each => each.characterRarity))
            new ChangeCharacterPrefab(legends, each, OnSelectCharacter);
        legend ??= ((ChangeCharacterPrefab)legends.Children[0]).Legend;
    }

    private void ShowPage(int page)
    {
        if (ground.OrNull() == null) return;
        legendScroll.SetActive(page != GearPage);
        if (page == GearPage) buttons.InitInventoryBtnManager([eGearBat, eGearBall], Properties!.inventorySubType);
        else OnSelectCharacter(legend!);
    }

    private void OnSelectCharacter(CharacterFixedData chosen)
    {
        legend = chosen;
        foreach (var card in legends.Children.Cast<ChangeCharacterPrefab>()) card.IsChosen = card.Legend == chosen;
        InventoryBtnType[] kinds = [eFullBody, eUpperBody, eLowerBody, eFeet];
        buttons.InitInventoryBtnManager(kinds.Where(kind => InventoryItem.Of(kind, chosen).Count > 0));
    }

    private void OnSelectInventoryBtn(InventoryBtnType type)
    {
        tried = null;
        if (IsGear) ground!.ShowThing(InventoryItem.PartOf(type), UserSession.ChosenGearLook(InventoryItem.PartOf(type)));
        else ground!.ShowModel(legend!).InitCharacterCostume();
        ground.Look(type switch
        {
            eUpperBody => CameraFocousType.eUpperBody, eLowerBody => CameraFocousType.eLowerBody, eFeet => CameraFocousType.eFeet,
            eGearBat => CameraFocousType.eBat, eGearBall => CameraFocousType.eBall, _ => CameraFocousType.eFullBody,
        });
        FillItems();
    }

    private void FillItems()
    {
        foreach (var child in items.Children.ToArray()) child.Destroy();
        var stock = InventoryItem.Of(buttons.GetSelectedBtnType, legend);
        foreach (var item in stock) new ItemTile(items, item, IsInUse(item), OnItem);
        buttons.ResetBtnForNewTag(type => InventoryItem.Of(type, legend).Count(InventoryItem.HasNews));
        // What has been shown is not new the next time.
        UserSession.NewItems = [.. UserSession.NewItems.Except(stock.SelectMany(static item => item.Ids))];
        ShowChoice(stock.Find(IsInUse));
    }

    private bool IsInUse(InventoryItem item) => IsGear
        ? item.Ids.First() == Preferences.GetText(UserSession.GearKey(InventoryItem.PartOf(buttons.GetSelectedBtnType)))
        : item.Ids.All(id => legend!.characterCoustumeIdHolder.GetCurrentCostumesBasedOnPreset().Exists(slot => slot.CoustumeIdList.FirstOrDefault() == id));

    /// <summary>One's own things are put on at once, others are only tried on.</summary>
    private void OnItem(InventoryItem item)
    {
        tried = item;
        Show(item);
        if (item.IsOwned) PutOn(item);
        foreach (var tile in items.Children.Cast<ItemTile>()) tile.Mark(IsInUse(tile.Item), tile.Item == item);
        ShowChoice(item);
    }

    private void Show(InventoryItem item)
    {
        if (IsGear)
        {
            var part = InventoryItem.PartOf(buttons.GetSelectedBtnType);
            ground!.ShowThing(part, DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(item.Ids.First())!.AssetUrl);
            return;
        }
        var model = ground!.ShowModel(legend!);
        model.InitCharacterCostume();
        foreach (var id in item.Ids) model.TryOn(PartOf(id), id);
    }

    private void PutOn(InventoryItem item)
    {
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CardSwap);
        if (IsGear) Preferences.Set(UserSession.GearKey(InventoryItem.PartOf(buttons.GetSelectedBtnType)), item.Ids.First());
        else
        {
            foreach (var id in item.Ids) legend!.characterCoustumeIdHolder.PutOn(legend.mCharacterId, PartOf(id), id);
            MissionStateManager.Instance.LobbyMissionState(inventoryChangeLegend: 1);
        }
    }

    private ModelMeshType PartOf(string id) => legend!.characterCoustumeIdHolder.totalCostumes.Find(slot => slot.CoustumeIdList.Contains(id))?.MeshType ?? ModelMeshType.eUpperbody;

    private void ShowChoice(InventoryItem? item)
    {
        itemName.Text = item?.Name.ToUpperInvariant() ?? "";
        itemHelp.Text = item == null ? "" : item.Help.Length > 0 ? $"{item.Help}\n{item.Term}" : item.IsOwned ? "Yours." : "Only for the eye, but what an eye!";
        var canBuy = item is { IsOwned: false, IsForSale: true };
        buy.SetActive(canBuy);
        state.SetActive(!canBuy);
        if (canBuy) buy.Text = $"BUY  {{{(item!.CostsGems ? "gem" : "coin")}}} {Numbers.Grouped(item.Price)}";
        else state.Text = item == null ? "" : item.IsOwned ? item.Left > TimeSpan.Zero ? $"{{clock}} {ExtraUtils.GetTimerFormat(item.Left)}" : "{check} IN USE" : $"{{lock}} {item.Source}";
    }

    private async Task Buy()
    {
        if (isBuying || tried is not { IsOwned: false } item) return;
        if ((item.CostsGems ? Me.Gems : Me.Coins) < item.Price)
        {
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, item.CostsGems ? "NOT ENOUGH GEMS" : "NOT ENOUGH COINS");
            return;
        }
        isBuying = true;
        foreach (var id in item.Ids.ToArray())
        {
            if (!IsGear && Me.IsCostumeItemInInventory(id)) continue;
            if (await Me.PurchaseItem(id, static error => GenericToastMsg.Instance.ShowToast(ToastIcon.Error, InternetChecker.connected ? error.Message : "CHECK INTERNET CONNECTION")) == null) break;
        }
        isBuying = false;
        Me.Save();
        if (IsDestroyed || !item.IsOwned) return;
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.RewardClaim);
        OnItem(item);
        FillItems();
    }
}
