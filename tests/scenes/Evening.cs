/*
 * Lets a person or a program play the game through the console. Listener prints READY, reads a
 * line and runs it as a deed that may last many frames; only then is the next line asked for.
 * Deeds don't touch the input at once but queue it with Hands, which puts it into the host when
 * input is polled. Person, a service, plays the matches unless the hand is "none". Listen can be
 * called from other scenes too, once their own Build has set up what is to be played.
 */
using System.Globalization;
using System.Numerics;
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// The whole game for somebody who looks at pictures and says what to do, a line at a time: it stands still until he has decided, and hurries over
/// what he waits for. "help" lists what can be said; KEEP=FOLDER keeps him for the next time.
/// </summary>
public sealed class Evening : OwnGame
{
    public override void Build()
    {
        base.Build();
        Listen();
    }

    /// <summary>Whoever speaks is heard from now on.</summary>
    /// <param name="hand">Whose hand bats and bowls until he says something else.</param>
    public static void Listen(string? hand = "fair")
    {
        Game.Service<Hands>();
        var listener = new SceneObject("Listener");
        listener.Persist();
        listener.Add<Listener>(listener => listener.Player = hand == null ? null : Skill.Of(hand));
    }

    protected override void Help() { }

    /// <summary>Does everything at the moment in which a real hand would be read. Keys that no keyboard holds stay down as long as somebody says so.</summary>
    private sealed class Hands : GameSystem
    {
        /// <summary>
        /// A copy of the keys that were down after the last update, put back at the next poll.
        /// </summary>
        private readonly HashSet<Key> held = [];
        private readonly Queue<Action<Host>> deeds = [];

        /// <summary>
        /// A low order, meant to bring these deeds in ahead of systems with a higher one.
        /// </summary>
        public override int Order => -1000;

        /// <summary>Where the mouse was last moved; the real one of the window is not his.</summary>
        public Vector2? Mouse { get; set; }

        public void Do(Action<Host> deed) => deeds.Enqueue(deed);

        /// <summary>
        /// The order matters: held keys come back first and deeds follow, so that a deed that lifts
        /// a key has the last word; the other way round the key would be put back at once. Hover is
        /// restored before the deeds as well, so a wheel deed can point elsewhere for this one
        /// poll.
        /// </summary>
        public override void Poll()
        {
            Game.Current.Host.KeysHeld.UnionWith(held);
            if (Mouse is { } at) Game.Current.Host.Hover = at;
            while (deeds.TryDequeue(out var deed)) deed(Game.Current.Host);
        }

        public override void AfterUpdate()
        {
            held.Clear();
            held.UnionWith(Game.Current.Host.KeysHeld);
        }
    }

    private sealed class Listener : Component
    {
        /// <summary>
        /// Marks the one touch that stands for the mouse button, so that Point can find and replace
        /// it.
        /// </summary>
        private const int MouseId = 7;
        private const string Sayings = """
            click X Y | press X Y | move X Y | release X Y     the mouse, in the picture's own measure
            drag X1 Y1 X2 Y2 [SECONDS] | wheel STEPS [X Y]
            key NAME [SECONDS] | down NAME | up NAME | type TEXT     Escape, Enter, Left, Space, A ...
            wait SECONDS | shot FILE | film FILE SECONDS [GAP]       a film is a sheet of pictures, 0.5 s apart or GAP
            hand poor|fair|good|none                           whose hand bats and bowls in matches and lessons, at first fair; none: yours
            ball FILE [GAP]                                    the next ball, as a sheet
            balls N                                            so many balls, unseen
            bowl Safe|Variation|NoBall                         pulls the ball and lets go when the needle is in the middle of such a field
            quality Low|Medium|High|Ultra                      how richly all is drawn from now on: the same moment twice shows what a machine leaves out
            open NAME | tell WORDS                             a window by its class, over the lobby; a message over whatever is seen
            quit
            """;

        /// <summary>Updates for each picture: drawing takes longer than playing, and what nobody looks at needn't be drawn.</summary>
        private static int Seen => IsMeeting ? 0 : 6;

        /// <summary>Fewer than there are in the last look of a wait: or what is done next would be over before the next picture.</summary>
        private static int Unseen => IsMeeting ? 0 : 20;

        /// <summary>Somebody waits at another device: time goes on, whether anybody speaks or not.</summary>
        private static bool IsMeeting { get; } = Environment.GetEnvironmentVariable("PORT") != null || Environment.GetEnvironmentVariable("GUEST") != null;

        /// <summary>
        /// Null when nobody plays for the speaker. OnUpdate hands it to each new match, and "hand"
        /// changes it in the middle of one.
        /// </summary>
        public Skill? Player { get; set; }

        /// <summary>
        /// The last match that was noticed; comparing with it keeps OnUpdate from subscribing again
        /// at each update.
        /// </summary>
        private PhysicsSceneManager? played;
        /// <summary>
        /// Counts the starts of the ball loop over all matches and is never set back, so only
        /// differences mean anything.
        /// </summary>
        private int balls;
        /// <summary>
        /// Real time of the last change of play state, by which Balls notices that the game has
        /// come to a stop.
        /// </summary>
        private double lastMoved;

        private static Host Host => Game.Current.Host;
        private static Hands Hands => Game.Service<Hands>();
        private static Film Film => Game.Service<Film>();

        protected override void OnStarted() => Run(Listen());

        protected override void OnUpdate()
        {
            // Matches come and go while the listener stays, so it looks for a new one at each
            // update.
            if (PhysicsSceneManager.Instance is not { } match || match == played) return;
            played = match;
            match.GamePlayStateChanged += (_, state) =>
            {
                lastMoved = Time.RealNow;
                if (state == GamePlayState.eBallLoopInitiate) balls++;
            };
            if (Player is { } skill) (Game.Service<Person>().Match, Game.Service<Person>().Skill) = (match, skill);
        }

        /// <summary>
        /// Runs for as long as the game does. The end of the input counts as "quit", and both lead
        /// to QuitRequested below; an empty line is passed over.
        /// </summary>
        private IEnumerable<Wait> Listen()
        {
            // Without a window there is nothing to look at.
            if (Host is not WindowHost window) yield break;
            window.UpdatesForEachPicture = Seen;
            yield return Wait.RealSeconds(3);
            while (true)
            {
                // Tells the other side that the last deed is over and the next line may be sent.
                Console.WriteLine("READY");
                // Reading here blocks the game's own thread, and that is what makes the game stand
                // still between deeds. In a meeting the reading moves to another thread and the
                // game goes on until a line is there.
                var said = IsMeeting ? Task.Run(Console.ReadLine) : Task.FromResult(Console.ReadLine());
                if (IsMeeting) yield return Wait.Until(() => said.IsCompleted);
                if (said.Result is not { } line) break;
                var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
                if (words is ["quit", ..]) break;
                if (words.Length == 0) continue;
                IEnumerator<Wait>? deed = null;
                try { deed = Do(words, line); }
                catch (Exception fault) when (fault is FormatException or IndexOutOfRangeException or ArgumentException or InvalidOperationException)
                {
                    Console.WriteLine($"What? {line}");
                }
                // Stepped by hand because C# allows no yield return inside a try that has a catch.
                // Do is an iterator, so its body runs only in MoveNext: a wrong number or a
                // missing word shows up there, prints "What?" and ends this deed, not the
                // listening.
                while (deed != null)
                {
                    try { if (!deed.MoveNext()) break; }
                    catch (Exception fault) when (fault is FormatException or IndexOutOfRangeException or ArgumentException or InvalidOperationException)
                    {
                        Console.WriteLine($"What? {line}");
                        break;
                    }
                    // Passes the deed's own wait on, so a long deed holds up the next line but not
                    // the game.
                    yield return deed.Current;
                }
            }
            Host.QuitRequested = true;
        }

        private IEnumerator<Wait> Do(string[] words, string line)
        {
            // The command itself is word 0. A word left out gives the usual value, so "click 5"
            // points at (5, 0). The invariant culture reads 0.5 alike on all machines.
            float Number(int at, float usual = 0) => words.Length > at ? float.Parse(words[at], CultureInfo.InvariantCulture) : usual;
            Vector2 Place(int at) => new(Number(at), Number(at + 1));

            switch (words[0])
            {
                case "click":
                    Point(Place(1), TouchPhase.Began);
                    // The pause keeps press and release in different polls. Deeds queued together
                    // run in the same poll, and there the release would replace the press before
                    // the game had seen it.
                    yield return Wait.RealSeconds(0.1f);
                    Point(Place(1), TouchPhase.Ended);
                    yield return Wait.RealSeconds(0.1f);
                    break;
                case "press": Point(Place(1), TouchPhase.Began); yield return Wait.NextFrame; break;
                case "move": Point(Place(1), TouchPhase.Moved); yield return Wait.NextFrame; break;
                case "release": Point(Place(1), TouchPhase.Ended); yield return Wait.NextFrame; break;
                case "drag":
                    // Seconds become steps at 60 each, one step a frame: the usual 0.4 gives 24,
                    // and step 12 lies halfway. At least two steps are made, so even a drag of 0
                    // seconds moves.
                    var (from, to, steps) = (Place(1), Place(3), Math.Max(2, (int)(Number(5, 0.4f) * 60)));
                    Point(from, TouchPhase.Began);
                    for (var i = 1; i <= steps; i++)
                    {
                        yield return Wait.NextFrame;
                        Point(Vector2.Lerp(from, to, (float)i / steps), TouchPhase.Moved);
                    }
                    // One more frame, so that the last move is seen before the release takes its
                    // place.
                    yield return Wait.NextFrame;
                    Point(to, TouchPhase.Ended);
                    break;
                case "wheel":
                    // A place counts only with both numbers: "wheel 3 100" has three words and
                    // turns where the mouse already is.
                    var (turns, over) = (Number(1), words.Length > 3 ? Place(2) : Host.Hover);
                    Hands.Do(host => (host.Hover, host.Wheel) = (over, host.Wheel + turns));
                    yield return Wait.NextFrame;
                    break;
                case "key" or "down" or "up":
                    var key = Enum.Parse<Key>(words[1], ignoreCase: true);
                    // Add answers false for a key that is already down, so saying "down" twice
                    // makes only one press.
                    if (words[0] != "up") Hands.Do(host => { if (host.KeysHeld.Add(key)) host.KeysPressed.Add(key); });
                    // The three words share this path: "key" presses, waits and lifts, "down"
                    // leaves out the lifting and "up" the pressing.
                    yield return Wait.RealSeconds(words[0] == "key" ? Number(2, 0.08f) : 0.02f);
                    if (words[0] != "down") Hands.Do(host => host.KeysHeld.Remove(key));
                    yield return Wait.NextFrame;
                    break;
                case "type":
                    // Cuts off "type " from the whole line instead of joining the words, so that
                    // double spaces survive; the command has to stand at the very start of the
                    // line.
                    Hands.Do(host => host.Typed.AddRange(line[5..]));
                    yield return Wait.NextFrame;
                    break;
                case "open":
                    foreach (var moment in EveryWindow.Show(words[1])) yield return moment;
                    break;
                case "quality":
                    Renderer.Instance.Quality = Enum.Parse<Quality>(words[1], ignoreCase: true);
                    Console.WriteLine(FormattableString.Invariant($"{words[1]}: {PictureCost.Measure(Game.Current):0.0} ms of the processor a picture"));
                    yield return Wait.NextFrame;
                    break;
                case "tell": GenericToastMsg.Instance.ShowToast(ToastIcon.None, line[5..]); break;
                case "wait":
                    // The end of a wait runs at the usual pace of pictures, so that what is on the
                    // screen is fresh when READY comes. "wait 2" hurries for 1.6 s and looks for
                    // 0.4 s; "wait 0.3" doesn't hurry at all.
                    const float lastLook = 0.4f;
                    ((WindowHost)Host).UpdatesForEachPicture = Unseen;
                    yield return Wait.RealSeconds(Math.Max(0, Number(1) - lastLook));
                    ((WindowHost)Host).UpdatesForEachPicture = Seen;
                    yield return Wait.RealSeconds(Math.Min(lastLook, Number(1)));
                    break;
                case "shot":
                    Film.Keep(words[1]);
                    // Holds READY back until the picture is kept, so that the next deed can't
                    // change what it shows.
                    yield return Wait.Until(() => !Film.IsKeeping);
                    break;
                case "film":
                    Begin(words[1], Number(3, 0.5f));
                    yield return Wait.RealSeconds(Number(2));
                    Cut();
                    break;
                case "hand":
                    Player = words[1] == "none" ? null : Skill.Of(words[1]);
                    // A match already running gets the new skill at once; without one it is only
                    // remembered, and OnUpdate passes it on later.
                    if (played != null && Player != null) (Game.Service<Person>().Match, Game.Service<Person>().Skill) = (played, Player);
                    else if (Player == null) Game.Service<Person>().Rest();
                    break;
                case "ball":
                    Begin(words[1], Number(2, 0.5f));
                    foreach (var moment in Balls(1)) yield return moment;
                    Cut();
                    break;
                case "bowl":
                    // The field is read before the ball is touched, so a misspelt one ends the
                    // deed with nothing held.
                    var (held, field) = (Hand.Find("bowling ball").Middle, Enum.Parse<NeedleField>(words[1], ignoreCase: true));
                    Point(Game.Service<Canvases>().ToWindow(held), TouchPhase.Began);
                    yield return Wait.NextFrame;
                    // The pull is 200 in the canvas's own measure, so it is added before ToWindow
                    // turns the place into one of the window.
                    held -= new Vector2(0, 200);
                    Point(Game.Service<Canvases>().ToWindow(held), TouchPhase.Moved);
                    // Lets go only after four looks in a row find the needle in the field; a
                    // single look outside starts the count again, so a needle just passing the
                    // edge doesn't count.
                    for (var inside = 0; inside < 4; inside = ((NeedleMeter)Hand.Find("needle")).Field == field ? inside + 1 : 0) yield return Wait.NextFrame;
                    Point(Game.Service<Canvases>().ToWindow(held), TouchPhase.Ended);
                    break;
                case "balls":
                    ((WindowHost)Host).UpdatesForEachPicture = Unseen;
                    foreach (var moment in Balls((int)Number(1))) yield return moment;
                    ((WindowHost)Host).UpdatesForEachPicture = Seen;
                    break;
                default:
                    // Reached by "help" and by any other word that isn't known.
                    Console.WriteLine(Sayings);
                    break;
            }
        }

        /// <summary>Until so many balls are over, or the match, or the game waits for him.</summary>
        private IEnumerable<Wait> Balls(int count)
        {
            // With 5 balls begun and a count of 2 it waits for the 7th to begin. A ball counts
            // when its loop starts, so the one now in play isn't counted again.
            var until = balls + count;
            // Starts the 12 seconds of patience afresh, or a long silence before this deed would
            // end it at once.
            lastMoved = Time.RealNow;
            while (balls < until && PhysicsSceneManager.Instance != null && Time.RealNow < lastMoved + 12) yield return Wait.RealSeconds(0.1f);
        }

        private static void Begin(string file, float gap)
        {
            (Film.Gap, Film.GoesOn) = (gap, true);
            Film.Begin(file);
        }

        private static void Cut()
        {
            // Saves the sheet before the pace of pictures is set back to the usual one.
            Film.Save();
            ((WindowHost)Host).UpdatesForEachPicture = Seen;
        }

        private static void Point(Vector2 at, TouchPhase phase) => Hands.Do(host =>
        {
            // Runs inside the poll, not when Point is called. Mouse is remembered as well, so that
            // later polls keep the pointer there.
            Hands.Mouse = host.Hover = at;
            // Without a button held the mouse only points.
            if (host.Touches.RemoveAll(static touch => touch.Id == MouseId) == 0 && phase != TouchPhase.Began) return;
            // The touch of the phase before was removed above, so at most one with this id is in
            // the list.
            host.Touches.Add(new Touch(MouseId, at, phase));
        });
    }
}

/// <summary>The same for somebody who has many friends and the keys of <see cref="RichLobby"/>: more money, a won match, another day.</summary>
public sealed class RichEvening : ManyFriends
{
    /// <summary>
    /// Takes the usual hand, so matches here are played at "fair" until another is named.
    /// </summary>
    public override void Build()
    {
        base.Build();
        Evening.Listen();
    }
}
