/*
 * Lays the controls over the running replay: title and names at the upper left, the way out at the
 * upper right, pace and next ball below.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class HighlightGamePlayWindow
{
    private Label title = null!, who = null!;
    /// <summary>
    /// Its role also remembers the pace: Secondary means fast. Load reads it, so the next innings
    /// runs on at the chosen pace, and OnPropertiesSet puts it back to Plain.
    /// </summary>
    private Button faster = null!;

    protected override void Build()
    {
        title = new Label(Root, "HIGHLIGHTS .", Style.Title, Colour.White)
            { Place = Place.TopLeft(Theme.Current.Canvas.Side, 40), Outline = 6, Drop = 5 };
        who = new Label(Root, "", Style.Strong, Colour.White) { Place = Place.TopLeft(Theme.Current.Canvas.Side, 112), Outline = 5 };
        // Small: what one wants to see lies behind them.
        var key = Place.Centre(0, 0, 190, 72);
        var row = new Row(Root) { Place = Place.BottomRight(Theme.Current.Canvas.Side, Theme.Current.Canvas.Bottom) };
        faster = new Button(row, "FASTER", ChangePace, Role.Plain) { Style = Style.Strong, Place = key };
        new Button(row, "NEXT BALL", () => Replay?.Skip(), Role.Plain) { Style = Style.Strong, Place = key };
        new KeyButton(Root, "x", UI_Close, Role.Danger) { Name = "close", Place = Place.TopRight(Theme.Current.Canvas.Side, 40) };
        BuildCover("HIGHLIGHTS");
    }
}
