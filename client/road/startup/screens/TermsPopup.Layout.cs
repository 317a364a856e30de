using Quorvale.Engine;

namespace Quorvale;

public sealed partial class TermsPopup
{
    private Toggle age = null!, terms = null!;
    private PopupFrame popup = null!;
    private Label greeting = null!, warning = null!, links = null!;
    private LegalPage page = null!;

    protected override void Build()
    {
        new StartRoom(Root);
        BePopup();
        popup = new PopupFrame(Root, "", 1000, 660);
        greeting = new Label(popup, "", Style.Body, Colour.Quiet) { Place = Place.Top(96, 860) };
        age = Row(popup, 184, "I am old enough, or my parents agree.", "age");
        terms = Row(popup, 280, "I accept the terms of use and the privacy policy.", "accept");
        links = new Label(popup, $"Read them:  <link=\"{LegalPage.Terms}\">Terms of use</link>   and   <link=\"{LegalPage.Privacy}\">Privacy policy</link>", Style.Strong)
        {
            Place = Place.Top(384, 860, 44), Name = "links",
        };
        links.Add<TextHyperlinks>();
        warning = new Label(popup, "Please agree to both to play.", Style.Strong, Colour.Loss) { Place = Place.Top(440, 860) };
        new Button(popup, "CONTINUE", OnClickContinueBtn, Role.Primary) { Place = Place.Bottom(40) };

        page = new LegalPage(Root);
    }

    private static Toggle Row(Widget popup, float top, string text, string name)
    {
        var toggle = new Toggle(popup, name: name) { Place = Place.TopLeft(56, top) };
        var words = new Label(popup, text, Style.Body) { Place = Place.TopLeft(200, top, 740, 60), Align = Align.Left, Wrap = true, CatchesPointer = true };
        words.Clicked += toggle.Click;
        return toggle;
    }
}
