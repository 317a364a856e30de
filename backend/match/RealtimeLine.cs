using Api;
using Google.Protobuf;

namespace Quorvale.Backend;

/// <summary>One game's connection to the match channel, whatever carries it: real datagrams or a simulated network.</summary>
public abstract class RealtimeLine : IDeviceLine
{
    /// <summary>Who plays at the other end; nobody before the session is proved.</summary>
    public string Player { get; internal set; } = "";

    public string Login { get; internal set; } = "";

    /// <summary>What is known of the player's messages. It outlives the line: who comes back repeats what the last line may have lost.</summary>
    internal MessageMemory Memory { get; set; } = new();

    public abstract void Send(byte[] message);

    /// <param name="lastWord">Arrives with the end itself: what was sent just before it may be lost.</param>
    public abstract void Close(byte[]? lastWord = null);

    /// <summary>Milliseconds that a message takes to the game and back.</summary>
    public virtual int RoundTrip => 0;

    internal void Send(Envelope envelope) => Send(envelope.ToByteArray());

    /// <summary>A word of the backend's own, to this device.</summary>
    internal void Answer(Envelope envelope)
    {
        envelope.AckId = Memory.NewAckId();
        Send(envelope);
    }

    internal void Fail(int code, string reason) => Answer(new Envelope { Error = new Error { Code = code, Reason = reason } });
}

internal static class RealtimeLines
{
    /// <summary>To a player, wherever he is. A device that does not play has no ear for it.</summary>
    public static void Tell(this Devices<RealtimeLine> devices, string player, Envelope envelope)
    {
        foreach (var line in devices.Of(player)) line.Answer(envelope);
    }
}

/// <summary>Tells new messages of a player from repeated ones, and gives our own their numbers.</summary>
internal sealed class MessageMemory
{
    /// <summary>Nearly as many as a game has ids: on a bad line it may repeat all that it sent for seconds.</summary>
    private const int Remembered = 8192;

    private readonly Queue<(int, long, Envelope.MessageOneofCase)> order = [];
    private readonly HashSet<(int, long, Envelope.MessageOneofCase)> seen = [];
    private int nextAckId = 10000;

    /// <summary>Messages of our own carry a new id each: a game takes a known one for a repetition.</summary>
    public int NewAckId() => nextAckId++;

    /// <summary>Games repeat what they believe lost, with the same id and time.</summary>
    public bool IsRepeated(Envelope envelope)
    {
        var mark = (envelope.AckId, envelope.SentTimestamp, envelope.MessageCase);
        if (envelope.AckId == 0) return false;
        if (!seen.Add(mark)) return true;
        order.Enqueue(mark);
        if (order.Count > Remembered) seen.Remove(order.Dequeue());
        return false;
    }
}
