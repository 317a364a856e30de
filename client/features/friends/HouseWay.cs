using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The way to others under the same roof: into a game next door, back home, or the own door opened to them.</summary>
/// <param name="window">In which one takes it.</param>
public sealed class HouseWay(SceneObject window)
{
    private readonly Question question = new(window);
    private readonly HouseDoor houseDoor = new(window);

    private static ServerAddresses Servers => AppConfig.Servers;
    private static ReadOnlyMemory<Neighbour> Games => HouseFinder.Instance.Games;

    /// <summary>He is at home, and his door is still closed.</summary>
    private static bool MayLetIn => Servers is { IsHere: true, Visited: null, HasOpenHouse: false };

    /// <summary>What lets others in; nothing while the door is closed, or the player a guest himself.</summary>
    public static string Code => Servers.Visited == null && Servers.HouseCode != "" ? HouseLock.Shown(Servers.HouseCode) : "";

    /// <summary>What can be done now; without a deed the door stands open already, or there is none.</summary>
    public static (string News, string Deed, Role Role) Now => Servers.Visited is { } host ? ($"YOU'RE IN {host.Game}", "GO HOME", Role.Plain)
        : Games.Length == 1 ? ($"{TextBlock.Escape(Games.Span[0].House.Name)} IS PLAYING IN THIS HOUSE", "JOIN", Role.Gain)
        : Games.Length > 1 ? ($"{Games.Length} GAMES ARE OPEN IN THIS HOUSE", "JOIN", Role.Gain)
        : MayLetIn ? ("PLAY WITH FRIENDS", "HOST", Role.Plain)
        : (Code != "" ? "FRIENDS IN THIS HOUSE JOIN WITH" : "FRIENDS WHO DON'T PLAY YET?", "", Role.Plain);

    public void Take()
    {
        if (Servers.Visited != null) question.Open("GO HOME?", "Your own squad is waiting there.", static () => Go(null));
        else if (Games is { Length: > 0 } games) Offer(games);
        else if (MayLetIn)
            question.Open("HOST A GAME?",
                "The game restarts and shows a code here. In this house friends then find JOIN under FRIENDS, and type it once.", RoomDoor.LetFriendsIn);
    }

    /// <summary>Whoever does not want to join the first one is asked about the next.</summary>
    private void Offer(ReadOnlyMemory<Neighbour> games)
    {
        if (games.IsEmpty) return;
        var game = games.Span[0];
        question.Open($"JOIN {game.Game}?", ServerAddresses.WordFor(game.House) != null ? "Your squad there is waiting for you."
            : "You'll start a new squad there. This one stays here.", () => houseDoor.Knock(game, Go), () => Offer(games[1..]));
    }

    /// <summary>The game begins anew in the other place.</summary>
    private static void Go(Neighbour? host)
    {
        Servers.Visited = host;
        AppService.Instance.Restart();
    }
}
