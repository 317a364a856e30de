using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>What the game logs as a warning or an error while this listens. A sound game has nothing to complain about.</summary>
public sealed class Complaints : List<string>, IDisposable
{
    public Complaints(LogLevel least = LogLevel.Warn) => Log.Listener = (level, text) =>
    {
        if (level >= least) Add(text);
    };

    public void Dispose() => Log.Listener = null;
}
