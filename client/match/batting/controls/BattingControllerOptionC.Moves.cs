using Quorvale.Engine;

namespace Quorvale;

// The striker's steps along his crease, and the locks and gifts of abilities.
public sealed partial class BattingControllerOptionC
{
    private const float CreaseEdge = 0.5f;

    private int step;
    private bool isSteppingDownPitch;

    public void SetActiveStrikerMoveBtn(int direction, bool on)
    {
        var key = direction > 0 ? stepRight : stepLeft;
        if (!on && step == direction) StopStep();
        key.IsEnabled = on;
    }

    public void OnFinishStepOutMoveAnimation() => EndStepDownPitch(isOut: true);
    public void OnFinishStepInMoveAnimation() => EndStepDownPitch(isOut: false);

    private bool CanStep => match.AtWork.Striker.CanStep;

    /// <summary>The bowler can keep the batter's feet where they are, or his ball on the ground.</summary>
    private void BindKeys()
    {
        if (match.mBatsmanManager.mStrikerBatsman == null) return;
        var striker = match.AtWork.Striker;
        (loft.Sign, loft.IsEnabled) = (striker.CanLift ? "loft" : "lock", striker.CanLift);
        if (!striker.CanLift && loft.IsLit)
        {
            loft.IsLit = false;
            ShowLoft(false);
        }
        foreach (var (key, sign) in new[] { (stepLeft, "left"), (stepRight, "right"), (stepOut, "forward"), (stepIn, "down") })
        {
            key.Sign = striker.CanStep ? sign : "lock";
            if (!striker.CanStep) key.IsEnabled = false;
        }
        if (!striker.CanStep) StopStep();
    }

    public void AbilityTimerFinish() => ability.SetActive(false);

    public void AnimateAbilityButton() => ability.Punch(1.3f, 0.3f);

    private void ShowAbilityOption()
    {
        if (!match.AbilityUse.ShowAbilityForPlayer(aIsBatsman: true)) return;
        ability.Pin = match.Striker.GetMyAbilityType.ToString();
        // Runs charge it; until it is full, it only shows how far it is. Beside the sticks it would be in the way for that.
        var isReady = match.AbilityUse.CheckForBattingAbilityShow();
        if (!isReady && match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection) return;
        ability.Charge = isReady ? 1 : MathF.Min(match.AbilityUse.GetCurrentBattingAbilityFillAmount, 0.95f);
        ability.Opacity = isReady ? 1 : 0.7f;
        ability.SetActive(true);
        abilityWords.SetActive(isReady);
        if (!isReady) return;
        (abilityName.Text, abilityText.Text) = (match.Striker.Data.abilityName.ToUpperInvariant(), match.Striker.Data.abilityShortDescription.ToUpperInvariant());
        // From the side they would cross the key, and nobody could read them until they stand.
        abilityWords.Opacity = 0;
        abilityWords.FadeTo(1, 0.2f).InRealTime();
        if (Help.IsTimeForAbility) PointAt(ability, "ACTIVATE ABILITY", 60);
        ability.Punch(1.3f, 0.3f);
    }

    private void OnClickAbility()
    {
        ability.SetActive(false);
        HapticsController.CallOneShotHaptics(HapticsEvent.BattingAbilityActivation);
        match.AbilityUse.OnClickBattingAbilityBtn();
    }

    private void Step(int direction)
    {
        if (!(direction > 0 ? stepRight : stepLeft).IsEnabled) return;
        step = direction;
        match.Footwork.OnStrikerMoveState(direction);
    }

    private void StopStep()
    {
        if (step == 0) return;
        step = 0;
        match.Footwork.OnStrikerMoveState(0);
    }

    /// <summary>Out of the crease to meet the ball earlier, or back behind the line. Until he stands again, no other step is possible.</summary>
    private void StepDownPitch(PlayKey key, int direction)
    {
        if (!key.IsEnabled || isSteppingDownPitch || !match.mBatsmanManager.IsStrikerMoveValid()) return;
        StopStep();
        isSteppingDownPitch = true;
        foreach (var each in new[] { stepLeft, stepRight, stepOut, stepIn }) each.IsEnabled = false;
        match.Footwork.OnStrikerMoveState(direction);
    }

    private void EndStepDownPitch(bool isOut)
    {
        isSteppingDownPitch = false;
        OfferStepDownPitch(isOut);
    }

    /// <summary>One key at a time: down the pitch, or back.</summary>
    private void OfferStepDownPitch(bool isOut)
    {
        stepOut.SetActive(!isOut);
        stepIn.SetActive(isOut);
        stepOut.IsEnabled = stepIn.IsEnabled = CanStep && !match.IsTutorial;
    }

    private void CheckForStrikerMoveInRange()
    {
        if (isSteppingDownPitch || !CanStep) return;
        var x = match.mBatsmanManager.GetStrikerBatsmanPos.X;
        if (stepRight.IsEnabled != x < CreaseEdge - 0.01f) SetActiveStrikerMoveBtn(1, x < CreaseEdge - 0.01f);
        if (stepLeft.IsEnabled != x > 0.01f - CreaseEdge) SetActiveStrikerMoveBtn(-1, x > 0.01f - CreaseEdge);
    }
}
