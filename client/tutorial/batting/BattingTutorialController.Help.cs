using Quorvale.Engine;
using static Quorvale.BattingTutorialController.BattingTutorialStep;

namespace Quorvale;

// What the coach says and shows, and how he helps whoever fails.
public sealed partial class BattingTutorialController
{
    private const string OffTarget = "<color=#40D5F5>OVERLAP</color> THE <color=#FF6B6B>RED TARGET</color> TO HIT WITH POWER",
        OffTargetAgain = "YOU DID NOT OVERLAP THE <color=red>RED TARGET</color>",
        Edge = "<color=#FFFF00>LOW POWER</color>. MOVE SCOPE CLOSER TO <color=red>RED TARGET</color>";

    private const int FailsBeforeFilm = 3, FailsBeforeOverlapFilm = 2, TriesWithLoft = 2;

    /// <summary>With less power than that, in percent, the scope lies beside the ball.</summary>
    private const float FoundIt = 60;

    private int mCounterToCheckEnableAutoLock, mCounterForRepeateLoftStep, mFailCounter, mFailCounterForOverlapStep, notOverlapCounter;
    private bool isShowAutoLockPopup, mCrosshairPowerAssistPopupShown, hasLetGoEarly, mVideoAssistIsInPreview, mIsBowlingControlSelectionExecutionPending;
    private InGameMiniVideo? film;

    /// <summary>With how much power the scope lay on the ball, in percent.</summary>
    private float reached;

    /// <summary>How well the scope covered the ball when the player hit, in percent.</summary>
    public float mCrosshairAccuracyPercentage { get; set; }

    private bool IsAutoLockOn => mBattingControllerOptionC.AutoAim.IsOn;

    private void Speak()
    {
        if (Now.Ticks)
        {
            coach.mDialougHolderV2.ShowTick();
            // Whoever has done it is not warned any longer.
            coach.Controller.TurnOffFeedBackUI();
        }
        if (((IsAutoLockOn ? Now.SaysAided : null) ?? (isAgain ? Now.SaysAgain : null) ?? Now.Says) is { } line)
        {
            var words = Sticks.InWords(IsAutoLockOn && Now.Hand == CoachHand.Drag ? line.Replace("DRAG", "HOLD", StringComparison.Ordinal) : line);
            if (words.Length == 0) coach.mDialougHolderV2.HideDialougeBoxNew();
            else
                coach.mDialougHolderV2.ShowDialougeBoxNew(Now.IsShort ? DialougHolderV2.DialougeBoxSizeType.eSmall
                    : DialougHolderV2.DialougeBoxSizeType.eMedium,
                    words, Now.SaysAfter + coach.SecondsToRead);
        }
        if (Now.Praise.Length > 0 && !Now.Judges) coach.Controller.FeedBackText(true, Now.Praise, 1);
        if (Now.Blame.Length > 0) Blame(Now.Blame);
        if (Now.Voice is { } voice) SoundManager.Instance.PlaySFXSound(voice);
        // Nobody can look at two things: first the words, then the hand.
        var step = mCurrentBattingTutorialStep;
        if (coach.SecondsToRead <= 0) ShowHandAnim(Now.Hand);
        else
        {
            coach.HideHandAnim();
            this.After(coach.SecondsToRead, () => { if (mCurrentBattingTutorialStep == step) ShowHandAnim(Now.Hand); }).InRealTime();
        }
    }

    /// <summary>The hand lies on the control that is meant, and moves as the player's shall.</summary>
    public void ShowHandAnim(CoachHand kind)
    {
        if (kind == CoachHand.Drag && IsAutoLockOn) kind = CoachHand.Hold;
        coach.ShowHand(kind, mBattingControllerOptionC, hasLetGoEarly);
    }

    public CoachHand ShownHand => coach.ShownHand;

    private void Blame(string words)
    {
        coach.mDialougHolderV2.HideDialougeBoxNew();
        coach.Controller.FeedBackText(false, Sticks.InWords(words), 2.5f);
        coach.ReadFor(1.6f);
    }

    /// <summary>The scope stick was touched: what showed how to do it has done its work.</summary>
    public void OnCrosshairJoystickTouch()
    {
        coach.HideHandAnim();
        coach.Controller.ClickOnCrosshair++;
        records.Note("holding_cross_hair");
        Tell(CourseMoment.Touched);
        if (Now.Hand == CoachHand.Drag && Now.Stands) ShowHandAnim(CoachHand.Drag);
    }

    /// <summary>The scope lies on the red ball with so much power, or beside it.</summary>
    public void OnScopeMoved(bool isOnTarget, float power)
    {
        reached = isOnTarget ? power : 0;
        // He has found it: the hand would only lie over it.
        if (isOnTarget && power >= FoundIt && !Now.Stands && ShownHand == CoachHand.Drag) coach.HideHandAnim();
        if (isOnTarget && (power >= Now.Enough || mBattingControllerOptionC.AutoAim.HasFoundBall)) Tell(CourseMoment.Full);
        else if (!isOnTarget && mSceneManager.mCurrentGamePlayState <= GamePlayState.eBowlerAboutToThrowBall) Tell(CourseMoment.Off);
    }

    /// <summary>The player has let go, or swiped. True: it was for the coach, and no stroke follows.</summary>
    public bool TakesRelease()
    {
        var step = Now;
        // In the first lesson, and where the ball stands still, the steps tell of it themselves; a swipe lets go of nothing.
        if (!IsSwipe && records.Lesson > 1 && !step.Stands) records.Note("cross_hair_release");
        var isEarly = mSceneManager.mCurrentGamePlayState is >= GamePlayState.eBowlingControlSelection and <= GamePlayState.eBowlerAboutToThrowBall;
        if (isEarly) records.LetGoEarly();
        if (step.Next.ContainsKey(CourseMoment.Full)) TellWhatIsMissing(step.Enough);
        if (Tell(IsSwipe ? CourseMoment.Swiped : CourseMoment.LetGo)) return !step.Plays;
        if (step.IsFixed && !step.Plays) return true;
        if (!isEarly) return false;
        if (step.Step is eMoveScopeOverRedDotSwipeControlDone or eWaitAndSwipeOnRightTime) SwipeBeforeBowlerThrowBall();
        else
        {
            hasLetGoEarly = true;
            Tell(CourseMoment.Early);
        }
        return true;
    }

    /// <summary>He has let go before the scope covered the ball well enough.</summary>
    private void TellWhatIsMissing(float enough) => coach.Controller.FeedBackText(false, reached <= 0 ? OffTarget
        : FormattableString.Invariant($"ALMOST! {MathF.Floor(reached)}% POWER, YOU NEED {enough}%: <color=#40D5F5>COVER</color> THE <color=#FF6B6B>RED TARGET</color>"),
        2.5f);

    /// <summary>The swipe came too soon; nothing is lost.</summary>
    public void SwipeBeforeBowlerThrowBall() => coach.Controller.FeedBackText(false, "WAIT TILL THE BOWLER RELEASES THE BALL", 1.3f);

    private const int FailsBeforeMercy = 2;

    /// <summary>With a ball that he has hardly touched nobody feels that he can bat: he plays another one, but not for ever.</summary>
    private bool IsLastBall => Now.Next.GetValueOrDefault(CourseMoment.Hit) == ePracticPlaySusscessWithLoftShotNew;

    /// <summary>The ball has met the bat, or has not.</summary>
    /// <param name="isOff">The scope was not on the ball.</param>
    public void OnShot(BatsmanOutput output, bool isOff, bool wasScopeUsed)
    {
        // A weak hit has words of its own.
        var isWeak = RemoteConfigService.Instance.RemoteConfigData.EnhancedTutorial == 2 && mCrosshairAccuracyPercentage < FoundIt;
        var isMishit = IsLastBall && !isWeak && output > BatsmanOutput.eGoodShot && mFailCounter < FailsBeforeMercy;
        hasHit = output.IsHit() && (!IsSwipe || wasScopeUsed) && !isMishit;
        hasLetGoEarly = output == BatsmanOutput.eEarlyMiss;
        records.Stroke(output, mCrosshairAccuracyPercentage, isOff, wasScopeUsed);
        records.Note("red_dot_disapper_time");
        if (hasHit)
        {
            mFailCounter = 0;
            film.OrNull()?.Destroy();
        }
        else mFailCounter++;
        if (isOff) mCounterForRepeateLoftStep++;
        if (hasHit && isWeak) mCounterForRepeateLoftStep++;
        if (!Tell(!hasHit ? CourseMoment.Missed : isWeak && Now.Next.ContainsKey(CourseMoment.WeakHit) ? CourseMoment.WeakHit : CourseMoment.Hit)) return;
        if (!Now.Judges || Now.Blame.Length > 0) return;
        if (output.IsHit()) JudgeHit(output, isOff, wasScopeUsed);
        else ShowFeedBackBasedOnBattingOutput(output, isOff, wasScopeUsed);
    }

    private void JudgeHit(BatsmanOutput output, bool isOff, bool wasScopeUsed)
    {
        if (IsSwipe && !wasScopeUsed) Blame("<color=red>0% POWER!</color> SCOPE NOT ACTIVATED");
        // Only the first hit with a bowler is told in other words when it comes again.
        else if (isOff && mCurrentBattingTutorialStep is eReleaseToPlayShotDone or eSwipeToPlayShotDone)
            Blame(notOverlapCounter++ == 0 ? OffTarget : OffTargetAgain);
        else if (isOff) Blame(IsSwipe && output <= BatsmanOutput.eGoodShot ? "GOOD TIMING, " + OffTarget : OffTarget);
        else if (output is BatsmanOutput.eOutsideEdge or BatsmanOutput.eInsideEdge) Blame(Edge);
        else if (output == BatsmanOutput.eAverageShot)
            Blame(OffBeat(mSceneManager.StrokeTiming.currentHitTiming < BatsmanHitTiming.ePerfectTiming ? "EARLY" : "LATE"));
        else
        {
            var praise = Now.Praise;
            this.After(1, () => coach.Controller.FeedBackText(true, praise, 1.5f)).InRealTime();
        }
    }

    private string OffBeat(string when) => mSceneManager.StrokeTiming.mIsPerfectTimeZoneOnPitchOn
        ? $"PLAYED <color=red>{when}</color>. {(IsSwipe ? "SWIPE" : "RELEASE")} WHEN BALL IS IN <color=green>GREEN ZONE</color>"
        : $"YOU {(IsSwipe ? "SWIPED" : "RELEASED")} TOO <color=red>{when}</color>";

    /// <summary>Tells in one sentence why the bat did not meet the ball.</summary>
    private void ShowFeedBackBasedOnBattingOutput(BatsmanOutput output, bool isOff, bool wasScopeUsed)
    {
        var when = output == BatsmanOutput.eEarlyMiss ? "EARLY" : "LATE";
        Blame(output switch
        {
            BatsmanOutput.eOutOfScope => OffTarget,
            BatsmanOutput.eBatsmanTooFar or BatsmanOutput.eIncorrectBatsmanPos => "INCORRECT BATSMAN POSTION FOR THIS SHOT",
            BatsmanOutput.eEarlyMiss or BatsmanOutput.eLateMiss when isOff =>
                $"<color=red>TOO {when}</color>, <color=#40D5F5>OVERLAP</color> WITH THE <color=red>RED TARGET</color> FIRST",
            BatsmanOutput.eEarlyMiss or BatsmanOutput.eLateMiss => OffBeat(when),
            _ when !wasScopeUsed => "SCOPE NOT ACTIVATED: HOLD THE <color=#FFFF00>YELLOW STICK</color>",
            _ => IsSwipe ? "SWIPE AT THE RIGHT TIME TO HIT THE SHOT" : "RELEASE THE <color=#FFFF00>YELLOW CONTROL</color> TO HIT THE SHOT",
        });
        if (output != BatsmanOutput.eNoShotPlayed) return;
        SoundManager.Instance.PlaySFXSound(wasScopeUsed ? SoundLibary.CommentarySounds.Commentary_Tutorial_ReleaseToPlayShot
            : SoundLibary.CommentarySounds.Commentary_Tutorial_ScopeNotActivated);
    }

    private void OnBallReachedInPerfectTimeZone() => Tell(CourseMoment.BallIsThere);

    private void CallForStroke()
    {
        if (Now.Stands || !mBattingControllerOptionC.Hand.HasTaken || !Now.Next.ContainsKey(CourseMoment.Hit)) return;
        var (beside, pivot) = mBattingControllerOptionC.Note.Beside;
        coach.mDialougHolderV2.CallBeside(beside, pivot, IsSwipe ? Sticks.InWords("<color=#00B8FF>SWIPE</color> NOW TO HIT!") : "<color=green>RELEASE NOW!</color>");
        // At full speed nobody looks at a hand, and it lies over the ball.
        if (IsSwipe || mSceneManager.Lesson.isTimeHeld) ShowHandAnim(IsSwipe ? CoachHand.Swipe : CoachHand.Release);
        else coach.HideHandAnim();
    }

    private void OnBallLeftFromPerfectTimeZone()
    {
        if (Now.Stands || !mBattingControllerOptionC.Hand.HasTaken) return;
        coach.mDialougHolderV2.HideDialougeBoxNew();
        coach.HideHandAnim();
    }

    /// <summary>Whoever does not find the ball by himself gets a scope that does, for the rest of his lessons.</summary>
    /// <returns>It has come on just now.</returns>
    private bool InCreaseStepCounterToEnableAutolock(int most)
    {
        if (IsAutoLockOn) return false;
        if (++mCounterToCheckEnableAutoLock <= most && mCounterForRepeateLoftStep <= TriesWithLoft) return false;
        mBattingControllerOptionC.AutoAim.Teach();
        return !isShowAutoLockPopup;
    }

    /// <summary>Whoever does not keep hold of his stick sees what it does.</summary>
    private void CheckForVideoAssistRequieredForOverlapStep(bool isRepeating)
    {
        if (mCurrentBattingTutorialStep == eLearnReleaseToPlayShotDone)
        {
            mFailCounterForOverlapStep = 0;
            film.OrNull()?.Destroy();
        }
        if (!isRepeating || mCurrentBattingTutorialStep != eLearnEnableScope || mVideoAssistIsInPreview
            || ++mFailCounterForOverlapStep < FailsBeforeOverlapFilm)
            return;
        mFailCounterForOverlapStep = 0;
        film.OrNull()?.Destroy();
        film = new InGameMiniVideo(coach.Object,
            static stage => new StrokeFilm(stage, isSwipe: false, onlyOverlap: true), () => Watch(true), () => Watch(false));
    }

    /// <summary>Whoever has failed so often sees how it is done; the next ball waits for him.</summary>
    private void ShowAutoVideoAssist()
    {
        film.OrNull()?.Destroy();
        mIsBowlingControlSelectionExecutionPending = records.HasSeenFilm = true;
        records.Note("video_helper_acitve");
        film = new InGameMiniVideo(coach.Object, stage => new StrokeFilm(stage, IsSwipe), () => Watch(true), () => Watch(false));
    }

    private void Watch(bool on)
    {
        if (IsDestroyed) return;
        (mVideoAssistIsInPreview, mFailCounter) = (on, 0);
        mSceneManager.Hold(this, on);
        if (on || !mIsBowlingControlSelectionExecutionPending) return;
        mIsBowlingControlSelectionExecutionPending = false;
        ExecuteBowlingControlSelection();
    }

    private void ShowAutoAimLockFeaturePopup()
    {
        isShowAutoLockPopup = true;
        records.Note("auto_lock_activated");
        mSceneManager.UpdateGameTime(0);
        coach.Explain("AUTO-LOCK",
            Sticks.InWords("Hold the yellow stick, and the scope finds the ball by itself. Then just let go at the right time."), "magnet",
            () => SetBattingTutorialStep(mPrevBattingTutorialStep, isRepeating: true, aIsForceFully: true));
    }

    private void ShowCrosshairPowerAssist()
    {
        mCrosshairPowerAssistPopupShown = true;
        this.After(1, () =>
        {
            if (Game.First<UIController>() is { } screens) screens.ShowCrosshairPowerAssistPopup(() => Tell(CourseMoment.Closed));
            else Tell(CourseMoment.Closed);
        }).InRealTime();
    }
}
