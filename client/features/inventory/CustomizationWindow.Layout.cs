/*
 * Builds the wardrobe window once: on the left the stage with the legend, his list and the keys
 * for the view, on the right a pad with tabs, kinds, the shelf and a foot for the deed that fits
 * the chosen item. Touches on tabs, kinds and items go to methods of the class, and the shelf
 * reports back through Filled and EquipStateChanged, which both end in Mark. Several widgets lie
 * on the same spot, so whoever changes what is shown must also hide the others.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class CustomizationWindow
{
    /// <summary>
    /// Used twice, for the pad itself and for what is left of it, so that the stage ends where the
    /// pad begins.
    /// </summary>
    private const float PadWidth = 900;

    /// <summary>Right of the middle: a raised bat is free of the keys on the left.</summary>
    private const float Aside = 78;

    private static readonly Place Stand = Place.Bottom(-60, 1270, 1166, Aside);

    private Image ground = null!;
    private BaseCharacterLoader stage = null!;
    private Widget left = null!, emojiHolder = null!;
    private GearInfoPanel gearInfo = null!;
    private TabStrip tabs = null!;
    private InventoryBtnManager buttons = null!;
    private InventoryItemManager shelf = null!;
    private ScrollView legendScroll = null!;
    private Column legends = null!, views = null!;
    private DropDownHelper legendOrder = null!;
    private KeyButton zoom = null!, reset = null!;
    /// <summary>
    /// The index is the number kept in the preferences, the text is one more: button 0 reads "1".
    /// The loops go by the length of this array.
    /// </summary>
    private readonly Button[] presetButtons = new Button[2];
    private CountdownTimerSmall timeLeft = null!;
    private Label itemName = null!, itemHelp = null!, state = null!;
    private Button buy = null!, equip = null!, save = null!, source = null!;
    private Question question = null!;

    protected override void Build()
    {
        // Kept in a local because the stage needs it too.
        var room = new Room(Root) { Light = 0.26f };
        ground = new Image(Root) { Place = Place.Fill(), Focus = new(0.5f, 0.35f) };
        var side = Theme.Current.Canvas.Side;
        // All that the pad leaves free, however wide the window is. Whoever stands there fills it from the name below him to the upper edge.
        left = new Widget(Root, "stage side") { Place = Place.Fill(0, 0, PadWidth + side, 0) };
        stage = new BaseCharacterLoader(left, room) { Place = Stand, SoftRight = 180 };
        // Stands on the same side as the legend's stage and lets touches through, so it can't
        // block what lies beneath.
        emojiHolder = new Widget(left, "emoji stage") { Place = Place.Bottom(590, x: Aside), Scale = 3.2f, TakesInput = false };
        gearInfo = new GearInfoPanel(left) { Place = Place.TopLeft(side, 150) };
        var about = new Column(left) { Place = Place.Bottom(34, x: Aside), Gap = 0, TakesInput = false };
        itemName = new Label(about, "", Style.Hero, Colour.White) { Outline = 6, Drop = 5, Size = new(560, 0) };
        itemHelp = new Label(about, "", Style.Strong, Colour.White) { Outline = 4, Size = new(560, 0), Align = Align.Centre };
        var pad = new Panel(Root) { Place = Place.AlongRight(PadWidth, side, 212, 38) };
        // MayOpen is asked before a page changes. With unsaved choices it answers no and opens the
        // question; once the player has decided, it sets the page itself.
        tabs = new TabStrip(Root, UpdateInventoryPage, "JERSEY", "GEAR", "TAUNTS", "EMOJIS")
        {
            Place = Place.TopRight(side + 18, 134), TabWidth = 210, MayOpen = MayOpen,
        };
        buttons = new InventoryBtnManager(pad, OnSelectInventoryBtn) { Place = Place.TopLeft(36, 26) };
        shelf = new InventoryItemManager(pad, IsInUse, OnClickItemBtn);
        // One shelf serves all four tabs; it is filled anew and not exchanged.
        tabs.Pages = [shelf];
        // New items on the shelf mean new holders, so the tags and the marks have to be set again
        // after each filling.
        shelf.Filled += stock =>
        {
            EnableNewTagForAllRelative(stock);
            Mark();
        };
        shelf.EquipStateChanged += Mark;

        var foot = new Widget(pad, "foot") { Place = Place.AlongBottom(112, 32, 36, 36) };
        new Panel(foot, PanelKind.Well) { Place = Place.Fill() };
        state = new Label(foot, "", Style.Heading) { Place = Place.Centre() };
        // Add returns the timer and not the label, so this field holds the component that counts.
        timeLeft = new Label(foot, "", Style.Note, Colour.Quiet) { Place = Place.Right(30, 330), Align = Align.Right }.Add<CountdownTimerSmall>();
        // This and the next three buttons fill the whole foot, one upon the other, and the state
        // label lies there as well. Only one of them can be of use at a time.
        buy = new Button(foot, "", ShowPurcheseConfirmPopup, Role.Gain) { Place = Place.Fill(), Name = "buy" };
        equip = new Button(foot, "EQUIP", UpdateEquipItem, Role.Primary) { Place = Place.Fill(), Name = "equip" };
        save = new Button(foot, "SAVE", OnClickSaveBtn, Role.Primary) { Place = Place.Fill(), Name = "save look" };
        source = new Button(foot, "", GoToSource) { Place = Place.Fill(), Name = "where to get it" };

        legendOrder = new DropDownHelper(left) { Place = Place.TopLeft(48, 150, 250, 74), Name = "sort legends" };
        legendOrder.sortingOptionHelpers.AddRange([new("ALL LEGENDS"), new("NEW ITEMS"), new("NEW LEGENDS"), new("MY SQUAD")]);
        legendOrder.InitDropdownState();
        // Joined only after the entries are in and the first state is set, so that nothing done
        // during the setup reaches the handler.
        legendOrder.ValueChanged += SortingDropdownOnValue;
        legendScroll = new ScrollView(left) { Place = Place.AlongLeft(206, 24, 234, 12) };
        legends = new Column(legendScroll) { Gap = 18, Padding = new(24, 26, 26, 30) };
        views = new Column(left) { Place = Place.TopRight(24, 150), Gap = 14 };
        // Adds its label to the column at once, so each call has to stand just before the key it
        // belongs to.
        Name("CLOSER");
        zoom = new KeyButton(views, "search", () => OnClickFullBodyShowBtn(!mIsFullBodyShow)) { Name = "closer" };
        Name("GROUND");
        _ = new KeyButton(views, "world", ShowNextGround) { Name = "another ground" };
        var presets = new Column(views) { Gap = 12 };
        new Label(presets, "PRESET", Style.Tag, Colour.White) { Outline = 5 };
        for (var i = 0; i < presetButtons.Length; i++)
        {
            // A for loop has one variable for all its rounds. Without this copy both buttons would
            // ask for set 2, which doesn't exist, instead of 0 and 1.
            var set = i;
            presetButtons[i] = new Button(presets, $"{i + 1}", () => OnClickPrestBtn(set)) { Size = new(80, 84), Name = $"set {i + 1}" };
        }
        reset = new KeyButton(views, "refresh", OnClickCharCostumeResetBtn) { Name = "reset jersey" };
        question = new Question(Root);

        void Name(string what) => new Label(views, what, Style.Tag, Colour.White) { Outline = 5 };
    }
}
