/*
 * Play turns an amount into at most fifty coins and lets Burst launch them one after another, each
 * with its own Fly routine. Fly moves a coin out to a random point near the start, then along a
 * bent path to the target, and switches it off. An inactive coin in the pool counts as free, so
 * later bursts use it again. Disabling the component stops the routines and hides the coins.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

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

    private readonly List<Widget> pool = [];

    public bool isAnimationPlaying { get; private set; }

    /// <summary>How many pieces are in the air.</summary>
    public int InFlight => pool.Count(static piece => piece.ActiveSelf);

    public void Play(Widget coinRect, Widget targetRect, int value)
    {
        if (value <= 0 || !Object.IsActive) return;
        isAnimationPlaying = true;
        // A value of 3 sends 3 coins and 200 sends 50; whatever was in the field before is
        // overwritten.
        pieces = Math.Min(value, MostPieces);
        var own = (Widget)Object;
        Run(Burst(own.FromCanvas(coinRect.Middle), own.FromCanvas(targetRect.Middle), pieces));
    }

    public void StopAnimation()
    {
        isAnimationPlaying = false;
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
            // Active means taken: without this the next search of the pool could hand out the same
            // coin again.
            piece.SetActive(true);
            piece.Scale = 1;
            piece.LocalPosition = new Vector3(start, 0);
            var chance = Game.Current.Chance;
            var (sin, cos) = MathF.SinCos(chance.Float(0, MathF.Tau));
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
            t += Time.RealDelta;
            piece.LocalPosition = new Vector3(Vector2.Lerp(from, scatter, scatterEase(Math.Clamp(t / scatterTime, 0, 1))), 0);
            yield return Wait.NextFrame;
        }
        var way = target - scatter;
        // This is the unit vector at right angles to the way: (100, 0) gives (0, 1). When both
        // points coincide it stays zero, as there is no length to divide by.
        var side = way.Length() > 0.00001f ? new Vector2(-way.Y, way.X) / way.Length() : Vector2.Zero;
        var chance = Game.Current.Chance;
        var sign = curveDirection switch { CurveDirection.Left => 1, CurveDirection.Right => -1, _ => chance.Float() < 0.5f ? 1 : -1 };
        var middle = (scatter + target) / 2 + side * sign * chance.Float(arcMin, arcMax);
        for (float t = 0; t < travelTime;)
        {
            t += Time.RealDelta;
            var u = travelEase(Math.Clamp(t / travelTime, 0, 1));
            // Two nested blends make a quadratic curve that only leans towards the middle point:
            // at u = 0.5 it has half the arc's offset, 30 to 55 units by default.
            piece.LocalPosition = new Vector3(Vector2.Lerp(Vector2.Lerp(scatter, middle, u), Vector2.Lerp(middle, target, u), u), 0);
            yield return Wait.NextFrame;
        }
        piece.SetActive(false);
        if (isLast) isAnimationPlaying = false;
    }
}
