using Quorvale.Engine;

namespace Quorvale;

/// <summary>The clock that the game shares with the backend, and what happens when the game pauses, goes on or starts anew.</summary>
public sealed partial class AppService : Singleton<AppService>
{
    private TimeSpan deltaTime = TimeSpan.Zero;

    /// <summary>The backend's date and time, as far as the game knows it.</summary>
    public static DateTimeOffset ServerTime => TimeUtils.GetTime() + Instance.deltaTime;

    /// <summary>The same in Unix seconds.</summary>
    public static long ServerTimeStamp => ServerTime.ToUnixTimeSeconds();

    public static long GetEpochTime() => TimeUtils.GetUnixTimeStampMilli();
}
