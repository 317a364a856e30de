/*
 * Works out the whole picture from the time given to Show, playing two strokes of 2.5 seconds
 * each: the first ball runs to the rope for 4, the second flies to the stand for 6.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>How one scores: once along the ground over the rope, once through the air.</summary>
public sealed class RunsFilm : LittleFilm
{
    private static readonly Vector2 Bowler = new(290, 0), Rope = new(196, -30), Stand = new(150, 74);

    private readonly Icon ball;
    private readonly Image batter;

    public RunsFilm(SceneObject? parent) : base(parent, "film of runs", 5, isOnGround: true)
    {
        batter = Batter();
        ball = Thing("ball", 40);
    }

    protected override void Show(float at)
    {
        var (isHigh, now) = (at >= 2.5f, at % 2.5f);
        var (come, go) = (Part(now, 0, 0.6f), Part(now, 0.6f, 1.7f));
        Swing(batter, Part(now, 0.2f, 0.95f));
        // The sine is 0 at both ends of go, so the high ball leaves the bat and lands without a
        // jump, and is 90 above the straight path half way.
        ball.At = now < 0.6f ? Vector2.Lerp(Bowler, Meets, come)
            : Vector2.Lerp(Meets, isHigh ? Stand : Rope, go) + new Vector2(0, isHigh ? 90 * MathF.Sin(go * MathF.PI) : 0);
        // It flies away from whoever looks.
        ball.Scale = 1 - 0.55f * go;
        Say(go < 0.95f ? isHigh ? "THROUGH THE AIR ..." : "ALONG THE GROUND ..." : isHigh ? "6 RUNS" : "4 RUNS");
    }
}
