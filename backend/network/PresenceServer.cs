using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace Quorvale.Backend;

/// <summary>The TCP end of the presence channel: each message goes behind its length in four bytes.</summary>
internal sealed class PresenceServer : IDisposable
{
    private const int LongestMessage = 64 * 1024;

    /// <summary>Games call every few seconds; who is silent for this long is gone.</summary>
    private static readonly TimeSpan Silence = TimeSpan.FromSeconds(60);

    private sealed class Line(Socket socket) : PresenceLine
    {
        public override void Send(byte[] message)
        {
            var frame = new byte[4 + message.Length];
            BinaryPrimitives.WriteInt32BigEndian(frame, message.Length);
            message.CopyTo(frame, 4);
            try
            {
                lock (socket) socket.Send(frame);
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException)
            {
                Close();
            }
        }

        public override void Close() => socket.Dispose();
    }

    private readonly Server server;
    private readonly TcpListener listener;

    public PresenceServer(Server server, IPAddress address, int port)
    {
        this.server = server;
        listener = new TcpListener(address, port);
        listener.Start();
        _ = Accept();
    }

    public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;

    public void Dispose() => listener.Dispose();

    private async Task Accept()
    {
        try
        {
            while (true) _ = Serve(await listener.AcceptSocketAsync());
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The listener was closed.
        }
    }

    private async Task Serve(Socket socket)
    {
        socket.NoDelay = true;
        socket.SendTimeout = 2000;
        var line = new Line(socket);
        try
        {
            server.Presence.Opened(line);
            using var stream = new NetworkStream(socket);
            var length = new byte[4];
            while (true)
            {
                using var patience = new CancellationTokenSource(Silence);
                await stream.ReadExactlyAsync(length, patience.Token);
                var size = BinaryPrimitives.ReadInt32BigEndian(length);
                if (size is < 0 or > LongestMessage) break;
                var message = new byte[size];
                await stream.ReadExactlyAsync(message, patience.Token);
                server.Presence.Receive(line, message);
            }
        }
        catch (Exception error) when (error is IOException or SocketException or ObjectDisposedException or OperationCanceledException or ArgumentException)
        {
            // The game went away.
        }
        finally
        {
            server.Presence.Closed(line);
            line.Close();
        }
    }
}
