/*
 * Sends rewards across the screen in two ways. FlyAnimation moves the children it already has, all
 * at once, and hides each when it lands; one Play works in layout coordinates, the other in canvas
 * positions and with a callback. CoinShatterUI makes its own coins and keeps them in a pool: Play
 * works out the count and both end points, Burst launches the coins one by one, and each Fly
 * routine scatters one coin, bends it to the target and frees it.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Sends its children from one point to another, each in a slightly different time.</summary>
public sealed class FlyAnimation : Component
{
    /// <summary>
    /// The callback has its own timer. A flight lasts up to half a second more than the time asked
    /// for, so the callback follows the last landing only for times up to about one second.
    /// </summary>
    private const float CallbackAfter = 1.5f;

    public int index { get; private set; }

    protected override void OnCreated()
    {
        foreach (var child in Object.Children) child.SetActive(false);
    }

    /// <summary>From a point of its own layout to its place.</summary>
    public void Play(Vector2 start_, float time_)
    {
        foreach (var piece in Object.Children.OfType<Widget>())
        {
            piece.CancelTweens();
            piece.SetActive(true);
            piece.At = start_;
            piece.SlideTo(Vector2.Zero, Duration(time_)).Then(() => piece.SetActive(false));
        }
    }

    /// <summary>Between two points of the canvas. The callback comes after a second and a half.</summary>
    public void Play(Vector3 start_, Vector3 end, float time_, Action? cb)
    {
        for (var i = 0; i < Object.Children.Count; i++)
        {
            var piece = Object.Children[i];
            // After the loop this is the index of the last child, and each landing adds one: with
            // 5 children it goes from 4 to 9.
            index = i;
            piece.CancelTweens();
            piece.SetActive(true);
            piece.Position = start_;
            // The blend holds Z at 0 whatever depth the two end points have.
            piece.Tween(Duration(time_), t => piece.Position = Vector3.Lerp(start_, end, t) with { Z = 0 }).Then(() => OnAnimComplete(piece));
        }
        // The callback does not depend on this object: whoever waits is answered even when the screen has gone.
        CoroutineRunner.Instance.After(CallbackAfter, () => cb?.Invoke());
    }

    public void OnAnimComplete(SceneObject piece)
    {
        piece.SetActive(false);
        index++;
    }

    private static float Duration(float time) => Game.Current.Chance.Float(time, time + 0.5f);
}

/// <summary>A coin that bursts into small ones, which scatter and then fly on curves to a counter.</summary>
public sealed class CoinShatterUI : Component
{
    public enum CurveDirection { Left, Right, Random }

    private const int MostPieces = 50;

    public Func<SceneObject, Widget> miniCoinTemplate = static parent => new Icon(parent, "coin", 44);
    public int pieces = 30;
    public float scatterRadius = 80, scatterTime = 0.18f, travelTime = 0.45f, staggerBetweenPieces = 0.015f, arcMin = 60, arcMax = 110;
    public Ease scatterEase = Eases.Smooth, travelEase = Eases.Smooth;
    public CurveDirection curveDirection = CurveDirection.Random;

    /// <summary>
    /// It grows only when no inactive coin is left, so its size follows the most coins that were in
    /// the air at once.
    /// </summary>
    private readonly List<Widget> pool = [];

    public bool isAnimationPlaying { get; private set; }

    /// <summary>How many pieces are in the air.</summary>
    public int InFlight => pool.Count(static piece => piece.ActiveSelf);

    public void Play(Widget coinRect, Widget targetRect, int value)
    {
        if (value <= 0 || !Object.IsActive) return;
        isAnimationPlaying = true;
        pieces = Math.Min(value, MostPieces);
        var own = (Widget)Object;
        Run(Burst(own.FromCanvas(coinRect.Middle), own.FromCanvas(targetRect.Middle), pieces));
    }

    public void StopAnimation()
    {
        isAnimationPlaying = false;
        // Routines stop first, so that none is left to move or launch a coin after the pool is
        // hidden.
        StopRoutines();
        foreach (var piece in pool) piece.SetActive(false);
    }

    protected override void OnDisabled() => StopAnimation();

    private IEnumerable<Wait> Burst(Vector2 start, Vector2 target, int count)
    {
        for (var i = 0; i < count; i++)
        {
            var piece = pool.Find(static each => !each.ActiveSelf);
            if (piece is null) pool.Add(piece = miniCoinTemplate(Object));
            piece.SetActive(true);
            piece.Scale = 1;
            piece.LocalPosition = new Vector3(start, 0);
            var chance = Game.Current.Chance;
            var (sin, cos) = MathF.SinCos(chance.Float(0, MathF.Tau));
            // The coin goes between half the radius and the whole of it, 40 to 80 units by
            // default, so none stays on the start.
            var scatter = start + new Vector2(cos, sin) * chance.Float(scatterRadius * 0.5f, scatterRadius);
            Run(Fly(piece, scatter, target, isLast: i + 1 >= count));
            if (staggerBetweenPieces > 0) yield return Wait.RealSeconds(staggerBetweenPieces);
        }
    }

    private IEnumerable<Wait> Fly(Widget piece, Vector2 scatter, Vector2 target, bool isLast)
    {
        var from = new Vector2(piece.LocalPosition.X, piece.LocalPosition.Y);
        for (float t = 0; t < scatterTime;)
        {
            // Time is added before the move, so the last step is clamped to 1 instead of running
            // past the scatter point; with a time of zero the loop and its division are skipped.
            t += Time.RealDelta;
            piece.LocalPosition = new Vector3(Vector2.Lerp(from, scatter, scatterEase(Math.Clamp(t / scatterTime, 0, 1))), 0);
            yield return Wait.NextFrame;
        }
        var way = target - scatter;
        var side = way.Length() > 0.00001f ? new Vector2(-way.Y, way.X) / way.Length() : Vector2.Zero;
        var chance = Game.Current.Chance;
        var sign = curveDirection switch { CurveDirection.Left => 1, CurveDirection.Right => -1, _ => chance.Float() < 0.5f ? 1 : -1 };
        var middle = (scatter + target) / 2 + side * sign * chance.Float(arcMin, arcMax);
        for (float t = 0; t < travelTime;)
        {
            t += Time.RealDelta;
            var u = travelEase(Math.Clamp(t / travelTime, 0, 1));
            piece.LocalPosition = new Vector3(Vector2.Lerp(Vector2.Lerp(scatter, middle, u), Vector2.Lerp(middle, target, u), u), 0);
            yield return Wait.NextFrame;
        }
        piece.SetActive(false);
        // The coins of a burst leave in order and have the same flight time, so the last to leave
        // ends the animation.
        if (isLast) isAnimationPlaying = false;
    }
}
