using System.Net;
using System.Text;

namespace Quorvale.Backend;

/// <summary>The figures as a page with plots, for whoever runs the backend: open it in a browser on the same machine.</summary>
internal static class FiguresPage
{
    private const int Days = 30, MostBars = 24;

    public static string Write(IEnumerable<(string Day, string Plot, string Label, long Count)> counts)
    {
        var all = counts.ToArray();
        var days = all.Select(static each => each.Day).Distinct().Order().TakeLast(Days).ToArray();
        var page = new StringBuilder("""
            <!doctype html><meta charset="utf-8"><title>Quorvale: figures</title>
            <style>
            body { font: 15px/1.4 sans-serif; background: #fff7e6; color: #1b2555; margin: 32px; }
            main { display: grid; grid-template-columns: repeat(auto-fill, minmax(420px, 1fr)); gap: 24px; }
            section { background: #fff; border-radius: 16px; padding: 16px 20px; box-shadow: 0 3px 0 #d9c9a3; }
            h2 { margin: 0 0 8px; font-size: 17px; }
            </style>
            <h1>Quorvale: how it is played</h1>
            """);
        page.Append(days.Length == 0 ? "<p>Nobody has played yet.</p>" : $"<p>{days[0]} to {days[^1]}. Only sums are kept, no single players.</p><main>");
        foreach (var plot in all.Where(each => days.Contains(each.Day)).GroupBy(static each => each.Plot).OrderBy(static plot => plot.Key))
        {
            page.Append($"<section><h2>{WebUtility.HtmlEncode(plot.Key)}</h2>");
            var bars = plot.GroupBy(static each => each.Label).Select(static bar => (bar.Key, bar.Sum(static each => each.Count))).ToArray();
            // One thing alone is told day by day.
            Bars(page, bars.Length > 1 ? [.. bars.OrderBy(static bar => bar.Key, StringComparer.Ordinal).Take(MostBars)] : [.. days.Select(day => (day[5..], plot.Where(each => each.Day == day).Sum(static each => each.Count)))]);
            page.Append("</section>");
        }
        return page.ToString();
    }

    private static void Bars(StringBuilder page, (string Label, long Count)[] bars)
    {
        const int Row = 22, Left = 170, Width = 190;
        var most = Math.Max(1, bars.Max(static bar => bar.Count));
        page.Append($"<svg width='100%' viewBox='0 0 420 {bars.Length * Row}' font-size='13' fill='#1b2555'>");
        for (var i = 0; i < bars.Length; i++)
        {
            var (y, length) = (i * Row, (int)(bars[i].Count * Width / most));
            page.Append($"<text x='{Left - 8}' y='{y + 15}' text-anchor='end'>{WebUtility.HtmlEncode(bars[i].Label)}</text><rect x='{Left}' y='{y + 3}' width='{length}' height='15' rx='4' fill='#2f7df0'/><text x='{Left + length + 6}' y='{y + 15}'>{bars[i].Count}</text>");
        }
        page.Append("</svg>");
    }
}
