using Quorvale.Engine;

namespace Quorvale;

/// <summary>The terms of use, the privacy policy, and what players ask most, to be read and closed.</summary>
public sealed class LegalPage : Widget
{
    public const string Terms = "terms", Privacy = "privacy", Answers = "answers";

    private const string TermsText = """
        <b>Play fair.</b> Win with the bat and the ball, not with tricks. Whoever cheats plays no longer.

        <b>Be kind.</b> The name of your team and your emotes are seen by others. Choose them so that everybody can enjoy the match.

        <b>What you win is for the game.</b> Coins, gems, kits and legends have no value outside of it and can't be sold.

        <b>No promises.</b> We mend what breaks as fast as we can, but now and then the ground is closed.
        """;

    private const string PrivacyText = """
        <b>What we keep.</b> A name for this device, your team's name, the name or e-mail address with which you log in if you do, your matches and what you own in the game. Without them you would begin anew each day.

        <b>What we don't.</b> Not where you live or are, no contacts, no pictures.

        <b>Who sees it.</b> Other players see your team, your badge and your results.

        <b>It is yours.</b> In the settings you can delete your account with all that belongs to it.
        """;

    private const string AnswersText = """
        <b>Trophies</b> {cup} come with won matches. They open new tours, and the rewards of the trophy road.

        <b>Medals</b> {medal} count for a week: the best of a division go up, and win prizes.

        <b>Kits</b> open when their time is over. A keycard {key} opens one at once.

        <b>Cards</b> raise a legend's level, together with coins. A wild card {star} counts for any legend of its colour.

        <b>Boosters</b> help in one match. You choose them below the tour's card.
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
