using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Notices are kept with the preferences, and whoever sits in the menus when one is due reads it there; what comes due while the game is off
/// is past when it starts again.
/// </summary>
public sealed class DesktopNotification : INotification
{
    private const string Kept = "Notifications";

    private readonly List<Notice> scheduled = Read();

    /// <param name="Id">0 for notices that nothing replaces.</param>
    public sealed record Notice(int Id, string Title, string Text, DateTimeOffset Time, string Data, string Icon, bool ShowInForeground);

    public IReadOnlyList<Notice> Scheduled => scheduled;

    public void InitChannel(string channelId, string channelName) { }
    public bool IsPermissionGranted() => true;
    public PermissionState GetPermissionStatus() => PermissionState.None;

    public void ClearNotification() => Change(static notices => notices.RemoveAll(static notice => notice.Time <= TimeUtils.GetTime()));
    public void CancelNotification(int customID) => Change(notices => notices.RemoveAll(notice => notice.Id == customID));

    public NotificationState GetNotificationStatus(int id) =>
        scheduled.Exists(notice => notice.Id == id) ? NotificationState.Scheduled : NotificationState.NotScheduled;

    public void SendNotification(NotificationDetail kind, string text, DateTimeOffset fireTime, string intentData) =>
        Add(kind.customID, kind, text, fireTime, intentData);
    public void SendNotificationWithoutCustomId(NotificationDetail kind, string text, DateTimeOffset fireTime, string intentData) =>
        Add(0, kind, text, fireTime, intentData);

    public void UpdateNotification(NotificationDetail kind, string text, DateTimeOffset fireTime, string intentData)
    {
        CancelNotification(kind.customID);
        SendNotification(kind, text, fireTime, intentData);
    }

    /// <summary>The next notice that is due, and not due any more once it was taken.</summary>
    public Notice? TakeDue()
    {
        if (scheduled.Find(static notice => notice.Time <= TimeUtils.GetTime()) is not { } due) return null;
        Change(notices => notices.Remove(due));
        return due;
    }

    private void Add(int id, NotificationDetail kind, string text, DateTimeOffset time, string data)
    {
        Change(notices => notices.Add(new Notice(id, kind.title, text, time, data, kind.smallIcon, kind.showInForeground)));
        Log.Info($"Notice for {time:g}: {text}");
    }

    private void Change(Action<List<Notice>> change)
    {
        var count = scheduled.Count;
        change(scheduled);
        if (scheduled.Count != count) PlayerPrefsHelper.Keep(Kept, scheduled);
    }

    private static List<Notice> Read() => PlayerPrefsHelper.Read<List<Notice>>(Kept) ?? [];
}
