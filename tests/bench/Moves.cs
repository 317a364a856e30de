/*
 * Plays a series of matches on a HeadlessHost, one seed each, and counts the oddities that a
 * FieldWatch reports as it looks after each frame. The public method owns the dictionary and hands
 * it to each match, so the counts add up over all seeds. At the end they are printed, the most
 * frequent first.
 */
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>Who moves oddly on the field, how often, and when first.</summary>
internal static class Moves
{
    public static void Watch(Options options)
    {
        var seen = new Dictionary<string, (int Count, string First)>();
        var stadium = Enum.Parse<StadiumName>(options.Get("stadium", nameof(StadiumName.Outdoor_Jamaica)));
        for (var match = 0; match < options.Get("count", 24); match++) Watch(options.Get("seed", 1) + match, stadium, seen);
        foreach (var (what, (count, first)) in seen.OrderByDescending(static each => each.Value.Count))
            Console.WriteLine($"{count,6}  {what}   first: {first}");
    }

    private static void Watch(int seed, StadiumName stadium, Dictionary<string, (int, string)> seen)
    {
        using var game = HeadlessHost.Start(seed);
        var play = PlayedMatch.Begin(seed, stadium);
        var isOver = false;
        play.Finished += _ => isOver = true;
        var watch = new FieldWatch(play.Match, (who, role, what) =>
        {
            var key = $"{role} {what} in {who.CurrentState}, {play.Match.mCurrentGamePlayState}";
            // The fallback text counts only for a new key. Later reports write the stored text
            // back, so the first sighting stays.
            var (count, first) = seen.GetValueOrDefault(key,
                (0, FormattableString.Invariant($"match {seed}, {Time.Now:0.00} s, ball {play.Match.Innings.ballCounter}, {who.GetMyCharacterId}")));
            seen[key] = (count + 1, first);
        });
        while (!isOver && Time.Now < 1500)
        {
            game.Advance();
            watch.Look();
        }
    }
}
