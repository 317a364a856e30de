using Quorvale.Engine;

namespace Quorvale;

// What may stand between a player and the game: a new version, maintenance, the time of early access.
public sealed partial class LoadingController
{
    private static async Task PassGates()
    {
        var told = RemoteConfigService.Instance.RemoteConfigData;
        var isAcknowledged = Preferences.GetInt(Constants.MaintenanceKey) != 0;
        if (told.ForceUpdateStatus && AppConfig.Version != told.LastForceUpdate) await Notice(AppInfoPopup.ForceUpdate);
        if (told.MaintenanceWindow && !isAcknowledged) await Notice(AppInfoPopup.MaintenancePopup);
        if (told.EarlyWindow) await Notice(AppInfoPopup.EarlyAccessEnd);
        else if (told.EarlyOpenWindow && !isAcknowledged) await Notice(AppInfoPopup.EarlyAccessStart);
    }

    /// <summary>Ends when the player has acknowledged the notice; some can only be left by quitting.</summary>
    private static Task Notice(AppInfoPopup kind)
    {
        var acknowledged = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.MaintenancePopup, new MaintenanceProperty(() => acknowledged.TrySetResult(), kind));
        return acknowledged.Task;
    }
}
