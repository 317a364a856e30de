namespace Quorvale;

/// <summary>A queue that forgets its oldest items beyond a size.</summary>
public sealed class RestrictedSizeQueue<T>(int maxSize)
{
    private readonly Queue<T> queue = new(maxSize);

    public int Count => queue.Count;
    public bool IsEmpty => queue.Count == 0;

    public void Enqueue(T item)
    {
        queue.Enqueue(item);
        while (queue.Count > maxSize) queue.Dequeue();
    }

    public T Dequeue() => queue.Dequeue();
    public T Peek() => queue.Peek();
    public Queue<T>.Enumerator GetEnumerator() => queue.GetEnumerator();
}
