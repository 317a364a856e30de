namespace Quorvale;

/// <summary>A value that tells its listeners the old and the new one whenever it is set, also when both are equal.</summary>
public sealed class Observable<T>(T value = default!)
{
    private T value = value;

    /// <summary>Hears this observable, the old value and the new one.</summary>
    public event Action<Observable<T>, T, T>? OnChanged;

    public T Value
    {
        get => value;
        set
        {
            var old = this.value;
            this.value = value;
            OnChanged?.Invoke(this, old, value);
        }
    }

    public static implicit operator T(Observable<T> observable) => observable.value;
    public static implicit operator Observable<T>(T value) => new(value);

    public override string ToString() => value?.ToString() ?? "";
    public override bool Equals(object? other) => other is Observable<T> it && EqualityComparer<T>.Default.Equals(value, it.value);
    public override int GetHashCode() => value?.GetHashCode() ?? 0;
}
