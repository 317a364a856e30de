using System.Security.Cryptography;
using Quorvale.Backend;

namespace Quorvale;

/// <summary>The backend inside the game's own process, for players who don't name another.</summary>
public sealed class LocalServer : IAsyncDisposable
{
    private const string Here = "127.0.0.1", Everywhere = "0.0.0.0";

    /// <summary>The first matches are against the computer, and easy.</summary>
    private const int PlayersMeetFrom = 4;

    private readonly BackendSettings settings;
    private Task<LocalBackend> backend;
    private bool hasToldNews;

    /// <summary>Starts it in the background, so that the first picture does not wait.</summary>
    /// <param name="dataFolder">Where it keeps its players; in memory only where there is none.</param>
    /// <param name="house">Under this address others in the house can come in too; nobody where there is none.</param>
    /// <param name="isForDeveloper">It does what only those who make the game may ask for; never while others can come in.</param>
    public LocalServer(string? dataFolder, string? house = null, bool isForDeveloper = false)
    {
        settings = new BackendSettings { ServerKey = Convert.ToHexString(RandomNumberGenerator.GetBytes(16)), DataFolder = dataFolder, GivesAway = true, DeveloperTools = isForDeveloper && house == null, CodeAsked = (team, code) => CodeAsked?.Invoke(team, code) };
        if (house != null && dataFolder != null) settings = settings with { ServerKey = Backend.ServerKey.In(dataFolder) };
        if (house != null) settings = settings with { Address = house, IsOpenToOthers = true, HouseName = "A FRIEND", TeachesNewPlayers = false, PlayersMeetFrom = PlayersMeetFrom };
        backend = Start();
    }

    /// <summary>Somebody has lost his password. Hears on any thread whose team the number opens.</summary>
    public Action<string, string>? CodeAsked { get; set; }

    public bool IsOpen => settings.IsOpenToOthers;

    /// <summary>Lets a game know where it is, once it is there. One that could not start, on a full disk perhaps, starts again when it is asked for.</summary>
    public async Task Tell(ServerAddresses servers)
    {
        if (backend.IsFaulted) backend = Start();
        LocalBackend started;
        try { started = await backend; }
        catch (Exception error) { throw new NobodyServesException("Your game's files cannot be opened. Is your disk full, or is their folder closed to writing? Mend that, then try again.", error); }
        servers.ServerKey = started.Settings.ServerKey;
        var address = started.Settings.Address == Everywhere ? Here : started.Settings.Address;
        servers.Seal = started.Seal;
        servers.HouseCode = started.HouseCode;
        servers.Api = ServerAddresses.AddressOf(address, started.HttpPort);
        servers.SocketHost = servers.TcpIp = address;
        servers.UdpPort = started.RealtimePort;
        servers.TcpPort = started.PresencePort;
        if (hasToldNews) return;
        hasToldNews = true;
        if (started.IsRestored) servers.News = "Your save file was damaged. The game goes on from its last backup.";
        if (started.IsLost) servers.News = "Your save file and its backup were damaged. You start with a new team; what is left of the old one is kept beside it.";
    }

    /// <summary>The others read the name of the squad that plays here.</summary>
    public void Name(string squad)
    {
        if (IsOpen && backend.IsCompletedSuccessfully) backend.Result.NameHouse(squad.ToUpperInvariant());
    }

    private Task<LocalBackend> Start() => Task.Run(() => LocalBackend.Start(settings));

    public async ValueTask DisposeAsync()
    {
        if (backend.IsCompletedSuccessfully) await backend.Result.DisposeAsync();
    }
}
