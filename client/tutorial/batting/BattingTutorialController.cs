using Quorvale.Engine;
using static Quorvale.BattingTutorialController.BattingTutorialStep;

namespace Quorvale;

/// <summary>
/// Teaches the bat in a running match, step by step. The batting controls tell it what the player does; the table of the course says what
/// he sees and hears in each step, which controls he has, and what leads on.
/// </summary>
public sealed partial class BattingTutorialController : Component
{
    /// <summary>Which lesson a pupil has reached, kept until he has finished.</summary>
    private const string Reached = "BattingCourseStep";

    private PhysicsSceneManager mSceneManager = null!;
    private BattingControllerOptionC mBattingControllerOptionC = null!;
    private TutorialV2 coach = null!;
    private BattingTutorialStep mPrevBattingTutorialStep;
    private readonly HashSet<BattingTutorialStep> known = [];
    private readonly TutorialAnalytics_V2 records = new();
    private bool mBowlerRunnerUpAllow, hasHit, isBallThere, isCalled, isAgain, wasBowled;

    public BattingTutorialStep mCurrentBattingTutorialStep { get; private set; }

    /// <summary>All steps that this pupil has been through.</summary>
    public IReadOnlySet<BattingTutorialStep> Known => known;

    /// <summary>The row of the table that holds now.</summary>
    public CourseStep Now { get; private set; } = new(eNone);

    /// <summary>So many seconds a bowler waits for a pupil who does not take his stick.</summary>
    private const float MostPatience = 10;

    private TutorialType mCurrentTutorialType = TutorialType.eNewTutorial;
    private bool IsSwipe => mSceneManager.Fixture.mCurrentBattingControlType == BattingControlType.SwipeToHit;

    public CourseOutline Outline => IsSwipe ? BattingCourse.Instance.Swipe : BattingCourse.Instance.Release[(int)mCurrentTutorialType];

    public void InitBattingTutorial(PhysicsSceneManager match, BattingControllerOptionC control, TutorialV2 panel) =>
        (mSceneManager, mBattingControllerOptionC, coach) = (match, control, panel);

    /// <summary>Whoever was interrupted another day goes on with the lesson that he had reached.</summary>
    public void StartBattingTutorial()
    {
        var told = (TutorialType)RemoteConfigService.Instance.RemoteConfigData.TutorialType;
        if (!IsSwipe && Enum.IsDefined(told)) mCurrentTutorialType = told;
        var isKnown = Enum.TryParse<BattingTutorialStep>(Preferences.GetText(Reached), out var reached) && StepsOfCourse().Contains(reached);
        // Nobody has to fail again for the help that he had already.
        if (isKnown && AutoAim.HasBeenChosen) mBattingControllerOptionC.AutoAim.Teach();
        SetBattingTutorialStep(isKnown ? reached : Outline.Begins);
    }

    /// <summary>Whether there is a lesson to go on with.</summary>
    public static bool HasBegun => Preferences.GetText(Reached).Length > 0;

    public static void ForgetLesson() => Preferences.Set(Reached, "");

    /// <summary>All steps to which this course can lead.</summary>
    public HashSet<BattingTutorialStep> StepsOfCourse()
    {
        var (found, open) = (new HashSet<BattingTutorialStep> { Outline.Begins }, new Queue<BattingTutorialStep>([Outline.Begins]));
        while (open.TryDequeue(out var from))
            foreach (var (moment, next) in BattingCourse.Instance[from].Next)
                if (found.Add(Route(from, next))) open.Enqueue(Route(from, next));
        return found;
    }

    /// <param name="isRepeating">The pupil has failed, and does it again.</param>
    /// <param name="aIsForceFully">Also when it is the step that holds already.</param>
    public void SetBattingTutorialStep(BattingTutorialStep step, bool isRepeating = false, bool aIsForceFully = false)
    {
        if (step == mCurrentBattingTutorialStep && !aIsForceFully) return;
        (mPrevBattingTutorialStep, mCurrentBattingTutorialStep, Now) = (mCurrentBattingTutorialStep, step, BattingCourse.Instance[step]);
        isAgain = !known.Add(step);
        // The swipe's course has one lesson less; its last one counts as the fifth all the same.
        if (Now.Lesson > 0) records.Lesson = IsSwipe && Now.Lesson == 4 ? 5 : Now.Lesson;
        (coach.Controller.StepNo, records.IsAided) = (records.Lesson, IsAutoLockOn);
        records.Enter(Now);
        // Help that came late is no reason for more of it.
        if (Now is { Ticks: true, After: 0 }) mCounterToCheckEnableAutoLock = 0;
        if (Now.Lesson > 0)
        {
            Preferences.Set(Reached, step.ToString());
            coach.ShowTopHud(Now.Lesson, Outline.Lessons);
        }
        if (step is eBattingTutorialOver or eBattingTutorialOverSwipeControl)
        {
            OnFinishBattingTutorial();
            return;
        }
        if (step == eShowAutoAimLockFeaturePopup) ShowAutoAimLockFeaturePopup();
        else if (step == eShowCrosshairPowerAssist) ShowCrosshairPowerAssist();
        else Enter();
        CheckForVideoAssistRequieredForOverlapStep(isRepeating);
    }

    private void Enter()
    {
        // A help that has just come on is explained before anything else. In the long course a film helps instead.
        if (Now.Tries > 0 && mCurrentTutorialType != TutorialType.eOldReleaseTutorial && InCreaseStepCounterToEnableAutolock(Now.Tries))
        {
            SetBattingTutorialStep(eShowAutoAimLockFeaturePopup);
            return;
        }
        // Whoever has failed sees the next ball slower.
        var slows = Now.Slows || mFailCounter > 0 && Now.Bowls != null;
        mSceneManager.Lesson.mIsTimingAssistOn = slows;
        // What stood still while he read goes on; only a ball that is slowed down now stays slow.
        if (!slows || !mSceneManager.Lesson.isTimeHeld) mSceneManager.UpdateGameTime(Now.Stands ? 0 : 1);
        mBattingControllerOptionC.Pupil.LayOut(Now);
        Speak();
        if (Now.TakesBallBack)
        {
            mBowlerRunnerUpAllow = false;
            mSceneManager.EndOfBall.SetConsiderAsDeadBallStatus();
        }
        if (Now.Swings) mSceneManager.Shot.OnBattingControllerUp(true, 0);
        if (Now.Bowls is { } wait) WaitAndChangeGamePlayStateToRunnerUP(wait + coach.SecondsToRead);
        if (Now.Next.TryGetValue(CourseMoment.Time, out var next)) SetBattingTutorialStepAfterSomeTime(next, mCurrentBattingTutorialStep, Now.After);
    }

    /// <summary>Something has happened. Where the table knows of it, the next step follows.</summary>
    public bool Tell(CourseMoment moment)
    {
        if (!Now.Next.TryGetValue(moment, out var next)) return false;
        var to = Route(mCurrentBattingTutorialStep, next);
        SetBattingTutorialStep(to, isRepeating: moment is CourseMoment.LetGo or CourseMoment.Early && !Now.Plays);
        return true;
    }

    /// <summary>The courses share their steps, and part where one ends earlier.</summary>
    private BattingTutorialStep Route(BattingTutorialStep from, BattingTutorialStep to) => (from, to) switch
    {
        (ePracticPlaySusscessWithLoftShotNew, _) when mCurrentTutorialType == TutorialType.eNewTutorial => eBattingTutorialOver,
        (ePracticPlaySusscessWithNewDirection, _) when mCurrentTutorialType == TutorialType.eNewTutorialWithDirection => eBattingTutorialOver,
        (eShowCrosshairPowerAssist, _) or (_, eShowCrosshairPowerAssist) when from == eShowCrosshairPowerAssist || mCrosshairPowerAssistPopupShown =>
            mCurrentTutorialType == TutorialType.eOldReleaseTutorial ? ePracticPlayStartWithLoftShot : ePracticPlayStartWithLoftShot_Part_2,
        _ => to,
    };

    /// <summary>Unless the pupil has gone on by himself meanwhile.</summary>
    public void SetBattingTutorialStepAfterSomeTime(BattingTutorialStep next, BattingTutorialStep previous, float seconds) =>
        Run(Later(seconds, () => { if (mCurrentBattingTutorialStep == previous) SetBattingTutorialStep(next, aIsForceFully: true); }));

    /// <summary>In real time, for a lesson goes on while the ball stands still; but not behind a question or a film.</summary>
    private IEnumerable<Wait> Later(float seconds, Action then)
    {
        do
        {
            yield return Wait.NextFrame;
            if (!mSceneManager.IsAsked) seconds -= Time.RealDelta;
        }
        while (seconds > 0);
        then();
    }

    private void WaitAndChangeGamePlayStateToRunnerUP(float seconds)
    {
        mBowlerRunnerUpAllow = true;
        var step = Now;
        Run(Later(seconds, () => Run(Bowl())));

        // Whoever still reads has no hand on his stick yet. The bowler waits for him, but not for ever.
        IEnumerable<Wait> Bowl()
        {
            var (left, isForStick) = (MostPatience, step.Shows is { } shown && shown.HasFlag(CourseControls.Stick));
            while (mSceneManager.IsAsked || isForStick && Now == step && !mBattingControllerOptionC.Hand.IsHolding && left > 0)
            {
                yield return Wait.NextFrame;
                if (!mSceneManager.IsAsked) left -= Time.RealDelta;
            }
            // A later step may have a time of its own.
            if (mBowlerRunnerUpAllow && (Now == step || Now.Bowls == null)) mSceneManager.RunUp.OnBowlerControllerTimerFinish();
        }
    }

    /// <summary>The bowler has the ball, and the coach says what to do with the next one.</summary>
    public void DoAfterBowlingControlSelection()
    {
        if (mCurrentTutorialType == TutorialType.eOldReleaseTutorial && mFailCounter >= FailsBeforeFilm && !IsAutoLockOn && !mVideoAssistIsInPreview)
        {
            ShowAutoVideoAssist();
            return;
        }
        if (!mVideoAssistIsInPreview) ExecuteBowlingControlSelection();
    }

    private void ExecuteBowlingControlSelection()
    {
        var wasHit = hasHit;
        hasHit = isBallThere = isCalled = false;
        if (!wasHit && Tell(CourseMoment.NextBallAfterMiss) || Tell(CourseMoment.NextBall)) return;
        // A ball has passed that taught nothing: once more.
        SetBattingTutorialStep(mCurrentBattingTutorialStep, isRepeating: true, aIsForceFully: true);
    }

    /// <summary>What happens to the ball without the player's doing.</summary>
    protected override void OnUpdate()
    {
        var isBowled = mSceneManager.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall;
        if (isBowled && !wasBowled)
        {
            records.Note("bowler_release_time");
            records.Note("red_dot_appreance_time");
        }
        wasBowled = isBowled;
        if (!isBowled) return;
        var perfect = mSceneManager.StrokeTiming.GetTimingRange(BatsmanHitTiming.ePerfectTiming);
        // A ball that will stand still is seen over the middle of the green zone.
        var halts = Now.Next.TryGetValue(CourseMoment.BallIsThere, out var next) && BattingCourse.Instance[next].Stands;
        var isNow = mSceneManager.BallPosition.Z is var z && z <= (halts ? (perfect.X + perfect.Y) / 2 : perfect.X) && z >= perfect.Y;
        if (isNow && !isBallThere) OnBallReachedInPerfectTimeZone();
        isBallThere = isNow;
        if (mSceneManager.StrokeTiming.IsTimeToCall is var isTime && isTime == isCalled) return;
        isCalled = isTime;
        if (isTime) CallForStroke();
        else OnBallLeftFromPerfectTimeZone();
    }

    private void OnFinishBattingTutorial()
    {
        ForgetLesson();
        mSceneManager.UpdateGameTime(1);
        mSceneManager.Lesson.mIsTimingAssistOn = false;
        mBattingControllerOptionC.Pupil.LayOut(Now);
        coach.mDialougHolderV2.HideDialougeBoxNew();
        coach.HideHandAnim();
        mSceneManager.SetCurrentGamePlayState(GamePlayState.eNone, true);
        coach.Controller.tutorialV2_PhyscenemanegerEvents.TriggerBattingTutorialEnd();
        film.OrNull()?.Destroy();
        Object.Destroy();
    }
}
