using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>How a batter is out: the stumps are hit, or the ball is caught.</summary>
public sealed class OutFilm : LittleFilm
{
    private static readonly Vector2 Bowler = new(290, 0), Hands = new(118, 10), Aside = new(44, 0), Wicket = new(-182, 78);

    /// <summary>While nobody waits for a catch, stumps and batter stand in the middle.</summary>
    private static readonly Vector2 ToMiddle = new(110, 0);

    private readonly Icon ball;
    private readonly Image batter, stumps, fielder;
    private readonly Vector2 stance;

    public OutFilm(SceneObject? parent) : base(parent, "film of wickets", 5, isOnGround: true)
    {
        // Larger than they are: they are what it is about.
        stumps = Actor("film_stumps_1", 460, Wicket);
        batter = Batter();
        stance = batter.At + Aside;
        fielder = Actor("film_catch_1", 236, new Vector2(166, -8));
        ball = Thing("ball", 40);
    }

    protected override void Show(float at)
    {
        var (isCatch, now) = (at >= 2.5f, at % 2.5f);
        var (come, way) = (Part(now, 0, 0.6f), Part(now, 0.6f, 1.5f));
        fielder.SetActive(isCatch);
        var middle = isCatch ? Vector2.Zero : ToMiddle;
        (stumps.At, batter.At) = (Wicket + middle, stance + middle);
        // Where he is bowled, he comes too late.
        Swing(batter, isCatch ? Part(now, 0.2f, 0.95f) : Part(now, 0.45f, 1.2f));
        var hits = new Vector2(-182, -60);
        var past = Part(now, 0, 0.8f);
        var isDone = isCatch ? way > 0.98f : past > 0.98f;
        stumps.Picture = isDone && !isCatch ? "film_stumps_2" : "film_stumps_1";
        fielder.Picture = way < 0.5f ? "film_catch_1" : way < 0.85f ? "film_catch_2" : "film_catch_3";
        // Behind the stumps it rolls away: nothing hides how they fall.
        var beyond = new Vector2(-150, 6) * Part(now, 0.8f, 1.3f);
        ball.At = !isCatch ? Vector2.Lerp(Bowler, hits + middle, past) + beyond
            : now < 0.6f ? Vector2.Lerp(Bowler, Meets + Aside, come)
            : Vector2.Lerp(Meets + Aside, Hands, way) + new Vector2(0, 120 * MathF.Sin(way * MathF.PI));
        Say(!isDone ? isCatch ? "CAUGHT IN THE AIR ..." : "PAST THE BAT ..." : isCatch ? "CAUGHT: OUT!" : "STUMPS HIT: OUT!");
    }
}
