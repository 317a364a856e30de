namespace Quorvale;

/// <summary>One shot, made by the batting side. The other device plays it from here instead of working it out.</summary>
public sealed class MyBattingData
{
    public int zoneId;
    public int shotIndex;

    /// <summary>Where on the bat the ball was met: 0 to 4 clean, 5 to 14 off an edge, −1 not at all.</summary>
    public int perfectDataIndex;

    public CustomVector3 finalVelocity = new();
    public float finalActualBallPosZ;
    public int finalBatsmanOutput;
    public CustomVector2 finalStrikerPos = new();
    public int shotAnimType;
    public CustomVector3 IkGoalPose = new();
    public int BallCounter;
    public float AnimationSpeed;
    public float BallTimeToReach;

    /// <summary>The point of the delivery path where bat and ball meet.</summary>
    public int ShotconnectionBallIndex;

    public float mMoveValueForAI_X;
    public List<float> shotTimingData = [];
    public float crossHairForce;
    public int batsmanHitTiming;
    public float finalShotAngle;
    public CustomVector2 redDotPose = new();

    /// <summary>1 when the batting ability was used for this ball. It stays on this device.</summary>
    public int battingAbilityClick = -1;
}
