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
}

public interface ISignal;

// Adding and removing while a dispatch runs counts from the next dispatch on: delegates never change in place.

public abstract class ASignal : ISignal
{
    private Action? callback;
    public void AddListener(Action handler) => callback += handler;
    public void RemoveListener(Action handler) => callback -= handler;
    public void Dispatch() => callback?.Invoke();
}

public abstract class ASignal<T> : ISignal
{
    private Action<T>? callback;
    public void AddListener(Action<T> handler) => callback += handler;
    public void RemoveListener(Action<T> handler) => callback -= handler;
    public void Dispatch(T value) => callback?.Invoke(value);
}

public abstract class ASignal<T, U> : ISignal
{
    private Action<T, U>? callback;
    public void AddListener(Action<T, U> handler) => callback += handler;
    public void RemoveListener(Action<T, U> handler) => callback -= handler;
    public void Dispatch(T first, U second) => callback?.Invoke(first, second);
}

public abstract class ASignal<T, U, V> : ISignal
{
    private Action<T, U, V>? callback;
    public void AddListener(Action<T, U, V> handler) => callback += handler;
    public void RemoveListener(Action<T, U, V> handler) => callback -= handler;
    public void Dispatch(T first, U second, V third) => callback?.Invoke(first, second, third);
}
