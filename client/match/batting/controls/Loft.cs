/*
 * Holds whether the coming shot is lofted, with the key's own light as the only store. Clicks, the
 * coach and the start of a ball change that light, then Show passes it on to the sight and the
 * scope's size.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The key that lifts the shot over the fielders. A bowler's ball can keep it on the ground.</summary>
public sealed class Loft(BattingControllerOptionC controls) : BattingPart(controls)
{
    private PlayKey Key => Keys.LoftKey;

    public bool IsOn => Key.IsLit;

    public void BeginBall()
    {
        Key.IsLit = false;
        Show();
    }

    public void Bind()
    {
        var canLift = AtWork.Striker.CanLift;
        (Key.Sign, Key.IsEnabled) = (canLift ? "loft" : "lock", canLift);
        // A lock that comes while the key is lit must put it out here, since clicks are refused
        // from then on.
        if (!canLift && Key.IsLit) BeginBall();
    }

    /// <summary>The coach has lit it for him.</summary>
    public void Light()
    {
        if (Key.IsLit) return;
        Key.IsLit = true;
        Show();
    }

    public void OnClickLoftBtn()
    {
        if (Controls.HasPlayed || !AtWork.Striker.CanLift) return;
        Key.IsLit = !Key.IsLit;
        Hud.NewKeys.Use("loft");
        if (Key.IsLit) Ball.Moments.Note(BallMoment.Lofted);
        else Ball.Moments.Forget(BallMoment.Lofted);
        Hints.StopHand();
        Show();
        Scope.Spin(Key.IsLit ? 360 : -360);
        Key.CancelTweens();
        Key.Punch(1.3f, 0.18f);
        if (!Key.IsLit) return;
        if (IsTutorial) HapticsController.CallOneShotHaptics(HapticsEvent.TutorialHaptics);
        Course?.Tell(CourseMoment.Lofted);
    }

    private void Show()
    {
        Sight.ActivateLoftVfx(Key.IsLit);
        // ScopeScale reads IsOn, so the light must be set before Show runs.
        Scope.ScaleTo(Overlap.ScopeScale, 0.2f);
    }
}
