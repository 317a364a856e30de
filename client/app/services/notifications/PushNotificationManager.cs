using Quorvale.Engine;
using static Quorvale.Constants;

namespace Quorvale;

/// <summary>Notices that call the player back: a kit that is ready, the reward of the day, friends who have moved ahead.</summary>
public sealed class PushNotificationManager : Singleton<PushNotificationManager>
{
    private readonly DesktopNotification notification = new();
    private CancellationTokenSource? isBack;

    /// <summary>
    /// Nobody is disturbed between a match's first page and its last, nor while he looks at what he has won: what comes due there is told afterwards.
    /// </summary>
    public bool MayDisturb { get; set; } = true;

    public IReadOnlyList<DesktopNotification.Notice> Scheduled => notification.Scheduled;

    private static NotificationDetail[] Kinds => DataContainer.Instance.pushNotificationData;

    /// <summary>Notices that are past disappear when the game starts and whenever the lobby opens.</summary>
    public void Init()
    {
        notification.InitChannel(AppConfig.NotificationChannelId, AppConfig.NotificationChannelName);
        notification.ClearNotification();
        NotificationAnalyticsData();
    }

    /// <summary>Whoever has come by a notice is counted, once.</summary>
    private static void NotificationAnalyticsData()
    {
        if (Game.Current.Host.OpenedBy is not { } opening) return;
        Game.Current.Host.OpenedBy = null;
        AnalyticsDetail.WarningPopupEvent(opening.Data, opening.Text);
    }

    /// <summary>A new notice takes the place of one of the same kind. A kind that nobody has described is never told.</summary>
    public void ScheduleNotification(NotificationType type, string text, DateTimeOffset fireTime, string intentData)
    {
        if (Array.Find(Kinds, kind => kind.type == type) is not { } kind) return;
        if (notification.GetNotificationStatus(kind.customID) == NotificationState.Scheduled) notification.UpdateNotification(kind, text, fireTime, intentData);
        else notification.SendNotification(kind, text, fireTime, intentData);
    }

    /// <summary>Invites a new player back after one, three and five days.</summary>
    public void ScheduleAutoNotification()
    {
        if (Array.Find(Kinds, static kind => kind.type == NotificationType.Install) is not { } kind) return;
        var now = TimeUtils.GetTime();
        notification.SendNotificationWithoutCustomId(kind, NotificationMessage.Day_1_Install, now.AddHours(24), "Day_1");
        notification.SendNotificationWithoutCustomId(kind, NotificationMessage.Day_3_Install, now.AddHours(72), "Day_3");
        notification.SendNotificationWithoutCustomId(kind, NotificationMessage.Day_5_Install, now.AddHours(120), "Day_5");
    }

    /// <summary>For developers: one of every kind in three minutes, to see what the desktop makes of them.</summary>
    public void ScheduleAllNotification()
    {
        var soon = TimeUtils.GetTime().AddMinutes(3);
        Send(NotificationType.Install, NotificationMessage.Day_1_Install, "Day_1");
        Send(NotificationType.Install, NotificationMessage.Day_3_Install, "Day_3");
        Send(NotificationType.Install, NotificationMessage.Day_5_Install, "Day_5");
        for (var slot = 1; slot <= 4; slot++) Send(NotificationType.Chest, NotificationMessage.Chest_Open, $"Chest_Slot_{slot}");
        Send(NotificationType.FreeChest, NotificationMessage.Free_Chest, "Free_Chest");
        Send(NotificationType.Daily_Login, NotificationMessage.Daily_Login_Bonus, "Daily_Login");

        void Send(NotificationType type, string text, string data)
        {
            if (Array.Find(Kinds, kind => kind.type == type) is { } kind) notification.SendNotificationWithoutCustomId(kind, text, soon, data);
        }
    }

    /// <summary>News of this moment. Whoever is in a match reads them afterwards.</summary>
    public void Tell(string title, string text) =>
        notification.SendNotificationWithoutCustomId(new NotificationDetail(NotificationType.Install, title, 0, "", "", showInForeground: true),
            TextBlock.Escape(text == "" ? title : $"{title}: {text}"), TimeUtils.GetTime(), "News");

    /// <summary>Whoever has turned to another window is told there that something waits for him here.</summary>
    public static void CallBack(string title, string text)
    {
        if (!Game.Current.Host.IsInFront && SettingData.Instance.hasReminders) Game.Current.Host.Notify(title, text);
    }

    public void CancelNotification(NotificationType type)
    {
        if (Array.Find(Kinds, kind => kind.type == type) is { } kind) CancelNotification(kind.customID);
    }

    public void CancelNotification(int customID) => notification.CancelNotification(customID);
    public void ClearNotification() => notification.ClearNotification();

    protected override void OnCreated()
    {
        base.OnCreated();
        // He is back, and reads here what comes due.
        Game.Current.Host.LeaveReminders([]);
        Run(TellDue());
    }

    /// <summary>While the window is minimised, no frames come: the desktop tells what comes due.</summary>
    protected override void OnPaused(bool paused)
    {
        isBack?.Cancel();
        isBack = null;
        if (!paused || !SettingData.Instance.hasReminders) return;
        var (host, back) = (Game.Current.Host, (isBack = new()).Token);
        foreach (var notice in Scheduled)
            if (notice.Time - TimeUtils.GetTime() is { Ticks: > 0 } wait)
                _ = Task.Delay(wait, back).ContinueWith(_ => host.Notify(notice.Title, notice.Text), back,
                    TaskContinuationOptions.OnlyOnRanToCompletion, TaskScheduler.Default);
    }

    protected override void OnDestroyed() => isBack?.Cancel();

    /// <summary>The game ends, and what is still to come is left with the desktop.</summary>
    protected override void OnQuitting()
    {
        var now = TimeUtils.GetTime();
        if (SettingData.Instance.hasReminders)
            Game.Current.Host.LeaveReminders([.. Scheduled.Where(notice => notice.Time > now)
                .Select(static notice => new Reminder(notice.Title, notice.Text, notice.Time, notice.Data))]);
    }

    private IEnumerable<Wait> TellDue()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            if (UIFrame.Instance == null || !MayDisturb || Showcase.IsOpen || notification.TakeDue() is not { ShowInForeground: true } due) continue;
            GenericToastMsg.Instance.ShowToast(ToastIcon.Gift, due.Text);
            CallBack(due.Title, due.Text);
        }
    }
}
