/*
 * Writes chosen backend replies to the log. Take finds the route's title, has WithoutSecrets blank
 * private fields in a player's record, shortens long text and logs both together. Apart from bot
 * match history, a reply whose route has no title leaves no trace.
 */
using Api;
using Google.Protobuf;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Answers that stand in the log: whoever looks for what went wrong between game and backend finds there what the backend had said.</summary>
internal static class AnswerNotes
{
    /// <summary>A whole inventory would soon leave no room for what comes after it.</summary>
    private const int Longest = 2000;

    /// <summary>
    /// A route must stand here for its replies to be logged. The title goes before the text
    /// unchanged, so it brings its own separator.
    /// </summary>
    private static readonly Dictionary<Route, string> Titles = new()
    {
        [Routes.GetPlayerDetails] = "GetProfileDetailsAsync ",
        [Routes.GetCharacterStatsThreshold] = "GetCharacterStatsThresholdReply : ",
        [Routes.GetCharacterStats] = "CharacterStats : ",
        [Routes.UpdateCharacterStats] = "CharacterStats updated : ",
        [Routes.JoinLeague] = "JoinLeagueReply : ",
        [Routes.ListMarketSlotRecords] = "Market Records Data: ",
        [Routes.ListMarketPacksRecords] = "Market Pack Data: ",
        [Routes.GetOffers] = "Offers: ",
        [Routes.ListEvent] = "Current And Last TopEvent : ",
        [Routes.EventLeaderBoard] = "AnyEventLeaderboard : ",
        [Routes.PlayerEventEntry] = "GetPlayerEventEntry : ",
        [Routes.EnterEvent] = "EnterEvent : ",
        [Routes.PlayMatch] = "PostTopScorerEventMatchResult : ",
        [Routes.PurchaseCharacter] = "PurchaseCharacterEvents : ",
        [Routes.SetCharacterState] = "SetCharacterStateAsync : ",
        [Routes.ClaimRewardAPI] = "ClaimRewardEvents : ",
        [Routes.UpdateEventRewardState] = "UpdateEventRewardState : ",
    };

    public static void Take(Route route, IMessage reply)
    {
        // Picked out by type, not by route, and only its success flag is logged.
        if (reply is BotMatchSquadHistoryReply told) Log.Info($"match history for bot match saved {(told.Success ? "success" : "Failed")} ");
        else if (Titles.TryGetValue(route, out var title))
        {
            // A reply without a User has nothing to blank, and WithoutSecrets would fail on it.
            var text = (reply is GetPlayerDetailsReply { User: not null } profile ? WithoutSecrets(profile) : reply).ToString()!;
            // 2000 characters stay whole; 2001 are cut to 2000 and get the dots.
            Log.Info(title + (text.Length > Longest ? text[..Longest] + " ..." : text));
        }
    }

    /// <summary>Players send their logs to others.</summary>
    private static GetPlayerDetailsReply WithoutSecrets(GetPlayerDetailsReply reply)
    {
        // Clone copies the User too, so the caller's own reply keeps its fields.
        var told = reply.Clone();
        (told.User.Password, told.User.OpenId, told.User.EmailId) = ("", "", "");
        return told;
    }
}
