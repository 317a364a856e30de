using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>assets/data/outfits.json: the colours of an outfit, and what belongs to it.</summary>
/// <param name="Pattern">What its second colour makes on the shirt: 1 hoops, 2 pinstripes, 3 a sash, 4 flames, 5 diamonds, 6 patches, 7 dots.</param>
/// <param name="With">Parts of the figure that belong to it: sleeves and a hood go with the shirt, sunglasses and a chain can be worn by themselves.</param>
/// <param name="Legs">The part of the figure that is worn there: "Trousers" or "Shorts".</param>
/// <param name="Feet">"Shoes" or "Boots".</param>
/// <param name="Cap">The colour of a cap that is worn by itself; else it has that of the shirt.</param>
public sealed record OutfitEntry(string Key, string Name, string Rarity, string Shirt, string Trim, string Trousers, string Shoes, int Pattern = 0,
    string[]? With = null, string Legs = "Trousers", string Feet = "Shoes", string? Cap = null)
{
    /// <summary>Those of its parts that come along with what is worn there.</summary>
    public string[] PartsAt(ModelMeshType place) => [.. (With ?? []).Where(part => part switch { "Shades" or "Chain" => ModelMeshType.eAccessories,
        "Cap" => ModelMeshType.eHair, _ => ModelMeshType.eUpperbody } == place)];

    /// <summary>Name and number: white, or a dark shade of the second colour where white would be lost.</summary>
    public SKColor Print
    {
        get
        {
            var shirt = SKColor.Parse(Shirt);
            var isLight = shirt.Red * 0.30f + shirt.Green * 0.59f + shirt.Blue * 0.11f > 185;
            return isLight ? Pen.Mix(SKColor.Parse(Trim), SKColors.Black, 0.5f) : SKColors.White;
        }
    }
}

/// <summary>Dresses figures in what their owner has chosen.</summary>
public static class Wardrobe
{
    private static readonly ModelMeshType[] Places = [ModelMeshType.eUpperbody, ModelMeshType.eLowerbody, ModelMeshType.eFeet,
        ModelMeshType.eAccessories, ModelMeshType.eHair];

    /// <summary>The clothes that the legend wears; what he has not changed keeps the colours of his side.</summary>
    public static void Wear(this ModelView figure, CharacterFixedData legend)
    {
        foreach (var slot in legend.characterCoustumeIdHolder.GetCurrentCostumesBasedOnPreset())
            if (slot.CoustumeIdList is [{ } item, ..]) figure.Wear(slot.MeshType, item);
    }

    /// <summary>The clothes of somebody else's legend. The usual ones have the colours of the home side: a guest keeps his own.</summary>
    public static void WearAsGuest(this ModelView figure, IEnumerable<CharacterCoustumeIdHolderBasedOnType> clothes)
    {
        foreach (var slot in clothes)
            if (slot.CoustumeIdList is [{ } item, ..] && OutfitOf(item) is { Key: not "default" }) figure.Wear(slot.MeshType, item);
    }

    /// <summary>One piece of an outfit, by its item.</summary>
    public static void Wear(this ModelView figure, ModelMeshType part, string item)
    {
        if (OutfitOf(item) is { } outfit) figure.Wear(part, outfit);
    }

    /// <summary>All of an outfit.</summary>
    public static void Wear(this ModelView figure, OutfitEntry outfit)
    {
        foreach (var place in Places) figure.Wear(place, outfit);
    }

    private static void Wear(this ModelView figure, ModelMeshType part, OutfitEntry outfit)
    {
        if (part == ModelMeshType.eHair)
        {
            // At play everybody covers his head as he must.
            var hasCap = outfit.PartsAt(part).Length > 0;
            figure.Exchange("Hair", hasCap ? "CapHair" : "Hair");
            figure.Exchange(CharacterLook.Bareheaded, hasCap ? "Cap" : CharacterLook.Bareheaded);
            if (outfit.Cap != null) figure.Colour("Cap", SKColor.Parse(outfit.Cap));
            return;
        }
        figure.ShowBesides(part.ToString(), outfit.PartsAt(part));
        if (part == ModelMeshType.eUpperbody)
        {
            figure.WeaveIn(outfit.Pattern, SKColor.Parse(outfit.Trim));
            figure.Colour("Number", outfit.Print);
            figure.Print?.Free();
        }
        else if (part == ModelMeshType.eLowerbody) figure.Exchange("Trousers", outfit.Legs);
        else if (part == ModelMeshType.eFeet) figure.Exchange("Shoes", outfit.Feet);
        foreach (var (material, colour) in part switch
        {
            ModelMeshType.eUpperbody => new[] { ("Shirt", outfit.Shirt), ("Trim", outfit.Trim), ("Cap", outfit.Shirt), ("Helmet", outfit.Shirt),
                ("PadTrim", outfit.Trim), ("GloveTrim", outfit.Trim), ("MittPalms", outfit.Trim), ("Sleeve", outfit.Trim) },
            ModelMeshType.eLowerbody => [("Trousers", outfit.Trousers)],
            ModelMeshType.eFeet => [("Shoes", outfit.Shoes)],
            _ => [],
        }) figure.Colour(material, SKColor.Parse(colour));
    }

    /// <summary>An item's picture is named after its legend, its outfit and its part: Revav_sunrise_feet.</summary>
    private static OutfitEntry? OutfitOf(string item) =>
        DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(item)?.AssetUrl.Split('_') is [_, var key, _]
            ? Array.Find(Tables.Get<OutfitEntry[]>("outfits"), each => each.Key == key) : null;
}
