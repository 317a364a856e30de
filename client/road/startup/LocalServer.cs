using System.Security.Cryptography;
using Api;
using Quorvale.Backend;

namespace Quorvale;

/// <summary>The backend inside the game's own process, for players who don't name another.</summary>
public sealed class LocalServer : IAsyncDisposable
{
    private const string Here = "127.0.0.1", Everywhere = "0.0.0.0", Damage = "ONE MOMENT";

    /// <summary>The first matches are against the computer, and easy.</summary>
    private const int PlayersMeetFrom = 4;

    private readonly string? dataFolder;
    private readonly string address, ownKey;
    private readonly bool isForDeveloper;
    private BackendSettings settings;
    private Task<LocalBackend> backend;
    private bool hasToldNews, isJustOpened;

    /// <summary>Starts it in the background, so that the first picture does not wait.</summary>
    /// <param name="dataFolder">Where it keeps its players; in memory only where there is none.</param>
    /// <param name="house">Under this address others in the house can come in too; nobody where there is none.</param>
    /// <param name="isForDeveloper">It does what only those who make the game may ask for; never while others can come in.</param>
    public LocalServer(string? dataFolder, string? house = null, bool isForDeveloper = false)
    {
        (this.dataFolder, address, this.isForDeveloper) = (dataFolder, house ?? Everywhere, isForDeveloper);
        ownKey = Convert.ToHexString(RandomNumberGenerator.GetBytes(16));
        settings = house == null ? Closed : Open;
        backend = Start();
    }

    private BackendSettings Closed => new()
    {
        ServerKey = ownKey, DataFolder = dataFolder, GivesAway = true, DeveloperTools = isForDeveloper,
        CodeAsked = (team, code) => CodeAsked?.Invoke(team, code),
    };

    /// <summary>Others keep its key from one day to the next.</summary>
    private BackendSettings Open => Closed with
    {
        ServerKey = dataFolder == null ? ownKey : Backend.ServerKey.In(dataFolder), DeveloperTools = false,
        Address = address, IsOpenToOthers = true, HouseName = "A FRIEND", TeachesNewPlayers = false, PlayersMeetFrom = PlayersMeetFrom,
    };

    /// <summary>Somebody has lost his password. Hears on any thread whose team the number opens.</summary>
    public Action<string, string>? CodeAsked { get; set; }

    /// <summary>Others in the house can come in. When that changes, everybody has to log in anew.</summary>
    public bool IsOpen
    {
        get => settings.IsOpenToOthers;
        set
        {
            if (value == IsOpen) return;
            settings = value ? Open : Closed;
            (backend, isJustOpened) = (StartAfter(backend), value);
        }
    }

    /// <summary>The game has ended in the middle of a match in this house: everybody knows the way already.</summary>
    public void OpenAgain() => (IsOpen, isJustOpened) = (true, false);

    /// <summary>Lets a game know where it is, once it is there. One that could not start, on a full disk perhaps, starts again when it is asked for.</summary>
    public async Task Tell(ServerAddresses servers)
    {
        if (backend.IsFaulted) backend = Start();
        LocalBackend started;
        try { started = await backend; }
        catch (Exception error)
        {
            throw new NobodyServesException("Your game's files cannot be opened. Is your disk full, or is their folder closed to writing? Mend that, then try again.",
                error);
        }
        servers.ServerKey = started.Settings.ServerKey;
        var address = started.Settings.Address == Everywhere ? Here : started.Settings.Address;
        servers.Seal = started.Seal;
        servers.HouseCode = started.HouseCode;
        servers.Api = ServerAddresses.AddressOf(address, started.HttpPort);
        servers.SocketHost = servers.TcpIp = address;
        servers.UdpPort = started.RealtimePort;
        servers.TcpPort = started.PresencePort;
        if (isJustOpened)
            servers.News = ("FRIENDS WELCOME", "friends",
                $"In their own games your friends press JOIN under FRIENDS, and type\n<size=260%><b>{HouseLock.Shown(started.HouseCode)}</b></size>");
        isJustOpened = false;
        if (hasToldNews) return;
        hasToldNews = true;
        if (started.IsRestored) servers.News = (Damage, "warning", "Your save file was damaged. The game goes on from its last backup.");
        if (started.IsLost)
            servers.News = (Damage, "warning",
                "Your save file and its backup were damaged. You start with a new team; what is left of the old one is kept beside it.");
    }

    /// <summary>The others read the name of the squad that plays here.</summary>
    public void Name(string squad)
    {
        if (IsOpen && backend.IsCompletedSuccessfully) backend.Result.NameHouse(squad.ToUpperInvariant());
    }

    private async Task<LocalBackend> StartAfter(Task<LocalBackend> other)
    {
        // One that never started keeps no port and no file.
        await Task.WhenAny(other);
        if (other.IsCompletedSuccessfully) await other.Result.DisposeAsync();
        return await Start();
    }

    private Task<LocalBackend> Start() => Task.Run(() => LocalBackend.Start(settings));

    public async ValueTask DisposeAsync()
    {
        if (backend.IsCompletedSuccessfully) await backend.Result.DisposeAsync();
    }
}
