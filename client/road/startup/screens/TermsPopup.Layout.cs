/*
 * Builds the widgets of the popup where a player confirms his age and accepts the terms. Build
 * fills the fields, which are null until then, so it has to run before the other half of the class
 * sets texts, listens to the switches or answers the button.
 */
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
        new StartRoom(Root, isNamed: true);
        BePopup();
        // Low enough for the squad to look over it.
        popup = new PopupFrame(Root, "", 0, 0) { Place = Place.Bottom(30, 1824, 292) };
        greeting = new Label(popup, "", Style.Body, Colour.Quiet) { Place = Place.TopLeft(76, 44, 900), Align = Align.Left };
        age = Line(popup, 94, "I am old enough, or my parents agree.", "age");
        terms = Line(popup, 176, "I accept the terms of use and the privacy policy.", "accept");
        // Lies exactly on the greeting, which must therefore exist first; Warn shows one of the
        // two by turning the other's opacity to 0.
        warning = new Label(popup, "Please agree to both to play.", Style.Strong, Colour.Loss) { Place = greeting.Place, Align = Align.Left };
        var onward = new Column(popup) { Place = Place.Right(76), Gap = 20, Across = Lean.Middle };
        new Button(onward, "CONTINUE", OnClickContinueBtn, Role.Primary) { Size = new(500, 124) };
        // Link puts its labels into this row, so it has to be set before the first call.
        links = new Row(onward) { Gap = 14 };
        Link("Terms of use", LegalPage.Terms);
        _ = new Label(links, "and", Style.Strong);
        Link("Privacy policy", LegalPage.Privacy);

        // May come after the links, because their handlers read this field only when clicked.
        page = new LegalPage(Root);
    }

    /// <summary>Each stands for itself, so that one comes to it without a mouse, too.</summary>
    private void Link(string text, string document)
    {
        var link = new Label(links, $"<link=\"{document}\">{text}</link>", Style.Strong) { Name = document };
        link.Add<TextHyperlinks>();
        link.Clicked += () => page.Open(document);
    }

    /// <summary>
    /// Rows start at 94 and 176; with words 60 high, the first ends at 154 and leaves 22 free.
    /// </summary>
    private static Toggle Line(Widget popup, float top, string text, string name)
    {
        var toggle = new Toggle(popup, name: name) { Place = Place.TopLeft(72, top) };
        var words = new Words(popup, text) { Place = Place.TopLeft(216, top, 900, 60), Align = Align.Left, Wrap = true, CatchesPointer = true };
        words.Clicked += toggle.Click;
        return toggle;
    }

    /// <summary>The sentence beside a switch turns it, too.</summary>
    private sealed class Words(Widget popup, string text) : Label(popup, text, Style.Body), IEcho;
}
