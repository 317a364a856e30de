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

    /// <summary>Processors that draw slowly whatever their memory, as they name themselves.</summary>
    private static readonly string[] LowEndProcessors =
    [
        "sdm7", "sdm4", "sdm6", "mediatek", "mt6580", "mt6735", "mt6737", "mt6750", "mt6762", "mt6765", "mt6771", "mt6795", "mt6797",
        "mt8735", "mt8735b", "mt8735d", "mt8735m", "mt8737", "mt8739", "mt8752", "mt8752m", "sc8830", "sc9830", "sc9832",
    ];

    /// <summary>Share of the window's points that are drawn along each side, for each <see cref="QualityType"/>.</summary>
    private static readonly float[] renderScales = [0.7f, 0.85f, 1, 1];

    private bool isClose;

    public static DeviceIdentification Instance => Game.Service<DeviceIdentification>();

    public event Action? onSettingsChange;

    public QualityType currentConfiguration { get; private set; } = QualityType.High;

    /// <summary>The best pictures for which this machine has memory. No machine is let to <see cref="QualityType.Ultra"/> yet.</summary>
    public static QualityType Best =>
        IdentifyDeviceQuality(Device.Instance.Model, Device.Instance.MemoryMegabytes, RemoteConfigService.Instance.RemoteConfigData);

    public static QualityType Recommended => (QualityType)Math.Clamp(Preferences.GetInt(Constants.PlayerPrefNames.RecommendedConfig), 0, 3);

    public void Init()
    {
        var stored = Preferences.GetInt(Constants.PlayerPrefNames.CurrentConfig, Undetected);
        if (!Enum.IsDefined((QualityType)stored))
        {
            stored = Math.Min((int)Best, (int)Renderer.Instance.Recommended);
            Preferences.Set(Constants.PlayerPrefNames.RecommendedConfig, stored);
        }
        ChangeQualityConfiguration((QualityType)stored);
    }

    public void ChangeQualityConfiguration(QualityType type)
    {
        currentConfiguration = type;
        Renderer.Instance.Quality = (Quality)type;
        FitScale(isClose);
        Preferences.Set(Constants.PlayerPrefNames.CurrentConfig, (int)type);
        onSettingsChange?.Invoke();
    }

    /// <summary>Legends who stand close are drawn with all their points, whatever the player chooses meanwhile.</summary>
    public void SetBestRenderScale() => FitScale(isClose = true);

    public void ResetToCurrentConfig() => FitScale(isClose = false);

    private void FitScale(bool best) => Renderer.Instance.Scale = best ? 1 : RenderScale;

    /// <summary>What the player has chosen for this quality; each keeps its own.</summary>
    public float RenderScale
    {
        get => Math.Clamp(Preferences.GetFloat(ScaleKey, renderScales[(int)currentConfiguration]), 0.4f, 1);
        set
        {
            Preferences.Set(ScaleKey, value);
            FitScale(isClose);
        }
    }

    /// <summary>What it has written down of this machine.</summary>
    public static bool Keeps(string preference) => preference is Constants.PlayerPrefNames.RecommendedConfig or Constants.PlayerPrefNames.CurrentConfig
        || preference.StartsWith(Constants.PlayerPrefNames.CustomizedConfig, StringComparison.Ordinal);

    private string ScaleKey => $"{Constants.PlayerPrefNames.CustomizedConfig}_{currentConfiguration}";

    public static QualityType IdentifyDeviceQuality(string model, int megabytes, RemoteConfigData thresholds)
    {
        var isLarge = megabytes > thresholds.High || megabytes > thresholds.Medium;
        if (IsLowEndProcessor(model)) return isLarge ? QualityType.Medium : QualityType.Low;
        return isLarge ? QualityType.High : megabytes > thresholds.Low ? QualityType.Medium : QualityType.Low;
    }

    private static bool IsLowEndProcessor(string model) =>
        model == "n/a" || LowEndProcessors.Any(each => model.Contains(each, StringComparison.OrdinalIgnoreCase));
}
