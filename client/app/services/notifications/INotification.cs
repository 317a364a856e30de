namespace Quorvale;

public enum NotificationType { Daily_Login, FreeChest, Chest, Install, League }
public enum NotificationState { Scheduled, NotScheduled }
public enum PermissionState { None, IsFinished, NotRequested, Denied }

/// <summary>One kind of notice: assets/data/notifications.json.</summary>
/// <param name="customID">Notices of the same id take each other's place.</param>
/// <param name="showInForeground">Also told to somebody who plays just now.</param>
public sealed record NotificationDetail(NotificationType type, string title, int customID, string smallIcon, string largeIcon, bool showInForeground);

/// <summary>Where the device keeps notices until they are due.</summary>
public interface INotification
{
    void InitChannel(string channelId, string channelName);
    bool IsPermissionGranted();

    /// <summary>Takes away what has been shown.</summary>
    void ClearNotification();

    void CancelNotification(int customID);

    /// <param name="intentData">Comes back to the game when the notice opens it.</param>
    void SendNotification(NotificationDetail kind, string text, DateTimeOffset fireTime, string intentData);

    void SendNotificationWithoutCustomId(NotificationDetail kind, string text, DateTimeOffset fireTime, string intentData);
    PermissionState GetPermissionStatus();
    NotificationState GetNotificationStatus(int id);
    void UpdateNotification(NotificationDetail kind, string text, DateTimeOffset fireTime, string intentData);
}
