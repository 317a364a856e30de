using System.Security.Cryptography;
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The heavy content: what the game brought along, and what it fetched since from its backend into the data folder, because it was
/// missing or has changed. A key stands for a set of files, such as all that a tour needs.
/// </summary>
public class ContentStore
{
    /// <summary>So many files are on their way at the same time.</summary>
    private const int AtOnce = 8;

    private readonly Dictionary<string, string> hashes = [];
    private ContentCatalog catalog = new("", [], []);

    /// <summary>Where the content lies that the game brought along.</summary>
    protected virtual string OwnFolder => AssetFolder.Root;

    private static string CatalogPath => FileReader.GetPersistentPath(AssetFolder.Fetched, ContentCatalog.CatalogFile);

    /// <summary>Takes up the catalog of the last time.</summary>
    public virtual void Initialise()
    {
        try
        {
            if (FileReader.Read(CatalogPath) is { } text) catalog = ContentCatalog.Read(text);
        }
        catch (Exception error) { Log.Warn($"The catalog of the content cannot be read: {error.Message}"); }
    }

    /// <summary>The versions of newer catalogs; nothing where nobody could say.</summary>
    public virtual async Task<IReadOnlyList<string>?> FindUpdates()
    {
        try
        {
            var version = ExtraUtils.ByteToString(await Fetch(ContentCatalog.VersionFile));
            return version == catalog.Version ? [] : [version];
        }
        catch (Exception error)
        {
            Log.Warn($"The content's version: {error.Message}");
            return null;
        }
    }

    /// <summary>Takes in the new catalog, and adds to the list the keys of all content that changed with it.</summary>
    public virtual ContentOperation UpdateCatalogs(List<string> changedKeys) => ContentOperation.Run("The content's catalog", async operation =>
    {
        var text = ExtraUtils.ByteToString(await Fetch(ContentCatalog.CatalogFile,
            read => operation.Report(operation.Downloaded + read, operation.Downloaded + read)));
        var (old, now) = (catalog, ContentCatalog.Read(text));
        changedKeys.AddRange(now.Keys.Where(key => key.Value.Any(file => now.Files.GetValueOrDefault(file) != old.Files.GetValueOrDefault(file)))
            .Select(static key => key.Key));
        FileWriter.WriteToFile(CatalogPath, text);
        catalog = now;
    });

    /// <summary>The bytes that are still to be fetched for this content; 0 when all of it is here.</summary>
    public virtual long SizeLeft(params IEnumerable<string> keys) => Missing(keys).Sum(static file => file.Value.Size);

    /// <summary>What this content takes on the disk, once all of it is there. What several keys share counts once.</summary>
    public long SizeOf(params IEnumerable<string> keys) => keys.SelectMany(FilesOf).Distinct().Sum(file => catalog.Files.GetValueOrDefault(file)?.Size ?? 0);

    public virtual ContentOperation Download(params IEnumerable<string> keys) => ContentOperation.Run("The content", async operation =>
    {
        var missing = new Queue<KeyValuePair<string, ContentFile>>(Missing(keys));
        var (there, total) = (0L, missing.Sum(static file => file.Value.Size));
        if (total == 0) return;
        operation.Report(0, total);
        try { await Task.WhenAll(Enumerable.Range(0, AtOnce).Select(_ => FetchNext())); }
        finally { Game.Service<AssetStore>().Rescan(); }

        // All of this runs on the game's thread, in turns.
        async Task FetchNext()
        {
            while (missing.TryDequeue(out var next))
            {
                try { await Take(next.Key, next.Value, read => operation.Report(there += read, total)); }
                catch
                {
                    missing.Clear();
                    throw;
                }
            }
        }
    });

    /// <summary>Forgets what was fetched for these keys; what the game brought along stays.</summary>
    public virtual void Clear(params IEnumerable<string> keys)
    {
        foreach (var path in keys.SelectMany(FilesOf).Distinct().Select(PathOf).Where(File.Exists)) File.Delete(path);
        hashes.Clear();
        Game.Service<AssetStore>().Rescan();
    }

    /// <summary>Some of it was fetched, and can be cleared.</summary>
    public bool HasFetched(string key) => FilesOf(key).Select(PathOf).Any(File.Exists);

    public bool HasFetchedAny => catalog.Files.Keys.Any(name => File.Exists(PathOf(name)));

    public void CleanCache() => Clear(catalog.Keys.Keys);

    private async Task Take(string name, ContentFile file, Action<int> progress)
    {
        var path = PathOf(name);
        var content = await Fetch(name, progress);
        if (HashOf(content) != file.Hash) throw new InvalidDataException($"{name} arrived damaged.");
        // Half a file would hide the whole one that the game brought along.
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        Files.Write(path, content, waitsForDisk: false);
        hashes[path] = file.Hash;
    }

    public string[] FilesOf(string key) => catalog.Keys.GetValueOrDefault(key, []);

    private IEnumerable<KeyValuePair<string, ContentFile>> Missing(IEnumerable<string> keys) => keys.SelectMany(FilesOf)
        .Distinct().Where(catalog.Files.ContainsKey)
        .Select(name => KeyValuePair.Create(name, catalog.Files[name])).Where(file => !IsHere(file.Key, file.Value));

    /// <summary>A fetched file hides the game's own one, so it alone decides.</summary>
    private bool IsHere(string name, ContentFile file)
    {
        var path = PathOf(name);
        if (!File.Exists(path)) path = Path.Combine(OwnFolder, name);
        if (new FileInfo(path) is not { Exists: true } found || found.Length != file.Size) return false;
        if (!hashes.TryGetValue(path, out var hash)) hashes[path] = hash = HashOf(File.ReadAllBytes(path));
        return hash == file.Hash;
    }

    /// <exception cref="InvalidDataException">The name leads out of the folder.</exception>
    private static string PathOf(string name)
    {
        if (Path.IsPathRooted(name) || name.Split('/', '\\').Contains("..")) throw new InvalidDataException($"\"{name}\" is no name of content.");
        return Path.Combine(Game.Current.Host.DataFolder, AssetFolder.Fetched, name);
    }

    private static string HashOf(ReadOnlySpan<byte> content) => Convert.ToHexStringLower(SHA256.HashData(content));

    private static async Task<byte[]> Fetch(string file, Action<int>? progress = null)
    {
        var address = AppConfig.Servers.Api + ContentCatalog.Root + file;
        await using var stream = await Game.Service<NetworkDevice>().Http.OpenAsync(address);
        using var content = new MemoryStream();
        var buffer = new byte[128 * 1024];
        while (true)
        {
            using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(AppConfig.DefaultApiTimeoutSec));
            var read = await stream.ReadAsync(buffer, limit.Token);
            if (read == 0) return content.ToArray();
            content.Write(buffer, 0, read);
            progress?.Invoke(read);
        }
    }
}
