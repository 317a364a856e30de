/*
 * Takes in game connections over datagrams, passes their messages to server.Realtime and drives
 * its clock. A background thread in Run polls the library, and the listener's events are raised
 * within that poll, so the handlers, the ticks and the list of strangers share one thread and need
 * no lock here. A peer that passes the doorkeeper and the key gets a Line as its Tag, and stays a
 * stranger until its line has a Player or its time runs out. Dispose ends that thread before it
 * says goodbye and stops the library.
 */
using System.Net;
using System.Net.Sockets;
using Api;
using LiteNetLib;

namespace Quorvale.Backend;

/// <summary>The UDP end of the match channel.</summary>
internal sealed class RealtimeServer : IDisposable
{
    /// <summary>A game that is silent for this long is gone.</summary>
    private const int SilenceMs = 5000;

    /// <summary>The last words reach everybody in this time, also where one gets lost on the way.</summary>
    private const int FarewellMs = 250;

    /// <summary>Whoever has not said by then who he is has no business here.</summary>
    internal const int IntroductionMs = 10000;

    /// <summary>Bytes of one message, of a second, and at once.</summary>
    internal const int LongestMessage = 64 * 1024;
    private const int Talk = 64 * 1024, LongestTalk = 1024 * 1024;

    private readonly Server server;
    private readonly EventBasedNetListener listener = new();
    private readonly List<Line> strangers = [];
    private readonly NetManager manager;
    private readonly Thread thread;
    /// <summary>
    /// Dispose sets it on one thread and Run reads it on another; volatile makes the loop see the
    /// change.
    /// </summary>
    private volatile bool stopped;

    /// <summary>
    /// WebLine takes its allowance from here too, so a line has the same limits over either
    /// channel.
    /// </summary>
    internal static Allowance NewTalk() => new(Talk, LongestTalk);

    private sealed class Line(NetPeer peer) : RealtimeLine
    {
        private readonly long since = Environment.TickCount64;

        public bool IsOverdue => Environment.TickCount64 - since > IntroductionMs;
        public Allowance Talk { get; } = NewTalk();

        public override void Send(byte[] message) => peer.Send(message, DeliveryMethod.ReliableOrdered);
        public override int RoundTrip => peer.RoundTripTime;
        public override void Close(byte[]? lastWord) => peer.Disconnect(lastWord ?? []);
    }

    public RealtimeServer(Server server, IPAddress address, int port)
    {
        this.server = server;
        var (door, key) = (new Doorkeeper(server.Settings.IsOpenToOthers), Seal.KnockWith(server.Settings.ServerKey));
        manager = new NetManager(listener) { DisconnectTimeout = SilenceMs, UpdateTime = 15, IPv6Enabled = false };
        listener.ConnectionRequestEvent += request =>
        {
            // The place is taken before the key is looked at. A wrong key makes AcceptIfKey reject
            // and return null, and as no disconnect event follows for such a guest, the place is
            // given back here.
            if (!door.Enter(request.RemoteEndPoint.Address)) request.Reject();
            else if (request.AcceptIfKey(key) == null) door.Leave(request.RemoteEndPoint.Address);
        };
        listener.PeerConnectedEvent += peer =>
        {
            var line = new Line(peer);
            peer.Tag = line;
            strangers.Add(line);
        };
        listener.PeerDisconnectedEvent += (peer, _) =>
        {
            door.Leave(peer.Address);
            if (peer.Tag is Line line) Try(() => server.Realtime.Closed(line));
        };
        listener.NetworkReceiveEvent += (peer, reader, _, _) =>
        {
            if (peer.Tag is not Line line) return;
            // The size is checked before the bytes are copied out: 65536 bytes may pass, 65537 end
            // the connection.
            if (reader.AvailableBytes > LongestMessage || !door.MaySay(peer.Address, line.Talk, reader.AvailableBytes)) peer.Disconnect();
            else Try(() => server.Realtime.Receive(line, reader.GetRemainingBytes()));
        };
        // Start reports a port it cannot bind by returning false; the exception keeps the
        // constructor from yielding a server that hears nothing.
        if (!manager.Start(address, IPAddress.IPv6Any, port)) throw new SocketException((int)SocketError.AddressAlreadyInUse);
        thread = new Thread(Run) { IsBackground = true, Name = "match channel" };
        thread.Start();
    }

    public int Port => manager.LocalPort;

    public void Dispose()
    {
        // The thread must be gone before CallItADay runs, so that no poll or tick comes in
        // between. The library still runs during the sleep and can send the last words; only then
        // is it stopped.
        stopped = true;
        thread.Join();
        Try(() =>
        {
            if (server.Realtime.CallItADay()) Thread.Sleep(FarewellMs);
        });
        manager.Stop();
    }

    private void Run()
    {
        var next = 0L;
        while (!stopped)
        {
            Try(manager.PollEvents);
            if (Environment.TickCount64 >= next)
            {
                Try(server.Realtime.Tick);
                foreach (var line in strangers.Where(static line => line.Player == "" && line.IsOverdue)) line.Close(null);
                strangers.RemoveAll(static line => line.Player != "" || line.IsOverdue);
                // Counted from the end of the work, so slow ticks do not pile up: one that starts
                // at 1000 and takes 30 ms is followed at 1130 or a little later.
                next = Environment.TickCount64 + 100;
            }
            Thread.Sleep(2);
        }
    }

    /// <summary>What goes wrong with one message must not cost the others.</summary>
    private static void Try(Action work)
    {
        try { work(); }
        catch (Exception error) { Console.Error.WriteLine($"backend: match channel: {error}"); }
    }
}
