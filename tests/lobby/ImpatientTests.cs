using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Presses whatever can be pressed, twice, in any order, and leaves matches again. Nothing may break, and nobody may get stuck.</summary>
public sealed class ImpatientTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Whatever_he_presses_the_way_back_to_the_lobby_stays_open(int seed)
    {
        player.ComeIntoLobby();
        player.Complaints.Clear();
        var chance = new Chance(seed);
        var pressed = new List<string>();
        for (var i = 0; i < 300; i++)
        {
            player.Network.Advance(chance.Float(0.05f, 1.5f));
            if (chance.Percent(3))
            {
                player.Game.Pause(true);
                player.Network.SkipTime(TimeSpan.FromSeconds(30));
                player.Game.Pause(false);
            }
            var buttons = Game.All<Pressable>().Where(static button => button.IsEnabled && button.Name is not ("QUIT" or "DELETE")).ToArray();
            if (buttons.Length == 0) continue;
            var chosen = chance.Pick(buttons);
            for (var taps = 0; taps < 2 && chosen != null; taps++)
            {
                try
                {
                    player.Game.Press(chosen);
                    pressed.Add(chosen.Name);
                }
                catch (InvalidOperationException) { break; }
            }
        }
        var way = string.Join(" > ", pressed.TakeLast(25));
        Assert.True(ComesBack(), $"He is stuck after {way}");
        Assert.True(player.Complaints.Count == 0, $"{string.Join('\n', player.Complaints.Distinct())}\nafter {way}");
    }

    /// <summary>Does what any player would do who wants to go home.</summary>
    private bool ComesBack()
    {
        for (var i = 0; i < 60; i++)
        {
            player.Network.Advance(1);
            if (UIFrame.Instance?.GetCurrentWindow()?.ScreenId == nameof(LobbyWindow) && player.Game.Sees("PLAY")) return true;
            foreach (var words in new[] { "CLAIM", "CONTINUE", "YES", "EXIT TO LOBBY", "close", "COLLECT", "NO", "leave", "back", "CANCEL" })
            {
                if (!player.Game.Sees(words)) continue;
                try
                {
                    player.Game.Press(words);
                    break;
                }
                catch (InvalidOperationException) { }
            }
        }
        return false;
    }
}
