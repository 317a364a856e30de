using Quorvale.Engine;

namespace Quorvale;

/// <summary>One of the two batters in the middle.</summary>
public class Batsman : Component
{
    public Character myCharacter { get; set; } = null!;
    public BattingAttribute Attribute { get; set; } = null!;
    public RunningState mCurrentRunningState { get; set; }
    public RunningState mDestinationState { get; set; }

    /// <summary>He will throw himself over the line at the end of this run.</summary>
    public bool IsDiving { get; set; }

    /// <summary>The moment at which he reaches for the line.</summary>
    internal Tween? slideHome;
}
