/*
 * Drives simulated players who click at random and gathers what goes wrong as text. Click starts
 * one Hand for each player in parallel; its Play walks in through the opening screens, takes
 * random turns with Act, and finally tries to get home. At intervals, and once at the end, Compare
 * sets the game's copy of the player beside the backend's. Faults come from logged stack traces,
 * exceptions, differences between the copies and a lobby that is never reached. The seed decides
 * which hands are rich or have a slow line, while the player's position in the run decides who has
 * a bad one.
 */
using System.Text.Json;
using Api;
using Quorvale.Engine;
using Quorvale.Tests;
using Quorvale.Tests.Network;

namespace Quorvale.Bench;

/// <summary>
/// Restless hands click whatever they find, in windows that change their shape, and on bad lines: does anything break, does anybody get stuck,
/// does the game know of its player what the backend knows?
/// </summary>
internal static class Clicks
{
    /// <summary>
    /// 500 turns with a look after every 20 make up to 25 comparisons, and GoHome adds one more.
    /// </summary>
    private const int Restless = 500, ToGoHome = 60, BetweenLooks = 20;

    private const double Quiet = 7;

    /// <summary>Nobody comes back from there.</summary>
    private static readonly string[] Never = ["LEAVE GAME", "DELETE", "LEAVE", "QUIT"];

    /// <summary>
    /// Play presses these in this order, so they must follow the order in which the screens ask.
    /// </summary>
    private static readonly string[] WayIn = ["CONTINUE", "START PLAYING", "CRICKET FAN", "CONFIRM"];

    public static bool Click(Options options)
    {
        var (count, seed, faults) = (options.Get("players", 20), options.Get("seed", 1), 0);
        Parallel.For(0, count, new ParallelOptions { MaxDegreeOfParallelism = options.Get("threads", 4) }, player =>
        {
            // Every second player has a bad line: with seed 1 these are the seeds 2, 4, 6 and so
            // on.
            foreach (var fault in new Hand(seed + player, hasBadLine: player % 2 == 1).Play())
            {
                // The hands run on several threads, so a plain increment could lose faults.
                Interlocked.Increment(ref faults);
                Console.WriteLine($"player {seed + player}: {fault}");
            }
        });
        Console.WriteLine($"{count} players clicked {count * Restless} times: {faults} faults");
        return faults == 0;
    }

    private sealed class Hand(int seed, bool hasBadLine)
    {
        private readonly SimulatedNetwork network = new(seed);
        private readonly Random chance = new(seed);
        private readonly Queue<string> did = new();
        private readonly List<string> faults = [];

        private static Canvases Canvases => Game.Service<Canvases>();
        /// <summary>
        /// The lobby window alone isn't enough: PLAY must be within reach, too.
        /// </summary>
        private static bool IsHome => UIFrame.Instance.OrNull()?.GetCurrentWindow() is LobbyWindow && Game.Current.Reaches("PLAY");

        public List<string> Play()
        {
            // Play disposes the network when it ends, so a Hand can play only once.
            using var _ = network;
            var game = network.NewGame(seed);
            game.Enter();
            Log.Listener = (level, text) =>
            {
                // A message counts only if it is above Info and holds the text of a stack trace;
                // plain warnings and errors pass.
                if (level != LogLevel.Info && text.Contains("   at ")) faults.Add($"{text}\n    after {string.Join(", ", did)}");
            };
            try
            {
                MainScene.LoadLoadingScene();
                foreach (var word in WayIn)
                {
                    network.AdvanceUntil(() => Game.Current.Reaches(word), 90);
                    network.Advance(0.7);
                    Doorstep.Agree();
                    game.Press(word);
                }
                network.AdvanceUntil(static () => IsHome, 90);
                // Of any four seeds in a row two are rich, such as 2 and 3.
                if (seed % 4 >= 2) GrowRich();
                // Every third seed has a slow line, where about one call in four is held up by up
                // to 3. This is apart from the bad line, so a hand can have both.
                if (seed % 3 == 2) network.Slowness = () => chance.Next(4) == 0 ? chance.NextDouble() * 3 : 0;
                for (var i = 1; i <= Restless; i++)
                {
                    Act(game);
                    if (i % BetweenLooks == 0) Compare();
                }
                (network.Instead, network.Slowness) = (null, null);
                GoHome(game);
            }
            catch (Exception error) when (error is not OutOfMemoryException) { faults.Add($"{error}\n    after {string.Join(", ", did)}"); }
            finally { Log.Listener = null; }
            return faults;
        }

        /// <summary>To whoever has been here for long more doors are open.</summary>
        private void GrowRich()
        {
            // The upper bound is left out: 20 to 1499.
            var trophies = chance.Next(20, 1500);
            network.Backend.Do(UserSession.Instance.UserId, call =>
            {
                var (money, cloud) = (call.Player.Currencies, call.Player.CloudData);
                (money.Coins, money.Gems, money.ChestKeys, cloud.Trophy, cloud.MaxTrophy, cloud.TotalSpinCount) = (90000, 3000, 9, trophies, trophies, 9);
                return true;
            });
            // The riches were written at the backend only. The game has to fetch them, and the
            // lobby is entered again once that is done.
            var read = UserSession.Instance.Refresh();
            network.AdvanceUntil(() => read.IsCompleted);
            GameFlowManager.Instance.SetCurrentGameFlowState(GameFlowState.eLobbyState);
        }

        private void Act(Game game)
        {
            game.Enter();
            var host = (HeadlessHost)game.Host;
            // A widget counts only if it is the one found at its own middle, so whatever lies
            // covered by another is left out, as are disabled buttons and the captions that end
            // the game.
            var things = Game.All<Widget>().Where(static each => each is { IsClickable: true } and not Pressable { IsEnabled: false }
                && !Never.Contains(each.Caption) && ReferenceEquals(Canvases.WidgetAt(each.Middle), each)).ToArray();
            // Of 100 draws 6 are Escape, 2 resize the window and 4 change a bad line. A hand with
            // a good line falls through to a click on those 4. With nothing to click, only time
            // passes.
            switch (chance.Next(100))
            {
                case < 6: Do("Escape", () => game.Press(Key.Escape)); break;
                case < 8: Do("another window", () => host.Resize(chance.Next(640, 2600), chance.Next(400, 1400))); break;
                case < 12 when hasBadLine:
                    var illness = chance.Next(5);
                    // Switches back and forth: if an illness is already at work, this turn heals
                    // the line, whichever number was drawn.
                    Do($"the line {illness}", () => network.Instead = network.Instead != null ? null : call => Ill(illness, call));
                    break;
                case var luck when things.Length > 0:
                    var thing = things[chance.Next(things.Length)];
                    Do(thing.Name, () =>
                    {
                        // Some click twice.
                        for (var times = luck < 30 ? 2 : 1; times > 0; times--)
                            foreach (var phase in new[] { TouchPhase.Began, TouchPhase.Ended })
                            {
                                // The middle is asked for at each touch, so a widget that moves
                                // between press and release is followed.
                                host.Point(Canvases.ToWindow(thing.Middle), phase);
                                network.Advance(0.03);
                            }
                    });
                    break;
            }
            network.Advance(chance.NextDouble() * 2.5);
        }

        private HttpAnswer? Ill(int illness, HttpCall call)
        {
            var at = call.Address.IndexOf("/v1", StringComparison.Ordinal);
            // Illness 0 cuts every call off; an address without "/v1" fails under any illness.
            if (illness == 0 || at < 0) throw new HttpRequestException("There is no line.");
            switch (illness)
            {
                case 1: return new HttpAnswer(500, "<html>Sorry</html>");
                case 2: return new HttpAnswer(200, "<html>Log in to the hotel's net</html>");
                // Two calls in three get no substitute here; the third falls to the next case and
                // gets a 503.
                case 3 when chance.Next(3) > 0: return null;
                case 3: return new HttpAnswer(503, "");
                default:
                    if (chance.Next(2) == 0) return null;
                    // The backend carries the call out before the answer is lost, so the game must
                    // cope with a deed that is done but looks failed. "/v1/a?b=1" is split into
                    // "/v1/a" and "b=1".
                    var path = call.Address[at..];
                    network.Backend.Answer(call.Method, path.Split('?')[0], path.Contains('?') ? path.Split('?', 2)[1] : "", call.Authorization, call.Body ?? "", call.Number);
                    throw new HttpRequestException("The answer is lost.");
            }
        }

        private void Do(string what, Action deed)
        {
            // Noted before the deed, so that a deed that throws stands last in the report. Only
            // the latest 12 are kept.
            did.Enqueue(what);
            if (did.Count > 12) did.Dequeue();
            deed();
        }

        /// <summary>As somebody does who knows only two keys, and wants to leave a match for good.</summary>
        private void GoHome(Game game)
        {
            for (var i = 0; i < ToGoHome && !IsHome; i++)
            {
                // The keys go Escape, Escape, Enter, and over again, for at most 60 rounds.
                game.Press(i % 3 == 2 ? Key.Enter : Key.Escape);
                network.Advance(3);
                // A pupil is asked in other words.
                var leave = GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eCoachGamePlayState ? "YES" : "QUIT";
                if (game.Reaches(leave)) game.Press(leave);
            }
            if (!IsHome) faults.Add($"never comes home from {GameFlowManager.Instance.GetCurrentGameFlowState}, after {string.Join(", ", did)}");
            Compare();
        }

        /// <summary>Once all is quiet nothing has to be asked for any more: what the backend has written down lies here, too.</summary>
        private void Compare()
        {
            // Outside the lobby, or without a session, nothing is compared. This return comes
            // before the line is touched, so there is nothing to restore.
            if (GameFlowManager.Instance.GetCurrentGameFlowState != GameFlowState.eLobbyState || UserSession.Instance.Session is not { } session) return;
            var line = (network.Instead, network.Slowness);
            (network.Instead, network.Slowness) = (null, null);
            network.Advance(Quiet);
            // Asks the backend directly with the player's token, so that the game itself learns
            // nothing from this look.
            var (status, body) = network.Backend.Answer("GET", Routes.GetPlayerDetails.Address(), "", "Bearer " + session.AuthToken);
            // The state is checked again because the game may have left the lobby during the quiet
            // time.
            if (status == 200 && GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eLobbyState)
            {
                var (here, there) = (FactsOf(UserSession.Instance.myUser), FactsOf(Json.Read<GetPlayerDetailsReply>(body).User));
                // A value that differs is reported twice: with 5 coins here and 7 there, the game
                // believes the 5 and doesn't know the 7.
                foreach (var fact in here.Except(there)) faults.Add($"believes {fact}, after {string.Join(", ", did)}");
                foreach (var fact in there.Except(here)) faults.Add($"doesn't know {fact}, after {string.Join(", ", did)}");
            }
            (network.Instead, network.Slowness) = line;
        }

        private static HashSet<string> FactsOf(User player)
        {
            // The fields below are blanked on a copy; otherwise the look would change the player
            // that the game is using.
            player = player.Clone();
            // These the game keeps in its own way.
            (player.DeviceId, player.Revision) = ("", 0);
            player.Worn.Clear();
            foreach (var badge in player.VirtualGoods.TeamBadges) badge.IsSelected = false;
            using var record = JsonDocument.Parse(Json.Write(player));
            return [.. Flat("", record.RootElement)];
        }

        /// <summary>
        /// Turns a record into lines that a set can compare: {"a":[1,2]} becomes ".a[0] = 1" and
        /// ".a[1] = 2". The place in a list is part of the path, so another order is a difference.
        /// Empty objects and lists leave no line.
        /// </summary>
        private static IEnumerable<string> Flat(string path, JsonElement part) => part.ValueKind switch
        {
            JsonValueKind.Object => part.EnumerateObject().SelectMany(each => Flat($"{path}.{each.Name}", each.Value)),
            JsonValueKind.Array => part.EnumerateArray().SelectMany((each, i) => Flat($"{path}[{i}]", each)),
            _ => [$"{path} = {part}"],
        };
    }
}
