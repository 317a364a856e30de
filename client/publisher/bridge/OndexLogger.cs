namespace ONDEX.Logger;

public enum OndexLoggerType { None = 0, Verbose = 1, Info = 2, Error = 9, Alert = 999 }

/// <summary>Takes lines of the clients. A line that nobody takes is never put together.</summary>
public interface IOndexLoggerSink
{
    void Log(Func<string> message, OndexLoggerType type);
}

/// <summary>Receivers in the order in which they came; one that came twice hears twice.</summary>
public sealed class MulticastDelegate<T>
{
    private readonly List<T> _delegates = [];

    public void Add(T receiver) => _delegates.Add(receiver);
    public void Remove(T receiver) => _delegates.Remove(receiver);
    public void Clear() => _delegates.Clear();

    public void Invoke(Action<T> action)
    {
        foreach (var receiver in _delegates) action(receiver);
    }
}

/// <summary>
/// What the clients of <see cref="ONDEXHandler"/> tell of their work, apart from the game's own log. Names, passwords
/// and proofs of a login have no place here.
/// </summary>
public sealed class OndexLogger
{
    private readonly MulticastDelegate<IOndexLoggerSink> _multicastDelegate = new();
    private OndexLoggerType type = OndexLoggerType.Verbose;

    /// <summary>What is less important than this is not told; nothing at all with None.</summary>
    public static OndexLoggerType Type { get => Shared.type; set => Shared.type = value; }

    public static OndexLogger Shared => Quorvale.Engine.Game.Service<OndexLogger>();

    public void AddSink(IOndexLoggerSink sink) => _multicastDelegate.Add(sink);
    public void RemoveSink(IOndexLoggerSink sink) => _multicastDelegate.Remove(sink);
    public void Clear() => _multicastDelegate.Clear();

    public static void Error(Func<string> message) => Tell(message, OndexLoggerType.Error);
    public static void Info(Func<string> message) => Tell(message, OndexLoggerType.Info);
    public static void Verbose(Func<string> message) => Tell(message, OndexLoggerType.Verbose);

    public static void LogAPIResponse(string path, string method, string response, Exception? error) =>
        Info(() => $"[LumService] url path: {path}\nmethod: {method}\nresponse: {response}\nerror: {error}");

    public static void LogRequest(string path, string method, string parameters, string queryString) =>
        Info(() => $"Generated {method}\nRequestURL: {path}\nparameters: {parameters}\nqueryString: {queryString}");

    /// <summary>To all who listen, whatever <see cref="Type"/> says.</summary>
    public static void Log(Func<string> message, OndexLoggerType type) => Shared._multicastDelegate.Invoke(sink => sink.Log(message, type));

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
            case OndexLoggerType.Error: Quorvale.Engine.Log.Error("[ONDEX]: " + message()); break;
            case OndexLoggerType.Alert: Quorvale.Engine.Log.Warn("[ONDEX]: " + message()); break;
            default: Quorvale.Engine.Log.Info("[ONDEX]: " + message()); break;
        }
    }
}
