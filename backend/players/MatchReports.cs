namespace Quorvale.Backend;

/// <summary>What a game tells of a match beside its result: missions and legends' figures. Each counts once for each match.</summary>
internal static class MatchReports
{
    private const string Kind = "told of match", AmongFriends = "matches among friends", Figures = "figures";

    /// <summary>Legends remember it, though it brings nothing.</summary>
    public static void CountAmongFriends(Call call, string player) =>
        call.Store.Put(player, AmongFriends, "", BitConverter.GetBytes(PlayedAmongFriends(call, player) + 1));

    private static int PlayedAmongFriends(Call call, string player) =>
        call.Store.Bytes(player, AmongFriends, "") is { } count ? BitConverter.ToInt32(count) : 0;

    public static bool TakeFigures(Call call) => Take(call, Figures);

    /// <summary>
    /// Whether there is a match of which this was not told yet. The story of a match and its result travel side by side: whichever comes first, each match
    /// is told of once, and nobody is more than one match ahead of what he has played.
    /// </summary>
    public static bool Take(Call call, string subject)
    {
        var played = call.Player.CloudData.TotalMatchesPlayed + Events.MatchesPlayed(call) + (subject == Figures ? PlayedAmongFriends(call, call.PlayerId) : 0);
        var told = call.Store.Bytes(call.PlayerId, Kind, subject) is { } kept ? BitConverter.ToInt32(kept) : 0;
        var match = Math.Max(told + 1, played);
        if (match > played + 1) return false;
        call.Store.Put(call.PlayerId, Kind, subject, BitConverter.GetBytes(match));
        return true;
    }
}
