/*
 * Holds the fixed strings under which match figures are reported, with separate groups for the
 * values that some columns take. There is no logic here: callers pick a constant for the event,
 * for the column and, where a group exists, for the value. The constants are compiled into the
 * code that uses them, so a changed string takes effect only where that code is built again.
 */
namespace Quorvale;

public static partial class Constants
{
    /// <summary>What the figures of a match call their events and columns. Whoever adds them up knows them by these names.</summary>
    public static class Analytics
    {
        /// <summary>
        /// The names down to the feedback event are events; those after it are columns.
        /// </summary>
        public const string MatchStart = "match_start";
        public const string MatchEnd = "match_end";
        public const string BattingEvent = "batting_event";
        public const string BowlingEvent = "bowling_event";
        public const string RunningEvent = "running_event";
        public const string OutEvent = "out_event";
        public const string FeedbackEvent = "feedback_event";
        public const string Fps = "fps";
        public const string LatencyTcp = "latency_tcp";
        public const string LatencyUdp = "latency_udp";
        public const string MatchStatus = "match_status";
        public const string MatchId = "match_id";
        public const string AliasId = "alias_id";
        public const string StadiumId = "stadium_id";
        public const string CharacterId = "character_id";
        public const string BattingCharacterId = "batting_character_id";
        /// <summary>
        /// The string has a double l, unlike its constant. It is the string that gets reported, so
        /// a search through collected figures has to use that spelling.
        /// </summary>
        public const string BowlingCharacterId = "bowlling_character_id";
        public const string BallId = "ball_id";
        public const string Over = "over";
        public const string StadiumType = "stadium_type";
        public const string IsLofted = "is_lofted";
        public const string MatchCount = "match_count";
        public const string Ability = "ability";
        public const string IndoorSequence = "indoor_sequence";
        public const string OutdoorSequence = "outdoor_sequence";
        public const string IsSinglePlayer = "is_single_player";
        public const string Difficulty = "difficulty";
        public const string ControlType = "control_type";
        public const string Day = "day";
        /// <summary>
        /// The column lacks the \"is\" of its constant, unlike the lofted and single player
        /// columns.
        /// </summary>
        public const string IsBatConnected = "bat_connected";
        public const string RunsScored = "runs_scored";
        public const string Outcome = "outcome";
        /// <summary>
        /// Named after the bat here but only \"shot_power\" in the figures; the ShotPower group
        /// below has the ranges that describe such a value.
        /// </summary>
        public const string BatShotPower = "shot_power";
        public const string ShotDirection = "shot_direction";
        public const string ShotZone = "shot_zone";
        public const string BatsmenOutput = "batsmen_output";
        public const string BatsmenTiming = "batsmen_timing";
        public const string ShotPercent = "shot_percent";
        public const string BowlingLength = "bowling_length";
        public const string BowlingSpeed = "bowling_speed";
        public const string Wickets = "wickets";
        public const string BowlerType = "bowler_type";
        public const string SpeedMeterZone = "speed_meter_zone";
    }

    /// <summary>How somebody got out.</summary>
    public static class BattingOutcome
    {
        /// <summary>
        /// A run out, a catch and a catch off a rebound are told apart, so a total of all catches
        /// has to add up two values.
        /// </summary>
        public const string Bowled = "bowled";
        public const string RunOut = "run_out";
        public const string Lbw = "lbw";
        public const string CatchOut = "catch_out";
        public const string ReboundCatch = "rebound_catch";
    }

    /// <summary>How hard he hit, in percent.</summary>
    public static class ShotPower
    {
        /// <summary>
        /// Neighbouring ranges share a bound: 25 ends this one and begins the next. The strings
        /// don't settle where exactly 25, 50 or 75 belongs; the code that chooses the range does.
        /// </summary>
        public const string ShotPower0To25 = "0_25";
        public const string ShotPower25To50 = "25_50";
        public const string ShotPower50To75 = "50_75";
        public const string ShotPower75To100 = "75_100";
    }

    /// <summary>How it ended.</summary>
    public static class WinState
    {
        public const string Win = "win";
        /// <summary>
        /// Reported with the same spelling as the constant, so filters on lost matches have to look
        /// for \"loose\".
        /// </summary>
        public const string Loose = "loose";
        public const string Draw = "draw";
    }
}
