/*
 * Steps the enabled animators forward once a frame and turns state names into states they can
 * play. Animators add themselves when enabled and leave when disabled, and Animate walks that
 * list. Find joins a table entry with a clip and keeps the result per model, until a reload of the
 * tables empties the store.
 */
using System.Runtime.CompilerServices;

namespace Quorvale.Engine;

/// <summary>Moves all animators on, once a frame, after the routines.</summary>
internal sealed class Animators : GameSystem
{
    private readonly List<Animator?> running = [];
    private AnimationTable table = ReadTable();
    private readonly ConditionalWeakTable<Model, Dictionary<(string Set, string State), AnimatorState>> states = [];
    private readonly HashSet<string> missing = [];

    public Animators() => Tables.Instance.Reloaded += () =>
    {
        table = ReadTable();
        states.Clear();
    };

    public void Add(Animator animator) => running.Add(animator);

    public void Remove(Animator animator)
    {
        var at = running.IndexOf(animator);
        // Only blanked: a callback during Animate may disable a figure, and taking it out there
        // would make the loop skip its neighbour.
        if (at >= 0) running[at] = null;
    }

    public override void Animate()
    {
        // Figures added during the loop take their first step in the next frame.
        var count = running.Count;
        for (var i = 0; i < count; i++) running[i]?.Advance(Time.Delta);
        for (var i = running.Count - 1; i >= 0; i--)
            if (running[i] is null) running.RemoveAt(i);
    }

    public AnimatorState Find(string set, string name, Model model)
    {
        // A model that is put away takes its own along.
        var known = states.GetOrCreateValue(model);
        if (known.TryGetValue((set, name), out var state)) return state;
        // A fitting entry is sought only when no clip bears the name itself.
        var entry = table.FindExact(set, name) ?? (FindClip(name, model) is null ? table.FindFitting(set, name) : null) ?? new StateEntry(name);
        if (FindClip(entry.Clip, model) is not { } clip)
        {
            // Warns once for a name, whatever the model. The replacement lasts at most one second
            // and does not loop, so calls waiting for its end still come.
            if (missing.Add(name)) Log.Warn($"{model.Name} has no clip {entry.Clip} for {name} and stands still instead.");
            (clip, entry) = (FindClip("Idle", model) ?? Clip.Still, new StateEntry("Idle", To: 1, Loop: false));
        }
        return known[(set, name)] = new AnimatorState(name, clip, entry, model.Skeleton);
    }

    private Clip? FindClip(string name, Model model)
    {
        if (model.Clips.TryGetValue(name, out var own)) return own;
        foreach (var file in table.Clips)
            if (Assets.Get<Model>(file) is { } others && others.Clips.TryGetValue(name, out var shared)) return shared;
        return null;
    }

    private static AnimationTable ReadTable()
    {
        try { return Tables.Get<AnimationTable>("animations"); }
        catch (InvalidDataException error)
        {
            Log.Error(error.Message);
            return new AnimationTable([], [], []);
        }
    }
}
