using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// What the controls show beside their values: rings around the waiting ball, and a band that trembles under the pull.
public sealed partial class BowlingControllerOptionF
{
    private const float SlowestRipple = 1.1f, Trembling = 5, FastPull = 0.8f;

    private readonly Chance trembling = new(3);
    private double nextBounce;
    private float strain;

    /// <summary>Who holds the ball sees pitch, needle and ball: all else waits.</summary>
    private void ClearTheView(bool on)
    {
        const float seconds = 0.15f;
        foreach (var each in new Widget[] { hints, side }) each.FadeTo(on ? 0 : 1, seconds);
        match.mGamePlayUIController.mMinimapController.FadeFieldKeys(on ? 0 : 1, seconds);
        if (map != null) map.IsRead = !on;
    }

    /// <summary>The less time is left, the faster the rings run.</summary>
    private void Liven()
    {
        var waits = !needleStarted && !isLocked;
        bowlingBallControl.Ripple = waits ? MathF.Max(SlowestRipple - (7 - Math.Clamp(match.mGamePlayUIController.GetTimeLeft, 0, 7)) / 7 * 0.8f, 0.3f) : 0;
        bowlingBallControl.Shake = finger != null ? new Vector2(trembling.Float(-1, 1), trembling.Float(-1, 1)) * (pull * Trembling) : Vector2.Zero;
        if (isHeld) bowlingBallControl.Strain = strain += Time.Delta * (1 + pull);
        if (!isHeld || pull <= FastPull || Time.RealNow < nextBounce) return;
        nextBounce = Time.RealNow + 0.3;
        bowlingBallControl.BounceSpeed(1.2f, 0.2f);
    }
}
