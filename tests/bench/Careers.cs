/*
 * Runs many simulated careers through Seasons and judges them by its book. During the run a
 * callback prints how each group of players with the same habits has grown. Afterwards Watch
 * prints the income by source, goals nobody reached, faults and rewards still owed. It returns
 * true only when the book holds no fault and owes nothing; the growth figures don't affect that
 * result.
 */
using System.Diagnostics;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>A hundred players live through ninety days. Does everything end in time, is everything paid once, and how do they grow?</summary>
internal static class Careers
{
    public static bool Watch(Options options)
    {
        var (players, days) = (options.Get("players", 100), options.Get("days", 90));
        using var seasons = new Seasons(players, options.Get("seed", 1));
        var watch = Stopwatch.StartNew();
        Console.WriteLine("day  who             matches  won   trophies (least, middle, most)     coins               gems               legends        level  league");
        seasons.Live(days, day =>
        {
            // Of the days 1 to 90 only 10, 30, 60 and 90 get rows; the last day gets one whatever
            // its number.
            if (day % 30 != 0 && day != 10 && day != days) return;
            foreach (var group in seasons.Players.GroupBy(static player => player.Habits))
                Console.WriteLine($"{day,3}  {group.Key.Name,-15} {group.Average(static each => each.Matches),6:0}  {100 * group.Average(static each => each.Victories / (double)Math.Max(1, each.Matches)),3:0}%   "
                    + $"{Spread(group, static each => each.Me.CloudData.MaxTrophy),-30} {Spread(group, static each => each.Me.Currencies.Coins),-25} {Spread(group, static each => each.Me.Currencies.Gems),-18} "
                    + $"{Spread(group, static each => each.Me.Inventory.Characters.Count),-14} {group.Average(static each => each.Me.Inventory.Characters.OrderByDescending(static legend => legend.Level).Take(7).Average(static legend => legend.Level)),5:0.0}  "
                    + $"{Spread(group, static each => each.League.Tier)}");
        });
        var book = seasons.Book;
        Console.WriteLine($"\nper player and day, from               coins     gems");
        // Income is a total: 9000 coins from one source, for 100 players and 90 days, print as 1.
        foreach (var (source, (coins, gems)) in book.Income.OrderByDescending(static each => each.Value.Coins))
            Console.WriteLine($"{source,-35} {coins / (double)players / days,8:0}  {gems / (double)players / days,7:0.0}");
        Console.WriteLine($"\n{book.Broke} of {players} players once had too few coins for any match.");
        foreach (var what in seasons.NeverReached()) Console.WriteLine($"Nobody has reached {what}.");
        var owed = book.Owed.ToArray();
        // Only the first 40 are printed, faults before debts; the verdict below counts them all.
        foreach (var wrong in book.Faults.Concat(owed).Take(40)) Console.WriteLine($"FAULT: {wrong}");
        Console.WriteLine($"{book.PaidOnce.Count} rewards, {book.Faults.Count} faults, {owed.Length} rewards owed, {watch.Elapsed.TotalSeconds:0} s, {Process.GetCurrentProcess().TotalProcessorTime.TotalSeconds:0} of them at work");
        return book.Faults.Count == 0 && owed.Length == 0;
    }

    private static string Spread(IEnumerable<Career> group, Func<Career, int> of)
    {
        // Needs at least one value, which a group from GroupBy has. With four values the middle is
        // the third.
        var sorted = group.Select(of).Order().ToArray();
        return $"{sorted[0]}, {sorted[sorted.Length / 2]}, {sorted[^1]}";
    }
}
