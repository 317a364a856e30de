using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>Lets two scripted players meet again and again, each at a device of his own, and counts who wins.</summary>
internal static class Duels
{
    public static bool Play(Options options)
    {
        var (one, two) = (Skill.Of(options.Get("first", "good")), Skill.Of(options.Get("second", "fair")));
        var (count, seed) = (options.Get("count", 100), options.Get("seed", 1));
        int[] wins = [0, 0, 0], runs = [0, 0], balls = [0, 0], outs = [0, 0];
        var faults = 0;
        for (var i = 0; i < count; i++)
        {
            // Neither the better squad nor the toss may decide.
            var swapped = i % 2 == 1;
            var duel = Duel.Play(seed + i / 2, swapped ? two : one, swapped ? one : two);
            if (duel.FirstHasWon is null || !duel.FirstBook.SequenceEqual(duel.SecondBook))
            {
                faults++;
                Console.Error.WriteLine($"match {i + 1}, seed {seed + i / 2}: the two devices tell of different matches.");
            }
            Count(duel.FirstBook, swapped ? 1 : 0);
            wins[duel.FirstHasWon == true ? swapped ? 1 : 0 : duel.SecondHasWon == true ? swapped ? 0 : 1 : 2]++;
        }
        Console.WriteLine($"{one.Name} {wins[0]}, {two.Name} {wins[1]}, ties {wins[2]}, {faults} faults");
        foreach (var (who, i) in new[] { (one, 0), (two, 1) })
            Console.WriteLine($"{who.Name}: {runs[i] / (double)count:0.0} runs an innings, {runs[i] / (double)balls[i]:0.00} a ball, out every {balls[i] / Math.Max(outs[i], 1.0):0} balls");
        return faults == 0;

        // Each line ends with the score after the ball; where it falls, the other side has come in.
        void Count(List<string> book, int side)
        {
            var before = (Runs: 0, Wickets: 0);
            foreach (var line in book)
            {
                var score = line.Split(' ')[2].Split('/');
                var now = (Runs: int.Parse(score[0]), Wickets: int.Parse(score[1]));
                if (now.Runs < before.Runs || now.Wickets < before.Wickets) (side, before) = (1 - side, default);
                runs[side] += now.Runs - before.Runs;
                outs[side] += now.Wickets - before.Wickets;
                balls[side]++;
                before = now;
            }
        }
    }
}
