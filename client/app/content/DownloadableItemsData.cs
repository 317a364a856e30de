using Quorvale.Engine;

namespace Quorvale;

public enum DownloadableCategory { None, Tours, Legends, Inventory, Audio, Total }

/// <summary>Not on the device yet, there, or on its way.</summary>
public enum DownloadState { Download, Downloaded, Downloading }

/// <summary>What the player can fetch of one kind.</summary>
public sealed record CategoryData(DownloadableCategory downloadableCategory, List<DownloadableItemsData> downloadableItemsDatas);

/// <summary>Something that the player can fetch by itself, and how far that is.</summary>
/// <param name="icon">The name of a pin.</param>
/// <param name="name">What the player calls it.</param>
/// <param name="label">Begins the keys of its content; the tier ends them.</param>
public sealed class DownloadableItemsData(string icon, string name, string description, string label)
{
    public string Icon => icon;
    public string bundleName => name;
    public string bundleDescription => description;
    public string low => label + "_Low";
    public string medium => label + "_Medium";
    public string high => label + "_High";

    /// <summary>The key of its content in the quality that the player chose. The two best tiers share one.</summary>
    public string bundleURL => Preferences.GetInt(Constants.PlayerPrefNames.CurrentConfig) switch { 0 => low, 1 => medium, _ => high };

    /// <summary>The bytes that are still to come, as last measured.</summary>
    public long totalDownloadSize { get; set; }
    public DownloadState downloadState { get; set; }

    /// <summary>The running or last download.</summary>
    public ContentOperation? asyncOperation { get; private set; }

    /// <summary>The screen that started the download, by the number of its id.</summary>
    public int screenId { get; set; }

    /// <summary>Hears the bytes that are there, those that there will be, and the share from 0 to 1.</summary>
    public Action<long, long, float>? downloadProgression { get; private set; }
    public Action<ContentOperation>? onCompleteDownload { get; private set; }

    /// <summary>Follows a download, or lets another screen follow the one that runs.</summary>
    public void Init(ContentOperation operation, Action<ContentOperation>? completeAction, Action<long, long, float>? progressionAction)
    {
        (onCompleteDownload, downloadProgression) = (completeAction, progressionAction);
        if (asyncOperation != operation)
        {
            asyncOperation = operation;
            downloadState = DownloadState.Downloading;
            operation.Progressed += UpdateProgress;
            _ = Finish(operation);
        }
        UpdateProgress(operation);
    }

    public void ResetCallback() => (onCompleteDownload, downloadProgression) = (null, null);

    private void UpdateProgress(ContentOperation operation) => downloadProgression?.Invoke(operation.Downloaded, operation.Total, operation.Fraction);

    private async Task Finish(ContentOperation operation)
    {
        await operation.Ended;
        OnCompleteAction();
    }

    /// <summary>Tells the screen that waits; where there is none any more, the player himself.</summary>
    private void OnCompleteAction()
    {
        // What lies on the disk counts: some of it may be there after all, or have been cleared meanwhile.
        DownloadManager.Measure(this);
        if (onCompleteDownload is { } tell) tell(asyncOperation!);
        else UIFrame.Instance?.ShowPanel(UIController.UIPanelName.ToastMsgPanel, downloadState == DownloadState.Downloaded
            ? new ToastMsgPanelProperties(ToastIcon.NameUpdated, bundleName + " is Downloaded.", 2)
            : new ToastMsgPanelProperties(ToastIcon.Error, bundleName + " download Failed.", 2));
    }
}
