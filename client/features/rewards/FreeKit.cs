using Quorvale.Engine;

namespace Quorvale;

/// <summary>A kit for nothing, every few hours. It waits beside the slots, or tells how long it still takes.</summary>
public sealed class FreeKit
{
    public const string FreeChestId = "62fdeba7f31ab12352250421";

    private readonly KitTile tile;
    private bool isClaiming;
    private int shownSecond = -1;

    public Place Place { set => tile.Place = value; }
    public float Scale { set => tile.Scale = value; }

    public FreeKit(SceneObject row) => tile = new KitTile(row, OnClick) { Name = "free kit", Bag = "bag", Size = KitPanel.Slot };

    private static Api.Chest? Kit => DataContainer.Instance.chestHolder.GetChest(FreeChestId);

    /// <summary>Whole days count, and a clock that was set back never makes one wait longer than a whole turn.</summary>
    public static TimeSpan GetRemainingTimeToOpenChest
    {
        get
        {
            var turn = TimeSpan.FromSeconds(Kit?.UnlockTime ?? 0);
            var left = turn - UserSession.Instance.Kits.GetFreeChestRemainingTime();
            // Nobody waits for parts of a second.
            return left < TimeSpan.FromSeconds(1) ? TimeSpan.Zero : left < turn ? left : turn;
        }
    }

    /// <summary>Shows what is true now. Whoever is away hears of it when it is ready.</summary>
    public void CheckKit()
    {
        shownSecond = -1;
        Update();
        if (GetRemainingTimeToOpenChest > TimeSpan.Zero)
            PushNotificationManager.Instance.ScheduleNotification(NotificationType.FreeChest, Constants.NotificationMessage.Free_Chest,
                TimeUtils.GetTime() + GetRemainingTimeToOpenChest, "Free_Chest");
    }

    public void Update()
    {
        var left = (int)GetRemainingTimeToOpenChest.TotalSeconds;
        if (left == shownSecond) return;
        shownSecond = left;
        tile.IsReady = left == 0;
        tile.Text = left == 0 ? "FREE" : left >= 3600 ? $"{left / 3600:00}H:{left / 60 % 60:00}M" : $"{left / 60:00}M:{left % 60:00}S";
    }

    private void OnClick()
    {
        if (GetRemainingTimeToOpenChest > TimeSpan.Zero)
            GenericToastMsg.Instance.ShowToast(ToastIcon.None, $"FREE KITS ARE AVAILABLE\nEVERY {Kit!.UnlockTime / 3600} HOURS", GenericToastMsg.Short);
        else if (InternetChecker.connected) _ = StartClaim();
        else Trouble.Tell("CHECK INTERNET CONNECTION");
    }

    private async Task StartClaim()
    {
        if (isClaiming) return;
        isClaiming = true;
        var gains = await UserSession.Instance.Kits.ClaimFreeChestAsync();
        isClaiming = false;
        if (tile.IsDestroyed) return;
        CheckKit();
        if (gains != null) Showcase.Open(gains, Kit);
    }
}
