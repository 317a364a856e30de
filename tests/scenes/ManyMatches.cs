/*
 * Plays whole matches one after another without anybody at the controls and prints the memory in
 * use after each stage. Guest does it in two halves: Spend is the routine that walks through
 * lobby, match, result and menus by pressing words on the screen, while OnUpdate notices each new
 * match and hands it to a ScriptedPlayer. They share played and hasBegun, by which Spend knows
 * whether its match has started. Guest persists, since it has to outlast the scenes it passes
 * through. After the last match the game quits.
 */
using System.Diagnostics;
using System.Globalization;
using Quorvale.Engine;
using Quorvale.Tests;
using static Quorvale.UIController;

namespace Quorvale.Scenes;

/// <summary>
/// An evening in a few minutes: a good player plays match after match, looks into all menus between them, and tells after each what memory the game takes.
/// MATCHES=10 of them; HURRY=30 updates for each picture, CALM=6 in the menus; MENUS=0 leaves the menus out, LENGTH=20 wins each match after so many seconds.
/// </summary>
public sealed class ManyMatches : RichLobby
{
    /// <summary>
    /// Names that belong to UIWindowName are opened as windows, the others shown as panels; Spend
    /// tells them apart by parsing.
    /// </summary>
    private static readonly string[] Menus =
    [
        "ShopWindow", "UIFriendSystem", "UIInbox", "UIProfile", "SquadWindow", "MissionWindow", "DailyRewardsWindow", "LeagueRankingControllerWindow",
        "CustomizationWindow", "CustomRoom", "TrophyRoadWindow", "AcademyV2Window", "EventModeSelectionWindow", "UISpinWheel", "UIDownloadWindow",
    ];

    /// <summary>
    /// A missing setting, or one that is no whole number, gives the usual value.
    /// </summary>
    private static int Setting(string name, int usual) => int.TryParse(Environment.GetEnvironmentVariable(name), out var number) ? number : usual;

    public override void Build()
    {
        base.Build();
        var guest = new SceneObject("Guest");
        guest.Persist();
        guest.Add<Guest>();
    }

    private sealed class Guest : Component
    {
        private PhysicsSceneManager? played;
        private bool hasBegun;

        protected override void OnStarted() => Run(Spend());

        protected override void OnUpdate()
        {
            // Each match is taken up once, as played remembers it; otherwise every update would
            // add another ScriptedPlayer.
            if (PhysicsSceneManager.Instance is not { } match || match == played) return;
            (played, hasBegun) = (match, true);
            Hurry(Setting("HURRY", 30));
            match.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill) = (match, Skill.Of("good")));
            // Without LENGTH the match runs to its natural end.
            if (Setting("LENGTH", 0) is var seconds and > 0) match.After(seconds, () => match.Fixture.OnMatchForfeit(aIsMyTeamWin: true));
        }

        private IEnumerable<Wait> Spend()
        {
            while (!IsInLobby)
            {
                Go("CONFIRM", "CRICKET FAN", "START PLAYING", "CONTINUE");
                yield return Wait.RealSeconds(0.3f);
            }
            yield return Wait.RealSeconds(2);
            Tell("lobby");
            yield return Wait.For(Helper.CallEverybody());
            for (var match = 1; match <= Setting("MATCHES", 10); match++)
            {
                // Cleared before the search, so that OnUpdate can report this match and not the
                // last one.
                hasBegun = false;
                // The backend looks for other players first, and by the clock.
                Hurry(1);
                var since = Stopwatch.StartNew();
                while (!HasResult)
                {
                    // The backend lives by the clock, however much the game hurries.
                    if (!hasBegun && since.Elapsed.TotalMinutes > 10)
                        throw new TimeoutException($"No match begins from {UIFrame.Instance?.GetCurrentWindow()?.ScreenId}: {string.Join(", ", Game.All<Pressable>().Where(static each => each.IsClickable))}");
                    // Once the match has begun these words are left alone unless the lobby is
                    // back, so that nothing is pressed in the midst of play.
                    if (!hasBegun || IsInLobby)
                        Go("new badge", "new tour", "GOT IT", "PROCEED", "play tour", "PLAY", "COLLECT", "SHOW ALL", "CONTINUE", "OK", "CLAIM");
                    Go("BAT", "BOWL");
                    yield return Wait.RealSeconds(0.5f);
                }
                Tell($"match {match}");
                // One press at most every half second. From the 22nd round on, about eleven
                // seconds in, the lobby window is opened by force, but only if the game already
                // counts itself in the lobby.
                for (var tries = 0; !IsInLobby; tries++)
                {
                    Go("EXIT TO LOBBY", "new tour", "YOUR NEW LEGEND", "CONTINUE", "COLLECT", "SHOW ALL", "OK", "CLAIM");
                    yield return Wait.RealSeconds(0.5f);
                    // News may hold him up, such as a tour that opens.
                    if (tries > 20 && GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eLobbyState)
                        UIFrame.Instance!.OpenWindow(UIWindowName.LobbyWindow);
                }
                // Forgets the finished match, so the next one is sure to count as new.
                played = null;
                Hurry(Setting("CALM", 6));
                yield return Wait.RealSeconds(2);
                Tell("lobby");
                if (Setting("MENUS", 1) == 0) continue;
                foreach (var menu in Menus)
                {
                    if (Enum.TryParse<UIWindowName>(menu, out var asked)) UIFrame.Instance!.OpenWindow(asked);
                    else UIFrame.Instance!.ShowPanel(menu);
                    yield return Wait.RealSeconds(1);
                    Go("LET'S GO");
                    yield return Wait.RealSeconds(0.5f);
                    // MENUS=2 reports after every single menu, 1 only after all of them.
                    if (Setting("MENUS", 1) == 2) Tell(menu);
                    // A failed parse leaves asked at its default, which here marks a panel. Panels
                    // must be hidden again, or they would pile up over the next menus.
                    if (asked == default) UIFrame.Instance!.HidePanel(menu);
                }
                UIFrame.Instance!.OpenWindow(UIWindowName.LobbyWindow);
                yield return Wait.RealSeconds(2);
                Tell("menus");
            }
            Game.Current.Host.QuitRequested = true;
        }

        /// <summary>
        /// Does anything only in a window; with another host the pace stays as it is.
        /// </summary>
        private static void Hurry(int updatesForEachPicture)
        {
            if (Game.Current.Host is WindowHost window) window.UpdatesForEachPicture = updatesForEachPicture;
        }

        /// <summary>
        /// Both are asked for, because the lobby state can hold while another window, such as news,
        /// is in front.
        /// </summary>
        private static bool IsInLobby => GameFlowManager.HasInstance && GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eLobbyState
            && UIFrame.Instance?.GetCurrentWindow() is LobbyWindow;

        private static bool HasResult => GameFlowManager.Instance.GetCurrentGameFlowState is GameFlowState.eMatchResultState
            && Game.Current.Reaches("SCOREBOARD");

        /// <summary>Presses the first of these that can be pressed.</summary>
        private static void Go(params ReadOnlySpan<string> words)
        {
            Doorstep.Agree();
            // The order of the words is their priority: the first one within reach and not
            // disabled is clicked, and the rest wait for the next call.
            foreach (var word in words)
            {
                // A new badge lies over all, and goes with a touch anywhere.
                if (!Game.Current.Reaches(word) || Game.Current.See(word) is Pressable { IsEnabled: false }) continue;
                Game.Current.See(word).Click();
                return;
            }
        }

        private static void Tell(string when)
        {
            // The first collection finds objects with finalizers, the wait lets these run, and the
            // second frees what they held, so the figures show what is really kept.
            GC.Collect();
            GC.WaitForPendingFinalizers();
            GC.Collect();
            // All figures are megabytes: bytes shifted by 20, the kilobytes of /proc/self/status
            // by 10, which ties this to Linux. RssAnon is part of VmRSS, so the difference is
            // files and code. What neither .NET nor the card explains is printed as others: own
            // 900, managed 200 and card 300 leave 400.
            var (all, own, managed) = (Resident("VmRSS"), Resident("RssAnon"), GC.GetGCMemoryInfo().TotalCommittedBytes >> 20);
            var uses = string.Join(", ", Enum.GetValues<CardUse>().Select(static use => $"{use} {CardMemory.Of(use) >> 20}"));
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds,5:0} s {when,-12} {all,5} MB, {all - own} of them files and code; .NET {managed} (in use {GC.GetTotalMemory(false) >> 20}), card {CardMemory.All >> 20} ({uses}), others {own - managed - (CardMemory.All >> 20)}; {Game.All<EnvironmentManager>(withInactive: true).Count()} places"));
        }

        /// <summary>Megabytes of this process that lie in memory.</summary>
        private static long Resident(string kind) =>
            long.Parse(File.ReadLines("/proc/self/status").First(line => line.StartsWith(kind, StringComparison.Ordinal))
                .Split(' ', StringSplitOptions.RemoveEmptyEntries)[^2], CultureInfo.InvariantCulture) >> 10;
    }
}
