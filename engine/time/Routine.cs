namespace Quorvale.Engine;

/// <summary>A piece of game that runs over many frames: started with <see cref="Component.Run"/>.</summary>
public sealed class Routine
{
    internal Routine(object owner, SceneObject host, IEnumerator<Wait> steps) => (Owner, Host, Steps) = (owner, host, steps);

    internal object Owner { get; }
    internal SceneObject Host { get; }
    internal IEnumerator<Wait> Steps { get; }
    internal Wait Current { get; set; }
    internal double Due { get; set; }
    internal int Since { get; set; }
    internal bool SinceEnd { get; set; }

    public bool IsDone { get; internal set; }

    public void Stop() => IsDone = true;
}
