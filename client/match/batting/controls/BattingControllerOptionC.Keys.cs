using Quorvale.Engine;

namespace Quorvale;

// Batting without a mouse: Q and E move the striker along his crease, W brings him down the pitch and S back, F is his ability, and who holds Space
// holds the stick. The scope finds the ball by itself, as with auto-aim, and whoever lets go hits.
public sealed partial class BattingControllerOptionC
{
    private bool isHeldByKey;

    private void HoldByKey()
    {
        var host = Game.Current.Host;
        // Whoever answers a question plays nothing.
        if (!match.IsTutorial && !match.IsHeld)
        {
            if (host.KeysPressed.Contains(Key.F)) match.AbilityUse.Call(ability, aIsBatsman: true);
            feet.Listen(host.KeysHeld, host.KeysPressed);
        }
        // Whoever learns to swing without a ball has no stick to hold any more: the key alone does it.
        if (Course?.Now.Next.ContainsKey(CourseMoment.Swiped) == true
            && (host.KeysPressed.Contains(Key.Space) || isHeldByKey && !host.KeysHeld.Contains(Key.Space)))
        {
            isHeldByKey = false;
            OnBattingPointerUp();
            return;
        }
        // Who has held it since before the stick came has hold of it now, as with a finger.
        if (!isHeldByKey && !isScopeHeld && right.IsActive && scopeStick.IsActive && !match.IsHeld && host.KeysHeld.Contains(Key.Space))
        {
            isHeldByKey = Overlays.Get<MenuKeys>(Overlays.Keys).ArePlayedWith = true;
            OnCorssHairJoystickClicked();
        }
        else if (isHeldByKey && !host.KeysHeld.Contains(Key.Space))
        {
            // Who only said that he is ready has not tried to hit. A ball that comes where the scope rests needs no move.
            if (isScopeHeld && (hasMovedScope || match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall))
            {
                isScopeHeld = false;
                OnBattingPointerUp();
            }
            else if (isScopeHeld)
            {
                isScopeHeld = false;
                RestScope();
            }
            isHeldByKey = false;
        }
    }
}
