using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A pack as it stands on a shelf.</summary>
/// <param name="ReadAt">When the market told of it, in seconds.</param>
public sealed record ShopPack(string SlotId, MarketItems Priced, MarketPacks Pack, PackItem Content, long ReadAt)
{
    public string PackID => Pack.PackId;
    public string PackName => Pack.DisplayName;
    public string PackageName => Priced.PackageIdAndroid;
    public int TotalItemCount => Content.Unit;

    /// <summary>In gems; 0 for what is given away.</summary>
    public int PackPrice => (int)Priced.PackCost;

    /// <summary>What it costs otherwise; 0 without a discount.</summary>
    public int DiscountPrice => (int)Priced.Discount == PackPrice ? 0 : (int)Priced.Discount;

    public bool IsFree => PackPrice == 0;

    /// <summary>How long one still has to wait for it. The market tells it from the moment when it was read.</summary>
    public TimeSpan Wait => TimeSpan.FromSeconds(Math.Max(0, Priced.RestrictForMin * 60L - (AppService.ServerTimeStamp - ReadAt)));

    /// <summary>It was given away: the next one comes with the next day. The backend says so, too, once the market is read again.</summary>
    public void IsGone() => Priced.RestrictForMin = 1440 - (int)(AppService.ServerTimeStamp / 60 % 1440)
        + (int)((AppService.ServerTimeStamp - ReadAt + 59) / 60);

    public RewardType Type => Content.ItemType == "chest" ? RewardType.chest
        : Content.Id.Contains("coin", StringComparison.OrdinalIgnoreCase) ? RewardType.coins
        : RewardType.gems;

    /// <summary>{coin} 500, or the name of a kit.</summary>
    public string Words => Type switch
    {
        RewardType.coins => $"{{coin}} {Numbers.Grouped(Content.Unit)}",
        RewardType.gems => $"{{gem}} {Numbers.Grouped(Content.Unit)}",
        _ => PackName,
    };

    public Chest? Kit => Type == RewardType.chest ? DataContainer.Instance.chestHolder.GetChest(Content.Id) : null;
}
