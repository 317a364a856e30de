using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>
/// The live bowling controls: drag the mark to where the ball shall pitch, pull the ball on its band for speed and swing, and let go
/// when the needle stands on the turn that you want.
/// </summary>
public sealed partial class BowlingControllerOptionF : Component, IBowlingControllerOptionType
{
    /// <summary>In the hand the ball is larger, so that it is seen around the finger.</summary>
    private const float HeldSize = 1.2f;

    private enum Ball { None, Ability, NoBall, Normal, Special }

    private PhysicsSceneManager match = null!;
    private BowlingController mBowlingController = null!;
    private BowlingMeter meter = null!;
    private Ball currentBallSpeedBaseSegment;
    private int noBallReason;
    private float pull, lean, needle, turn, additionalSpeedValue, skid;
    private float farthestPull = 1;
    private bool isHeld, needleStarted, isLocked, isOpen, isBallPulled, hasBegun;

    private (int Speed, int Degrees) read;

    // The finger that holds the ball, and how far off its middle it took it.
    private Pointer? finger;
    private Vector2 grip;

    private BowlingControlMeterDataHolder Table => Tables.Get<BowlingControlMeterDataHolder>("bowling-meter");

    public void InitController(IControllerPlayerType playerType)
    {
        mBowlingController = (BowlingController)playerType;
        match = mBowlingController.mGamePlayUIController!.sceneManager;
        Build();
        MainControllerOnOff(false);
        InitiateTutorialCallBacks();
    }

    public float GetFinalSpeedValue() => match.Lesson.TutorialController.UpdatethirdBallSpeedForTutorial(pull) * 100 + additionalSpeedValue;
    public float GetFinalSpinValue() => match.Lesson.TutorialController.UpdateBallSpinForTutorial(turn);
    public float GetFinalSwingValue() => match.Lesson.TutorialController.UpdateBallSwingForTutorial(lean);
    public bool GetNoBallStatus() => currentBallSpeedBaseSegment == Ball.NoBall;
    public int GetNoBallReason() => noBallReason;
    public float GetBallSkidPercentage() => SkidWithGear;
    public bool GetAbilityTriggerStatus() => currentBallSpeedBaseSegment == Ball.Ability;
    public Vector3 GetBowlingMeterTipPose() => dial.Position;
    public void ClampBowlingSling(float clamp) => farthestPull = clamp;

    public BowlingSpeedSelectedZone GetCurrentBowlingSpeedSelectedZone() => currentBallSpeedBaseSegment switch
    {
        Ball.Ability => BowlingSpeedSelectedZone.eFastZone,
        Ball.NoBall => BowlingSpeedSelectedZone.eSlowNoBallZone,
        Ball.Normal => BowlingSpeedSelectedZone.eMediumZone,
        _ => BowlingSpeedSelectedZone.eSlowZone,
    };

    public void UpdateBeforeGameStateChange(GameState left) { }

    public void UpdateAfterGameStateChange(GameState entered)
    {
        if (entered == GameState.eGamePlayRunning) MainControllerOnOff(false);
    }

    /// <summary>The controls hand the ball over: what is set now is bowled.</summary>
    public void UpdateBeforeGamePlayStateChange(GamePlayState left)
    {
        if (left != GamePlayState.eBowlingControlSelection || !isOpen) return;
        if (currentBallSpeedBaseSegment != Ball.Ability) LockControlOnTimer(false);
        isOpen = false;
        match.Delivery.OnFinalBowlingControl();
    }

    public void UpdateAfterGamePlayStateChange(GamePlayState entered)
    {
        switch (entered)
        {
            case GamePlayState.eBallLoopInitiate:
                bowlingBallControl.ShowsSpeeds = match.IsTutorial;
                bowlingBallControl.ShowsSwing = match.Fixture.IsLocalBotMatch || match.Fixture.mCurrentMatchType == MatchType.eThirdLocalBotMatchIndoor;
                (noBallReason, additionalSpeedValue, currentBallSpeedBaseSegment) = (0, 0, Ball.None);
                StopPitchmarkerAssist();
                MainControllerOnOff(false);
                break;
            case GamePlayState.eWaitingForAbility when match.AbilityUse.OfferedIn == entered: OfferAbility(); break;
            case GamePlayState.eBowlingControlSelection when GetPitchMarkerAssitShowStatus(): StartAssist(); break;
            case GamePlayState.eBowlingControlSelection: Open(); break;
            case GamePlayState.eBowlerRunnerUp:
                flight.SetActive(false);
                field.SetActive(false);
                ability.Leave();
                if (controls.IsActive) HandOver();
                break;
            case GamePlayState.eBowlerThrowBall:
                if (currentBallSpeedBaseSegment == Ball.Special && mVariationBarMaxLimit > 0) match.Innings.variationBallCounter = 0;
                MainControllerOnOff(false);
                break;
        }
    }

    /// <summary>Time is over: the needle stops where it stands, and that costs a no-ball reason.</summary>
    public void LockControlOnTimer(bool on)
    {
        if (isLocked) return;
        if (!needleStarted)
        {
            // Who does not bowl at all bowls as he did the last time, with a needle that has never left the red field where it begins.
            (pull, lean) = match.Innings.LastPull;
            UpadateSegmentDataForNoBallConsumable();
        }
        // A match can also end while he aims: then nobody is told what to do.
        if (on) match.mGamePlayUIController.inGameFeedBackPanel.FeedBackText(false, "TIME IS UP! PULL THE BALL DOWN AND LET GO", 4);
        Lock();
        noBallReason = 3;
        // Whoever has held the ball without pulling it is judged by the meter that he saw.
        UpadateSegmentDataForNoBallConsumable();
    }

    public void AbilityTimerFinish() => ability.Leave();

    protected override void OnUpdate()
    {
        if (isAssisting)
        {
            UpdateHandPoseForPitchMarkerAssist();
            // Something else may have been said over it, such as a warning of no-balls.
            if (!match.mGamePlayUIController.inGameFeedBackPanel.IsActive) SayWhatToDo();
            // Keys move the mark as well as a finger does.
            if (KeysWay != default) OpenAfterAssist();
        }
        if (!isAssisting && match.mFielderManager.mCurrentBowler != null && Pressed.Contains(Key.F)) match.AbilityUse.Call(ability, aIsBatsman: false);
        if (!isOpen) return;
        // One reads how he took the last ball, and then what to do. Whoever moves the mark wants to see all of the pitch.
        hint.Opacity = match.mGamePlayUIController.inGameFeedBackPanel.IsActive || match.Marker.IsPitchLengthShown ? 0 : 1;
        if (finger != null) Follow(finger.Position);
        PullByKeys();
        MoveMarkByKeys();
        if (needleStarted) MoveNeedle();
        else if (!isLocked) LookAtTurn();
        dial.Needle = needle;
        // Band and needle glow with the field that the needle crosses: one feels the moment come.
        if (needleStarted) (dial.IsColoured, bowlingBallControl.Verdict) = (true, dial.Verdict);
        Liven();
        ShowPull();
        preview.UpdateTrajectory(lean);
        ShowLength();
    }

    private void ShowPull()
    {
        bowlingBallControl.Pull = pull;
        bowlingBallControl.Lean = Math.Clamp(lean, -1, 1) * Table.WidestLean;
        // In a lesson the coach has the last word on a ball.
        Read(match.Delivery.SpeedShownOf(isLocked ? GetFinalSpeedValue() : pull * 100 + additionalSpeedValue),
            isLocked ? DeliveryFigures.Degrees(match.Delivery.GetFinalSpinValue()) : (int)MathF.Round(currentSpin));
    }

    /// <summary>A needle that swings names them over and over.</summary>
    private static readonly string[] Turns = [.. Enumerable.Range(0, 91).Select(static each => $"{each}°")];

    private void Read(int speed, int degrees)
    {
        if (read == (speed, degrees)) return;
        read = (speed, degrees);
        bowlingBallControl.Read(speed.ToString(), Turns[Math.Clamp(degrees, 0, 90)]);
    }

    private void Open()
    {
        ability.Leave();
        if (match.AbilityUse.OfferedIn == match.mCurrentGamePlayState) OfferAbilityOnceRead();
        UpdateCurentBowlingControlAllSegmentData();
        (needle, pull, lean, turn, skid, wayAcross, isWayBack) = (meter.Start, 0, 0, 0, 0, 0, false);
        (isLocked, isHeld, needleStarted, isOpen, isBallPulled, isPulledByKey, currentBallSpeedBaseSegment, finger) =
            (false, false, false, true, false, false, Ball.None, null);
        farthestPull = 1;
        turns.Step = 0;
        isMarkerUsed = hasBegun = false;
        word.Text = meaning.Text = "";
        trickLight.SetActive(false);
        bowlingBallControl.Ball.Scale = 1;
        bowlingBallControl.ShowsReadings = false;
        bowlingBallControl.Picture = new BatBallInfo(match).GetCurrentBall;
        bowlingBallControl.HasBall = true;
        bowlingBallControl.Flare = GearLooks.Of(new BatBallInfo(match).GetCurrentBall).Flames;
        dial.IsColoured = false;
        (bowlingBallControl.Verdict, word.OwnColour) = (null, null);
        ShowCharge();
        side.Tell();
        if (match.Innings.ballCounter == 0 && match.Fixture.GetCurrentMatchCount == 4 && !match.Ball.IsFreeHit && match.AtWork.Field.OwnField)
            PointAtOwnField();
        MainControllerOnOff(true);
    }

    private void OnPointerDownEvent(Pointer pointer)
    {
        if (!Take()) return;
        (finger, grip) = (pointer, bowlingBallControl.Ball.Middle - pointer.Position);
    }

    private bool Take()
    {
        if (isLocked || match.IsHeld) return false;
        BeginTime();
        if (!needleStarted) rotationSpeed = LegSeconds;
        isHeld = needleStarted = true;
        // From here on the needle says how it turns.
        turns.SetActive(false);
        bowlingBallControl.Ball.CancelTweens();
        bowlingBallControl.Ball.ScaleTo(HeldSize, 0.1f);
        hint.SetActive(false);
        ClearTheView(true);
        return true;
    }

    /// <summary>Where a newcomer had all the time to look about, his clock runs from his first move on.</summary>
    private void BeginTime()
    {
        if (hasBegun || !match.Fixture.HasTimeToLearn) return;
        hasBegun = true;
        match.mGamePlayUIController.OnBowlingControllerStartedByUser();
    }

    /// <summary>The ball stays under the finger as far as its band allows.</summary>
    private void Follow(Vector2 point)
    {
        var (far, aside) = bowlingBallControl.Reach(point + grip);
        OnDragEvent(far, aside / Table.WidestLean);
    }

    private void OnDragEvent(float far, float aside)
    {
        var before = pull;
        (pull, lean) = (Math.Clamp(far, 0, farthestPull), Math.Clamp(aside, -1, 1));
        skid = -0.3f + 0.6f * pull;
        if (pull >= Table.LeastPull && !isBallPulled) BeginPull();
        if (pull != 1 || before == 1) return;
        bowlingBallControl.Ball.Punch(1.15f, 0.2f);
        HapticsController.CallOneShotHaptics(HapticsEvent.BowlingMaxPull);
    }

    /// <summary>From here on the ball can be let go.</summary>
    private void BeginPull()
    {
        isBallPulled = true;
        match.Sounds?.PlayBeside(nameof(UIInteractionSounds.SlingPull));
        bowlingBallControl.ShowsReadings = true;
        hand.StopAnim();
        UpadateSegmentDataForNoBallConsumable();
        BreakVariationField();
        Coach.TriggerOnSuccessHoldNDragBall();
    }

    /// <summary>A ball that was hardly pulled stays on its band.</summary>
    private void OnPointerUpEvent(Pointer pointer)
    {
        if (finger != null) Follow(pointer.Position);
        finger = null;
        LetGo();
    }

    private void LetGo()
    {
        if (match.IsHeld) OnDragEvent(0, lean);
        if (!isHeld || isLocked) return;
        if (pull < Table.LeastPull)
        {
            // He may still change his mind, his field and the side of the wicket.
            isHeld = false;
            ClearTheView(false);
            return;
        }
        Lock();
        Coach.TriggerOnSuccessReleaseTheBall(BallSpeedStatus);
        match.RunUp.OnBowlingControlLocked();
    }

    private void Lock()
    {
        isLocked = true;
        isHeld = needleStarted = false;
        finger = null;
        MoveMark(false);
        match.Innings.LastPull = (pull, lean);
        hand.StopAnim();
        if (!isBallPulled) bowlingBallControl.ShowsReadings = true;
        LearnKeys();
        CountUnusedMarker();
        NeedleCalculator();
        // The hand moves until it lets go, and a trick is faster than it was pulled: what stands there now is what comes.
        ShowPull();
        match.Sounds?.PlayBeside(currentBallSpeedBaseSegment switch { Ball.NoBall => nameof(UIInteractionSounds.SlingFault),
            Ball.Special => nameof(UIInteractionSounds.SlingTrick), _ => nameof(UIInteractionSounds.SlingGood) });
        dial.IsColoured = true;
        (bowlingBallControl.Verdict, word.OwnColour) = (dial.Verdict, dial.Verdict);
        bowlingBallControl.Ball.CancelTweens();
        bowlingBallControl.Ball.Scale = 1.8f;
        bowlingBallControl.Ball.ScaleTo(HeldSize, 0.2f);
        bowlingBallControl.BounceSpeed(1.25f, 0.3f);
        side.SetActive(false);
    }
}
