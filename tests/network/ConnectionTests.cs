/*
 * Runs a headless game against a backend in the same process, over real HTTP, realtime and
 * presence connections on loopback addresses. A test starts the backend, tells the game where it
 * is, logs in and then waits with Until for what should happen. Both sides need the game's frames
 * to go on, so tasks are awaited through InGame and backends are ended through End, before the
 * game itself is disposed. Tests that start a backend twice pass the same settings, so that the
 * second finds the first one's files.
 */
using Api;
using Quorvale.Backend;
using Quorvale.Engine;

namespace Quorvale.Tests.Network;

/// <summary>The real sockets, against a backend in the same process.</summary>
public sealed class ConnectionTests
{
    [Fact]
    public void A_player_opens_his_own_game_to_friends_in_the_house_and_finds_his_team_there()
    {
        var folder = ScratchFolder.New();
        using var game = HeadlessHost.Start();
        var server = new LocalServer(folder);
        // Declared after the game, and so disposed before it: ending the server still needs frames
        // of a running game.
        using var end = new End(game, server);
        Enter();
        var team = ApiService.Session!.UserId;
        Assert.Equal("", AppConfig.Servers.HouseCode);

        // The first login was made while the server was closed to others and no house code was
        // set. Opening it changes how it is reached, so the game has to be told again, but the
        // same device must find the same team.
        server.IsOpen = true;
        Enter();
        Assert.Equal(team, ApiService.Session!.UserId);
        Assert.Contains(HouseLock.Shown(AppConfig.Servers.HouseCode), AppConfig.Servers.News.Text);

        void Enter()
        {
            var ready = server.Tell(AppConfig.Servers);
            Until(game, () => ready.IsCompleted);
            Assert.NotNull(InGame(game, NetworkService.ApiService.AuthenticateDeviceAsync("a device", "")));
        }
    }

    /// <summary>
    /// The three ways are HTTP for login and profile, the realtime service for the echoes, and the
    /// presence connection for the challenge.
    /// </summary>
    [Fact]
    public void The_game_reaches_its_own_backend_by_all_three_ways()
    {
        using var game = HeadlessHost.Start();
        var backend = new LocalServer(dataFolder: null);
        using var end = new End(game, backend);
        var ready = backend.Tell(AppConfig.Servers);
        Until(game, () => ready.IsCompleted);
        var token = InGame(game, NetworkService.ApiService.AuthenticateDeviceAsync("a device", ""));
        Assert.NotNull(token);
        var profile = InGame(game, NetworkService.ApiService.GetProfileDetailsAsync(forceUpdate: true));
        Assert.Equal(ApiService.Session!.UserId, profile!.User.Id);

        var service = NetworkService.Instance;
        var acknowledged = 0;
        var echoes = new List<string>();
        service.AckMessage += _ => acknowledged++;
        service.ReceivedMessage += envelope => echoes.Add(envelope.Echo?.Message ?? "");
        service.Connect();
        // Sent right after Connect, before the line can be up: the service has to keep the message
        // and send it later.
        service.SendMessage(new Envelope { Echo = new Echo { Message = "before the connection" } });
        Until(game, () => acknowledged == 1 && echoes.Count == 1);
        service.Disconnect();
        // No second Connect follows. The service must come back by itself and deliver what was
        // said in between, once and in order.
        service.SendMessage(new Envelope { Echo = new Echo { Message = "while it was gone" } });
        Until(game, () => acknowledged == 2 && echoes.Count == 2);
        Assert.Equal(["before the connection", "while it was gone"], echoes);

        var calls = new List<string>();
        TCPConnection.Instance.Received +=
            envelope => { if (envelope.ActionPkt is { } call) calls.Add($"{call.FromUserId} {call.O["EventType"]} {call.O["RoomCode"]}"); };
        Until(game, () => TCPConnection.Instance.IsOnline);
        // The player challenges himself, so the call goes to the backend and returns to this same
        // game, where its sender, kind and room can be read.
        RequestData.BeginJoining(profile.User.Id, "ABCDE");
        Until(game, () => calls.Count > 0);
        Assert.Equal([$"{profile.User.Id} CHALLENGE_STATE ABCDE"], calls);
    }

    [Fact]
    public void News_of_whoever_runs_the_backend_reach_the_player_with_his_letters()
    {
        using var game = HeadlessHost.Start();
        var backend = InGame(game, LocalBackend.Start(new BackendSettings { ServerKey = "key", OwnerKey = "sixteen letters or more" }));
        using var end = new End(game, backend);
        LogIn(game, backend);
        Assert.NotNull(EventStateHandler.Instance);
        NetworkService.Instance.Connect();
        // The presence line must be up before the letter is written, because a push reaches those
        // who are connected.
        Until(game, () => TCPConnection.Instance.IsOnline);
        // Handed straight to the server without HTTP, with the owner's key as bearer. Then both
        // effects are awaited, the notice and the letter in the inbox.
        Assert.Equal(200, backend.Server.Answer("POST", Routes.AddBulkInboxMessages.Path, "", "Bearer sixteen letters or more",
            """{ "title": "CLUB NIGHT", "push": true }""").Status);
        Until(game, () => PushNotificationManager.Instance.Scheduled.Any(static notice => notice.Text == "CLUB NIGHT")
            && DataContainer.Instance.inboxData.inboxMessages.Inbox.Any(static letter => letter.Title == "CLUB NIGHT"));
    }

    [Fact]
    public void A_login_that_has_run_out_is_told_with_the_end_of_the_connection()
    {
        using var game = HeadlessHost.Start();
        // The backend's clock reads this variable at each call, so setting it later moves the
        // backend's time while the game's own clock stays as it is.
        var later = TimeSpan.Zero;
        var backend = InGame(game, LocalBackend.Start(new BackendSettings { ServerKey = "key", Clock = () => DateTimeOffset.UtcNow + later }));
        using var end = new End(game, backend);
        LogIn(game, backend);
        var isRestarting = false;
        AppService.Instance.RestartRequested += () => isRestarting = true;
        // A day later the token is old for the backend but still good for the game, which
        // therefore does not renew it first. The refusal has to come from the other side, and it
        // asks for a restart.
        later = TimeSpan.FromDays(1);
        NetworkService.Instance.Connect();
        Until(game, () => isRestarting);
    }

    /// <summary>
    /// The backend's clock is moved on ten minutes while the player is connected. Had only the
    /// moment of connecting been stored, the value would lie some 600 seconds before the end and
    /// miss the range. The 100 seconds above it leave room for the real time that passes while the
    /// backend closes.
    /// </summary>
    [Fact]
    public void Whoever_is_there_when_the_backend_ends_was_there_until_then()
    {
        using var game = HeadlessHost.Start();
        var later = TimeSpan.Zero;
        var settings = new BackendSettings { ServerKey = "key", DataFolder = ScratchFolder.New(), Clock = () => DateTimeOffset.UtcNow + later };
        var backend = InGame(game, LocalBackend.Start(settings));
        LogIn(game, backend);
        Assert.NotNull(EventStateHandler.Instance);
        NetworkService.Instance.Connect();
        Until(game, () => TCPConnection.Instance.IsOnline);
        later = TimeSpan.FromMinutes(10);
        var end = settings.Clock().ToUnixTimeSeconds();
        // The empty block ends the backend at once and waits for it.
        using (new End(game, backend)) { }

        // The same settings mean the same folder, so the time is read from what the first backend
        // wrote to its files.
        backend = InGame(game, LocalBackend.Start(settings));
        using var secondEnd = new End(game, backend);
        Assert.InRange(backend.Server.Do(ApiService.Session!.UserId, static call => call.Player.LastOnline ?? 0), end, end + 100);
    }

    [Fact]
    public void Whoever_waits_for_a_match_hears_that_the_backend_ends()
    {
        using var game = HeadlessHost.Start();
        var backend = InGame(game, LocalBackend.Start(new BackendSettings { ServerKey = "key" }));
        LogIn(game, backend);
        var (service, heard) = (NetworkService.Instance, new List<Envelope.MessageOneofCase>());
        // Listening begins before the connection, so that no message is missed and the last one
        // heard is truly the last.
        service.ReceivedMessage += envelope => heard.Add(envelope.MessageCase);
        service.Connect();
        backend.Server.Do(ApiService.Session!.UserId, static call => call.Player.CloudData.MaxTrophy = 400);
        var room = InGame(game, NetworkService.ApiService.GenerateInviteCodeAsync("ri", "Outdoor", "Outdoor_Mumbai", "eDayMode", 1, 0, null));
        // The room is named by what follows the last colon of the code; a code without a colon is
        // taken whole.
        service.SendMessage(new Envelope { CreateRoom = new CreateRoom { Code = room!.Code.Split(':')[^1] } });
        Until(game, () => heard.Contains(Envelope.MessageOneofCase.JoinedRoom));
        using (new End(game, backend)) { }
        // The farewell may come in after the backend has ended, so the game runs on until it is
        // the newest message. The list is not empty by then, since the joining was awaited.
        Until(game, () => heard[^1] == Envelope.MessageOneofCase.MatchTerminate);
    }

    /// <summary>Beyond its own machine nobody reads a game's lines, and no other server is taken for the one that it knows.</summary>
    [Fact]
    public void Others_reach_a_server_over_sealed_lines_and_know_it_again()
    {
        // A second loopback address: on the same machine, but treated as a server elsewhere, which
        // is why the address of the API begins with https.
        const string far = "127.0.0.2";
        var folder = ScratchFolder.New();
        using var game = HeadlessHost.Start();
        var settings = new BackendSettings { Address = far, ServerKey = "key", IsOpenToOthers = true, DataFolder = folder };
        var backend = InGame(game, LocalBackend.Start(settings));
        var servers = AppConfig.Servers;
        Go(backend, "key");
        var session = InGame(game, NetworkService.ApiService.AuthenticateDeviceAsync("a device", ""));
        Assert.NotNull(session);
        Assert.StartsWith("https", servers.Api);
        UserSession.Instance.UpdateCurrentUser(InGame(game, NetworkService.ApiService.GetProfileDetailsAsync(forceUpdate: true))!.User);
        NetworkService.Instance.Connect();
        Until(game, () => NetworkService.Instance.IsConnected && TCPConnection.Instance.IsOnline);

        // It starts anew on the same files: known. Then somebody else answers at its address.
        var seal = backend.Seal;
        // Ended and started on the same folder, the backend shows the same seal. With a new folder
        // it has another one, though the address and the server key are unchanged, and the game
        // refuses it.
        using (new End(game, backend)) { }
        backend = InGame(game, LocalBackend.Start(settings));
        Assert.Equal(seal, backend.Seal);
        using (new End(game, backend)) { }
        backend = InGame(game, LocalBackend.Start(settings with { DataFolder = ScratchFolder.New() }));
        using var end = new End(game, backend);
        Go(backend, "key");
        var why = "";
        Assert.Null(InGame(game, NetworkService.ApiService.AuthenticateDeviceAsync("a device", "", onError: error => why = error.Message)));
        Assert.Contains("NOT THE SERVER YOU KNOW", why);
        // Whoever has its key from its owner knows better.
        Go(backend, Seal.Join("key", backend.Seal));
        Assert.NotNull(InGame(game, NetworkService.ApiService.AuthenticateDeviceAsync("a device", "")));

        // The ports are read from the backend each time, since one that is started anew may listen
        // at others.
        void Go(LocalBackend there, string key)
        {
            servers.Name(new ServerPlace(far, there.HttpPort, there.RealtimePort, there.PresencePort), key);
        }
    }

    /// <summary>Some nets let no datagrams through: then a match goes over the web.</summary>
    [Fact]
    public void A_match_finds_its_way_where_no_datagrams_come_through()
    {
        using var game = HeadlessHost.Start();
        // Provided before the service connects, which asks the device for its socket.
        game.Provide<NetworkDevice>(new ClosedNet());
        var backend = InGame(game,
            LocalBackend.Start(new BackendSettings { Address = "127.0.0.2", ServerKey = "key", IsOpenToOthers = true, DataFolder = ScratchFolder.New() }));
        using var end = new End(game, backend);
        AppConfig.Servers.Name(new ServerPlace("127.0.0.2", backend.HttpPort, backend.RealtimePort, backend.PresencePort), "key");
        InGame(game, NetworkService.ApiService.AuthenticateDeviceAsync("a device", ""));

        var service = NetworkService.Instance;
        var (echoes, closed) = (new List<string>(), 0);
        service.ReceivedMessage += envelope => echoes.Add(envelope.Echo?.Message ?? "");
        service.Closed += () => closed++;
        service.Connect();
        service.SendMessage(new Envelope { Echo = new Echo { Message = "before the connection" } });
        Until(game, () => echoes.Count == 1);
        // The one closing is that of the first way, which fails before the web takes over.
        Assert.Equal(1, closed);
        service.Disconnect();
        // Waits until the line is really down, so that the long message has to outlast the break.
        Until(game, () => closed == 2);
        service.SendMessage(new Envelope { Echo = new Echo { Message = new string('x', 20000) } });
        Until(game, () => echoes.Count == 2);
        Assert.Equal(20000, echoes[1].Length);
        // Still two: after the break the service went over the web at once and did not run into
        // the wall again.
        Assert.Equal(2, closed);
    }

    private sealed class ClosedNet : NetworkDevice
    {
        /// <summary>
        /// The wall is tried first, and the web socket is what remains when it fails.
        /// </summary>
        public override ISocketAdapter NewSocket() => new SocketChoice(new Wall(), new WebSocketAdapter());
    }

    /// <summary>Nothing ever comes back from there.</summary>
    private sealed class Wall : ISocketAdapter
    {
        /// <summary>
        /// The interface asks for these events. They are never raised here, so nothing is stored
        /// for whoever subscribes.
        /// </summary>
        public event Action? OnConnected { add { } remove { } }
        public event Action<int>? OnDisconnected;
        public event Action<Exception>? ReceivedError { add { } remove { } }
        public event Action<Envelope>? OnData { add { } remove { } }
        public event Action<double>? OnLatency { add { } remove { } }
        public bool IsConnected => false;
        public bool IsConnecting { get; private set; }
        public bool IsInitiated => true;
        /// <summary>
        /// Only notes the attempt; the failure is told at the next tick, not from within this call.
        /// </summary>
        public void Connect(string host, int port, string token) => IsConnecting = true;
        public void Send(byte[] bytes) { }
        public void Close() => IsConnecting = false;
        public void Dispose() { }

        public void Tick()
        {
            if (!IsConnecting) return;
            // Cleared before the event is raised: one attempt gives one failure, and a listener
            // that connects again at once does not have its new attempt wiped out.
            IsConnecting = false;
            OnDisconnected?.Invoke(0);
        }
    }

    /// <summary>All in a house hear that somebody plays. Who sees his screen comes in, and later needs no code.</summary>
    [Fact]
    public void A_code_opens_a_game_in_the_same_house_once_for_all()
    {
        using var game = HeadlessHost.Start();
        var settings = new BackendSettings
        {
            Address = "127.0.0.2", ServerKey = "the key", IsOpenToOthers = true, DataFolder = ScratchFolder.New(), HouseName = "ANNA",
        };
        var host = InGame(game, LocalBackend.Start(settings));
        HouseFinder.Instance.Listen();
        // Whoever else plays on this machine calls too.
        Until(game, () => Own() != null);
        // Within one machine a call does not tell which of its addresses answers.
        var found = Own()! with { Address = settings.Address };
        // The call goes to all in the house, so the server's key must not be readable in it.
        Assert.DoesNotContain("the key", System.Text.Encoding.UTF8.GetString(found.House.ToCall()));

        var door = new HouseDoor(new Canvas("door"));
        Neighbour? open = null;
        door.Knock(found, way => open = way);
        // A fresh code in place of the host's: the door says so, stays shut and lets the player
        // type again.
        Type(HouseLock.NewCode());
        Until(game, () => game.Sees("WRONG CODE"));
        Assert.Null(open);
        // Typed in the form in which the host's screen shows it, so the door has to understand
        // that form too.
        Type(HouseLock.Shown(host.HouseCode));
        Until(game, () => open != null);
        AppConfig.Servers.Visit(open!);
        Assert.NotNull(InGame(game, NetworkService.ApiService.AuthenticateDeviceAsync("a device", "")));

        // He plays again another day, with another code; the player has a new version of the game.
        using (new End(game, host)) { }
        host = InGame(game, LocalBackend.Start(settings));
        using var end = new End(game, host);
        // A change of version clears caches, but the door must still know the house afterwards.
        GameConfig.CleanCacheCheck("1.5");
        open = null;
        // The port is taken from the new host, as the old call no longer holds. No code is typed
        // and nothing is awaited: for a known house the way is given before Knock returns.
        door.Knock(found with { House = found.House with { Http = host.HttpPort } }, way => open = way);
        AppConfig.Servers.Visit(open!);
        Assert.NotNull(InGame(game, NetworkService.ApiService.AuthenticateDeviceAsync("a device", "")));

        // Other games on the machine may be in the list too, so the own one is found by the
        // server's id. It is null until its call has been heard.
        Neighbour? Own() => Array.Find(HouseFinder.Instance.Games, each => each.House.Id == host.Server.Id);

        void Type(string code)
        {
            ((TextInput)game.See("house code")).Text = code;
            game.Press("give house code");
        }
    }

    /// <summary>
    /// Ports are given all three or not at all: one alone, or a word among them, makes the whole
    /// text invalid. Without ports HTTP is at 8080. An IPv6 address has colons of its own and must
    /// not be cut at them. What was read is written back just as it came.
    /// </summary>
    [Theory]
    [InlineData("cricket.example", "cricket.example", 8080)]
    [InlineData("10.0.0.7:9080,9010,9011", "10.0.0.7", 9080)]
    [InlineData("fe80::1", "fe80::1", 8080)]
    [InlineData("10.0.0.7:9080", null, 0)]
    [InlineData("10.0.0.7:9080,9010,none", null, 0)]
    public void AServerMayListenAtOtherPorts(string written, string? host, int http)
    {
        var place = ServerPlace.Read(written);
        Assert.Equal((host, http), (place?.Host, place?.Http ?? 0));
        if (host != null) Assert.Equal(written, place.ToString());
    }

    /// <summary>
    /// Points the game at the backend by hand, over plain HTTP on this machine. The key must be the
    /// one in the backend's settings, and the login must be done before the service connects.
    /// </summary>
    private static void LogIn(Game game, LocalBackend backend)
    {
        var servers = AppConfig.Servers;
        (servers.Api, servers.ServerKey, servers.UdpPort, servers.TcpPort) =
            ($"http://127.0.0.1:{backend.HttpPort}", "key", backend.RealtimePort, backend.PresencePort);
        InGame(game, NetworkService.ApiService.AuthenticateDeviceAsync("a device", ""));
    }

    /// <summary>
    /// The task's continuations come back through the game, so blocking on it without advancing
    /// frames would wait forever.
    /// </summary>
    private static T InGame<T>(Game game, Task<T> task)
    {
        Until(game, () => task.IsCompleted);
        return task.GetAwaiter().GetResult();
    }

    /// <summary>Whatever ends in the background comes back to the game, which must still run for it.</summary>
    private sealed class End(Game game, IAsyncDisposable backend) : IDisposable
    {
        public void Dispose()
        {
            var ending = backend.DisposeAsync().AsTask();
            Until(game, () => ending.IsCompleted);
        }
    }

    /// <summary>Runs the game at its natural speed, since the sockets know no other.</summary>
    private static void Until(Game game, Func<bool> condition)
    {
        // At most 3600 frames of 16 milliseconds, so it gives up after about a minute. The
        // condition is asked before the first frame and once more after the last, and must bear
        // being asked repeatedly.
        for (var frames = 0; frames < 60 * 60 && !condition(); frames++)
        {
            game.Advance();
            Thread.Sleep(16);
        }
        Assert.True(condition(), "It never happened.");
    }
}
