using Quorvale.Backend.Tables;

namespace Quorvale.Tests;

/// <summary>Tells a game that has no backend what the backend would tell it of levels and tours.</summary>
public static class BackendTables
{
    private static readonly StaticData Told = new();

    public static void Tell()
    {
        var data = DataContainer.Instance;
        data.attributes = Told.Legends.Attributes;
        data.rarityHolder.Update(Told.Legends.Rarities.Rarity);
        data.academyHolder.Update(Told.Academy);
        data.balancingValueHolder.Update(Told.Balancing);
        data.toursData.Update(Told.Tours.All);
    }
}
