/*
 * Finds the stroke by geometry: sample points on each candidate's bat are compared with the points
 * of the ball's path in dataHolder, and the nearest pair is its meeting. Clean points are tried
 * first, edges only if no clean meeting is accepted, and otherwise a stroke is returned with no
 * contact. The path and its start and end indices must be ready before the search. Its result
 * stays in shared properties, above all mPerfectDataIndex, which the timing, the outcome and the
 * later stages of the shot read.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// Which stroke meets this ball: among those for the chosen direction, the one whose bat comes near enough to the ball's path.
public sealed partial class PhysicsSceneManager
{
    /// <summary>
    /// Marks a missing bat sample as well as a missing path point. Ask mPerfectDataIndex whether
    /// there is contact: mBallIndex can hold a real point even when the stroke misses.
    /// </summary>
    private const int NoPoint = -1;

    private readonly List<ShotDataV21> candidates = [];
    /// <summary>
    /// Reused from ball to ball: each search clears it, and Choose removes entries from it.
    /// </summary>
    private readonly List<(ShotDataV21 Shot, Meeting Found)> accepted = [];
    private int mEdgeConnectZone;

    public ShotCollectionSytem shotCollectionSytem { get; private set; } = null!;
    public float ShotForcePercentage { get; private set; }
    public ZoneId mCurrentZoneId { get; private set; }
    public int mCurrentShotIndex { get; private set; }

    /// <summary>Where on the bat: 0 to 4 clean, 5 to 14 an edge, −1 not at all.</summary>
    public int mPerfectDataIndex { get; private set; } = NoPoint;

    /// <summary>The point of the delivery path at which bat and ball meet.</summary>
    public int mBallIndex { get; private set; } = NoPoint;

    /// <summary>What the stroke misses the path by; body and arms make up for it.</summary>
    public float mMoveValueForAI_X { get; private set; }

    /// <summary>
    /// After a search this is the very object in the collection's list, not a copy, so changing its
    /// NoOfTimesPlayed changes what later choices see.
    /// </summary>
    public BattingShotData mCurrentBattingShotData { get; private set; } = new();
    public ShotAnimationType currentShotAnimationType { get; private set; } = ShotAnimationType.AllShots;
    public BatsmanOutput CurrentBatsmanOutput { get; private set; } = BatsmanOutput.eNoShotPlayed;
    public BatsmanOutput mBatsmanOutpAfterHit { get; private set; }
    public int CurrentTourIndex => Math.Max(0, DataContainer.Instance.toursData.currentTourIndex);

    /// <summary>The player lets go of the batting control: the stroke.</summary>
    public void OnBattingControllerUp(bool aIsOutOfRange, int aEdgeConnectZone)
    {
        mEdgeConnectZone = aEdgeConnectZone;
        // The range relies on the order in which the GamePlayState values are declared. A release
        // this early is only a swing at nothing, and no second one starts while the first is
        // playing.
        if (mCurrentGamePlayState is >= GamePlayState.eBowlingControlSelection and <= GamePlayState.eBowlerAboutToThrowBall)
        {
            if (!isDummyShotAlreadyPlaying) Run(PlayDummyShotAnim(aIsResetToReadyForShot: true));
            return;
        }
        // From here on the stroke counts, and only while the ball is on its way and no batting
        // data has been recorded for it.
        if (mCurrentGamePlayState != GamePlayState.eBowlerThrowBall || myBattingDataUpdated || BattingController is not { } controls) return;

        // The order matters: the search sets mPerfectDataIndex, the timing steps follow, and
        // UpdateBatsmanOutput then needs both contact and timing.
        mCurrentBattingShotData = CalculateBattingShotDataV2(controls.GetFinalDirectionAngle(true), controls.GetFinalHorizontalForce(), false);
        if (mPerfectDataIndex != NoPoint) UpdateTimingBasedOnBatBallConnectionPose(battingTeam: true);
        UpdateShotTimingV2(BallPosition.Z);
        UpdateBatsmanOutput(aIsOutOfRange);
        CheckForTimingAssistIsRequired();
        if (mPerfectDataIndex != NoPoint) ActivateLoftVfx(false);
        // The bat could reach the ball, but the outcome is no hit, so the swing ends here without
        // eCalculateShotData. A stroke with no contact does go on to that state, where
        // CalculateShot deals with the miss.
        if (mPerfectDataIndex != NoPoint && !CurrentBatsmanOutput.IsHit())
        {
            ExecuteShotWithoutBallHit();
            Shake(HapticsEvent.MissTheShot);
            mCurrentBattingShotData.NoOfTimesPlayed--;
            controls.UpdateShotTimingUI(currentHitTiming, CurrentBatsmanOutput, BallPosition.Z, GetBatsmanPosPrediction());
            return;
        }
        if (mPerfectDataIndex != NoPoint) Shake(CurrentBatsmanOutput == BatsmanOutput.ePerfectShot ? HapticsEvent.BattingPerfectShot : HapticsEvent.BattingGoodShot);
        SetCurrentGamePlayState(GamePlayState.eCalculateShotData);
    }

    /// <param name="aDirection">Degrees in the striker's own frame.</param>
    public BattingShotData CalculateBattingShotDataV2(float aDirection, float aForcePercentage, bool IsAI)
    {
        var limits = shotCollectionSytem.GetShotRangeLimit(mCurrentBattingControlType, CurrentTourIndex);
        ShotForcePercentage = aForcePercentage;
        mCurrentZoneId = GetZoneIdBasedOnAngle(aDirection);
        CollectShots(mCurrentZoneId, aForcePercentage, IsAI, out var yorker);
        var feet = mBatsmanManager.GetStrikerBatsmanPosRoot;

        accepted.Clear();
        // Holds the latest clean meeting found, accepted or not, so that a stroke is at hand if
        // the whole search fails. It is the last one, not the nearest.
        var last = (Shot: default(ShotDataV21), Found: Meeting.None);
        foreach (var shot in candidates)
        {
            var found = FindMatch(shot.mShotIndex, feet, 0, BattingShotData.CleanPoints);
            if (found.Point == NoPoint) continue;
            last = (shot, found);
            // Sideways and height misses must be within the limits; depth counts only when the
            // striker has left his crease. For the computer facing a yorker, any clean meeting
            // will do, however far off.
            if ((IsAI && yorker) || (found.IsWithin(limits) && (!mIsStrikerOutOfCrease || MathF.Abs(found.Miss.Z) <= limits.Z))) accepted.Add(last);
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
        // NoOfTimes 0: an edge does not count as a play of the stroke when it is taken.
        if (edge.Found.IsWithin(limits)) return Take(edge.Shot, edge.Found, NoOfTimes: 0);

        // Nothing is near enough, yet the batter still needs a stroke to swing, so the closer of
        // the two leftovers is returned. mMoveValueForAI_X and currentShotAnimationType are not
        // set on this path; read them only when mPerfectDataIndex holds a point.
        mCurrentShotIndex = (last.Found.Distance <= edge.Found.Distance ? last : edge).Shot.mShotIndex;
        mPerfectDataIndex = NoPoint;
        mBallIndex = last.Found.Point;
        return shotCollectionSytem.mBattingShotDataList[mCurrentShotIndex];
    }

    /// <summary>
    /// The order of the cases decides: a release out of range overrules even a found contact, and
    /// timing matters only once there is contact.
    /// </summary>
    private void UpdateBatsmanOutput(bool aIsOutOfScope) =>
        CurrentBatsmanOutput = aIsOutOfScope ? BatsmanOutput.eOutOfScope
            : mPerfectDataIndex == NoPoint ? BatsmanOutput.eBatsmanTooFar
            : currentHitTiming switch
            {
                BatsmanHitTiming.eEarlyTiming => BatsmanOutput.eEarlyMiss,
                BatsmanHitTiming.eLateTiming => BatsmanOutput.eLateMiss,
                BatsmanHitTiming.ePerfectTiming => BatsmanOutput.ePerfectShot,
                BatsmanHitTiming.eGoodBeginningTiming or BatsmanHitTiming.eGoodEndTiming => BatsmanOutput.eGoodShot,
                _ => BatsmanOutput.eAverageShot,
            };

    /// <summary>A signature stroke if there is one; else one of those that were played least.</summary>
    private (ShotDataV21 Shot, Meeting Found) Choose()
    {
        foreach (var each in accepted)
            if (each.Shot.currentShotAnimationType == ShotAnimationType.SignatureShot) return each;
        var shots = shotCollectionSytem.mBattingShotDataList;
        // With play counts 2, 0 and 0 the first drops out and chance picks between the other two.
        // Take then raises the count of the one chosen, so the others get their turn. The list
        // must not be empty, or Min throws.
        var least = accepted.Min(each => shots[each.Shot.mShotIndex].NoOfTimesPlayed);
        accepted.RemoveAll(each => shots[each.Shot.mShotIndex].NoOfTimesPlayed != least);
        return Chance.Pick(accepted);
    }

    private BattingShotData Take(ShotDataV21 shot, Meeting found, int NoOfTimes)
    {
        (mCurrentShotIndex, currentShotAnimationType) = (shot.mShotIndex, shot.currentShotAnimationType);
        (mPerfectDataIndex, mBallIndex) = (found.Sample, found.Point);
        // Bat minus ball, so the striker moves the opposite way: with the bat at 0.5 and the ball
        // at 0.3 this is 0.2, and MoveStrikerToBall takes it off his x, up to the snap limit.
        mMoveValueForAI_X = found.Miss.X;
        var stroke = shotCollectionSytem.mBattingShotDataList[shot.mShotIndex];
        stroke.NoOfTimesPlayed += NoOfTimes;
        return stroke;
    }

    /// <summary>
    /// Tries every bat sample from fromSample up to, but not including, toSample against every path
    /// point in range. Without a start index the result is Meeting.None, which callers recognise by
    /// NoPoint or by its large distance.
    /// </summary>
    private Meeting FindMatch(int shotIndex, Vector3 feet, int fromSample, int toSample)
    {
        var stroke = shotCollectionSytem.mBattingShotDataList[shotIndex];
        var best = Meeting.None;
        if (startIndexForShotCalculate < 0) return best;
        // A negative end index means that the path is searched to its last point.
        var end = endIndexForShotCalculate < 0 ? Points : endIndexForShotCalculate;
        for (var sample = fromSample; sample < toSample; sample++)
        {
            var bat = feet + stroke.GetPerfectFrameBallPos(sample, StrikerIsLefty);
            for (var i = mIsStrikerOutOfCrease ? predictedBallHitPosIndexForStepOut : startIndexForShotCalculate; i < end; i++)
            {
                var distance = Vector3.Distance(dataHolder[i], bat);
                // Strictly smaller, so on a tie the earlier sample and the earlier path point
                // stay.
                if (distance < best.Distance) best = new Meeting(distance, i, sample, bat - dataHolder[i]);
            }
        }
        return best;
    }

    /// <summary>Where a stroke comes nearest to the ball's path.</summary>
    private readonly record struct Meeting(float Distance, int Point, int Sample, Vector3 Miss)
    {
        /// <summary>
        /// Large enough that any real meeting beats it, and its miss of 1000 on each axis fails
        /// ordinary limits.
        /// </summary>
        public static Meeting None => new(1000, NoPoint, NoPoint, new Vector3(1000));
        /// <summary>
        /// Leaves out depth; the clean search tests Z itself when it matters.
        /// </summary>
        public bool IsWithin(Vector3 limits) => MathF.Abs(Miss.X) <= limits.X && MathF.Abs(Miss.Y) <= limits.Y;
    }
}
