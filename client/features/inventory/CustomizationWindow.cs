using Quorvale.Engine;
using static Quorvale.InventoryBtnType;

namespace Quorvale;

/// <param name="inventoryType">The page to begin with: 0 for clothes, 1 for bats and balls, 2 for taunts, 3 for emojis.</param>
/// <param name="inventorySubType">The button to begin with.</param>
/// <param name="legend">Whoever shall stand there first.</param>
public sealed class CustomizationPanelProperties(int inventoryType = 0, int inventorySubType = 0, CharacterFixedData? legend = null) : WindowProperties
{
    public int inventoryType { get; } = inventoryType is < 0 or > 3 ? 0 : inventoryType;
    public int inventorySubType { get; } = inventorySubType;
    public CharacterFixedData? Legend { get; } = legend;

    /// <summary>What he wants to try on.</summary>
    public string Item { get; init; } = "";
}

/// <summary>
/// The wardrobe: legends try on clothes, the squad chooses its bat and ball, and six taunts and emojis of each kind go into the next matches.
/// Whatever is owned is put on with a touch, a whole outfit when it is saved; the rest can be tried on before it is bought.
/// </summary>
public sealed partial class CustomizationWindow : AWindowController<CustomizationPanelProperties>
{
    private const int JerseyPage = 0, GearPage = 1, TauntPage = 2, EmojiPage = 3;
    private const int ByRarity = 0, ByNewItems = 1, ByNewLegends = 2, MySquadFirst = 3;

    private CharacterFixedData? legend;
    private InventoryItem? tried;
    private bool mIsFullBodyShow = true;
    private double nextSecond;

    private static UserSession Me => UserSession.Instance;
    private InventoryBtnType Kind => buttons.GetSelectedBtnType;
    private ModelMeshType Part => InventoryItem.PartOf(Kind);
    private bool HasSlots => tabs.Chosen >= TauntPage;

    protected override void OnPropertiesSet()
    {
        ShowHud();
        if (Ui is { } ui) ui.BackButtonClicked = OnClickedBackBtn;
        Properties ??= new CustomizationPanelProperties();
        BgSoundManager.Instance.SetBgMusicVolume(isLowVolume: true);
        if (!ComesBack) legend = Properties.Legend ?? legend;
        stage.FillHeight(Stand);
        InitSquadData();
        ShowPreset();
        // Whoever was in the shop for a moment goes on where he was.
        if (ComesBack || tabs.Chosen == Properties.inventoryType) UpdateInventoryPage(tabs.Chosen);
        else tabs.Chosen = Properties.inventoryType;
        if (!ComesBack && Properties.Item.Length > 0) ShowWanted(Properties.Item);
    }

    private static void ShowHud() =>
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, new HudPanelProperties
        {
            mShowBackBtn = true, mShowProfileBtn = false, mShowTrophyBtn = false, mShowAcademyBtn = false,
        });

    /// <summary>For this he has come. What he has got already he wants to use.</summary>
    private void ShowWanted(string id)
    {
        var found = buttons.Types.Reverse().SelectMany(type => InventoryItem.Of(type, legend).Select(item => (Type: type, Item: item)))
            .Where(each => each.Item.Ids.Contains(id)).ToArray();
        if (found.Length == 0) return;
        var (type, wanted) = found.OrderByDescending(static each => each.Item.IsOwned).First();
        buttons.OnSelectInventoryBtn(type);
        OnClickItemBtn(wanted);
        OnClickSaveBtn();
    }

    protected override void WhileHiding()
    {
        if (Ui is { } ui && ui.BackButtonClicked == OnClickedBackBtn) ui.BackButtonClicked = null;
        question.Close();
        unsaved.Clear();
        shelf.OnClickEquipStateRemoveBtn();
        stage.UnloadCharacter();
        BgSoundManager.Instance.SetBgMusicVolume(isLowVolume: false);
        Me.Save();
    }

    protected override void OnUpdate()
    {
        if (Time.RealNow < nextSecond) return;
        nextSecond = Time.RealNow + 1;
        shelf.Tick();
        if (GearWarning.PutAway() is (true, _) or (_, true) && tabs.Chosen == GearPage) OnSelectInventoryBtn(Kind);
    }

    /// <summary>Clothes look different where they are worn: behind him comes each ground on which the player has a tour, then the room again.</summary>
    private void ShowNextGround()
    {
        var tours = DataContainer.Instance.toursData;
        var grounds = tours.ToursDataList.Take(tours.GetHighestUnlockedTour() + 1).SelectMany(static tour => tour.stadia)
            .Select(static each => "ground_" + each.image).ToList();
        ground.Picture = grounds.ElementAtOrDefault(grounds.IndexOf(ground.Picture) + 1) ?? "";
    }

    private void InitSquadData()
    {
        foreach (var child in legends.Children.ToArray()) child.Destroy();
        var all = DataContainer.Instance.allCharactersDataHolderObj;
        CharacterFixedData[] ours = [.. all.CharacterFixedDataList.Where(static each => each is { enabled: true, locked: false })];
        foreach (var each in ours.Length > 0 ? ours : all.Beginners) new ChangeCharacterPrefab(legends, each, OnSelectCharacter);
        EnableNewTagForAllRelative([]);
        legendOrder.Value = ByRarity;
        // Whoever has something new to wear comes first.
        Reorder(ByNewItems);
        legend ??= ((ChangeCharacterPrefab)legends.Children[0]).Legend;
    }

    private void SortingDropdownOnValue(int order)
    {
        legendOrder.UpdateDropdownItems(order);
        Reorder(order);
    }

    /// <summary>Those who are alike stand as they always do, whatever was asked for before.</summary>
    private void Reorder(int order)
    {
        var all = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList;
        bool ComesFirst(ChangeCharacterPrefab card) => order switch
        {
            ByNewItems => card.hasNewItem, ByNewLegends => card.Legend.isNew, MySquadFirst => card.Legend.isInSquad, _ => false,
        };
        var cards = legends.Children.Cast<ChangeCharacterPrefab>().OrderByDescending(ComesFirst)
            .ThenByDescending(static card => card.Legend.characterRarity).ThenBy(card => all.IndexOf(card.Legend)).ToArray();
        for (var i = 0; i < cards.Length; i++) cards[i].SiblingIndex = i;
        legendScroll.ScrollTo(0, 0);
    }

    private void UpdateInventoryPage(int page)
    {
        if (legend == null) return;
        InventoryBtnType[] kinds = page switch
        {
            GearPage => [eGearBat, eGearBall], TauntPage => [eBattingTaunt, eBowlingTaunt], EmojiPage => [eEmojis], _ => [eHair],
        };
        shelf.OpenPage(kinds[0]);
        legendScroll.SetActive(page == JerseyPage);
        // Gear glows in its own colours, and whoever is of light is seen against the dark.
        foreach (var widget in (ReadOnlySpan<Widget>)[views, legendOrder, ground]) widget.SetActive(page == JerseyPage);
        foreach (var emoji in emojiHolder.Children.ToArray()) emoji.Destroy();
        if (page == JerseyPage) OnSelectCharacter(legend);
        else buttons.InitInventoryBtnManager(kinds, page == Properties!.inventoryType ? Properties.inventorySubType : 0);
    }

    private void OnSelectCharacter(CharacterFixedData chosen)
    {
        legend = chosen;
        foreach (var card in legends.Children.Cast<ChangeCharacterPrefab>()) card.IsChosen = card.Legend == chosen;
        InventoryBtnType[] kinds = [eHair, eAccessories, eUpperBody, eLowerBody, eFeet, eFullBody];
        buttons.InitInventoryBtnManager(kinds.Where(kind => InventoryItem.Of(kind, chosen).Count > (kind is eHair or eAccessories ? 1 : 0)));
    }

    private void OnSelectInventoryBtn(InventoryBtnType type)
    {
        tried = null;
        shelf.OnSelectInventoryBtn(type, legend!);
        var stock = InventoryItem.Of(type, legend);
        if (tabs.Chosen == JerseyPage)
        {
            tried = unsaved.IsFor(legend) ? stock.Find(IsTriedOn) : null;
            stage.LoadCharacter(legend!, unsaved.Of(legend), () => OnClickFullBodyShowBtn(mIsFullBodyShow));
        }
        else if ((stock.Find(IsInUse) ?? shelf.First) is { } shown)
        {
            if (HasSlots) tried = shown;
            Show(shown);
        }
        OnClickFullBodyShowBtn(true);
        Mark();
    }

    /// <summary>The whole legend, or what is chosen for him now.</summary>
    private void OnClickFullBodyShowBtn(bool all)
    {
        (mIsFullBodyShow, zoom.Role) = (all, all ? Role.Plain : Role.Primary);
        stage.Look(all ? CameraFocousType.eFullBody : Focus);
    }

    private CameraFocousType Focus => Kind switch
    {
        eLowerBody => CameraFocousType.eLowerBody, eFeet => CameraFocousType.eFeet, eHair or eAccessories => CameraFocousType.eHead,
        _ => CameraFocousType.eUpperBody,
    };

    /// <summary>On the kinds, the pages, and the legends for whom there is something. What has been shown is not new the next time.</summary>
    private void EnableNewTagForAllRelative(List<InventoryItem> shown)
    {
        var news = Goods.NewItems;
        buttons.ResetBtnForNewTag(type => InventoryItem.Of(type, legend).Count(InventoryItem.HasNews));
        var fresh = news.Select(DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary)
            .OfType<Api.GlobalInventoryObject>().ToArray();
        foreach (var (page, tag) in new[] { (JerseyPage, "Costume"), (GearPage, "TeamGear"), (TauntPage, "TeamTaunt"), (EmojiPage, "Emotes") })
            tabs.SetNews(page, fresh.Count(item => item.Tag == tag) is > 0 and var count ? $"{count}" : "");
        foreach (var card in legends.Children.Cast<ChangeCharacterPrefab>())
            card.hasNewItem = Array.Exists(fresh, item => item.Tag == "Costume" && GlobalInventoryHolder.GetCharacter(item) == card.Legend.id);
        Goods.NewItems = [.. news.Except(shown.SelectMany(static item => item.Ids))];
    }

    private bool IsInUse(InventoryItem item) => tabs.Chosen switch
    {
        GearPage => item.Ids.First() == Preferences.GetText(OwnGear.GearKey(Part)),
        JerseyPage => item.Ids.All(id => legend!.characterCoustumeIdHolder.GetCurrentCostumesBasedOnPreset()
            .Exists(slot => slot.CoustumeIdList.FirstOrDefault() == id)),
        _ => ItemSlots.Of(Part).Any(slot => slot.Item.Id == item.Ids.First()),
    };

    /// <summary>As he stands there, whether it is saved or not.</summary>
    private bool IsTriedOn(InventoryItem item) => item.Ids.All(id => unsaved.At(legend, PartOf(legend!, id)) == id);

    /// <summary>One's own clothes and gear are put on at once, others and whole outfits are only tried on. Taunts and emojis look for a slot.</summary>
    private void OnClickItemBtn(InventoryItem item)
    {
        // A single piece doesn't go with an outfit that he only tries on.
        if (tabs.Chosen == JerseyPage && Kind != eFullBody && unsaved.IsFor(legend)) OnClickCharCostumeResetBtn();
        tried = item;
        var isPutOn = item.IsOwned && !HasSlots && !(tabs.Chosen == JerseyPage ? IsTriedOn(item) : IsInUse(item));
        if (isPutOn)
        {
            Choose(Kind, legend, item);
            gearInfo.Show("");
        }
        Show(item, isPutOn);
        if (isPutOn && Kind != eFullBody) OnClickSaveBtn();
        else Mark();
    }

    /// <summary>It looks for a slot.</summary>
    private void UpdateEquipItem()
    {
        if (tried is { IsOwned: true } item && !IsInUse(item)) shelf.UpdateEquipItem(item);
    }

    /// <param name="isPutOn">It is his now, and he likes it.</param>
    private void Show(InventoryItem item, bool isPutOn = false)
    {
        var look = DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(item.Ids.First())!.AssetUrl;
        switch (Kind)
        {
            case eGearBat:
                stage.LoadGearBat(look);
                if (SoundLibary.OfBat(look) is { } sound) SoundManager.Instance.PlaySFXSound(sound);
                break;
            case eGearBall: stage.LoadGearBall(look); break;
            case eBattingTaunt or eBowlingTaunt: stage.LoadCharacterForTaunt(look); break;
            case eEmojis:
                stage.UnloadCharacter();
                stage.SetSceneColours(CharacterRarity.common);
                PlayEmoji(item);
                break;
            default:
                var clothes = item.On(legend!);
                if (isPutOn) stage.Dress(legend!, clothes, item.Rarity, () => OnClickFullBodyShowBtn(mIsFullBodyShow));
                else stage.LoadCharacter(legend!, clothes, () => OnClickFullBodyShowBtn(mIsFullBodyShow));
                break;
        }
        if (isPutOn && tabs.Chosen == GearPage) stage.PraiseThing(item.Rarity);
    }

    private void PlayEmoji(InventoryItem item)
    {
        foreach (var emoji in emojiHolder.Children.ToArray()) emoji.Destroy();
        _ = new EmojiLoop(emojiHolder, DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(item.Ids.First())!.AssetUrl);
    }

    // What one reads beside the stage.

    private void Mark()
    {
        shelf.UpdateEquipTagAfterSave(tried);
        var item = tried ?? InventoryItem.Of(Kind, legend).Find(IsInUse)
            ?? (tabs.Chosen == JerseyPage ? InventoryItem.Of(eFullBody, legend).Find(IsInUse) : null);
        gearInfo.Show(tabs.Chosen == GearPage && item != null ? item.Ids.First() : "");
        itemName.Text = item?.Name.ToUpperInvariant() ?? "A MIX OF PIECES";
        itemHelp.Text = HelpFor(item);
        var canBuy = item is { IsOwned: false, IsForSale: true };
        var canEquip = HasSlots && item is { IsOwned: true } && !IsInUse(item) && shelf.equipItem == null;
        buy.SetActive(canBuy);
        equip.SetActive(canEquip);
        save.SetActive(!canBuy && !canEquip && !unsaved.IsEmpty);
        var isMissing = item is { IsOwned: false, IsForSale: false };
        source.SetActive(isMissing && unsaved.IsEmpty);
        state.SetActive(!canBuy && !canEquip && !isMissing && unsaved.IsEmpty && shelf.equipItem == null);
        if (item is { Left: var left, EndsAt: { } end } && left > TimeSpan.Zero) timeLeft.UpdateTimer(0, end, stopwatch: true);
        else timeLeft.ResetTimer();
        reset.SetActive(tabs.Chosen == JerseyPage && (tried is { IsOwned: false } || unsaved.IsFor(legend)));
        if (canBuy) buy.Text = $"BUY  {{{(item!.CostsGems ? "gem" : "coin")}}} {Numbers.Grouped(item.Price)}";
        else if (isMissing) source.Text = $"{{lock}} {item!.Source}";
        else state.Text = item == null ? "" : "{check} IN USE";
    }

    private string HelpFor(InventoryItem? item)
    {
        if (item == null) return "An outfit leaves cap and sunglasses on.";
        if (HasSlots) return Kind switch { eBattingTaunt => "Use it after a four or a six.", eBowlingTaunt => "After a wicket.", _ => "Say it without words." };
        if (tabs.Chosen == GearPage)
            return item.Help.Length == 0 ? "No bonus. Others help a little in a match."
                : item.Term.Length == 0 ? "Helps in every match." : $"Helps in every match. {item.Term}";
        return unsaved.IsFor(legend) && item.IsOwned ? "Like it? Save it." : item.IsOwned ? "Looks good in every match." : "Just for looks, but what looks!";
    }

    /// <summary>What cannot be bought is won somewhere, and there he goes.</summary>
    private void GoToSource() => tried?.Way?.Invoke();
}
