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

    private static long Today => AppService.ServerDay;

    /// <summary>When other things come.</summary>
    public static long End => (Today + 1) * 86400;

    private static string WindowKey => $"StyleOfTheDay_{UserSession.Instance.UserId}";

    /// <summary>What hangs where today. Whom the player wins meanwhile, and what he can pay by then, changes nothing before tomorrow.</summary>
    private sealed record ShopWindowOfDay(long Day, Dictionary<string, string[]> Things);

    private sealed record Jersey(CharacterFixedData Legend, InventoryItem Outfit)
    {
        public string Name => Legend.id + " " + NameOf(Outfit);
    }

    public static void Fill(Row shelf)
    {
        var today = Read();
        foreach (var (legend, outfit) in OutfitsOf(today)) HangUp(shelf, legend, outfit);
        Show(eGearBat, Gear, 0);
        Show(eGearBall, Gear, 1);
        Show(Today % 2 == 0 ? eBattingTaunt : eBowlingTaunt, Taunts, (int)(Today % 2));
        Show(eEmojis, Emojis, 0);
        PlayerPrefsHelper.Keep(WindowKey, today);

        void Show(InventoryBtnType kind, int page, int button)
        {
            InventoryItem[] stock = [.. InventoryItem.Of(kind, null)];
            foreach (var item in Hang(today, kind.ToString(), stock, [.. stock.Where(IsOnSale).Where(IsInReach)], 1, NameOf,
                static (one, other) => one.Is(other)))
                _ = new ShopCommonItem(shelf, item, kind, () => TryOn(item, page, button));
        }
    }

    /// <summary>The first outfit of the day, on whoever it fits.</summary>
    public static void ShowBest(Row shelf)
    {
        var today = Read();
        if (OutfitsOf(today) is [var (legend, outfit), ..]) HangUp(shelf, legend, outfit);
        PlayerPrefsHelper.Keep(WindowKey, today);
    }

    private static ShopWindowOfDay Read() =>
        PlayerPrefsHelper.Read<ShopWindowOfDay>(WindowKey) is { } kept && kept.Day == Today ? kept : new ShopWindowOfDay(Today, []);

    private static void HangUp(Row shelf, CharacterFixedData legend, InventoryItem outfit) =>
        _ = new ShopJerseyItem(shelf, legend, outfit, () => TryOn(outfit, Clothes, 0, legend));

    private static List<Jersey> OutfitsOf(ShopWindowOfDay today)
    {
        Jersey[][] jerseys = [.. DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.Where(static each =>
            each is { enabled: true, locked: false })
            .Select(static legend => InventoryItem.Of(eFullBody, legend).Skip(1).Select(outfit => new Jersey(legend, outfit)).ToArray())];
        Jersey[] fresh = [.. jerseys.Select(static own => own.Where(static each => IsOnSale(each.Outfit) && IsInReach(each.Outfit)).ToArray())
            .Where(static own => own.Length > 0)
            .Select(static (own, who) => own[(Today + who) % own.Length])];
        return Hang(today, nameof(eFullBody), jerseys.SelectMany(static each => each), fresh, Outfits, static each => each.Name,
            static (one, other) => one.Legend == other.Legend || one.Outfit.Name == other.Outfit.Name);
    }

    /// <summary>What hung there before stays, also when he has bought it; free places are filled in the day's own order.</summary>
    /// <param name="areAlike">Then they never hang side by side.</param>
    private static List<T> Hang<T>(ShopWindowOfDay today, string place, IEnumerable<T> all, IReadOnlyList<T> fresh, int places,
        Func<T, string> name, Func<T, T, bool> areAlike) where T : class
    {
        var hung = (today.Things.GetValueOrDefault(place) ?? []).Select(known => all.FirstOrDefault(each => name(each) == known)).OfType<T>().ToList();
        for (var i = 0; i < fresh.Count && hung.Count < places; i++)
            if (fresh[(int)((Today * places + i) % fresh.Count)] is var next && !hung.Exists(each => areAlike(each, next))) hung.Add(next);
        today.Things[place] = [.. hung.Select(name)];
        return hung;
    }

    private static string NameOf(InventoryItem item) => item.Ids.First();

    private static bool IsOnSale(InventoryItem item) => item is { IsOwned: false, IsForSale: true };

    private static bool IsInReach(InventoryItem item) => item.CostsGems || item.Price <= InReach;

    /// <summary>What he can save up for in the tour that he has come to. The wardrobe has dearer things.</summary>
    private static int InReach => DataContainer.Instance.toursData is { ToursDataList: { Count: > 0 } tours } all
        ? 100 * (int)tours[Math.Clamp(all.GetHighestUnlockedTour(), 0, tours.Count - 1)].fee : int.MaxValue;

    private static string PriceOf(InventoryItem item) =>
        item.IsOwned ? "{check} YOURS" : $"{{{(item.CostsGems ? "gem" : "coin")}}} {Numbers.Grouped(item.Price)}";

    private static Role RoleOf(InventoryItem item) => item.IsOwned ? Role.Plain : Role.Gain;

    private static void TryOn(InventoryItem item, int page, int button, CharacterFixedData? legend = null) =>
        Doors.Open(UIController.UIWindowName.CustomizationWindow, new CustomizationPanelProperties(page, button, legend) { Item = item.Ids.First() });

    /// <summary>A legend in clothes that he may get.</summary>
    public sealed class ShopJerseyItem : LivingPoster
    {
        public ShopJerseyItem(SceneObject shelf, CharacterFixedData legend, InventoryItem outfit, Action clicked) : base(shelf, outfit.Name)
        {
            OwnSize = BaseShopPackItem.Standard;
            var poster = new BaseShopPackItem(this, "", outfit.Name.ToUpperInvariant(), PriceOf(outfit), clicked, $"FOR {legend.mCharacterName}",
                RoleOf(outfit), outfit.Rarity == Role.Common ? Role.Own : outfit.Rarity) { Place = Place.Fill() };
            var stage = StageIn(poster);
            stage.LoadCharacter(legend, outfit.On(legend), () => stage.GetCharacter!.Object.Get<Habits>()!.Greet());
        }
    }

    /// <summary>A bat or a ball that turns, a taunt that somebody shows, an emoji.</summary>
    public sealed class ShopCommonItem : LivingPoster
    {
        public ShopCommonItem(SceneObject shelf, InventoryItem item, InventoryBtnType kind, Action clicked) : base(shelf, item.Name)
        {
            OwnSize = new(300, 560);
            var lasts = item.Term.Length == 0 ? "FOREVER"
                : item.IsOwned ? $"{ShopClock.Short(item.Left).ToUpperInvariant()} LEFT"
                : item.Term.TrimEnd('.').ToUpperInvariant();
            // An emoji would be heard again and again: it only rocks.
            var poster = new BaseShopPackItem(this, kind == eEmojis ? item.Picture : "", item.Name.ToUpperInvariant(), PriceOf(item), clicked, lasts,
                RoleOf(item), item.Rarity == Role.Common ? Role.Slate : item.Rarity) { Place = Place.Fill() };
            var look = DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(NameOf(item))!.AssetUrl;
            if (kind == eGearBat) StageIn(poster, isForThing: true).LoadGearBat(look);
            else if (kind == eGearBall) StageIn(poster, isForThing: true).LoadGearBall(look);
            else if (kind != eEmojis) StageIn(poster).ShowTauntQuietly(look);
        }
    }
}
