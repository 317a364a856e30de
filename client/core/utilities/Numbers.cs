/*
 * Turns counts into display text; Counted takes its digits from Grouped, while Short stands alone.
 */
using System.Globalization;

namespace Quorvale;

/// <summary>Numbers as players read them.</summary>
public static class Numbers
{
    /// <summary>
    /// The invariant culture keeps the comma on machines of any language: 1250 gives 1,250.
    /// </summary>
    public static string Grouped(long value) => value.ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>1 RUN, 2 RUNS, 1,250 runs</summary>
    public static string Counted(long count, string one, string ending = "S") =>
        count == 1 ? $"1 {one}" : $"{Grouped(count)} {one}{(char.IsLower(one[^1]) ? ending.ToLowerInvariant() : ending)}";

    /// <summary>950, 12.5K</summary>
    public static string Short(long value) => value < 1000 ? $"{value}" : (value / 1000.0).ToString("0.#", CultureInfo.InvariantCulture) + "K";
}
