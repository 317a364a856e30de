using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A tab of the friends' screen: who stands there, in which parts, and what stands there instead while that is nobody.</summary>
public abstract class FriendTab
{
    protected static FriendsData friendsData => DataContainer.Instance.friendsData;

    /// <summary>Whoever could become a friend and wasn't asked by the player yet, nor has asked him.</summary>
    public static IEnumerable<Friend> Suggested => friendsData.suggestedFriends.Where(static friend =>
        !friendsData.friends.Concat(friendsData.friendRequestsReceived).Any(known => known.User.Id == friend.User.Id));

    /// <summary>The parts of the tab, as their keys name them; none where all is one list.</summary>
    public virtual string[] Categories => [];

    /// <summary>The part that one sees.</summary>
    public int currentCategory { get; set; }

    /// <summary>So many wait for the player.</summary>
    public virtual int News => 0;

    public abstract (string Pin, string Text, string Hint) WhenEmpty { get; }

    /// <summary>Where one goes on from an empty sheet; without it, to new friends.</summary>
    public virtual (string Text, Action Go)? Way => null;

    protected virtual IEnumerable<(FriendView View, User User, int Rank)> People => [];

    /// <summary>The player opens the tab.</summary>
    public virtual void Init() => currentCategory = 0;

    /// <summary>Whoever is there already keeps his row: nobody's press meets another button.</summary>
    public virtual void Fill(Column rows)
    {
        var people = People.ToArray();
        var old = rows.Children.OfType<FriendDetail>().ToDictionary(static row => (row.friendView, row.User.Id));
        foreach (var child in rows.Children.ToArray())
            if (child is not FriendDetail row || !people.Any(each => (each.View, each.User.Id) == (row.friendView, row.User.Id))) child.Destroy();
        for (var i = 0; i < people.Length; i++)
        {
            var (view, user, rank) = people[i];
            var row = old.GetValueOrDefault((view, user.Id)) ?? new FriendDetail(rows, view);
            row.SiblingIndex = i;
            row.Init(user, rank);
        }
    }
}
