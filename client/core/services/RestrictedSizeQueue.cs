namespace Quorvale;

/// <summary>Keeps the newest of its things, and forgets the others.</summary>
public sealed class RestrictedSizeQueue<T>(int maxSize)
{
    private readonly Queue<T> queue = new(maxSize);

    public int Count => queue.Count;
    public bool IsEmpty => Count == 0;
    public IEnumerable<T> All => queue;

    public void Enqueue(T item)
    {
        queue.Enqueue(item);
        while (queue.Count > maxSize) queue.Dequeue();
    }

    public T Dequeue() => queue.Dequeue();
    public T Peek() => queue.Peek();
}
