using Api;

namespace Quorvale.Backend;

/// <summary>Small questions and changes that all routes share.</summary>
internal static class Wallet
{
    public static InventoryCharacter? Legend(this User user, string id) => user.Inventory.Characters.FirstOrDefault(owned => owned.Id == id);

    /// <summary>He may be one of the five whom the player shows to others.</summary>
    public static void SetLevel(this User user, InventoryCharacter legend, int level)
    {
        legend.Level = level;
        foreach (var shown in user.Inventory.TopCharacters.Where(shown => shown.Id == legend.Id)) shown.Level = level;
    }

    public static TourData Tour(this User user, string id)
    {
        var tour = user.CloudData.Tour.FirstOrDefault(played => played.Id == id);
        if (tour == null) user.CloudData.Tour.Add(tour = new TourData { Id = id });
        return tour;
    }

    public static void PayCoins(this User user, int price)
    {
        if (price < 0 || user.Currencies.Coins < price) throw new Refusal(402, "NOT ENOUGH COINS");
        user.Currencies.Coins -= price;
    }

    /// <summary>Nobody loses his last coins on the field.</summary>
    /// <param name="kept">What he keeps for another match, if he had as much.</param>
    public static void LoseCoins(this User user, int coins, int kept) =>
        user.Currencies.Coins = Math.Max(Sum(user.Currencies.Coins, -coins), Math.Min(user.Currencies.Coins, kept));

    public static void PayGems(this User user, int price)
    {
        if (price < 0 || user.Currencies.Gems < price) throw new Refusal(402, "NOT ENOUGH GEMS");
        user.Currencies.Gems -= price;
    }

    /// <summary>Trophies won or lost; the highest count stays.</summary>
    public static void AddTrophies(this User user, int trophies)
    {
        user.CloudData.Trophy = Math.Max(0, user.CloudData.Trophy + trophies);
        user.CloudData.MaxTrophy = Math.Max(user.CloudData.MaxTrophy, user.CloudData.Trophy);
    }

    /// <summary>Experience counts within the level; what is left over counts for the next one.</summary>
    public static void AddExperience(this User user, int xp, IReadOnlyList<AcademyMilestone> levels)
    {
        var data = user.CloudData;
        data.AcademyXp += xp;
        while (data.AcademyLevel < levels.Count && data.AcademyXp >= levels[data.AcademyLevel].Xp) data.AcademyXp -= levels[data.AcademyLevel++].Xp;
    }

    /// <summary>What began in the future begins now: somebody has set the clock back, and shall not wait until it is there again.</summary>
    public static void MendClocks(this User user, long now)
    {
        var data = user.PrivateData;
        if (user.CreateTime?.Seconds > now) user.CreateTime.Seconds = now;
        data.LastDailyRewardTime = Math.Min(data.LastDailyRewardTime, now);
        data.LastFreeChestTime = Math.Min(data.LastFreeChestTime, now);
        foreach (var kit in data.Chests) kit.StartTime = Math.Min(kit.StartTime, now);
    }

    /// <summary>After the seventh gift the first one follows, as long after it as any other.</summary>
    public static void BeginWeek(this User user, Call call)
    {
        var data = user.PrivateData;
        if (data.LastDailyRewardClaimed >= call.Data.Daily.DailyReward.Count && call.Now >= NextGift(user, call)) data.LastDailyRewardClaimed = 0;
    }

    /// <summary>From then on the next gift can be taken.</summary>
    public static long NextGift(User user, Call call) => user.PrivateData.LastDailyRewardTime + call.Setting("daily_rewards", "global_timer");

    public static int Sum(int held, int more) => (int)Math.Clamp((long)held + more, 0, int.MaxValue);
}
