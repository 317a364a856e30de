using System.Buffers.Binary;
using Api;
using Google.Protobuf;
using Quorvale.Backend;
using Quorvale.Engine;

namespace Quorvale.Tests.Network;

/// <summary>
/// A backend, any number of games and the network between them, all in one thread and on one clock that runs as fast as the
/// processor allows. Chance comes from the seed: what failed once fails again in the same way.
/// </summary>
public sealed class SimulatedNetwork : IDisposable
{
    public const string ServerKey = "testgame";

    /// <summary>Both sides give a silent connection up after this many seconds.</summary>
    private const double Silence = 5;

    /// <summary>The line to friends is watched more closely.</summary>
    private const double SilenceOfFriends = 1.7;

    private readonly PriorityQueue<Action, (double Due, long Order)> arrivals = new();
    private readonly List<Game> games = [];
    private readonly List<Link> links = [];
    private readonly List<FriendStream> friendLines = [];
    private readonly List<TaskCompletionSource<(byte[] Call, string From)>> ears = [];
    private readonly Chance chance;
    private readonly Func<Server> begin;
    private readonly Dictionary<Game, double> offlineUntil = [], wakesAt = [];
    private readonly Dictionary<Game, int> slowness = [];
    private long order, frame;
    private TimeSpan skipped;

    /// <param name="contentFolder">What games may fetch from the backend; nothing, as a rule.</param>
    /// <param name="teaches">New players begin with their coach.</param>
    /// <param name="dataFolder">Where the backend keeps its players; without one they end with it.</param>
    /// <param name="playersMeetFrom">The match from which on PLAY may find another player.</param>
    /// <param name="isForDevelopers">The backend believes in matches that took no time.</param>
    public SimulatedNetwork(int seed = 1, string? contentFolder = null, bool teaches = false, string? dataFolder = null, bool isForDevelopers = true,
        int? playersMeetFrom = null)
    {
        chance = new Chance(seed);
        begin = () => new Server(new BackendSettings
        {
            GivesAway = true, PlayersMeetFrom = playersMeetFrom ?? (teaches ? null : 1000000),
            ServerKey = ServerKey, OwnerKey = OwnerKey, Seed = seed, ContentFolder = contentFolder, DataFolder = dataFolder,
            TeachesNewPlayers = teaches, DeveloperTools = isForDevelopers,
            Clock = () => Began.AddSeconds(Now) + skipped,
        });
        Backend = begin();
    }

    private const string OwnerKey = "the key of whoever runs it";

    public Server Backend { get; private set; }

    /// <summary>Whoever runs the backend asks for something.</summary>
    /// <returns>200, if he gets it.</returns>
    public int Order<TRequest, TReply>(Route<TRequest, TReply> route, TRequest request) where TRequest : IMessage<TRequest>, new()
        where TReply : IMessage<TReply>, new() =>
        Backend.Answer(route.Method, route.Path, "", "Bearer " + OwnerKey, Json.Write(request)).Status;

    /// <summary>The backend ends in the middle of its work, and is there again at once. All lines are broken.</summary>
    public void RestartBackend()
    {
        foreach (var game in games) Cut(game);
        Backend.Dispose();
        Backend = begin();
    }

    public double Now { get; private set; }
    public static DateTimeOffset Began { get; } = new(2026, 1, 1, 12, 0, 0, TimeSpan.Zero);

    /// <summary>Seconds that a datagram needs.</summary>
    public double Delay { get; set; } = 0.03;

    /// <summary>Percent of the datagrams that get lost, arrive twice, or arrive after later ones.</summary>
    public float Lost { get; set; }
    public float Doubled { get; set; }
    public float Late { get; set; }

    /// <summary>Long frames make long tests short.</summary>
    public double FrameSeconds { get; set; } = Clock.FrameSeconds;

    /// <summary>Answers requests in the backend's place, or fails them. Where it gives nothing, the backend answers.</summary>
    public Func<HttpCall, HttpAnswer?>? Instead { get; set; }

    /// <summary>What the backend hears of a game in the place of what that one has said, and how many seconds later.</summary>
    public Func<Game, Envelope, IEnumerable<(Envelope What, double Late)>>? Altering { get; set; }

    /// <summary>The same for what a game hears.</summary>
    public Func<Game, Envelope, IEnumerable<(Envelope What, double Late)>>? AlteringBack { get; set; }

    /// <summary>Seconds that an answer is on its way for longer than others: they overtake each other.</summary>
    public Func<double>? Slowness { get; set; }

    /// <summary>Starts one more game in this network.</summary>
    /// <param name="dataFolder">That of a game that has ended: the same player comes back.</param>
    /// <summary>How large the windows of its games are.</summary>
    public (int Width, int Height) Window { get; set; } = (1920, 1080);

    public Game NewGame(int seed = 1, string? dataFolder = null)
    {
        var (width, height) = Window;
        var game = dataFolder == null ? HeadlessHost.Start(seed, width, height) : new Game(new HeadlessHost(width, height) { DataFolder = dataFolder }, seed);
        game.Provide<NetworkDevice>(new Device(this));
        AppConfig.Servers.ServerKey = ServerKey;
        games.Add(game);
        return game;
    }

    public void Advance(double seconds = 0)
    {
        for (var frames = Math.Max(1, (int)Math.Round(seconds / FrameSeconds)); frames > 0; frames--)
        {
            Now += FrameSeconds;
            frame++;
            // Answers must wait for their game's own frame.
            SynchronizationContext.SetSynchronizationContext(null);
            while (arrivals.TryPeek(out _, out var next) && next.Due <= Now) arrivals.Dequeue()();
            foreach (var link in links.ToArray()) link.Tick();
            Backend.Realtime.Tick();
            games.RemoveAll(static game => game.IsQuitting);
            foreach (var game in games)
            {
                if (wakesAt.TryGetValue(game, out var end) && Now < end) continue;
                if (wakesAt.Remove(game)) game.Pause(false);
                if (slowness.TryGetValue(game, out var times) && frame % times != 0) continue;
                game.Step(FrameSeconds);
            }
        }
    }

    /// <summary>The player puts his game away for so long. Its line stays.</summary>
    public void Minimise(Game game, double seconds)
    {
        if (wakesAt.TryAdd(game, Now + seconds)) game.Pause(true);
    }

    /// <summary>From now on this game's machine gets only every so many frames done.</summary>
    public void SlowDown(Game game, int times) => slowness[game] = times;

    /// <summary>A game that has ended by itself, or was killed.</summary>
    public void Drop(Game game)
    {
        Cut(game, double.MaxValue / 2);
        games.Remove(game);
        game.Dispose();
    }

    /// <summary>Somebody in the same house calls out that others may come in.</summary>
    public void Call(House house)
    {
        var all = ears.ToArray();
        ears.Clear();
        foreach (var ear in all) ear.SetResult((house.ToCall(), "10.0.0.7"));
        Advance();
    }

    /// <summary>Everybody sleeps, and the clocks go on.</summary>
    public void SkipTime(TimeSpan time)
    {
        skipped += time;
        foreach (var game in games) ((HeadlessHost)game.Host).SkipTime(time);
    }

    public bool AdvanceUntil(Func<bool> condition, double limit = 60)
    {
        for (var end = Now + limit; Now < end && !condition();) Advance();
        return condition();
    }

    /// <summary>Tears a game's connection apart. Neither side is told; what is on its way is lost.</summary>
    /// <param name="seconds">So long nothing leads from this game to anybody.</param>
    public void Cut(Game game, double seconds = 0)
    {
        offlineUntil[game] = Now + seconds;
        links.Where(link => link.Game == game && link.CutAt == null).ToList().ForEach(link => link.CutAt = Now);
        friendLines.Where(line => line.Game == game).ToList().ForEach(static line => line.Cut());
    }

    public bool IsOffline(Game game) => offlineUntil.TryGetValue(game, out var end) && Now < end;

    public void Dispose()
    {
        foreach (var game in games) game.Dispose();
        Backend.Dispose();
    }

    private void Carry(Action arrive)
    {
        if (chance.Percent(Lost)) return;
        At(Now + Delay + (chance.Percent(Late) ? chance.Float(0, 0.3f) : 0), arrive);
        if (chance.Percent(Doubled)) At(Now + Delay + chance.Float(0, 0.3f), arrive);
    }

    private void Pass(Func<Game, Envelope, IEnumerable<(Envelope What, double Late)>>? altering, Game game, byte[] message, Action<byte[]> hear)
    {
        if (altering == null) hear(message);
        else foreach (var (what, late) in altering(game, Envelope.Parser.ParseFrom(message)))
        {
            var said = what.ToByteArray();
            if (late == 0) hear(said);
            else At(Now + late, () => hear(said));
        }
    }

    private void At(double due, Action action) => arrivals.Enqueue(action, (due, order++));

    private sealed class Device(SimulatedNetwork network) : NetworkDevice
    {
        private readonly Game game = Game.Current;

        public override IHttpAdapter Http { get; } = new HttpLine(network, Game.Current);

        public override Task<(byte[] Call, string From)> HearCall()
        {
            var ear = new TaskCompletionSource<(byte[], string)>();
            network.ears.Add(ear);
            return ear.Task;
        }

        public override ISocketAdapter NewSocket() => new Socket(network, game);
        public override Task<Stream> OpenPresence(string host, int port) =>
            network.IsOffline(game) ? Task.FromException<Stream>(new IOException("There is no line."))
            : Task.FromResult<Stream>(new FriendStream(network, game));
    }

    private sealed class HttpLine(SimulatedNetwork network, Game game) : IHttpAdapter
    {
        public Task<HttpAnswer> SendAsync(HttpCall call)
        {
            var answer = new TaskCompletionSource<HttpAnswer>();
            var (path, query) = call.Address.Split('?', 2) is [var before, var after] ? (before, after) : (call.Address, "");
            network.At(network.Now + network.Delay, () =>
            {
                try
                {
                    if (network.IsOffline(game)) throw new HttpRequestException("There is no line.");
                    if (network.Instead?.Invoke(call) is { } other)
                    {
                        network.At(network.Now + network.Delay, () => answer.SetResult(other));
                        return;
                    }
                }
                catch (HttpRequestException error)
                {
                    answer.SetException(error);
                    return;
                }
                catch (TimeoutException)
                {
                    network.At(network.Now + call.TimeoutSec, () => answer.SetException(new TaskCanceledException()));
                    return;
                }
                var (status, text) = network.Backend.Answer(call.Method, path, query, call.Authorization, call.Body ?? "", call.Number);
                network.At(network.Now + network.Delay + (network.Slowness?.Invoke() ?? 0), () =>
                {
                    // What was done stays done, and nobody hears of it.
                    if (network.IsOffline(game)) answer.SetException(new HttpRequestException("There is no line."));
                    else answer.SetResult(new HttpAnswer(status, text));
                });
            });
            return answer.Task;
        }

        public Task<Stream> OpenAsync(string address)
        {
            var answer = new TaskCompletionSource<Stream>();
            network.At(network.Now + 2 * network.Delay, () =>
            {
                var file = network.Instead?.Invoke(new HttpCall("GET", address, "", null, 20)) is null ? network.Backend.Content.Open(address) : null;
                if (file == null) answer.SetException(new HttpRequestException($"{address} is not there."));
                else answer.SetResult(new SlowStream(network, file));
            });
            return answer.Task;
        }
    }

    /// <summary>A file that comes in pieces.</summary>
    private sealed class SlowStream(SimulatedNetwork network, byte[] file) : MemoryStream(file)
    {
        private const int MostBytes = 256 * 1024;

        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken token = default)
        {
            var read = new TaskCompletionSource<int>();
            network.At(network.Now + network.Delay, () => read.SetResult(Read(buffer.Span[..Math.Min(buffer.Length, MostBytes)])));
            return new(read.Task);
        }
    }

    /// <summary>Makes an ordered stream of whole messages out of datagrams, as the real transport does.</summary>
    private sealed class Link(SimulatedNetwork network, Game game)
    {
        public Game Game => game;
        public double? CutAt { get; set; }
        public bool IsOver { get; private set; }
        public End Near { get; } = new();
        public End Far { get; } = new();
        public Action? Closed { get; set; }

        public void Send(End from, byte[] message)
        {
            from.Unconfirmed.Add(from.NextOut, (message, network.Now));
            Pass(from, from.NextOut++, message);
        }

        public void Tick()
        {
            if (network.Now > CutAt + Silence) { Close(); return; }
            foreach (var end in new[] { Near, Far })
                foreach (var (number, (message, at)) in end.Unconfirmed.ToArray())
                {
                    if (network.Now - at < 0.2) continue;
                    end.Unconfirmed[number] = (message, network.Now);
                    Pass(end, number, message);
                }
        }

        public void Close()
        {
            if (IsOver) return;
            IsOver = true;
            network.links.Remove(this);
            Closed?.Invoke();
        }

        private void Pass(End from, int number, byte[] message)
        {
            var to = from == Near ? Far : Near;
            Carry(() =>
            {
                to.Take(number, message);
                Carry(() => from.Unconfirmed.Remove(number));
            });
        }

        private void Carry(Action arrive)
        {
            if (CutAt == null && !IsOver) network.Carry(() => { if (CutAt == null && !IsOver) arrive(); });
        }
    }

    private sealed class End
    {
        private readonly Dictionary<int, byte[]> early = [];
        private int nextIn;

        public int NextOut { get; set; }
        public SortedDictionary<int, (byte[] Message, double At)> Unconfirmed { get; } = [];
        public Action<byte[]>? Received { get; set; }

        public void Take(int number, byte[] message)
        {
            if (number >= nextIn) early.TryAdd(number, message);
            while (early.Remove(nextIn, out var next))
            {
                nextIn++;
                Received?.Invoke(next);
            }
        }
    }

    private sealed class Line(SimulatedNetwork network, Link link) : RealtimeLine
    {
        public override int RoundTrip => (int)(2000 * network.Delay);
        public override void Send(byte[] message) => link.Send(link.Far, message);
        public override void Close(byte[]? lastWord)
        {
            if (lastWord != null) link.Near.Received?.Invoke(lastWord);
            link.Close();
        }
    }

    private sealed class Socket(SimulatedNetwork network, Game game) : ISocketAdapter
    {
        private readonly Queue<Action> news = new();
        private Link? link;

        public event Action? OnConnected;
        public event Action<int>? OnDisconnected;
        public event Action<Exception>? ReceivedError { add { } remove { } }
        public event Action<Envelope>? OnData;
        public event Action<double>? OnLatency { add { } remove { } }

        public bool IsConnected { get; private set; }
        public bool IsConnecting { get; private set; }
        public bool IsInitiated { get; private set; }

        public void Connect(string host, int port, string token)
        {
            IsConnecting = IsInitiated = true;
            if (network.IsOffline(game))
            {
                network.At(network.Now + Silence, () => news.Enqueue(() => IsConnecting = false));
                return;
            }
            var opened = new Link(network, game);
            var line = new Line(network, opened);
            opened.Near.Received = message =>
                network.Pass(network.AlteringBack, game, message, each => news.Enqueue(() => OnData?.Invoke(Envelope.Parser.ParseFrom(each))));
            opened.Far.Received = message => network.Pass(network.Altering, game, message, each => network.Backend.Realtime.Receive(line, each));
            opened.Closed = () =>
            {
                network.Backend.Realtime.Closed(line);
                news.Enqueue(() =>
                {
                    if (link != opened) return;
                    IsConnected = IsConnecting = false;
                    OnDisconnected?.Invoke(0);
                });
            };
            link = opened;
            network.At(network.Now + 2 * network.Delay, () =>
            {
                network.links.Add(opened);
                news.Enqueue(() =>
                {
                    (IsConnected, IsConnecting) = (true, false);
                    Send(new Envelope { AuthenticateSession = new AuthenticateSession { Token = token } }.ToByteArray());
                    OnConnected?.Invoke();
                });
            });
        }

        public void Send(byte[] bytes) => link?.Send(link.Near, bytes);

        public void Tick()
        {
            while (news.TryDequeue(out var next)) next();
        }

        public void Close()
        {
            IsConnected = IsConnecting = false;
            link?.Close();
        }

        public void Dispose() => Close();
    }

    /// <summary>The line to friends. Bytes on it are never lost, only under way, until it is cut.</summary>
    private sealed class FriendStream : Stream
    {
        private readonly SimulatedNetwork network;
        private readonly FarEnd far;
        private readonly Queue<byte> arrived = new();
        private (Memory<byte> Buffer, TaskCompletionSource<int> Done)? reader;
        private bool isClosed, isCut;

        public FriendStream(SimulatedNetwork network, Game game)
        {
            (this.network, Game) = (network, game);
            far = new FarEnd(this);
            network.friendLines.Add(this);
            network.At(network.Now + network.Delay, () => network.Backend.Presence.Opened(far));
        }

        public Game Game { get; }

        /// <summary>What is said from now on is lost. Both ends notice it after a while.</summary>
        public void Cut()
        {
            isCut = true;
            network.friendLines.Remove(this);
            network.At(network.Now + SilenceOfFriends, () =>
            {
                network.Backend.Presence.Closed(far);
                Dispose();
            });
        }

        public override bool CanRead => true;
        public override bool CanWrite => true;
        public override bool CanSeek => false;
        public override long Length => throw new NotSupportedException();
        public override long Position { get => throw new NotSupportedException(); set => throw new NotSupportedException(); }

        /// <summary>The game writes whole frames: four bytes of length, then the message.</summary>
        public override void Write(ReadOnlySpan<byte> frame)
        {
            var message = frame[4..].ToArray();
            if (!isCut) network.At(network.Now + network.Delay, () => network.Backend.Presence.Receive(far, message));
        }

        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken token = default)
        {
            if (isClosed || buffer.Length == 0) return new(0);
            var waiting = new TaskCompletionSource<int>();
            reader = (buffer, waiting);
            Hand();
            return new(waiting.Task);
        }

        public override int Read(byte[] buffer, int offset, int count) => throw new NotSupportedException();
        public override void Write(byte[] buffer, int offset, int count) => Write(buffer.AsSpan(offset, count));
        public override void Flush() { }
        public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();
        public override void SetLength(long value) => throw new NotSupportedException();

        protected override void Dispose(bool disposing)
        {
            if (isClosed) return;
            isClosed = true;
            network.friendLines.Remove(this);
            if (!isCut) network.At(network.Now + network.Delay, () => network.Backend.Presence.Closed(far));
            reader?.Done.TrySetResult(0);
        }

        private void Take(byte[] message) => network.At(network.Now + network.Delay, () =>
        {
            if (isCut) return;
            Span<byte> length = stackalloc byte[4];
            BinaryPrimitives.WriteInt32BigEndian(length, message.Length);
            foreach (var one in length) arrived.Enqueue(one);
            foreach (var one in message) arrived.Enqueue(one);
            Hand();
        });

        private void Hand()
        {
            if (reader is not var (buffer, done) || arrived.Count == 0) return;
            reader = null;
            var count = Math.Min(buffer.Length, arrived.Count);
            for (var i = 0; i < count; i++) buffer.Span[i] = arrived.Dequeue();
            done.TrySetResult(count);
        }

        private sealed class FarEnd(FriendStream near) : PresenceLine
        {
            public override void Send(byte[] message) => near.Take(message);
            public override void Close() => near.Dispose();
        }
    }
}
