using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What bats and balls add to play, as the backend tells it.</summary>
public static class GearBoosts
{
    private const int Attribute = 1, Functionality = 2;

    /// <summary>The boosts of a bat or a ball, in the order in which it lists them. What this version does not know is left out.</summary>
    public static List<GearBoostInfo> Of(string itemId)
    {
        var data = DataContainer.Instance;
        var item = data.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(itemId);
        if (item == null || data.gearAttributeFuntionalityLibary == null) return [];
        return [.. item.LinkedPropertiesId.Select(id => Find(data.gearAttributeFuntionalityLibary.GearAttributes, id)).OfType<GearAttribute>().Select(Read).OfType<GearBoostInfo>()];
    }

    private static GearAttribute? Find(IEnumerable<GearAttribute> all, string id) =>
        all.Where(each => each.Id == id && each.PropertiesType is Attribute or Functionality).MinBy(static each => each.PropertiesType);

    private static GearBoostInfo? Read(GearAttribute told)
    {
        if (told.PropertiesType == Attribute && Named<AttributeBoostType>(told.BoostType) is { } attribute) return new GearBoostInfo(attribute, null, told.XVal, told.YVal);
        if (told.PropertiesType == Functionality && Named<FuntionalityBoostType>(told.BoostType) is { } function) return new GearBoostInfo(null, function, told.XVal, told.YVal);
        Log.Warn($"The backend speaks of a boost that this version does not know: {told.BoostType}");
        return null;
    }

    /// <summary>By name alone: a number would pass for any boost.</summary>
    private static T? Named<T>(string name) where T : struct, Enum => Enum.IsDefined(typeof(T), name) ? Enum.Parse<T>(name) : null;
}
