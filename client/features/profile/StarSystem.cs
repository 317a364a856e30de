using Api;
using Quorvale.Engine;

namespace Quorvale;

public enum BadgeType { None, Bronze, Silver, Gold }

/// <summary>What legends are honoured for, and how much of it brings bronze, silver and gold. The backend may ask for more or less.</summary>
/// <param name="name">What the backend calls it.</param>
public sealed class LegendHonour(string name, string caption, string pin, Func<MatchPlayedCharStats, int> valueOf, int bronze, int silver, int gold)
{
    public string Name => name;
    public string Caption => caption;
    public string Pin => pin;
    public int[] Steps { get; set; } = [bronze, silver, gold];

    public int ValueOf(MatchPlayedCharStats record) => valueOf(record);

    public BadgeType GetBadgeType(int value) =>
        value >= Steps[2] ? BadgeType.Gold : value >= Steps[1] ? BadgeType.Silver : value >= Steps[0] ? BadgeType.Bronze : BadgeType.None;
}

/// <summary>The records of a player's legends, the most honoured ones first, and their badges.</summary>
public sealed class StarSystem
{
    private readonly LegendHonour fifties = new("Half_Centuries", "HALF CENTURIES", "bat", static each => each.HalfCenturies, 50, 100, 150);
    private readonly LegendHonour boundaries = new("Boundries", "MOST BOUNDARIES", "bolt", static each => each.Boundaries, 10, 50, 100);
    private readonly LegendHonour stars = new("Stars_Earned", "STARS EARNED", "star", static each => each.StarsEarned, 5, 10, 20);
    private readonly LegendHonour maidens = new("Maiden_Overs", "MAIDEN OVERS", "ball", static each => each.MaidenOvers, 5, 10, 15);
    private readonly LegendHonour wickets = new("Bowled_Out", "BOWLED OUT", "stumps", static each => each.BowledOut, 3, 5, 7);
    private bool hasSteps, hasFailed;

    public static StarSystem Instance => Game.Service<StarSystem>();

    public LegendHonour[] HonoursOf(bool isBatter) => isBatter ? [fifties, boundaries, stars] : [maidens, wickets, stars];

    /// <summary>Nothing when they cannot be read.</summary>
    public async Task<(CharacterFixedData Legend, MatchPlayedCharStats Record)[]?> LoadCharacterStats(string userId)
    {
        // Steps that don't come keep nobody from his legends twice: then the usual ones hold.
        if (!hasSteps && !await SetMaxStatsData() && !hasFailed)
        {
            hasFailed = true;
            return null;
        }
        if (await NetworkService.ApiService.GetCharacterStatsAsync(userId, static _ => { }) is not { } reply) return null;
        var legends = DataContainer.Instance.allCharactersDataHolderObj;
        return [.. reply.CharStats.Select(each => (legends.GetCharacterById(each.Id)!, each)).Where(static each => each.Item1 != null)
            .OrderByDescending(static each => each.each.StarsEarned)];
    }

    private async Task<bool> SetMaxStatsData()
    {
        if (await NetworkService.ApiService.GetCharacterStatsThresholdAsync(static _ => { }) is not { } reply) return false;
        LegendHonour[] all = [fifties, boundaries, stars, maidens, wickets];
        foreach (var each in reply.ThresholdData)
            if (Array.Find(all, honour => honour.Name == each.FieldName) is { } honour)
                honour.Steps = [each.BronzeThreshold, each.SilverThreshold, each.GoldThreshold];
            else Log.Warn($"Unknown field name: {each.FieldName}");
        return hasSteps = true;
    }
}
