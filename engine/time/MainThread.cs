namespace Quorvale.Engine;

/// <summary>
/// The way back onto the game's thread. Awaited tasks return through it by themselves; other threads post to it.
/// All that has arrived runs once a frame, before any game state is touched.
/// </summary>
public sealed class MainThread : SynchronizationContext
{
    private readonly object gate = new();
    private readonly Queue<(SendOrPostCallback Call, object? State)> arrived = new();

    public void Post(Action action) => Post(static state => ((Action)state!)(), action);

    public override void Post(SendOrPostCallback call, object? state)
    {
        lock (gate) arrived.Enqueue((call, state));
    }

    public override void Send(SendOrPostCallback call, object? state) => call(state);

    internal void Drain()
    {
        while (true)
        {
            (SendOrPostCallback Call, object? State) next;
            lock (gate)
            {
                if (!arrived.TryDequeue(out next)) return;
            }
            try { next.Call(next.State); }
            catch (Exception error) { Log.Error("On the main thread", error); }
        }
    }
}
