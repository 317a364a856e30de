using Api;

namespace Quorvale;

/// <summary>A legend as its owner has raised it.</summary>
public sealed class CharacterSharedData
{
    public CharacterSharedData() { }

    public CharacterSharedData(CharacterId id, int level, IReadOnlyList<CharacterCoustumeIdHolderBasedOnType>? costumes = null) =>
        (mCharacterId, mCurrentCharUpgradeLevel, mCurrentcharUpgradeLevelAfterCap, currentCostumes) =
        (id, level, CheckAndReturnCharUpgradeLevel(id, level), costumes ?? []);

    public CharacterId mCharacterId;
    public int mCurrentCharUpgradeLevel = 1;

    /// <summary>What he wears: for each part of the body the first item.</summary>
    public IReadOnlyList<CharacterCoustumeIdHolderBasedOnType> currentCostumes = [];

    /// <summary>The level that counts in this match.</summary>
    public int mCurrentcharUpgradeLevelAfterCap = 1;

    public string WornAt(ModelMeshType part) => currentCostumes.FirstOrDefault(each => each.MeshType == part)?.CoustumeIdList.FirstOrDefault() ?? "";

    /// <summary>No tour lets legends play far above the others there. Practice has no tour, and no limit.</summary>
    private static int CheckAndReturnCharUpgradeLevel(CharacterId id, int level)
    {
        if (MatchManager.Instance.Room.maxCapLevel is > 0 and var agreed) return Math.Min(level, agreed);
        if (DataContainer.Instance.toursData.CurrentTour?.Told is not { } tour) return level;
        var most = Legends.Get(id).characterRarity switch
        {
            CharacterRarity.epic => tour.EpicMaxLevelCap,
            CharacterRarity.rare => tour.RareMaxLevelCap,
            _ => tour.CommonMaxLevelCap,
        };
        return most > 0 ? Math.Min(level, most) : level;
    }
}
