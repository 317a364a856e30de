namespace Quorvale;

/// <summary>Lists for short use, so that work that comes again and again needs no new ones. Each thread has its own.</summary>
public static class ListPool<T>
{
    [ThreadStatic] private static Queue<List<T>>? Pool;

    /// <summary>An empty list. Give it back when you are done, and forget it then.</summary>
    public static List<T> Get() => Pool is { Count: > 0 } ? Pool.Dequeue() : [];

    public static void Release(List<T>? list)
    {
        if (list == null) return;
        list.Clear();
        (Pool ??= new Queue<List<T>>()).Enqueue(list);
    }
}
