namespace Quorvale.Engine;

/// <summary>
/// Moves a figure. States are played by name; data/animations.json tells which clip stands behind each.
/// <code>
/// animator.Play("Bowling_RunnerUp").At(0.4f, Release).At(0.99f, StandStill);
/// ball.SetParent(animator.Bone("Hold.R"));
/// </code>
/// </summary>
public sealed partial class Animator : Component
{
    private readonly MomentCalls calls;
    private Model? model;
    private AnimatorState? state;
    private int nextEvent;

    public Animator() => calls = new MomentCalls(this);

    /// <summary>Whose bones move. Without one, states pass and call back all the same.</summary>
    public Model? Model
    {
        get => model;
        set
        {
            model = value;
            PreparePose();
            if (state is { } playing) state = Find(playing.Name);
            Pose();
        }
    }

    /// <summary>Which set of the table comes first, such as another one for somebody who carries a thing.</summary>
    public string Set { get; set; } = "";

    /// <summary>The name of the state that plays; empty before the first.</summary>
    public string State => state?.Name ?? "";

    /// <summary>How much of the state has passed: 1 is its end, and it counts on beyond.</summary>
    public float NormalisedTime { get; private set; }

    /// <summary>A state that does not loop has come to its last pose.</summary>
    public bool HasEnded => state is { Loops: false } && NormalisedTime >= 1;

    /// <summary>Seconds that the state takes at speed 1.</summary>
    public float Length => state?.Seconds ?? 0;

    public float Speed { get; set; } = 1;
    public bool IsMirrored { get; private set; }

    /// <summary>Goes on while game time stands still.</summary>
    public bool InRealTime { get; set; }

    /// <summary>Counts the states that were begun.</summary>
    internal int Plays { get; private set; }

    /// <summary>Moments of the clip, such as BatHit, BallRelease and BallCatch, and those that the table names.</summary>
    public event Action<string>? Event;

    /// <summary>
    /// Starts a state at once, from any share of it. What waited for moments of the last state is forgotten, unless it must come.
    /// </summary>
    public Animator Play(string name, float from = 0, bool mirrored = false, float fade = 0)
    {
        calls.Drop();
        Begin(name, from, mirrored, fade);
        return this;
    }

    /// <summary>Goes over into a state. One that plays already just goes on.</summary>
    public Animator FadeTo(string name, bool mirrored = false, float fade = 0.15f)
    {
        calls.Drop();
        if (name != State || mirrored != IsMirrored) Begin(name, 0, mirrored, fade);
        return this;
    }

    /// <summary>Goes to another moment of the state that plays.</summary>
    public void Seek(float time) => NormalisedTime = time;

    /// <summary>
    /// Calls back once, when this share of the state that plays now has passed. When the state is left before, the call is dropped;
    /// with <paramref name="mustCome"/> it comes then, also when the figure is hidden: for what the game cannot go on without.
    /// </summary>
    public Animator At(float time, Action action, bool mustCome = false)
    {
        calls.Add(time, action, mustCome);
        return this;
    }

    /// <summary>Calls back when the state has ended.</summary>
    public Animator Then(Action action, bool mustCome = true) => At(1, action, mustCome);

    public float LengthOf(string name) => Find(name).Seconds;

    /// <summary>The share of a state at which hand or bat meets the ball, or the ball leaves the hand.</summary>
    public float ContactOf(string name) => Find(name).Contact ?? 0.5f;

    /// <summary>A number that the state's clip brings with it, such as the ground speed of a run.</summary>
    public float NoteOf(string name, string note) => Find(name).Clip.Notes.GetValueOrDefault(note);

    protected internal override void OnEnabled() => Game.Service<Animators>().Add(this);

    protected internal override void OnDisabled()
    {
        Game.Service<Animators>().Remove(this);
        // A hidden figure plays on when it is shown again. What the game waits for does not wait so long.
        calls.LetComeWhatMust();
    }

    internal void Advance(float seconds)
    {
        if (state is not { } playing) return;
        if (InRealTime) seconds = Time.RealDelta;
        NormalisedTime += seconds * Speed / playing.Seconds;
        AdvanceFade(seconds);
        MoveAlong(playing);
        AdvanceAims(seconds);
        Pose();
        while (state == playing && nextEvent < playing.Events.Length && NormalisedTime >= playing.Events[nextEvent].Time)
            Tell(playing.Events[nextEvent++].Name);
        calls.CallDue();
    }

    /// <summary>What the figure does, with all that waits for it: a film may borrow the figure meanwhile.</summary>
    internal sealed record Kept(AnimatorState? State, float Time, bool IsMirrored, float Speed, int NextEvent, MomentCalls.Call[] Calls);

    internal Kept Keep()
    {
        var kept = new Kept(state, NormalisedTime, IsMirrored, Speed, nextEvent, calls.TakeAll());
        Speed = 1;
        return kept;
    }

    /// <summary>Somebody else has made other plans for the figure: only what must come comes.</summary>
    internal void Forget(Kept kept)
    {
        foreach (var call in kept.Calls)
            if (call.MustCome) calls.CallLater(call);
    }

    internal void GoBackTo(Kept kept)
    {
        calls.Drop();
        EndFade();
        (state, NormalisedTime, IsMirrored, Speed, nextEvent) = (kept.State, kept.Time, kept.IsMirrored, kept.Speed, kept.NextEvent);
        calls.PutBack(kept.Calls);
        if (state is not null) StartPath(state);
        Pose();
    }

    private AnimatorState Find(string name) => Game.Service<Animators>().Find(Set, name, Figure);

    private void Begin(string name, float from, bool mirrored, float fade)
    {
        Plays++;
        if (fade > 0 && state != null) KeepForFade(fade);
        else EndFade();
        state = Find(name);
        (NormalisedTime, IsMirrored) = (from, mirrored);
        for (nextEvent = 0; nextEvent < state.Events.Length && state.Events[nextEvent].Time < from; nextEvent++) { }
        StartPath(state);
        Pose();
    }

    private void Tell(string moment) => Guard(Event, moment);
}
