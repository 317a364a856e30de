using System.Text.Json;
using Api;

namespace Quorvale.Backend;

/// <summary>A match against the computer, as the backend has arranged it.</summary>
/// <param name="Opponent">The computer's name in this one match.</param>
/// <param name="FoundAt">Unix seconds.</param>
/// <param name="HasBegun">The first ball has been bowled.</param>
/// <param name="Badge">What the player has seen beside the name; his log shows it again.</param>
internal sealed record BotMatch(string Opponent, string Name, string Tour, string Stadium, long FoundAt,
    bool HasBegun = false, string Badge = "", int Trophies = 0);

/// <summary>
/// The one match against the computer that each player may be in. It is kept from the first moment on: whoever bowls or faces a ball and never
/// tells how it ended has lost it when he wants to play again.
/// </summary>
internal static class BotMatches
{
    private const string Kind = "match against computer", CalledOff = "match called off";

    /// <summary>Nobody wins sooner, and no ball takes less.</summary>
    private const int SecondsOfVictory = 15, SecondsOfBall = 3;

    /// <summary>Nobody has to play it. A search that is given up costs nothing.</summary>
    public static void Offer(Call call, BotMatch match) => Keep(call, match);

    public static bool Begin(Call call, string opponent, bool hasBegun)
    {
        if (Open(call) is not { } match || match.Opponent != opponent) return false;
        if (hasBegun && !match.HasBegun) Keep(call, match with { HasBegun = true });
        return true;
    }

    /// <summary>The player's game has stopped in the middle. Nobody wins or loses, once a day: else it would be a way out of every defeat.</summary>
    public static bool CallOff(Call call, string opponent)
    {
        var today = call.Now / 86400;
        if (Open(call) is not { } match || match.Opponent != opponent
            || call.Store.Bytes(call.PlayerId, CalledOff, "") is { } last && BitConverter.ToInt64(last) == today)
            return false;
        call.Store.Put(call.PlayerId, CalledOff, "", BitConverter.GetBytes(today));
        call.Store.Drop(call.PlayerId, Kind, "");
        return true;
    }

    /// <summary>The match whose result has come. It is open no longer.</summary>
    public static BotMatch Take(Call call, BotMatchEndRequest result)
    {
        if (Open(call) is not { } match || match.Opponent != result.OpponentUserId) throw new Refusal(409, "THIS MATCH IS OVER");
        // Where the clock was set back, nobody knows how long the match has lasted.
        var tooSoon = match.FoundAt + Math.Max(SecondsOfVictory, SecondsOfBall * result.TotalBallsBowled) > call.Now && match.FoundAt <= call.Now;
        if (result.IsUserWin && tooSoon && !call.Server.Settings.DeveloperTools) throw new Refusal(409, "THIS MATCH HAS ONLY BEGUN");
        call.Store.Drop(call.PlayerId, Kind, "");
        return match;
    }

    /// <summary>A match that was begun and never reported is a defeat.</summary>
    public static void EndOpen(Call call)
    {
        if (Open(call) is not { } match) return;
        call.Store.Drop(call.PlayerId, Kind, "");
        if (!match.HasBegun) return;
        var user = call.Player;
        var (coins, trophies) = (user.Currencies.Coins, user.CloudData.Trophy);
        var result = new Matches.Result(call.Data.Tours.Find(match.Tour), Won: false, Partial: true, 0, 0, 0, 0, 0, 0);
        Matches.Settle(call, user, result);
        History.Add(call, user, result, 0, "", "", match.Stadium, coins, trophies,
            new HistoryData { Name = match.Name, UserId = match.Opponent, TeamBadge = match.Badge, TotalTrophies = match.Trophies });
    }

    private static BotMatch? Open(Call call) => call.Store.Bytes(call.PlayerId, Kind, "") is { } data ? JsonSerializer.Deserialize<BotMatch>(data) : null;
    private static void Keep(Call call, BotMatch match) => call.Store.Put(call.PlayerId, Kind, "", JsonSerializer.SerializeToUtf8Bytes(match));
}
