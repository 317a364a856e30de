using System.Numerics;

namespace Quorvale.Engine;

/// <summary>
/// Behaviour of a scene object. Override the hooks that you need: only those cost anything.
/// Created comes once, when the object first becomes active, inside the call that makes it so.
/// </summary>
public abstract class Component : Living
{
    private HookSet hooks;
    private bool enabled = true, created, awake;

    public SceneObject Object { get; private set; } = null!;
    public string Name => Object.Name;

    /// <summary>A disabled component gets no frame callbacks; its object stays as it is.</summary>
    public bool IsEnabled
    {
        get => enabled;
        set
        {
            if (enabled == value || IsDestroyed) return;
            enabled = value;
            if (value && Object.IsActive) Wake();
            else if (!value) Sleep();
        }
    }

    public bool IsLive => awake && !IsDestroyed;

    public Vector3 Position { get => Object.Position; set => Object.Position = value; }

    protected internal virtual void OnCreated() { }
    protected internal virtual void OnEnabled() { }

    /// <summary>Before the first update.</summary>
    protected internal virtual void OnStarted() { }

    protected internal virtual void OnFixedStep() { }
    protected internal virtual void OnUpdate() { }
    protected internal virtual void OnLateUpdate() { }
    protected internal virtual void OnDisabled() { }
    protected internal virtual void OnDestroyed() { }
    protected internal virtual void OnPaused(bool paused) { }
    protected internal virtual void OnQuitting() { }

    /// <summary>Starts a routine on this component: it ends with its object, or when that is deactivated.</summary>
    public Routine Run(IEnumerable<Wait> steps) => Game.Current.Routines.Start(this, Object, steps);

    public void StopRoutines() => Game.Current.Routines.StopAll(this);

    public void Destroy()
    {
        if (IsDestroyed) return;
        Sleep();
        Bury();
        Object.Forget(this);
    }

    internal void Attach(SceneObject to)
    {
        Object = to;
        hooks = HookSet.Of(GetType());
    }

    internal void Wake()
    {
        if (!enabled || awake || IsDestroyed) return;
        awake = true;
        if (!created)
        {
            created = true;
            try { OnCreated(); }
            catch (Exception error) { Tell(error); }
            if (!awake || IsDestroyed) return;
        }
        // As it stands: a call handed on would cost memory for each of thousands.
        try { OnEnabled(); }
        catch (Exception error) { Tell(error); }
        if (awake && !IsDestroyed) Game.Current.Hooks.Add(this, hooks);
    }

    internal void Sleep()
    {
        if (!awake) return;
        awake = false;
        var game = Game.Current;
        game.Hooks.Remove(this, hooks);
        game.Routines.StopAll(this);
        try { OnDisabled(); }
        catch (Exception error) { Tell(error); }
    }

    internal void Bury()
    {
        if (IsDestroyed) return;
        if (created)
        {
            try { OnDestroyed(); }
            catch (Exception error) { Tell(error); }
        }
        IsDestroyed = true;
        var game = Game.Current;
        game.Routines.StopAll(this);
        game.Tweens.Cancel(this);
        game.Dismiss(this);
    }

    /// <summary>The same for a call that tells of something; nobody may be listening.</summary>
    internal void Guard<T>(Action<T>? hook, T about)
    {
        try { hook?.Invoke(about); }
        catch (Exception error) { Tell(error); }
    }

    internal void Guard(Action hook)
    {
        try { hook(); }
        catch (Exception error) { Tell(error); }
    }

    private void Tell(Exception error) => Log.Error($"{GetType().Name} on {Object}", error);
}
