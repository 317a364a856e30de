using System.Security.Cryptography;
using System.Text;
using Api;
using Quorvale.Backend.Tables;

namespace Quorvale.Backend;

/// <summary>The heavy content that games may fetch: grounds, legends, outfits and sounds. A backend without an "assets" folder offers none.</summary>
internal sealed class ContentShelf(string? folder, TourBook tours)
{
    private static readonly string[] Tiers = ["Low", "Medium", "High", "Ultra"];

    private readonly Lazy<ContentCatalog> catalog = new(() => MakeCatalog(folder, tours));

    /// <summary>The folder "assets" beside the program or above it.</summary>
    public static string? FindAssets()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
            if (Directory.Exists(Path.Combine(at.FullName, "assets", "models"))) return Path.Combine(at.FullName, "assets");
        return null;
    }

    /// <summary>What lies at an address; nothing that the catalog doesn't name leaves the folder.</summary>
    public byte[]? Open(string address) => Uri.UnescapeDataString(address[ContentCatalog.Root.Length..]) switch
    {
        ContentCatalog.VersionFile => Encoding.UTF8.GetBytes(catalog.Value.Version),
        ContentCatalog.CatalogFile => Encoding.UTF8.GetBytes(catalog.Value.Write()),
        var file => catalog.Value.Files.ContainsKey(file) ? File.ReadAllBytes(Path.Combine(folder!, file)) : null,
    };

    private static ContentCatalog MakeCatalog(string? folder, TourBook tours)
    {
        if (folder == null) return new ContentCatalog("", [], []);
        var keys = new Dictionary<string, string[]>();
        string[] places = ["models/places/stadium.glb", "models/places/arena.glb"], legends = Names("models", "*_far.glb");
        for (var tour = 0; tour < tours.All.Count; tour++)
            Offer($"Tour_{tour}", [.. places, .. tours.All[tour].Mode.Select(static ground => $"pictures/grounds/ground_{ground.StadiumImg}.webp")]);
        Offer("Legends", [.. legends.SelectMany(Legend)]);
        Offer("Inventory", [.. Names("pictures/outfits", "*"), .. Names("pictures/gear", "*")]);
        Offer("Audio", Names("sounds", "*.ogg"));
        foreach (var legend in legends) keys.Add($"Legend_{Path.GetFileName(legend).Replace("_far.glb", "")}", Legend(legend));
        var files = keys.Values.SelectMany(static all => all).Distinct().Where(file => File.Exists(Path.Combine(folder, file))).AsParallel().AsOrdered()
            .Select(file => (file, Entry: Weigh(Path.Combine(folder, file))))
            // A dictionary made of parallel work is in another order each time, and the version would be, too.
            .ToArray().ToDictionary(static each => each.file, static each => each.Entry);
        var version = SHA256.HashData(Encoding.UTF8.GetBytes(string.Concat(files.Select(static file => file.Key + file.Value.Hash))));
        return new ContentCatalog(Convert.ToHexStringLower(version)[..16], files, keys);

        // All tiers are drawn from the same files.
        void Offer(string name, string[] content) => Array.ForEach(Tiers, tier => keys.Add($"{name}_{tier}", content));

        string[] Names(string below, string pattern) => Directory.Exists(Path.Combine(folder, below))
            ? [.. Directory.GetFiles(Path.Combine(folder, below), pattern)
                .Select(file => $"{below}/{Path.GetFileName(file)}").Order(StringComparer.Ordinal)] : [];

        static string[] Legend(string farFigure) => [farFigure.Replace("_far", ""), farFigure];
    }

    private static ContentFile Weigh(string path)
    {
        using var file = File.OpenRead(path);
        return new ContentFile(file.Length, Convert.ToHexStringLower(SHA256.HashData(file)));
    }
}
