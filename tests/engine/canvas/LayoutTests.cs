/*
 * Checks where widgets, rows, columns and text end up, with expected numbers worked out by hand
 * from the margins and sizes given. Positions are in canvas units with y growing upwards, so a
 * distance from the top is subtracted from the height, which is 1080 in the default window. Layout
 * is read straight after a change, without advancing the game, so a size or position must be up to
 * date whenever it is asked for.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class LayoutTests
{
    /// <summary>
    /// The canvas measures at least 1920 by 1080 units here, and the side that the window has to
    /// spare grows. 1024 by 768 is scaled by 1024 / 1920, which makes its height 768 * 1920 / 1024
    /// = 1440.
    /// </summary>
    [Theory]
    [InlineData(1280, 720, 1920, 1080)]
    [InlineData(2400, 1080, 2400, 1080)]
    [InlineData(1024, 768, 1920, 1440)]
    public void Widgets_keep_to_their_edges_in_any_window(int width, int height, float unitsWide, float unitsHigh)
    {
        using var game = HeadlessHost.Start(width: width, height: height);
        var canvas = new Canvas("test");
        var corner = new Widget(canvas) { Place = Place.TopRight(48, 32, 100, 50) };
        var strip = new Widget(canvas) { Place = Place.AlongBottom(80, 10, 20, 30) };
        Assert.Equal((unitsWide, unitsHigh), (canvas.Width, canvas.Height));
        // The middle lies 48 + 100 / 2 = 98 from the right edge and 32 + 50 / 2 = 57 from the top.
        Assert.Equal(new Vector2(unitsWide - 98, unitsHigh - 57), corner.Middle);
        // With 20 free on the left and 30 on the right, the strip is 50 narrower than the canvas
        // and its middle lies 5 left of centre. Its height of 80 on a margin of 10 puts the middle
        // at 50.
        Assert.Equal(new Vector2(unitsWide / 2 - 5, 50), strip.Middle);
        Assert.Equal(unitsWide - 50, strip.Width);
    }

    [Fact]
    public void Words_stay_on_the_screen_while_the_camera_that_they_belong_to_flies()
    {
        using var game = HeadlessHost.Start();
        var camera = new SceneObject("camera");
        var word = new Widget(new Canvas("test", parent: camera)) { Place = Place.BottomLeft(30, 20, 200, 40) };
        (camera.Position, camera.LocalEuler) = (new Vector3(14, 3, -9), new Vector3(0, 70, 0));
        // The camera has moved and turned, yet the word stays at 30 + 100 and 20 + 20, neither
        // scaled nor rotated.
        Assert.Equal((new Vector2(130, 40), Vector3.One, Quaternion.Identity), (word.Middle, word.WorldScale, word.Rotation));
        camera.Destroy();
        Assert.True(word.IsDestroyed);
    }

    [Fact]
    public void Rows_and_columns_follow_their_children()
    {
        using var game = HeadlessHost.Start();
        var canvas = new Canvas("test");
        var column = new Column(canvas) { Place = Place.TopLeft(100, 100), Gap = 10, Padding = 20, Across = Lean.Start };
        var first = new Widget(column) { Size = new(200, 50) };
        var row = new Row(column) { Gap = 5 };
        var left = new Widget(row) { Size = new(30, 40) };
        var right = new Widget(row) { Size = new(70, 60) };
        // The row measures 30 + 5 + 70 = 105 by 60. The wider first child sets the column's width,
        // 200 + 2 * 20, and the height is 20 + 50 + 10 + 60 + 20.
        Assert.Equal((240f, 160f), (column.Width, column.Height));
        Assert.Equal(new Vector2(100 + 20 + 35 + 35, 1080 - 100 - 20 - 50 - 10 - 30), right.Middle);
        left.SetActive(false);
        // A hidden child gives up its gap as well as its width, so right moves by 30 + 5 to the
        // row's start.
        Assert.Equal(new Vector2(100 + 20 + 35, 1080 - 210), right.Middle);
        first.Destroy();
        // Without first only the row and the padding remain: 20 + 60 + 20.
        Assert.Equal(100, column.Height);
        // Inside a row, At shifts a child from the place that the row gives it.
        right.At = new Vector2(0, 7);
        Assert.Equal(1080 - 150 + 7, right.Middle.Y);
        row.Size = new(400, 60);
        // Left is still hidden, so right grows over the whole 400.
        right.Grow = 1;
        Assert.Equal(400, right.Width);
    }

    [Fact]
    public void A_control_that_is_lifted_into_another_canvas_keeps_its_place_and_is_touched_there()
    {
        using var game = HeadlessHost.Start();
        var below = new Canvas("below");
        var above = new Canvas("above", 5);
        var group = new Widget(below) { Place = Place.BottomRight(300, 200, 400, 400) };
        var pressed = 0;
        var button = new Button(group, "GO", () => pressed++) { Place = Place.TopLeft(10, 10, 200, 100) };
        var at = button.Middle;
        new Veil(above);
        Assert.Throws<InvalidOperationException>(() => game.Press("GO"));
        // The button joins the canvas above after the veil, so it can be pressed there although
        // the veil covers what lies below.
        button.SetParent(above, keepWorld: true);
        Assert.Equal(at, button.Middle);
        game.Press("GO");
        button.SetParent(group, keepWorld: true);
        Assert.Equal(at, button.Middle);
        Assert.Equal(1, pressed);
        // Back in its group the button is under the veil again, until its own draw order of 9
        // outdoes the 5 given to the canvas above.
        button.DrawOrder = 9;
        game.Press("GO");
        Assert.Equal(2, pressed);
    }

    [Fact]
    public void Text_shrinks_to_its_place_and_never_below_what_can_be_read()
    {
        var wide = TextBlock.Lay("COVER KINGS OF THE WORLD", Style.Heading);
        var tight = TextBlock.Lay("COVER KINGS OF THE WORLD", Style.Heading, width: wide.Width * 0.8f);
        // The lower bound catches text that shrinks further than its place demands.
        Assert.InRange(tight.Width, wide.Width * 0.7f, wide.Width * 0.8f + 1);
        // 120 units are too few even at the smallest size, so the text is cut and ends in an
        // ellipsis.
        var cut = TextBlock.Lay("COVER KINGS OF THE WORLD", Style.Heading, width: 120);
        Assert.Equal(Theme.Current.Smallest, cut.Size);
        Assert.EndsWith("…", cut.Pieces[^1].Text);
        // Known tags vanish even when unclosed, while a bare "<" stays.
        Assert.Equal("Q 5 a<b", TextBlock.Plain("<b>Q</b> <size=30>5</size> <color=#FF0000>a<b"));
        Assert.Equal("a<b{coin}", string.Concat(TextBlock.Lay(TextBlock.Escape("a<b{coin}"), Style.Label).Pieces.Select(static piece => piece.Text)));
        Assert.Equal("Rubik-Medium", TextBlock.Lay("Привет", Style.Label).Pieces[0].Face);
        Assert.True(TextBlock.Lay("one two three four five six", Style.Body, width: 150, wrap: true).Height > 100);
        Assert.Equal(["LIGHTNING", "LEGS"], TextBlock.Lay("LIGHTNING LEGS", Style.Tag, Theme.Current.Smallest, 154, wrap: true)
            .Pieces.Select(static piece => piece.Text));
    }
}
