using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Keeps the heavy content current and on the device: at the start that of all tours where the player can go, later on whatever he asks for.
/// </summary>
public sealed partial class DownloadManager
{
    private readonly List<string> updatedObjects = [], addressableKeys = [];

    public static DownloadManager Instance => Game.Service<DownloadManager>();

    /// <summary>All that can be fetched by itself.</summary>
    public List<CategoryData> categoryDatas { get; } =
    [
        new(DownloadableCategory.Tours, [.. Enumerable.Range(0, 7).Select(static tour =>
            new DownloadableItemsData(TourSign.Of(tour), $"Tour {tour + 1}", "Its grounds, indoor and outdoor", $"Tour_{tour}"))]),
        new(DownloadableCategory.Legends, [new("squad", "Legends", "Every legend you can sign", "Legends")]),
        new(DownloadableCategory.Inventory, [new("shirt", "Outfits and gear", "Pictures of everything your legends wear and hold", "Inventory")]),
        new(DownloadableCategory.Audio, [new("music", "Music and sounds", "Songs, crowds and the crack of a well-hit ball", "Audio")]),
    ];

    private static ContentStore Store => Game.Service<ContentStore>();

    /// <summary>The keys of the tours that the start fetched.</summary>
    public IReadOnlyList<string> InitialKeys() => addressableKeys;

    /// <summary>The grounds of a tour, counted from 0.</summary>
    public DownloadableItemsData OfTour(int tour) => CategoryOf(DownloadableCategory.Tours)!.downloadableItemsDatas[tour];

    public int NumberOf(DownloadableItemsData tour) => CategoryOf(DownloadableCategory.Tours)!.downloadableItemsDatas.IndexOf(tour);

    /// <summary>The item whose content stands under this key.</summary>
    public DownloadableItemsData? Find(DownloadableCategory category, string bundleURL) =>
        CategoryOf(category)?.downloadableItemsDatas.Find(item => item.bundleURL == bundleURL);

    /// <summary>
    /// Fetches one item while the game goes on. The screen that asked hears how it went; when it has closed meanwhile, a toast tells the player.
    /// An item that is on its way already tells whoever asked last.
    /// </summary>
    /// <param name="onDownloadProgress">Hears the bytes that are there, those that there will be, and the share from 0 to 1.</param>
    /// <param name="screenId">The number of the screen's id, for <see cref="ReleaseSubscribe(DownloadableCategory, int)"/>.</param>
    public void DowloadBundle(DownloadableCategory category, string bundleURL, Action<ContentOperation>? onCompleteAction,
        Action<long, long, float>? onDownloadProgress, int screenId)
    {
        if (CategoryOf(category) == null) Log.Info("No category available");
        if (Find(category, bundleURL) is not { } item) return;
        item.screenId = screenId;
        item.Init(item.asyncOperation is { IsDone: false } running ? running : Store.Download(bundleURL), onCompleteAction, onDownloadProgress);
    }

    /// <summary>What was asked for comes all the same.</summary>
    public void ReleaseSubscribe(DownloadableCategory category, string bundleURL) => Find(category, bundleURL)?.ResetCallback();

    /// <summary>To be called by a screen that closes. What it asked for comes all the same.</summary>
    /// <param name="category">The first item of this category that the screen asked for;
    /// <see cref="DownloadableCategory.Total"/> for all of all categories.</param>
    public void ReleaseSubscribe(DownloadableCategory category, int screenId)
    {
        if (category != DownloadableCategory.Total) CategoryOf(category)?.downloadableItemsDatas.Find(item => item.screenId == screenId)?.ResetCallback();
        else
            foreach (var item in categoryDatas.SelectMany(static each => each.downloadableItemsDatas))
                if (item.screenId == screenId) item.ResetCallback();
    }

    /// <summary>Measures what is still to come of every item, one a frame.</summary>
    public async Task Init()
    {
        foreach (var item in categoryDatas.SelectMany(static each => each.downloadableItemsDatas))
        {
            Measure(item);
            await Delay.Frames(1);
        }
    }

    /// <summary>Brings an item's state up to date; one that is on its way stays so.</summary>
    public static void Measure(DownloadableItemsData item)
    {
        if (item.asyncOperation is { IsDone: false }) return;
        item.totalDownloadSize = Store.SizeLeft(item.bundleURL);
        item.downloadState = item.totalDownloadSize == 0 ? DownloadState.Downloaded : DownloadState.Download;
    }

    private CategoryData? CategoryOf(DownloadableCategory category) => categoryDatas.Find(each => each.downloadableCategory == category);
}
