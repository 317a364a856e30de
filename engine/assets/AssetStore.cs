using System.Runtime.CompilerServices;

namespace Quorvale.Engine;

/// <summary>Loads assets by name, each once for all who use it, and keeps the latest unused ones for the next who asks.</summary>
public sealed class AssetStore : GameSystem, IDisposable
{
    private const long MostUnusedBytes = 8 << 20;

    private readonly Dictionary<(Type, string), Entry> entries = [];
    private readonly Dictionary<Type, Dictionary<string, string>> files = [];
    private readonly List<Entry> loading = [];
    private readonly LinkedList<Entry> unused = [];
    private long unusedBytes;

    /// <summary>Loads in the background. The answer comes on the game's thread in a later frame.</summary>
    public AssetHandle<T> Load<T>(string key) where T : class, IAsset<T>
    {
        var entry = Find<T>(key);
        if (entry.Task == null)
        {
            entry.Start(PathOf<T>(key));
            loading.Add(entry);
        }
        return new AssetHandle<T>(this, entry);
    }

    /// <summary>The asset at once, for as long as the caller holds it.</summary>
    public AssetHandle<T> Take<T>(string key) where T : class, IAsset<T>
    {
        var handle = Load<T>(key);
        if (!handle.IsDone) Finish(Find<T>(key));
        return handle;
    }

    /// <summary>The asset itself, at once; it stays for as long as the game runs. Nothing when it is missing or broken.</summary>
    public T? Get<T>(string key) where T : class, IAsset<T>
    {
        var entry = Find<T>(key);
        if (entry.IsPinned) return entry.Result;
        entry.IsPinned = true;
        entry.Users++;
        if (entry.Task == null) entry.Start(PathOf<T>(key), here: true);
        if (!entry.IsDone) Finish(entry);
        return entry.Result;
    }

    /// <summary>
    /// The asset at once, for the moment: it may go when others are asked for. Right for what is painted and then not needed again; all pictures of the
    /// game together would fill a quarter of a gigabyte.
    /// </summary>
    public T? Borrow<T>(string key) where T : class, IAsset<T>
    {
        // What is missing is told once.
        if (!Exists<T>(key)) return Get<T>(key);
        var entry = Find<T>(key);
        if (entry.Task == null) entry.Start(PathOf<T>(key), here: true);
        if (!entry.IsDone) Finish(entry);
        else if (entry.Users == 0) PutAside(entry);
        return entry.Result;
    }

    public bool Exists<T>(string key) where T : class, IAsset<T> => PathOf<T>(key) != null;

    /// <summary>The names of all assets of one kind.</summary>
    public IReadOnlyCollection<string> Names<T>() where T : class, IAsset<T> => FilesOf<T>().Keys;

    /// <summary>Takes notice of files that have come since, also of those that were missed before.</summary>
    public void Rescan()
    {
        files.Clear();
        foreach (var entry in entries.Values.Where(static entry => entry is { IsDone: true, Failed: true }).ToArray()) entries.Remove((entry.Type, entry.Key));
        Game.Service<PictureStore>().Made?.Clear();
    }

    public override void Poll()
    {
        // Without a window time does not wait for the disk, so the game does: then every run of a test is the same.
        for (int i = 0, count = loading.Count; i < count; i++)
            if (!loading[i].IsDone && (!Game.Current.Host.IsLive || loading[i].Task!.IsCompleted)) Finish(loading[i]);
        loading.RemoveAll(static entry => entry.IsDone);
    }

    public void Dispose()
    {
        foreach (var entry in entries.Values) entry.Free();
        entries.Clear();
    }

    internal void LetGo(Entry entry)
    {
        if (--entry.Users == 0 && entry is { IsDone: true, Failed: false }) PutAside(entry);
    }

    private void PutAside(Entry entry)
    {
        unused.AddLast(entry.Place);
        unusedBytes += entry.Bytes;
        while (unusedBytes > MostUnusedBytes && unused.First is { } oldest)
        {
            unused.RemoveFirst();
            unusedBytes -= oldest.Value.Bytes;
            oldest.Value.Free();
            entries.Remove((oldest.Value.Type, oldest.Value.Key));
        }
    }

    private Entry<T> Find<T>(string key) where T : class, IAsset<T>
    {
        if (entries.TryGetValue((typeof(T), key), out var found))
        {
            if (found.Place.List != null)
            {
                unused.Remove(found.Place);
                unusedBytes -= found.Bytes;
            }
            return Unsafe.As<Entry<T>>(found);
        }
        var entry = new Entry<T>(key);
        entries.Add((typeof(T), key), entry);
        return entry;
    }

    private void Finish(Entry entry)
    {
        var waiting = entry.Finish();
        // The next request tries again, unless it is one that comes in every frame.
        if (entry.Failed) { if (!entry.IsPinned) entries.Remove((entry.Type, entry.Key)); }
        else if (entry.Users == 0) PutAside(entry);
        foreach (var call in waiting?.GetInvocationList() ?? [])
        {
            try { ((Action)call)(); }
            catch (Exception error) { Log.Error($"After loading {entry.Key}", error); }
        }
    }

    private string? PathOf<T>(string key) where T : class, IAsset<T> => FilesOf<T>().GetValueOrDefault(key);

    private Dictionary<string, string> FilesOf<T>() where T : class, IAsset<T>
    {
        if (files.TryGetValue(typeof(T), out var known)) return known;
        var found = new Dictionary<string, string>();
        foreach (var folder in new[] { Path.Combine(Game.Current.Host.DataFolder, AssetFolder.Fetched, T.Folder), AssetFolder.Path(T.Folder) })
        {
            if (!Directory.Exists(folder)) continue;
            var all = Directory.GetFiles(folder, "*", SearchOption.AllDirectories);
            Array.Sort(all, StringComparer.Ordinal);
            foreach (var ending in T.Endings)
                foreach (var path in all)
                    if (path.EndsWith(ending, StringComparison.OrdinalIgnoreCase)) found.TryAdd(Path.GetFileName(path)[..^ending.Length], path);
        }
        return files[typeof(T)] = found;
    }

    internal abstract class Entry(Type type, string key)
    {
        public Type Type => type;
        public string Key => key;
        public Task? Task { get; protected set; }
        public int Users { get; set; }
        public bool IsPinned { get; set; }
        public bool IsDone { get; protected set; }
        public bool Failed { get; protected set; }
        public long Bytes { get; protected set; }
        public LinkedListNode<Entry> Place => field ??= new LinkedListNode<Entry>(this);
        public Action? Waiting { get; set; }

        /// <summary>Waits for the end of the load, and hands over those who asked to be told.</summary>
        public abstract Action? Finish();
        public abstract void Free();
    }

    internal sealed class Entry<T>(string key) : Entry(typeof(T), key) where T : class, IAsset<T>
    {
        public T? Result { get; private set; }

        public void Start(string? path, bool here = false)
        {
            Task<T?> load = path == null ? System.Threading.Tasks.Task.FromResult<T?>(null) : new Task<T?>(() => T.Read(path));
            if (path == null) Log.Warn($"There is no {typeof(T).Name} \"{Key}\" in assets/{T.Folder}.");
            else if (here) load.RunSynchronously(TaskScheduler.Default);
            else load.Start(TaskScheduler.Default);
            Task = load;
        }

        public override Action? Finish()
        {
            try { Result = ((Task<T?>)Task!).GetAwaiter().GetResult(); }
            catch (Exception error) { Log.Error($"The {typeof(T).Name} \"{Key}\" cannot be read: {error.Message}"); }
            IsDone = true;
            Failed = Result == null;
            Bytes = Result?.Bytes ?? 0;
            var waiting = Waiting;
            Waiting = null;
            return waiting;
        }

        public override void Free() => (Result as IDisposable)?.Dispose();
    }
}

/// <summary>The current game's asset store, in short words.</summary>
public static class Assets
{
    private static AssetStore Store => Game.Service<AssetStore>();

    /// <inheritdoc cref="AssetStore.Load{T}"/>
    public static AssetHandle<T> Load<T>(string key) where T : class, IAsset<T> => Store.Load<T>(key);

    /// <inheritdoc cref="AssetStore.Take{T}"/>
    public static AssetHandle<T> Take<T>(string key) where T : class, IAsset<T> => Store.Take<T>(key);

    /// <inheritdoc cref="AssetStore.Get{T}"/>
    public static T? Get<T>(string key) where T : class, IAsset<T> => Store.Get<T>(key);

    /// <inheritdoc cref="AssetStore.Borrow{T}"/>
    public static T? Borrow<T>(string key) where T : class, IAsset<T> => Store.Borrow<T>(key);

    public static bool Exists<T>(string key) where T : class, IAsset<T> => Store.Exists<T>(key);
}
