/*
 * Plays whole matches without a window and mixes, frame by frame, what their sources would sound
 * like. Ear keeps a voice for each playing source, adds them all into one block and reports their
 * energies to Levels; Listen searches that block for clicks, peaks and silence, and notes which
 * clips begin soon after each moment of play. Moments, levels and clicks are gathered over all
 * matches, while the ear and the current silence start anew with each. Only the longest silence
 * decides the result; the rest is printed for reading.
 */
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>Mixes what the sound card would get in whole matches, and looks at the samples: nobody has to listen to find a hole in it.</summary>
internal static class Mixes
{
    /// <summary>
    /// 44100 / 60 = 735 samples for each ear, so a block for both holds 1470 floats, left and right
    /// by turns.
    /// </summary>
    private const int Rate = 44100, Frame = Rate / 60;

    /// <summary>Below this nobody hears anything, and so many seconds of it are a hole.</summary>
    private const double Silent = 0.003, LongestHole = 0.5;

    /// <summary>Seconds after a moment in which its sound must have begun.</summary>
    private const double SecondsToAnswer = 1;

    /// <summary>Samples that jump so much farther than those around them are a click.</summary>
    private const float Click = 0.12f, TimesUsual = 14;

    /// <param name="options">With --save FILE.wav one can listen to the first match.</param>
    public static bool Listen(Options options)
    {
        var (levels, after, clicks) = (new Levels(), new SortedDictionary<string, List<double>>(), new List<string>());
        using var tape = options.Get("save", "") is { Length: > 0 } file ? new Tape(file, Rate) : null;
        var (moments, longest, where) = (new SortedDictionary<string, Moment>(), 0.0, "");
        var (peak, pressed, all, sum) = (0f, 0L, 0L, 0.0);
        for (var match = 0; match < options.Get("count", 4); match++)
        {
            var seed = options.Get("seed", 1) + match;
            using var game = HeadlessHost.Start(seed);
            var play = PlayedMatch.Begin(seed);
            play.Match.Sounds = SoundManager.Instance;
            var isOver = false;
            play.Finished += _ => isOver = true;
            var (ear, waiting, block, quiet) = (new Ear(levels), new List<(string What, double At)>(), new float[Frame * 2], 0.0);
            // Ten seconds before zero, so that at the start neither the seconds after a result nor
            // the pause between two clicks seems to be running.
            var (decided, lastClick) = (("", -10.0), -10.0);
            play.Match.GamePlayStateChanged += (_, state) => Expect(state.ToString());
            play.Match.BallScored += () =>
            {
                var result = play.Match.mScoreManager.currentBallResult;
                Expect(result.ToString());
                // Only a man out or a boundary opens the seconds in which the crowd's loudness is
                // taken; other results leave the last one standing.
                if (result.IsOut()) decided = (result.ToString(), Time.Now);
            };
            play.Match.BoundaryScored += result =>
            {
                Expect($"{result} at the rope");
                decided = (result.ToString(), Time.Now);
            };
            // A match that does not finish is left after 1500 seconds of its own time.
            while (!isOver && Time.Now < 1500)
            {
                game.Advance();
                // Hear adds to what is in the block, so the last frame has to go first.
                Array.Clear(block);
                ear.Hear(block);
                if (match == 0) tape?.Write(block);
                // At most one click in half a second is noted, so one crackle does not fill the
                // list.
                if (FindClick(block) is { } jump && Time.Now - lastClick > 0.5)
                {
                    lastClick = Time.Now;
                    clicks.Add(FormattableString.Invariant($"{jump:0.00} in match {seed}, {Time.Now:0.00} s, {play.Match.mCurrentGamePlayState}, among {string.Join(' ', ear.Names)}"));
                }
                // A clip answers every moment that still waits, so it may count for several.
                // Moments are reported during Advance, before Hear, so a sound that begins in the
                // same frame counts too.
                foreach (var clip in ear.Begun)
                    foreach (var (what, _) in waiting) moments[what].Answer(clip);
                waiting.RemoveAll(each => Time.Now - each.At > SecondsToAnswer);
                var energy = 0.0;
                foreach (var sample in block)
                {
                    peak = MathF.Max(peak, MathF.Abs(sample));
                    if (MathF.Abs(sample) > 0.7f) pressed++;
                    energy += sample * sample;
                }
                if (Time.Now - decided.Item2 < SecondsOfRoar)
                {
                    // One mean energy for each frame, about 240 for each result in the four
                    // seconds.
                    if (!after.TryGetValue(decided.Item1, out var heard)) after[decided.Item1] = heard = [];
                    heard.Add(energy / block.Length);
                }
                all += block.Length;
                sum += energy;
                // The root of the mean square judges the whole frame. Each silent frame adds a
                // sixtieth of a second and a single louder one starts again from 0, so about
                // thirty in a row make a hole.
                quiet = Math.Sqrt(energy / block.Length) < Silent ? quiet + 1 / 60.0 : 0;
                if (quiet <= longest) continue;
                (longest, where) = (quiet, FormattableString.Invariant($"match {seed}, {Time.Now:0.0} s, {play.Match.mCurrentGamePlayState}"));
            }

            void Expect(string what)
            {
                // The Moment is shared by all matches, the waiting entry belongs to this one.
                if (!moments.TryGetValue(what, out var moment)) moments[what] = moment = new Moment();
                moment.Count++;
                waiting.Add((what, Time.Now));
            }
        }
        foreach (var (what, moment) in moments) Console.WriteLine($"{moment.Count,5} {what,-28} {moment}");
        // Energies are averaged before the root is taken, since decibels cannot be averaged
        // directly. Sorted, the entry at a tenth of the count marks the quietest tenth.
        foreach (var (result, heard) in after)
            Console.WriteLine(FormattableString.Invariant($"in the {SecondsOfRoar} s after {result}: {Decibels(Math.Sqrt(heard.Average())):0.0} dB, a tenth of it below {Decibels(Math.Sqrt(heard.Order().ElementAt(heard.Count / 10))):0.0} dB"));
        levels.Tell();
        foreach (var click in clicks.Take(12)) Console.WriteLine($"click of {click}");
        Console.WriteLine(FormattableString.Invariant(
            $"{clicks.Count} clicks, loudness {Decibels(Math.Sqrt(sum / all)):0.0} dB, peak {Decibels(peak):0.0} dB, {100.0 * pressed / all:0.000} percent of the samples are pressed together"));
        Console.WriteLine(FormattableString.Invariant($"longest silence {longest:0.00} s ({where})"));
        return longest < LongestHole;

        // Full amplitude 1 gives 0 dB, 0.1 gives -20 dB and the limit of 0.003 about -50 dB.
        static double Decibels(double amplitude) => 20 * Math.Log10(amplitude);
    }

    private const double SecondsOfRoar = 4;

    /// <summary>A single sample that leaves its neighbours, and comes from nothing that crackles anyway.</summary>
    private static float? FindClick(ReadOnlySpan<float> block)
    {
        const int around = 24;
        // Even places only, which is one ear, so a sample is compared with its own neighbour and
        // not with the other ear. Starting at 50 keeps the earliest place read below, i - 48 - 2,
        // at 0.
        for (var i = around * 2 + 2; i + around * 2 < block.Length; i += 2)
        {
            var jump = MathF.Abs(block[i] - block[i - 2]);
            if (jump < Click) continue;
            var usual = 0f;
            // The steps next to the jump are left out, or the click would raise the very average
            // it is measured by. A jump of 0.2 among steps of 0.01 is 20 times the usual and
            // counts; among steps of 0.02 it is 10 times and does not.
            for (var j = i - around * 2; j < i + around * 2; j += 2)
                if (Math.Abs(j - i) > 4) usual += MathF.Abs(block[j] - block[j - 2]) / (around * 2);
            if (jump > usual * TimesUsual) return jump;
        }
        return null;
    }

    /// <summary>How loud each kind of sound is while one hears it, and how far it stands above all else.</summary>
    private sealed class Levels
    {
        /// <summary>
        /// Beginnings of clip names, and their order counts: KindOf takes the first kind that fits,
        /// and "crowd-six" begins with "crowd" as well, so the songs must stay behind the murmur
        /// and the roars.
        /// </summary>
        private static readonly Dictionary<string, string[]> Kinds = new()
        {
            ["the speaker"] = ["say"], ["bat on ball"] = ["bat-firm", "bat-hard", "bat-soft", "bat-edge"], ["murmur"] = ["crowd-murmur"],
            ["roars"] = ["crowd-four", "crowd-six", "crowd-victory", "crowd-ooh", "crowd-party"], ["songs, claps"] = ["crowd"], ["answers"] = ["answer"],
            ["stumps"] = ["stumps"], ["boards"] = ["board", "zone"], ["music"] = ["sting", "last"], ["drone, fireworks"] = ["drone", "fireworks"],
            ["powers"] = ["power"],
            ["steps"] = ["step"], ["bounces"] = ["bounce"], ["gloves"] = ["gloves"], ["swishes"] = ["swish"], ["taps"] = ["bat-tap"],
        };

        /// <summary>Frames in which one judges a loudness.</summary>
        private const int Window = 6;

        /// <summary>
        /// Own is a ring with the energy of the last six frames; Loud and Above grow by one entry,
        /// in decibels, for each frame in which the kind is heard.
        /// </summary>
        private readonly Dictionary<string, (double[] Own, List<double> Loud, List<double> Above)> kinds = [];
        private readonly double[] whole = new double[Window];
        private int frame;

        /// <summary>
        /// Without a fitting kind the default pair has a null key, which becomes "all else".
        /// </summary>
        public static string KindOf(string clip) =>
            Kinds.FirstOrDefault(kind => Array.Exists(kind.Value, start => clip.StartsWith(start, StringComparison.Ordinal))).Key ?? "all else";

        /// <summary>
        /// Called for each source of a frame, before Next; sources of one kind add up in the same
        /// slot of the ring.
        /// </summary>
        public void Add(string kind, double energy)
        {
            if (!kinds.TryGetValue(kind, out var known)) kinds[kind] = known = (new double[Window], [], []);
            known.Own[frame % Window] += energy;
            whole[frame % Window] += energy;
        }

        public void Next()
        {
            var all = whole.Sum() / Window;
            foreach (var (_, (own, loud, above)) in kinds)
            {
                var mean = own.Sum() / Window;
                // Frames in which the kind is hardly heard are left out, or long stretches of
                // quiet would pull its usual loudness down.
                if (Math.Sqrt(mean) > Silent * 2)
                {
                    loud.Add(10 * Math.Log10(mean));
                    // What remains without this kind is all else. A mean of 0.01 in a whole of
                    // 0.011 leaves 0.001, so it stands 10 dB above. The floor keeps a kind that
                    // sounds alone from dividing by zero.
                    above.Add(10 * Math.Log10(mean / Math.Max(all - mean, 1e-7)));
                }
                // Add only adds, so the slot of the coming frame is emptied here: after frame 5
                // that is slot 0, with the energy of six frames ago. The number of the frame moves
                // on after the loop, so that all kinds use the same one.
                own[(frame + 1) % Window] = 0;
            }
            whole[++frame % Window] = 0;
        }

        public void Tell()
        {
            foreach (var (kind, (_, loud, above)) in kinds.OrderBy(static each => each.Key))
            {
                if (loud.Count == 0) continue;
                loud.Sort();
                above.Sort();
                Console.WriteLine(FormattableString.Invariant($"{kind,-24} {loud.Count / 60.0,7:0} s; usually {loud[loud.Count / 2]:0.0} dB, loudest {loud[loud.Count * 98 / 100]:0.0} dB; above all else by {above[above.Count / 2]:0.0} dB, at its clearest {above[above.Count * 9 / 10]:0.0} dB, a tenth of it below {above[above.Count / 10]:0.0} dB"));
            }
        }
    }

    private sealed class Tape : IDisposable
    {
        private readonly BinaryWriter file;
        private readonly LevelHand hand = new();

        public Tape(string path, int rate)
        {
            file = new BinaryWriter(File.Create(path));
            // A WAV header of 44 bytes for plain samples: two channels of 16 bits make 4 bytes a
            // step and rate * 4 a second. Both lengths stay zero until Dispose knows them. The u8
            // literals matter, for BinaryWriter would put a length before a string.
            file.Write("RIFF\0\0\0\0WAVEfmt "u8);
            file.Write(16);
            file.Write((short)1);
            file.Write((short)2);
            file.Write(rate);
            file.Write(rate * 4);
            file.Write((short)4);
            file.Write((short)16);
            file.Write("data\0\0\0\0"u8);
        }

        public void Write(ReadOnlySpan<float> block)
        {
            // The caller goes on to measure the block, so the level is held on a copy.
            Span<float> heard = stackalloc float[block.Length];
            block.CopyTo(heard);
            hand.Hold(heard);
            foreach (var sample in heard) file.Write((short)(sample * short.MaxValue));
        }

        public void Dispose()
        {
            // The first length leaves out the 8 bytes up to its own end, the second the whole
            // header. One block of 1470 samples makes a file of 2984 bytes, so 2976 and 2940 are
            // written. Without Dispose both remain zero.
            var length = (int)file.BaseStream.Length;
            file.Seek(4, SeekOrigin.Begin);
            file.Write(length - 8);
            file.Seek(40, SeekOrigin.Begin);
            file.Write(length - 44);
            file.Dispose();
        }
    }

    private sealed class Moment
    {
        private readonly Dictionary<string, int> answers = [];

        public int Count { get; set; }

        public void Answer(string clip) => answers[clip] = answers.GetValueOrDefault(clip) + 1;

        /// <summary>The most frequent first; takes of one sound count together.</summary>
        public override string ToString()
        {
            // "step-a" and "step-b" both become "step", and their counts are added.
            var sounds = answers.GroupBy(static each => each.Key.TrimEnd('a', 'b', 'c', '-'), static each => each.Value)
                .Select(static each => (each.Key, Count: each.Sum()));
            return answers.Count == 0 ? "SILENT"
                : string.Join(", ", sounds.OrderByDescending(static each => each.Count).Take(9).Select(static each => $"{each.Key} {each.Count}"));
        }
    }

    /// <summary>Follows every source as the sound card does.</summary>
    private sealed class Ear(Levels levels)
    {
        private readonly float[] alone = new float[Frame * 2];

        public IEnumerable<string> Names => heard.Values.Select(static each => each.Clip.Name);

        /// <summary>
        /// At is the position of the source in the last frame, by which a new start of the same
        /// clip is recognised.
        /// </summary>
        private readonly Dictionary<SoundSource, (SoundClip Clip, Voice Voice, float At)> heard = [];
        /// <summary>
        /// Voices whose source has stopped or gone on to something else, but which still sound.
        /// </summary>
        private readonly List<Voice> ending = [];

        /// <summary>What has begun in this frame.</summary>
        public List<string> Begun { get; } = [];

        public void Hear(Span<float> block)
        {
            Begun.Clear();
            var playing = Game.Service<SoundMixer>().Playing.ToHashSet();
            // A source is let go when it no longer plays, has another clip, or has jumped back
            // without looping, which means that it was started again. In the last two cases the
            // loop below takes it up as new, with a fresh voice.
            foreach (var (source, known) in heard.ToArray())
                if (!playing.Contains(source) || source.Clip != known.Clip || source.Position < known.At && !source.IsLooping)
                {
                    // Cut off early, a voice dies away; within the last 0.05 seconds it may play
                    // out. A clip of 2 seconds last seen at 1.97 plays out, at 1.5 it fades.
                    if (known.At < known.Clip.Seconds - 0.05f) known.Voice.DieAway(source.IsPlaying ? source.RingsOut : 0.01f);
                    else known.Voice.PlayOut();
                    ending.Add(known.Voice);
                    heard.Remove(source);
                }
            foreach (var source in playing)
            {
                if (!heard.TryGetValue(source, out var known))
                {
                    // Waits for the samples, so that the result does not hang on how fast a clip
                    // is loaded.
                    source.Clip!.Prepare().Wait();
                    Begun.Add(source.Clip.Name);
                    known = (source.Clip, new Voice(source.Clip), 0);
                    // The source may have moved on before it is first seen here, so the voice
                    // begins where the source is.
                    known.Voice.Seek(source.Position);
                }
                known.Voice.Follow(source);
                heard[source] = known with { At = source.Position };
                // Each voice is mixed by itself first, because its own energy can no longer be
                // told once it is in the block.
                Array.Clear(alone);
                known.Voice.Mix(alone, Rate);
                var energy = 0.0;
                for (var i = 0; i < alone.Length; i++)
                {
                    block[i] += alone[i];
                    energy += alone[i] * alone[i];
                }
                levels.Add(Levels.KindOf(known.Clip.Name), energy / alone.Length);
            }
            // Once a frame, after all sources have been added. The voices that are ending come
            // later: they are in the block but not in the levels.
            levels.Next();
            // Backwards, so that removing one does not shift those still to come; Mix returns
            // false when a voice has nothing left.
            for (var i = ending.Count - 1; i >= 0; i--)
                if (!ending[i].Mix(block, Rate)) ending.RemoveAt(i);
        }
    }
}
