/*
 * Calls the frame callbacks of live components, skipping the hooks that their type leaves alone.
 * Component.Attach looks up the HookSet of the type; Wake and Sleep pass it to Add and Remove, and
 * both must get the same set, or a list would keep a sleeping component. Run first works off
 * waiting starts, then walks the list of its phase. Lists may change under a running loop, because
 * removal only blanks a slot and the gaps are closed when the next run begins.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Quorvale.Engine;

internal enum Hook { Started, FixedStep, Update, LateUpdate }

/// <summary>Which frame callbacks a type of component overrides; found once per type.</summary>
internal readonly record struct HookSet(bool Started, bool FixedStep, bool Update, bool LateUpdate)
{
    private static readonly ConcurrentDictionary<Type, HookSet> Known = new();

    public static HookSet Of(Type type) => Known.GetOrAdd(type, static t => new HookSet(
        Overrides(t, nameof(Component.OnStarted)), Overrides(t, nameof(Component.OnFixedStep)),
        Overrides(t, nameof(Component.OnUpdate)), Overrides(t, nameof(Component.OnLateUpdate))));

    /// <summary>
    /// DeclaringType is the nearest class that defines the method, so an override inherited from a
    /// class between counts too, and so does an empty one.
    /// </summary>
    private static bool Overrides(Type type, string name) =>
        type.GetMethod(name, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public)!.DeclaringType != typeof(Component);
}

/// <summary>The components that want a call in each frame, in the order in which they woke.</summary>
internal sealed class Hooks
{
    private readonly CallList started = new(), fixedStep = new(), update = new(), lateUpdate = new();
    /// <summary>
    /// Waiting for their start or already started. Disabling a started component leaves it here, so
    /// enabling it again does not queue a second start.
    /// </summary>
    private readonly HashSet<Component> everStarted = [];

    public void Add(Component component, HookSet hooks)
    {
        if (hooks.Started && everStarted.Add(component)) started.Add(component);
        if (hooks.FixedStep) fixedStep.Add(component);
        if (hooks.Update) update.Add(component);
        if (hooks.LateUpdate) lateUpdate.Add(component);
    }

    public void Remove(Component component, HookSet hooks)
    {
        // Still queued means that it went to sleep before its start was worked off: forgetting it
        // lets the next Add queue it again.
        if (hooks.Started && started.Remove(component)) everStarted.Remove(component);
        if (hooks.FixedStep) fixedStep.Remove(component);
        if (hooks.Update) update.Remove(component);
        if (hooks.LateUpdate) lateUpdate.Remove(component);
    }

    public void Run(Hook hook)
    {
        RunStarted();
        (hook switch { Hook.FixedStep => fixedStep, Hook.Update => update, _ => lateUpdate }).Run(hook);
    }

    /// <summary>
    /// Remove keeps started components in the set, so without this the destroyed ones would stay in
    /// memory.
    /// </summary>
    public void BuryDestroyed() => everStarted.RemoveWhere(static component => component.IsDestroyed);

    /// <summary>A start hook may bring further objects into the game: they start in the same round.</summary>
    private void RunStarted()
    {
        if (started.Count == 0) return;
        started.Run(Hook.Started, withNew: true);
        started.Clear();
    }

    /// <summary>May change while it runs: what is added waits for the next run, what is removed is not called any more.</summary>
    private sealed class CallList
    {
        private readonly List<Component?> items = [];
        private int holes;

        public int Count => items.Count;

        public void Add(Component component) => items.Add(component);

        public bool Remove(Component component)
        {
            var at = items.IndexOf(component);
            if (at < 0) return false;
            // Taking the item out would shift the later ones under a running loop, which would
            // then skip one.
            items[at] = null;
            holes++;
            return true;
        }

        public void Clear() { items.Clear(); holes = 0; }

        public void Run(Hook hook, bool withNew = false)
        {
            if (holes > 0)
            {
                items.RemoveAll(static item => item is null);
                holes = 0;
            }
            var count = items.Count;
            // With three items, a fourth added by the first waits for the next run; with withNew
            // the count is read afresh and it is called in this one.
            for (var i = 0; i < (withNew ? items.Count : Math.Min(count, items.Count)); i++)
            {
                if (items[i] is not { } component) continue;
                // Caught per component, so that one failure does not cost the others their call.
                try
                {
                    switch (hook)
                    {
                        case Hook.Started: component.OnStarted(); break;
                        case Hook.FixedStep: component.OnFixedStep(); break;
                        case Hook.Update: component.OnUpdate(); break;
                        default: component.OnLateUpdate(); break;
                    }
                }
                catch (Exception error) { Log.Error($"{component.GetType().Name} on {component.Object}", error); }
            }
        }
    }
}
