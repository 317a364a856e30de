using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The trophy road, and the badge that the player's trophies have earned on it.</summary>
public sealed class TrophyHolder
{
    public enum TrophyBadge { Trainee, Trainee1, Trainee2, Trainee3, Rookie, Rookie1, Rookie2, Rookie3, Semi_pro, Pro, Expert, Master, Legend }

    public List<TrophiesMilestonesData> MilestoneList { get; } = [];

    /// <summary>The milestones that grant a badge, lowest first.</summary>
    public List<TrophiesMilestonesData> trophyBadgesList { get; } = [];

    public void UpdateScriptableTrophyDataFromApi(TrophyObjects reply)
    {
        MilestoneList.Clear();
        MilestoneList.AddRange(reply.Details.OrderBy(static station => station.Trophy));
        trophyBadgesList.Clear();
        trophyBadgesList.AddRange(MilestoneList.Where(HasBadge));
    }

    public static bool HasBadge(TrophiesMilestonesData station) => station.TrophyBadge is not ("" or "0");

    /// <summary>The id of the tour that a station opens.</summary>
    public static string? TourOf(TrophiesMilestonesData station) =>
        station.BaseRewards?.OtherItems.FirstOrDefault(static each => each.Type == "tour_unlock")?.Id;

    public static bool IsClaimed(TrophiesMilestonesData station) => UserSession.Instance.Claims.TrophyClaimedLevel.Contains((int)station.Trophy);

    /// <summary>All that a station gives, in the order in which it is shown.</summary>
    public static IEnumerable<MilestoneRewards> RewardsOf(TrophiesMilestonesData station) => station.BaseRewards is not { } all ? []
        : all.OtherItems.Concat(all.Inventory).Concat(all.ChestBox).Concat(all.Currency);

    /// <summary>Whatever was reached once is the player's, however many trophies he has lost since.</summary>
    public static bool IsReady(TrophiesMilestonesData station) => station.Trophy <= UserSession.Instance.MaxTrophy && !IsClaimed(station);

    /// <summary>Rewards that wait for him on the road. Badges come by themselves.</summary>
    public int UnclaimedRewards => MilestoneList.Count(static station => !HasBadge(station) && IsReady(station));

    /// <summary>How many trophies bring him or it; 0: the road doesn't.</summary>
    public int TrophiesFor(string id) => (int)(MilestoneList.Find(station => RewardsOf(station).Any(reward => reward.Id == id))?.Trophy ?? 0);

    /// <param name="trophyCount">-1 for the player's own trophies.</param>
    public string GetCurrentTrophyBadge(int trophyCount = -1) => BadgeOf(trophyCount)?.AssetUrl ?? "Badge_2D_Trainee_1";

    /// <inheritdoc cref="GetCurrentTrophyBadge"/>
    public string GetCurrentTrophyBadgeName(int trophyCount = -1) => BadgeOf(trophyCount)?.DisplayName ?? "Trainee I";

    public static string GetTrophyBadgeNameWithId(string id) => Item(id)?.DisplayName ?? "Trainee I";
    public static string GetTrophyBadgeAssetURLWithId(string id) => Item(id)?.AssetUrl ?? "Trainee_1";

    /// <summary>How many trophies the next station still takes, and what it brings: 14 {cup} TO TOUR 2, 3 MORE {cup} BRING {coin} 100. Nothing at the end of the road.</summary>
    public string NextGoal
    {
        get
        {
            var player = UserSession.Instance;
            if (MilestoneList.Find(station => station.Trophy > player.MaxTrophy) is not { } next || RewardsOf(next).FirstOrDefault() is not { } reward)
                return "";
            var tour = DataContainer.Instance.toursData.ToursDataList.FindIndex(each => each.tourId == TourOf(next));
            var look = RewardLook.Of(reward.Type, reward.Id, reward.Unit, reward.DisplayName).Text.ToUpperInvariant();
            var missing = Numbers.Grouped(next.Trophy - player.Trophy);
            return reward.Type switch
            {
                _ when tour >= 0 => $"{missing} {{cup}} TO TOUR {tour + 1}",
                // Two numbers with a TO between them would be a riddle.
                "coins" => $"{missing} MORE {{cup}} BRING {{coin}} {look}", "gems" => $"{missing} MORE {{cup}} BRING {{gem}} {look}",
                "character" => $"{missing} {{cup}} TO LEGEND {look}",
                // +3 BOOSTER PACK.
                _ when look.StartsWith('+') => $"{missing} {{cup}} TO A {look[(look.IndexOf(' ') + 1)..]}",
                _ => $"{missing} {{cup}} TO {look}",
            };
        }
    }

    /// <summary>The rank by its badge's key; whatever nobody knows is a beginner.</summary>
    /// <inheritdoc cref="GetCurrentTrophyBadge"/>
    public TrophyBadge GetCurrentBadge(int trophyCount = -1) =>
        Enum.TryParse<TrophyBadge>(BadgeOf(trophyCount)?.Key.Replace('-', '_'), out var badge) ? badge : TrophyBadge.Trainee1;

    /// <summary>Each rank has its own: one sees from afar how good somebody is.</summary>
    public static SKColor GetTrohpyColor(TrophyBadge badge) => badge switch
    {
        TrophyBadge.Rookie or TrophyBadge.Rookie1 or TrophyBadge.Rookie2 or TrophyBadge.Rookie3 => new(186, 186, 186),
        TrophyBadge.Semi_pro => new(231, 133, 103),
        TrophyBadge.Pro => new(0, 118, 241),
        TrophyBadge.Expert => new(255, 92, 78),
        TrophyBadge.Master => new(26, 166, 78),
        TrophyBadge.Legend => new(0, 239, 255),
        _ => new(149, 234, 234),
    };

    /// <summary>The same as letters on a dark plate.</summary>
    public static SKColor OnDark(TrophyBadge badge) => Pen.Mix(GetTrohpyColor(badge), SKColors.White, 0.3f);

    private GlobalInventoryObject? BadgeOf(int trophyCount)
    {
        if (trophyCount == -1) trophyCount = UserSession.Instance.Trophy;
        var passed = trophyBadgesList.FindLastIndex(milestone => milestone.Trophy <= trophyCount);
        return passed < 0 ? null : Item(trophyBadgesList[passed].TrophyBadge);
    }

    private static GlobalInventoryObject? Item(string id) => DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(id);
}
