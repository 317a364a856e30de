/*
 * Disturbs a match of two simulated sides at a chosen moment and records how the interrupt
 * handling of both goes on. Tell puts a mishap into Encounter.Mishaps and hands its name to a new
 * Encounter. When the mishap runs, it builds a Table around the encounter's network and sides and
 * runs one script on it. The script moves the time itself through Go and Quiet, which note changes
 * in Trace. Unless FULL is set an exception then breaks off the match, and Tell writes trace,
 * story and faults to a file.
 */
using System.Reflection;
using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Tests;

public sealed class ThrowawayInterrupt
{
    public sealed class Table(Encounter all, Encounter.Side one)
    {
        /// <summary>
        /// Finds private fields by name. Renaming "network" or "sides" in Encounter still compiles,
        /// but then GetField gives null and the test throws.
        /// </summary>
        private static T Get<T>(object of, string name) => (T)of.GetType().GetField(name, BindingFlags.NonPublic | BindingFlags.Instance)!.GetValue(of)!;
        public SimulatedNetwork Net = Get<SimulatedNetwork>(all, "network");
        public Encounter.Side A = one, B = Get<List<Encounter.Side>>(all, "sides").First(x => x != one);
        public List<string> Trace = [];
        private string last = "";
        /// <summary>
        /// Reads the network afresh, because a field initialiser cannot use Net.
        /// </summary>
        private double began = Get<SimulatedNetwork>(all, "network").Now;
        public double T => Net.Now - began;
        public Action? Each;
        /// <summary>
        /// Calls Live on both sides about every 0.1 s, but notes changes each frame. True when
        /// until holds at the end, or when none was given.
        /// </summary>
        public bool Go(double seconds, Func<bool>? until = null)
        {
            var end = Net.Now + seconds; var look = Net.Now;
            while (Net.Now < end && until?.Invoke() != true)
            {
                Net.Advance();
                Note();
                Each?.Invoke();
                if (Net.Now < look) continue;
                look = Net.Now + 0.1;
                A.Live(); B.Live();
            }
            return until?.Invoke() ?? true;
        }
        public void Enter(Encounter.Side s) => s.Game!.Enter();
        /// <summary>
        /// Lets time pass without Live or Each, so that a script can look at what its own key press
        /// led to.
        /// </summary>
        public void Quiet(double seconds) { for (var end = Net.Now + seconds; Net.Now < end;) { Net.Advance(); Note(); } }
        public bool Sees(Encounter.Side s, string w) => s.In(() => s.Game!.Sees(w));
        public string Windows(Encounter.Side s) => " window " + s.In(() => UIFrame.Instance?.GetCurrentWindow()?.ScreenId + " held=" + Time.IsHeld + " scale=" + Time.Scale);
        public string Words(Encounter.Side s) => s.In(() => string.Join(" | ", Game.All<Quorvale.Engine.Label>().Where(l => l.IsActive && l.Text != "" && s.Game!.Sees(l.Text)).Select(l => l.Text)));
        /// <summary>
        /// The seconds must stay the second word, since NoNum drops them by position. They are
        /// rounded down, 4.7 to 4, and are 0 where there are none.
        /// </summary>
        public string Of(Encounter.Side s) => s.Game == null ? "closed" : s.In(() => $"{InterruptHandling.Instance?.GetCurrentStatus} {(InterruptHandling.Instance?.SecondsLeft is > 0 and var x ? Math.Floor(x) : 0)} {PhysicsSceneManager.Instance?.mCurrentGamePlayState} held={Time.IsHeld} win={UIFrame.Instance?.GetCurrentWindow() is InterruptWindow}");
        public InterruptHandling.InterruptHandlingStatus? St(Encounter.Side s) => s.In(() => InterruptHandling.Instance?.GetCurrentStatus);
        /// <summary>
        /// Without a status the text begins with a space; Split keeps the empty first word, so the
        /// seconds are still at index 1. "closed" passes unchanged.
        /// </summary>
        private static string NoNum(string s) => string.Join(' ', s.Split(' ').Where((_, i) => i != 1));
        private void Note()
        {
            // Compared without seconds, so a countdown alone adds no line; the line written has
            // them.
            var now = NoNum(Of(A)) + " | " + NoNum(Of(B));
            if (now == last) return;
            last = now;
            Trace.Add($"{T,6:0.0}  {Of(A)}  |  {Of(B)}");
        }
        public void Say(string s) => Trace.Add($"{T,6:0.0}  -- {s}");
    }

    /// <summary>
    /// Take the seconds from the calls, not from the keys: cut12twice cuts for 14, min10x4
    /// minimises for 9. Each script ends in Go, so both sides get Live again before it returns.
    /// </summary>
    private static readonly Dictionary<string, Action<Table>> Scripts = new()
    {
        ["cut2"] = t => { t.Net.Cut(t.A.Game!, 2); t.Go(25); },
        ["cut12twice"] = t => { t.Net.Cut(t.A.Game!, 14); t.Go(30); t.Say("again"); t.Net.Cut(t.A.Game!, 14); t.Go(40); },
        ["min4"] = t => { t.Net.Minimise(t.A.Game!, 4); t.Go(25); },
        ["min4duringcount"] = t => { t.Net.Minimise(t.A.Game!, 4); t.Go(5.5); t.Say("again"); t.Net.Minimise(t.A.Game!, 3); t.Go(15); },
        ["min4otherduringcount"] = t => { t.Net.Minimise(t.A.Game!, 4); t.Go(5.5); t.Say("other"); t.Net.Minimise(t.B.Game!, 3); t.Go(15); },
        ["bothoverlap"] = t => { t.Net.Minimise(t.A.Game!, 6); t.Go(2); t.Say("other"); t.Net.Minimise(t.B.Game!, 7); t.Go(15); },
        ["question"] = t => {
            t.Enter(t.A); t.A.Game!.Press(Key.Escape); t.Quiet(1); t.Say("A sees question " + t.Sees(t.A, "QUIT MATCH?"));
            t.Net.Minimise(t.B.Game!, 4); t.Quiet(2); t.Say("A sees away " + t.Sees(t.A, "OPPONENT AWAY") + " question " + t.Sees(t.A, "QUIT MATCH?"));
            // About 10 s after Minimise, so 6 after B's 4 are up.
            t.Quiet(8); t.Say("A sees away " + t.Sees(t.A, "OPPONENT AWAY") + " question " + t.Sees(t.A, "QUIT MATCH?") + " window " + t.Windows(t.A));
            t.Enter(t.A); t.A.Game!.Press(Key.Escape); t.Quiet(1); t.Say("after Esc question " + t.Sees(t.A, "QUIT MATCH?") + t.Windows(t.A)); t.Go(15); },
        ["escinaway"] = t => {
            t.Net.Minimise(t.B.Game!, 6); t.Quiet(2); t.Enter(t.A); t.A.Game!.Press(Key.Escape); t.Quiet(1); t.Say("A sees away " + t.Sees(t.A, "OPPONENT AWAY") + " question " + t.Sees(t.A, "QUIT MATCH?") + t.Windows(t.A));
            // About 8 s after Minimise, 2 after B's 6 are up; the first Escape came while they
            // still ran.
            t.Quiet(5); t.Enter(t.A); t.A.Game!.Press(Key.Escape); t.Quiet(0.5);t.Say("A in countdown question " + t.Sees(t.A, "QUIT MATCH?") + t.Windows(t.A));
            t.Quiet(6); t.Say("later question " + t.Sees(t.A, "QUIT MATCH?") + t.Windows(t.A)); t.Go(15); },
        ["shots"] = t => { t.Net.Minimise(t.B.Game!, 6); t.Quiet(6); t.Quiet(0.4); t.Say(t.Words(t.A)); t.Say(t.Words(t.B)); t.Quiet(4); t.Say(t.Words(t.A)); t.Say(t.Words(t.B)); t.Go(5); },
        ["cut40"] = t => { t.Net.Cut(t.A.Game!, 40); t.Go(60); },
        ["min10x4"] = t => { for (var i = 0; i < 4; i++) { t.Say("min"); t.Net.Minimise(t.A.Game!, 9); t.Go(18); } },
    };

    /// <summary>
    /// By default one moment with all the scripts.
    /// </summary>
    public static TheoryData<string, string> Cases
    {
        get
        {
            var all = new TheoryData<string, string>();
            var m = Environment.GetEnvironmentVariable("MOMENTS")?.Split(',') ?? ["ball comes"];
            var s = Environment.GetEnvironmentVariable("SCRIPTS")?.Split(',') ?? [.. Scripts.Keys];
            foreach (var a in m) foreach (var b in s) all.Add(a, b);
            return all;
        }
    }

    [Theory, MemberData(nameof(Cases))]
    public void Tell(string moment, string script)
    {
        Table? table = null;
        var name = "throwaway " + script + moment;
        // The lock is there because Mishaps is shared by all encounters. Any value of FULL lets
        // the match play on after the script.
        lock (Encounter.Mishaps) Encounter.Mishaps[name] = (all, one) => { table = new Table(all, one); Scripts[script](table); if (Environment.GetEnvironmentVariable("FULL") == null) throw new EndOfStreamException(); };
        using var e = new Encounter(moment, name);
        // Starts as true, so that breaking off after the script counts as having come; otherwise
        // Play decides.
        var came = true; try { came = e.Play(); } catch (EndOfStreamException) { }
        // Written before the asserts, so that a failed case leaves its trace too. "never" means
        // that the mishap did not run.
        File.WriteAllText($"/tmp/lobby/{moment}-{script}.txt", string.Join("\n", table?.Trace ?? ["never"]) + "\n" + e.Story + "\nFAULTS " + string.Join("\n", e.Faults) + "\n");
        Assert.True(came);
        Assert.Empty(e.Faults);
    }
}
