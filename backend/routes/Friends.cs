/*
 * Keeps friendships, requests and blocks as entries in the store, one in the list of each player,
 * with the state as its owner sees it. Ask writes Sent on one side and Received on the other, and
 * Accept turns both into Friendly. A block stands only in the list of the one who blocks, so other
 * methods look at both sides before they act. StateOf reads one side and Set writes one, so
 * whoever changes a friendship has to take care of the other side too.
 */
using Api;
using Google.Protobuf.WellKnownTypes;

namespace Quorvale.Backend;

/// <summary>Who is whose friend, and who would like to be.</summary>
internal static class Friends
{
    /// <summary>
    /// Bounds friends and sent requests together, received requests, the length of a list and the
    /// names or ids handled in one request.
    /// </summary>
    private const int Most = 100;
    private const int Friendly = (int)Friend.Types.State.Friend, Sent = (int)Friend.Types.State.InviteSent,
        Received = (int)Friend.Types.State.InviteReceived, Blocked = (int)Friend.Types.State.Blocked;

    public static FriendList List(Call call, Asked asked)
    {
        // The limit is applied before players who cannot be found are left out, so a list may be
        // shorter than asked for.
        var state = asked.Int("state");
        var list = new FriendList();
        // Whoever asked last stands first.
        foreach (var entry in call.Store.GetAll<Friend>(call.PlayerId, "friend").Where(entry => entry.State == state)
            .OrderByDescending(static entry => entry.UpdateTime?.Seconds ?? 0).Take(asked.Limit(Most)))
            if (call.Face(entry.User.Id) is { } user)
                list.Friends.Add(new Friend { User = user, State = state, UpdateTime = entry.UpdateTime });
        return list;
    }

    /// <summary>Some players who are not connected with this one yet.</summary>
    public static FriendList Suggest(Call call, Asked asked)
    {
        // Holds everybody in the player's list whatever the state, so those he has blocked or
        // asked are not suggested either.
        var known = call.Store.GetAll<Friend>(call.PlayerId, "friend").Select(entry => entry.User.Id).ToHashSet();
        return new FriendList
        {
            Friends =
            {
                call.Store.SomePlayers(call.PlayerId, call.NewId(), 30).Concat(call.Store.SomePlayers(call.PlayerId, "", 30)).Distinct()
                    .Where(id => !known.Contains(id) && StateOf(call, id, call.PlayerId) != Blocked).Take(asked.Limit(20))
                    .Select(id => new Friend { User = call.Face(id), State = 0 }),
            },
        };
    }

    /// <summary>Names ask for a friendship; ids accept one that was asked for.</summary>
    public static Empty Add(Call call, AddFriendsRequest request)
    {
        // Ids go first. A refusal ends the request there, and whatever follows in either list is
        // not handled.
        foreach (var id in request.Ids.Take(Most)) Accept(call, id);
        foreach (var name in request.Usernames.Take(Most)) Ask(call, name);
        return new Empty();
    }

    public static Empty Remove(Call call, Asked asked)
    {
        foreach (var id in asked.All("ids").Concat(asked.All("usernames").Select(name => Named(call, name)?.Id ?? "")).Take(Most))
        {
            // The player's own entry goes in any state, so this also lifts a block of his own.
            call.Store.Drop(call.PlayerId, "friend", id);
            // If the other has blocked this player, that entry has to stay, or the blocked one
            // could lift the block himself.
            if (StateOf(call, id, call.PlayerId) is -1 or Blocked) continue;
            call.Store.Drop(id, "friend", call.PlayerId);
            call.Server.Presence.Part(call.PlayerId, id);
        }
        return new Empty();
    }

    public static Empty Block(Call call, BlockFriendsRequest request)
    {
        foreach (var id in request.Ids.Concat(request.Usernames.Select(name => Named(call, name)?.Id ?? "")).Take(Most)
            .Where(id => call.Find(id) != null && id != call.PlayerId))
        {
            // Replaces whatever stood there, a friendship or a request, while the other's entry is
            // dropped.
            Set(call, call.PlayerId, id, Blocked);
            call.Store.Drop(id, "friend", call.PlayerId);
            call.Server.Presence.Part(call.PlayerId, id);
        }
        return new Empty();
    }

    /// <summary>Nobody keeps him, nor a place for him.</summary>
    public static void Leave(Call call, string player)
    {
        // His own list tells who has an entry for him, as friendships and requests stand on both
        // sides. The list itself is not dropped here.
        foreach (var entry in call.Store.GetAll<Friend>(player, "friend")) call.Store.Drop(entry.User.Id, "friend", player);
    }

    public static bool Are(Call call, string one, string other) => StateOf(call, one, other) == Friendly;

    /// <summary>Whether a player wants to hear another: they are friends, or one has asked the other.</summary>
    public static bool Knows(Call call, string player, string other) => player == other || StateOf(call, player, other) is Friendly or Sent or Received;

    public static string[] Of(Call call, string player) =>
        [.. call.Store.GetAll<Friend>(player, "friend").Where(entry => entry.State == Friendly).Select(entry => entry.User.Id)];

    private static void Ask(Call call, string name)
    {
        var friend = Named(call, name) ?? throw Refusal.Unknown("player");
        if (friend.Id == call.PlayerId) throw new Refusal(400, "THIS IS YOU");
        // Whoever is blocked gets the same answer as if his request had been sent.
        if (StateOf(call, friend.Id, call.PlayerId) == Blocked) return;
        // Asking twice changes nothing. If the other has asked already, the second request makes
        // them friends at once.
        switch (StateOf(call, call.PlayerId, friend.Id))
        {
            case Friendly or Sent: return;
            case Received: Accept(call, friend.Id); return;
        }
        // Open requests take up room as well: with 70 friends and 30 sent requests, one more is
        // refused.
        if (Count(call, call.PlayerId, Friendly) + Count(call, call.PlayerId, Sent) >= Most) throw new Refusal(409, "YOUR FRIEND LIST IS FULL");
        // Strangers can fill this list. Whom its owner asks himself needs no place in it.
        if (Count(call, friend.Id, Received) >= Most) throw new Refusal(409, "TOO MANY ASK THIS PLAYER. TRY AGAIN LATER.");
        Set(call, call.PlayerId, friend.Id, Sent);
        Set(call, friend.Id, call.PlayerId, Received);
    }

    private static void Accept(Call call, string id)
    {
        // He has said so on another device already.
        if (Are(call, call.PlayerId, id)) return;
        // Only a request in the player's own list can be accepted, so knowing an id is not enough
        // to become a friend.
        if (StateOf(call, call.PlayerId, id) != Received) throw new Refusal(404, "THIS REQUEST IS GONE");
        if (Count(call, call.PlayerId, Friendly) >= Most) throw new Refusal(409, "YOUR FRIEND LIST IS FULL");
        // Others may have come to him since he asked. One more would push somebody out of sight.
        if (Count(call, id, Friendly) >= Most) throw new Refusal(409, "THIS PLAYER'S FRIEND LIST IS FULL");
        // Both lists were checked before the first write, so a refusal leaves the request as it
        // was.
        Set(call, call.PlayerId, id, Friendly);
        Set(call, id, call.PlayerId, Friendly);
    }

    /// <summary>Who comes into a house knows everybody there.</summary>
    public static void MeetHouse(Call call, User guest)
    {
        // Both sides are written, because each lookup reads the list of one player only.
        foreach (var other in call.Store.SomePlayers(guest.Id, "", Most))
        {
            Set(call, guest.Id, other, Friendly);
            Set(call, other, guest.Id, Friendly);
        }
    }

    /// <summary>Players are found by their public id, with or without the sign before it, or by their name.</summary>
    public static User? Named(Call call, string name)
    {
        // "#ab12" is looked up as the public id "AB12" first; only if nobody has it is "ab12"
        // tried as a name.
        name = name.Trim().TrimStart('#');
        var id = call.Store.PlayerOf("vid", name.ToUpperInvariant()) ?? Names.OwnerOf(call, name);
        return id == null ? null : call.Find(id);
    }

    private static int Count(Call call, string player, int state) => call.Store.GetAll<Friend>(player, "friend").Count(entry => entry.State == state);

    /// <summary>
    /// The order of the players matters: this is how the owner sees the other. Without an entry the
    /// result is -1.
    /// </summary>
    private static int StateOf(Call call, string owner, string other) => call.Store.Get<Friend>(owner, "friend", other)?.State ?? -1;

    /// <summary>
    /// Only the id of the other is stored, and List looks up the rest when it is asked. The time
    /// set here gives List its order.
    /// </summary>
    private static void Set(Call call, string owner, string other, int state) => call.Store.Put(owner, "friend", other,
        new Friend { User = new User { Id = other }, State = state, UpdateTime = Timestamp.FromDateTimeOffset(DateTimeOffset.FromUnixTimeSeconds(call.Now)) });
}

internal sealed partial class RouteBook
{
    private void AddSocial()
    {
        On(Routes.ListFriends, Friends.List);
        On(Routes.InGameSuggestFriends, Friends.Suggest);
        On(Routes.AddFriends, Friends.Add);
        // Suggested players go through the same method: ids accept a request, names send one.
        On(Routes.AddSuggestedFriends, Friends.Add);
        On(Routes.DeleteFriends, Friends.Remove);
        On(Routes.BlockFriends, Friends.Block);
        On(Routes.GetGifts, GiftPost.List);
        On(Routes.SendGift, GiftPost.Send);
        On(Routes.AcceptGift, GiftPost.Accept);
        On(Routes.AcceptAndReturnGift, GiftPost.AcceptAndReturn);
        On(Routes.GenerateFriendInviteCode, Invitations.Invite);
        On(Routes.AcceptFriendInviteCode, Invitations.Accept);
        On(Routes.GenerateInviteCode, Invitations.OpenRoom);
        On(Routes.AcceptInviteCode, Invitations.JoinRoom);
        On(Routes.RemoveInviteCode, Invitations.CloseRoom);
    }
}
