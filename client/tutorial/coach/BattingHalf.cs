/*
 * Leads a new player through what surrounds the batting lessons. Listen hooks the handlers to the
 * controller's events, and from then on the events and the coach's dialogue callbacks drive
 * everything. The path goes from the welcome over the squad name to an optional film, and ends in
 * a StartCourse signal that hands over to the lessons. When they are done, BattingTutorialEnd
 * congratulates, saves the progress and calls the handler that leads to the bowling. Where the
 * player stands is kept in the controller's current batting step, which decides whether an event
 * does anything.
 */
using Quorvale.Analytics;
using Quorvale.Engine;
using static Quorvale.BattingTutotialV2Steps;

namespace Quorvale;

/// <summary>Around the lessons with the bat: the welcome, the name of the squad, and the way on to the ball. The lessons themselves are the course's.</summary>
public sealed class BattingHalf(TutorialV2 coach)
{
    private TutorialV2Controller Controller => coach.Controller;
    private static TutorialData Data => TutorialV2Controller.tutorialData;
    private static PhysicsSceneManager Match => PhysicsSceneManager.Instance!;

    /// <summary>
    /// Filled from outside through UpdateBattingTutorialStepsCallBack; the entry read here is the
    /// one for TutorialEnd, in EndBatting.
    /// </summary>
    private readonly StepTable<BattingTutotialV2Steps, Action> BattingTutorialCallBacksBasedOnStep = new();

    /// <summary>What the fans among the new players have said of themselves.</summary>
    private const int KnowsCricket = 3;

    private BattingTutotialV2Steps Step { get => Controller.currentBattingTutorialSteps; set => Controller.currentBattingTutorialSteps = value; }

    public void Listen()
    {
        var match = Controller.tutorialV2_PhyscenemanegerEvents;
        match.OnSquadNameUpdated += OnSquadNameUpdated;
        match.TutorialComplete += TutorialComplete;
        match.BattingTutorialEnd += BattingTutorialEnd;
        Controller.tutorial_GameplayUiEvents.ActivateBattingTutorial += ActivateBattingTutorial;
        var controls = Controller.tutorial_BattingControllerEvents;
        controls.InitiateBattingTutorialCallBack += InitiateBattingTutorialCallBack;
        controls.UpdateBattingTutorialStepsCallBack += BattingTutorialCallBacksBasedOnStep.Add;
    }

    public void ForgetControls() => BattingTutorialCallBacksBasedOnStep.Clear();

    private void InitiateBattingTutorialCallBack(bool initiate)
    {
        // Cleared for false as well as true, so handlers must be added after this event, or they
        // are lost.
        BattingTutorialCallBacksBasedOnStep.Clear();
        if (initiate) Controller.CurrentTutorialType = TutorialType.BattingTutorial;
    }

    /// <summary>A ball is about to be bowled: first the coach.</summary>
    private void ActivateBattingTutorial()
    {
        if (!Controller.tutorialActive) return;
        // Only two steps lead on from here. In any other one the lessons are already under way,
        // and the next ball must not bring the welcome back.
        if (Step == PreInGameTutorial)
        {
            AnalyticsDetail.Lesson(SubEventNames.tutorial_start);
            coach.Say("<b>WELCOME TO QUORVALE CRICKET!</b>", TellWhatCricketIs, SoundLibary.CommentarySounds.Commentary_Welcome_Quorvale);
        }
        else if (Step == off) StartBattingTutorial();
    }

    /// <summary>Nobody understands what he does before he knows what it is for. Who has said that he does is not held up.</summary>
    private void TellWhatCricketIs()
    {
        if (UserSession.Instance.PlayerType >= KnowsCricket) OnTapToContinuePreInGameTutorial();
        else _ = new GameInShort(coach.Object, OnTapToContinuePreInGameTutorial);
    }

    /// <summary>Whoever has named his squad cares for it.</summary>
    private void OnTapToContinuePreInGameTutorial() =>
        coach.Say("To get started, give your squad a name.", static () => Game.First<UIController>()!.AskForSquadName());

    private void OnSquadNameUpdated(string name)
    {
        AnalyticsDetail.Lesson(SubEventNames.tutorial_team_name);
        // With a skip under way the name is the last thing needed: Skip takes over, and neither
        // the score display nor the progress is touched here.
        if (coach.IsSkipping)
        {
            coach.Skip();
            return;
        }
        Match.mGamePlayUIController.hudDisplayScore.SetUserDetails();
        _ = Controller.UpdateFtue(TutorialV2Controller.SquadNamed, () =>
        {
            // Progress is only raised, so a player who is further on keeps his number. The coach
            // may be gone by the time this callback runs, hence the check before he speaks.
            if (UserSession.Instance.Lessons.FtueProgress < TutorialV2Controller.SquadNamed) UserSession.Instance.Lessons.SetFtueProgress(TutorialV2Controller.SquadNamed);
            if (!coach.IsDestroyed) StartBattingTutorial();
        });
    }

    private void StartBattingTutorial()
    {
        // Set before the coach speaks: if ActivateBattingTutorial comes again meanwhile, it finds
        // neither of its two steps and does not greet twice.
        Step = StartTutorial;
        SoundManager.Instance.PlaySFXSound(SoundLibary.CrowdChearupSounds.CrowdTutorialIntro);
        coach.Say(BattingTutorialController.HasBegun ? $"Welcome back, {TutorialV2.GetUserName}!\nLet's pick up where we left off."
            : $"Welcome, {TutorialV2.GetUserName}!\nLet's learn how to bat.",
            OnTapToContinueStartBattingTutorial);
    }

    /// <summary>The first stroke, where it belongs to the lessons after a film that shows it.</summary>
    private void OnTapToContinueStartBattingTutorial()
    {
        AnalyticsDetail.Lesson(SubEventNames.tap_to_continue);
        // The film is only for somebody who starts afresh; who comes back to lessons already begun
        // goes straight on.
        if (!Controller.VideoOn || BattingTutorialController.HasBegun)
        {
            Begin();
            return;
        }
        Step = PlayBattingVideo;
        // Declared before it is built, because the closing callback destroys the film through this
        // variable.
        InGameMiniVideo? video = null;
        var isSwipe = Match.Fixture.mCurrentBattingControlType == BattingControlType.SwipeToHit;
        video = new InGameMiniVideo(coach.Object, stage => new StrokeFilm(stage, isSwipe), static () => { }, () =>
        {
            video!.Destroy();
            Step = StartTutorial;
            Begin();
        });

        static void Begin() => Signals.Get<BattingTutorialRelatedSignals>().Dispatch(BattingTutorialRelatedSignals.StartCourse);
    }

    /// <summary>After each ball it is told what it was worth: so one learns how the game is won.</summary>
    private bool TutorialComplete()
    {
        if (Match.IsBatting) Controller.NoOfBallPlayedInBattingTutorial++;
        var result = Match.mScoreManager.currentBallResult;
        // Without a result of its own the ball is worth the runs that were run: 2 of them give
        // eRun0 + 2. This needs the run results to stand in order behind eRun0.
        if (result == BallResult.eNone) result = BallResult.eRun0 + Match.Runs.totalCountThroughRunning;
        // While bowling, the bowler's own meanings are asked first and the general ones fill the
        // gaps. A result found in neither table shows nothing.
        if (Match.IsBowling && Data.ResultsForBowler.TryGetValue(result, out var meaning) || Data.Results.TryGetValue(result, out meaning))
        {
            coach.mDialougHolderV2.ShowDialougeBoxNew(DialougHolderV2.DialougeBoxSizeType.eMedium, meaning);
            coach.ReadFor(SecondsForResult);
        }
        return false;
    }

    private const float SecondsForResult = 3.2f;

    private void BattingTutorialEnd()
    {
        coach.HideTopHud();
        Match.Lesson.PlayBattingTutorialVictoryAnim();
        Controller.FeedBackText(true, "BATTING TUTORIAL COMPLETE!", 2);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.TutorialCompleteSfx);
        coach.After(2.5f, () =>
        {
            Step = TutorialEnd;
            Match.Lesson.PlayBattingTutorialVictoryAnim();
            TutorialV2.ShowHero(Match.Striker);
            coach.Say($"Nicely Done, {TutorialV2.GetUserName}!", EndBatting, SoundLibary.CommentarySounds.Commentary_BattingTutorialEnd, praises: true);
        });
    }

    /// <summary>The controls hand the bat over, and the ball is the player's.</summary>
    private void EndBatting()
    {
        // Progress already saved goes on at once; otherwise GoOn waits for the callback of
        // UpdateFtue.
        if (UserSession.Instance.Lessons.FtueProgress >= TutorialV2Controller.BattingDone) GoOn();
        else _ = Controller.UpdateFtue(TutorialV2Controller.BattingDone, () =>
        {
            UserSession.Instance.Lessons.SetFtueProgress(TutorialV2Controller.BattingDone);
            GoOn();
        });

        void GoOn()
        {
            if (coach.IsDestroyed) return;
            // The handler is fetched before Reset and the flag set after it, so neither depends on
            // what Reset leaves behind.
            var toBowling = BattingTutorialCallBacksBasedOnStep[TutorialEnd];
            Controller.Reset();
            Controller.tutorialActive = true;
            toBowling?.Invoke();
        }
    }
}
