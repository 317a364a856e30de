namespace Quorvale;

/// <summary>Lists for short use, so that work that comes again and again needs no new ones. Each thread has its own.</summary>
public static class ListPool<T>
{
    [ThreadStatic] private static Queue<List<T>>? pool;

    /// <summary>An empty list. Give it back when you are done, and forget it then.</summary>
    public static List<T> Get() => pool is { Count: > 0 } ? pool.Dequeue() : [];

    public static void Release(List<T>? list)
    {
        if (list == null) return;
        list.Clear();
        (pool ??= new Queue<List<T>>()).Enqueue(list);
    }
}
