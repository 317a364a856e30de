using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// Opens one menu after the other for somebody with many friends, and saves a picture of each in the folder SAVE.
/// ONLY=Promotion,UIProfile,"UIProfile/BEST FIVE" opens these, of all that <see cref="EveryWindow"/> names, and presses what stands behind
/// a stroke; RICH=0 is a new player, WINS=4 has won so many matches, SAY=WORDS shows a message over each.
/// </summary>
public sealed class EveryMenu : ManyFriends
{
    private static readonly string[] Menus =
    [
        "LobbyWindow", "ShopWindow", "UIFriendSystem", "UIInbox", "UIProfile", "TourWindow", "SquadWindow", "MissionWindow", "DailyRewardsWindow",
        "LeagueRankingControllerWindow",
        "CustomizationWindow", "CustomRoom", "TrophyRoadWindow", "AcademyV2Window", "EventModeSelectionWindow", "UISpinWheel", "SettingWindowV2",
        "UIDownloadWindow",
    ];

    public override void Build()
    {
        base.Build();
        var photographer = new SceneObject("Photographer");
        photographer.Add<Photographer>();
        photographer.Persist();
    }

    private sealed class Photographer : Component
    {
        private static string[] Wanted => Environment.GetEnvironmentVariable("ONLY")?.Split(',') ?? Menus;

        protected override void OnStarted()
        {
            if (Wanted.Select(static each => each.Split('/')[0]).Except([nameof(LobbyWindow), .. EveryWindow.All.Concat(EveryWindow.Passing).Select(static each => each.Name)]).ToArray() is { Length: > 0 } unknown)
            {
                Console.Error.WriteLine($"There is no {string.Join(", no ", unknown)}. There are {string.Join(", ", EveryWindow.All.Select(static each => each.Name))}.");
                Game.Current.Host.QuitRequested = true;
            }
            else Run(Go());
        }

        private static IEnumerable<Wait> Go()
        {
            yield return Wait.Until(static () => UIFrame.Instance?.GetCurrentWindow() is LobbyWindow && DataContainer.Instance.friendsData.friends.Count > 0);
            // Without trophies: they would be celebrated first.
            if (Environment.GetEnvironmentVariable("RICH") != "0") yield return Wait.For(Helper.CallEverybody());
            for (var wins = int.TryParse(Environment.GetEnvironmentVariable("WINS"), out var count) ? count : 0; wins > 0; wins--)
                yield return Wait.For(UnseenMatch.WinWithFigures());
            yield return Wait.For(UserSession.Instance.Refresh());
            EveryWindow.EnterEvent(Game.First<Helper>()!.Server.Result.Server);
            yield return Wait.For(EventAPIFetch.Instance.FetchCurrentAndLastTopScorerEvents());
            var folder = Environment.GetEnvironmentVariable("SAVE") ?? ".";
            Directory.CreateDirectory(folder);
            foreach (var menu in Wanted)
            {
                var way = menu.Split('/');
                foreach (var wait in EveryWindow.Show(way[0])) yield return wait;
                // The trophy road explains itself once, and waits for an answer.
                if (Game.Current.Sees("LET'S GO")) Game.Current.See("LET'S GO").Click();
                foreach (var button in way[1..])
                {
                    if (Game.Current.Sees(button)) Game.Current.See(button).Click();
                    else Console.Error.WriteLine($"{way[0]} shows no {button}.");
                    yield return Wait.Seconds(0.5f);
                }
                if (Environment.GetEnvironmentVariable("SAY") is { } words) GenericToastMsg.Instance.ShowToast(ToastIcon.None, words);
                yield return Wait.Seconds(1);
                var file = Path.Combine(folder, string.Join("-", way) + ".png");
                File.Delete(file);
                Game.Service<Film>().Keep(file);
                yield return Wait.Until(() => File.Exists(file));
            }
            Game.Current.Host.QuitRequested = true;
        }
    }
}
