using Quorvale.Engine;

namespace Quorvale;

/// <summary>From the first to the highest. The names are the backend's.</summary>
public enum Leagues { None, Beginner, Club, District, State, National, WorldClass, Cosmic }

/// <summary>A higher division stands higher; whoever leaves the last one upwards enters the next league.</summary>
public enum Division { None, One, Two, Three, Four, Five }

public static class LeagueNames
{
    private static readonly string[] Numerals = ["", " I", " II", " III", " IV", " V"];

    /// <summary>WORLDCLASS II</summary>
    public static string Title(Leagues league, Division division) => (league + Numeral(division)).ToUpperInvariant();

    /// <summary>With a blank before it; nothing for no division.</summary>
    public static string Numeral(Division division) => Numerals[Math.Clamp((int)division, 0, 5)];

    /// <summary>The colour of everything that belongs to a league.</summary>
    public static Role GetLeaguePanelColor(Leagues league) => league switch
    {
        Leagues.Club => Role.Leaf, Leagues.District => Role.Mango, Leagues.State => Role.Sky, Leagues.National => Role.Cherry,
        Leagues.WorldClass => Role.Violet, Leagues.Cosmic => Role.Ink, _ => Role.Mint,
    };

    /// <summary>What its badge shows.</summary>
    public static string Pin(Leagues league) => league switch
    {
        Leagues.Club => "home", Leagues.District => "map", Leagues.State => "flag", Leagues.National => "laurel", Leagues.WorldClass => "world",
        Leagues.Cosmic => "rocket", _ => "bat",
    };

    /// <summary>The first three have endings of their own: 1ST, 2ND, 3RD, 4TH</summary>
    public static string Ending(long rank) => rank switch { 1 => "ST", 2 => "ND", 3 => "RD", _ => "TH" };

    /// <summary>The two or three largest units that say something: 1d 2h 3m; the last minute in seconds.</summary>
    public static string TimeText(long seconds)
    {
        if (seconds < 60) return $"{Math.Max(0, seconds)}s";
        var text = "";
        foreach (var (value, unit) in new[] { (seconds / 86400, "d "), (seconds / 3600 % 24, "h "), (seconds / 60 % 60, "m") })
            if (value > 0) text += value + unit;
        return text.TrimEnd();
    }

    /// <summary>2D:7H:33M, and from the last two days on 27H:46M:40S.</summary>
    public static string TimeOfAll(long seconds) => seconds / 86400 > 1 ? $"{seconds / 86400}D:{seconds / 3600 % 24}H:{seconds / 60 % 60}M"
        : $"{seconds / 3600}H:{seconds / 60 % 60}M:{seconds % 60}S";
}

/// <summary>What a place in the table brings at the end of the week.</summary>
public sealed record RewardDataLeagueAndLeaderboard(int gems, int coins, string chestIcon, string chestName, string chestId);

/// <summary>One row of a table.</summary>
/// <param name="teamIconId">The id of the squad's badge.</param>
/// <param name="totalPrize">The score that gives the place.</param>
/// <param name="trophyRankBadgeIcon">The picture of the rank that so many trophies give, in the table of trophies.</param>
public sealed record RankItemData(int rank, string playerName, int playerLevel, string teamIconId, int gemsReward, int coinsReward,
    int totalPrize, bool isMine, string trophyRankBadgeIcon = "")
{
    /// <summary>What stands below the name; the academy's level otherwise.</summary>
    public string Note { get; init; } = "";

    /// <summary>Whose place it is, where one may look at him.</summary>
    public string UserId { get; init; } = "";

    /// <summary>The picture of whoever leads the side; nothing where nobody has told.</summary>
    public string Face { get; init; } = "";

    /// <summary>What the place brings beside gems and coins.</summary>
    public Api.GlobalRewardsType? Reward { get; init; }
}

/// <summary>Another week, or another place.</summary>
public readonly record struct LeagueChanged;
