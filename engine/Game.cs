using System.Runtime.CompilerServices;

namespace Quorvale.Engine;

/// <summary>
/// One running game: its objects, its clocks and its services. Everything that would be a global elsewhere hangs here,
/// so that two games can play against each other in one process, frame by frame.
/// </summary>
public sealed class Game : IDisposable
{
    [ThreadStatic] private static Game? current;

    private readonly Dictionary<Type, object> services = [];
    private readonly HashSet<Living> serving = [];
    private GameSystem[] systems = [];
    private bool quitting;

    public Game(Host host, int seed = 1)
    {
        Host = host;
        Chance = new Chance(seed);
        LookChance = Chance.Beside(1);
        Enter();
        Persistent = new Scene("Persistent");
        ActiveScene = new Scene("Start");
    }

    /// <summary>The game whose code runs on this thread now.</summary>
    public static Game Current => current ?? throw new InvalidOperationException("No game runs on this thread.");

    /// <summary>False on threads that belong to no game: there nothing may touch its objects.</summary>
    public static bool OnMainThread => current != null;

    public Host Host { get; }
    public Clock Clock { get; } = new();
    public Chance Chance { get; }

    /// <summary>For what is only seen or heard: whoever draws here never changes what happens.</summary>
    public Chance LookChance { get; }

    public MainThread MainThread { get; } = new();
    public Scene Persistent { get; }
    public Scene ActiveScene { get; set; }
    public bool IsQuitting => quitting;

    /// <summary>How many pictures were drawn so far.</summary>
    public int Pictures { get; private set; }

    internal Hooks Hooks { get; } = new();
    internal Routines Routines { get; } = new();
    internal Tweens Tweens { get; } = new();
    internal List<Scene> Scenes { get; } = [];
    internal int NextId { get; set; } = 1;

    /// <summary>The one service of this type, made on first use. Services are plain classes; they live as long as the game.</summary>
    public static T Service<T>() where T : class, new()
    {
        var game = Current;
        if (game.services.TryGetValue(typeof(T), out var found)) return Unsafe.As<T>(found);
        var made = new T();
        game.services.TryAdd(typeof(T), made);
        if (made is GameSystem system) game.AddSystem(system);
        return made;
    }

    /// <summary>Puts a ready-made service in place of the one that first use would make. What can be destroyed serves until then.</summary>
    public void Provide<T>(T service) where T : class
    {
        services[typeof(T)] = service;
        if (service is Living living) serving.Add(living);
        if (service is GameSystem system) AddSystem(system);
    }

    public T? Find<T>() where T : class => services.TryGetValue(typeof(T), out var found) ? Unsafe.As<T>(found) : null;

    /// <summary>What something destroyed still holds, such as a whole match, must not stay because of it.</summary>
    internal void Dismiss(Living destroyed)
    {
        if (!serving.Remove(destroyed)) return;
        foreach (var (type, service) in services)
            if (ReferenceEquals(service, destroyed)) services.Remove(type);
    }

    /// <summary>Makes this the game of the current thread. The hosts do it before each frame.</summary>
    public void Enter()
    {
        current = this;
        SynchronizationContext.SetSynchronizationContext(MainThread);
    }

    /// <summary>One update. The order is a promise that the rules of the match rely on.</summary>
    public void Frame(double seconds = Clock.FrameSeconds)
    {
        Enter();
        Clock.BeginFrame(seconds);
        while (Clock.TakeFixedStep())
        {
            Hooks.Run(Hook.FixedStep);
            foreach (var system in systems) system.FixedStep();
        }
        foreach (var system in systems) system.Poll();
        MainThread.Drain();
        foreach (var system in systems) system.Input();
        Hooks.Run(Hook.Update);
        Tweens.Advance(Clock);
        Routines.Resume(Clock);
        foreach (var system in systems) system.Animate();
        Hooks.Run(Hook.LateUpdate);
        foreach (var system in systems) system.AfterUpdate();
    }

    /// <summary>Draws the state that the last update left. The window host calls it as often as the screen wants.</summary>
    public void Draw()
    {
        Enter();
        foreach (var system in systems) system.Draw();
        Pictures++;
    }

    /// <summary>What waits for the end of the frame: after drawing, or right after the update where nothing is drawn.</summary>
    public void EndFrame()
    {
        Enter();
        Routines.ResumeAtEnd(Clock);
        Hooks.BuryDestroyed();
        Clock.EndFrame();
    }

    public void Pause(bool paused)
    {
        Enter();
        foreach (var system in systems) system.Pause(paused);
        foreach (var component in All<Component>(withInactive: true))
            if (!component.IsDestroyed) component.Guard(component.OnPaused, paused);
    }

    /// <summary>All components of a type that are in the scenes now.</summary>
    public static IReadOnlyList<T> All<T>(bool withInactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var scene in Current.Scenes)
            foreach (var root in scene.Roots) root.Gather(found, withInactive);
        return found;
    }

    /// <summary>The first one of a type in all scenes.</summary>
    public static T? First<T>(bool withInactive = false) where T : class
    {
        foreach (var scene in Current.Scenes)
            foreach (var root in scene.Roots)
                if (root.GetBelow<T>(withInactive) is { } found) return found;
        return null;
    }

    public void Dispose()
    {
        if (quitting) return;
        Enter();
        foreach (var component in All<Component>(withInactive: true))
            if (!component.IsDestroyed) component.Guard(component.OnQuitting);
        quitting = true;
        foreach (var scene in Scenes.ToArray()) scene.Unload();
        Hooks.BuryDestroyed();
        foreach (var service in services.Values.Reverse()) (service as IDisposable)?.Dispose();
        current = null;
        SynchronizationContext.SetSynchronizationContext(null);
    }

    private void AddSystem(GameSystem system)
    {
        // A new list each time: a system may be asked for while the others work.
        systems = [.. systems.Append(system).OrderBy(static each => each.Order)];
    }
}

/// <summary>A part of the engine that works in every frame: physics, canvas, animators, sound, renderer.</summary>
public abstract class GameSystem
{
    /// <summary>Smaller numbers come first within a phase.</summary>
    public virtual int Order => 0;

    /// <summary>After the components' fixed callbacks.</summary>
    public virtual void FixedStep() { }

    /// <summary>Takes in what other threads and the network brought, before any game state is touched.</summary>
    public virtual void Poll() { }

    public virtual void Input() { }
    public virtual void Animate() { }
    public virtual void AfterUpdate() { }
    public virtual void Draw() { }

    /// <summary>No frames come while the game is paused, for example because its window is minimised.</summary>
    public virtual void Pause(bool paused) { }
}
