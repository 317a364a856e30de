/*
 * Translates the academy's milestones into what the screens show: a kind of reward, a short gain,
 * a pin, an explanation and a percentage. It holds no state and reads the shared data anew on each
 * call. A percentage takes two steps: ValueOf finds the milestone of a level, whose fielding
 * attribute holds row numbers, and Value looks such a row up in the attribute table. A missing
 * milestone or table gives null, which callers have to handle.
 */
using Api;

namespace Quorvale;

/// <summary>What a level of the academy teaches. The backend sends these names.</summary>
public enum AcademyV2RewardType
{
    None, Animation, Outdoor_Fielding_Slot, Indoor_Fielding_Slot, Misfield_Attribute, Infield_Direct_Hit_Attribute, Boundary_Direct_Hit_Attribute,
    Catch_Attribute, ThrowAccuracy_Attribute, ThrowPower_Attribute, Fielder,
}

/// <summary>What the fielders have learnt at a level of the academy, in numbers that players read.</summary>
public static class AcademyPerks
{
    /// <summary>
    /// Run times that earn 100 and 75 in AgilityOf. They are compared exactly, so any other time,
    /// even a shorter one, earns 50.
    /// </summary>
    private const float Fastest = 1.2f, Fast = 1.4f;

    private static DataContainer Data => DataContainer.Instance;

    /// <summary>
    /// The last reward with a known name decides, and None stands when there is none or the level
    /// is below 2. IsDefined is needed because TryParse also accepts numbers, so a name such as
    /// "99" would otherwise pass as a kind.
    /// </summary>
    public static AcademyV2RewardType KindOf(AcademyMilestone milestone) => milestone.Level < 2 ? AcademyV2RewardType.None
        : milestone.AcademyRewards.Select(static reward => Enum.TryParse<AcademyV2RewardType>(reward.Name, out var kind) && Enum.IsDefined(kind)
            ? kind : AcademyV2RewardType.None)
            .LastOrDefault(static kind => kind != AcademyV2RewardType.None);

    /// <summary>What a level adds, as short as it can be said: +4%, +1 MOVE.</summary>
    public static string GainOf(AcademyMilestone milestone) => milestone.AcademyRewards.LastOrDefault()?.DisplayName.TrimStart('+')
        .Split(' ') is [{ Length: > 0 } gain, ..] words
        ? words.Length == 1 || gain.EndsWith('%') ? $"+{gain}" : $"+{gain} {words[^1]}" : "";

    /// <summary>The share of tries that go well, in percent; nothing for what has no share.</summary>
    public static int? ValueOf(AcademyV2RewardType kind, int level)
    {
        // Levels count from 1 and the list from 0. Level 0 asks for index -1, which yields null
        // here instead of throwing, as does a level beyond the list.
        if (Data.academyHolder.MilestoneList.ElementAtOrDefault(level - 1)?.FieldingAttribute is not { } learnt) return null;
        // Misfields are turned round so that more is better for every skill: 8 misfields in a
        // hundred read as 92. ThrowPower_Attribute takes its figure from the run speed, which is
        // why its pin and its explanation speak of running.
        return kind switch
        {
            AcademyV2RewardType.Misfield_Attribute => Value(learnt.Misfield, static row => 100 - row.MisField),
            AcademyV2RewardType.Infield_Direct_Hit_Attribute => Value(learnt.DirectHitInfield, static row => row.DirectHit),
            AcademyV2RewardType.Boundary_Direct_Hit_Attribute => Value(learnt.DirectHitBoundary, static row => row.DirectHitBoundary),
            AcademyV2RewardType.Catch_Attribute => Value(learnt.CatchChance, static row => row.CatchChance),
            AcademyV2RewardType.ThrowAccuracy_Attribute => Value(learnt.Throw, static row => row.Accuracy),
            AcademyV2RewardType.ThrowPower_Attribute => Value(learnt.RunSpeed, static row => AgilityOf(row.RunSpeed)),
            _ => null,
        };
    }

    /// <summary>What the share of a skill means on the field.</summary>
    public static string Explain(AcademyV2RewardType kind) => kind switch
    {
        AcademyV2RewardType.Misfield_Attribute => "How often the ball is stopped cleanly, with no extra run.",
        AcademyV2RewardType.Catch_Attribute => "How many catches are held.",
        AcademyV2RewardType.ThrowAccuracy_Attribute => "How accurate the throws to the stumps are.",
        AcademyV2RewardType.Infield_Direct_Hit_Attribute => "How often a close throw hits the stumps directly.",
        AcademyV2RewardType.Boundary_Direct_Hit_Attribute => "How often a throw from the rope hits the stumps directly.",
        _ => "How quickly they reach the ball.",
    };

    /// <summary>
    /// Kinds without a sign of their own, None and Fielder among them, get the academy's.
    /// </summary>
    public static string PinOf(AcademyV2RewardType kind) => kind switch
    {
        AcademyV2RewardType.Animation => "muscle", AcademyV2RewardType.Outdoor_Fielding_Slot => "map", AcademyV2RewardType.Indoor_Fielding_Slot => "roof",
        AcademyV2RewardType.Misfield_Attribute => "hand", AcademyV2RewardType.Infield_Direct_Hit_Attribute => "target",
        AcademyV2RewardType.Boundary_Direct_Hit_Attribute => "rocket",
        AcademyV2RewardType.Catch_Attribute => "gloves", AcademyV2RewardType.ThrowAccuracy_Attribute => "throw",
        AcademyV2RewardType.ThrowPower_Attribute => "run", _ => "academy",
    };

    /// <summary>
    /// Rows count from 1 and are held within the table: row 3 reads index 2, row 0 the first and a
    /// row past the end the last. An absent or empty table gives null.
    /// </summary>
    private static int? Value(int row, Func<FieldingCharAttribute, float> of) =>
        Data.attributeLevelValueHolder?.FieldingAttribute is { Count: > 0 } rows ? (int)MathF.Round(of(rows[Math.Clamp(row, 1, rows.Count) - 1])) : null;

    /// <summary>Seconds for the same way: the fewer, the better.</summary>
    private static float AgilityOf(float seconds) => seconds == Fastest ? 100 : seconds == Fast ? 75 : 50;
}
