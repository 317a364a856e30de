using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The live bowling controls: drag the mark to where the ball shall pitch, pull the ball on its band for speed and swing, and let go
/// when the needle stands on the turn that you want.
/// </summary>
public sealed partial class BowlingControllerOptionF : Component, IBowlingControllerOptionType
{
    private enum Ball { None, Ability, NoBall, Normal, Special }

    private PhysicsSceneManager match = null!;
    private BowlingController facade = null!;
    private BowlingMeter meter = null!;
    private Ball ball;
    private int noBallReason;
    private float pull, lean, needle, turn, additionalSpeed, skid, leg;
    private float farthestPull = 1, lastPull, lastLean;
    private float legSeconds = 0.8f;
    private bool isHeld, isNeedleRunning, isLocked, isOpen;

    private BowlingMeterTable Table => Tables.Get<BowlingMeterTable>("bowling-meter");

    public void InitController(IControllerPlayerType playerType)
    {
        facade = (BowlingController)playerType;
        match = facade.mGamePlayUIController!.sceneManager;
        Build();
        ShowControls(false);
        InitiateTutorialCallBacks();
    }

    public float GetFinalSpeedValue() => match.TutorialController.UpdatethirdBallSpeedForTutorial(pull) * 100 + additionalSpeed;
    public void SetAdditionalSpeedValue(float additional) => additionalSpeed = additional;
    public float GetFinalSpinValue() => match.TutorialController.UpdateBallSpinForTutorial(turn);
    public float GetFinalSwingValue() => match.TutorialController.UpdateBallSwingForTutorial(lean);
    public bool GetNoBallStatus() => ball == Ball.NoBall;
    public int GetNoBallReason() => noBallReason;
    public float GetBallSkidPercentage() => SkidWithGear;
    public bool GetAbilityTriggerStatus() => ball == Ball.Ability;
    public Vector3 GetBowlingMeterTipPose() => dial.Position;
    public void ClampBowlingSling(float clamp) => farthestPull = clamp;

    public BowlingSpeedSelectedZone GetCurrentBowlingSpeedSelectedZone() => ball switch
    {
        Ball.Ability => BowlingSpeedSelectedZone.eFastZone,
        Ball.NoBall => BowlingSpeedSelectedZone.eSlowNoBallZone,
        Ball.Normal => BowlingSpeedSelectedZone.eMediumZone,
        _ => BowlingSpeedSelectedZone.eSlowZone,
    };

    public void UpdateBeforeGameStateChange(GameState left) { }

    public void UpdateAfterGameStateChange(GameState entered)
    {
        if (entered == GameState.eGamePlayRunning) ShowControls(false);
    }

    /// <summary>The controls hand the ball over: what is set now is bowled.</summary>
    public void UpdateBeforeGamePlayStateChange(GamePlayState left)
    {
        if (left != GamePlayState.eBowlingControlSelection || !isOpen) return;
        if (ball != Ball.Ability) LockControlOnTimer(false);
        isOpen = false;
        match.OnFinalBowlingControl();
    }

    public void UpdateAfterGamePlayStateChange(GamePlayState entered)
    {
        switch (entered)
        {
            case GamePlayState.eBallLoopInitiate:
                (noBallReason, additionalSpeed, ball) = (0, 0, Ball.None);
                StopAssist();
                feedback.Hide();
                ShowControls(false);
                break;
            case GamePlayState.eWaitingForAbility: OfferAbility(); break;
            case GamePlayState.eBowlingControlSelection when GetPitchMarkerAssitShowStatus(): StartAssist(); break;
            case GamePlayState.eBowlingControlSelection: Open(); break;
            case GamePlayState.eBowlerRunnerUp:
                // What he has chosen may be read while he starts to run; then the eye belongs to him.
                flight.SetActive(false);
                field.SetActive(false);
                this.After(0.9f, () => { if (!isOpen) controls.SlideTo(new Vector2(0, -700), 0.3f).With(Eases.SineIn); });
                break;
            case GamePlayState.eBowlerThrowBall:
                if (ball == Ball.Special) match.variationBallCounter = 0;
                ShowControls(false);
                break;
            case GamePlayState.eTransiction: feedback.Hide(); break;
        }
    }

    /// <summary>Time is over: the needle stops where it stands, and that costs a no-ball reason.</summary>
    public void LockControlOnTimer(bool on)
    {
        if (isLocked) return;
        if (!isNeedleRunning)
        {
            // Who does not bowl at all bowls as he did the last time.
            (pull, lean) = (lastPull, lastLean);
            match.mGamePlayUIController.Feedback.FeedBackText(false, "TIME IS UP! PULL THE BALL DOWN AND LET GO", 4);
        }
        Lock();
        noBallReason = 3;
    }

    public void AbilityTimerFinish() => ability.SetActive(false);

    protected override void OnUpdate()
    {
        if (isAssisting) SwayMarker();
        if (!isOpen) return;
        if (isNeedleRunning) MoveNeedle();
        dial.Needle = needle;
        Liven();
        sling.Pull = pull;
        sling.Lean = -lean * Table.WidestLean;
        sling.Read(FormattableString.Invariant($"{ShownSpeed:0}"), FormattableString.Invariant($"{ShownTurn:0}°"));
        ShowFlight();
        ShowLength();
    }

    private void Open()
    {
        ability.SetActive(false);
        MakeMeter();
        (needle, pull, lean, turn, skid, leg) = (meter.Start, 0, 0, 0, 0, 0);
        (isLocked, isHeld, isNeedleRunning, isOpen, ball) = (false, false, false, true, Ball.None);
        farthestPull = 1;
        word.Text = "";
        (charge.Pin, charge.Points, charge.Full) = (meter.Class.Pin, Math.Max(ChargeLimit, 1), match.variationBallCounter);
        side.Text = match.currentBowlerSide == BowlerSide.eRoundTheWicket ? "ROUND" : "OVER";
        ShowControls(true);
    }

    private void OnPointerDownEvent()
    {
        if (isLocked || Coach.TriggerOnBowlingPoniterDown()) return;
        isHeld = isNeedleRunning = true;
        legSeconds = LegSeconds;
        hint.SetActive(false);
    }

    private void OnDragEvent(Vector2 finger)
    {
        if (!isHeld || isLocked) return;
        BreakNoBallFields();
        var before = pull;
        pull = Math.Clamp(pull - finger.Y / 190, 0, farthestPull);
        if (before == 0 && pull > 0)
        {
            hand.StopAnim();
            Coach.TriggerOnSuccessHoldNDragBall();
        }
        if (pull == 1 && before < 1)
        {
            sling.Punch(1.1f, 0.2f);
            match.Shake(HapticsEvent.BowlingMaxPull);
        }
        lean = Math.Clamp(lean + finger.X / 220, -1, 1);
        skid = -0.3f + 0.6f * pull;
    }

    /// <summary>A ball that was hardly pulled stays on its band.</summary>
    private void OnPointerUpEvent()
    {
        if (!isHeld || isLocked || pull < Table.LeastPull || Coach.TriggerOnBowlingPoniterUp()) return;
        Lock();
        Coach.TriggerOnSuccessReleaseTheBall(SpeedStatus);
        match.OnBowlingControlLocked();
    }

    private void Lock()
    {
        isLocked = true;
        isHeld = isNeedleRunning = false;
        (lastPull, lastLean) = (pull, lean);
        hand.StopAnim();
        CountUnusedMarker();
        JudgeNeedle();
        BreakNoBallFields();
        sling.Punch(1.12f, 0.25f);
        side.SetActive(false);
    }
}
