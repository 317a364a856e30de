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
    private Widget overField = null!;

    private BattingHelp Help => match.Innings.BattingHelp;

    private void BuildHints()
    {
        arrow = new HintArrow(Object);
        wayToBall = new CrosshairTrail(Object);
        hand = new HandAnimTutorial(Object);
        lesson = new WayLesson(Object, match, (IsSwipe ? BattingControlType.SwipeToHit : BattingControlType.ReleaseToHit).ToString());
        overField = new Widget(Object, "where the hand swipes") { Place = Place.Centre(260, -40, 90, 90), TakesInput = false };
    }

    /// <summary>Whoever chooses to swipe is shown it, and in practice everybody. His course has taught him the rest.</summary>
    private void BeginLesson()
    {
        if (match.IsTutorial) return;
        if (IsSwipe || match.Fixture.mCurrentMatchType == MatchType.ePracticeModeMatch) lesson.Begin();
        match.Lesson.mIsTimingAssistOn = IsSwipe && lesson.HasTime;
    }

    private void ShowLesson()
    {
        if (!lesson.IsOn || !right.IsActive || right.At != Vector2.Zero) return;
        var isWaiting = match.mCurrentGamePlayState <= GamePlayState.eBowlingControlSelection;
        lesson.Show(!isScopeHeld && isWaiting ? new WayStep(scopeStick, HandAnimTutorial.HandAnimType.Hand_Hold, IsSwipe ? "Hold this stick: it leads the scope to the red ball" : ReleaseAfterBowler)
            : IsSwipe && match.mCurrentGamePlayState < GamePlayState.eCalculateShotData
                ? new WayStep(overField, HandAnimTutorial.HandAnimType.Hand_Drag, "Keep holding. When the ball is there, swipe with the right button", new(240, 50), IsLast: true) : null);
    }

    /// <summary>The controls stand in their place: one help at a time, the one that matters most first.</summary>
    private void ShowHints()
    {
        if (!right.IsActive || isScopeHeld || lesson.IsOn) return;
        if (Help.NeedsHand) hand.Show(IsSwipe ? stick : scopeStick, HandAnimTutorial.HandAnimType.Hand_Hold);
        else if (Help.NeedsStick && stick.IsActive) Run(SwingStick());
        else if (Help.NeedsLoft && !loft.IsLit) hand.Show(loft, HandAnimTutorial.HandAnimType.Hand_Tap);
        if (match.mGamePlayUIController.NewKeys.HasSpoken) return;
        if (Help.IsTimeForAim && stick.IsActive) PointAt(stick, "ADJUST SHOT DIRECTION", 100);
        else if (Help.IsTimeForLoft) PointAt(loft, "ACTIVATE LOFTED SHOTS", 70);
    }

    private const int MatchesWithBar = 6, KnowsTheBeat = 70, OffBeatsInARow = 2;
    private const string InTime = "StrokesInTime", BarHasLeft = "TimingBarLeft";

    private bool isBarLeaving;
    private int offBeats;

    /// <summary>Percent of his last strokes that were in time, the newest counting most. Who comes with matches behind him knows how it goes.</summary>
    private int SenseOfTime => Preferences.GetInt(InTime, match.Fixture.MatchPlayed < MatchesWithBar ? 50 : 85);

    private void LearnTiming(bool isInTime)
    {
        const float newest = 0.12f;
        Preferences.Set(InTime, (int)MathF.Round(float.Lerp(SenseOfTime, isInTime ? 100 : 0, newest)));
        offBeats = isInTime ? 0 : offBeats + 1;
    }

    /// <summary>
    /// The bar that shows when to hit: in the first matches, and in practice. Afterwards it fades as the player learns to hit in time, goes when he can, and comes
    /// back when he misses. An ability may show it, too.
    /// </summary>
    private void ShowTimingBar()
    {
        LayWindows();
        var isOn = RemoteConfigService.Instance.RemoteConfigData.TimingBarOn == 1;
        var isBeginner = match.Fixture.MatchPlayed < MatchesWithBar || match.Fixture.mCurrentMatchType == MatchType.ePracticeModeMatch;
        var isBack = !isBeginner && offBeats >= OffBeatsInARow;
        var isThere = match.AtWork.View.Timing || isOn && (isBeginner || isBack || SenseOfTime < KnowsTheBeat);
        isBarLeaving = isOn && !isThere && Preferences.GetInt(BarHasLeft) == 0 && match.Fixture.MatchPlayed <= 2 * MatchesWithBar;
        if (isBarLeaving) Preferences.Set(BarHasLeft, 1);
        timing.Opacity = isBeginner || isBack || match.AtWork.View.Timing ? 1 : Math.Clamp(1 - (SenseOfTime - 50) / 40f, 0.5f, 1);
        timing.SetActive(isThere || isBarLeaving);
        timing.Note = isBarLeaving ? "WELL TIMED! THE BAR RETURNS WHEN YOU MISS" : WhoTakesPerfect() is { Length: > 0 } whose ? whose : isBack ? "OFF THE BEAT: LET GO ON GREEN" : "";
    }

    /// <summary>One sees where the good moments are before the ball comes.</summary>
    private void LayWindows()
    {
        match.StrokeTiming.UpdateTimingBasedOnBatBallConnectionPose();
        timing.ShowWindows(match.mBatsmanManager.mTimingRange.GetTimingPercentage(0));
    }

    /// <summary>A bar without green says whose doing that is.</summary>
    private string WhoTakesPerfect() => match.AtWork.Striker.Perfect > 0 ? ""
        : match.gearBoostManager.OfRival.FirstOrDefault(static boost => boost.mFuntionalityBoostType == FuntionalityBoostType.BadTiming) is { } boost
            ? "{ball} " + $"{boost.Name}: {boost.Does}".ToUpperInvariant() : "";

    private void LetBarLeave()
    {
        if (!isBarLeaving) return;
        isBarLeaving = false;
        timing.FadeTo(0, 0.6f).Then(() => timing.SetActive(false));
    }

    private static void PointAt(Widget control, string words, float above) =>
        VanishTextPopUp.Instance.ShowVanishTextPopUp(VanishingPopupItemTypes.ArrowDown, words, control.Middle + new Vector2(0, above));

    private void HideHints()
    {
        hand.StopAnim();
        arrow.SetActive(false);
        wayToBall.SetActive(false);
    }

    /// <summary>The stick shows by itself that it turns the shot.</summary>
    private IEnumerable<Wait> SwingStick()
    {
        var straight = DefaultShotAngle;
        hand.Show(stick.Knob, HandAnimTutorial.HandAnimType.Hand_Hold);
        foreach (var to in new[] { SwingOfStick, -SwingOfStick, SwingOfStick, 0 })
        {
            var from = shotAngle;
            for (var passed = 0f; passed < SecondsOfSwing; passed += Time.Delta)
            {
                if (stick.IsHeld || isScopeHeld || !left.IsActive)
                {
                    hand.StopAnim();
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
            SetDirection(angle);
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(shotAngle));
            stick.Value = new Vector2(sin, cos) * 0.8f;
        }
    }

    /// <summary>From the scope to the red ball, shorter and shorter until it covers it.</summary>
    private void LeadToBall()
    {
        var isSeen = dot.IsActive && scope.IsActive && match.AtWork.View is { ReadsPower: true, Dot: 1 };
        arrow.SetActive(isSeen && Help.NeedsArrow);
        (arrow.From, arrow.To) = (scope.At, dot.At);
        // Who needs no arrow any more still sees the way, as long as he aims by hand.
        wayToBall.SetActive(isSeen && !Help.NeedsArrow && isScopeHeld && !IsSwitchedToAuto);
        (wayToBall.From, wayToBall.To, wayToBall.Nearest) = (scope.At, dot.At, scope.Width / 2 * scope.Scale);
    }
}
