/*
 * Takes the place of a score display where there is none: calls that would show something do
 * nothing, and questions get fixed answers. Only UpdateScoreAnimation has an effect, because its
 * callback must still come for whoever waits for a banner to end.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A match without a score strip: banners end in a later frame.</summary>
public sealed class NoHud(Living owner) : IHudDisplayUpdate
{
    public void OnYesBtnPressed() { }
    public void OnNoBtnPressed() { }
    public void ShowBattingShotFeedBackInHud(string timingText, Vector4 color, float power) { }
    /// <summary>
    /// There is no tip to point at, so the caller gets the zero vector, as from GetHudPose.
    /// </summary>
    public Vector3 GetNoBallTipPose() => default;
    public void SetInitalData() { }
    public void SetStrikers(CharacterId striker, CharacterId nonStriker) { }
    public void SetBowler(CharacterId bowler) { }
    public void ShowCurrentBallDeliveryStatus(int status, string icon, Vector4 color, string variation, float increment, bool up, int speed) { }
    public void ShowRemaingWrongBall(int count) { }
    public void SetBatterText(CharacterId batter) { }
    public void EndOfOver() { }
    public void DisplayTarget() { }
    public void ShowHudDefault() { }
    public void AbilityUpdateInHud() { }
    public void EndOfFirstInnings() { }
    public void AbilityValueImmediate(float fill) { }
    public void AbilityValue(float fill) { }
    public void SetCurrentBattingTeamScore(int runs, int wickets) { }
    public void HideRunBallEquation() { }

    public void UpdateScoreAnimation(ScoreAnimationType type, int runScored = 0, int extraRunsScored = 0, int abilityRuns = 0,
        int bonusRun = 0, Action? callback = null, string text = "", float delay = 0)
    {
        // Only delay and callback count here; type, runs and text are ignored. Dropping the
        // callback would leave its caller waiting for good.
        if (callback != null) owner.After(delay, callback);
    }

    public void UpdateCountDownAnimation(string text) { }
    public void ResetHud() { }
    public void ResetCurrentScoreAnimationType() { }
    public ScoreAnimationType GetNoBallAnimationType() => ScoreAnimationType.NoBall_Right;
    public void UpdateHudBg() { }
    public Vector3 GetHudPose() => default;
    /// <summary>
    /// Always None, even while a callback from UpdateScoreAnimation is still pending, so this
    /// cannot be used to learn whether one is due.
    /// </summary>
    public ScoreAnimationType GetCurrentScoreAnimationType() => ScoreAnimationType.None;
    public void UpdateAnimationSpeed(float timeScale) { }
    public void ShowPitchInfoHud(bool show) { }
}
