using Quorvale.Engine;

namespace Quorvale;

// What may stand between a player and the game: a new version, maintenance, the time of early access.
public sealed partial class LoadingController
{
    private static RemoteConfigData Told => RemoteConfigService.Instance.RemoteConfigData;

    /// <summary>The player has read a notice that only wants to be read.</summary>
    private static bool IsAcknowledged => Preferences.GetInt(Constants.MaintenanceKey) != 0;

    private static async Task PassGates()
    {
        // What was read counts until it is over: the next time he is told again.
        if (!Told.MaintenanceWindow && !Told.EarlyOpenWindow) Preferences.Delete(Constants.MaintenanceKey);
        await ShowForceUpdate();
        await ShowMaintenancePopup();
        await ShowEarlyAccess();
    }

    private static Task ShowForceUpdate() =>
        Told.ForceUpdateStatus && AppConfig.Version != Told.LastForceUpdate ? Notice(AppInfoPopup.ForceUpdate) : Task.CompletedTask;
    private static Task ShowMaintenancePopup() => Told.MaintenanceWindow && !IsAcknowledged ? Notice(AppInfoPopup.MaintenancePopup) : Task.CompletedTask;

    private static Task ShowEarlyAccess() =>
        Told.EarlyWindow ? Notice(AppInfoPopup.EarlyAccessEnd)
        : Told.EarlyOpenWindow && !IsAcknowledged ? Notice(AppInfoPopup.EarlyAccessStart)
        : Task.CompletedTask;

    /// <summary>Ends when the player has acknowledged the notice; some can only be left by quitting.</summary>
    private static Task Notice(AppInfoPopup kind)
    {
        var acknowledged = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        StartRoom.BuildGround();
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.MaintenancePopup, new MaintenanceProperty(() => acknowledged.TrySetResult(), kind));
        return acknowledged.Task;
    }
}
