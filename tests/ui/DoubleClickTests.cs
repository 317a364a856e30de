using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Impatient fingers click twice. What the first click has uncovered must not hear the second.</summary>
public sealed class DoubleClickTests
{
    [Fact]
    public void A_double_click_on_a_button_that_leaves_does_not_press_what_lies_beneath()
    {
        using var game = HeadlessHost.Start();
        var canvas = new Canvas("test");
        var played = 0;
        new Button(canvas, "PLAY", () => played++) { Place = Place.Centre(0, 0, 400, 200) };
        var collect = new Button(canvas, "COLLECT") { Place = Place.Centre(0, 0, 300, 120) };
        collect.Clicked += () => collect.SetActive(false);
        game.Advance(0.1);

        game.Press("COLLECT");
        game.Press("PLAY");
        Assert.Equal(0, played);
        game.Advance(0.5);
        game.Press("PLAY");
        Assert.Equal(1, played);
    }
}
