/*
 * Plays one match after another until enough legal balls are bowled, and checks each match with
 * the Scorer. The balls go to standard output as JSON lines, while faults, totals and tallies go
 * to standard error, so the lines can be piped elsewhere. One fault in any match makes Play return
 * false.
 */
using System.Diagnostics;
using System.Text.Json;
using System.Text.Json.Serialization;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>Plays short matches against the computer, as fast as the processor allows, and tells of every ball.</summary>
internal static class Overs
{
    private static readonly JsonSerializerOptions Form = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase, Converters = { new JsonStringEnumConverter() },
    };

    public static bool Play(Options options)
    {
        var skill = Skill.Of(options.Get("skill", "fair"));
        // The option is a percentage: 35 becomes 0.35. Without it, or below zero, the skill keeps
        // its own loft.
        if (options.Get("loft", -1) is >= 0 and var loft) skill = skill with { Loft = loft / 100f };
        var stadium = Enum.Parse<StadiumName>(options.Get("stadium", nameof(StadiumName.Outdoor_Jamaica)));
        var (count, seed) = (options.Get("count", 100), options.Get("seed", 1));
        var isQuiet = options.Get("only", "") == "shares";
        Tally[] tallies = [new("player"), new("computer")];
        var watch = Stopwatch.StartNew();
        var (legal, seconds, won, number, faults) = (0, 0.0, 0, 0, 0);
        // Extras don't count towards the goal, and it is checked only between matches, so 100
        // overs mean at least 600 legal balls.
        while (legal < count * 6)
        {
            number++;
            // The sides alternate, beginning with eBowlingTeam in match 1.
            var side = number % 2 == 0 ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam;
            var match = PlayedMatch.Play(seed + number - 1, skill, stadium, side, number, difficulty: options.Get("difficulty", 1), told: ball =>
            {
                if (!isQuiet) Console.WriteLine(JsonSerializer.Serialize(ball, Form));
            });
            foreach (var fault in Scorer.Check(match, stadium.ToString().StartsWith("Outdoor", StringComparison.Ordinal)).Concat(match.Complaints))
            {
                faults++;
                Console.Error.WriteLine($"match {number}, seed {seed + number - 1}: {fault}");
            }
            legal += match.Balls.Count(static ball => !ball.Result.IsExtra());
            seconds += match.Seconds;
            if (match.HasWon) won++;
            foreach (var tally in tallies) tally.Add(match);
        }
        Console.Error.WriteLine($"{legal / 6} overs, {won} of {number} matches won, {faults} faults, {seconds / watch.Elapsed.TotalSeconds:0} times real time");
        foreach (var tally in tallies) Console.Error.WriteLine(tally);
        return faults == 0;
    }
}
