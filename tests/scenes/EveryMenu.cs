using Quorvale.Engine;
using static Quorvale.UIController;

namespace Quorvale.Scenes;

/// <summary>Opens one menu after the other for somebody with many friends, and saves a picture of each in the folder SAVE. ONLY=ShopWindow,UIProfile opens these; RICH=0 is a new player.</summary>
public sealed class EveryMenu : ManyFriends
{
    private static readonly string[] Menus =
    [
        "LobbyWindow", "TourWindow", "SquadWindow", "ShopWindow", "MissionWindow", "DailyRewardsWindow", "UIFriendSystem", "LeagueRankingControllerWindow", "UIInbox", "UIProfile",
        "CustomizationWindow", "CustomRoom", "TrophyRoadWindow", "AcademyV2Window", "EventModeSelectionWindow", "UISpinWheel", "SettingWindowV2",
    ];

    private static readonly string[] Answers = ["TAP TO CONTINUE", "CLAIM", "COLLECT", "LET'S GO", "CONTINUE"];

    public override void Build()
    {
        base.Build();
        var photographer = new SceneObject("Photographer");
        photographer.Add<Photographer>();
        photographer.Persist();
    }

    private sealed class Photographer : Component
    {
        protected override void OnStarted() => Run(Go());

        private static IEnumerable<Wait> Go()
        {
            yield return Wait.Until(static () => UIFrame.Instance?.GetCurrentWindow() is LobbyWindow && DataContainer.Instance.friendsData.friends.Count > 3);
            var rich = int.TryParse(Environment.GetEnvironmentVariable("RICH"), out var times) ? times : 9;
            for (var i = 0; i < rich; i++) yield return Wait.For(Helper.Enrich());
            // What he has reached is celebrated first.
            for (var end = Time.RealNow + 8; Time.RealNow < end;)
            {
                if (Answers.FirstOrDefault(Game.Current.Reaches) is { } answer)
                {
                    (Game.Current.See(answer) as Pressable)?.Click();
                    end = Time.RealNow + 8;
                }
                yield return Wait.RealSeconds(0.4f);
            }
            var folder = Environment.GetEnvironmentVariable("SAVE") ?? ".";
            Directory.CreateDirectory(folder);
            foreach (var menu in Environment.GetEnvironmentVariable("ONLY")?.Split(',') ?? Menus)
            {
                var frame = UIFrame.Instance!;
                if (menu != nameof(LobbyWindow))
                {
                    if (Enum.TryParse<UIWindowName>(menu, out var window) && menu != nameof(SettingWindowV2)) frame.OpenWindow(window);
                    else frame.ShowPanel(menu);
                }
                yield return Wait.RealSeconds(3);
                Game.Service<Film>().Keep(Path.Combine(folder, menu + ".png"));
                yield return Wait.RealSeconds(0.3f);
            }
            Game.Current.Host.QuitRequested = true;
        }
    }
}
