/*
 * Walks a simulated newcomer through the screens and popups at three window sizes and gathers what
 * ScreenWatch finds wrong with their layout; a second test checks when the trophy road shows its
 * introduction. Both follow one rhythm: act, let the simulated network's clock run on, then call
 * Enter on the game before touching its widgets or static instances again. Layout findings from
 * screens, tabs and popups flow through WatchTabs and Watch into one list, which is judged only at
 * the end, so a single failure names them together.
 */
using Quorvale.Engine;
using Quorvale.Tests.Network;
using static Quorvale.UIController;

namespace Quorvale.Tests;

/// <summary>The screens between the matches keep their order in every window.</summary>
public sealed class MenuScreenTests
{
    /// <summary>
    /// They are visited in this order within one session. An entry is no promise that the screen is
    /// looked at, since the test passes over one whose door is not open.
    /// </summary>
    private static readonly UIWindowName[] Screens =
    [
        UIWindowName.LobbyWindow, UIWindowName.TourWindow, UIWindowName.SquadWindow, UIWindowName.ShopWindow, UIWindowName.MissionWindow,
        UIWindowName.DailyRewardsWindow,
        UIWindowName.UIFriendSystem, UIWindowName.LeagueRankingControllerWindow, UIWindowName.UIInbox, UIWindowName.UIProfile, UIWindowName.CustomizationWindow,
        UIWindowName.CustomRoom, UIWindowName.TrophyRoadWindow, UIWindowName.AcademyV2Window, UIWindowName.EventModeSelectionWindow,
        UIWindowName.PlayerInfoWindow, UIWindowName.PlayerCompareWindow,
    ];

    /// <summary>
    /// Cards that one can pull in from the side, marks on a road, keys on a letter, a flag on a key, the player's own row, which
    /// stays in sight, and the air over a line or beside a curved one.
    /// </summary>
    private static readonly string[] Meant = ["TourWindow: TOUR", "TourWindow: play tour and shield", "TrophyRoadWindow: TROPHY ROAD and", "MissionWindow: card and",
        "LeagueRankingControllerWindow: row and row", "LeagueRankingControllerWindow, tab 2: row and row",
        "UIInbox: letter and", "ProfilePicEdit: curved text"];

    /// <summary>Some screens are about a legend, or about two.</summary>
    private static IWindowProperties? WithSomebody(UIWindowName screen)
    {
        // The fixed data must hold at least two legends. Null means that the screen opens without
        // properties.
        var legends = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList;
        return screen switch
        {
            UIWindowName.PlayerInfoWindow => new CardSignal(legends[0]),
            UIWindowName.PlayerCompareWindow => new PlayerCompareProperties(legends[0], legends[1]),
            _ => null,
        };
    }

    [Fact]
    public void The_trophy_road_explains_itself_once_in_each_version()
    {
        var network = new SimulatedNetwork();
        using var player = new Newcomer(network);
        player.ComeIntoLobby();
        Assert.True(IsExplained());
        Assert.False(IsExplained());
        // A cache check with another version must bring the introduction back, although this
        // player has already put it away.
        GameConfig.CleanCacheCheck("99.1");
        Assert.True(IsExplained());

        // Passes through the lobby first, so that the road is opened anew. Pressing the button
        // puts the introduction away, so the answer of one call shapes the next: true, then false,
        // then true again after the new version.
        bool IsExplained()
        {
            player.Game.Enter();
            Doors.Open(UIWindowName.LobbyWindow);
            network.Advance(1);
            player.Game.Enter();
            Doors.Open(UIWindowName.TrophyRoadWindow);
            network.Advance(2);
            player.Game.Enter();
            if (!player.Game.Sees("LET'S GO")) return false;
            player.Game.Press("LET'S GO");
            network.Advance(1);
            player.Game.Enter();
            return true;
        }
    }

    [Theory]
    [InlineData(1024, 768)]
    [InlineData(1280, 720)]
    [InlineData(2560, 1080)]
    public void Nothing_lies_over_something_else_or_beyond_the_edge(int width, int height)
    {
        var network = new SimulatedNetwork { Window = (width, height) };
        using var player = new Newcomer(network);
        player.ComeIntoLobby();
        var found = new List<string>();
        foreach (var screen in Screens)
        {
            player.Game.Enter();
            if (!Doors.IsOpen(screen)) continue;
            Doors.Open(screen, WithSomebody(screen));
            network.Advance(3);
            player.Game.Enter();
            WatchTabs(screen.ToString(), (Widget)UIFrame.Instance!.Object);
        }
        // A popup is looked at by itself: it lies over everything else.
        foreach (var (name, open) in EveryWindow.All)
        {
            player.Game.Enter();
            UIFrame.Instance!.HideAll(false);
            UIFrame.Instance.OpenWindow(UIWindowName.LobbyWindow);
            network.Advance(0.3);
            player.Game.Enter();
            open();
            network.Advance(1.2);
            player.Game.Enter();
            // The last active popup is taken as the one just opened. An entry that leaves no
            // active popup is passed over.
            if (Game.All<PopupFrame>().LastOrDefault(static each => each.IsActive) is { } popup) WatchTabs(name, popup);
        }
        // Compares beginnings only. "LeagueRankingControllerWindow: row and row" does not cover
        // the second tab, whose findings begin with "LeagueRankingControllerWindow, tab 2:", hence
        // its own entry in the list.
        found.RemoveAll(static each => Array.Exists(Meant, each.StartsWith));
        Assert.True(found.Count == 0, string.Join('\n', found));

        // Each tab has words of its own.
        void WatchTabs(string screen, Widget all)
        {
            Watch(screen, all);
            // The array is a snapshot: choosing a tab may build or destroy strips while the loop
            // runs, which is also why the inner loop asks whether its strip still lives.
            foreach (var strip in Game.All<TabStrip>().Where(static each => each.IsActive).ToArray())
                for (var tab = 1; tab < strip.Row.Children.Count && !strip.IsDestroyed; tab++)
                {
                    // Index 0 is left out because the widget has already been watched as it
                    // opened. Index 1 is reported as "tab 2".
                    strip.Chosen = tab;
                    network.Advance(0.7);
                    player.Game.Enter();
                    Watch($"{screen}, tab {tab + 1}", all);
                }
        }

        void Watch(string screen, Widget all)
        {
            var watch = new ScreenWatch();
            for (var i = 0; i < 3; i++)
            {
                watch.Look(all);
                network.Advance(0.1);
                player.Game.Enter();
            }
            // Of three looks, 0.1 seconds apart, a finding must be counted more than once to be
            // kept, so something that only passes by during a movement does not fail the test.
            found.AddRange(watch.Found.Where(static each => each.Value > 1).Select(each => $"{screen}: {each.Key}"));
        }
    }
}
