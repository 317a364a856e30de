using Quorvale.Backend.Tables;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Tells a game that has no backend what the backend would tell it of levels and tours.</summary>
public static class BackendTables
{
    private static readonly StaticData Told = new();

    /// <summary>Names and stories too, as a player reads them.</summary>
    public static void TellOfLegends()
    {
        Preferences.Set("CharacterAutoClaim", 1);
        DataContainer.Instance.allCharactersDataHolderObj.Update(Told.Legends.Characters.Characters);
    }

    /// <summary>Bats and balls, and what each kind of bowler has of his own.</summary>
    public static void TellOfGear()
    {
        DataContainer.Instance.globalInventoryHolder.Update(Told.Catalogue.Groups);
        DataContainer.Instance.bowlingMeterDataHolder = Told.Opponents.Variations;
    }

    public static void Tell()
    {
        var data = DataContainer.Instance;
        data.attributeLevelValueHolder = Told.Legends.Attributes;
        data.rarityHolder.Update(Told.Legends.Rarities.Rarity);
        data.academyHolder.Update(Told.Academy);
        data.balancingValueHolder.Update(Told.Balancing);
        data.toursData.Update(Told.Tours.All);
    }
}
