/*
 * Names the grounds and tells indoor from outdoor ones. Kind rests wholly on IsIndoor, so the two
 * can't disagree.
 */
namespace Quorvale;

public enum StadiumType { eIndoor, eOutdoor }

public enum MatchDayMode { eDayMode, eNightMode }

/// <summary>The grounds. Their names are scene names too.</summary>
public enum StadiumName
{
    eLobby = -2,
    eDefault = -1,
    Outdoor_Jamaica = 0,
    Outdoor_SouthAfrica = 1,
    Indoor_Kolkata = 2,
    Indoor_Dubai = 3,
    Outdoor_Sharjah = 4,
    Outdoor_Mumbai = 5,
    Indoor_USA = 6,
    Indoor_Egypt = 7,
    Outdoor_Sydney = 8,
    Indoor_Wellington = 9,
    Outdoor_Singapore = 10,
    Indoor_HongKong = 11,
    Outdoor_Islamabad = 12,
    Indoor_SriLanka = 13,
}

public static class Grounds
{
    public static StadiumType Kind(this StadiumName ground) => ground.IsIndoor() ? StadiumType.eIndoor : StadiumType.eOutdoor;

    /// <summary>
    /// Goes by this list, not by the prefix of the name: an indoor ground missing here counts as
    /// outdoor. So do eLobby and eDefault, for which Kind gives eOutdoor.
    /// </summary>
    public static bool IsIndoor(this StadiumName ground) => ground is StadiumName.Indoor_Kolkata or StadiumName.Indoor_Dubai or StadiumName.Indoor_USA
        or StadiumName.Indoor_Egypt or StadiumName.Indoor_Wellington or StadiumName.Indoor_HongKong or StadiumName.Indoor_SriLanka;
}
