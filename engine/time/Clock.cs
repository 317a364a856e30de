namespace Quorvale.Engine;

/// <summary>Game time beside real time. Game time obeys the scale; both advance in the same frames of a sixtieth of a second.</summary>
public sealed class Clock
{
    public const double FrameSeconds = 1.0 / 60;
    public const double FixedSeconds = 0.02;

    /// <summary>A dragged or minimised window must not run out the players' timers.</summary>
    private const double LongestFrame = 0.33;

    private double owed;

    public float Scale { get; set; } = 1;

    /// <summary>The game stands still, whatever its speed would be.</summary>
    public bool IsHeld { get; set; }

    public double Now { get; private set; }
    public double RealNow { get; private set; }
    public float Delta { get; private set; }
    public float RealDelta { get; private set; }
    public int Frame { get; private set; }

    /// <summary>Fixed steps since the game began.</summary>
    public int Steps { get; private set; }
    internal bool AtEnd { get; private set; }

    internal void BeginFrame(double seconds)
    {
        var real = Math.Min(seconds, LongestFrame);
        var scaled = IsHeld ? 0 : real * Scale;
        AtEnd = false;
        Frame++;
        RealDelta = (float)real;
        Delta = (float)scaled;
        RealNow += real;
        Now += scaled;
        owed += scaled;
    }

    internal bool TakeFixedStep()
    {
        if (IsHeld || Scale <= 0 || owed < FixedSeconds - 1e-9) return false;
        owed -= FixedSeconds;
        Steps++;
        return true;
    }

    /// <summary>How far the game is on its way from the last fixed step to the next one: what moves in steps is drawn between them.</summary>
    public float StepShare => (float)(owed / FixedSeconds);

    internal void BeginEnd() => AtEnd = true;
    internal void EndFrame() => AtEnd = false;
}

/// <summary>The current game's clock, in short words.</summary>
public static class Time
{
    public const float FixedDelta = (float)Clock.FixedSeconds;
    public static float Delta => Game.Current.Clock.Delta;
    public static float RealDelta => Game.Current.Clock.RealDelta;
    public static double Now => Game.Current.Clock.Now;
    public static double RealNow => Game.Current.Clock.RealNow;
    public static int Frame => Game.Current.Clock.Frame;
    public static int Steps => Game.Current.Clock.Steps;
    public static float StepShare => Game.Current.Clock.StepShare;

    /// <summary>The date and time of day.</summary>
    public static DateTimeOffset UtcNow => Game.Current.Host.UtcNow;

    public static float Scale { get => Game.Current.Clock.Scale; set => Game.Current.Clock.Scale = value; }
    public static bool IsHeld { get => Game.Current.Clock.IsHeld; set => Game.Current.Clock.IsHeld = value; }
}
