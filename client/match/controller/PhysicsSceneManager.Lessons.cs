using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// A match with the coach: nobody is out for good, no over ends, and the next ball waits until he has spoken.
public sealed partial class PhysicsSceneManager
{
    private bool secondTutorialBallDone;

    public TutorialV2Controller TutorialController => TutorialV2Controller.Instance;

    /// <summary>The computer's batter misses the next ball, however it comes.</summary>
    public bool IsNextBallMissed => IsTutorial && secondTutorialBallDone;

    public void OnCompleteSecondBallOfBattingTutorial() => secondTutorialBallDone = true;

    /// <summary>The batters are happy, and look at the player.</summary>
    public void PlayBattingTutorialVictoryAnim()
    {
        foreach (var batter in new[] { mBatsmanManager.mStrikerBatsman, mBatsmanManager.mNonStrikerBatsman })
            batter?.myCharacter.PlayDirectAnimation(AnimIdForBatsman.TM_Taunt_Helicopter);
    }

    public void ShowBowlingWicketCelebration()
    {
        CurrentBowler.PlayDirectAnimation(AnimIdForBowlerAndFielder.HomeLobby_HandsOnHip);
        Sounds?.PlaySFXSound(SoundLibary.CrowdChearupSounds.CrowdCheerVictory);
    }

    /// <summary>The coach decides when the ball is bowled. Without him it comes after the usual time.</summary>
    public bool WaitForCoach()
    {
        if (!IsTutorial || TutorialController.TutorialV2Panel == null) return false;
        var events = TutorialController.tutorial_GameplayUiEvents;
        if (IsBowling) events.TriggerActiavteBowlingTutorial();
        else events.TriggerActivateBattingTutorial();
        return true;
    }

    /// <summary>Bat and ball have met by the player's own doing.</summary>
    private void TellCoachOfHit()
    {
        if (!IsStriker || !CurrentBatsmanOutput.IsHit()) return;
        TutorialController.IncreaseBattingControlAssitBallCounter(1);
        TutorialController.tutorial_GameplayUiEvents.TriggerOnPlayAShotSuccess();
    }

    /// <summary>While only the shot counts, nobody runs after the ball: it is over soon.</summary>
    private bool EndsWithShot()
    {
        if (TutorialController.ShouldFielderField) return false;
        this.After(3, () => { if (mCurrentGamePlayState == GamePlayState.eBallInField) FinishOneBallLoop(0, 0.5f); });
        return true;
    }

    /// <summary>The end of a ball: the lesson is over, or there is another one.</summary>
    private void GoOnWithLesson()
    {
        var events = TutorialController.tutorialV2_PhyscenemanegerEvents;
        if (!events.TriggerTutorialComplete())
        {
            if (TutorialController.IsBowlingTutorialOver(mScoreManager.currentBallResult)) { End(events.TriggerBowlingTutorialEnd); return; }
            if (TutorialController is { IsBattingTutorialOn: true, V3BattingTutorialComplete: true }) { End(events.TriggerBattingTutorialEnd); return; }
        }
        if (mCurrentGamePlayState != GamePlayState.eNone) SetCurrentGamePlayState(GamePlayState.eTransiction, isShortTransition: true);

        void End(Action tell)
        {
            SetCurrentGamePlayState(GamePlayState.eNone, true);
            tell();
        }
    }
}
