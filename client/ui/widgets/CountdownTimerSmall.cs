using Quorvale.Engine;

namespace Quorvale;

/// <summary>Counts down to a time of the backend on a label, in seconds of real time. It lives and ends with its label.</summary>
public sealed class CountdownTimerSmall : Component
{
    private Routine? StopWatchRoutine;

    /// <summary>What was asked for last. It waits while nobody sees the label.</summary>
    private Func<IEnumerable<Wait>>? count;

    public Label TimerText => (Label)Object;

    /// <summary>Whole seconds that were left at the last look.</summary>
    public int currentRemainingTime { get; private set; }

    public void UpdateTimer(string time)
    {
        ResetTimer();
        Object.SetActive(true);
        TimerText.Text = time;
    }

    public void UpdateTimer(long startTime, long endTime, bool stopwatch, string id = "", Action<string>? onTimerFinish = null) =>
        UpdateTimer(startTime, endTime, stopwatch, id, onTimerFinish, null, 0);

    /// <param name="onTimerCallBack">Runs each second while less than so many minutes are left.</param>
    public void UpdateTimer(long startTime, long endTime, bool stopwatch, string id, Action<string>? onTimerFinish,
        Action? onTimerCallBack, int timeToReachinMinutes)
    {
        ResetTimer();
        UpdateTimerText(startTime, endTime);
        if (stopwatch) count = () => Count(startTime, endTime, id, onTimerFinish, onTimerCallBack, timeToReachinMinutes);
        Object.SetActive(true);
    }

    /// <summary>Writes what is left; true when nothing is.</summary>
    public bool UpdateTimerText(long startTime, long endTime) => UpdateTimerText(startTime, endTime, out _, 0);

    public bool UpdateTimerText(long startTime, long endTime, out bool timeReached, int timeToReachinMinutes)
    {
        bool isOver = false, isShort = false;
        var left = TimeUtils.GetTimeRemaining(endTime, ref isOver, ref isShort);
        if (isOver) left = TimeSpan.Zero;
        currentRemainingTime = (int)left.TotalSeconds;
        TimerText.Text = isShort ? $"{left.Minutes:D2}m {left.Seconds:D2}s"
            : left.Days > 0 ? $"{left.Days}d {left.Hours:D2}h"
            : $"{left.Hours:D2}h {left.Minutes:D2}m";
        timeReached = isShort && left.Minutes < timeToReachinMinutes;
        return isOver;
    }

    public void ResetTimer()
    {
        count = null;
        Object.SetActive(false);
    }

    protected override void OnEnabled()
    {
        if (count != null) StopWatchRoutine = Run(count());
    }

    protected override void OnDisabled() => StopWatchRoutine?.Stop();

    private IEnumerable<Wait> Count(long startTime, long endTime, string id, Action<string>? onTimerFinish, Action? onTimerCallBack, int minutes)
    {
        while (true)
        {
            var isOver = UpdateTimerText(startTime, endTime, out var isNear, minutes);
            yield return Wait.RealSeconds(1);
            if (isNear) onTimerCallBack?.Invoke();
            if (!isOver) continue;
            count = null;
            onTimerFinish?.Invoke(id);
            yield break;
        }
    }
}

/// <summary>The hand of a clock, which steps a quarter turn a second.</summary>
public sealed class TimerNeedle : Component
{
    public Widget? ClockNeedle;
    public float timer = 1;

    private float elapsed;

    protected override void OnUpdate()
    {
        if (elapsed <= timer) { elapsed += Time.Delta; return; }
        elapsed = 0;
        var needle = ClockNeedle ?? (Widget)Object;
        needle.Turn = MathF.Round(needle.Turn) switch { 0 or 360 => 270, 270 => 180, 180 => 90, 90 => 0, _ => needle.Turn };
    }
}
