using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Where heavy content comes from. The desktop game brings all of it along, so nothing is ever left to fetch; another store could
/// fetch it from afar, and its failures lead to the panel's retry.
/// </summary>
public class ContentStore
{
    /// <summary>Whether nothing of this content is left to fetch.</summary>
    public virtual bool IsThere(string key) => true;

    /// <summary>The catalogs of which there are newer ones.</summary>
    public virtual Task<IReadOnlyList<string>> FindUpdates() => Task.FromResult<IReadOnlyList<string>>([]);

    /// <returns>The keys of all content that the new catalogs name.</returns>
    public virtual Task<IReadOnlyList<string>> UpdateCatalogs(IReadOnlyList<string> catalogs, Action<long, long> progress) => Task.FromResult<IReadOnlyList<string>>([]);

    /// <param name="progress">Hears how many bytes are there, and how many there will be.</param>
    /// <returns>Whether everything is there.</returns>
    public virtual Task<bool> Download(IReadOnlyList<string> keys, Action<long, long> progress) => Task.FromResult(true);
}

/// <summary>Makes sure that the content of all tours is there to which the player can go, and opens the main scene.</summary>
public sealed class DownloadManager
{
    private readonly List<Listener> listeners = [];

    public static DownloadManager Instance => Game.Service<DownloadManager>();

    /// <summary>Takes in what has changed since the last time, and opens the game. A failed update does not keep the player from what he has.</summary>
    public async Task CheckForUpdate()
    {
        await UpdateContent();
        await DownloadInitialBundle();
    }

    /// <summary>The tours where the player can go: without them there is no game, so he stays here until they have come.</summary>
    public async Task DownloadInitialBundle()
    {
        if (await Try(store => store.Download(InitialKeys(), Tell("DOWNLOADING RESOURCES")), "DOWNLOADING RESOURCES", "The content did not come.")) MainScene.Load();
        else
        {
            UIFrame.Instance!.ShowPanel(UIController.UIPanelName.DownloadPanel);
            Panel?.RetryPopupState(true);
        }
    }

    private static async Task UpdateContent()
    {
        var catalogs = await Try(static store => store.FindUpdates(), "CHECKING FOR RESOURCE UPDATE", "Failed to check catalog updates.");
        if (catalogs is null or []) return;
        Log.Info($"Catalog update found! {catalogs.Count} catalogs need updating.");
        var keys = await Try(store => store.UpdateCatalogs(catalogs, Tell("UPDATING CONTENT")), "UPDATING CONTENT...", "Catalog update failed.");
        if (keys is null) return;
        // A new installation has nothing old that would have to be replaced.
        if (!Preferences.Has(Constants.PlayerPrefNames.AddressableCheck))
        {
            Preferences.Set(Constants.PlayerPrefNames.AddressableCheck, 1);
            return;
        }
        string[] changed = [.. keys.Where(static key => !IsDownloaded(key))];
        if (changed.Length > 0) await Try(store => store.Download(changed, Tell("UPDATING RESOURCES")), "UPDATING RESOURCES...", "Changed content did not come.");
    }

    /// <summary>Shows the panel while the store works, if it takes any time at all; nothing, with an error in the log, where it fails.</summary>
    private static async Task<T?> Try<T>(Func<ContentStore, Task<T>> work, string text, string failure)
    {
        try
        {
            var result = work(Game.Service<ContentStore>());
            if (!result.IsCompleted)
            {
                UIFrame.Instance!.ShowPanel(UIController.UIPanelName.DownloadPanel);
                Panel?.UpdateProgression(text, 0);
            }
            return await result;
        }
        catch (Exception error)
        {
            Log.Error(failure, error);
            return default;
        }
    }

    public static bool IsDownloaded(string key) => Game.Service<ContentStore>().IsThere(key);

    /// <summary>Fetches one thing while the game goes on. The screen that asked hears how it went; when it has closed meanwhile, a toast tells the player.</summary>
    /// <param name="name">What the player calls it.</param>
    /// <param name="screen">The id of the screen, for <see cref="ReleaseSubscribe"/>.</param>
    /// <param name="progress">Hears how many bytes are there, and how many there will be.</param>
    public async Task DowloadBundle(string key, string name, string screen = "", Action<bool>? completed = null, Action<long, long>? progress = null)
    {
        var listener = new Listener(screen) { Completed = completed, Progress = progress };
        listeners.Add(listener);
        var isThere = await Fetch(key, (there, total) => listener.Progress?.Invoke(there, total));
        listeners.Remove(listener);
        if (listener.Completed is { } tell) tell(isThere);
        else GenericToastMsg.Instance.ShowToast(isThere ? ToastIcon.NameUpdated : ToastIcon.Error, name + (isThere ? " is Downloaded." : " download Failed."));
    }

    /// <summary>To be called by a screen that closes: what it asked for comes all the same.</summary>
    public void ReleaseSubscribe(string screen)
    {
        foreach (var listener in listeners)
            if (listener.Screen == screen) (listener.Completed, listener.Progress) = (null, null);
    }

    /// <summary>Fetches one thing; false, with an error in the log, where that fails.</summary>
    internal static async Task<bool> Fetch(string key, Action<long, long> progress)
    {
        try { return await Game.Service<ContentStore>().Download([key], progress); }
        catch (Exception error)
        {
            Log.Error(key, error);
            return false;
        }
    }

    /// <summary>The content of all tours up to the highest that is open, in the device's quality: Tour_0_High.</summary>
    public static IReadOnlyList<string> InitialKeys() =>
        [.. Enumerable.Range(0, DataContainer.Instance.toursData.GetHighestUnlockedTour() + 1)
            .Select(static tour => $"Tour_{tour}_{DeviceIdentification.Instance.currentConfiguration}")];

    private static DownloadPanel? Panel => UIFrame.Instance?.GetPanel<DownloadPanel>(nameof(DownloadPanel));

    /// <summary>12.5/45.6 MB</summary>
    internal static string Describe(long there, long total) => $"{ExtraUtils.FormatBytes(there, false)}/{ExtraUtils.FormatBytes(total, true)}";

    private static Action<long, long> Tell(string what) =>
        (there, total) => Panel?.UpdateProgression($"{what} {Describe(there, total)}", total > 0 ? (float)there / total : 0);

    private sealed class Listener(string screen)
    {
        public string Screen => screen;
        public Action<bool>? Completed { get; set; }
        public Action<long, long>? Progress { get; set; }
    }
}
