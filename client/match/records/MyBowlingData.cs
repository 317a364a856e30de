using Quorvale.Engine;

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

    public float pitchPointerPosX { get => pitchPointerPosx; set => pitchPointerPosx = value; }
    public float pitchPointerPosZ { get => pitchPointerPosz; set => pitchPointerPosz = value; }

    /// <summary>Takes over the other delivery; why it was a no-ball or a wide stays with this one.</summary>
    public void CopyData(MyBowlingData other)
    {
        finalSpinValue = other.finalSpinValue;
        finalSwingValue = other.finalSwingValue;
        finalSpeedValue = other.finalSpeedValue;
        finalExtraBounceValue = other.finalExtraBounceValue;
        pitchPointerPosx = other.pitchPointerPosx;
        pitchPointerPosz = other.pitchPointerPosz;
        ballSkidPerentage = other.ballSkidPerentage;
        isNoBall = other.isNoBall;
        bowlerSide = other.bowlerSide;
        bowlingSpeedZone = other.bowlingSpeedZone;
        fieldPresetIndex = other.fieldPresetIndex;
        trajectory = other.trajectory;
        bounce = other.bounce;
        whiteDotAppearenceTime = other.whiteDotAppearenceTime;
        whiteDotMoveStartTime = other.whiteDotMoveStartTime;
        whiteDotOffset = other.whiteDotOffset;
        pitchPointerPosXOffset = other.pitchPointerPosXOffset;
        pitchPointerPosZOffset = other.pitchPointerPosZOffset;
        pitchPointerSize = other.pitchPointerSize;
        BallCounter = other.BallCounter;
        VariationBallType = other.VariationBallType;
        variationBallCounter = other.variationBallCounter;
    }

    public void PrintData()
    {
        foreach (var field in typeof(MyBowlingData).GetFields())
            Log.Info(FormattableString.Invariant($"{field.Name}={field.GetValue(this)}"));
    }
}
