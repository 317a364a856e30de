/*
 * Runs the wait in a private room until it ends in Ready after the countdown, or in CalledOff. The
 * usual path is OnOpponentProfileReceived, then OnAllMatchRelatedDataReceived, then
 * StartCountDown. Two flags steer it: mUpdateTimer drives only the clock and stops when the match
 * data come, while isWaiting stays true to the end of the countdown, so the match can still be
 * called off until then. Every way out through failure or cancel goes through GiveUp, which lets
 * only the first one pass.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <param name="picture">Shows the ground.</param>
/// <param name="isJoiningRoom">The player came by a code; otherwise he has opened the room himself.</param>
/// <param name="friend">Who is on his way; nobody where the code has still to reach him.</param>
public sealed class CustomMatchMakingProperty(string picture, bool isJoiningRoom, string friend = "") : WindowProperties
{
    /// <summary>
    /// Holds an id and not a display name: OnFriendChanged compares it with the ids of friends
    /// whose state has changed.
    /// </summary>
    public string Friend { get; } = friend;
    public string Picture { get; } = picture;
    public bool IsJoiningRoom { get; } = isJoiningRoom;
}

/// <summary>Waits in a private room: shows its code until the friend is there, then counts down to the match.</summary>
[OpensAs(nameof(UIController.UIWindowName.CustomMatchMaking))]
public sealed partial class CustomRoomMatchMaking : AWindowController<CustomMatchMakingProperty>
{
    private const int CountFrom = 3;
    /// <summary>
    /// Both are seconds. FriendOnHisWay is the whole wait for an invited friend, and again the time
    /// a friend who has arrived gets until his team's data must be here.
    /// </summary>
    private const float LookAtEachOther = 2, FriendOnHisWay = 20;
    private const string FriendGone = "Opponent Left Match";

    private float totalCounter;
    private int shownSecond;
    /// <summary>
    /// isFriendThere decides what an expired clock means: a friend who was lost, or one who never
    /// came.
    /// </summary>
    private bool isWaiting, mUpdateTimer, isFriendThere;
    private FaceGame? game;

    private static MatchManager Manager => MatchManager.Instance;
    private static MatchFlow Flow => Game.Current.Find<MatchFlow>()!;
    private static UserSession Me => UserSession.Instance;
    private static MatchSeat Seat => Me.Seat;

    protected override void AddListeners()
    {
        Manager.Room.OnOpponentProfileReceived += OnOpponentProfileReceived;
        Manager.OnAllMatchRelatedDataReceived += OnAllMatchRelatedDataReceived;
        Manager.Room.Closed += OnRoomClosed;
        DataContainer.Instance.friendsData.friendsOnlineStateChange += OnFriendChanged;
    }

    /// <summary>
    /// Mirrors AddListeners: a handler added there must be taken off here, or the shared managers
    /// would go on calling it after the window has stopped listening.
    /// </summary>
    protected override void RemoveListeners()
    {
        Manager.Room.OnOpponentProfileReceived -= OnOpponentProfileReceived;
        Manager.OnAllMatchRelatedDataReceived -= OnAllMatchRelatedDataReceived;
        Manager.Room.Closed -= OnRoomClosed;
        DataContainer.Instance.friendsData.friendsOnlineStateChange -= OnFriendChanged;
    }

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.HidePanel(UIController.UIPanelName.HudPanel);
        (totalCounter, shownSecond, isWaiting, mUpdateTimer, isFriendThere) =
            (Properties!.Friend == "" ? AppConfig.CustomRoomMatchMakingTimout : FriendOnHisWay, -1, true, true, false);
        ground.Picture = Properties.Picture;
        header.Text = "CUSTOM ROOM";
        roomCode.Text = Seat.CustomRoomCode;
        whoseCode.Text = Properties.IsJoiningRoom ? "YOU'RE IN YOUR FRIEND'S ROOM" : "TELL YOUR FRIEND THIS CODE";
        roomId.Text = "";
        myCard.ShowMe();
        opponentCard.SetActive(false);
        countdown.SetActive(false);
        startsIn.SetActive(false);
        wayBack.Stop();
        foreach (var widget in new Widget[] { waiting, cancel, timer, pastime }) widget.SetActive(true);
        // The code is shown only when it still has to be passed on; a friend who was invited by
        // name of his id is already on his way.
        code.SetActive(Properties.Friend == "");
        ShowTime();
        Clear();
        Stand(Manager.MyTeam.CaptainBeside(), isForOpponent: false);
    }

    protected override void WhileHiding()
    {
        // Both flags fall together, so neither the clock nor a late event acts on the hidden
        // window.
        isWaiting = mUpdateTimer = false;
        wayBack.Stop();
        Clear();
    }

    /// <summary>A friend can take minutes to come.</summary>
    private void PassTime() => game = new FaceGame(Root, EndPastime);

    /// <summary>
    /// Called by the game's own end and by each step that needs the screen back. It therefore has
    /// to bear that no game is open, and then does nothing.
    /// </summary>
    private void EndPastime()
    {
        game.OrNull()?.Destroy();
        game = null;
    }

    private void Clear()
    {
        EndPastime();
        foreach (var captain in captains.Children.ToArray()) captain.Destroy();
    }

    protected override void OnUpdate()
    {
        // Whoever tells a friend the code does that in another window.
        Game.Current.Host.StaysAwake = isWaiting;
        if (!mUpdateTimer) return;
        totalCounter -= Time.Delta;
        ShowTime();
        if (totalCounter > 0) return;
        // One clock ends two waits. Before the friend is there, its end is an ordinary cancel and
        // the player leaves at once; afterwards it means that the friend's data never came, and
        // that is told as news.
        if (isFriendThere) OnRoomClosed(FriendGone);
        else GiveUp("Match making cancelled");
    }

    private void ShowTime()
    {
        // The label changes once a second and not in every frame; 20 seconds left read as 0M 20S.
        if ((int)totalCounter == shownSecond) return;
        shownSecond = (int)totalCounter;
        timer.Text = $"ROOM EXPIRES IN      {shownSecond / 60}M {shownSecond % 60}S";
    }

    private static void OnClickCopy()
    {
        Device.Instance.Clipboard = Seat.CustomRoomCode;
        GenericToastMsg.Instance.ShowToast(ToastIcon.CopyIcon, "ROOM ID COPIED");
    }

    private void OnClickShare()
    {
        AnalyticsDetail.RoomInvite();
        Friendship.ShareGameLink("Join me for a Quorvale friendly challenge :", ProcessDeepLinkService.RoomInvite, Seat.CustomRoomCode);
    }

    private void OnClickCancelBtn() => GiveUp("Match making cancelled");

    /// <summary>A friend whose game has ended comes no more; the line to friends notices it first.</summary>
    private void OnFriendChanged(string friend)
    {
        // Only two people matter here: the invited friend, and the opponent once he is in the
        // room. The player's own connection must be up, since without it the friend's state says
        // little about the friend.
        if (isWaiting && (Properties!.Friend == friend || Me.OpponentUser?.Id == friend && isFriendThere) && TCPConnection.Instance.IsOnline
            && !DataContainer.Instance.friendsData.StateOf(friend).isOnline)
            OnRoomClosed(FriendGone);
    }

    /// <summary>It was not the player who gave up: he reads what has happened before he is led away.</summary>
    private void OnRoomClosed(string reason) => GiveUp(reason, isNews: true);

    private void GiveUp(string reason, bool isNews = false)
    {
        // Expiry, cancel, a closed room and a friend gone offline can follow closely on each
        // other; the first clears isWaiting and the rest stop here, so the room is left once.
        if (!isWaiting) return;
        isWaiting = mUpdateTimer = false;
        // Ends a countdown that is already running; it would otherwise still send Ready after
        // CalledOff.
        StopRoutines();
        AnalyticsDetail.RoomLeft();
        // Only the one who opened the room withdraws its code, and only if there is one. The
        // request is not awaited and its errors are dropped, so the player gets out even without a
        // connection.
        if (!Properties!.IsJoiningRoom && Seat.CustomRoomCode != "")
            _ = NetworkService.ApiService.RemoveInviteCodeAsync(Seat.CustomRoomCode, forceRemove: false, static _ => { });
        Flow.Start.LeaveRoom();
        Trouble.Tell(reason);
        // Whoever cancelled himself goes back at once. With news the window stays, cleared of all
        // that belongs to the wait, and wayBack is given GoBack to call in its own time.
        if (!isNews)
        {
            GoBack();
            return;
        }
        header.Text = "CANCELED";
        foreach (var widget in new Widget[] { waiting, code, cancel, timer, pastime, startsIn, countdown }) widget.SetActive(false);
        EndPastime();
        wayBack.Go(GoBack);

        static void GoBack() => Signals.Get<CustomMatchMakingSignal>().Dispatch(MatchMakingWindowSignals.CalledOff);
    }

    private void OnOpponentProfileReceived()
    {
        if (!isWaiting) return;
        // His team follows at once; he may have gone just now, and nobody waits for that for ever.
        (isFriendThere, totalCounter) = (true, FriendOnHisWay);
        EndPastime();
        // The cancel button goes too; from here the wait can still be ended by the clock, a closed
        // room or the friend going offline.
        foreach (var widget in new Widget[] { pastime, timer, cancel }) widget.SetActive(false);
        header.Text = "OPPONENT IS JOINING..";
        // He may still be where he has told the code.
        PushNotificationManager.CallBack("Your friend is here", "The match is about to begin.");
        if (!Game.Current.Host.IsInFront) Game.Current.Host.ComeForward();
    }

    private void OnAllMatchRelatedDataReceived(bool aIsBotAsOpponent)
    {
        // Below, the clock is stopped but isWaiting is left true on purpose of the countdown: a
        // friend who is lost during it still reaches GiveUp. isFriendThere is set again, so this
        // step does not rely on the profile having come first.
        if (!isWaiting) return;
        (mUpdateTimer, isFriendThere) = (false, true);
        header.Text = "MATCH FOUND";
        roomId.Text = $"ROOM ID: {Seat.CustomRoomCode}";
        EndPastime();
        foreach (var widget in new Widget[] { waiting, code, cancel, timer, pastime }) widget.SetActive(false);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CustomRoomOnPlayerJoined);
        HapticsController.CallOneShotHaptics(HapticsEvent.Matchmaking);
        if (Me.OpponentUser is { } friend) opponentCard.Show(friend);
        opponentCard.SetActive(true);
        opponentCard.ComeFrom(700, 0);
        // Not awaited, so the countdown starts at once and the opponent's figure appears whenever
        // its content is ready.
        _ = InitOpponentProfileRelatedData(Manager.Opponent!.Team);
        found.Play();
        Run(StartCountDown());
    }

    private async Task InitOpponentProfileRelatedData(TeamDataHolder team)
    {
        // Two of the same legend would look like a mirror.
        var captain = team.CaptainBeside(Manager.MyTeam.characterSharedDataList.Take(1));
        // The look must be there before the figure is built. Without a captain there is nothing to
        // fetch, and Stand places nobody.
        if (captain != null) await OnDemandResourceManager.Instance.Need(CharacterLook.ContentOf(Legends.Get(captain.mCharacterId)));
        // The load can outlast the window; a figure added after hiding would miss the clearing
        // done in WhileHiding.
        if (IsVisible) Stand(captain, isForOpponent: true);
    }

    private IEnumerable<Wait> StartCountDown()
    {
        yield return Wait.Seconds(LookAtEachOther);
        countdown.SetActive(true);
        startsIn.SetActive(true);
        // The digits 3, 2 and 1 take a second each after the two seconds of looking, so Ready
        // follows about five seconds after the match data.
        for (var digit = CountFrom; digit > 0; digit--)
        {
            countdown.Text = digit.ToString();
            countdown.Punch(1.3f, 1);
            yield return Wait.Seconds(1);
        }
        // The point of no return: GiveUp does nothing from here on. It comes before GoToGround, so
        // a room event raised during the steps below cannot send CalledOff as well.
        isWaiting = false;
        Manager.Room.GoToGround();
        NetworkService.Instance.SendMsgForGetLatency(NetworkService.LatencyType.MatchStart);
        // The backend has taken the room's price when both were in.
        if (!Properties!.IsJoiningRoom) _ = Me.Refresh();
        Signals.Get<CustomMatchMakingSignal>().Dispatch(MatchMakingWindowSignals.Ready);
    }
}
