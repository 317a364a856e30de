/*
 * Gives a developer a grid of buttons that call the network service, the internet checker and the
 * session, so that single steps of a match can be tried by hand. Answers come back through the
 * ReceivedMessage event to Hear, which puts ids and tickets into the session's shared seat, joins
 * a match as soon as one is found, and lists the names of the messages. Latency answers go on to
 * Measure, whose figures run for as long as the widget lives.
 */
using Api;
using ONDEX;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The line of a match, by hand.</summary>
public sealed class RoomConnectionTest : Widget
{
    private const int Kept = 12;

    private readonly TextInput roomId;
    private readonly Label latency, heard;
    private readonly RestrictedSizeQueue<string> lines = new(Kept);
    private long total, count, min, max;

    private static NetworkService Line => NetworkService.Instance;
    private static UserSession Me => UserSession.Instance;

    public RoomConnectionTest(SceneObject parent) : base(parent, "line")
    {
        // Three cells of 274 and two gaps of 14 make 850, within the 860. Fifteen buttons fill
        // five rows, 456 high; a sixteenth would open a row that runs into the text input at 490.
        var buttons = new Grid(this) { Place = Place.TopLeft(0, 0, 860), Columns = 3, Cell = new(274, 80), Gap = new(14, 14) };
        foreach (var (name, does) in new (string, Action)[]
        {
            ("CONNECT", Line.Connect), ("DISCONNECT", Line.Disconnect),
            ("ECHO", static () => Line.SendMessage(new Envelope { Echo = new Echo { Message = "test" } })),
            ("CREATE ROOM", static () =>
                Line.SendMessage(new Envelope { DisableAck = true, CreateRoom = new CreateRoom { Match = new Api.Match { UserId = Me.UserId } } })),
            ("JOIN ROOM", JoinRoom),
            ("PING", static () => Line.SendMsgForGetLatency(NetworkService.LatencyType.Lobby)),
            ("SEARCH", AddMatchPool), ("STOP SEARCH", Line.RemoveFromMatchMaker), ("JOIN MATCH", static () => Line.JoinMatch(Me.Seat.MatchToken, false)),
            ("END MATCH", static () => Line.MatchEnd(new MatchEnd { IsUserWin = true })), ("WHO AM I", Authenticate),
            ("PING MACHINE", static () => _ = Ping()), ("ASK BACKEND", static () => _ = InternetChecker.Instance.PingThisWebRequest()),
            ("LOOK FOR LINE", static () => InternetChecker.Instance.ChangeInternetCheckState(AppConfig.LobbyInternetCheckDelay)),
            ("STOP LOOKING", static () => InternetChecker.Instance.ChangeInternetCheckState(AppConfig.StopInternetCheck)),
        }) new Button(buttons, name, does) { Style = Style.Label };
        roomId = new TextInput(this, "Room id", mostLetters: 40) { Place = Place.TopLeft(0, 490, 560, 80) };
        latency = new Label(this, "", Style.Heading) { Place = Place.TopLeft(0, 600) };
        heard = new Label(this, "", Style.Label) { Place = Place.TopRight(0, 0, 500, 640), Wrap = true };
        Line.ReceivedMessage += Hear;
        // The service holds Hear through its event, so without this step it would go on calling a
        // widget that has been left.
        Add<Refresh>(page => page.Left = () => Line.ReceivedMessage -= Hear);
    }

    /// <summary>Into the log, without anything that opens the account.</summary>
    private static void Authenticate()
    {
        Log.Info($"Device Id: {ONDEXHandler.UtilityClient.GetDeviceID()}");
        Log.Info($"Session: {Me.Session}");
    }

    private static async Task Ping()
    {
        await InternetChecker.Instance.DoPing();
        if (InternetChecker.connected) Log.Info($"Ping Time Take - {await ExtraUtils.Ping(AppConfig.Servers.SocketHost)}");
    }

    private void JoinRoom()
    {
        // With an empty id nothing is sent.
        if (roomId.Text.Length > 0)
            Line.SendMessage(new Envelope { JoinRoom = new JoinRoom { Match = new Api.Match { UserId = Me.UserId, InviteId = roomId.Text } } });
    }

    private static void AddMatchPool()
    {
        // Set before the search is asked for and not put back afterwards, in a container that is
        // shared.
        DataContainer.Instance.toursData.currentTourIndex = 0;
        Line.AddMatchmaker();
    }

    private void Hear(Envelope message)
    {
        switch (message.MessageCase)
        {
            case Envelope.MessageOneofCase.JoinedRoom: Me.Seat.CurrentMatchId = message.JoinedRoom.Match.MatchId; break;
            case Envelope.MessageOneofCase.MatchmakerTicket: Me.Seat.MatchTicket = message.MatchmakerTicket.Ticket; break;
            case Envelope.MessageOneofCase.MatchmakerMatched: Line.JoinMatch(message.MatchmakerMatched.Token, false); break;
            // Half of the time since the message's timestamp, in whole numbers: 81 gives 40.
            case Envelope.MessageOneofCase.Latency: Measure((AppService.GetEpochTime() - message.SentTimestamp) / 2); break;
        }
        // Messages that match no case above are listed too.
        lines.Enqueue(PacketInformation.NameOf(message));
        heard.Text = string.Join('\n', lines.All);
    }

    /// <summary>
    /// Count still holds the number of earlier delays when the figures are set, so 0 marks the
    /// first, which becomes the minimum as it is. It is raised only inside the text, in time for
    /// the average: after 40 and 65 that reads 65 now, 52 on average, 40 to 65.
    /// </summary>
    private void Measure(long delay)
    {
        (total, min, max) = (total + delay, count == 0 ? delay : Math.Min(min, delay), Math.Max(max, delay));
        latency.Text = $"{delay} ms now, {total / ++count} on average, {min} to {max}";
    }
}
