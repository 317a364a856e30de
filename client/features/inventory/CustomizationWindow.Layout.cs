using Quorvale.Engine;

namespace Quorvale;

public sealed partial class CustomizationWindow
{
    private const float PadWidth = 900;

    private Room room = null!;
    private Image ground = null!;
    private BaseCharacterLoader stage = null!;
    private Widget left = null!, emojiHolder = null!;
    private GearInfoPanel gearInfo = null!;
    private TabStrip tabs = null!;
    private InventoryBtnManager buttons = null!;
    private InventoryItemManager shelf = null!;
    private ScrollView legendScroll = null!;
    private Row legends = null!, presets = null!, views = null!;
    private DropDownHelper legendOrder = null!;
    private KeyButton zoom = null!, reset = null!;
    private readonly Button[] presetButtons = new Button[2];
    private CountdownTimerSmall timeLeft = null!;
    private Label itemName = null!, itemHelp = null!, state = null!;
    private Button buy = null!, equip = null!, save = null!;
    private Question question = null!;

    protected override void Build()
    {
        room = new Room(Root) { Light = 0.26f };
        ground = new Image(Root) { Place = Place.Fill(), Focus = new(0.5f, 0.35f) };
        var side = Theme.Current.Canvas.Side;
        // All that the pad leaves free, however wide the window is.
        left = new Widget(Root, "stage side") { Place = Place.Fill(0, 0, PadWidth + side, 0) };
        stage = new BaseCharacterLoader(left, room) { Place = Place.Bottom(0, 1080, 980) };
        emojiHolder = new Widget(left, "emoji stage") { Place = Place.Bottom(560), Scale = 2.6f, TakesInput = false };
        gearInfo = new GearInfoPanel(left) { Place = Place.Centre(-290, 250) };
        var pad = new Panel(Root) { Place = Place.AlongRight(PadWidth, side, 212, 38) };
        tabs = new TabStrip(Root, UpdateInventoryPage, "JERSEY", "GEAR", "TAUNTS", "EMOJIS") { Place = Place.TopRight(side + 18, 134), TabWidth = 210, MayOpen = MayOpen };
        buttons = new InventoryBtnManager(pad, OnSelectInventoryBtn) { Place = Place.TopLeft(36, 26) };
        shelf = new InventoryItemManager(pad, IsInUse, OnClickItemBtn);
        shelf.Filled += stock =>
        {
            EnableNewTagForAllRelative(stock);
            Mark();
        };
        shelf.EquipStateChanged += Mark;

        var foot = new Panel(pad, PanelKind.Well) { Place = Place.AlongBottom(160, 26, 30, 30) };
        itemName = new Label(foot, "", Style.Heading) { Place = Place.TopLeft(28, 18, 420), Align = Align.Left };
        itemHelp = new Label(foot, "", Style.Note, Colour.Quiet) { Place = Place.TopLeft(28, 70, 430, 80), Wrap = true, Align = Align.Left, TextSize = 24 };
        buy = new Button(foot, "", ShowPurcheseConfirmPopup, Role.Gain) { Place = Place.Right(20, 340, 116), Name = "buy" };
        equip = new Button(foot, "EQUIP", UpdateEquipItem, Role.Primary) { Place = Place.Right(20, 340, 116), Name = "equip" };
        save = new Button(foot, "SAVE", OnClickSaveBtn, Role.Primary) { Place = Place.Right(20, 340, 116), Name = "save look" };
        state = new Label(foot, "", Style.Label) { Place = Place.Right(30, 330) };
        timeLeft = new Label(foot, "", Style.Note, Colour.Quiet) { Place = Place.BottomRight(30, 18, 330) }.Add<CountdownTimerSmall>();

        legendScroll = new ScrollView(left, isVertical: false) { Place = Place.AlongBottom(214, 10, 24, 12) };
        legends = new Row(legendScroll) { Gap = 16, Padding = new(26, 26, 26, 30) };
        legendOrder = new DropDownHelper(left) { Place = Place.TopLeft(48, 262, 290, 74), Name = "sort legends" };
        legendOrder.sortingOptionHelpers.AddRange([new("RARITY"), new("NEW ITEMS"), new("NEW LEGENDS"), new("MY SQUAD")]);
        legendOrder.InitDropdownState();
        legendOrder.ValueChanged += SortingDropdownOnValue;
        views = new Row(left) { Place = Place.TopRight(24, 150), Gap = 14 };
        reset = new KeyButton(views, "refresh", OnClickCharCostumeResetBtn) { Name = "reset jersey" };
        _ = new KeyButton(views, "world", ShowNextGround) { Name = "another ground" };
        zoom = new KeyButton(views, "search", () => OnClickFullBodyShowBtn(!mIsFullBodyShow)) { Name = "closer" };
        presets = new Row(left) { Place = Place.TopLeft(48, 150), Gap = 12, Across = Lean.Middle };
        new Label(presets, "PRESET", Style.Label, Colour.White) { Outline = 5 };
        for (var i = 0; i < presetButtons.Length; i++)
        {
            var set = i;
            presetButtons[i] = new Button(presets, $"{i + 1}", () => OnClickPrestBtn(set)) { Size = new(92, 84), Name = $"set {i + 1}" };
        }
        question = new Question(Root);
    }
}
