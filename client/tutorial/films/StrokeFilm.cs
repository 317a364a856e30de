/*
 * Acts out one stroke from the time given to Show: the scope is dragged onto the red ball, the
 * bowled ball comes in, then it is hit away. The stretches meet at 1.4 and 2.5 seconds, so each
 * picks up where the last one ended. With onlyOverlap the bowled ball stays hidden and the film is
 * 2.5 seconds long.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>How the bat is used: hold, cover the red ball, and let go (or swipe) when it is there.</summary>
public sealed class StrokeFilm : LittleFilm
{
    private readonly bool isSwipe, onlyOverlap;
    private readonly Scope scope;
    private readonly Icon hand, stick, target, ball;

    /// <param name="onlyOverlap">It ends with the scope on the ball.</param>
    public StrokeFilm(SceneObject? parent, bool isSwipe, bool onlyOverlap = false) : base(parent, "film of a stroke", onlyOverlap ? 2.5f : 4.2f)
    {
        (this.isSwipe, this.onlyOverlap) = (isSwipe, onlyOverlap);
        target = Thing("ball", 60);
        scope = new Scope(this, 74) { Place = Place.Centre(0, 0, 148, 148), IsReading = false };
        scope.Dot.SetActive(false);
        ball = Thing("ball", 40);
        stick = Thing("target", 110);
        hand = Thing("finger", 130);
    }

    protected override void Show(float at)
    {
        var (drag, come, gone) = (Part(at, 0.5f, 1.4f), Part(at, 1.4f, 2.5f), Part(at, 2.5f, 3.4f));
        var place = new Vector2(-60, -30);
        target.At = place;
        scope.At = Vector2.Lerp(new Vector2(90, 60), place, drag);
        scope.Aim(drag > 0, force: 100 * drag);
        // Stick and scope move along the same slant: 40 by 24 here against 150 by 90 there, 3.75
        // times as far.
        stick.At = new Vector2(260, -70) + new Vector2(-40, -24) * drag;
        hand.At = stick.At + new Vector2(34, -46) + (isSwipe ? new Vector2(-60, 90) * gone : new Vector2(30, 34) * Part(at, 2.5f, 2.7f));
        ball.SetActive(at > 1.4f && !onlyOverlap);
        ball.At = gone > 0 ? place + new Vector2(-330, 190) * gone : Vector2.Lerp(new Vector2(-60, 150), place, come);
        // Grows from 0.3 to 1 as it comes, then shrinks from 1 to 0.5, so the size does not jump
        // at the hit.
        ball.Scale = gone > 0 ? 1 - 0.5f * gone : 0.3f + 0.7f * come;
        Say(drag < 1 ? "HOLD, AND COVER THE RED BALL" : onlyOverlap ? "KEEP HOLDING: FULL POWER!" : come < 0.97f ? "WAIT ..." : isSwipe ? "SWIPE!" : "LET GO!");
    }
}
