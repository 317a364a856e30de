using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// Auto-aim: while the yellow stick is held, the scope goes to the ball by itself. The shot is never as hard as with a steady hand.
public sealed partial class BattingControllerOptionC
{
    private const string Chosen = "AutoCrosshairAimFeature", Introduced = "AutoCrosshairAimIntroText";

    /// <summary>Canvas units over the scope: the power stands between them.</summary>
    private const float AbovePower = 124;

    private bool isGliding, hasReachedRing;
    private float ringForCap = 1, powerCap = 100;

    public static bool HasChosenAutoAim => Preferences.GetInt(Chosen) == 1;

    private bool IsSwitchedToAuto => autoAim.IsLit || isHeldByKey || isAutoAimTaught;

    /// <summary>The scope has come as near to the ball as auto-aim brings it.</summary>
    public bool HasFoundBall => IsSwitchedToAuto && isGliding && (scope.At - ballPointer.At).Length() <= ringForCap + 1;

    private (float Most, float Least) AutoPower => Table.AutoPower;

    private void SetAutolockBtnState(bool isOn, bool isForced = false)
    {
        if (isOn == autoAim.IsLit && !isForced) return;
        autoAim.IsLit = isOn;
        autoAim.Text = isOn ? $"AUTO-AIM ON: {(int)AutoPower.Most}% POWER" : "AUTO-AIM OFF: 100% POWER";
        if (!match.IsTutorial) Preferences.Set(Chosen, isOn ? 1 : 0);
        // Who holds his scope meanwhile leads it again himself.
        if (!isOn) ResetAutoAimRelatedData();
        autoAim.CancelTweens();
        autoAim.Punch(1.5f, 0.18f);
    }

    private void OnClickAutolockBtn()
    {
        if (match.IsTutorial) return;
        SetAutolockBtnState(!autoAim.IsLit);
        if (!autoAim.IsLit || !CheckAndShowAutoAimVanishingPopup()) mBattingFeedbackController.ShowAutoLockFeedBackText(autoAim.IsLit);
    }

    /// <summary>What auto-aim does is told once.</summary>
    private bool CheckAndShowAutoAimVanishingPopup()
    {
        if (match.IsTutorial || Preferences.GetInt(Introduced) != 0) return false;
        Preferences.Set(Introduced, 1);
        Say(true, Sticks.InWords($"HOLD THE STICK: THE SCOPE FINDS THE BALL, AT UP TO {(int)AutoPower.Most}% POWER"), 3);
        return true;
    }

    /// <summary>Whoever cannot find the ball in his first match gets help unasked.</summary>
    private void CheckForAutoAimAssistOnAfterNoOverlap()
    {
        if (match.Fixture.mCurrentMatchType != MatchType.eLocalBotMatchOutdoor_BotBatFirst || autoAim.IsLit || Preferences.GetInt(Introduced) != 0) return;
        if (!isOutOfScopeWhenShotHit && power >= 50) return;
        SetAutolockBtnState(true);
        CheckAndShowAutoAimVanishingPopup();
    }

    /// <summary>The farther the ball turns, the less auto-aim gives.</summary>
    private void CalculateCurrentPowerCapForAutoLock() =>
        powerCap = float.Lerp(AutoPower.Most, AutoPower.Least, Math.Clamp(Vector3.Distance(dotAt, match.Trajectory.GetPredictedBallHitPos()), 0, 1));

    private void ResetAutoAimRelatedData()
    {
        isGliding = hasReachedRing = false;
        autoWord.SetActive(false);
    }

    /// <summary>Brings the scope to the ring around the ball where its power cap lies, and keeps it there.</summary>
    private void CheckAndAutoMoveCrosshair()
    {
        if (!isGliding)
        {
            isGliding = true;
            autoWord.SetActive(true);
            autoWord.Scale = 0.01f;
            autoWord.ScaleTo(1, 0.2f).With(Eases.BackOut).InRealTime();
        }
        autoWord.At = scope.At + new Vector2(0, scope.Width * scope.Scale / 2 + AbovePower);
        var (at, ball) = (scope.At, ballPointer.At);
        var away = at - ball;
        Vector2 OnRing(Vector2 from) => from.Length() < 1e-5f ? ball : ball + Vector2.Normalize(from) * ringForCap;
        if (hasReachedRing) { UpdateControlPointerPos(OnRing(away)); return; }
        if (away.Length() <= ringForCap) return;
        var step = Vector2.Lerp(at, ball, Math.Clamp(7 * Time.RealDelta, 0, 1));
        hasReachedRing = (step - ball).Length() < ringForCap;
        UpdateControlPointerPos(hasReachedRing ? OnRing(step - ball) : step);
    }
}
