using Quorvale.Engine;

namespace Quorvale;

// Every decision of a match runs against a clock. Whoever lets it run out gets what is nearest.
public partial class GamePlayUIController
{
    /// <summary>Seconds to choose a batter or a bowler.</summary>
    private const float TimeForSelection = 10, TimeToReadCards = 25;
    private const float LongestBowlingTime = 15;

    private CountDownGameTimer gameTimer = null!;
    private float timeLeft, fullTime, mTimeRequiredForBowlingControl;
    private bool isUpdateTimer;

    public float GetTimeLeft => timeLeft;

    /// <summary>None where the player has all the time he needs.</summary>
    public float? SecondsToDecide => isUpdateTimer ? timeLeft : null;
    public CountDownGameTimer GetBowlingControlTimerObj => gameTimer;

    /// <summary>The time runs unseen.</summary>
    public void ActivateTimer(float seconds) => (timeLeft, fullTime, isUpdateTimer) = (seconds, seconds, true);

    /// <summary>The player sees how it runs.</summary>
    public void ActivateTimerForScreen(float time)
    {
        ActivateTimer(time);
        gameTimer.Place = statUIManager.IsOpen ? CountDownGameTimer.UnderTitle : CountDownGameTimer.UnderBoard;
        gameTimer.ShowTimer(true);
        gameTimer.MoveToFront();
        gameTimer.StartTimer(time, sceneManager.HudDisplayUpdate);
    }

    public void StopTimerForScreen()
    {
        gameTimer.ShowTimer(false, resetHud: true);
        isUpdateTimer = false;
    }

    /// <summary>The player has begun to bowl, so his time begins.</summary>
    public void OnBowlingControllerStartedByUser() => ActivateTimerForScreen(mTimeRequiredForBowlingControl);

    public void OnFinishTimer()
    {
        isUpdateTimer = false;
        switch (sceneManager.mCurrentGamePlayState)
        {
            case GamePlayState.eBowlingControlSelection:
                Signals.Get<CustomFieldWindowSignal>().Dispatch(CustomFieldWindowSignal.Closed);
                BowlingController?.LockControl(true);
                sceneManager.RunUp.OnBowlerControllerTimerFinish();
                break;
            case GamePlayState.eWaitingForAbility:
                sceneManager.AbilityUse.OnAbilityTimerFinish();
                break;
            default:
                statUIManager.OnNextTimer();
                break;
        }
    }

    private void UpdateTimerAfterGamePlayStateChange(GamePlayState entered)
    {
        switch (entered)
        {
            case GamePlayState.eWaitingForAbility: ActivateTimer(!sceneManager.AbilityUse.IsAbilityOffered ? 0 : sceneManager.IsTutorial ? 6 : 2.5f); break;
            case GamePlayState.eBowlingControlSelection when sceneManager.Lesson.WaitForCoach(): break;
            case GamePlayState.eBowlingControlSelection:
                UpdateBowlingMaxTimer();
                if (sceneManager.IsBatting) ActivateTimer(mTimeRequiredForBowlingControl);
                // Who still has to find his way about has all the time he needs, until he takes the mark or the ball.
                else if (sceneManager.Fixture.HasTimeToLearn || BowlingController?.GetPitchMarkerAssitShowStatus() == true) StopTimerForScreen();
                else ActivateTimerForScreen(mTimeRequiredForBowlingControl);
                break;
        }
    }

    protected override void OnUpdate()
    {
        if (!isUpdateTimer) return;
        timeLeft -= Time.Delta;
        if (gameTimer.ActiveSelf) gameTimer.SetTimer(MathF.Max(0, timeLeft / fullTime));
        if (timeLeft <= 0) OnFinishTimer();
    }

    /// <summary>In his friendly a ball waits until the batter has understood what to do; with his hand on the stick he calls for it sooner.</summary>
    private const float FirstBallWaits = 20;

    private bool IsStillReading => sceneManager.Fixture.FirstMatches == 0
        && (sceneManager.Innings.ballCounter == 0 || sceneManager.Innings.BattingHelp.NeedsWords);

    /// <summary>Something new has been said: in the first matches the computer waits until it is read, or tried.</summary>
    public void GiveTimeToRead()
    {
        if (sceneManager.IsBatting && sceneManager.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection && sceneManager.Fixture.HasTimeToLearn)
            ActivateTimer(FirstBallWaits);
    }

    /// <summary>A computer thinks for a while, longer before beginners. In practice, and in an event, it has nothing to think about.</summary>
    private void UpdateBowlingMaxTimer() => mTimeRequiredForBowlingControl =
        (sceneManager.IsBatting, sceneManager.Fixture.mIsBotMatch) switch
    {
        (true, _) when sceneManager.Fixture.IsAgainstThisDevice && (IsStillReading || BattingController?.IsBeingShown == true) => FirstBallWaits,
        (true, _) when !sceneManager.Fixture.IsForWinner && !sceneManager.IsTutorial => 5,
        (true, true) => sceneManager.Fixture.GetCurrentMatchCount < 3 ? sceneManager.Chance.Float(7, 10) : sceneManager.Chance.Float(3, 6),
        _ => GetBowlingTimeBasedOfLevelDiff(),
    };

    /// <summary>A bowler has less time against a batter of a higher level.</summary>
    private float GetBowlingTimeBasedOfLevelDiff()
    {
        var levelsBehind = sceneManager.Delivery.GetBatsmanBowlerLevelDiff();
        if (levelsBehind < 1 || DataContainer.Instance.toursData.TunedBy is not { } tour) return LongestBowlingTime;
        var (least, most) = (tour.BowlerBowlingTimeLevelDiffMin, tour.BowlerBowlingTimeLevelDiffMax);
        return LongestBowlingTime * MathF.Max(0.2f, 1 - (least + (levelsBehind - 1) / 13f * (most - least)) / 100);
    }
}
