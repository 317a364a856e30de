namespace Quorvale.Engine;

/// <summary>One user's hold on an asset. The asset stays loaded until every user has let go.</summary>
public sealed class AssetHandle<T> where T : class, IAsset<T>
{
    private readonly AssetStore store;
    private readonly AssetStore.Entry<T> entry;

    internal AssetHandle(AssetStore store, AssetStore.Entry<T> entry)
    {
        (this.store, this.entry) = (store, entry);
        entry.Users++;
    }

    public string Key => entry.Key;

    /// <summary>False once it was released.</summary>
    public bool IsValid { get; private set; } = true;

    public bool IsDone => entry.IsDone;

    /// <summary>Nothing while it is on its way, and nothing for good when it could not be loaded.</summary>
    public T? Result => IsValid ? entry.Result : null;

    /// <summary>
    /// Calls back exactly once, on the game's thread: in a later frame, or at once when the load has ended already.
    /// The callback gets nothing when the load failed or the handle was released before.
    /// </summary>
    public AssetHandle<T> Then(Action<T?> action)
    {
        if (IsDone) action(Result);
        else entry.Waiting += () => action(Result);
        return this;
    }

    public void Release()
    {
        if (!IsValid) return;
        IsValid = false;
        store.LetGo(entry);
    }
}
