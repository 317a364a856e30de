/*
 * Compares each ability and booster with play without it, and writes the findings as a Markdown
 * table with a row for each name and a column for each ground and side. Tabulate picks the trials,
 * sorts the results of CompareAll into cells and has Written build the whole text anew after each
 * comparison. It returns true only if Weigh found nothing wrong in any of them.
 */
using System.Text;
using Quorvale.Tests;

namespace Quorvale.Bench;

// All abilities and boosters, for both sides and on both kinds of ground, in one table: influences --table FILE
internal static partial class Influences
{
    /// <summary>
    /// The order here is that of the columns, and the index is part of each cell's key. The rule
    /// under the heading is written out for four of them and the names, so it must change along
    /// with this list.
    /// </summary>
    private static readonly (StadiumName Ground, string Side)[] Columns =
    [
        (StadiumName.Outdoor_Jamaica, "player"), (StadiumName.Outdoor_Jamaica, "computer"), (StadiumName.Indoor_Kolkata, "player"),
        (StadiumName.Indoor_Kolkata, "computer"),
    ];

    private static bool Tabulate(string file, Options options)
    {
        var only = options.Get("only", "");
        // Trials without ability or booster are left out, and so are those that On doesn't bring
        // to the column's ground.
        var tried = Columns.SelectMany(column => All().Where(each => each.Side == column.Side
            && (each.Trial.Ability, each.Trial.Batting, each.Trial.Bowling) != default && (only == "" || only.Split(',').Contains(each.Trial.Name)))
            .Select(each => each.On(column.Ground)).Where(each => each.Ground == column.Ground)).ToArray();
        var (cells, faults, done) = (new Dictionary<(string Name, int Column), List<string>>(), 0, 0);
        foreach (var (each, before, now) in CompareAll(tried, options.Get("balls", 250), options.Get("threads", 4)))
        {
            var (kept, others, wrong) = Weigh(each, before, now);
            var cell = (each.Trial.Name, Array.IndexOf(Columns, (each.Ground, each.Side)));
            // Several comparisons can fall into one cell, and their findings are then joined.
            if (!cells.TryGetValue(cell, out var found)) cells[cell] = found = [];
            found.AddRange(kept);
            // What moves before the stroke without a promise is a fault, too.
            found.AddRange(others.Where(static other => other[0] == '?'));
            (faults, done) = (faults + wrong, done + 1);
            // Whoever stops it keeps what is known by then.
            File.WriteAllText(file, Written(tried, cells, $"{done} of {tried.Length} comparisons, {faults} faults."));
            Console.WriteLine($"{done}/{tried.Length} {each.Trial.Name} {each.Side} {each.Ground}: {string.Join(", ", kept)}");
        }
        return faults == 0;
    }

    private static string Written(Tried[] tried, Dictionary<(string Name, int Column), List<string>> cells, string end)
    {
        var text =
            new StringBuilder("Each figure without it and with it, where the side of the column bats. `!` it was promised and did not move, `?` it moved before the stroke and nobody had promised it.\n\n");
        text.Append("| | ").AppendJoin(" | ", Columns.Select(static column => $"{column.Side}, {(Tried.IsHall(column.Ground) ? "hall" : "grass")}"))
            .Append(" |\n|---|---|---|---|---|\n");
        // An empty cell has had no comparison yet, while "seen only" means that it was compared
        // and nothing was noted.
        foreach (var name in tried.Select(static each => each.Trial.Name).Distinct())
            text.Append($"| {name} | ").AppendJoin(" | ", Columns.Select((_, column) => cells.TryGetValue((name, column), out var found)
                ? found.Count > 0 ? string.Join("<br>", found) : "seen only" : "")).Append(" |\n");
        return text.Append('\n').Append(end).Append('\n').ToString();
    }
}
