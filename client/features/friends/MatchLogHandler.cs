using Quorvale.Engine;

namespace Quorvale;

/// <summary>The tab of the matches that the player has played against his friends.</summary>
public sealed class MatchLogHandler(Action toFriends) : FriendTab
{
    public override (string Pin, string Text, string Hint) WhenEmpty => ("bat", "NO MATCHES WITH FRIENDS YET", "Challenge a friend who is online. Your matches will show up here.");

    /// <summary>Whoever has nobody to challenge finds rivals on tour.</summary>
    public override (string Text, Action Go)? Way => friendsData.friends.Count > 0 ? null : ("PLAY ON TOUR", static () => Doors.Open(UIController.UIWindowName.TourWindow));

    public override void Init() => AnalyticsDetail.MatchLogVisit();

    public override void Fill(Column rows)
    {
        foreach (var child in rows.Children.ToArray()) child.Destroy();
        var asked = new HashSet<string>();
        foreach (var match in friendsData.matches)
        {
            var row = new MatchDetail(rows);
            row.Init(match, isPlayer: false);
            // Once for each of them, after the last match.
            if (match.Opponent is { UserId: var id } && asked.Add(id) && friendsData.GetFriendData(id) is { } friend && friendsData.StateOf(id) is { isOnline: true, IsPlaying: false }) row.OfferRematch(friend);
        }
        if (friendsData.matches.Count is 1 or 2 && friendsData.friends.Count > 0) _ = new NextMatch(rows, "FRIENDS", toFriends);
    }
}
