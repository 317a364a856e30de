/*
 * Builds one HTML page with SVG bars out of the daily sums. Write keeps the last 30 days, lets
 * Tiles and ByDay draw the head of the page from the single days, then adds the days together and
 * hands each plot to Bars. Plots of interest to players come first; the rest go into a part that
 * is folded away. All methods append to the same StringBuilder, so the order of calls is the order
 * on the page.
 */
using System.Globalization;
using System.Net;
using System.Text;

namespace Quorvale.Backend;

/// <summary>The figures as a page with plots, for whoever runs the backend: open it in a browser on the same machine.</summary>
internal static class FiguresPage
{
    /// <summary>
    /// Row is the height of one bar with its gap, in units of the drawing. The sentences on the
    /// page name the 30 days in words of their own and must change together with Days.
    /// </summary>
    private const int Days = 30, MostBars = 24, Row = 26;

    /// <summary>What a player wants to read, in this order. All the rest is for whoever looks after the server.</summary>
    private static readonly string[] First =
        [Figures.RunsHit, Figures.ShotsMet, Figures.RunsGiven, Figures.Wickets, Figures.Speed, Figures.InTours, Figures.Raised, Figures.Minutes,
            Figures.CoinsWon, Figures.CoinsSpent, Figures.GemsWon, Figures.GemsSpent, Figures.Fun, Figures.Reasons, Figures.Stars];

    /// <summary>
    /// The label is kept as it was stored, with zeros in front; Bars makes it readable only when
    /// drawing.
    /// </summary>
    private sealed record Bar(string Label, long Count);

    public static string Write(IEnumerable<(string Day, string Plot, string Label, long Count)> counts, DateOnly today)
    {
        // From the oldest day to today: ago = 0 gives the day 29 days back, ago = 29 today itself.
        // The form must be the one in which Figures writes its days, for they are compared as
        // text.
        var days = Enumerable.Range(0, Days).Select(ago => today.AddDays(ago - Days + 1).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture)).ToArray();
        // Held in an array because it is gone through several times below, while the counts may
        // come straight from the store.
        var all = counts.Where(each => days.Contains(each.Day)).ToArray();
        var page = new StringBuilder("""
            <!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>Quorvale: figures</title>
            <style>
            body { font: 16px/1.4 Rubik, sans-serif; background: #fff3dc; color: #16224f; margin: 0 auto; padding: 28px 24px; max-width: 1240px; }
            h1, h2, b { font-family: "Lilita One", Rubik, sans-serif; font-weight: 800; margin: 0; }
            h2 { font-size: 18px; margin-bottom: 10px; }
            p { margin: 4px 0 22px; color: #56618a; }
            .tiles { display: flex; flex-wrap: wrap; gap: 14px; margin-bottom: 18px; }
            .tiles div { flex: 1 1 130px; background: #1763d6; color: #fff; border-radius: 18px; padding: 14px 18px; border-bottom: 6px solid #0b3688; }
            .tiles b { display: block; font-size: 32px; line-height: 1.1; }
            main { columns: 3 340px; column-gap: 18px; }
            section { break-inside: avoid; background: #fff; border-radius: 18px; padding: 16px 18px; margin-bottom: 18px; border-bottom: 6px solid #d9be90; }
            svg { display: block; width: 100%; font-size: 14px; fill: #16224f; }
            summary { cursor: pointer; margin: 10px 0 18px; color: #56618a; }
            </style>
            <h1>How Quorvale is played here</h1>
            """);
        if (all.Length == 0) return page.Append("<p>Nobody has played in the last 30 days.</p></html>").ToString();

        page.Append("<p>The last 30 days. Only sums are kept, no single players.</p>");
        Tiles(page, all);
        // A lookup gives an empty group for a day without matches, where a dictionary would throw.
        ByDay(page, "Matches, day by day", days,
            all.Where(static each => each.Plot == Figures.Matches).ToLookup(static each => each.Day, static each => new Bar(each.Label, each.Count)));
        page.Append("<main>");
        // The days are summed up for each label. Sorting by ordinal text is what makes "step 02"
        // come before "step 10".
        var plots = all.Where(static each => each.Plot != Figures.Matches).GroupBy(static each => each.Plot)
            .ToDictionary(static plot => plot.Key, static plot => plot.GroupBy(static each => each.Label)
            .Select(static bar => new Bar(bar.Key, bar.Sum(static each => each.Count))).OrderBy(static bar => bar.Label, StringComparer.Ordinal).ToArray());
        // Only plots that have counts, in the order of First, and after them the questions that
        // players were asked.
        string[] first = [.. First.Where(plots.ContainsKey), .. plots.Keys.Where(static name => name.StartsWith(Figures.Asked, StringComparison.Ordinal))];
        // It stands as a part in the plot of the matches.
        var won = plots.GetValueOrDefault(Figures.WonInTours)?.ToDictionary(static bar => bar.Label, static bar => bar.Count);
        // Has to go before the folded part is written, which takes up whatever is left in plots.
        plots.Remove(Figures.WonInTours);
        // An empty dictionary differs from null here: if no tour was ever won, the bars still say
        // 0 %, while null leaves percentages out.
        foreach (var name in first) Bars(page, name, plots[name], name == Figures.InTours ? won ?? [] : null);
        page.Append("</main><details><summary>For whoever looks after this server</summary><main>");
        foreach (var name in plots.Keys.Except(first).Order(StringComparer.Ordinal)) Bars(page, name, plots[name]);
        return page.Append("</main></details></html>").ToString();
    }

    private static void Tiles(StringBuilder page, (string Day, string Plot, string Label, long Count)[] all)
    {
        // The days are those on which anything was counted, not only matches.
        var (matches, won, days) = (Sum(Figures.Matches), Sum(Figures.Matches, Figures.Won), all.Select(static each => each.Day).Distinct().Count());
        (string Value, string Name)[] tiles =
        [
            (Number(matches), matches == 1 ? "match" : "matches"), (matches == 0 ? "-" : $"{100 * won / matches} %", "won"),
            (Number(Sum(Figures.RunsHit, "4")), "fours hit"), (Number(Sum(Figures.RunsHit, "6")), "sixes hit"), (Number(Sum(Figures.Wickets)), "wickets"),
            (Number(days), days == 1 ? "day with cricket" : "days with cricket"),
        ];
        page.Append("<div class='tiles'>");
        // Nothing needs escaping here, as the values are numbers and the names are written above.
        foreach (var (value, name) in tiles) page.Append($"<div><b>{value}</b>{name}</div>");
        page.Append("</div>");

        long Sum(string plot, string? label = null) =>
            all.Where(each => each.Plot == plot && (label == null || each.Label == label)).Sum(static each => each.Count);
    }

    /// <summary>A column for each day: won below, all others above.</summary>
    private static void ByDay(StringBuilder page, string title, string[] days, ILookup<string, Bar> counts)
    {
        // Width is the room for one day, Height that of the tallest column. The 44 units more hold
        // the number above and the date below.
        const int Width = 38, Height = 110;
        // One scale for all days; at least 1, so that a month without matches divides by 1 and not
        // by 0.
        var most = Math.Max(1, days.Max(day => counts[day].Sum(static bar => bar.Count)));
        page.Append($"<section><h2>{title}</h2><svg viewBox='0 0 {Width * days.Length} {Height + 44}'>");
        for (var i = 0; i < days.Length; i++)
        {
            var (won, sum) = (counts[days[i]].Where(static bar => bar.Label == Figures.Won).Sum(static bar => bar.Count),
                counts[days[i]].Sum(static bar => bar.Count));
            // Multiplied before dividing, as these are whole numbers. With most = 10, 5 matches
            // and 2 won, the column is 55 high and its green part 22, which leaves 33 for the red
            // above it.
            var (x, whole, green) = (i * Width + 6, (int)(sum * Height / most), (int)(won * Height / most));
            page.Append($"<rect x='{x}' y='{20 + Height - whole}' width='{Width - 12}' height='{whole - green}' fill='#d3293a'/><rect x='{x}' y='{20 + Height - green}' width='{Width - 12}' height='{green}' fill='#4cc42e'/>");
            if (sum > 0) page.Append($"<text x='{x + Width / 2 - 6}' y='{14 + Height - whole}' text-anchor='middle'>{sum}</text>");
            // Each fifth day, counted so that the last date is today's. The year is cut off.
            if (i % 5 == 4) page.Append($"<text x='{x + Width / 2 - 6}' y='{Height + 40}' text-anchor='middle' fill='#56618a'>{days[i][5..]}</text>");
        }
        page.Append("</svg><span style='color:#1c7a1f'>won</span> and <span style='color:#d3293a'>not won</span></section>");
    }

    /// <param name="parts">How much of each bar is green.</param>
    private static void Bars(StringBuilder page, string title, Bar[] bars, Dictionary<string, long>? parts = null)
    {
        // Labels end 8 units before Left, bars reach at most to 300, and the remaining 60 of the
        // 360 are for the number.
        const int Left = 150, Width = 150, MostLetters = 19;
        // Max throws on an empty array, so a plot must have at least one bar; the groups made in
        // Write always do. Sums can be 0, hence the 1.
        var most = Math.Max(1, bars.Max(static bar => bar.Count));
        // Up to 24 bars keep the order of their labels. Beyond that only the largest are shown,
        // the largest first.
        var shown = bars.Length <= MostBars ? bars : [.. bars.OrderByDescending(static bar => bar.Count).Take(MostBars)];
        page.Append($"<section><h2>{WebUtility.HtmlEncode(title)}</h2><svg viewBox='0 0 360 {shown.Length * Row}'>");
        for (var i = 0; i < shown.Length; i++)
        {
            // At least 2 units, so that a small count stays visible: 3 of 1000 would come out as
            // 0.
            var (y, length) = (i * Row, Math.Max(2, (int)(shown[i].Count * Width / most)));
            // "05" becomes "5", "0040 ms" becomes "40 ms", and "000 km/h" keeps one zero. "step
            // 02" stays, as it does not begin with a zero.
            var label = Readable(shown[i].Label);
            if (label.Length > MostLetters) label = label[..(MostLetters - 1)] + "…";
            // Looked up by the stored label, not by the shortened one that is shown.
            var part = parts?.GetValueOrDefault(shown[i].Label) ?? 0;
            // Title and label are escaped because some of them hold words that games have sent.
            page.Append($"<text x='{Left - 8}' y='{y + 17}' text-anchor='end'>{WebUtility.HtmlEncode(label)}</text><rect x='{Left}' y='{y + 4}' width='{length}' height='17' rx='5' fill='#1763d6'/>");
            // Drawn over the blue bar from the same left edge: 1 of 4 on a bar of 150 gives 37
            // units of green.
            if (part > 0)
                page.Append($"<rect x='{Left}' y='{y + 4}' width='{length * part / Math.Max(1, shown[i].Count)}' height='17' rx='5' fill='#4cc42e'/>");
            page.Append($"<text x='{Left + length + 6}' y='{y + 17}'>{Number(shown[i].Count)}{(parts == null ? "" : $", {100 * part / Math.Max(1, shown[i].Count)} %")}</text>");
        }
        page.Append("</svg></section>");
    }

    /// <summary>Zeros in front only put labels in order.</summary>
    private static string Readable(string label) =>
        label.TrimStart('0') is var plain && plain.Length == label.Length || plain.Length > 0 && char.IsDigit(plain[0]) ? plain : "0" + plain;

    /// <summary>
    /// Commas between thousands whatever the machine's language: 12345 is written 12,345.
    /// </summary>
    private static string Number(long count) => count.ToString("N0", CultureInfo.InvariantCulture);
}
