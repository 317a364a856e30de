using Quorvale.Engine;

namespace Quorvale;

public sealed partial class TermsPopup
{
    private Toggle age = null!, terms = null!;
    private PopupFrame popup = null!;
    private Label greeting = null!, warning = null!;
    private Row links = null!;
    private LegalPage page = null!;

    protected override void Build()
    {
        new StartRoom(Root);
        BePopup();
        popup = new PopupFrame(Root, "", 1000, 756);
        greeting = new Label(popup, "", Style.Body, Colour.Quiet) { Place = Place.Top(106, 860) };
        age = Line(popup, 204, "I am old enough, or my parents agree.", "age");
        terms = Line(popup, 306, "I accept the terms of use and the privacy policy.", "accept");
        links = new Row(popup) { Place = Place.Top(420), Gap = 18 };
        _ = new Label(links, "Read them:", Style.Strong);
        Link("Terms of use", LegalPage.Terms);
        _ = new Label(links, "and", Style.Strong);
        Link("Privacy policy", LegalPage.Privacy);
        warning = new Label(popup, "Please agree to both to play.", Style.Strong, Colour.Loss) { Place = Place.Top(482, 860) };
        new Button(popup, "CONTINUE", OnClickContinueBtn, Role.Primary) { Place = Place.Bottom(64) };

        page = new LegalPage(Root);
    }

    /// <summary>Each stands for itself, so that one comes to it without a mouse, too.</summary>
    private void Link(string text, string document)
    {
        var link = new Label(links, $"<link=\"{document}\">{text}</link>", Style.Strong) { Name = document };
        link.Add<TextHyperlinks>();
        link.Clicked += () => page.Open(document);
    }

    private static Toggle Line(Widget popup, float top, string text, string name)
    {
        var toggle = new Toggle(popup, name: name) { Place = Place.TopLeft(56, top) };
        var words = new Words(popup, text) { Place = Place.TopLeft(200, top, 740, 60), Align = Align.Left, Wrap = true, CatchesPointer = true };
        words.Clicked += toggle.Click;
        return toggle;
    }

    /// <summary>The sentence beside a switch turns it, too.</summary>
    private sealed class Words(Widget popup, string text) : Label(popup, text, Style.Body), IEcho;
}
