using Quorvale.Engine;

namespace Quorvale;

/// <summary>One of the two batters in the middle.</summary>
public class Batsman : Component
{
    public Character myCharacter { get; set; } = null!;
    public BattingAttribute Attribute { get; set; } = null!;
    public RunningState mCurrentRunningState { get; set; }
    public RunningState mDestinationState { get; set; }

    /// <summary>The number of the run that he makes next in this ball.</summary>
    public int mInstructionForRun { get; set; } = 1;

    /// <summary>He has been called back on this leg: it is no run.</summary>
    public bool IsCalledBack { get; set; }

    /// <summary>He stretches his bat towards the line.</summary>
    public bool IsReachingHome { get; set; }

    /// <summary>He has not faced a ball yet.</summary>
    public bool mFacingBallFirstTime { get; set; } = true;

    public bool IsRunning => mCurrentRunningState is RunningState.eRunningTowardsStriker or RunningState.eRunningTowardsNonStriker;

    public void StopRunning()
    {
        this.CancelTweens();
        Object.CancelTweens();
    }

    /// <summary>He stands at this end, and no run has been called.</summary>
    public void StayIn(RunningState crease)
    {
        mCurrentRunningState = mDestinationState = crease;
        mInstructionForRun = 1;
        IsCalledBack = IsReachingHome = false;
    }
}
