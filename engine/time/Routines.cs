/*
 * Drives iterators over many frames, each yielded Wait saying when to go on. Start runs the first
 * stretch at once and keeps what is unfinished; Resume moves on whatever is due, and ResumeAtEnd
 * those waiting for the end of the frame. Stopping or failing only marks a routine, and only
 * Sweep, as Resume begins, removes it, so indexes hold while routines start or stop others.
 */
namespace Quorvale.Engine;

internal sealed class Routines
{
    private readonly List<Routine> running = [];

    public Routine Start(object owner, SceneObject host, IEnumerable<Wait> steps)
    {
        var routine = new Routine(owner, host, steps.GetEnumerator());
        if (host.IsDestroyed || !host.IsActive)
        {
            Log.Warn($"A routine of {host.Name} was not started: its object is not active.");
            routine.IsDone = true;
            return routine;
        }
        Step(routine, Game.Current.Clock);
        if (!routine.IsDone) running.Add(routine);
        return routine;
    }

    public void StopAll(object owner)
    {
        foreach (var routine in running)
            if (ReferenceEquals(routine.Owner, owner) || ReferenceEquals(routine.Host, owner)) routine.IsDone = true;
    }

    public void Resume(Clock clock)
    {
        Sweep();
        for (int i = 0, count = running.Count; i < count; i++)
        {
            var routine = running[i];
            // A routine that already moved in this frame is left for a later one, so even a wait
            // of 0 seconds doesn't pass at once.
            if (!routine.IsDone && routine.Since < clock.Frame && IsDue(routine, clock)) Step(routine, clock);
        }
    }

    public void ResumeAtEnd(Clock clock)
    {
        clock.BeginEnd();
        for (int i = 0, count = running.Count; i < count; i++)
        {
            var routine = running[i];
            if (routine.IsDone || routine.Current.What != Wait.Kind.EndOfFrame) continue;
            // Yielded in frame 10 before its end, the wait is over at the end of frame 10; yielded
            // during that end, it lasts until the end of frame 11.
            if (routine.Since < clock.Frame || !routine.SinceEnd) Step(routine, clock);
        }
    }

    private static bool IsDue(Routine routine, Clock clock) => routine.Current.What switch
    {
        Wait.Kind.NextFrame => true,
        Wait.Kind.Seconds => clock.Now >= routine.Due,
        Wait.Kind.RealSeconds => clock.RealNow >= routine.Due,
        Wait.Kind.Until => Holds(routine),
        Wait.Kind.Routine => ((Routine)routine.Current.Subject!).IsDone,
        _ => false,
    };

    private static bool Holds(Routine routine)
    {
        // A condition that throws ends its routine, so it isn't asked again each frame.
        try { return ((Func<bool>)routine.Current.Subject!)(); }
        catch (Exception error) { Fail(routine, error); return false; }
    }

    private static void Step(Routine routine, Clock clock)
    {
        try
        {
            if (!routine.Steps.MoveNext()) { routine.IsDone = true; return; }
        }
        catch (Exception error) { Fail(routine, error); return; }
        var wait = routine.Current = routine.Steps.Current;
        routine.Since = clock.Frame;
        routine.SinceEnd = clock.AtEnd;
        // The small slack keeps rounding in the summed frame times from costing an extra frame.
        routine.Due = (wait.What == Wait.Kind.RealSeconds ? clock.RealNow : clock.Now) + wait.Time - 1e-6;
    }

    private static void Fail(Routine routine, Exception error)
    {
        routine.IsDone = true;
        Log.Error($"A routine of {routine.Host.Name}", error);
    }

    private void Sweep()
    {
        for (var i = running.Count - 1; i >= 0; i--)
            if (running[i].IsDone) running.RemoveAt(i);
    }
}
