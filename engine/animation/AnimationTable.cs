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
        (Sets.TryGetValue(set, out var own) ? Wildcard.FindFitting(own, state) : null) ?? Wildcard.FindFitting(States, state);
}

/// <param name="From">Where in the clip the state begins.</param>
/// <param name="To">Where it ends; 0 is the clip's end.</param>
/// <param name="Loop">Unless said, as the clip itself is made.</param>
/// <param name="Contact">When hand or bat meets the ball, if the clip does not tell.</param>
/// <param name="Events">Raised by <see cref="Animator.Event"/> when their moment comes, as are the moments that the clip brings itself.</param>
public sealed record StateEntry(string Clip, bool Mirrored = false, float Speed = 1, float From = 0, float To = 0, bool? Loop = null,
    float? Contact = null, Dictionary<string, float>? Events = null);
