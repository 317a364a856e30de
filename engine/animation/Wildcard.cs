/*
 * Resolves a name by direct lookup, then by scanning the starred keys, each split at its stars and
 * matched piece by piece.
 */
namespace Quorvale.Engine;

/// <summary>Tables whose names may hold <c>*</c>: an exact name wins, then the longest that fits.</summary>
internal static class Wildcard
{
    public static T? Find<T>(Dictionary<string, T> table, string name) where T : class =>
        table.TryGetValue(name, out var exact) ? exact : FindFitting(table, name);

    public static T? FindFitting<T>(Dictionary<string, T> table, string name) where T : class
    {
        string? best = null;
        // Only a strictly longer key replaces the best, so among equals the first enumerated
        // stays.
        foreach (var key in table.Keys)
            if (key.Contains('*') && key.Length > (best?.Length ?? 0) && Fits(name, key.Split('*'))) best = key;
        return best is null ? null : table[best];
    }

    private static bool Fits(string name, string[] pieces)
    {
        // Start and end may not share letters: "aba" fails "ab*ba", as 3 < 4.
        if (name.Length < pieces.Sum(static piece => piece.Length)) return false;
        if (!name.StartsWith(pieces[0], StringComparison.Ordinal) || !name.EndsWith(pieces[^1], StringComparison.Ordinal)) return false;
        var at = pieces[0].Length;
        foreach (var piece in pieces.AsSpan(1, Math.Max(0, pieces.Length - 2)))
        {
            // The leftmost match leaves most room for later pieces.
            var found = name.IndexOf(piece, at, StringComparison.Ordinal);
            if (found < 0) return false;
            at = found + piece.Length;
        }
        // "axbc" fails "a*b*bc": the middle ends at 3, the tail begins at 2.
        return at <= name.Length - pieces[^1].Length;
    }
}
