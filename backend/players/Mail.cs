using Api;

namespace Quorvale.Backend;

/// <summary>
/// Letters to one player alone. What he has earned, and not taken before its day, week or event was over, comes this way: nothing is lost,
/// and nobody has to hurry.
/// </summary>
internal static class Mail
{
    private const string Kind = "mail";
    private const int DefeatsToCheerUp = 3;
    private const long Kept = 60 * 86400;

    /// <summary>A letter of this id is written once.</summary>
    /// <param name="picture">A picture file of the game.</param>
    public static void Send(Call call, string player, string id, string picture, string title, string text, IEnumerable<GlobalRewardsType> rewards)
        => Send(call, player, new InboxMessageData
        {
            MsgId = id, MessageType = InboxMessageCategory.Reward, State = 0, Title = title, Body = { ["img"] = picture, ["txt"] = text, ["action_txt"] = "CLAIM" },
            EffectiveStartTime = call.Now, EffectiveEndTime = call.Now + Kept, Reward = { rewards },
        });

    /// <returns>Whether it is a new one.</returns>
    public static bool Send(Call call, string player, InboxMessageData letter)
    {
        if (call.Store.Bytes(player, Kind, letter.MsgId) != null) return false;
        call.Store.Put(player, Kind, letter.MsgId, letter);
        return true;
    }

    public static bool HasSent(Call call, string id) => call.Store.Bytes(call.PlayerId, Kind, id) != null;

    /// <summary>The player's letters, those included that are due by now.</summary>
    public static IEnumerable<InboxMessageData> Of(Call call)
    {
        Missions.Settle(call);
        Leagues.Settle(call);
        Leaderboards.Settle(call);
        Boards.Settle(call);
        Events.Settle(call);
        HelpOut(call);
        return call.Store.GetAll<InboxMessageData>(call.PlayerId, Kind).Select(letter =>
        {
            // It has come, whatever the clock said then. Only whoever runs the backend writes letters ahead.
            if (!letter.MsgId.StartsWith(Letters.Mark, StringComparison.Ordinal)) letter.EffectiveStartTime = Math.Min(letter.EffectiveStartTime, call.Now);
            return letter;
        });
    }

    /// <summary>Nobody is kept from playing: who cannot pay for the cheapest match finds a little in his mail, once a day.</summary>
    private static void HelpOut(Call call)
    {
        var fee = Tables.TourBook.Fee(call.Data.Tours.All[0]);
        if (call.Player.Currencies.Coins < fee)
            Send(call, call.PlayerId, $"help_{call.Now / 86400}", "Coins_Pack_1", "THE CLUB HELPS OUT",
                "Everybody has a bad day. This is for your next matches.", [Money("coins", fee * 4)]);
    }

    /// <summary>Who loses three times in a row finds something that helps, once a day: a bad evening brings something new, too.</summary>
    public static void CheerUp(Call call, User user, bool won)
    {
        const string kind = "lost in a row", id = "now";
        var lost = won ? 0 : 1 + (call.Store.Bytes(user.Id, kind, id) is { } before ? BitConverter.ToInt32(before) : 0);
        if (lost == DefeatsToCheerUp)
        {
            lost = 0;
            Send(call, user.Id, $"cheer_{call.Now / 86400}", "mission_match", "CHIN UP, CAPTAIN!",
                "Three defeats in a row happen to the best. Take these along into your next match.",
                [new GlobalRewardsType { Id = "booster_pack_1", Type = "bundle", Unit = 1 }]);
        }
        call.Store.Put(user.Id, kind, id, BitConverter.GetBytes(lost));
    }

    public static GlobalRewardsType Money(string type, int unit) => new() { Id = type, Type = type, Unit = unit };
}
