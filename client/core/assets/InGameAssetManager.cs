using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Loads what features show and play, by key, and makes objects from templates. Each caller of <see cref="LoadAsset"/> releases
/// the key once; the asset goes when the last one has.
/// </summary>
public sealed class InGameAssetManager
{
    private readonly Dictionary<(Type, string), Stack<Action>> held = [];
    private readonly List<SceneObject> loadedGameObjects = [];

    public static InGameAssetManager Instance => Game.Service<InGameAssetManager>();

    /// <summary>Exactly one of the two callbacks runs, on a later frame; the second at once for an empty key.</summary>
    public void LoadAsset<T>(string key, Action<T>? onLoadSuccess = null, Action? onLoadFail = null) where T : class, IAsset<T>
    {
        if (string.IsNullOrWhiteSpace(key)) { onLoadFail?.Invoke(); return; }
        var handle = Assets.Load<T>(key);
        if (!held.TryGetValue((typeof(T), key), out var releases)) held.Add((typeof(T), key), releases = []);
        releases.Push(handle.Release);
        if (handle.IsDone) Game.Current.MainThread.Post(() => Answer(handle.Result));
        else handle.Then(Answer);

        void Answer(T? asset)
        {
            if (asset != null) { onLoadSuccess?.Invoke(asset); return; }
            ReleaseAssetByName<T>(key);
            Log.Error($"Could not Load.AsyncOperationStatus Failed={key}");
            onLoadFail?.Invoke();
        }
    }

    /// <summary>Takes back one request for the key. An unknown key is no fault.</summary>
    public void ReleaseAssetByName<T>(string key) where T : class, IAsset<T>
    {
        if (string.IsNullOrEmpty(key)) { Log.Error("Key is null or empty"); return; }
        if (held.TryGetValue((typeof(T), key), out var releases) && releases.TryPop(out var release)) release();
    }

    public static bool AssetExists<T>(string key) where T : class, IAsset<T> => Assets.Exists<T>(key);

    /// <summary>Makes an object from the template of that name; nothing when there is none.</summary>
    public SceneObject? Instantiate(string key, SceneObject? parent = null)
    {
        var made = Templates.Make(key, parent);
        if (made == null) return null;
        loadedGameObjects.RemoveAll(static each => each.IsDestroyed);
        loadedGameObjects.Add(made!);
        return made;
    }

    /// <summary>Only what was made here, and only once.</summary>
    public void DestroyLoadedGameObject(SceneObject? objToClear)
    {
        if (objToClear != null && loadedGameObjects.Remove(objToClear!)) objToClear!.Destroy();
    }

    public void ClearLoadedGameObjects()
    {
        foreach (var made in loadedGameObjects)
            if (!made.IsDestroyed) made.Destroy();
        loadedGameObjects.Clear();
    }
}
