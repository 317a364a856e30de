using Quorvale.Engine;

namespace Quorvale;

/// <summary>How richly the game is drawn. The numbers are stored on players' devices.</summary>
public enum QualityType { Low, Medium, High, Ultra }

/// <summary>
/// Chooses the quality tier of this device at the first start, and keeps the one that the player chose since.
/// </summary>
public sealed class DeviceIdentification
{
    private const int Undetected = -1;

    public static DeviceIdentification Instance => Game.Service<DeviceIdentification>();

    public event Action? onSettingsChange;

    public QualityType currentConfiguration { get; private set; } = QualityType.High;

    public static QualityType Recommended => (QualityType)Math.Clamp(Preferences.GetInt(Constants.PlayerPrefNames.RecommendedConfig), 0, 3);

    public void Init()
    {
        var stored = Preferences.GetInt(Constants.PlayerPrefNames.CurrentConfig, Undetected);
        if (!Enum.IsDefined((QualityType)stored))
        {
            stored = Math.Min((int)Detect(Device.Instance.MemoryMegabytes, RemoteConfigService.Instance.RemoteConfigData), (int)Renderer.Instance.Recommended);
            Preferences.Set(Constants.PlayerPrefNames.RecommendedConfig, stored);
        }
        ChangeQualityConfiguration((QualityType)stored);
    }

    public void ChangeQualityConfiguration(QualityType type)
    {
        currentConfiguration = type;
        Renderer.Instance.Quality = (Quality)type;
        Preferences.Set(Constants.PlayerPrefNames.CurrentConfig, (int)type);
        onSettingsChange?.Invoke();
    }

    /// <summary>Tells once what the game runs on.</summary>
    public static void SendDeviceInfo() => AnalyticsDetail.Send("device_info", $"{Device.Instance.Model} {Device.Instance.MemoryMegabytes} MB {Device.Instance.System}");

    public void ResetConfig() => ChangeQualityConfiguration(Recommended);

    /// <summary>By memory alone: a desktop's processor does not name itself as one of the weak ones.</summary>
    internal static QualityType Detect(int megabytes, RemoteConfigData thresholds) =>
        megabytes > thresholds.High || megabytes > thresholds.Medium ? QualityType.High
        : megabytes > thresholds.Low ? QualityType.Medium : QualityType.Low;
}
