/*
 * Teaches bowling in two or three balls, driven by events that Listen subscribes to. For each ball
 * ActiavteBowlingTutorial picks the step, a Learn method sets up a target through TeachMarker, and
 * IsOnTarget judges where the marker was let go. On success the hint changes to pulling and
 * releasing, and the release ends the coaching for that ball. The controller holds the step, the
 * count of misses and the allowed distance, and hints, records and checks read them, so they must
 * be set before a ball is taught. BowlingTutorialEnd closes the lessons and leads home.
 */
using System.Numerics;
using Quorvale.Analytics;
using Quorvale.Engine;
using static Quorvale.BowlingTutorialV2Steps;
using static Quorvale.HandAnimTutorial.HandAnimType;

namespace Quorvale;

/// <summary>The bowling lessons: the marker onto its target, then pull and let go. The last ball takes a wicket.</summary>
public sealed class BowlingHalf(TutorialV2 coach)
{
    private TutorialV2Controller Controller => coach.Controller;
    private static TutorialData Data => TutorialV2Controller.tutorialData;
    private static PhysicsSceneManager Match => PhysicsSceneManager.Instance!;

    private const string PlaceMarker = "PLACE THE PITCH MARKER ON THE <color=green>GREEN</color> MARKER",
        PlaceMarkerAgain = "CLOSER! THE BALL LANDS WHERE YOUR <color=yellow>PITCH MARKER</color> IS",
        PlaceMarkerForStumps = "PLACE THE PITCH MARKER ON <color=green>GREEN</color> TO HIT THE STUMPS",
        PullAndRelease = "PULL & RELEASE TO BOWL,\nWHEN THE NEEDLE IS ON <color=green>GREEN</color>",
        PullForTrick = "PULL & RELEASE TO BOWL:\nTHE <color=#C79BFF>BOX WITH A PICTURE</color> IS A TRICK BALL";

    /// <summary>Marks that touch each other are close enough: so far the player's one is drawn onto its target.</summary>
    private const float Pull = 1.6f;

    /// <summary>Where the player finds his marker before each lesson.</summary>
    private const float MarkerRest = -4;

    /// <summary>
    /// Three tables keyed by step: what to do when a step begins, and what to do when the finger
    /// goes down or up. They are filled through the controller's events and emptied together by
    /// ForgetControls.
    /// </summary>
    private readonly StepTable<BowlingTutorialV2Steps, Action> BowlingTutorialCallBacksBasedOnStep = new();
    private readonly StepTable<BowlingTutorialV2Steps, Func<bool>> BowlingTutorialCallBacksBasedOnStepsPoniterDown = new(),
        BowlingTutorialCallBacksBasedOnStepsPoniterUp = new();
    /// <summary>
    /// The target on the pitch, there from TeachMarker until HideTarget. Touches and checks take
    /// null to mean that no marker is being placed.
    /// </summary>
    private ColorBlinker? pitchMarkerTutorial;

    private BowlingTutorialV2Steps BowlingStep { get => Controller.currentBowlingTutorialSteps; set => Controller.currentBowlingTutorialSteps = value; }

    /// <summary>With two balls to learn the second one is the last.</summary>
    private string[] BowlingLessons => Controller.TutorialStepType == 1 ? [Data.HeadingsBowling[0], Data.HeadingsBowling[^1]] : Data.HeadingsBowling;

    public void Listen()
    {
        var match = Controller.tutorialV2_PhyscenemanegerEvents;
        match.OnPoniterDown += OnPoniterDown;
        match.OnPoniterUp += OnPoniterUp;
        match.BowlingTutorialEnd += BowlingTutorialEnd;
        Controller.tutorial_GameplayUiEvents.ActiavteBowlingTutorial += ActiavteBowlingTutorial;
        var controls = Controller.tutorial_BowlingControllerEvents;
        controls.InitiateBowlingTutorialCallBack += InitiateBowlingTutorialCallBack;
        controls.UpdateBowlingTutorialStepsCallBack += BowlingTutorialCallBacksBasedOnStep.Add;
        controls.UpdateBowlingTutorialStepsPointerDownCallBack += BowlingTutorialCallBacksBasedOnStepsPoniterDown.Add;
        controls.UpdateBowlingTutorialStepsPointerUpCallBack += BowlingTutorialCallBacksBasedOnStepsPoniterUp.Add;
        controls.LearnAboutSetPitchMarker += LearnAboutSetPitchMarker;
        controls.LearnAboutSetPitchMarkerSecondBall += LearnAboutSetPitchMarkerSecondBall;
        controls.LearnHandAnimPLayThirdBall += LearnHandAnimPLayThirdBall;
        controls.OnSuccessSetPitchMarker += OnSuccessSetPitchMarker;
        // The second and third ball share one handler; what differs is the step and the allowed
        // distance.
        controls.OnSuccessSetPitchMarkerPlaySecondBall += OnSuccessSetPitchMarkerPlayBall;
        controls.OnSuccessSetPitchMarkerPlayThirdBall += OnSuccessSetPitchMarkerPlayBall;
        controls.OnSuccessHoldNDragBall += OnSuccessHoldNDragBall;
        controls.OnSuccessReleaseTheBall += OnSuccessReleaseTheBall;
        controls.StopHandAnimV2 += coach.Hand.StopAnim;
        controls.LearnToUseBowlingAbility += LearnToUseBowlingAbility;
        controls.OnSuccessClickOnAbility += OnSuccessClickOnAbility;
    }

    private void InitiateBowlingTutorialCallBack(bool initiate)
    {
        // Emptied for false as well as true, so handlers have to be added after this event.
        ForgetControls();
        if (initiate) Controller.CurrentTutorialType = TutorialType.BowlingTutorial;
    }

    public void ForgetControls()
    {
        BowlingTutorialCallBacksBasedOnStep.Clear();
        BowlingTutorialCallBacksBasedOnStepsPoniterDown.Clear();
        BowlingTutorialCallBacksBasedOnStepsPoniterUp.Clear();
    }

    // True: the touch was the coach's, and the control leaves it alone.

    private bool OnPoniterDown()
    {
        // Comes before the ordinary touch: after enough misses the finger no longer drags, and the
        // marker finds the target by itself.
        if (Controller.IsBowlingTutorial && Controller.PitchMarkerMatchingFailCounter >= TutorialV2Controller.MaxPitchMarkerMatchingFailCounter
            && pitchMarkerTutorial is { } target)
        {
            // Help for whoever does not find it.
            if (BowlingStep is SetPitchMarker or PlaySecondBall)
                AnalyticsDetail.Lesson(BowlingStep == SetPitchMarker ? SubEventNames.first_bolwing_pitch_marker_auto_set
                    : SubEventNames.second_bolwing_pitch_marker_auto_set);
            // When the glide ends, OnPoniterUp runs as if the player had let go, so the step's
            // usual release handler follows.
            Match.Marker.UpdateMarkerPositionTutorial(target.Place.X, target.Place.Y, () => OnPoniterUp());
            return true;
        }
        if (Controller.IsBowlingTutorial && pitchMarkerTutorial != null)
        {
            // Two fingers on one marker confuse.
            coach.Hand.StopAnim();
            Record(SubEventNames.first_bowling_pitch_marker_drag, SubEventNames.second_bowling_pitch_marker_drag);
        }
        // A step without a handler gives false, which leaves the touch to the control.
        return Controller.IsBowlingTutorial ? BowlingTutorialCallBacksBasedOnStepsPoniterDown[BowlingStep]?.Invoke() ?? false
            : false;
    }

    private bool OnPoniterUp() => Controller.IsBowlingTutorial && (BowlingTutorialCallBacksBasedOnStepsPoniterUp[BowlingStep]?.Invoke() ?? false);

    /// <summary>The player is about to bowl.</summary>
    private void ActiavteBowlingTutorial()
    {
        if (!Controller.tutorialActive) return;
        // The step still names the previous ball when this event comes, so each case starts the
        // one after it. With three balls the way is HoldNDragBall, PlaySecondBall, PlayThirdBall,
        // and the third repeats itself. With two, PlaySecondBall repeats instead, which is why its
        // guarded case must stand before the general one.
        switch (BowlingStep)
        {
            case off:
                // Moved on before the talk begins: if the event comes again during it, the
                // StartTutorial case goes straight to the marker.
                BowlingStep = StartTutorial;
                AnalyticsDetail.Lesson(SubEventNames.bowling_intro_start);
                BowlingTutorialCallBacksBasedOnStep[StartTutorial]?.Invoke();
                // Reading the coach's line away calls the pointer-down handler of StartTutorial,
                // as a touch in that step would.
                coach.After(1,
                    () => coach.Say("Now, let's learn how to bowl.", () => BowlingTutorialCallBacksBasedOnStepsPoniterDown[StartTutorial]?.Invoke()));
                break;
            // He let go before the ball was his to bowl.
            case StartTutorial or SetPitchMarker: LearnAboutSetPitchMarker(); break;
            case HoldNDragBall: BeginBall(PlaySecondBall, isLast: Controller.TutorialStepType == 1); break;
            // With two balls to learn the second one comes again until it takes its wicket.
            case PlaySecondBall when Controller.TutorialStepType == 1: BeginBall(PlaySecondBall, isLast: true); break;
            case PlaySecondBall or PlayThirdBall: BeginBall(PlayThirdBall, isLast: true); break;
        }
    }

    private void BeginBall(BowlingTutorialV2Steps step, bool isLast)
    {
        // The step comes first, because the handler can lead to hints and records that read it.
        BowlingStep = step;
        // Called for the last ball of the bowling, in spite of its name, and before the step's
        // handler.
        if (isLast) Match.Lesson.OnCompleteSecondBallOfBattingTutorial();
        BowlingTutorialCallBacksBasedOnStep[step]?.Invoke();
    }

    private void LearnAboutSetPitchMarker()
    {
        // Set before TeachMarker, which writes its record and numbers the lesson by the step.
        BowlingStep = SetPitchMarker;
        Controller.PitchMarkerMatchingFailCounter = 0;
        TeachMarker(0);
        BowlingTutorialCallBacksBasedOnStep[SetPitchMarker]?.Invoke();
    }

    private void LearnAboutSetPitchMarkerSecondBall()
    {
        Controller.PitchMarkerMatchingFailCounter = 0;
        // With two balls the second is also the last, so it takes the exact target, place 2; with
        // three it takes place 1.
        if (Controller.TutorialStepType == 1) TeachExactMarker();
        else TeachMarker(1);
    }

    private void LearnHandAnimPLayThirdBall() => TeachExactMarker();

    /// <summary>Only a full ball on the middle line hits the stumps.</summary>
    private void TeachExactMarker()
    {
        // Must be set before TeachMarker: the words of the hint depend on it as well as the later
        // check in IsOnTarget.
        Controller.offSetForPitchMarkerCheck = new Vector2(0.4f);
        TeachMarker(2);
    }

    private void TeachMarker(int ball)
    {
        Record(SubEventNames.first_bowling_pitch_marker, SubEventNames.second_bowling_pitch_marker);
        // Removes an earlier target first, so a ball that is taught again does not leave two on
        // the pitch.
        HideTarget();
        pitchMarkerTutorial = new SceneObject("Pitch target", Match.Object).Add<ColorBlinker>(target => target.Place = Data.PitchMarkerTutorialPose[ball]);
        Match.Marker.PlaceMarker(0, MarkerRest);
        Match.Marker.SetPitchMarkerActiveState(true, false);
        // The target's Place is flat: its X is the X of the pitch and its Y is the Z, as in
        // IsOnTarget.
        Match.PitchMarker.ActivatePitchMarkerArrowAssist(true, new Vector3(pitchMarkerTutorial.Place.X, 0, pitchMarkerTutorial.Place.Y));
        ShowHowToPlaceMarker();
    }

    private void ShowHowToPlaceMarker(bool isAgain = false)
    {
        // An allowed distance of exactly one marks the ordinary lesson; anything else means the
        // exact target, and the hint speaks of the stumps. After a miss both get the same words.
        var howTo = isAgain ? PlaceMarkerAgain : Controller.offSetForPitchMarkerCheck == Vector2.One ? PlaceMarker : PlaceMarkerForStumps;
        // The film has only shown that it is in his hand: it is still to be bowled.
        HintBowling(IsAbilityInHand && !isAgain ? $"NOW BOWL YOUR {AbilityInHand}!\n{howTo}" : howTo);
        // The picture cuts to the pitch only now.
        coach.After(0.05f, HandAnimSwipeToSetPicthMarkerV2).InRealTime();
    }

    /// <summary>Canvas units beside the marker: a hand on it would hide what it shows.</summary>
    private static readonly Vector2 BesideMarker = new(70, -60);

    /// <summary>As far as from the marker to where it belongs. A finger may drag it from anywhere.</summary>
    private void HandAnimSwipeToSetPicthMarkerV2()
    {
        // This runs a moment after it was asked for, so target, camera or control may be gone by
        // then; in that case no hand is shown.
        if (pitchMarkerTutorial.OrNull() is not { } target || Camera.Main is not { } camera || TutorialV2.ControlNamed("pitch") is not { } pitch) return;
        // Both points are turned into canvas units, so their difference is the way the hand
        // travels. Its start is given relative to the middle of the pitch control.
        var (from, to) = (camera.ToCanvas(Match.Trajectory.P3), camera.ToCanvas(new Vector3(target.Place.X, 0, target.Place.Y)));
        coach.Hand.Show(pitch, Hand_Drag, to - from, start: from + BesideMarker - pitch.Middle);
    }

    private void HintBowling(string text)
    {
        // Every step but the second and third ball counts as the first lesson, the introduction
        // included.
        var ball = BowlingStep switch { PlaySecondBall => 2, PlayThirdBall => 3, _ => 1 };
        coach.ShowTopHud(ball, BowlingLessons);
        coach.mDialougHolderV2.ShowDialougeBoxNew(DialougHolderV2.DialougeBoxSizeType.eMedium, Sticks.InWords(text), coach.SecondsToRead);
    }

    private void OnSuccessSetPitchMarker(Vector3 marker, Action action)
    {
        // A miss has already been dealt with inside IsOnTarget, so there is nothing left to do
        // here. The action passed in runs only on a hit.
        if (!IsOnTarget(marker)) return;
        action();
        // Changed before the handler and the hint, and ActiavteBowlingTutorial later knows by it
        // that the second ball is next.
        BowlingStep = HoldNDragBall;
        BowlingTutorialCallBacksBasedOnStep[HoldNDragBall]?.Invoke();
        ShowHowToBowl();
    }

    private void OnSuccessSetPitchMarkerPlayBall(Vector3 marker, Vector3 ball, Action action)
    {
        if (!IsOnTarget(marker)) return;
        action();
        // The middle line, to the centimetre: this ball is to hit.
        if (Controller.offSetForPitchMarkerCheck != Vector2.One) Match.Marker.PlaceMarker(0, Match.Trajectory.P3.Z);
        // After the action, and only for the second and third ball; the first keeps its sling
        // unclamped here.
        Match.BowlingController?.ClampBowlingSling(Data.BowlingClamp);
        ShowHowToBowl();
    }

    private bool IsOnTarget(Vector3 marker)
    {
        // More than a question: it also removes the target, moves the marker or counts a miss.
        // Without a target it gives false and does nothing.
        if (pitchMarkerTutorial.OrNull() is not { } target) return false;
        // Each axis is measured by itself, so the allowed area is a rectangle. With 0.4 allowed, a
        // marker off by (0.3, 0.5) fails on the second axis, but lies within 1.6 on both and is
        // drawn in. One off by (2, 0) is a miss.
        var (off, allowed) = (Vector2.Abs(new Vector2(marker.X, marker.Z) - target.Place), Controller.offSetForPitchMarkerCheck);
        if (off.X < allowed.X && off.Y < allowed.Y)
        {
            HideTarget();
            SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PossetiveUIFeedBack);
            return true;
        }
        // It glides there, and is let go once more.
        if (off.X < Pull && off.Y < Pull)
        {
            coach.Hand.StopAnim();
            Match.Marker.UpdateMarkerPositionTutorial(target.Place.X, target.Place.Y, () => OnPoniterUp());
            // Still false, since the marker is only on its way; the release at the end of the
            // glide brings the next check.
            return false;
        }
        // Only marks too far off to be drawn in count. Once the limit is reached, OnPoniterDown
        // places the marker at the next touch.
        Controller.PitchMarkerMatchingFailCounter++;
        ShowHowToPlaceMarker(isAgain: true);
        return false;
    }

    private void ShowHowToBowl()
    {
        // One thing at a time: what else the needle's band offers comes once the ability has had its ball.
        HintBowling(BowlingStep is PlaySecondBall or PlayThirdBall && !IsAbilityInHand ? PullForTrick : PullAndRelease);
        // The hand shows a pull of 140 units straight down.
        coach.Hand.Show(TutorialV2.ControlNamed("bowling ball"), Hand_Drag, new Vector2(0, -140));
    }

    private void OnSuccessHoldNDragBall()
    {
        coach.Hand.StopAnim();
        Record(SubEventNames.first_bowling_meter_pull, SubEventNames.second_bowling_meter_pull);
    }

    /// <summary>The third ball, where there is one, is written down as nothing new.</summary>
    private void Record(SubEventNames first, SubEventNames second, int release = -1)
    {
        // The release stays -1 for records that have no release to tell of, such as the drag of
        // the marker or the pull.
        if (BowlingStep != PlayThirdBall) AnalyticsDetail.Lesson(BowlingStep == PlaySecondBall ? second : first, row => row.bowling_release = release);
    }

    private void OnSuccessReleaseTheBall(int speedStatus)
    {
        Record(SubEventNames.first_bowling_meter_release, SubEventNames.second_bowling_meter_release, speedStatus);
        coach.mDialougHolderV2.ShowTick();
        coach.mDialougHolderV2.HideDialougeBoxNew();
        coach.Hand.StopAnim();
        // The match is handed over, so the routine keeps watching this one even if another becomes
        // the instance.
        if (IsAbilityInHand) coach.Run(ShowAbilityInFlight(Match));
    }

    private static bool IsAbilityInHand => Match.mAbilityManager.IsBowlingAbilityTriggered();
    private static string AbilityInHand => $"<color=yellow>{Match.CurrentBowler.GetCharacterData.abilityName.ToUpperInvariant()}</color>";

    /// <summary>What he has chosen comes slowly enough to be seen, and is named.</summary>
    private IEnumerable<Wait> ShowAbilityInFlight(PhysicsSceneManager match)
    {
        const float pace = 0.35f;
        // Taken before the waiting, so the name is that of the bowler who has just let go.
        var name = AbilityInHand;
        // Also ends when the match is gone or its state falls back to eNone; without that the
        // routine would wait for a throw that never comes.
        yield return Wait.Until(() => match.IsDestroyed || match.mCurrentGamePlayState is GamePlayState.eBowlerThrowBall or GamePlayState.eNone);
        if (match.IsDestroyed || match.mCurrentGamePlayState == GamePlayState.eNone) yield break;
        coach.mDialougHolderV2.ShowDialougeBoxNew(DialougHolderV2.DialougeBoxSizeType.eMedium, $"THERE IT GOES: {name}!");
        // At 0.35 a second of play takes nearly three. The speed returns to 1 as soon as the state
        // is no longer the throw, whichever follows.
        match.UpdateGameTime(pace);
        yield return Wait.Until(() => match.IsDestroyed || match.mCurrentGamePlayState != GamePlayState.eBowlerThrowBall);
        if (!match.IsDestroyed) match.UpdateGameTime(1);
    }

    /// <summary>The game waits until the pupil has taken his bowler's ability.</summary>
    private IEnumerable<Wait> LearnToUseBowlingAbility(float delay)
    {
        // Waits for the longer of the two: with a delay of 1 and 3 seconds to read, it is 3, so
        // the previous hint is not cut off.
        yield return Wait.Seconds(MathF.Max(delay, coach.SecondsToRead));
        // Asked only after the wait, because the offer may have gone meanwhile. Holding the match
        // without an offer to tap would leave nothing that lets it go on.
        if (!Controller.IsAbilityTaughtNow || TutorialV2.ControlNamed("ability offer") is not { IsActive: true } offer) yield break;
        // His first ball is done.
        coach.ShowTopHud(2, BowlingLessons);
        SoundManager.Instance.PlaySFXSound(SoundLibary.CommentarySounds.Commentary_TutorialAbility);
        coach.mDialougHolderV2.ShowDialougeBoxNew(DialougHolderV2.DialougeBoxSizeType.eMedium,
            Sticks.InWords("<color=yellow>ACTIVATE ABILITY</color>: EACH LEGEND HAS ONE, FOR ONE BALL"));
        coach.Hand.Show(offer, Hand_Tap);
        // Undone by OnSuccessClickOnAbility.
        HoldMatch(true);
    }

    /// <summary>Nothing goes on until he has chosen; but whoever waits with the ball is no statue.</summary>
    private static void HoldMatch(bool isHeld)
    {
        // Time at 0 stops the match, and the bowler is switched to real time so that he keeps
        // moving. Both have to be turned back together.
        Match.UpdateGameTime(isHeld ? 0 : 1);
        Match.CurrentBowler.LivesInRealTime = isHeld;
    }

    private void OnSuccessClickOnAbility()
    {
        if (!Controller.IsBowlingTutorial) return;
        HoldMatch(false);
        coach.mDialougHolderV2.ShowTick();
        coach.Hand.StopAnim();
        Match.mGamePlayUIController.Clock.OnFinishTimer();
    }

    public void HideTarget()
    {
        // May be called at any time: without a living target nothing happens. The arrow is reached
        // carefully because the match itself may already be gone.
        if (pitchMarkerTutorial.OrNull() is not { } target) return;
        target.Object.Destroy();
        PhysicsSceneManager.Instance.OrNull()?.PitchMarker.OrNull()?.ActivatePitchMarkerArrowAssist(false);
        pitchMarkerTutorial = null;
    }

    private void BowlingTutorialEnd()
    {
        AnalyticsDetail.Lesson(SubEventNames.bowling_complete);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.TutorialCompleteSfx);
        // What follows waits for the celebration to call back: the picture, the end of the hints
        // and the last words, either in a popup before the first match or from the coach.
        Match.Lesson.ShowBowlingWicketCelebration(() =>
        {
            Match.Lesson.CallBowlerForPicture();
            TutorialV2.ShowHero(Match.CurrentBowler);
            BowlingStep = TutorialEnd;
            coach.HideTopHud();
            coach.mDialougHolderV2.HideDialougeBoxNew();
            SoundManager.Instance.PlaySFXSound(SoundLibary.CommentarySounds.Commentary_TutorialEnd);
            // Whoever has played already knows what it is all about.
            if (UserSession.Instance.MatchPlayed == 0)
                _ = new FirstMatchPopup(coach.Object, UserSession.Instance.Lessons.FtueProgress < TutorialV2Controller.KitEarned, EndBowling);
            else coach.Say("Tutorial <color=#1e5dc5>completed</color>.\nSee you out there!", EndBowling, praises: true);
        });
    }

    /// <summary>The match ends as the player would end it himself, and the lobby opens.</summary>
    private void EndBowling()
    {
        // Fetched before the progress is saved, so the way home survives if the tables are emptied
        // while UpdateFtue is running. Who already has this progress goes home at once.
        var home = BowlingTutorialCallBacksBasedOnStep[TutorialEnd];
        if (UserSession.Instance.Lessons.FtueProgress >= TutorialV2Controller.KitEarned) home?.Invoke();
        else _ = Controller.UpdateFtue(TutorialV2Controller.KitEarned, () =>
        {
            UserSession.Instance.Lessons.SetFtueProgress(TutorialV2Controller.KitEarned);
            home?.Invoke();
        });
    }
}
