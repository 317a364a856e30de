using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>From the first start over a whole match back into the lobby, by pressing the buttons that a player sees.</summary>
public sealed class RoadTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    private static (int Coins, int Trophies) Balance => (UserSession.Instance.Coins, UserSession.Instance.Trophy);

    [Fact]
    public void A_new_player_plays_his_first_match_and_finds_his_prize_in_the_lobby()
    {
        player.ComeIntoLobby();
        var before = Balance;
        var tour = DataContainer.Instance.toursData.ToursDataList[0];

        player.Press("PLAY");
        player.Press("play tour");
        player.See("MATCH FOUND");
        player.PlayMatch(Skill.Of("good"));
        player.See("EXIT TO LOBBY", 1500);

        var result = Game.Current.Find<MatchFlow>()!.Result!;
        var won = result.Won;
        var expected = won ? (before.Coins + tour.fee, before.Trophies + tour.winTrophy) : (before.Coins - tour.fee, Math.Max(0, before.Trophies - tour.loseTrophy));
        Assert.Equal(expected, Balance);
        Assert.True(player.Game.Sees(won ? "YOU WIN!" : "YOU LOSE!"), $"{result}");
        player.ReturnToLobby();
        player.See("PLAY");
        Assert.True(player.Game.Sees(Numbers.Grouped(expected.Item1)), "The strip shows another balance.");
        Assert.Equal(won, UserSession.Instance.GetChest(0) != null);
        Assert.DoesNotContain(player.Complaints, static text => !text.Contains("sound card"));

        // His legends are remembered for it.
        var records = NetworkService.ApiService.GetCharacterStatsAsync(UserSession.Instance.UserId, null);
        Assert.True(player.Network.AdvanceUntil(() => records.IsCompleted));
        var legends = DataContainer.Instance.allCharactersDataHolderObj;
        Assert.Equal(new[] { result.StarBatsman, result.StarBowler }.Order(),
            records.Result!.CharStats.Where(static each => each is { StarsEarned: 1, MatchesPlayed: 1 }).Select(each => legends.GetCharacterEnumFromId(each.Id)).Order());

        var id = UserSession.Instance.UserId;
        player.Restart();
        player.See("PLAY");
        Assert.Equal((id, expected), (UserSession.Instance.UserId, Balance));
    }

    [Fact]
    public void Who_has_never_held_a_bat_plays_a_friendly_first_and_leaves_it_when_he_can()
    {
        player.ComeIntoLobby("NEW HERE");
        var before = Balance;
        player.Press("PLAY");
        player.Press("play tour");
        player.PlayMatch(Skill.Of("good"));
        player.Press("PLAY ON", 400);
        player.Press("skip match");
        player.Press("REAL MATCHES");
        player.See("play tour");
        Assert.Equal((before, 0), (Balance, UserSession.Instance.MatchPlayed));

        player.Press("play tour");
        player.See("MATCH FOUND");
        Assert.NotEqual(MatchType.eFirstTraineeMatchOutdoor, Game.Current.Find<MatchFlow>()!.Kind);
        Assert.DoesNotContain(player.Complaints, static text => !text.Contains("sound card"));
    }

    [Fact]
    public void Whoever_leaves_a_match_has_lost_it_and_may_play_the_next()
    {
        player.ComeIntoLobby();
        var before = Balance;
        player.Press("PLAY");
        player.Press("play tour");
        player.Press("leave");
        player.Press("YES");
        player.See("YOU LOSE!");
        Assert.Equal(before.Coins - DataContainer.Instance.toursData.ToursDataList[0].fee, Balance.Coins);
        player.Press("next match");
        player.See("MATCH FOUND");
        player.Press("leave");
        player.Press("YES");
        player.ReturnToLobby();

        // The first fee that was lost comes back, once.
        var lost = Balance.Coins;
        player.Press("CLAIM");
        Assert.True(player.Network.AdvanceUntil(() => Balance.Coins > lost));
        player.Network.Advance(2);
        Assert.Equal(lost + DataContainer.Instance.toursData.ToursDataList[0].fee, Balance.Coins);
        player.Press("PLAY");
        player.Press("GOT IT");
        player.Press("play tour");
        player.Press("leave");
        player.Press("YES");
        player.ReturnToLobby();
        player.See("PLAY");
        player.Network.Advance(2);
        Assert.False(player.Sees("CHIN UP!"));
    }

    [Fact]
    public void A_result_that_nobody_takes_is_told_again_and_counts_once()
    {
        player.ComeIntoLobby();
        var before = Balance;
        player.Press("PLAY");
        player.Press("play tour");
        player.See("leave");
        var heard = 0;
        player.Network.Instead = call => call.Address.Contains("bot_match_end") && heard++ >= 0 ? new HttpAnswer(500, "{\"error\":\"e\",\"code\":500}") : null;
        player.Press("leave");
        player.Press("YES");
        player.See("RETRY");
        Assert.True(heard >= 3);
        Assert.Equal(before, Balance);
        player.Network.Instead = null;
        player.Press("RETRY");
        Assert.True(player.Network.AdvanceUntil(() => Balance != before), "The result is lost.");
        Assert.Equal(before.Coins - DataContainer.Instance.toursData.ToursDataList[0].fee, Balance.Coins);
    }

    [Fact]
    public void Whoever_closes_the_game_in_the_middle_of_a_match_has_lost_it_when_he_returns()
    {
        player.ComeIntoLobby();
        var before = Balance;
        player.Press("PLAY");
        player.Press("play tour");
        player.See("leave");
        player.Restart();
        player.See("YOU LEFT YOUR LAST MATCH: IT IS LOST");
        Assert.Equal(before.Coins - DataContainer.Instance.toursData.ToursDataList[0].fee, Balance.Coins);
        player.Restart();
        player.See("PLAY");
        Assert.Equal((1, before.Coins - DataContainer.Instance.toursData.ToursDataList[0].fee), (UserSession.Instance.MatchPlayed, Balance.Coins));
    }
}
