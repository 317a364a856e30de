using Api;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>What a friend's gift looks like in the list, whatever the backend tells of it.</summary>
public sealed class GiftTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(true, 0, "50 {coin}")]
    [InlineData(true, long.MaxValue, "50 {coin}")]
    [InlineData(false, 0, "")]
    public void A_gift_is_taken_only_where_gifts_are_given_and_shows_no_time_that_no_calendar_has(bool areGiven, long expiry, string news)
    {
        var (friends, friend) = (DataContainer.Instance.friendsData, new User { Id = "friend", Username = "Late Cutters", CloudData = new() });
        if (areGiven) friends.giftConfigData.Add(new GiftData { Id = "gift", GiftItems = { new GiftItem { Type = "coins", Unit = 50 } } });
        friends.receivedGifts.Add(new GetGifts { User = friend, GId = "gift", ExpiryAt = expiry });
        new FriendDetail(new Canvas("friends"), FriendView.ReceiveGift).Init(friend);
        game.Advance(0.1);
        Assert.Equal(areGiven, game.Sees("take gift"));
        Assert.Equal(news, Game.All<Widget>().Single(static each => each.Name == "face").Caption);
    }
}
