namespace Quorvale;

/// <summary>Notices that the clients leave join those of the game: the desktop tells them, also when the game is off.</summary>
internal sealed class DesktopNotices : INativeClass
{
    public object? Call(string method, object?[] with)
    {
        switch (method)
        {
            case "scheduleNotification":
                PushNotificationManager.Instance.Schedule((int)with[4]!, (string)with[1]!, (string)with[2]!, DateTimeOffset.FromUnixTimeSeconds((long)with[0]!));
                ONDEXHandler.Send("OnScheduleLocalNotificationCallback", new BaseResult());
                break;
            case "cancelLocalNotification": PushNotificationManager.Instance.CancelNotification((int)with[0]!); break;
            case "cancelAllNotifications":
                foreach (var notice in PushNotificationManager.Instance.Scheduled.ToArray()) PushNotificationManager.Instance.CancelNotification(notice.Id);
                break;
        }
        return null;
    }
}
