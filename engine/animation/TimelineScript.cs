using System.Numerics;

namespace Quorvale.Engine;

/// <summary>
/// A little film as data: assets/data/timelines.json. Times are seconds; places lie within the timeline's object. Who plays a role is
/// lent when it starts.
/// </summary>
/// <param name="Camera">Where the role "camera" goes. Between two keys it glides, unless the second one cuts.</param>
/// <param name="Acts">What the other roles do.</param>
/// <param name="Marks">Moments that the game is told of, by name.</param>
/// <param name="Loop">Where it starts anew from its end, while it is told to loop.</param>
/// <param name="With">Another script whose acts belong to this one as well.</param>
/// <param name="Shots">It is cut together of other scripts: of each group one, the first group first. They may be cut together themselves.</param>
/// <param name="When">What has to be true for it, as the game names it; with "!" before it, what must not.</param>
public sealed record TimelineScript(float Seconds = 0, CameraKey[]? Camera = null, Act[]? Acts = null,
    Dictionary<string, float>? Marks = null, float Loop = 0, string? With = null,
    string[][]? Shots = null, string[]? When = null)
{
    private Act[]? all;

    internal IReadOnlyList<Act> AllActs => all ??= [.. Acts ?? [], .. With is null ? [] : Find(With).AllActs];

    private static readonly TimelineScript Nothing = new(0);

    internal bool Moves(string role) => AllActs.Any(act => act.Role == role && (act.At is not null || act.To is not null));

    /// <summary>One film out of its shots. Its own acts go on through all of them.</summary>
    /// <param name="choose">Which of a group is shown.</param>
    public TimelineScript CutTogether(Func<string[], string> choose)
    {
        if (Shots is null) return this;
        var (length, camera, acts, marks) = (0f, new List<CameraKey>(), new List<Act>(AllActs), new Dictionary<string, float>(Marks ?? []));
        foreach (var group in Shots)
        {
            var (shot, from) = (Find(choose(group)).CutTogether(choose), length);
            camera.AddRange((shot.Camera ?? []).Select((key, i) => key with { Time = key.Time + from, Cut = key.Cut || i == 0 && from > 0 }));
            // After a cut nobody is seen to change over into what he does.
            acts.AddRange(shot.AllActs.Select(act => act with { Time = act.Time + from, Fade = act.Time == 0 && from > 0 ? 0 : act.Fade }));
            foreach (var (mark, at) in shot.Marks ?? []) marks[mark] = at + from;
            length += shot.Seconds;
        }
        return new TimelineScript(length, [.. camera], [.. acts], marks);
    }

    /// <summary>The script of this name, or that of its family: <c>Taunt_*</c>. A missing one warns and is over at once.</summary>
    public static TimelineScript Find(string name)
    {
        Dictionary<string, TimelineScript> all;
        try { all = Tables.Get<Dictionary<string, TimelineScript>>("timelines"); }
        catch (InvalidDataException error)
        {
            Log.Error(error.Message);
            return Nothing;
        }
        if (Wildcard.Find(all, name) is { } found) return found;
        Log.Warn($"There is no timeline {name}, nor one for its family.");
        return Nothing;
    }
}

/// <param name="Look">What it looks at: a place, or a role at that height.</param>
/// <param name="Of">The role that place and look are seen from; without one they lie within the timeline's object.</param>
public sealed record CameraKey(float Time, Vector3 Place, Vector3 Look, string? Of = null, float Fov = 40, bool Cut = false);

/// <summary>From its time on a role stands somewhere, plays a state, or shows itself.</summary>
/// <param name="State">The state <c>*</c> has the name of the film.</param>
/// <param name="At">Without a place it stays where it is.</param>
/// <param name="Effect">Particles that burst out around it.</param>
/// <param name="To">It goes there, looking ahead, and turns when it arrives. The steps of a running or walking state fit its way.</param>
/// <param name="Over">Seconds that the way takes.</param>
/// <param name="Of">The role from which both places are seen, as it stands when the act begins; without one they lie within the timeline's object.</param>
public sealed record Act(string Role, float Time = 0, string? State = null, Vector3? At = null, float Turn = 0, float Fade = 0.15f, float From = 0,
    bool? Show = null, string? Effect = null,
    Vector3? To = null, float Over = 1, string? Of = null);
