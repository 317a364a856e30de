/*
 * Tests how MenuKeys lets keys and a gamepad do what a mouse does. Each test lays buttons out on
 * one canvas, lets the game advance so that they take their places, types keys and compares the
 * list of names pressed, in order. Two ways of pressing are told apart: Enter without a ring looks
 * for the button that stands out, while arrows and Tab bring out a ring, after which Enter presses
 * what it surrounds.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>What a mouse can press, keys can press too.</summary>
public sealed class MenuKeysTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    private readonly List<string> pressed = [];
    private readonly Canvas canvas;

    public MenuKeysTests()
    {
        canvas = new Canvas("test");
        // Called for what it does and not for its result: the overlay has to be there before the
        // first key.
        Overlays.Get<MenuKeys>(Overlays.Keys);
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The caption is also what goes into the list, so the expected lists read like the screen.
    /// </summary>
    private Button Button(string name, float x, float y, Role role = Role.Secondary, SceneObject? parent = null) =>
        new(parent ?? canvas, name, () => pressed.Add(name), role) { Place = Place.Centre(x, y, 200, 100) };

    private void Type(params Key[] keys)
    {
        foreach (var key in keys)
        {
            game.Host.KeysPressed.Add(key);
            game.Advance();
            // Cleared after one step, so that the same key typed twice counts as two presses.
            game.Host.KeysPressed.Clear();
        }
    }

    /// <summary>
    /// The first Enter finds PLAY by its role, as no ring is out yet. The later ones follow the
    /// ring, and Tab comes round from BELOW to LEFT.
    /// </summary>
    [Fact]
    public void Enter_presses_the_yellow_button_until_one_has_gone_elsewhere()
    {
        Button("LEFT", -300, 0);
        Button("PLAY", 0, 0, Role.Primary);
        Button("RIGHT", 300, 0);
        Button("BELOW", 40, -300);
        game.Advance(0.1);
        Type(Key.Enter, Key.Down, Key.Right, Key.Enter, Key.Left, Key.Down, Key.Enter, Key.Tab, Key.Enter);
        Assert.Equal(["PLAY", "RIGHT", "BELOW", "LEFT"], pressed);
    }

    /// <summary>
    /// From MISSIONS, NAME is about 420 away but 300 higher; LEAGUE is 1600 away and only 20
    /// higher. Right must choose LEAGUE, and Left must come back past NAME.
    /// </summary>
    [Fact]
    public void Aside_one_stays_on_the_line_though_something_above_it_is_nearer()
    {
        Button("MISSIONS", -800, 0);
        Button("NAME", -500, 300);
        Button("LEAGUE", 800, 20);
        game.Advance(0.1);
        Type(Key.Tab, Key.Tab, Key.Right, Key.Enter, Key.Left, Key.Enter);
        Assert.Equal(["LEAGUE", "MISSIONS"], pressed);
    }

    /// <summary>
    /// COLLECT hides itself when pressed, which leaves PLAY as the only yellow button. The second
    /// Enter comes too soon to spend coins there; after 2.5 seconds it may.
    /// </summary>
    [Fact]
    public void Who_presses_on_and_on_buys_nothing_by_it()
    {
        Button("PLAY {coin} 500", 0, -300, Role.Primary);
        var collect = Button("COLLECT", 0, 0, Role.Primary);
        collect.Clicked += () => collect.SetActive(false);
        game.Advance(0.1);
        Type(Key.Enter, Key.Enter);
        Assert.Equal(["COLLECT"], pressed);
        game.Advance(2.5);
        Type(Key.Enter);
        Assert.Equal(["COLLECT", "PLAY {coin} 500"], pressed);
    }

    /// <summary>Through two windows and back; a mouse leaves no ring anywhere.</summary>
    [Fact]
    public void Out_of_a_window_one_comes_to_where_one_went_into_it()
    {
        var keys = Overlays.Get<MenuKeys>(Overlays.Keys);
        Button("PLAY", 0, 0, Role.Primary);
        var missions = Button("MISSIONS", 300, 0);
        var (first, second) = (new Veil(canvas), new Veil(canvas));
        // A child of the first window, so it comes and goes with it.
        var claim = Button("CLAIM", 0, 300, parent: first);
        Open(false, first, second);
        Type(Key.Tab, Key.Tab);
        Open(true, first);
        Assert.Null(keys.Chosen);
        Type(Key.Tab);
        Open(true, second);
        // Each window that opens takes the ring away, and each that closes gives back the one from
        // before: first CLAIM, then MISSIONS.
        Assert.Null(keys.Chosen);
        Open(false, second);
        Assert.Same(claim, keys.Chosen);
        Open(false, first);
        Assert.Same(missions, keys.Chosen);

        Open(true, first);
        // A click by mouse makes the keys forget, so closing the window brings back no ring.
        game.Press("CLAIM");
        Open(false, first);
        Assert.Null(keys.Chosen);

        void Open(bool isOpen, params Widget[] windows)
        {
            foreach (var window in windows) window.SetActive(isOpen);
            // The overlay needs time to notice that windows have changed.
            game.Advance(0.1);
        }
    }

    /// <summary>Who gives his password by Enter has not begun as a guest by the same press.</summary>
    [Theory]
    [InlineData(true, "given")]
    [InlineData(false, "PLAY")]
    public void Enter_in_a_field_does_one_thing(bool fieldTakesIt, string done)
    {
        Button("PLAY", 0, -200, Role.Primary);
        var field = new TextInput(canvas, "Password") { Place = Place.Centre(0, 200, 400, 84) };
        // With a listener the field takes the first Enter and hides, and PLAY must wait for the
        // second. Without one the first Enter goes on to PLAY.
        if (fieldTakesIt)
            field.Submitted += _ =>
            {
                pressed.Add("given");
                field.SetActive(false);
            };
        game.Advance(0.1);
        field.Focus();
        Type(Key.Enter);
        Assert.Equal([done], pressed);
        Type(Key.Enter);
        Assert.Equal([done, "PLAY"], pressed);
    }

    /// <summary>
    /// While BUY is there, Enter presses neither of the two. Once it has gone, only the closing x
    /// is left, and Enter takes that.
    /// </summary>
    [Fact]
    public void Enter_closes_what_can_only_be_read()
    {
        _ = new KeyButton(canvas, "x", () => pressed.Add("x"), Role.Danger) { Place = Place.Centre(300, 300) };
        var other = Button("BUY", 0, 0);
        game.Advance(0.1);
        Type(Key.Enter);
        other.SetActive(false);
        game.Advance(0.1);
        Type(Key.Enter);
        Assert.Equal(["x"], pressed);
    }

    /// <summary>
    /// The popup is 640 high around the middle, so PURSE at 450 lies above it. The first key must
    /// still go to the popup's button.
    /// </summary>
    [Theory]
    [InlineData(Key.Tab)]
    [InlineData(Key.Down)]
    public void Keys_come_to_what_a_popup_asks_before_they_come_to_the_purse_above_it(Key key)
    {
        Button("PURSE", 0, 450);
        Button("{gem} 10", 0, -100, Role.Gain, new PopupFrame(canvas, "A LEGEND", 900, 640, static () => { }));
        game.Advance(0.1);
        Type(key, Key.Enter);
        Assert.Equal(["{gem} 10"], pressed);
    }

    /// <summary>
    /// LEAVE stands straight below TAB, and SUPPORT far to the right at the end of its row. Down
    /// must stop at the row first, and Up from LEAVE must find it again.
    /// </summary>
    [Fact]
    public void A_line_is_reached_from_above_though_its_button_stands_at_its_end()
    {
        Button("TAB", -600, 400);
        var row = new SettingItems(canvas, "HELP", "Somebody answers.", "info") { Place = Place.Centre(0, 200, 1300, 96) };
        _ = new Button(row.Controls, "SUPPORT", () => pressed.Add("SUPPORT")) { Size = new(230, 84) };
        Button("LEAVE", -600, -300);
        game.Advance(0.1);
        Type(Key.Tab, Key.Down, Key.Enter, Key.Down, Key.Enter, Key.Up, Key.Enter);
        Assert.Equal(["SUPPORT", "LEAVE", "SUPPORT"], pressed);
    }

    /// <summary>
    /// South presses as Enter does, and the directions move the ring: two presses of Right end on
    /// RIGHT.
    /// </summary>
    [Fact]
    public void A_gamepad_leads_the_ring_and_presses()
    {
        Button("PLAY", 0, 0, Role.Primary);
        Button("RIGHT", 300, 0);
        game.Advance(0.1);
        foreach (var button in new[] { PadButton.South, PadButton.Right, PadButton.Right, PadButton.South })
        {
            game.Host.Gamepad.Tell(button, true);
            game.Advance();
            game.Host.Gamepad.Tell(button, false);
        }
        Assert.Equal(["PLAY", "RIGHT"], pressed);
    }

    /// <summary>
    /// A single Gain button is taken when no Primary one is there. With BUY there are two, and
    /// Enter chooses neither.
    /// </summary>
    [Fact]
    public void Enter_takes_what_is_given_where_nothing_is_yellow()
    {
        Button("LATER", -300, 0);
        Button("CLAIM", 0, 0, Role.Gain);
        game.Advance(0.1);
        Type(Key.Enter);
        Button("BUY", 300, 0, Role.Gain);
        game.Advance(0.1);
        Type(Key.Enter);
        Assert.Equal(["CLAIM"], pressed);
    }

    /// <summary>
    /// The Veil lies over UNDER, so the yellow button is out of reach although its role would call
    /// for Enter.
    /// </summary>
    [Fact]
    public void Where_a_tap_anywhere_goes_on_both_great_keys_do_so_too()
    {
        Button("UNDER", 0, 0, Role.Primary);
        new Veil(canvas).Clicked += () => pressed.Add("on");
        game.Advance(0.1);
        Type(Key.Enter, Key.Space);
        Assert.Equal(["on", "on"], pressed);
    }

    /// <summary>
    /// Before Tab, Left and Right press the buttons of those names directly. Afterwards Right only
    /// moves the ring from CLOSE, and Enter presses: one right at the end of the list, not two.
    /// </summary>
    [Fact]
    public void Left_and_right_turn_pages_until_the_ring_is_out()
    {
        Button("FAR", 5000, 0);
        _ = new Veil(canvas);
        foreach (var (sign, x) in new[] { ("left", -600f), ("right", 600f) })
            _ = new KeyButton(canvas, sign, () => pressed.Add(sign)) { Place = Place.Centre(x, 0) };
        Button("CLOSE", 0, 300);
        game.Advance(0.1);
        Type(Key.Right, Key.Right, Key.Left, Key.Tab, Key.Enter, Key.Right, Key.Enter);
        Assert.Equal(["right", "right", "left", "CLOSE", "right"], pressed);
    }

    /// <summary>
    /// Nine rows of 90 don't fit into 300, so the ring has to pull the list along. The waits give
    /// it time to scroll, and at the end it stands at its last row with Progress 1. UNDER, beneath
    /// the Veil, is never pressed.
    /// </summary>
    [Fact]
    public void What_lies_under_something_else_cannot_be_reached_and_what_has_scrolled_away_can()
    {
        Button("UNDER", 0, 300);
        _ = new Veil(canvas) { Place = Place.Fill() };
        var list = new ScrollView(canvas) { Place = Place.Centre(0, 0, 300, 300) };
        var rows = new Column(list);
        for (var i = 0; i < 9; i++) _ = new Button(rows, $"ROW {i}", () => pressed.Add("row")) { Size = new(250, 90) };
        game.Advance(0.1);
        for (var i = 0; i < 9; i++)
        {
            Type(Key.Down);
            game.Advance(0.3);
        }
        Type(Key.Enter);
        Assert.Equal(["row"], pressed);
        Assert.Equal(1, list.Progress, 2);
    }

    /// <summary>
    /// Each shelf fills the whole view, and shelf 2 has been scrolled into it. The first Down must
    /// put the ring there; beginning at shelf 0 would scroll back and change the Offset.
    /// </summary>
    [Fact]
    public void The_ring_begins_where_one_looks()
    {
        var shelves = new ScrollView(canvas, isVertical: false) { Place = Place.Centre(0, 0, 600, 300) };
        var row = new Row(shelves);
        for (var i = 0; i < 4; i++) _ = new Button(row, $"SHELF {i}", () => pressed.Add("shelf")) { Size = new(600, 200), Name = $"shelf {i}" };
        game.Advance(0.1);
        shelves.ScrollTo(game.See("shelf 2"), 0);
        game.Advance(0.1);
        var before = shelves.Offset;
        Type(Key.Down);
        game.Advance(0.3);
        Assert.Equal(("shelf 2", before), (Overlays.Get<MenuKeys>(Overlays.Keys).Chosen?.Name, shelves.Offset));
    }
}
