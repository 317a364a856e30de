using Api;

namespace Quorvale.Backend;

/// <summary>Codes that bring new players, and codes that open a private room.</summary>
internal static class Invitations
{
    /// <summary>What the game reads as refused.</summary>
    private const string Refused = "400";

    public static FriendReferralInviteReply Invite(Call call, FriendReferralInviteRequest request) => new() { Code = call.Player.Vid };

    /// <summary>So many friends bring a spin, and only on their first day.</summary>
    private const int MostInvited = 10, FirstDay = 86400;

    /// <summary>A new player who came by a friend's code gets a spin, and so does the friend. Once.</summary>
    public static FriendAcceptReply Accept(Call call, FriendAcceptRequest request)
    {
        var friend = call.Store.PlayerOf("vid", request.Code) is { } id && id != call.PlayerId ? call.Find(id) : null;
        if (friend == null || call.Store.Bytes(call.PlayerId, "invited", "by") != null || call.Player.CreateTime.Seconds + FirstDay < call.Now)
            return new FriendAcceptReply { Code = Refused };
        var invited = call.Store.Bytes(friend.Id, "invited", "friends") is { } count ? BitConverter.ToInt32(count) : 0;
        call.Store.Put(call.PlayerId, "invited", "by", System.Text.Encoding.UTF8.GetBytes(friend.Id));
        call.Player.CloudData.TotalSpinCount++;
        call.Store.Put(friend.Id, "invited", "friends", BitConverter.GetBytes(invited + 1));
        if (invited < MostInvited) friend.CloudData.TotalSpinCount++;
        return new FriendAcceptReply { Code = request.Code };
    }

    public static CustomRoomReply OpenRoom(Call call, CustomRoomRequest request)
    {
        if (!call.Data.Tours.IsGround(request.StadiumName)) throw Refusal.Unknown("stadium");
        if (call.Player.CloudData.MaxTrophy < call.Setting("friend_match", "trophy"))
            throw new Refusal(403, $"ROOMS OPEN AT {call.Setting("friend_match", "trophy")} TROPHIES");
        if (call.Player.Currencies.Gems < RoomPrice.Of(call)) throw new Refusal(402, "INSUFFICIENT GEMS");
        if (request.TossValue < 0 || request.Action.Length + request.StadiumType.Length + request.StadiumMode.Length > 100)
            throw new Refusal(400, "THERE IS NO SUCH ROOM");
        return new CustomRoomReply { Code = PrivateRooms.Prefix + call.Server.Rooms.Open(call.PlayerId, request, call.Random, call.Now).Code };
    }

    public static AcceptRoomReply JoinRoom(Call call, AcceptRoomRequest request)
    {
        var room = call.Server.Rooms.Find(request.Code, call.Now)
            ?? throw (call.Server.Rooms.HasBeen(request.Code) ? new Refusal(404, "THIS ROOM IS CLOSED") : new Refusal(400, "NO ROOM HAS THIS CODE"));
        var set = room.Settings;
        // Whoever comes back, after an answer that got lost, does not find the room full of himself.
        var there = room.Players.Count(id => id != call.PlayerId || id == room.Creator);
        return new AcceptRoomReply
        {
            Action = set.Action, StadiumType = set.StadiumType, StadiumName = set.StadiumName, StadiumMode = set.StadiumMode,
            TossValue = set.TossValue, LevelCap = set.LevelCap,
            UserId = room.Creator, Code = PrivateRooms.Prefix + room.Code,
            RoomUserCount = request.IsAcceptRequest ? call.Server.Rooms.Join(room, call.PlayerId) : there,
        };
    }

    public static RemoveRoomReply CloseRoom(Call call, RemoveRoomRequest request) => new() { Success = call.Server.Rooms.Close(request.Code, call.PlayerId) };
}
