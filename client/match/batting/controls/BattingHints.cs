using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Help that shows on the controls themselves what to try next. A player can ignore it, and it goes when he has understood.</summary>
public sealed class BattingHints : BattingPart
{
    private const string SwipeAfterBowler = "Hold this stick to start the delivery. Swipe on green",
        ReleaseAfterBowler = "Hold this stick to start the delivery. Let go on green";

    private const float SwingOfStick = 25, SecondsOfSwing = 0.5f;

    private readonly HandAnimTutorial hand;
    private readonly HintArrow arrow;
    private readonly CrosshairTrail wayToBall;
    private readonly Widget overField, grip;

    public BattingHints(BattingControllerOptionC controls) : base(controls)
    {
        var stage = controls.Object;
        arrow = new HintArrow(stage);
        wayToBall = new CrosshairTrail(stage);
        hand = new HandAnimTutorial(stage) { KeepsBeside = true };
        Way = new WayLesson(stage, Match, (IsSwipe ? BattingControlType.SwipeToHit : BattingControlType.ReleaseToHit).ToString());
        grip = new Widget(stage, "where the mouse holds")
        {
            Place = Place.BottomLeft(width: Quorvale.Scope.UsualWidth, height: Quorvale.Scope.UsualWidth).About(0.5f, 0.5f), TakesInput = false,
        };
        overField = new Widget(stage, "where the hand swipes") { Place = Place.Centre(380, 90, 90, 320), TakesInput = false };
    }

    /// <summary>His first ball in this way to bat.</summary>
    public WayLesson Way { get; }

    /// <summary>Where the hand shows that one holds: the stick, or with a mouse the scope.</summary>
    public Widget HeldToAim => Sticks.AreInHand ? Keys.ScopeStick.Knob : grip;

    /// <summary>What is said of the scope stands beside it, away from the batter.</summary>
    public VanishingPopupItemTypes BesideHeld => Sticks.AreInHand ? VanishingPopupItemTypes.ArrowDown
        : StrikerIsLefty ? VanishingPopupItemTypes.ArrowRight
        : VanishingPopupItemTypes.ArrowLeft;

    /// <summary>Keys and gamepads have nothing to swipe with: there to let go is enough.</summary>
    private bool HasSwipe => IsSwipe && (Sticks.AreInHand || KeyCap.InHand == InHand.Mouse);

    /// <summary>From the scope towards the red ball; to the left where there is none to be seen.</summary>
    public Vector2 WayToTarget()
    {
        const float onStick = 190;
        var way = Dot.IsActive && Scope.IsActive ? Dot.At - Scope.At : new Vector2(-1, 0.4f);
        return way.Length() < 1 ? new Vector2(-onStick, 0) : Sticks.AreInHand || !Dot.IsActive ? Vector2.Normalize(way) * onStick : way;
    }

    public void ShowHold() => hand.Show(HeldToAim, HandAnimTutorial.HandAnimType.Hand_Hold);
    public void StopHand() => hand.StopAnim();

    /// <summary>What is said of the scope goes as soon as he holds it, and with the other controls.</summary>
    public void FollowScope()
    {
        grip.SetActive(Keys.Right.ActiveSelf && (IsTutorial || !Hand.IsHolding));
        grip.At = Scope.At;
    }

    /// <summary>Whoever chooses to swipe is shown it, and in practice everybody. His course has taught him the rest.</summary>
    public void BeginLesson()
    {
        if (IsTutorial) return;
        if (IsSwipe || Fixture.mCurrentMatchType == MatchType.ePracticeModeMatch) Way.Begin();
        Lesson.mIsTimingAssistOn = IsSwipe && Way.HasTime || Help.HasYetToHit;
    }

    public void ShowLesson()
    {
        if (!Way.IsOn || !Keys.Right.IsActive || Keys.Right.At != Vector2.Zero) return;
        // The words stay beside batter and scope, whichever side he stands on.
        overField.At = new Vector2(StrikerIsLefty ? 470 : 380, overField.At.Y);
        Way.Show(NextInLesson());
    }

    private WayStep? NextInLesson()
    {
        var isWaiting = mCurrentGamePlayState <= GamePlayState.eBowlingControlSelection;
        var isSwiping = HasSwipe && mCurrentGamePlayState < GamePlayState.eCalculateShotData;
        // Away from the map, under which the hand would disappear.
        var way = StrikerIsLefty ? new Vector2(-110, 50) : new Vector2(110, 40);
        // In the moment itself he reads only that it has come; and a newcomer first that he is to hold.
        if (HitMoment.IsPrompting || isWaiting && !Hand.IsHolding && Help.NeedsWords) return null;
        if (HasSwipe && !Sticks.AreInHand)
            return isSwiping ? Swipe("Move the scope onto the red ball. When the ball arrives, swipe with the button held") : null;
        if (isWaiting && !Hand.IsHolding)
            return new WayStep(HeldToAim, HandAnimTutorial.HandAnimType.Hand_Hold,
                Sticks.InWords(HasSwipe ? "Hold this stick to move the scope onto the red ball" : ReleaseAfterBowler), Arrow: BesideHeld);
        return isSwiping ? Swipe("Keep holding. When the ball arrives, swipe with the right button") : null;

        WayStep Swipe(string words) => new(overField, HandAnimTutorial.HandAnimType.Hand_Drag, words, way, IsLast: true, IsBelow: true);
    }

    /// <summary>The controls come into the picture.</summary>
    public void Greet()
    {
        grip.SetActive(true);
        grip.At = Scope.At;
        if (Help.NeedsWords)
            Hud.NewKeys.Remind(Sticks.InWords(IsSwipe ? SwipeAfterBowler : ReleaseAfterBowler), BesideHeld, HeldToAim,
                Help.NeedsHand ? null : HandAnimTutorial.HandAnimType.Hand_Hold);
        // Who learns to hit learns nothing else in this ball.
        if (Way.IsOn) Hud.NewKeys.KeepQuiet();
        OfferKeys();
    }

    /// <summary>What has not been taught yet is not there to confuse.</summary>
    private void OfferKeys()
    {
        var (keys, feet) = (Hud.NewKeys, Keys.Feet);
        if (!IsSwipe && keys.Offer("aim", Keys.TurnsShot)) Controls.After(0.5f, () => Controls.Run(SwingStick()));
        Hud.mMinimapController.Introduce();
        keys.Offer("loft", Keys.LoftKey);
        // After a film he may still stand down the pitch: from there he only goes back.
        keys.Offer("down the pitch", Footwork.mIsStrikerOutOfCrease ? feet.Back : feet.Forward);
        keys.Offer("step", feet.Right, feet.Left);
        keys.Offer("auto aim", Keys.AutoAimKey);
        if (Help.NeedsStep && feet.Right.ActiveSelf && !keys.HasSpoken)
            keys.Remind("The last ball was out of your reach: step towards it", VanishingPopupItemTypes.ArrowDown, feet.Right,
                HandAnimTutorial.HandAnimType.Hand_Hold);
        // Help that has come unasked can be sent away.
        if (Keys.AutoAimKey.IsLit) Keys.AutoAimKey.SetActive(true);
        // What is said of the stick stands where this key is.
        if (Way.IsOn || Help.NeedsWords) Keys.AutoAimKey.SetActive(false);
    }

    /// <summary>The controls stand in their place: one help at a time, the one that matters most first.</summary>
    public void Show()
    {
        if (!Keys.Right.IsActive || Hand.IsHolding || Way.IsOn) return;
        if (Help.NeedsHand) hand.Show(HeldToAim, HandAnimTutorial.HandAnimType.Hand_Hold, says: HandAnimTutorial.HoldHere);
        else if (Help.NeedsStick && Keys.Stick.IsActive) Controls.Run(SwingStick());
        else if (Help.NeedsLoft && Keys.LoftKey.IsActive && !Loft.IsOn)
        {
            hand.Show(Keys.LoftKey, HandAnimTutorial.HandAnimType.Hand_Tap);
            Controls.Run(PulseLoft());
        }
        if (Hud.NewKeys.HasSpoken) return;
        if (Help.IsTimeForAim && Keys.Stick.IsActive) PointAt(Keys.TurnsShot, "ADJUST SHOT DIRECTION", Sticks.AreInHand ? 100 : 38);
        else if (Help.IsTimeForLoft && Keys.LoftKey.IsActive) PointAt(Keys.LoftKey, "ACTIVATE LOFTED SHOTS", 38);
    }

    public static void PointAt(Widget control, string words, float above) =>
        VanishTextPopUp.Instance.ShowVanishTextPopUp(VanishingPopupItemTypes.ArrowDown, words, control.Middle + new Vector2(0, above), about: control);

    public void Hide()
    {
        hand.StopAnim();
        arrow.SetActive(false);
        wayToBall.SetActive(false);
    }

    /// <summary>Until he has pressed it, or the ball comes.</summary>
    private IEnumerable<Wait> PulseLoft()
    {
        // It stands in a row of others.
        const float pulse = 1, swollen = 1.12f;
        while (true)
        {
            yield return Wait.RealSeconds(pulse);
            if (!Keys.Right.IsActive || Loft.IsOn || mCurrentGamePlayState >= GamePlayState.eBowlerThrowBall) yield break;
            Keys.LoftKey.Punch(swollen, pulse);
        }
    }

    /// <summary>The stick shows by itself that it turns the shot.</summary>
    private IEnumerable<Wait> SwingStick()
    {
        const float far = 0.8f;
        var straight = Steering.Straight;
        if (Sticks.AreInHand) hand.Show(Keys.Stick.Knob, HandAnimTutorial.HandAnimType.Hand_Hold);
        else hand.Show(Keys.Turn, HandAnimTutorial.HandAnimType.Hand_Tap);
        foreach (var to in new[] { SwingOfStick, -SwingOfStick, SwingOfStick, 0 })
        {
            var from = Steering.Angle;
            for (var passed = 0f; passed < SecondsOfSwing; passed += Time.Delta)
            {
                if (Steering.HasTurned || Hand.IsHolding || !Keys.Left.IsActive)
                {
                    hand.StopAnim();
                    // Who turns his shot goes on from here; anybody else has asked for no other direction.
                    if (!Steering.HasTurned) Steering.Lean(straight, far);
                    yield break;
                }
                Steering.Lean(from + Angles.Between(from, straight + to) * (passed / SecondsOfSwing), far);
                yield return Wait.NextFrame;
            }
        }
        Steering.Lean(straight, far);
        hand.StopAnim();
    }

    /// <summary>From the scope to the red ball, shorter and shorter until it covers it.</summary>
    public void ShowWayToBall()
    {
        var isSeen = Dot.IsActive && Scope.IsActive && AtWork.View is { ReadsPower: true, Dot: 1 };
        arrow.SetActive(isSeen && Help.NeedsArrow);
        (arrow.From, arrow.To) = (Scope.At, Dot.At);
        // Who needs no arrow any more still sees the way, as long as he aims by hand.
        wayToBall.SetActive(isSeen && !Help.NeedsArrow && Hand.IsHolding && !AutoAim.IsOn);
        (wayToBall.From, wayToBall.To, wayToBall.minDistance) = (Scope.At, Dot.At, Scope.Width / 2 * Scope.Scale);
    }
}
