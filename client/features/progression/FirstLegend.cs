using Api;

namespace Quorvale;

/// <summary>The first legend of the trophy road, whom one wins with the first trophies.</summary>
public static class FirstLegend
{
    private static UserSession Me => UserSession.Instance;
    private static TrophiesMilestonesData? Station => DataContainer.Instance.trophyHolder.MilestoneList.FirstOrDefault();

    /// <summary>Empty where nobody waits there.</summary>
    public static string Id => Station?.BaseRewards?.Inventory.FirstOrDefault()?.Id ?? "";
    public static CharacterFixedData? Who => DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(Id);

    public static bool IsWon => Me.MaxTrophy >= AppConfig.DezAdUnlockTrophy;
    public static bool HasJoined => Me.Legends.UserCharacterInventory.ContainsKey(Id);

    /// <summary>His station was reached, and nobody has claimed it.</summary>
    public static bool IsReady => IsWon && Station is { } first && !Me.Claims.TrophyClaimedLevel.Contains((int)first.Trophy);

    /// <summary>He was won with the first trophies, and has not been called yet: whoever goes from match to match finds him later, too.</summary>
    public static bool Waits => IsReady && Id != "" && !HasJoined;

    public static async Task<IReadOnlyList<Gain>?> Claim()
    {
        if (Station == null || await Me.Claims.ClaimProgressRewards(ProgressTrack.TrophyRoad, AppConfig.DezAdUnlockTrophy) is not { } gains) return null;
        foreach (var gain in gains)
            if (DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(gain.Id) is { } legend) legend.isFirst = false;
        return gains;
    }
}
