/*
 * Pages through the rules of an event kind in a popup, one picture and text at a time.
 * ShowTopScorerDetails takes the rules and opens the first page; from then on the two keys call
 * SwitchPage, which keeps the page index and updates the picture, text, dots and keys together.
 * Closing only hides the panel, so it can be opened again for another kind.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What one has to know of an event, page by page.</summary>
public sealed class TopScorerInfoPanel : Widget
{
    private readonly PopupFrame frame;
    private readonly Icon picture;
    private readonly Label text;
    private readonly PageDots page;
    private readonly KeyButton back, forward;
    private IReadOnlyList<(string Pin, string Text)> rules = [];
    private int shown;

    public TopScorerInfoPanel(SceneObject? parent) : base(parent, "event rules")
    {
        Place = Place.Fill();
        new Veil(this).Clicked += () => SetActive(false);
        frame = new PopupFrame(this, "", 1000, 660, () => SetActive(false));
        picture = PopupHead.With(frame, Role.Cherry, "bat", 360);
        text = new Label(frame, "", Style.Heading) { Place = Place.Top(392, 820, 170), Wrap = true };
        page = new PageDots(frame) { Place = Place.Bottom(36) };
        // The index is worked out at the click, from the page shown then.
        back = new KeyButton(frame, "left", () => SwitchPage(shown - 1)) { Place = Place.Left(-44), Name = "page before" };
        forward = new KeyButton(frame, "right", () => SwitchPage(shown + 1)) { Place = Place.Right(-44), Name = "next page" };
        SetActive(false);
    }

    public void ShowTopScorerDetails(EventKind kind)
    {
        // Without rules the panel is left as it was, since SwitchPage(0) would reach into an empty
        // list.
        if (kind.Rules.Count == 0) return;
        (frame.Title, rules) = (kind.Name, kind.Rules);
        SetActive(true);
        MoveToFront();
        SwitchPage(0);
    }

    /// <summary>
    /// The index must lie within rules, for it isn't checked here. Hiding the keys at both ends
    /// keeps them inside: of three pages, 0 has no way back and 2 no way forward.
    /// </summary>
    private void SwitchPage(int to)
    {
        shown = to;
        (picture.Pin, text.Text) = rules[to];
        page.Show(to, rules.Count);
        picture.Punch(1.15f, 0.3f);
        back.SetActive(to > 0);
        forward.SetActive(to < rules.Count - 1);
    }
}
