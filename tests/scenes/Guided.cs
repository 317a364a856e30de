using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// The whole game, led by the hand: STEPS="SQUAD;ARJUN;film:sheet.png;COMPARE;wait:2;end" presses what bears these words or names, one after the
/// other; "PLAY *" is the last that begins so. The way into the lobby is found without being told. "rich" gives cards, coins and trophies,
/// "legends" everybody, "stars" a match to remember, "week" the end of a league week, "unheard" a backend that answers nothing, "kill:NAME" ends
/// the program at once after a press, "measure:SQUAD" tells what a screen costs, "film:FILE" keeps pictures from then on (GAP seconds apart),
/// "shot:FILE" one, "type:FIELD=TEXT" fills in a field,
/// "player" lets a good player play all matches, "flow:STATE" waits until the game has come there, "name:LONG" calls the player so, "hurry" needn't
/// look like anything, "open:WINDOW" opens a screen,
/// "days:3" lets days go by, "end" closes the game.
/// </summary>
public sealed class Guided : RichLobby
{
    private static readonly string[] IntoTheLobby = ["CONTINUE", "START PLAYING", "CRICKET FAN", "CONFIRM", "await:PLAY", "wait:1.5"];

    public override void Build()
    {
        base.Build();
        var guide = new SceneObject("Guide");
        guide.Persist();
        guide.Add<Guide>();
    }

    private sealed class Guide : Component
    {
        private PhysicsSceneManager? played;
        private bool hasPlayer;

        protected override void OnStarted() => Run(Lead());

        protected override void OnUpdate()
        {
            if (!hasPlayer || PhysicsSceneManager.Instance is not { } match || match == played) return;
            played = match;
            match.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill) = (match, Skill.Of("good")));
        }

        private IEnumerable<Wait> Lead()
        {
            var isKnown = Environment.GetEnvironmentVariable("KEEP") is { } home && File.Exists(Path.Combine(home, "backend", "players.db"));
            foreach (var step in (isKnown ? IntoTheLobby[^2..]
                : IntoTheLobby).Concat((Environment.GetEnvironmentVariable("STEPS") ?? "").Split(';', StringSplitOptions.RemoveEmptyEntries)))
            {
                var (what, value) = step.Split(':', 2) is [var verb, var rest] ? (verb, rest) : ("press", step);
                switch (what)
                {
                    case "wait": yield return Wait.RealSeconds(float.Parse(value)); break;
                    case "await": yield return Wait.Until(() => Find(value) != null); break;
                    case "film":
                        Game.Service<Film>().Gap = double.Parse(Environment.GetEnvironmentVariable("GAP") ?? "0.12");
                        Game.Service<Film>().Begin(value);
                        break;
                    case "measure":
                        foreach (var wait in Measure(value)) yield return wait;
                        break;
                    case "kill":
                        Find(value)!.Click();
                        System.Diagnostics.Process.GetCurrentProcess().Kill();
                        break;
                    case "open": Doors.Open(Enum.Parse<UIController.UIWindowName>(value)); break;
                    case "flow": yield return Wait.Until(() => GameFlowManager.Instance?.GetCurrentGameFlowState.ToString() == value); break;
                    case "type":
                        var (field, text) = value.Split('=', 2) is [var label, var typed] ? (label, typed) : (value, "");
                        yield return Wait.Until(() => Find(field) is TextInput);
                        ((TextInput)Find(field)!).Text = text;
                        break;
                    case "days": yield return Wait.For(Helper.LetDaysPass(int.Parse(value))); break;
                    case "name": UserSession.Instance.Username = value; break;
                    case "shot": Game.Service<Film>().Keep(value); break;
                    default:
                        if (step == "end")
                        {
                            Game.Service<Film>().End();
                            Game.Current.Host.QuitRequested = true;
                        }
                        else if (step == "rich") yield return Wait.For(Helper.Enrich());
                        else if (step == "legends") yield return Wait.For(Helper.CallEverybody());
                        else if (step == "week") EndWeek();
                        else if (step == "unheard") AppConfig.Servers.Api = "http://127.0.0.1:1";
                        else if (step == "player") hasPlayer = true;
                        else if (step == "hurry") ((WindowHost)Game.Current.Host).UpdatesForEachPicture = 30;
                        else if (step == "stars") yield return Wait.For(Tests.UnseenMatch.WinWithFigures());
                        else
                        {
                            yield return Wait.Until(() => Find(step) != null);
                            yield return Wait.RealSeconds(0.25f);
                            Doorstep.Agree();
                            Find(step)?.Click();
                        }
                        yield return Wait.RealSeconds(0.35f);
                        break;
                }
            }
        }

        /// <summary>A league week in which the player came third, and goes into the next league.</summary>
        private static void EndWeek()
        {
            var now = LeagueApiFetch.Instance!.getCurrentLeagueInfo!.Clone();
            var last = now.Clone();
            (last.UserRecords[0].LeagueTier, last.UserRecords[0].LeagueDivision, last.UserRecords[0].Rank) = (1, 3, 3);
            (now.UserRecords[0].LeagueTier, now.UserRecords[0].LeagueDivision) = (2, 1);
            UIFrame.Instance!.OpenWindow(UIController.UIWindowName.LeagueLastWeekStanding, new LeagueLastWeekProperties(last, now));
        }

        /// <summary>
        /// What the frame costs in which a screen opens, and those in which its list runs past: work of the game's
        /// own thread, whoever else uses the machine.
        /// </summary>
        private static IEnumerable<Wait> Measure(string words)
        {
            var before = Worked;
            Find(words)!.Click();
            yield return Wait.NextFrame;
            Log.Warn($"{words}: opened in {Worked - before:0.0} ms");
            yield return Wait.RealSeconds(2);
            var list = Game.All<ScrollView>().Where(static each => each.IsActive).MaxBy(static each => each.Range)!;
            var frames = new List<double>();
            for (var i = 0; i < 240; i++)
            {
                before = Worked;
                list.Offset = list.Range * (0.5f - 0.5f * MathF.Cos(i * MathF.Tau / 240));
                yield return Wait.NextFrame;
                frames.Add(Worked - before);
            }
            frames.Sort();
            Log.Warn($"{words}: scrolling {list.Range:0} units takes {frames[120]:0.0} ms a picture, {frames[228]:0.0} in one of twenty, {frames[^1]:0.0} at most");
        }

        private static double Worked
        {
            get
            {
                const int OfThisThread = 3;
                var time = new long[2];
                clock_gettime(OfThisThread, time);
                return time[0] * 1e3 + time[1] / 1e6;
            }
        }

        [System.Runtime.InteropServices.DllImport("libc")]
        private static extern int clock_gettime(int clock, [System.Runtime.InteropServices.Out] long[] secondsAndRest);

        private static Widget? Find(string words)
        {
            return Game.All<Widget>().LastOrDefault(each => each.CatchesPointer && each.IsActive && (Fits(each.Name) || Fits(each.Caption)));

            bool Fits(string? name) => name == words || words.EndsWith('*') && name?.StartsWith(words[..^1], StringComparison.Ordinal) == true;
        }
    }
}
