using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The tab of the gifts: those that wait to be taken, and the friends who may get one.</summary>
/// <param name="open">Shows one of both.</param>
public sealed class GiftsHandler(Action<int> open) : FriendTab
{
    private const int Received = 0, AllFriends = 1;

    private bool hadGifts;

    public override string[] Categories => [$"RECEIVED {friendsData.receivedGifts.Count}", $"ALL FRIENDS {friendsData.friends.Count}"];
    public override int News => friendsData.receivedGifts.Count;
    public override (string Pin, string Text, string Hint) WhenEmpty => friendsData.friends.Count > 0
        ? ("gift", "NO GIFTS RIGHT NOW", "Send some: friends like to give back.")
        : ("gift", "NO FRIENDS YET. FIND SOME!", $"Friends can send each other {Friendship.GiftText} every day. The lucky wheel has gifts, too.");
    public override (string Text, Action Go)? Way => friendsData.friends.Count > 0 ? ("SEND GIFTS", () => open(AllFriends))
        : ("TO THE WHEEL", static () => Doors.Open(UIController.UIWindowName.UISpinWheel));

    /// <summary>All can be taken at once, and something given back for each as far as the day's gifts last.</summary>
    public bool IsAcceptAndReturnAction => currentCategory == Received && friendsData.receivedGifts.Count > 0 && Friendship.Gift != null;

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

    /// <summary>Whoever has taken the last one sees to whom he can give one.</summary>
    public override void Fill(Column rows)
    {
        if (hadGifts && friendsData.receivedGifts.Count == 0) currentCategory = AllFriends;
        hadGifts = friendsData.receivedGifts.Count > 0;
        base.Fill(rows);
    }

    /// <summary>What waits comes first.</summary>
    public override void Init() => currentCategory = friendsData.receivedGifts.Count > 0 ? Received : AllFriends;
}
