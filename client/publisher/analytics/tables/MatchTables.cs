/*
 * Holds the reports around a match: its start, its end, what the legends did, a friends' room, an
 * event and the player's feedback. The classes carry data only; a caller fills what it knows, and
 * the rest keeps its starting value, mostly -1 or Unset, but in a few fields 0, empty or null. The
 * start, the end and the summary of one match can be joined by match_id. A name that two records
 * share may differ in type, so values need converting before they are compared.
 */
namespace Quorvale.Analytics;

// Matches, rooms and events. Names and order are those of the tables that take them, misspellings included.

/// <summary>On the way to a match, and its beginning.</summary>
public sealed class match_start_information : BaseDetails
{
    public string tour_name = Unset, tour_id = Unset, stadium = Unset, coin_toss = Unset;
    /// <summary>
    /// Starts at 0, unlike the other numbers of this record, so an untouched one reads as a match
    /// without a fee. In match_information the same name is a text.
    /// </summary>
    public int entry_fee;
    /// <summary>
    /// match_cntr is a text here and in match_information but a number in the records of single
    /// balls. The is_ fields of this group are texts too, while is_matchmaking and
    /// is_booster_select are numbers.
    /// </summary>
    public string match_id = Unset, self_player_id = Unset, opponent_player_id = Unset, match_cntr = Unset, player_choice = Unset,
        player_select_first_opener = Unset, player_select_second_opener = Unset, player_third_down_opener = Unset,
        player_fourth_down_opener = Unset, player_select_first_bowler = Unset, player_select_second_bowler = Unset,
        is_match_with_pvp = Unset, is_bot_played_first = Unset, is_bot_data = Unset, consumable_bat = Unset, consumable_ball = Unset,
        room_code = Unset;
    public int is_matchmaking = -1, match_making_duration = -1, max_tour = -1, is_booster_select = -1, batting_booster = -1,
        bowling_booster = -1;
    public string boster_ids = Unset;
    public int bot_type = -1, total_free_chest_slot = -1, user_coin_before_match_start = -1, user_gems_before_match_start = -1,
        user_trophy = -1;
    public string challenge_id = Unset;
    public int friendly_match = -1;
    public string opponent_squad = Unset, player_squad = Unset, skill_score = Unset;
    public int match_type = -1;
    public string skill_tag = Unset;
}

/// <summary>How a match went.</summary>
public sealed class match_information : BaseDetails
{
    public string match_cntr = Unset, match_id = Unset, self_player_id = Unset, opponent_player_id = Unset;
    public int result = -1, first_bat = -1;
    public string entry_fee = Unset;
    /// <summary>
    /// Plain totals that the caller has counted: nothing here adds up single balls or checks that
    /// the parts agree with bat_count or bowl_count.
    /// </summary>
    public int self_score = -1, opponent_score = -1, coin_win = -1, match_bat_miss_count = -1, bat_count = -1, bat_early = -1,
        bat_late = -1, bat_scope = -1, bat_dotball = -1, bat_4 = -1, bat_6 = -1, bat_total_wincket_lost = -1, bat_caughtout = -1,
        bat_runout = -1, bowl_count = -1, bowl_wicket = -1, bowl_wide = -1, bowl_noball = -1, bowl_caughtout = -1, bowl_runout = -1,
        bat_taunt_activated = -1, ball_taunt_activated = -1;
    public string bat_taunt_id = Unset, ball_taunt_id = Unset, self_outs = Unset, opponent_outs = Unset, is_match_with_pvp = Unset,
        is_bot_data = Unset, game_status = Unset;
    /// <summary>
    /// Gain and loss have a field each instead of one signed number, as win_trophy and loss_trophy
    /// do; the one that does not apply can stay at -1.
    /// </summary>
    public int rewards_coins = -1, win_xp = -1, loss_xp = -1, academy_level = -1, user_trophy = -1;
    public string room_code = Unset, match_start_time = Unset, bat_chars_id = Unset, ball_chars_id = Unset;
    public int single_run_ball_count = -1, double_run_ball_count = -1, total_wrong_placemene = -1;
    public string total_loft_count = Unset;
    public int opponent_player_bowled_count = -1;
    public string ability_activate_ball_number = Unset, emojis_id = Unset, boster_id = Unset;
    public int match_disconnect = -1;
    public string match_disconnect_timestmap = Unset;
    /// <summary>
    /// Coins and gems stand here both before and after the match, so the change can be worked out
    /// from this record without the one of the start.
    /// </summary>
    public int duration = -1, bot_type = -1, win_by = -1, total_ball_played = -1, total_ball_bowled = -1,
        user_coin_before_match_start = -1, user_coin_after_match_finish = -1, user_gems_before_match_start = -1,
        user_gems_after_match_finish = -1;
    public string tour_id = Unset, tour_name = Unset;
    /// <summary>
    /// A number here, but a text in the events and squad_information records.
    /// </summary>
    public int tour_no = -1;
    public string stadium = Unset;
    public int win_trophy = -1, loss_trophy = -1, friendly_match = -1;
    public string challenge_id = Unset, skill_score = Unset;
}

/// <summary>What each of our legends did in a match.</summary>
public sealed class match_summary_data : BaseDetails
{
    /// <summary>
    /// Room for four batsmen and two bowlers, one text for each; how a legend's figures are packed
    /// into that text is up to the caller.
    /// </summary>
    public string batsman_1 = Unset, batsman_2 = Unset, batsman_3 = Unset, batsman_4 = Unset, bowler_1 = Unset, bowler_2 = Unset,
        opponent_player_id = Unset, match_id = Unset, tour_id = Unset;
}

/// <summary>A room for friends.</summary>
public sealed class custom_room : BaseDetails
{
    /// <summary>
    /// room_enter_dt starts empty instead of Unset, and so does room_match_finish_dt: a check for
    /// Unset alone does not tell whether these two were filled.
    /// </summary>
    public string game_mode = Unset, stadium_type = Unset, room_enter_dt = "", room_code = Unset;
    public int is_room_create = -1, room_invite = -1, room_join = -1, room_time_expire = -1;
    public string self_player_id = Unset, opponent_player_id = Unset;
    public int is_room_cancel = -1;
    public string room_match_finish_dt = "";
    public int is_room_match_finsh = -1;
}

/// <summary>What somebody does in an event.</summary>
public sealed class @events : BaseDetails
{
    /// <summary>
    /// The @ before the class is C# syntax and no part of its name: reflection sees plain events.
    /// </summary>
    public string enter_event = Unset, tour_no = Unset, tour_name = Unset;
    /// <summary>
    /// Scores of three matches have fields of their own; lb_total_score is not summed from them
    /// here but set by the caller.
    /// </summary>
    public int play_match = -1, match_number = -1, match_complete = -1, lb_rank = -1, lb_total_score = -1, match1_score = -1,
        match2_score = -1, match3_score = -1, total_bot_lb = -1, total_player_lb = -1, reward_claim = -1, retry_event = -1,
        retry_cost = -1, retry_count = -1, total_match_played = -1;
    public string char_purcahse = Unset, char_name = Unset;
    public int char_purcahse_cost = -1;
}

/// <summary>Whether a match was fun, and why.</summary>
public sealed class feedback_event : BaseDetails
{
    public string FeedbackState = Unset;
    /// <summary>
    /// Up to four keys. Those not used stay null, not Unset, so whatever writes or reads this
    /// record has to cope with null.
    /// </summary>
    public string? FeedbackKey_0, FeedbackKey_1, FeedbackKey_2, FeedbackKey_3;
    public string deviceId = Unset, accountId = Unset, matchId = Unset;
    public int matchCount = -1;
    public string userName = Unset;
    public int trophy = -1;
}
