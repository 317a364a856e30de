/*
 * Stands in for a push service on a machine that has none. Requests with a completion only store
 * it and return: no native call is made and no refusal is given, so a caller must not hold up the
 * game until it hears. The public methods that take a text pass it to the stored callback, should
 * such a text come. Each kind of request has one field, and a later request of that kind replaces
 * the earlier callback.
 */
using ONDEX.Internal;

namespace ONDEX;

/// <summary>
/// Numbering starts at 1, so a variable left at its default of 0 is neither of the two.
/// </summary>
public enum PushPlatform { Firebase = 1, Ravlo = 2 }

public sealed class LocalNotificationStrategy
{
    public bool RequestNotificationPermissionIfNotGranted, RequestExactSchedulingPermissionIfNotGranted, FallbackToInExactMode;
}

public sealed class CurrentRegistrationToken : BaseResult
{
    public string token = "";
}

public sealed class GetTokenResult : BaseResult
{
    public string data = "";
}

public interface IONDEXPush
{
    void RegisterPush();
    void ScheduleNotification(long timestamp, string title, string message, int badge, int notificationId,
        LocalNotificationStrategy strategy, Action<BaseResult>? completion);
    void CancelAllNotifications();
    void CancelLocalNotification(int notificationId);
    void SetAndroidPushConfig(PushPlatform platform, byte[] largeLogoData, byte[] smallLogoData);
    void SetDeviceToken(byte[] token);
    void SetNotificationHandler(Action<string>? handler);
    void SubscribeTopic(string topic, Action<BaseResult>? completion);
    void UnSubscribeTopic(string topic, Action<BaseResult>? completion);
    void GetCurrentRegistrationToken(Action<CurrentRegistrationToken>? completion);
    void RequestNotificationPermission(Action<BaseResult>? completion);
    void RequestExactLocalNotificationPermission(Action<BaseResult>? completion);
    bool IsAlarmServiceAvailable();
    bool IsNotificationPermissionGranted();
    bool IsExactNotificationAllowed();
    void OpenSystemSettings();
}

/// <summary>
/// News that a server pushes to a telephone. Nobody pushes anything to a desktop: whoever waits hears what the machine tells later, if it ever does. What the
/// game itself reminds of goes through <see cref="Quorvale.PushNotificationManager"/>.
/// </summary>
public sealed class ONDEXPush : IONDEXPush
{
    /// <summary>
    /// Kept apart by kind of request, not by topic or notification id. If id 1 and then id 2 are
    /// scheduled, only the second completion is left, and it would hear an answer about either.
    /// </summary>
    private Action<BaseResult>? _scheduleNotificationCb, _subscribeTopicCb, _unSubscribeTopicCb, _requestNotificationPermissionCb,
        _requestExactLocalNotificationPermissionCb;
    private Action<CurrentRegistrationToken>? _getCurrentRegistrationTokenCb;
    private Action<string>? _notificationHandler;

    /// <summary>
    /// Does nothing, and needn't be called before the other methods: none of them depends on it.
    /// </summary>
    public void RegisterPush() { }

    public void ScheduleNotification(long timestamp, string title, string message, int badge, int notificationId,
        LocalNotificationStrategy strategy, Action<BaseResult>? completion) =>
        _scheduleNotificationCb = completion;

    /// <summary>
    /// Nothing has been scheduled through this class, so there is nothing to take back. A
    /// completion stored by ScheduleNotification stays where it is.
    /// </summary>
    public void CancelAllNotifications() { }
    public void CancelLocalNotification(int notificationId) { }
    public void SetAndroidPushConfig(PushPlatform platform, byte[] largeLogoData, byte[] smallLogoData) { }
    public void SetDeviceToken(byte[] token) { }
    /// <summary>
    /// Takes the place of the former handler; null turns it off, and what arrives then is dropped,
    /// not saved for the next one.
    /// </summary>
    public void SetNotificationHandler(Action<string>? handler) => _notificationHandler = handler;
    public void SubscribeTopic(string topic, Action<BaseResult>? completion) => _subscribeTopicCb = completion;
    public void UnSubscribeTopic(string topic, Action<BaseResult>? completion) => _unSubscribeTopicCb = completion;
    public void GetCurrentRegistrationToken(Action<CurrentRegistrationToken>? completion) => _getCurrentRegistrationTokenCb = completion;
    public void RequestNotificationPermission(Action<BaseResult>? completion) => _requestNotificationPermissionCb = completion;
    public void RequestExactLocalNotificationPermission(Action<BaseResult>? completion) => _requestExactLocalNotificationPermissionCb = completion;
    /// <summary>
    /// This answer and the two below are fixed. They don't change after a permission is requested,
    /// so a loop that asks until one is granted would never end.
    /// </summary>
    public bool IsAlarmServiceAvailable() => false;
    public bool IsNotificationPermissionGranted() => false;
    public bool IsExactNotificationAllowed() => false;
    public void OpenSystemSettings() { }

    public void OnScheduleLocalNotificationCallback(string msg) => _scheduleNotificationCb.Hear(msg);
    public void OnSubscribeTopicCallback(string msg) => _subscribeTopicCb.Hear(msg);
    public void OnUnSubscribeTopicCallback(string msg) => _unSubscribeTopicCb.Hear(msg);
    public void OnGetCurrentRegistrationToken(string msg) => _getCurrentRegistrationTokenCb.Hear(msg);
    public void OnRequestNotificationPermission(string msg) => _requestNotificationPermissionCb.Hear(msg);
    public void OnRequestExactLocalNotificationPermission(string msg) => _requestExactLocalNotificationPermissionCb.Hear(msg);
    /// <summary>
    /// The handler gets the text as it came, whereas the other callbacks get a result read from it.
    /// Making sense of it is the handler's task.
    /// </summary>
    public void OnNotificationReceived(string msg) => _notificationHandler?.Invoke(msg);
}
