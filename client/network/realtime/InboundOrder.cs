using Api;

namespace Quorvale;

/// <summary>
/// Hands on what the opponent sends during a ball in the order in which their game numbered it. What comes too early waits,
/// what comes twice is dropped. Envelopes without a number pass at once.
/// </summary>
public sealed class InboundOrder(Action<Envelope> deliver)
{
    private readonly Dictionary<int, Envelope> PendingMsgDict = [];

    /// <summary>The number that may come next; 0 between two balls, when all numbered envelopes wait.</summary>
    public int mExpectedMsgSeqNo { get; private set; }

    public int Waiting => PendingMsgDict.Count;

    public void Receive(Envelope envelope)
    {
        if (envelope.ClientSeqNum == 0) deliver(envelope);
        else if (envelope.ClientSeqNum >= mExpectedMsgSeqNo && PendingMsgDict.TryAdd(envelope.ClientSeqNum, envelope))
        {
            CheckAndProceedPendingMsg();
            if (PendingMsgDict.ContainsKey(envelope.ClientSeqNum)) PacketInformation.Instance?.AddPacketInList(asSender: false, envelope);
        }
    }

    /// <summary>A ball begins: its numbers start at 1. What the opponent's game sent ahead of ours is delivered now.</summary>
    public void BeginBall()
    {
        mExpectedMsgSeqNo = 1;
        CheckAndProceedPendingMsg();
    }

    /// <summary>A ball is over, and with it all that still waits.</summary>
    public void ResetPendingMsgDict()
    {
        mExpectedMsgSeqNo = 0;
        PendingMsgDict.Clear();
        PacketInformation.Instance?.ClearAllPacket();
    }

    private void CheckAndProceedPendingMsg()
    {
        // The number rises first: a delivery may end the ball or begin the next.
        while (mExpectedMsgSeqNo > 0 && PendingMsgDict.Remove(mExpectedMsgSeqNo, out var next))
        {
            mExpectedMsgSeqNo++;
            PacketInformation.Instance?.RemovePacketFromList(asSender: false, next.AckId);
            deliver(next);
        }
    }
}
