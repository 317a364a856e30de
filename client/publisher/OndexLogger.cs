using Quorvale.Engine;

namespace Quorvale;

public enum OndexLoggerType { None = 0, Verbose = 1, Info = 2, Error = 9, Alert = 999 }

/// <summary>Takes lines of the clients. A line that nobody takes is never put together.</summary>
public interface IOndexLoggerSink
{
    void Log(Func<string> message, OndexLoggerType type);
}

/// <summary>What the clients of <see cref="ONDEXHandler"/> tell of their work, apart from the game's own log. Names, passwords and proofs of a login have no place here.</summary>
public sealed class OndexLogger
{
    /// <summary>In the order in which they came; one that came twice hears twice.</summary>
    private readonly List<IOndexLoggerSink> sinks = [];

    /// <summary>What is less important than this is not told; nothing at all with None.</summary>
    public static OndexLoggerType Type { get => Shared.type; set => Shared.type = value; }

    private OndexLoggerType type = OndexLoggerType.Verbose;

    public static OndexLogger Shared => Game.Service<OndexLogger>();

    public void AddSink(IOndexLoggerSink sink) => sinks.Add(sink);
    public void Clear() => sinks.Clear();

    public static void Error(Func<string> message) => Tell(message, OndexLoggerType.Error);
    public static void Info(Func<string> message) => Tell(message, OndexLoggerType.Info);
    public static void Verbose(Func<string> message) => Tell(message, OndexLoggerType.Verbose);

    /// <summary>To all who listen, whatever <see cref="Type"/> says.</summary>
    public static void Log(Func<string> message, OndexLoggerType type)
    {
        foreach (var sink in Shared.sinks) sink.Log(message, type);
    }

    public static bool ShouldLog(OndexLoggerType logType) => Type >= OndexLoggerType.Verbose && logType >= Type;

    private static void Tell(Func<string> message, OndexLoggerType type)
    {
        if (ShouldLog(type)) Log(message, type);
    }
}

/// <summary>Into the game's log.</summary>
public sealed class OndexConsoleLoggerSink : IOndexLoggerSink
{
    public void Log(Func<string> message, OndexLoggerType type)
    {
        switch (type)
        {
            case OndexLoggerType.None: break;
            case OndexLoggerType.Error: Engine.Log.Error("[ONDEX]: " + message()); break;
            case OndexLoggerType.Alert: Engine.Log.Warn("[ONDEX]: " + message()); break;
            default: Engine.Log.Info("[ONDEX]: " + message()); break;
        }
    }
}
