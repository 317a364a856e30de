using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// The other way of hitting: a swipe over the field gives the direction and plays the shot at once. The scope stays where it was put.
// A mouse swipes with its right button while the left one holds the scope, or with the left one after it has let go.
public sealed partial class BattingControllerOptionC
{
    private const float ShortestSwipe = 15;

    private Vector2 swipeStart;
    private bool hasSwiped;

    /// <summary>The finger, or the key of the mouse, that moves the scope.</summary>
    private int scopeFinger;

    /// <summary>The player's choice in the settings.</summary>
    private bool IsSwipe => match.Fixture.mCurrentBattingControlType == BattingControlType.SwipeToHit;

    /// <summary>Scope and swipe have changed places.</summary>
    private bool IsSwapped => IsSwipe && !match.IsTutorial && SettingData.Instance.invertControl != 0;

    private void ReadWayOfHitting()
    {
        if ((SettingData.Instance.ChosenControl ?? SettingData.GivenControl) is { } way) match.Fixture.mCurrentBattingControlType = way;
    }

    /// <summary>While one finger holds the stick, another one that comes upon it swipes; so does the right key of a mouse always.</summary>
    private bool HoldsScope(Pointer pointer)
    {
        if (IsSwipe && (pointer.Id == 1 || isScopeHeld)) return false;
        scopeFinger = pointer.Id;
        return true;
    }

    private void BeginSwipe(Pointer pointer)
    {
        (swipeStart, hasSwiped, trail.Finger) = (pointer.Position, false, pointer.Position);
        AskForBall();
    }

    private void Swipe(Pointer pointer)
    {
        var way = pointer.Position - swipeStart;
        if (hasSwiped || way.Length() <= ShortestSwipe) return;
        hasSwiped = true;
        SetFinalDirectionAngel(float.RadiansToDegrees(MathF.Atan2(way.X, way.Y)));
        trail.Show(swipeStart, Vector2.Normalize(way), match.mAbilityManager.IsBattingAbilityTriggered() ? Role.Violet : loft.IsLit ? Role.Sun : Role.Sky);
        OnBattingPointerUp();
    }
}
