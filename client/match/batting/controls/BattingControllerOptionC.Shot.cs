using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// Where the shot goes, how high, and the moment of the hit.
public sealed partial class BattingControllerOptionC
{
    private float shotAngle;

    /// <summary>How far a key turns the shot in each frame, as the player has set it.</summary>
    private static float DegreesByKey => MathF.Max(SettingData.Instance.coneSensitivity, 10) / 30;

    private float DefaultShotAngle => match.mBatsmanManager.DefaultShotAngle;

    private void SetFinalDirectionAngel(float angle)
    {
        shotAngle = Angles.Wrap(angle);
        aim.mAngle = stick.Heading = shotAngle;
        aim.mIsInGapZone = match.mBatsmanManager.SeesGaps && match.mBatsmanManager.IsInGap(shotAngle);
        mBattingController.mGamePlayUIController!.ShowAim(shotAngle);
    }

    private float? warnedAt;
    private bool isOverTip;

    /// <summary>The beam is red: as long as a player is new, he reads why, and sees in green where it would be easier, while he can still turn it.</summary>
    private void WarnOfHardSide()
    {
        const int knowsRed = 12;
        const float green = 12;
        var isHard = left.IsActive && stick.IsActive && match.Fixture.GetCurrentMatchCount <= knowsRed && !match.IsTutorial
            && match.mCurrentGamePlayState <= GamePlayState.eBowlerThrowBall && aim.IsAgainstBall;
        tooHard.SetActive(isHard);
        // Above a tip for the keys that stand there.
        if (isHard && !Sticks.AreInHand && isOverTip != (VanishTextPopUp.Instance.Active || match.mGamePlayUIController.inGameFeedBackPanel.IsActive))
            tooHard.Place = Hand(48, (isOverTip = !isOverTip) ? 264 : 116);
        float? hard = isHard ? shotAngle : null;
        if (hard == warnedAt) return;
        warnedAt = hard;
        var turn = isHard ? mBattingFeedbackController.TurnToEasierSide(shotAngle) : null;
        aim.Goal = turn is { } by ? (Angles.Wrap(shotAngle + by), green) : null;
        tooHard.Text = "HARD TO HIT THERE" + (turn is { } way ? ": TURN TO THE GREEN" + BattingFeedbackController.KeyFor(way) : "");
    }

    /// <summary>The stroke is on its way: what the hands still do to their controls belongs to no ball.</summary>
    private bool HasPlayed => match.ShotRecord.myBattingDataUpdated;

    private void OnJoystrickShotDirectionDrag(Vector2 value)
    {
        if (HasPlayed) return;
        if (value.Length() > 0.14f) SetFinalDirectionAngel(float.RadiansToDegrees(MathF.Atan2(value.X, value.Y)));
        match.Ball.Moments.Note(BallMoment.Turned);
        TellCoachOfDirection();
    }

    /// <summary>Farther than a tap, the stick stays where it was put; a tap takes the direction back.</summary>
    private void OnJoystickShotDirectionPointerUp(Vector2 value)
    {
        if (HasPlayed) return;
        if (value.Length() > 0.14f) stick.Value = Vector2.Normalize(value);
        // Nobody takes back by a click what he doesn't see there.
        else if (stick.IsUnseen) AskForBall();
        else
        {
            stick.Value = Vector2.Zero;
            SetFinalDirectionAngel(DefaultShotAngle);
        }
    }

    /// <summary>Arrow keys turn the shot while the mouse aims, and a gamepad's stick says it at once; Shift lofts it, T lets the scope find the ball.</summary>
    private void TurnByKeys()
    {
        if (match.IsHeld) return;
        var host = Game.Current.Host;
        if (loft is { IsActive: true, TakesInput: true } && host.KeysPressed.Contains(Key.Shift)) loft.Click();
        if (autoAim.IsActive && host.KeysPressed.Contains(Key.T)) autoAim.Click();
        if (!MayTurn) return;
        if (host.Gamepad.Stick is var lean && lean != default)
        {
            hasUsedStick = true;
            OnJoystrickShotDirectionDrag(lean);
            stick.Value = Vector2.Normalize(lean);
            return;
        }
        var turn = (host.KeysHeld.Contains(Key.Right) || host.KeysHeld.Contains(Key.D) ? 1
            : 0) - (host.KeysHeld.Contains(Key.Left) || host.KeysHeld.Contains(Key.A) ? 1 : 0)
            + turnHint.HeldCap switch { 0 => -1, 1 => 1, _ => 0 };
        if (turn != 0) Turn(turn * DegreesByKey);
    }

    /// <summary>A swipe gives the direction by itself; without a mouse the keys do.</summary>
    private bool MayTurn => !HasPlayed && (stick.IsActive || IsSwipe && left.IsActive);

    private void Turn(float degrees)
    {
        hasUsedStick = true;
        SetFinalDirectionAngel(shotAngle + degrees);
        match.Ball.Moments.Note(BallMoment.Turned);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(shotAngle));
        stick.Value = new Vector2(sin, cos);
        TellCoachOfDirection();
    }

    private void OnClickLoftBtn()
    {
        if (HasPlayed || !match.AtWork.Striker.CanLift) return;
        loft.IsLit = !loft.IsLit;
        if (loft.IsLit) match.Ball.Moments.Note(BallMoment.Lofted);
        else match.Ball.Moments.Forget(BallMoment.Lofted);
        hand.StopAnim();
        ShowLoft(loft.IsLit);
        scope.Tween(0, loft.IsLit ? 360 : -360, 0.2f, turn => scope.Turn = turn).Then(() => scope.Turn = 0);
        loft.CancelTweens();
        loft.Punch(1.3f, 0.18f);
        if (!loft.IsLit) return;
        if (match.IsTutorial) HapticsController.CallOneShotHaptics(HapticsEvent.TutorialHaptics);
        Course?.Tell(CourseMoment.Lofted);
    }

    private void ShowLoft(bool isLofted)
    {
        mBattingController.mGamePlayUIController!.mMinimapController.UpdateMinimapArrowImgColor(isLofted);
        match.Sight.ActivateLoftVfx(isLofted);
        scope.ScaleTo(ScopeScale, 0.2f);
    }

    private void OnBattingPointerUp()
    {
        if (Course?.TakesRelease() == true)
        {
            scope.IsReading = false;
            return;
        }
        if (match.IsHeld)
        {
            RestScope();
            return;
        }
        ResetAutoAimRelatedData();
        switch (match.mCurrentGamePlayState)
        {
            case GamePlayState.eBowlingControlSelection or GamePlayState.eBowlerRunnerUp or GamePlayState.eBowlerAboutToThrowBall:
                // Whoever only touched his stick has not tried to hit.
                var hasTried = IsSwipe || hasMovedScope;
                if (hasTried) match.Shot.OnBattingControllerUp(true, edgeZone);
                if (!IsSwipe) RestScope();
                // The ball is still to come: he can take the stick again.
                if (!IsSwipe && IsNewcomer) hand.Show(HeldToAim, HandAnimTutorial.HandAnimType.Hand_Hold);
                if (!hasTried) break;
                guide.Bar.Stop("TOO EARLY");
                mBattingFeedbackController.ShowFeedbackOnTryToHitBeforeBallThrow();
                break;
            case GamePlayState.eBowlerThrowBall:
                var isInside = CheckForPointerInPlace();
                isOutOfScopeWhenShotHit = !isInside;
                isInside |= Preferences.GetInt(Constants.PlayerPrefNames.OutOfScopeFeatureStatus, 1) == 0;
                if (isInside)
                {
                    dotInScope = (ballPointer.At - scope.At) / ScopeScale;
                    Scatter();
                }
                lesson.Learn();
                match.Shot.OnBattingControllerUp(!isInside, edgeZone);
                Leave();
                break;
        }
    }

    /// <summary>A batter's technique keeps the shot near its aim, and always within the part of the ground that was meant.</summary>
    private void Scatter()
    {
        // A swipe says the direction in the last moment, so less is left to chance.
        var technique = match.mBatsmanManager.GetStrikerTechniqueAngle * (IsSwipe ? 0.3f : 1);
        var (from, to) = Zones.GetZoneLimitAngle(Zones.GetZoneIdBasedOnAngle(shotAngle));
        if (from > to) (from, to) = shotAngle > 345 ? (from, to + 360) : (from - 360, to);
        shotAngle = Angles.Wrap(match.Chance.Float(MathF.Max(shotAngle - technique, from), MathF.Min(shotAngle + technique, to)));
    }
}
