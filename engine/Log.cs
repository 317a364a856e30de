namespace Quorvale.Engine;

public enum LogLevel { Info, Warn, Error, None }

/// <summary>One line a message. Tests listen to it: a game that logs an error has not passed.</summary>
public static class Log
{
    private const int LongestFile = 2_000_000;

    private static readonly Lock Gate = new();
    private static StreamWriter? kept;

    /// <summary>What is less important is not printed: QUORVALE_LOG=Warn.</summary>
    private static readonly LogLevel Least =
        Enum.TryParse<LogLevel>(Environment.GetEnvironmentVariable("QUORVALE_LOG"), true, out var least) ? least : LogLevel.Info;

    /// <summary>Hears every line of the current game's thread, whatever its level.</summary>
    [field: ThreadStatic] public static Action<LogLevel, string>? Listener { get; set; }

    public static void Info(string text) => Write(LogLevel.Info, text);
    public static void Warn(string text) => Write(LogLevel.Warn, text);
    public static void Error(string text) => Write(LogLevel.Error, text);
    public static void Error(string where, Exception error) => Write(LogLevel.Error, $"{where}: {error}");

    /// <summary>Where the lines of this run are kept, whatever their level; nowhere unless somebody has asked for it.</summary>
    public static string File { get; private set; } = "";

    /// <summary>From now on lines are kept there, too. Those of the run before stay beside them, for whoever starts again after a crash.</summary>
    public static void KeepIn(string file)
    {
        lock (Gate)
            try
            {
                kept?.Dispose();
                Directory.CreateDirectory(Path.GetDirectoryName(file)!);
                if (System.IO.File.Exists(file)) System.IO.File.Move(file, Path.ChangeExtension(file, ".before.txt"), overwrite: true);
                (kept, File) = (new StreamWriter(file) { AutoFlush = true }, file);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException) { (kept, File) = (null, ""); }
    }

    private static void Write(LogLevel level, string text)
    {
        Listener?.Invoke(level, text);
        var line = level == LogLevel.Info ? text : $"{level.ToString().ToLowerInvariant()}: {text}";
        lock (Gate)
        {
            if (level >= Least) Console.Error.WriteLine(line);
            if (kept == null || kept.BaseStream.Position > LongestFile) return;
            try { kept.WriteLine($"{DateTime.UtcNow:HH:mm:ss} {line}"); }
            catch (IOException) { kept = null; }
        }
    }
}
