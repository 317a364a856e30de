using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The red ball shows where the delivery will be at the bat. At first it seems to go on as if it did not turn; and bowlers can show false ones beside it.
/// </summary>
public sealed class RedBall : BattingPart
{
    private const float BehindStumps = -14.2f;

    /// <summary>Degrees that it turns in each frame: it catches the eye.</summary>
    private const float Spin = 5;

    private const float Large = 2;

    private readonly ScopeDot[] decoys;
    private readonly WayArrow way;

    private bool isPlaced;
    private Vector3 place;

    /// <summary>Where the stroke goes for which the good moments are shown.</summary>
    private ZoneId foreseenWay;

    /// <summary>In the first lessons it lies beside the way of the ball, so that the scope has somewhere to go.</summary>
    private Vector2 besideBall;

    public RedBall(BattingControllerOptionC controls) : base(controls)
    {
        var stage = controls.Object;
        Dot.SetParent(stage);
        Dot.Place = Place.BottomLeft(width: 72, height: 72).About(0.5f, 0.5f);
        decoys = [new ScopeDot(stage) { Place = Dot.Place, Name = "decoy" }, new ScopeDot(stage) { Place = Dot.Place, Name = "decoy" }];
        way = new WayArrow(stage);
    }

    /// <summary>How far the ball still turns away from where it is seen.</summary>
    public float TurnToCome => Vector3.Distance(place, Trajectory.GetPredictedBallHitPos());

    public void BeginBall() => isPlaced = false;

    public void Follow()
    {
        if (Controls.HasMissed) return;
        var z = BallPosition.Z;
        if (mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && z < BehindStumps && Keys.Left.IsActive)
        {
            Controls.Leave();
            return;
        }
        if (!Delivery.myBowlingDataUpdated || z > Delivery.myBowlingData.whiteDotAppearenceTime || mCurrentGamePlayState < GamePlayState.eBowlerRunnerUp)
        {
            if (IsTutorial && Dot.IsActive && mCurrentGamePlayState == GamePlayState.eBowlingControlSelection) KeepTarget();
            // A pupil without a mouse finds the ball that stands there, too.
            if (AutoAim.IsOn && Hand.IsHolding && Dot.IsActive && Scope.IsActive) AutoAim.Glide();
            if (AutoAim.IsGliding || Hand.IsHolding) Overlap.Read();
            return;
        }
        var goal = Trajectory.GetPredictedBallHitPos();
        if (!isPlaced) Appear(z);
        // Another stroke meets the ball elsewhere. For a swipe all of them are foreseen, and what is played is judged.
        else if (!IsSwipe && !Controls.HasPlayed && Zones.GetZoneIdBasedOnAngle(Steering.Angle) is var turned && turned != foreseenWay)
        {
            foreseenWay = turned;
            Guide.Foresee(z);
        }
        if (IsTutorial || AtWork.View.DotKnowsWay) place = goal;
        else if (z <= Delivery.myBowlingData.whiteDotMoveStartTime)
            place = z > goal.Z ? Vector3.Lerp(place, goal, Delivery.GetLerpRateFromSpeedValue()) : goal;
        Dot.At = Seen(place);
        Dot.Turn -= Spin;
        Hints.ShowWayToBall();
        ShowDecoys(z);
        way.SetActive(AtWork.View.Arrow);
        (way.At, way.Way) = (Dot.At, Seen(goal) - Dot.At);
        if (AutoAim.IsOn && Hand.IsHolding) AutoAim.Glide();
        Overlap.Read();
        HitMoment.Call(z);
        Guide.Follow(z);
    }

    private void Appear(float z)
    {
        isPlaced = true;
        Ball.Moments.Note(BallMoment.DotShown);
        place = Trajectory.GetOffsetPoseFromPredictedPose();
        Dot.SetActive(true);
        if (Hand.IsHolding)
        {
            Overlap.ShowPower();
            Note.Hide();
        }
        ShowInHaze();
        foreseenWay = Zones.GetZoneIdBasedOnAngle(Steering.Angle);
        Guide.Foresee(z);
        // In his first matches whoever has missed the ball gets a larger one.
        Dot.Scale = Help.NeedsArrow && Fixture.IsLocalBotMatch ? Large : 1;
        AutoAim.LimitPower();
    }

    /// <summary>In a haze it is seen for a moment, if the bowler has just set off; then it is gone.</summary>
    private void ShowInHaze()
    {
        var seen = AtWork.View.Dot;
        Dot.Opacity = seen;
        if (seen == 1 || mCurrentGamePlayState != GamePlayState.eBowlerRunnerUp) return;
        Dot.Opacity = 1;
        Dot.FadeTo(seen, 0.4f);
    }

    /// <summary>Bowlers who throw several balls show as many red ones. Where the ball splits, it grows on its way.</summary>
    private void ShowDecoys(float ballZ)
    {
        var view = AtWork.View;
        if (view.DotGrows) Dot.Scale = 0.1f + 1.2f * (12 - MathF.Max(ballZ, -8.5f)) / 20.5f;
        if (!view.ReadsPower) Scope.IsReading = false;
        Show(decoys[0], view.FalseDot);
        Show(decoys[1], view.OtherFalseDot);

        void Show(ScopeDot decoy, Vector3? place)
        {
            decoy.SetActive(Dot.IsActive && place.HasValue);
            if (place is { } at) (decoy.At, decoy.Scale, decoy.Turn) = (Seen(at), Dot.Scale, Dot.Turn);
        }
    }

    public void HideDecoys()
    {
        foreach (var decoy in decoys) decoy.SetActive(false);
        way.SetActive(false);
    }

    public void Hide()
    {
        if (Dot.ActiveSelf) Ball.Moments.Note(BallMoment.DotGone);
        Dot.SetActive(false);
    }

    /// <summary>A pupil sees before the bowler runs where the next ball will be.</summary>
    public void PlaceTarget(CourseStep step)
    {
        Dot.SetActive(true);
        Dot.Scale = 1;
        besideBall = step.DotAt > 0 ? BattingCourse.Instance.RedDotInitialPos[step.DotAt - 1] : Vector2.Zero;
        KeepTarget();
    }

    /// <summary>The camera still comes closer: the ball stays where it will be.</summary>
    private void KeepTarget() => Dot.At = Seen(Trajectory.GetPredictedBallHitPos()) + besideBall;

    /// <summary>Where a ball is seen that comes there. However low it is, the scope that covers it lies within the picture.</summary>
    private Vector2 Seen(Vector3 world)
    {
        const float aboveEdge = 10;
        var at = OnCanvas(world);
        return at with { Y = MathF.Max(at.Y, Scope.Width / 2 * Overlap.ScopeScale + aboveEdge) };
    }
}
