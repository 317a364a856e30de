/*
 * Shows the worth of a hit on a pooled board that blinks and then goes back to the pool. Show
 * fills in place and number, while OnEnabled starts the blinking, so a reused object runs through
 * it again.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A ball hits a board of the arena: sparks, and what the board is worth blinks where it was hit.</summary>
public sealed class WallImpact : Component
{
    /// <summary>
    /// A hit at (20, 0.5, -30) puts the number at (19.6, 1.1, -29.6): nearer the middle and not too
    /// low.
    /// </summary>
    private const float Step = 0.1f, Lowest = 1.1f, Off = 0.4f;
    private const int Blinks = 11;

    public static void Show(BallResult worth, Vector3 at)
    {
        Particles.Burst("Hit", at);
        // Off the wall, towards the middle of the arena.
        var place = new Vector3(at.X - MathF.Sign(at.X) * Off, MathF.Max(at.Y, Lowest), at.Z - MathF.Sign(at.Z) * Off);
        var impact = ObjectPool.Instance.GetObject(New);
        impact.Position = place;
        // Set at every showing, as a reused board still has the number of its last hit.
        impact.Get<Board>()!.Paint = (pen, box) => pen.Text(NumberOf(worth), box.MidX, box.MidY + 34, Style.Title, SKColors.White, Align.Centre, size: 110);
    }

    private static SceneObject New(SceneObject? parent)
    {
        var impact = new SceneObject("Wall impact", parent);
        // Added before WallImpact, whose Blink fetches the board without a null check.
        impact.Add<Board>(static board => (board.Size, board.UnitsPerMetre, board.FacesCamera) = (new Vector2(7, 5), 30, true));
        impact.Add<WallImpact>();
        return impact;
    }

    protected override void OnEnabled() => Run(Blink());

    private IEnumerable<Wait> Blink()
    {
        var board = Object.Get<Board>()!;
        // The odd count ends on full opacity, which then holds for 0.8 seconds: 1.9 in all.
        for (var i = 0; i < Blinks; i++)
        {
            board.Opacity = i % 2 == 0 ? 1 : 0.15f;
            yield return Wait.Seconds(Step);
        }
        yield return Wait.Seconds(0.8f);
        ObjectPool.Instance.ReturnObject(Object, New);
    }

    private static string NumberOf(BallResult worth) => worth switch
    {
        BallResult.eSix => "6", BallResult.eFour => "4", BallResult.eRun3 => "3", BallResult.eRun2 => "2", BallResult.eRun1 => "1",
        BallResult.eMinus1 => "-1", BallResult.eMinus2 => "-2", _ => "0",
    };
}
