/*
 * Builds the challenge window's widgets and ties their input to the handlers in the class's other
 * half. The arrow keys only move the list of grounds; its SelectionChanged passes the choice on.
 * Texts, level and who may choose are filled in later, by OnPropertiesSet.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class ChallengePopup
{
    private TabStrip gameMode = null!;
    private StadiumScrollView grounds = null!;
    private Label maxLegend = null!, info = null!;
    /// <summary>
    /// Offer shows and hides these together. The tabs and the grounds are not among them: they stay
    /// in sight and only stop taking input.
    /// </summary>
    private Widget[] choices = [];
    private KeyButton levelDown = null!, levelUp = null!;
    private Button challenge = null!, close = null!;
    private CaptainCard mine = null!, theirs = null!;
    private TimerPlate timer = null!;
    private Question download = null!;

    protected override void Build()
    {
        new VersusRoom(Root);
        mine = new CaptainCard(Root, true) { Place = Place.Bottom(36, x: -610) };
        theirs = new CaptainCard(Root, false) { Place = Place.Bottom(36, x: 610) };
        var pad = new Panel(Root) { Place = Place.Centre(0, 66, 1180, 760) };
        gameMode = new TabStrip(Root, null, "OUTDOOR", "INDOOR") { Place = Place.Centre(-290, 484, 540, 80), TabWidth = 250 };
        grounds = new StadiumScrollView(pad, new(920, 520)) { Place = Place.Top(34, 1140, 520) };
        // TellChoice sends for the host alone, so a guest who follows the host's choice doesn't
        // echo it.
        grounds.SelectionChanged += _ => TellChoice();
        var before = new KeyButton(pad, "left", grounds.SelectPrevCell) { Place = Place.TopLeft(40, 250), Name = "ground before" };
        var next = new KeyButton(pad, "right", grounds.SelectNextCell) { Place = Place.TopRight(40, 250), Name = "next ground" };
        new Label(pad, "LEGENDS PLAY UP TO", Style.Tag, Colour.Quiet) { Place = Place.BottomLeft(56, 124) };
        levelDown = new KeyButton(pad, "left", () => OnLevelChange(-1)) { Place = Place.BottomLeft(52, 40), Size = new(72, 76), Name = "lower level" };
        // Fits between the keys: the left one ends at 52 + 72 = 124, the label runs from 136 to
        // 346, the right one starts at 358. Offer moves it to 56 when the keys are hidden.
        maxLegend = new Label(pad, "", Style.Title) { Place = Place.BottomLeft(136, 50, 210) };
        levelUp = new KeyButton(pad, "right", () => OnLevelChange(1)) { Place = Place.BottomLeft(358, 40), Size = new(72, 76), Name = "higher level" };
        challenge = new Button(pad, "", OnChallengeAction, Role.Primary) { Place = Place.BottomRight(48, 38, 600, 112), Name = "challenge" };
        // Shares the button's corner; Tell shows the button only while this text is empty.
        info = new Label(pad, "", Style.Heading, Colour.Quiet) { Place = Place.BottomRight(48, 66, 600) };
        choices = [before, next, levelDown, levelUp, challenge];
        timer = new TimerPlate(Root) { Place = Place.TopLeft(Theme.Current.Canvas.Side, 48) };
        close = new Button(Root, "LEAVE", () => Give("", tells: true), Role.Plain)
        {
            Place = Place.TopRight(Theme.Current.Canvas.Side, 40, 240, 96), Style = Style.Label, Name = "no",
        };
        download = new Question(Root);
        // The selected index is carried over to the other mode.
        gameMode.ChosenChanged += _ => ShowGround(grounds.Selected);
    }
}
