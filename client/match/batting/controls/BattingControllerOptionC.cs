using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The live batting controls: hold the yellow stick, bring the scope over the red ball, let go when the ball arrives. The other stick
/// turns the shot, a key lofts it, and the striker can move along his crease before the ball comes.
/// </summary>
public sealed partial class BattingControllerOptionC : Component, IBattingControllerOptionType
{
    private const float SecondsToSeeMiss = 0.8f, SecondsToBeReady = 0.3f;

    /// <summary>
    /// How much farther the scope goes than the finger on its stick, in percent. A pupil's follows his hand one to one: slower, it would not reach a
    /// low ball before the finger leaves the window. In the first real match it hardly hurries.
    /// </summary>
    private float ScopeValue => match.Fixture.mCurrentMatchType switch
    {
        MatchType.eTutorialMatch => 0, MatchType.eLocalBotMatchOutdoor_BotBatFirst => 10, _ => 90 + SettingData.Instance.scopeSensitivity / 4,
    };

    /// <summary>The scope is the mouse's own arrow: as long as nobody has set it otherwise, it goes exactly as far.</summary>
    private static float MouseGain => 1 + (SettingData.Instance.scopeSensitivity - SettingData.UsualSensitivity) / 100;

    private BattingController mBattingController = null!;
    private PhysicsSceneManager match = null!;
    private bool hasMovedScope, isScopeHeld, hasStickCome, hasAskedForBall, mIsScopeActivated, isOutOfScopeWhenShotHit;
    private Vector3 dotAt;
    private float heldFor, waited;
    private bool isDotPlaced, isToldToHold;

    public void InitController(IControllerPlayerType playerType)
    {
        mBattingController = (BattingController)playerType;
        match = mBattingController.mGamePlayUIController!.sceneManager;
        ReadWayOfHitting();
        Build();
        ShowSticks(Sticks.AreInHand);
        Hide();
        match.AtWork.Changed += BindKeys;
        Game.Service<Canvases>().Pointers.PressedNothing += AskForBall;
        InitiateTutorialNHelperCallBacks();
    }

    public int GetJoystickRegionId() => 0;
    public float GetFinalDirectionAngel() => shotAngle;
    public float GetFinalHorizontalForce() => power + match.AtWork.Striker.AddedPower;
    public float GetFinalVerticalForce() => loft.IsLit ? 1 : 0;
    public bool GetJoystickTutorialShowStatus() => lesson.HasTime;

    /// <summary>Where the ball was in the scope when the player hit.</summary>
    public CustomVector2 GetRedDotPose() => new() { x = dotInScope.X, z = dotInScope.Y };

    public void UpdateBeforeGameStateChange(GameState left) { }
    public void UpdateBeforeGamePlayStateChange(GamePlayState left) { }

    public void UpdateAfterGameStateChange(GameState entered)
    {
        if (entered == GameState.eGamePlayRunning) Hide();
    }

    public void UpdateAfterGamePlayStateChange(GamePlayState entered)
    {
        guide.On(entered);
        switch (entered)
        {
            case GamePlayState.eBallLoopInitiate: BeginBall(); break;
            case GamePlayState.eWaitingForAbility or GamePlayState.eBowlingControlSelection:
                if (entered == match.AbilityUse.OfferedIn) ShowAbilityOption();
                else ability.Leave();
                if (entered != GamePlayState.eBowlingControlSelection) break;
                BeginLesson();
                this.After(0.4f, Appear);
                break;
            case GamePlayState.eTriggerBattingAbility:
                // The stick goes without being let go: who still holds it afterwards takes it anew.
                isScopeHeld = isHeldByKey = false;
                Hide();
                break;
            case GamePlayState.eBowlerRunnerUp:
                ability.Leave();
                if (isToldToHold) VanishTextPopUp.Instance.HideAllPopUp();
                if (isToldToHold) hand.StopAnim();
                isToldToHold = false;
                LetKeysFade();
                break;
            // What is still to be read waits: now the ball comes.
            case GamePlayState.eBowlerThrowBall when !match.IsTutorial && !lesson.IsOn: VanishTextPopUp.Instance.HideAllPopUp(); break;
            case GamePlayState.eSpecialShotExecution: ShowTimingAssistRelatedEffect(false); break;
            case GamePlayState.eBallInField:
                // Now the keys for running stand there.
                foreach (var side in new[] { left, right })
                {
                    side.CancelTweens();
                    side.SetActive(false);
                }
                FeelStroke();
                MoveForceTextAfterHit();
                Help.Count(loft.IsLit, GetFinalHorizontalForce(), hasUsedStick);
                CountUnusedStick();
                this.After(2.5f, () => feedback.HideInTime(0.4f));
                break;
            case GamePlayState.eDroneUmpireState or GamePlayState.eRelaxState:
                HideScope();
                Leave();
                feedback.Hide();
                break;
            case GamePlayState.eTransiction: feedback.Hide(); break;
        }
    }

    protected override void OnUpdate()
    {
        if (match.mBatsmanManager.mStrikerBatsman == null) return;
        TurnByKeys();
        TurnByWheel();
        HoldByKey();
        FollowMouse();
        TakeHeldStick();
        ShowLesson();
        TellWhenReady();
        guide.GiveWayToWide();
        KeepAtRest();
        if (left.IsActive) feet.KeepInCrease();
        // Taunts stand in its place.
        if (feedback.IsActive && match.mTauntSytem.IsOffering)
        {
            feedback.Hide();
            flying.SetActive(false);
        }
        if (match.mCurrentGamePlayState is >= GamePlayState.eBowlingControlSelection and <= GamePlayState.eBowlerThrowBall) FollowBall();
        if (isScopeHeld) Course?.OnScopeMoved(CheckForPointerInPlace(), GetFinalHorizontalForce());
        // What is said of it goes as soon as he holds it, and with the other controls.
        grip.SetActive(right.ActiveSelf && (match.IsTutorial || !isScopeHeld));
        grip.At = scope.At;
        ShowMoment();
        ShowNameOfZone();
        ShowTargetAndScopeTextHelper();
        WarnOfHardSide();
        (aim.isLoft, aim.IsHeld) = (loft.IsLit, stick.IsHeld);
        aim.Object.SetActive(left.IsActive && (stick.IsActive || IsSwipe && hasUsedStick) && match.mCurrentGamePlayState < GamePlayState.eCalculateShotData);
    }

    /// <summary>Whoever pressed where the stick comes before it came has hold of it as soon as it is there.</summary>
    private void TakeHeldStick()
    {
        if (!hasStickCome || !scopeStick.IsActive || right.At != Vector2.Zero) return;
        hasStickCome = false;
        if (!isScopeHeld) Game.Service<Canvases>().Pointers.HandTo(scopeStick);
    }

    private bool MayCome => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection && right.IsActive;

    /// <summary>Whoever holds his stick waits for the ball, and so does he who presses the key for it, or anywhere on the field.</summary>
    private void TellWhenReady()
    {
        hasAskedForBall |= match.mCurrentGamePlayState <= GamePlayState.eBowlingControlSelection && Game.Current.Host.KeysPressed.Contains(Key.Space);
        heldFor = MayCome && isScopeHeld ? heldFor + Time.Delta : 0;
        if (MayCome && (heldFor >= SecondsToBeReady || hasAskedForBall)) match.RunUp.OnBatterIsReady();
        else if (match.Fixture.FirstMatches != null) TellWhatHeWaitsFor();
        else TellThatNobodyWaits();
    }

    private void AskForBall() => hasAskedForBall |= MayCome;

    private const string TimesToldToHold = "ToldToHold";

    /// <summary>
    /// A newcomer sits and waits for a bowler who waits for him. Who has read it takes his time on purpose: each time he is left alone for longer.
    /// </summary>
    private void TellWhatHeWaitsFor()
    {
        const int most = 5;
        // What else is said in this ball is read first.
        const float first = 1.6f, afterOthers = 5;
        var before = waited;
        waited = MayCome && !isScopeHeld && match.Fixture is { IsAgainstThisDevice: true, IsTutorial: false, FirstMatches: not null } ? waited + Time.Delta : 0;
        if (waited == 0) return;
        var told = Preferences.GetInt(TimesToldToHold);
        var patience = (match.mGamePlayUIController.NewKeys.HasSpoken || VanishTextPopUp.Instance.Active ? afterOthers : first) + 2 * first * told;
        if (waited < patience || before >= patience || isToldToHold) return;
        // He may be reading just that. Everything else has been read: one hand at a time.
        if (VanishTextPopUp.Instance.IsTelling(HeldToAim)) return;
        VanishTextPopUp.Instance.HideAllPopUp();
        isToldToHold = true;
        Preferences.Set(TimesToldToHold, Math.Min(told + 1, most));
        var words = Sticks.AreInHand ? "HOLD THIS STICK TO START THE DELIVERY" : $"HOLD {KeyCap.InHand switch
        {
            InHand.Pad => "A",
            InHand.Keys => "SPACE",
            _ => "THE MOUSE BUTTON",
        }} TO START THE DELIVERY";
        VanishTextPopUp.Instance.ShowPopUp(BesideHeld, words, NewKeys.EdgeOf(HeldToAim, BesideHeld), stopsAt: 0.5f, about: HeldToAim);
        hand.Show(HeldToAim, HandAnimTutorial.HandAnimType.Hand_Hold);
    }

    private const string KnowsHaste = "BowlerWaitsNoMore";

    /// <summary>Once, when the first matches are over: until then every bowler has waited for him.</summary>
    private void TellThatNobodyWaits()
    {
        if (!MayCome || isScopeHeld || VanishTextPopUp.Instance.IsCovered
            || match.Fixture is not { IsAgainstThisDevice: true, IsTutorial: false, mCurrentMatchType: MatchType.eOnlineBotMatch }
            || Preferences.GetInt(KnowsHaste) == 1 || match.mGamePlayUIController.NewKeys.HasSpoken)
            return;
        Preferences.Set(KnowsHaste, 1);
        match.mGamePlayUIController.NewKeys.KeepQuiet();
        VanishTextPopUp.Instance.ShowVanishTextPopUp(BesideHeld, "From now on bowlers don't wait for you: be ready!",
            NewKeys.EdgeOf(HeldToAim, BesideHeld), about: HeldToAim);
    }

    protected override void OnDestroyed()
    {
        match.AtWork.Changed -= BindKeys;
        Game.Service<Canvases>().Pointers.PressedNothing -= AskForBall;
        Signals.Get<BattingTutorialRelatedSignals>().RemoveListener(OnReceiveBattingTutorialSignal);
        aim.OrNull()?.Object.Destroy();
        zone.OrNull()?.Object.Destroy();
    }

    private void BeginBall()
    {
        // The stick goes and comes again: whoever has not let go of it takes it anew, for this ball.
        (hasUsedStick, isScopeHeld, isHeldByKey, hasAskedForBall, hasStickCome) = (false, false, false, false, true);
        isDotPlaced = hasMovedScope = mIsScopeActivated = isOutOfScopeWhenShotHit = false;
        mBattingController.mCurrentSelectedClassType = match.Striker.GetCharacterData.mBattingClass;
        scope.Kind = mBattingController.mCurrentSelectedClassType;
        power = 0;
        scope.UpdateCrosshairColorBasedOnRedDotDistance(15, 5, 10);
        loft.IsLit = false;
        ShowLoft(false);
        SetFinalDirectionAngel(DefaultShotAngle);
        stick.Value = Vector2.Zero;
        BindKeys();
        feet.BeginBall();
        feedback.Hide();
        Hide();
    }

    private void Appear()
    {
        if (match.mCurrentGamePlayState is < GamePlayState.eBowlingControlSelection or > GamePlayState.eBowlerThrowBall) return;
        if (match.IsTutorial)
        {
            match.uniCamGroundEvents.OnBowlingControlSelection();
            Course?.DoAfterBowlingControlSelection();
            return;
        }
        grip.SetActive(true);
        grip.At = scope.At;
        if (Help.NeedsWords)
            match.mGamePlayUIController.NewKeys.Remind(Sticks.InWords(IsSwipe ? SwipeAfterBowler : ReleaseAfterBowler), BesideHeld, HeldToAim,
                Help.NeedsHand ? null : HandAnimTutorial.HandAnimType.Hand_Hold);
        // Who learns to hit learns nothing else in this ball.
        if (lesson.IsOn) match.mGamePlayUIController.NewKeys.KeepQuiet();
        ShowWhatWasTaught();
        foreach (var keys in new[] { leftKeys, rightKeys })
        {
            keys.CancelTweens();
            keys.Opacity = 1;
        }
        left.SetActive(true);
        left.At = new Vector2(IsSwapped ? 500 : -500, 0);
        left.SlideTo(Vector2.Zero, 0.3f).With(Eases.SineOut);
        right.SetActive(true);
        hasStickCome = true;
        right.At = new Vector2(IsSwapped ? -500 : 500, 0);
        swipe.SetActive(IsSwipe);
        right.SlideTo(Vector2.Zero, 0.3f).With(Eases.SineOut);
        match.uniCamGroundEvents.OnBowlingControlSelection();
        RestScope();
        isAtRest = true;
        if (scope.Kind == BattingClass.ePowerHitter) ShowStrength();
        if (scope.Kind == BattingClass.ePlacementMaster) aim.ShowConeSizeWithEffect();
        guide.Show();
        this.After(0.35f, ShowHints);
    }

    /// <summary>Now the ball is what one looks at. Whoever still learns keeps his keys in sight.</summary>
    private void LetKeysFade()
    {
        const float faint = 0.4f, seconds = 0.5f;
        if (match.IsTutorial || Help.NeedsWords) return;
        leftKeys.FadeTo(faint, seconds);
        rightKeys.FadeTo(faint, seconds);
    }

    /// <summary>The controls go when the shot is played.</summary>
    private void Leave()
    {
        isScopeHeld = false;
        // Scope and ball that have missed each other stay for a moment: one sees why.
        if (isOutOfScopeWhenShotHit && scope.IsActive) this.After(SecondsToSeeMiss, HideScope).InRealTime();
        else HideScope();
        HideDecoys();
        HideHints();
        trail.Finger = null;
        lesson.End();
        if (left.IsActive) left.SlideTo(new Vector2(IsSwapped ? 500 : -500, 0), 0.3f).With(Eases.SineOut).Then(() => left.SetActive(false));
        if (right.IsActive) right.SlideTo(new Vector2(IsSwapped ? -500 : 500, 0), 0.3f).With(Eases.SineOut).Then(() => right.SetActive(false));
        swipe.SetActive(false);
    }

    private void HideScope()
    {
        if (ballPointer.ActiveSelf) match.Ball.Moments.Note(BallMoment.DotGone);
        foreach (var part in new Widget[] { scope, ballPointer, autoWord, weakened }) part.SetActive(false);
    }

    private void Hide()
    {
        left.CancelTweens();
        right.CancelTweens();
        foreach (var part in new Widget[] { left, right, swipe, scope, ballPointer, ability, flying, centreText, guide.Bar,
            moment, prompt, zoneName, autoWord, weakened })
            part.SetActive(false);
        HideDecoys();
        HideHints();
        aim.Object.SetActive(false);
    }
}
