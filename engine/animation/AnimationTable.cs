namespace Quorvale.Engine;

/// <summary>
/// assets/data/animations.json: which clip stands behind each state name. Times are seconds of the clip.
/// </summary>
/// <param name="Clips">Models whose clips everybody can play. A figure's own clips come first.</param>
/// <param name="States">By name. A clip's own name needs no entry. <c>*</c> stands for anything, and the longest fitting name wins.</param>
/// <param name="Sets">What single figures or roles play instead, by the name of the set.</param>
public sealed record AnimationTable(string[] Clips, Dictionary<string, StateEntry> States, Dictionary<string, Dictionary<string, StateEntry>> Sets)
{
    internal StateEntry? FindExact(string set, string state) =>
        Sets.TryGetValue(set, out var own) && own.TryGetValue(state, out var entry) ? entry : States.GetValueOrDefault(state);

    internal StateEntry? FindFitting(string set, string state) =>
        (Sets.TryGetValue(set, out var own) ? Find(own, state) : null) ?? Find(States, state);

    private static StateEntry? Find(Dictionary<string, StateEntry> states, string name) =>
        states.Where(state => state.Key.Contains('*') && Fits(name, state.Key.Split('*')))
            .OrderByDescending(static state => state.Key.Length).FirstOrDefault().Value;

    private static bool Fits(string name, string[] pieces)
    {
        if (!name.StartsWith(pieces[0], StringComparison.Ordinal) || !name.EndsWith(pieces[^1], StringComparison.Ordinal)) return false;
        var at = 0;
        foreach (var piece in pieces)
        {
            var found = name.IndexOf(piece, at, StringComparison.Ordinal);
            if (found < 0) return false;
            at = found + piece.Length;
        }
        return name.Length >= pieces.Sum(static piece => piece.Length);
    }
}

/// <param name="From">Where in the clip the state begins.</param>
/// <param name="To">Where it ends; 0 is the clip's end.</param>
/// <param name="Loop">Unless said, as the clip itself is made.</param>
/// <param name="Contact">When hand or bat meets the ball, if the clip does not tell.</param>
/// <param name="Events">Raised by <see cref="Animator.Event"/> when their moment comes, as are the moments that the clip brings itself.</param>
public sealed record StateEntry(string Clip, bool Mirrored = false, float Speed = 1, float From = 0, float To = 0, bool? Loop = null,
    float? Contact = null, Dictionary<string, float>? Events = null);
