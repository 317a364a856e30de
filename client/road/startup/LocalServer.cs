using System.Security.Cryptography;
using Quorvale.Backend;

namespace Quorvale;

/// <summary>The backend inside the game's own process, for players who don't name another.</summary>
public sealed class LocalServer : IAsyncDisposable
{
    private readonly BackendSettings settings;
    private Task<LocalBackend> backend;

    /// <summary>Starts it in the background, so that the first picture does not wait.</summary>
    /// <param name="dataFolder">Where it keeps its players; in memory only where there is none.</param>
    public LocalServer(string? dataFolder)
    {
        settings = new BackendSettings { ServerKey = Convert.ToHexString(RandomNumberGenerator.GetBytes(16)), DataFolder = dataFolder, GivesAway = true };
        backend = Start();
    }

    /// <summary>Lets a game know where it is, once it is there. One that could not start, on a full disk perhaps, starts again when it is asked for.</summary>
    public async Task Tell(ServerAddresses servers)
    {
        if (backend.IsFaulted) backend = Start();
        LocalBackend started;
        try { started = await backend; }
        catch (Exception error) { throw new NobodyServesException("Your game's files cannot be opened. Is your disk full? Make some room, then try again.", error); }
        servers.ServerKey = started.Settings.ServerKey;
        servers.Api = $"http://{started.Settings.Address}:{started.HttpPort}";
        servers.SocketHost = servers.TcpIp = started.Settings.Address;
        servers.UdpPort = started.RealtimePort;
        servers.TcpPort = started.PresencePort;
        if (started.IsRestored) servers.News = "YOUR GAME'S FILE WAS DAMAGED. IT GOES ON FROM ITS LAST COPY.";
    }

    private Task<LocalBackend> Start() => Task.Run(() => LocalBackend.Start(settings));

    public async ValueTask DisposeAsync()
    {
        if (backend.IsCompletedSuccessfully) await backend.Result.DisposeAsync();
    }
}
