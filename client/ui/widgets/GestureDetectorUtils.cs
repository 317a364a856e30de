/*
 * Collects points of touch 0 that lie more than 10 apart, and takes their path for a circle once
 * it is long yet ends near its start. A closed circle empties the points but keeps the count, so
 * several can follow in one press; letting go or turning back sharply loses both.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Tells when the player has drawn circles with the mouse held down.</summary>
public sealed class GestureDetectorUtils : Component
{
    public int numOfCircleToShow = 1;

    private readonly List<Vector2> gestureDetector = [];
    private int gestureCount;

    /// <summary>To be asked once a frame; true in the frame in which the last circle closes.</summary>
    public bool IsGestureDone()
    {
        var host = Game.Current.Host;
        var touch = host.Touches.Find(static each => each.Id == 0);
        if (touch.Phase == TouchPhase.Ended) Forget();
        else if (host.Touches.Exists(static each => each.Id == 0) && (gestureDetector.Count == 0 || Vector2.Distance(gestureDetector[^1], touch.Position) > 10))
            gestureDetector.Add(touch.Position);
        if (gestureDetector.Count < 10) return false;

        Vector2 sum = default, before = default;
        var length = 0f;
        for (var i = 0; i < gestureDetector.Count - 2; i++)
        {
            var step = gestureDetector[i + 1] - gestureDetector[i];
            sum += step;
            length += step.Length();
            // A turn of more than 90 degrees between two steps starts all over, counted circles
            // included. The first step is compared with a zero vector and passes.
            if (Vector2.Dot(step, before) < 0) { Forget(); return false; }
            before = step;
        }
        var screen = host.Width + host.Height;
        // At 1920 by 1080 the path must be longer than 750 and its ends less than 375 apart.
        if (length <= screen / 4 || sum.Length() >= screen / 8) return false;
        gestureDetector.Clear();
        return ++gestureCount >= numOfCircleToShow;
    }

    private void Forget()
    {
        gestureDetector.Clear();
        gestureCount = 0;
    }
}
