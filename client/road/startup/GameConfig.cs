using System.Globalization;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The first step of a start: is this device good enough, and is this version new here?</summary>
public sealed class GameConfig
{
    /// <summary>The preference by which a new version knows that it is one.</summary>
    internal const string GameVersion = "GameVersion";

    /// <summary>Megabytes above which a device always draws sixty pictures a second.</summary>
    private const int PlentyOfMemory = 4500;

    public static GameConfig Instance => Game.Service<GameConfig>();

    public void Init()
    {
        var device = Device.Instance;
        Game.Current.Host.TargetFrameRate = TargetFrameRate(device.RefreshRate, device.MemoryMegabytes);
        if (!CheckForDeviceCompat(device.MemoryMegabytes))
        {
            UIFrame.Instance!.ShowPanel(UIController.UIPanelName.DeviceNotSupport);
            return;
        }
        DataClearCheck();
        CheckDeviceConfig();
    }

    /// <summary>Asks for the terms the first time, and for a login afterwards.</summary>
    public void CheckDeviceConfig()
    {
        ShowTermsWindow();
        InitializeAnalytics();
        PushNotificationManager.Instance.Init();
    }

    public static bool CheckForDeviceCompat(int megabytes) => megabytes >= AppConfig.minimumSystemMemory;

    /// <param name="preferredRate">The screen's own; 0 where it tells none.</param>
    public static int TargetFrameRate(double preferredRate, int megabytes) =>
        megabytes > PlentyOfMemory ? 60 : preferredRate > 0 ? (int)preferredRate : 30;

    /// <summary>
    /// Another version than last time begins with a clean sheet: it asks for the terms and the login again, and all settings are those of the first day.
    /// Files from before a certain one are of no use.
    /// </summary>
    public static void CleanCacheCheck(string version)
    {
        var last = Preferences.GetText(GameVersion);
        if (last == version) return;
        var wasIn = Preferences.GetInt(AuthPopup.Authenticated) == 1;
        if (last != "" && decimal.TryParse(version, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var now)
            && now <= AppConfig.AddressableWipedVersion)
            ExtraUtils.ClearPersistentPath();
        Preferences.DeleteAll(but: Belongings.IsPrecious);
        Preferences.Set(GameVersion, version);
        if (wasIn) Preferences.Set(AuthPopup.ComesBack, 1);
    }

    /// <summary>After the login: files that another version has written since the last one are of no use.</summary>
    public static void ClearData()
    {
        var last = Preferences.GetText(Constants.AppVersion);
        if (last == AppConfig.Version) return;
        if (last != "") ExtraUtils.ClearPersistentPath();
        Preferences.Set(Constants.AppVersion, AppConfig.Version);
    }

    /// <summary>Counts the first three launches.</summary>
    public static void UpdateGameLaunchCounter() =>
        Preferences.Set(Constants.PlayerPrefNames.GameLaunchCounter, Math.Min(Preferences.GetInt(Constants.PlayerPrefNames.GameLaunchCounter) + 1, 3));

    private static void DataClearCheck()
    {
        CleanCacheCheck(AppConfig.Version);
        Preferences.Delete(LaunchCounter);
        Preferences.Delete(LastCounter);
        Preferences.Set(Constants.PlayerPrefNames.KitSlotFullWarning, 0);
    }

    /// <summary>The lobby compares the two before it offers a survey.</summary>
    internal const string LaunchCounter = "LaunchCounter", LastCounter = "LastCounter";

    private static void ShowTermsWindow() =>
        UIFrame.Instance!.ShowPanel(Preferences.GetInt(Constants.TermsKey) == 0 ? UIController.UIPanelName.TermsPopup : UIController.UIPanelName.AuthPopup);

    /// <summary>The last session ended when the game was paused last. A time that nobody can read ends nothing.</summary>
    private static void InitializeAnalytics()
    {
        if (DateTimeOffset.TryParse(Preferences.GetText(AppService.PauseTime), CultureInfo.InvariantCulture, out var time))
            AnalyticsDetail.SendPlayerLogout(time, Preferences.GetText(AppService.SessionID));
        AnalyticsDetail.Begin();
    }
}
