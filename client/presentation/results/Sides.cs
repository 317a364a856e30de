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
        var rival = UserSession.Instance.OpponentUser;
        (plate.Team, plate.Badge) = (rival?.Username.ToUpperInvariant() ?? "COACH", BadgeOf(rival?.ProfileImage ?? ""));
    }

    private static string BadgeOf(string id) => DataContainer.Instance.globalInventoryHolder.BadgeOf(id);
}
