using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// The scope over the red ball: the nearer their middles, the harder the shot.
public sealed partial class BattingControllerOptionC
{
    private const float LeastPower = 25, LockPower = 80;

    private float power, additionalPower;
    private int edgeZone;
    private bool isLockShown, isGliding, hasReachedRing;
    private float ringForCap = 1, powerCap = 100;
    private Vector2 dotInScope;

    private BattingTable Table => Tables.Get<BattingTable>("batting-controls");
    private bool IsSwitchedToAuto => autoAim.IsLit && !match.IsTutorial;

    private void OnCorssHairJoystickClicked()
    {
        isScopeHeld = wasScopeUsed = true;
        hasMovedScope = isGliding = hasReachedRing = false;
        scope.SetActive(true);
        scope.IsReading = true;
        scope.Opacity = 1;
        match.OnBattingControllerDown();
    }

    private void OnCorssHairJoystickMoved(Vector2 finger)
    {
        if (!isGliding) MoveScope(scope.At + finger * ((1 + ScopeGain / 100) / FingerShare));
    }

    private void OnCorssHairJoystickReleased()
    {
        if (!isScopeHeld) return;
        isScopeHeld = false;
        OnBattingPointerUp();
    }

    private void MoveScope(Vector2 to)
    {
        // A window around the place where balls can be hit.
        var (low, high) = (OnCanvas(new Vector3(-1.8f, -0.4f, -8.5f)), OnCanvas(new Vector3(1.8f, 2.4f, -8.5f)));
        scope.At = Vector2.Clamp(to, Vector2.Min(low, high), Vector2.Max(low, high));
        hasMovedScope = true;
    }

    /// <summary>The scope waits where most balls come.</summary>
    private void RestScope()
    {
        scope.SetActive(true);
        scope.Opacity = 0.55f;
        scope.Scale = Table.ScopeScale;
        scope.Power = 0;
        scope.IsReading = false;
        scope.At = OnCanvas(new Vector3(match.mBatsmanManager.GetStrikerBatsmanPos.X + (match.StrikerIsLefty ? -0.55f : 0.55f), 0.75f, -11));
    }

    /// <summary>The red ball shows where the delivery will be; it first seems to go on as if it did not turn.</summary>
    private void FollowBall()
    {
        var z = match.BallPosition.Z;
        if (!match.myBowlingDataUpdated || z > match.myBowlingData.whiteDotAppearenceTime || match.mCurrentGamePlayState < GamePlayState.eBowlerRunnerUp)
        {
            if (isGliding || isScopeHeld) CheckForPointerInPlace();
            return;
        }
        var goal = match.GetPredictedBallHitPos();
        if (!isDotPlaced)
        {
            isDotPlaced = true;
            dotAt = match.GetOffsetPoseFromPredictedPose();
            dot.SetActive(true);
            match.UpdateTimingBasedOnBatBallConnectionPose(battingTeam: true);
            timing.ShowWindows(match.mBatsmanManager.mTimingRange.GetTimingPercentage(z));
            dot.Scale = 1;
            powerCap = float.Lerp(Table.AutoAimMost, Table.AutoAimLeast, Math.Clamp(Vector3.Distance(dotAt, goal), 0, 1));
        }
        if (z <= match.myBowlingData.whiteDotMoveStartTime) dotAt = z > goal.Z ? Vector3.Lerp(dotAt, goal, Table.DotEase) : goal;
        dot.At = OnCanvas(dotAt);
        if (IsSwitchedToAuto && isScopeHeld) Glide();
        CheckForPointerInPlace();
        ShowWhenToHit(z);
        timing.Ball = match.mBatsmanManager.mTimingRange.GetTimingPercentage(z)[7];
    }

    /// <summary>Whether the ball lies in the scope; sets power and the quarter of the rim that it touches.</summary>
    private bool CheckForPointerInPlace()
    {
        edgeZone = 0;
        var radius = (Table.OuterZone * scope.Scale + dot.Width * dot.Scale) / 2;
        var inner = (Table.InnerZone * scope.Scale + dot.Width * dot.Scale) / 2;
        var off = scope.At - dot.At;
        var distance = off.Length();
        var isInside = scope.IsActive && dot.IsActive && distance <= radius;
        if (!isInside) power = LeastPower;
        else
        {
            if (distance > inner) edgeZone = (off.X < 0, off.Y > 0) switch { (true, true) => 2, (true, false) => 1, (false, true) => 3, _ => 4 };
            UpdateShotForceAmount(distance, inner);
        }
        if (!isScopeHeld) return isInside;
        scope.Power = !isInside ? 0 : edgeZone > 0 ? (int)LeastPower : (int)GetFinalHorizontalForce();
        return isInside;
    }

    private void UpdateShotForceAmount(float distance, float radius)
    {
        var relaxed = RelaxShare * radius;
        var (least, most) = match.mBatsmanManager.mStrikerBatsman!.Attribute.mBattingScopeForcePercentage;
        power = distance < relaxed ? 100 : least + (distance - radius) / (relaxed - radius) * (most - least);
        ringForCap = radius + (relaxed - radius) * (Math.Clamp(powerCap, least, most) - least) / MathF.Max(most - least, 1);
        if (IsSwitchedToAuto) power = MathF.Min(power, Table.AutoAimMost);
        power = MathF.Max(power, LeastPower);
        if (power >= (IsSwitchedToAuto ? powerCap : LockPower) && !isLockShown && isScopeHeld)
        {
            isLockShown = true;
            scope.Punch(1.15f, 0.2f);
        }
        else if (power <= LeastPower) isLockShown = false;
    }

    /// <summary>The full-power circle: smaller against a bowler of a higher level.</summary>
    private float RelaxShare
    {
        get
        {
            var behind = -match.GetBatsmanBowlerLevelDiff();
            if (behind <= 0) return 0.2f;
            var (least, most) = (Table.LevelLossLeast, Table.LevelLossMost);
            return 0.2f * MathF.Max(0.1f, 1 - (least + (behind - 1) / 13f * (most - least)) / 100);
        }
    }

    /// <summary>Auto-aim brings the scope to the ring around the ball where its power cap lies, and keeps it there.</summary>
    private void Glide()
    {
        isGliding = true;
        var (at, ball) = (scope.At, dot.At);
        var away = at - ball;
        Vector2 OnRing(Vector2 from) => from.Length() < 1e-5f ? ball : ball + Vector2.Normalize(from) * ringForCap;
        if (hasReachedRing) { MoveScope(OnRing(away)); return; }
        if (away.Length() <= ringForCap) return;
        var step = Vector2.Lerp(at, ball, Math.Clamp(7 * Time.RealDelta, 0, 1));
        hasReachedRing = (step - ball).Length() < ringForCap;
        MoveScope(hasReachedRing ? OnRing(step - ball) : step);
    }

    private void OnClickAutolockBtn()
    {
        autoAim.IsLit = !autoAim.IsLit;
        Preferences.Set("AutoCrosshairAimFeature", autoAim.IsLit ? 1 : 0);
        Say(true, autoAim.IsLit ? "AUTO-LOCK ON" : "AUTO-LOCK OFF", 1.5f);
    }

    private static Vector2 OnCanvas(Vector3 world)
    {
        if (Camera.Main is not { } camera) return default;
        var at = camera.ToScreen(world);
        return Game.Service<Canvases>().FromWindow(new Vector2(at.X, at.Y));
    }
}
