/*
 * Carries envelopes over LiteNetLib. Connect starts the name lookup, Open makes a new NetManager
 * once the address is there, and Begin and End follow the library's events. Those events are
 * raised while Tick polls, so without regular Tick calls nothing arrives and no looked-up address
 * is used.
 */
using System.Net;
using System.Net.Sockets;
using Api;
using Google.Protobuf;
using LiteNetLib;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The real connection: reliable, ordered datagrams.</summary>
public sealed class UdpSocketAdapter : ISocketAdapter
{
    private readonly EventBasedNetListener listener = new();
    private NetManager? client;
    private NetPeer? peer;
    private Task<IPAddress[]>? lookUp;
    private string token = "";
    /// <summary>
    /// Kept with the token because the lookup may end long after Connect has returned.
    /// </summary>
    private int port;

    public UdpSocketAdapter()
    {
        listener.PeerConnectedEvent += Begin;
        listener.PeerDisconnectedEvent += (_, why) => End(why);
        listener.NetworkErrorEvent += (_, error) => ReceivedError?.Invoke(new IOException(error.ToString()));
        listener.NetworkReceiveEvent += (_, reader, _, _) => Read(reader);
        listener.NetworkLatencyUpdateEvent += (_, milliseconds) => OnLatency?.Invoke(milliseconds);
    }

    public event Action? OnConnected;
    public event Action<int>? OnDisconnected;
    public event Action<Exception>? ReceivedError;
    public event Action<Envelope>? OnData;
    public event Action<double>? OnLatency;

    public bool IsConnected { get; private set; }
    public bool IsConnecting { get; private set; }
    public bool IsInitiated { get; private set; }

    public void Connect(string host, int port, string token)
    {
        (this.port, this.token, IsConnecting, IsInitiated) = (port, token, true, true);
        // A slow name server must not hold up the frame.
        lookUp = IPAddress.TryParse(host, out var address) ? Task.FromResult(new[] { address }) : Dns.GetHostAddressesAsync(host);
        // A numeric address is complete at once and is opened within this call; a name waits for a
        // later Tick.
        if (lookUp.IsCompleted) Open();
    }

    /// <summary>
    /// Before the first connection there is no peer, and the bytes are dropped without a sign.
    /// </summary>
    public void Send(byte[] bytes) => peer?.Send(bytes, DeliveryMethod.ReliableOrdered);

    public void Tick()
    {
        if (lookUp is { IsCompleted: true }) Open();
        client?.PollEvents();
    }

    public void Close()
    {
        IsConnected = IsConnecting = false;
        // Forgetting the lookup keeps an answer that comes after Close from opening a connection
        // in Tick.
        lookUp = null;
        peer?.Disconnect();
    }

    public void Dispose()
    {
        Close();
        client?.Stop();
    }

    private void Open()
    {
        // Needs a completed lookup. The field is cleared first, so that the next Tick does not
        // open a second time.
        var found = lookUp!;
        lookUp = null;
        client?.Stop();
        client = new NetManager(listener)
        {
            UpdateTime = 15,
            PingInterval = AppConfig.PingDefaultSec * 1000,
            DisconnectTimeout = AppConfig.DefaultSocketTimeoutSec * 1000,
            ReconnectDelay = AppConfig.ReconnectDelayMSec,
            IPv6Enabled = Socket.OSSupportsIPv6,
        };
        // The order of the tests counts: Result would throw for a failed lookup, and index 0 needs
        // at least one address. If a test fails, IsConnecting falls and no event is raised here.
        if (found.IsCompletedSuccessfully && found.Result.Length > 0 && client.Start())
            client.Connect(new IPEndPoint(found.Result[0], port), Seal.KnockWith(AppConfig.Servers.ServerKey));
        else
            IsConnecting = false;
    }

    private void Begin(NetPeer server)
    {
        (peer, IsConnected, IsConnecting) = (server, true, false);
        // The peer must be set before this, or Send would drop the token. Delivery is ordered, so
        // the token precedes whatever the handlers of OnConnected send.
        Send(new Envelope { AuthenticateSession = new AuthenticateSession { Token = token } }.ToByteArray());
        OnConnected?.Invoke();
    }

    private void End(DisconnectInfo why)
    {
        // The other side can attach a message to its goodbye; it is delivered as OnData before
        // OnDisconnected.
        if (why.AdditionalData is { AvailableBytes: > 0 } lastWord) Read(lastWord);
        IsConnected = IsConnecting = false;
        OnDisconnected?.Invoke((int)why.SocketErrorCode);
    }

    private void Read(NetPacketReader reader)
    {
        Envelope envelope;
        try { envelope = Envelope.Parser.ParseFrom(reader.GetRemainingBytesSpan()); }
        catch (InvalidProtocolBufferException error)
        {
            // One unreadable packet is logged and skipped, and the connection goes on.
            Log.Warn($"A message of the match server cannot be read: {error.Message}");
            return;
        }
        OnData?.Invoke(envelope);
    }
}
