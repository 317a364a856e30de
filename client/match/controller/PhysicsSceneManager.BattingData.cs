/*
 * Keeps the record of one shot in myBattingData and fills it from three sources. UpdateBattingData
 * with null reads the player's live state through RecordOwnShot, and with a record it copies the
 * values back into the scene's fields. UpdateBattingDataForAI works out the computer's shot and
 * passes it in by that second way. GetBattingShotDataOfOpponent then finds the stroke for the
 * record, relying on the mBallIndex that UpdateBattingData has set.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// The record of a shot: the player's own, the computer's, or the other device's.
public sealed partial class PhysicsSceneManager
{
    /// <summary>
    /// Keeps the old shot until the next one is written, so readers check myBattingDataUpdated
    /// first, as WriteBallDown does.
    /// </summary>
    public MyBattingData myBattingData { get; private set; } = new();

    /// <param name="aData">A shot that was made elsewhere; none writes down the player's.</param>
    public void UpdateBattingData(MyBattingData? aData)
    {
        if (aData == null)
        {
            myBattingData = RecordOwnShot();
            // Only a shot recorded here is told to the other side; one that came in as a record
            // isn't sent out again.
            if (IsStriker) Exchange?.Tell(myBattingData);
        }
        else
        {
            myBattingData = aData;
            currentShotAnimationType = (ShotAnimationType)aData.shotAnimType;
            IkGoalPose = aData.IkGoalPose;
            // Keeps the index on the ball's path, where NoPoint means that bat and ball don't
            // meet.
            mBallIndex = Math.Clamp(aData.ShotconnectionBallIndex, NoPoint, Points - 1);
            (BallTimeToReach, BatsmanShotAnimationSpeed) = (aData.BallTimeToReach, aData.AnimationSpeed);
            mMoveValueForAI_X = aData.mMoveValueForAI_X;
        }
        myBattingDataUpdated = true;
    }

    /// <summary>The stroke that the record names.</summary>
    public BattingShotData GetBattingShotDataOfOpponent()
    {
        var shots = shotCollectionSytem.mBattingShotDataList;
        // The numbers may come from another device, so they are forced into range: a zoneId of 9
        // becomes 7. The shot list must not be empty, since Clamp throws when the upper limit is
        // below the lower.
        mCurrentZoneId = (ZoneId)Math.Clamp(myBattingData.zoneId, 0, 7);
        mCurrentShotIndex = Math.Clamp(myBattingData.shotIndex, 0, shots.Count - 1);
        // Without a meeting point on the path there can be no perfect point either, whatever the
        // record says.
        mPerfectDataIndex = mBallIndex == NoPoint ? NoPoint : Math.Clamp(myBattingData.perfectDataIndex, NoPoint, BattingShotData.AllPoints - 1);
        return shots[mCurrentShotIndex];
    }

    /// <summary>The delivery stands: the computer decides what it does with it.</summary>
    public void UpdateBattingDataForAI()
    {
        var ai = mBattingAIController;
        ai.UpdateAIBallResult(ballCounter, mOpponentScoreHolder.mTotalScore, BotDifficulty);
        ai.UpdateDataForAIBatsman(myBowlingData, out var missTheBall);
        // A left-hander's angle is mirrored, so 90 becomes 270. The record below keeps the angle
        // unmirrored.
        var angle = Angles.Wrap(StrikerIsLefty ? 360 - ai.mFinalAngleForAIBatsman : ai.mFinalAngleForAIBatsman);
        mCurrentBattingShotData = CalculateBattingShotDataV2(angle, ai.GetFinalForcePercentageForAIBatsman, true);

        // These values stand if the shot has no perfect point: depth 0 and a late timing.
        var depth = 0f;
        currentHitTiming = BatsmanHitTiming.eLateTiming;
        if (mPerfectDataIndex != NoPoint)
        {
            UpdateTimingBasedOnBatBallConnectionPose(battingTeam: false);
            var window = GetTimingRange(TimingOfComputer());
            // The timing is drawn first, and a depth inside its window is drawn to match;
            // UpdateShotTimingV2 then works from that depth.
            depth = Chance.Float(window.Y, window.X);
            UpdateShotTimingV2(depth);
        }
        // Besides a planned miss, the computer also misses when it is to be out and the ball would
        // hit the wicket. This has to come before the record, which reads CurrentBatsmanOutput.
        UpdateBatsmanOutput(missTheBall || (ai.mAIBallResult == AIBattingOutComes.eOut && mIsBallWillHitOnWicket));

        var feet = mBatsmanManager.GetStrikerBatsmanPos;
        if (mPerfectDataIndex != NoPoint)
        {
            IkGoalPose = dataHolder[mBallIndex];
            // Changes only the local copy that goes into the record, and only when the ball is
            // met.
            feet.X -= SnapX;
        }
        UpdateBattingData(new MyBattingData
        {
            zoneId = (int)mCurrentZoneId,
            shotIndex = mCurrentShotIndex,
            perfectDataIndex = mPerfectDataIndex,
            finalVelocity = GetFinalVelocityForAI(ai.GetFinalForcePercentageForAIBatsman, ai.GetFinalLoftValueForAIBatsman == 1,
                ai.mFinalAngleForAIBatsman, mCurrentZoneId),
            finalActualBallPosZ = depth,
            finalBatsmanOutput = (int)CurrentBatsmanOutput,
            finalStrikerPos = feet,
            shotAnimType = (int)currentShotAnimationType,
            IkGoalPose = IkGoalPose,
            ShotconnectionBallIndex = mBallIndex,
            AnimationSpeed = BatsmanShotAnimationSpeed,
            BallTimeToReach = BallTimeToReach,
            mMoveValueForAI_X = mMoveValueForAI_X,
            crossHairForce = ai.GetFinalForcePercentageForAIBatsman,
            shotTimingData = [.. mBatsmanManager.mTimingRange.GetTimingPercentage(depth)],
            batsmanHitTiming = (int)currentHitTiming,
            finalShotAngle = ai.mFinalAngleForAIBatsman,
        });
    }

    /// <summary>
    /// Says how far the computer is from perfect timing. One draw serves both limits: with average
    /// 20 and good 50, a draw of 10 gives two steps, 35 gives one and 70 none. A second draw
    /// decides between early and late.
    /// </summary>
    private BatsmanHitTiming TimingOfComputer()
    {
        if (!mBattingAIController.ShouldChangePower()) return BatsmanHitTiming.ePerfectTiming;
        var (average, good) = mBattingAIController.GetShotTimingChance(BotDifficulty);
        var draw = Chance.Int(0, 100);
        var off = average > draw ? 2 : good > draw ? 1 : 0;
        return BatsmanHitTiming.ePerfectTiming + (Chance.Int(0, 2) == 0 ? off : -off);
    }

    /// <summary>
    /// Reads the ball's present Z for both depth and timing, so it has to run at the moment of the
    /// shot. Without a BattingController, force and angle are 0 and the red dot is a new
    /// CustomVector2.
    /// </summary>
    private MyBattingData RecordOwnShot()
    {
        var controls = BattingController;
        return new MyBattingData
        {
            zoneId = (int)mCurrentZoneId,
            shotIndex = mCurrentShotIndex,
            perfectDataIndex = mPerfectDataIndex,
            finalVelocity = mFinalVelocity,
            finalActualBallPosZ = BallPosition.Z,
            finalBatsmanOutput = (int)CurrentBatsmanOutput,
            battingAbilityClick = isBattingAbilityTriggered ? 1 : -1,
            finalStrikerPos = mBatsmanManager.GetStrikerBatsmanPos,
            shotAnimType = (int)currentShotAnimationType,
            IkGoalPose = IkGoalPose,
            BallCounter = ballCounter,
            ShotconnectionBallIndex = mBallIndex,
            AnimationSpeed = BatsmanShotAnimationSpeed,
            BallTimeToReach = BallTimeToReach,
            mMoveValueForAI_X = mMoveValueForAI_X,
            shotTimingData = [.. mBatsmanManager.mTimingRange.GetTimingPercentage(BallPosition.Z)],
            crossHairForce = controls?.GetFinalHorizontalForce() ?? 0,
            finalShotAngle = controls?.GetFinalDirectionAngle(true) ?? 0,
            batsmanHitTiming = (int)currentHitTiming,
            redDotPose = controls?.GetRedDotPose() ?? new CustomVector2(),
        };
    }
}
