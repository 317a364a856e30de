/*
 * Presses random buttons in a game and then demands that the lobby can be reached again and that
 * no unexpected complaint was made. PressAnything draws from a seeded Chance, and ComesBack then
 * tries the words that lead home. The second test also loses requests on the way and compares the
 * player's goods with those in the backend at the end. Both write their presses into one list,
 * from which Way tells what led to a failure.
 */
using Api;
using Google.Protobuf;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Presses whatever can be pressed, twice, in any order, and leaves matches again. Nothing may break, and nobody may get stuck.</summary>
public sealed class ImpatientTests : IDisposable
{
    private readonly Newcomer player = new();
    private readonly List<string> pressed = [];

    public void Dispose() => player.Dispose();

    /// <summary>
    /// Only the last 25 presses are told, as the steps just before a failure say most about it.
    /// </summary>
    private string Way => string.Join(" > ", pressed.TakeLast(25));

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Whatever_he_presses_the_way_back_to_the_lobby_stays_open(int seed)
    {
        player.ComeIntoLobby();
        player.Complaints.Clear();
        PressAnything(new Chance(seed), 300);
        // The way home is walked before the complaints are counted, so those that arise on it
        // count as well.
        Assert.True(ComesBack(), $"He is stuck after {Way}");
        Assert.True(player.Complaints.Count == 0, $"{string.Join('\n', player.Complaints.Distinct())}\nafter {Way}");
    }

    /// <summary>Requests get lost, or their answers do: then the backend has done already what it was asked.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(9)]
    public void Whatever_gets_lost_meanwhile_game_and_backend_agree_on_what_he_owns(int seed)
    {
        player.ComeIntoLobby();
        var rich = GetRich();
        // GetRich cannot simply be awaited: its requests are answered only while the network is
        // advanced.
        Assert.True(player.Network.AdvanceUntil(() => rich.IsCompleted));
        player.Complaints.Clear();
        // Losses draw from their own Chance, so they do not use up the numbers by which buttons
        // are chosen.
        var luck = new Chance(seed + 1000);
        player.Network.Instead = call =>
        {
            // About 12 of 100 requests are lost. Half of these are carried out by the backend
            // first, so some 6 are done without an answer and some 6 never arrive. Which exception
            // the game gets is drawn separately and tells it nothing about that.
            if (!luck.Percent(12)) return null;
            // Answer wants path and query apart: "a/b?x=1" becomes "a/b" and "x=1", and an address
            // without a question mark gets an empty query.
            var (path, query) = call.Address.Split('?', 2) is [var before, var after] ? (before, after) : (call.Address, "");
            if (luck.Percent(50)) player.Network.Backend.Answer(call.Method, path, query, call.Authorization, call.Body ?? "", call.Number);
            throw luck.Percent(50) ? new HttpRequestException("Connection refused") : new TimeoutException();
        };
        PressAnything(new Chance(seed), 200);
        // From here on nothing is lost any more; otherwise the final comparison could fail for
        // want of an answer.
        player.Network.Instead = null;
        Assert.True(ComesBack(), $"He is stuck after {Way}");
        // What he has won may still want to be seen, one thing after the other.
        for (var i = 0; i < 20; i++)
        {
            player.Network.Advance(2);
            Tap();
        }

        var asked = NetworkService.ApiService.GetProfileDetailsAsync(forceUpdate: true);
        Assert.True(player.Network.AdvanceUntil(() => asked.IsCompleted));
        var (mine, theirs) = (UserSession.Instance.myUser, asked.Result!.User);
        // Four parts are compared one by one, so a failure points to the part that differs.
        // Protobuf messages are equal when their contents are.
        foreach (var part in new Func<User, IMessage>[] { static user => user.Currencies, static user => user.Inventory,
            static user => user.VirtualGoods, static user => user.PrivateData.Deck })
            Assert.Equal(part(theirs), part(mine));
        // Whoever asks for a thing twice is refused, and some say once more that nobody has heard them; everything else is a fault of the game.
        string[] unheard = [nameof(ApiResponseException), "THE SERVER ISN'T ANSWERING", "CAN'T REACH THE SERVER", "match history"];
        // A complaint passes if it contains at least one of these texts; any other fails the test.
        Assert.DoesNotContain(player.Complaints, each => !Array.Exists(unheard, each.Contains));
    }

    private void PressAnything(Chance chance, int times)
    {
        for (var i = 0; i < times; i++)
        {
            player.Network.Advance(chance.Float(0.05f, 1.5f));
            if (chance.Percent(3))
            {
                // The game is asleep while 30 seconds go by, and has to cope with the jump when it
                // wakes.
                player.Game.Pause(true);
                player.Network.SkipTime(TimeSpan.FromSeconds(30));
                player.Game.Pause(false);
            }
            if (chance.Percent(8)) Tap();
            // The buttons are gathered anew in each round, because the last press may have changed
            // the window. QUIT and DELETE are passed over.
            var buttons = Game.All<Pressable>().Where(static button => button.IsEnabled && button.Name is not ("QUIT" or "DELETE")).ToArray();
            if (buttons.Length == 0) continue;
            var chosen = chance.Pick(buttons);
            // The same button is pressed twice without time in between. If the first press has
            // made it unusable, the second throws and ends the round; only presses that worked are
            // noted.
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
    }

    /// <summary>Many things go on at a touch, wherever it is.</summary>
    private void Tap()
    {
        // A drag that ends where it began, after 0.05 seconds, is a click. It is left out while
        // the pointer is locked.
        if (!Game.Service<Canvases>().Pointers.IsLocked) player.Game.Drag(new(960, 900), new(960, 900), 0.05);
    }

    /// <summary>Does what any player would do who wants to go home.</summary>
    private bool ComesBack()
    {
        // He has 90 rounds of one second each. In each he presses at most one word, the first in
        // the list that is seen and accepts it; a refused one leaves the turn to the next. YES
        // stands before NO, so a question with both is agreed to.
        for (var i = 0; i < 90; i++)
        {
            player.Network.Advance(1);
            if (UIFrame.Instance?.GetCurrentWindow()?.ScreenId == nameof(LobbyWindow) && player.Game.Sees("PLAY")) return true;
            if (i % 5 == 4) Tap();
            foreach (var words in new[] { "SHOW ALL", "CLAIM", "CONTINUE", "LET'S GO", "YES", "EXIT TO LOBBY", "TO THE EVENT", "close", "COLLECT",
                "NO", "leave", "back", "CANCEL", "RETRY" })
            {
                if (!player.Game.Sees(words)) continue;
                try
                {
                    player.Game.Press(words);
                    pressed.Add(words);
                    break;
                }
                catch (InvalidOperationException) { }
            }
        }
        return false;
    }

    private static async Task GetRich()
    {
        var (me, legends) = (UserSession.Instance, DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList);
        // Levels run from 1 to 12 and start over, units stay below 20: the legend at index 7 gets
        // level 8 and 21 % 20 = 1 unit, the one at index 12 level 1 and 16 units.
        await NetworkService.ApiService.UpdateCheatAsync(legends.Select(static (each, i) => new InventoryCharacter { Id = each.id, Level = 1 + i % 12,
            Units = i * 3 % 20 }), me.Gems + 300, me.Coins + 5000, 2, me.Trophy + 300, 3);
        // The cheat changes the backend's record; the session has to read it again before anything
        // is pressed.
        await me.Refresh();
    }
}
