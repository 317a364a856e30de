/*
 * Turns the league rules into the one reply that describes the whole league, with prizes worked
 * out in advance. Describe nests tiers, divisions and groups of ranks, and each inner object is
 * added to its parent once filled. It keeps no state and reads only its arguments, so StaticData
 * can build the reply once, after the tours are loaded.
 */
using Api;

namespace Quorvale.Backend.Tables;

/// <summary>Writes the league out as the game reads it: tier by tier, division by division, rank by rank.</summary>
internal static class LeagueBook
{
    /// <summary>
    /// The number of tours serves only to cap the kit ids further down.
    /// </summary>
    public static GetLeagueListReply Describe(LeagueRules rules, int tours)
    {
        var league = new League
        {
            Name = rules.Id, Key = rules.Id, Title = rules.Title, StartTime = rules.StartTime, AdvancementInterval = rules.Interval,
            MaxTier = rules.Tiers.Length, JoinRequired = true,
        };
        // The order of rules.Tiers is the order of the league: the index gives both TierNo and the
        // number in the kit's id.
        for (var i = 0; i < rules.Tiers.Length; i++)
        {
            var tier = rules.Tiers[i];
            var config = new TierDivisionConfig
            {
                TierNo = i + 1, TierName = tier.Name,
                Division = new LeagueDivision { Name = tier.Name, TotalDiv = tier.Divisions, BucketLimit = rules.Size, IsPromotion = true },
                PromotionThreshold = new PromotionThreshold { Type = "share", Value = rules.Promotion },
                DemotionThreshold = new DemotionThreshold { Type = "share", Value = rules.Demotion },
            };
            for (var division = 1; division <= tier.Divisions; division++)
            {
                var rewards = new LeagueRewards
                {
                    Division = division, PassiveReward = new PassiveRewardData { ExtraPercentage = tier.ExtraCards, Description = "More cards in won kits" },
                };
                foreach (var (ranks, share) in rules.Shares)
                {
                    // Share is a float, so nothing is lost to whole-number division. A share of
                    // 0.5 in division 2 of 4 gives 0.25, and 1000 coins become 250; the last
                    // division pays the full share.
                    var part = share * division / tier.Divisions;
                    var prize = new LRankRewards
                    {
                        Rewards = { new LeagueRankReward { Id = "coins", Type = "coins", Unit = (int)(tier.Coins * part), DisplayName = "COINS" } },
                    };
                    // The cast drops the fraction, so 10 gems at a part of 0.05 come to 0 and get
                    // no entry. Coins are listed even at 0.
                    if ((int)(tier.Gems * part) is > 0 and var gems)
                        prize.Rewards.Add(new LeagueRankReward { Id = "gems", Type = "gems", Unit = gems, DisplayName = "GEMS" });
                    // Looks at the share before it is scaled by division, so such ranks win the
                    // kit in every division. With 3 tours, the fourth tier still gives a kit
                    // ending in _3.
                    if (share >= 1)
                        prize.Rewards.Add(new LeagueRankReward { Id = $"kit_{tier.Kit.ToLowerInvariant()}_{Math.Min(i + 1, tours)}", Type = "chest",
                            Unit = 1, DisplayName = $"{tier.Kit} KIT", ImgUrl = tier.Picture });
                    rewards.RankRewards.Add(ranks, prize);
                }
                config.LeagueRewards.Add(rewards);
            }
            league.TierDivision.Add(config);
        }
        return new GetLeagueListReply { Details = { league } };
    }
}
