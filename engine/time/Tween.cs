/*
 * Moves values over time by calling a step with eased progress. The extension methods build a
 * Tween and hand it to the game's Tweens, whose Advance passes the clock to each running one; the
 * chained settings are read at each advance, so they can follow creation. Cancelling or finishing
 * only marks a tween, and the list drops marked ones after the whole round, so callbacks may add
 * or cancel tweens meanwhile.
 */
using System.Numerics;

namespace Quorvale.Engine;

/// <summary>
/// A value on its way. It belongs to an object or component and dies with it, whether that is active or not.
/// Cancelling it never runs its completion.
/// </summary>
public sealed class Tween
{
    private readonly Action<float> step;
    private readonly float seconds;
    private Ease ease = Eases.Linear;
    private Action? done;
    private float delay;
    private int repeats = 1;
    private bool pingPong, unscaled;
    private double elapsed;

    internal Tween(object owner, float seconds, Action<float> step)
    {
        Owner = owner;
        this.seconds = MathF.Max(seconds, 0);
        this.step = step;
    }

    internal object Owner { get; }
    public bool IsDone { get; private set; }

    public Tween With(Ease how) { ease = how; return this; }
    public Tween After(float secondsBefore) { delay = secondsBefore; return this; }

    /// <summary>Follows real time, also while the game stands still.</summary>
    public Tween InRealTime() { unscaled = true; return this; }

    /// <summary>How often in all; 0 is for ever. With <paramref name="backAndForth"/> every second run goes backwards.</summary>
    public Tween Repeat(int times = 0, bool backAndForth = false) { repeats = times; pingPong = backAndForth; return this; }

    public Tween Then(Action action) { done += action; return this; }
    public void Cancel() => IsDone = true;

    internal void Advance(Clock clock)
    {
        if (IsDone) return;
        elapsed += unscaled ? clock.RealDelta : clock.Delta;
        var time = elapsed - delay;
        if (time < 0) return;
        // Counts the runs since the delay ended: with seconds 2, elapsed 7 and no delay it is 3.5,
        // so run 3, counted from 0, is half done. A tween without length is over at its first
        // step, which also spares a division by zero.
        var runs = seconds <= 0 ? repeats == 0 ? 1 : repeats : time / seconds;
        var over = seconds <= 0 || (repeats > 0 && runs >= repeats - 1e-6);
        // At the end the fraction would fall back to 0, so the last step gets exactly 1.
        var part = over ? 1f : (float)(runs - Math.Floor(runs));
        var run = over ? Math.Max(repeats, 1) - 1 : (long)runs;
        if (over) IsDone = true;
        // Odd runs go backwards: two runs with backAndForth end in run 1 with part 1, so the ease
        // gets 0 and the value is back where it began.
        step(ease(pingPong && run % 2 == 1 ? 1 - part : part));
        if (over) done?.Invoke();
    }
}

internal sealed class Tweens
{
    private readonly List<Tween> running = [];

    public Tween Add(Tween tween)
    {
        running.Add(tween);
        return tween;
    }

    public void Advance(Clock clock)
    {
        // Tweens added by a callback lie beyond this count and get their first advance in the next
        // round.
        var count = running.Count;
        for (var i = 0; i < count; i++)
        {
            try { running[i].Advance(clock); }
            catch (Exception error)
            {
                // Without this, a step that throws would be called and logged again each frame.
                running[i].Cancel();
                Log.Error($"A tween of {running[i].Owner}", error);
            }
        }
        for (var i = running.Count - 1; i >= 0; i--)
            if (running[i].IsDone) running.RemoveAt(i);
    }

    /// <summary>
    /// Compares the owner itself, so tweens that belong to an object's components go on when only
    /// the object is passed.
    /// </summary>
    public void Cancel(object owner)
    {
        foreach (var tween in running)
            if (ReferenceEquals(tween.Owner, owner)) tween.Cancel();
    }
}

public static class TweenExtensions
{
    /// <summary>Calls <paramref name="step"/> with 0 to 1 over the given time, from the next update on.</summary>
    public static Tween Tween(this Living owner, float seconds, Action<float> step) =>
        Game.Current.Tweens.Add(new Tween(owner, seconds, step));

    public static Tween Tween(this Living owner, float from, float to, float seconds, Action<float> step) =>
        owner.Tween(seconds, t => step(from + (to - from) * t));

    public static Tween MoveTo(this SceneObject thing, Vector3 to, float seconds)
    {
        // Read at the first step, not at creation: after a delay the move starts from wherever the
        // thing is by then, and repeats keep that same start.
        Vector3? from = null;
        return thing.Tween(seconds, t => thing.Position = Vector3.Lerp(from ??= thing.Position, to, t));
    }

    public static Tween MoveLocalTo(this SceneObject thing, Vector3 to, float seconds)
    {
        Vector3? from = null;
        return thing.Tween(seconds, t => thing.LocalPosition = Vector3.Lerp(from ??= thing.LocalPosition, to, t));
    }

    public static Tween ScaleTo(this SceneObject thing, float to, float seconds)
    {
        Vector3? from = null;
        return thing.Tween(seconds, t => thing.LocalScale = Vector3.Lerp(from ??= thing.LocalScale, new Vector3(to), t));
    }

    public static Tween TurnTo(this SceneObject thing, Quaternion to, float seconds)
    {
        Quaternion? from = null;
        return thing.Tween(seconds, t => thing.Rotation = Quaternion.Slerp(from ??= thing.Rotation, to, t));
    }

    /// <summary>A delayed call that dies with its owner.</summary>
    public static Tween After(this Living owner, float seconds, Action action) =>
        owner.Tween(0, static _ => { }).After(seconds).Then(action);

    public static void CancelTweens(this Living owner) => Game.Current.Tweens.Cancel(owner);
}
