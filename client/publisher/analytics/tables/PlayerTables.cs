/*
 * Holds the reports on the player: account, sessions, profile, friends and lessons, along with
 * connection, notifications and events that have no record of their own. The classes carry data
 * only; a caller fills what it knows, and the rest stays at -1 or Unset, save for one text that
 * starts empty. Login and logout share no session number, so these fields alone do not pair them.
 */
namespace Quorvale.Analytics;

// Who plays, and with whom. Names and order are those of the tables that take them, misspellings included.

/// <summary>A new account.</summary>
public sealed class player_register : BaseDetails
{
    public string reg_dt = Unset;
    public int is_referral = -1;
    public string referral_id = Unset;
    public int session_cntr = -1;
}

/// <summary>
/// session_cntr is also in player_register, which lets a first session be counted in the same way
/// as later ones.
/// </summary>
public sealed class player_login : BaseDetails
{
    public string login_dt = Unset, login_region = Unset, login_device_manufacturer = Unset;
    public int is_cross_day_login = -1;
    public string tour = Unset;
    public int session_cntr = -1;
}

/// <summary>
/// tour is a number here but a text in player_login, and logout_timestamp starts empty instead of
/// Unset.
/// </summary>
public sealed class player_logout : BaseDetails
{
    public string logout_timestamp = "", logout_region = Unset;
    public int tour = -1;
}

public sealed class game_launch : BaseDetails
{
    public string term_condition_accept_status = Unset;
}

/// <summary>
/// mvp_top_legends_list is a single text, so the caller joins the legends into it before reporting.
/// </summary>
public sealed class player_profile : BaseDetails
{
    public string profile_visit = Unset, profile_scr_leave = Unset, team_badge_id = Unset;
    public int profile_best_five_edit = -1, icon_change = -1, team_name_change = -1, mvp_visit = -1;
    public string mvp_top_legends_list = Unset;
}

/// <summary>
/// Sent, received and accepted have separate numbers for requests and challenges; gifts know only
/// sent and received.
/// </summary>
public sealed class friend_system : BaseDetails
{
    public int friend_req_sent = -1, friend_req_rcv = -1, friend_req_accept = -1, challenge_sent = -1, challenge_rcv = -1,
        challenge_accept = -1, gift_sent = -1, gift_rcv = -1, match_log_scr_visit = -1;
}

/// <summary>One step of a lesson.</summary>
public sealed class player_tutorial : BaseDetails
{
    public string team_name = Unset, score = Unset, balls = Unset, bat_character = Unset, ball_character = Unset,
        ftue_tutorial_complete = Unset;
    public int tutorial_shot_status = -1, bowling_release = -1, ftue_stage = -1;
    public string tutorial_v = Unset, total_number_of_balls = Unset, total_crosshair_interaction = Unset;
    /// <summary>
    /// The one fraction in this record; the other numbers are whole.
    /// </summary>
    public float scope_of_step_power = -1;
    public string is_cross_hair = Unset, is_square_box = Unset;
    public int direction_set = -1, holding_cross_hair = -1;
    public string holding_cross_hair_time = Unset;
    public int cross_hair_release = -1;
    public string cross_hair_release_time = Unset, red_dot_appreance_time = Unset, red_dot_disapper_time = Unset,
        red_dot_total_time = Unset;
    public int attempt = -1, sub_step = -1, left_side_check = -1, is_complete = -1;
    public string step_error_code = Unset;
    /// <summary>
    /// Starts at -1 here, while the field of the same name in ball_information_within_match starts
    /// at 0.
    /// </summary>
    public int is_practice = -1, video_helper_active = -1, cross_hair_successful_overlap = -1;
    public string cross_hair_successful_overlap_time = Unset, bowler_ball_release_time = Unset;
}

/// <summary>
/// ccu is a text, so the caller formats it.
/// </summary>
public sealed class online_profile : BaseDetails
{
    public string ccu = Unset;
}

/// <summary>How long a message took.</summary>
public sealed class @network : BaseDetails
{
    public string ping = Unset;
}

/// <summary>An event without a table of its own: see <see cref="AnalyticsBase"/>.</summary>
public sealed class named_event : BaseDetails
{
    /// <summary>
    /// Tells such events apart, since they all share this one class. A new kind needs another name
    /// and its values as JSON, but no new class.
    /// </summary>
    public string name = Unset;

    /// <summary>Names and their values, as JSON.</summary>
    public string values = Unset;
}

/// <summary>
/// Type and message are free texts; nothing here limits them to known kinds.
/// </summary>
public sealed class game_notification : BaseDetails
{
    public string notification_type = Unset, notification_message = Unset;
}
