/*
 * Fills the name and badge of a SideScore from the user session, or from values handed in for an
 * earlier opponent; names go up in capitals, and badges are looked up in the global inventory.
 */
namespace Quorvale;

/// <summary>Puts names and badges of both captains on their plates.</summary>
public static class Sides
{
    public static void ShowMe(this SideScore plate)
    {
        var me = UserSession.Instance;
        (plate.Team, plate.Badge) = (me.Username.ToUpperInvariant(), BadgeOf(me.userBadgeId));
    }

    public static void ShowOpponent(this SideScore plate)
    {
        // May be null: then an empty id is looked up, still marked as the opponent's.
        var rival = UserSession.Instance.OpponentUser;
        (plate.Team, plate.Badge) = (UserSession.Instance.GetOpponentPlayerName.ToUpperInvariant(), BadgeOf(rival?.ProfileImage ?? "", isOpponent: true));
    }

    /// <summary>Somebody whom the player has met before.</summary>
    public static void Show(this SideScore plate, string name, string badge) =>
        (plate.Team, plate.Badge) = (name.ToUpperInvariant(), BadgeOf(badge, isOpponent: true));

    private static string BadgeOf(string id, bool isOpponent = false) => DataContainer.Instance.globalInventoryHolder.BadgeOf(id, isOpponent);
}
