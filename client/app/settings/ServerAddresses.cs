using Api;
using Quorvale.Engine;
using SealOfServer = Api.Seal;

namespace Quorvale;

/// <summary>Where the backend answers. Whoever starts the game fills this in.</summary>
public sealed class ServerAddresses
{
    /// <summary>Fills in the addresses below, or fails with a <see cref="NobodyServesException"/>. The first request waits for it, at each try.</summary>
    public Func<Task> GetReady { get; set; } = static () => Task.CompletedTask;

    /// <summary>Whose game the player visits; nobody's while he is at home. A new one holds from the next start on.</summary>
    public Neighbour? Visited { get; set; }

    /// <summary>The player lets others in this house come to him, and stays at home himself. What he changes holds from the next start on.</summary>
    public bool HasOpenHouse { get; set; }

    /// <summary>The backend runs on this machine.</summary>
    public bool IsHere => SealOfServer.IsHere(SocketHost);

    /// <summary>Others in the house read whose game it is: nothing where they can't come in.</summary>
    public Action<string>? NameHouse { get; set; }

    /// <summary>With this others in this house join him; nothing where nobody can.</summary>
    public string HouseCode { get; set; } = "";

    /// <summary>What the player must hear of the backend; nothing, as a rule.</summary>
    public (string Title, string Picture, string Text) News { get; set; } = ("", "", "");

    /// <summary>Proves to the backend that a game asks; a setting of the installation.</summary>
    public string ServerKey { get; set; } = "";

    /// <summary>By this a server on another machine is known again. Without one the first that answers is believed.</summary>
    public string Seal { get; set; } = "";

    /// <summary>Scheme, host and port of the HTTP API, without a slash at the end.</summary>
    public string Api { get; set; } = "";

    /// <summary>The realtime channel of matches.</summary>
    public string SocketHost { get; set; } = "127.0.0.1";

    public int UdpPort { get; set; } = ServerPlace.UsualRealtime;

    /// <summary>The channel that tells which friends are there.</summary>
    public string TcpIp { get; set; } = "127.0.0.1";

    public int TcpPort { get; set; }

    private string keptSeal = "";
    private const string Known = "Seal of ", Houses = "Door of ", Own = "Own key for ", Met = "Met friends in";

    /// <summary>In place of the id of somebody else's house.</summary>
    public const string OwnHouse = "own";

    private static string PlaceOf(string host) => Known + host;

    /// <summary>Which server is which stays true, whatever else the game forgets.</summary>
    public static bool Keeps(string preference) => new[] { Known, Houses, Own, Met }.Any(kind => preference.StartsWith(kind, StringComparison.Ordinal));

    /// <summary>What opened the door the last time; nothing for whoever has never been there.</summary>
    public static string? WordFor(House house) => Preferences.GetText(Houses + house.Id) is { Length: > 0 } word ? word : null;

    public static void Remember(House house, string word) => Preferences.Set(Houses + house.Id, word);

    /// <summary>Where the player met his friends last: somebody's house, or his own; nothing when he wants to be by himself again.</summary>
    public static string? LastHouse
    {
        get => Preferences.GetText(Met) is { Length: > 0 } house ? house : null;
        set => Preferences.Set(Met, value ?? "");
    }

    /// <summary>Asked on any thread, with each new line.</summary>
    public bool Knows(string seal)
    {
        lock (this)
        {
            if (Seal == "") Seal = seal;
            return Seal == seal;
        }
    }

    /// <summary>
    /// What makes the key of this device another one than anywhere else; nothing at home, and where the server knows the device by its name. To be asked once
    /// the server has answered.
    /// </summary>
    public string KeyPart => Visited is { } host ? host.House.Id : !IsHere && !HasOpenHouse && Seal != "" && Preferences.Has(Own + Seal) ? Seal : "";

    /// <summary>It has answered: from now on no other one is taken for it.</summary>
    public void Remember()
    {
        if (Seal == keptSeal) return;
        // Whoever has played there before goes on under the name of his device that the server knows.
        if (!IsHere && !HasOpenHouse && !Preferences.AnySays(Known, Seal)) Preferences.Set(Own + Seal, 1);
        Preferences.Set(PlaceOf(SocketHost), keptSeal = Seal);
    }

    /// <summary>A server somewhere else.</summary>
    /// <param name="key">As whoever runs it has passed it on.</param>
    public void Name(ServerPlace place, string key)
    {
        (ServerKey, Seal) = SealOfServer.Part(key);
        if (Seal == "") Seal = keptSeal = Preferences.GetText(PlaceOf(place.Host));
        SocketHost = TcpIp = place.Host;
        (UdpPort, TcpPort) = (place.Realtime, place.Presence);
        Api = AddressOf(place.Host, place.Http);
    }

    public static string AddressOf(string host, int port) => $"{(SealOfServer.IsHere(host) ? "http" : "https")}://{host}:{port}";

    /// <summary>His game has ended in the middle of a match there. The other one's may have ended, too: then he finds it again as soon as it calls.</summary>
    public void ComeBackTo(Neighbour host)
    {
        Visit(host);
        GetReady = async () =>
        {
            if (await HouseFinder.Instance.WaitFor(host) is { } there) Visit(there);
        };
    }

    /// <summary>The game of somebody else in this house takes the place of the player's own. Its code was typed once: see <see cref="WordFor"/>.</summary>
    public void Visit(Neighbour host)
    {
        (Visited, GetReady, LastHouse) = (host, static () => Task.CompletedTask, host.House.Id);
        (ServerKey, Seal) = SealOfServer.Part(WordFor(host.House) ?? "");
        Api = AddressOf(host.Address, host.House.Http);
        SocketHost = TcpIp = host.Address;
        (UdpPort, TcpPort) = (host.House.Realtime, host.House.Presence);
    }
}

/// <summary>There is no backend. The message tells the player what to do about it.</summary>
public sealed class NobodyServesException(string message, Exception reason) : Exception(message, reason);
