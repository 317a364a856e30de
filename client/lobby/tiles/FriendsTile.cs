/*
 * Two tiles that read their numbers afresh at each ShowNews: one leads to the friends and counts
 * what they have sent, the other leads to the wheel and is offered only while spins are left.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Who has written, and who is there.</summary>
public sealed class FriendsTile(SceneObject parent) : LobbyTile(parent, "friends", "FRIENDS")
{
    protected override void ShowNews()
    {
        var social = DataContainer.Instance.friendsData;
        // Two requests and three gifts make "5"; with neither it is "0".
        News = (social.friendRequestsReceived.Count + social.receivedGifts.Count).ToString();
        Flag = social.OnlineFriends > 0 ? $"{social.OnlineFriends} ONLINE" : "";
    }

    protected override void Open()
    {
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CustomRoomClick);
        // Without a connection the window stays shut and the player is told why.
        if (InternetChecker.connected) Doors.Open(UIController.UIWindowName.UIFriendSystem);
        else Trouble.Tell("CHECK INTERNET CONNECTION");
    }
}

/// <summary>Friends bring spins, and the wheel waits behind them, too.</summary>
public sealed class WheelTile(SceneObject parent) : LobbyTile(parent, "wheel", "FREE SPIN")
{
    private static int Spins => UserSession.Instance.SpinCount;

    public override bool IsOffered => Spins > 0;

    /// <summary>
    /// A single spin needs no number, since the tile is offered only when there is one; three spins
    /// read "3".
    /// </summary>
    protected override void ShowNews() => News = Spins > 1 ? Spins.ToString() : "";
    protected override void Open() => Doors.Open(UIController.UIWindowName.UISpinWheel);
}
