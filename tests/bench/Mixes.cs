using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>Mixes what the sound card would get in whole matches, and looks at the samples: nobody has to listen to find a hole in it.</summary>
internal static class Mixes
{
    private const int Rate = 44100, Frame = Rate / 60;

    /// <summary>Below this nobody hears anything, and so many seconds of it are a hole.</summary>
    private const double Silent = 0.003, LongestHole = 0.5;

    /// <summary>Seconds after a moment in which its sound must have begun.</summary>
    private const double SecondsToAnswer = 1;

    public static bool Listen(Options options)
    {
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
            var (ear, waiting, block, quiet) = (new Ear(), new List<(string What, double At)>(), new float[Frame * 2], 0.0);
            play.Match.GamePlayStateChanged += (_, state) => Expect(state.ToString());
            play.Match.BallScored += () => Expect(play.Match.mScoreManager.currentBallResult.ToString());
            play.Match.BoundaryScored += result => Expect($"{result} at the rope");
            while (!isOver && Time.Now < 1500)
            {
                game.Advance();
                Array.Clear(block);
                ear.Hear(block);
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
                all += block.Length;
                sum += energy;
                quiet = Math.Sqrt(energy / block.Length) < Silent ? quiet + 1 / 60.0 : 0;
                if (quiet <= longest) continue;
                (longest, where) = (quiet, FormattableString.Invariant($"match {seed}, {Time.Now:0.0} s, {play.Match.mCurrentGamePlayState}"));
            }

            void Expect(string what)
            {
                if (!moments.TryGetValue(what, out var moment)) moments[what] = moment = new Moment();
                moment.Count++;
                waiting.Add((what, Time.Now));
            }
        }
        foreach (var (what, moment) in moments) Console.WriteLine($"{moment.Count,5} {what,-28} {moment}");
        Console.WriteLine(FormattableString.Invariant(
            $"loudness {Decibels(Math.Sqrt(sum / all)):0.0} dB, peak {Decibels(peak):0.0} dB, {100.0 * pressed / all:0.000} percent of the samples are pressed together"));
        Console.WriteLine(FormattableString.Invariant($"longest silence {longest:0.00} s ({where})"));
        return longest < LongestHole;

        static double Decibels(double amplitude) => 20 * Math.Log10(amplitude);
    }

    private sealed class Moment
    {
        private readonly Dictionary<string, int> answers = [];

        public int Count { get; set; }

        public void Answer(string clip) => answers[clip] = answers.GetValueOrDefault(clip) + 1;

        /// <summary>The most frequent first; takes of one sound count together.</summary>
        public override string ToString()
        {
            var sounds = answers.GroupBy(static each => each.Key.TrimEnd('a', 'b', 'c', '-'), static each => each.Value).Select(static each => (each.Key, Count: each.Sum()));
            return answers.Count == 0 ? "SILENT" : string.Join(", ", sounds.OrderByDescending(static each => each.Count).Take(9).Select(static each => $"{each.Key} {each.Count}"));
        }
    }

    /// <summary>Follows every source as the sound card does.</summary>
    private sealed class Ear
    {
        private readonly Dictionary<SoundSource, (SoundClip Clip, Voice Voice, float At)> heard = [];
        private readonly List<Voice> ending = [];

        /// <summary>What has begun in this frame.</summary>
        public List<string> Begun { get; } = [];

        public void Hear(Span<float> block)
        {
            Begun.Clear();
            var playing = Game.Service<SoundMixer>().Playing.ToHashSet();
            foreach (var (source, known) in heard.ToArray())
                if (!playing.Contains(source) || source.Clip != known.Clip || source.Position < known.At && !source.IsLooping)
                {
                    known.Voice.End(atOnce: known.At < known.Clip.Seconds - 0.05f);
                    ending.Add(known.Voice);
                    heard.Remove(source);
                }
            foreach (var source in playing)
            {
                if (!heard.TryGetValue(source, out var known))
                {
                    source.Clip!.Prepare().Wait();
                    Begun.Add(source.Clip.Name);
                    known = (source.Clip, new Voice(source.Clip), 0);
                    known.Voice.Seek(source.Position);
                }
                known.Voice.Follow(source);
                heard[source] = known with { At = source.Position };
                known.Voice.Mix(block, Rate);
            }
            for (var i = ending.Count - 1; i >= 0; i--)
                if (!ending[i].Mix(block, Rate)) ending.RemoveAt(i);
        }
    }
}
