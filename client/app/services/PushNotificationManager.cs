using Quorvale.Engine;

namespace Quorvale;

public enum NotificationType { Daily_Login, FreeChest, Chest, Install, League }

/// <summary>
/// Notices that call the player back. A desktop shows none while the game is off, so they are kept here, one of a kind, for whoever
/// can show them; each is logged when it is due.
/// </summary>
public sealed class PushNotificationManager : Singleton<PushNotificationManager>
{
    private readonly List<Notice> notices = [];

    public IReadOnlyList<Notice> Scheduled => notices;

    /// <param name="Data">Comes back to the game when the notice opens it.</param>
    public sealed record Notice(NotificationType Type, string Text, DateTimeOffset Time, string Data);

    /// <summary>Notices that are past disappear when the game starts and whenever the lobby opens.</summary>
    public void Init() => notices.RemoveAll(static notice => notice.Time <= TimeUtils.GetTime());

    /// <summary>A new notice takes the place of one of the same kind.</summary>
    public void ScheduleNotification(NotificationType type, string text, DateTimeOffset time, string data)
    {
        notices.RemoveAll(notice => notice.Type == type && notice.Data == data);
        notices.Add(new Notice(type, text, time, data));
        Log.Info($"Notice for {time:g}: {text}");
    }

    /// <summary>Invites a new player back after one, three and five days.</summary>
    public void ScheduleAutoNotification()
    {
        var now = TimeUtils.GetTime();
        ScheduleNotification(NotificationType.Install, Constants.NotificationMessage.Day_1_Install, now.AddHours(24), "Day_1");
        ScheduleNotification(NotificationType.Install, Constants.NotificationMessage.Day_3_Install, now.AddHours(72), "Day_3");
        ScheduleNotification(NotificationType.Install, Constants.NotificationMessage.Day_5_Install, now.AddHours(120), "Day_5");
    }

    public void CancelNotification(NotificationType type) => notices.RemoveAll(notice => notice.Type == type);
}
