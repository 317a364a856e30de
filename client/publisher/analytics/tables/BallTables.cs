/*
 * Holds the reports on single balls: what a ball led to, how it flew, and one record per match
 * with a text for each ball of both sides. The classes carry data and no logic: a caller creates
 * one, fills the fields it knows and leaves the others at their starting values, which are -1 for
 * the numbers, with one exception, and Unset for the texts. All three have match_id and the first
 * two also ball_cntr, so two records of one ball can be joined by that pair, provided the caller
 * fills both alike.
 */
namespace Quorvale.Analytics;

// Single balls. Names and order are those of the tables that take them, misspellings included.

/// <summary>What became of a ball, and what the player did.</summary>
public sealed class ball_information_within_match : BaseDetails
{
    /// <summary>
    /// Even run and ball_speed are texts, so the caller turns the numbers into words itself, and
    /// its way of writing them is what gets reported.
    /// </summary>
    public string power = Unset, run = Unset, ball_speed = Unset, shot_precision = Unset, no_ball = Unset, wide_ball = Unset,
        scope = Unset, match_id = Unset;
    public int match_cntr = -1, match_skip = -1;
    public string turn = Unset, zone = Unset, seconds_to_ball = Unset;
    public int bowling_team_data = -1, wicket_lost = -1, played_duration = -1, loft_activated = -1;
    public string loft_activated_timestamp = Unset;
    public int run_button_activated = -1;
    public string bat_chars_id = Unset, ball_chars_id = Unset, stadium = Unset;
    public int first_inning_complete = -1, second_inning_complete = -1, custom_field_change = -1, is_field_changed = -1,
        direction_change = -1, holding_cross_hair = -1;
    /// <summary>
    /// Nothing ties these times to numbers such as holding_cross_hair; the caller has to set both.
    /// </summary>
    public string holding_cross_hair_time = Unset, red_dot_appreance_time = Unset;
    /// <summary>
    /// An initializer covers just its own name: cross_hair_successful_overlap starts at 0, and the
    /// -1 belongs to cross_hair_release.
    /// </summary>
    public int cross_hair_successful_overlap, cross_hair_release = -1;
    public string cross_hair_release_time = Unset, red_dot_disapper_time = Unset;
    public int is_direction_select = -1, zone_number = -1;
    public string zone_selection_time = Unset, tour_id = Unset, tour_name = Unset;
    public int caught_out = -1;
    public string caught_by = Unset;
    public int bat_ability_activate = -1, ball_ability_activite = -1, emoji_select = -1;
    public string emoji_id = Unset;
    public int ball_cntr = -1, bowling_side_change = -1, friendly_match = -1, catch_drop = -1;
    public string bowler_ball_release_time = Unset, variation_ball = Unset;
}

/// <summary>How a ball flew.</summary>
public sealed class bowling_batting_data : BaseDetails
{
    public string match_id = Unset;
    public int ball_cntr = -1;
    /// <summary>
    /// Counters and indexes such as shot_index are floats here like the measurements; a float holds
    /// whole numbers exactly up to 16,777,216, so small ones compare reliably.
    /// </summary>
    public float final_spin_value = -1, final_swing_value = -1, final_speed_value = -1, final_extra_bounce_value = -1,
        pitch_pointer_posx = -1, pitch_pointer_posz = -1, ball_skid_perentage = -1, pitch_pointer_pos_x = -1, pitch_pointer_pos_z = -1,
        bounce = -1, bowling_speed_zone = -1, field_preset_index = -1, trajectory = -1, pitch_pointer_pos_x_offset = -1,
        pitch_pointer_pos_z_offset = -1, variation_ball_type = -1, variationBallCounter = -1, zone_id = -1, shot_index = -1,
        perfect_data_index = -1, final_velocity_x = -1, final_velocity_y = -1, final_velocity_z = -1, final_actual_ball_pos_z = -1,
        final_batsman_output = -1, final_striker_pos_x = -1, final_striker_pos_y = -1, shot_anim_type = -1, m_move_value_for_aoi_x = -1,
        red_dot_pose_x = -1, red_dot_pose_y = -1, ball_time_to_reach = -1, animation_speed = -1, m_move_value_for_ai_x = -1;
    public int friendly_match = -1, bowling_team_data = -1;
}

/// <summary>All balls of a match.</summary>
public sealed class match_shot_information : BaseDetails
{
    /// <summary>
    /// Twenty numbered fields for each side, forty in all, and no list behind them. A ball that is
    /// not filled in stays Unset, a 21st has no place, and whoever fills them must map the ball's
    /// number to the field's name.
    /// </summary>
    public string ball_1_self = Unset, ball_2_self = Unset, ball_3_self = Unset, ball_4_self = Unset, ball_5_self = Unset,
        ball_6_self = Unset, ball_7_self = Unset, ball_8_self = Unset, ball_9_self = Unset, ball_10_self = Unset, ball_11_self = Unset,
        ball_12_self = Unset, ball_13_self = Unset, ball_14_self = Unset, ball_15_self = Unset, ball_16_self = Unset,
        ball_17_self = Unset, ball_18_self = Unset, ball_19_self = Unset, ball_20_self = Unset, ball_1_opponent = Unset,
        ball_2_opponent = Unset, ball_3_opponent = Unset, ball_4_opponent = Unset, ball_5_opponent = Unset, ball_6_opponent = Unset,
        ball_7_opponent = Unset, ball_8_opponent = Unset, ball_9_opponent = Unset, ball_10_opponent = Unset, ball_11_opponent = Unset,
        ball_12_opponent = Unset, ball_13_opponent = Unset, ball_14_opponent = Unset, ball_15_opponent = Unset, ball_16_opponent = Unset,
        ball_17_opponent = Unset, ball_18_opponent = Unset, ball_19_opponent = Unset, ball_20_opponent = Unset;
    public int self_score = -1, opponent_score = -1;
    public string match_id = Unset;
    public int match_cntr = -1, match_skip = -1, friendly_match = -1;
}
