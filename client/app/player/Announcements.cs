using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// What the player gets by himself on the trophy road and has not been shown yet: a badge, a new tour. It is written down before he gets it,
/// and struck out when he has seen it. So it comes exactly once, also when the game ends in between.
/// </summary>
public static class Announcements
{
    private const string Badge = "badge", Tour = "tour", Key = "Announcements";

    private static HashSet<string> Owed => [.. PlayerPrefsHelper.LoadStringList(Key)];

    public static bool OwesBadge(TrophiesMilestonesData station) => Owed.Contains(Badge + station.Trophy);
    public static bool OwesTour(TrophiesMilestonesData station) => Owed.Contains(Tour + station.Trophy);
    public static void BadgeSeen(TrophiesMilestonesData station) => Write([.. Owed.Where(each => each != Badge + station.Trophy)]);
    public static void TourSeen(TrophiesMilestonesData station) => Write([.. Owed.Where(each => each != Tour + station.Trophy)]);

    /// <summary>A station is about to be claimed.</summary>
    public static void Expect(TrophiesMilestonesData station)
    {
        var owed = Owed;
        if (TrophyHolder.HasBadge(station)) owed.Add(Badge + station.Trophy);
        if (TrophyHolder.TourOf(station) != null) owed.Add(Tour + station.Trophy);
        Write(owed);
    }

    private static void Write(HashSet<string> owed) => PlayerPrefsHelper.SaveStringList(owed, Key);
}
