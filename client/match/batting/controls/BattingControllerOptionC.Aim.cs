using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// The scope over the red ball: the nearer their middles, the harder the shot.
public sealed partial class BattingControllerOptionC
{
    private const float LeastPower = 25, LockPower = 80, BehindStumps = -14.2f;

    /// <summary>Degrees that the red ball turns in each frame: it catches the eye.</summary>
    private const float DotSpin = 5;

    private const float LargeDot = 2;

    private float power;
    private int edgeZone;
    private bool isLockShown;
    private Vector2 dotInScope;

    private BattingTable Table => Tables.Get<BattingTable>("batting-controls");

    public bool IsScopeHeld => isScopeHeld;

    private void OnCorssHairJoystickClicked()
    {
        // The stroke is played, and the stick on its way out.
        if (match.mCurrentGamePlayState > GamePlayState.eBowlerThrowBall || match.ShotRecord.myBattingDataUpdated) return;
        (isScopeHeld, mIsScopeActivated, isAtRest) = (true, true, false);
        match.Ball.Moments.Note(BallMoment.Held);
        hand.StopAnim();
        if (Help.NeedsWords) VanishTextPopUp.Instance.HideAllPopUp();
        (hasMovedScope, scopeTakenAt) = (false, scope.At);
        ResetAutoAimRelatedData();
        scope.SetActive(true);
        ReadPower();
        scope.Opacity = 1;
        TellOfLateBall();
        match.Shot.OnBattingControllerDown();
        Course?.OnCrosshairJoystickTouch();
    }

    private void OnCorssHairJoystickMoved(Vector2 finger)
    {
        if (!isGliding && Course?.Now.IsFixed != true) UpdateControlPointerPos(scope.At + finger * (isLedByMouse ? MouseGain : 1 + ScopeValue / 100));
    }

    private void OnCorssHairJoystickReleased()
    {
        if (!isScopeHeld) return;
        isScopeHeld = false;
        match.Ball.Moments.Note(BallMoment.LetGo);
        if (IsSwitchedToAuto) match.Ball.Moments.Note(BallMoment.Aided);
        if (!IsSwipe) OnBattingPointerUp();
        else Course?.Tell(CourseMoment.LetGo);
    }

    private void UpdateControlPointerPos(Vector2 to)
    {
        var (low, high) = Window;
        scope.At = Vector2.Clamp(to, low, high);
        // No hand is quite still when it clicks.
        hasMovedScope |= Vector2.Distance(scope.At, scopeTakenAt) > SteadyHand;
    }

    /// <summary>Around the place where balls can be hit, down to the lower edge: some hardly rise.</summary>
    private (Vector2 Low, Vector2 High) Window
    {
        get
        {
            var (low, high) = (OnCanvas(new Vector3(-1.8f, -1, -8.5f)) with { Y = 0 }, OnCanvas(new Vector3(1.8f, 2.4f, -8.5f)));
            return (Vector2.Min(low, high), Vector2.Max(low, high));
        }
    }

    /// <summary>The scope waits where most balls come.</summary>
    private void RestScope()
    {
        scope.SetActive(true);
        scope.Opacity = 0.55f;
        scope.Scale = ScopeScale;
        scope.IsAllFull = match.AtWork.Striker.FullCircle >= 1;
        scope.Aim(false);
        scope.IsReading = PowerReading.HasBar;
        restsAt = new Vector3(match.mBatsmanManager.GetStrikerBatsmanPos.X + (match.StrikerIsLefty ? -0.55f : 0.55f), 0.75f, -11);
        scope.At = ScopesRest;
        ShowWhatWeakens();
    }

    private Vector3 restsAt;

    /// <summary>Nobody has led it anywhere yet.</summary>
    private bool isAtRest;

    /// <summary>In the first ball the camera still comes closer.</summary>
    private void KeepAtRest()
    {
        isAtRest &= match.mCurrentGamePlayState <= GamePlayState.eBowlingControlSelection && scope.IsActive;
        if (!isAtRest) return;
        scope.At = ScopesRest;
        PutBesideScope(weakened);
    }

    /// <summary>A number tells of a ball that is seen. The bar stands there from the beginning, unless the bowler has taken its sense away.</summary>
    private void ReadPower() => scope.IsReading = match.AtWork.View.ReadsPower && (ballPointer.IsActive || PowerReading.HasBar);

    private Vector2 ScopesRest => OnCanvas(restsAt);

    /// <summary>Beside the scope, until it is taken: a ball of the other side's that leaves it less.</summary>
    private void ShowWhatWeakens()
    {
        var boost = match.gearBoostManager.OfRival.FirstOrDefault(static each =>
            each.mAttributeBoostType is AttributeBoostType.LowScopePower or AttributeBoostType.ScopeSize);
        weakened.SetActive(boost != null);
        weakened.Text = boost?.Does.ToUpperInvariant() ?? "";
        PutBesideScope(weakened);
    }

    /// <summary>Away from the batter: below the scope are his feet, and the ball.</summary>
    private void PutBesideScope(Label words)
    {
        (words.At, var pivot) = BesideScope;
        words.Pivot = new Vector2(pivot, 0.5f);
    }

    /// <summary>Where words begin that stand there, and with which of their ends.</summary>
    public (Vector2 At, float Pivot) BesideScope =>
        (scope.At + new Vector2((match.StrikerIsLefty ? -1 : 1) * (scope.Width / 2 * scope.Scale + 44), 0), match.StrikerIsLefty ? 1 : 0);

    /// <summary>
    /// The better the bowler, the later one sees where his ball will be. Whoever holds his scope and finds
    /// nothing to aim at is told so, until he knows it.
    /// </summary>
    private void TellOfLateBall()
    {
        const string told = "LateBallTold";
        const int enough = 10;
        const float release = 11.5f;
        var isNew = !ballPointer.IsActive && match.Delivery.DotSeenFrom < release && !match.IsTutorial && !lesson.IsOn
            && match.AtWork.View is { Dot: 1, Marker: true } && Preferences.GetInt(told) < enough;
        weakened.SetActive(isNew);
        if (!isNew) return;
        weakened.Text = "RED BALL COMES LATE: WATCH THE PITCH";
        PutBesideScope(weakened);
        Preferences.Set(told, Preferences.GetInt(told) + 1);
    }

    /// <summary>Where the stroke goes for which the good moments are shown.</summary>
    private ZoneId foreseenWay;

    /// <summary>The red ball shows where the delivery will be; it first seems to go on as if it did not turn.</summary>
    private void FollowBall()
    {
        if (isOutOfScopeWhenShotHit) return;
        var z = match.BallPosition.Z;
        if (match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && z < BehindStumps && left.IsActive)
        {
            Leave();
            return;
        }
        if (!match.Delivery.myBowlingDataUpdated || z > match.Delivery.myBowlingData.whiteDotAppearenceTime
            || match.mCurrentGamePlayState < GamePlayState.eBowlerRunnerUp)
        {
            if (match.IsTutorial && ballPointer.IsActive && match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection) KeepTarget();
            // A pupil without a mouse finds the ball that stands there, too.
            if (IsSwitchedToAuto && isScopeHeld && ballPointer.IsActive && scope.IsActive) CheckAndAutoMoveCrosshair();
            if (isGliding || isScopeHeld) CheckForPointerInPlace();
            return;
        }
        var goal = match.Trajectory.GetPredictedBallHitPos();
        if (!isDotPlaced) PlaceDot(z);
        // Another stroke meets the ball elsewhere. For a swipe all of them are foreseen, and what is played is judged.
        else if (!IsSwipe && !match.ShotRecord.myBattingDataUpdated && Zones.GetZoneIdBasedOnAngle(shotAngle) is var turned && turned != foreseenWay)
        {
            foreseenWay = turned;
            guide.Foresee(z);
        }
        if (match.IsTutorial || match.AtWork.View.DotKnowsWay) dotAt = goal;
        else if (z <= match.Delivery.myBowlingData.whiteDotMoveStartTime)
            dotAt = z > goal.Z ? Vector3.Lerp(dotAt, goal, match.Delivery.GetLerpRateFromSpeedValue()) : goal;
        ballPointer.At = TargetFor(dotAt);
        ballPointer.Turn -= DotSpin;
        ShowRedDotMoveArrowAssist();
        ShowDecoys(z);
        way.SetActive(match.AtWork.View.Arrow);
        (way.At, way.Way) = (ballPointer.At, TargetFor(goal) - ballPointer.At);
        if (IsSwitchedToAuto && isScopeHeld) CheckAndAutoMoveCrosshair();
        CheckForPointerInPlace();
        ShowWhenToHit(z);
        guide.Follow(z);
    }

    private void PlaceDot(float z)
    {
        isDotPlaced = true;
        match.Ball.Moments.Note(BallMoment.DotShown);
        dotAt = match.Trajectory.GetOffsetPoseFromPredictedPose();
        ballPointer.SetActive(true);
        if (isScopeHeld)
        {
            ReadPower();
            weakened.SetActive(false);
        }
        ShowInHaze();
        foreseenWay = Zones.GetZoneIdBasedOnAngle(shotAngle);
        guide.Foresee(z);
        // In his first matches whoever has missed the ball gets a larger one.
        ballPointer.Scale = Help.NeedsArrow && match.Fixture.IsLocalBotMatch ? LargeDot : 1;
        CalculateCurrentPowerCapForAutoLock();
    }

    /// <summary>In a haze the red ball is seen for a moment, if the bowler has just set off; then it is gone.</summary>
    private void ShowInHaze()
    {
        var seen = match.AtWork.View.Dot;
        ballPointer.Opacity = seen;
        if (seen == 1 || match.mCurrentGamePlayState != GamePlayState.eBowlerRunnerUp) return;
        ballPointer.Opacity = 1;
        ballPointer.FadeTo(seen, 0.4f);
    }

    /// <summary>Bowlers who throw several balls show as many red ones. Where the ball splits, it grows on its way.</summary>
    private void ShowDecoys(float ballZ)
    {
        var view = match.AtWork.View;
        if (view.DotGrows) ballPointer.Scale = 0.1f + 1.2f * (12 - MathF.Max(ballZ, -8.5f)) / 20.5f;
        if (!view.ReadsPower) scope.IsReading = false;
        Show(decoys[0], view.FalseDot);
        Show(decoys[1], view.OtherFalseDot);

        void Show(ScopeDot decoy, Vector3? place)
        {
            decoy.SetActive(ballPointer.IsActive && place.HasValue);
            if (place is { } at) (decoy.At, decoy.Scale, decoy.Turn) = (TargetFor(at), ballPointer.Scale, ballPointer.Turn);
        }
    }

    private void HideDecoys()
    {
        foreach (var decoy in decoys) decoy.SetActive(false);
        way.SetActive(false);
    }

    /// <summary>Whether the ball lies in the scope; sets power and the quarter of the rim that it touches.</summary>
    private bool CheckForPointerInPlace()
    {
        edgeZone = 0;
        // The scope leaps when it has found the ball: that makes no stroke harder.
        var (scale, dot) = (ScopeScale, ballPointer.Width * ballPointer.Scale);
        var (radius, inner) = ((Table.OuterZone * scale + dot) / 2, (Table.InnerZone * scale + dot) / 2);
        var off = scope.At - ballPointer.At;
        var distance = off.Length();
        if (ballPointer.IsActive) scope.UpdateCrosshairColorBasedOnRedDotDistance(distance, radius, 2.5f * radius);
        var isInside = scope.IsActive && ballPointer.IsActive && distance <= radius;
        if (!isInside) (power, isLockShown) = (LeastPower, false);
        else
        {
            if (distance > inner) edgeZone = (off.X < 0, off.Y > 0) switch { (true, true) => 2, (true, false) => 1, (false, true) => 3, _ => 4 };
            UpdateShotForceAmount(distance, inner);
        }
        if (!isScopeHeld && !(IsSwipe && mIsScopeActivated)) return isInside;
        // Near the rim the bat finds only its edge, however much power the arm would have.
        scope.Aim(isInside, edgeZone, GetFinalHorizontalForce());
        if (Camera.Main is { } camera) scope.BallAt = camera.ToCanvas(match.BallPosition);
        return isInside;
    }

    private void UpdateShotForceAmount(float distance, float radius)
    {
        var striker = match.AtWork.Striker;
        var (relaxed, least, most) = (striker.FullCircle * radius, striker.Rim, striker.Middle);
        power = BattingTable.PowerAt(distance, (radius, relaxed), (least, most));
        ringForCap = radius + (relaxed - radius) * (Math.Clamp(powerCap, least, most) - least) / MathF.Max(most - least, 1);
        power = MathF.Max(power, LeastPower);
        // Bat and pitch add to what he has hit, the least shot included.
        power *= striker.Power;
        if (IsSwitchedToAuto) power = MathF.Min(power, AutoPower.Most);
        if (power >= (IsSwitchedToAuto ? powerCap : LockPower) && !isLockShown && isScopeHeld)
        {
            isLockShown = true;
            scope.Punch(1 + 0.3f / ScopeScale, 0.2f).InRealTime();
            if (isGliding) autoWord.Punch(2, 0.2f).After(0.3f).InRealTime();
            HapticsController.CallOneShotHaptics(match.IsTutorial ? HapticsEvent.BattingTutorialOnCrossHairConnectStep : HapticsEvent.OnCrosshairLock);
        }
        else if (power <= LeastPower * striker.Power) isLockShown = false;
    }

    /// <summary>Share of its full size. A bowler's ball can make it smaller.</summary>
    private float ScopeScale => Table.ScaleFor(match.Striker.GetCharacterData.mBattingClass, loft.IsLit && !match.IsTutorial) * match.AtWork.Striker.ScopeSize;

    /// <summary>Where a ball is seen that comes there. However low it is, the scope that covers it lies within the picture.</summary>
    private Vector2 TargetFor(Vector3 world)
    {
        const float aboveEdge = 10;
        var at = OnCanvas(world);
        return at with { Y = MathF.Max(at.Y, scope.Width / 2 * ScopeScale + aboveEdge) };
    }

    private static Vector2 OnCanvas(Vector3 world)
    {
        if (Camera.Main is not { } camera) return default;
        var at = camera.ToScreen(world);
        return Game.Service<Canvases>().FromWindow(new Vector2(at.X, at.Y));
    }
}
