using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Whom the player meets, where, and with which sides: all that his game must not forget when it ends in the middle of the match.</summary>
/// <param name="LevelCap">What friends have agreed on.</param>
/// <param name="Room">The code of the friends' room, also of one that is opened to play once more.</param>
/// <param name="House">In whose game they play; nobody's at home.</param>
/// <param name="IsInOwnHouse">The other one has come into the player's own game.</param>
public sealed record Appointment(MatchType Kind, int Tour, int LevelCap, string Room, bool IsHost, StadiumName Ground, string Pitch, bool HasWonToss,
    string Ours, string Theirs, string Rival, Neighbour? House, bool IsInOwnHouse, DateTimeOffset Began)
{
    public static Appointment Of(MatchType kind, FoundOpponent found)
    {
        var (manager, me) = (MatchManager.Instance, UserSession.Instance);
        return new Appointment(kind, DataContainer.Instance.toursData.currentTourIndex, manager.Room.maxCapLevel, me.Seat.CustomRoomCode, manager.Room.IsHost,
            found.Stadium, found.PitchType, found.WeWonToss, Json.Write(manager.MyTeam.ToMessage()), Json.Write(found.Team.ToMessage()),
            Json.Write(me.OpponentUser!), AppConfig.Servers.Visited, AppConfig.Servers.HasOpenHouse, TimeUtils.GetTime());
    }

    /// <summary>His own side as it took the field, whatever he has now.</summary>
    public TeamDataHolder Mine
    {
        get
        {
            var side = TeamDataHolder.OfOpponent(Json.Read<TeamData>(Ours));
            side.mIsForOpponent = false;
            return side;
        }
    }

    public FoundOpponent Opponent =>
        new(Ground, Pitch, TeamDataHolder.OfOpponent(Json.Read<TeamData>(Theirs)), IsPlayer: true, WeWonToss: HasWonToss);
}
