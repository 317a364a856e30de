using System.Net;
using System.Net.Sockets;
using LiteNetLib;

namespace Quorvale.Backend;

/// <summary>The UDP end of the match channel.</summary>
internal sealed class RealtimeServer : IDisposable
{
    /// <summary>A game that is silent for this long is gone.</summary>
    private const int SilenceMs = 5000;

    private sealed class Line(NetPeer peer) : RealtimeLine
    {
        public override void Send(byte[] message) => peer.Send(message, DeliveryMethod.ReliableOrdered);
        public override void Close(byte[]? lastWord) => peer.Disconnect(lastWord ?? []);
    }

    private readonly EventBasedNetListener listener = new();
    private readonly NetManager manager;
    private readonly Thread thread;
    private volatile bool stopped;

    public RealtimeServer(Server server, IPAddress address, int port, string key)
    {
        manager = new NetManager(listener) { DisconnectTimeout = SilenceMs, UpdateTime = 15, IPv6Enabled = false };
        listener.ConnectionRequestEvent += request => request.AcceptIfKey(key);
        listener.PeerConnectedEvent += peer => peer.Tag = new Line(peer);
        listener.PeerDisconnectedEvent += (peer, _) => { if (peer.Tag is Line line) server.Realtime.Closed(line); };
        listener.NetworkReceiveEvent += (peer, reader, _, _) => server.Realtime.Receive((Line)peer.Tag!, reader.GetRemainingBytes());
        if (!manager.Start(address, IPAddress.IPv6Any, port)) throw new SocketException((int)SocketError.AddressAlreadyInUse);
        thread = new Thread(() => Run(server)) { IsBackground = true, Name = "match channel" };
        thread.Start();
    }

    public int Port => manager.LocalPort;

    public void Dispose()
    {
        stopped = true;
        thread.Join();
        manager.Stop();
    }

    private void Run(Server server)
    {
        var next = 0L;
        while (!stopped)
        {
            try
            {
                manager.PollEvents();
                if (Environment.TickCount64 >= next)
                {
                    server.Realtime.Tick();
                    next = Environment.TickCount64 + 100;
                }
            }
            catch (Exception error)
            {
                Console.Error.WriteLine($"backend: match channel: {error}");
            }
            Thread.Sleep(2);
        }
    }
}
