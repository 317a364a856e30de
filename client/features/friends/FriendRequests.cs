using Api;

namespace Quorvale;

/// <summary>The tab of those who would like to be friends, and of those whom the player has asked.</summary>
public sealed class FriendRequests : FriendTab
{
    public override int News => friendsData.friendRequestsReceived.Count;
    public override (string Pin, string Text, string Hint) WhenEmpty => ("mail", "NOBODY WAITS FOR AN ANSWER", "Tell others your player ID: whoever types it in stands here, and you decide.");

    protected override IEnumerable<(FriendView View, User User, int Rank)> People => friendsData.friendRequestsReceived.Select(static each => (FriendView.Request, each.User, 0))
        .Concat(friendsData.friendRequestsSent.Select(static each => (FriendView.Asked, each.User, 0)));

    public override void Init() => AnalyticsDetail.FriendRequestReceived(friendsData.friendRequestsReceived.Count);
}
