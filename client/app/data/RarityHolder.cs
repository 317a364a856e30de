using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What each legend needs for its next level, and what it gains.</summary>
public sealed class RarityHolder
{
    public Dictionary<string, Rarity> RarityDictionary { get; } = [];

    public void UpdateScriptableCharacterFromApi(IEnumerable<Rarity> rarities)
    {
        RarityDictionary.Clear();
        foreach (var rarity in rarities) RarityDictionary.TryAdd(rarity.CharId, rarity);
    }

    public Rarity? GetRarityDetails(string characterId)
    {
        if (RarityDictionary.TryGetValue(characterId, out var rarity)) return rarity;
        Log.Warn($"char Rarity key not found {characterId}");
        return null;
    }

    /// <summary>Common 0, rare 1, epic 2, in letters of any size.</summary>
    public static int GetRarityIndex(string rarity) => rarity.ToLowerInvariant() switch { "rare" => 1, "epic" => 2, _ => 0 };
}
