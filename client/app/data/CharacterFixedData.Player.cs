/*
 * Joins what the backend says of a legend with what the player has made of him. Update keeps the
 * backend's record whole, so that the descriptive properties read straight through it, copies some
 * values into fields and ends with UpdateLevelData. That one takes lock, level and cards from the
 * player's session and finds the matching rows of the level table through LevelDataAt. IsMaxed and
 * IsUpgradable are worked out from these at each call. Nothing here watches the session, so
 * UpdateLevelData must run again whenever its record changes.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class CharacterFixedData
{
    /// <summary>
    /// One empty record shared by all legends, so that the properties below have something to read
    /// before the first Update. Writing to it would change every legend that still waits.
    /// </summary>
    private static readonly Characters Unknown = new();
    private Characters told = Unknown;

    /// <summary>How the backend calls the kinds of batters and bowlers.</summary>
    private static readonly Dictionary<string, (BattingClass, BowlingClass)> Classes = new()
    {
        ["64e303935e2d3a505fbec5ae"] = (BattingClass.ePowerHitter, BowlingClass.eNone),
        ["649bee5f7154c1067518d8a1"] = (BattingClass.eTimingMaster, BowlingClass.eNone),
        ["64e303705e2d3a505fbec5ad"] = (BattingClass.ePlacementMaster, BowlingClass.eNone),
        ["64e303dd5e2d3a505fbec5af"] = (BattingClass.eNone, BowlingClass.eFastPacers),
        ["64e303f15e2d3a505fbec5b0"] = (BattingClass.eNone, BowlingClass.eMysteryTurners),
        ["666aa784fb788221eb0051e2"] = (BattingClass.eNone, BowlingClass.eSwingSpecialists),
        ["666aa7adfb788221eb0051e3"] = (BattingClass.eNone, BowlingClass.eQuickSpinners),
    };

    // What the backend says.

    public bool enabled { get; internal set; }
    public CharacterRarity characterRarity { get; private set; }
    public bool isbatsman => playerClass == PlayerClass.eBattingClass;
    public PlayerClass playerClass { get; private set; }
    public string type => told.Type;
    public string arm => told.Arm;
    public string class_Id => told.ClassId;
    public string class_ => told.Class;
    public string classImage => told.ClassImage;
    public string classDescription => told.ClassDescription;
    public string ClassShortDescription => told.ClassShortDescription;
    public string bio => told.Bio;
    public string image => told.Image;
    public string flag => told.Flag;
    public string quote => told.Quote;
    public int tourUnlockLevel => told.TourUnlockLevel;
    public string unlockSource => told.Source;
    public string abilityName => told.AbilityName;
    public string abilityDescription => told.AbilityDescription;
    public string abilityShortDescription => told.AbilityShortDesc;
    public string SignatureShotOrVariationBallName => told.SignatureShotOrVariationBallName;
    public string SignatureShotOrVariationBallIcon => told.SignatureShotOrVariationBallIcon;
    public string SignatureShotOrVariationBallDescription => told.SignatureShotOrVariationBallDescription;
    public string SignatureShotOrVariationBallZone => told.SignatureShotOrVariationBallZone;

    // What the player made of him.

    public bool locked { get; internal set; } = true;
    public int level { get; internal set; } = 1;

    /// <summary>Cards that the player holds, and how many the next level takes.</summary>
    public int units { get; internal set; }
    /// <summary>
    /// Stays at its highest value until a level table is found, which keeps IsUpgradable false for
    /// a legend whose costs are unknown.
    /// </summary>
    public int maxUnits { get; private set; } = int.MaxValue;

    /// <summary>
    /// These three are null until UpdateLevelData finds a table. At the top level the next row is
    /// the same as the current one, not null.
    /// </summary>
    public Level? currentLevelData { get; private set; }
    public Level? nextLevelData { get; private set; }
    public Level? maxLevelData { get; private set; }

    public int EventLevel { get; set; }
    public int unitsGained { get; set; }
    /// <summary>
    /// Set it through the holder's SetNew, which also writes the preference from which it is
    /// restored; a change made only here is lost with the next backend reply.
    /// </summary>
    public bool isNew { get; internal set; }
    public bool isFirst { get; set; }
    public bool isInSquad { get; set; }

    /// <summary>The player has seen that this legend is new, or ready for his next level.</summary>
    public bool UpgradeNotifiedByUser { get; set; }

    /// <summary>There is no level above his.</summary>
    public bool IsMaxed => currentLevelData is { } now && maxLevelData is { } last && now.Lvl >= last.Lvl;

    /// <summary>He has the cards for his next level.</summary>
    public bool IsUpgradable => !locked && !IsMaxed && units >= maxUnits;

    /// <summary>What he can wear and what he wears, once the items are known.</summary>
    public CharacterCoustumeIdHolder characterCoustumeIdHolder { get; private set; } = new();

    internal void Update(Characters character)
    {
        told = character;
        id = character.Id;
        enabled = character.Enabled;
        mCharacterName = character.Name.ToUpperInvariant();
        // Whatever is not a batter, in any casing, counts as a bowler.
        playerClass = character.Type.Equals("Batter", StringComparison.OrdinalIgnoreCase) ? PlayerClass.eBattingClass : PlayerClass.eBowlingClass;
        isLefty = character.Arm.Contains("Left", StringComparison.Ordinal);
        // A class id that the table lacks leaves both kinds as they were.
        if (Classes.TryGetValue(character.ClassId, out var kind)) (mBattingClass, mBowlingClass) = kind;
        characterRarity = (CharacterRarity)RarityHolder.GetRarityIndex(character.RarityType);
        // The wardrobe starts empty again, so items have to be added anew after each Update, and a
        // reference to the former holder no longer shows what he wears.
        characterCoustumeIdHolder = new CharacterCoustumeIdHolder();
        // Comes after the id is set, because both the session and the level table are asked by
        // that id.
        UpdateLevelData();
    }

    /// <summary>What he is like at a level; above his last one he stays as he is there.</summary>
    public Level? LevelDataAt(int level) => DataContainer.Instance.rarityHolder.GetRarityDetails(id)?.Level is { Count: > 0 } levels
        ? levels[Math.Clamp(level - 1, 0, levels.Count - 1)] : null;

    internal void UpdateLevelData()
    {
        (locked, level, units) = UserSession.Instance.Legends.GetCharacterLevel(id);
        // Without a table the session's lock, level and cards are already taken over, while the
        // level rows and maxUnits keep their former values.
        if (LevelDataAt(level) is not { } now) return;
        (currentLevelData, nextLevelData, maxLevelData) = (now, LevelDataAt(level + 1)!, LevelDataAt(int.MaxValue));
        // The cost stands in the row of the level to be reached: at level 3 it is read from row 4,
        // index 3. At the top this is the last row's own cost again, and only IsMaxed stops a
        // further upgrade.
        maxUnits = nextLevelData.Cards;
    }

    /// <summary>One legend of each kind of batter or bowler, in the order of the catalogue.</summary>
    public static IEnumerable<CharacterFixedData> KindsOf(bool isBatsman) =>
        DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.Where(each => each.enabled && each.isbatsman == isBatsman)
        .DistinctBy(static each => each.class_Id);

    /// <summary>Three lines that tell where a legend comes from whom the player does not have yet.</summary>
    public string[] GetUnlockText()
    {
        // One more than the tour holder's answer, to compare with tourUnlockLevel: if it says 2,
        // highest is 3, and a legend of tour 4 gets "TOUR 4" while one of tour 3 gets his source.
        var highest = DataContainer.Instance.toursData.GetHighestUnlockedTour() + 1;
        // The name must match in casing too; one that cannot be parsed becomes the enum's zero
        // value.
        var source = Enum.TryParse<InventoryItemUnlockFrom>(unlockSource, out var parsed) ? parsed : 0;
        if (tourUnlockLevel < 1) return ["", "DAILY REWARD BONUS", ""];
        // The spin wheel and missions are named even when the legend's tour is still ahead.
        if (tourUnlockLevel > highest && source is not (InventoryItemUnlockFrom.SpinWheel or InventoryItemUnlockFrom.ActivenessMissions))
            return ["UNLOCKS AT", "", $"TOUR {tourUnlockLevel}"];
        return source switch
        {
            InventoryItemUnlockFrom.Academy => ["UNLOCKS IN", "ACADEMY", ""],
            InventoryItemUnlockFrom.DailyLoginBonus => ["UNLOCKS IN", "DAILY REWARDS", ""],
            InventoryItemUnlockFrom.TrophyRoad => ["UNLOCKS IN", "TROPHY ROAD", ""],
            InventoryItemUnlockFrom.Leaderboard => ["UNLOCKS FROM", "LEADERBOARD", ""],
            InventoryItemUnlockFrom.Chest => ["", "FOUND IN KITS", ""],
            InventoryItemUnlockFrom.ActivenessMissions => ["UNLOCKS FROM", "MISSIONS", ""],
            InventoryItemUnlockFrom.Gems => ["UNLOCKS FROM", "GEMS", ""],
            InventoryItemUnlockFrom.SpinWheel => ["UNLOCKS FROM", "SPIN WHEEL", ""],
            _ => ["", "", ""],
        };
    }
}
