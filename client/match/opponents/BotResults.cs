using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// What the backend hears of a match against the computer, from its beginning to its result. All that must outlast the game lies in
/// <see cref="OpenMatch"/>.
/// </summary>
public static class BotResults
{
    private const int Attempts = 3;

    /// <summary>So long the result is sent again and again, before the player is asked. Where only the answers are late, so often.</summary>
    private const double SecondsToSettle = 6;

    private static ApiService Api => NetworkService.ApiService;

    /// <summary>From now on there is a match.</summary>
    /// <param name="defeat">What the backend hears if nothing better comes.</param>
    public static void Begin(BotMatchEndRequest defeat)
    {
        defeat.ProcessId = ExtraUtils.GetUniqueNumber().ToString();
        OpenMatch.Keep(defeat, OpenMatch.Stages.Arranged);
        WriteDown(defeat, hasBegun: false);
    }

    /// <summary>The first ball is on its way: until the match has another result it is lost.</summary>
    public static void Count()
    {
        if (OpenMatch.Kept?.Result is not { } defeat) return;
        OpenMatch.Keep(defeat, OpenMatch.Stages.Running);
        WriteDown(defeat, hasBegun: true);
    }

    /// <summary>The last ball has been bowled. Until now the match would have been lost for whoever closes the game.</summary>
    public static void Decide(BotMatchEndRequest result)
    {
        if (OpenMatch.Kept?.Result is not { } defeat) return;
        result.ProcessId = defeat.ProcessId;
        OpenMatch.Keep(result);
    }

    /// <summary>Tells the backend the result, as often as it takes. Its number is that of the match: it counts once.</summary>
    public static async Task InitSetResultForDummyUser(BotMatchEndRequest result)
    {
        if (result.ProcessId == "") result.ProcessId = OpenMatch.Kept?.Result?.ProcessId ?? ExtraUtils.GetUniqueNumber().ToString();
        OpenMatch.Keep(result);
        string? advice = null;
        // A line that is gone for a moment costs nobody the sight of his victory.
        var began = Time.RealNow;
        for (var pause = 1; ; pause++)
        {
            if (await Tell(result, error => advice = error.Advice)) return;
            if (Time.RealNow - began >= SecondsToSettle && (pause >= Attempts || !InternetChecker.connected)) break;
            await Delay.RealSeconds(pause);
        }
        await PopupManager.WhenFree();
        var hasLine = InternetChecker.connected;
        PopupManager.Instance.ShowSingleButtonPopup(advice ?? Constants.Errors.NetworkOfflinePopup, "Retry", () => _ = InitSetResultForDummyUser(result));
        if (hasLine) return;
        // Once the line is back nobody has to press for it.
        await Delay.Until(static () => InternetChecker.connected || !PopupManager.Instance.IsPopupEnabled);
        if (!PopupManager.Instance.IsPopupEnabled) return;
        PopupManager.Instance.Close();
        _ = InitSetResultForDummyUser(result);
    }

    /// <returns>The backend has answered. Where it says no, it has settled the match without us: its balances hold.</returns>
    public static async Task<bool> Tell(BotMatchEndRequest result, Action<ApiResponseException>? onError = null)
    {
        var me = UserSession.Instance;
        var isRefused = false;
        var reply = await Api.GetBotRewardsAsync(result, error =>
        {
            isRefused = error.StatusCode is >= 400 and < 500 and not (401 or 408 or 429);
            onError?.Invoke(error);
            Log.Warn($"The result was not taken: {error.Message}");
        });
        if (reply == null && isRefused && await Api.GetProfileDetailsAsync(forceUpdate: true, onError: static _ => { }) is { User: { } user })
            reply = new BotMatchEndReply { Coins = user.Currencies.Coins, Trophy = user.CloudData.Trophy, MaxTrophy = user.CloudData.MaxTrophy };
        if (reply == null) return false;
        var isOfLastMatch = OpenMatch.Kept is not { } kept || kept.Result?.ProcessId == result.ProcessId;
        OpenMatch.Forget(result.ProcessId);
        if (isOfLastMatch) me.Earnings.UpdateDataAfterMatchOver(reply.Coins, reply.Trophy, reply.MaxTrophy, reply.Chest, reply.Index, isRefused);
        // So late that another match has begun: its own result must not be taken for this one.
        else await me.Refresh();
        return true;
    }

    /// <summary>Nobody loses a match because his power failed; but not twice a day.</summary>
    public static async Task<bool> IsCalledOff(BotMatchEndRequest match) =>
        await Api.UpdateBotLogDataAsync(new BotMatchSquadHistoryRequest { OpponentId = match.OpponentUserId, IsCalledOff = true },
            static _ => { }) is { Success: true };

    private static void WriteDown(BotMatchEndRequest match, bool hasBegun) => _ = Api.UpdateBotLogDataAsync(new BotMatchSquadHistoryRequest
    {
        OpponentAcademy = MatchManager.Instance.Opponent is { HasOwnTeam: true } ? match.OpponentAcademy : 1, IsIndoor = match.IsIndoor,
        OpponentTrophy = match.OpponentTrophy, OpponentId = match.OpponentUserId, OpponentName = match.OpponentUsername,
        OpponentProfileImage = UserSession.Instance.OpponentUser!.ProfileImage, StadiumId = match.Stadium, TourId = match.TourId,
        BotDifficulty = match.BotDifficulty, OpponentPlayedChars = { match.OpponentPlayedChars }, HasBegun = hasBegun,
    }, static error => Log.Warn($"match history for bot match saved Failed {error.Message}"));
}
