using Quorvale.Engine;

namespace Quorvale;

/// <summary>Drag anywhere: aside turns the shot, up and down makes it longer or shorter. The finger that lifts hits.</summary>
public sealed class BattingControllerOptionA : OlderBatting
{
    private const float DefaultForce = 40, DefaultAngle = 30, HorizontalRange = 400, VerticalRange = 300, BackAngleLimit = 170;

    private Widget drag = null!;

    // As far as the hand has gone; what the shot takes of it stays within its limits.
    private float angleValue, forcePercentage;
    private bool isHeld, isHeldByKey;

    protected override string Told => "DRAG ANYWHERE TO AIM, LIFT YOUR FINGER TO HIT";
    protected override float Force => Math.Clamp(forcePercentage, 0, 100);

    protected override void Build()
    {
        drag = new Widget(Controls, "drag") { Place = Place.Fill() };
        drag.Pressed += _ =>
        {
            isHeld = true;
            Match.RunUp.OnBatterIsReady();
        };
        drag.Dragged += pointer => Drag(pointer.Delta.X, pointer.Delta.Y);
        drag.Released += _ => LetGo();
    }

    protected override void Begin()
    {
        isHeld = isHeldByKey = false;
        (angleValue, forcePercentage) = (Match.StrikerIsLefty ? -DefaultAngle : DefaultAngle, DefaultForce);
        Aim(angleValue);
    }

    /// <summary>A finger that moves more aside than up turns, any other one lengthens.</summary>
    private void Drag(float x, float y)
    {
        if (MathF.Abs(x) > MathF.Abs(y)) angleValue += x * 360 / HorizontalRange;
        else if (MathF.Abs(y) > MathF.Abs(x)) forcePercentage += y * 100 / VerticalRange;
        Aim(Math.Clamp(angleValue, -BackAngleLimit, BackAngleLimit));
    }

    protected override void Follow()
    {
        var arrows = Arrows * (220 * Time.Delta);
        if (arrows.X != 0) Drag(arrows.X, 0);
        if (arrows.Y != 0) Drag(0, arrows.Y);
        if (KeysPressed.Contains(Key.Space)) isHeldByKey = isHeld = true;
        else if (isHeldByKey && !KeysHeld.Contains(Key.Space)) LetGo();
        Way.Curve(Angle, Force, Loft.IsLit);
    }

    /// <summary>Before the ball comes the finger may rest.</summary>
    private void LetGo()
    {
        if (isHeld && IsBallComing) Play();
        isHeld = isHeldByKey = false;
    }
}
