/*
 * Builds every widget of the window once, and Show later only switches them on and off, moves them
 * and fills in their words. The fields are empty until Build has run, so nothing may call Show
 * before it. Two groups hang from the root: the framed message with its veil, and the bare "get
 * ready" line, so that either can be seen without the other.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class InterruptWindow
{
    private const float BesideCaptain = 130;

    private Veil veil = null!;
    private Widget ready = null!;
    private PopupFrame frame = null!;
    private PopupHead head = null!;
    private Icon sign = null!;
    private Label words = null!;
    private CountDownTimer count = null!;
    private Countdown clock = null!;
    private Spinner spinner = null!;
    private Row wrongBalls = null!;
    private CaptainCard we = null!, they = null!;
    private Button ok = null!;

    /// <summary>On the edge of the ground stands for whom the match waits.</summary>
    private static Place Missing => Place.Top(280);

    protected override void Build()
    {
        // The match stands still: nothing here may wait for its time.
        Template.IsExtra = true;
        veil = new Veil(Root);
        frame = new PopupFrame(Root, "", 920, 720);
        head = new PopupHead(frame, Role.Own, 290);
        sign = new Icon(head, "", 200) { Place = Place.Centre(BesideCaptain, -14) };
        // The height of 0 is only a start: Show sets it, depending on whether a captain's card
        // needs room.
        words = new Label(frame, "", Style.Body) { Place = Place.Top(0, 780, 110), Wrap = true };
        wrongBalls = new Row(head) { Place = PopupHead.Alone, Gap = 24 };
        // CountWrongBalls casts each child of this row to BallSign, so nothing else may be put
        // into it.
        for (var i = 0; i < Judge.MaxNoBallCounterToLoose; i++) _ = new BallSign(wrongBalls, "wrong ball") { Size = new Vector2(110) };
        wrongBalls.SetActive(false);
        // Clock, spinner and OK button share the bottom of the frame. Show lights one of them at
        // most, as long as no News has both a clock and an end.
        clock = new Countdown(frame, 520) { Place = Place.Bottom(72) };
        spinner = new Spinner(frame) { Place = Place.Bottom(56), Scale = 0.75f };
        ok = new Button(frame, "OK", OnClickOkBtn, Role.Primary) { Place = Place.Bottom(44) };
        // Both cards have the same place, which works because no status shows the two together.
        we = new CaptainCard(frame, true) { Place = Missing };
        they = new CaptainCard(frame, false) { Place = Missing };
        ready = new Widget(Root, "ready") { Place = Place.Fill() };
        // Above the bowler: whoever gets ready looks at his ball.
        var line = new Row(ready) { Place = Place.Top(156), Gap = 20, Across = Lean.Middle };
        new Label(line, "GET READY", Style.Title, Colour.White) { Outline = 6, Drop = 5 };
        count = new CountDownTimer(new Widget(line) { Size = new(140) }) { Place = Place.Centre(), Scale = 0.55f };
    }
}
