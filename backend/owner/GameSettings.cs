/*
 * Serves the settings of the game with the owner's changes laid over the built-in ones. Change
 * checks a request and merges it into a single stored record; Of applies that record to a clone at
 * each reading. Setting, DealsOf and SearchOf all read through Of, so they see the changes as
 * well. In the stored record 0 means that a value was not set.
 */
using Api;

namespace Quorvale.Backend;

/// <summary>The settings that games ask for at their start, with what the owner has changed in them.</summary>
internal static class GameSettings
{
    public const int Set = 21;

    private const string Changed = "game settings", Rewards = "daily_rewards", Deals = "daily_deals",
        Timer = "global_timer", Expiry = "expiry", History = "history";
    private const long Hour = 3600, Day = 86400, Month = 30 * Day;

    public static GetGameConfigDataReply Of(Call call)
    {
        // With nothing stored the shared object itself is returned, so callers must only read it.
        if (OwnersBook.Get<UpdateGameConfigRequest>(call, Changed) is not { } changed) return call.Data.Game;
        var game = call.Data.Game.Clone();
        var config = game.Config;
        if (changed.RealPlayerAllowFromMatchNo > 0) config.RealPlayerAllowFromMatchNo = changed.RealPlayerAllowFromMatchNo;
        // This part is replaced whole as soon as any change is stored, even one to the daily deals
        // alone. Its unset values are then 0, which SearchOf reads as open all day and the
        // server's usual waiting time.
        config.MatchMakingConfig = new MatchMakingConfig
        {
            StartTime = changed.MmStartTime, EndTime = changed.MmEndTime, MaxInterval = changed.MmMaxInterval, IntervalSec = SearchRules.SecondsOfStep,
            DefaultPercentageIncrement = changed.MmDefaultPerIncrement, BandPercentIncrement = changed.MmBandPerIncrement,
        };
        Take(Rewards, Timer, changed.DailyRewardTimer);
        Take(Deals, Expiry, changed.DailyDealExpiry);
        Take(Deals, History, changed.DailyDealHistory);
        return game;

        void Take(string group, string name, long value)
        {
            // The cast loses nothing, as Change allows at most 2,592,000 here. The group must
            // already exist in the built-in settings, or the lookup throws.
            if (value > 0) config.Custom[group].Values[name] = (int)value;
        }
    }

    public static int Setting(this Call call, string group, string name) => Of(call).Config.Custom[group].Values[name];

    /// <summary>Seconds between two sets of the day's legends, and how many purchases of them are remembered.</summary>
    public static (int Seconds, int Remembered) DealsOf(Call call) => (call.Setting(Deals, Expiry), call.Setting(Deals, History));

    /// <summary>How players find each other now. Outside the hours that the owner has set for it nobody waits for another one.</summary>
    public static SearchRules SearchOf(Call call)
    {
        if (Of(call).Config.MatchMakingConfig is not { } told) return new SearchRules(call.Server.Settings.MatchmakingSeconds, 0, 0);
        // The time is in seconds since midnight UTC.
        var (time, start, end) = (call.Now % Day, told.StartTime, told.EndTime);
        // Hours may run past midnight: from 79200 to 7200 (22:00 to 02:00), 82800 is open and
        // 10800 is closed. The end itself is outside, and equal ends mean all day.
        var isOpen = start == end || (start < end ? time >= start && time < end : time >= start || time < end);
        return new SearchRules(!isOpen ? 0 : told.MaxInterval > 0 ? told.MaxInterval : call.Server.Settings.MatchmakingSeconds,
            told.DefaultPercentageIncrement, told.BandPercentIncrement);
    }

    /// <summary>What a request does not name stays as it is.</summary>
    public static UpdateGameConfigReply Change(Call call, UpdateGameConfigRequest request)
    {
        if (request.ConfigType != "" && request.ConfigType != call.Data.Game.Config.ConfigType) throw Refusal.Unknown("configuration");
        // As 0 means "not named", midnight is given as 86400. A start of 86400 with an end of 3600
        // is open for the first hour of the day.
        Check("mm_start_time", request.MmStartTime, 1, Day);
        Check("mm_end_time", request.MmEndTime, 1, Day);
        Check("mm_default_per_increment", request.MmDefaultPerIncrement, 1, 1000);
        Check("mm_band_per_increment", request.MmBandPerIncrement, 1, 1000);
        Check("mm_max_interval", request.MmMaxInterval, 3, 120);
        Check("real_player_allow_from_match_no", request.RealPlayerAllowFromMatchNo, 1, 1_000_000);
        Check("daily_reward_timer", request.DailyRewardTimer, Hour, Month);
        Check("daily_deal_expiry", request.DailyDealExpiry, Hour, Month);
        Check("daily_deal_history", request.DailyDealHistory, 20, 1000);
        var all = OwnersBook.Get<UpdateGameConfigRequest>(call, Changed) ?? new UpdateGameConfigRequest();
        // MergeFrom skips fields that are at their default, which is why earlier values outlast a
        // request that leaves them out.
        all.MergeFrom(request);
        OwnersBook.Put(call, Changed, "", all);
        OwnersBook.Renew(call, Set);
        return new UpdateGameConfigReply { Success = true };

        static void Check(string name, long value, long least, long most)
        {
            if (value != 0 && (value < least || value > most)) throw new Refusal(400, $"{name} LIES BETWEEN {least} AND {most}");
        }
    }
}
