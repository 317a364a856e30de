using Api;

namespace Quorvale;

/// <summary>What the levels of legends and of the training ground are worth, as the backend tells it. Nothing where it has not spoken.</summary>
public static class AttributeLevelValueHolder
{
    /// <summary>Skills run from 10 to 100.</summary>
    private const int LeastSkill = 10, MostSkill = 100;

    private static DataContainer Data => DataContainer.Instance;

    /// <summary>The skills of a legend whom his owner has raised to this level.</summary>
    public static Level? SkillsOf(CharacterFixedData legend, int level) =>
        Data.rarityHolder.RarityDictionary.TryGetValue(legend.id, out var rarity) ? Row(rarity.Level, level) : null;

    public static BattingCharAttribute? Batting(int skill) => Row(Data.attributeLevelValueHolder?.BattingAttribute, RowOf(skill));
    public static BowlingCharAttribute? Bowling(int skill) => Row(Data.attributeLevelValueHolder?.BowlingAttribute, RowOf(skill));

    /// <summary>How well a side fields whose owner has trained it so far.</summary>
    public static FieldingLevel? Fielding(int academyLevel)
    {
        if (Row(Data.academyHolder.MilestoneList, academyLevel)?.FieldingAttribute is not { } training
            || Data.attributeLevelValueHolder?.FieldingAttribute is not { Count: > 0 } rows)
            return null;
        var thrown = Row(rows, training.Throw)!;
        return new FieldingLevel(Row(rows, training.Misfield)!.MisField, 100 - Row(rows, training.CatchChance)!.CatchChance,
            Row(rows, training.DirectHitInfield)!.DirectHit, Row(rows, training.DirectHitBoundary)!.DirectHitBoundary, 100 - thrown.Accuracy,
            new(thrown.PowerMin, thrown.PowerMax), Row(rows, training.RunSpeed)!.RunSpeed / 10,
            [.. Row(rows, training.AnimationId)!.AnimationId.Where(static id => id >= 0).SelectMany(Unlearnt)]);
    }

    /// <summary>Whoever cannot dive low for a catch cannot do it backwards either.</summary>
    private static AnimIdForBowlerAndFielder[] Unlearnt(int id) => (AnimIdForBowlerAndFielder)id is var move && id == 537
        ? [move, AnimIdForBowlerAndFielder.Fielding_Forward_Catch_LowDive_Attempt_Back] : [move];

    /// <summary>The points of the ground on which a side of this training may not place anybody yet.</summary>
    public static IReadOnlyCollection<int> LockedFieldPoints(int academyLevel, bool isOutdoor)
    {
        if (Row(Data.academyHolder.MilestoneList, academyLevel)?.FieldingAttribute is not { } training
            || Data.attributeLevelValueHolder?.FieldingAttribute is not { Count: > 0 } rows)
            return [];
        return isOutdoor ? Row(rows, training.OutdoorCustomFieldSlots)!.OutdoorFieldSlots : Row(rows, training.IndoorCustomFieldSlots)!.IndoorFieldSlots;
    }

    private static int RowOf(int skill) => Math.Clamp(skill, LeastSkill, MostSkill) - LeastSkill + 1;

    /// <summary>Rows count from 1; beyond either end the last one holds.</summary>
    private static T? Row<T>(IReadOnlyList<T>? rows, int number) where T : class =>
        rows is { Count: > 0 } ? rows[Math.Clamp(number, 1, rows.Count) - 1] : null;
}
