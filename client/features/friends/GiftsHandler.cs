using Api;

namespace Quorvale;

/// <summary>The tab of the gifts: those that wait to be taken, and the friends who may get one.</summary>
public sealed class GiftsHandler : FriendTab
{
    private const int Received = 0, AllFriends = 1;

    public override string[] Categories => [$"RECEIVED {friendsData.receivedGifts.Count}", $"ALL FRIENDS {friendsData.friends.Count}"];
    public override int News => friendsData.receivedGifts.Count;
    public override (string Pin, string Text, string Hint) WhenEmpty => ("gift", "NO FRIENDS YET. FIND SOME!", $"Friends can send each other {Friendship.GiftText} every day. The lucky wheel has gifts, too.");
    public override (string Text, Action Go)? Way => ("TO THE WHEEL", static () => Doors.Open(UIController.UIWindowName.UISpinWheel));

    /// <summary>Several can be taken at once, and something given back for each as far as the day's gifts last.</summary>
    public bool IsAcceptAndReturnAction => currentCategory == Received && friendsData.receivedGifts.Count > 1;

    public string AcceptReturnGiftContent
    {
        get
        {
            var most = Friendship.Gift?.Rules?.DailySendLimit ?? 0;
            return $"ACCEPT & RETURN ALL {Math.Min(most, friendsData.receivedGifts.Count(static gift => !friendsData.sendGifts.Exists(sent => sent.User.Id == gift.User.Id)))}/{most}";
        }
    }

    protected override IEnumerable<(FriendView View, User User, int Rank)> People => currentCategory == Received
        ? friendsData.receivedGifts.Select(static gift => (FriendView.ReceiveGift, gift.User, 0))
        : friendsData.friends.Select(static each => (FriendView.SendGift, each.User, 0));

    public override void Init() => currentCategory = Received;

    public override bool MayShow(int category) => category != Received || friendsData.receivedGifts.Count > 0;
}
