using Quorvale.Engine;

namespace Quorvale;

/// <summary>The tab of the matches that the player has played against his friends.</summary>
public sealed class MatchLogHandler : FriendTab
{
    public override (string Pin, string Text, string Hint) WhenEmpty => ("bat", "NO MATCHES WITH FRIENDS YET", "Challenge a friend who is online. Your matches will show up here.");

    /// <summary>Whoever has nobody to challenge finds rivals on tour.</summary>
    public override (string Text, Action Go)? Way => friendsData.friends.Count > 0 ? null : ("PLAY ON TOUR", static () => Doors.Open(UIController.UIWindowName.TourWindow));

    public override void Init() => AnalyticsDetail.MatchLogVisit();

    public override void Fill(Column rows)
    {
        foreach (var child in rows.Children.ToArray()) child.Destroy();
        foreach (var match in friendsData.matches) new MatchDetail(rows).Init(match, isPlayer: false);
    }
}
