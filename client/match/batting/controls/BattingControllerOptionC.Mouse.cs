using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// With a mouse the scope is the pointer: it goes where he points, and a press anywhere on the field takes hold of it. Only a press where the yellow
// stick stands moves it from afar, as a finger does.
public sealed partial class BattingControllerOptionC
{
    private const float SteadyHand = 16, DegreesByWheel = 9;

    /// <summary>The press that holds the scope is one on the field, not on the stick.</summary>
    private bool isLedByMouse;

    /// <summary>The scope stands where the mouse is.</summary>
    private bool isPointed;

    private Vector2 scopeTakenAt, lastHover = new(-1);

    private void TakeScope(Pointer pointer)
    {
        const float besideStick = 430;
        if (HasPlayed) return;
        isLedByMouse = Vector2.Distance(pointer.Position, scopeStick.Rest) > (Sticks.AreInHand ? besideStick : scopeStick.Width / 2);
        if (isLedByMouse)
        {
            if (Sticks.AreInHand) ShowSticks(false);
            PointScope(pointer.Position);
            AskForBall();
        }
        OnCorssHairJoystickClicked();
    }

    /// <summary>Before he has pressed anything he sees that the scope is his.</summary>
    private void FollowMouse()
    {
        var host = Game.Current.Host;
        // A press during a film is meant for the film.
        scopeStick.Reach = IsSwipe || match.mTimelineManager.IsPlaying ? 0 : WholeField;
        host.HidesArrow = scope.IsActive && !match.IsHeld && (isScopeHeld ? isLedByMouse : isPointed);
        if (lastHover == host.Hover) return;
        var isFirst = lastHover.X < 0;
        lastHover = host.Hover;
        isPointed = false;
        if (isFirst || isScopeHeld || Sticks.AreInHand || match.IsTutorial || match.IsHeld || !scope.IsActive || !right.IsActive || isOutOfScopeWhenShotHit)
            return;
        var canvases = Game.Service<Canvases>();
        if (canvases.Pointers.Hovered is { } over && !ReferenceEquals(over, scopeStick) && !ReferenceEquals(over, swipe)) return;
        // A swipe hits with the scope where the mouse has put it.
        isPointed = PointScope(Led(canvases.FromWindow(host.Hover)));
        if (isPointed && IsSwipe) TakeScopeToSwipe();
    }

    /// <summary>Who swipes never takes hold of the scope: it goes with his mouse from where it rests, as far as the settings say.</summary>
    private Vector2 Led(Vector2 mouse) => IsSwipe ? ScopesRest + (mouse - ScopesRest) * MouseGain : mouse;

    /// <returns>He points at a place where a ball can come.</returns>
    private bool PointScope(Vector2 at)
    {
        var (low, high) = Window;
        if (isGliding || Course?.Now.IsFixed == true || at != Vector2.Clamp(at, low, high)) return false;
        (scope.At, isAtRest) = (at, false);
        PutBesideScope(weakened);
        return true;
    }

    private void TakeScopeToSwipe()
    {
        if (mIsScopeActivated) return;
        mIsScopeActivated = true;
        scope.Opacity = 1;
        ReadPower();
    }

    private void TurnByWheel()
    {
        if (Game.Current.Host.Wheel is not 0 and var steps && MayTurn && left.IsActive && !match.IsHeld) Turn(steps * DegreesByWheel);
    }
}
