using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The tab of the matches that the player has played against his friends.</summary>
public sealed class MatchLogHandler(Action toFriends) : FriendTab
{
    public override (string Pin, string Text, string Hint) WhenEmpty =>
        ("bat", "NO MATCHES WITH FRIENDS YET", "Challenge a friend who is online. Your matches will show up here.");

    /// <summary>Whoever has nobody to challenge finds rivals on tour.</summary>
    public override (string Text, Action Go)? Way =>
        friendsData.friends.Count > 0 ? null : ("PLAY ON TOUR", static () => Doors.Open(UIController.UIWindowName.TourWindow));

    private HighlightDataHolder[] films = [];
    private string shown = "";

    public override void Init()
    {
        films = HighlightManager.Instance.Films;
        AnalyticsDetail.MatchLogVisit();
    }

    /// <summary>While nothing new is to be told, nobody's press is lost.</summary>
    public override void Fill(Column rows)
    {
        var told = string.Join(' ', friendsData.matches.Select(static each => $"{each.MatchId}{each.Timestamp}{RivalOf(each)?.Id}"));
        if (told == shown && rows.Children.Any(static each => each is MatchDetail)) return;
        shown = told;
        foreach (var child in rows.Children.ToArray()) child.Destroy();
        var asked = new HashSet<string>();
        foreach (var match in friendsData.matches)
        {
            var row = new MatchDetail(rows);
            row.Init(match, isPlayer: false, films);
            // Once for each of them, after the last match.
            if (RivalOf(match) is { } friend && asked.Add(friend.Id)) row.OfferRematch(friend);
        }
        if (friendsData.matches.Count is 1 or 2 && friendsData.friends.Count > 0) _ = new NextMatch(rows, "FRIENDS", toFriends);
    }

    /// <summary>Whom the player met there, if he could meet him again now.</summary>
    private static User? RivalOf(MatchHistory match) =>
        match.Opponent is { UserId: var id } && friendsData.StateOf(id) is { isOnline: true, IsPlaying: false } ? friendsData.GetFriendData(id) : null;
}
