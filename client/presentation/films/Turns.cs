using Quorvale.Engine;

namespace Quorvale;

/// <summary>Many ways to show the same: none comes twice in a row, nor again before half of the others have been.</summary>
public sealed class Turns(Chance chance)
{
    private readonly Dictionary<string, int> seen = [];
    private int now;

    /// <summary>It has been shown in this match.</summary>
    public bool Has(string way) => seen.ContainsKey(way);

    public string Next(IReadOnlyCollection<string> ways)
    {
        var rested = ways.OrderBy(way => seen.GetValueOrDefault(way)).ThenBy(_ => chance.Int(1000)).Take((ways.Count + 1) / 2).ToArray();
        var next = chance.Pick(rested);
        seen[next] = ++now;
        return next;
    }
}
