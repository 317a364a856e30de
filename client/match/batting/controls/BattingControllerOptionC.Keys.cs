using Quorvale.Engine;

namespace Quorvale;

// A stroke without a mouse: who holds Space holds the stick. The scope finds the ball by itself, as with auto-aim, and whoever lets go hits.
public sealed partial class BattingControllerOptionC
{
    private bool isHeldByKey;

    private void HoldByKey()
    {
        if (IsSwipe || match.IsTutorial) return;
        var host = Game.Current.Host;
        if (!isHeldByKey && !isScopeHeld && right.IsActive && host.KeysPressed.Contains(Key.Space))
        {
            isHeldByKey = true;
            OnCorssHairJoystickClicked();
        }
        else if (isHeldByKey && !host.KeysHeld.Contains(Key.Space))
        {
            // Who only said that he is ready has not tried to hit.
            if (hasMovedScope) OnCorssHairJoystickReleased();
            else if (isScopeHeld)
            {
                isScopeHeld = false;
                RestScope();
            }
            isHeldByKey = false;
        }
    }
}
