using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Notices of changed data. A subscriber hears payloads of exactly its type until its owner unsubscribes.
/// What is published while another payload is being delivered comes after it.
/// </summary>
public sealed class Message
{
    private readonly Dictionary<Type, List<MessageSubscription>> EventSubs = [];
    private readonly Queue<object> MessageQueue = new();
    private bool isPublishing;

    private static Message Bus => Game.Service<Message>();

    public static int SubscriptionCount => Bus.EventSubs.Values.Sum(static list => list.Count);

    public static void Subscribe<T>(Action<T> handler, object owner) where T : notnull
    {
        ArgumentNullException.ThrowIfNull(owner);
        var all = Bus.EventSubs;
        if (!all.TryGetValue(typeof(T), out var list)) all.Add(typeof(T), list = []);
        list.Add(new MessageSubscription(owner, payload => handler((T)payload)));
    }

    public static void Unsubscribe(object owner)
    {
        foreach (var list in Bus.EventSubs.Values) list.RemoveAll(subscription => subscription.Owner.Equals(owner));
    }

    /// <summary>Returns once this payload, and all that was published meanwhile, has been delivered.</summary>
    public static void Publish(object payload)
    {
        var bus = Bus;
        bus.MessageQueue.Enqueue(payload);
        if (bus.isPublishing) return;
        bus.isPublishing = true;
        try
        {
            while (bus.MessageQueue.TryDequeue(out var next)) bus.Deliver(next);
        }
        finally { bus.isPublishing = false; }
    }

    private void Deliver(object payload)
    {
        if (!EventSubs.TryGetValue(payload.GetType(), out var list)) return;
        foreach (var subscription in list.ToArray()) subscription.OnEvent(payload);
    }

    private sealed record MessageSubscription(object Owner, Action<object> OnEvent);
}
