using Quorvale.Engine;

namespace Quorvale;

// The striker's own ability, and what a bowler's takes from his feet and his shot.
public sealed partial class BattingControllerOptionC
{
    public void OnFinishStepOutMoveAnimation() => feet.Stand(isOut: true);
    public void OnFinishStepInMoveAnimation() => feet.Stand(isOut: false);

    /// <summary>The bowler can keep the batter's feet where they are, or his ball on the ground.</summary>
    private void BindKeys()
    {
        if (match.mBatsmanManager.mStrikerBatsman == null) return;
        var canLift = match.AtWork.Striker.CanLift;
        (loft.Sign, loft.IsEnabled) = (canLift ? "loft" : "lock", canLift);
        if (!canLift && loft.IsLit)
        {
            loft.IsLit = false;
            ShowLoft(false);
        }
        feet.Bind();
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
}
