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
        var (coins, gems) = (UserSession.Instance.Coins, UserSession.Instance.Gems);
        player.Press("buy {coin} 500");
        player.Press("NO");
        player.Press("buy {coin} 500");
        player.Press("YES");
        player.Collect();
        Assert.Equal((coins + 500, gems - 20), (UserSession.Instance.Coins, UserSession.Instance.Gems));

        player.Press("CARDS");
        var legend = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.First(each => player.Sees($"buy {each.mCharacterName}"));
        player.Press($"buy {legend.mCharacterName}");
        player.Press("YES");
        player.Collect();
        Assert.Equal((10, gems - 30), (legend.units, UserSession.Instance.Gems));
        player.Press("KITS");
        player.Press("buy ACE KIT");
        player.See("NOT ENOUGH GEMS");
        player.Restart();
        player.See("PLAY");
        Assert.Equal((coins + 500, gems - 30), (UserSession.Instance.Coins, UserSession.Instance.Gems));
        Assert.Equal([], player.Complaints);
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
