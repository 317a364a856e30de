using System.Net;
using Api;
using Microsoft.Data.Sqlite;

namespace Quorvale.Backend;

/// <summary>The whole backend with its three ports, started and stopped inside any process: the game's own, a test's, or a server's.</summary>
public sealed class LocalBackend : IAsyncDisposable
{
    private readonly WebServer web;
    private RealtimeServer? realtime;
    private PresenceServer? presence;
    private HouseCall? call;
    private readonly SealedLines? seals;

    private readonly Task<Server> server;
    private readonly CancellationTokenSource ended = new();
    private Task copying = Task.CompletedTask;

    private LocalBackend(BackendSettings settings)
    {
        Settings = settings;
        server = Task.Run(() => new Server(settings));
        if (settings.IsOpenToOthers) seals = new SealedLines(settings.DataFolder);
        web = new WebServer(server, new Doorkeeper(settings.IsOpenToOthers), seals);
    }

    public BackendSettings Settings { get; }

    /// <summary>With this others in the house come in, today; nothing where nobody can.</summary>
    public string HouseCode { get; private set; } = "";

    /// <summary>By this games on other machines know it again; nothing where none can come.</summary>
    public string Seal => seals?.Seal ?? "";

    /// <summary>From now on it calls under this name.</summary>
    public void NameHouse(string name)
    {
        if (call != null && name.Length > 0) call.House = call.House with { Name = name };
    }

    public Server Server => server.Result;

    /// <summary>The players' file was broken, and an older copy has taken its place.</summary>
    public bool IsRestored => Server.Store.IsRestored;

    /// <summary>The copy was broken, too.</summary>
    public bool IsLost => Server.Store.IsLost;

    public int HttpPort => web.Port;
    public int RealtimePort => realtime!.Port;
    public int PresencePort => presence!.Port;

    /// <summary>Starts everything. Fails when a chosen port is taken.</summary>
    public static async Task<LocalBackend> Start(BackendSettings settings)
    {
        var address = IPAddress.Parse(settings.Address);
        var backend = new LocalBackend(settings);
        try
        {
            await Task.WhenAll(backend.server, Task.Run(() => backend.web.Start(address, settings.HttpPort)));
            backend.realtime = new RealtimeServer(backend.Server, address, settings.RealtimePort);
            backend.presence = new PresenceServer(backend.Server, address, settings.PresencePort, backend.seals);
            if (settings.HouseName is { } name)
            {
                var door = HouseLock.Close(backend.HouseCode = HouseLock.NewCode(), Api.Seal.Join(settings.ServerKey, backend.Seal));
                backend.call = new HouseCall(new House(backend.Server.Id, name, backend.HttpPort, backend.RealtimePort, backend.PresencePort, door), address);
            }
            backend.copying = Task.Run(backend.KeepCopy);
            return backend;
        }
        catch
        {
            await backend.DisposeAsync();
            throw;
        }
    }

    public async ValueTask DisposeAsync()
    {
        await ended.CancelAsync();
        await copying;
        // Whoever runs it for himself has a small file, and may not come back for long.
        if (server.IsCompletedSuccessfully && !Settings.IsOpenToOthers) Copy();
        call?.Dispose();
        if (presence != null) await presence.DisposeAsync();
        realtime?.Dispose();
        await web.DisposeAsync();
        seals?.Dispose();
        if (server.IsCompletedSuccessfully) Server.Dispose();
    }

    /// <summary>The players' second copy is made at the start, soon after it, and every hour.</summary>
    private async Task KeepCopy()
    {
        try
        {
            for (var pause = TimeSpan.FromMinutes(2); ; pause = TimeSpan.FromHours(1))
            {
                Copy();
                await Task.Delay(pause, ended.Token);
            }
        }
        catch (OperationCanceledException) { }
    }

    private void Copy()
    {
        try { Server.Store.Copy(); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or SqliteException)
        {
            Console.Error.WriteLine($"backend: there is no new copy of the players: {error.Message}");
        }
    }
}
