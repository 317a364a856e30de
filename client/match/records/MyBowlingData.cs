namespace Quorvale;

/// <summary>One delivery, made by the bowling side. Both devices bowl the ball from it.</summary>
public sealed class MyBowlingData
{
    /// <summary>Sideways turn after pitching; the sign gives the direction.</summary>
    public float finalSpinValue;

    public float finalSwingValue;

    /// <summary>Seconds per metre of path: smaller is faster.</summary>
    public float finalSpeedValue;

    public float finalExtraBounceValue = 1;
    public float pitchPointerPosx;
    public float pitchPointerPosz;

    /// <summary>After pitching the speed value becomes speed − speed × skid.</summary>
    public float ballSkidPerentage;

    public bool isNoBall;
    public int bowlerSide;
    public int bowlingSpeedZone;
    public int fieldPresetIndex;
    public float trajectory;
    public float bounce;

    /// <summary>Depth of the ball from which on the batter sees the white dot, and from which on the dot moves.</summary>
    public float whiteDotAppearenceTime, whiteDotMoveStartTime;

    public float whiteDotOffset;
    public float pitchPointerPosXOffset;
    public float pitchPointerPosZOffset;
    public float pitchPointerSize;
    public int BallCounter;
    public int VariationBallType;
    public int NoBallStatus;
    public int WideBallStatus;
    public int variationBallCounter;

    /// <summary>What luck the field has with this ball. Between two players the backend draws it, and tells both.</summary>
    public int luck;
}
