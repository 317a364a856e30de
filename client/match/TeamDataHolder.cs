using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>One side of a match: four batters, then three bowlers.</summary>
public sealed class TeamDataHolder
{
    public List<CharacterSharedData> characterSharedDataList = [];
    public int UserCurrentAcademyLevel = 1;
    public bool mIsForOpponent;
    public ConsumableType battingConsumableType, bowlingConsumableType;

    /// <summary>What the side's bat and ball add to its play.</summary>
    public List<GearBoostInfo> BattingGearBoostInfos = [], BowlingGearBoostInfos = [];

    /// <summary>The booster that the side bats with: the one that was chosen, or one that its gear brings.</summary>
    public ConsumableType BattingBooster => battingConsumableType != ConsumableType.eNone ? battingConsumableType
        : Has(FuntionalityBoostType.PowerPlay) ? ConsumableType.eBattingPowerPlay
        : Has(FuntionalityBoostType.BonusScore) ? ConsumableType.eBattingScoreAddingZone : ConsumableType.eNone;

    /// <summary>The same for bowling.</summary>
    public ConsumableType BowlingBooster => bowlingConsumableType != ConsumableType.eNone ? bowlingConsumableType
        : Has(FuntionalityBoostType.NoNoBall) ? ConsumableType.eBowlingHideNoBallZone
        : Has(FuntionalityBoostType.FoggyField) ? ConsumableType.eBowlingFogOnMinimap : ConsumableType.eNone;

    /// <summary>The player's squad as he has raised it.</summary>
    public static TeamDataHolder OfPlayer()
    {
        var (player, legends) = (UserSession.Instance, DataContainer.Instance.allCharactersDataHolderObj);
        return new TeamDataHolder
        {
            UserCurrentAcademyLevel = Math.Max(1, player.AcademyLevel),
            characterSharedDataList = [.. player.Squad.Select(legends.GetCharacterById).OfType<CharacterFixedData>().OrderByDescending(static legend => legend.isbatsman)
                .Select(static legend => new CharacterSharedData(legend.mCharacterId, legend.level))],
            BattingGearBoostInfos = GearBoosts.Of(Preferences.GetText(UserSession.GearKey(ModelMeshType.eBat))),
            BowlingGearBoostInfos = GearBoosts.Of(Preferences.GetText(UserSession.GearKey(ModelMeshType.eBall))),
        };
    }

    public static TeamDataHolder OfOpponent(TeamDataBot told) => new()
    {
        mIsForOpponent = true,
        UserCurrentAcademyLevel = Math.Max(1, told.UserAcademyLevel),
        characterSharedDataList = [.. told.CharacterDataList.Select(static legend => new CharacterSharedData((CharacterId)legend.CharacterId, legend.Level))],
        battingConsumableType = (ConsumableType)told.BattingConsumable,
        bowlingConsumableType = (ConsumableType)told.BowlingConsumable,
        BattingGearBoostInfos = GearBoosts.Of(GearOf(told, ModelMeshType.eBat)),
        BowlingGearBoostInfos = GearBoosts.Of(GearOf(told, ModelMeshType.eBall)),
    };

    private bool Has(FuntionalityBoostType boost) =>
        BattingGearBoostInfos.Concat(BowlingGearBoostInfos).Any(each => each.mFuntionalityBoostType == boost);

    private static string GearOf(TeamDataBot told, ModelMeshType part) =>
        told.MeshData.FirstOrDefault(mesh => mesh.MeshSubData == (int)part)?.CostumeIdList.FirstOrDefault() ?? "";

    public CharacterSharedData? Find(CharacterId id) => characterSharedDataList.Find(each => each.mCharacterId == id);

    /// <summary>The level that counts for this legend; one who is not of this side plays at the first.</summary>
    public int LevelOf(CharacterId id) => Find(id)?.mCurrentcharUpgradeLevelAfterCap ?? 1;
}

/// <summary>A legend as its owner has raised it.</summary>
public sealed class CharacterSharedData
{
    public CharacterSharedData() { }

    public CharacterSharedData(CharacterId id, int level) => (mCharacterId, mCurrentCharUpgradeLevel, mCurrentcharUpgradeLevelAfterCap) = (id, level, level);

    public CharacterId mCharacterId;
    public int mCurrentCharUpgradeLevel = 1;

    /// <summary>The level that counts in this match.</summary>
    public int mCurrentcharUpgradeLevelAfterCap = 1;
}
