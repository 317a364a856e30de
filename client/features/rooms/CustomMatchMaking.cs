/*
 * Runs the waiting window of a private room until it ends in one of two signals: Go after the
 * countdown, or Leave when the wait is called off. OnPropertiesSet resets the widgets and starts
 * the clock, OnUpdate runs it down, and the match manager's events end the wait from outside.
 * mUpdateTimer is the state they share: it is true only while the wait is open. Whichever comes
 * first of expiry, cancel, closed room or match data clears it, and those that come later return
 * without effect.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <param name="picture">Shows the ground.</param>
/// <param name="isJoiningRoom">The player came by a code; otherwise he has opened the room himself.</param>
public sealed class CustomMatchMakingProperty(string picture, bool isJoiningRoom) : WindowProperties
{
    public string Picture { get; } = picture;
    public bool IsJoiningRoom { get; } = isJoiningRoom;
}

/// <summary>Waits in a private room: shows its code until the friend is there, then counts down to the match.</summary>
public sealed partial class CustomMatchMaking : AWindowController<CustomMatchMakingProperty>
{
    private const int Go = 1, Leave = 2, CountFrom = 3;
    private const float LookAtEachOther = 2;

    private float totalCounter;
    /// <summary>
    /// The whole second last written to the timer label; -1 makes the first ShowTime write whatever
    /// time is left.
    /// </summary>
    private int shownSecond;
    private bool mUpdateTimer;

    private static MatchManager Manager => MatchManager.Instance;
    private static MatchFlow Flow => Game.Current.Find<MatchFlow>()!;
    private static UserSession Me => UserSession.Instance;

    protected override void AddListeners()
    {
        Manager.OnAllMatchRelatedDataReceived += OnAllMatchRelatedDataReceived;
        Manager.RoomClosed += OnRoomClosed;
    }

    protected override void RemoveListeners()
    {
        Manager.OnAllMatchRelatedDataReceived -= OnAllMatchRelatedDataReceived;
        Manager.RoomClosed -= OnRoomClosed;
    }

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.HidePanel(UIController.UIPanelName.HudPanel);
        (totalCounter, shownSecond, mUpdateTimer) = (AppConfig.CustomRoomMatchMakingTimout, -1, true);
        ground.Picture = Properties!.Picture;
        header.Text = "CUSTOM ROOM";
        roomCode.Text = Me.CustomRoomCode;
        myCard.Show(Me.Username, DataContainer.Instance.globalInventoryHolder.BadgeOf(Me.userBadgeId), Me.Trophy, Me.AcademyLevel);
        opponentCard.SetActive(false);
        countdown.SetActive(false);
        foreach (var widget in new Widget[] { waiting, code, cancel }) widget.SetActive(true);
        ShowTime();
        // Figures of an earlier wait go before the player's own captain is placed, or they would
        // stand in each other.
        Clear();
        Stand(Manager.MyTeam, isForOpponent: false);
    }

    protected override void WhileHiding()
    {
        // Stops the clock and also disarms GiveUp and the match event, since both look at this
        // flag first.
        mUpdateTimer = false;
        Clear();
    }

    private void Clear()
    {
        // ToArray takes a snapshot, so the loop does not depend on Children staying unchanged
        // while its members are destroyed.
        foreach (var captain in captains.Children.ToArray()) captain.Destroy();
    }

    protected override void OnUpdate()
    {
        if (!mUpdateTimer) return;
        totalCounter -= Time.Delta;
        ShowTime();
        // A frame's delta can carry the counter past zero, hence "less or equal". GiveUp clears
        // mUpdateTimer, so this fires once per wait.
        if (totalCounter <= 0) GiveUp("Match making cancelled");
    }

    private void ShowTime()
    {
        // Writes the label only when the whole second changes, not in every frame. With 125.4
        // seconds left the cast gives 125, and the text reads 2M 5S.
        if ((int)totalCounter == shownSecond) return;
        shownSecond = (int)totalCounter;
        timer.Text = $"ROOM EXPIRES IN {shownSecond / 60}M {shownSecond % 60}S";
    }

    private void OnClickCopy()
    {
        Game.Current.Host.Clipboard = Me.CustomRoomCode;
        GenericToastMsg.Instance.ShowToast(ToastIcon.CopyIcon, "ROOM ID COPIED");
    }

    private void OnClickCancelBtn() => GiveUp("Match making cancelled");

    private void OnRoomClosed() => GiveUp("Opponent Left Match");

    private void GiveUp(string reason)
    {
        if (!mUpdateTimer) return;
        mUpdateTimer = false;
        Flow.LeaveRoom();
        GenericToastMsg.Instance.ShowToast(ToastIcon.Error, reason);
        Signals.Get<CustomMatchMakingSignal>().Dispatch(Leave);
    }

    private void OnAllMatchRelatedDataReceived(bool aIsBotAsOpponent)
    {
        // Closes the wait before anything is shown, so that the clock cannot expire during the
        // countdown.
        if (!mUpdateTimer) return;
        mUpdateTimer = false;
        header.Text = "MATCH FOUND";
        foreach (var widget in new Widget[] { waiting, code, cancel }) widget.SetActive(false);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CustomRoomOnPlayerJoined);
        HapticsController.CallOneShotHaptics(HapticsEvent.Matchmaking);
        // A level of 0 in the friend's cloud data is shown as 1.
        if (Me.OpponentUser is { } friend)
            opponentCard.Show(friend.Username, DataContainer.Instance.globalInventoryHolder.BadgeOf(friend.ProfileImage), friend.CloudData.Trophy, Math.Max(1, friend.CloudData.AcademyLevel));
        opponentCard.SetActive(true);
        opponentCard.ComeFrom(700, 0);
        // Not awaited: the figure's content may still be loading while the countdown runs, and a
        // slow load does not hold up the match.
        _ = StandOpponent(Manager.Opponent!.Team);
        found.Play();
        Run(StartCountDown());
    }

    private async Task StandOpponent(TeamDataHolder team)
    {
        // The pattern matches only a list whose first member exists and is not null; otherwise
        // nothing is fetched.
        if (team.characterSharedDataList is [{ } captain, ..]) await OnDemandResourceManager.Instance.Need(CharacterLook.ContentOf(Legends.Get(captain.mCharacterId)));
        // The window can be hidden during the load, so visibility is checked after the await and
        // not before it.
        if (IsVisible) Stand(team, isForOpponent: true);
    }

    /// <summary>The backend has taken it when both were in.</summary>
    private static async Task SeePrice()
    {
        // Takes over only the gems. A failed request or a reply without a user leaves the known
        // amount as it is, and the player is told nothing.
        if (await NetworkService.ApiService.GetProfileDetailsAsync(forceUpdate: true, onError: static _ => { }) is { User: { } me }) Me.Gems = me.Currencies.Gems;
    }

    private IEnumerable<Wait> StartCountDown()
    {
        yield return Wait.Seconds(LookAtEachOther);
        countdown.SetActive(true);
        // Shows 3, 2 and 1 for a second each; with the two seconds before, Go is sent about five
        // seconds after the match data came.
        for (var digit = CountFrom; digit > 0; digit--)
        {
            countdown.Text = digit.ToString();
            countdown.Punch(1.3f, 1);
            yield return Wait.Seconds(1);
        }
        NetworkService.Instance.SendMsgForGetLatency(NetworkService.LatencyType.MatchStart);
        if (!Properties!.IsJoiningRoom) _ = SeePrice();
        Signals.Get<CustomMatchMakingSignal>().Dispatch(Go);
    }
}
