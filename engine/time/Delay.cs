namespace Quorvale.Engine;

/// <summary>Waits for code that awaits. The game's own clock drives them, so they are as fast and as exact as the game itself.</summary>
public sealed class Delay : GameSystem, IDisposable
{
    private readonly List<(Func<bool> IsOver, TaskCompletionSource Source)> waiting = [];

    public static Task Seconds(double seconds)
    {
        var clock = Game.Current.Clock;
        var due = clock.Now + seconds;
        return Until(() => clock.Now >= due);
    }

    /// <summary>Seconds that pass even while the game's time stands still.</summary>
    public static Task RealSeconds(double seconds)
    {
        var clock = Game.Current.Clock;
        var due = clock.RealNow + seconds;
        return Until(() => clock.RealNow >= due);
    }

    public static Task Frames(int count)
    {
        var clock = Game.Current.Clock;
        var due = clock.Frame + count;
        return Until(() => clock.Frame >= due);
    }

    /// <summary>Asks once a frame, beginning with the next.</summary>
    public static Task Until(Func<bool> isOver)
    {
        var source = new TaskCompletionSource();
        Game.Service<Delay>().waiting.Add((isOver, source));
        return source.Task;
    }

    public override void Poll()
    {
        for (int i = 0, count = waiting.Count; i < count; i++)
        {
            var (isOver, source) = waiting[i];
            Exception? fault = null;
            try { if (!isOver()) continue; }
            // It is for whoever waits, not for the game.
            catch (Exception error) { fault = error; }
            waiting.RemoveAt(i--);
            count--;
            if (fault == null) source.SetResult();
            else source.SetException(fault);
        }
    }

    /// <summary>Whoever still waits when the game ends is told so. He may begin to wait for something else, which never comes.</summary>
    public void Dispose()
    {
        foreach (var (_, source) in waiting.ToArray()) source.TrySetCanceled();
        waiting.Clear();
    }
}
