using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Coins or gems on the strip. The preferences hold what the player saw last; whatever happened meanwhile, the number runs on from there.
/// </summary>
/// <param name="key">The preference, and the name of the flight.</param>
public sealed class CurrencyCounter(HudPanel panel, CurrencyPlate plate, string key, Func<int> balance, Func<HudPanelProperties, int> isComing,
    Func<SceneObject, Widget>? coin = null)
{
    private readonly LossMark loss = new(panel.Root);
    private readonly CoinShatterUI burst = new Widget(panel.Root, $"flying {key.ToLowerInvariant()}") { Place = Place.Fill() }.Add<CoinShatterUI>(made =>
    {
        if (coin != null) made.miniCoinTemplate = coin;
    });

    /// <summary>What the showcase celebrates is counted when it has been seen.</summary>
    private static bool IsCelebrating => Showcase.IsGathering || UIFrame.Instance?.GetCurrentWindow() is GameRewardWindow
        || UIFrame.Instance?.GetPanel<ShopPurchaseSuccessPopup>(nameof(ShopPurchaseSuccessPopup)) is { IsCelebrating: true };

    public void Count()
    {
        if (panel.Asked is not { } asked || isComing(asked) > 0 || !panel.Object.IsActive || IsCelebrating) return;
        var now = balance();
        if (!Preferences.Has(key)) Preferences.Set(key, now);
        var seen = Preferences.GetInt(key);
        if (plate.Amount == now && seen == now) return;
        plate.Amount = seen;
        if (seen == now) return;
        Preferences.Set(key, now);
        if (now < seen) loss.Fall(plate.Counter, $"-{Numbers.Grouped(seen - now)}");
        // On the next frame everything stands in its place.
        else if (asked.flyPos.OrNull() is { } from) panel.After(0, () => burst.Play(from, plate.Counter, now - seen));
        plate.RunTo(now);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CurrencyAddOnTophud);
    }

    /// <summary>By the next frame a showcase stands, if there is one.</summary>
    public void CountSoon(Observable<int> _, int before, int now) => panel.After(0, Count);

    public void StopFlight() => burst.StopAnimation();
}
