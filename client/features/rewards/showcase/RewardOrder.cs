namespace Quorvale;

/// <summary>In which order things are shown: money first, the best at the end.</summary>
internal static class RewardOrder
{
    public static IEnumerable<Gain> Flat(IReadOnlyList<Gain> gains) => gains.All(static gain => gain.Type == RewardType.chest)
        ? InOrder(gains.SelectMany(static kit => kit.Inside))
        : gains.SelectMany(static gain => gain.Type == RewardType.chest ? InOrder(gain.Inside) : [gain]);

    /// <summary>Out of a kit comes money first, then what one knows, and the best at the end.</summary>
    public static IEnumerable<Gain> InOrder(IEnumerable<Gain> gains) => gains.OrderBy(static gain => gain.Type switch
    {
        RewardType.coins => 0, RewardType.gems => 1, RewardType.chest_key => 2, RewardType.consumable or RewardType.WildCard => 3,
        RewardType.character or RewardType.character_xp => gain.IsNew ? 20 : 5, _ => 10,
    } + (int)GainWords.RarityOf(gain));

    /// <summary>Boosters that come together lie in one pack.</summary>
    public static List<Gain> Packed(IEnumerable<Gain> gains)
    {
        var all = gains.ToList();
        var boosters = all.FindAll(static gain => gain.Type == RewardType.consumable);
        if (boosters.Sum(static gain => gain.Count) < 2) return all;
        all[all.IndexOf(boosters[0])] = new Gain(RewardType.bundle, "", boosters.Sum(static gain => gain.Count)) { Inside = boosters };
        all.RemoveAll(boosters.Contains);
        return all;
    }

    /// <summary>What comes of it, one after the other.</summary>
    public static List<Gain> StepsOf(Gain gain) => gain.Type == RewardType.chest ? Packed(InOrder(gain.Inside)) : [gain];
}
