/*
 * Chooses where the match goes after the ability phase and keeps ability effects in step with the
 * ball. OnAbilityTimerFinish reads the two trigger flags to pick the next game state,
 * StartEffectsOfShot starts and stops effects for a shot, and ClearAbilities takes abilities away
 * once the ball is decided or at rest. The effects themselves live in mAbilityManager, where the
 * boolean argument picks the side: true for batting, false for bowling.
 */
using Quorvale.Engine;

namespace Quorvale;

// When abilities are offered, shown, started and taken away again. What each does is its own.
public sealed partial class PhysicsSceneManager
{
    private bool isBattingAbilityTriggered, isBowlingAbilityTriggered, isBattingAblilityClicked, isBowlingAblilityClicked;
    private bool isBonusRunRelatedAbilityTriggered;

    public bool ShowAbilityForPlayer(bool aIsBatsman) => false;

    public void OnAbilityTimerFinish()
    {
        mGamePlayUIController.playerControllerType?.OnAbilityTimerFinish();
        // Batting goes first when both flags are set; with neither, the bowler goes on to choose
        // his delivery. A lesson passes no wait, a match passes 1.
        WaitAndChangeState(isBattingAbilityTriggered ? GamePlayState.eTriggerBattingAbility
            : isBowlingAbilityTriggered ? GamePlayState.eTriggerBowlingAbility : GamePlayState.eBowlingControlSelection, IsTutorial ? 0 : 1);
    }

    private bool CheckForClassIntroduction() => false;

    private IEnumerable<Wait> PlayConsumableCommentary()
    {
        // Nothing is waited for: the state changes as soon as the routine takes its first step.
        ChangeStateBasedOnCondition(0);
        yield break;
    }

    private IEnumerable<Wait> OnBotAbility(bool random, float delay)
    {
        yield break;
    }

    private void ShowAbility() => SetCurrentGamePlayState(GamePlayState.eBowlingControlSelection);

    private void UpdateBattingAbilityStatus() => isBattingAbilityTriggered = false;

    /// <summary>
    /// Kept as a flag because ShowDecision clears the abilities before OnDroneCutSceneFinished
    /// asks: with a bonus ability the wait there is 1.5 instead of 0.5 seconds.
    /// </summary>
    private void CheckForBonusRunRelatedAbilityActiveStatus() => isBonusRunRelatedAbilityTriggered = mAbilityManager.GetCurrentBattingAbilityType()
        is AbilityType.eDoubleScore or AbilityType.eSprint or AbilityType.eSupercharge or AbilityType.eBonus;

    /// <summary>Walls and nets of the bowling side keep the ball from the scoring zones, unless the batter shouts them down.</summary>
    private void CheckForCollisionAllowIfAbilityTrigger() => mScoreManager.SetAllTriggerStatus(
        mAbilityManager.GetCurrentBowlingAbilityType() is not (AbilityType.eWalls or AbilityType.eNets)
        || mAbilityManager.GetCurrentBattingAbilityType() == AbilityType.eSonicBoom);

    private void StartEffectsOfShot()
    {
        if (mAbilityManager.GetCurrentBattingAbilityType() is AbilityType.ePowerShot or AbilityType.eIgnite or AbilityType.eScatter or AbilityType.eSonicBoom)
            mAbilityManager.StartAbilityEffect(true);
        StopBattingEffect(AbilityType.eSpectralStumps, AbilityType.eNoYorker);
        StopBowlingEffect(AbilityType.eSuperSonic, AbilityType.ePitchMarkerDisable, AbilityType.eDelusion, AbilityType.eWiden, AbilityType.eGumraah);
        if (mAbilityManager.GetCurrentBowlingAbilityType() == AbilityType.eStatic) mAbilityManager.StartAbilityEffect(false);
    }

    /// <summary>After a wide the batter keeps his ability for the next ball.</summary>
    private void ClearAbilities()
    {
        if (!mAbilityManager.IsAbilityWasTriggered()) return;
        if (!mIsContinueAbility) mAbilityManager.DeleteAbility();
        else
        {
            // The bowling side's ability goes alone; the batter's must still be there when the
            // next call makes it ready again.
            mAbilityManager.DeleteAbilitySpecific(false);
            mAbilityManager.ReActivateAbilityForNextBall();
        }
    }

    private void StopBattingEffect(params ReadOnlySpan<AbilityType> of)
    {
        if (of.Contains(mAbilityManager.GetCurrentBattingAbilityType())) mAbilityManager.StopAbilityEffect(true);
    }

    private void RaiseDeliveryBoosts() { }
    private void RaiseTimingBoosts(bool battingTeam) { }
}
