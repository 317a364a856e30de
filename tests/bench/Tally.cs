/*
 * Adds up the balls of one side, match by match through Add, and turns the sums into averages and
 * shares when ToString is asked.
 */
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>What the balls of one side came to: in which shares, and whether its way of batting pays.</summary>
internal sealed class Tally(string side)
{
    private readonly SortedDictionary<string, int> results = [];
    private int balls, runs, wickets, innings;
    private double longest;

    public void Add(PlayedMatch match)
    {
        innings++;
        foreach (var ball in match.Balls)
        {
            // Taken before the side is checked, so the balls of both sides count for it.
            longest = Math.Max(longest, ball.Seconds);
            if (ball.Side != side) continue;
            balls++;
            runs += ball.Runs;
            if (ball.Out) wickets++;
            // Wickets, extras and boundaries go under the enum name without its first letter, eSix
            // as Six; the rest go under their runs, such as 2.
            var what = ball.Out || ball.Result.IsExtra() || ball.Result.IsBoundary() ? ball.Result.ToString()[1..] : $"{ball.Runs}";
            results[what] = results.GetValueOrDefault(what) + 1;
        }
    }

    /// <summary>
    /// The divisors are at least 1, so a tally without wickets still prints; the shares need no
    /// such guard, as results is empty while balls is zero.
    /// </summary>
    public override string ToString() =>
        $"{side}: {runs / (float)Math.Max(1, innings):0.0} runs an innings, {runs / (float)Math.Max(1, balls):0.00} a ball, {runs / (float)Math.Max(1, wickets):0.0} a wicket, longest ball {longest:0.0} s; "
        + string.Join(", ", results.OrderByDescending(static each => each.Value).Select(each => $"{each.Key} {100f * each.Value / balls:0.#} %"));
}
