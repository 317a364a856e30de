using Api;

namespace Quorvale;

/// <summary>
/// Hands on what the opponent sends during a ball in the order in which their game numbered it. What comes too early waits,
/// what comes twice is dropped. Envelopes without a number pass at once.
/// </summary>
public sealed class InboundOrder(Action<Envelope> deliver)
{
    private readonly Dictionary<int, Envelope> early = [];

    /// <summary>The number that may come next; 0 between two balls, when all numbered envelopes wait.</summary>
    public int Expected { get; private set; }

    public int Waiting => early.Count;

    public void Receive(Envelope envelope)
    {
        if (envelope.ClientSeqNum == 0) deliver(envelope);
        else if (envelope.ClientSeqNum >= Expected && early.TryAdd(envelope.ClientSeqNum, envelope))
        {
            DeliverInOrder();
            if (early.ContainsKey(envelope.ClientSeqNum)) PacketInformation.Instance?.AddPacketInList(asSender: false, envelope);
        }
    }

    /// <summary>A ball begins: its numbers start at 1. What the opponent's game sent ahead of ours is delivered now.</summary>
    public void BeginBall()
    {
        Expected = 1;
        DeliverInOrder();
    }

    /// <summary>A ball is over, and with it all that still waits.</summary>
    public void EndBall()
    {
        Expected = 0;
        early.Clear();
        PacketInformation.Instance?.ClearAllPacket();
    }

    private void DeliverInOrder()
    {
        // The number rises first: a delivery may end the ball or begin the next.
        while (Expected > 0 && early.Remove(Expected, out var next))
        {
            Expected++;
            PacketInformation.Instance?.RemovePacketFromList(asSender: false, next.AckId);
            deliver(next);
        }
    }
}
