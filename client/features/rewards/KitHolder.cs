using System.Globalization;
using System.Numerics;
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>One kit slot of the lobby: what lies in it, how long it still takes, and what opening it at once would cost.</summary>
public sealed class KitHolder
{
    public enum KitStatus { eNoKitAvailable, eWaitingForUnlock, eKitTimerRunning, eKitReadyToOpen, eAnotherKitRunning }

    private const float UntilDrop = 0.5f, DropHeight = 200;

    private readonly KitTile tile;
    private UserChests? kit;
    private int shownSecond = -1;

    public KitHolder(SceneObject row, int index, Action<KitHolder> clicked)
    {
        mMyKitIndex = index;
        tile = new KitTile(row, () => clicked(this)) { Name = $"kit {index + 1}", Size = KitPanel.Slot };
    }

    /// <summary>A clock runs only once somebody has started it: the first kit that waits says so. One that runs says what it costs at once.</summary>
    public bool AsksToStart { set => tile.Flag = value ? "START" : GetCurrentKitStatus == KitStatus.eKitTimerRunning ? Price : ""; }

    private string Price => $"{{gem}} {GetGemsCountToUnlock}";

    /// <summary>Where the next kit will lie. Of all empty slots only this one is seen: the others have nothing to say.</summary>
    public bool IsNextToFill
    {
        set
        {
            var isEmpty = GetCurrentKitStatus == KitStatus.eNoKitAvailable;
            tile.SetActive(!isEmpty || value);
            if (isEmpty) tile.Text = "WIN\nA KIT";
        }
    }

    public int mMyKitIndex { get; }
    public KitStatus GetCurrentKitStatus { get; private set; }
    public Chest? GetChest { get; private set; }

    /// <summary>Seconds until it can be opened for nothing. One that has begun counts whole, as in the backend's price.</summary>
    public int Left => kit == null ? 0 : kit.StartTime == 0 ? (int)kit.Duration
        : Math.Max(0, (int)Math.Ceiling((EndTime - AppService.ServerTime).TotalSeconds));

    public DateTimeOffset EndTime => TimeUtils.GetUnixToLocalTime((kit?.StartTime ?? 0) + (kit?.Duration ?? 0));
    public int GetGemsCountToUnlock => GemPrice(Left, GetCurrentKitStatus == KitStatus.eKitTimerRunning);
    public static int GetKeyCountToUnlock => 1;

    /// <summary>It shows what the player's record says now.</summary>
    public bool IsUpToDate => ReferenceEquals(kit, UserSession.Instance.Kits.GetChest(mMyKitIndex));

    /// <summary>Takes what the player's record says of this slot.</summary>
    public void InitKitData(UserChests? chest)
    {
        kit = chest;
        GetChest = chest == null ? null : DataContainer.Instance.chestHolder.GetChest(chest.ChestId);
        SetCurrentKitStatus(chest == null ? KitStatus.eNoKitAvailable
            : chest.StartTime == 0 ? KitStatus.eWaitingForUnlock
            : Left > 0 ? KitStatus.eKitTimerRunning
            : KitStatus.eKitReadyToOpen);
        if (chest == null || UserSession.Instance.Earnings.mRecentReceiveChestIndex != mMyKitIndex) return;
        UserSession.Instance.Earnings.mRecentReceiveChestIndex = -1;
        ShowChestWithAnim();
    }

    /// <summary>Only one clock runs at a time; the other kits wait for it.</summary>
    public void CheckAndUpdatedCurrentKitStatus(bool anyRuns)
    {
        if (GetCurrentKitStatus == KitStatus.eWaitingForUnlock && anyRuns) SetCurrentKitStatus(KitStatus.eAnotherKitRunning);
        else if (GetCurrentKitStatus == KitStatus.eAnotherKitRunning && !anyRuns) SetCurrentKitStatus(KitStatus.eWaitingForUnlock);
    }

    /// <summary>Shows the time; true when it has just run out.</summary>
    public bool UpdateTimerLeft()
    {
        if (GetCurrentKitStatus != KitStatus.eKitTimerRunning) return false;
        var left = Left;
        if (left == shownSecond) return false;
        shownSecond = left;
        (tile.Text, tile.Flag) = (GetTimerText(left), Price);
        if (left > 0) return false;
        SetCurrentKitStatus(KitStatus.eKitReadyToOpen);
        return true;
    }

    private void SetCurrentKitStatus(KitStatus status)
    {
        GetCurrentKitStatus = status;
        shownSecond = -1;
        tile.Bag = status == KitStatus.eNoKitAvailable ? "" : PinOf(GetChest);
        tile.Tour = status is KitStatus.eWaitingForUnlock or KitStatus.eAnotherKitRunning ? TourOf(GetChest) : "";
        tile.IsReady = status == KitStatus.eKitReadyToOpen;
        tile.IsRunning = status == KitStatus.eKitTimerRunning;
        tile.Text = status switch { KitStatus.eNoKitAvailable => "", KitStatus.eKitReadyToOpen => "OPEN", _ => GetTimerText(Left) };
    }

    /// <summary>Whoever leaves while a clock runs is told when it is over, whatever was planned before. Of his first kit the coach tells him.</summary>
    public void Remind()
    {
        if (GetCurrentKitStatus == KitStatus.eKitTimerRunning && !LobbyGuide.IsNeeded)
            PushNotificationManager.Instance.ScheduleNotification(NotificationType.Chest,
                Constants.NotificationMessage.Chest_Open, TimeUtils.GetTime().AddSeconds(Left), $"Chest_Slot_{mMyKitIndex}");
    }

    /// <summary>A kit that was just won falls into its slot, and sparks of its colour fly up.</summary>
    private void ShowChestWithAnim()
    {
        tile.Opacity = 0;
        tile.FadeTo(1, 0.3f).After(UntilDrop);
        tile.Tween(0.5f, t => tile.At = new Vector2(0, DropHeight * (1 - t))).With(Eases.BounceOut).After(UntilDrop)
            .Then(() => new Sparks(tile) { Place = Place.Centre(), Colour = Pen.Mix(ColourOf(GetChest), SKColors.White, 0.4f), Scale = 2.4f }.Restart());
    }

    public static string PinOf(Chest? kit) => kit?.Name.ToUpperInvariant() switch
    {
        "LEGEND" => "bag-legend", "ACE" => "bag-ace", "SUPER" => "bag-super", _ => "bag",
    };

    /// <summary>TOUR 2; nothing for a kit that comes from elsewhere.</summary>
    public static string TourOf(Chest? kit) => kit?.TourDisplayName.ToUpperInvariant() ?? "";

    public static SKColor ColourOf(Chest? kit) => SKColor.TryParse(kit?.Colour ?? "", out var colour) ? colour : Theme.Current[Role.Own].Base;

    /// <summary>The two largest units: 2H 5M, 9M 30S, 59S; nothing at the end.</summary>
    public static string GetTimerText(float seconds)
    {
        var whole = (int)seconds;
        int hours = whole / 3600, minutes = whole / 60 % 60, rest = whole % 60;
        return hours > 0 ? Join((hours, "H"), (minutes, "M")) : Join((minutes, "M"), (rest, "S"));

        static string Join(params ReadOnlySpan<(int Value, string Unit)> parts)
        {
            var text = "";
            foreach (var (value, unit) in parts)
                if (value > 0) text += (text.Length > 0 ? " " : "") + value.ToString(CultureInfo.InvariantCulture) + unit;
            return text;
        }
    }

    /// <summary>A gem for every ten minutes, and one more once the clock runs.</summary>
    public static int GemPrice(float seconds, bool runs)
    {
        var minutes = (int)seconds / 60;
        return minutes < 11 ? 1 : minutes / 10 + (runs ? 1 : 0);
    }
}
