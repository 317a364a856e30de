namespace Quorvale.Backend;

/// <summary>A line whose player is known.</summary>
internal interface IDeviceLine
{
    string Player { get; }

    /// <summary>The login that it came with: a device that begins anew has another one.</summary>
    string Login { get; }
}

/// <summary>Where players are. A team may be open at several devices at once, and each has its own line.</summary>
internal sealed class Devices<TLine> where TLine : class, IDeviceLine
{
    private readonly Dictionary<string, List<TLine>> lines = [];

    public IReadOnlyList<TLine> Of(string player) => lines.TryGetValue(player, out var own) ? own : [];

    public IEnumerable<TLine> All => lines.Values.SelectMany(static own => own);

    public bool IsHere(string player) => lines.ContainsKey(player);

    public bool IsHere(string player, string login) => Of(player).Any(line => line.Login == login);

    /// <returns>The line that this device had before, which is of no use any more.</returns>
    public TLine? Add(TLine line)
    {
        if (!lines.TryGetValue(line.Player, out var own)) lines[line.Player] = own = [];
        var old = own.Find(each => each.Login == line.Login && each != line);
        if (old != null) own.Remove(old);
        if (!own.Contains(line)) own.Add(line);
        return old;
    }

    /// <returns>Whether it was still in use.</returns>
    public bool Remove(TLine line)
    {
        if (!lines.TryGetValue(line.Player, out var own) || !own.Remove(line)) return false;
        if (own.Count == 0) lines.Remove(line.Player);
        return true;
    }
}
