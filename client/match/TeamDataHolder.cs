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

    public CharacterSharedData? Find(CharacterId id) => characterSharedDataList.Find(each => each.mCharacterId == id);
}

/// <summary>A legend as its owner has raised it.</summary>
public sealed class CharacterSharedData
{
    public CharacterId mCharacterId;
    public int mCurrentCharUpgradeLevel = 1;

    /// <summary>The level that counts in this match.</summary>
    public int mCurrentcharUpgradeLevelAfterCap = 1;
}
