using Quorvale.Engine;

namespace Quorvale;

/// <summary>Brings work of other threads onto the game's thread. Ask for the instance there, and keep it for the other threads.</summary>
public sealed class MainThreadDispatcher
{
    private readonly MainThread thread = Game.Current.MainThread;

    public static MainThreadDispatcher Instance => Game.Service<MainThreadDispatcher>();

    /// <summary>Runs in the next frame, before any game state is touched. May be called from any thread.</summary>
    public void Enqueue(Action action) => thread.Post(action);
}
