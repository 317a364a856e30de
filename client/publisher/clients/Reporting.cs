namespace Quorvale;

/// <summary>Tells a social network what happens in the game.</summary>
public interface IFacebookLogger
{
    void EnableAutoLog(bool enable);
    void EnableCollectAdvertiserID(bool enable);
    void LogEvent(string eventName, Dictionary<string, string> parameters);
    void LogEvent(string eventName, double valueToSum, Dictionary<string, string> parameters);
}

/// <summary>Hands it all to the machine. This desktop tells nobody: see <see cref="DesktopSide"/>.</summary>
internal sealed class NativeEventLogger : IFacebookLogger
{
    private const string Delegate = "features.FacebookLoggerDelegate";

    public void EnableAutoLog(bool enable) => NativeSide.Current.Call(Delegate, "enableAutoLog", enable);
    public void EnableCollectAdvertiserID(bool enable) => NativeSide.Current.Call(Delegate, "enableCollectAdvertiserID", enable);
    public void LogEvent(string eventName, Dictionary<string, string> parameters) => LogEvent(eventName, 0, parameters);
    public void LogEvent(string eventName, double valueToSum, Dictionary<string, string> parameters) => NativeSide.Current.Call(Delegate, "logEvent", eventName, valueToSum, new Dictionary<string, string>(parameters));
}

/// <summary>Takes what a service of others would count, and keeps it to itself: figures go to the player's own backend, by <see cref="Analytics.BaseDetails"/>.</summary>
public sealed class ONDEXFirebaseAnalytics
{
    public void Enable(bool allowAdPersonalization) { }
    public void Disable() { }
    public void DisableAdPersonalization() { }
    public void LogEvent(string eventName, string key, string value) { }
    public void LogEvent(string eventName, Dictionary<string, string> parameters) { }
    public void SetDefaultEventParameters(Dictionary<string, string> parameters) { }
    public void ClearDefaultEventParameters() { }
    public void SetUserProperty(string name, string value) { }
    public void SetUserId(string userId) { }
}

/// <summary>Crashes are told to nobody: they stand in log.txt, which the player may send.</summary>
public sealed class ONDEXFirebaseCrashlytics
{
    public void Enable(bool allowAdPersonalization) { }
    public void Disable() { }
    public void SetUserId(string userId) { }
    public void Log(string content) { }
    public void SetCustomKey(string key, object value) { }
    public void RecordError(string message) { }
}
