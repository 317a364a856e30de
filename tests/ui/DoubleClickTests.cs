/*
 * Tests how buttons and a panel take clicks that follow one another quickly, in a game without a
 * window. In two cases the first click takes something away, and the next must neither reach what
 * lay beneath nor be answered again. The last case is the opposite: a button replaced by its own
 * click must take the next one at once.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Impatient fingers click twice. What the first click has uncovered must not hear the second.</summary>
public sealed class DoubleClickTests
{
    /// <summary>
    /// COLLECT is built after PLAY on the same spot and covers it. The press right after it has
    /// gone must not count; half a second later the same press does.
    /// </summary>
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

    [Fact]
    public void A_question_that_leaves_hears_no_second_answer()
    {
        using var game = HeadlessHost.Start();
        ScreenController.Instance.InitUIFrame(UIController.UIFor.eOutSideGamePlay);
        var answers = 0;
        // Asked twice, so that a panel opened again is shown to hear its first answer.
        for (var asked = 1; asked <= 2; asked++)
        {
            UIFrame.Instance!.ShowPanel(UIController.UIPanelName.GenericErrorPanel,
                new GenericErrorProperties(GenericErrorPopupType.BatExpireWarning, null, false, true, () => answers++, () => answers += 10));
            game.Advance(0.5);
            var host = (HeadlessHost)game.Host;
            // Both places are looked up before the first click, since the panel may be gone for
            // the later ones.
            var (yes, no) = (game.Reach(game.See("yes")), game.Reach(game.See("no")));
            foreach (var point in new[] { yes, yes, no })
            {
                host.Point(point, TouchPhase.Began);
                game.Advance();
                host.Point(point, TouchPhase.Ended);
                game.Advance();
            }
            // Yes adds 1 and no adds 10, so the sum betrays which answer was heard too often.
            Assert.Equal(asked, answers);
            game.Advance(0.5);
        }
    }

    [Fact]
    public void A_button_that_is_built_again_by_its_click_hears_the_next_one_at_once()
    {
        using var game = HeadlessHost.Start();
        var list = new Widget(new Widget(new Canvas("test")) { Place = Place.Fill() }) { Place = Place.Fill() };
        var turns = 0;
        Build();
        game.Advance(0.1);

        game.Press("NEXT");
        game.Press("NEXT");
        Assert.Equal(2, turns);

        void Build()
        {
            // Copied first, because destroying a child changes the list being walked.
            foreach (var child in list.Children.ToArray()) child.Destroy();
            new Button(list, "NEXT", () =>
            {
                turns++;
                Build();
            }) { Place = Place.Centre(0, 0, 400, 200) };
        }
    }
}
