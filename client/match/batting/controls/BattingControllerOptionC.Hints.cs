using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// Help that shows on the controls themselves what to try next. A player can ignore it, and it goes when he has understood.
public sealed partial class BattingControllerOptionC
{
    private const float SwingOfStick = 25, SecondsOfSwing = 0.5f;

    private HandAnimTutorial hand = null!;
    private HintArrow arrow = null!;
    private CrosshairTrail wayToBall = null!;
    private WayLesson lesson = null!;
    private Widget overField = null!, grip = null!;

    private BattingHelp Help => match.Innings.BattingHelp;

    private void BuildHints()
    {
        arrow = new HintArrow(Object);
        wayToBall = new CrosshairTrail(Object);
        hand = new HandAnimTutorial(Object) { KeepsBeside = true };
        lesson = new WayLesson(Object, match, (IsSwipe ? BattingControlType.SwipeToHit : BattingControlType.ReleaseToHit).ToString());
        grip = new Widget(Object, "where the mouse holds")
        {
            Place = Place.BottomLeft(width: Scope.UsualWidth, height: Scope.UsualWidth).About(0.5f, 0.5f), TakesInput = false,
        };
        overField = new Widget(Object, "where the hand swipes") { Place = Place.Centre(380, 90, 90, 320), TakesInput = false };
    }

    /// <summary>Whoever chooses to swipe is shown it, and in practice everybody. His course has taught him the rest.</summary>
    private void BeginLesson()
    {
        if (match.IsTutorial) return;
        if (IsSwipe || match.Fixture.mCurrentMatchType == MatchType.ePracticeModeMatch) lesson.Begin();
        match.Lesson.mIsTimingAssistOn = IsSwipe && lesson.HasTime || Help.NeedsTime;
    }

    private void ShowLesson()
    {
        if (!lesson.IsOn || !right.IsActive || right.At != Vector2.Zero) return;
        // The words stay beside batter and scope, whichever side he stands on.
        overField.At = new Vector2(match.StrikerIsLefty ? 470 : 380, overField.At.Y);
        lesson.Show(NextInLesson());
    }

    /// <summary>Keys and gamepads have nothing to swipe with: there to let go is enough.</summary>
    private bool HasSwipe => IsSwipe && (Sticks.AreInHand || KeyCap.InHand == InHand.Mouse);

    private WayStep? NextInLesson()
    {
        var isWaiting = match.mCurrentGamePlayState <= GamePlayState.eBowlingControlSelection;
        var isSwiping = HasSwipe && match.mCurrentGamePlayState < GamePlayState.eCalculateShotData;
        var way = match.StrikerIsLefty ? new Vector2(150, 50) : new Vector2(110, 40);
        // In the moment itself he reads only that it has come; and a newcomer first that he is to hold.
        if (prompt.IsActive || isWaiting && !isScopeHeld && Help.NeedsWords) return null;
        if (HasSwipe && !Sticks.AreInHand) return isSwiping ? Swipe("Move the scope onto the red ball. When the ball arrives, swipe with the button held") : null;
        if (isWaiting && !isScopeHeld)
            return new WayStep(HeldToAim, HandAnimTutorial.HandAnimType.Hand_Hold,
                Sticks.InWords(HasSwipe ? "Hold this stick to move the scope onto the red ball" : ReleaseAfterBowler), Arrow: BesideHeld);
        return isSwiping ? Swipe("Keep holding. When the ball arrives, swipe with the right button") : null;

        WayStep Swipe(string words) => new(overField, HandAnimTutorial.HandAnimType.Hand_Drag, words, way, IsLast: true, IsBelow: true);
    }

    /// <summary>The controls stand in their place: one help at a time, the one that matters most first.</summary>
    private void ShowHints()
    {
        if (!right.IsActive || isScopeHeld || lesson.IsOn) return;
        if (Help.NeedsHand) hand.Show(HeldToAim, HandAnimTutorial.HandAnimType.Hand_Hold, says: HandAnimTutorial.HoldHere);
        else if (Help.NeedsStick && stick.IsActive) Run(JoyStickAutomate());
        else if (Help.NeedsLoft && loft.IsActive && !loft.IsLit)
        {
            hand.Show(loft, HandAnimTutorial.HandAnimType.Hand_Tap);
            Run(ActivateLoftPulseEffect());
        }
        if (match.mGamePlayUIController.NewKeys.HasSpoken) return;
        if (Help.IsTimeForAim && stick.IsActive) PointAt(TurnsShot, "ADJUST SHOT DIRECTION", Sticks.AreInHand ? 100 : 38);
        else if (Help.IsTimeForLoft && loft.IsActive) LoftVanishTextPopUp("ACTIVATE LOFTED SHOTS");
    }

    /// <summary>Until he has pressed it, or the ball comes.</summary>
    private IEnumerable<Wait> ActivateLoftPulseEffect()
    {
        // It stands in a row of others.
        const float pulse = 1, swollen = 1.12f;
        while (true)
        {
            yield return Wait.RealSeconds(pulse);
            if (!right.IsActive || loft.IsLit || match.mCurrentGamePlayState >= GamePlayState.eBowlerThrowBall) yield break;
            loft.Punch(swollen, pulse);
        }
    }

    private void LoftVanishTextPopUp(string words) => PointAt(loft, words, 38);

    private Widget TurnsShot => Sticks.AreInHand ? stick : turnHint;

    /// <summary>What is said of the scope stands beside it, away from the batter.</summary>
    private VanishingPopupItemTypes BesideHeld => Sticks.AreInHand ? VanishingPopupItemTypes.ArrowDown
        : match.StrikerIsLefty ? VanishingPopupItemTypes.ArrowRight
        : VanishingPopupItemTypes.ArrowLeft;

    private static void PointAt(Widget control, string words, float above) =>
        VanishTextPopUp.Instance.ShowVanishTextPopUp(VanishingPopupItemTypes.ArrowDown, words, control.Middle + new Vector2(0, above), about: control);

    private void HideHints()
    {
        hand.StopAnim();
        arrow.SetActive(false);
        wayToBall.SetActive(false);
    }

    /// <summary>The stick shows by itself that it turns the shot.</summary>
    private IEnumerable<Wait> JoyStickAutomate()
    {
        var straight = DefaultShotAngle;
        if (Sticks.AreInHand) hand.Show(stick.Knob, HandAnimTutorial.HandAnimType.Hand_Hold);
        else hand.Show(turnHint, HandAnimTutorial.HandAnimType.Hand_Tap);
        foreach (var to in new[] { SwingOfStick, -SwingOfStick, SwingOfStick, 0 })
        {
            var from = shotAngle;
            for (var passed = 0f; passed < SecondsOfSwing; passed += Time.Delta)
            {
                if (hasUsedStick || isScopeHeld || !left.IsActive)
                {
                    hand.StopAnim();
                    // Who turns his shot goes on from here; anybody else has asked for no other direction.
                    if (!hasUsedStick) Lean(straight);
                    yield break;
                }
                Lean(from + Angles.Between(from, straight + to) * (passed / SecondsOfSwing));
                yield return Wait.NextFrame;
            }
        }
        Lean(straight);
        hand.StopAnim();

        void Lean(float angle)
        {
            SetFinalDirectionAngel(angle);
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(shotAngle));
            stick.Value = new Vector2(sin, cos) * 0.8f;
        }
    }

    /// <summary>From the scope to the red ball, shorter and shorter until it covers it.</summary>
    private void ShowRedDotMoveArrowAssist()
    {
        var isSeen = ballPointer.IsActive && scope.IsActive && match.AtWork.View is { ReadsPower: true, Dot: 1 };
        arrow.SetActive(isSeen && Help.NeedsArrow);
        (arrow.From, arrow.To) = (scope.At, ballPointer.At);
        // Who needs no arrow any more still sees the way, as long as he aims by hand.
        wayToBall.SetActive(isSeen && !Help.NeedsArrow && isScopeHeld && !IsSwitchedToAuto);
        (wayToBall.From, wayToBall.To, wayToBall.minDistance) = (scope.At, ballPointer.At, scope.Width / 2 * scope.Scale);
    }
}
