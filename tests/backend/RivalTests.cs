using Api;

namespace Quorvale.Tests.Backend;

/// <summary>Whoever wins meets better opponents, and whoever loses easier ones.</summary>
public sealed class RivalTests
{
    [Fact]
    public void Opponents_follow_how_a_player_does()
    {
        using var backend = new TestBackend();
        var (winner, loser) = (backend.NewPlayer(), backend.NewPlayer());
        for (var match = 0; match < 12; match++)
        {
            Play(winner, match, won: true);
            // Once he had won, too.
            Play(loser, match, won: match < 6);
        }
        var (harder, easier) = (Meet(winner), Meet(loser));
        Assert.True(harder.Difficulty > easier.Difficulty + 0.3f, $"{harder} {easier}");
        Assert.True(harder.Target > easier.Target + 8, $"{harder} {easier}");
        Assert.True(harder.Wins > easier.Wins + 30, $"{harder} {easier}");
    }

    [Fact]
    public void One_meets_other_captains_for_a_while()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        var met = new List<int>();
        for (var match = 0; match < 12; match++)
        {
            var captain = player.Ask(Routes.GetRandomBot, new GetRandomBotRequest { TourId = "tour_1" }).BotData.TeamBotData.CharacterDataList[0].CharacterId;
            Assert.DoesNotContain(captain, met.TakeLast(5));
            met.Add(captain);
            Play(player, match, won: true);
        }
    }

    /// <summary>Of twenty opponents in the first tour.</summary>
    private static (float Difficulty, float Target, float Wins) Meet(TestPlayer player)
    {
        var rivals = Enumerable.Range(0, 20).Select(_ => player.Ask(Routes.GetRandomBot, new GetRandomBotRequest { TourId = "tour_1" })).ToArray();
        return (rivals.Average(static each => (float)each.Difficulty), rivals.Average(static each => (float)each.Target), rivals.Average(static each => (float)each.BotWinProbability));
    }

    private static void Play(TestPlayer player, int match, bool won) => player.Play(new BotMatchEndRequest
    {
        IsUserWin = won, UserRuns = won ? 20 : 10, OpponentRuns = won ? 10 : 20, TourId = "tour_1", ProcessId = $"match {match}", Stadium = "Outdoor_Mumbai",
    });
}
