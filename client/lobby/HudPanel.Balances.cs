using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

// Coins and gems. The preferences hold what the player saw last; whatever happened meanwhile, the numbers run on from there.
public sealed partial class HudPanel
{
    private const string Coins = "Coins", Gems = "Gems";

    /// <summary>Somebody else plays here now, or the same one elsewhere: what was seen last is nothing to count on from.</summary>
    public static void Greet(string player)
    {
        const string Seer = "SeenBy";
        if (Preferences.GetText(Seer) == player) return;
        foreach (var seen in (ReadOnlySpan<string>)[Coins, Gems, Trophies, Constants.PlayerPrefNames.LeagueRankChangeBy,
            Constants.PlayerPrefNames.DailyRewardAutoPop])
            Preferences.Delete(seen);
        Preferences.Set(Seer, player);
    }

    /// <summary>What the showcase celebrates is counted when it has been seen.</summary>
    private static bool IsCelebrating => Showcase.IsGathering || UIFrame.Instance?.GetCurrentWindow() is GameRewardWindow
        || UIFrame.Instance?.GetPanel<ShopPurchaseSuccessPopup>(nameof(ShopPurchaseSuccessPopup)) is { IsCelebrating: true };

    // By the next frame the showcase stands.
    private void SetCoins(Observable<int> _, int before, int now) => this.After(0, SetCoins);
    private void SetGems(Observable<int> _, int before, int now) => this.After(0, SetGems);

    /// <summary>What was being celebrated is counted now.</summary>
    public void Count()
    {
        SetCoins();
        SetGems();
    }

    private void SetCoins()
    {
        if (Properties is { mCoins: <= 0 } && Object.IsActive && !IsCelebrating) Run(coins, coinLoss, coinBurst, Coins, Me.Coins);
    }

    private void SetGems()
    {
        if (Properties is { mGems: <= 0 } && Object.IsActive && !IsCelebrating) Run(gems, gemLoss, gemBurst, Gems, Me.Gems);
    }

    private void Run(CurrencyPlate plate, Label loss, CoinShatterUI burst, string key, int now)
    {
        if (!Preferences.Has(key)) Preferences.Set(key, now);
        var seen = Preferences.GetInt(key);
        if (plate.Amount == now && seen == now) return;
        plate.Amount = seen;
        if (seen == now) return;
        Preferences.Set(key, now);
        if (now < seen) Drop(loss, plate.Counter, $"-{Numbers.Grouped(seen - now)}");
        // On the next frame everything stands in its place.
        else if (Properties!.flyPos.OrNull() is { } from) this.After(0, () => burst.Play(from, plate.Counter, now - seen));
        plate.RunTo(now);
        SoundManager.Instance.PlaySFXSound(UIInteractionSounds.CurrencyAddOnTophud);
    }

    /// <summary>What is gone falls off its counter.</summary>
    private void Drop(Label change, Widget from, string text)
    {
        change.CancelTweens();
        change.Text = text;
        change.SetActive(true);
        change.Opacity = 1;
        this.After(0, () =>
        {
            var start = change.Position with { X = from.Middle.X, Y = from.Middle.Y - 64 };
            change.Tween(1, t =>
            {
                change.Position = start with { Y = start.Y - 70 * t };
                change.Opacity = MathF.Min(1, (1 - t) * 3);
            }).With(Eases.SineOut).Then(() => change.SetActive(false));
        });
    }
}
