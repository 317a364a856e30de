using Quorvale.Engine;

namespace Quorvale;

public sealed partial class InterruptWindow
{
    private PopupFrame frame = null!;
    private Label words = null!, count = null!;
    private Countdown clock = null!;
    private Button ok = null!;

    protected override void Build()
    {
        // The match stands still: nothing here may wait for its time.
        Template.IsPopup = true;
        new Veil(Root);
        frame = new PopupFrame(Root, "", 920, 400);
        words = new Label(frame, "", Style.Strong) { Place = Place.Top(108, 780, 120), Wrap = true };
        count = new Label(frame, "", Style.Hero, Colour.Sun) { Place = Place.Centre(0, 0), Outline = 8 };
        clock = new Countdown(frame, 520) { Place = Place.Bottom(72) };
        ok = new Button(frame, "OK", OnClickOkBtn, Role.Primary) { Place = Place.Bottom(44) };
    }
}
