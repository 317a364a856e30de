/*
 * Sends events that go by a name and a handful of texts through AnalyticsBase, and sends the rows
 * of a finished match once more. Begin comes first, since it lays out the values that go with the
 * events; Tell is the common way out and renews the player's number each time.
 * SendAnalyticsEventsMatchInfo lives on the Result and Summary that
 * SendAnalyticsEventsMatchInfoMatchFinish leaves in MatchClock, so it belongs after that call and
 * before ResetData.
 */
using ONDEX;
using Quorvale.Analytics;
using Quorvale.Engine;

namespace Quorvale;

// Events with a name of their own.
public static partial class AnalyticsDetail
{
    /// <summary>Whoever plays, and on what: each event tells it.</summary>
    public static void Begin()
    {
        var (events, device) = (AnalyticsBase.Instance, Device.Instance);
        // Init empties the general values and lays out blanks, so it has to come before the
        // assignments; after them it would wipe the account and the device.
        events.Init();
        (events.AccountId, events.ClientDeviceId, events.ClientDeviceName, events.ClientOS) =
            (Me.UserId, ONDEXHandler.UtilityClient.GetDeviceID(), device.Model, device.System);
        (events.Network, events.ClientVerion) = ((int)device.NetworkWay, AppConfig.Version);
    }

    public static void Taunted(bool isBatting) =>
        Tell("match_info", ("event_id", isBatting ? "148" : "149"),
            ("event_desc", isBatting ? "match_taunts_batting_activated" : "match_taunts_bowling_activated"));

    /// <summary>The players read how the match has ended.</summary>
    public static void SendAnalyticsEventsMatchInfo(FinalScore result)
    {
        var clock = Game.Service<MatchClock>();
        // Both are null until the match has been told as finished, and again after ResetData. Then
        // nothing goes out, not even the events that need neither.
        if (clock.Result is not { } row || clock.Summary is not { } summary) return;
        var (board, count) = (Game.Service<Scoreboard>(), Me.MatchPlayed);
        var (ours, theirs) = (board.myTeamStats, board.oppnTeamStats);
        Tell("match_information", ("tour", row.tour_name), ("match_id", row.match_id), ("self_player_id", Me.UserId),
            ("opponent_player_id", Opponent), ("result", result.Won ? "home wins" : "home loses"),
            ("self_score", Text(result.OurRuns)), ("opponent_score", Text(result.TheirRuns)), ("self_outs", Text(result.OurWickets)),
            ("opponent_outs", Text(result.TheirWickets)));
        // Dots are counted with the bowlers: theirs are the balls that our batters made nothing
        // of, ours are those that we bowled.
        Tell("match_info", ("event_id", "139"), ("match_six_runs", Text(ours.totalSix)), ("match_four_runs", Text(ours.totalFours)),
            ("match_bat_miss_count", Dots(theirs)), ("match_dot_ball", Dots(ours)),
            ("match_wickets_taken", Text(result.TheirWickets)), ("match_wickets_lost", Text(result.OurWickets)),
            ("match_batting_score", Text(result.OurRuns)), ("match_opponent_score", Text(result.TheirRuns)),
            ("match_no_balls", Text(ours.bowlerStats.Sum(static each => each.numOfNoBalls))));
        Tell("players_actions", ("match_id", row.match_id), ("character_id", string.Join(',', ours.batsmanStats.Select(static each => (int)each.characterId))),
            ("character_out_cnt", Text(result.TheirWickets)),
            ("bat_score_sum", Text(result.OurRuns)), ("bat_miss_cnt", Dots(theirs)), ("bowl_score_sum", Text(result.TheirRuns)), ("bowl_miss_cnt", Dots(ours)),
            ("Loft_cnt", Text(ours.batsmanStats.Sum(static each => each.totalLoftShotCount))),
            ("Dive_cnt", Text(ours.batsmanStats.Sum(static each => each.diveCount))),
            ("super_power_activate_flag",
                Text(ours.batsmanStats.Sum(static each => each.battingAbilityCount) + ours.bowlerStats.Sum(static each => each.bowlingAbilityCount))));
        Tell("match_info", ("event_id", "150"), ("game_post_match_results", "true"), ("match_count", Text(count)), ("match_id", row.match_id));
        summary.SendEvent(SubEventNames.match_summary_data);
        // By now the pot is paid out.
        (row.user_coin_after_match_finish, row.user_gems_after_match_finish, row.user_trophy) = (Me.Coins, Me.Gems, Me.Trophy);
        // The clock holds this same object, so the balances just written also go out when the
        // player returns to the lobby.
        row.SendEvent(SubEventNames.game_post_match_results);

        static string Dots(Team side) => Text(side.bowlerStats.Sum(static each => each.numOfDots));
    }

    private static void Tell(string name, params (string Name, string Value)[] values)
    {
        // A new player gets his number only after the game has begun.
        AnalyticsBase.Instance.AccountId = Me.UserId;
        // A name given twice makes ToDictionary throw; one that the general values have too, such
        // as network, loses to theirs.
        AnalyticsBase.Instance.SendEvent(name, values.ToDictionary(static each => each.Name, static each => each.Value));
    }
}
