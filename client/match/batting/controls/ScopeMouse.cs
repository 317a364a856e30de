using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// With a mouse the scope is the pointer: it goes where he points, and a press anywhere on the field takes hold of it. Only a press where the yellow
/// stick stands moves it from afar, as a finger does.
/// </summary>
public sealed class ScopeMouse(BattingControllerOptionC controls) : BattingPart(controls)
{
    private const float WholeField = 4000;

    private Vector2 lastHover = new(-1);

    /// <summary>The scope stands where the mouse is.</summary>
    private bool isPointed;

    /// <summary>The press that holds the scope is one on the field, not on the stick.</summary>
    public bool IsLeading { get; private set; }

    /// <summary>The scope is the mouse's own arrow: as long as nobody has set it otherwise, it goes exactly as far.</summary>
    public static float Gain => 1 + (SettingData.Instance.scopeSensitivity - SettingData.UsualSensitivity) / 100;

    public void TakeScope(Pointer pointer)
    {
        const float besideStick = 430;
        if (Controls.HasPlayed) return;
        IsLeading = Vector2.Distance(pointer.Position, Keys.ScopeStick.Rest) > (Sticks.AreInHand ? besideStick : Keys.ScopeStick.Width / 2);
        if (IsLeading)
        {
            if (Sticks.AreInHand) Keys.ShowSticks(false);
            Hand.PointScope(pointer.Position);
            Readiness.AskForBall();
        }
        Hand.Take();
    }

    /// <summary>Before he has pressed anything he sees that the scope is his.</summary>
    public void Follow()
    {
        var host = Game.Current.Host;
        // A press during a film is meant for the film.
        Keys.ScopeStick.Reach = IsSwipe || mTimelineManager.IsPlaying ? 0 : WholeField;
        host.HidesArrow = Scope.IsActive && !Match.IsHeld && (Hand.IsHolding ? IsLeading : isPointed);
        if (lastHover == host.Hover) return;
        var isFirst = lastHover.X < 0;
        lastHover = host.Hover;
        isPointed = false;
        if (isFirst || Hand.IsHolding || Sticks.AreInHand || IsTutorial || Match.IsHeld || !Scope.IsActive || !Keys.Right.IsActive || Controls.HasMissed)
            return;
        var canvases = Game.Service<Canvases>();
        if (canvases.Pointers.Hovered is { } over && !ReferenceEquals(over, Keys.ScopeStick) && !ReferenceEquals(over, Swipe.Field)) return;
        // A swipe hits with the scope where the mouse has put it.
        isPointed = Hand.PointScope(Led(canvases.FromWindow(host.Hover)));
        if (isPointed && IsSwipe) Hand.TakeToSwipe();
    }

    /// <summary>Who swipes never takes hold of the scope: it goes with his mouse from where it rests, as far as the settings say.</summary>
    private Vector2 Led(Vector2 mouse) => IsSwipe ? Hand.Rest + (mouse - Hand.Rest) * Gain : mouse;
}
