using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>
/// Clicks away whatever can be clicked away, at any moment; meanwhile the window is minimised and the line breaks. The
/// match must come to its end all the same.
/// </summary>
public sealed class HastyTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void No_film_that_is_skipped_takes_the_match_with_it(int seed)
    {
        player.ComeIntoLobby();
        player.Press("PLAY");
        player.Press("play tour");
        player.See("MATCH FOUND");
        player.Complaints.Clear();
        var (chance, way, isPlayed) = (new Chance(seed), new List<string>(), false);
        for (var end = player.Network.Now + 1500; !player.Sees("SCOREBOARD");)
        {
            Assert.True(player.Network.Now < end, $"He is stuck after {string.Join(" > ", way.TakeLast(12))}");
            player.Network.Advance(chance.Float(0.02f, 0.8f));
            if (!isPlayed && PhysicsSceneManager.Instance != null)
            {
                player.PlayMatch(Skill.Of("good"));
                isPlayed = true;
            }
            var moment = $"{GameFlowManager.Instance.GetCurrentGameFlowState}, {PhysicsSceneManager.Instance?.mCurrentGamePlayState}";
            if (Game.First<GoOnPad>() != null && chance.Percent(60)) Do("skip", () => player.Game.Press("go on"));
            if (chance.Percent(0.7f)) Do("minimise", () => player.Network.Minimise(player.Game, chance.Float(0.1f, 6)));
            if (chance.Percent(0.7f)) Do("cut", () => player.Network.Cut(player.Game, chance.Float(0.1f, 6)));

            void Do(string what, Action action)
            {
                way.Add($"{what} in {moment}");
                try { action(); }
                catch (InvalidOperationException) { }
            }
        }
        // That there was no line for a while may be said.
        var faults = player.Complaints.Distinct().Where(static text => !text.Contains("CHECK YOUR CONNECTION")).ToArray();
        Assert.True(faults.Length == 0, $"{string.Join('\n', faults)}\nafter {string.Join(" > ", way.TakeLast(12))}");
        player.ReturnToLobby();
    }
}
