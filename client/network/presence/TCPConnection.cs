using System.Buffers.Binary;
using System.Globalization;
using System.Net.Sockets;
using Api;
using Google.Protobuf;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The line to the player's friends: it tells them that the player is here, and brings what they call. It opens itself while
/// matches can be reached, and again after it broke. What is said while it is closed is lost.
/// </summary>
public sealed class TCPConnection : GameSystem, IDisposable
{
    private const int LongestMessage = 64 * 1024;
    private const double RetrySeconds = 1;

    private readonly Clock clock = Game.Current.Clock;
    private Stream? stream;
    private bool isOpening, isPaused;
    private double nextTry, nextPing = double.PositiveInfinity;

    /// <summary>Hears of friends who come and go, and what they send.</summary>
    public event Action<TcpEnvelope>? Received;

    /// <summary>The backend has a newer record of the player, of this revision.</summary>
    public event Action<int>? TeamChanged;

    /// <summary>From now on nobody knows what friends do.</summary>
    public event Action? Closed;

    public static TCPConnection Instance => Game.Service<TCPConnection>();

    public bool isConnected => stream != null;

    /// <summary>The backend knows who is at this end.</summary>
    public bool IsOnline => nextPing < double.PositiveInfinity;

    public void ConnectToServer()
    {
        if (isConnected || isOpening || isPaused) return;
        nextTry = clock.RealNow + RetrySeconds;
        isOpening = true;
        _ = Listen();
    }

    public void TrySendNextPacket(TcpRequest request)
    {
        if (stream == null) return;
        var size = request.CalculateSize();
        var frame = new byte[4 + size];
        BinaryPrimitives.WriteInt32BigEndian(frame, size);
        request.WriteTo(frame.AsSpan(4));
        try { stream.Write(frame); }
        catch (Exception error) when (IsLoss(error)) { OnCloseConnection(); }
    }

    public void OnCloseConnection()
    {
        if (stream == null) return;
        nextPing = double.PositiveInfinity;
        stream.Dispose();
        stream = null;
        Closed?.Invoke();
    }

    public override void Poll()
    {
        if (!isConnected && clock.RealNow >= nextTry && NetworkService.Instance.IsConnected) ConnectToServer();
        if (clock.RealNow < nextPing) return;
        nextPing = clock.RealNow + Heartbeat.Seconds;
        RequestData.PingRequest();
    }

    public override void Pause(bool paused)
    {
        isPaused = paused;
        if (paused) OnCloseConnection();
    }

    public void Dispose() => OnCloseConnection();

    private async Task Listen()
    {
        Stream? mine = null;
        try
        {
            mine = await Game.Service<NetworkDevice>().OpenPresence(AppConfig.Servers.TcpIp, AppConfig.Servers.TcpPort);
            stream = mine;
            isOpening = false;
            while (stream == mine) Handle(await ReadProto(mine));
        }
        catch (Exception error) when (IsLoss(error) || error is InvalidProtocolBufferException or OperationCanceledException)
        {
            Log.Info($"The line to friends is closed: {error.Message}");
        }
        catch (Exception error) { Log.Error("The line to friends", error); }
        finally
        {
            isOpening = false;
            if (stream == mine) OnCloseConnection();
        }
    }

    private static async Task<TcpEnvelope> ReadProto(Stream from)
    {
        var length = new byte[4];
        await from.ReadExactlyAsync(length);
        var size = BinaryPrimitives.ReadUInt32BigEndian(length);
        if (size > LongestMessage) throw new IOException($"A message of {size} bytes is too long.");
        var message = new byte[size];
        await from.ReadExactlyAsync(message);
        return TcpEnvelope.Parser.ParseFrom(message);
    }

    private void Handle(TcpEnvelope envelope)
    {
        if (envelope.ResponsePkt is { MessageType.Length: > 0 } response)
        {
            if (response.Action == NetworkAction.Connected) RequestData.AuthenticateUser();
            else if (response.Action == NetworkAction.Auth)
            {
                // The first one goes out at once.
                nextPing = clock.RealNow;
                RequestData.SetOnline();
            }
        }
        else if (envelope.ActionPkt is { Action: Routes.TeamChanged } change)
        {
            TeamChanged?.Invoke(int.Parse(change.O["Revision"], CultureInfo.InvariantCulture));
            return;
        }
        else if (envelope.ActionPkt is not { Action.Length: > 0 }) return;
        Received?.Invoke(envelope);
    }

    private static bool IsLoss(Exception error) => error is IOException or SocketException or ObjectDisposedException;
}
