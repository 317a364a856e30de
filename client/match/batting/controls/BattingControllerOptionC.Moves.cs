/*
 * Moves the striker along his crease and down the pitch, and keeps the step, loft and ability keys
 * in line with what he may do. Steps go to match.Footwork as a direction, with 0 for standing
 * still, and step holds the sideways direction under way. A step down the pitch shuts the four
 * step keys until an animation callback ends it; after that the range check gives back the
 * sideways pair.
 */
using Quorvale.Engine;

namespace Quorvale;

// The striker's steps along his crease, and the locks and gifts of abilities.
public sealed partial class BattingControllerOptionC
{
    private const float CreaseEdge = 0.5f;

    private int step;
    private bool isSteppingDownPitch;

    /// <summary>
    /// A key that goes dark stops the step only if it runs the same way, so reaching one edge
    /// doesn't break off a step away from it.
    /// </summary>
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
        // OnClickLoftBtn turns away a batter who can't lift, so no click could put out a loft that
        // is already lit. It is cleared here, together with its signs on the minimap and the
        // field.
        if (!striker.CanLift && loft.IsLit)
        {
            loft.IsLit = false;
            ShowLoft(false);
        }
        foreach (var (key, sign) in new[] { (stepLeft, "left"), (stepRight, "right"), (stepOut, "forward"), (stepIn, "down") })
        {
            key.Sign = striker.CanStep ? sign : "lock";
            // Keys are only shut here. Once he may step again, CheckForStrikerMoveInRange opens
            // the sideways pair and OfferStepDownPitch the other two.
            if (!striker.CanStep) key.IsEnabled = false;
        }
        if (!striker.CanStep) StopStep();
    }

    public void AbilityTimerFinish() => ability.Leave();

    public void AnimateAbilityButton() => ability.AnimateAbilityButton();

    private void ShowAbilityOption()
    {
        if (!match.AbilityUse.CheckForBattingAbilityShow()) return;
        ability.Show(match.Striker.GetCharacterData, match.Striker.GetMyAbilityType);
        if (Help.IsTimeForAbility) PointAt(ability, "ACTIVATE ABILITY", 60);
    }

    private void OnClickAbiltiyBtn()
    {
        ability.Fire();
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
        // Footwork hears of a stop only if a step was running, so callers needn't check first.
        if (step == 0) return;
        step = 0;
        match.Footwork.OnStrikerMoveState(0);
    }

    /// <summary>Out of the crease to meet the ball earlier, or back behind the line. Until he stands again, no other step is possible.</summary>
    private void StepDownPitch(PlayKey key, int direction)
    {
        if (!key.IsEnabled || isSteppingDownPitch || !match.mBatsmanManager.IsStrikerMoveValid()) return;
        // StopStep sends direction 0, so it has to come before the new direction; sent afterwards
        // it would follow the order just given.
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
        // With the edge at 0.5 the right key works below x = 0.49 and the left one above -0.49. At
        // x = 0.495 the right key goes dark, and a step to the right ends with it.
        if (stepRight.IsEnabled != x < CreaseEdge - 0.01f) SetActiveStrikerMoveBtn(1, x < CreaseEdge - 0.01f);
        if (stepLeft.IsEnabled != x > 0.01f - CreaseEdge) SetActiveStrikerMoveBtn(-1, x > 0.01f - CreaseEdge);
    }
}
