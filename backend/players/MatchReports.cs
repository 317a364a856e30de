namespace Quorvale.Backend;

/// <summary>What a game tells of a match beside its result: missions, skill and legends' figures. Each counts once for each match.</summary>
internal static class MatchReports
{
    private const string Kind = "told of match";

    /// <summary>
    /// Whether there is a match of which this was not told yet. The story of a match and its result travel side by side: whichever comes first, each match
    /// is told of once, and nobody is more than one match ahead of what he has played.
    /// </summary>
    public static bool Take(Call call, string subject)
    {
        var played = call.Player.CloudData.TotalMatchesPlayed + Events.MatchesPlayed(call);
        var told = call.Store.Bytes(call.PlayerId, Kind, subject) is { } kept ? BitConverter.ToInt32(kept) : 0;
        var match = Math.Max(told + 1, played);
        if (match > played + 1) return false;
        call.Store.Put(call.PlayerId, Kind, subject, BitConverter.GetBytes(match));
        return true;
    }
}
