/*
 * Builds the event window's widgets: at the left a column on the event ground with name, timer,
 * matches and buttons, at the right the table. The fields set here are what the window's other
 * methods write to, so Build has to run before any of them.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class TopScorerMainUiWindow
{
    private TopScorerMatchInfo matches = null!;
    private LeaderboardTopScorerMainUi leaderboardTopScorerMainUi = null!;
    private TimerPlate timer = null!;
    private Button playButton = null!;
    private Label name = null!;
    private EventGround ground = null!;

    protected override void Build()
    {
        new Room(Root, Role.Cherry);
        var page = new Widget(Root, "page") { Place = LeaguePage.Middle };
        ground = new EventGround(page) { Place = Place.AlongLeft(580) };
        var left = new Column(ground) { Place = Place.Centre(0, 0, 560), Gap = 14 };
        name = new Label(left, "", Style.Hero, Colour.White) { Outline = 7, Drop = 5, Size = new(520, 88) };
        timer = new TimerPlate(left);
        matches = new TopScorerMatchInfo(left);
        // Made before the table, which puts its refresh key into this row beside the squad button.
        var keys = new Row(left) { Gap = 16, Across = Lean.Middle };
        new Button(keys, "{squad} SQUAD", static () => UIFrame.Instance!.OpenWindow(UIController.UIWindowName.EventModeSquadWindow))
        {
            Size = new(356, 88), Style = Style.Label, Name = "event squad",
        };
        // Text, colour and whether it can be pressed are set again by SetButtonState.
        playButton = new Button(left, "PLAY", () => _ = OnPlayButtonClicked(), Role.Primary) { Style = Style.Title, Size = new(460, 120), Name = "play event" };
        leaderboardTopScorerMainUi = new LeaderboardTopScorerMainUi(page, keys) { Place = Place.Fill(left: 600) };
    }
}
