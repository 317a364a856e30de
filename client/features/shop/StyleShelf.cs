using System.Numerics;
using Quorvale.Engine;
using static Quorvale.InventoryBtnType;

namespace Quorvale;

/// <summary>
/// What one can wear and show, other things each day: two outfits on legends who live, a bat, a ball, a taunt and an emoji. All of it is sold in the wardrobe,
/// and a press leads there, to be tried on first.
/// </summary>
public static class StyleShelf
{
    private const int Outfits = 2, Clothes = 0, Gear = 1, Taunts = 2, Emojis = 3;

    private static long Today => AppService.ServerTimeStamp / 86400;

    /// <summary>When other things come.</summary>
    public static long End => (Today + 1) * 86400;

    public static void Fill(Row shelf)
    {
        var legends = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.Where(static each => each is { enabled: true, locked: false })
            .Select(static legend => (Legend: legend, Outfit: OfToday(InventoryItem.Of(eFullBody, legend)))).Where(static each => each.Outfit != null).ToArray();
        for (var i = 0; i < Math.Min(Outfits, legends.Length); i++)
        {
            var (legend, outfit) = legends[(Today * Outfits + i) % legends.Length];
            _ = new ShopJerseyItem(shelf, legend, outfit!, () => TryOn(outfit!, Clothes, 0, legend));
        }
        Show(eGearBat, Gear, 0);
        Show(eGearBall, Gear, 1);
        Show(Today % 2 == 0 ? eBattingTaunt : eBowlingTaunt, Taunts, (int)(Today % 2));
        Show(eEmojis, Emojis, 0);

        void Show(InventoryBtnType kind, int page, int button)
        {
            if (OfToday(InventoryItem.Of(kind, null)) is { } item) _ = new BaseShopPackItem(shelf, item.Picture, item.Name.ToUpperInvariant(), PriceOf(item), () => TryOn(item, page, button), item.Term.Length > 0 ? item.Term.TrimEnd('.').ToUpperInvariant() : "FOR EVER") { Size = new(300, 0) };
        }
    }

    private static InventoryItem? OfToday(IEnumerable<InventoryItem> all) => all.Where(static item => item is { IsOwned: false, IsForSale: true } && (item.CostsGems || item.Price <= InReach)).ToArray() is { Length: > 0 } stock ? stock[Today % stock.Length] : null;

    /// <summary>What he can save up for in the tour that he has come to. The wardrobe has dearer things.</summary>
    private static int InReach => DataContainer.Instance.toursData is { ToursDataList: { Count: > 0 } tours } all ? 100 * (int)tours[Math.Clamp(all.GetHighestUnlockedTour(), 0, tours.Count - 1)].fee : int.MaxValue;

    private static string PriceOf(InventoryItem item) => $"{{{(item.CostsGems ? "gem" : "coin")}}} {Numbers.Grouped(item.Price)}";

    private static void TryOn(InventoryItem item, int page, int button, CharacterFixedData? legend = null) =>
        Doors.Open(UIController.UIWindowName.CustomizationWindow, new CustomizationPanelProperties(page, button, legend) { Item = item.Ids.First() });

    /// <summary>A legend in clothes that he may get. He moves only while somebody looks at this shelf.</summary>
    public sealed class ShopJerseyItem : Widget
    {
        private readonly BaseCharacterLoader stage;

        public ShopJerseyItem(SceneObject shelf, CharacterFixedData legend, InventoryItem outfit, Action clicked) : base(shelf, outfit.Name)
        {
            OwnSize = BaseShopPackItem.Standard with { X = 350 };
            _ = new BaseShopPackItem(this, "", outfit.Name.ToUpperInvariant(), PriceOf(outfit), clicked, $"FOR {legend.mCharacterName}") { Place = Place.Fill() };
            stage = new BaseCharacterLoader(this) { Place = Place.AlongTop(306, 18, 18, 18), TakesInput = false };
            stage.LoadCharacter(legend, outfit.Ids, () => stage.Look(CameraFocousType.eUpperBody));
        }

        public bool IsSeen { set => stage.SetActive(value); }
    }
}
