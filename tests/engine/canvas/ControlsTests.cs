/*
 * Drives a scene of sample controls through a headless host by name, key and pointer, and reads
 * many outcomes from the text in Said. The constructor builds the scene and advances the game once
 * before a test begins. Where a press by name is too coarse, a test sends touch phases itself
 * through a Hand or the host. xunit creates a new instance for each test, so nothing said in one
 * is left for the next.
 */
using System.Numerics;
using Quorvale.Engine;
using Quorvale.Scenes;

namespace Quorvale.Tests;

public sealed class ControlsTests : IDisposable
{
    /// <summary>
    /// Field initialisers run from top to bottom, so the host has started by the time Controls is
    /// constructed.
    /// </summary>
    private readonly Game game = HeadlessHost.Start();
    private readonly Controls scene = new();

    public ControlsTests()
    {
        scene.Build();
        game.Advance();
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_player_uses_every_control()
    {
        game.Press("SECONDARY");
        Assert.Equal("Secondary pressed", scene.Said.Text);
        game.Press("music switch");
        Assert.Equal("music off", scene.Said.Text);
        game.Drag(scene.Volume, 1000, 0);
        Assert.Equal("volume 100", scene.Said.Text);
        game.Type("Name your team", "Cover {kings}");
        // Backspace takes the closing brace, and the lone opening one must then show as a plain
        // character.
        game.Press(Key.Backspace);
        game.Press(Key.Enter);
        Assert.Equal("We are Cover {kings", scene.Said.Text);
    }

    [Fact]
    public void A_switch_moves_also_while_the_match_stands_still()
    {
        var knob = (Widget)scene.Music.Children[0];
        var on = knob.At;
        // The knob has to travel within half a second although Time is held.
        Time.IsHeld = true;
        game.Press("music switch");
        game.Advance(0.5);
        Assert.True(knob.At.X < on.X, "It has another colour, and its knob stays where it was.");
    }

    [Fact]
    public void What_is_hidden_under_a_finger_that_drags_it_is_let_go()
    {
        var list = new ScrollView(new Canvas("above")) { Size = new(400, 300) };
        _ = new Widget(list) { Size = new(400, 900) };
        var heard = 0;
        list.DragStopped += _ => heard++;
        var hand = new Hand(game);
        // The finger stays down, so the list is hidden in the middle of a drag. Hiding it ends the
        // drag, and the later Moved and Ended must not raise DragStopped a second time.
        hand.Drag(list.Middle, list.Middle - new Vector2(0, 140), letGo: false);
        Assert.True(list.Offset < 0);
        list.SetActive(false);
        hand.Point(list.Middle, TouchPhase.Moved);
        hand.Point(list.Middle, TouchPhase.Ended);
        Assert.Equal(1, heard);
        list.SetActive(true);
        game.Advance(1);
        Assert.True(list.Offset >= 0, "It hangs beyond its end.");
    }

    [Fact]
    public void What_a_player_cannot_reach_is_refused()
    {
        Assert.Contains("disabled", Assert.Throws<InvalidOperationException>(() => game.Press("off Gain")).Message);
        Assert.Contains("covered", Assert.Throws<InvalidOperationException>(() => game.Press("ROW 4")).Message);
        Assert.Contains("off the screen", Assert.Throws<InvalidOperationException>(() => game.Press("ROW 9")).Message);
        new Veil(scene.Canvas);
        Assert.Contains("covered", Assert.Throws<InvalidOperationException>(() => game.Press("SECONDARY")).Message);
        Assert.Contains("Nobody sees", Assert.Throws<InvalidOperationException>(() => game.Press("TERTIARY")).Message);
    }

    [Fact]
    public void A_drag_that_begins_on_a_button_scrolls_and_does_not_press()
    {
        game.Drag("ROW 2", 0, 220);
        Assert.Equal("Nothing pressed yet", scene.Said.Text);
        // Of the 220 units dragged, more than 180 must reach the list.
        Assert.True(scene.List.Offset > 180, $"{scene.List.Offset}");
        game.Advance(3);
        Assert.False(scene.List.IsMoving);
        // ROW 20 lies far down the list, so it is scrolled to its end before the press.
        scene.List.Progress = 1;
        game.Press("ROW 20");
        Assert.Equal("row 20", scene.Said.Text);
        // This pulls beyond the end; after three seconds the list must rest within one unit of
        // Range.
        game.Drag("ROW 20", 0, 500);
        game.Advance(3);
        Assert.Equal(scene.List.Range, scene.List.Offset, 1f);
    }

    [Fact]
    public void Links_in_text_answer_where_they_stand()
    {
        var text = (Label)game.See("rich");
        var spot = Enumerable.Range(0, 900).Select(x => new Vector2(text.Middle.X - 450 + x, text.Middle.Y + 20)).First(at => text.LinkAt(at) == 0);
        var host = (HeadlessHost)game.Host;
        foreach (var phase in new[] { TouchPhase.Began, TouchPhase.Ended })
        {
            // The host takes window coordinates, hence ToWindow, and the game advances after each
            // phase so that Began and Ended arrive in separate steps.
            host.Point(Game.Service<Canvases>().ToWindow(spot + new Vector2(8, 0)), phase);
            game.Advance();
        }
        Assert.Equal("link terms", scene.Said.Text);
    }
}
