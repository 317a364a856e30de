/*
 * Plays a newcomer through the lobby while the clock of his network is moved forwards and back,
 * and checks the waits that are shown afterwards. Each test comes into the lobby, shifts time with
 * SkipTime, and then restarts or advances the game before it looks again. Bounds are ranges,
 * because game time also passes while buttons are pressed.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Gifts that come by the clock, whatever somebody does to the clock.</summary>
public sealed class ClockTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    /// <summary>
    /// Zero is the plain case. -0.3 days is 7.2 hours, further back than the kit's four hours but
    /// less than the gift's day; the other two go back more than a year.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(-400)]
    [InlineData(-0.3)]
    [InlineData(-9500)]
    public void The_free_kit_and_the_next_gift_come_in_time_also_after_the_clock_was_set_back(double days)
    {
        player.ComeIntoLobby();
        player.Press("free kit");
        player.Collect();
        player.Press("DAILY");
        player.Press("claim day");
        player.Collect();
        player.Press("back");
        player.See("PLAY");
        Assert.InRange(FreeKit.GetRemainingTimeToOpenChest, TimeSpan.FromHours(3.9), TimeSpan.FromHours(4));

        player.Network.SkipTime(TimeSpan.FromDays(days));
        player.Restart();
        player.See("PLAY");
        // A wait reckoned from a stored end would grow with the step back: at -0.3 days it would
        // read about 11 hours. The upper bound catches that.
        Assert.InRange(FreeKit.GetRemainingTimeToOpenChest, TimeSpan.FromHours(3.8), TimeSpan.FromHours(4));
        Assert.InRange(TimeUtils.GetDailyRewardTimeRemaining(), TimeSpan.FromHours(23.8), TimeSpan.FromDays(1));
        player.Network.SkipTime(TimeSpan.FromHours(4));
        player.Press("free kit");
        player.Collect();
        // Whoever stands before the gifts sees the next one open.
        player.Press("DAILY");
        player.See("DAY 2");
        Assert.False(player.Sees("claim day"));
        // With the 4 hours above this makes the full day, and the page stays open meanwhile.
        player.Network.SkipTime(TimeSpan.FromHours(20));
        player.Press("claim day");
        player.Collect();
        Assert.Equal(2, TimeUtils.GetCurrentDay());
    }

    /// <summary>The battery of an old machine is empty: it lives in the year 2000.</summary>
    [Fact]
    public void A_machine_that_has_forgotten_the_year_has_weeks_like_any_other()
    {
        player.Network.SkipTime(TimeSpan.FromDays(-9500));
        player.ComeIntoLobby();
        var standing = LeagueApiFetch.Instance!.GetCurrentLeagueInfo();
        Assert.True(player.Network.AdvanceUntil(() => standing.IsCompleted));
        Assert.All(standing.Result!.Records, static team => Assert.True(team.Score >= 0));
        Assert.True(HasWeek());
        player.Press("SHOP");
        player.See("STARTER PACK");
        player.See("FREE");

        // Somebody sets it right, and a little back again.
        player.Network.SkipTime(TimeSpan.FromDays(9500));
        player.Restart();
        player.See("PLAY");
        player.Network.SkipTime(TimeSpan.FromDays(-30));
        player.Restart();
        player.See("PLAY");
        Assert.True(HasWeek());

        // Polls until the time left lies above zero and within seven days, so an answer that comes
        // late still counts.
        bool HasWeek() => player.Network.AdvanceUntil(static () =>
        {
            var left = LeagueApiFetch.Instance!.GetTimeRemainingToNextLeague();
            return left > TimeSpan.Zero && left <= TimeSpan.FromDays(7);
        });
    }

    [Fact]
    public void Whoever_stays_past_midnight_counts_down_to_the_next_one()
    {
        player.ComeIntoLobby();
        // A whole day passes a midnight at whatever hour the test begins; a countdown to the old
        // one would have run out.
        player.Network.SkipTime(TimeSpan.FromDays(1));
        player.Network.Advance(3);
        Assert.InRange(TimeUtils.GetTimeRemaining(UserSession.Instance.LoginTill), TimeSpan.FromSeconds(1), TimeSpan.FromDays(1));
    }
}
