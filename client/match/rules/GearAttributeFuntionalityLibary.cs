using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What bats and balls add to play, as the backend tells it.</summary>
public static class GearAttributeFuntionalityLibary
{
    private const int Attribute = 1, Functionality = 2;

    /// <summary>The boosts of a bat or a ball, in the order in which it lists them. What this version does not know is left out.</summary>
    public static List<GearBoostInfo> Of(string itemId)
    {
        var data = DataContainer.Instance;
        var item = data.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(itemId);
        if (item == null || data.gearAttributeFuntionalityLibary == null) return [];
        return [.. item.LinkedPropertiesId.Select(id => GetGearAttributeFunctionalityInfo(data.gearAttributeFuntionalityLibary.GearAttributes, id))
            .OfType<GearAttribute>().Select(Read).OfType<GearBoostInfo>()];
    }

    private static GearAttribute? GetGearAttributeFunctionalityInfo(IEnumerable<GearAttribute> all, string id) =>
        all.Where(each => each.Id == id && each.PropertiesType is Attribute or Functionality).MinBy(static each => each.PropertiesType);

    /// <summary>What it does, in a few words with its own figures.</summary>
    public static string Words(GearAttribute boost) => boost.Advantage.Replace("{x}", $"{boost.XVal:0.##}").Replace("{y}", $"{boost.YVal:0.##}");

    private static GearBoostInfo? Read(GearAttribute told)
    {
        if (told.PropertiesType == Attribute && Named<AttributeBoostType>(told.BoostType) is { } attribute) return Of(attribute, null);
        if (told.PropertiesType == Functionality && Named<FuntionalityBoostType>(told.BoostType) is { } function) return Of(null, function);
        Log.Warn($"The backend speaks of a boost that this version does not know: {told.BoostType}");
        return null;

        GearBoostInfo Of(AttributeBoostType? attribute, FuntionalityBoostType? function) =>
            new(attribute, function, told.XVal, told.YVal) { Name = told.Name, Does = Words(told) };
    }

    /// <summary>By name alone: a number would pass for any boost.</summary>
    private static T? Named<T>(string name) where T : struct, Enum => Enum.IsDefined(typeof(T), name) ? Enum.Parse<T>(name) : null;
}
