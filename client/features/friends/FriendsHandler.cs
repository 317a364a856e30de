/*
 * Supplies FriendTab with the three parts of the friends' tab. currentCategory selects which
 * people come out of People and which words WhenEmpty gives, and the inherited Fill turns those
 * people into rows. Lists and counts are worked out anew from FriendsData at each read.
 */
using Api;

namespace Quorvale;

/// <summary>The tab of the friends: who is there now, who could become one, and who has the most cups.</summary>
public sealed class FriendsHandler : FriendTab
{
    /// <summary>
    /// These numbers index Categories, so its order must follow them.
    /// </summary>
    public const int OnlineOnes = 0, SuggestedOnes = 1;
    private const int Leaderboard = 2;

    public override string[] Categories =>
        [$"Online {friendsData.OnlineFriends}/{friendsData.friends.Count}", $"Suggested {Suggested.Count()}", $"Leaderboard {friendsData.friends.Count}"];

    public override (string Pin, string Text, string Hint) WhenEmpty => currentCategory == SuggestedOnes
        ? ("eye", "NOBODY NEW TODAY", "After a match you can add the player you met.")
        : ("friends", "NO FRIENDS YET. FIND SOME!", Suggested.Any()
            ? "Add someone who already plays, or invite a friend with a link."
            : "Invite a friend with a link: you both get a spin of the wheel.");

    /// <summary>
    /// Playing is asked before online, as whoever plays is online, too: idle friends come first,
    /// then those playing, then the absent, each group by latest LastOnline. Cups of 500, 500 and
    /// 300 give ranks 1, 2 and 3.
    /// </summary>
    protected override IEnumerable<(FriendView View, User User, int Rank)> People => currentCategory switch
    {
        SuggestedOnes => Suggested.Select(static each => (FriendView.Suggested, each.User, 0)),
        Leaderboard => friendsData.friends.OrderByDescending(static each => each.User.CloudData.MaxTrophy)
            .Select(static (each, i) => (FriendView.Leaderboard, each.User, i + 1)),
        _ => friendsData.friends.OrderBy(static each => friendsData.StateOf(each.User.Id) switch { { IsPlaying: true } => 1, { isOnline: true } => 0, _ => 2 })
            .ThenByDescending(static each => each.User.LastOnline ?? 0).Select(static each => (FriendView.Friends, each.User, 0)),
    };
}
