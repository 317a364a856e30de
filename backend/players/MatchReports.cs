namespace Quorvale.Backend;

/// <summary>What a game tells of a match beside its result: missions, skill and legends' figures. Each counts once for each match.</summary>
internal static class MatchReports
{
    private const string Kind = "told of match";

    /// <summary>Whether a match was played of which this was not told yet. The story of a match may arrive before its result.</summary>
    public static bool Take(Call call, string subject)
    {
        var played = call.Player.CloudData.TotalMatchesPlayed + Events.MatchesPlayed(call);
        var told = call.Store.Bytes(call.PlayerId, Kind, subject) is { } kept ? BitConverter.ToInt32(kept) : 0;
        if (told > played) return false;
        call.Store.Put(call.PlayerId, Kind, subject, BitConverter.GetBytes(played + 1));
        return true;
    }
}
