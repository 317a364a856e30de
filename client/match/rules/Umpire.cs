using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>Bowled, caught, stumped, run out, wide, and the edge of the ground.</summary>
public sealed class Umpire(PhysicsSceneManager match) : MatchPart(match)
{
    /// <summary>The foreseen ball is over the edge: from now on the zones wait for the real one.</summary>
    public void OnDummyBallReachedBoundary() => Fixture.MoveScoreZones(MainWorld);

    public void OnBallReachedBoundaryForOutdoor()
    {
        var result = mScoreManager.mFirstWallHitResult;
        if (result == BallResult.eSix && IsBatting) mGamePlayUIController.LongestSix.checkForRecord(MetresOfSix());
        Foresight.mIsHitBoundary = true;
        if (BallPosition.Y < 0.21f)
        {
            ActualBody.AddImpulse(new Vector3(0, 5, 0));
            ActualBody.Velocity *= 0.2f;
        }
        if (IsBatting) BattingController?.HideRunBtnPanel();
        if (result.IsBoundary()) Match.TellBoundary(result);
        EndOfBall.PutOnBoards();
        mFielderManager.GivingUp.OnPlayGiveUpAnimationAfterBoundary();
        EndOfBall.FinishOneBallLoop(1, IsTutorial ? 1 : 0.5f);
    }

    /// <summary>To where the ball would come down if nobody sat there: from the bat, or from the middle as the rope is measured, or a six behind the stumps would be shorter than the way to the rope.</summary>
    private float MetresOfSix()
    {
        var (at, speed, down) = (BallPosition, ActualBody.Velocity, -MainWorld.Gravity.Y);
        var left = (speed.Y + MathF.Sqrt(speed.Y * speed.Y + 2 * down * at.Y)) / down;
        var landing = (at + speed * left) with { Y = 0 };
        return MathF.Max(Vector3.Distance(landing, mBatsmanManager.GetStrikerBatsmanPos with { Y = 0 }), landing.Length());
    }

    /// <summary>Indoors the walls give the ball back, and it can still be caught or run on. Only where there is none, or above it, the ball ends here.</summary>
    public void OnBallReachedBoundaryForIndoor()
    {
        // Somebody in the gallery has it.
        if (Foresight.IsGone) ActualBody.Velocity *= 0.3f;
        else if (Fixture.HasWalls)
        {
            WallCalls.PromiseWallRuns();
            return;
        }
        BattingController?.DisableRunOption();
        mFielderManager.GivingUp.OnPlayGiveUpAnimationAfterBoundary();
        EndOfBall.PutOnBoards();
        WallCalls.HudDisplayUpdateForMultipleRunsIndoor();
        EndOfBall.FinishOneBallLoop(1, 0);
    }

    public void OnBallHitBoundaryRopeInReturn()
    {
        if (BallPosition.Y >= 0.21f) return;
        ActualBody.AddImpulse(new Vector3(0, 2.6f, 0));
        ActualBody.Velocity *= -0.5f;
    }

    public void OnBallCollideWithBoundaryBoard() => ActualBody.Velocity *= 0.5f;

    /// <summary>A fielder has carried the ball over the rope: it counts as if it had gone there by itself.</summary>
    public void ScoreCarriedBall()
    {
        if (mScoreManager.currentBallResult.IsBoundary() || Ball.CarriedOver != null) return;
        var result = Foresight.isBallGrounded ? BallResult.eFour : BallResult.eSix;
        // The other device of a match tells its own score; this one remembers what it has seen.
        if (Exchange is { IsSlave: true }) Ball.CarriedOver = result;
        else if (mScoreManager.currentBallResult == BallResult.eNoBall) mScoreManager.resurveInCaseOfNoBall = result;
        else mScoreManager.currentBallResult = result;
        Match.TellBoundary(result);
    }

    /// <summary>A carried ball passes the rope without touching it.</summary>
    public void CheckBoundaryInCaseOfSkipPhysicsCollistion()
    {
        if (mFielderManager.IsBallNearToBoundary(WhereItCounts, 0)) Ball.mIsBallOutOfBoundary = true;
        if (!mScoreManager.mIsCollisionAllowForActualBall || !mFielderManager.IsBallNearToBoundary(BallPosition, 5)) return;
        mScoreManager.mIsCollisionAllowForActualBall = false;
        mScoreManager.HitScorePointActualBall(BallPosition);
    }

    /// <summary>
    /// Who stands before the rope has saved it, however far he swings his arm back to throw. Down on the grass his hand alone can be beyond.
    /// </summary>
    private Vector3 WhereItCounts => BallPosition.Y > 0.5f && mCurrentGamePlayState is GamePlayState.eFielderFieldBall or GamePlayState.eFielderThrowBall
        && mFielderManager.GetActiveFielder is { } holder ? holder.myCharacter.RootPosition : BallPosition;

    public void CheckForWideV2(bool fromKeeper)
    {
        // The batting side alone keeps the score; the other one only says what it sees.
        var keepsScore = Exchange is not { IsSlave: true };
        Ball.mMayBeWideBall = false;
        var result = mScoreManager.currentBallResult;
        if (Shot.CurrentBatsmanOutput.IsHit() || result is BallResult.eStumpedOut or BallResult.eBoldOut) return;
        if (!AtWork.MayGive(BallResult.eWideBall)) return;
        Ball.wideBallStatus = 0;
        var passes = BallPosition with { X = Trajectory.AtStumps.X };
        var isWide = mWideBallDetection.CheckWideV3(mBatsmanManager.GetStrikerBatsmanPosRoot.X, passes, fromKeeper, StrikerIsLefty, out var side);
        Ball.wideBallStatus = side;
        if (!isWide || result == BallResult.eNoBall) return;
        Ball.mMayBeWideBall = true;
        if (!keepsScore) return;
        mScoreManager.currentBallResult = BallResult.eWideBall;
        Innings.UpdateMaxExtraRunInfo();
    }

    private const float StumpHeight = 1.05f;
    public const float StumpHalfWidth = 0.2f, FrontOfStumps = -12.7f;

    /// <summary>Whatever comes through there takes them along.</summary>
    public static bool IsAtStumps(Vector3 ball) => ball.Z is >= -14.3f and <= FrontOfStumps && ball.Y <= StumpHeight && MathF.Abs(ball.X) <= StumpHalfWidth;

    /// <summary>The keeper's gloves are at the stumps.</summary>
    public void OnWkTouchStump()
    {
        uniCamGroundEvents.OnStumping();
        Match.Run(MatchCameras.SlowDownGame());
        BreakStumps(ThrowBallEnd.eWkEnd, AnimIdForStump.MiddleStumpSlow);
        if (!mBatsmanManager.CheckForStumpedOutResult()) return;
        if (mScoreManager.currentBallResult == BallResult.eNoBall) mScoreManager.mIsRunoutAtNoBall = true;
        // It was about to count as one of too many wides.
        else if (mScoreManager.currentBallResult == BallResult.eWideBall) Innings.UpdateMaxExtraRunInfo(isOneMore: false);
        mScoreManager.currentBallResult = BallResult.eStumpedOut;
        Sounds?.PlayStumpOut();
        Commentator.CrowdSoundForOut();
        HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.Stumped, callback: Announcer.HudDisplayUpdateCallBackAfterOut());
        Commentator.HapticOnOut();
    }

    public void OnWKStumpingAnimFinish()
    {
        if (mScoreManager.currentBallResult == BallResult.eWideBall && Exchange is not { IsSlave: true }) Announcer.TellWide();
        EndOfBall.FinishOneBallLoop(0.4f, 0.2f);
    }

    /// <summary>The keeper goes for the stumps: if the striker is out, the ball was no wide.</summary>
    public bool IsStumpingOn => Keeping.mIsReadyForStumping || CheckForStumping();

    public bool CheckForBold()
    {
        var ball = BallPosition;
        // A fast one is looked at once or twice on its way through: what is known of its path counts, too.
        Ball.HasMetStumps |= IsAtStumps(ball) || ball.Z <= FrontOfStumps && Trajectory.mIsBallWillHitOnWicket;
        // The other device's stroke may still be on its way: nobody is bowled by a ball that he hits.
        return Ball.HasMetStumps && !(IsBowling && Exchange != null && !ShotRecord.myBattingDataUpdated)
            && !(IsBowling && ShotRecord.myBattingDataUpdated && ((BatsmanOutput)ShotRecord.myBattingData.finalBatsmanOutput).IsHit()) && !Shot.ShotConnected;
    }

    public void BowlHim()
    {
        Flight.mIsCheckForBold = false;
        if (!AtWork.HasStumps(ThrowBallEnd.eWkEnd))
        {
            // It goes right through where they stood.
            Particles.Burst("Ghost", BallPosition, 2);
            if (!Ball.IsNoBallOrFreeHit) SayWhySaved();
            return;
        }
        Sight.ShowAllInFull();
        if (!Ball.IsNoBallOrFreeHit && AtWork.MayGive(BallResult.eBoldOut))
        {
            mScoreManager.currentBallResult = BallResult.eBoldOut;
            uniCamGroundEvents.OnBatsmanBowled();
            Commentator.CrowdSoundForOut();
        }
        else if (!Ball.IsNoBallOrFreeHit) SayWhySaved();
        Ball.mIsBolded = true;
        ShotSearch.mPerfectDataIndex = -1;
        // Not every ball that hits them was on its way there when the camera drew back.
        Sight.LetStumpsBeSeen();
        BreakStumps(ThrowBallEnd.eWkEnd, CurrentBowler.GetMyBowllingClass.IsSpinBowlingClass() ? AnimIdForStump.MiddleStumpSlow : Delivery.currentBowlingSpeed switch
        {
            < 130 => AnimIdForStump.MiddleStumpFast,
            < 145 => AnimIdForStump.LeftandMiddleFastFlying,
            _ => AnimIdForStump.StumpFastFlying,
        });
        Announcer.TellBowled();
        OnBallHitOnStumps(true);
        mCameraController.ActivateCameraBehaviour(CameraType.eBatsmanBowledOutCam);
        Match.Run(MatchCameras.SlowDownForWicket());
        EndOfBall.FinishOneBallLoop(1, IsTutorial ? 0.3f : 1.8f);
    }

    /// <summary>A batter who stays although he should go owes it to his ability: without a word nobody would believe it.</summary>
    private void SayWhySaved()
    {
        if (!mAbilityManager.IsBattingAbilityTriggered()) return;
        var saved = Striker.GetCharacterData;
        Match.TellAbilityWorks(Striker.GetMyCharacterId);
        mGamePlayUIController.inGameFeedBackPanel.FeedBackText(IsBatting,
            $"NOT OUT! {saved.mCharacterName.ToUpperInvariant()} IS SAVED BY {saved.abilityName.ToUpperInvariant()}", 3, isVerdict: true);
    }

    /// <summary>The ball comes off the stumps: from the delivery, or from a throw.</summary>
    private void OnBallHitOnStumps(bool aIsBold)
    {
        Match.SetPhysicsOnActualBall(true);
        ActualBody.AddImpulse(aIsBold ? new Vector3(2, 6, -3.5f) : new Vector3(3, 3, 2));
        ActualBody.Velocity *= aIsBold ? 0.4f : 0.5f;
    }

    private void CheckForReboundAndChangeCatchDecision()
    {
        if (Chase.mIsMissField) Chase.mIsCatchPossible = false;
        else if (!Chase.mIsResultSetForCatchOUt) return;
        else if (mScoreManager.mIsHitOnMultipleWall || !AtWork.MayGive(BallResult.eCatchOut))
        {
            Chase.mIsCatchPossible = false;
            SayWhySaved();
        }
        else
        {
            mScoreManager.currentBallResult = BallResult.eCatchOut;
            uniCamGroundEvents.OnCompleteRun(false, null);
        }
    }

    private bool CheckForStumping() => Footwork.mIsStrikerOutOfCrease && Ball.StrikerStumps == AnimIdForStump.StumpEntryPoint
        && Keeping.wkAnimIdToCollectBall != AnimIdForBowlerAndFielder.WkRightSideDive
        && BowlerTraits.Of(CurrentBowler).CanStump;

    public void BreakStumps(ThrowBallEnd end, AnimIdForStump how)
    {
        if (end == ThrowBallEnd.eWkEnd) Ball.StrikerStumps = how;
        Match.TellStumps(end, how);
        if (how != AnimIdForStump.StumpEntryPoint) Sounds?.PlaySFXSound(GamePlayPhysicsSounds.StumpHitSound);
    }

    public void StumpsStandAgain()
    {
        BreakStumps(ThrowBallEnd.eWkEnd, AnimIdForStump.StumpEntryPoint);
        BreakStumps(ThrowBallEnd.eBowlerEnd, AnimIdForStump.StumpEntryPoint);
    }

    public void JudgeFieldedBall()
    {
        CheckForReboundAndChangeCatchDecision();
        var result = mScoreManager.currentBallResult;
        if (Flight.mIsBallDirectToWk || Ball.mIsBolded || result is BallResult.eCatchOut or BallResult.eBoldOut)
        {
            if (result == BallResult.eCatchOut && !Ball.mIsBolded) Announcer.CelebrateCatch();
            else EndAtKeeper(result);
        }
        else uniCamGroundEvents.OnFielderFieldTheBall(Chase.mCurrentThrowBallEnd);
    }

    private void EndAtKeeper(BallResult result)
    {
        uniCamGroundEvents.OnFielderFieldTheBall(ThrowBallEnd.eWkEnd);
        if (!Ball.mIsBolded && CheckForStumping())
        {
            Keeping.mIsReadyForStumping = true;
            // The keeper's back says little: from the other side one sees both, however far the striker has come out.
            uniCamGroundEvents.OnBowledOut();
            mCameraController.ActivateCameraBehaviour(CameraType.eBatsmanFocusCloseCam, 0, 0);
            return;
        }
        var (reaction, after, wait) = result == BallResult.eBoldOut ? (FielderReactionCondition.eReactionOnBoldOut, 0.06f, 1.2f) : result switch
        {
            BallResult.eNoBall => (FielderReactionCondition.eReactionOnNoBall, 0.8f, 1.2f),
            BallResult.eWideBall => (FielderReactionCondition.eReactionOnWideBall, 0.8f, 1.2f),
            _ => (FielderReactionCondition.eKeeperCollectBallPositive, 0.8f, 0.6f),
        };
        mFielderManager.Moods.PlayReactionAnim(reaction, after);
        EndOfBall.FinishOneBallLoop(1, wait);
    }

    public void JudgeThrow()
    {
        if (IsBatting) Runs.DisableRunOption();
        var end = Chase.mCurrentThrowBallEnd;
        var atBowler = end == ThrowBallEnd.eBowlerEnd;
        var isOut = atBowler ? mBatsmanManager.BetweenWickets.CheckForRunOutAtBowlerEnd() : mBatsmanManager.BetweenWickets.CheckForRunOutAtWKEnd();
        if (!isOut) Match.UpdateGameTime(1);
        var (margin, isDirect) = (Runs.MarginAt(end, isOut), Chase.mIsDirectHit);
        if (isOut)
        {
            if (mScoreManager.currentBallResult == BallResult.eNoBall) mScoreManager.mIsRunoutAtNoBall = true;
            mScoreManager.currentBallResult = BallResult.eRunOut;
        }
        // The batting side decides. What was so close may have looked different there.
        if (Exchange is { IsSlave: true } && margin is > -TooCloseToCall and < TooCloseToCall) Ball.OpenRunOut = Call;
        else Call(isOut);
        if (isOut || Chase.mIsDirectHit) BreakStumps(end, AnimIdForStump.MiddleStumpSlow);
        if (Chase.mIsDirectHit) OnBallHitOnStumps(false);
        LetFieldersFeel(isOut, atBowler);
        EndOfBall.FinishOneBallLoop(isOut || mScoreManager.mFirstWallHitResult != BallResult.eNone ? 1 : Runs.Calls.Count > 0 ? 0.6f : 0.4f, 0.2f);

        void Call(bool isOut)
        {
            Announcer.SayHowClose(margin, isOut, isDirect);
            if (isOut) Announcer.TellRunOut();
            // Whoever is run out loses what the wall has promised.
            else if (!IsOutdoor) WallCalls.HudDisplayUpdateForMultipleRunsIndoor();
            Commentator.SayHowThrowEnded(isOut, isDirect, margin);
        }
    }

    /// <summary>How they take what has come of the throw.</summary>
    private void LetFieldersFeel(bool isOut, bool atBowler)
    {
        var moods = mFielderManager.Moods;
        if (!isOut && Runs.IsBatsmanOrNonStrikerCloseCallWhileRunning) moods.PlayReactionAnim(FielderReactionCondition.eReactionOnNotRunOutCloseCall, 0);
        moods.PlayReactionAnim((isOut, atBowler, Chase.HasMisfielded && !Chase.mIsDirectHit) switch
        {
            (true, true, _) => FielderReactionCondition.eReactionOnRunOutAtBowerEnd,
            (true, false, _) => FielderReactionCondition.eReactionOnRunOutAtWkEnd,
            (false, true, false) => FielderReactionCondition.eBowlerCollectBallPositive,
            (false, true, true) => FielderReactionCondition.eBowlerCollectBallNegative,
            (false, false, false) => FielderReactionCondition.eKeeperCollectBallPositive,
            (false, false, true) => FielderReactionCondition.eKeeperCollectBallNegative,
        }, 0.8f);
    }

    /// <summary>Seconds between runner and ball that two devices may see the other way round.</summary>
    private const float TooCloseToCall = 0.3f;

    public void TrackWide()
    {
        mWideBallDetection.UpdateWideBallRequiredData(BallPosition, Ball.wideBallCheckingDone, StrikerIsLefty);
        if (Ball.wideBallCheckingDone || BallPosition.Z >= -Pitch.Stumps) return;
        Ball.wideBallCheckingDone = true;
        CheckForWideV2(fromKeeper: false);
    }
}
