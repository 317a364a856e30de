using System.Numerics;

namespace Quorvale;

/// <summary>The way of a delivery, known before the ball is bowled: one curve to where it pitches, one from there to the keeper.</summary>
public sealed class Trajectory(Ball ball) : BallPart(ball)
{
    /// <summary>Half of the points of a path.</summary>
    private const int SEGMENT_COUNT = 40;

    public const int Points = 2 * SEGMENT_COUNT;

    // Release, two bends, the pitching point; then two bends and the end at the keeper.
    public Vector3 P0, P3 = new(0, 0.036f, -7), E3;
    private Vector3 P1, P2, E1, E2;

    /// <summary>The points of the path and the seconds from release to each.</summary>
    public Vector3[] dataHolder { get; } = new Vector3[Points];

    public float[] dataTimeHolder { get; } = new float[Points];

    /// <summary>The same path, had the ball not turned. Only its points at the batter are kept.</summary>
    private Vector3[] dataHolderWithoutTurn { get; } = new Vector3[Points];

    public float ExtraBounceValue { get; set; } = 1;
    public int firstSegmentCount { get; private set; }
    private int secondSegmentCount => Points - firstSegmentCount;
    public int ballHitGroundIndex => firstSegmentCount;
    private int predictedBallHitPosIndex { get; set; }
    public int predictedBallHitPosIndexForStepOut { get; private set; }
    public int startIndexForShotCalculate { get; private set; } = -1;
    public int endIndexForShotCalculate { get; private set; } = -1;

    /// <summary>Metres by which turn and swing have taken it off its line when it comes to the bat; above zero towards positive x.</summary>
    public float Movement { get; private set; }

    /// <summary>The delivery hits the stumps if nobody meets it. Whoever speaks of it, plays for it or gives it out goes by this.</summary>
    public bool mIsBallWillHitOnWicket { get; private set; }

    private int predictedBallHitPosIndexWithoutTurn, predictedBallHitPosIndexForStepOutWithoutTurn;
    private Vector3 E3PoseWithoutTurn;

    /// <summary>Builds the whole path from this ball's delivery record.</summary>
    public void ShowBowlingTrejectory(bool OnfinalBowlingCn)
    {
        P3 = P3 with { X = Delivery.myBowlingData.pitchPointerPosx, Z = Delivery.myBowlingData.pitchPointerPosz };
        CalculatePValue(P3, Delivery.myBowlingData.finalSwingValue);
        AdjustE3ValueV2(Delivery.myBowlingData.finalSpinValue, Delivery.myBowlingData.finalSwingValue);
        (E1, E2) = CalculateEValue(P3, E3, 50);
        DrawCurve();
        if (!IsBowling) Marker.UpdateMarkerPosForOpponent(P3);
        Keeping.UpdateWkCollectBallAnimData(E3);
    }

    public static Vector3 CalculateCubicBezierPoint(float t, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3)
    {
        var u = 1 - t;
        return p0 * (u * u * u) + p1 * (3 * u * u * t) + p2 * (3 * u * t * t) + p3 * (t * t * t);
    }

    /// <summary>Where the ball will be when the striker can reach it.</summary>
    public Vector3 GetPredictedBallHitPos()
    {
        if (Footwork.mIsStrikerOutOfCrease) return dataHolder[predictedBallHitPosIndexForStepOut];
        return Delivery.myBowlingData.pitchPointerPosz < -11 ? P3 : dataHolder[predictedBallHitPosIndex];
    }

    public Vector3 GetPredictedBallHitPosWithoutTurn()
    {
        if (Footwork.mIsStrikerOutOfCrease) return dataHolderWithoutTurn[predictedBallHitPosIndexForStepOutWithoutTurn];
        return Delivery.myBowlingData.pitchPointerPosz < -11 ? P3 : dataHolderWithoutTurn[predictedBallHitPosIndexWithoutTurn];
    }

    /// <summary>Where it passes the stumps, to the very place: two devices that look at the ball in different moments judge the same.</summary>
    public Vector3 AtStumps
    {
        get
        {
            const float stumps = -Pitch.Stumps;
            var next = Array.FindIndex(dataHolder, static point => point.Z <= stumps);
            if (next <= 0) return dataHolder[^1];
            var (from, to) = (dataHolder[next - 1], dataHolder[next]);
            return Vector3.Lerp(from, to, (from.Z - stumps) / (from.Z - to.Z));
        }
    }

    /// <summary>Where the ball would come to without turn and extra bounce.</summary>
    public Vector3 GetOffsetPoseFromPredictedPose()
    {
        var real = GetPredictedBallHitPos();
        return new Vector3(GetPredictedBallHitPosWithoutTurn().X, real.Y / Delivery.myBowlingData.finalExtraBounceValue, real.Z);
    }

    /// <summary>
    /// It leaves its line late, or pitches at his toes: who is only about in time then finds an edge, or nothing. The easiest opponents don't ask
    /// that of anybody, and the next ones seldom.
    /// </summary>
    public bool IsTooGoodToGuess => !IsTutorial && (Exchange != null ? 3 : Fixture.BotDifficulty) switch
    {
        <= 1 => false, 2 => MathF.Abs(Movement) > 0.3f, _ => MathF.Abs(Movement) > 0.15f || P3.Z < Pitch.Guard + 1,
    };

    private float GetTimeValue(Vector3 startPoint, Vector3 targetPoint) => Vector3.Distance(startPoint, targetPoint) * Delivery.SecondsForMetre;

    /// <summary>The height range at the keeper of this kind of bowler: shortest and fullest length.</summary>
    private Vector2 GetBounceValue() => CurrentBowler.GetMyBowllingClass.IsSpinBowlingClass() ? Rules.Delivery.BounceSpin : Rules.Delivery.BouncePace;

    /// <summary>0 for the shortest length, 1 for the fullest.</summary>
    public float LengthShare => (P3.Z - Marker.maxMarkerSortLength) / (Marker.maxMarkerFullLength - Marker.maxMarkerSortLength);

    private void CalculatePValue(Vector3 aPosP3, float aSwing)
    {
        var way = aPosP3 - P0;
        var height = P0.Y + Delivery.myBowlingData.trajectory;
        P1 = new Vector3(P0.X + way.X * 0.12f, height, P0.Z + way.Z * 0.12f);
        P2 = new Vector3(P0.X + way.X * 0.5f + aSwing, height, P0.Z + way.Z * 0.5f);
    }

    private void AdjustE3ValueV2(float aSpin, float aSwing)
    {
        if (P3.Z < E3.Z)
        {
            Movement = 0;
            E3 = E3PoseWithoutTurn = P3;
            return;
        }
        var zDiff = E3.Z - P3.Z;
        var straightOn = (P3.X - P0.X) / (P3.Z - P0.Z) * zDiff;
        var (most, least) = (GetBounceValue().X, GetBounceValue().Y);
        var y = ExtraBounceValue * (most + (least - most) * LengthShare);
        // Only a practice with the settings off reads the turn as degrees.
        var turn = Delivery.BallMovement.activation || !(Fixture.isSinglePlayClicked || IsBowling) ? aSpin : float.DegreesToRadians(aSpin);
        E3PoseWithoutTurn = new Vector3(P3.X + straightOn - aSwing, y, E3.Z);
        E3 = E3PoseWithoutTurn with { X = E3PoseWithoutTurn.X - MathF.Tan(turn) * zDiff };
        Movement = (E3.X - P3.X - straightOn) * MathF.Max(P3.Z - Pitch.Guard, 0) / (P3.Z - E3.Z);
    }

    private static (Vector3, Vector3) CalculateEValue(Vector3 aPosP3, Vector3 aPosE3, float istDis)
    {
        var share = istDis / 100;
        return (new Vector3(aPosP3.X + (aPosE3.X - aPosP3.X) * share, aPosE3.Y, aPosP3.Z + (aPosE3.Z - aPosP3.Z) * share), aPosE3);
    }

    private void DrawCurve()
    {
        firstSegmentCount = Math.Clamp((int)((P3.Z - P0.Z) / (E3.Z - P0.Z) * (Points - 2)) + 1, 1, Points - 1);
        mIsBallWillHitOnWicket = false;
        startIndexForShotCalculate = endIndexForShotCalculate = -1;
        predictedBallHitPosIndex = predictedBallHitPosIndexForStepOut = -1;
        predictedBallHitPosIndexWithoutTurn = predictedBallHitPosIndexForStepOutWithoutTurn = -1;
        var (at, time) = (P0, 0f);
        for (var i = 0; i < firstSegmentCount; i++)
        {
            var point = CalculateCubicBezierPoint((i + 1f) / firstSegmentCount, P0, P1, P2, P3).Vector3XYZValueUptoDecimal(2);
            time += GetTimeValue(at, point);
            dataHolderWithoutTurn[i] = point;
            AddPoint(i, point, time);
            at = point;
        }
        (predictedBallHitPosIndexWithoutTurn, predictedBallHitPosIndexForStepOutWithoutTurn) =
            (predictedBallHitPosIndex, predictedBallHitPosIndexForStepOut);
        DrawSecondHalf(at, time, withoutTurn: true);
    }

    /// <summary>The ball has skidded: the way on from where it pitched is travelled at its new speed.</summary>
    public void DrawCurvePostPitch()
    {
        endIndexForShotCalculate = -1;
        // A full ball may have come within reach before it pitched: that stays so, whoever looks when.
        if (startIndexForShotCalculate >= firstSegmentCount) startIndexForShotCalculate = -1;
        if (predictedBallHitPosIndex >= firstSegmentCount) predictedBallHitPosIndex = -1;
        if (predictedBallHitPosIndexForStepOut >= firstSegmentCount) predictedBallHitPosIndexForStepOut = -1;
        DrawSecondHalf(dataHolder[firstSegmentCount - 1], dataTimeHolder[firstSegmentCount - 1], withoutTurn: false);
    }

    private void DrawSecondHalf(Vector3 at, float time, bool withoutTurn)
    {
        var (straight1, straight2) = CalculateEValue(P3, E3PoseWithoutTurn, 50);
        bool reachedStep = false, reachedHit = false;
        for (var j = 0; j < secondSegmentCount; j++)
        {
            var (i, t) = (firstSegmentCount + j, (j + 1f) / secondSegmentCount);
            var point = CalculateCubicBezierPoint(t, P3, E1, E2, E3);
            time += GetTimeValue(at, point);
            AddPoint(i, point, time);
            at = point;
            if (!withoutTurn) continue;
            var straight = CalculateCubicBezierPoint(t, P3, straight1, straight2, E3PoseWithoutTurn);
            if (!reachedStep && straight.Z < -8) (reachedStep, dataHolderWithoutTurn[predictedBallHitPosIndexForStepOutWithoutTurn = i]) = (true, straight);
            if (!reachedHit && straight.Z < -9.9f) (reachedHit, dataHolderWithoutTurn[predictedBallHitPosIndexWithoutTurn = i]) = (true, straight);
        }
        // A path that ends before the batter still has to answer where it came closest.
        if (predictedBallHitPosIndex < 0) predictedBallHitPosIndex = Points - 1;
        if (predictedBallHitPosIndexForStepOut < 0) predictedBallHitPosIndexForStepOut = Points - 1;
        if (predictedBallHitPosIndexWithoutTurn < 0) predictedBallHitPosIndexWithoutTurn = Points - 1;
        if (predictedBallHitPosIndexForStepOutWithoutTurn < 0) predictedBallHitPosIndexForStepOutWithoutTurn = Points - 1;
    }

    private void AddPoint(int i, Vector3 point, float time)
    {
        (dataHolder[i], dataTimeHolder[i]) = (point, time);
        if (predictedBallHitPosIndexForStepOut < 0 && point.Z < -8) predictedBallHitPosIndexForStepOut = i;
        if (predictedBallHitPosIndex < 0 && point.Z < -9.9f) predictedBallHitPosIndex = i;
        if (startIndexForShotCalculate < 0 && point.Z < -9.5f) startIndexForShotCalculate = i;
        else if (endIndexForShotCalculate < 0 && point.Z < -14.5f) endIndexForShotCalculate = i;
        if (i > 0 && !mIsBallWillHitOnWicket) mIsBallWillHitOnWicket = CheckPathForCollisionWithStumps(dataHolder[i - 1], point);
    }

    private static bool CheckPathForCollisionWithStumps(Vector3 aStartPoint, Vector3 aTargetPoint)
    {
        const int steps = 8;
        if (aTargetPoint.Z > Umpire.FrontOfStumps) return false;
        for (var step = 0; step <= steps; step++)
            if (Umpire.IsAtStumps(Vector3.Lerp(aStartPoint, aTargetPoint, step / (float)steps))) return true;
        return false;
    }
}
