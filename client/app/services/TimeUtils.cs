using Quorvale.Engine;

namespace Quorvale;

/// <summary>Times of the backend, which are Unix seconds, against the clock that the game shares with it.</summary>
public static class TimeUtils
{
    public static long GetUnixTimeStamp() => Time.UtcNow.ToUnixTimeSeconds();
    public static long GetUnixTimeStampMilli() => Time.UtcNow.ToUnixTimeMilliseconds();
    public static long GetCurrentPingTime() => GetUnixTimeStamp();
    public static DateTimeOffset GetTime() => Time.UtcNow.ToLocalTime();

    /// <summary>No calendar goes further than the last day of the year 9998, wherever one lives.</summary>
    public const long LastMoment = 253370764799;

    public static DateTimeOffset GetUnixToLocalTime(long unixTime) => DateTimeOffset.FromUnixTimeSeconds(Math.Clamp(unixTime, 0, LastMoment)).ToLocalTime();

    /// <summary>When so much time will have gone by, as the backend counts it.</summary>
    public static long GetEstimatedTimeFromCurrentTime(TimeSpan span) => (AppService.ServerTime + span).ToUnixTimeSeconds();

    public static long GetEstimatedTimeFromGivenTime(TimeSpan span, long givenTime) => givenTime + (long)span.TotalSeconds;

    /// <summary>The time that has gone by since then; negative when it lies ahead.</summary>
    public static TimeSpan GetTimeRemaing(long unixTime) => AppService.ServerTime - GetUnixToLocalTime(unixTime);

    /// <summary>The time that is left until then, never negative. A second that has begun still counts: no clock stands at nothing before its time.</summary>
    public static TimeSpan GetTimeRemaining(long endTime) =>
        TimeSpan.FromSeconds(Math.Max(0, Math.Ceiling((GetUnixToLocalTime(endTime) - AppService.ServerTime).TotalSeconds)));

    /// <param name="timeReseted">Set when no time is left.</param>
    /// <param name="onlyMinuteSeconds">Set when less than an hour is left.</param>
    public static TimeSpan GetTimeRemaining(long endTime, ref bool timeReseted, ref bool onlyMinuteSeconds)
    {
        var left = GetTimeRemaining(endTime);
        onlyMinuteSeconds |= left.TotalHours < 1;
        timeReseted |= left.TotalSeconds < 1;
        return left;
    }

    public static int GetCurrentDay() => UserSession.Instance.Claims.DailyRewardInfo.Day;

    public static TimeSpan GetDailyRewardTimeRemaining()
    {
        var period = TimeSpan.FromSeconds(DataContainer.Instance.GetConfigValue("daily_rewards", "global_timer", 86400));
        var left = period - GetTimeRemaing(UserSession.Instance.Claims.DailyRewardInfo.Time);
        // After a clock was set back nobody waits longer than a whole turn.
        return left <= TimeSpan.Zero ? TimeSpan.Zero : left < period ? left : period;
    }

    /// <summary>Whether a daily reward waits to be claimed.</summary>
    public static bool DailyRewardHasClaim() => GetCurrentDay() == 0 || (GetCurrentDay() < 7 && GetDailyRewardTimeRemaining() == TimeSpan.Zero);

    /// <summary>Whether all seven days were claimed.</summary>
    public static bool DailyRewardHasEnded() => GetCurrentDay() >= 7;

    /// <summary>All seven were claimed, and the time of the last one is over: the backend knows the first of the next seven.</summary>
    public static bool NewGiftsWait() => DailyRewardHasEnded() && GetDailyRewardTimeRemaining() == TimeSpan.Zero;
}
