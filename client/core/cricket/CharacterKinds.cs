/*
 * Sorts players by role, class, build and rarity, and groups the bowling classes into fast and
 * spin through two extension methods. These hold no state and look at nothing but the value they
 * are called on.
 */
namespace Quorvale;

public enum CharacterType { eBatsman, eBowler, eWicketKeeper, eAllRounder }

public enum PlayerClass { eBattingClass, eBowlingClass }

/// <summary>
/// Since eNone is -1, a field nobody has set holds 0 and reads as ePlacementMaster, so "no class"
/// has to be assigned explicitly.
/// </summary>
public enum BattingClass { eNone = -1, ePlacementMaster = 0, eTimingMaster = 1, ePowerHitter = 2 }

public enum BowlingClass { eNone = -1, eFastPacers = 0, eSwingSpecialists = 1, eMysteryTurners = 2, eQuickSpinners = 3 }

public enum BowllingStyle { eLegCutter, eOffCutter, eLegSpiner, eOffSpiner }

public enum CharacterHeightType { eAvg, eHigh, eLow }

public enum CharacterRigType { AverageBody, FatBody, FemaleBody }

public enum CharacterRarity { common, rare, epic }

/// <summary>How high a ball comes to a fielder.</summary>
public enum FieldingHeightType { eHigh, eMid, eLow }

/// <summary>What a legend can wear, carry and show.</summary>
public enum ModelMeshType
{
    eHair, eHead, eUpperbody, eLowerbody, eFeet, eGearHead, eGearGloves, eGearLegpad,
    eBat, eBall, eBattingTaunt, eBowlingTaunt, eEmojis, eAccessories,
}

public static class CharacterKinds
{
    /// <summary>
    /// False for eNone, as is the spin test below, so "not fast" doesn't mean spin.
    /// </summary>
    public static bool IsFastBowlingClass(this BowlingClass kind) => kind is BowlingClass.eFastPacers or BowlingClass.eSwingSpecialists;
    public static bool IsSpinBowlingClass(this BowlingClass kind) => kind is BowlingClass.eMysteryTurners or BowlingClass.eQuickSpinners;
}
