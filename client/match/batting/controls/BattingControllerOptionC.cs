/*
 * Carries the batting controls through each ball, from their appearance to the verdict on the
 * stroke. InitController builds the parts once and hooks them to the match and the pointers. After
 * that, changes of play state reset, show and hide them, while OnUpdate takes input and then
 * refreshes ball, scope and hints in a fixed order. Hit passes a released stick or a swipe to
 * Match.Shot, and UpdateShotTimingUI later spreads the outcome. HasMissed links these steps: Hit
 * sets it, Leave and the verdict read it, and BeginBall clears it for the next ball.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The live batting controls: hold the yellow stick, bring the scope over the red ball, let go when the ball arrives. The other stick
/// turns the shot, a key lofts it, and the striker can move along his crease before the ball comes.
/// Here stands what happens when; each part knows how.
/// </summary>
public sealed class BattingControllerOptionC : Component, IBattingControllerOptionType
{
    private BattingController facade = null!;
    private readonly CutWatch cut = new();

    public PhysicsSceneManager Match { get; private set; } = null!;

    public PupilsBat Pupil { get; private set; } = null!;
    public Steering Steering { get; private set; } = null!;
    public Swipe Swipe { get; private set; } = null!;
    public Scope Scope { get; private set; } = null!;
    public RedBall RedBall { get; private set; } = null!;
    public Overlap Overlap { get; private set; } = null!;
    public HitMoment HitMoment { get; private set; } = null!;
    public ScopeHand Hand { get; private set; } = null!;
    public ScopeMouse Mouse { get; private set; } = null!;
    public ScopeNote Note { get; private set; } = null!;
    public AutoAim AutoAim { get; private set; } = null!;
    public BattingKeys Keys { get; private set; } = null!;
    public Loft Loft { get; private set; } = null!;
    public AbilityOffer Ability { get; private set; } = null!;
    public TimingGuide Guide { get; private set; } = null!;
    public StrokeReport Report { get; private set; } = null!;
    public BattingHints Hints { get; private set; } = null!;
    public Readiness Readiness { get; private set; } = null!;

    /// <summary>The kind of batter who is on strike.</summary>
    public BattingClass Striking => facade.mCurrentSelectedClassType;

    /// <summary>The stroke is on its way: what the hands still do to their controls belongs to no ball.</summary>
    public bool HasPlayed => Match.ShotRecord.myBattingDataUpdated;

    /// <summary>When he hit, the ball lay outside his scope.</summary>
    public bool HasMissed { get; private set; }

    private BattingHelp Help => Match.Innings.BattingHelp;

    /// <summary>
    /// The order matters: Match comes out of the facade, and Build already reads it for the scope
    /// and the timing guide. Hide comes after Build because it touches nearly every part. The two
    /// subscriptions made here are taken back in OnDestroyed, so a new one needs its counterpart
    /// there.
    /// </summary>
    public void InitController(IControllerPlayerType playerType)
    {
        facade = (BattingController)playerType;
        Match = facade.mGamePlayUIController!.sceneManager;
        Build();
        Keys.ShowSticks(Sticks.AreInHand);
        Hide();
        Match.AtWork.Changed += BindKeys;
        Game.Service<Canvases>().Pointers.PressedNothing += Readiness.AskForBall;
        InitiateTutorialNHelperCallBacks();
    }

    /// <summary>Whatever is made later lies above the others.</summary>
    private void Build()
    {
        (Pupil, Hand, Mouse, Overlap, Loft, Readiness) = (new(this), new(this), new(this), new(this), new(this), new(this));
        Steering = new Steering(this);
        Swipe = new Swipe(this);
        Scope = new Scope(Object) { Place = Place.BottomLeft().About(0.5f, 0.5f) };
        Scope.UpdateHitPowerPercentageSize(Match.IsTutorial);
        Scope.Add<StaysInPicture>();
        RedBall = new RedBall(this);
        HitMoment = new HitMoment(this);
        Note = new ScopeNote(this);
        AutoAim = new AutoAim(this);
        Keys = new BattingKeys(this);
        AutoAim.Recall();
        Ability = new AbilityOffer(Object, OnClickAbiltiyBtn) { Place = AbilityOffer.UsualPlace };
        // Below the coach's words it leaves the ground's own board free.
        Guide = new TimingGuide(Object, Match, Match.IsTutorial ? Place.Top(250, 520, 30, x: 100) : Place.Top(ShotTimingUI.UnderScore));
        Report = new StrokeReport(this);
        Hints = new BattingHints(this);
    }

    public int GetJoystickRegionId() => 0;
    public float GetFinalDirectionAngel() => Steering.Angle;
    public float GetFinalHorizontalForce() => Overlap.Power;
    /// <summary>
    /// Loft is all or nothing: 1 for a lofted shot, 0 for one along the ground.
    /// </summary>
    public float GetFinalVerticalForce() => Loft.IsOn ? 1 : 0;
    public bool GetJoystickTutorialShowStatus() => Hints.Way.HasTime;
    /// <summary>
    /// The dot lies in a flat picture, so its Y travels in the z of the result.
    /// </summary>
    public CustomVector2 GetRedDotPose() => new() { x = Overlap.DotInScope.X, z = Overlap.DotInScope.Y };

    public void InitiateTutorialNHelperCallBacks() => Pupil.MeetCoach();
    public void AbilityTimerFinish() => Ability.Leave();
    public void AnimateAbilityButton() => Ability.AnimateAbilityButton();
    public void OnFinishStepOutMoveAnimation() => Keys.Feet.Stand(isOut: true);
    public void OnFinishStepInMoveAnimation() => Keys.Feet.Stand(isOut: false);
    public void ShowTimingAssistRelatedEffect(bool on) => HitMoment.Prompt(on);

    /// <summary>
    /// Time slows to a fifth only for someone who can hit at once, with the scope in hand or by a
    /// swipe. Switching off sets normal speed without asking whether it was slowed, so it can be
    /// called at any time.
    /// </summary>
    public void UpdateTimingAssistEffect(bool on)
    {
        if (!on) Match.UpdateGameTime(1);
        else if (Hand.IsHolding || Swipe.IsChosen) Match.UpdateGameTime(0.2f);
    }

    public void UpdateBeforeGameStateChange(GameState left) { }
    public void UpdateBeforeGamePlayStateChange(GamePlayState left) { }

    public void UpdateAfterGameStateChange(GameState entered)
    {
        if (entered == GameState.eGamePlayRunning) Hide();
    }

    public void UpdateAfterGamePlayStateChange(GamePlayState entered)
    {
        const float secondsToReadOn = 0.8f;
        Guide.On(entered);
        switch (entered)
        {
            case GamePlayState.eBallLoopInitiate: BeginBall(); break;
            case GamePlayState.eWaitingForAbility or GamePlayState.eBowlingControlSelection:
                // Two states share this case, and AbilityUse says in which of them the offer
                // belongs. In the other one a leftover offer is taken away.
                if (entered == Match.AbilityUse.OfferedIn) ShowAbilityOption();
                else Ability.Leave();
                // Waiting for the ability ends here; only the control selection goes on to the
                // lesson and the controls.
                if (entered != GamePlayState.eBowlingControlSelection) break;
                Hints.BeginLesson();
                this.After(0.4f, Appear);
                break;
            case GamePlayState.eTriggerBattingAbility or GamePlayState.eTriggerBowlingAbility:
                Ability.Leave();
                Hand.LoseAll();
                Hide();
                break;
            case GamePlayState.eBowlerRunnerUp:
                Ability.Leave();
                Readiness.BowlerComes();
                // A moment more for whoever still reads; then he looks at the bowler.
                if (!Match.IsTutorial && !Help.NeedsWords && !Hints.Way.IsOn) this.After(secondsToReadOn, VanishTextPopUp.Instance.HideAllPopUp);
                break;
            // What is still to be read waits: now the ball comes.
            case GamePlayState.eBowlerThrowBall when !Match.IsTutorial:
                // The guard on this case leaves out the tutorial, so there the throw itself stops
                // neither the hand nor the texts.
                Hints.StopHand();
                if (!Hints.Way.IsOn) VanishTextPopUp.Instance.HideAllPopUp();
                break;
            case GamePlayState.eSpecialShotExecution: HitMoment.Prompt(false); break;
            case GamePlayState.eBallInField:
                // Now the keys for running stand there.
                Keys.Hide();
                Report.FeelStroke();
                Report.LetPowerFly();
                Help.Count(Loft.IsOn, Overlap.Power, Steering.HasTurned);
                Steering.CountUnusedStick();
                Report.LetReadingsFade();
                break;
            case GamePlayState.eDroneUmpireState or GamePlayState.eRelaxState:
                // HideScope has to come before Leave. After a miss Leave keeps a visible scope for
                // a moment; with the scope already hidden it takes the direct way, and nothing
                // lingers into these states.
                HideScope();
                Leave();
                Report.HideReadings();
                break;
            case GamePlayState.eTransiction: Report.HideReadings(); break;
        }
    }

    protected override void OnUpdate()
    {
        // Without a striker there is nobody to steer, and the parts below get no update at all.
        if (Match.mBatsmanManager.mStrikerBatsman == null) return;
        // Keys, sticks, wheel and mouse are read first, then the red ball is moved, and only then
        // do the coach, the hints and the ring get their turn. A step moved up in this list would
        // work with the last frame's state.
        Keys.Listen();
        Steering.TurnByKeys();
        Steering.TurnByWheel();
        Hand.HoldByKey();
        Mouse.Follow();
        Hand.TakeStickThatCame();
        Hints.ShowLesson();
        Readiness.Tell();
        Guide.GiveWayToWide();
        Hand.KeepAtRest();
        if (Keys.Left.IsActive) Keys.Feet.KeepInCrease();
        Report.GiveWayToTaunts();
        // The range relies on the order of the GamePlayState values: it covers everything from the
        // control selection up to and including the throw. A state inserted between them would
        // count as well.
        if (Match.mCurrentGamePlayState is >= GamePlayState.eBowlingControlSelection and <= GamePlayState.eBowlerThrowBall) RedBall.Follow();
        // Arguments are evaluated from left to right, so Overlap.Read has run before Overlap.Power
        // is taken. Swapping them would hand over the power from before this reading.
        if (Hand.IsHolding) Pupil.Course?.OnScopeMoved(Overlap.Read(), Overlap.Power);
        Hints.FollowScope();
        HitMoment.CloseRing();
        HitMoment.NameZone();
        Pupil.NameScope();
        Pupil.NameMoment();
        Steering.WarnOfHardSide();
        Steering.ShowBeam();
        GoWithPicture();
    }

    /// <summary>Scope and ring fade when the ball is played; but they lie on what one saw, and another picture is another camera's.</summary>
    private void GoWithPicture()
    {
        // HasCut is asked before the play state is looked at, so the watch sees every updated
        // frame that has a main camera, also those in which a cut changes nothing.
        if (Camera.Main is not { } camera || !cut.HasCut(camera)) return;
        // Up to the throw a cut leaves the scope alone, since it is still needed. A bowled batter
        // is the exception: for him the cut clears the picture in any state.
        if (Match.mCurrentGamePlayState <= GamePlayState.eBowlerThrowBall && !Match.Ball.mIsBolded) return;
        HideScope();
        HitMoment.Hide();
    }

    /// <summary>
    /// The match and the pointers call into these parts by event, so both handlers are taken off
    /// here; otherwise they would go on calling a destroyed controller.
    /// </summary>
    protected override void OnDestroyed()
    {
        Match.AtWork.Changed -= BindKeys;
        Game.Service<Canvases>().Pointers.PressedNothing -= Readiness.AskForBall;
        Pupil.LeaveCoach();
        Steering.Remove();
        HitMoment.Remove();
    }

    /// <summary>
    /// Everything the last ball left is reset here, while the controls stay out of sight: Hide
    /// comes last, and Appear brings them back after the control selection.
    /// </summary>
    private void BeginBall()
    {
        Hand.BeginBall();
        Readiness.BeginBall();
        RedBall.BeginBall();
        HasMissed = false;
        // One assignment feeds two readers: the scope takes the class of the new striker, and the
        // facade keeps it for Striking, by which Appear chooses what to show.
        Scope.Kind = facade.mCurrentSelectedClassType = Match.Striker.GetCharacterData.mBattingClass;
        Overlap.BeginBall();
        Scope.UpdateCrosshairColorBasedOnRedDotDistance(15, 5, 10);
        Loft.BeginBall();
        Steering.BeginBall();
        BindKeys();
        Keys.Feet.BeginBall();
        Report.HideReadings();
        Hide();
    }

    /// <summary>The bowler can keep the batter's feet where they are, or his ball on the ground.</summary>
    private void BindKeys()
    {
        // AtWork can change while no striker stands there; BeginBall binds the keys again for each
        // ball.
        if (Match.mBatsmanManager.mStrikerBatsman == null) return;
        Loft.Bind();
        Keys.Feet.Bind();
    }

    private void ShowAbilityOption()
    {
        if (!Match.AbilityUse.CheckForBattingAbilityShow()) return;
        Ability.Show(Match.Striker.GetCharacterData, Match.Striker.GetMyAbilityType);
        // Above it may stand a table.
        if (Help.IsTimeForAbility)
            VanishTextPopUp.Instance.ShowVanishTextPopUp(VanishingPopupItemTypes.ArrowLeft, "ACTIVATE ABILITY", Ability.Middle + new Vector2(Ability.Width / 2 + 6, 0),
                about: Ability);
    }

    private void OnClickAbiltiyBtn()
    {
        Ability.Fire();
        HapticsController.CallOneShotHaptics(HapticsEvent.BattingAbilityActivation);
        Match.AbilityUse.OnClickBattingAbilityBtn();
    }

    /// <summary>The batter stands ready, and the controls come.</summary>
    private void Appear()
    {
        // This runs 0.4 seconds after it was ordered, and play may have moved on by then. Outside
        // the span from control selection to throw the controls would come up for no ball, so
        // nothing is shown.
        if (Match.mCurrentGamePlayState is < GamePlayState.eBowlingControlSelection or > GamePlayState.eBowlerThrowBall) return;
        if (Match.IsTutorial)
        {
            // In the tutorial the course decides what appears, so the usual greeting, keys, guide
            // and hints are passed over.
            Match.uniCamGroundEvents.OnBowlingControlSelection();
            Pupil.Course?.DoAfterBowlingControlSelection();
            return;
        }
        Hints.Greet();
        Keys.Appear();
        Swipe.Field.SetActive(Swipe.IsChosen);
        Match.uniCamGroundEvents.OnBowlingControlSelection();
        Hand.AwaitTouch();
        if (Striking == BattingClass.ePowerHitter) Report.ShowStrength();
        if (Striking == BattingClass.ePlacementMaster) Steering.ShowTechnique();
        Guide.Show();
        this.After(0.35f, Hints.Show);
    }

    /// <summary>He has let go, or swiped.</summary>
    public void Hit()
    {
        // A release passes three gates before it counts as a stroke. The course may claim it for
        // its lesson, a held match only puts the scope back to rest, and after that the play state
        // decides: before the throw it is too soon, during the throw it is a hit, and in any other
        // state it only lets go of the auto aim.
        if (Pupil.Course?.TakesRelease() == true)
        {
            Scope.IsReading = false;
            return;
        }
        if (Match.IsHeld)
        {
            Hand.RestScope();
            return;
        }
        AutoAim.LetGo();
        switch (Match.mCurrentGamePlayState)
        {
            case GamePlayState.eBowlingControlSelection or GamePlayState.eBowlerRunnerUp or GamePlayState.eBowlerAboutToThrowBall: HitTooSoon(); break;
            case GamePlayState.eBowlerThrowBall:
                var isInside = Overlap.Read();
                // HasMissed keeps what the overlap really was, so it must be set before the next
                // line can change isInside. With the preference at 0 and the scope beside the
                // ball, HasMissed is true, yet isInside becomes true too: the stroke is played as
                // a hit, and the scope still lingers as after a miss. A preference that was never
                // stored counts as 1, which lets the miss stand.
                HasMissed = !isInside;
                isInside |= Preferences.GetInt(Constants.PlayerPrefNames.OutOfScopeFeatureStatus, 1) == 0;
                if (isInside)
                {
                    // Both steps belong before OnBattingControllerUp, which sends the stroke off,
                    // and neither is taken for a miss.
                    Overlap.Keep();
                    Steering.Scatter();
                }
                Hints.Way.Learn();
                if (isInside) Match.mGamePlayUIController.NewKeys.Use("hit");
                // The first argument says that the stroke missed, hence the negation; HitTooSoon
                // passes a plain true.
                Match.Shot.OnBattingControllerUp(!isInside, Overlap.EdgeZone);
                Leave();
                break;
        }
    }

    private void HitTooSoon()
    {
        const int newcomersMatches = 3;
        // Whoever only touched his stick has not tried to hit.
        var hasTried = Swipe.IsChosen || Hand.HasMoved;
        // An early try still reaches Match.Shot, as a miss. A stick that was touched but not moved
        // sends nothing and gets no words of blame; the scope only goes back to rest.
        if (hasTried) Match.Shot.OnBattingControllerUp(true, Overlap.EdgeZone);
        if (!Swipe.IsChosen)
        {
            Hand.RestScope();
            // The ball is still to come: he can take the stick again.
            if (Match.Fixture.GetCurrentMatchCount <= newcomersMatches && !Match.IsTutorial) Hints.ShowHold();
        }
        if (!hasTried) return;
        Guide.Bar.Stop("TOO EARLY");
        Report.Words.ShowFeedbackOnTryToHitBeforeBallThrow();
    }

    /// <summary>
    /// Comes with the verdict on the ball. During a course the course judges the stroke, otherwise
    /// the report does; Help and Guide hear of it either way.
    /// </summary>
    public void UpdateShotTimingUI(BatsmanHitTiming time, BatsmanOutput output, float ballZPos, bool batsmanInLine)
    {
        var word = time.Word();
        HitMoment.Prompt(false);
        AutoAim.HelpUnasked();
        Help.Learn(output, Hand.HasTaken, HasMissed);
        Guide.Judge(output, word, ballZPos);
        if (Pupil.Course is { } course)
        {
            // In the edge zone, with a power bar to read, the course is given the scope's least
            // power instead of the measured one.
            course.mCrosshairAccuracyPercentage = Overlap.EdgeZone > 0 && PowerReading.HasBar ? Scope.LeastPower : Overlap.Power;
            course.OnShot(output, HasMissed, Hand.HasTaken);
        }
        else Report.Judge(output, word, ballZPos);
        // When no stroke was played, Hit has not cleared the controls for this ball, so it is done
        // here.
        if (output == BatsmanOutput.eNoShotPlayed) Leave();
    }

    /// <summary>The controls go when the shot is played.</summary>
    public void Leave()
    {
        const float secondsToSeeMiss = 0.8f;
        Hand.Lose();
        // Scope and ball that have missed each other stay for a moment: one sees why.
        if (HasMissed && Scope.IsActive) this.After(secondsToSeeMiss, HideScope).InRealTime();
        else HideScope();
        RedBall.HideDecoys();
        Hints.Hide();
        Swipe.LetGo();
        Hints.Way.End();
        Keys.Leave();
        Swipe.Field.SetActive(false);
    }

    /// <summary>
    /// Takes away only what lies around the scope. Keys, guide and report stay, which is why Leave
    /// and a camera cut can use it where Hide would clear too much.
    /// </summary>
    private void HideScope()
    {
        RedBall.Hide();
        Scope.SetActive(false);
        AutoAim.Hide();
        Note.Hide();
    }

    /// <summary>
    /// Clears the whole set, whatever is showing, so it can be called in any state. Of the report
    /// only the words go; whoever wants the readings gone too calls HideReadings, as BeginBall
    /// does.
    /// </summary>
    private void Hide()
    {
        Keys.Hide();
        foreach (var part in new Widget[] { Swipe.Field, Scope, Scope.Dot, Ability, Guide.Bar }) part.SetActive(false);
        AutoAim.Hide();
        Note.Hide();
        HitMoment.Hide();
        Report.HideWords();
        RedBall.HideDecoys();
        Hints.Hide();
        Steering.HideBeam();
    }
}
