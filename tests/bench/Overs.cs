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
        var stadium = Enum.Parse<StadiumName>(options.Get("stadium", nameof(StadiumName.Outdoor_Jamaica)));
        var (count, seed) = (options.Get("count", 100), options.Get("seed", 1));
        var watch = Stopwatch.StartNew();
        var (legal, seconds, won, number, faults) = (0, 0.0, 0, 0, 0);
        while (legal < count * 6)
        {
            number++;
            var side = number % 2 == 0 ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam;
            var match = PlayedMatch.Play(seed + number - 1, skill, stadium, side, number, static ball => Console.WriteLine(JsonSerializer.Serialize(ball, Form)));
            foreach (var fault in Scorer.Check(match, stadium.ToString().StartsWith("Outdoor", StringComparison.Ordinal)).Concat(match.Complaints))
            {
                faults++;
                Console.Error.WriteLine($"match {number}, seed {seed + number - 1}: {fault}");
            }
            legal += match.Balls.Count(static ball => !ball.Result.IsExtra());
            seconds += match.Seconds;
            if (match.HasWon) won++;
        }
        Console.Error.WriteLine($"{legal / 6} overs, {won} of {number} matches won, {faults} faults, {seconds / watch.Elapsed.TotalSeconds:0} times real time");
        return faults == 0;
    }
}
