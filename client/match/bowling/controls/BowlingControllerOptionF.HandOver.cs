using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// From the needle to the run-up: the ball flies off the band into the bowler's hand, the meter goes after one look, and what
// has become of the ball is read below him.
public sealed partial class BowlingControllerOptionF
{
    private const float SecondsToSeeBall = 0.12f, SecondsToSeeNeedle = 0.4f, SecondsToRead = 1.3f;

    /// <summary>From over the meter to the foot of the picture, where the bowler does not run.</summary>
    private const float VerdictSinks = 400;

    private void HandOver()
    {
        // Only now his way is known.
        if (currentBallSpeedBaseSegment == Ball.Normal) meaning.Text = WayOfBall;
        this.After(SecondsToSeeBall, () =>
        {
            if (isOpen || Camera.Main == null) return;
            var ball = bowlingBallControl.Ball;
            handed.Throw(new BatBallInfo(match).GetCurrentBall, ball.Middle, ball.Scale,
                () => Camera.Main is { } camera ? camera.ToCanvas(match.BallPosition) : handed.Middle, dial.Verdict);
            bowlingBallControl.HasBall = false;
        });
        this.After(SecondsToSeeNeedle, () =>
        {
            if (isOpen) return;
            controls.SlideTo(new Vector2(0, -700), 0.25f).With(Eases.SineIn);
            verdict.SlideTo(new Vector2(0, -VerdictSinks), 0.25f).With(Eases.SineInOut);
        });
        this.After(SecondsToRead, () =>
        {
            if (isOpen) return;
            foreach (var read in new[] { verdict, gains }) read.SlideTo(new Vector2(0, -700), 0.25f).With(Eases.SineIn);
        });
    }
}
