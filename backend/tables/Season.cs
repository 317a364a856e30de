using Api;

namespace Quorvale.Backend.Tables;

internal sealed record LeagueTier(string Name, int Divisions, string Kit, string Picture, int Gems, int Coins, int ExtraCards);

/// <param name="Climbs">How many divisions the best places of a week go up; all others that are promoted go up one.</param>
internal sealed record LeagueRules(string Id, string Title, string Interval, long StartTime, int Size, float Promotion, float Demotion, int[] Climbs,
    int ScorePerWin, int ScorePerLoss, Dictionary<string, float> Shares, LeagueTier[] Tiers);

internal sealed record MissionRules(string Id, string Name, string Description, string Counts, int Target, string Picture, int Points,
    int Coins = 0, int Gems = 0, int Spins = 0);
internal sealed record MissionTable(long MissionSeconds, long TrackSeconds, int AtOnce, int SetsADay, int PointsPerMilestone, MissionRules[] Missions,
    System.Text.Json.JsonElement[] Milestones);

/// <param name="To">The last place that wins it, where several do.</param>
internal sealed record EventRank(int Rank, int Coins, string Kit = "", int Gems = 0, int To = 0)
{
    public int Last => Math.Max(Rank, To);
}

internal sealed record EventLegend(string Legend, int Cost);

/// <param name="Kinds">They take turns, one each time.</param>
internal sealed record EventTable(long FirstStart, int Days, int RunningDays, int ClaimDays, EventRules[] Kinds)
{
    public EventRules this[int number] => Kinds[(number % Kinds.Length + Kinds.Length) % Kinds.Length];
}

/// <param name="Names">They take turns: no two events that follow each other are called the same.</param>
internal sealed record EventRules(string Id, string[] Names, string Description, int EntryFee, int[] ReentryFees, int Players,
    EventRank[] Ranks, EventLegend[] Legends)
{
    public string NameOf(int number) => Names[(number % Names.Length + Names.Length) % Names.Length];
}

internal sealed record ShopPack(string Id, string Name, string Picture, string Item, int Unit, int Slot, float Price, string ItemName = "");
internal sealed record ShopOffer(string Id, string Name, string Text, string Picture, float Price, float Before, int Discount, int Days,
    int Coins, int Gems, int From = 0, int Every = 0);
internal sealed record DealRules(int Count, int Cost, int Cards, int Purchases);
internal sealed record DealTable(DealRules Common, DealRules Rare, DealRules Epic);
internal sealed record ShopTable(string Store, ShopPack[] Packs, ShopOffer[] Offers, DealTable Deals);

/// <param name="Counts">Which of the player's figures.</param>
internal sealed record Achievement(string Id, string Name, string Text, string Picture, string Counts, int[] Levels);

internal sealed record NameParts(string[] First, string[] Second);

/// <param name="Coach">The legend who teaches the first lessons.</param>
internal sealed record NewPlayerRules(int Coins, int Gems, int Keys, int Tutorial, int Spins, string Coach, string[] Squad,
    Dictionary<string, int> WildCards, int Consumables, string Badge, NameParts Names);

internal sealed record SurveyQuestion(string Text, string[] Answers);
internal sealed record SurveyTable(string Id, string Title, string Text, string Thanks, int Gems, SurveyQuestion[] Questions);

/// <param name="Days">How long it waits: from the day on which the player has begun, or that of the news, or that of the code.</param>
/// <param name="From">News for everybody: the day on which they come.</param>
/// <param name="Code">Comes only to whoever types this word in the settings.</param>
internal sealed record Letter(string Id, int Type, string Title, int Days, Dictionary<string, string> Body,
    System.Text.Json.JsonElement[]? Reward = null, DateOnly? From = null, string Code = "");
