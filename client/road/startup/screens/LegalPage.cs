using Quorvale.Engine;

namespace Quorvale;

/// <summary>The terms of use, the privacy policy, and what players ask most, to be read and closed.</summary>
public sealed class LegalPage : Widget
{
    public const string Terms = "terms", Privacy = "privacy", Answers = "answers";

    private const string TermsText = """
        <b>Play fair.</b> Win with the bat and the ball, not with tricks. Cheaters get banned.

        <b>Be kind.</b> Other players see your team's name and your emotes. Pick ones that everybody can enjoy.

        <b>What you win is for the game.</b> Coins, gems, kits and legends have no value outside of it and can't be sold.

        <b>No promises.</b> We fix problems as fast as we can, but now and then the game will be down for repairs.
        """;

    private const string PrivacyText = """
        <b>What we keep.</b> A name for this device, your team's name, the name or e-mail address with which you log in if you do, your matches and what you own in the game. Without them you would have to start over every day.

        <b>What we don't.</b> Where you are, your contacts, your pictures.

        <b>Who sees it.</b> Other players see your team, your badge and your results.

        <b>It is yours.</b> You can delete your account and everything in it from the settings.
        """;

    private const string AnswersText = """
        <b>Trophies</b> {cup} come from winning matches. They open new tours, and the rewards of the trophy road.

        <b>Medals</b> {medal} count for a week: the best of a division go up, and win prizes.

        <b>Kits</b> open when their timer runs out. A keycard {key} opens one at once.

        <b>Cards</b> raise a legend's level, together with coins. A wild card {star} works for any legend of its colour.

        <b>Boosters</b> help in one match. Pick them below the tour's card.
        """;

    private readonly PopupFrame frame;
    private readonly Label text;

    public LegalPage(SceneObject? parent) : base(parent, "page")
    {
        Place = Place.Fill();
        new Veil(this);
        frame = new PopupFrame(this, "TERMS", 1000, 680, () => SetActive(false));
        text = new Label(frame, "", Style.Body) { Place = Place.Fill(64, 90, 64, 56), Wrap = true, FromTop = true, Align = Align.Left };
        SetActive(false);
    }

    public void Open(string document)
    {
        (frame.Title, text.Text) = document switch { Privacy => ("PRIVACY", PrivacyText), Answers => ("ANSWERS", AnswersText), _ => ("TERMS", TermsText) };
        SetActive(true);
    }
}
