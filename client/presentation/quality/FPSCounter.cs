using Quorvale.Engine;

namespace Quorvale;

/// <summary>Counts the pictures that the player gets to see in a second, and reports their average once a minute.</summary>
public sealed class FPSCounter : Component
{
    private int totalFps, totalFpsCount;
    private float metricsWaitSec;

    /// <summary>Shows the latest count, where there is one.</summary>
    public Label? fpsText { get; set; }

    public bool enableFps { get; private set; }
    public bool enableMetricsLog { get; set; } = true;

    /// <summary>Seconds that one count takes.</summary>
    public float frequency { get; set; } = 0.5f;

    /// <summary>Seconds of counts for one report.</summary>
    public float metricsFrequency { get; set; } = 60;

    /// <summary>The latest count.</summary>
    public int fps { get; private set; }

    /// <summary>Hears how many pictures were drawn since the last count.</summary>
    public event Action<int>? Counted;

    protected override void OnEnabled()
    {
        enableFps = true;
        Run(Count());
    }

    protected override void OnDisabled() => enableFps = false;

    private IEnumerable<Wait> Count()
    {
        while (enableFps)
        {
            var (pictures, since) = (Game.Current.Pictures, Time.RealNow);
            yield return Wait.RealSeconds(frequency);
            pictures = Game.Current.Pictures - pictures;
            var now = (int)Math.Round(pictures / (Time.RealNow - since));
            if (fpsText != null && (now != fps || fpsText.Text.Length == 0)) fpsText.Text = now.ToString();
            fps = now;
            Counted?.Invoke(pictures);
            Report();
        }
    }

    private void Report()
    {
        totalFps += fps;
        totalFpsCount++;
        if (enableMetricsLog && metricsWaitSec >= metricsFrequency)
        {
            AnalyticsDetail.WarningPopupEvent("fps", $"{totalFps / totalFpsCount}");
            Analytics.AnalyticsService.Instance.LogFps(totalFps / totalFpsCount);
            totalFps = totalFpsCount = 0;
            metricsWaitSec = 0;
        }
        metricsWaitSec += frequency;
    }
}
