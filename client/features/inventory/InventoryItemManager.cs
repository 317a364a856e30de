/*
 * Lays the items of one kind out as tiles and, for taunts and emojis, lets the player put one into
 * a slot. OpenPage sets the layout, then OnSelectInventoryBtn sets kind and wearer and has
 * CreateItemHolderPrefab fill the grid, which the sort dropdown also calls. UpdateEquipItem starts
 * a wait held in equipItem; a slot press, KeepTaunt or OnClickEquipStateRemoveBtn ends it. Marks,
 * slots and the switch between shelf and waiting item are redrawn only by UpdateEquipTagAfterSave,
 * which nothing here calls, so the owner has to do so after Filled and EquipStateChanged.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The shelf: all items of a kind, in the order that the player likes. What goes into matches by slots has six of them above it, and leaves the
/// shelf for one of them.
/// </summary>
public sealed class InventoryItemManager : Widget
{
    private const int MostColumns = 6;
    /// <summary>
    /// Edge equals the two 14s in the grid's Padding, as the 16 in Wide equals its two 8s; change
    /// them together. The slot row starts at 192 and a slot is 140 high, so it ends at 332, and
    /// BelowSlots leaves 14 under it.
    /// </summary>
    private const float Smallest = 122, Edge = 28, Side = 36, BelowSlots = 346;

    private readonly GearDropdownManager gearDropdownManager;
    private readonly SlotController[] mTotalSlots = new SlotController[ItemSlots.Count];
    private readonly Row slotRow;
    private readonly Label header;
    private readonly ScrollView scroll;
    private readonly Grid grid;
    private readonly Widget equipView;
    private readonly EmptyNote nothingLeft;
    private readonly Action<InventoryItem> clicked;
    private readonly Func<InventoryItem, bool> isInUse;
    /// <summary>
    /// Null from OpenPage until a kind is chosen; CreateItemHolderPrefab does nothing in that time.
    /// </summary>
    private CharacterFixedData? legend;
    private InventoryBtnType kind;

    /// <param name="isInUse">Whether somebody wears or plays with it now.</param>
    public InventoryItemManager(SceneObject parent, Func<InventoryItem, bool> isInUse, Action<InventoryItem> clicked) : base(parent, "shelf")
    {
        (this.isInUse, this.clicked, Place) = (isInUse, clicked, Place.Fill());
        gearDropdownManager = new GearDropdownManager(this, () => CreateItemHolderPrefab());
        slotRow = new Row(this) { Place = Place.Top(192), Gap = 24 };
        for (var i = 0; i < mTotalSlots.Length; i++) mTotalSlots[i] = new SlotController(slotRow, i, OnClickSlotBtn);
        header = new Label(this, "", Style.Note, Colour.Quiet) { Place = Place.Top(146, 840) };
        scroll = new ScrollView(this);
        grid = new Grid(scroll, 5) { Place = Place.Top(), Gap = new(16, 16), Padding = new(8, 14, 8, 14) };
        equipView = new Widget(this, "looks for a slot") { Place = Place.Fill(Side, BelowSlots, Side, 156) };
        nothingLeft = new EmptyNote(this, "ok", "ALL ARE ALREADY IN SLOTS") { Place = Place.Centre(0, -70), Scale = 0.7f };
    }

    /// <summary>Other tiles lie there now.</summary>
    public event Action<List<InventoryItem>>? Filled;

    /// <summary>Something begins to look for a slot, or has stopped.</summary>
    public event Action? EquipStateChanged;

    /// <summary>It looks for a slot.</summary>
    public InventoryItem? equipItem { get; private set; }

    public InventoryItem? First => Tiles.FirstOrDefault()?.Item;

    /// <summary>
    /// Walks the grid's children afresh at each use. The cast throws if anything but a tile is ever
    /// put into the grid.
    /// </summary>
    private IEnumerable<ItemHolderPrefab> Tiles => grid.Children.Cast<ItemHolderPrefab>();
    private ModelMeshType Part => InventoryItem.PartOf(kind);

    private static bool HasSlots(InventoryBtnType kind) => HasSlots(InventoryItem.PartOf(kind));

    public static bool HasSlots(ModelMeshType part) => part is ModelMeshType.eBattingTaunt or ModelMeshType.eBowlingTaunt or ModelMeshType.eEmojis;

    private static bool IsGear(InventoryBtnType kind) => kind is InventoryBtnType.eGearBat or InventoryBtnType.eGearBall;

    /// <summary>A page with other things: they lie there as ever at first.</summary>
    public void OpenPage(InventoryBtnType first)
    {
        OnClickEquipStateRemoveBtn();
        // Nothing lies there until a kind has been chosen.
        legend = null;
        gearDropdownManager.ResetDropdown(runsOut: IsGear(first));
        slotRow.SetActive(HasSlots(first));
        scroll.Place = Place.Fill(Side, HasSlots(first) ? BelowSlots : 176, Side, 156);
    }

    /// <param name="wearer">Whose clothes they are.</param>
    public void OnSelectInventoryBtn(InventoryBtnType type, CharacterFixedData wearer)
    {
        // Comes before kind changes: Equip and KeepTaunt take the part from kind, so an item still
        // waiting would be stored under the wrong one.
        OnClickEquipStateRemoveBtn();
        (kind, legend) = (type, wearer);
        // Outfits keep the order of their stock, so there is nothing to sort by.
        gearDropdownManager.SetActive(type != InventoryBtnType.eFullBody);
        ShowHeader();
        // Whoever has got something new finds it in front.
        var hasNews = (IsGear(type) || type == InventoryBtnType.eEmojis) && InventoryItem.Of(type, wearer).Exists(InventoryItem.HasNews);
        // Tiles are built here only when Choose returns false; otherwise the filling is left to
        // the dropdown's callback.
        if (!gearDropdownManager.Choose(hasNews ? InventoryItem.Order.New : InventoryItem.Order.Rarity)) CreateItemHolderPrefab();
    }

    public void CreateItemHolderPrefab()
    {
        if (legend == null) return;
        // Goes over a copy, since destroying a tile changes the list of children.
        foreach (var child in grid.Children.ToArray()) child.Destroy();
        var stock = InventoryItem.Of(kind, legend);
        // Items in use are left out for kinds with slots, as they are seen in the slots above.
        // Other kinds show their whole stock.
        InventoryItem[] shown = [.. kind == InventoryBtnType.eFullBody ? stock
            : InventoryItem.Sort(HasSlots(kind) ? stock.Where(item => !isInUse(item)) : stock, gearDropdownManager.Order, isInUse)];
        (grid.Columns, grid.Cell) = SizeFor(shown.Length);
        foreach (var item in shown) new ItemHolderPrefab(grid, item, clicked);
        nothingLeft.SetActive(shown.Length == 0);
        // Hands over the whole stock, including what was left out of the tiles because it lies in
        // a slot.
        Filled?.Invoke(stock);
    }

    /// <summary>As large as all of them fit; where there are too many, the shelf goes on below.</summary>
    private (int Columns, Vector2 Cell) SizeFor(int count)
    {
        // Outfits are shown from head to toe, and below gear stands how long it lasts.
        var tall = kind == InventoryBtnType.eFullBody ? 1.65f : IsGear(kind) ? 1.85f : HasSlots(kind) ? 1.5f : 1.18f;
        // Stands when no column count gives tiles at least Smallest high: six columns, at most 148
        // high, and the player scrolls.
        var (best, most) = ((Columns: MostColumns, Cell: new Vector2(Wide(MostColumns), MathF.Min(Wide(MostColumns) * tall, 148))), 0f);
        for (var columns = 3; columns <= MostColumns; columns++)
        {
            // Rounds up, and counts one row even for an empty shelf. In a view of 1000 by 600,
            // seven items at 1.18 take three rows in three columns (size about 148) but two rows
            // in four (about 229). Five columns give only 184, so four win.
            var rows = Math.Max(1, (count + columns - 1) / columns);
            var high = MathF.Min((scroll.Height - Edge) / rows - grid.Gap.Y, Wide(columns) * tall);
            var wide = MathF.Min(Wide(columns), high * 1.25f);
            // Another column must gain more than 1 in size, so near ties keep the fewer columns.
            if (high < Smallest || MathF.Min(wide, high * 0.85f) is var size && size <= most + 1) continue;
            (best, most) = ((columns, new Vector2(wide, high)), size);
        }
        return best;

        float Wide(int columns) => (scroll.Width - 16 - (columns - 1) * grid.Gap.X) / columns;
    }

    /// <summary>Time runs while one looks.</summary>
    public void Tick()
    {
        foreach (var tile in Tiles) tile.UpdateRemainingtimeForItem();
    }

    /// <summary>Marks what is in use, and what one looks at.</summary>
    public void UpdateEquipTagAfterSave(InventoryItem? selected)
    {
        foreach (var tile in Tiles) tile.Mark(isInUse(tile.Item), tile.Item.Is(selected));
        if (HasSlots(kind)) ShowSlots(selected);
    }

    // Slots.

    public void UpdateEquipItem(InventoryItem item)
    {
        // Set before the event, so that listeners already find it. The tile made below is seen
        // once ShowSlots turns equipView on.
        equipItem = item;
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.Selection);
        new ItemHolderPrefab(equipView, item, _ => OnClickEquipStateRemoveBtn())
        {
            Place = Place.Centre(0, 0, 230, 260), Name = "waits for a slot",
        }.Punch(1.15f, 0.3f);
        new KeyButton(equipView, "x", OnClickEquipStateRemoveBtn, Role.Danger) { Place = Place.Centre(128, 118), Name = "close" };
        EquipStateChanged?.Invoke();
        header.Punch(1.6f, 0.4f);
    }

    public void OnClickEquipStateRemoveBtn()
    {
        // With nothing waiting it returns without raising the event, so other methods can call it
        // at any time.
        if (equipItem == null) return;
        equipItem = null;
        foreach (var child in equipView.Children.ToArray()) child.Destroy();
        EquipStateChanged?.Invoke();
    }

    private void OnClickSlotBtn(int slot)
    {
        // Without a waiting item, a press on a filled slot counts as a click on the item in it;
        // where no item matches, the slot only bounces.
        if (equipItem is { } item) Equip(slot, item);
        else if (InventoryItem.Of(kind, null).Find(each => each.Ids.First() == ItemSlots.In(Part, slot)) is { } there) clicked(there);
        mTotalSlots[slot].Punch(1.2f, 0.15f);
    }

    /// <summary>
    /// The order matters: the slot is stored first, then the wait ends, and the shelf is filled
    /// last so that isInUse is asked about the new state.
    /// </summary>
    private void Equip(int slot, InventoryItem item)
    {
        ItemSlots.Put(Part, slot, item.Ids.First());
        AnalyticsDetail.ItemChosen(Part, item.Ids.First());
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CardSwap);
        if (kind == InventoryBtnType.eEmojis) GenericToastMsg.Instance.ShowToast(ToastIcon.Emoji, $"EMOJI EQUIPPED TO SLOT {slot + 1}", GenericToastMsg.Short);
        else GenericToastMsg.Instance.ShowToast(ToastIcon.Taunt, $"TAUNT EQUIPPED TO SLOT {slot + 1}", GenericToastMsg.Short);
        OnClickEquipStateRemoveBtn();
        CreateItemHolderPrefab();
    }

    /// <summary>Whoever goes without having chosen a slot gets the first free one, else the first.</summary>
    public void KeepTaunt()
    {
        if (equipItem is not { } item) return;
        // With slots 0 and 1 taken and 2 free this gives 2. With none free the search gives -1,
        // which Max turns into slot 0.
        ItemSlots.Put(Part, Math.Max(0, Enumerable.Range(0, ItemSlots.Count).FirstOrDefault(slot => ItemSlots.In(Part, slot) == "", -1)), item.Ids.First());
        OnClickEquipStateRemoveBtn();
        GenericToastMsg.Instance.ShowToast(ToastIcon.Taunt, "PRESET SAVED", GenericToastMsg.Short);
    }

    private void ShowSlots(InventoryItem? selected)
    {
        var stock = InventoryItem.Of(kind, null);
        // Counts items lying in slots too, so two owned taunts open two slots wherever they are.
        var owned = stock.Count(static item => item.IsOwned);
        // The width left for the slots themselves, without both sides and the gaps between them;
        // each slot works out its share from it.
        var room = Width - 2 * Side - (ItemSlots.Count - 1) * slotRow.Gap;
        for (var i = 0; i < mTotalSlots.Length; i++)
        {
            var item = stock.Find(each => each.Ids.First() == ItemSlots.In(Part, i));
            mTotalSlots[i].Show(item, Math.Min(owned, ItemSlots.Count), room, item != null && item.Is(selected), equipItem != null);
        }
        ShowHeader();
        // Shelf and waiting item take turns in the same place.
        scroll.SetActive(equipItem == null);
        equipView.SetActive(equipItem != null);
    }

    /// <summary>
    /// The first match wins: a waiting item, then gear, then too few items for the slots. Four
    /// owned emojis give "EMOJIS: 4 OF 6, GET MORE BELOW", six give just "EMOJIS".
    /// </summary>
    private void ShowHeader() => header.Text = equipItem != null ? "SELECT SLOT" : IsGear(kind) ? $"YOUR WHOLE SQUAD PLAYS WITH ONE {NameOf(kind)}"
        : HasSlots(kind) && InventoryItem.Of(kind, null).Count(static item => item.IsOwned) is var owned and < ItemSlots.Count
        ? $"{NameOf(kind)}: {owned} OF {ItemSlots.Count}, GET MORE BELOW" : NameOf(kind);

    private static string NameOf(InventoryBtnType type) => type switch
    {
        InventoryBtnType.eHair => "HEAD GEAR", InventoryBtnType.eAccessories => "ACCESSORIES", InventoryBtnType.eUpperBody => "TORSO",
        InventoryBtnType.eLowerBody => "LOWER BODY",
        InventoryBtnType.eFeet => "SHOES", InventoryBtnType.eGearBat => "BAT", InventoryBtnType.eGearBall => "BALL",
        InventoryBtnType.eBattingTaunt => "BATTING TAUNT",
        InventoryBtnType.eBowlingTaunt => "BOWLING TAUNT", InventoryBtnType.eEmojis => "EMOJIS", _ => "FULL BODY",
    };
}
