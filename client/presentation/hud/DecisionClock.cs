using Quorvale.Engine;

namespace Quorvale;

/// <summary>Every decision of a match runs against a clock. Whoever lets it run out gets what is nearest.</summary>
public sealed class DecisionClock(GamePlayUIController hud) : MatchPart(hud.sceneManager)
{
    private const float LongestBowlingTime = 15;

    /// <summary>In his friendly a ball waits until the batter has understood what to do; with his hand on the stick he calls for it sooner.</summary>
    private const float FirstBallWaits = 20;

    /// <summary>So long a batter waits without a question: he has his own stroke to choose.</summary>
    private const float WaitsUnasked = 3;

    private float timeLeft, fullTime, mTimeRequiredForBowlingControl;
    private bool isUpdateTimer;

    /// <summary>What the player sees of it.</summary>
    public CountDownGameTimer Face { get; } = new(hud.Sheet) { Place = CountDownGameTimer.UnderBoard };

    public float GetTimeLeft => timeLeft;

    /// <summary>None where the player has all the time he needs.</summary>
    public float? SecondsToDecide => isUpdateTimer ? timeLeft : null;

    /// <summary>The time runs unseen.</summary>
    public void ActivateTimer(float seconds) => (timeLeft, fullTime, isUpdateTimer) = (seconds, seconds, true);

    /// <summary>The player sees how it runs.</summary>
    public void ActivateTimerForScreen(float time)
    {
        ActivateTimer(time);
        Face.Place = hud.statUIManager.IsOpen ? CountDownGameTimer.UnderTitle : CountDownGameTimer.UnderBoard;
        Face.ShowTimer(true);
        Face.MoveToFront();
        Face.StartTimer(time, HudDisplayUpdate);
    }

    public void StopTimerForScreen()
    {
        Face.ShowTimer(false, resetHud: true);
        isUpdateTimer = false;
    }

    /// <summary>The ball is chosen.</summary>
    public void Stop()
    {
        Face.ShowTimer(false);
        isUpdateTimer = false;
    }

    /// <summary>The player has begun to bowl, so his time begins.</summary>
    public void OnBowlingControllerStartedByUser() => ActivateTimerForScreen(mTimeRequiredForBowlingControl);

    public void OnFinishTimer()
    {
        isUpdateTimer = false;
        switch (mCurrentGamePlayState)
        {
            case GamePlayState.eBowlingControlSelection:
                Signals.Get<CustomFieldWindowSignal>().Dispatch(CustomFieldWindowSignal.Closed);
                BowlingController?.LockControl(true);
                RunUp.OnBowlerControllerTimerFinish();
                break;
            case GamePlayState.eWaitingForAbility:
                AbilityUse.OnAbilityTimerFinish();
                break;
            default:
                hud.statUIManager.OnNextTimer();
                break;
        }
    }

    public void UpdateAfterGamePlayStateChange(GamePlayState entered)
    {
        switch (entered)
        {
            case GamePlayState.eWaitingForAbility: ActivateTimer(!AbilityUse.IsAbilityOffered ? 0 : IsTutorial ? 6 : 2.5f); break;
            case GamePlayState.eBowlingControlSelection when Lesson.WaitForCoach(): break;
            case GamePlayState.eBowlingControlSelection:
                UpdateBowlingMaxTimer();
                if (IsBatting) ActivateTimer(mTimeRequiredForBowlingControl);
                // Who still has to find his way about has all the time he needs, until he takes the mark or the ball.
                else if (Fixture.HasTimeToLearn || BowlingController?.GetPitchMarkerAssitShowStatus() == true) Stop();
                else ActivateTimerForScreen(mTimeRequiredForBowlingControl);
                break;
        }
    }

    public void Go()
    {
        if (!isUpdateTimer) return;
        timeLeft -= Time.Delta;
        if (IsBowlerAwaited && !Face.ActiveSelf) ShowWhomOneAwaits();
        if (Face.ActiveSelf) Face.SetTimer(MathF.Max(0, timeLeft / fullTime));
        if (timeLeft <= 0) OnFinishTimer();
    }

    /// <summary>Somebody at another device takes his time.</summary>
    private bool IsBowlerAwaited => Exchange != null && IsBatting && mCurrentGamePlayState == GamePlayState.eBowlingControlSelection
        && fullTime - timeLeft > WaitsUnasked;

    private void ShowWhomOneAwaits()
    {
        Face.Place = CountDownGameTimer.UnderBoard;
        Face.ShowTimer(true);
        Face.StartWait(fullTime, $"{CurrentBowler.GetCharacterData.mCharacterName.ToUpperInvariant()} IS AIMING");
    }

    private bool IsStillReading => Fixture.FirstMatches == 0 && (Innings.ballCounter == 0 || Innings.BattingHelp.NeedsWords);

    /// <summary>Something new has been said: in the first matches the computer waits until it is read, or tried.</summary>
    public void GiveTimeToRead()
    {
        if (IsBatting && mCurrentGamePlayState == GamePlayState.eBowlingControlSelection && Fixture.HasTimeToLearn)
            ActivateTimer(FirstBallWaits);
    }

    /// <summary>A computer thinks for a while, longer before beginners. In practice, and in an event, it has nothing to think about.</summary>
    private void UpdateBowlingMaxTimer() => mTimeRequiredForBowlingControl =
        (IsBatting, Fixture.mIsBotMatch) switch
    {
        (true, _) when Fixture.IsAgainstThisDevice && (IsStillReading || BattingController?.IsBeingShown == true) => FirstBallWaits,
        (true, _) when !Fixture.IsForWinner && !IsTutorial => 5,
        (true, true) => Fixture.GetCurrentMatchCount < 3 ? Chance.Float(7, 10) : Chance.Float(3, 6),
        _ => GetBowlingTimeBasedOfLevelDiff(),
    };

    /// <summary>A bowler has less time against a batter of a higher level.</summary>
    private float GetBowlingTimeBasedOfLevelDiff()
    {
        var levelsBehind = Delivery.GetBatsmanBowlerLevelDiff();
        if (levelsBehind < 1 || DataContainer.Instance.toursData.TunedBy is not { } tour) return LongestBowlingTime;
        var (least, most) = (tour.BowlerBowlingTimeLevelDiffMin, tour.BowlerBowlingTimeLevelDiffMax);
        return LongestBowlingTime * MathF.Max(0.2f, 1 - (least + (levelsBehind - 1) / 13f * (most - least)) / 100);
    }
}
