using Quorvale.Engine;

namespace Quorvale;

/// <summary>Holds a screen while something comes that it cannot be shown without, and tells how much of it is there.</summary>
public sealed class OnDemandResourceManager : Component
{
    private Widget screenBlocker = null!;
    private Bar downloading = null!;
    private int awaited;

    public static OnDemandResourceManager Instance => Overlays.Get<OnDemandResourceManager>(Overlays.Loading);

    /// <summary>Comes back when the content is there, at once where nothing is left to fetch; false when it does not come.</summary>
    public async Task<bool> Need(string key)
    {
        if (DownloadManager.IsDownloaded(key)) return true;
        ShowDownloadingState(0, 0);
        awaited++;
        var isThere = await DownloadManager.Fetch(key, ShowDownloadingState);
        if (--awaited == 0 && !IsDestroyed) screenBlocker.SetActive(false);
        return isThere;
    }

    protected override void OnCreated()
    {
        screenBlocker = new Widget(Object, "blocker") { Place = Place.Fill(), CatchesPointer = true };
        downloading = new Bar(screenBlocker) { Place = Place.Bottom(140, 700, 60) };
        screenBlocker.SetActive(false);
    }

    private void ShowDownloadingState(long there, long total)
    {
        if (IsDestroyed) return;
        screenBlocker.SetActive(true);
        downloading.Text = total > 0 ? $"DOWNLOADING {DownloadManager.Describe(there, total)}" : "DOWNLOADING";
        downloading.Value = total > 0 ? (float)there / total : 0;
    }
}
