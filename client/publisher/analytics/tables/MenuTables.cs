/*
 * Holds the reports on what a player does between matches, from purse and squad to rewards,
 * missions and the inbox. The classes carry data only and do not depend on each other: a caller
 * fills the fields that its occasion touches and leaves the rest at -1 or Unset, or in a few cases
 * at 0 or empty.
 */
namespace Quorvale.Analytics;

// What happens between matches. Names and order are those of the tables that take them, misspellings included.

/// <summary>Something went into the purse or out of it.</summary>
public sealed class economy_flow : BaseDetails
{
    /// <summary>
    /// One record has room for coins, gems, cards, characters and chests alike; a change in coins
    /// alone leaves the other groups at -1.
    /// </summary>
    public int coin_change = -1, coin_reason = -1, total_coin = -1, user_coin = -1, gem_change = -1, gem_reason = -1, total_gems = -1,
        user_gems = -1, card_change = -1, card_reason = -1, total_cards = -1, common_cards = -1, rare_cards = -1, epic_card = -1,
        user_cards = -1, char_reason = -1, total_char = -1, user_char = -1;
    public string char_id = Unset;
    public int chest_change = -1, chest_type = -1, chest_reason = -1, chest_cntr = -1;
}

/// <summary>
/// Covers visits, comparisons, swaps and upgrades of the squad in one shape. For an upgrade the
/// caller takes the before values first, as nothing here can recover them afterwards.
/// </summary>
public sealed class squad_information : BaseDetails
{
    public int squad_tab = -1, squad_type = -1;
    public string upgrade_char_id = Unset;
    public int upgrade_cost = -1, coin_bal_before_upgrade = -1, coin_bal_after_upgrade = -1, char_upgrade_lvl_before_upgrade = -1,
        char_upgrade_lvl_after_upgrade = -1;
    public string char_id1 = Unset, char_id2 = Unset;
    public int char_card_before_upgrade = -1, char_card_after_upgrade = -1, upgrade_cntr = -1, swap_complete = -1, compare = -1;
    public string comapre_start_timestamp = Unset, comapre_end_timestamp = Unset, compare_total_duration = Unset, squad_visit = Unset;
    public int is_char_upgrade = -1;
    public string indoor_deck = Unset, outdoor_deck = Unset, tour_no = Unset;
    public int user_trophy = -1, upgrade_type = -1;
    public string char_rairty = Unset, char_name = Unset;
}

public sealed class academy_information : BaseDetails
{
    public int academy_lvl = -1;
    /// <summary>
    /// Starts empty, while the visit fields of the other records here start at Unset.
    /// </summary>
    public string academy_visit = "";
    public int reward_claim = -1, academy_info = -1, academy_stats = -1;
}

/// <summary>
/// The @ is not part of the name: the type is called inventory, and the same goes for leaderboard
/// and mission.
/// </summary>
public sealed class @inventory : BaseDetails
{
    public int inventory_item = -1;
    public string item_name = Unset, item_id = Unset, item_type = Unset, item_cost = Unset;
    public int item_save_decline = -1;
}

public sealed class @leaderboard : BaseDetails
{
    public string lb_id = Unset, ld_view_time = Unset, lb_type = Unset;
}

/// <summary>
/// Unlocking and claiming are separate numbers, so a reward that was offered but not taken can be
/// told apart.
/// </summary>
public sealed class daily_reward : BaseDetails
{
    public int rewards_unlock = -1, rewards_claimed = -1;
    public string reward_id = Unset;
    public int day = -1;
}

/// <summary>
/// Serves missions and milestones alike; the id left at Unset shows which of the two a report is
/// not about.
/// </summary>
public sealed class @mission : BaseDetails
{
    public int reward_unlock = -1, reward_claimed = -1, reward_type = -1, mission_earn_point = -1, is_mission_complete = -1,
        is_milestone_complete = -1;
    public string mission_id = Unset, milestone_id = Unset, mission_visit = Unset, mission_scr_leave = Unset, reward_id = Unset,
        reward_name = Unset;
}

public sealed class trophy_road : BaseDetails
{
    public string trophy_visit = Unset, trophy_scr_leave = Unset;
    public int reward_claim = -1;
    public string reward_id = Unset, reward_name = Unset;
}

/// <summary>
/// Its fields start at 0 or empty, never at -1 or Unset, so an untouched spin_rewards reads as 0.
/// </summary>
public sealed class spin_wheel : BaseDetails
{
    public string spin_token_id = "";
    public int spin_rewards;
    public string rewards_type = "", rewards_value = "";
}

/// <summary>
/// Coming and leaving are two texts; no length of stay is worked out here.
/// </summary>
public sealed class user_inbox : BaseDetails
{
    public string inbox_visit = Unset, inbox_scr_leave = Unset;
    public int reward_claim = -1;
}

public sealed class tea_survey : BaseDetails
{
    public int survey_click = -1, survey_completed = -1;
}
