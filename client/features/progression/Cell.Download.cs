namespace Quorvale;

// A tour can only be played when its grounds are on the device.
public sealed partial class Cell
{
    private const int Screen = (int)UIController.UIWindowName.TourWindow;

    /// <summary>The download of this tour's grounds. All of the best tiers share one.</summary>
    private DownloadableItemsData GetRespectiveTourLabel() => DownloadManager.Instance.OfTour(mItemData.tourIndex);

    private void ShowContent()
    {
        var item = GetRespectiveTourLabel();
        DownloadManager.Measure(item);
        if (item.downloadState == DownloadState.Downloading) DownloadTour();
        else ShowDownloadState(item);
    }

    /// <summary>Begins to fetch it, or follows what is on its way.</summary>
    private void DownloadTour()
    {
        var item = GetRespectiveTourLabel();
        var tour = mItemData.tourIndex;
        DownloadManager.Instance.DowloadBundle(DownloadableCategory.Tours, item.bundleURL, _ => { if (IsStill()) ShowContent(); }, (there, total, share) =>
        {
            if (!IsStill()) return;
            progressionIcon.Value = share;
            progressionIcon.Text = $"{ExtraUtils.FormatBytes(there, false)}/{ExtraUtils.FormatBytes(total, true)}";
        }, Screen);
        ShowDownloadState(item);

        // Cards are used again for other tours.
        bool IsStill() => !IsDestroyed && mItemData.tourIndex == tour;
    }

    private void ShowDownloadState(DownloadableItemsData item)
    {
        entryButton.SetActive(item.downloadState == DownloadState.Downloaded);
        downloadBtn.SetActive(item.downloadState == DownloadState.Download);
        progressionIcon.SetActive(item.downloadState == DownloadState.Downloading);
        downloadBtn.Text = $"DOWNLOAD  {ExtraUtils.FormatBytes(item.totalDownloadSize, true)}";
    }
}
