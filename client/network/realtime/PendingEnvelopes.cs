using Api;

namespace Quorvale;

/// <summary>What was sent and not yet acknowledged, in the order of sending, with the time until it is sent again.</summary>
internal sealed class PendingEnvelopes
{
    private const int Ids = 9999;

    /// <summary>Probes of the connection's speed all carry this one, and are never acknowledged.</summary>
    public const int ProbeId = 9;

    private readonly LinkedList<Entry> inOrder = [];
    private readonly Dictionary<int, LinkedListNode<Entry>> byId = [];
    private int lastId;

    /// <param name="lastId">Ids go round from here. Whoever comes back into a match must not begin where it began before: the
    /// other side knows those ids already.</param>
    public PendingEnvelopes(int lastId) => this.lastId = lastId;

    public int Count => inOrder.Count;

    /// <summary>An id that no waiting envelope has, and none had for a long time.</summary>
    public int NewId()
    {
        for (var tries = 0; tries < Ids; tries++)
        {
            lastId = lastId % Ids + 1;
            if (lastId != ProbeId && !byId.ContainsKey(lastId)) return lastId;
        }
        throw new InvalidOperationException($"{Count} messages wait for an answer.");
    }

    public void Add(Envelope envelope, double resendAt)
    {
        if (!byId.ContainsKey(envelope.AckId)) byId[envelope.AckId] = inOrder.AddLast(new Entry(envelope) { ResendAt = resendAt });
    }

    public Envelope? Take(int ackId)
    {
        if (!byId.Remove(ackId, out var node)) return null;
        inOrder.Remove(node);
        return node.Value.Envelope;
    }

    public bool Has(Envelope.MessageOneofCase kind) => inOrder.Any(entry => entry.Envelope.MessageCase == kind);

    /// <summary>All that come due until then, oldest first. They come due again at <paramref name="again"/>.</summary>
    public IEnumerable<Envelope> Due(double until, double again)
    {
        foreach (var entry in inOrder)
        {
            if (entry.ResendAt > until) continue;
            entry.ResendAt = again;
            yield return entry.Envelope;
        }
    }

    private sealed class Entry(Envelope envelope)
    {
        public Envelope Envelope => envelope;
        public double ResendAt { get; set; }
    }
}
