/*
 * Plays one simulated player up to a chosen moment of a match, then cuts his line or minimises his
 * game and notes what he sees. Tell builds the player and picks the script; Sitter.Go moves the
 * time, presses buttons and writes down changes of state. Go first reaches the moment, then
 * watches the script, with one trace shared by both. The outcome is a text file to read, as Tell
 * asserts nothing itself.
 */
using System.Globalization;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class ThrowawayBot
{
    /// <summary>
    /// Functions, not values, since Go asks them again before each frame.
    /// </summary>
    private static readonly Dictionary<string, Func<bool>> Moments = new()
    {
        ["loading"] = () => Flow == GameFlowState.eStadiumLoadingState,
        ["toss"] = () => Flow == GameFlowState.eTossState,
        ["aimrunup"] = () => PhysicsSceneManager.Instance is { mCurrentGamePlayState: GamePlayState.eBowlerRunnerUp },
        ["ball"] = () => PhysicsSceneManager.Instance is { mCurrentGamePlayState: GamePlayState.eBowlerThrowBall },
        ["field"] = () => PhysicsSceneManager.Instance is { mCurrentGamePlayState: GamePlayState.eBallInField },
        ["break"] = () => Flow == GameFlowState.eFirstInningOverState,
        ["decided"] = () => PhysicsSceneManager.Instance is { } m && m.scoreboard.Judge.Ruling != null,
        ["result"] = () => Flow == GameFlowState.eMatchResultState,
    };
    private static GameFlowState Flow => GameFlowManager.HasInstance ? GameFlowManager.Instance.GetCurrentGameFlowState : GameFlowState.eNone;

    private sealed class Sitter(Newcomer p, List<string> trace)
    {
        private string last = "";
        public double T0 = p.Network.Now;
        public bool Answers = true;
        /// <summary>
        /// Ends when the seconds are up or until holds, and does not tell which: after 900 s
        /// without the moment Tell still runs its script.
        /// </summary>
        public void Go(double s, Func<bool>? until = null)
        {
            var end = p.Network.Now + s; double look = 0;
            while (p.Network.Now < end && until?.Invoke() != true)
            {
                p.Network.Advance();
                p.Game.Enter();
                var i = InterruptHandling.Instance;
                var words = string.Join(" / ", new[] { "CONNECTION LOST", "WELCOME BACK", "GET READY", "TIME IS OVER", "YOU LOSE!", "YOU WIN!", "Retry", "THE CONNECTION WAS LOST" }.Where(p.Game.Sees));
                var now = $"{i?.GetCurrentStatus} {Flow} {PhysicsSceneManager.Instance?.mCurrentGamePlayState} held={Time.IsHeld} win={UIFrame.Instance?.GetCurrentWindow()?.ScreenId} [{words}]";
                // The seconds left are written but not compared, or a countdown would add a line
                // with nearly every frame.
                if (now != last) trace.Add(string.Create(CultureInfo.InvariantCulture, $"{p.Network.Now - T0,6:0.0} {i?.SecondsLeft:0.0} {last = now}"));
                if (p.Network.Now < look) continue;
                // At 20 frames a second about every fourth frame gets past this check to act;
                // changes are noted in all of them.
                look = p.Network.Now + 0.2;
                if (PhysicsSceneManager.Instance is { } match && match.Object.Get<ScriptedPlayer>() == null)
                    match.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (match, Skill.Of("fair"), 3));
                if (!Answers) continue;
                Doorstep.Agree();
                // One press per look. Where several can be reached the order decides: BAT goes
                // before BOWL.
                foreach (var answer in new[] { "CONTINUE", "Retry", "popup button", "BAT", "BOWL" })
                    if (p.Game.Reaches(answer) && p.Game.See(answer) is Pressable { IsEnabled: true } b) { b.Click(); trace.Add($"     -- pressed {answer}"); break; }
            }
        }
    }

    /// <summary>
    /// Every moment with every script, 40 cases by default. MOMENTS=toss with SCRIPTS=cut3,min5
    /// leaves two.
    /// </summary>
    public static TheoryData<string, string> Cases
    {
        get
        {
            var all = new TheoryData<string, string>();
            foreach (var a in Environment.GetEnvironmentVariable("MOMENTS")?.Split(',') ?? ["loading", "toss", "aimrunup", "ball", "field", "break", "decided", "result"])
                foreach (var b in Environment.GetEnvironmentVariable("SCRIPTS")?.Split(',') ?? ["cut3", "cut60", "cut27_12", "min5", "cutmin"]) all.Add(a, b);
            return all;
        }
    }

    [Theory, MemberData(nameof(Cases))]
    public void Tell(string moment, string script)
    {
        using var p = new Newcomer(new() { FrameSeconds = 1 / 20.0 });
        p.ComeIntoLobby();
        p.Press("PLAY"); p.Press("play tour");
        List<string> trace = [];
        var s = new Sitter(p, trace);
        s.Go(900, Moments[moment]);
        // Times in the file count from here. The last state is kept, so it is noted again only
        // after a change.
        trace.Clear(); s.T0 = p.Network.Now;
        var n = p.Complaints.Count;
        switch (script)
        {
            case "cut3": p.Network.Cut(p.Game, 3); s.Go(20); break;
            case "cut60": p.Network.Cut(p.Game, 60); s.Go(80); break;
            case "cut27_12": p.Network.Cut(p.Game, 27); s.Go(40); trace.Add("again"); p.Network.Cut(p.Game, 12); s.Go(25); break;
            case "min5": p.Network.Minimise(p.Game, 5); s.Go(15); break;
            // Minimise comes 7 s after the cut, before its 10 are up, so that the two overlap.
            case "cutmin": p.Network.Cut(p.Game, 10); s.Go(7); p.Network.Minimise(p.Game, 8); s.Go(20); break;
        }
        // Only complaints since the script began are told. The folder has to exist, or the write
        // throws.
        File.WriteAllText($"/tmp/lobby/bot-{moment}-{script}.txt", string.Join("\n", trace) + "\nCOMPLAINTS " + string.Join("\n", p.Complaints.Skip(n)) + "\n");
    }
}
