/*
 * Plays a table at which two seats sit, each with a game of its own on one SimulatedNetwork. Table
 * reads one line from standard input per update, carries it out and says READY again; the two
 * games only move when a command advances the network. Seat turns sayings into touches and keys
 * for its game, while Eyes, living inside that game, tells the seat when a match begins.
 * Game.Current is shared by everybody, so whoever works in a game enters it first, and the table
 * enters its own again at the end.
 */
using System.Globalization;
using System.Numerics;
using Quorvale.Engine;
using Quorvale.Tests;
using Quorvale.Tests.Network;
using Raylib_cs;
using SkiaSharp;

namespace Quorvale.Scenes;

/// <summary>
/// Two games that meet, and both pictures of the same moment side by side. Time stands still while nobody speaks, and the line between them is as
/// bad as one wants. To be spoken to through tests/scenes/evening, with SCENE=TwoPlayers; "help" lists what can be said.
/// </summary>
public sealed class TwoPlayers : TestScene
{
    public override void Build() => new SceneObject("Table").Add<Table>();

    private sealed class Table : Component
    {
        private const string Sayings = """
            a SAYING | b SAYING | both SAYING     to whom it is said:
              enter                               comes into the lobby for the first time
              played N                            counts as somebody with so many matches: from the 4th on players meet
              press WORDS | see WORDS             a widget by its words or name; see waits for it
              click X Y | drag X1 Y1 X2 Y2        the mouse, in the picture's own measure
              key NAME | type TEXT
              hand poor|fair|good|none            whose hand bats and bowls in matches; none: yours
              words                               what can be pressed
              cut SECONDS | minimise SECONDS | kill | return
            line DELAY [LOST]                     seconds that a word is on its way, percent that get lost
            wait SECONDS | balls N                unseen
            read N                                as balls, and tells what either of them reads anew
            shot FILE | film FILE SECONDS [GAP] | ball FILE [GAP]     films tell, too, what is read
            quit
            """;

        /// <summary>
        /// Null until SitDown, which the first update calls before any command is read.
        /// </summary>
        private SimulatedNetwork network = null!;
        private Seat[] seats = [];
        private Game table = null!;

        protected override void OnUpdate()
        {
            // Taken anew at each update, before a seat can make its own game the current one.
            table = Game.Current;
            if (seats.Length == 0) SitDown();
            Console.WriteLine("READY");
            // This waits, and the table's window with it, until a line comes. The end of the input
            // counts as quit.
            if (Console.ReadLine() is not { } line || line == "quit")
            {
                network.Dispose();
                table.Enter();
                table.Host.QuitRequested = true;
                return;
            }
            // A mistyped number, a missing word or a widget that never shows up costs only this
            // command; the reason is printed and the next line is awaited. Other exceptions pass
            // through.
            try { Do(line); }
            catch (Exception fault) when (fault is FormatException or IndexOutOfRangeException or ArgumentException or InvalidOperationException or TimeoutException)
            {
                Console.WriteLine($"What? {line}: {fault.Message}");
            }
            // Commands leave a seat's game current, and the engine goes on with the table's update
            // after this.
            table.Enter();
        }

        private void SitDown()
        {
            var host = table.Host;
            // Both games get the size of the table's window, since Seat.Look draws them into that
            // very window.
            network = new SimulatedNetwork(Setting("SEED", 1), teaches: Setting("TEACHES", 0) > 0, playersMeetFrom: 4) { Window = (host.Width, host.Height) };
            seats = [new Seat(network, 1), new Seat(network, 2)];
        }

        /// <summary>
        /// An unset variable and one that is no whole number both give the usual value.
        /// </summary>
        private static int Setting(string name, int usual) => int.TryParse(Environment.GetEnvironmentVariable(name), out var number) ? number : usual;

        private void Do(string line)
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0) return;
            // A word that is missing gives the usual value, but one that is there and is no number
            // throws a FormatException, which OnUpdate reports. The invariant culture keeps 0.5
            // readable everywhere.
            float Number(int at, float usual) => words.Length > at ? float.Parse(words[at], CultureInfo.InvariantCulture) : usual;
            switch (words[0])
            {
                // The seat gets the rest of the line uncut, so that words with spaces, as in a
                // press START PLAYING, stay together. A bare a has no rest, and the slice throws.
                case "a": seats[0].Do(line[2..]); break;
                case "b": seats[1].Do(line[2..]); break;
                case "both": foreach (var seat in seats) seat.Do(line[5..]); break;
                case "line": (network.Delay, network.Lost) = (Number(1, 0.03f), Number(2, 0)); break;
                case "wait": network.Advance(Number(1, 1)); break;
                case "balls":
                    // Only the first seat's balls are counted. With 3 behind him, balls 2 runs
                    // until he has 5; it ends early with his match, and without a match it does
                    // nothing.
                    for (var until = seats[0].Balls + Number(1, 1); seats[0].Balls < until && seats[0].IsPlaying;) network.Advance();
                    break;
                case "read":
                    for (var (until, frame) = (seats[0].Balls + Number(1, 1), 0); seats[0].Balls < until && seats[0].IsPlaying; frame++)
                    {
                        network.Advance();
                        // Frames 0, 12, 24 and so on are read. A caption that comes and goes
                        // between two of them is not told.
                        if (frame % 12 != 0) continue;
                        foreach (var seat in seats) seat.Read(network.Now);
                    }
                    break;
                case "shot": Save([Look(4096)], words[1]); break;
                // The gap is the third word and the seconds are the second, while Film takes them
                // the other way round.
                case "film": Film(words[1], Number(3, 0.5f), Number(2, 1), static () => true); break;
                case "ball":
                    var ball = seats[0].Balls;
                    // Goes on until the first seat's count changes, which is when the next ball
                    // begins, or until his match ends, but for no more than 60 seconds.
                    Film(words[1], Number(2, 0.5f), 60, () => seats[0].Balls == ball && seats[0].IsPlaying);
                    break;
                default: Console.WriteLine(Sayings); break;
            }
        }

        /// <summary>
        /// Advances the network and takes a pair of pictures whenever the next moment is due, the
        /// first at once. One second with a gap of 0.5 gives pictures at about 0 and 0.5, for the
        /// end itself is left out. If goesOn refuses from the start, there is no picture and no
        /// file.
        /// </summary>
        private void Film(string file, float gap, float seconds, Func<bool> goesOn)
        {
            var (end, next, pictures) = (network.Now + seconds, network.Now, new List<SKBitmap>());
            for (; network.Now < end && goesOn(); network.Advance())
            {
                if (network.Now < next) continue;
                // Counted from the moment that was due and not from now, so that steps which
                // overshoot a little don't add up.
                next += gap;
                pictures.Add(Look(Setting("WIDE", 384)));
                foreach (var seat in seats) seat.Read(network.Now);
            }
            // More on one sheet nobody can make out.
            foreach (var (number, part) in pictures.Chunk(12).Index()) Save(part, number == 0 ? file : Path.ChangeExtension(file, $".{number + 1}.png"));
        }

        /// <summary>Both pictures of this moment, the first player's on the left.</summary>
        private SKBitmap Look(int width)
        {
            const int gap = 6;
            var both = seats.Select(seat => seat.Look(width)).ToArray();
            // Both pictures have the same size, as both games are drawn in one window. At a width
            // of 384 the pair is 774 wide, and the 6 between them stay red.
            var pair = new SKBitmap(2 * both[0].Width + gap, both[0].Height);
            using var canvas = new SKCanvas(pair);
            canvas.Clear(SKColors.Red);
            for (var i = 0; i < both.Length; i++) canvas.DrawBitmap(both[i], i * (both[0].Width + gap), 0, SKSamplingOptions.Default);
            foreach (var each in both) each.Dispose();
            // The two halves are disposed of above; the pair belongs to the caller, and Save
            // disposes of it.
            return pair;
        }

        /// <summary>
        /// Lays pictures of equal size out row by row, writes them as one PNG and disposes of them.
        /// There must be at least one, since the first gives the measure.
        /// </summary>
        private static void Save(SKBitmap[] pictures, string file)
        {
            const int gap = 8;
            var (width, height, columns) = (pictures[0].Width, pictures[0].Height, Math.Min(Setting("PAIRS", 2), pictures.Length));
            // The rows are rounded up: 5 pictures in 2 columns give (5 + 1) / 2 = 3 rows, and the
            // last picture stands alone at column 0 of row 2.
            using var sheet = new SKBitmap((width + gap) * columns, (height + gap) * ((pictures.Length + columns - 1) / columns));
            using (var canvas = new SKCanvas(sheet))
                for (var i = 0; i < pictures.Length; i++) canvas.DrawBitmap(pictures[i], i % columns * (width + gap), i / columns * (height + gap), SKSamplingOptions.Default);
            using (var stream = File.Create(file)) sheet.Encode(stream, SKEncodedImageFormat.Png, 100);
            foreach (var picture in pictures) picture.Dispose();
        }
    }

    /// <summary>One of the two, before his own screen.</summary>
    private sealed class Seat
    {
        private readonly SimulatedNetwork network;
        private readonly int seed;
        /// <summary>
        /// Kept from the first start, so that a game killed and started again finds the same data
        /// folder.
        /// </summary>
        private readonly string folder;
        /// <summary>
        /// Null from kill until return.
        /// </summary>
        private Game? game;
        private PhysicsSceneManager? match;
        /// <summary>
        /// Null means that no scripted hand plays. It outlives matches and a kill, and Watch hands
        /// it on to each new match.
        /// </summary>
        private Skill? skill = Skill.Of("fair");
        /// <summary>
        /// The captions seen at the last Read, against which the next one compares.
        /// </summary>
        private HashSet<string> read = [];

        public Seat(SimulatedNetwork network, int seed)
        {
            (this.network, this.seed) = (network, seed);
            Begin(null);
            // Can only be asked for after Begin has made the game.
            folder = game!.Host.DataFolder;
        }

        /// <summary>
        /// Counts over all matches of this seat and never goes back, so callers compare it with an
        /// earlier value.
        /// </summary>
        public int Balls { get; private set; }
        public bool IsPlaying => match is { IsDestroyed: false };
        private string Name => seed == 1 ? "a" : "b";

        public void Do(string line)
        {
            // Cut into two at most, so that words[1] holds everything after the command, spaces
            // included. Number cuts the whole line by itself.
            var words = line.Split(' ', 2);
            float Number(int at) => float.Parse(line.Split(' ')[at], CultureInfo.InvariantCulture);
            // Comes before the check for a missing game, being the one saying that a killed seat
            // obeys. For a seat that still has a game it does nothing.
            if (words[0] == "return")
            {
                if (game == null) Begin(folder);
                return;
            }
            if (game == null) return;
            game.Enter();
            switch (words[0])
            {
                case "enter":
                    // In this order, as each door shows only after the one before. Press waits for
                    // each and throws if it doesn't come.
                    foreach (var door in (string[])["CONTINUE", "START PLAYING", "CRICKET FAN", "CONFIRM"]) Press(door);
                    break;
                case "played": UserSession.Instance.MatchPlayed = (int)Number(1); break;
                case "press": Press(words[1]); break;
                case "see": See(words[1]); break;
                case "click": Click(new Vector2(Number(1), Number(2))); break;
                case "drag":
                    var (from, to) = (new Vector2(Number(1), Number(2)), new Vector2(Number(3), Number(4)));
                    Point(from, TouchPhase.Began);
                    // Twenty steps, each with its own advance, so that the game sees a finger
                    // moving: step 10 is halfway.
                    for (var i = 1; i <= 20; i++) Point(Vector2.Lerp(from, to, i / 20f), TouchPhase.Moved);
                    Point(to, TouchPhase.Ended);
                    break;
                case "key":
                    var key = Enum.Parse<Key>(words[1], ignoreCase: true);
                    // Held for what lasts and pressed for the moment itself; it is let go after
                    // 0.08 seconds, and one more step lets the game notice.
                    game.Host.KeysHeld.Add(key);
                    game.Host.KeysPressed.Add(key);
                    network.Advance(0.08);
                    game.Host.KeysHeld.Remove(key);
                    network.Advance();
                    break;
                case "type":
                    game.Host.Typed.AddRange(words[1]);
                    network.Advance();
                    break;
                case "hand":
                    skill = words[1] == "none" ? null : Skill.Of(words[1]);
                    TakeSeat();
                    break;
                case "words":
                    // Names what catches the pointer, shows and can be reached, by its caption or,
                    // where that is empty, by its name. Equal words are told once.
                    Console.WriteLine(Name + ": " + string.Join(" | ", Game.All<Widget>()
                        .Where(each => each.CatchesPointer && each.Opacity > 0 && game.Reaches(each.Name)).Select(static each => each.Caption is { Length: > 0 } said ? said : each.Name).Distinct()));
                    break;
                case "cut": network.Cut(game, Number(1)); break;
                case "minimise": network.Minimise(game, Number(1)); break;
                case "kill":
                    network.Drop(game);
                    (game, match) = (null, null);
                    break;
                // An ArgumentException, so that the table prints it and carries on.
                default: throw new ArgumentException("nobody knows this");
            }
        }

        /// <summary>He takes his place in a match that begins.</summary>
        public void Watch()
        {
            // Called at each update of the game. Comparing with the known match keeps it to one
            // subscription per match; a second would count each ball twice.
            if (PhysicsSceneManager.Instance is not { } now || now == match) return;
            // Set before TakeSeat, which needs it to see that somebody is playing.
            match = now;
            match.GamePlayStateChanged += (_, state) => { if (state == GamePlayState.eBallLoopInitiate) Balls++; };
            TakeSeat();
        }

        /// <summary>Tells which words have come since the last time.</summary>
        public void Read(double now)
        {
            if (game == null) return;
            game.Enter();
            // Line breaks become spaces so that what is read stays on one line of output.
            var words = Game.All<Widget>().Where(static each => each.Caption.Length > 0 && IsSeen(each)).Select(static each => each.Caption.Replace('\n', ' ')).ToHashSet();
            var news = words.Except(read).ToList();
            // Replaced, not added to: a caption that vanishes and comes again counts as news
            // again.
            read = words;
            // The second player's words are indented, so that the two stand in columns of their
            // own.
            if (news.Count > 0) Console.WriteLine(FormattableString.Invariant($"{now,6:0.0} {(Name == "a" ? "a" : "                              b")} {string.Join(" | ", news)}"));
        }

        /// <summary>
        /// Opacity multiplies up through the parents: a label at 0.5 in a window at 0.5 has 0.25
        /// and counts as unseen, even if its own value looks high enough.
        /// </summary>
        private static bool IsSeen(Widget widget)
        {
            var opacity = 1f;
            for (SceneObject? at = widget; at != null; at = at.Parent)
                if (at is Widget above) opacity *= above.Opacity;
            return opacity > 0.3f;
        }

        /// <summary>What he sees now. His window is that of the table.</summary>
        public SKBitmap Look(int width)
        {
            // The black ground is all that a killed seat shows, so the pair keeps its two halves.
            Raylib.BeginDrawing();
            Raylib.ClearBackground(Color.Black);
            if (game != null)
            {
                game.Enter();
                Renderer.Instance.Quality = Enum.TryParse<Quality>(Environment.GetEnvironmentVariable("QUALITY"), out var quality) ? quality : Quality.Medium;
                game.Draw();
            }
            // Read before EndDrawing, which swaps the buffers.
            var picture = Scenes.Film.Screen(width);
            Raylib.EndDrawing();
            return picture;
        }

        /// <summary>
        /// Starts a game, in the given folder or, with null, without one named. The scene and the
        /// Eyes are built straight after NewGame, without an Enter, and so count on the new game
        /// being the current one.
        /// </summary>
        private void Begin(string? from)
        {
            game = network.NewGame(seed, from);
            Log.Listener = (level, text) => { if (level != LogLevel.Info) Console.WriteLine($"{Name} complains: {text}"); };
            MainScene.LoadLoadingScene();
            var eyes = new SceneObject("Eyes");
            // Watch has to be called in later scenes too, not just while the loading scene stands.
            eyes.Persist();
            eyes.Add<Eyes>(each => each.Seat = this);
        }

        /// <summary>
        /// Gives this game's Person the match and the skill, or lets him rest. Outside a match a
        /// skill is only remembered until Watch comes here. The seat's game must be current.
        /// </summary>
        private void TakeSeat()
        {
            var person = Game.Service<Person>();
            if (skill == null) person.Rest();
            else if (IsPlaying) (person.Match, person.Skill, person.Seed) = (match!, skill, seed);
        }

        private void See(string words)
        {
            // Both games run on while he waits, up to 90 seconds of the network's time.
            if (!network.AdvanceUntil(() => game!.Sees(words), 90)) throw new TimeoutException($"{Name} never sees {words}");
        }

        private void Press(string words)
        {
            See(words);
            // What is pressed has come to rest.
            if (!network.AdvanceUntil(() => game!.Reaches(words), 20)) throw new TimeoutException($"{Name} cannot press {words}");
            // Half a second for both games to run. The advance may leave the other one current,
            // hence the Enter after it, before the place to click is worked out.
            network.Advance(0.5);
            game!.Enter();
            Doorstep.Agree();
            Click(game!.Reach(game!.See(words)));
        }

        private void Click(Vector2 at)
        {
            // Down and up are separate steps with time between them, as the game reads touches
            // only when it advances.
            Point(at, TouchPhase.Began);
            network.Advance(0.05);
            Point(at, TouchPhase.Ended);
            network.Advance(0.05);
        }

        private void Point(Vector2 at, TouchPhase phase)
        {
            ((HeadlessHost)game!.Host).Point(at, phase);
            network.Advance();
        }
    }

    private sealed class Eyes : Component
    {
        public Seat Seat { get; set; } = null!;

        protected override void OnUpdate() => Seat.Watch();
    }
}
