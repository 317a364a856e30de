/*
 * Reads the legends table when the service is built and turns each row into a CharacterFixedData
 * kept by its id. Knows and Get reach that store through Game.Service, so their callers share the
 * same objects.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>assets/data/legends.json: who the legends are.</summary>
public sealed record LegendEntry(CharacterId Id, string Key, string Name, string Role, string Hand, string PlayerClass, AbilityType Ability,
    CharacterRarity Rarity, string Gender, CharacterId Template, CharacterRigType Rig, LegendLook Look, string Line, LegendBowling? Bowling = null);

public sealed record LegendLook(float Height, float Build, string Skin, string Hair, string HairColour, string Beard, string Headwear,
    bool Glasses, int Number, int Age);

public sealed record LegendBowling(string Kind, string Style);

/// <summary>The legends by their number, for this game.</summary>
public sealed class Legends
{
    private readonly Dictionary<CharacterId, CharacterFixedData> known = [];

    public Legends()
    {
        // Add throws on a repeated key, so two rows with the same Id stop the construction.
        foreach (var legend in Tables.Get<LegendEntry[]>("legends")) known.Add(legend.Id, Read(legend));
    }

    public static bool Knows(CharacterId id) => Game.Service<Legends>().known.ContainsKey(id);

    /// <summary>
    /// Throws for an id without a row; ask Knows first where that can happen.
    /// </summary>
    public static CharacterFixedData Get(CharacterId id) => Game.Service<Legends>().known[id];

    /// <summary>
    /// Role decides how PlayerClass is read: as a bowling class for exactly "bowler", else as a
    /// batting class, the other staying eNone. Enum names get an "e" in front, so Style "LegCutter"
    /// parses to eLegCutter, also the value without a Bowling entry; an unknown name throws. The
    /// lower-cased Name is the model's key, so renaming a legend changes which model is asked for.
    /// The keeper test compares ids, so it leans on the order of CharacterId.
    /// </summary>
    private static CharacterFixedData Read(LegendEntry legend)
    {
        var bowls = legend.Role == "bowler";
        return new CharacterFixedData
        {
            id = legend.Key,
            mCharacterId = legend.Id,
            mCharacterName = legend.Name,
            Model = legend.Name.ToLowerInvariant(),
            // The batters of the first 32 can keep wicket, but for the tall one: it is a long way down.
            mCharacterType = bowls ? CharacterType.eBowler
            : legend.Id < CharacterId.Trauman && SetCharHeightType(legend.Id) != CharacterHeightType.eHigh ? CharacterType.eWicketKeeper
            : CharacterType.eBatsman,
            rigType = legend.Rig,
            mCharacterHeightType = SetCharHeightType(legend.Id),
            Height = legend.Look.Height,
            isLefty = legend.Hand == "left",
            mAbilityType = legend.Ability,
            mBattingClass = bowls ? BattingClass.eNone : Enum.Parse<BattingClass>("e" + legend.PlayerClass),
            mBowlingClass = bowls ? Enum.Parse<BowlingClass>("e" + legend.PlayerClass) : BowlingClass.eNone,
            mBowlingStyle = legend.Bowling is { } bowling ? Enum.Parse<BowllingStyle>("e" + bowling.Style) : BowllingStyle.eLegCutter,
        };
    }

    /// <summary>Cameras and fielding know three heights.</summary>
    private static CharacterHeightType SetCharHeightType(CharacterId id) => id switch
    {
        CharacterId.Slingshot or CharacterId.DezAD or CharacterId.Pepper or CharacterId.Foresight or CharacterId.Trauman => CharacterHeightType.eLow,
        CharacterId.QuickSand or CharacterId.Boxy or CharacterId.Skyline => CharacterHeightType.eHigh,
        _ => CharacterHeightType.eAvg,
    };
}
