using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The batting controls as the match sees them, whichever scheme is loaded. The keys for running, turning back and diving are its own:
/// they come when the ball is in the field.
/// </summary>
public class BattingController : Component, IControllerPlayerType
{
    private const int MatchesWithRipple = 3;
    private const float SecondsToSeeBall = 0.8f, HighBall = 1;

    /// <summary>Who has hit with a key and strikes it once more by mistake has not called for a run. With the mouse nobody makes that mistake.</summary>
    private const float SecondsToLookUp = 0.25f, SecondsOfStroke = 1;

    private IBattingControllerOptionType? battingOptionType;
    private SceneObject? ownScheme;
    private Row runKeys = null!;
    private PlayKey run = null!, cancel = null!, dive = null!;
    private RippleEffect ripple = null!;
    private double keyHeldAt = double.MinValue;

    public GamePlayUIController? mGamePlayUIController { get; private set; }
    public BattingClass mCurrentSelectedClassType { get; set; } = BattingClass.eNone;

    private PhysicsSceneManager Match => mGamePlayUIController!.sceneManager;

    public void InitController(GamePlayUIController ui) => mGamePlayUIController = ui;

    public void SetControllerOptionType(ControllerOption type)
    {
        var controls = new Widget(Object, nameof(BattingControllerOptionC)) { Place = Place.Fill() };
        // His coach teaches the way of today.
        var chosen = Match.IsTutorial ? null : OlderWays.Batting[OlderWays.BattingChoice].Make;
        SetControllerOptionType(chosen?.Invoke(controls) ?? controls.Add<BattingControllerOptionC>());
        ownScheme = controls;
    }

    public void SetControllerOptionType(IBattingControllerOptionType type)
    {
        ownScheme?.Destroy();
        ownScheme = null;
        battingOptionType = type;
        type.InitController(this);
    }

    protected override void OnCreated()
    {
        runKeys = new Row(Object, "run keys") { Place = Place.BottomRight(48, 32), Gap = 16, Across = Lean.End };
        // Whatever comes and goes stands on the left: no key moves away from under a hand.
        dive = new PlayKey(runKeys, "legs", "DIVE", new("D", "X"), OnClickDiveBtn);
        cancel = new PlayKey(runKeys, "back", "BACK", new("C", "B"), OnClickCancleRunBtn);
        run = new PlayKey(runKeys, "run", "RUN", new("SPACE", "A"), OnClickRunBtn, size: 1.4f) { IsLit = true };
        ripple = new RippleEffect(run);
        runKeys.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (!runKeys.IsActive && Game.Current.Host.KeysHeld.Contains(Key.Space)) keyHeldAt = Time.Now;
        if (!runKeys.IsActive || Match.IsHeld) return;
        // Somebody is out, a wall has brought all that one can want, or the ball is over with both at home: there is no run left to take.
        if (Match.mScoreManager.currentBallResult.IsOut() || Match.Ball.WallRuns.AreAll
            || Match.Ball.mIsFinishOneBallLoopCalled && !Match.mBatsmanManager.BetweenWickets.IsAnyBatsmanOutsideCrease())
        {
            runKeys.SetActive(false);
            return;
        }
        ShowWhatIsWorthIt();
        ListenToKeys();
    }

    /// <summary>The keys have the colour of what a run would be now; a dive counts when it is close.</summary>
    private void ShowWhatIsWorthIt()
    {
        if (mGamePlayUIController!.Runs.Verdict is { } verdict) run.Role = cancel.Role = verdict;
        // Who was called back and is home has made no run that would take the key away.
        if (dive.IsEnabled && !Match.mBatsmanManager.BetweenWickets.IsAnyBatsmanOutsideCrease()) EnableDiveOption(false);
        dive.IsLit = dive.IsEnabled && mGamePlayUIController.Runs.IsClose;
        // The other one is home: nobody turns back to where he stands.
        cancel.IsEnabled &= Match.mBatsmanManager.BetweenWickets.MayTurnBack;
        // Once both are home nobody needs a dive any more, nor a word about it.
        if (!dive.IsEnabled && VanishTextPopUp.Instance.IsTelling(dive)) VanishTextPopUp.Instance.HidePopUp(VanishingPopupItemTypes.ArrowDown);
        // Who has never run does not think of it, and the ball is all that he sees.
        var isWorthIt = run.IsEnabled && mGamePlayUIController.Runs.Verdict == Role.Leaf && Match.Fixture.FirstMatches <= MatchesWithRipple;
        if (isWorthIt != ripple.ActiveSelf) ripple.SetActive(isWorthIt);
        var isRunning = Match.mBatsmanManager.mStrikerBatsman!.IsRunning;
        if (isRunning) mGamePlayUIController.NewKeys.Learn("run");
        // Nobody reads of a run before he has seen where the ball goes, and nobody thinks of one while it is high in the air.
        if (isWorthIt && !isRunning && Match.Ball.mCurrentBallInFieldTime > SecondsToSeeBall && Match.BallPosition.Y < HighBall)
            mGamePlayUIController.NewKeys.IntroduceInPlay("run", run);
        else if (dive.IsLit) mGamePlayUIController.NewKeys.IntroduceInPlay("dive", dive, (run.Height - dive.Height) / 2);
    }

    private void ListenToKeys()
    {
        var keys = Game.Current.Host.KeysPressed;
        if (keys.Contains(Key.R)
            || keys.Contains(Key.Space) && (Match.Ball.mCurrentBallInFieldTime > SecondsToLookUp || Time.Now - keyHeldAt > SecondsOfStroke))
            run.Click();
        if (keys.Contains(Key.C)) (cancel.IsEnabled && cancel.IsActive ? cancel : null)?.Click();
        if (keys.Contains(Key.D)) (dive.IsEnabled ? dive : null)?.Click();
    }

    public SceneObject? GetMySceneObject() => Object.OrNull();
    public void UpdateBeforeGameStateChange(GameState left) => battingOptionType?.UpdateBeforeGameStateChange(left);
    public void UpdateAfterGameStateChange(GameState entered) => battingOptionType?.UpdateAfterGameStateChange(entered);
    public void UpdateBeforeGamePlayStateChange(GamePlayState left) => battingOptionType?.UpdateBeforeGamePlayStateChange(left);

    public void UpdateAfterGamePlayStateChange(GamePlayState entered)
    {
        switch (entered)
        {
            case GamePlayState.eBallLoopInitiate:
                runKeys.SetActive(false);
                EnableDiveOption(false);
                break;
            // A throw has gone astray: the hit was told long ago, and whoever runs runs on.
            case GamePlayState.eBallInField when Match.Chase.mIsTrajectoryForOverThrow:
                if (!Match.mBatsmanManager.mStrikerBatsman!.IsRunning) ResetRunBtnActiveState();
                return;
            case GamePlayState.eBallInField:
                ResetRunBtnActiveState();
                // A pupil has other things to learn.
                runKeys.SetActive(!Match.IsTutorial);
                if (Match.Fixture.mCurrentMatchType != MatchType.ePracticeModeMatch)
                    MissionStateManager.Instance.UpdateShotData((int)GetFinalHorizontalForce());
                break;
            case GamePlayState.eDroneUmpireState or GamePlayState.eRelaxState:
                runKeys.SetActive(false);
                Match.uniCamGroundEvents.OnCompleteRun(false, null);
                break;
        }
        battingOptionType?.UpdateAfterGamePlayStateChange(entered);
    }

    /// <summary>A run can be called now.</summary>
    public bool MayRun => runKeys.IsActive && run.IsEnabled && Match.mBatsmanManager.mStrikerBatsman is { IsRunning: false };

    /// <summary>A hand shows how this way to bat goes.</summary>
    public bool IsBeingShown => battingOptionType?.GetJoystickTutorialShowStatus() == true;

    public void OnAbilityTimerFinish() => battingOptionType?.AbilityTimerFinish();
    public void ShowTimingAssistRelatedEffect(bool on) => battingOptionType?.ShowTimingAssistRelatedEffect(on);

    /// <summary>Degrees from straight down the pitch; on request in the striker's own frame.</summary>
    public float GetFinalDirectionAngle(bool aIsReverceForLeftyBatsman)
    {
        var angle = battingOptionType?.GetFinalDirectionAngel() ?? 0;
        var lefty = aIsReverceForLeftyBatsman && PhysicsSceneManager.Instance?.StrikerIsLefty == true;
        return Angles.Wrap(lefty ? 360 - angle : angle);
    }

    public float GetFinalHorizontalForce() => battingOptionType?.GetFinalHorizontalForce() ?? 0;
    public float GetFinalVerticalForce() => battingOptionType?.GetFinalVerticalForce() ?? 0;
    public CustomVector2 GetRedDotPose() => battingOptionType?.GetRedDotPose() ?? new CustomVector2();

    public void UpdateShotTimingUI(BatsmanHitTiming timing, BatsmanOutput output, float ballZPos, bool batsmanInLine)
    {
        CountShot(timing);
        battingOptionType?.UpdateShotTimingUI(timing, output, ballZPos, batsmanInLine);
    }

    /// <summary>For the missions: whatever was neither early nor late was in time.</summary>
    private void CountShot(BatsmanHitTiming time)
    {
        var mine = Match.scoreboard.myTeamStats;
        if (Match.IsTutorial) return;
        if (time == BatsmanHitTiming.eEarlyTiming) mine.earlyShotCount++;
        else if (time == BatsmanHitTiming.eLateTiming) mine.lateShotCount++;
        else mine.perfectShotCount++;
    }

    public void AnimateAbilityButton() => battingOptionType?.AnimateAbilityButton();
    public void UpdateTimingAssistEffect(bool on) => battingOptionType?.UpdateTimingAssistEffect(on);
    public void OnFinishStepOutMoveAnimation() => battingOptionType?.OnFinishStepOutMoveAnimation();
    public void OnFinishStepInMoveAnimation() => battingOptionType?.OnFinishStepInMoveAnimation();

    public void EnableDiveOption(bool on)
    {
        (dive.IsEnabled, dive.IsLit) = (on, on && dive.IsLit);
        dive.SetActive(on);
    }

    public void HideRunBtnPanel() => runKeys.SetActive(false);
    public void OnFinishDive() => Offer(mayRun: true);

    public void DisableRunOption()
    {
        Offer(mayRun: true);
        run.IsEnabled = false;
    }

    /// <summary>A run may begin: the batters are home.</summary>
    public void ResetRunBtnActiveState()
    {
        Offer(mayRun: true);
        run.IsEnabled = Match.AtWork.Striker.CanRun;
        (run.Sign, run.IsLit) = run.IsEnabled ? ("run", true) : ("lock", false);
        Match.uniCamGroundEvents.OnCompleteRun(true, null);
    }

    private void OnClickRunBtn()
    {
        run.IsEnabled = false;
        Match.Runs.OnClickRunBnt();
        mGamePlayUIController!.mMinimapController.RotateMinimapStriker(null);
        run.CancelTweens();
        run.Punch(1.3f, 0.18f).Then(() => Offer(mayRun: false));
    }

    private void OnClickCancleRunBtn()
    {
        cancel.IsEnabled = false;
        Match.Runs.OnClickCancleRunBtn();
        cancel.CancelTweens();
        cancel.Punch(1.3f, 0.18f).Then(() => Offer(mayRun: true));
    }

    private void OnClickDiveBtn()
    {
        // It comes too late for him, and must not keep the two from their next run.
        if (!Match.mBatsmanManager.BetweenWickets.MayDive) return;
        dive.IsEnabled = run.IsEnabled = cancel.IsEnabled = false;
        Match.Runs.OnClickDiveBtn();
        dive.Punch(1.3f, 0.18f);
    }

    /// <summary>Run, or turn back while running. Each key keeps its place: whoever taps once more for a second run must not send his batter back.</summary>
    private void Offer(bool mayRun)
    {
        (run.IsEnabled, cancel.IsEnabled) = (mayRun, true);
        cancel.SetActive(!mayRun);
    }
}
