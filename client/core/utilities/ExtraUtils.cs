using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Texts for timers and sizes, value mapping, unique numbers and delayed actions.</summary>
public static partial class ExtraUtils
{
    private static readonly string[] Units = ["B", "KB", "MB", "GB", "TB"];
    private static readonly int[] HeapsFrom = [int.MinValue, 100, 250, 300, 500, 1000, 5000, 10000, 50000];

    /// <summary>The side from which something slides in.</summary>
    public enum Direction { Left = 1, Right = -1, Bottom = 2, Up = -2 }

    /// <summary>The two largest units: 2D 5H, 3H 10M, 59M, 12S.</summary>
    public static string GetTimerFormat(TimeSpan span) =>
        span.Days >= 1 ? $"{span.Days}D {span.Hours}H"
        : span.Hours >= 1 ? $"{span.Hours}H {span.Minutes}M"
        : span.Minutes >= 1 ? $"{span.Minutes}M"
        : $"{span.Seconds}S";

    /// <summary>At most two decimals: 1.5 KB, 1023 B.</summary>
    public static string FormatBytes(long bytes, bool withSuffix)
    {
        double value = bytes;
        var unit = 0;
        for (; bytes >= 1024 && unit < Units.Length - 1; unit++)
        {
            value = bytes / 1024.0;
            bytes /= 1024;
        }
        var number = value.ToString("0.##", CultureInfo.InvariantCulture);
        return withSuffix ? $"{number} {Units[unit]}" : number;
    }

    /// <summary>The picture of so many coins: nine heaps, from a single one to a treasure.</summary>
    public static string GetCoinRewardIcon(int amount) => $"CoinIcon_{HeapOf(amount)}";

    public static string GetGemRewardIcon(int amount) => $"GemIcon_{HeapOf(amount)}";

    private static int HeapOf(int amount) => 1 + Array.FindLastIndex(HeapsFrom, from => amount >= from);

    /// <summary>Maps a value between two ranges and stays within the second.</summary>
    public static float Map(float current1, float current2, float target1, float target2, float value) =>
        target1 + (target2 - target1) * (current1 == current2 ? 0 : Math.Clamp((value - current1) / (current2 - current1), 0, 1));

    /// <summary>Maps a value between two ranges, also beyond their ends.</summary>
    public static float Remap(float value, float in1, float in2, float out1, float out2) => (value - in1) * (out2 - out1) / (in2 - in1) + out1;

    /// <summary>How much of the way to its goal goes in so many seconds what follows it softly: the same at any rate of pictures.</summary>
    public static float GetExponentialLerpValue(float dt) => 1 - MathF.Exp(-100 * dt);

    /// <summary>"1h 30m" is 5400. Weeks, days, hours and minutes count; anything else adds nothing.</summary>
    /// <exception cref="FormatException">A part has no whole number before its unit.</exception>
    public static long ParseIntervalToSeconds(string interval)
    {
        long seconds = 0;
        foreach (var part in interval.Split(' '))
        {
            if (part.Length == 0) throw new FormatException($"\"{interval}\" is no interval.");
            var count = int.Parse(part.AsSpan(0, part.Length - 1), CultureInfo.InvariantCulture);
            seconds += count * part[^1] switch { 'w' => 604800L, 'd' => 86400L, 'h' => 3600L, 'm' => 60L, _ => 0L };
        }
        return seconds;
    }

    /// <summary>A number that nobody else draws, never negative.</summary>
    public static long GetUniqueNumber() => BitConverter.ToInt64(MD5.HashData(Guid.NewGuid().ToByteArray())) & long.MaxValue;

    /// <summary>Numbers that were given out and not taken back.</summary>
    public static List<int> RandomNumberList => Game.Service<GivenNumbers>().Numbers;

    private sealed class GivenNumbers { public readonly List<int> Numbers = []; }

    /// <summary>1 to 9999, and one that nobody has now.</summary>
    /// <exception cref="InvalidOperationException">All of them are given out.</exception>
    public static int GetUniqueRandomInteger()
    {
        const int most = 9999;
        var given = RandomNumberList;
        if (given.Count >= most) throw new InvalidOperationException("All numbers are given out.");
        int number;
        do number = Game.Current.Chance.Int(1, most + 1);
        while (given.Contains(number));
        given.Add(number);
        return number;
    }

    public static void RemoveRandomInteger(int number) => RandomNumberList.Remove(number);
    public static void ClearAllRandomNumber() => RandomNumberList.Clear();

    /// <summary>How many of so many things stand in the first row and in the second: up to six need only one.</summary>
    public static (int First, int Second) GetSplitCount(int count) => count < 7 ? (count, 0) : ((count + 1) / 2, count / 2);

    /// <summary>The name of the current tour's things, such as its offers in the shop: tour_1 to tour_7.</summary>
    public static string GetCurrentTour() => $"tour_{(DataContainer.Instance.toursData.currentTourIndex is >= 0 and <= 6 and var index ? index + 1 : 1)}";

    private static readonly JsonSerializerOptions Fields = new() { IncludeFields = true };

    /// <summary>The kind stands beside the thing, so that nobody takes it for another.</summary>
    private sealed record Packed(string Kind, JsonElement Thing);

    /// <summary>A whole thing as bytes; nothing for nothing.</summary>
    public static byte[]? ObjectToByteArray<T>(T thing) =>
        thing == null ? null : JsonSerializer.SerializeToUtf8Bytes(new Packed(typeof(T).FullName!, JsonSerializer.SerializeToElement(thing, Fields)));

    /// <returns>Nothing where the bytes are another thing, or none.</returns>
    public static T? ByteArrayToObject<T>(byte[] bytes)
    {
        try
        {
            return JsonSerializer.Deserialize<Packed>(bytes) is { } packed && packed.Kind == typeof(T).FullName ? packed.Thing.Deserialize<T>(Fields) : default;
        }
        catch (JsonException) { return default; }
    }

    public static byte[] StringToByteArray(string text) => Encoding.UTF8.GetBytes(text);
    public static byte[] ConvertToByteArray(ArraySegment<byte> view) => [.. view];

    public static string ByteToString(ReadOnlySpan<byte> bytes) => Encoding.UTF8.GetString(bytes);

    /// <summary>Empties the data folder.</summary>
    public static void ClearPersistentPath() => Files.ClearData();

    /// <summary>So many milliseconds an echo takes to a machine and back.</summary>
    public static async Task<long> Ping(string host)
    {
        using var ping = new System.Net.NetworkInformation.Ping();
        return (await ping.SendPingAsync(host, int.MaxValue)).RoundtripTime;
    }

    /// <returns>The time itself where no echo has come in it.</returns>
    public static async Task<long> PingWithTimeout(string host, int timeoutMs)
    {
        using var ping = new System.Net.NetworkInformation.Ping();
        return await ping.SendPingAsync(host, timeoutMs) is { Status: System.Net.NetworkInformation.IPStatus.Success } echo ? echo.RoundtripTime : timeoutMs;
    }

    public static IEnumerable<Wait> DelayedAction(float delay, Action? action)
    {
        yield return Wait.Seconds(delay);
        action?.Invoke();
    }

    /// <summary>2.5 pictures are three; none is now.</summary>
    public static IEnumerable<Wait> WaitForFrames(float frameCount, Action? action)
    {
        for (; frameCount > 0; frameCount--) yield return Wait.NextFrame;
        action?.Invoke();
    }

    /// <summary>Tries at least once, each time for a moment, to have a lock for itself. Where it never gets it, nothing is done.</summary>
    public static void LockedExecute(Action? action, object lockObject, int timeoutRetries)
    {
        const int moment = 10;
        for (var tries = Math.Max(1, timeoutRetries); tries > 0; tries--)
        {
            if (!Monitor.TryEnter(lockObject, moment)) continue;
            try { action?.Invoke(); }
            finally { Monitor.Exit(lockObject); }
            return;
        }
    }

    public static void SafeExecute(Action? action, Action<Exception> handler)
    {
        try { action?.Invoke(); }
        catch (Exception error) when (error is not OutOfMemoryException) { handler(error); }
    }

    /// <summary>The nearest one below of that name: children first, then theirs, one after the other.</summary>
    public static SceneObject? FindDeepChild(SceneObject parent, string name) =>
        parent.Children.FirstOrDefault(child => child.Name == name)
        ?? parent.Children.Select(child => FindDeepChild(child, name)).FirstOrDefault(static found => found != null);

    /// <summary>A set that is there and not hidden.</summary>
    public static bool isScene_CurrentlyLoaded(string sceneName) => SceneManagement.Instance.Find(sceneName) is { ActiveSelf: true };

    public static IEnumerable<Wait> DelayedActionEndOfFrame(Action? action)
    {
        yield return Wait.EndOfFrame;
        action?.Invoke();
    }

    /// <summary>Slides an object in from one side, from 500 units away, or from 600 above or below.</summary>
    public static void ShowWithAnimation(Widget? thing, float inTime, Direction direction, float initialPos, float delay = 0, Action? callback = null) =>
        thing.ShowWithAnimation(inTime, (int)direction, initialPos, delay, callback, direction is Direction.Bottom or Direction.Up ? 600 : 500);
}
