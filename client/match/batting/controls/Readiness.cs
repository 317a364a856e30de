using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// When the ball may come: whoever holds his stick waits for it, and so does he who presses the key for it, or anywhere on the field.
/// </summary>
public sealed class Readiness(BattingControllerOptionC controls) : BattingPart(controls)
{
    private const string TimesToldToHold = "ToldToHold", KnowsHaste = "BowlerWaitsNoMore";
    private const float SecondsToBeReady = 0.3f;

    private float heldFor, waited;
    private bool hasAsked, isToldToHold;

    private bool MayCome => mCurrentGamePlayState == GamePlayState.eBowlingControlSelection && Keys.Right.IsActive;

    public void BeginBall() => hasAsked = false;
    public void AskForBall() => hasAsked |= MayCome;

    public void Tell()
    {
        hasAsked |= mCurrentGamePlayState <= GamePlayState.eBowlingControlSelection && Game.Current.Host.KeysPressed.Contains(Key.Space);
        heldFor = MayCome && Hand.IsHolding ? heldFor + Time.Delta : 0;
        if (MayCome && (heldFor >= SecondsToBeReady || hasAsked)) RunUp.OnBatterIsReady();
        else if (Fixture.FirstMatches != null) TellWhatHeWaitsFor();
        else TellThatNobodyWaits();
    }

    /// <summary>
    /// A newcomer sits and waits for a bowler who waits for him. Who has read it takes his time on purpose: each time he is left alone for longer.
    /// </summary>
    private void TellWhatHeWaitsFor()
    {
        const int most = 5;
        // What else is said in this ball is read first.
        const float first = 1.6f, afterOthers = 5;
        var before = waited;
        waited = MayCome && !Hand.IsHolding && Fixture is { IsAgainstThisDevice: true, IsTutorial: false, FirstMatches: not null } ? waited + Time.Delta : 0;
        if (waited == 0) return;
        var told = Preferences.GetInt(TimesToldToHold);
        var patience = (Hud.NewKeys.HasSpoken || VanishTextPopUp.Instance.Active ? afterOthers : first) + 2 * first * told;
        if (waited < patience || before >= patience || isToldToHold) return;
        // He may be reading just that. Everything else has been read: one hand at a time.
        if (VanishTextPopUp.Instance.IsTelling(Hints.HeldToAim)) return;
        VanishTextPopUp.Instance.HideAllPopUp();
        isToldToHold = true;
        Preferences.Set(TimesToldToHold, Math.Min(told + 1, most));
        var words = Sticks.AreInHand ? "HOLD THIS STICK TO START THE DELIVERY" : $"HOLD {KeyCap.InHand switch
        {
            InHand.Pad => "A",
            InHand.Keys => "SPACE",
            _ => "THE MOUSE BUTTON",
        }} TO START THE DELIVERY";
        VanishTextPopUp.Instance.ShowPopUp(Hints.BesideHeld, words, NewKeys.EdgeOf(Hints.HeldToAim, Hints.BesideHeld), stopsAt: 0.5f, about: Hints.HeldToAim);
        Hints.ShowHold();
    }

    /// <summary>Once, when the first matches are over: until then every bowler has waited for him.</summary>
    private void TellThatNobodyWaits()
    {
        if (!MayCome || Hand.IsHolding || VanishTextPopUp.Instance.IsCovered
            || Fixture is not { IsAgainstThisDevice: true, IsTutorial: false, mCurrentMatchType: MatchType.eOnlineBotMatch }
            || Preferences.GetInt(KnowsHaste) == 1 || Hud.NewKeys.HasSpoken)
            return;
        Preferences.Set(KnowsHaste, 1);
        Hud.NewKeys.KeepQuiet();
        VanishTextPopUp.Instance.ShowVanishTextPopUp(Hints.BesideHeld, "From now on bowlers don't wait for you: be ready!",
            NewKeys.EdgeOf(Hints.HeldToAim, Hints.BesideHeld), about: Hints.HeldToAim);
    }

    /// <summary>The bowler runs: what he was told of it has been said.</summary>
    public void BowlerComes()
    {
        if (!isToldToHold) return;
        isToldToHold = false;
        VanishTextPopUp.Instance.HideAllPopUp();
        Hints.StopHand();
    }
}
