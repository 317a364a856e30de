namespace Quorvale;

/// <summary>The kinds of things that a player can be given.</summary>
public enum RewardType
{
    chest, chest_key, bundle, ball, bat, consumable, character, gems, costume, taunt, emoji, character_xp, costume_bundle, gear_bundle, coins, FriendTicket,
    TournamentTicket, WildCard, no_rewards, squdBadge, spin,
}

/// <summary>Where a reward comes from, by the number that the game's figures know it by.</summary>
public enum RewardPlace
{
    Match = 2, KitSlot = 4, DailyGift = 5, TrophyRoad = 6, Academy = 7, FreeKit = 8, Table = 9, Milestone = 10, Survey = 11, Letter = 12,
    Wardrobe = 13, Mission = 14, Wheel = 16, Tour = 17, Shop = 18, Friend = 19, Field = 20, Event = 21,

    /// <summary>Wherever it was: the answer has come when nobody waited for it any more.</summary>
    Late = 22,
}

/// <summary>Something that was bought or claimed has arrived after all.</summary>
public sealed record LateGains(IReadOnlyList<Gain> Gains);

/// <summary>One thing that the player has got. He owns it already; this is for showing it.</summary>
/// <param name="Id">Of the legend, item, outfit or kit; the rarity of a wild card; empty for money and keys.</param>
/// <param name="IsNew">A legend who has just joined, or an item that he did not own before.</param>
public sealed record Gain(RewardType Type, string Id, int Count = 1, bool IsNew = false)
{
    /// <summary>What came out of a kit.</summary>
    public IReadOnlyList<Gain> Inside { get; init; } = [];

    /// <summary>Some answers tell only what was in a kit. It lies in its bag all the same until the player sees it.</summary>
    /// <param name="type">The backend's word for what was promised.</param>
    public static IReadOnlyList<Gain> InKit(string? type, string? id, IReadOnlyList<Gain> gains) =>
        "chest".Equals(type, StringComparison.OrdinalIgnoreCase) && gains.Count > 0 ? [new(RewardType.chest, id ?? "") { Inside = gains }] : gains;

    /// <summary>What came in several parts, as if it had come at once: money and cards are added up, and kits stay as they are.</summary>
    public static IReadOnlyList<Gain> Sum(IEnumerable<Gain> gains) =>
        [.. gains.GroupBy(static gain => (gain.Type, gain.Id, Kit: gain.Inside.Count == 0 ? null : gain)).Select(static same =>
            same.Key.Kit ?? new Gain(same.Key.Type, same.Key.Id, same.Sum(static gain => gain.Count), same.Any(static gain => gain.IsNew)))];
}
