using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The tables of a match. To understand a table for the first time takes longer than a picture may: so they are read before the first ball, beside the game.
/// </summary>
public static class MatchTables
{
    private static readonly (string Name, Type Type)[] All =
    [
        ("abilities", typeof(Dictionary<AbilityType, AbilityEntry>)), ("batting-bot", typeof(BattingBotTable)),
        ("batting-controls", typeof(BattingTable)), ("boards", typeof(Dictionary<string, FlavourRelatedData>)),
        ("bot-matches", typeof(AutomatedBowlingCn)), ("bowlers", typeof(Dictionary<CharacterId, BowlerTraits>)),
        ("bowling-bot", typeof(BowlingBotTable)),
        ("bowling-meter", typeof(BowlingControlMeterDataHolder)), ("cameras", typeof(CameraPreset[])), ("consumables", typeof(ConsumableTable)),
        ("director", typeof(DirectorTable)), ("fielding", typeof(FieldingTable)), ("gestures", typeof(Dictionary<string, GestureEntry>)),
        ("match", typeof(MatchRules)), ("moods", typeof(MoodTable)),
        ("new-keys", typeof(Dictionary<string, NewKey>)), ("particles", typeof(Dictionary<string, ParticleStyle>)),
        ("shots", typeof(BattingShotDataHolder)), ("timelines", typeof(Dictionary<string, TimelineScript>)),
    ];

    /// <summary>A match is on its way.</summary>
    public static void Prepare()
    {
        foreach (var (name, type) in All) Tables.Instance.Prepare(name, type);
    }

    /// <summary>On any thread, long before a match: afterwards they are read in no time.</summary>
    public static void Learn()
    {
        foreach (var (name, type) in All) Tables.Learn(name, type);
    }
}
