/*
 * Shows the games that HouseFinder knows as lines in a leaflet, with one more for hosting where
 * that is allowed. Open lists them, unfolds the leaflet and starts Watch, which looks again each
 * half second, lists anew on a change and leaves once no game is left. A press goes through
 * Choose, which hides the leaflet and then runs join or host.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>All games that are open in this house, one a line, and the own one that could be. A line goes with its game.</summary>
public sealed class HouseGames : Leaflet
{
    private const float LineHeight = 132, Gap = 16, Wide = 1040;
    private const int Most = 4;

    private readonly Action<Neighbour> join;
    private readonly Action host;
    private readonly Column lines;
    private Neighbour[] shown = [];
    private bool mayHost;

    /// <param name="host">Lets others into the player's own game.</param>
    public HouseGames(SceneObject? parent, Action<Neighbour> join, Action host) : base(parent, "house games", Wide, 0)
    {
        (this.join, this.host) = (join, host);
        Picture = "home";
        Frame.Title = "GAMES IN THIS HOUSE";
        var scroll = new ScrollView(Frame) { Place = Place.Fill(40, 72, 40, 40) };
        lines = new Column(scroll) { Place = Place.Fill(), Gap = Gap, Across = Lean.Stretch };
    }

    public void Open(bool mayHost)
    {
        this.mayHost = mayHost;
        List();
        Unfold();
        // Comes last, since Watch gives up at once on a leaflet that isn't active.
        Watch();
    }

    /// <summary>Whoever has closed his door can't be joined any more.</summary>
    private void Watch()
    {
        const float seconds = 0.5f;
        if (!ActiveSelf) return;
        var games = HouseFinder.Instance.Games;
        if (games.Length == 0)
        {
            Leave();
            return;
        }
        // List destroys the lines, even one about to be pressed, so it runs only when the ids or
        // their order have changed.
        if (!Ids(games).SequenceEqual(Ids(shown))) List();
        this.After(seconds, Watch).InRealTime();
    }

    private static IEnumerable<string> Ids(Neighbour[] games) => games.Select(static game => game.House.Id);

    /// <summary>First those where the player has been before.</summary>
    private void List()
    {
        // Kept in the finder's order, and only the loop below sorts: were the sorted list kept,
        // Watch could see a change at each look.
        shown = HouseFinder.Instance.Games;
        foreach (var line in lines.Children.ToArray()) line.Destroy();
        foreach (var game in shown.OrderBy(static game => ServerAddresses.WordFor(game.House) == null))
            Add(game.Game, ServerAddresses.WordFor(game.House) != null ? "Your squad there is waiting for you." : "You'll start a new squad there. This one stays here.",
                "JOIN", Role.Gain, () => join(game));
        if (mayHost) Add("YOUR OWN GAME", "Friends join you here with a code.", "HOST", Role.Plain, host);
        var seen = Math.Min(lines.Children.Count, Most);
        // A line takes 132 + 16 = 148, and 112 is the 72 and 40 left free around the scroll view:
        // three lines make 556. From four on the height stays at 704 and the rest is scrolled.
        Frame.Place = Place.Centre(0, 0, Wide, seen * (LineHeight + Gap) + 112);
    }

    private void Add(string game, string what, string deed, Role role, Action take)
    {
        var line = new Panel(lines, PanelKind.Well) { Size = new(0, LineHeight) };
        _ = new Label(line, game, Style.Heading) { Place = Place.TopLeft(32, 22, 640), Align = Align.Left };
        _ = new Label(line, what, Style.Strong, Colour.Quiet) { Place = Place.BottomLeft(32, 24, 660), Align = Align.Left };
        _ = new Button(line, deed, () => Choose(take), role) { Place = Place.Right(24, 220, 92), Name = $"{deed.ToLowerInvariant()} {game}" };
    }

    private void Choose(Action take)
    {
        // Hiding also ends Watch, which finds the leaflet inactive at its next look.
        SetActive(false);
        take();
    }
}
