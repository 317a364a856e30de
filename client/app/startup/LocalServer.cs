using System.Security.Cryptography;
using Quorvale.Backend;

namespace Quorvale;

/// <summary>The backend inside the game's own process, for players who don't name another.</summary>
public sealed class LocalServer : IAsyncDisposable
{
    private readonly Task<LocalBackend> backend;

    /// <summary>Starts it in the background, so that the first picture does not wait.</summary>
    /// <param name="dataFolder">Where it keeps its players; in memory only where there is none.</param>
    public LocalServer(string? dataFolder)
    {
        var settings = new BackendSettings { ServerKey = Convert.ToHexString(RandomNumberGenerator.GetBytes(16)), DataFolder = dataFolder };
        backend = Task.Run(() => LocalBackend.Start(settings));
    }

    /// <summary>Lets a game know where it is, once it is there.</summary>
    public async Task Tell(ServerAddresses servers)
    {
        var started = await backend;
        servers.ServerKey = started.Settings.ServerKey;
        servers.Api = $"http://{started.Settings.Address}:{started.HttpPort}";
        servers.SocketHost = servers.TcpIp = started.Settings.Address;
        servers.UdpPort = started.RealtimePort;
        servers.TcpPort = started.PresencePort;
    }

    public async ValueTask DisposeAsync()
    {
        if (backend.IsCompletedSuccessfully) await backend.Result.DisposeAsync();
    }
}
