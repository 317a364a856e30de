using Api;
using Google.Protobuf;
using Quorvale.Backend;

namespace Quorvale.Tests.Backend;

/// <summary>
/// A match connection in virtual time: messages are under way for a while, and a cut loses those that are. The game at this
/// end repeats what was not acknowledged, as the real one does.
/// </summary>
internal sealed class TestWire(TestBackend backend, TestPlayer player, Random random) : RealtimeLine
{
    private static readonly TimeSpan Longest = TimeSpan.FromMilliseconds(80);

    private readonly Queue<(DateTimeOffset At, byte[] Message)> up = [], down = [];
    private readonly SortedDictionary<int, Envelope> unanswered = [];
    private int nextAckId = 1;
    private int lastNumber;

    public List<Envelope> Received { get; } = [];
    public bool IsCut { get; private set; }

    public static TestWire Open(TestBackend backend, TestPlayer player, Random random)
    {
        var wire = new TestWire(backend, player, random);
        wire.Raw(new Envelope { AuthenticateSession = new AuthenticateSession { Token = player.Session.Token } });
        return wire;
    }

    /// <summary>A new connection of the same game: it joins again, tells what it has, and repeats what nobody confirmed.</summary>
    public TestWire Reopen(string matchToken)
    {
        var next = Open(backend, player, random);
        next.nextAckId = nextAckId;
        next.lastNumber = lastNumber;
        next.Received.AddRange(Received);
        next.Say(new Envelope { MatchJoin = new MatchJoin { Token = matchToken, Rejoin = true } });
        if (lastNumber > 0) next.Raw(new Envelope { LastMatchMessage = new LastMatchMessage { LastMatchMessageId = lastNumber } });
        foreach (var envelope in unanswered.Values.Where(envelope => envelope.MessageCase != Envelope.MessageOneofCase.MatchJoin)) next.Track(envelope);
        return next;
    }

    public void Say(Envelope envelope)
    {
        envelope.AckId = nextAckId++;
        envelope.SentTimestamp = backend.Time.ToUnixTimeSeconds();
        Track(envelope);
    }

    public void Cut()
    {
        IsCut = true;
        up.Clear();
        down.Clear();
        backend.Server.Realtime.Closed(this);
    }

    /// <summary>Lets everything arrive whose time has come.</summary>
    public void Step()
    {
        while (up.TryPeek(out var sent) && sent.At <= backend.Time) backend.Server.Realtime.Receive(this, up.Dequeue().Message);
        while (down.TryPeek(out var sent) && sent.At <= backend.Time) Take(Envelope.Parser.ParseFrom(down.Dequeue().Message));
    }

    public T? Last<T>(Func<Envelope, T?> pick) where T : class => Received.Select(pick).LastOrDefault(found => found != null);

    public override void Send(byte[] message)
    {
        if (!IsCut) down.Enqueue((Arrival(down), message));
    }

    public override void Close(byte[]? lastWord) => IsCut = true;

    private void Track(Envelope envelope)
    {
        unanswered[envelope.AckId] = envelope;
        Raw(envelope);
    }

    private void Raw(Envelope envelope) => up.Enqueue((Arrival(up), envelope.ToByteArray()));

    private void Take(Envelope envelope)
    {
        if (envelope.MessageCase == Envelope.MessageOneofCase.Ack)
        {
            unanswered.Remove(envelope.AckId);
            return;
        }
        if (envelope.ServerSeqNum != 0) lastNumber = envelope.ServerSeqNum;
        Received.Add(envelope);
    }

    /// <summary>Late, but never before what was sent earlier: the channel keeps the order.</summary>
    private DateTimeOffset Arrival(Queue<(DateTimeOffset At, byte[])> way)
    {
        var arrival = backend.Time + Longest * random.NextDouble();
        return way.Count > 0 && way.Last().At > arrival ? way.Last().At : arrival;
    }
}
