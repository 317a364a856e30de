using Quorvale.Engine;

namespace Quorvale;

/// <summary>One of the two batters in the middle.</summary>
public class Batsman : Component
{
    public Character myCharacter { get; set; } = null!;
    public BattingAttribute Attribute { get; set; } = new();
    public RunningState mCurrentRunningState { get; set; }
    public RunningState mDestinationState { get; set; }
}
