using System.Globalization;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The first step of a start: is this device good enough, and is this version new here?</summary>
public sealed class GameConfig
{
    private const string GameVersion = "GameVersion";

    public static GameConfig Instance => Game.Service<GameConfig>();

    public void Init()
    {
        if (!CheckForDeviceCompat(Device.Instance.MemoryMegabytes))
        {
            UIFrame.Instance!.ShowPanel(UIController.UIPanelName.DeviceNotSupport);
            return;
        }
        CleanCacheCheck(AppConfig.Version);
        Preferences.Delete("LaunchCounter");
        Preferences.Delete("LastCounter");
        Preferences.Set(Constants.PlayerPrefNames.KitSlotFullWarning, 0);
        CheckDeviceConfig();
    }

    /// <summary>Asks for the terms the first time, and for a login afterwards.</summary>
    public void CheckDeviceConfig()
    {
        UIFrame.Instance!.ShowPanel(Preferences.GetInt(Constants.TermsKey) == 0 ? UIController.UIPanelName.TermsPopup : UIController.UIPanelName.AuthPopup);
        ReportLastPause();
        PushNotificationManager.Instance.Init();
    }

    public static bool CheckForDeviceCompat(int megabytes) => megabytes >= AppConfig.minimumSystemMemory;

    /// <summary>Another version than last time begins with fresh preferences, and up to a certain one with an empty data folder.</summary>
    internal static void CleanCacheCheck(string version)
    {
        var last = Preferences.GetText(GameVersion);
        if (last == version) return;
        if (last != "" && float.Parse(version, CultureInfo.InvariantCulture) <= AppConfig.AddressableWipedVersion) ExtraUtils.ClearPersistentPath();
        Preferences.DeleteAll();
        Preferences.Set(GameVersion, version);
    }

    /// <summary>Counts the first three launches.</summary>
    public static void UpdateGameLaunchCounter() =>
        Preferences.Set(Constants.PlayerPrefNames.GameLaunchCounter, Math.Min(Preferences.GetInt(Constants.PlayerPrefNames.GameLaunchCounter) + 1, 3));

    /// <summary>The last session ended when the game was paused last.</summary>
    private static void ReportLastPause()
    {
        if (DateTimeOffset.TryParse(Preferences.GetText(AppService.PauseTime), CultureInfo.InvariantCulture, out var time))
            AnalyticsDetail.SendPlayerLogout(time, Preferences.GetText(AppService.SessionID));
        Preferences.Delete(AppService.PauseTime);
    }
}
