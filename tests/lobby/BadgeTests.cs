/*
 * Checks that badges and tours won by trophies are celebrated once, and that looking at them or
 * starting again neither repeats them nor changes the balance. Trophies come either from matches
 * won unseen or from a cheat call to the backend, after which the session has to be refreshed to
 * learn of them. The newcomer's network drives time, so a few seconds are let pass before a
 * celebration is taken to be gone.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class BadgeTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    [Fact]
    public void A_badge_is_celebrated_once_and_pays_once()
    {
        player.ComeIntoLobby();
        player.WinMatchUnseen();
        Assert.False(player.Sees("new badge"), "Eight trophies earn no badge.");
        player.WinMatchUnseen();
        player.See("TRAINEE II");
        // Read while the badge is still waiting to be pressed: the pay is already in it, and
        // neither the press nor the restart may add more.
        var coins = UserSession.Instance.Coins;
        player.Press("new badge");
        player.Network.Advance(4);
        Assert.False(player.Sees("new badge"));
        Assert.True(player.Sees(Numbers.Grouped(coins)), "The strip shows another balance.");
        player.Restart();
        player.See("PLAY");
        player.Network.Advance(4);
        Assert.False(player.Sees("new badge"));
        Assert.Equal(coins, UserSession.Instance.Coins);
    }

    [Fact]
    public void Who_jumps_over_badges_sees_them_all_at_once()
    {
        player.ComeIntoLobby();
        var me = UserSession.Instance;
        // Sets 300 trophies at the backend and passes gems, coins and academy level as they are.
        var jump = NetworkService.ApiService.UpdateCheatAsync([], me.Gems, me.Coins, me.AcademyLevel, 300, 0);
        Assert.True(player.Network.AdvanceUntil(() => jump.IsCompleted));
        _ = me.Refresh();
        player.See("new badge");
        var milestones = DataContainer.Instance.trophyHolder.trophyBadgesList.Where(static each => each.Trophy <= 300).ToArray();
        Assert.True(milestones.Length > 2);
        // The badges count as claimed before anybody has pressed the celebration.
        Assert.All(milestones, each => Assert.Contains((int)each.Trophy, me.Claims.TrophyClaimedLevel));
        // They stay for as long as he likes to look at them.
        player.Network.Advance(12);
        // One press puts away the whole celebration, however many badges it holds.
        player.Press("new badge");
        player.Network.Advance(4);
        Assert.False(player.Sees("new badge"));
    }

    [Fact]
    public void Two_new_tours_are_celebrated_together_and_the_lobby_keeps_out_of_their_way()
    {
        player.ComeIntoLobby();
        var me = UserSession.Instance;
        var jump = NetworkService.ApiService.UpdateCheatAsync([], me.Gems, me.Coins, me.AcademyLevel, 200, 0);
        Assert.True(player.Network.AdvanceUntil(() => jump.IsCompleted));
        _ = me.Refresh();
        player.See("new badge");
        player.Network.Advance(2);
        player.Press("new badge");
        // Other windows may come before the tours. For up to 20 rounds of a second each, whatever
        // offers SHOW ALL or COLLECT is pressed away.
        for (var i = 0; i < 20 && !player.Sees("new tour"); i++)
        {
            if (new[] { "SHOW ALL", "COLLECT" }.FirstOrDefault(player.Sees) is { } on) player.Press(on);
            player.Network.Advance(1);
        }
        player.See("NEW TOURS UNLOCKED");
        // The lobby must not open its kit panel while the tours are celebrated.
        Assert.False(UIFrame.Instance!.IsPanelOpen(nameof(KitPanel)));
        player.Network.Advance(12);
        player.Press("new tour");
        player.Network.Advance(2);
        player.Press("back");
        player.See("PLAY");
        player.Network.Advance(4);
        Assert.False(player.Sees("new tour"));
    }
}
