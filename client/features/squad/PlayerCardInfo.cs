using Quorvale.Engine;

namespace Quorvale;

/// <summary>Fills a legend's card from what is known of him, and lets it count new cards.</summary>
public static class PlayerCardInfo
{
    public static void SetData(this LegendCard card, CharacterFixedData character, bool showNew = true) => card.Fill(character, character.units, showNew);

    /// <summary>The card as it was before new cards came; then it counts them up. Whoever is there has one at least: himself.</summary>
    public static void AnimateProgress(this LegendCard card, CharacterFixedData character, int count, float delay, float time = 0.6f)
    {
        var before = Math.Max(character.units - count, Math.Min(character.units, 1));
        card.Fill(character, before, showNew: false);
        card.Tween(time, share => card.Cards = (int)MathF.Round(float.Lerp(before, character.units, share))).After(delay).Then(() => card.Punch(1.08f));
    }

    public static Role RoleOf(CharacterRarity rarity) => rarity switch
    {
        CharacterRarity.epic => Role.Epic,
        CharacterRarity.rare => Role.Rare,
        _ => Role.Common,
    };

    /// <summary>A legend as he plays in an event: everybody has him, at the event's level, and he collects nothing.</summary>
    /// <param name="price">In gems, for somebody who is for sale.</param>
    public static void SetEventData(this LegendCard card, CharacterFixedData character, int level, int price = 0)
    {
        card.Fill(character, 0, showNew: false);
        (card.Level, card.Rank, card.Skill, card.Locked, card.Needed) = (level, RankOf(character, level), character.SkillAt(level), "", 0);
        card.Kind = price > 0 ? $"{{gem}} {price}" : character.class_.ToUpperInvariant();
    }

    private static void Fill(this LegendCard card, CharacterFixedData character, int units, bool showNew)
    {
        card.Title = character.mCharacterName.ToUpperInvariant();
        card.Portrait = $"face_{character.mCharacterId}";
        card.Rarity = RoleOf(character.characterRarity);
        card.Bats = character.isbatsman;
        card.Ability = character.mAbilityType.ToString();
        (card.Level, card.Rank, card.Skill) = (character.level, RankOf(character, character.level), character.SkillAt(character.level));
        (card.Cards, card.Needed) = (units, character.IsMaxed ? 0 : character.maxUnits);
        card.Locked = character.locked ? string.Join('\n', character.GetUnlockText().Where(static line => line.Length > 0)) : "";
        card.Flag = showNew && character is { isNew: true, locked: false } ? "NEW" : "";
    }

    private static int RankOf(CharacterFixedData character, int level) => DataContainer.Instance.balancingValueHolder.StepOf(character.isbatsman, level);
}
