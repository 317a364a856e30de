/*
 * Fills one record per ball and brings the live shot state into line with it. UpdateBattingData is
 * the way in: given null it writes down the player's stroke from the controls, otherwise it takes
 * over the given record and copies its values into ShotSearch and Shot. UpdateBattingDataForAI
 * makes up the computer's stroke step by step and hands it in by that same way.
 * AnswerWithOpponentsShot then waits until the ball is as deep as the record says, and starts the
 * hit, the miss or the leave.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The record of a shot: the player's own, the computer's, or the other device's.</summary>
public sealed class ShotRecord(Ball ball) : BallPart(ball)
{
    /// <summary>
    /// Starts as an empty record, so Weight and IsPowerShot can be read before any stroke;
    /// UpdateBattingData replaces it whole.
    /// </summary>
    public MyBattingData myBattingData { get; private set; } = new();

    /// <summary>This ball's records are in place.</summary>
    public bool myBattingDataUpdated { get; set; }

    /// <summary>The batting record of the other side has been acted on.</summary>
    public bool isBallResultDisplay { get; set; }

    /// <param name="aData">A shot that was made elsewhere; none writes down the player's.</param>
    public void UpdateBattingData(MyBattingData? aData)
    {
        if (aData == null)
        {
            // Reads ShotForce.mFinalVelocity and the ball's present depth, so the velocity must be
            // set before, and the call must come at the moment of the stroke.
            myBattingData = RecordOwnShot();
            if (IsBatting) Exchange?.BroadcastBattingData(myBattingData);
        }
        else
        {
            myBattingData = aData;
            ShotSearch.currentShotAnimationType = (ShotAnimationType)aData.shotAnimType;
            Shot.IkGoalPose = aData.IkGoalPose;
            // A told index may not fit this trajectory, and it is used to look up points; NoPoint
            // is let through, for it means that bat and ball do not meet.
            ShotSearch.mBallIndex = Math.Clamp(aData.ShotconnectionBallIndex, ShotSearch.NoPoint, Trajectory.Points - 1);
            (Shot.BallTimeToReach, Shot.BatsmanShotAnimationSpeed) = (aData.BallTimeToReach, aData.AnimationSpeed);
            ShotSearch.mMoveValueForAI_X = aData.mMoveValueForAI_X;
            Shot.CurrentBatsmanOutput = (BatsmanOutput)aData.finalBatsmanOutput;
        }
        myBattingDataUpdated = true;
    }

    /// <summary>How well it was hit, from 0 to 1: by that it is seen, heard and felt.</summary>
    public float Weight
    {
        get
        {
            // Force above 100 adds nothing. Force 80 with a penalty of 25 gives 0.8 * 0.75 = 0.6,
            // and a good shot makes 0.42 of it. The penalty is the ball's current one, not part of
            // the record.
            var force = MathF.Min(myBattingData.crossHairForce, 100) / 100 * (1 - ShotForce.mPenaltyPercentage / 100);
            return force * (BatsmanOutput)myBattingData.finalBatsmanOutput switch
            {
                BatsmanOutput.ePerfectShot or BatsmanOutput.ePerfectShotWithLowPower => 1,
                BatsmanOutput.eGoodShot => 0.7f,
                BatsmanOutput.eAverageShot => 0.45f,
                _ => 0.2f,
            };
        }
    }

    /// <summary>Hit hard, and with the middle of the bat: the bat itself answers.</summary>
    public bool IsPowerShot => myBattingData.crossHairForce > 80
        && (BatsmanOutput)myBattingData.finalBatsmanOutput <= BatsmanOutput.eAverageShot && Weight >= BallLook.Clean;

    /// <summary>The stroke that the record names.</summary>
    public BattingShotData GetBattingShotDataOfOpponent()
    {
        var shots = Fixture.shotCollectionSytem.mBattingShotDataList;
        // Asking also sets the zone and indexes in ShotSearch. The clamps keep told numbers inside
        // the tables; the list needs at least one stroke, as Math.Clamp throws if its upper bound
        // is below the lower.
        ShotSearch.mCurrentZoneId = (ZoneId)Math.Clamp(myBattingData.zoneId, 0, 7);
        ShotSearch.mCurrentShotIndex = Math.Clamp(myBattingData.shotIndex, 0, shots.Count - 1);
        // Leans on mBallIndex, which UpdateBattingData has set: without a meeting point there is
        // no perfect one either.
        ShotSearch.mPerfectDataIndex = ShotSearch.mBallIndex == ShotSearch.NoPoint ? ShotSearch.NoPoint
            : Math.Clamp(myBattingData.perfectDataIndex, ShotSearch.NoPoint, BattingShotData.AllPoints - 1);
        return shots[ShotSearch.mCurrentShotIndex];
    }

    /// <summary>The delivery stands: the computer decides what it does with it.</summary>
    public void UpdateBattingDataForAI()
    {
        var ai = mBattingAIController;
        ai.UpdateAIBallResult(Innings.ballCounter, Fixture.scoreboard.mOpponentScoreHolder.mTotalScore, Fixture.BotDifficulty);
        ai.UpdateDataForAIBatsman(Delivery.myBowlingData, out var missTheBall);
        // The search wants the angle as for a right-hander, so 30 becomes 330 for a left-hander.
        // The velocity below takes the angle unturned.
        var angle = Angles.Wrap(StrikerIsLefty ? 360 - ai.mFinalAngleForAIBatsman : ai.mFinalAngleForAIBatsman);
        ShotSearch.mCurrentBattingShotData = ShotSearch.CalculateBattingShotDataV2(angle, ai.GetFinalForcePercentageForAIBatsman, true);

        // Depth 0 and late timing stand if the search finds no point to hit the ball at.
        var depth = 0f;
        StrokeTiming.currentHitTiming = BatsmanHitTiming.eLateTiming;
        if (ShotSearch.mPerfectDataIndex != ShotSearch.NoPoint)
        {
            StrokeTiming.UpdateTimingBasedOnBatBallConnectionPose();
            var window = StrokeTiming.GetTimingRange(TimingOfComputer());
            // Any depth within the window will do for the chosen timing. It goes into the record
            // and later decides when the stroke is played.
            depth = Chance.Float(window.Y, window.X);
            StrokeTiming.UpdateShotTimingV2(depth);
        }
        // A wicket that is due on a ball going onto the stumps comes about by missing it.
        Shot.UpdateBatsmanOutput(missTheBall || (ai.mAIBallResult == AIBattingOutComes.eOut && Trajectory.mIsBallWillHitOnWicket));
        // Must be set before the velocity is reckoned, since ShotForce picks the edge from it; 0
        // names no edge.
        Shot.mEdgeConnectZone = ai.Nicks ? Shot.OutsideEdge : 0;
        var velocity = ShotForce.GetFinalVelocityForAI(ai.GetFinalForcePercentageForAIBatsman, ai.GetFinalLoftValueForAIBatsman == 1,
            ai.mFinalAngleForAIBatsman, ShotSearch.mCurrentZoneId);
        // Only reckoning the velocity shows whether an edge was found, so the output is corrected
        // afterwards. A miss stays a miss.
        if (Shot.CurrentBatsmanOutput.IsHit() && Shot.mBatsmanOutpAfterHit.IsEdge()) Shot.CurrentBatsmanOutput = Shot.mBatsmanOutpAfterHit;

        var feet = mBatsmanManager.GetStrikerBatsmanPos;
        if (ShotSearch.mPerfectDataIndex != ShotSearch.NoPoint)
        {
            Shot.IkGoalPose = Trajectory.dataHolder[ShotSearch.mBallIndex];
            feet.X = ShotSearch.PlaceFor(ShotSearch.mMoveValueForAI_X, feet.X);
        }
        // Recorded last, because an edge has also moved mCurrentZoneId to its own zone.
        UpdateBattingData(Record(velocity, depth, feet, ai.GetFinalForcePercentageForAIBatsman, ai.mFinalAngleForAIBatsman));
    }

    private BatsmanHitTiming TimingOfComputer()
    {
        // What goes to a fielder was hit too early, or too late: the bowler reads it.
        if (mBattingAIController.mAIBallResult == AIBattingOutComes.eOut)
            return Chance.Int(2) == 0 ? BatsmanHitTiming.eAverageBeginningTiming : BatsmanHitTiming.eAverageEndTiming;
        if (!mBattingAIController.ShouldChangePower()) return BatsmanHitTiming.ePerfectTiming;
        // The more of its window is perfect, the less often it is off.
        var (own, now) = (BatterStrength.Of(mBatsmanManager.mStrikerBatsman!, Match), AtWork.Striker);
        // If perfect is 10 of his own and 20 now, the share is 0.5, and chances of 40 and 60 drop
        // to 20 and 30. It never raises them.
        var share = now.Perfect > own.Perfect ? own.Perfect / now.Perfect : 1;
        var (average, good) = mBattingAIController.GetShotTimingChance(Fixture.BotDifficulty);
        (average, good) = (average * share, good * share);
        var draw = Chance.Int(0, 100);
        // One draw serves both chances, so good includes average: with 20 and 50, a draw of 10 is
        // two steps off, 30 one step, 70 none.
        var off = average > draw ? 2 : good > draw ? 1 : 0;
        // Counts on the timings being ordered around perfect, with at least two on either side.
        return BatsmanHitTiming.ePerfectTiming + (Chance.Int(0, 2) == 0 ? off : -off);
    }

    private MyBattingData RecordOwnShot()
    {
        var controls = BattingController;
        // Without controls, force and angle are 0. The angle is kept as for a right-hander;
        // ShotForce.Reckon turns it back for a left-hander.
        var record = Record(ShotForce.mFinalVelocity, BallPosition.Z, mBatsmanManager.GetStrikerBatsmanPos, controls?.GetFinalHorizontalForce() ?? 0,
            controls?.GetFinalDirectionAngle(true) ?? 0);
        record.battingAbilityClick = Ball.isBattingAbilityTriggered ? 1 : -1;
        record.BallCounter = Innings.ballCounter;
        record.redDotPose = controls?.GetRedDotPose() ?? new CustomVector2();
        return record;
    }

    /// <summary>The stroke as it was found, whoever plays it.</summary>
    /// <param name="depth">Where the ball is on its way when he plays.</param>
    private MyBattingData Record(Vector3 velocity, float depth, Vector3 feet, float force, float angle) => new()
    {
        zoneId = (int)ShotSearch.mCurrentZoneId,
        shotIndex = ShotSearch.mCurrentShotIndex,
        perfectDataIndex = ShotSearch.mPerfectDataIndex,
        finalVelocity = velocity,
        finalActualBallPosZ = depth,
        finalBatsmanOutput = (int)Shot.CurrentBatsmanOutput,
        finalStrikerPos = feet,
        shotAnimType = (int)ShotSearch.currentShotAnimationType,
        IkGoalPose = Shot.IkGoalPose,
        ShotconnectionBallIndex = ShotSearch.mBallIndex,
        AnimationSpeed = Shot.BatsmanShotAnimationSpeed,
        BallTimeToReach = Shot.BallTimeToReach,
        mMoveValueForAI_X = ShotSearch.mMoveValueForAI_X,
        shotTimingData = [.. mBatsmanManager.mTimingRange.GetTimingPercentage(depth)],
        crossHairForce = force,
        finalShotAngle = angle,
        batsmanHitTiming = (int)StrokeTiming.currentHitTiming,
    };

    /// <summary>The other side's shot is known beforehand: here it happens when the ball has come to it.</summary>
    public void AnswerWithOpponentsShot(float ballZ)
    {
        if (Match.isTimeSlowDown) Match.UpdateGameTime(1);
        // Z falls as the ball comes on: with 1.5 recorded, a ball at 12 must wait and one at 1.4
        // is played.
        if (ballZ > myBattingData.finalActualBallPosZ) return;
        isBallResultDisplay = true;
        var output = (BatsmanOutput)myBattingData.finalBatsmanOutput;
        if (output.IsHit())
        {
            // A hit only changes the state here; the steps below are for strokes that do not touch
            // the ball.
            Match.SetCurrentGamePlayState(GamePlayState.eCalculateShotData);
            return;
        }
        Footwork.StandAsTold(myBattingData);
        if (IsBowling) BowlingController?.UpdateBattingFeedBackData(myBattingData);
        if (output == BatsmanOutput.eNoShotPlayed)
        {
            Shot.CheckAndPlayBatsmanReactionOnMiss();
            return;
        }
        // Fetching the stroke also puts its zone and indexes into ShotSearch before the swing
        // starts.
        Shot.SwingAtNothing(GetBattingShotDataOfOpponent().mShotAnimId);
    }
}
