/*
 * Leads the player through the batting lessons as a state machine whose state, Step, lives in the
 * controller. Before a ball ActivateBattingTutorial speaks or teaches according to Step, and
 * StartGame follows after a pause for reading or once the player has used the right control. After
 * the ball TutorialComplete judges it from hasHit, and LearnNext or CountRuns moves on. Step,
 * StepNo and the ball count change together in Begin, so that hint, heading and lesson agree.
 */
using Quorvale.Engine;
using static Quorvale.BattingTutotialV2Steps;
using static Quorvale.HandAnimTutorial.HandAnimType;

namespace Quorvale;

// The batting lessons: hold the scope, cover the ball and let go; then timing, direction and loft; then runs.
public sealed partial class TutorialV2
{
    /// <summary>Whoever has missed so often learns the next thing all the same.</summary>
    private const int MostMisses = 4;

    /// <summary>Time to read a line before the ball comes.</summary>
    private const float Reading = 1.6f;

    /// <summary>In the first lesson the ball floats in.</summary>
    private const float SlowBall = 0.45f;

    private readonly StepTable<BattingTutotialV2Steps, Action> battingActions = new();
    /// <summary>
    /// Asked in OnHoldScope whether the player is pressing now; the actions above are only told
    /// that a step has come.
    /// </summary>
    private readonly StepTable<BattingTutotialV2Steps, Func<bool>> battingPresses = new();
    private bool hasHit, isWaitingForPlayer;
    /// <summary>
    /// Misses in the current lesson, and the score at which the run chase began.
    /// </summary>
    private int MissedShot, runsBefore;

    private BattingTutotialV2Steps Step { get => Controller.currentBattingTutorialSteps; set => Controller.currentBattingTutorialSteps = value; }
    private static int RunsNow => Match.Fixture.scoreboard.Judge.Batting.Runs;

    private void InitiateBattingTutorialCallBack(bool initiate)
    {
        // Both tables are emptied on starting and on stopping, so callbacks have to be added after
        // this call.
        battingActions.Clear();
        battingPresses.Clear();
        if (initiate) Controller.CurrentTutorialType = TutorialType.BattingTutorial;
    }

    /// <summary>A ball is about to be bowled: first the coach.</summary>
    private void ActivateBattingTutorial()
    {
        if (!Controller.TutorialActive) return;
        (hasHit, isWaitingForPlayer) = (false, false);
        // The first two cases lead up to the lessons; from the first held scope on, each new ball
        // comes to Teach.
        switch (Step)
        {
            case PreInGameTutorial: Say("<b>WELCOME TO QUORVALE CRICKET!</b>", AskForName, canSkip: true); break;
            case off or StartTutorial: StartBattingTutorial(); break;
            case TutorialEnd: break;
            default: Teach(); break;
        }
    }

    /// <summary>Whoever has named his squad cares for it.</summary>
    private void AskForName() => Say("To get started, give your squad a name.", static () => Game.All<UIController>().First().AskForSquadName());

    private void OnSquadNameUpdated(string name)
    {
        Match.mGamePlayUIController.hudDisplayScore.SetUserDetails();
        _ = Controller.UpdateFtue(TutorialV2Controller.SquadNamed, () =>
        {
            // Progress is only ever raised: a player who is further on keeps what he has.
            if (UserSession.Instance.FtueProgress < TutorialV2Controller.SquadNamed) UserSession.Instance.SetFtueProgress(TutorialV2Controller.SquadNamed);
            // The screen may be gone by the time this is called.
            if (!IsDestroyed) StartBattingTutorial();
        });
    }

    private void StartBattingTutorial()
    {
        Step = StartTutorial;
        // The controls are told before the coach speaks, so they know the step when his words end.
        battingActions[Step]?.Invoke();
        Say($"Welcome, {GetUserName}!\nLet's learn how to bat.", () =>
        {
            Controller.StepNo = 1;
            HintBatting("PRESS & HOLD HERE");
            hand.Show(ControlNamed("scope stick"), Hand_Hold);
        }, canSkip: true);
    }

    /// <summary>The first thing that the player has to do himself. The ball waits for it.</summary>
    private void OnHoldScope()
    {
        // A step without a callback gives null, which counts as not pressed. Once Step has moved
        // on, further calls end here, so the lesson begins once.
        if (Step != StartTutorial || taptoContinue.IsActive || battingPresses[Step]?.Invoke() != true) return;
        Step = CrossHairConnectInitiate;
        Teach();
    }

    private void Teach()
    {
        switch (Step)
        {
            case CrossHairConnectInitiate or CrossHairConnectFail:
                HintBatting("Drag the batting scope over to the <color=#FC0000>red dot</color>. <color=#1e5dc5>Release at the right time to play a shot!</color>");
                // This lesson is taught again after each miss; taking the handler off first keeps
                // it from being added twice.
                Match.GamePlayStateChanged -= FloatIn;
                Match.GamePlayStateChanged += FloatIn;
                Match.Lesson.mIsTimingAssistOn = true;
                this.After(Reading, StartGame);
                break;
            case Play3Shot:
                HintBatting($"{GetUserName}, <color=#1e5dc5>Let's practice timing.</color> Release at the right time to play a shot.");
                this.After(Reading, StartGame);
                break;
            case JoyStickDirection:
                HintBatting("MOVE TO AIM YOUR SHOT DIRECTION");
                hand.Show(ControlNamed("direction"), Hand_Drag, new(110, 110));
                // No ball is started here: GoOnAfter does that when the player has used the
                // control.
                isWaitingForPlayer = true;
                break;
            case LoftShot:
                HintBatting("PRESS LOFT TO HIT AERIAL SHOTS");
                hand.Show(ControlNamed("LOFT"), Hand_Tap);
                isWaitingForPlayer = true;
                break;
            case PlayABotMatch:
                HintBatting($"Well done, {GetUserName}! <color=#1e5dc5>Try to score {Data.TutorialBotMatchV2Target} runs.</color>  {RunsNow - runsBefore}/{Data.TutorialBotMatchV2Target}");
                this.After(Reading, StartGame);
                break;
        }
    }

    private void HintBatting(string text, bool isLower = false) =>
        Hint(text, Controller.StepNo, Data.HeadingsBatting.Length - 1, Data.HeadingsBatting[Controller.StepNo], isLower);

    private void FloatIn(GamePlayState left, GamePlayState entered)
    {
        // Only the first lesson is slowed, so the handler may stay on afterwards without effect.
        if (entered == GamePlayState.eBowlerThrowBall && Controller.IsBattingTutorialOn && Controller.StepNo == 1) Match.UpdateGameTime(SlowBall);
    }

    private void OnAimed() => GoOnAfter(JoyStickDirection);
    private void OnLofted() => GoOnAfter(LoftShot);

    /// <summary>The player has found what he had to find: now the ball.</summary>
    private void GoOnAfter(BattingTutotialV2Steps lesson)
    {
        // The controls report each use, also in other lessons and while the ball is on its way.
        // Only the first use in the lesson that asks for it starts a ball.
        if (Step != lesson || !isWaitingForPlayer) return;
        isWaitingForPlayer = false;
        hand.StopAnim();
        Match.Announcer.Shake(HapticsEvent.TutorialHaptics);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PossetiveUIFeedBack);
        this.After(0.8f, StartGame);
    }

    private void OnPlayAShotSuccess()
    {
        if (!Controller.IsBattingTutorialOn) return;
        hasHit = true;
        Match.Announcer.Shake(HapticsEvent.TutorialHaptics);
    }

    /// <summary>After each ball: what has the player learnt? The match goes on by itself.</summary>
    private bool TutorialComplete()
    {
        if (!Controller.IsBattingTutorialOn || Step is TutorialEnd) return false;
        hint.MakeBotPanelOff();
        hand.StopAnim();
        if (Step == PlayABotMatch) CountRuns();
        else if (hasHit || ++MissedShot >= MostMisses) LearnNext();
        else if (Step == CrossHairConnectInitiate) Step = CrossHairConnectFail;
        return false;
    }

    private void LearnNext()
    {
        // Before the switch, for the praise depends on the lesson just finished. Whoever moves on
        // by misses alone gets none.
        if (hasHit) Praise(Step == LoftShot ? "THAT'S AMAZING" : "WELL DONE");
        MissedShot = 0;
        switch (Step)
        {
            case CrossHairConnectInitiate or CrossHairConnectFail:
                Match.Lesson.mIsTimingAssistOn = false;
                Begin(Play3Shot, 2);
                break;
            // The guard counts as it asks: with TimedShots at 3, the first two passes stay here,
            // and the third falls to the next case.
            case Play3Shot when ++Controller.NoOfBallPlayedInBattingTutorial < Data.TimedShots: break;
            case Play3Shot: Begin(JoyStickDirection, 3); break;
            case JoyStickDirection: Begin(LoftShot, 4); break;
            case LoftShot:
                // Runs from the earlier lessons must not count towards the target.
                runsBefore = RunsNow;
                Begin(PlayABotMatch, 5);
                Match.GamePlayStateChanged += TellOfAbility;
                break;
        }
    }

    private void TellOfAbility(GamePlayState left, GamePlayState entered)
    {
        // The hint waits a moment after the state is entered; leaving the state takes the hand
        // away.
        if (entered == GamePlayState.eWaitingForAbility && Controller.IsAbilityBall)
            this.After(0.4f, () =>
            {
                HintBatting("YOUR SPECIAL ABILITY IS READY. PRESS IT!", isLower: true);
                hand.Show(ControlNamed("ability key"), Hand_Tap);
            });
        else if (left == GamePlayState.eWaitingForAbility) hand.StopAnim();
    }

    private void Begin(BattingTutotialV2Steps step, int number) =>
        (Step, Controller.StepNo, Controller.NoOfBallPlayedInBattingTutorial) = (step, number, 0);

    private void CountRuns()
    {
        // From 12 runs with a target of 10, it ends at 22, or when the balls are used up. A ball
        // that reaches the target is not counted any more.
        var isOver = RunsNow - runsBefore >= Data.TutorialBotMatchV2Target || ++Controller.NoOfBallPlayedInBattingTutorial >= Data.MostBallsForTarget;
        if (isOver) Controller.V3BattingTutorialComplete = true;
    }

    private void BattingTutorialEnd()
    {
        Match.Lesson.PlayBattingTutorialVictoryAnim();
        Controller.FeedBackText(true, "BATTING TUTORIAL COMPLETE!", 2);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.TutorialCompleteSfx);
        this.After(2.5f, () =>
        {
            // From here on, neither a new ball nor the end of one does anything in these lessons.
            Step = TutorialEnd;
            Say($"Nicely Done, {GetUserName}!", EndBatting);
        });
    }

    /// <summary>The controls hand the bat over, and the ball is the player's.</summary>
    private void EndBatting()
    {
        // Whoever has this behind him already goes straight on, and his progress is not written
        // again.
        if (UserSession.Instance.FtueProgress >= TutorialV2Controller.BattingDone) GoOn();
        else _ = Controller.UpdateFtue(TutorialV2Controller.BattingDone, () =>
        {
            UserSession.Instance.SetFtueProgress(TutorialV2Controller.BattingDone);
            GoOn();
        });

        void GoOn()
        {
            if (IsDestroyed) return;
            // Fetched before the controller is reset, and called only when the tutorial is marked
            // active again, as bowling follows within the same tutorial.
            var toBowling = battingActions[TutorialEnd];
            Controller.Reset();
            Controller.TutorialActive = true;
            toBowling?.Invoke();
        }
    }
}
