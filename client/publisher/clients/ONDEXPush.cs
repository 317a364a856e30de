namespace Quorvale;

public enum PushPlatform { Firebase = 1, Ravlo = 2 }

/// <summary>What may be asked of the player so that a notice comes at its time.</summary>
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

/// <summary>
/// Notices of this machine. Those of the game itself go by <see cref="PushNotificationManager"/>, which a notice from here joins; nothing comes from outside,
/// so there are no topics and no address to send to.
/// </summary>
public sealed class ONDEXPush
{
    private const string Feature = "features.PushFeature";

    internal readonly Waiting<BaseResult> _scheduleNotificationCb = new(), _subscribeTopicCb = new(), _unSubscribeTopicCb = new(), _requestNotificationPermissionCb = new(),
        _requestExactLocalNotificationPermissionCb = new();
    internal readonly Waiting<CurrentRegistrationToken> _getCurrentRegistrationTokenCb = new();
    internal Action<string>? _notificationHandler { get; private set; }

    public void RegisterPush() { }
    public void SetAndroidPushConfig(PushPlatform platform, byte[] largeLogoData, byte[] smallLogoData) { }
    public void SetDeviceToken(byte[] token) { }
    public void OpenSystemSettings() { }

    /// <param name="timestamp">In seconds.</param>
    /// <param name="notificationId">A second notice of the same number takes the place of the first.</param>
    public void ScheduleNotification(long timestamp, string title, string message, int badge, int notificationId, LocalNotificationStrategy strategy, Action<BaseResult> completion)
    {
        _scheduleNotificationCb.For(completion);
        Call("scheduleNotification", timestamp, title, message, badge, notificationId);
    }

    public void CancelAllNotifications() => Call("cancelAllNotifications");
    public void CancelLocalNotification(int notificationId) => Call("cancelLocalNotification", notificationId);
    public void SubscribeTopic(string topic, Action<BaseResult> completion) => _subscribeTopicCb.For(completion);
    public void UnSubscribeTopic(string topic, Action<BaseResult> completion) => _unSubscribeTopicCb.For(completion);
    public void GetCurrentRegistrationToken(Action<CurrentRegistrationToken> completion) => _getCurrentRegistrationTokenCb.For(completion);
    public void RequestNotificationPermission(Action<BaseResult> completion) => _requestNotificationPermissionCb.For(completion);
    public void RequestExactLocalNotificationPermission(Action<BaseResult> completion) => _requestExactLocalNotificationPermissionCb.For(completion);
    public void SetNotificationHandler(Action<string> handler) => _notificationHandler = handler;
    public bool IsAlarmServiceAvailable() => false;
    public bool IsNotificationPermissionGranted() => false;
    public bool IsExactNotificationAllowed() => false;

    private static void Call(string method, params object?[] arguments) => NativeSide.Current.Call(Feature, method, arguments);
}
