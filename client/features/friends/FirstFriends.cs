/*
 * Offers a player without friends up to three ways to a first one, side by side: what HouseWay has
 * now, the players who are here, and a link to send. The constructor builds the three once; Show
 * does the rest and is to be called again whenever the counts or HouseWay change. It decides which
 * ways are seen, writes their words, picks the one to stress and shares out the width among them.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The friends' tab of somebody who has none yet: each way to the first one, with what it brings.</summary>
public sealed class FirstFriends : Widget
{
    private const float Gap = 24;

    private readonly Label title;
    private readonly Way house, players, link;

    /// <param name="meet">Shows those who play here already.</param>
    public FirstFriends(SceneObject parent, HouseWay houseWay, Action meet) : base(parent, "first friends")
    {
        title = new Label(this, "", Style.Title) { Place = Place.Top(30, 1080), Align = Align.Centre };
        house = new Way(this, Meeting.Match, houseWay.Take, "way house");
        players = new Way(this, Meeting.Players, meet, "find some");
        link = new Way(this, Meeting.Wheel, static () => _ = Friendship.InviteFriend(), "way link");
    }

    /// <param name="top">Where the keys above it end.</param>
    /// <param name="strangers">So many play here whom he could ask.</param>
    /// <param name="waiting">So many have asked him.</param>
    public void Show(string words, int strangers, int waiting, float top)
    {
        (Place, title.Text) = (Place.Fill(28, top, 28, 0), words);
        var (news, deed, _) = HouseWay.Now;
        var code = HouseWay.Code;
        // HouseWay may give a deed to press, a code to read out, or neither; with neither this way
        // is hidden.
        house.SetActive(deed != "" || code != "");
        players.SetActive(strangers + waiting > 0);
        // The last arm also serves an empty deed, when this way is shown for the sake of its code.
        house.Say(news, deed switch
        {
            "JOIN" => "You'll see their code on their screen.",
            "GO HOME" => "Your own squad is waiting there.",
            "HOST" => "Same network, two screens: they join you with a code.",
            _ => "They press JOIN under FRIENDS and type this code once.",
        }, deed, code);
        // Requests go before strangers: with 2 waiting and 5 strangers the heading is 2 WANT TO
        // JOIN YOU, and the 5 are left out.
        if (waiting > 0) players.Say(waiting == 1 ? "SOMEBODY WANTS TO JOIN YOU" : $"{waiting} WANT TO JOIN YOU", "Say yes, and you can challenge each other.", "LOOK");
        else players.Say(strangers == 1 ? "1 PLAYER IS HERE" : $"{strangers} PLAYERS ARE HERE",
            "Look who plays already, and ask them to be your friend.", "MEET THEM");
        link.Say("BRING A FRIEND, SPIN THE WHEEL", "Send a link. When they join, you both get a spin.", "SEND A LINK");
        // Whoever is nearest is the next one to play with.
        var next = deed == "JOIN" ? house : players.ActiveSelf ? players : link;
        Way[] ways = [.. new[] { house, players, link }.Where(static each => each.ActiveSelf)];
        for (var i = 0; i < ways.Length; i++)
        {
            // Equal shares of the width: with two ways the first spans 0 to 0.5 and the second 0.5
            // to 1, each drawn in by Gap.
            ways[i].Place = new Place(new(i / (float)ways.Length, 0), new((i + 1) / (float)ways.Length, 1), new(0.5f), new(0, -36), new(-Gap, -148));
            ways[i].IsNext = ways[i] == next;
        }
    }

    /// <summary>A picture, what waits there, and the button that leads to it.</summary>
    private sealed class Way : Widget
    {
        private readonly Label what, how, code;
        private readonly Button go;

        public Way(SceneObject parent, Meeting meeting, Action take, string name) : base(parent, name)
        {
            new Panel(this, PanelKind.Well) { Place = Place.Fill() };
            new MeetingPicture(this, meeting) { Place = Place.Fill(0, 0, 0, 306) };
            what = new Label(this, "", Style.Heading) { Place = Place.AlongBottom(84, 216, 20, 20), Wrap = true, Align = Align.Centre };
            how = new Label(this, "", Style.Strong, Colour.Quiet) { Place = Place.AlongBottom(72, 138, 20, 20), Wrap = true, Align = Align.Centre };
            go = new Button(this, "", take) { Place = Place.Bottom(24, 300, 100), Name = $"{name} go" };
            code = new Label(this, "", Style.Title) { Place = Place.Bottom(36, 480), Align = Align.Centre };
        }

        public bool IsNext { set => go.Role = value ? Role.Primary : Role.Secondary; }

        /// <summary>
        /// The code appears only where there is no deed, since it stands low in the middle, where
        /// the button would cover it.
        /// </summary>
        public void Say(string news, string explanation, string deed, string letters = "")
        {
            (what.Text, how.Text, go.Text, code.Text) = (news, explanation, deed, deed == "" ? letters : "");
            go.SetActive(deed != "");
        }
    }
}
