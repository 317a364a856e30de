using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Which stroke meets this ball: among those for the chosen direction, the one whose bat comes near enough to the ball's path.</summary>
public sealed class ShotSearch(Ball ball) : BallPart(ball)
{
    public const int NoPoint = -1;

    private const float ReachWithoutSteps = 0.25f;

    private readonly List<ShotDataV21> candidates = [];

    private readonly List<(ShotDataV21 Shot, Meeting Found)> accepted = [];

    /// <summary>For each side, the stroke that a batter was foreseen to play there: he keeps to it, so that the moment he was shown is the right one.</summary>
    private readonly int[] foreseen = [.. Enumerable.Repeat(NoPoint, 8)];

    /// <summary>And the point of the ball's way at which it meets the ball.</summary>
    private readonly int[] foreseenAt = new int[8];

    public float ShotForcePercentage { get; private set; }
    public ZoneId mCurrentZoneId { get; set; }
    public int mCurrentShotIndex { get; set; }

    /// <summary>Where on the bat: 0 to 4 clean, 5 to 14 an edge, −1 not at all.</summary>
    public int mPerfectDataIndex { get; set; } = NoPoint;

    /// <summary>The point of the delivery path at which bat and ball meet.</summary>
    public int mBallIndex { get; set; } = NoPoint;

    /// <summary>What the stroke misses the path by; body and arms make up for it.</summary>
    public float mMoveValueForAI_X { get; set; }

    public BattingShotData mCurrentBattingShotData { get; set; } = new();
    public ShotAnimationType currentShotAnimationType { get; set; } = ShotAnimationType.AllShots;

    /// <summary>Looks ahead to the stroke that meets this ball, before he plays. False while none does.</summary>
    /// <param name="aDirection">Degrees in the striker's own frame.</param>
    public bool Foresee(float aDirection)
    {
        Array.Fill(foreseen, NoPoint);
        return LookAhead(aDirection);
    }

    /// <summary>
    /// The same for whoever says only with his stroke where it is to go: metres along the pitch between the first and the
    /// last place where one of them meets the ball.
    /// </summary>
    public float ForeseeAll()
    {
        var (first, last, firstAt) = (float.MinValue, float.MaxValue, NoPoint);
        for (var zone = 0; zone < foreseen.Length; zone++)
        {
            foreseen[zone] = NoPoint;
            if (!LookAhead(Zones.ZoneMiddles[zone])) continue;
            var depth = Trajectory.dataHolder[mBallIndex].Z;
            if (depth > first) (first, firstAt) = (depth, mBallIndex);
            last = MathF.Min(last, depth);
        }
        mBallIndex = firstAt;
        return firstAt == NoPoint ? 0 : first - last;
    }

    /// <summary>The computer looks once what it would do with this ball on each side.</summary>
    public void ForeseeForComputer()
    {
        Array.Fill(foreseen, NoPoint);
        for (var zone = 0; zone < foreseen.Length; zone++) LookAhead(Zones.ZoneMiddles[zone], isAI: true);
    }

    /// <summary>The stroke that was foreseen for a side, and where it meets the ball. Nothing where there is none.</summary>
    public (BattingShotData Stroke, Vector3 At)? Foreseen(ZoneId zone) => foreseen[(int)zone] == NoPoint ? null
        : (Fixture.shotCollectionSytem.mBattingShotDataList[foreseen[(int)zone]], Trajectory.dataHolder[foreseenAt[(int)zone]]);

    private bool LookAhead(float direction, bool isAI = false)
    {
        var (force, zone, shot, type, move) = (ShotForcePercentage, mCurrentZoneId, mCurrentShotIndex, currentShotAnimationType, mMoveValueForAI_X);
        var stroke = CalculateBattingShotDataV2(direction, 100, isAI);
        var isClean = mPerfectDataIndex is >= 0 and < BattingShotData.CleanPoints;
        if (isClean)
        {
            (foreseen[(int)mCurrentZoneId], foreseenAt[(int)mCurrentZoneId]) = (mCurrentShotIndex, mBallIndex);
            stroke.NoOfTimesPlayed--;
        }
        // Nothing has been played yet.
        (ShotForcePercentage, mCurrentZoneId, mCurrentShotIndex, currentShotAnimationType, mMoveValueForAI_X, mPerfectDataIndex) =
            (force, zone, shot, type, move, NoPoint);
        return isClean;
    }

    /// <param name="aDirection">Degrees in the striker's own frame.</param>
    public BattingShotData CalculateBattingShotDataV2(float aDirection, float aForcePercentage, bool IsAI)
    {
        var limits = Fixture.shotCollectionSytem.GetShotRangeLimit(Fixture.mCurrentBattingControlType, Fixture.CurrentTourIndex);
        var arms = limits.X;
        // The computer steps to wherever it needs to stand. With its feet tied it reaches only what comes to it.
        if (IsAI && !AtWork.Striker.CanStep) limits.X *= ReachWithoutSteps;
        ShotForcePercentage = aForcePercentage;
        mCurrentZoneId = Zones.GetZoneIdBasedOnAngle(aDirection);
        GetAllShotsForCurrentBallBasedGivenLengthMix(mCurrentZoneId, aForcePercentage, IsAI, out var yorker);
        var feet = mBatsmanManager.GetStrikerBatsmanPosRoot;

        accepted.Clear();
        var last = (Shot: default(ShotDataV21), Found: Meeting.None);
        foreach (var shot in candidates)
        {
            var found = FindMatch(shot.mShotIndex, feet, 0, BattingShotData.CleanPoints);
            if (found.Point == NoPoint) continue;
            last = (shot, found);
            // A yorker the computer digs out wherever its bat can be. Farther out it is only wide.
            if ((IsAI && yorker && MathF.Abs(found.Miss.X + StepAcross(found.Miss.X, feet.X) - feet.X) <= arms)
                || (found.IsWithin(limits) && (!Footwork.mIsStrikerOutOfCrease || MathF.Abs(found.Miss.Z) <= limits.Z)))
                accepted.Add(last);
        }
        if (accepted.Count > 0)
        {
            var chosen = Choose();
            return Take(chosen.Shot, chosen.Found, NoOfTimes: 1);
        }

        var edge = (Shot: default(ShotDataV21), Found: Meeting.None);
        foreach (var shot in candidates)
        {
            var found = FindMatch(shot.mShotIndex, feet, BattingShotData.CleanPoints, BattingShotData.AllPoints);
            if (found.Distance < edge.Found.Distance) edge = (shot, found);
        }
        if (edge.Found.IsWithin(limits)) return Take(edge.Shot, edge.Found, NoOfTimes: 0);

        mCurrentShotIndex = (last.Found.Distance <= edge.Found.Distance ? last : edge).Shot.mShotIndex;
        mPerfectDataIndex = NoPoint;
        mBallIndex = last.Found.Point;
        return Fixture.shotCollectionSytem.mBattingShotDataList[mCurrentShotIndex];
    }

    /// <summary>Where the computer stands for a stroke that would miss the ball by so much: it steps across, and then it leans.</summary>
    public float PlaceFor(float miss, float feet)
    {
        var (place, lean) = (StepAcross(miss, feet), Fixture.shotCollectionSytem.BatsmanSnapLimit);
        return place - Math.Clamp(miss + place - feet, -lean, lean);
    }

    private float StepAcross(float miss, float feet) => AtWork.Striker.CanStep ? Footwork.KeepAtCrease(new Vector3(feet - miss, 0, 0)).X : feet;

    /// <summary>The one that was foreseen; a signature stroke if there is one; else one of those that were played least.</summary>
    private (ShotDataV21 Shot, Meeting Found) Choose()
    {
        foreach (var each in accepted)
            if (each.Shot.mShotIndex == foreseen[(int)mCurrentZoneId]) return each;
        foreach (var each in accepted)
            if (each.Shot.currentShotAnimationType == ShotAnimationType.SignatureShot) return each;
        var shots = Fixture.shotCollectionSytem.mBattingShotDataList;
        var least = accepted.Min(each => shots[each.Shot.mShotIndex].NoOfTimesPlayed);
        accepted.RemoveAll(each => shots[each.Shot.mShotIndex].NoOfTimesPlayed != least);
        return Chance.Pick(accepted);
    }

    private BattingShotData Take(ShotDataV21 shot, Meeting found, int NoOfTimes)
    {
        (mCurrentShotIndex, currentShotAnimationType) = (shot.mShotIndex, shot.currentShotAnimationType);
        (mPerfectDataIndex, mBallIndex) = (found.Sample, found.Point);
        mMoveValueForAI_X = found.Miss.X;
        var stroke = Fixture.shotCollectionSytem.mBattingShotDataList[shot.mShotIndex];
        stroke.NoOfTimesPlayed += NoOfTimes;
        return stroke;
    }

    private Meeting FindMatch(int shotIndex, Vector3 feet, int fromSample, int toSample)
    {
        var stroke = Fixture.shotCollectionSytem.mBattingShotDataList[shotIndex];
        var best = Meeting.None;
        if (Trajectory.startIndexForShotCalculate < 0) return best;
        var end = Trajectory.endIndexForShotCalculate < 0 ? Trajectory.Points : Trajectory.endIndexForShotCalculate;
        for (var sample = fromSample; sample < toSample; sample++)
        {
            var bat = feet + stroke.GetPerfectFrameBallPos(sample, StrikerIsLefty);
            for (var i = Footwork.mIsStrikerOutOfCrease ? Trajectory.predictedBallHitPosIndexForStepOut : Trajectory.startIndexForShotCalculate; i < end; i++)
            {
                var distance = Vector3.Distance(Trajectory.dataHolder[i], bat);
                if (distance < best.Distance) best = new Meeting(distance, i, sample, bat - Trajectory.dataHolder[i]);
            }
        }
        return best;
    }

    /// <summary>The ball comes to where this striker's own shot meets it: of such a ball he makes the most, however awkward it is for others.</summary>
    public bool SuitsOwnShot(ZoneId zone)
    {
        if (IsYorker) return false;
        var (shots, legend) = (Fixture.shotCollectionSytem, Striker.GetMyCharacterId);
        var reach = shots.GetShotRangeLimit(Fixture.mCurrentBattingControlType, Fixture.CurrentTourIndex) with { X = shots.OwnReach };
        return Any(shots.Signatures(legend, ShotFootType.eFrontFoot, zone)) || Any(shots.Signatures(legend, ShotFootType.eBackFoot, zone));

        bool Any(IReadOnlyList<int> own)
        {
            foreach (var index in own)
                if (FindMatch(index, mBatsmanManager.GetStrikerBatsmanPosRoot, 0, BattingShotData.CleanPoints).IsWithin(reach)) return true;
            return false;
        }
    }

    /// <summary>He plays his own shot, and such a ball has come.</summary>
    public bool MeetsOwnBall => Shot.IsSignatureShot && MathF.Abs(mMoveValueForAI_X) <= Fixture.shotCollectionSytem.OwnReach;

    /// <summary>Where a stroke that the other device tells of meets this ball, from where its batter stood. False where it cannot.</summary>
    public bool Meets(MyBattingData told)
    {
        var feet = Footwork.KeepAtCrease(new Vector3(told.finalStrikerPos.x + Shot.SnapX, 0, told.finalStrikerPos.z));
        Footwork.mIsStrikerOutOfCrease = Footwork.IsDownPitch(feet);
        var isClean = mPerfectDataIndex < BattingShotData.CleanPoints;
        var found = FindMatch(mCurrentShotIndex, feet, isClean ? 0 : BattingShotData.CleanPoints,
            isClean ? BattingShotData.CleanPoints : BattingShotData.AllPoints);
        (mPerfectDataIndex, mBallIndex, mMoveValueForAI_X) = (found.Sample, found.Point, found.Miss.X);
        mCurrentZoneId = Zones.GetZoneIdBasedOnAngle(told.finalShotAngle);
        // Whose own shot it is he needn't tell.
        currentShotAnimationType = Fixture.shotCollectionSytem.IsSignature(Striker.GetMyCharacterId, mCurrentShotIndex)
            ? ShotAnimationType.SignatureShot : ShotAnimationType.AllShots;
        // He may hit in another way than the player here.
        return found.IsWithin(Vector3.Max(Limit(BattingControlType.SwipeToHit), Limit(BattingControlType.ReleaseToHit)));

        Vector3 Limit(BattingControlType control) => Fixture.shotCollectionSytem.GetShotRangeLimit(control, Fixture.CurrentTourIndex);
    }

    /// <summary>Where a stroke comes nearest to the ball's path.</summary>
    private readonly record struct Meeting(float Distance, int Point, int Sample, Vector3 Miss)
    {
        public static Meeting None => new(1000, NoPoint, NoPoint, new Vector3(1000));
        public bool IsWithin(Vector3 limits) => MathF.Abs(Miss.X) <= limits.X && MathF.Abs(Miss.Y) <= limits.Y;
    }

    /// <summary>It pitches at his feet: then he has other strokes, and they don't send it as far.</summary>
    public bool IsYorker => MathF.Abs(Trajectory.P3.Z - mBatsmanManager.GetStrikerBatsmanPosRoot.Z) < 1;

    /// <summary>One of those with which he would hit the ball there.</summary>
    public BattingShotData UsualStroke(ZoneId zone)
    {
        var shots = Fixture.shotCollectionSytem;
        var indices = IsYorker ? shots.Strokes(ShotFootType.eYorker, zone)
            : shots.Strokes(ShotFootType.eFrontFoot, zone) is { Count: > 0 } front ? front
            : shots.Strokes(ShotFootType.eBackFoot, zone);
        return shots.mBattingShotDataList[indices.Count > 0 ? indices[0] : 0];
    }

    /// <summary>Gathers the strokes for this ball in the order in which they are tried.</summary>
    private void GetAllShotsForCurrentBallBasedGivenLengthMix(ZoneId zone, float aForcePercentage, bool IsAI, out bool yorker)
    {
        candidates.Clear();
        var shots = Fixture.shotCollectionSytem;
        yorker = IsYorker;
        if (!IsAI && shots.GetManualShot(MatchManager.Instance.ShotToTry) is { } tried) candidates.Add(tried);
        else if (yorker)
        {
            Add(shots.Strokes(ShotFootType.eYorker, zone), ShotAnimationType.AllShots);
            if (candidates.Count > 0) return;
            candidates.Add(new ShotDataV21(shots.yorkerDeffence, ShotAnimationType.AllShots));
            // The computer has to give up what it wanted from the ball.
            if (IsAI && mBattingAIController.mAIBallResult != AIBattingOutComes.eOut) mBattingAIController.mAIBallResult = AIBattingOutComes.eZero;
            return;
        }
        if (candidates.Count > 0) return;
        if (aForcePercentage >= 90)
        {
            var legend = Striker.GetMyCharacterId;
            Add(shots.Signatures(legend, ShotFootType.eFrontFoot, zone), ShotAnimationType.SignatureShot);
            Add(shots.Signatures(legend, ShotFootType.eBackFoot, zone), ShotAnimationType.SignatureShot);
        }
        Add(shots.Strokes(ShotFootType.eFrontFoot, zone), ShotAnimationType.AllShots);
        Add(shots.Strokes(ShotFootType.eBackFoot, zone), ShotAnimationType.AllShots);

        void Add(IReadOnlyList<int> indices, ShotAnimationType type)
        {
            foreach (var index in indices) candidates.Add(new ShotDataV21(index, type));
        }
    }
}
