using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// How screens and services speak to each other without knowing each other. A signal is a class of its own:
/// <c>Signals.Get&lt;LoadingPanelSignalsForProgress&gt;().Dispatch(0.5f)</c>. Handlers run in the order in which they were added.
/// </summary>
public static class Signals
{
    /// <summary>The game's one signal of this class.</summary>
    public static S Get<S>() where S : class, ISignal, new() => Game.Service<S>();

    /// <summary>For whoever knows only the name of a signal that somebody has asked for. One that tells something can't be heard so.</summary>
    public static void AddListenerToHash(string signalHash, Action handler) =>
        (Game.Service<SignalHub>().GetSignalByHash(signalHash) as ASignal)?.AddListener(handler);

    public static void RemoveListenerFromHash(string signalHash, Action handler) =>
        (Game.Service<SignalHub>().GetSignalByHash(signalHash) as ASignal)?.RemoveListener(handler);
}

/// <summary>Knows the game's signals by their names.</summary>
public sealed class SignalHub
{
    private readonly Dictionary<string, ISignal> signals = [];

    internal void Add(ISignal signal) => signals[signal.Hash] = signal;
    public ISignal? GetSignalByHash(string signalHash) => signals.GetValueOrDefault(signalHash);
}

public interface ISignal
{
    /// <summary>Its full name: Quorvale.BallBowled, or Quorvale.Match+BallBowled inside another class.</summary>
    string Hash { get; }
}

public abstract class ABaseSignal : ISignal
{
    protected ABaseSignal() => Game.Service<SignalHub>().Add(this);

    public string Hash => GetType().FullName!;
}

// Adding and removing while a dispatch runs counts from the next dispatch on: delegates never change in place.

public abstract class ASignal : ABaseSignal
{
    private Action? callback;
    public void AddListener(Action handler) => callback += handler;
    public void RemoveListener(Action handler) => callback -= handler;
    public void Dispatch() => callback?.Invoke();
}

public abstract class ASignal<T> : ABaseSignal
{
    private Action<T>? callback;
    public void AddListener(Action<T> handler) => callback += handler;
    public void RemoveListener(Action<T> handler) => callback -= handler;
    public void Dispatch(T value) => callback?.Invoke(value);
}

public abstract class ASignal<T, U> : ABaseSignal
{
    private Action<T, U>? callback;
    public void AddListener(Action<T, U> handler) => callback += handler;
    public void RemoveListener(Action<T, U> handler) => callback -= handler;
    public void Dispatch(T first, U second) => callback?.Invoke(first, second);
}

public abstract class ASignal<T, U, V> : ABaseSignal
{
    private Action<T, U, V>? callback;
    public void AddListener(Action<T, U, V> handler) => callback += handler;
    public void RemoveListener(Action<T, U, V> handler) => callback -= handler;
    public void Dispatch(T first, U second, V third) => callback?.Invoke(first, second, third);
}
