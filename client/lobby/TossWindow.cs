using Quorvale.Engine;

namespace Quorvale;

/// <summary>The coin is in the air. Whoever wins the toss chooses to bat or to bowl, and the other one hears of it.</summary>
public sealed partial class TossWindow : AWindowController<CustomWindowProperty>
{
    private const float TimeToChoose = 5, TimeToRead = 3, TimeToReadAgain = 1.6f, CoinFlight = 1.6f, LongestWait = 20, LongestRest = 10;

    private TossState mCurrentTossState;
    private float timeLeft, maxTimer = TimeToChoose, waited, rested;
    private bool isUpdateTimer;
    private GoOnPad? pad;

    public enum TossState
    {
        eNone, eMeSelectingBatOrBall, eWaitingForOpponentTossDecision, eMeChooseBatting, eOpponentChooseBatting, eMeChooseBowling, eOpponentChooseBowling,
    }

    /// <summary>How it begins for whoever has won the toss, or lost it.</summary>
    public static CustomWindowProperty For(bool won) => new((int)(won ? TossState.eMeSelectingBatOrBall : TossState.eWaitingForOpponentTossDecision));

    private static IMatchOfFlow Match => Game.Current.Find<IMatchOfFlow>()!;
    private static string mOpponentUserName => $"<color=#FF6660>{TextBlock.Escape(UserSession.Instance.GetOpponentPlayerName.ToUpperInvariant())}</color>";

    protected override void AddListeners() => MatchManager.Instance.Line.OnTossDecisionReceived += OnOpponentDecidedToss;
    protected override void RemoveListeners() => MatchManager.Instance.Line.OnTossDecisionReceived -= OnOpponentDecidedToss;

    protected override void OnPropertiesSet()
    {
        if (IsVisible) return;
        (mCurrentTossState, isUpdateTimer, waited, rested) = (TossState.eNone, false, 0, 0);
        ShowCoin(CoinFlight, weWin: (TossState)Properties!.screenId == TossState.eMeSelectingBatOrBall);
        SoundManager.Instance.PlaySFXSound(SoundLibary.GamePlayPhysicsSounds.CoinToss);
        this.After(CoinFlight + 0.4f, CatchCoin);
        MayGoOn(CatchCoin);
    }

    private void CatchCoin()
    {
        if (mCurrentTossState == TossState.eNone && IsVisible) SetTossState((TossState)Properties!.screenId);
    }

    /// <summary>Who has left the match in the middle of its toss must not hear of it at the next one.</summary>
    protected override void WhileHiding() => (mCurrentTossState, isUpdateTimer) = (TossState.eNone, false);

    /// <summary>A click beside all buttons does now what time would do. Nobody hurries a player at another device.</summary>
    private void MayGoOn(Action next)
    {
        pad.OrNull()?.Object.Destroy();
        pad = Match.IsAgainstPlayer ? null : GoOnPad.Over(Root, next);
    }

    public void SetTossState(TossState state)
    {
        mCurrentTossState = state;
        switch (state)
        {
            case TossState.eMeSelectingBatOrBall:
                // Here a click beside the buttons would choose nothing.
                pad.OrNull()?.Object.Destroy();
                Say("YOU WON THE TOSS");
                ShowChoice();
                ActivateTimer(TimeToChoose);
                break;
            case TossState.eWaitingForOpponentTossDecision:
                Say($"{mOpponentUserName} WON THE TOSS");
                ActivateTimer(TimeToChoose);
                if (!Match.IsAgainstPlayer)
                {
                    this.After(Match.IsOnKnownGround ? 1 : Game.Current.Chance.Float(1.5f, 3), BotIsDecidingToss);
                    MayGoOn(BotIsDecidingToss);
                }
                // His answer may have come while the coin was in the air.
                else if (Match.Toss.Side != PlayerState.eNone) OnOpponentDecidedToss();
                break;
            case TossState.eMeChooseBatting: Choose(PlayerState.eBattingTeam, "YOU CHOSE BATTING"); break;
            case TossState.eMeChooseBowling: Choose(PlayerState.eBowlingTeam, "YOU CHOSE BOWLING"); break;
            case TossState.eOpponentChooseBatting: Hear(PlayerState.eBowlingTeam, $"{mOpponentUserName} CHOSE BATTING"); break;
            case TossState.eOpponentChooseBowling: Hear(PlayerState.eBattingTeam, $"{mOpponentUserName} CHOSE BOWLING"); break;
        }
    }

    protected override void OnUpdate()
    {
        // A mouse that was only left there chooses nothing.
        if (!isUpdateTimer || IsChoosing && (rested += Time.Delta) < LongestRest) return;
        timeLeft -= Time.Delta;
        countdown.Set(timeLeft, maxTimer);
        if (timeLeft > 0) return;
        isUpdateTimer = false;
        OnFinishTimer();
    }

    /// <summary>A hand rests on one of the two: the clock of a player who only reads stands still. Nobody lets a player at another device wait.</summary>
    private bool IsChoosing => mCurrentTossState == TossState.eMeSelectingBatOrBall && !Match.IsAgainstPlayer
        && (choices[PlayerState.eBattingTeam].State != ButtonState.Normal || choices[PlayerState.eBowlingTeam].State != ButtonState.Normal);

    private void OnClickBattingBtn()
    {
        if (mCurrentTossState == TossState.eMeSelectingBatOrBall) SetTossState(TossState.eMeChooseBatting);
    }

    private void OnClickBowligBtn()
    {
        if (mCurrentTossState == TossState.eMeSelectingBatOrBall) SetTossState(TossState.eMeChooseBowling);
    }

    private void OnOpponentDecidedToss()
    {
        if (mCurrentTossState != TossState.eWaitingForOpponentTossDecision || Match.Toss.Side == PlayerState.eNone) return;
        SetTossState(Match.Toss.Side == PlayerState.eBattingTeam ? TossState.eOpponentChooseBowling : TossState.eOpponentChooseBatting);
    }

    private void BotIsDecidingToss()
    {
        if (mCurrentTossState != TossState.eWaitingForOpponentTossDecision) return;
        Match.Toss.LetBotChoose();
        OnOpponentDecidedToss();
    }

    private void Choose(PlayerState side, string words)
    {
        Match.Toss.ChooseFirst(side, sendMsg: true);
        Hear(side, words);
    }

    /// <summary>The decision stands for a moment; then both sides take the field.</summary>
    private void Hear(PlayerState side, string words)
    {
        Say(words);
        ShowDecision(side);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.BatsmanBowlerSelection);
        ActivateTimer(Match.IsOnKnownGround ? TimeToReadAgain : TimeToRead);
        MayGoOn(() => timeLeft = 0);
    }

    private void ActivateTimer(float seconds)
    {
        (timeLeft, maxTimer, isUpdateTimer) = (seconds, seconds, true);
        countdown.SetActive(mCurrentTossState is TossState.eMeSelectingBatOrBall or TossState.eWaitingForOpponentTossDecision);
    }

    private void OnFinishTimer()
    {
        switch (mCurrentTossState)
        {
            case TossState.eMeSelectingBatOrBall: SetTossState(TossState.eMeChooseBatting); break;
            case TossState.eWaitingForOpponentTossDecision when !Match.IsAgainstPlayer: break;
            case TossState.eWaitingForOpponentTossDecision:
                waited += maxTimer;
                // Somebody who says nothing for so long has left; the match finds that out.
                if (waited >= LongestWait) Match.Toss.ChooseFirst(PlayerState.eBowlingTeam, sendMsg: false);
                if (Match.Toss.Side == PlayerState.eNone) ActivateTimer(TimeToChoose);
                else OnOpponentDecidedToss();
                break;
            default: Leave(); break;
        }
    }

    private void Leave()
    {
        pad.OrNull()?.Object.Destroy();
        if (ReferenceEquals(UIFrame.Instance?.GetCurrentWindow(), this)) UI_Close();
        Signals.Get<VsWindowSignals>().Dispatch(VsWindowSignals.GoOn);
    }
}
