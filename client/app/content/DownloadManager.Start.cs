using Quorvale.Engine;

namespace Quorvale;

// The start: a failed update does not keep the player from what he has; without his tours there is no game, so he stays until they have come.
public sealed partial class DownloadManager
{
    private const int KeysForEachFrame = 8;

    private static DownloadPanel? Panel => UIFrame.Instance?.GetPanel<DownloadPanel>(nameof(DownloadPanel));

    /// <summary>Takes in what has changed since the last time, and opens the main scene.</summary>
    public async Task CheckForUpdate()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.DownloadPanel);
        Panel?.Announce("CHECKING FOR RESOURCE UPDATE");
        Store.Initialise();
        var catalogs = await Store.FindUpdates();
        if (catalogs == null) Log.Error("Failed to check catalog updates.");
        else if (catalogs.Count == 0) Log.Info("No catalog updates available.");
        else await UpdateCatalogs(catalogs.Count);
        await DownloadInitialBundle(DataContainer.Instance.toursData.GetHighestUnlockedTour());
    }

    /// <summary>The content of all tours up to this one, in the device's quality: Tour_0_High.</summary>
    public async Task DownloadInitialBundle(int highestTour)
    {
        addressableKeys.Clear();
        addressableKeys.AddRange(Enumerable.Range(0, highestTour + 1)
            .Select(static tour => $"Tour_{tour}_{DeviceIdentification.Instance.currentConfiguration}"));
        Log.Info($"Content of {addressableKeys.Count} tours: {string.Join(", ", addressableKeys)}");
        if (await Follow(Store.Download(addressableKeys), "DOWNLOADING RESOURCES"))
        {
            UIFrame.Instance!.HidePanel(UIController.UIPanelName.DownloadPanel);
            MainScene.Load();
        }
        else Panel?.RetryPopupState(true);
    }

    private async Task UpdateCatalogs(int count)
    {
        Log.Info($"Catalog update found! {count} catalogs need updating.");
        Panel?.Announce("UPDATING CONTENT...");
        updatedObjects.Clear();
        if (!await Follow(Store.UpdateCatalogs(updatedObjects), "UPDATING CONTENT"))
        {
            Log.Error("Catalog update failed.");
            return;
        }
        Log.Info("Catalogs updated successfully!");
        // A new installation has nothing old that would have to be replaced.
        if (Preferences.Has(Constants.PlayerPrefNames.AddressableCheck)) await DownloadUpdatedBundles();
        else Preferences.Set(Constants.PlayerPrefNames.AddressableCheck, 1);
    }

    private async Task DownloadUpdatedBundles()
    {
        for (var i = updatedObjects.Count - 1; i >= 0; i--)
        {
            if (Store.SizeLeft(updatedObjects[i]) == 0) updatedObjects.RemoveAt(i);
            // Most of them share their files, and those are looked at once.
            if (i % KeysForEachFrame == 0) await Delay.Frames(1);
        }
        if (updatedObjects.Count == 0) return;
        Panel?.Announce("UPDATING RESOURCES...");
        await Follow(Store.Download(updatedObjects), "UPDATING RESOURCES");
    }

    /// <summary>Shows the progress until the work has ended.</summary>
    private static Task<bool> Follow(ContentOperation operation, string what)
    {
        operation.Progressed += now => Panel?.UpdateProgression($"{what} {now.Description}", now.Fraction);
        return operation.Ended;
    }
}
