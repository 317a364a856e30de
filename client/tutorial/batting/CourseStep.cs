using Quorvale.Analytics;
using Quorvale.Engine;
using static Quorvale.BattingTutorialController;

namespace Quorvale;

/// <summary>What can happen to a pupil with his bat. Each step says for which of it another one follows.</summary>
public enum CourseMoment
{
    /// <summary>The step has lasted its time.</summary>
    Time,

    /// <summary>He takes the yellow stick, lets it go, or lets it go (or swipes) while the bowler still has the ball.</summary>
    Touched, LetGo, Early, Swiped,

    /// <summary>The scope covers the ball well enough, or has left it.</summary>
    Full, Off,

    /// <summary>The ball is where it can be hit.</summary>
    BallIsThere,

    Lofted, Aimed, Hit, WeakHit, Missed,

    /// <summary>The bowler is ready again, after a hit or anyhow.</summary>
    NextBall, NextBallAfterMiss,

    /// <summary>What was explained in a window has been read.</summary>
    Closed,
}

/// <summary>The controls that a pupil needs for a step. The others are not there to confuse.</summary>
[Flags]
public enum CourseControls { Nothing = 0, Stick = 1, Scope = 2, Dot = 4, Aim = 8, Loft = 16, AlwaysLofted = 32, Timing = 64 }

/// <summary>What the coach's hand shows.</summary>
public enum CoachHand { None, Drag, Hold, Release, Loft, Aim, Swipe }

/// <summary>One step of the batting lessons. Whatever it does not name is as always: no hand, no dimmed ground, time that runs.</summary>
public sealed record CourseStep(BattingTutorialStep Step)
{
    /// <summary>The number of the lesson that begins here. Whoever comes back another day goes on with it.</summary>
    public int Lesson { get; init; }

    /// <summary>The coach's words; empty takes them away, none leaves them.</summary>
    public string? Says { get; init; }

    /// <summary>What he says instead when the step comes again.</summary>
    public string? SaysAgain { get; init; }

    /// <summary>What he says to whom the scope finds the ball by itself.</summary>
    public string? SaysAided { get; init; }

    public float SaysAfter { get; init; }
    public bool IsShort { get; init; }
    public bool Ticks { get; init; }
    public CoachHand Hand { get; init; }
    public bool Dims { get; init; }

    /// <summary>None leaves the controls as they are.</summary>
    public CourseControls? Shows { get; init; }

    /// <summary>Places of the red ball and of the scope, counted from 1.</summary>
    public int DotAt { get; init; }

    public int ScopeAt { get; init; }

    /// <summary>Time stands still, or slows down while the ball can be hit.</summary>
    public bool Stands { get; init; }

    public bool Slows { get; init; }

    /// <summary>The scope keeps its place, whatever the hand does.</summary>
    public bool IsFixed { get; init; }

    /// <summary>Seconds until the bowler runs in.</summary>
    public float? Bowls { get; init; }

    /// <summary>The bowler goes back to his mark, and the ball does not count.</summary>
    public bool TakesBallBack { get; init; }

    /// <summary>Power in percent that is enough.</summary>
    public float Enough { get; init; } = 100;

    /// <summary>So often the step may begin before the scope finds the ball by itself.</summary>
    public int Tries { get; init; }

    /// <summary>To let go plays the shot; otherwise only the coach takes notice of it.</summary>
    public bool Plays { get; init; }

    /// <summary>The bat swings at nothing.</summary>
    public bool Swings { get; init; }

    public string Praise { get; init; } = "";
    public string Blame { get; init; } = "";

    /// <summary>The shot itself tells what went wrong.</summary>
    public bool Judges { get; init; }

    public SoundLibary.CommentarySounds? Voice { get; init; }

    /// <summary>Under these names the step is written down.</summary>
    public SubEventNames[] Records { get; init; } = [];

    /// <summary>Seconds until its time is over.</summary>
    public float After { get; init; }

    public Dictionary<CourseMoment, BattingTutorialStep> Next { get; init; } = [];
}
