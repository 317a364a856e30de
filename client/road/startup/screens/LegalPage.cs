/*
 * Shows one of three short documents as a column of plates in a single leaflet. Open picks the
 * table by its key, throws away the plates of the document before, builds one plate for each entry
 * and fits the frame to their number. The frame and the column stay the same from one document to
 * the next.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The terms of use, the privacy policy, and what players ask most, to be read and closed: one plate for each point, which its pin helps to find.
/// </summary>
public sealed class LegalPage : Leaflet
{
    /// <summary>
    /// Keys for Open. It compares only with Privacy and Answers: any other string, not just this
    /// one, opens the terms.
    /// </summary>
    public const string Terms = "terms", Privacy = "privacy", Answers = "answers";

    private const float Wide = 1180, High = 136, Gap = 14, Above = 84, Below = 60;

    private static readonly (string Pin, string Title, string Text)[]
        TermsOfUse =
        [
            ("shield", "PLAY FAIR", "Win with the bat and the ball, not with tricks. Cheaters get banned."),
            ("heart", "BE KIND", "Other players see your team's name and your emotes. Pick ones that everybody can enjoy."),
            ("chest", "WHAT YOU WIN IS FOR THE GAME", "Coins, gems, kits and legends have no value outside of it and can't be sold."),
            ("cog", "NO PROMISES", "We fix problems as fast as we can, but now and then the game will be down for repairs."),
        ],
        PrivacyPolicy =
        [
            ("lock", "WHAT WE KEEP", "A name for this device, your team's name and login, your matches, and what you own in the game."),
            ("map", "WHAT WE DON'T", "Where you are, your contacts, your pictures."),
            ("eye", "WHO SEES IT", "Other players see your team, your badge and your results."),
            ("bin", "IT IS YOURS", "You can delete your account and everything in it from the settings."),
        ],
        Questions =
        [
            ("cup", "TROPHIES", "Win matches to earn them. They open new tours, and the rewards of the trophy road."),
            ("medal", "MEDALS", "They count for a week: the best of a division go up, and win prizes."),
            ("chest", "KITS", "They open when their timer runs out. A keycard {key} opens one at once."),
            ("squad", "CARDS", "Together with coins they raise a legend's level. A wild card {star} works for any legend of its colour."),
            ("bolt", "BOOSTERS", "They help in one match. Pick them below the tour's card."),
        ];

    private readonly Column points;

    public LegalPage(SceneObject? parent) : base(parent, "page", Wide + 120, 0) => points = new Column(Frame) { Place = Place.Top(Above), Gap = Gap };

    public void Open(string document)
    {
        (Frame.Title, var all) = document switch { Privacy => ("PRIVACY", PrivacyPolicy), Answers => ("ANSWERS", Questions), _ => ("TERMS", TermsOfUse) };
        while (points.Children.Count > 0) points.Children[^1].Destroy();
        // The column is empty by now, so the plates stand in the order of the table.
        foreach (var (pin, title, text) in all)
        {
            var plate = new WhitePlate(points) { Size = new(Wide, High) };
            _ = new Icon(plate, pin, 76) { Place = Place.Left(30) };
            var words = new Column(plate) { Place = Place.Left(136), Gap = 2, Across = Lean.Start };
            _ = new Label(words, title, Style.Label);
            // The words begin 136 from the plate's left edge and are 1180 - 170 = 1010 wide, which
            // leaves 34 free at the right.
            _ = new Label(words, text, Style.Body, Colour.Quiet) { Size = new(Wide - 170, 0), Wrap = true, Align = Align.Left };
        }
        // Each plate brings a gap with it, and the last one's is taken off again. Four points give
        // 84 + 4 * 150 - 14 + 60 = 730, five give 880. The width stays as the constructor set it.
        Frame.Size = new(Frame.Size.X, Above + all.Length * (High + Gap) - Gap + Below);
        Unfold();
    }
}
