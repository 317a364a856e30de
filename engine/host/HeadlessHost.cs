using System.Numerics;

namespace Quorvale.Engine;

/// <summary>No window, no sound card, and time that passes as fast as the processor allows. It runs the same game, by a scripted pointer.</summary>
public sealed class HeadlessHost(int width = 1920, int height = 1080) : Host
{
    private TimeSpan skipped;

    public override int Width => width;
    public override int Height => height;

    /// <summary>Somebody drags at the window.</summary>
    public void Resize(int wide, int high) => (width, height) = (wide, high);

    public override string Clipboard { get; set; } = "";
    public List<string> OpenedAddresses { get; } = [];
    public bool HasBrowser { get; set; } = true;
    public IReadOnlyList<Reminder> LeftReminders { get; private set; } = [];

    /// <summary>He has turned to another window, where he reads these notices.</summary>
    public bool IsElsewhere { get; set; }

    public List<string> Notices { get; } = [];

    public override void LeaveReminders(IReadOnlyList<Reminder> reminders) => LeftReminders = reminders;

    public override bool IsInFront => !IsElsewhere;
    public override void Notify(string title, string text) => Notices.Add(title);

    public override DateTimeOffset UtcNow => base.UtcNow + skipped;

    /// <summary>Moves date and time of day on, as if the game had been off or asleep so long.</summary>
    public void SkipTime(TimeSpan time) => skipped += time;

    public override bool OpenAddress(string address)
    {
        if (HasBrowser) OpenedAddresses.Add(address);
        return HasBrowser;
    }

    public static Game Start(int seed = 1, int width = 1920, int height = 1080) =>
        new(new HeadlessHost(width, height) { DataFolder = Path.Combine(ScratchFolder.New(), "data") }, seed);

    /// <summary>Puts a finger down, moves it or lifts it; the next update sees it.</summary>
    public void Point(Vector2 position, TouchPhase phase, int id = 0)
    {
        Touches.RemoveAll(touch => touch.Id == id);
        Touches.Add(new Touch(id, position, phase));
        Hover = position;
    }
}

public static class HeadlessExtensions
{
    /// <summary>Lets game time pass: whole frames, at least one.</summary>
    public static void Advance(this Game game, double seconds = 0)
    {
        for (var frames = Math.Max(1, (int)Math.Ceiling(seconds * 60 - 1e-6)); frames > 0; frames--) game.Step();
    }

    /// <summary>One frame, as long as on a machine of that speed.</summary>
    public static void Step(this Game game, double seconds = Clock.FrameSeconds)
    {
        game.Frame(seconds);
        game.EndFrame();
        (game.Host as HeadlessHost)?.ForgetEvents();
    }

    /// <summary>Lets time pass until something holds; false when it did not within the limit.</summary>
    public static bool AdvanceUntil(this Game game, Func<bool> condition, double limit = 60)
    {
        for (var frames = (int)(limit * 60); frames > 0; frames--)
        {
            if (condition()) return true;
            game.Advance();
        }
        return condition();
    }
}
