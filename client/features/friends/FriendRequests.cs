/*
 * Lists those who have asked the player first, then those he has asked, and lets answered ones
 * slide out before the rest of the list is filled.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The tab of those who would like to be friends, and of those whom the player has asked.</summary>
public sealed class FriendRequests : FriendTab
{
    /// <summary>
    /// Counts only requests he can answer; those he has sent are listed but are no news.
    /// </summary>
    public override int News => friendsData.friendRequestsReceived.Count;
    public override (string Pin, string Text, string Hint) WhenEmpty =>
        ("mail", "NO REQUESTS RIGHT NOW", "Share your player ID: whoever enters it shows up here, and you decide.");
    public override (string Text, Action Go)? Way => ("COPY MY ID", FriendSystemProfile.CopyAction);

    protected override IEnumerable<(FriendView View, User User, int Rank)> People => friendsData.friendRequestsReceived.Select(static each =>
        (FriendView.Request, each.User, 0))
        .Concat(friendsData.friendRequestsSent.Select(static each => (FriendView.Asked, each.User, 0)));

    /// <summary>Whoever has got his answer goes.</summary>
    public override void Fill(Column rows)
    {
        // View and id together, because the same person may stand in either list.
        var waiting = People.Select(static each => (each.View, each.User.Id)).ToHashSet();
        // Rows from other tabs are left alone. The array is needed because GoAway takes the row
        // out of the children being walked.
        foreach (var row in rows.Children.OfType<FriendDetail>()
            .Where(row => row.friendView is FriendView.Request or FriendView.Asked && !waiting.Contains((row.friendView, row.User.Id))).ToArray())
            row.GoAway();
        base.Fill(rows);
    }

    public override void Init() => AnalyticsDetail.FriendRequestReceived(friendsData.friendRequestsReceived.Count);
}
