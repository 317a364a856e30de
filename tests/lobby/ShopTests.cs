using Api;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class ShopTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    [Fact]
    public void Gems_buy_coins_and_cards_after_a_question()
    {
        player.ComeIntoLobby();
        player.Press("SHOP");
        player.Press("COINS");
        var pack = ShopWindowDataFetch.Instance.PacksOf(ShopWindowDataFetch.CoinSlot).First();
        var (coins, gems) = (UserSession.Instance.Coins, UserSession.Instance.Gems);
        player.Press("buy {coin} 100");
        player.Press("close");
        player.Press("buy {coin} 100");
        player.Press("pay");
        player.See("+100  ");
        gems -= pack.PackPrice;
        Assert.Equal((coins + 100, gems), (UserSession.Instance.Coins, UserSession.Instance.Gems));

        player.Network.Advance(2);
        player.Press("CARDS");
        var legend = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.First(each => player.Sees($"buy {each.mCharacterName}"));
        player.Press($"buy {legend.mCharacterName}");
        player.Press("pay");
        player.See("+10 CARDS");
        Assert.Equal((10, gems -= 10), (legend.units, UserSession.Instance.Gems));
        player.See("4 PURCHASE LEFT");
        player.Restart();
        player.See("PLAY");
        Assert.Equal((coins + 100, gems), (UserSession.Instance.Coins, UserSession.Instance.Gems));
        Assert.Equal([], player.Complaints);
    }

    [Fact]
    public void Who_has_too_few_gems_is_given_the_days_packs_once()
    {
        player.ComeIntoLobby();
        player.Press("SHOP");
        player.Press("KITS");
        player.Press("buy MASTER KIT");
        player.Press("pay");
        player.See("NOT ENOUGH GEMS");
        player.Press("buy {gem} 3");
        player.See("+3  ");
        Assert.Equal(53, UserSession.Instance.Gems);

        player.Network.Advance(2);
        player.Press("GEMS");
        Assert.False(player.Game.Reaches("buy {gem} 3"));
        Assert.Equal(53, UserSession.Instance.Gems);
        player.Press("OFFERS");
        player.Press("take STARTER PACK");
        player.See("+100     +20  ");
        player.Network.Advance(5);
        Assert.Equal(73, UserSession.Instance.Gems);
        Assert.False(player.Sees("take STARTER PACK"));
    }

    [Theory]
    [InlineData(120, "550 1200")]
    [InlineData(5000, "100 550 1200")]
    [InlineData(0, "100 550 1200")]
    public void The_first_pack_proposed_covers_what_is_missing(int missing, string proposed)
    {
        var packs = new[] { 1200, 100, 550 }.Select(static unit => new ShopPack("", new MarketItems(), new MarketPacks(), new PackItem { Unit = unit }));
        Assert.Equal(proposed, string.Join(' ', OutOfGemsPopup.Propose(packs, missing).Select(static pack => pack.TotalItemCount)));
    }

    [Fact]
    public void A_letter_gives_its_gift_once()
    {
        player.ComeIntoLobby();
        player.Network.Advance(2);
        var gems = UserSession.Instance.Gems;
        player.Press("mail");
        player.Press("claim letter");
        player.Collect();
        Assert.Equal(gems + 20, UserSession.Instance.Gems);
        Assert.False(player.Sees("claim letter"));
        player.Restart();
        player.See("PLAY");
        player.Network.Advance(2);
        player.Press("mail");
        player.See("HOW TO CLIMB");
        Assert.False(player.Sees("claim letter"));
        Assert.Equal(gems + 20, UserSession.Instance.Gems);
    }
}
