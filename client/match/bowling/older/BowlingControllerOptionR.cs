/*
 * One hold of the ball, or of Space, sets speed and swing together, and letting go decides pitch,
 * spin and speed at once. While it is held, Follow runs the pointer and turns its distance from
 * the middle into speed, and OnDragEvent turns sideways pulls into swing. Begin clears all of this
 * for a new ball and picks the side of the spin.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Hold the ball: a pointer runs along the slider, fastest in its middle. A pull aside swings the ball and hurries the pointer.</summary>
public sealed class BowlingControllerOptionR : OlderBowling
{
    private const float FullPull = 165, HalfWay = 300, QuickRun = 1, SlowRun = 1.8f;

    private Widget ball = null!;
    private Slider slider = null!;
    private readonly Label[] arrows = new Label[5];
    private float pulled, at, heading;
    private int step;
    private bool isHeld;

    protected override WayStep Next => !IsMarkMoved ? PlaceMark("Drag the mark to where the ball should land")
        : new WayStep(ball, HandAnimTutorial.HandAnimType.Hand_Hold, "Hold the ball, and let go with the pointer in the middle for top speed");

    protected override (float Speed, bool IsFair) Standing => (Speed, true);

    protected override void Build()
    {
        slider = new Slider(Controls) { Least = -1, Most = 1, Place = Place.Bottom(300, HalfWay * 2), TakesInput = false };
        ball = new Icon(Controls, "ball", 150) { Place = Place.Bottom(130), CatchesPointer = true, Name = "older ball" };
        for (var i = 0; i < arrows.Length; i++)
            arrows[i] = new Label(Controls, i < 2 ? "‹" : i > 2 ? "›" : "", Style.Hero, Colour.White)
            {
                Place = Place.Bottom(170, 60, 70, (i - 2) * 70 + MathF.Sign(i - 2) * 60), Align = Align.Centre, Outline = 5,
            };
        ball.Pressed += _ => Hold();
        ball.Dragged += finger => OnDragEvent(finger.Delta.X);
        ball.Released += _ => OnLockSpeedPointer();
    }

    protected override void Begin()
    {
        (pulled, at, heading, isHeld, step) = (0, -1, 1, false, 0);
        // The player has no say in the turn: it is a full share to one side, and DecideSpin only
        // confirms it.
        Spin = Match.Delivery.BallMovement.SpinDominantSide == 0 ? 1 : -1;
        Show();
    }

    private void Hold()
    {
        BeginTime();
        isHeld = !IsSpeedDecided;
        // Each hold starts at the left end. A heading still pointing left is turned round by the
        // end check in Follow.
        at = -1;
    }

    protected override void Follow()
    {
        if (!isHeld) return;
        var held = Game.Current.Host.KeysHeld;
        var aside = (held.Contains(Key.E) ? 1 : 0) - (held.Contains(Key.Q) ? 1 : 0);
        if (aside != 0) OnDragEvent(aside * FullPull * Time.Delta);
        // The way from -1 to 1 takes 1.8 seconds without a pull, 1.4 at half and 1 at full;
        // pulling further hurries it no more.
        at += heading * 2 * Time.Delta / float.Lerp(SlowRun, QuickRun, MathF.Min(MathF.Abs(pulled), 1));
        if (MathF.Abs(at) >= 1) (at, heading) = (MathF.Sign(at), -MathF.Sign(at));
        // The middle gives 100, either end 0, and 0.25 off the middle 75.
        Speed = 100 * (1 - MathF.Abs(at));
        TellSpeed(Speed);
        Show();
    }

    /// <summary>Each half of the way lights an arrow, and is worth a swing that is never quite the same.</summary>
    private void OnDragEvent(float by)
    {
        if (!isHeld) return;
        pulled = Math.Clamp(pulled + by / FullPull, -1.2f, 1.2f);
        var now = (int)MathF.Round(pulled * 2);
        // Swing is drawn only when the step changes, so small movements within one step do not
        // alter it.
        if (now == step) return;
        step = now;
        // Step 2 gives 0.2 to 1, step -1 gives -0.5 to -0.1.
        Swing = Math.Clamp(now == 0 ? Match.Chance.Float(0, 0.1f) : Match.Chance.Float(0.1f, 0.5f) * now, -1, 1);
    }

    private void Show()
    {
        slider.Value = at;
        for (var i = 0; i < arrows.Length; i++) arrows[i].Colour = i != 2 && i - 2 == step ? Colour.Sun : Colour.White;
    }

    private void OnLockSpeedPointer()
    {
        if (!isHeld) return;
        isHeld = false;
        // If the match is held, all three refuse and the ball can be held again.
        DecidePitch();
        DecideSpin();
        DecideSpeed(Speed);
    }

    protected override void OnKey(bool isDown)
    {
        if (isDown) Hold();
        else OnLockSpeedPointer();
    }
}
