/*
 * Lays out the match making screen: captains left and right, the clock and later the pot above the
 * middle, the tour at the top left, tips at the bottom. Several widgets share a place and rely on
 * the window's logic to show them in turn. Build only creates and places them; texts and
 * visibility follow when the window opens and the search moves on.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class MatchMakingWindow
{
    private Label headerText = null!, waitingFor = null!, countDownText = null!, tip = null!, pot = null!;
    private Widget timerHolder = null!;
    private Panel tipsScroll = null!, potHolder = null!, waitingForOpponent = null!;
    private CaptainCard myCard = null!, opponentCard = null!;
    private Button cancelBtn = null!;
    private CrossedBats found = null!;
    private Panel tourPlate = null!;
    private Icon tourLogo = null!, masteryMark = null!;
    private WayBackBar wayBack = null!;
    private Label tourName = null!, matchRules = null!, myPrice = null!, opponentPrice = null!;
    private FlyAnimation myFee = null!, opponentFee = null!;

    protected override void Build()
    {
        // They clash below the great sign, and fly there behind the words, past nobody's face.
        found = new CrossedBats(Root) { Place = Place.Centre(0, 60), Scale = 1.4f };
        // The stage shows a great VS above; words and sides stand below it.
        headerText = new Label(Root, "", Style.Hero, Colour.White) { Place = Place.Centre(0, -54), Outline = 7, Drop = 5 };
        myCard = new CaptainCard(Root, true) { Place = Place.Bottom(48, x: -610) };
        // The same spot as waitingForOpponent below, 610 to the right: OnPropertiesSet hides the
        // card and shows the panel, and Welcome hides the panel before ShowOpponent brings the
        // card in.
        opponentCard = new CaptainCard(Root, false) { Place = Place.Bottom(48, x: 610) };
        // What each of them pays, until it lies in the pot.
        myPrice = new Label(Root, "", Style.Heading, Colour.White) { Place = Place.Bottom(86, x: -220), Outline = 6 };
        opponentPrice = new Label(Root, "", Style.Heading, Colour.White) { Place = Place.Bottom(86, x: 220), Outline = 6 };
        waitingForOpponent = new Panel(Root, PanelKind.Float) { Place = Place.Bottom(48, 600, 138, 610) };
        waitingFor = new Label(waitingForOpponent, "", Style.Label, Colour.White) { Place = Place.Centre() };
        waitingFor.Add<SelfBlink>(static blink => (blink.blinkRate, blink.Faintest) = (0.015f, 0.45f));

        timerHolder = new Widget(Root, "timer") { Place = Place.Centre(0, -190, 150, 150) };
        new Spinner(timerHolder) { Place = Place.Centre() };
        countDownText = new Label(timerHolder, "00", Style.Heading, Colour.White) { Place = Place.Centre(), Outline = 6 };

        // Lies over the timer, which is switched off as soon as the match data arrives, well
        // before MoveCoin shows the pot.
        potHolder = new Panel(Root, PanelKind.Float) { Place = Place.Centre(0, -206, 380, 184) };
        new Label(potHolder, "THE POT", Style.Tag, Colour.Sun) { Place = Place.Top(14) };
        pot = new Label(potHolder, "", Style.Hero, Colour.White) { Place = Place.Bottom(6, 330) };

        (myFee, opponentFee) = (Fee(), Fee());

        tourPlate = new Panel(Root, PanelKind.Float) { Place = Place.TopLeft(Theme.Current.Canvas.Side, 40, 390, 124) };
        tourLogo = new Icon(tourPlate, "tour1", 104) { Place = Place.Left(14) };
        // A child of the logo, so its place counts from the logo's corner and not from the
        // plate's.
        masteryMark = new Icon(tourLogo, "crown", 46) { Place = Place.TopRight(-8, -10), Name = "mastered" };
        // Gets its place in InitTourRelatedData, since it depends on whether the rules stand below
        // it.
        tourName = new Label(tourPlate, "", Style.Heading, Colour.White);
        // 132 leaves room for the logo: 14 to its left, 104 for itself and 14 after it.
        // InitTourRelatedData uses the same number and has to change with it.
        matchRules = new Label(tourPlate, "", Style.Tag, Colour.Sun) { Place = Place.BottomLeft(132, 22) };

        tipsScroll = new Panel(Root, PanelKind.Float) { Place = Place.Bottom(62, 460, 110) };
        tip = new Label(tipsScroll, "", Style.Body, Colour.White) { Place = Place.Fill(22, 8, 22, 8), Wrap = true };
        // Shares its middle with the tips panel: 87 + 30 and 62 + 55 are both 117. GiveUp
        // therefore hides the tips before the bar runs.
        wayBack = new WayBackBar(Root) { Place = Place.Bottom(87, 540, 60) };
        cancelBtn = new Button(Root, "CANCEL", OnClickCancelBtn, Role.Plain)
        {
            Place = Place.TopRight(Theme.Current.Canvas.Side, 40, 260, 96), Style = Style.Label, Name = "no",
        };
    }

    /// <summary>
    /// Seven coins under one holder that fills the screen, so that MoveCoin can send them from a
    /// captain to the pot. The animation is added after the coins are there, and each side gets a
    /// holder of its own.
    /// </summary>
    private FlyAnimation Fee()
    {
        var coins = new Widget(Root, "fee") { Place = Place.Fill() };
        for (var i = 0; i < 7; i++) new Icon(coins, "coin", 66);
        return coins.Add<FlyAnimation>();
    }
}
