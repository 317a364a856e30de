using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Threading.Channels;
using Api;

namespace Quorvale.Backend;

/// <summary>The TCP end of the presence channel: each message goes behind its length in four bytes.</summary>
internal sealed class PresenceServer : IAsyncDisposable
{
    private const int LongestMessage = 64 * 1024;

    /// <summary>Games call every few seconds; who is silent for this long is gone.</summary>
    private static readonly TimeSpan Silence = TimeSpan.FromSeconds(60);

    /// <summary>Whoever has not said by then who he is has no business here.</summary>
    private static readonly TimeSpan Introduction = TimeSpan.FromSeconds(10);

    /// <summary>The longest that anybody waits for those who are seen off.</summary>
    private static readonly TimeSpan Farewell = TimeSpan.FromSeconds(2);

    /// <summary>Bytes a second, and at once.</summary>
    private const double Talk = 32 * 1024, LongestTalk = 512 * 1024;

    /// <summary>Messages leave in the background: a game that does not read makes nobody wait, and is given up.</summary>
    private sealed class Line(Stream stream) : PresenceLine
    {
        private const int MostWaiting = 200;

        private readonly Channel<byte[]> waiting = Channel.CreateBounded<byte[]>(MostWaiting);

        public override void Send(byte[] message)
        {
            if (!waiting.Writer.TryWrite(message)) Close();
        }

        public override void Close() => stream.Dispose();

        public async Task Deliver()
        {
            try
            {
                await foreach (var message in waiting.Reader.ReadAllAsync())
                {
                    var frame = new byte[4 + message.Length];
                    BinaryPrimitives.WriteInt32BigEndian(frame, message.Length);
                    message.CopyTo(frame, 4);
                    await stream.WriteAsync(frame);
                }
            }
            catch (Exception error) when (error is IOException or SocketException or ObjectDisposedException or InvalidOperationException)
            {
                Close();
            }
        }

        public void End() => waiting.Writer.TryComplete();
    }

    private readonly Server server;
    private readonly TcpListener listener;
    private readonly Doorkeeper door;
    private readonly SealedLines? seals;
    private readonly CancellationTokenSource ended = new();
    private readonly ConcurrentDictionary<Task, bool> served = [];

    public PresenceServer(Server server, IPAddress address, int port, SealedLines? seals)
    {
        (this.server, this.seals) = (server, seals);
        door = new Doorkeeper(server.Settings.IsOpenToOthers);
        listener = new TcpListener(address, port);
        listener.Start();
        _ = Accept();
    }

    public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;

    /// <summary>Whoever is still there is seen off first: when he was last here is written down.</summary>
    public async ValueTask DisposeAsync()
    {
        listener.Dispose();
        await ended.CancelAsync();
        await Task.WhenAny(Task.WhenAll(served.Keys), Task.Delay(Farewell));
    }

    private async Task Accept()
    {
        try
        {
            while (true)
            {
                var guest = Serve(await listener.AcceptSocketAsync());
                served[guest] = true;
                _ = guest.ContinueWith(gone => served.TryRemove(gone, out _), TaskScheduler.Default);
            }
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The listener was closed.
        }
    }

    private async Task Serve(Socket socket)
    {
        var from = (socket.RemoteEndPoint as IPEndPoint)?.Address ?? IPAddress.None;
        if (!door.Enter(from))
        {
            socket.Dispose();
            return;
        }
        socket.NoDelay = true;
        Heartbeat.Watch(socket);
        Stream stream = new NetworkStream(socket, ownsSocket: true);
        try
        {
            if (seals != null) stream = await seals.Cover(stream, socket.LocalEndPoint);
        }
        catch (Exception error) when (error is IOException or SocketException or ObjectDisposedException or OperationCanceledException
            or System.Security.Authentication.AuthenticationException)
        {
            stream.Dispose();
            door.Leave(from);
            return;
        }
        var line = new Line(stream);
        var delivery = line.Deliver();
        // An empty message says nothing, but the line must carry it.
        await using var beat = new Timer(_ => line.Send([]), null, TimeSpan.FromSeconds(Heartbeat.Seconds), TimeSpan.FromSeconds(Heartbeat.Seconds));
        try
        {
            server.Presence.Opened(line);
            var length = new byte[4];
            var talk = new Allowance(Talk, LongestTalk);
            while (true)
            {
                using var patience = CancellationTokenSource.CreateLinkedTokenSource(ended.Token);
                patience.CancelAfter(line.Player == "" ? Introduction : Silence);
                await stream.ReadExactlyAsync(length, patience.Token);
                var size = BinaryPrimitives.ReadInt32BigEndian(length);
                if (size is < 0 or > LongestMessage || !door.MaySay(from, talk, size)) break;
                var message = new byte[size];
                await stream.ReadExactlyAsync(message, patience.Token);
                server.Presence.Receive(line, message);
            }
        }
        catch (Exception error) when (error is IOException or SocketException or ObjectDisposedException or OperationCanceledException or ArgumentException)
        {
            // The game went away.
        }
        catch (Exception error)
        {
            Console.Error.WriteLine($"backend: presence: {error}");
        }
        finally
        {
            server.Presence.Closed(line);
            line.End();
            line.Close();
            door.Leave(from);
            await delivery;
        }
    }
}
