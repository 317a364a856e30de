namespace Quorvale.Engine;

public enum LogLevel { Info, Warn, Error, None }

/// <summary>One line a message. Tests listen to it: a game that logs an error has not passed.</summary>
public static class Log
{
    private static readonly Lock Gate = new();

    /// <summary>What is less important is not printed: QUORVALE_LOG=Warn.</summary>
    private static readonly LogLevel Least = Enum.TryParse<LogLevel>(Environment.GetEnvironmentVariable("QUORVALE_LOG"), true, out var least) ? least : LogLevel.Info;

    /// <summary>Hears every line of the current game's thread, whatever its level.</summary>
    [field: ThreadStatic] public static Action<LogLevel, string>? Listener { get; set; }

    public static void Info(string text) => Write(LogLevel.Info, text);
    public static void Warn(string text) => Write(LogLevel.Warn, text);
    public static void Error(string text) => Write(LogLevel.Error, text);
    public static void Error(string where, Exception error) => Write(LogLevel.Error, $"{where}: {error}");

    private static void Write(LogLevel level, string text)
    {
        Listener?.Invoke(level, text);
        if (level < Least) return;
        lock (Gate) Console.Error.WriteLine(level == LogLevel.Info ? text : $"{level.ToString().ToLowerInvariant()}: {text}");
    }
}
