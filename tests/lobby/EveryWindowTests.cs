/*
 * Visits the windows listed in EveryWindow.All and looks for those that cannot be used by keys,
 * left again or trusted with a hasty double click. Begin sets up a rich player in the lobby; then
 * Open, some treatment and Leave follow for one window after another. Faults are collected in a
 * list and asserted at the end, so one run reports on many windows. Leave also turns the player's
 * complaints into faults and forces the way back to the lobby, so that a bad window does not spoil
 * the next.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>
/// Opens one window after the other, and does to each what players do everywhere: the wheel, keys alone, two clicks at once, and a line that breaks.
/// </summary>
public sealed class EveryWindowTests : IDisposable
{
    private const int MostEscapes = 5;

    /// <summary>Longer lists only repeat themselves: there the first steps have to do.</summary>
    private const int MostStops = 24;

    /// <summary>These begin a match.</summary>
    private static readonly string[] Starts = ["play tour", "play event", "enter event", "training match"];

    /// <summary>
    /// The order matters in Walk, where the place in this array is also the place in a widget's
    /// list of ways.
    /// </summary>
    private static readonly Key[] Arrows = [Key.Left, Key.Right, Key.Up, Key.Down];

    private readonly Newcomer player = new();
    private readonly List<string> faults = [];
    private string window = "";

    public void Dispose() => player.Dispose();

    private static MenuKeys Keys => Overlays.Get<MenuKeys>(Overlays.Keys);
    /// <summary>
    /// The lobby being the current window is not enough: PLAY must be within reach and no popup may
    /// be active.
    /// </summary>
    private static bool IsInLobby => UIFrame.Instance!.GetCurrentWindow() is LobbyWindow && Game.Current.Reaches("PLAY")
        && !Game.All<PopupFrame>().Any(static each => each.IsActive);

    [Fact]
    public void Each_can_be_led_by_keys_alone_and_left_again()
    {
        Begin();
        foreach (var (name, open) in EveryWindow.All)
        {
            Open(name, open);
            Turn();
            Walk();
            Leave();
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>The purse stays in sight above the window that it opens.</summary>
    [Theory]
    [InlineData("MISSIONS")]
    [InlineData("more gem")]
    public void Back_in_the_lobby_keys_go_on_where_they_went_in(string way)
    {
        player.ComeIntoLobby();
        // Stops at the wanted widget or after 24 tabs; whether it was found is asserted further
        // down by its name.
        for (var i = 0; i < MostStops && Keys.Chosen?.Name != way; i++) Press(Key.Tab);
        var chosen = Keys.Chosen;
        Press(Key.Enter);
        Assert.False(IsInLobby);
        // Moves the ring inside the opened window, so that coming back to the same widget means it
        // was restored and not just left alone.
        Press(Key.Tab);
        Press(Key.Escape);
        Assert.True(IsInLobby);
        Assert.Equal(way, chosen?.Name);
        Assert.Same(chosen, Keys.Chosen);

        void Press(Key key)
        {
            player.Game.Press(key);
            player.Network.Advance(1);
        }
    }

    [Fact]
    public void Each_opens_without_a_line_and_lets_him_go()
    {
        Begin();
        foreach (var (name, open) in EveryWindow.All)
        {
            // The line is cut before the window opens, so its first requests already fail. The
            // eight seconds at the end of the round let the cut run out before the next window.
            player.Network.Cut(player.Game, 8);
            Open(name, open);
            if (Game.All<Button>().LastOrDefault(static each => each is { IsEnabled: true, Role: Role.Primary or Role.Gain }
                && !Starts.Contains(each.Name) && Game.Current.Reaches(each.Name)) is { } great)
                Twice(great);
            Leave();
            player.Network.Advance(8);
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>
    /// For each priced button the window is opened, the button clicked twice, and the loss compared
    /// with one price. At a price of 100 a loss of 100 is right and 200 is a fault; a loss of 0
    /// passes, since a purchase may be refused.
    /// </summary>
    [Fact]
    public void Nobody_pays_twice_for_two_clicks()
    {
        Begin();
        foreach (var (name, open) in EveryWindow.All)
        {
            Open(name, open);
            // Names are kept instead of widgets, because the window is left and opened again
            // between two buttons.
            var priced = Game.All<Button>()
                .Where(static each => each.IsEnabled && PriceOf(each) > 0 && !Starts.Contains(each.Name) && Game.Current.Reaches(each.Name))
                .Select(static each => each.Name).Distinct().ToArray();
            foreach (var button in priced)
            {
                // An earlier purchase may have removed or covered this one.
                if (!Game.Current.Reaches(button)) continue;
                // The price is read again now, as it may have changed since the list was made. The
                // second round below looks for an enabled button of the same price, which is how a
                // question that repeats the price gets its two clicks.
                var (before, price) = (Wealth, PriceOf((Button)Game.Current.See(button)));
                // What asks once more is answered in the same haste.
                for (var i = 0; i < 2; i++)
                    if (Game.All<Button>().LastOrDefault(each => each.IsEnabled && PriceOf(each) == price && Game.Current.Reaches(each.Name)) is { } paying)
                        Twice(paying);
                player.Network.Advance(2);
                player.Game.Enter();
                if (before - Wealth > price) faults.Add($"{window}: {button} took {before - Wealth}");
                Leave();
                Open(name, open);
            }
            Leave();
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    private static int Wealth => UserSession.Instance.Coins + UserSession.Instance.Gems;

    /// <summary>
    /// Puts the digits of the text together: "{coin} 1,200" becomes "01200" and so 1200. The
    /// leading zero lets a text without digits give 0 instead of failing, and a button without a
    /// currency sign costs 0.
    /// </summary>
    private static int PriceOf(Button button) =>
        button.Text.Contains("{gem}") || button.Text.Contains("{coin}") ? int.Parse("0" + new string([.. button.Text.Where(char.IsDigit)])) : 0;

    /// <summary>
    /// The three loads must be finished before the first window opens. Complaints are cleared last,
    /// so that none from the preparation are blamed on a window.
    /// </summary>
    private void Begin()
    {
        player.ComeIntoLobby();
        EveryWindow.EnterEvent(player.Network.Backend);
        var events = EventAPIFetch.Instance.FetchCurrentAndLastTopScorerEvents();
        Assert.True(player.Network.AdvanceUntil(() => events.IsCompleted));
        var rich = GetRich();
        Assert.True(player.Network.AdvanceUntil(() => rich.IsCompleted));
        var league = LeagueApiFetch.Instance!.GetCurrentLeagueInfo();
        Assert.True(player.Network.AdvanceUntil(() => league.IsCompleted));
        player.Complaints.Clear();
        player.Network.FrameSeconds = 0.05;
    }

    private static async Task GetRich()
    {
        var me = UserSession.Instance;
        // The amounts are new totals and not additions, which is why the present ones are added
        // in. They are set in the backend, so the session has to be refreshed.
        await NetworkService.ApiService.UpdateCheatAsync([], me.Gems + 3000, me.Coins + 50000, 2, me.Trophy, 0);
        await me.Refresh();
    }

    /// <summary>
    /// The name is noted before opening, because the faults of the following steps are reported
    /// under it.
    /// </summary>
    private void Open(string name, Action open)
    {
        player.Game.Enter();
        window = name;
        open();
        player.Network.Advance(1.2);
        player.Game.Enter();
        // Without a line some close again at once; then they say why.
        if (IsInLobby && !Game.All<ToastPlate>().Any(static toast => toast.IsActive)) faults.Add($"{name} does not open");
    }

    /// <summary>
    /// Holds the pointer over the middle of the canvas and turns the wheel one way and then the
    /// other. Nothing is asserted here; what goes wrong shows as an exception or as a complaint
    /// that Leave picks up.
    /// </summary>
    private void Turn()
    {
        foreach (var steps in new[] { -3f, 3 })
        {
            player.Game.Host.Hover = Game.Service<Canvases>().ToWindow(Game.Service<Canvases>().Units / 2);
            player.Game.Host.Wheel = steps;
            player.Network.Advance(0.1);
        }
    }

    /// <summary>
    /// The key is down for a single Advance and then let go, so that one call counts as one press.
    /// </summary>
    private void Press(Key key)
    {
        player.Game.Host.KeysPressed.Add(key);
        player.Network.Advance();
        player.Game.Host.KeysPressed.Clear();
        player.Game.Enter();
    }

    /// <summary>
    /// Both clicks come before any time passes. If the first one takes the button away, the second
    /// throws, and that is a good outcome.
    /// </summary>
    private void Twice(Widget button)
    {
        try
        {
            player.Game.Press(button);
            player.Game.Press(button);
        }
        catch (InvalidOperationException) { }
        player.Network.Advance(0.5);
        player.Game.Enter();
    }

    /// <summary>Tab comes past everything that a mouse could press; the arrows do so too, from wherever he stands.</summary>
    private void Walk()
    {
        // A long list shows others on the same rows.
        var stops = new HashSet<(Widget, string)>();
        // The first Tab is pressed before counting. The loop ends when the limit is reached, when
        // nothing is chosen, or when a stop comes round again; the checks below tell these cases
        // apart.
        for (Press(Key.Tab); stops.Count < MostStops && Keys.Chosen is { } next && stops.Add((next, next.Caption));) Press(Key.Tab);
        var byTab = stops.Select(static each => each.Item1).ToHashSet();
        if (Keys.Chosen == null)
        {
            faults.Add($"{window}: Tab leads nowhere after {byTab.Count}");
            return;
        }
        // The round was not completed, so it is unknown what Tab would still reach. One press of
        // each arrow has to do.
        if (stops.Count == MostStops)
        {
            foreach (var arrow in Arrows) Press(arrow);
            if (Keys.Chosen == null) faults.Add($"{window}: the arrows lose the ring");
            return;
        }
        // Counts what a mouse could press: the middle must lie within the canvas, since Clamp
        // would otherwise move it, and the widget must be the one found at a point 0.4 of its
        // width to the right. At a width of 100 that is 40 from the middle, still 10 inside the
        // edge.
        foreach (var widget in Game.All<Pressable>().Where(static each => each is { IsEnabled: true } and not IEcho && Vector2.Clamp(each.Middle, default,
            Game.Service<Canvases>().Units) == each.Middle && Game.Service<Canvases>().WidgetAt(each.Middle + new Vector2(each.Width * 0.4f, 0)) == each))
            if (!byTab.Contains(widget)) faults.Add($"{window}: only a mouse reaches {widget.Name}");

        // Each arrow once from each place; where all are known, Tab brings him to the next.
        var ways = byTab.ToDictionary(static each => each, static _ => new Widget?[Arrows.Length]);
        // A null marks an arrow not tried from that place yet, and the first such arrow is pressed
        // next. Where none is left, or the place is not a Tab stop, Tab moves on. With 10 stops
        // the loop ends after 11 such tabs in a row, and it also ends when the ring is lost.
        for (var idle = 0; idle <= ways.Count && Keys.Chosen is { } from;)
        {
            var arrow = ways.TryGetValue(from, out var known) ? Array.IndexOf(known, null) : -1;
            if (arrow < 0)
            {
                idle++;
                Press(Key.Tab);
                continue;
            }
            idle = 0;
            Press(Arrows[arrow]);
            if (Keys.Chosen == null) faults.Add($"{window}: {Arrows[arrow]} from {from.Name} loses the ring");
            // A lost ring is entered as leading back to where it came from, so the arrow counts as
            // tried.
            known![arrow] = Keys.Chosen ?? from;
        }
        var reached = new HashSet<Widget>();
        // Follows the recorded ways from the first Tab stop. A stop that is not met on any of them
        // can be reached by Tab but not by arrows alone.
        var ahead = new Stack<Widget>([byTab.First()]);
        while (ahead.TryPop(out var at))
            if (reached.Add(at) && ways.TryGetValue(at, out var next))
                foreach (var to in next) if (to != null) ahead.Push(to);
        foreach (var lost in byTab.Except(reached)) faults.Add($"{window}: no arrow leads to {lost.Name}");
    }

    private void Leave()
    {
        var way = "";
        // Five escapes at most, so a window that does not close ends up as a fault instead of an
        // endless loop. The screens passed are noted for the message.
        for (var i = 0; i < MostEscapes && !IsInLobby; i++)
        {
            // A request that is tried again without a line covers everything, but not for ever.
            if (!player.Network.AdvanceUntil(static () => !Game.All<Veil>().Any(static veil => veil is { IsActive: true, Parent.Name: "wait" }), 20))
                faults.Add($"{window} waits for ever");
            player.Game.Enter();
            way += $" > {UIFrame.Instance!.GetCurrentWindow()?.ScreenId}";
            Press(Key.Escape);
            player.Network.Advance(0.8);
            player.Game.Enter();
        }
        // Complaints about the connection are expected where the line was cut. Others become
        // faults, each text once, and the list is emptied for the next window.
        faults.AddRange(player.Complaints.Where(static text => !text.Contains("CHECK YOUR") && !text.Contains("Connection") && !text.Contains("Api failed"))
            .Distinct().Select(text => $"{window}: {text}"));
        player.Complaints.Clear();
        if (IsInLobby) return;
        faults.Add($"{window}: Escape does not lead out{way}; before him stand {string.Join(", ", Game.All<Pressable>().Where(static each => Game.Current.Reaches(each.Name)).Select(static each => each.Name).Take(6))}");
        // Escape has failed, so all windows are hidden and the lobby is opened directly; otherwise
        // the next window would open on top of this one.
        UIFrame.Instance!.HideAll(false);
        UIFrame.Instance.OpenWindow(UIController.UIWindowName.LobbyWindow);
        player.Network.Advance(1);
        player.Game.Enter();
    }
}
