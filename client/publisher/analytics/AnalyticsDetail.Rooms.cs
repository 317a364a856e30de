using Quorvale.Analytics;

namespace Quorvale;

// What becomes of the rooms in which friends meet.
public static partial class AnalyticsDetail
{
    public static void RoomsVisited() => InRoom(new Analytics.custom_room(), "", Unset, SubEventNames.room_main);
    public static void RoomCreated(string code, string ground) => InRoom(new Analytics.custom_room { is_room_create = 1 }, code, ground, SubEventNames.create_room);
    public static void RoomJoined(string code, string ground) => InRoom(new Analytics.custom_room { room_join = 0 }, code, ground, SubEventNames.room_join);
    public static void RoomInvite(string code) => InRoom(new Analytics.custom_room { room_invite = 1 }, code, Unset, SubEventNames.room_invite);

    /// <summary>A match among friends is over.</summary>
    /// <param name="isOtherGone">He did not come back in time.</param>
    public static void SendAnalyticsEventCustomRoomMatchComplete(string code, string ground, bool isOtherGone)
    {
        if (isOtherGone) InRoom(new Analytics.custom_room { is_room_cancel = 1 }, code, ground, SubEventNames.room_left);
        InRoom(new Analytics.custom_room { is_room_match_finsh = 1, room_match_finish_dt = Now }, code, ground, SubEventNames.room_match_complete);
    }

    public static void RoomLeft(string code) => InRoom(new Analytics.custom_room { is_room_cancel = 1 }, code, Unset, SubEventNames.room_main);

    /// <summary>Somebody has gone from a match between friends, and did not come back in time.</summary>
    public static void FriendLost(string code, StadiumName ground) => InRoom(new Analytics.custom_room
    {
        game_mode = Text((int)ground.Kind()), is_room_match_finsh = 0, room_match_finish_dt = Now,
    }, code, ground.ToString(), SubEventNames.room_left);

    private const string Unset = "-1";

    private static void InRoom(Analytics.custom_room row, string code, string ground, SubEventNames occasion)
    {
        (row.room_code, row.stadium_type, row.room_enter_dt, row.self_player_id, row.opponent_player_id) = (code, ground, Now, Me.UserId, Me.OpponentUser?.Id ?? "");
        row.SendEvent(occasion);
    }
}
