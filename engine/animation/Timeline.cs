using System.Numerics;

namespace Quorvale.Engine;

/// <summary>
/// Plays a <see cref="TimelineScript"/> with things that live in the game. They are borrowed for as long as it plays, and come back
/// exactly where and how they were.
/// <code>
/// var film = new SceneObject("film").Add&lt;Timeline&gt;();
/// film.Lend("hero", captain).Lend("camera", camera).Play("Landing").Then(Continue);
/// </code>
/// </summary>
public sealed class Timeline : Component
{
    private readonly Dictionary<string, SceneObject> lent = [];
    private readonly Dictionary<string, Loan> loans = [];
    private readonly List<(float Time, Act? Act, string? Mark)> events = [];
    private readonly List<Walk> walks = [];
    private readonly List<(SceneObject Thing, string Effect)> bursts = [];
    private readonly List<SceneObject> flying = [];
    private TimelineScript? script;
    private string title = "";
    private Action? finished;
    private int next;
    private float time;
    private bool plays;

    public bool IsPlaying => plays;
    public float Speed { get; set; } = 1;

    /// <summary>Starts anew when it comes to its end.</summary>
    public bool Loops { get; set; }

    /// <summary>
    /// At the end the camera stays with the last picture: whoever lent it takes it on from there. Else one sees
    /// again, for a moment, what was before the film.
    /// </summary>
    public bool LeavesCamera { get; set; }

    /// <summary>
    /// At the end the last picture goes on, slowly moving, with all who are in it, until somebody finishes the film. Whoever waits for
    /// its end goes on all the same.
    /// </summary>
    public bool Holds { get; set; }

    /// <summary>It has told its end, and its last picture goes on.</summary>
    public bool IsHeld { get; private set; }

    /// <summary>What somebody goes over into when he has done what the script told him. Without it he freezes.</summary>
    public Func<SceneObject, string?>? Rest { get; set; }

    /// <summary>What somebody does when the script only tells how he feels. Without it, or without an answer, the script's word is a state.</summary>
    public Func<SceneObject, string, string?>? Gesture { get; set; }

    /// <summary>Follows real time, also while the game stands still.</summary>
    public bool InRealTime { get; set; }

    /// <summary>Whom the camera looks at now, if it is a role.</summary>
    public SceneObject? Subject { get; private set; }

    public float Duration => script?.Seconds ?? 0;

    /// <summary>Seconds from the start. Going forwards does all that lies between.</summary>
    public float Seconds
    {
        get => time;
        set
        {
            if (value < time) next = 0;
            time = value;
            DoUpTo(value);
            MoveCast();
            MoveCamera();
        }
    }

    /// <summary>Moments that the script names. Each comes once, also those that a sudden end leaves out.</summary>
    public event Action<string>? Marked;

    /// <summary>Casts a role. "camera" wants an object with a <see cref="Camera"/>; the others may be figures or anything else.</summary>
    public Timeline Lend(string role, SceneObject? thing)
    {
        if (thing.OrNull() is { } living) lent[role] = living;
        return this;
    }

    /// <summary>The script has something to do or to be for this role.</summary>
    public bool Needs(string role) => script is { } film && film.AllActs.Any(act => act.Role == role);

    /// <summary>The camera stands beside this role at some time.</summary>
    public bool Visits(string role) => script?.Camera is { } keys && Array.Exists(keys, key => key.Of == role);

    public SceneObject? Cast(string role) => loans.GetValueOrDefault(role)?.Thing.OrNull();

    /// <summary>Starts a script by name.</summary>
    public Timeline Play(string name) => Play(TimelineScript.Find(name), name);

    public Timeline Play(TimelineScript what, string name = "")
    {
        title = name;
        Finish();
        script = what;
        (time, next, plays, IsHeld) = (0, 0, true, false);
        walks.Clear();
        events.Clear();
        foreach (var act in what.AllActs) events.Add((act.Time, act, null));
        foreach (var (mark, at) in what.Marks ?? []) events.Add((at, null, mark));
        // What begins at the same time begins in the order of the script.
        var ordered = events.OrderBy(static each => each.Time).ToArray();
        events.Clear();
        events.AddRange(ordered);
        // One may have several roles.
        foreach (var (role, thing) in lent)
            loans[role] = loans.Values.FirstOrDefault(loan => ReferenceEquals(loan.Thing, thing))
                ?? new Loan(thing, role == "camera" || lent.Any(each => ReferenceEquals(each.Value, thing) && what.Moves(each.Key)) ? Object : null);
        lent.Clear();
        if (!IsLive)
        {
            Log.Warn($"{Object} is hidden: its timeline is over at once.");
            Finish();
            return this;
        }
        DoUpTo(0);
        MoveCamera();
        Burst();
        return this;
    }

    /// <summary>Calls back once when it is over, however it ends: in a later frame, never in this call.</summary>
    public Timeline Then(Action action)
    {
        if (script is null) Game.Current.MainThread.Post(action);
        else finished += action;
        return this;
    }

    public void Pause() => plays = false;
    public void Resume() => plays = script is not null;

    /// <summary>Ends it now: what is left of it is told, everybody goes back, and the game goes on.</summary>
    public void Finish()
    {
        if (script is null) return;
        plays = IsHeld = false;
        for (; next < events.Count; next++)
            if (events[next].Mark is { } mark) Guard(Marked, mark);
        script = null;
        GiveBack();
        TellEnd();
    }

    private void TellEnd()
    {
        var call = finished;
        finished = null;
        if (call is not null) Game.Current.MainThread.Post(call);
    }

    /// <summary>Gives the cast back while the film goes on.</summary>
    public void GiveBack()
    {
        foreach (var loan in loans.Values.Distinct())
            if (LeavesCamera && ReferenceEquals(loan, loans.GetValueOrDefault("camera"))) loan.Leave();
            else loan.Return();
        loans.Clear();
    }

    /// <summary>A film that is hidden is over: nothing may wait for it.</summary>
    protected internal override void OnDisabled() => Finish();

    protected internal override void OnLateUpdate()
    {
        if (!plays) return;
        time += (InRealTime ? Time.RealDelta : Time.Delta) * Speed;
        DoUpTo(time);
        if (script is not { } playing) return;
        if (time >= playing.Seconds && Holds && !IsHeld)
        {
            IsHeld = true;
            TellEnd();
        }
        else if (time >= playing.Seconds && !IsHeld)
        {
            if (!Loops || playing.Seconds <= playing.Loop)
            {
                Finish();
                return;
            }
            time = playing.Loop + (time - playing.Seconds) % (playing.Seconds - playing.Loop);
            for (next = 0; next < events.Count && events[next].Time < playing.Loop;) next++;
        }
        MoveCast();
        MoveCamera();
        Burst();
    }

    /// <summary>Once the camera is where it looks at them from: what flies up does so behind whom it is for, and never before his face.</summary>
    private void Burst()
    {
        const float behind = 1.5f;
        foreach (var (thing, effect) in bursts)
        {
            var away = Cast("camera") is { } camera ? (thing.Position - camera.Position) with { Y = 0 } : default;
            flying.Add(Particles.Burst(effect, thing.Position + Vector3.UnitY + (away == default ? away : Vector3.Normalize(away) * behind)).Object);
        }
        bursts.Clear();
    }

    /// <summary>The picture goes elsewhere: what its films have thrown into the air stays behind.</summary>
    public void ClearTheAir()
    {
        foreach (var thrown in flying) thrown.OrNull()?.Destroy();
        flying.Clear();
    }

    private void DoUpTo(float now)
    {
        while (next < events.Count && events[next].Time <= now)
        {
            var (_, act, mark) = events[next++];
            if (mark is not null) Guard(Marked, mark);
            else if (act is not null && Cast(act.Role) is { } thing) Do(act, thing);
        }
    }

    private void Do(Act act, SceneObject thing)
    {
        if (act.Show is { } shown) thing.SetActive(shown);
        var frame = act.Of is { } other && loans.TryGetValue(other, out var whole) ? whole.Body : Object;
        var turn = Angles.Between(Object.Euler.Y, frame.Euler.Y) + act.Turn;
        if (act.At is { } place) (thing.LocalPosition, thing.LocalEuler) = (Within(frame, place), new Vector3(0, turn, 0));
        if (act.At is not null || act.To is not null) walks.RemoveAll(walk => walk.Who == thing);
        if (act.To is { } goal) walks.Add(new Walk(thing, thing.LocalPosition, Within(frame, goal), act.Time, MathF.Max(act.Over, 0.01f), turn));
        if (act.Effect is { } effect) bursts.Add((thing, effect));
        if (act.State is not { } state || thing.GetBelow<Animator>() is not { } animator) return;
        loans[act.Role].KeepState();
        // What carried the figure away from its own place in an earlier act is over.
        if (act.At is not null && !ReferenceEquals(animator.Object, thing))
            (animator.Object.LocalPosition, animator.Object.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        animator.Play(state == "*" ? title : Gesture?.Invoke(thing, state) ?? state, act.From, animator.IsMirrored, act.Fade);
        animator.Speed = act.To is null ? 1 : walks[^1].PaceOf(animator);
        loans[act.Role].FilmPlays = animator.Plays;
    }

    /// <summary>A place that is seen from a role, as one of the film.</summary>
    private Vector3 Within(SceneObject frame, Vector3 place) => ReferenceEquals(frame, Object) ? place : Object.ToLocal(frame.ToWorld(place));

    private void MoveCast()
    {
        foreach (var walk in walks) walk.Follow(time);
        if (Rest is not { } rest) return;
        foreach (var loan in loans.Values)
            if (loan.HasDoneHisPart && rest(loan.Thing) is { } state) loan.Go(state);
    }

    private void MoveCamera()
    {
        if (script?.Camera is not { Length: > 0 } keys || Cast("camera") is not { } camera) return;
        var at = 0;
        while (at < keys.Length - 1 && keys[at + 1].Time <= time) at++;
        Subject = keys[at].Of is { } subject ? Cast(subject) : null;
        var (place, look) = Find(keys[at]);
        var fov = keys[at].Fov;
        if (at + 1 < keys.Length && !keys[at + 1].Cut)
        {
            var share = Eases.Smooth(Math.Clamp((time - keys[at].Time) / MathF.Max(keys[at + 1].Time - keys[at].Time, 0.001f), 0, 1));
            var (nextPlace, nextLook) = Find(keys[at + 1]);
            (place, look, fov) = (Vector3.Lerp(place, nextPlace, share), Vector3.Lerp(look, nextLook, share), fov + (keys[at + 1].Fov - fov) * share);
        }
        else if (at > 0 && !keys[at].Cut && time > keys[at].Time)
            place += Drift(Find(keys[at - 1]).Place, place, keys[at].Time - keys[at - 1].Time, time - keys[at].Time);
        camera.Position = place;
        camera.LookAt(look);
        if (camera.Get<Camera>() is { } lens) lens.FieldOfView = fov;
    }

    /// <summary>
    /// A camera that has come to its last place does not stop dead. However long somebody waits there, it comes to rest
    /// before it is among the figures or in the ground.
    /// </summary>
    private static Vector3 Drift(Vector3 from, Vector3 to, float took, float since)
    {
        const float share = 0.6f, ease = 3;
        var (pace, late) = ((to - from) / MathF.Max(took, 0.01f), since / ease);
        return pace with { Y = 0 } * share * ease * (1 - (1 + late) * MathF.Exp(-late));
    }

    private (Vector3 Place, Vector3 Look) Find(CameraKey key)
    {
        var seenFrom = key.Of is not null && loans.TryGetValue(key.Of, out var loan) && loan.Body.OrNull() is { } body ? body : Object;
        return (seenFrom.ToWorld(key.Place), seenFrom.ToWorld(key.Look));
    }

    /// <summary>Somebody on his way to another place.</summary>
    private sealed record Walk(SceneObject Who, Vector3 From, Vector3 To, float Begin, float Seconds, float TurnThere)
    {
        private const float SecondsToTurn = 0.25f;

        private readonly float ahead = float.RadiansToDegrees(MathF.Atan2(To.X - From.X, To.Z - From.Z)), before = Who.LocalEuler.Y;

        public void Follow(float now)
        {
            if (Who.IsDestroyed || now > Begin + Seconds + SecondsToTurn) return;
            Who.LocalPosition = Vector3.Lerp(From, To, Math.Clamp((now - Begin) / Seconds, 0, 1));
            var (from, to, since) = now < Begin + Seconds ? (before, ahead, now - Begin) : (ahead, TurnThere, now - Begin - Seconds);
            Who.LocalEuler = new Vector3(0, from + Angles.Between(from, to) * Eases.Smooth(Math.Clamp(since / SecondsToTurn, 0, 1)), 0);
        }

        /// <summary>How fast the clip has to play so that its feet stay on the ground.</summary>
        public float PaceOf(Animator animator)
        {
            var own = animator.NoteOf(animator.State, "Speed") * animator.Object.LocalScale.Y;
            return own > 0 ? Math.Clamp(Vector3.Distance(From, To) / Seconds / own, 0.4f, 2.2f) : 1;
        }
    }

    /// <summary>A borrowed thing, with all that it takes to put it back.</summary>
    private sealed class Loan
    {
        private readonly SceneObject? parent;
        private readonly (Vector3 Position, Quaternion Rotation, Vector3 Scale) local;
        private readonly bool active;
        private readonly Camera? camera;
        private readonly float fov;
        private readonly Animator? animator;
        private readonly bool moves;
        private Animator.Kept? kept;
        private readonly (Vector3 Position, Quaternion Rotation) body;

        /// <param name="film">Where it goes for the film; nothing, when it may stay where it is.</param>
        public Loan(SceneObject thing, SceneObject? film)
        {
            (Thing, parent, active, moves) = (thing, thing.Parent, thing.ActiveSelf, film is not null);
            local = (thing.LocalPosition, thing.LocalRotation, thing.LocalScale);
            camera = thing.Get<Camera>();
            fov = camera?.FieldOfView ?? 0;
            animator = thing.GetBelow<Animator>(withInactive: true);
            if (animator is not null) (body, FilmPlays) = ((animator.Object.LocalPosition, animator.Object.LocalRotation), animator.Plays);
            if (film is not null) thing.SetParent(film, keepWorld: true);
            thing.SetActive(true);
        }

        public SceneObject Thing { get; }

        /// <summary>Where it really stands and looks: a move may have carried the figure away from its own place.</summary>
        public SceneObject Body => animator.OrNull()?.Object ?? Thing;

        /// <summary>How many states the figure had begun when the film last told it what to do.</summary>
        public int FilmPlays { get; set; }

        /// <summary>Before the film tells the figure what to do for the first time.</summary>
        public void KeepState() => kept ??= animator?.Keep();

        /// <summary>What the film told him is over, and nobody else has told him more.</summary>
        public bool HasDoneHisPart => kept is not null && animator.OrNull() is { HasEnded: true } figure && figure.Plays == FilmPlays;

        public void Go(string state)
        {
            animator!.Play(state, fade: 0.35f, mirrored: animator.IsMirrored);
            FilmPlays = animator.Plays;
        }

        public void Leave()
        {
            if (!Thing.IsDestroyed) Thing.SetParent(parent.OrNull(), keepWorld: true);
        }

        public void Return()
        {
            if (Thing.IsDestroyed) return;
            if (moves)
            {
                Thing.SetParent(parent.OrNull());
                (Thing.LocalPosition, Thing.LocalRotation, Thing.LocalScale) = local;
            }
            Thing.SetActive(active);
            if (camera.OrNull() is { } lens) lens.FieldOfView = fov;
            if (animator.OrNull() is not { } figure || kept is null) return;
            if (figure.Plays != FilmPlays)
            {
                figure.Forget(kept);
                return;
            }
            (figure.Object.LocalPosition, figure.Object.LocalRotation) = body;
            figure.GoBackTo(kept);
        }
    }
}
