using Quorvale.Analytics;
using Quorvale.Engine;

namespace Quorvale;

// What becomes of the rooms in which friends meet.
public static partial class AnalyticsDetail
{
    /// <summary>The player goes into a room, or into the next one with the same friend.</summary>
    public static void EnterRoom(string ground)
    {
        var clock = Game.Service<MatchClock>();
        (clock.RoomEntered, clock.RoomGround) = (Time.UtcNow, ground);
    }

    public static void RoomsVisited() => InRoom(new Analytics.custom_room(), SubEventNames.room_main);
    public static void RoomsClosed() => InRoom(new Analytics.custom_room { is_room_cancel = 0 }, SubEventNames.room_main);
    public static void RoomCreated() => InRoom(new Analytics.custom_room { is_room_create = 1 }, SubEventNames.create_room);
    public static void RoomJoined() => InRoom(new Analytics.custom_room { room_join = 0 }, SubEventNames.room_join);
    public static void RoomInvite() => InRoom(new Analytics.custom_room { room_invite = 1 }, SubEventNames.room_invite);
    public static void RoomLeft() => InRoom(new Analytics.custom_room { is_room_cancel = 1 }, SubEventNames.room_main);

    /// <summary>The friend has gone from a match, and did not come back in time.</summary>
    public static void FriendLost() => InRoom(new Analytics.custom_room { is_room_match_finsh = 0 }, SubEventNames.room_left);

    /// <summary>A match among friends is over.</summary>
    public static void SendAnalyticsEventCustomRoomMatchComplete()
    {
        Game.Service<MatchClock>().RoomMatchEnded = Time.UtcNow;
        InRoom(new Analytics.custom_room { is_room_match_finsh = 1 }, SubEventNames.room_match_complete);
    }

    private static void InRoom(Analytics.custom_room row, SubEventNames occasion)
    {
        var clock = Game.Service<MatchClock>();
        (row.room_code, row.self_player_id, row.opponent_player_id) = (Me.Seat.CustomRoomCode, Me.UserId, Me.OpponentUser?.Id ?? "");
        (row.room_enter_dt, row.room_match_finish_dt) = (TimeText(clock.RoomEntered), TimeText(clock.RoomMatchEnded));
        if (Enum.TryParse<StadiumName>(clock.RoomGround, out var ground)) (row.game_mode, row.stadium_type) = (Text((int)ground.Kind()), clock.RoomGround);
        row.SendEvent(occasion);
    }
}
