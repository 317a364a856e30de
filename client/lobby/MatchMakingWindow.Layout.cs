using Quorvale.Engine;

namespace Quorvale;

public sealed partial class MatchMakingWindow
{
    private Label headerText = null!, countDownText = null!, tip = null!, pot = null!;
    private Widget timerHolder = null!;
    private Panel tipsScroll = null!, potHolder = null!, waitingForOpponent = null!;
    private SideScore myCard = null!, opponentCard = null!;
    private Button cancelBtn = null!;

    protected override void Build()
    {
        headerText = new Label(Root, "", Style.Hero, Colour.White) { Place = Place.Top(64), Outline = 7, Drop = 5 };
        myCard = new SideScore(Root, true) { Place = Place.Bottom(240, 560, 96, -480) };
        opponentCard = new SideScore(Root, false) { Place = Place.Bottom(240, 560, 96, 480) };
        waitingForOpponent = new Panel(Root, PanelKind.Float) { Place = Place.Bottom(240, 560, 96, 480) };
        new Label(waitingForOpponent, "WAITING FOR OPPONENT", Style.Label, Colour.White) { Place = Place.Centre() };

        timerHolder = new Widget(Root, "timer") { Place = Place.Centre(0, 40, 190, 190) };
        new Spinner(timerHolder) { Place = Place.Centre() };
        countDownText = new Label(timerHolder, "00", Style.Title, Colour.White) { Place = Place.Bottom(-62), Outline = 6 };

        potHolder = new Panel(Root, PanelKind.Float) { Place = Place.Centre(0, 30, 360, 150) };
        new Label(potHolder, "THE POT", Style.Tag, Colour.Sun) { Place = Place.Top(14) };
        pot = new Label(potHolder, "", Style.Hero, Colour.White) { Place = Place.Bottom(14, 330) };

        tipsScroll = new Panel(Root, PanelKind.Float) { Place = Place.Bottom(56, 1240, 112) };
        tip = new Label(tipsScroll, "", Style.Body, Colour.White) { Place = Place.Fill(36, 14, 36, 14), Wrap = true };
        cancelBtn = new Button(Root, "CANCEL", OnClickCancelBtn, Role.Plain) { Place = Place.TopRight(Theme.Current.Canvas.Side, 40, 260, 96), Style = Style.Label };
    }
}
