/*
 * Drives the window history of UIFrame through a headless game and checks which window is current,
 * shown, darkened or faded after each move. xUnit builds a new instance of the class for each
 * test, so the constructor starts a new game, registers the window kinds under their ids and sets
 * up the frame, and Dispose ends it. The tests mostly go through Open and Close, which let game
 * time pass until the fades are over. Tests about interrupted transitions call the frame directly
 * and advance by less than a fade. The nested windows differ just in the setting whose effect is
 * under test.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class WindowHistoryTests : IDisposable
{
    /// <summary>
    /// Field initialisers run before the constructor body, so the game is already up when the
    /// constructor asks it for ScreenTemplates.
    /// </summary>
    private readonly Game game = HeadlessHost.Start();
    private readonly UIFrame frame;
    private readonly Complaints errors;

    public WindowHistoryTests()
    {
        var templates = Game.Service<ScreenTemplates>();
        templates.Register<PlainWindow>("Lobby");
        templates.Register<PlainWindow>("Shop");
        templates.Register<KeepingWindow>("Squad");
        templates.Register<AskingWindow>("Ask");
        templates.Register<AskingWindow>("Warn");
        templates.Register<WaitingWindow>("News");
        templates.Register<WaitingWindow>("Gift");
        templates.Register<ExtraWindow>("Extra");
        templates.Register<NumberedWindow>("Numbered");
        templates.Register<RestlessWindow>("Restless");
        ScreenController.Instance.InitUIFrame(UIController.UIFor.eOutSideGamePlay);
        // Read after InitUIFrame, because the null-forgiving mark relies on that call having set
        // the instance.
        frame = UIFrame.Instance!;
        errors = new Complaints(LogLevel.Error);
    }

    public void Dispose()
    {
        errors.Dispose();
        game.Dispose();
    }

    private abstract class TestWindow : AWindowController
    {
        /// <summary>
        /// Counts the calls of OnPropertiesSet, which lets a test see whether a window was filled
        /// again on its return.
        /// </summary>
        public int Fills;
        protected override void OnPropertiesSet() => Fills++;
    }

    private sealed class PlainWindow : TestWindow
    {
        protected override void Build()
        {
            // The only windows here that are given transitions. At 0.15 seconds each, a test that
            // advances 0.05 or 0.02 seconds lands in the middle of a fade.
            AnimIn = Object.Add<SimpleFadeTransition>(each => each.fadeDuration = 0.15f);
            AnimOut = Object.Add<SimpleFadeTransition>(each => (each.fadeDuration, each.fadeOut) = (0.15f, true));
        }
    }

    private sealed class KeepingWindow : TestWindow
    {
        protected override void Build() => Template.HideOnForegroundLost = false;
    }

    private sealed class AskingWindow : TestWindow
    {
        protected override void Build() => BePopup();
    }

    private sealed class WaitingWindow : TestWindow
    {
        protected override void Build() => Template.WindowQueuePriority = WindowPriority.Enqueue;
    }

    private sealed class ExtraWindow : TestWindow
    {
        protected override void Build() => Template.IsExtra = true;
    }

    private sealed class NumberedWindow : AWindowController<CustomWindowProperty>
    {
        /// <summary>
        /// Needs a record: without one, Properties is null and the read throws.
        /// </summary>
        public int Number => Properties!.screenId;
    }

    /// <summary>Closes itself while it fills itself, as a screen does that has nothing to show.</summary>
    private sealed class RestlessWindow : AWindowController
    {
        protected override void OnPropertiesSet() => UI_Close();
    }

    /// <summary>
    /// Gives "none" when no window is current, so tests can compare plain strings even after the
    /// last one has closed.
    /// </summary>
    private string Current => frame.GetCurrentWindow()?.ScreenId ?? "none";
    private bool IsDark => frame.windowLayer.priorityParaLayer.darkenBgObject!.ActiveSelf;

    private void Open(string id)
    {
        frame.OpenWindow(id);
        // Half a second outlasts the 0.15 second fades, so the caller sees a settled state.
        game.Advance(0.5);
    }

    private void Close()
    {
        frame.CloseCurrentWindow();
        game.Advance(0.5);
    }

    [Fact]
    public void A_popup_lies_over_its_window_and_gives_it_back()
    {
        Open("Lobby");
        Open("Ask");
        Assert.True(frame.IsWindowOpen("Lobby") && IsDark);
        Open("Extra");
        Assert.Equal("Extra", Current);
        Close();
        Close();
        Assert.Equal("Lobby", Current);
        Assert.False(IsDark);
        Open("Shop");
        Assert.False(frame.IsWindowOpen("Lobby"));
        Close();
        Assert.True(frame.IsWindowOpen("Lobby"));
        // Three fills fit the first opening plus two returns, one after Ask closed and one after
        // Shop closed.
        Assert.Equal(3, ((TestWindow)frame.GetCurrentWindow()!).Fills);
    }

    [Fact]
    public void A_full_window_over_a_popup_also_hides_what_lies_beneath()
    {
        Open("Lobby");
        Open("Ask");
        Open("Shop");
        // Shop takes both Ask and the Lobby beneath it off the screen, though Ask alone had left
        // Lobby showing.
        Assert.Equal((false, false, true), (frame.IsWindowOpen("Lobby"), frame.IsWindowOpen("Ask"), frame.IsWindowOpen("Shop")));
        Close();
        // One Close brings back two windows, as a popup needs the window under it to be shown too.
        Assert.Equal((true, true, "Ask"), (frame.IsWindowOpen("Lobby"), frame.IsWindowOpen("Ask"), Current));
        Assert.True(Game.All<PlainWindow>()
            .Single(static each => each.ScreenId == "Lobby").Object.SiblingIndex < frame.windowLayer.priorityParaLayer.Object.SiblingIndex);
        Close();
        Assert.Equal((true, "Lobby"), (frame.IsWindowOpen("Lobby"), Current));
    }

    [Fact]
    public void Waiting_windows_come_one_after_the_other_and_before_the_history()
    {
        Open("Lobby");
        Open("News");
        Open("Gift");
        Open("Shop");
        Assert.Equal("Shop", Current);
        var seen = new List<string>();
        // Shop closes first, then the waiting windows come in the order they were asked for, and
        // only then does Lobby return from the history. The fourth Close leaves nothing.
        for (var i = 0; i < 4; i++) { Close(); seen.Add(Current); }
        Assert.Equal(["News", "Gift", "Lobby", "none"], seen);
    }

    [Fact]
    public void What_waits_when_all_is_closed_comes_with_the_next_that_would_wait()
    {
        Open("Lobby");
        Open("News");
        frame.CloseAllWindows(false);
        Assert.Equal("none", Current);
        // Gift is asked for, but News has waited since before everything was closed, so News shows
        // first and Gift follows on Close.
        Open("Gift");
        Assert.Equal("News", Current);
        Close();
        Assert.Equal("Gift", Current);
    }

    [Fact]
    public void A_window_that_is_shown_while_it_still_leaves_stays()
    {
        Open("Lobby");
        frame.OpenWindow("Shop");
        // Lobby is a third of the way through its 0.15 second fade out when closing Shop calls it
        // back. If the old fade still ran to its end, Lobby would finish hidden or transparent.
        game.Advance(0.05);
        frame.CloseCurrentWindow();
        game.Advance(1);
        Assert.Equal("Lobby", Current);
        Assert.True(frame.IsWindowOpen("Lobby"));
        Assert.Equal(1, ((Widget)frame.GetCurrentWindow()!.Root).Opacity);
    }

    [Fact]
    public void A_window_that_was_put_away_while_it_left_comes_back_without_leaving_once_more()
    {
        Open("Lobby");
        frame.CloseCurrentWindow();
        game.Advance(0.02);
        frame.CloseAllWindows(false);
        frame.OpenWindow("Lobby");
        var seen = new List<float>();
        for (var i = 0; i < 20; i++)
        {
            seen.Add(frame.GetCurrentWindow()!.Root.Opacity);
            game.Advance();
        }
        // The samples equal their sorted copy only if opacity never falls, so a leftover of the
        // interrupted fade out would show as a dip.
        Assert.Equal(seen.Order(), seen);
    }

    [Fact]
    public void A_wrong_record_is_refused_and_blocks_nothing()
    {
        Open("Lobby");
        frame.OpenWindow("Numbered", new TourWindowProperties());
        game.Advance(0.5);
        Assert.Contains("Properties passed have wrong type! (TourWindowProperties instead of CustomWindowProperty)", errors);
        Assert.Equal("Lobby", Current);
        // The refused opening must not leave input switched off, and the valid record that follows
        // must still get through.
        Assert.True(frame.uiframeworkCanvas.TakesInput);
        frame.OpenWindow("Numbered", new CustomWindowProperty(7));
        Assert.Equal(7, ((NumberedWindow)frame.GetCurrentWindow()!).Number);
    }

    [Fact]
    public void Thousands_of_moves_never_leave_an_empty_screen_or_a_blocked_touch()
    {
        string[] ids = ["Lobby", "Shop", "Squad", "Ask", "Warn", "News", "Gift", "Extra", "Restless"];
        var chance = new Chance(42);
        frame.OpenWindow("Lobby");
        var objects = 0;
        for (var move = 0; move < 6000; move++)
        {
            // Out of 100, 50 open a random window, 40 close the current one, and 2 each close all,
            // destroy the current root or send a close request. The last 4 do nothing.
            var what = chance.Int(100);
            if (what < 50) frame.OpenWindow(chance.Pick(ids));
            else if (what < 90) frame.CloseCurrentWindow();
            else if (what < 92) frame.CloseAllWindows(chance.Percent(50));
            else if (what < 94) frame.GetCurrentWindow()?.Root.Destroy();
            else if (what < 96) frame.windowLayer.CurrentWindow?.CloseRequest?.Invoke(frame.windowLayer.CurrentWindow);
            // Up to 0.3 seconds pass on some moves and none on the others, so moves fall before,
            // during and after the 0.15 second fades.
            if (chance.Percent(40)) game.Advance(chance.Float(0, 0.3f));
            if (move % 20 != 0) continue;

            // Lets running transitions end before the state is judged, which happens on every
            // twentieth move.
            game.Advance(1);
            var layer = frame.windowLayer;
            Assert.True(frame.uiframeworkCanvas.TakesInput && !layer.IsScreenTransitionInProgress, $"move {move}: touches are blocked");
            // No transition has lost its end: what is shown knows it, and what has left is gone.
            Assert.All(ids, id => Assert.Equal(layer.Find(id) is { } window && window.Root.ActiveSelf, frame.IsWindowOpen(id)));
            if (layer.CurrentWindow is { } current)
            {
                Assert.True(current.IsVisible && current.Root.IsActive && current.Root.Opacity == 1,
                    $"move {move}: {current.ScreenId} is current but not seen");
                Assert.Same(current, layer.GetWindowHistory().Peek().Screen);
                // For a popup this demands a dark background that lies beneath it. For other
                // windows both sides are false, whatever the darkening.
                Assert.Equal(current.IsPopup, IsDark && current.Root.SiblingIndex > layer.priorityParaLayer.darkenBgObject!.SiblingIndex && current.IsPopup);
            }
            else
            {
                Assert.Empty(layer.GetWindowHistory());
                // An empty history must still accept a window, and this also gives the next moves
                // something to work on.
                frame.OpenWindow("Lobby");
                game.Advance(1);
                Assert.Equal("Lobby", Current);
            }
            var now = Game.All<SceneObject>(withInactive: true).Count();
            // Checks before move 1000 raise the ceiling to the highest count seen. After that it
            // stands still, so objects that pile up over the remaining moves fail the test.
            objects = Math.Max(objects, move < 1000 ? now : objects);
            Assert.True(now <= objects, $"move {move}: {now} objects, {objects} before");
        }
        // Errors that mention "Hide requested" are tolerated in this run; any other collected
        // error fails it.
        Assert.Empty(errors.Where(static each => !each.Contains("Hide requested")));
    }
}
