/*
 * Puts widgets, popups, toasts and hints through touches, typing, the wheel and the passing of
 * time in a headless game, then checks what can be seen, pressed or read. Each test has its own
 * game. Some build the shared scene with Scene(), others make a canvas with just the widgets they
 * need. Input written into the host is taken up when the game advances, so the order of the two
 * matters. game.Press throws when its target is covered, which some tests use as proof.
 */
using System.Numerics;
using Quorvale.Engine;
using Quorvale.Scenes;

namespace Quorvale.Tests;

public sealed class WidgetTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    private Widgets Scene()
    {
        var scene = new Widgets();
        scene.Build();
        // Gives the new widgets a first frame before a test touches them.
        game.Advance();
        return scene;
    }

    [Fact]
    public void A_carousel_snaps_uses_its_cells_again_and_lets_their_buttons_be_pressed()
    {
        var scene = Scene();
        game.Drag("play TOUR 2", -400, 0);
        game.Advance(1);
        // Positions count from 0, so position 2 is the one that reports "Tour 3".
        Assert.Equal(2, scene.Tours.ScrollPosition, 0.001f);
        Assert.Equal("Tour 3", scene.Said.Text);
        game.Press("play TOUR 3");
        Assert.True(game.Sees("HERE!"));
        // The way through six stops makes cells change their tours. With five or six children in
        // the end they are used again, and the text brought up by the press must not come along
        // with a cell.
        for (var tour = 0; tour < 6; tour++) { scene.Tours.ScrollTo(tour); game.Advance(0.5); }
        Assert.InRange(scene.Tours.Children.Count, 5, 6);
        Assert.Equal(5, scene.Tours.ScrollPosition);
        Assert.False(game.Sees("HERE!"));
    }

    [Theory]
    [InlineData(-40, EventTurn.Now)]
    [InlineData(-60, EventTurn.Next)]
    [InlineData(60, EventTurn.Last)]
    public void A_short_drag_turns_the_ring_of_events(float way, EventTurn turn)
    {
        var ring = new InfiniteSnapScrollSystem(Scene().Said.Parent!, static _ => { }) { Place = Place.Centre(0, 0, 1690, 216) };
        // The cards all tell the same event, since only the selected turn matters here.
        ring.Context.Tell = static _ => new(EventKind.All[0], "CLUB NIGHT", "");
        ring.InitializeCards([EventTurn.Last, EventTurn.Now, EventTurn.Next], EventTurn.Now);
        game.Advance();
        // The rows put the threshold between 40 and 60: -40 falls back to Now, -60 goes on to
        // Next, and 60 the other way to Last.
        game.Drag(ring, way, 0, 0.8);
        game.Advance(1);
        Assert.Equal(turn, ring.Context.Selected);
    }

    [Fact]
    public void A_notch_of_the_wheel_is_a_card_or_a_few_rows_and_quick_notches_add_up()
    {
        var scene = Scene();
        var before = scene.Tours.ScrollPosition;
        Turn(scene.Tours, 2);
        Assert.Equal(before + 2, scene.Tours.ScrollPosition, 0.001f);

        var list = new ScrollView(new Canvas("List", 90)) { Place = Place.Centre(0, 0, 400, 400) };
        _ = new Column(list);
        // 3000 high in a view of 400 leaves 2600 to scroll, so the end does not cut off the 450
        // expected from three notches of 150.
        _ = new Widget(list.Content!, "long") { Size = new(400, 3000) };
        game.Advance();
        Turn(list, 3);
        Assert.Equal(450, list.Offset, 0.5f);

        void Turn(Widget over, int notches)
        {
            // The wheel works on what lies under the pointer, so that is placed first, in window
            // coordinates.
            game.Host.Hover = Game.Service<Canvases>().ToWindow(over.Middle);
            for (var i = 0; i < notches; i++)
            {
                // One notch in each frame, so the next arrives while the scroll may still be
                // moving. The second after the loop lets it come to rest.
                game.Host.Wheel = -1;
                game.Advance();
            }
            game.Advance(1);
        }
    }

    [Fact]
    public void A_counter_that_changes_while_it_swells_returns_to_its_size()
    {
        var coins = new CurrencyPlate(new Canvas("Test"), "coin");
        coins.RunTo(50);
        // Waiting until the plate has swollen makes the calls below interrupt it halfway. If it
        // took its size of that moment for its usual one, it would stay too large.
        Assert.True(game.AdvanceUntil(() => coins.Scale > 1.05f));
        coins.Amount = 60;
        coins.RunTo(80);
        coins.Punch();
        game.Advance(0.1);
        coins.Punch();
        game.Advance(3);
        Assert.Equal(1, coins.Scale, 0.001f);
    }

    /// <summary>With the mouse or with keys: nobody waits for the picture of a menu.</summary>
    [Fact]
    public void A_button_goes_down_in_the_frame_of_the_press_and_does_its_work_in_that_of_the_release()
    {
        var done = 0;
        var play = new Button(new Canvas("Test"), "PLAY", () => done++) { Place = Place.Centre() };
        game.Advance(1);
        var (rest, hand) = (play.State, new Hand(game));
        hand.Point(play.Middle, TouchPhase.Began);
        // The state is read straight after the touch, without another Advance by the test, so a
        // change that came late would fail.
        Assert.NotEqual(rest, play.State);
        hand.Point(play.Middle, TouchPhase.Ended);
        Assert.Equal(1, done);
    }

    [Fact]
    public void A_press_on_a_grey_button_means_nothing_even_if_it_wakes_before_the_finger_leaves()
    {
        var presses = 0;
        var run = new Button(new Canvas("Test"), "RUN", () => presses++) { Place = Place.Centre(), IsEnabled = false };
        game.Advance();
        var hand = new Hand(game);
        hand.Point(run.Middle, TouchPhase.Began);
        // The button wakes between press and release. What counts is its state at the press, so
        // this release does nothing.
        run.IsEnabled = true;
        hand.Point(run.Middle, TouchPhase.Ended);
        Assert.Equal(0, presses);
        // A drag from a point to itself is a tap. It shows that the button does work when it is
        // enabled from the start.
        hand.Drag(run.Middle, run.Middle, letGo: true);
        Assert.Equal(1, presses);
    }

    [Fact]
    public void What_is_chosen_in_a_line_gives_way_to_what_is_typed()
    {
        var input = new TextInput(new Canvas("Test"), "Squad name") { Place = Place.Centre(), Text = "royal_swifts" };
        game.Advance();
        game.Type("royal_swifts", "_9");
        Assert.Equal("royal_swifts_9", input.Text);
        // Control with A chooses the whole line, so the first letter typed replaces it. The held
        // key is let go before the typing.
        game.Host.KeysHeld.Add(Key.Control);
        game.Press(Key.A);
        game.Host.KeysHeld.Clear();
        foreach (var letter in "Toms") game.Host.Typed.Add(letter);
        game.Advance();
        Assert.Equal("Toms", input.Text);
        // Quick fingers press twice between two pictures.
        game.Host.KeysPressedAgain.Add(Key.Backspace);
        // One Backspace from the host's second list and one from this press fall into the same
        // frame, so "Toms" loses two letters.
        game.Press(Key.Backspace);
        Assert.Equal("To", input.Text);
        // This chooses the whole line as Control with A did, so a single Backspace empties it.
        input.Choose();
        game.Press(Key.Backspace);
        Assert.Equal("", input.Text);

        var next = new TextInput(input.Parent, "Password") { Place = Place.Centre(0, 200) };
        // Tab takes the focus to the next line, and Shift with Tab brings it back, as the final
        // 'T' in the first line shows.
        game.Press(Key.Tab);
        foreach (var letter in "secret") game.Host.Typed.Add(letter);
        game.Advance();
        Assert.Equal(("", "secret"), (input.Text, next.Text));
        game.Host.KeysHeld.Add(Key.Shift);
        game.Press(Key.Tab);
        game.Host.KeysHeld.Clear();
        game.Host.Typed.Add('T');
        game.Advance();
        Assert.Equal("T", input.Text);
    }

    /// <summary>On a slow machine all of it comes between two pictures.</summary>
    [Fact]
    public void Each_letter_gets_into_the_line_for_which_it_was_typed()
    {
        const int tab = 258, backspace = 259;
        var form = new Canvas("Test");
        var (name, password) = (new TextInput(form, "Name") { Place = Place.Centre() }, new TextInput(form, "Password") { Place = Place.Centre(0, 200) });
        game.Advance();
        game.Press("Name");
        var strokes = new Keystrokes();
        // "anma" less two letters is "an", and "na" makes it "anna". If the letters were taken
        // before the keys, Backspace would strike the wrong ones and "secret" would end up in the
        // name.
        Type("anma");
        strokes.Press(backspace);
        strokes.Press(backspace);
        Type("na");
        strokes.Press(tab);
        Type("secret");
        for (var i = 0; i < 4; i++)
        {
            // The strokes are handed over in portions that depend on whether a line has the focus.
            // Four frames must be enough for all of them.
            strokes.Tell(game.Host, Game.Service<Canvases>().Pointers.Focus != null);
            game.Advance();
        }
        Assert.Equal(("anna", "secret"), (name.Text, password.Text));

        void Type(string word)
        {
            foreach (var letter in word)
            {
                // The key and the letter it writes are recorded separately, the key in upper case,
                // the letter as typed.
                strokes.Press(char.ToUpperInvariant(letter));
                strokes.Write(letter);
            }
        }
    }

    [Fact]
    public void A_long_list_shows_the_right_rows_with_few_widgets()
    {
        var ranks = Scene().Ranks;
        // The shares jump to the end and back, so the rows must be right after leaps and not only
        // after small steps.
        foreach (var share in new[] { 0f, 0.4f, 1, 0.13f })
        {
            ranks.Progress = share;
            // Cutting off the fraction gives the index of the first row that is at least partly in
            // view. Ranks count from 1, hence the 1 taken off below.
            var first = (int)(ranks.Offset / ranks.RowHeight);
            var shown = ranks.VisibleRows.Select(static row => int.Parse(row.Rank) - 1).Order().ToArray();
            Assert.Equal(Enumerable.Range(first, shown.Length), shown);
            // The last row must reach the lower edge of the view, unless it is index 99, where the
            // list ends.
            Assert.True(shown[^1] * ranks.RowHeight + ranks.RowHeight >= ranks.Offset + ranks.Height || shown[^1] == 99);
        }
        Assert.InRange(ranks.PoolSize, 4, 6);
    }

    [Fact]
    public void A_drop_down_closes_when_anything_else_is_touched()
    {
        var scene = Scene();
        game.Press(scene.Sort);
        game.Press("Newest");
        Assert.Equal(2, scene.Sort.Value);
        game.Press(scene.Sort);
        // While the list is open the button below cannot be pressed. A tap elsewhere closes it
        // first, and then the same press works.
        Assert.Throws<InvalidOperationException>(() => game.Press("claim"));
        game.Drag(new Vector2(30, 500), new Vector2(30, 500));
        Assert.False(scene.Sort.IsOpen);
        game.Press("claim");
    }

    [Fact]
    public void Each_page_of_the_wardrobe_starts_with_the_first_of_its_own_orders()
    {
        var orders = new GearDropdownManager(new Canvas("Shelf", 90), static () => { });
        // Going to the other page and back, with another order chosen each time, shows that no
        // choice is carried over to the next page.
        foreach (var runsOut in new[] { false, true, false })
        {
            orders.ResetDropdown(runsOut);
            Assert.Equal(InventoryItem.Order.Rarity, orders.Order);
            orders.Choose(runsOut ? InventoryItem.Order.TimeLeft : InventoryItem.Order.New);
        }
    }

    [Fact]
    public void Coins_burst_fly_and_are_used_again()
    {
        var scene = Scene();
        game.Press("claim");
        game.Advance(0.25);
        Assert.InRange(scene.Burst.InFlight, 10, 30);
        game.Advance(2);
        Assert.Equal((0, false), (scene.Burst.InFlight, scene.Burst.isAnimationPlaying));
        // Counted when the first burst is over. A second burst that made new coins instead of
        // using these would raise the number.
        var made = scene.Burst.Object.Children.Count;
        game.Press("claim");
        game.Advance(2);
        Assert.Equal(made, scene.Burst.Object.Children.Count);
    }

    [Fact]
    public void Two_fingers_hold_two_controls()
    {
        var canvas = new Canvas("test");
        var left = new Joystick(canvas) { Place = Place.BottomLeft(50, 50) };
        var right = new Joystick(canvas) { Place = Place.BottomRight(50, 50) };
        Vector2 last = default;
        left.LetGo += value => last = value;
        var (canvases, host) = (Game.Service<Canvases>(), (HeadlessHost)game.Host);
        // Turns an offset from the middle of the stick into window coordinates. The touch is taken
        // up at the next Advance.
        void Point(int finger, Joystick stick, float x, float y, TouchPhase phase) =>
            host.Point(canvases.ToWindow(stick.Middle + new Vector2(x, y)), phase, finger);

        Point(0, left, 0, 0, TouchPhase.Began);
        Point(1, right, 0, 0, TouchPhase.Began);
        game.Advance();
        Point(0, left, 400, 0, TouchPhase.Moved);
        Point(1, right, 0, -40, TouchPhase.Moved);
        game.Advance();
        // 400 is far out, so the value stops at 1, while 40 gives the other stick a value between
        // 0.3 and 0.5. Each finger moves only the stick it began on.
        Assert.Equal(new Vector2(1, 0), left.Value);
        Assert.True(right.Value is { X: 0, Y: < -0.3f and > -0.5f }, $"{right.Value}");
        Point(0, left, 400, 0, TouchPhase.Ended);
        game.Advance();
        // The one who listens gets the last value (1, 0), while the stick itself is back at zero
        // and the other is still held.
        Assert.Equal((new Vector2(1, 0), Vector2.Zero, true), (last, left.Value, right.IsHeld));
    }

    [Fact]
    public void Pages_go_round_without_end()
    {
        var pages = new InfinitePagedScrollView(new Canvas("test")) { Size = new(600, 300) };
        for (var i = 1; i <= 3; i++) _ = new Label(pages, $"page {i}");
        pages.Init();
        var seen = new List<int>();
        pages.onSlideChanged += seen.Add;
        // From page 1 three drags to the left give 2, 3 and 1, and one to the right gives 3. The
        // drag of 60 is too short and reports nothing. ScrollNext then gives 1 and ScrollPrev 3.
        foreach (var way in new[] { -300, -300, -300, 300, 60 })
        {
            game.Drag(pages, way, 0);
            game.Advance(0.5);
        }
        pages.ScrollNext();
        game.Advance(0.5);
        pages.ScrollPrev();
        game.Advance(0.5);
        Assert.Equal([2, 3, 1, 3, 1, 3], seen);
        Assert.Equal(pages.Middle, ((Widget)pages.Children[2]).Middle);
    }

    [Theory]
    [InlineData(HexLayoutFirstTop.ConstraintType.FixedColumn, 3, 3, 3)]
    [InlineData(HexLayoutFirstTop.ConstraintType.FixedRow, 2, 2, 4)]
    [InlineData(HexLayoutFirstTop.ConstraintType.Flexible, 0, 2, 5)]
    public void A_honeycomb_counts_its_cells_and_keeps_them_apart(HexLayoutFirstTop.ConstraintType constraint, int count, int rows, int columns)
    {
        var comb = new HexLayoutFirstTop(new Canvas("test")) { Size = new(500, 600), Constraint = constraint, ConstraintCount = count };
        for (var i = 0; i < 7; i++) _ = new Widget(comb);
        // Seven cells in 3 fixed columns need 7 / 3 rounded up, 3 rows. In 2 fixed rows they need
        // 7 / 2 rounded up, 4 columns.
        Assert.Equal((rows, columns), comb.Counts(7, new Vector2(500, 600)));
        var middles = comb.Children.OfType<Widget>().Select(static cell => cell.Middle).ToArray();
        Assert.True(middles[1].Y < middles[0].Y);
        // Two hexagons with sides of 50 that touch along a side have their middles 2 * 50 * 0.866,
        // about 86.6, apart. Anything less is an overlap.
        for (var i = 0; i < 7; i++)
            for (var j = 0; j < i; j++) Assert.True(Vector2.Distance(middles[i], middles[j]) >= 2 * 50 * 0.866f, $"{i} and {j}");
    }

    [Theory]
    [InlineData(3545, "59m 05s")]
    [InlineData(7390, "02h 03m")]
    [InlineData(90000, "1d 01h")]
    [InlineData(0, "00m 00s")]
    public void A_countdown_tells_what_is_left(int seconds, string text)
    {
        var timer = new Label(new Canvas("test")).Add<CountdownTimerSmall>();
        var over = "";
        timer.UpdateTimer(0, TimeUtils.GetUnixTimeStamp() + seconds, true, "bat", id => over = id);
        // The last two characters are cut off, so a second that passes in between seldom matters:
        // "59m 05s" is compared as "59m 0".
        Assert.StartsWith(text[..^2], timer.TimerText.Text);
        game.Advance(1.5);
        // After 1.5 seconds only the row that began with 0 has run out, and its id is handed back.
        Assert.Equal(seconds == 0 ? "bat" : "", over);
    }

    [Fact]
    public void A_countdown_goes_on_whenever_it_can_be_seen()
    {
        var page = new Widget(new Canvas("test"), "page");
        var timer = new Label(page, "of another item").Add<CountdownTimerSmall>();
        page.SetActive(false);
        timer.UpdateTimer(0, AppService.ServerTimeStamp + 100, stopwatch: true);
        // Of 100 seconds 98 are left after the first look, "01m 38s". Nine hidden and two more
        // visible leave 87, "01m 27s". If the hidden time did not count, it would be "01m 36s".
        foreach (var text in new[] { "01m 3", "01m 2" })
        {
            page.SetActive(true);
            game.Advance(2);
            Assert.StartsWith(text, timer.TimerText.Text);
            page.SetActive(false);
            game.Advance(9);
        }
    }

    [Fact]
    public void A_popup_closes_before_its_answer_shows_the_next()
    {
        var popups = PopupManager.Instance;
        var answers = 0;
        // The second popup is opened from within the answer to the first. If the first closed only
        // after that, it would take the second with it.
        popups.ShowSingleButtonPopup("first", "Retry", () => popups.ShowSingleButtonPopup("second", "Okay", () => answers++));
        // Asked for while the first is open, this one is dropped. Its 100 would show in the count.
        popups.ShowSingleButtonPopup("lost", "Retry", () => answers += 100);
        game.Advance(0.5);
        game.Press("RETRY");
        game.Advance(0.5);
        Assert.True(game.Sees("second") && popups.IsPopupEnabled);
        game.Press("OKAY");
        Assert.Equal((1, false), (answers, popups.IsPopupEnabled));
    }

    [Fact]
    public void Covers_catch_touches_only_while_they_are_shown()
    {
        var pressed = 0;
        new Button(new Canvas("test"), "GO", () => pressed++);
        var cover = GenericLoadingPanel.Instance;
        cover.ShowDelayedLoading();
        // Hiding must also call off a loading that is still delayed, or the cover would come up in
        // the next five seconds and block the press.
        cover.HideLoading();
        game.Advance(5);
        game.Press("GO");
        cover.ShowLoading();
        // Shown twice and hidden once: the calls are not counted, so one HideLoading uncovers the
        // button.
        cover.ShowLoading();
        Assert.Throws<InvalidOperationException>(() => game.Press("GO"));
        cover.HideLoading();
        GenericToastMsg.Instance.ShowToast(ToastIcon.Gift, "one");
        game.Advance(1.5);
        GenericToastMsg.Instance.ShowToast(ToastIcon.Gift, "two");
        game.Advance(1.5);
        Assert.True(game.Sees("two"));
        // The toast is in sight and yet the press goes through, so toasts catch no touches.
        game.Press("GO");
        game.Advance(2);
        Assert.False(game.Sees("two"));
        Assert.Equal(2, pressed);
    }

    [Theory]
    [InlineData("PRESET SAVED", false)]
    [InlineData("THE DISK IS FULL, SO NOTHING CAN BE KEPT. MAKE SOME ROOM, THEN TRY AGAIN.", true)]
    public void A_sentence_stays_until_one_has_read_it(string words, bool isThere)
    {
        // Both rows ask for the short time, but the long sentence is still there after 3 seconds:
        // its length prolongs the stay.
        GenericToastMsg.Instance.ShowToast(ToastIcon.Error, words, GenericToastMsg.Short);
        game.Advance(3);
        Assert.Equal(isThere, game.Sees(words));
    }

    [Fact]
    public void A_message_covers_no_tab()
    {
        var tab = new Button(new Canvas("test"), "TAB") { Place = Place.Top(140, 300, 80) };
        game.Advance(0.1);
        GenericToastMsg.Instance.ShowToast(ToastIcon.None, "NEW ITEM EQUIPPED");
        game.Advance(1);
        var toast = game.See("NEW ITEM EQUIPPED");
        // Y grows upwards, so the top of the toast must lie below the bottom of the tab. The 500
        // keeps it from passing by sinking far down.
        Assert.InRange(toast.Middle.Y + toast.Height / 2, 500, tab.Middle.Y - tab.Height / 2);
    }

    [Fact]
    public void Of_two_hints_that_would_cover_each_other_the_newer_one_stays()
    {
        var hints = VanishTextPopUp.Instance;
        hints.ShowPopUp(VanishingPopupItemTypes.ArrowRight, "Choose how your fielders stand", new(1500, 500));
        hints.ShowPopUp(VanishingPopupItemTypes.ArrowUp, "This is your score", new(400, 1000));
        // This lies only 300 beside and 40 below the first hint, so that one gives way. The second
        // is far from both and stays.
        hints.ShowPopUp(VanishingPopupItemTypes.ArrowDown, "Drag the mark", new(1200, 460));
        game.Advance(0.5);
        Assert.Equal((false, true, true), (game.Sees("Choose how your fielders stand"), game.Sees("This is your score"), game.Sees("Drag the mark")));
    }

    [Fact]
    public void A_hint_that_something_covers_waits_until_it_can_be_read()
    {
        var (hints, cover) = (VanishTextPopUp.Instance, new SceneObject("cover"));
        hints.CoveredBy = cover;
        game.Advance(0.1);
        hints.ShowPopUp(VanishingPopupItemTypes.ArrowUp, "This is your score", new(400, 1000));
        // Neither 20 seconds nor a tap may use up a covered hint. Its time starts when the cover
        // is gone: it is there after 4 seconds and gone after 5.
        game.Advance(20);
        new Hand(game).Drag(new(900, 700), new(900, 700), letGo: true);
        cover.Destroy();
        game.Advance(4);
        Assert.True(game.Sees("This is your score"));
        game.Advance(1);
        Assert.False(game.Sees("This is your score"));
    }

    [Fact]
    public void A_touch_that_ends_takes_all_hints_away_and_tells_it_once()
    {
        var (hints, told) = (VanishTextPopUp.Instance, 0);
        hints.ShowPopUp(VanishingPopupItemTypes.ArrowUp, "This is your score", new(400, 1000), stopsAt: 0.5f);
        hints.ShowPopUp(VanishingPopupItemTypes.ArrowDown, "Drag the mark", new(1200, 460), stopsAt: 0.8f);
        hints.onHidingAllPopup = () => told++;
        // Both stand still until somebody has read them.
        game.Advance(30);
        Assert.Equal((true, true, 0), (game.Sees("This is your score"), game.Sees("Drag the mark"), told));
        new Hand(game).Drag(new(900, 700), new(900, 700), letGo: true);
        // The touch has already taken the hints away. This call finds none and must not tell it
        // again, so the count stays at 1.
        hints.HideAllPopUp();
        Assert.Equal((false, false, 1), (game.Sees("This is your score"), game.Sees("Drag the mark"), told));
    }
}
