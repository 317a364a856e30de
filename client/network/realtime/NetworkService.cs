using Api;
using Google.Protobuf;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The connection of a match. What is sent through it arrives once and in order, also when the connection breaks on the way:
/// it comes back by itself, leads the player back into their match and sends again what nobody has acknowledged.
/// </summary>
public sealed partial class NetworkService : GameSystem, IDisposable
{
    /// <summary>The backend wants the game to begin anew.</summary>
    private const int RestartCode = 1002;

    private const string SessionExpired = "Session expired";

    /// <summary>Seconds until a login is renewed again that could not be.</summary>
    private const double RenewalPause = 5;

    /// <summary>Seconds from one note that the player is online to the next.</summary>
    private const double ReportPause = 60;

    private readonly MainThread mainThread = Game.Current.MainThread;
    private readonly Clock clock = Game.Current.Clock;
    private readonly PendingEnvelopes leftOverMessages = new(lastId: Game.Current.Chance.Int(9999));
    private readonly ApiService api = new();
    private double nextConnect, nextCheck, nextRenewal, nextReport;
    private Task renewal = Task.CompletedTask;

    public NetworkService()
    {
        Adapter = Game.Service<NetworkDevice>().NewSocket();
        Adapter.OnConnected += OnConnected;
        Adapter.OnDisconnected += OnDisconnected;
        Adapter.OnData += OnData;
        Adapter.ReceivedError += error => Tell(() => ReceivedError?.Invoke(error));
    }

    public event Action? Connected;
    public event Action? Closed;
    public event Action<Exception>? ReceivedError;
    public event Action<Envelope>? ReceivedMessage;

    /// <summary>Hears an envelope of this game once the backend has it.</summary>
    public event Action<Envelope>? AckMessage;

    public static NetworkService Instance => Game.Service<NetworkService>();
    public static ApiService ApiService => Instance.api;

    public ISocketAdapter Adapter { get; }

    /// <summary>For developers: the next message gets lost. What is tracked arrives all the same, later.</summary>
    public bool shouldSend { get; set; } = true;

    public bool IsConnected => Adapter.IsConnected;
    public bool IsConnecting => Adapter.IsConnecting;
    public bool IsInitiated => Adapter.IsInitiated;

    private static UserSession Player => UserSession.Instance;
    private static MatchSeat Seat => Player.Seat;

    /// <summary>Opens the connection, and from then on keeps it open. Without a login there is nothing to open.</summary>
    public void Connect()
    {
        if (IsConnected || IsConnecting || Player.Session == null) return;
        nextConnect = clock.RealNow + AppConfig.ReconnectDelayMSec / 1000.0;
        // The login may have run out while the line was gone. The backend would send the player back to the start for it.
        if (IsInitiated && api.AutoRefreshSession && Player.Session is { IsExpired: true, IsRefreshExpired: false })
        {
            if (renewal.IsCompleted && clock.RealNow >= nextRenewal) renewal = RenewLogin();
            return;
        }
        Adapter.Connect(AppConfig.Servers.SocketHost, AppConfig.Servers.UdpPort, Seal.Proof(Player.Session.AuthToken));
    }

    /// <param name="shouldIgnore">Nobody needs to know whether it arrives: it is never sent again.</param>
    public void SendMessage(Envelope envelope, bool shouldIgnore = false)
    {
        // The ball does not wait for a new login: the old one still holds for minutes.
        if (renewal.IsCompleted && clock.RealNow >= nextRenewal && Player.Session != null) renewal = RenewLogin();
        Send(envelope, isTracked: !shouldIgnore
            && envelope.MessageCase is not (Envelope.MessageOneofCase.Latency or Envelope.MessageOneofCase.LastMatchMessage));
    }

    public void Disconnect() => Adapter.Close();

    public override void Poll()
    {
        Adapter.Tick();
        if (!IsInitiated) return;
        if (nextReport > 0 && clock.RealNow >= nextReport)
        {
            nextReport = clock.RealNow + ReportPause;
            AnalyticsDetail.OnlineProfile(IsConnected);
        }
        if (!IsConnected && clock.RealNow >= nextConnect) Connect();
        if (!IsConnected || clock.RealNow < nextCheck) return;
        nextCheck = clock.RealNow + AppConfig.NetworkCheckTimeSec;
        // What comes due before the next check would otherwise wait too long.
        Resend(leftOverMessages.Due(clock.RealNow + AppConfig.SocketEnvelopeTimeout / 2.0, again: clock.RealNow + AppConfig.SocketEnvelopeTimeout));
    }

    public void Dispose() => Adapter.Dispose();

    private async Task RenewLogin()
    {
        try
        {
            if (await api.CheckAndRefreshSession())
                Send(new Envelope { SessionRefresh = new SessionRefresh { Token = Seal.Proof(Player.Session!.AuthToken) } }, isTracked: true);
        }
        catch (ApiResponseException error)
        {
            nextRenewal = clock.RealNow + RenewalPause;
            Log.Warn(error.Message);
        }
    }

    private void Send(Envelope envelope, bool isTracked)
    {
        if (envelope.AckId == 0) envelope.AckId = leftOverMessages.NewId();
        if (envelope.SentTimestamp == 0) envelope.SentTimestamp = AppService.ServerTimeStamp;
        if (isTracked) leftOverMessages.Add(envelope, clock.RealNow + AppConfig.SocketEnvelopeTimeout);
        if (!shouldSend) shouldSend = true;
        else if (IsConnected) Adapter.Send(envelope.ToByteArray());
    }

    private void Resend(IEnumerable<Envelope> envelopes)
    {
        foreach (var envelope in envelopes)
        {
            PacketInformation.Instance?.AddPacketInList(asSender: true, envelope);
            Adapter.Send(envelope.ToByteArray());
        }
    }

    private void OnConnected()
    {
        if (nextReport == 0) nextReport = clock.RealNow;
        Tell(() => Connected?.Invoke());
        TCPConnection.Instance.ConnectToServer();
        HandlePreviousMatchState();
    }

    private void OnDisconnected(int code)
    {
        if (code == RestartCode) Tell(() => AppService.Instance.Restart());
        else Tell(() => Closed?.Invoke());
    }

    /// <summary>Leads the player back into the match or room that they were in, and sends what got lost on the way.</summary>
    private void HandlePreviousMatchState()
    {
        if (NetworkSession.IsTokenValid(Seat.MatchToken)) Rejoin(new Envelope { MatchJoin = new MatchJoin { Token = Seat.MatchToken, Rejoin = true } });
        // Whoever has only just knocked knocks once more; nobody comes back to where he has not been.
        else if (leftOverMessages.Has(Envelope.MessageOneofCase.JoinRoom)) { }
        else if (Seat.InviteId != "")
            Rejoin(new Envelope { JoinRoom = new JoinRoom { Match = new Api.Match { UserId = Player.UserId, InviteId = Seat.InviteId }, Rejoin = true } });
        else Seat.Leave();
        Resend(leftOverMessages.Due(double.MaxValue, again: clock.RealNow + AppConfig.SocketEnvelopeTimeout));
    }

    private void Rejoin(Envelope join)
    {
        // It must come before all that waits, and be waited for like the rest.
        join.AckId = leftOverMessages.NewId();
        Send(join, isTracked: false);
        if (Seat.ServerSeqNum > 0)
            Send(new Envelope { LastMatchMessage = new LastMatchMessage { MatchId = Seat.CurrentMatchId, LastMatchMessageId = Seat.ServerSeqNum } },
                isTracked: false);
    }

    private void OnData(Envelope envelope)
    {
        if (envelope.MessageCase == Envelope.MessageOneofCase.Ack)
        {
            PacketInformation.Instance?.RemovePacketFromList(asSender: true, envelope.AckId);
            if (leftOverMessages.Take(envelope.AckId) is { } sent) Tell(() => AckMessage?.Invoke(sent));
            return;
        }
        if (envelope.MessageCase == Envelope.MessageOneofCase.Latency)
            AnalyticsDetail.NetworkPing((LatencyType)envelope.Latency.LatencyType, (int)(AppService.GetEpochTime() - envelope.SentTimestamp) / 2);
        if (envelope.ServerSeqNum != 0) Seat.ServerSeqNum = envelope.ServerSeqNum;
        switch (envelope.MessageCase)
        {
            case Envelope.MessageOneofCase.MatchTerminate:
            case Envelope.MessageOneofCase.Error when envelope.Error.Code == MatchCodes.MatchIsGone: Seat.Leave(); break;
            case Envelope.MessageOneofCase.SessionExpire: Tell(() => AppService.Instance.Restart(SessionExpired)); break;
        }
        Tell(() => ReceivedMessage?.Invoke(envelope));
    }

    /// <summary>Listeners run right after the poll, each on its own: a fault in one does not reach the others.</summary>
    private void Tell(Action listeners) => mainThread.Post(listeners);
}
