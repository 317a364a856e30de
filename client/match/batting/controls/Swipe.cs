using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The other way of hitting: a swipe over the field gives the direction and plays the shot at once. The scope stays where it was put.
/// A mouse swipes with its right button while the left one holds the scope, or with the left one after it has let go.
/// </summary>
public sealed class Swipe : BattingPart
{
    private const float Shortest = 15;

    private readonly SwipeTrail trail;
    private Vector2 start;
    private bool hasSwiped;

    public Swipe(BattingControllerOptionC controls) : base(controls)
    {
        if ((SettingData.Instance.ChosenControl ?? SettingData.GivenControl) is { } way) Fixture.mCurrentBattingControlType = way;
        Field = new Widget(controls.Object, "swipe") { Place = Place.Fill() };
        Field.Pressed += Begin;
        Field.Dragged += Follow;
        Field.Released += _ => LetGo();
        trail = new SwipeTrail(controls.Object);
    }

    /// <summary>He can swipe all over it.</summary>
    public Widget Field { get; }

    /// <summary>The player's choice in the settings.</summary>
    public bool IsChosen => Fixture.mCurrentBattingControlType == BattingControlType.SwipeToHit;

    /// <summary>Scope and swipe have changed places.</summary>
    public bool IsSwapped => IsChosen && !IsTutorial && SettingData.Instance.invertControl != 0;

    public void Begin(Pointer pointer)
    {
        (start, hasSwiped, trail.Finger) = (pointer.Position, false, pointer.Position);
        Readiness.AskForBall();
    }

    public void Follow(Pointer pointer)
    {
        var way = pointer.Position - start;
        if (hasSwiped || way.Length() <= Shortest) return;
        hasSwiped = true;
        Steering.TurnTo(float.RadiansToDegrees(MathF.Atan2(way.X, way.Y)));
        trail.Show(start, Vector2.Normalize(way), mAbilityManager.IsBattingAbilityTriggered() ? Role.Violet : Loft.IsOn ? Role.Sun : Role.Sky);
        Controls.Hit();
    }

    public void LetGo() => trail.Finger = null;
}
