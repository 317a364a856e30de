using Quorvale.Engine;
using static Quorvale.InventoryBtnType;

namespace Quorvale;

/// <param name="inventoryType">The page to begin with: 0 for clothes, 1 for bats and balls, 2 for taunts, 3 for emojis.</param>
/// <param name="inventorySubType">The button to begin with.</param>
/// <param name="legend">Whoever shall stand there first.</param>
public sealed class CustomizationPanelProperties(int inventoryType = 0, int inventorySubType = 0, CharacterFixedData? legend = null) : WindowProperties
{
    public int inventoryType { get; } = inventoryType;
    public int inventorySubType { get; } = inventorySubType;
    public CharacterFixedData? Legend { get; } = legend;

    /// <summary>What he wants to try on.</summary>
    public string Item { get; init; } = "";
}

/// <summary>
/// The wardrobe: legends try on clothes, the squad chooses its bat and ball, and six taunts and emojis of each kind go into the next matches.
/// Whatever is owned is put on with a touch; the rest can be tried on before it is bought.
/// </summary>
public sealed partial class CustomizationWindow : AWindowController<CustomizationPanelProperties>
{
    private const int JerseyPage = 0, GearPage = 1, TauntPage = 2, EmojiPage = 3, NewFirst = (int)InventoryItem.Order.New;
    private const float EmojiAgain = 2.1f;

    private CharacterFixedData? legend;
    private InventoryItem? tried;
    private bool isBuying, isFullBody = true;
    private double nextSecond, nextEmoji;

    private static UserSession Me => UserSession.Instance;
    private InventoryBtnType Kind => buttons.GetSelectedBtnType;
    private ModelMeshType Part => InventoryItem.PartOf(Kind);
    private bool HasSlots => tabs.Chosen >= TauntPage;

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, new HudPanelProperties { mShowBackBtn = true, mShowProfileBtn = false, mShowTrophyBtn = false, mShowAcademyBtn = false });
        Properties ??= new CustomizationPanelProperties();
        BgSoundManager.Instance.SetBgMusicVolume(isLowVolume: true);
        legend = Properties.Legend ?? legend;
        stage.FillHeight(Place.Bottom(0, 1080, 980));
        FillLegends();
        ShowPreset();
        if (tabs.Chosen == Properties.inventoryType) ShowPage(Properties.inventoryType);
        else tabs.Chosen = Properties.inventoryType;
        if (items.Children.Cast<ItemHolderPrefab>().FirstOrDefault(tile => tile.Item.Ids.First() == Properties.Item) is { } wanted) OnItem(wanted.Item);
    }

    protected override void WhileHiding()
    {
        stage.Clear();
        BgSoundManager.Instance.SetBgMusicVolume(isLowVolume: false);
        Me.Save();
    }

    protected override void OnUpdate()
    {
        if (Time.RealNow >= nextEmoji && tabs.Chosen == EmojiPage) PlayEmoji(tried);
        if (Time.RealNow < nextSecond) return;
        nextSecond = Time.RealNow + 1;
        foreach (var tile in items.Children.Cast<ItemHolderPrefab>()) tile.Tick();
        if (GearWarning.PutAway() is (true, _) or (_, true) && tabs.Chosen == GearPage) OnSelectInventoryBtn(Kind);
    }

    /// <summary>Clothes look different where they are worn: behind him comes each ground on which the player has a tour, then the room again.</summary>
    private void ShowNextGround()
    {
        var tours = DataContainer.Instance.toursData;
        var grounds = tours.ToursDataList.Take(tours.GetHighestUnlockedTour() + 1).SelectMany(static tour => tour.stadia).Select(static each => "ground_" + each.image).ToList();
        ground.Picture = grounds.ElementAtOrDefault(grounds.IndexOf(ground.Picture) + 1) ?? "";
    }

    private void FillLegends()
    {
        foreach (var child in legends.Children.ToArray()) child.Destroy();
        foreach (var each in DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.Where(static each => each is { enabled: true, locked: false })) new ChangeCharacterPrefab(legends, each, OnSelectCharacter);
        MarkNews([]);
        // Whoever has something new to wear comes first.
        legendOrder.Value = legends.Children.Cast<ChangeCharacterPrefab>().Any(static card => card.IsNew) ? 2 : 0;
        SortLegends(legendOrder.Value);
        legend ??= ((ChangeCharacterPrefab)legends.Children[0]).Legend;
    }

    private void SortLegends(int order)
    {
        legendOrder.UpdateDropdownItems(order);
        var cards = legends.Children.Cast<ChangeCharacterPrefab>().OrderByDescending(card => order switch { 0 => card.Legend.isInSquad, 2 => card.IsNew, 3 => card.Legend.isNew, _ => false })
            .ThenByDescending(static card => card.Legend.characterRarity).ToArray();
        for (var i = 0; i < cards.Length; i++) cards[i].SiblingIndex = i;
        legendScroll.ScrollTo(0, 0);
    }

    private void ShowPage(int page)
    {
        if (legend == null) return;
        legendScroll.SetActive(page == JerseyPage);
        foreach (var widget in (ReadOnlySpan<Widget>)[presets, views, legendOrder]) widget.SetActive(page == JerseyPage);
        slotRow.SetActive(HasSlots);
        scroll.Place = Place.Fill(36, HasSlots ? 320 : 176, 36, 196);
        order.sortingOptionHelpers.Clear();
        order.sortingOptionHelpers.AddRange([new("RARITY"), new("NEW")]);
        if (page == GearPage) order.sortingOptionHelpers.Add(new("TIME LEFT"));
        order.Value = 0;
        order.InitDropdownState();
        foreach (var emoji in emojiHolder.Children.ToArray()) emoji.Destroy();
        if (page == JerseyPage)
        {
            OnSelectCharacter(legend);
            return;
        }
        InventoryBtnType[] kinds = page switch { GearPage => [eGearBat, eGearBall], TauntPage => [eBattingTaunt, eBowlingTaunt], _ => [eEmojis] };
        buttons.InitInventoryBtnManager(kinds, page == Properties!.inventoryType ? Properties.inventorySubType : 0);
    }

    private void OnSelectCharacter(CharacterFixedData chosen)
    {
        legend = chosen;
        foreach (var card in legends.Children.Cast<ChangeCharacterPrefab>()) card.IsChosen = card.Legend == chosen;
        InventoryBtnType[] kinds = [eFullBody, eHair, eAccessories, eUpperBody, eLowerBody, eFeet];
        buttons.InitInventoryBtnManager(kinds.Where(kind => InventoryItem.Of(kind, chosen).Count > (kind is eHair or eAccessories ? 1 : 0)));
    }

    private void OnSelectInventoryBtn(InventoryBtnType type)
    {
        tried = null;
        if (!HasSlots) slotHint.Text = NameOf(type);
        // Whoever has got something new finds it in front.
        if (tabs.Chosen is GearPage or EmojiPage && order.Value != NewFirst && InventoryItem.Of(type, legend).Exists(InventoryItem.HasNews)) order.Value = NewFirst;
        else FillItems();
        var first = HasSlots ? items.Children.Cast<ItemHolderPrefab>().FirstOrDefault()?.Item : InventoryItem.Of(type, legend).Find(IsInUse);
        if (HasSlots) tried = first;
        if (first != null) Show(first);
        else if (tabs.Chosen == JerseyPage) stage.LoadCharacter(legend!, then: () => ShowFullBody(isFullBody));
        ShowFullBody(!(tabs.Chosen == JerseyPage && type is eUpperBody or eLowerBody or eFeet));
        Mark();
    }

    private static string NameOf(InventoryBtnType type) => type switch
    {
        eHair => "HEAD GEAR", eAccessories => "ACCESSORIES", eUpperBody => "TORSO", eLowerBody => "LOWER BODY", eFeet => "SHOES", eGearBat => "BAT", eGearBall => "BALL", _ => "FULL BODY",
    };

    /// <summary>The whole legend, or what is chosen for him now.</summary>
    private void ShowFullBody(bool all)
    {
        (isFullBody, zoom.Role) = (all, all ? Role.Plain : Role.Primary);
        stage.Look(all ? CameraFocousType.eFullBody : Focus);
    }

    private CameraFocousType Focus => Kind switch
    {
        eLowerBody => CameraFocousType.eLowerBody, eFeet => CameraFocousType.eFeet, eHair or eAccessories => CameraFocousType.eHead, _ => CameraFocousType.eUpperBody,
    };

    /// <summary>Off with what he has only tried on.</summary>
    private void OnClickCharCostumeResetBtn()
    {
        OnSelectInventoryBtn(Kind);
        GenericToastMsg.Instance.ShowToast(ToastIcon.None, "JERSEY RESET!");
    }

    private const float OutfitHeight = 430;

    private static System.Numerics.Vector2 CellOf(int columns) => columns switch { 6 => new(120, 148), 5 => new(150, 176), 4 => new(191, 224), _ => new(260, 305) };

    private void FillItems()
    {
        foreach (var child in items.Children.ToArray()) child.Destroy();
        var stock = InventoryItem.Of(Kind, legend);
        // As large as all of them fit.
        items.Columns = Enumerable.Range(3, 4).First(columns => columns == 6 || (stock.Count + columns - 1) / columns * (CellOf(columns).Y + items.Gap.Y) + 28 <= scroll.Height);
        items.Cell = CellOf(items.Columns);
        // Two rows of small ones are seen whole.
        if (items.Columns == 6) items.Cell = items.Cell with { Y = Math.Clamp((scroll.Height - 28) / 2 - items.Gap.Y, 122, items.Cell.Y) };
        // A single row of outfits has the room to show them from head to toe.
        if (Kind == eFullBody && stock.Count <= items.Columns) items.Cell = items.Cell with { Y = OutfitHeight };
        foreach (var item in InventoryItem.Sort(stock, (InventoryItem.Order)order.Value, IsInUse)) new ItemHolderPrefab(items, item, OnItem);
        MarkNews(stock);
        Mark();
    }

    /// <summary>On the kinds, the pages, and the legends for whom there is something. What has been shown is not new the next time.</summary>
    private void MarkNews(List<InventoryItem> shown)
    {
        var news = UserSession.NewItems;
        buttons.ResetBtnForNewTag(type => InventoryItem.Of(type, legend).Count(InventoryItem.HasNews));
        var fresh = news.Select(DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary).OfType<Api.GlobalInventoryObject>().ToArray();
        foreach (var (page, tag) in new[] { (JerseyPage, "Costume"), (GearPage, "TeamGear"), (TauntPage, "TeamTaunt"), (EmojiPage, "Emotes") }) tabs.SetNews(page, fresh.Count(item => item.Tag == tag) is > 0 and var count ? $"{count}" : "");
        foreach (var card in legends.Children.Cast<ChangeCharacterPrefab>()) card.IsNew = Array.Exists(fresh, item => item.Tag == "Costume" && GlobalInventoryHolder.GetCharacter(item) == card.Legend.id);
        UserSession.NewItems = [.. news.Except(shown.SelectMany(static item => item.Ids))];
    }

    private bool IsInUse(InventoryItem item) => tabs.Chosen switch
    {
        GearPage => item.Ids.First() == Preferences.GetText(UserSession.GearKey(Part)),
        JerseyPage => item.Ids.All(id => legend!.characterCoustumeIdHolder.GetCurrentCostumesBasedOnPreset().Exists(slot => slot.CoustumeIdList.FirstOrDefault() == id)),
        _ => ItemSlots.Of(Part).Any(slot => slot.Item.Id == item.Ids.First()),
    };

    /// <summary>One's own clothes and gear are put on at once, others are only tried on. Taunts and emojis look for a slot.</summary>
    private void OnItem(InventoryItem item)
    {
        tried = item;
        var isPutOn = item.IsOwned && !HasSlots && !IsInUse(item);
        if (isPutOn)
        {
            PutOn(item);
            gearInfo.Show("");
        }
        Show(item, isPutOn);
        Mark();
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
            case eBattingTaunt or eBowlingTaunt: stage.LoadCharacterForTauntRewards(look); break;
            case eEmojis:
                stage.Clear();
                PlayEmoji(item);
                break;
            default:
                if (isPutOn) stage.Dress(legend!, item.Ids, item.Rarity, () => ShowFullBody(isFullBody));
                else stage.LoadCharacter(legend!, item.Ids, () => ShowFullBody(isFullBody));
                break;
        }
        if (isPutOn && tabs.Chosen == GearPage) stage.PraiseThing(item.Rarity);
    }

    private void PlayEmoji(InventoryItem? item)
    {
        nextEmoji = Time.RealNow + EmojiAgain;
        if (item == null) return;
        foreach (var emoji in emojiHolder.Children.ToArray()) emoji.Destroy();
        _ = new EmojiController(emojiHolder, DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(item.Ids.First())!.AssetUrl, isOwn: true, UIController.EmojiPlacementType.BelowHUD) { Place = Place.Centre(0, 0, 180, 180) };
    }

    private void PutOn(InventoryItem item)
    {
        if (tabs.Chosen == GearPage) Trunk.Instance.Choose(UserSession.GearKey(Part), item.Ids.First());
        else
        {
            foreach (var id in item.Ids) legend!.characterCoustumeIdHolder.PutOn(legend.mCharacterId, PartOf(id), id);
            MissionStateManager.Instance.LobbyMissionState(inventoryChangeLegend: 1);
        }
        AnalyticsDetail.ItemChosen(Part, string.Join(',', item.Ids));
        GenericToastMsg.Instance.ShowToast(ToastIcon.None, tabs.Chosen == GearPage ? "NEW GEAR EQUIPPED" : "NEW ITEM EQUIPPED");
    }

    private ModelMeshType PartOf(string id) => legend!.characterCoustumeIdHolder.totalCostumes.Find(slot => slot.CoustumeIdList.Contains(id))?.MeshType ?? ModelMeshType.eUpperbody;

    // --- Sets of clothes

    /// <summary>Two sets for all legends: one for the matches that count, one for friends.</summary>
    private void OnClickPrestBtn(int set)
    {
        Trunk.Instance.Choose(Constants.PlayerPrefNames.PresetIndex_Costume, $"{set}");
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CardSwap);
        ShowPreset();
        GenericToastMsg.Instance.ShowToast(ToastIcon.None, $"SWITCHED TO PRESET {set + 1}");
        OnSelectInventoryBtn(Kind);
    }

    private void ShowPreset()
    {
        for (var i = 0; i < presetButtons.Length; i++) presetButtons[i].Role = Preferences.GetInt(Constants.PlayerPrefNames.PresetIndex_Costume) == i ? Role.Primary : Role.Plain;
    }

    // --- Slots for taunts and emojis

    private void OnClickSlotBtn(int slot)
    {
        if (tried is { IsOwned: true } item && !IsInUse(item)) Equip(slot, item);
        else if (items.Children.Cast<ItemHolderPrefab>().FirstOrDefault(tile => tile.Item.Ids.First() == ItemSlots.In(Part, slot)) is { } there) OnItem(there.Item);
    }

    private void EquipWhereFree()
    {
        if (tried is not { IsOwned: true } item) return;
        if (Enumerable.Range(0, ItemSlots.Count).FirstOrDefault(slot => ItemSlots.In(Part, slot) == "", -1) is >= 0 and var free) Equip(free, item);
        else GenericToastMsg.Instance.ShowToast(ToastIcon.None, "SELECT SLOT");
    }

    private void Equip(int slot, InventoryItem item)
    {
        ItemSlots.Put(Part, slot, item.Ids.First());
        AnalyticsDetail.ItemChosen(Part, item.Ids.First());
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CardSwap);
        GenericToastMsg.Instance.ShowToast(ToastIcon.None, $"{(tabs.Chosen == EmojiPage ? "EMOJI" : "TAUNT")} EQUIPPED TO SLOT {slot + 1}");
        Mark();
        slots[slot].Punch(1.2f, 0.15f);
    }

    // --- What one looks at

    private void Mark()
    {
        foreach (var tile in items.Children.Cast<ItemHolderPrefab>()) tile.Mark(IsInUse(tile.Item), tile.Item == tried);
        var item = tried ?? InventoryItem.Of(Kind, legend).Find(IsInUse);
        if (HasSlots) ShowSlots(item);
        gearInfo.Show(tabs.Chosen == GearPage && item != null ? item.Ids.First() : "");
        itemName.Text = item?.Name.ToUpperInvariant() ?? "";
        itemHelp.Text = item == null ? "" : item.Help.Length > 0 ? item.Term.Length > 0 ? $"Helps in every match. {item.Term}" : "Helps in every match." : HasSlots ? Kind switch { eBattingTaunt => "After a four or a six.", eBowlingTaunt => "After a wicket.", _ => "Say it without words." }
            : tabs.Chosen == GearPage ? "No extras. Others help a little in a match." : item.IsOwned ? "Looks good in every match." : "Only for the eye, but what an eye!";
        var canBuy = item is { IsOwned: false, IsForSale: true };
        var canEquip = HasSlots && item is { IsOwned: true } && !IsInUse(item);
        buy.SetActive(canBuy);
        equip.SetActive(canEquip);
        state.SetActive(!canBuy && !canEquip);
        if (item is { Left: var left, EndsAt: { } end } && left > TimeSpan.Zero) timeLeft.UpdateTimer(0, end, stopwatch: true);
        else timeLeft.ResetTimer();
        reset.SetActive(tabs.Chosen == JerseyPage && tried is { IsOwned: false });
        if (canBuy) buy.Text = $"BUY  {{{(item!.CostsGems ? "gem" : "coin")}}} {Numbers.Grouped(item.Price)}";
        else state.Text = item == null ? "" : item.IsOwned ? "{check} IN USE" : $"{{lock}} {item.Source}";
    }

    private void ShowSlots(InventoryItem? item)
    {
        var owned = items.Children.Cast<ItemHolderPrefab>().Count(static tile => tile.Item.IsOwned);
        var waits = item is { IsOwned: true } && !IsInUse(item);
        var filled = ItemSlots.Of(Part).ToDictionary(static slot => slot.Slot, static slot => RewardPicture.PictureOf(slot.Item));
        for (var i = 0; i < slots.Length; i++) slots[i].Show(filled.GetValueOrDefault(i, ""), i < owned, waits);
        slotHint.Text = waits ? "SELECT SLOT" : Kind switch { eBattingTaunt => "THESE GO TO BAT WITH YOU", eBowlingTaunt => "THESE GO TO BOWL WITH YOU", _ => "THESE GO INTO YOUR MATCHES" };
    }

    // --- Buying

    private void AskToBuy()
    {
        if (isBuying || tried is not { IsOwned: false } item) return;
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.ConfirmPopup, new ConfirmPopupProperties(item.Ids.First(), item.Picture, () => _ = Buy(item), ClosePopup, item.Price,
            isTextConfirmation: false, item.CostsGems ? PurchaseCurrency.Gems : PurchaseCurrency.Coins) { Title = item.Name.ToUpperInvariant(), Question = item.Term.Length > 0 ? $"{item.Help}\n{item.Term}" : "It will be yours for ever." });
    }

    private static void ClosePopup() => UIFrame.Instance?.HidePanel(UIController.UIPanelName.ConfirmPopup);

    private async Task Buy(InventoryItem item)
    {
        if ((item.CostsGems ? Me.Gems : Me.Coins) < item.Price)
        {
            // The question stays, with its red price, until he turns it down.
            AskToBuy();
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, item.CostsGems ? "INSUFFICIENT GEMS" : "INSUFFICIENT COINS");
            var page = tabs.Chosen switch { GearPage => "gear", TauntPage => "taunt", EmojiPage => "emoji", _ => "costume" };
            AnalyticsDetail.WarningPopupEvent(item.CostsGems ? "5" : "3", $"{page}_out_of_{(item.CostsGems ? "gems" : "coin")}");
            return;
        }
        isBuying = true;
        var (kind, wearer) = (Kind, legend);
        var cost = $"{item.Price}_{(item.CostsGems ? "gems" : "coins")}";
        var isRefused = false;
        foreach (var id in item.Missing.ToArray())
        {
            if (await Me.PurchaseItem(id, error =>
            {
                isRefused = error.IsRefusal;
                Trouble.Tell(error);
            }) == null) break;
        }
        // It may have been bought on another device.
        if (isRefused) await Me.Refresh();
        isBuying = false;
        ClosePopup();
        if (IsDestroyed) return;
        if (isRefused) OnSelectInventoryBtn(Kind);
        if (isRefused || !item.IsOwned) return;
        AnalyticsDetail.ItemBought(Part, string.Join(',', item.Ids), cost);
        UserSession.NewItems = [.. UserSession.NewItems.Except(item.Ids)];
        // The answer may have taken a while, and the player looks at something else by now: nobody wears a bat.
        if (IsVisible && Kind == kind && legend == wearer)
        {
            FillItems();
            OnItem(item);
            if (tabs.Chosen == JerseyPage) this.After(BaseCharacterLoader.TwirlSeconds, () => stage.PlayPurchaseVfx(Focus, item.Rarity));
        }
        Celebration.Bought(left, item.Name, left.Height - 460);
    }
}
