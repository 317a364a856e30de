using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>What only the coach and the first matches need.</summary>
public sealed class Lesson(PhysicsSceneManager match) : MatchPart(match)
{
    private const int HitsBeforeSkip = 4;

    private SkipMatchOffer? skipOffer;
    private int mSuccessfullBatBallConnectCount;
    private bool mIsMatchSkipBtnShow;
    private LegendPlate? introduced;

    public bool hasHitLastBall { get; set; }

    /// <summary>Time slows down while the shot can be played: a help of the tutorial.</summary>
    public bool mIsTimingAssistOn { get; set; }

    public bool isTimeHeld { get; private set; }

    /// <summary>Once in each innings, before the bowler begins.</summary>
    public void CheckForSkipMatchOption()
    {
        if (Fixture.mCurrentMatchType != MatchType.eFirstTraineeMatchOutdoor || mIsMatchSkipBtnShow) return;
        if (IsBatting && hasHitLastBall) mSuccessfullBatBallConnectCount++;
        hasHitLastBall = false;
        if (mSuccessfullBatBallConnectCount < HitsBeforeSkip) return;
        mIsMatchSkipBtnShow = true;
        skipOffer ??= new SkipMatchOffer(mGamePlayUIController.Sheet, Match);
        mGamePlayUIController.FlyingRuns.SettleRuns();
        if (IsBatting) skipOffer.Ask();
        else skipOffer.ShowKey();
    }

    public void CloseSkipOffer()
    {
        mIsMatchSkipBtnShow = false;
        skipOffer?.Destroy();
        skipOffer = null;
    }

    public TutorialV2Controller TutorialController => TutorialV2Controller.Instance;

    /// <summary>The computer's batter misses the next ball, however it comes.</summary>
    public bool IsNextBallMissed => IsTutorial && Ball.IsMissedForLesson;

    public void OnCompleteSecondBallOfBattingTutorial() => Ball.IsMissedForLesson = true;

    /// <summary>The batters are happy, and look at the player.</summary>
    public void PlayBattingTutorialVictoryAnim()
    {
        foreach (var batter in new[] { mBatsmanManager.mStrikerBatsman, mBatsmanManager.mNonStrikerBatsman })
            batter?.myCharacter.PlayDirectAnimation(AnimIdForBatsman.TM_Taunt_Helicopter);
    }

    /// <summary>The pupil's wicket is celebrated like any other.</summary>
    public void ShowBowlingWicketCelebration(Action then)
    {
        Sounds?.PlaySFXSound(SoundLibary.CrowdChearupSounds.CrowdCheerVictory);
        mTimelineManager.PlayCutScene(DecisionFilm.SetCutSceneToPlay().ToString(), default, then, hero: CurrentBowler);
    }

    /// <summary>Wherever his joy has carried him: for the last picture he stands before the pitch.</summary>
    public void CallBowlerForPicture()
    {
        mTimelineManager.RemoveCutscene();
        var bowler = mFielderManager.mCurrentBowler!.mMyFielder;
        bowler.StopFielderRunning();
        bowler.Object.CancelTweens();
        CurrentBowler.Object.CancelTweens();
        bowler.ResetFielderAfterFinishAnimation();
        (bowler.Position, bowler.Object.Euler) = (new Vector3(0, 0, 4), new Vector3(0, 180, 0));
        CurrentBowler.PlayDirectAnimation(AnimIdForBowlerAndFielder.HomeLobby_HandsOnHip);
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

    /// <summary>While only the shot counts nobody can be caught, and the ball is over soon. The field runs after it all the same.</summary>
    public bool IsOnlyAboutShot => TutorialController.IsOnlyAboutShot;

    public void EndWithShot()
    {
        const float longest = 4;
        if (IsOnlyAboutShot) Match.After(longest, () => { if (mCurrentGamePlayState == GamePlayState.eBallInField) EndOfBall.FinishOneBallLoop(0, 0.5f); });
    }

    /// <summary>The end of a ball: the lesson is over, or there is another one.</summary>
    public void GoOnWithLesson()
    {
        var events = TutorialController.tutorialV2_PhyscenemanegerEvents;
        if (!events.TriggerTutorialComplete())
        {
            if (TutorialController.IsBowlingTutorialOver(mScoreManager.currentBallResult)) { End(events.TriggerBowlingTutorialEnd); return; }
        }
        if (mCurrentGamePlayState != GamePlayState.eNone) Match.SetCurrentGamePlayState(GamePlayState.eTransiction, isShortTransition: true);

        void End(Action tell)
        {
            Match.SetCurrentGamePlayState(GamePlayState.eNone, true);
            tell();
        }
    }

    /// <summary>In his first matches a bowler learns what wrong balls cost.</summary>
    public bool ShouldShowNoBallAssist => Fixture.GetCurrentMatchCount < 3 && Fixture.mCurrentMatchType
        is MatchType.eLocalBotMatchOutdoor_BotBatFirst or MatchType.eLocalBotMatchIndoor or MatchType.eLocalBotMatchOutdoor_PlayerBatFirst;

    /// <summary>In his first matches a bowler is told once what he did wrong: that he let go on red, or that his time ran out there.</summary>
    public void CheckForNoBallAssistIsRequired()
    {
        if (!IsBowling || !Delivery.myBowlingData.isNoBall || !ShouldShowNoBallAssist) return;
        var ranOutOfTime = Delivery.noBallStatus == 3;
        var key = ranOutOfTime ? Constants.PlayerPrefNames.LateNoBallExplained : Constants.PlayerPrefNames.NoBallExplained;
        if (Preferences.GetInt(key) == 1) return;
        Preferences.Set(key, 1);
        Match.UpdateGameTime(0);
        InGameEmoji.Current?.ActivateInGameEmoji(false);
        _ = new NoBallHelp(mGamePlayUIController.Sheet, ranOutOfTime, () => Match.UpdateGameTime(1));
    }

    public void HoldTimeWhileShotIsPossible(float ballZ)
    {
        var isNow = mIsTimingAssistOn && IsBatting && mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && !ShotRecord.myBattingDataUpdated
            && ballZ < StrokeTiming.GetTimingRange(BatsmanHitTiming.eAverageBeginningTiming).X
            && ballZ > StrokeTiming.GetTimingRange(BatsmanHitTiming.eAverageEndTiming).Y;
        if (isNow == isTimeHeld) return;
        isTimeHeld = isNow;
        BattingController?.UpdateTimingAssistEffect(isNow);
    }

    private const float SecondsForClass = 5;

    /// <summary>He reads what kind of player that is, until he clicks or time is over.</summary>
    public IEnumerable<Wait> IntroduceClass()
    {
        foreach (var wait in GoOnPad.Look(Match.Object, SecondsForClass - LegendPlate.ClassInfoMoveTime)) yield return wait;
        mGamePlayUIController.TakeIntoHud(introduced!);
        yield return Wait.Seconds(LegendPlate.ClassInfoMoveTime);
        Match.ChangeStateBasedOnCondition(0);
    }

    /// <summary>In his first matches a player is told once about each class.</summary>
    public bool CheckForClassIntroduction()
    {
        // Two players never wait for each other's lessons.
        if (IsTutorial || !Fixture.mIsBotMatch || Fixture.GetCurrentMatchCount > 4) return false;
        if (Fixture.mCurrentMatchType is MatchType.eLocalBotMatchOutdoor_BotBatFirst or MatchType.eLocalBotMatchIndoor
            or MatchType.eLocalBotMatchOutdoor_PlayerBatFirst) return false;
        var legend = (IsBowling ? CurrentBowler : Striker).GetCharacterData;
        var key = IsBowling ? Constants.PlayerPrefNames.ClassIntroducedBowling : Constants.PlayerPrefNames.ClassIntroducedBatiing;
        var known = Preferences.GetText(key);
        if (legend.class_Id.Length == 0 || known.Contains(legend.class_Id, StringComparison.OrdinalIgnoreCase)) return false;
        Preferences.Set(key, known.Length == 0 ? legend.class_Id : $"{known}+{legend.class_Id}");
        introduced = mGamePlayUIController.ShowClassIntroductionUI(legend);
        return true;
    }
}
