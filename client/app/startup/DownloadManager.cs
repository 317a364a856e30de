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

    /// <param name="progress">Hears how many bytes are there, and how many there will be.</param>
    /// <returns>Whether everything is there.</returns>
    public virtual Task<bool> Download(IReadOnlyList<string> keys, Action<long, long> progress) => Task.FromResult(true);
}

/// <summary>Makes sure that the content of all tours is there to which the player can go, and opens the main scene.</summary>
public sealed class DownloadManager
{
    public static DownloadManager Instance => Game.Service<DownloadManager>();

    public async Task CheckForUpdate()
    {
        var download = Game.Service<ContentStore>().Download(InitialKeys(), OnProgress);
        if (!download.IsCompleted)
        {
            UIFrame.Instance!.ShowPanel(UIController.UIPanelName.DownloadPanel);
            Panel?.UpdateProgression("CHECKING FOR RESOURCE UPDATE", 0);
        }
        bool isThere;
        try { isThere = await download; }
        catch (Exception error)
        {
            Log.Error("The content", error);
            isThere = false;
        }
        if (isThere) MainScene.Load();
        else
        {
            UIFrame.Instance!.ShowPanel(UIController.UIPanelName.DownloadPanel);
            Panel?.RetryPopupState(true);
        }
    }

    public static bool IsDownloaded(string key) => Game.Service<ContentStore>().IsThere(key);

    /// <summary>Fetches one thing while the game goes on, and tells the player how it went.</summary>
    /// <param name="name">What the player calls it.</param>
    /// <param name="progress">Hears how much of it is there, from 0 to 1.</param>
    public static async Task<bool> DowloadBundle(string key, string name, Action<float>? progress = null)
    {
        bool isThere;
        try { isThere = await Game.Service<ContentStore>().Download([key], (there, total) => progress?.Invoke(total > 0 ? (float)there / total : 0)); }
        catch (Exception error)
        {
            Log.Error(key, error);
            isThere = false;
        }
        GenericToastMsg.Instance.ShowToast(isThere ? ToastIcon.NameUpdated : ToastIcon.Error, name + (isThere ? " is Downloaded." : " download Failed."));
        return isThere;
    }

    /// <summary>The content of all tours up to the highest that is open, in the device's quality: Tour_0_High.</summary>
    public static IReadOnlyList<string> InitialKeys() =>
        [.. Enumerable.Range(0, DataContainer.Instance.toursData.GetHighestUnlockedTour() + 1)
            .Select(static tour => $"Tour_{tour}_{DeviceIdentification.Instance.currentConfiguration}")];

    private static DownloadPanel? Panel => UIFrame.Instance?.GetPanel<DownloadPanel>(nameof(DownloadPanel));

    private static void OnProgress(long there, long total) => Panel?.UpdateProgression(
        $"DOWNLOADING RESOURCES {ExtraUtils.FormatBytes(there, false)}/{ExtraUtils.FormatBytes(total, true)}", total > 0 ? (float)there / total : 0);
}
