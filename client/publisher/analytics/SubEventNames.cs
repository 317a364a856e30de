/*
 * Gives each occasion a fixed number and a name for the rows of figures. A caller such as
 * AnalyticsDetail hands a member to BaseDetails.SendEvent, which writes the number as event_id and
 * takes sub_event_name from the member. SendEvent also treats game_home_screen_init, player_login
 * and player_logout apart, as these can take a stored account id. Numbers are written out and have
 * gaps, so a new member needs an unused one of its own: the compiler accepts a number twice, but
 * the two could then not be told apart.
 */
namespace Quorvale.Analytics;

/// <summary>Every occasion on which a row is written. Number and name go out as they stand here.</summary>
public enum SubEventNames
{
    // Launch and terms.
    game_home_screen_init = 99, game_terms_accept_success = 100,

    // Match start.
    match_start_information = 130, game_first_innings_end = 136, player_select_first_bowler = 137, player_select_second_bowler = 138,

    // Match results and latency.
    game_post_match_results = 150, game_go_to_lobby = 151, lobby_ping = 152, match_start_ping = 153, match_end_ping = 154,

    // Screens and features.
    notification_click = 156, room_main = 157, create_room = 158, room_invite = 159, room_join = 160, room_left = 163,
    /// <summary>
    /// room_match_complete goes out with is_room_match_finsh = 1, after the end time was set on the
    /// MatchClock; room_left goes out with 0 when a friend stays away.
    /// </summary>
    room_match_complete = 164, squad_enter = 165, squad_back = 171, inventory_enter = 172, gear_save_decline = 181, go_to_lobby = 182,
    /// <summary>
    /// AnalyticsDetail.WarningPopupEvent doesn't send warning_popup, but notification_click, 156.
    /// </summary>
    warning_popup = 183, academy_main = 184, squad_main = 185, economy_flow = 186, click_on_play = 188, select_tour = 189,
    match_not_found = 190, leaderboard_main = 191, daily_rewards = 192, mission_visit = 193, match_disconnect = 194, item_select = 195,
    /// <summary>
    /// ccu_main comes with an online_profile row, whose ccu is "1" while connected and "-1"
    /// otherwise.
    /// </summary>
    inbox_main = 196, ccu_main = 197, item_buy = 199, trophy_main = 200, profile_main = 201, match_summary_data = 202, match_cancel = 203,
    mission_main = 204, invite_sent = 205, invite_rcv = 206, invite_accept = 207, challenge_sent = 208, challenge_rcv = 209,
    challenge_accept = 210, gift_sent = 211, gift_rcv = 212, match_log_scr_visit = 213, earn_spin_token = 214, consume_spin_token = 215,
    match_shot_information_main = 216, ball_information_within_match = 217, match_toss = 218, batsman_selection = 219,
    practice_mode = 220, survey_main = 221, bowler_selection = 222, training_squad_scr_popup = 223, claim_50_gems = 224,

    // Spin rewards, ball physics, match found and finish, event mode, top legends, character purchase.
    spin_rewards = 236, bowling_bating_data = 245, match_found = 246, match_finish = 247, event_enter = 248, play_match = 249,
    /// <summary>
    /// match_complete, match_finish (247) and room_match_complete (164) are three occasions with
    /// numbers of their own, so they can't stand in for one another.
    /// </summary>
    match_complete = 250, reward_claim = 251, retry_match = 252, mvp_top_legends = 253, char_purchase = 254,

    // First tutorial (batting steps 1 to 5, bowling introduction).
    tutorial_start = 400, tap_to_continue = 401, tutorial_team_name = 402, step1_crosshair_training_start = 403,
    /// <summary>
    /// Some names begin with step_1_ and others with step1_. Whoever picks the rows of a step by
    /// the start of the name has to look for both, or loses 404 and 409 here.
    /// </summary>
    step_1_crosshair_hold_to_activate = 404, step1_drag_scope_over_red_dot_success_1 = 405, step1_drag_scope_over_red_dot_success_2 = 406,
    step1_drag_scope_over_red_dot_failed_1 = 407, step1_drag_scope_over_red_dot_failed_2 = 408, step_1_complete_success = 409,
    step1_release_to_swing_success = 410, step2_hitting_the_ball_start = 411, step2_holding_cross_hair = 412,
    /// <summary>
    /// The spelling is part of the value: with appreance or disapper corrected, new rows would no
    /// longer share a sub_event_name with those already sent.
    /// </summary>
    step2_cross_hair_release = 413, step2_red_dot_appreance_time = 414, step2_red_dot_disapper_time = 415,
    step2_drag_scope_over_red_dot_success = 416, step2_drag_scope_failed = 417, step2_hitting_the_ball_success = 419,
    step_2_complete_success = 420, step3_timing_practice_start = 421, step3_timing_practice_ball = 422, step3_holding_cross_hair = 423,
    step3_cross_hair_release = 424, step3_red_dot_appreance_time = 425, step3_red_dot_disapper_time = 426,
    step3_drag_scope_over_red_dot_success = 427, step3_drag_scope_failed = 428, step3_hitting_the_ball_success = 429,
    step3_video_helper_acitve = 431, step3_timing_practice_complete = 432, step4_set_direction_start = 433, step4_direction_set = 434,
    step4_direction_practice_ball = 435, step4_holding_cross_hair = 436, step4_cross_hair_release = 437,
    step4_red_dot_appreance_time = 438, step4_red_dot_disapper_time = 439, step4_drag_scope_over_red_dot_success = 440,
    step4_drag_scope_failed = 441, step4_hitting_the_ball_success = 442, step4_video_helper_acitve = 444,
    step4_set_direction_shot_complete = 445, step5_loft_step_start = 446, step5_loft_activated = 447, step5_video_helper_acitve = 449,
    step5_practice_ball = 450, step5_holding_cross_hair = 451, step5_cross_hair_release = 452, step5_red_dot_appreance_time = 453,
    step5_red_dot_disapper_time = 454, step5_drag_scope_over_red_dot_success = 455, step5_loft_step_failed = 456,
    step5_hitting_the_ball_success = 457, step5_loft_step_complete = 460, bowling_intro_start = 461, first_bowling_pitch_marker = 462,
    first_bowling_meter_pull = 463, first_bowling_meter_release = 464, second_bowling_pitch_marker = 465, second_bowling_meter_pull = 466,
    /// <summary>
    /// The number says nothing about the order of the steps: the bowler's release has 469 to 471
    /// for steps 3 to 5, but 472 for step 2.
    /// </summary>
    second_bowling_meter_release = 467, bowling_complete = 468, step3_bowler_release_time = 469, step4_bowler_release_time = 470,
    step5_bowler_release_time = 471, step2_bowler_release_time = 472,

    // Lobby, chest and rules tutorial.
    tutorial_player_enters_lobby = 736, tutorial_player_opens_chest_popup = 737, tutorial_player_starts_unlocking_chest = 738,
    tutorial_player_opens_chest_using_gems = 739, tutorial_player_opens_chest_after_timer_complete = 740, turorial_rules_letsgo = 741,
    tutorial_end = 742, on_cross_air_clicks = 751, click_inside_box = 752, tutorial_step_skip = 753,

    // Second tutorial.
    step1_hitting_the_ball_start = 803, step1_drag_scope_over_red_dot_success = 804, step2_timing_practice_start = 805,
    /// <summary>
    /// A step number in a name means another lesson here than in the first tutorial. Timing
    /// practice is step 3 there (421) and step 2 here (805), and step 3 here is the leg side shot
    /// (811).
    /// </summary>
    step2_help_arrow_mark_activate = 806, step2_timing_practice_first_ball = 807, step2_tutorial_shot_status = 808, step2_skip = 809,
    step2_timing_practice_complete = 810, step3_leg_side_shot_start = 811, step3_direction_set = 812,
    step3_help_arrow_mark_activate = 813, step3_tutorial_shot_status = 814, step3_skip = 815, step3_leg_side_shot_complete = 816,
    step4_loft_step_start = 817, step4_loft_activated = 818, step4_help_arrow_mark_activate = 820, step4_tutorial_shot_status = 821,
    /// <summary>
    /// These last few names carry no step. A row that goes through AnalyticsDetail.Lesson still
    /// tells it, as StepNo is written into its score column.
    /// </summary>
    step4_skip = 822, step4_loft_step_complete = 823, tutorial_Step_update = 833, holding_cross_hair = 834, cross_hair_release = 835,
    red_dot_appreance_time = 836, red_dot_disapper_time = 837, step1_red_dot_animation_start = 838, step1_cross_hair_release = 839,
    /// <summary>
    /// An enum can hold a name only once, and step2_cross_hair_release is already 413, so this one
    /// has to differ. The loft lesson likewise has several starts: 446 as step 5, 817 as step 4 and
    /// 843 as step 2.
    /// </summary>
    step2_cross_hair_release_new = 840, step3_auto_lock_activated = 841, step1_holding_cross_hair = 842, step2_loft_step_start = 843,
    step2_loft_activated = 844, step2_practice_ball = 845, step_2_crosshair_hold_to_activate = 846, step4_auto_lock_activated = 847,
    /// <summary>
    /// Not the same as step2_drag_scope_failed, 417, from the first tutorial.
    /// </summary>
    step2_auto_lock_activated = 848, step1_auto_lock_activated = 849, step2_drag_scope_over_red_dot_failed = 850,
    first_bowling_pitch_marker_drag = 851, first_bolwing_pitch_marker_auto_set = 852, second_bowling_pitch_marker_drag = 853,
    /// <summary>
    /// Marker names come in pairs, one for a drag and one for auto_set, with separate numbers for
    /// the first and the second ball: 851 and 852, then 853 and 854.
    /// </summary>
    second_bolwing_pitch_marker_auto_set = 854,

    // Account.
    player_register = 1000, player_login = 1001, player_logout = 1002, player_action = 1005,
}
