using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>Lets two scripted players meet again and again, each at a device of his own, and counts who wins.</summary>
internal static class Duels
{
    public static bool Play(Options options)
    {
        var (one, two) = (Skill.Of(options.Get("first", "good")), Skill.Of(options.Get("second", "fair")));
        var (count, seed) = (options.Get("count", 100), options.Get("seed", 1));
        int[] wins = [0, 0, 0];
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
            wins[duel.FirstHasWon == true ? swapped ? 1 : 0 : duel.SecondHasWon == true ? swapped ? 0 : 1 : 2]++;
        }
        Console.WriteLine($"{one.Name} {wins[0]}, {two.Name} {wins[1]}, ties {wins[2]}, {faults} faults");
        return faults == 0;
    }
}
