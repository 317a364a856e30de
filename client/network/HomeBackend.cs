using System.Security.Cryptography;
using Quorvale.Backend;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Runs a backend inside the game's own process, for games that are told of no other. Its players lie beside the game's files.</summary>
public sealed class HomeBackend : IAsyncDisposable
{
    private readonly LocalBackend backend;

    private HomeBackend(LocalBackend backend) => this.backend = backend;

    /// <summary>Starts it and tells the game where it is.</summary>
    public static async Task<HomeBackend> Start()
    {
        var settings = new BackendSettings { ServerKey = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(8)), DataFolder = Files.BesideData("backend") };
        var servers = AppConfig.Servers;
        var backend = await LocalBackend.Start(settings);
        servers.Api = $"http://{settings.Address}:{backend.HttpPort}";
        servers.SocketHost = servers.TcpIp = settings.Address;
        servers.UdpPort = backend.RealtimePort;
        servers.TcpPort = backend.PresencePort;
        servers.ServerKey = settings.ServerKey;
        return new HomeBackend(backend);
    }

    public ValueTask DisposeAsync() => backend.DisposeAsync();
}
