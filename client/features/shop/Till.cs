using Api;
using ONDEX;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>From the wish to the thing: asks, pays, and shows what came of it. Shop and popups share it.</summary>
public static class Till
{
    private static IAPManager Store => IAPManager.Instance;

    /// <summary>A pack for gems, after a question.</summary>
    public static void Ask(ShopPack pack, Action? then = null) => ConfirmationPopupShop.Ask(pack.PackName, place =>
    {
        new PackPicture(place, pack);
        if (pack.Kit is { } kit) new KitContainPopup(place, kit);
    }, pack.PackPrice, () => Finish(() => PurchaseManager.PurchaseAsync(pack), pack.Pack.ImgUrl, null, then));

    /// <summary>The day's cards of a legend, after a question.</summary>
    public static void Ask(CharacterFixedData legend, DailyDealsData deal, string rarity, DealCard shelf,
        Action bought) => ConfirmationPopupShop.Ask(legend.mCharacterName.ToUpperInvariant(),
        place => new DealPicture(place, legend, deal), deal.Cost, () => Finish(() => PurchaseManager.PurchaseAsync(deal, rarity), "", shelf, bought));

    /// <summary>Gems that would cost money somewhere else: one pack, or all that wait.</summary>
    public static void TakeGems(IReadOnlyList<ShopPack> packs, Action? then = null) =>
        Store.MakePayment(packs[0].PackageName, payment => Finish(async () =>
        {
            var gains = await PurchaseManager.PurchaseAsync(packs, payment);
            if (gains != null)
                foreach (var pack in packs) pack.IsGone();
            ShopWindowDataFetch.Instance.RememberGift();
            return gains;
        }, packs[^1].Pack.ImgUrl, null, then), Failed);

    public static void Take(OfferData offer, Action? then = null) =>
        Store.MakePayment(offer.Package, payment => Finish(() => PurchaseManager.PurchaseAsync(offer, payment), offer.ImageUrl, null, then), Failed);

    /// <summary>Whoever has thought better of it, or may not, needs no excuse.</summary>
    private static void Failed(ErrorCode why)
    {
        Log.Info("Failed");
        if (why is not (ErrorCode.UserCancelled or ErrorCode.PaymentParentalControl)) Trouble.Tell("SOMETHING WENT WRONG. PLEASE TRY AGAIN");
    }

    private static bool IsSimple(IReadOnlyList<Gain> gains) =>
        gains.Count > 0 && gains.All(static gain => gain.Type is RewardType.coins or RewardType.gems or RewardType.character_xp or RewardType.character);

    /// <summary>Coins, gems and cards fly to where they are counted; what hides something is opened on the stage.</summary>
    /// <param name="then">Also when nothing came of it: the shelf may have been emptied from another device.</param>
    private static async void Finish(Func<Task<IReadOnlyList<Gain>?>> buy, string picture, DealCard? shelf, Action? then)
    {
        var gains = await buy();
        if (UIFrame.Instance == null) return;
        if (gains == null || Showcase.IsUntimely && IsSimple(gains))
        {
            then?.Invoke();
            return;
        }
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.RewardClaim);
        if (IsSimple(gains))
            UIFrame.Instance.ShowPanel(UIController.UIPanelName.ShopPurchaseSuccessPopup, new ShopPurchaseSuccessPopupProperties(gains, picture, shelf, then));
        else Showcase.Open(gains, null, then);
    }
}
