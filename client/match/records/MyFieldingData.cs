namespace Quorvale;

/// <summary>Who fields the ball, where and how. Made by the batting side.</summary>
public sealed class MyFieldingData
{
    public int trajectoryLoopCount;
    public int finalFielderIndex;
    public float fielderWaitTime;
    public float fielderRunningTime;
    public CustomVector3 intersectionPoint = new();
    public bool isHitBoundary;
    public CustomVector3 boundaryPoints = new();
    public bool isCatchPossible;
    public int fieldingAnimType;
    public bool fieldingAnimMirrorStatus;
    public float rotationYBeforeAnim;
    public int throwBallEnd;
    public CustomVector3 fielderBallConnectionPoint = new();
    public int fielderBallConnectBallIndex;
    public bool missFieldStatus;
    public bool directHitStatus;
    public int wideThrowId;

    /// <summary>Seconds after the stroke when the field had set itself in motion.</summary>
    public float begun;

    /// <summary>Whether somebody tried to catch it, and what came of that.</summary>
    public CatchResult catchResult;
}
