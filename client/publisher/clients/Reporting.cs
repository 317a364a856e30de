/*
 * Gives the game three reporting contracts, for social network events, analytics and crash
 * reports, that it can call without knowing whether anything listens. SocialLogger passes its
 * calls to the machine through NativeSide. The other implementations have empty bodies, so their
 * calls return at once and keep nothing. None of the classes holds state, so no order of calls is
 * required.
 */
using ONDEX.Internal;

namespace ONDEX;

// Other companies' books of what players do. This game writes its own figures, for its own backend: what is told here goes no further.

public interface IFacebookLogger
{
    void EnableAutoLog(bool enable);
    void EnableCollectAdvertiserID(bool enable);
    void LogEvent(string eventName, Dictionary<string, string> parameters);
    /// <summary>
    /// The overload with a number to be added up. The one without it is for events that carry only
    /// names and texts.
    /// </summary>
    void LogEvent(string eventName, double valueToSum, Dictionary<string, string> parameters);
}

/// <summary>Asks the machine, which may know a social network.</summary>
public sealed class SocialLogger : IFacebookLogger
{
    /// <summary>
    /// The name under which the machine's side is addressed. Both sides must spell it alike. Inside
    /// this class it hides System.Delegate.
    /// </summary>
    private const string Delegate = "features.FacebookLoggerDelegate";

    public void EnableAutoLog(bool enable) => NativeSide.Current.Call(Delegate, "enableAutoLog", enable);
    public void EnableCollectAdvertiserID(bool enable) => NativeSide.Current.Call(Delegate, "enableCollectAdvertiserID", enable);
    /// <summary>
    /// Goes through the longer overload with 0, which becomes a double. The machine therefore gets
    /// the same three arguments for each event, with or without a value.
    /// </summary>
    public void LogEvent(string eventName, Dictionary<string, string> parameters) => LogEvent(eventName, 0, parameters);
    /// <summary>
    /// Sends a copy of the dictionary, so a caller may reuse or change its own afterwards without
    /// altering what was handed over. An empty dictionary is fine, but null throws while the copy
    /// is made.
    /// </summary>
    public void LogEvent(string eventName, double valueToSum, Dictionary<string, string> parameters) =>
        NativeSide.Current.Call(Delegate, "logEvent", eventName, valueToSum, new Dictionary<string, string>(parameters));
}

/// <summary>For where there is no such network.</summary>
public sealed class SimpleFacebookLogger : IFacebookLogger
{
    public void EnableAutoLog(bool enable) { }
    public void EnableCollectAdvertiserID(bool enable) { }
    /// <summary>
    /// Doesn't look at its arguments, so even a null dictionary passes here, while SocialLogger
    /// would throw on it. Code that must work with both has to pass a dictionary.
    /// </summary>
    public void LogEvent(string eventName, Dictionary<string, string> parameters) { }
    public void LogEvent(string eventName, double valueToSum, Dictionary<string, string> parameters) { }
}

/// <summary>
/// Either a single pair or a whole dictionary can go with an event. The number and type of the
/// arguments choose the overload.
/// </summary>
public interface IFirebaseAnalytics
{
    void DisableAdPersonalization();
    void Enable(bool allowAdPersonalization);
    void Disable();
    void LogEvent(string eventName, string key, string value);
    void LogEvent(string eventName, Dictionary<string, string> parameters);
    void SetDefaultEventParameters(Dictionary<string, string> parameters);
    void ClearDefaultEventParameters();
    void SetUserProperty(string name, string value);
    void SetUserId(string userId);
}

/// <summary>
/// Meets the contract with empty bodies: Enable and Disable change nothing, and default parameters
/// or user properties set here can't be read back.
/// </summary>
public sealed class ONDEXFirebaseAnalytics : IFirebaseAnalytics
{
    public void DisableAdPersonalization() { }
    public void Enable(bool allowAdPersonalization) { }
    public void Disable() { }
    public void LogEvent(string eventName, string key, string value) { }
    public void LogEvent(string eventName, Dictionary<string, string> parameters) { }
    public void SetDefaultEventParameters(Dictionary<string, string> parameters) { }
    public void ClearDefaultEventParameters() { }
    public void SetUserProperty(string name, string value) { }
    public void SetUserId(string userId) { }
}

public interface IFirebaseCrashlytics
{
    void Enable(bool allowAdPersonalization);
    void Disable();
    void SetUserId(string userId);
    void Log(string content);
    void SetCustomKey(string key, string value);
    /// <summary>
    /// The value's type picks the overload: 3 goes to int, 3L to long, 1.5f to float and 1.5 to
    /// double. Removing one can rebind callers without an error: without int, 3 would go to long.
    /// </summary>
    void SetCustomKey(string key, bool value);
    void SetCustomKey(string key, int value);
    void SetCustomKey(string key, long value);
    void SetCustomKey(string key, float value);
    void SetCustomKey(string key, double value);
    void RecordError(string message);
}

/// <summary>
/// Nothing is written or sent, so RecordError leaves no trace here. Whoever needs the message
/// elsewhere must log it separately.
/// </summary>
public sealed class ONDEXFirebaseCrashlytics : IFirebaseCrashlytics
{
    public void Enable(bool allowAdPersonalization) { }
    public void Disable() { }
    public void SetUserId(string userId) { }
    public void Log(string content) { }
    public void SetCustomKey(string key, string value) { }
    public void SetCustomKey(string key, bool value) { }
    public void SetCustomKey(string key, int value) { }
    public void SetCustomKey(string key, long value) { }
    public void SetCustomKey(string key, float value) { }
    public void SetCustomKey(string key, double value) { }
    public void RecordError(string message) { }
}
