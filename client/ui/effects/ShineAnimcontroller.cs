/*
 * Moves the object from one width left of its place to one width right of it, again and again:
 * each finished move calls StartAnimating for the next.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A shine that sweeps across a button now and then.</summary>
public sealed class ShineAnimcontroller : Component
{
    public float inTime = 0.8f, delayInAnimTime = 2, delayBwSequence = 2;
    private float startXPoint, endXPoint;

    protected override void OnCreated()
    {
        var own = (Widget)Object;
        (startXPoint, endXPoint) = (own.LocalPosition.X - own.Width, own.LocalPosition.X + own.Width);
    }

    protected override void OnEnabled()
    {
        delayInAnimTime = Game.Current.Chance.Float(2, 3);
        StartAnimating();
    }

    private void StartAnimating()
    {
        Object.LocalPosition = Object.LocalPosition with { X = startXPoint };
        if (!Object.IsActive) return;
        Object.CancelTweens();
        Object.MoveLocalTo(Object.LocalPosition with { X = endXPoint }, inTime).After(delayInAnimTime).Then(StartAnimating);
        // Only the first sweep after enabling uses the random wait of 2 to 3 seconds.
        delayInAnimTime = delayBwSequence;
    }
}
