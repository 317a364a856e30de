/*
 * Checks how a received gift and its remaining time are shown, with one game without a window and
 * no second player. The first test fills the shared friendsData by hand and builds a single
 * FriendDetail on a canvas of its own; the second calls the two time formatters directly.
 */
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
        // The received gift points to this entry by its id "gift". Without the entry there is
        // nothing to take: no button, and an empty caption.
        if (areGiven) friends.giftConfigData.Add(new GiftData { Id = "gift", GiftItems = { new GiftItem { Type = "coins", Unit = 50 } } });
        friends.receivedGifts.Add(new GetGifts { User = friend, GId = "gift", ExpiryAt = expiry });
        new FriendDetail(new Canvas("friends"), FriendView.ReceiveGift).Init(friend);
        game.Advance(0.1);
        Assert.Equal(areGiven, game.Sees("take gift"));
        Assert.Equal(news, Game.All<Widget>().Single(static each => each.Name == "face").Caption);
    }

    /// <summary>Whatever part of the running second has gone by.</summary>
    [Theory]
    [InlineData(2 * 86400 + 5 * 3600, "2 DAYS", "5H 2D")]
    [InlineData(3 * 3600, "3 HOURS", "3H 0M")]
    [InlineData(1, "1 SEC", "1S")]
    [InlineData(-5, "0 SEC", "0S")]
    public void What_is_left_of_a_gifts_time_is_told_in_full(int seconds, string expires, string next)
    {
        // Moves the clock off the full second; the texts must still count whole seconds, so 1
        // stays "1 SEC".
        game.Advance(0.4);
        var moment = AppService.ServerTimeStamp + seconds;
        // Time that has run out is held at zero: -5 gives "0 SEC" and "0S".
        Assert.Equal((expires, next), (FriendDetail.GetExpiryDay(moment), FriendDetail.GetNextGiftTimer(moment)));
    }
}
