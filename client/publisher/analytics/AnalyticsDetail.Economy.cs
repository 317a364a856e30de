using Quorvale.Analytics;
using Quorvale.Engine;

namespace Quorvale;

// What goes into the purse and out of it, and the occasions at which it does.
public static partial class AnalyticsDetail
{
    private const string ChestCounter = "chest_cntr";

    /// <summary>Why gems are gone: for a kit that was opened at once.</summary>
    public const int KitPaid = 9;

    /// <param name="change">1 for a gain, 0 for a loss.</param>
    /// <param name="reason">The number of the place where it happened.</param>
    public static void ItemFlowCoin(int amount, int change, int reason, int balance) =>
        new economy_flow { coin_change = change, coin_reason = reason, user_coin = amount, total_coin = balance }.SendEvent(SubEventNames.economy_flow);

    /// <summary>It lies in the pot; what becomes of it is told after the match.</summary>
    public static void EntryFee(int fee)
    {
        Game.Service<MatchClock>().CoinsBesidePot = Me.Coins - fee;
        ItemFlowCoin(fee, 0, 1, Me.Coins - fee);
    }

    /// <summary>The whole pot, or nothing: whoever lost has told of his fee already.</summary>
    /// <param name="coins">The player's new balance.</param>
    public static void MatchMoney(int coins)
    {
        var clock = Game.Service<MatchClock>();
        var change = coins - (clock.CoinsBesidePot ?? Me.Coins);
        clock.CoinsBesidePot = null;
        if (change != 0) ItemFlowCoin(Math.Abs(change), change > 0 ? 1 : 0, (int)RewardPlace.Match, coins);
    }

    /// <inheritdoc cref="ItemFlowCoin"/>
    public static void ItemFlowGems(int amount, int change, int reason, int balance) =>
        new economy_flow { gem_change = change, gem_reason = reason, user_gems = amount, total_gems = balance }.SendEvent(SubEventNames.economy_flow);

    public static void ItemFlowChest(int change, int type, int reason)
    {
        if (change == 1) Preferences.Set(ChestCounter, Preferences.GetInt(ChestCounter) + 1);
        new economy_flow { chest_change = change, chest_type = type, chest_reason = reason,
            chest_cntr = Preferences.GetInt(ChestCounter) }.SendEvent(SubEventNames.economy_flow);
    }

    /// <summary>A kit has left its slot: its time had come, or gems or a key have opened it.</summary>
    public static void KitOpened(int gems, int keys) => ItemFlowChest(0, 1, gems > 0 ? 3 : keys > 0 ? 4 : 2);

    /// <summary>Anything that the purse has booked.</summary>
    public static void ItemFlow(Gain gain, RewardPlace from)
    {
        if (IsNothing(gain)) return;
        // Money out of the wheel, or from a friend, counts like money out of a letter.
        var reason = (int)(gain.Type is RewardType.coins or RewardType.gems && from is RewardPlace.Wheel or RewardPlace.Friend ? RewardPlace.Letter : from);
        switch (gain.Type)
        {
            case RewardType.coins: ItemFlowCoin(gain.Count, 1, reason, Me.Coins); break;
            case RewardType.gems: ItemFlowGems(gain.Count, 1, reason, Me.Gems); break;
            case RewardType.chest: ItemFlowChest(1, 1, reason); break;
            case RewardType.character when gain.IsNew:
                new economy_flow { char_id = gain.Id, char_reason = reason, user_char = gain.Count, total_char = 1 }.SendEvent(SubEventNames.economy_flow);
                break;
            case RewardType.character or RewardType.character_xp:
                var rarity = DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(gain.Id)?.characterRarity;
                new economy_flow
                {
                    char_id = gain.Id, card_change = 1, card_reason = reason, total_cards = gain.Count,
                    common_cards = Of(CharacterRarity.common), rare_cards = Of(CharacterRarity.rare), epic_card = Of(CharacterRarity.epic),
                }.SendEvent(SubEventNames.economy_flow);

                int Of(CharacterRarity which) => rarity == which ? gain.Count : 0;
                break;
        }
    }

    /// <summary>With the first start the backend goes through the legends whom a new player has already.</summary>
    private static bool IsNothing(Gain gain) => gain is { IsNew: false, Count: 0 };

    /// <summary>A reward was taken where it had been waiting.</summary>
    public static void Claimed(RewardPlace from, IReadOnlyList<Gain> gains)
    {
        if (gains.Count > 0 && gains.All(IsNothing)) return;
        switch (from)
        {
            case RewardPlace.DailyGift:
                new daily_reward { rewards_unlock = 1, rewards_claimed = 1, reward_id = DataContainer.Instance.dailyRewardHolder.Last?.RewardItem ?? (gains.Count > 0 ? gains[0].Id : "-1"),
                    day = TimeUtils.GetCurrentDay() }.SendEvent(SubEventNames.daily_rewards);
                break;
            case RewardPlace.Academy: new academy_information { reward_claim = 1, academy_lvl = Me.AcademyLevel }.SendEvent(SubEventNames.academy_main); break;
            case RewardPlace.Letter or RewardPlace.Survey: new user_inbox { reward_claim = 1 }.SendEvent(SubEventNames.inbox_main); break;
            case RewardPlace.Friend: new friend_system { gift_rcv = 1 }.SendEvent(SubEventNames.gift_rcv); break;
        }
    }
}
