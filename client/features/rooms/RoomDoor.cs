using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Opens rooms for two, and leads into those of others. Whoever is through waits there for the other one.</summary>
public static class RoomDoor
{
    public const int CodeLength = 5;

    private const int HighestToss = 99, Places = 2, Gone = 404;
    private const string OpensRoom = "ri";
    private const double LongestWait = 8;

    private static ApiService Api => NetworkService.ApiService;
    private static MatchFlow Flow => Game.Current.Find<MatchFlow>()!;

    /// <summary>What a room costs whoever opens it, once both are in.</summary>
    public static int Price => UserSession.Instance.friendlyMatchGemCost;

    /// <summary>What stands on each button that challenges a friend.</summary>
    public static string Challenge => $"CHALLENGE {{gem}} {Price}";

    /// <summary>Whoever cannot hears of it.</summary>
    public static bool CanPay()
    {
        if (UserSession.Instance.Gems >= Price) return true;
        Trouble.Tell("INSUFFICIENT GEMS");
        return false;
    }

    /// <summary>Trophies from which a player may open rooms; on a server for friends there is no such limit.</summary>
    public static int Trophies => DataContainer.Instance.GetConfigValue("friend_match", "trophy", 0);

    public static IReadOnlyList<(string Pin, string Text)> About { get; } =
    [
        ("ticket", "Create your own room, and share its code or link with a friend."),
        ("home", "You choose the ground. No trophies at stake, only honour."),
        ("friends", "Friends at home with you? Host a game, and your rooms open right away."),
    ];

    /// <summary>Others in this house find the game, and join it with the code that the player reads when it is back.</summary>
    public static void LetFriendsIn()
    {
        AppConfig.Servers.HasOpenHouse = true;
        ServerAddresses.LastHouse = ServerAddresses.OwnHouse;
        AppService.Instance.Restart();
    }

    public static bool IsOpen => UserSession.Instance.MaxTrophy >= Trophies;

    /// <summary>Whether all that a ground needs is on the device.</summary>
    public static bool HasGround(string name)
    {
        var item = ContentOf(name);
        DownloadManager.Measure(item);
        return item.downloadState == DownloadState.Downloaded;
    }

    /// <summary>A ground that is not there yet is fetched first, if the player likes.</summary>
    /// <param name="begins">He does.</param>
    public static async Task<bool> GetGround(string name, Question question, Action? begins = null)
    {
        if (HasGround(name)) return true;
        var (item, answer) = (ContentOf(name), new TaskCompletionSource<bool>());
        question.Open("DOWNLOAD", $"THE DOWNLOAD SIZE IS <b>{ExtraUtils.FormatBytes(item.totalDownloadSize, true)}</b>\nCONFIRM DOWNLOAD?",
            () => answer.SetResult(true), () => answer.SetResult(false));
        if (!await answer.Task) return false;
        begins?.Invoke();
        if (await OnDemandResourceManager.Instance.Need(item.bundleURL)) return true;
        Trouble.Tell("DOWNLOAD FAILED");
        return false;
    }

    private static DownloadableItemsData ContentOf(string ground) =>
        DownloadManager.Instance.OfTour(Math.Max(0, DataContainer.Instance.toursData.TourOf(ground)));

    /// <param name="levelCap">Legends play at this level at most; 0 leaves it to the tour of the ground.</param>
    /// <returns>The code that lets the other one in; nothing where the room did not open.</returns>
    public static async Task<string?> Open(TourData.Stadium ground, StadiumType type, int levelCap, Action<string> complain, bool isChallenge = false)
    {
        var chance = Game.Current.Chance;
        var mode = chance.Percent(50) ? MatchDayMode.eDayMode : MatchDayMode.eNightMode;
        var reply = await Api.GenerateInviteCodeAsync(OpensRoom, type == StadiumType.eOutdoor ? "Outdoor" : "Indoor", ground.image, mode.ToString(),
            chance.Int(1, HighestToss + 1), levelCap,
            error => complain(Trouble.Words(error, "PLEASE TRY AGAIN.")));
        if (reply == null) return null;
        Flow.Start.BeginRoomMatch(reply.Code, ground.image, isOwn: true, levelCap, isChallenge);
        if (!await StandsOpen())
        {
            Flow.Start.LeaveRoom();
            complain(Trouble.Words(otherwise: "PLEASE TRY AGAIN."));
            return null;
        }
        AnalyticsDetail.RoomCreated();
        return UserSession.Instance.Seat.CustomRoomCode;
    }

    /// <summary>Nobody comes into a room that is not there yet: whoever reads its code may pass it on at once.</summary>
    private static async Task<bool> StandsOpen()
    {
        for (var end = Game.Current.Clock.RealNow + LongestWait; Game.Current.Clock.RealNow < end
            && MatchManager.Instance.Room.IsWaitingInRoom; await Delay.RealSeconds(0.05f))
            if (UserSession.Instance.Seat.CurrentMatchId != "") return true;
        return false;
    }

    /// <param name="isChallenge">A friend waits there for him alone.</param>
    /// <param name="getGround">Brings what the ground needs; whoever does without it stays outside.</param>
    /// <returns>The ground, once he is in; nothing where he may not come in.</returns>
    public static async Task<string?> Enter(string code, Action<string> complain, bool isChallenge = false, Func<string, Task<bool>>? getGround = null)
    {
        // Whoever only looks takes nobody's place.
        if (await Ask(code, enters: false, isChallenge, complain) is not { } room) return null;
        if (room.RoomUserCount >= Places)
        {
            complain(isChallenge ? "1v1 ROOM IS FULL" : "ROOM IS FULL");
            return null;
        }
        if (getGround != null && !await getGround(room.StadiumName)) return null;
        if (await Ask(code, enters: true, isChallenge, complain) is not { } entered) return null;
        if (entered.RoomUserCount > Places)
        {
            complain(isChallenge ? "1v1 ROOM IS FULL" : "ROOM IS FULL");
            return null;
        }
        // Somebody who had to start his game again may come back into his own room by its code.
        Flow.Start.BeginRoomMatch(entered.Code, entered.StadiumName, isOwn: entered.UserId == UserSession.Instance.UserId, entered.LevelCap);
        AnalyticsDetail.RoomJoined();
        return entered.StadiumName;
    }

    /// <param name="friend">Who is on his way already.</param>
    public static void Wait(string ground, string friend = "")
    {
        // What the ground needs comes while one waits.
        _ = OnDemandResourceManager.Instance.Need($"Tour_{DataContainer.Instance.toursData.currentTourIndex}_{DeviceIdentification.Instance.currentConfiguration}");
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.CustomMatchMaking,
            new CustomMatchMakingProperty("ground_" + ground, !MatchManager.Instance.Room.IsHost, friend));
    }

    /// <summary>Leads to the room of a friend's link: from a menu at once, otherwise as soon as the player is back in the lobby.</summary>
    public static bool FollowLink()
    {
        var window = UIFrame.Instance?.GetCurrentWindow();
        if (window is LobbyWindow { IsReady: false }) return false;
        if (GameFlowManager.Instance.GetCurrentGameFlowState != GameFlowState.eLobbyState
            || window is null or MatchMakingWindow or CustomRoomMatchMaking or GameRewardWindow)
        {
            if (window != null && ProcessDeepLinkService.Instance.HasRoomCode)
                GenericToastMsg.Instance.ShowToast(ToastIcon.None, "YOUR FRIEND'S ROOM OPENS WHEN YOU ARE BACK IN THE LOBBY");
            return false;
        }
        if (ProcessDeepLinkService.Instance.TakeRoomCode() is not { } code) return false;
        if (window is CustomRoomWindow room) room.AutoJoinRoom(code);
        else Doors.Open(UIController.UIWindowName.CustomRoom, new CustomRoomWindowPropeties(code));
        return true;
    }

    private static Task<AcceptRoomReply?> Ask(string code, bool enters, bool isChallenge, Action<string> complain) => Api.AcceptInviteCodeAsync(code, enters,
        error => complain(error.StatusCode == Gone ? isChallenge ? "CHALLENGE HAD EXPIRED" : "THE CUSTOM ROOM HAS EXPIRED"
            : Trouble.Words(error, isChallenge ? "PLEASE TRY AGAIN" : "SOMETHING WENT WRONG. PLEASE TRY AGAIN.")));
}
