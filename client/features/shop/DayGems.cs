using Quorvale.Engine;

namespace Quorvale;

/// <summary>All gems that the day gives away. What was taken already has lost its colour, and a clock tells when there is more.</summary>
public sealed class DayGems : GiftPoster
{
    /// <param name="changed">There are new ones.</param>
    public DayGems(SceneObject shelf, IReadOnlyList<ShopPack> packs, Action taken, Action changed)
        : this(shelf, packs, packs.Where(IsHere).Sum(static pack => pack.TotalItemCount), taken)
    {
        if (Take.IsEnabled) return;
        ShopClock.On(this, AppService.ServerTimeStamp + (long)packs.Min(static pack => pack.Wait).TotalSeconds,
            ShopClock.Short, text => Take.Text = text, changed);
    }

    private DayGems(SceneObject shelf, IReadOnlyList<ShopPack> packs, int left, Action taken)
        : base(shelf, "TODAY'S GEMS", left > 0 ? $"{left} gems, and they cost nothing." : "All taken. More come tomorrow.", packs[^1].Pack.ImgUrl,
            Role.Sky, new("TAKE ALL", "take gems", taken), isHere: left > 0)
    {
        OwnSize = BaseShopPackItem.Standard with { X = 1340 };
        Take.IsEnabled = left > 0;
        foreach (var pack in packs)
            new RewardPicture(Inside, pack.Pack.ImgUrl, $"{pack.TotalItemCount}", Role.Mint) { Size = new(158, 200), Opacity = IsHere(pack) ? 1 : 0.4f };
    }

    private static bool IsHere(ShopPack pack) => pack.Wait == TimeSpan.Zero;
}
