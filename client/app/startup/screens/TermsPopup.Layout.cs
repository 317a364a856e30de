/*
 * Builds the welcome popup, where a new player agrees to two things, and a second frame for
 * reading the terms or the privacy policy. Build creates all widgets and keeps those that change
 * later in fields, so none of these fields may be used before it has run. The buttons and the
 * closing of the page lead to handlers in the rest of the class.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class TermsPopup
{
    /// <summary>
    /// Ids inside the link tags of the label below; sharing the constants keeps the markup and
    /// whoever compares a clicked id in step.
    /// </summary>
    private const string TermsPage = "terms", PrivacyPage = "privacy";

    /// <summary>
    /// The indentation of the closing quotes is cut from each line, so text must not start further
    /// left than they do. The empty lines remain and part the paragraphs.
    /// </summary>
    private const string TermsText = """
        <b>Play fair.</b> Win with the bat and the ball, not with tricks. Whoever cheats plays no longer.

        <b>Be kind.</b> The name of your team and your emotes are seen by others. Choose them so that everybody can enjoy the match.

        <b>What you win is for the game.</b> Coins, gems, kits and legends have no value outside of it and can't be sold.

        <b>No promises.</b> We mend what breaks as fast as we can, but now and then the ground is closed.
        """;

    private const string PrivacyText = """
        <b>What we keep.</b> A name for this device, your team's name, your matches and what you own in the game. Without them you would begin anew each day.

        <b>What we don't.</b> No address, no contacts, no place, no pictures.

        <b>Who sees it.</b> Other players see your team, your badge and your results.

        <b>It is yours.</b> In the settings you can delete your account with all that belongs to it.
        """;

    private Toggle age = null!, terms = null!;
    private Label warning = null!, links = null!, pageText = null!;
    private PopupFrame page = null!;

    protected override void Build()
    {
        new Room(Root);
        BePopup();
        var popup = new PopupFrame(Root, "WELCOME!", 1000, 660);
        new Label(popup, "Before the first ball, the captains shake hands.", Style.Body, Colour.Quiet) { Place = Place.Top(96, 860) };
        age = Row(popup, 184, "I am old enough, or my parents agree.", "age");
        terms = Row(popup, 280, "I accept the terms of use and the privacy policy.", "accept");
        links = new Label(popup, $"Read them:  <link=\"{TermsPage}\">Terms of use</link>   and   <link=\"{PrivacyPage}\">Privacy policy</link>", Style.Strong)
        {
            Place = Place.Top(384, 860, 44), Name = "links",
        };
        warning = new Label(popup, "Please agree to both to play.", Style.Strong, Colour.Loss) { Place = Place.Top(440, 860) };
        new Button(popup, "CONTINUE", OnClickContinueBtn, Role.Primary) { Place = Place.Bottom(40) };

        page = new PopupFrame(Root, "TERMS", 1000, 680, ClosePage) { Name = "page" };
        // Starts empty and is shared by both texts, so the wanted one has to be put in when the
        // page opens.
        pageText = new Label(page, "", Style.Body) { Place = Place.Fill(64, 90, 64, 56), Wrap = true, FromTop = true, Align = Align.Left };
    }

    /// <summary>
    /// Puts the toggle and its text at the same height, the text 144 further right. The calls above
    /// use 184 and 280, which leaves 36 between two texts of height 60.
    /// </summary>
    private static Toggle Row(Widget popup, float top, string text, string name)
    {
        new Label(popup, text, Style.Body) { Place = Place.TopLeft(200, top, 740, 60), Align = Align.Left, Wrap = true };
        return new Toggle(popup, true, name: name) { Place = Place.TopLeft(56, top) };
    }
}
