namespace Quorvale.Engine;

/// <summary>What a routine waits for before it goes on.</summary>
public readonly struct Wait
{
    internal enum Kind { NextFrame, Seconds, RealSeconds, EndOfFrame, Until, Routine }

    internal Kind What { get; private init; }
    internal float Time { get; private init; }
    internal object? Subject { get; private init; }

    public static Wait NextFrame => default;
    public static Wait EndOfFrame => new() { What = Kind.EndOfFrame };

    /// <summary>Game seconds. 0 goes on in a later frame, never in the same call.</summary>
    public static Wait Seconds(float seconds) => new() { What = Kind.Seconds, Time = seconds };

    public static Wait RealSeconds(float seconds) => new() { What = Kind.RealSeconds, Time = seconds };
    public static Wait Until(Func<bool> condition) => new() { What = Kind.Until, Subject = condition };
    public static Wait For(Routine routine) => new() { What = Kind.Routine, Subject = routine };

    /// <summary>Until a task has ended, however it ended: ask the task itself how.</summary>
    public static Wait For(Task task) => Until(() => task.IsCompleted);
}
