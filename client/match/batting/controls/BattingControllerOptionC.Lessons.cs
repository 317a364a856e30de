using System.Numerics;
using Quorvale.Engine;
using static Quorvale.BattingTutotialV2Steps;

namespace Quorvale;

// What the coach hears of the batting controls, and what he has them do.
public sealed partial class BattingControllerOptionC
{
    private BattingTutorialController? mBattingTutorialController;
    private bool hasUsedStick, isAutoAimTaught;
    private Veil? mDarkBg;
    private DummyCrossHairAnim? crossHairAnim;
    private Label? scopeName;

    private Tutorial_BattingControllerEvents Coach => match.Lesson.TutorialController.tutorial_BattingControllerEvents;

    /// <summary>The lessons with the bat, while they run.</summary>
    private BattingTutorialController? Course => match.IsTutorial ? mBattingTutorialController.OrNull() : null;

    public bool IsScopeActivated => mIsScopeActivated;
    public bool GetAutoFeatueOnStatus => IsSwitchedToAuto;

    public void InitiateTutorialNHelperCallBacks()
    {
        if (!match.IsTutorial) return;
        Coach.TriggerInitiateBattingTutorialCallBack();
        Coach.TriggerUpdateBattingTutorialStepsCallBack(TutorialEnd, mBattingController.mGamePlayUIController!.OnClickSingleBowlingBtn);
        Signals.Get<BattingTutorialRelatedSignals>().AddListener(OnReceiveBattingTutorialSignal);
    }

    private void OnReceiveBattingTutorialSignal(int aSignalId)
    {
        if (aSignalId != BattingTutorialRelatedSignals.StartCourse || mBattingTutorialController.OrNull() != null
            || match.Lesson.TutorialController.TutorialV2Panel is not { } panel)
            return;
        mBattingTutorialController = new SceneObject("Batting course", Object)
            .Add<BattingTutorialController>(course => course.InitBattingTutorial(match, this, panel));
        mBattingTutorialController.StartBattingTutorial();
        crossHairAnim = new DummyCrossHairAnim(Object, WayOfScope);
        scopeName = new Label(Object, "SCOPE", Style.Tag, Colour.White) { Place = Place.BottomLeft().About(0.5f, 0.5f), Outline = 5, Drop = 3 };
    }

    /// <summary>From the scope to the ball that it shall cover, while nobody moves it.</summary>
    private (Vector2 From, Vector2 To, float Radius)? WayOfScope() => Course?.Now.Hand == CoachHand.Drag && scope.IsActive
        && ballPointer.IsActive && !isScopeHeld && !IsSwitchedToAuto
        ? (scope.At, ballPointer.At, scope.Width / 2 * scope.Scale) : null;

    /// <summary>Whoever is to move his scope is told which thing that is, until it lies on the ball.</summary>
    private void ShowTargetAndScopeTextHelper()
    {
        if (scopeName.OrNull() is not { } name) return;
        name.SetActive(Course != null && scope.IsActive && ballPointer.IsActive && !CheckForPointerInPlace());
        name.At = scope.At - new Vector2(0, scope.Width / 2 * scope.Scale + 26);
    }

    /// <summary>Where the hand shows that one holds: the stick, or with a mouse the scope.</summary>
    public Widget HeldToAim => Sticks.AreInHand ? scopeStick.Knob : grip;

    /// <summary>From the scope towards the red ball; to the left where there is none to be seen.</summary>
    public Vector2 WayToTarget()
    {
        const float onStick = 190;
        var way = ballPointer.IsActive && scope.IsActive ? ballPointer.At - scope.At : new Vector2(-1, 0.4f);
        return way.Length() < 1 ? new Vector2(-onStick, 0) : Sticks.AreInHand || !ballPointer.IsActive ? Vector2.Normalize(way) * onStick : way;
    }

    /// <summary>From now on the scope finds the ball by itself; in his matches there is a key that ends it.</summary>
    public void ActivateAutoAimFeatureFromTutorial()
    {
        isAutoAimTaught = true;
        Preferences.Set(Chosen, 1);
    }

    /// <summary>Who has come so near has found it: the last bit the scope goes by itself, and what the coach says of it is true.</summary>
    private void LayOnBall()
    {
        var from = scope.At;
        this.Tween(0, 1, 0.2f, share => UpdateControlPointerPos(Vector2.Lerp(from, ballPointer.At, share))).InRealTime();
    }

    /// <summary>Shows only what the step needs.</summary>
    public void DoAfterTutorialStepChange(CourseStep step)
    {
        // Behind the controls and the red ball, which stand out by it.
        mDarkBg ??= new Veil(Object) { SiblingIndex = 0, CatchesPointer = false, Strength = 0.35f };
        mDarkBg.SetActive(step.Dims);
        if (!isScopeHeld) autoWord.SetActive(false);
        if (step is { IsFixed: true, Ticks: true } && ballPointer.IsActive && !isGliding) LayOnBall();
        if (step.Shows is not { } shown) return;
        bool Has(CourseControls control) => (shown & control) != 0;
        foreach (var side in new[] { left, right })
        {
            side.CancelTweens();
            side.SetActive(true);
            side.At = Vector2.Zero;
        }
        stick.SetActive(Has(CourseControls.Aim) && !IsSwipe);
        aim.Goal = step.Next.ContainsKey(CourseMoment.Aimed) ? (LegSide, NearLegSide) : null;
        scopeStick.SetActive(Has(CourseControls.Stick));
        // A stick that goes while it is held is never let go.
        isScopeHeld &= scopeStick.IsActive;
        hasStickCome = scopeStick.IsActive;
        swipe.SetActive(IsSwipe && Has(CourseControls.Scope));
        turnHint.SetActive(stick.IsActive && !Sticks.AreInHand);
        // As long as the ball stands still, the coach's hand shows it.
        hitHint.SetActive(scopeStick.IsActive && !Sticks.AreInHand && !step.Stands);
        loft.SetActive(Has(CourseControls.Loft | CourseControls.AlwaysLofted));
        loft.TakesInput = Has(CourseControls.Loft);
        if (Has(CourseControls.AlwaysLofted) && !loft.IsLit)
        {
            loft.IsLit = true;
            ShowLoft(true);
        }
        guide.Bar.SetActive(Has(CourseControls.Timing));
        if (guide.Bar.IsActive && match.mCurrentGamePlayState < GamePlayState.eBowlerThrowBall)
        {
            guide.LayWindows();
            // The ring is where he looks: nobody watches two signals for one moment.
            guide.Bar.Note = "LET GO WHEN THE RING CLOSES";
        }
        feet.Hide();
        autoAim.SetActive(false);
        if (!Has(CourseControls.Dot)) ballPointer.SetActive(false);
        else if (match.mCurrentGamePlayState < GamePlayState.eBowlerRunnerUp && Has(CourseControls.Scope | CourseControls.Stick)) PlaceTarget(step);
        CrossHairActivate(Has(CourseControls.Scope), step);
    }

    /// <summary>Where the next ball will be; in the first lessons also beside it, so that the scope has somewhere to go.</summary>
    private void PlaceTarget(CourseStep step)
    {
        ballPointer.SetActive(true);
        ballPointer.Scale = 1;
        besideBall = step.DotAt > 0 ? BattingCourse.Instance.RedDotInitialPos[step.DotAt - 1] : Vector2.Zero;
        KeepTarget();
    }

    private Vector2 besideBall;

    /// <summary>The camera still comes closer: the ball stays where it will be.</summary>
    private void KeepTarget() => ballPointer.At = TargetFor(match.Trajectory.GetPredictedBallHitPos()) + besideBall;

    private void CrossHairActivate(bool on, CourseStep step)
    {
        if (!on)
        {
            scope.SetActive(false);
            if (step.ScopeAt == 0) return;
        }
        else if (!scope.IsActive)
        {
            RestScope();
            scope.Opacity = 1;
            var whole = scope.Scale;
            scope.Scale = 0.01f;
            scope.ScaleTo(whole, 0.4f).With(Eases.BackOut).InRealTime();
        }
        if (step.ScopeAt == 0 || isScopeHeld && step.ScopeAt != 1) return;
        var from = ballPointer.IsActive ? ballPointer.At : OnCanvas(match.Trajectory.GetPredictedBallHitPos());
        var place = from + BattingCourse.Instance.CrosshairInitialPos[step.ScopeAt - 1];
        scope.At = place;
        // It flies in while nobody holds it, and has arrived before somebody can.
        if (step.ScopeAt == 1) scope.SlideTo(from + BattingCourse.Instance.CrosshairInitialPos[1], 0.4f).With(Eases.SineOut).InRealTime();
    }

    /// <summary>What has not been taught yet is not there to confuse.</summary>
    private void ShowWhatWasTaught()
    {
        var keys = match.mGamePlayUIController.NewKeys;
        if (!IsSwipe && keys.Offer("aim", Sticks.AreInHand ? stick : turnHint)) this.After(0.5f, () => Run(JoyStickAutomate()));
        match.mGamePlayUIController.mMinimapController.Introduce();
        keys.Offer("loft", loft);
        // After a film he may still stand down the pitch: from there he only goes back.
        keys.Offer("down the pitch", match.Footwork.mIsStrikerOutOfCrease ? feet.Back : feet.Forward);
        keys.Offer("step", feet.Right, feet.Left);
        keys.Offer("auto aim", autoAim);
        if (Help.NeedsStep && feet.Right.ActiveSelf && !keys.HasSpoken)
            keys.Remind("The last ball was out of your reach: step towards it", VanishingPopupItemTypes.ArrowDown, feet.Right,
                HandAnimTutorial.HandAnimType.Hand_Hold);
        // Help that has come unasked can be sent away.
        if (autoAim.IsLit) autoAim.SetActive(true);
        // What is said of the stick stands where this key is.
        if (lesson.IsOn || Help.NeedsWords) autoAim.SetActive(false);
    }

    /// <summary>The way to the leg side that the coach asks for, and how far beside it is still right, in degrees.</summary>
    private const float LegSide = 310, NearLegSide = 5;

    private void TellCoachOfDirection()
    {
        if (MathF.Abs(Angles.Between(shotAngle, LegSide)) < NearLegSide) Course?.Tell(CourseMoment.Aimed);
    }

    /// <summary>Balls without a look at the direction: later on the player is reminded of it.</summary>
    private void CountUnusedStick()
    {
        if (!hasUsedStick) match.Lesson.TutorialController.IncreaseJoyStickNotInUseBallCounter(1);
        hasUsedStick = false;
    }
}
