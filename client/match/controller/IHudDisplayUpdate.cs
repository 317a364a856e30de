using System.Numerics;

namespace Quorvale;

/// <summary>What the match tells the score strip at the top.</summary>
public interface IHudDisplayUpdate
{
    void OnYesBtnPressed();
    void OnNoBtnPressed();
    void ShowBattingShotFeedBackInHud(string timingText, Vector4 color, float power);
    void SetInitalData();
    void SetStrikers(CharacterId striker, CharacterId nonStriker);
    void SetBowler(CharacterId bowler);

    /// <param name="status">0 nothing, 1 an ordinary delivery with its speed, 2 a variation ball.</param>
    void ShowCurrentBallDeliveryStatus(int status, string icon, Vector4 color, string variation, float increment, bool up, int speed);

    void ShowRemaingWrongBall(int count);
    void SetBatterText(CharacterId batter);
    void DisplayTarget();
    void ShowHudDefault();
    void AbilityUpdateInHud();
    void AbilityValueImmediate(float fill);
    void AbilityValue(float fill);
    void SetCurrentBattingTeamScore(int runs, int wickets);
    void HideRunBallEquation();

    /// <summary>Plays a banner; <paramref name="callback"/> runs when it has ended, whatever happens to it.</summary>
    void UpdateScoreAnimation(ScoreAnimationType type, int runScored = 0, int extraRunsScored = 0, Action? callback = null, string text = "", float delay = 0);

    void ResetHud();
    void ResetCurrentScoreAnimationType();
    ScoreAnimationType GetNoBallAnimationType();
    ScoreAnimationType GetCurrentScoreAnimationType();
    void UpdateAnimationSpeed(float timeScale);
    void ShowPitchInfoHud(bool show);
}
