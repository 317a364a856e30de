using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A stroke as somebody has it in mind.</summary>
/// <param name="Angle">Degrees over the ground, clockwise from straight down the pitch.</param>
/// <param name="Force">In percent.</param>
/// <param name="Spare">Seconds to spare for what is wanted from it. Below zero it can't be had.</param>
public readonly record struct StrokeInMind(float Angle, float Force, bool IsLifted, float Spare);

/// <summary>
/// How the computer's batter reads the field. Before he plays he goes through the strokes that he could play, sees in his mind where the ball
/// would run and who would have it when, and takes the one that brings most surely what he wants.
/// </summary>
public sealed class StrokeSense(PhysicsSceneManager match) : MatchPart(match)
{
    private const float Step = 0.02f, Longest = 7, DegreesBetween = 6;
    private const int StepsBetweenLooks = 5;

    /// <summary>Seconds in which a fielder bends for the ball, and in which he then has thrown it; metres that his arms save him.</summary>
    private const float ToGather = 0.5f, ToThrow = 0.75f, Reach = 0.8f;

    /// <summary>Metres above the ground at which nobody stops a ball any more.</summary>
    private const float OverHeads = 2.6f;

    /// <summary>More time than that makes a stroke no better.</summary>
    private const float Enough = 1.2f;

    /// <summary>What a stroke against the ball's line is worth less, in seconds for each percent of power that it costs.</summary>
    private const float Awkward = 0.06f;

    /// <summary>The same for a stroke across his own body, in seconds.</summary>
    private const float AcrossBody = 2.5f;

    /// <param name="runs">Four means the rope.</param>
    /// <param name="forces">The least and the most that he would hit it with.</param>
    /// <param name="toPositiveX">The side on which the ball leaves him room.</param>
    /// <param name="blur">Seconds by which he misjudges each stroke.</param>
    public StrokeInMind Find(int runs, (float Least, float Most) forces, bool isLifted, bool toPositiveX, float blur)
    {
        var (best, most) = (default(StrokeInMind), float.MinValue);
        var (first, needs) = (Chance.Float(0, DegreesBetween), SecondsFor(runs));
        for (var angle = first; angle < 360; angle += DegreesBetween)
        {
            var zone = Zones.GetZoneIdBasedOnAngle(StrikerIsLefty ? 360 - angle : angle);
            if (zone == ZoneId.eZone5) continue;
            var cost = ShotForce.PenaltyOf(zone) * Awkward + (angle < 180 == toPositiveX ? 0 : AcrossBody);
            for (var part = 0; part <= 2; part++)
            {
                var force = float.Lerp(forces.Least, forces.Most, part / 2f);
                var fate = Follow(angle, zone, force, isLifted);
                var spare = fate.IsCaught ? -4 : runs == 4 ? fate.IsBoundary ? fate.Late : fate.Home - SecondsFor(3) - 3 : fate.IsBoundary ? Enough : fate.Home - needs;
                var worth = MathF.Min(spare, Enough) - cost + Chance.Float(-blur, blur);
                if (worth > most) (best, most) = (new StrokeInMind(angle, force, isLifted, spare), worth);
            }
        }
        return best;
    }

    /// <summary>Until both batters are home after so many runs.</summary>
    private float SecondsFor(int runs)
    {
        const float toLookAndSetOff = 0.5f, aRun = 23.6f, reachOfBat = 2, toTurn = 0.4f;
        return toLookAndSetOff + (runs * aRun - reachOfBat) * AtWork.Striker.Pace + (runs - 1) * toTurn;
    }

    /// <param name="Home">After so many seconds the ball is back at the stumps.</param>
    /// <param name="Late">By so many seconds the nearest fielder misses it at least.</param>
    private readonly record struct Fate(bool IsBoundary, bool IsCaught, float Home, float Late);

    /// <summary>The ball flies, bounces and rolls as the real one does; every tenth of a second the field looks whether somebody could have it.</summary>
    private Fate Follow(float angle, ZoneId zone, float force, bool isLifted)
    {
        var rules = Rules.Ball;
        var (bounce, grip, rolling) = ((rules.Surface.Bounce + rules.Ground.Bounce) / 2, MathF.Min(rules.Surface.Friction, rules.Ground.Friction), rules.Surface.Rolling + rules.Ground.Rolling);
        var (from, way) = (Trajectory.GetPredictedBallHitPos(), ShotForce.WayOf(angle));
        var (along, rise) = ShotForce.CleanSpeeds(Stroke(zone), force, isLifted, zone);
        var speed = along * way.Length();
        way = Vector2.Normalize(way);
        var (height, gone, spin, hasBounced, late) = (from.Y, 0f, 0f, false, float.MaxValue);
        for (var step = 1; step * Step < Longest; step++)
        {
            rise -= 9.81f * Step;
            height += rise * Step;
            gone += speed * Step;
            if (height <= rules.Radius && rise < 0)
            {
                (height, hasBounced) = (rules.Radius, true);
                var push = -rise * (1 + (-rise < 0.6f ? 0 : bounce));
                rise += push;
                var pull = MathF.Min((speed - spin) * 2 / 7, grip * push);
                (speed, spin) = (speed - pull, spin + 2.5f * pull);
                var kept = speed < 0.01f ? 0 : MathF.Max(1 - rolling * push / speed, 0);
                (speed, spin) = (speed * kept, spin * kept);
            }
            if (step % StepsBetweenLooks != 0) continue;
            var (seconds, at) = (step * Step, new Vector3(from.X + way.X * gone, 0, from.Z + way.Y * gone));
            if (at.Length() >= Fixture.BoundaryRadius) return new Fate(true, false, float.MaxValue, late);
            if (height > OverHeads) continue;
            foreach (var fielder in mFielderManager.mTotalFielders)
            {
                var needs = Fielder.GetReactionTime + ToGather + MathF.Max(fielder.GetTimeToReachPos(at) - Reach * fielder.GetTimeToCoverUnitDistance, 0);
                late = MathF.Min(late, needs - seconds);
                if (needs <= seconds) return new Fate(false, !hasBounced, Home(at, seconds), 0);
            }
            if (speed < 0.3f) return new Fate(false, false, Home(at, seconds + late), 0);
        }
        return new Fate(false, false, Longest, 0);
    }

    private float Home(Vector3 at, float held)
    {
        const float stumps = 13.6f;
        var way = MathF.Min(Vector3.Distance(at, new Vector3(0, 0, stumps)), Vector3.Distance(at, new Vector3(0, 0, -stumps)));
        return held + ToThrow + mFielderManager.GetThrowTime(way);
    }

    /// <summary>One of those with which he would hit the ball there.</summary>
    private BattingShotData Stroke(ZoneId zone)
    {
        var shots = Fixture.shotCollectionSytem;
        var indices = shots.Strokes(ShotFootType.eFrontFoot, zone) is { Count: > 0 } front ? front : shots.Strokes(ShotFootType.eBackFoot, zone);
        return shots.mBattingShotDataList[indices.Count > 0 ? indices[0] : 0];
    }
}
