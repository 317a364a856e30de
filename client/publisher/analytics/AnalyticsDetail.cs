using System.Globalization;
using Api;
using ONDEX;
using Quorvale.Analytics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Writes down what happens in the game, one short method for each occasion. What a row is and where it goes: <see cref="BaseDetails"/>.</summary>
public static partial class AnalyticsDetail
{
    private static UserSession Me => UserSession.Instance;

    private static string Now => TimeText(Time.UtcNow);
    private static string TimeText(DateTimeOffset time) => time.UtcDateTime.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
    private static string Text(float number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>The game shows its first screen to somebody who has accepted the terms.</summary>
    public static void GameLauch() => new game_launch { term_condition_accept_status = "1" }.SendEvent(SubEventNames.game_home_screen_init);

    public static void SendPlayerRegister()
    {
        var code = ProcessDeepLinkService.Instance.referralCode ?? "";
        new player_register { reg_dt = Now, is_referral = code.Length > 0 ? 1 : -1, referral_id = code.Length > 0 ? code : "-1",
            session_cntr = Preferences.GetInt("SessionCounter") }.SendEvent(SubEventNames.player_register);
    }

    public static void SendPlayerLogin() =>
        new player_login { login_device_manufacturer = Device.Instance.Model, login_dt = Now,
            session_cntr = Preferences.GetInt("SessionCounter") }.SendEvent(SubEventNames.player_login);

    /// <summary>Ends the session that the pause has kept in mind.</summary>
    public static void SendPlayerLogout(DateTimeOffset time, string sessionId)
    {
        new player_logout { logout_timestamp = TimeText(time), session_id = sessionId }.SendEvent(SubEventNames.player_logout);
        Preferences.Delete(AppService.PauseTime);
        Preferences.Delete(AppService.SessionID);
    }

    /// <summary>Once a minute, from the first connection on.</summary>
    public static void OnlineProfile(bool isConnected) => new online_profile { ccu = isConnected ? "1" : "-1" }.SendEvent(SubEventNames.ccu_main);

    /// <summary>How long a message takes to the backend.</summary>
    public static void NetworkPing(NetworkService.LatencyType where, int milliseconds)
    {
        if (where switch
        {
            NetworkService.LatencyType.Lobby => SubEventNames.lobby_ping, NetworkService.LatencyType.MatchStart => SubEventNames.match_start_ping,
            NetworkService.LatencyType.MatchEnd => SubEventNames.match_end_ping, _ => (SubEventNames?)null,
        } is { } occasion) new network { ping = Text(milliseconds) }.SendEvent(occasion);
    }

    /// <summary>What a notice is about that tells how many stars he gives the game.</summary>
    public const string Review = "review";

    /// <summary>Something warned the player, called him back into the game, or asked for his opinion.</summary>
    public static void WarningPopupEvent(string notificationType, string notificationMessage) =>
        new Analytics.game_notification
        {
            notification_type = notificationType, notification_message = notificationMessage,
        }.SendEvent(SubEventNames.notification_click);

    /// <summary>A step of a lesson has begun, succeeded or failed.</summary>
    /// <param name="fill">What only this one tells.</param>
    public static void Lesson(SubEventNames step, Action<player_tutorial>? fill = null)
    {
        var (lessons, told) = (TutorialV2Controller.Instance, TutorialV2Controller.tutorialData);
        var row = new player_tutorial { team_name = Me.Username, ftue_stage = Me.Lessons.FtueProgress, ftue_tutorial_complete = "0",
            tutorial_v = lessons.tutorialVersion.ToString(), is_practice = lessons.IsRepeated ? 1 : -1,
            score = Text(lessons.StepNo), is_cross_hair = Text(lessons.ClickOnCrosshair) };
        // Who taught whom is only of interest in the first lessons.
        if (Me.Lessons.FtueProgress is TutorialV2Controller.SquadNamed or TutorialV2Controller.BattingDone)
        {
            row.bat_character = Legends.Get(told.TutorialBattingTeam[0]).mCharacterName;
            if (lessons.IsBattingTutorialOn) row.ball_character = Legends.Get(told.BatiingTutorialBowler).mCharacterName;
            else if (lessons.IsBowlingTutorial) row.ball_character = Legends.Get(told.BowlingTutorialBowler).mCharacterName;
        }
        fill?.Invoke(row);
        row.SendEvent(step);
    }
}
