using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The way to others under the same roof: into a game next door, back home, or the own door opened to them.</summary>
public sealed class HouseWay
{
    private readonly Question question;
    private readonly HouseDoor houseDoor;
    private readonly HouseGames houseGames;

    /// <param name="window">In which one takes it.</param>
    public HouseWay(SceneObject window)
    {
        (question, houseDoor) = (new(window), new(window));
        houseGames = new HouseGames(window, Join, LetFriendsIn);
    }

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
        if (Servers.Visited != null) question.Open("GO HOME?", "Your own squad is waiting there.", GoHome);
        else if (Games.Length > 0) houseGames.Open(MayLetIn);
        else if (MayLetIn) LetFriendsIn();
    }

    private void Join(Neighbour game) => houseDoor.Knock(game, Go);

    private void LetFriendsIn() => question.Open("HOST A GAME?",
        "The game restarts and shows a code here. In this house friends then find JOIN under FRIENDS, and type it once.", RoomDoor.LetFriendsIn);

    /// <summary>The last time he was together with others, and now nobody can come to him.</summary>
    public static bool HasWayBack => MayLetIn && ServerAddresses.LastHouse != null;

    /// <summary>Whose game was closed while he was together with others is asked whether he wants to go back: their squads are there, or even a match.</summary>
    public IEnumerable<Wait> OfferWayBack(Func<bool> isQuiet)
    {
        const float patience = 20, each = 0.5f;
        var house = ServerAddresses.LastHouse;
        HouseFinder.Instance.Listen();
        for (var waited = 0f; waited < patience; waited += each)
        {
            yield return Wait.RealSeconds(each);
            if (!isQuiet()) continue;
            if (house == ServerAddresses.OwnHouse)
                question.Open("HOST AGAIN?", "Your friends have squads in your game. They can only play there while you host.", RoomDoor.LetFriendsIn, StayAlone);
            else if (Array.Find(HouseFinder.Instance.Games, game => game.House.Id == house) is { } there)
                question.Open($"BACK TO {there.Game}?", "You were playing there.", () => Join(there), StayAlone);
            else continue;
            yield break;
        }

        static void StayAlone() => ServerAddresses.LastHouse = null;
    }

    public static void GoHome() => Go(null);

    /// <summary>The game begins anew in the other place.</summary>
    private static void Go(Neighbour? host)
    {
        Servers.Visited = host;
        if (host == null) ServerAddresses.LastHouse = null;
        AppService.Instance.Restart();
    }
}
