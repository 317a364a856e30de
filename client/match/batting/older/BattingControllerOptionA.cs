using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Drag anywhere: aside turns the shot, up and down makes it longer or shorter. The finger that lifts hits.</summary>
public sealed class BattingControllerOptionA : OlderBatting
{
    private const float DefaultForce = 70, DefaultAngle = 30, HorizontalRange = 1000, VerticalRange = 300, BackAngleLimit = 170, SeenToMove = 12;

    private Widget drag = null!;

    // As far as the hand has gone; what the shot takes of it stays within its limits.
    private float angleValue, forcePercentage, firstForce;
    private bool isHeld, isHeldByKey, hasTurned, hasLengthened;
    private Widget middle = null!;

    protected override WayStep Next =>
        !hasTurned ? new WayStep(middle, HandAnimTutorial.HandAnimType.Hand_Drag,
            "Drag sideways anywhere to aim: the dots show your shot", new(260, 0), IsBelow: true)
        : !hasLengthened ? new WayStep(middle, HandAnimTutorial.HandAnimType.Hand_Drag, "Drag up for more power and distance", new(0, 200), IsBelow: true)
        : new WayStep(middle, HandAnimTutorial.HandAnimType.Hand_Hold, "Now hold, and let go when the ball arrives", IsLast: true, IsBelow: true);

    protected override WayStep Hit => isHeld ? new WayStep(middle, HandAnimTutorial.HandAnimType.Hand_Release, "LET GO NOW!", IsBelow: true)
        : new WayStep(middle, HandAnimTutorial.HandAnimType.Hand_Tap, "PRESS NOW!", IsBelow: true);

    protected override string CallsBall => "HOLD ANYWHERE TO START THE DELIVERY";
    protected override string ForMore => "DRAG UP FOR MORE";
    protected override float Force => Math.Clamp(forcePercentage, 0, 100);
    protected override Widget[] Grips => [drag];

    protected override void Build()
    {
        drag = new Widget(Controls, "drag") { Place = Place.Fill() };
        drag.Pressed += _ => isHeld = true;
        drag.Dragged += pointer => Drag(pointer.Delta.X, pointer.Delta.Y);
        drag.Released += _ => LetGo();
        middle = new Widget(Controls, "where the hand shows it") { Place = Place.Centre(560, -200, 90, 90), TakesInput = false };
    }

    private float FirstAngle => Match.StrikerIsLefty ? -DefaultAngle : DefaultAngle;

    protected override void Begin()
    {
        isHeld = isHeldByKey = hasTurned = hasLengthened = false;
        // Who has pulled his shot longer wants the next one as long, too.
        (angleValue, forcePercentage) = (FirstAngle, Math.Clamp(forcePercentage, DefaultForce, 100));
        firstForce = forcePercentage;
        Aim(angleValue);
    }

    /// <summary>A finger that moves more aside than up turns, any other one lengthens.</summary>
    private void Drag(float x, float y)
    {
        if (MathF.Abs(x) > MathF.Abs(y)) angleValue += x * 360 / HorizontalRange;
        else if (MathF.Abs(y) > MathF.Abs(x)) forcePercentage += y * 100 / VerticalRange;
        hasTurned |= MathF.Abs(angleValue - FirstAngle) > SeenToMove;
        hasLengthened |= MathF.Abs(forcePercentage - firstForce) > SeenToMove;
        Aim(Math.Clamp(angleValue, -BackAngleLimit, BackAngleLimit));
    }

    protected override void Follow()
    {
        var arrows = Arrows * new Vector2(330, 220) * Time.Delta;
        if (arrows.X != 0) Drag(arrows.X, 0);
        if (arrows.Y != 0) Drag(0, arrows.Y);
        if (KeysHeld.Contains(Key.Space)) isHeldByKey = isHeld = true;
        else if (isHeldByKey) LetGo();
        ShowWay(isHeld);
        Way.Roll(Angle, GetFinalHorizontalForce(), Loft.IsLit);
        if (isHeld) BeReady();
    }

    /// <summary>Before the ball comes the finger may rest; whoever means to have hit by that learns that he has not.</summary>
    private void LetGo()
    {
        if (isHeld && IsBallComing) Play();
        else if (isHeld && !IsWaiting) Tell("NOT YET: HOLD, AND LET GO WHEN THE BALL ARRIVES", 1.5f);
        isHeld = isHeldByKey = false;
    }
}
