using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The controls in the hands of a pupil: his coach hears what he does with them, and lays them out for each step of the lessons.</summary>
public sealed class PupilsBat(BattingControllerOptionC controls) : BattingPart(controls)
{
    private BattingTutorialController? course;
    private Veil? veil;
    private Label? scopeName;

    public new BattingTutorialController? Course => IsTutorial ? course.OrNull() : null;

    /// <summary>From the scope to the ball that it shall cover, while nobody moves it.</summary>
    private (Vector2 From, Vector2 To, float Radius)? WayOfScope => Course?.Now.Hand == CoachHand.Drag && Scope.IsActive
        && Dot.IsActive && !Hand.IsHolding && !AutoAim.IsOn ? (Scope.At, Dot.At, Scope.Width / 2 * Scope.Scale) : null;

    public void MeetCoach()
    {
        if (!IsTutorial) return;
        var coach = Lesson.TutorialController.tutorial_BattingControllerEvents;
        coach.TriggerInitiateBattingTutorialCallBack();
        coach.TriggerUpdateBattingTutorialStepsCallBack(BattingTutotialV2Steps.TutorialEnd, Hud.OnClickSingleBowlingBtn);
        Signals.Get<BattingTutorialRelatedSignals>().AddListener(OnReceiveBattingTutorialSignal);
    }

    public void LeaveCoach() => Signals.Get<BattingTutorialRelatedSignals>().RemoveListener(OnReceiveBattingTutorialSignal);

    private void OnReceiveBattingTutorialSignal(int aSignalId)
    {
        if (aSignalId != BattingTutorialRelatedSignals.StartCourse || course.OrNull() != null || Lesson.TutorialController.TutorialV2Panel is not { } panel)
            return;
        var stage = Controls.Object;
        course = new SceneObject("Batting course", stage).Add<BattingTutorialController>(made => made.InitBattingTutorial(Match, Controls, panel));
        course.StartBattingTutorial();
        _ = new DummyCrossHairAnim(stage, () => WayOfScope);
        scopeName = new Label(stage, "SCOPE", Style.Tag, Colour.White) { Place = Place.BottomLeft().About(0.5f, 0.5f), Outline = 5, Drop = 3 };
    }

    /// <summary>Whoever is to move his scope is told which thing that is, until it lies on the ball.</summary>
    public void NameScope()
    {
        if (scopeName.OrNull() is not { } name) return;
        name.SetActive(Course != null && Scope.IsActive && Dot.IsActive && !Overlap.Read());
        name.At = Scope.At - new Vector2(0, Scope.Width / 2 * Scope.Scale + 26);
    }

    /// <summary>Bar, pitch and scope are green in the same moment. While somebody else tells him when to let go, he reads it once.</summary>
    public void NameMoment()
    {
        if (Course == null) return;
        var words = Guide.Bar.IsActive && mCurrentGamePlayState < GamePlayState.eBowlerThrowBall && !AutoAim.IsOn && !Hud.IsSomethingSaid
            ? "LET GO ON GREEN" : "";
        if (words != Guide.Bar.Note) Guide.Bar.Note = words;
    }

    /// <summary>Shows only what the step needs.</summary>
    public void LayOut(CourseStep step)
    {
        // Behind the controls and the red ball, which stand out by it.
        veil ??= new Veil(Controls.Object) { SiblingIndex = 0, CatchesPointer = false, Strength = 0.35f };
        veil.SetActive(step.Dims);
        if (!Hand.IsHolding) AutoAim.Hide();
        if (step is { IsFixed: true, Ticks: true } && Dot.IsActive && !AutoAim.IsGliding) LayOnBall();
        if (step.Shows is not { } shown) return;
        bool Has(CourseControls control) => (shown & control) != 0;
        Keys.ShowFor(step, shown);
        Steering.AskForLegSide(step.Next.ContainsKey(CourseMoment.Aimed));
        Hand.MeetStick(Keys.ScopeStick.IsActive);
        Swipe.Field.SetActive(IsSwipe && Has(CourseControls.Scope));
        if (Has(CourseControls.AlwaysLofted)) Loft.Light();
        Guide.Bar.SetActive(Has(CourseControls.Timing));
        if (Guide.Bar.IsActive && mCurrentGamePlayState < GamePlayState.eBowlerThrowBall) Guide.LayWindows();
        if (!Has(CourseControls.Dot)) Dot.SetActive(false);
        else if (mCurrentGamePlayState < GamePlayState.eBowlerRunnerUp && Has(CourseControls.Scope | CourseControls.Stick)) RedBall.PlaceTarget(step);
        PlaceScope(Has(CourseControls.Scope), step);
    }

    /// <summary>Who has come so near has found it: the last bit the scope goes by itself, and what the coach says of it is true.</summary>
    private void LayOnBall()
    {
        var from = Scope.At;
        Controls.Tween(0, 1, 0.2f, share => Hand.MoveScope(Vector2.Lerp(from, Dot.At, share))).InRealTime();
    }

    private void PlaceScope(bool on, CourseStep step)
    {
        if (!on)
        {
            Scope.SetActive(false);
            if (step.ScopeAt == 0) return;
        }
        else if (!Scope.IsActive)
        {
            Hand.RestScope();
            Scope.Opacity = 1;
            var whole = Scope.Scale;
            Scope.Scale = 0.01f;
            Scope.ScaleTo(whole, 0.4f).With(Eases.BackOut).InRealTime();
        }
        if (step.ScopeAt == 0 || Hand.IsHolding && step.ScopeAt != 1) return;
        var from = Dot.IsActive ? Dot.At : OnCanvas(Trajectory.GetPredictedBallHitPos());
        Scope.At = from + BattingCourse.Instance.CrosshairInitialPos[step.ScopeAt - 1];
        // It flies in while nobody holds it, and has arrived before somebody can.
        if (step.ScopeAt == 1) Scope.SlideTo(from + BattingCourse.Instance.CrosshairInitialPos[1], 0.4f).With(Eases.SineOut).InRealTime();
    }
}
