using System.Numerics;
using System.Runtime.InteropServices;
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

    /// <summary>As in the world in which the shot is foreseen.</summary>
    private const float LeastBounce = 0.6f;

    /// <summary>Seconds in which a fielder bends for the ball, catches it from the air, and then has thrown it; metres that his arms save him.</summary>
    private const float ToGather = 0.5f, ToCatch = 0.35f, ToThrow = 0.75f, Reach = 0.8f;

    /// <summary>Metres above the ground at which nobody stops a ball any more.</summary>
    private const float OverHeads = 3;

    /// <summary>More time than that makes a stroke no better.</summary>
    private const float Enough = 1.2f;

    /// <summary>What a stroke against the ball's line is worth less, in seconds for each percent of power that it costs.</summary>
    private const float Awkward = 0.06f;

    /// <summary>The same for a stroke across his own body, in seconds.</summary>
    private const float AcrossBody = 2.5f;

    /// <summary>What a run is worth that a part of the field adds, in seconds: enough to turn an equal stroke that way.</summary>
    private const float Bonus = 0.8f;

    private (BallResult Result, int Direction, Vector3 Where, Vector3 Size)[]? boards;
    private BonusZone[] zones = [];

    // As he has seen it when he looked round: thousands of steps ask for it.
    private readonly List<(Vector3 Place, float Pace)> field = [];
    private readonly List<Idea> strokes = [];
    private BallRules ball = null!;
    private PhysicsSurface floor = null!;
    private ArenaTable hall = null!;

    /// <summary>Metres that a clean stroke along the ground has run at each look.</summary>
    private readonly List<float> run = [];

    /// <param name="runs">Four and six mean the rope, or a board that gives as much.</param>
    /// <param name="forces">The least and the most that he would hit it with.</param>
    /// <param name="toPositiveX">The side on which the ball leaves him room.</param>
    /// <param name="blur">Seconds by which he misjudges each stroke.</param>
    public StrokeInMind Find(int runs, (float Least, float Most) forces, bool isLifted, bool toPositiveX, float blur)
    {
        ShotSearch.ForeseeForComputer();
        var (first, needs) = (Chance.Float(0, DegreesBetween), SecondsFor(runs));
        zones = AtWork.HitBall.Zones;
        LookRound();
        field.Clear();
        // He knows the field by heart: those whom an ability has brought for this ball he may overlook.
        var (men, placement) = (mFielderManager.mTotalFielders, mFielderManager.Placement);
        var overlooksNew = men.Exists(placement.IsAdditional) && Innings.BatterEye.Overlooks();
        foreach (var fielder in men)
            if (!overlooksNew || !placement.IsAdditional(fielder)) Learn(fielder);
        var mostAdded = 0;
        foreach (var zone in zones) mostAdded = Math.Max(mostAdded, zone.Runs);
        strokes.Clear();
        for (var angle = first; angle < 360; angle += DegreesBetween)
        {
            var zone = Zones.GetZoneIdBasedOnAngle(StrikerIsLefty ? 360 - angle : angle);
            if (zone == ZoneId.eZone5) continue;
            var cost = ShotForce.GetPenaltyPercentage(zone) * Awkward + (angle < 180 == toPositiveX ? 0 : AcrossBody);
            for (var part = 0; part <= 2; part++)
                strokes.Add(new Idea(strokes.Count, angle, zone, float.Lerp(forces.Least, forces.Most, part / 2f), cost, Chance.Float(-blur, blur)));
        }
        // He begins with the most promising ones, and is done when none of the others could be better.
        foreach (ref var each in CollectionsMarshal.AsSpan(strokes)) each.AtBest = WorthOf(each, Enough, mostAdded);
        strokes.Sort(MostPromisingFirst);
        var (best, most, number) = (default(StrokeInMind), float.MinValue, 0);
        foreach (var idea in strokes)
        {
            if (idea.AtBest < most) break;
            var fate = Follow(idea.Angle, idea.Zone, idea.Force, isLifted, out var added);
            var spare = fate.IsCaught ? -4 : fate.Runs >= runs ? fate.Late : runs >= 4 ? fate.Home - SecondsFor(3) - 3 + fate.Runs : fate.Home - needs;
            var worth = WorthOf(idea, spare, fate.IsCaught ? 0 : added);
            if (worth > most || worth == most && idea.Number < number)
                (best, most, number) = (new StrokeInMind(idea.Angle, idea.Force, isLifted, spare), worth, idea.Number);
        }
        return best;
    }

    /// <summary>On a ground: a clean stroke of the striker runs past everybody over the rope.</summary>
    public bool BeatsEverybody(float angle)
    {
        LearnField();
        LetRun(ZoneOf(angle));
        return IsOpen(angle);
    }

    /// <summary>The same for directions all round him, the first straight down the pitch.</summary>
    public bool[] OpenWays(int degreesBetween)
    {
        LearnField();
        var (open, zone) = (new bool[360 / degreesBetween], (ZoneId?)null);
        for (var i = 0; i < open.Length; i++)
        {
            var angle = i * degreesBetween;
            if (ZoneOf(angle) is var now && now != zone) LetRun((zone = now).Value);
            open[i] = IsOpen(angle);
        }
        return open;
    }

    private ZoneId ZoneOf(float angle) => Zones.GetZoneIdBasedOnAngle(StrikerIsLefty ? 360 - angle : angle);

    private void LearnField()
    {
        LookRound();
        field.Clear();
        foreach (var fielder in mFielderManager.mTotalFielders) Learn(fielder);
    }

    private void LetRun(ZoneId zone)
    {
        const float clean = 95, farthest = 90;
        var (along, up) = ShotForce.CleanSpeeds(ShotSearch.UsualStroke(zone), clean, loft: false, zone);
        var (at, velocity, spin) = (Vector3.UnitY / 2, new Vector3(0, up, along), Vector3.Zero);
        run.Clear();
        for (var step = 1; step * Step < Longest && at.Z < farthest; step++)
        {
            Move(ref at, ref velocity, ref spin);
            if (step % StepsBetweenLooks == 0) run.Add(at.Z);
        }
    }

    private bool IsOpen(float angle)
    {
        var (bat, way) = (mBatsmanManager.GetStrikerBatsmanPos with { Y = 0 }, ShotForce.WayOf(angle));
        for (var look = 0; look < run.Count; look++)
        {
            var at = bat + new Vector3(way.X, 0, way.Y) * run[look];
            if (at.Length() >= Fixture.GetCurrentStadiumSizeUnit) return true;
            var toRun = (look + 1) * StepsBetweenLooks * Step - Fielder.GetReactionTime - ToGather;
            foreach (var (place, pace) in field)
                if ((Vector3.Distance(place, at) - Reach) * pace <= toRun) return false;
        }
        return false;
    }

    /// <summary>A stroke that he weighs.</summary>
    /// <param name="Blur">By so much he misjudges it.</param>
    private record struct Idea(int Number, float Angle, ZoneId Zone, float Force, float Cost, float Blur)
    {
        /// <summary>What it is worth if everything goes well.</summary>
        public float AtBest { get; set; }
    }

    private static readonly Comparison<Idea> MostPromisingFirst =
        static (one, other) => other.AtBest.CompareTo(one.AtBest) is var order and not 0 ? order : one.Number.CompareTo(other.Number);

    private static float WorthOf(in Idea idea, float spare, int added) => MathF.Min(spare, Enough) + added * Bonus - idea.Cost + idea.Blur;

    private void Learn(Fielder fielder) => field.Add((fielder.Position with { Y = 0 }, fielder.GetTimeToCoverUnitDistance));

    private void LookRound()
    {
        (ball, floor) = (Rules.Ball, Rules.Ball.Floor(IsOutdoor));
        if (!IsOutdoor) hall = Tables.Get<ArenaTable>("arena");
    }

    /// <summary>Until both batters are home after so many runs.</summary>
    private float SecondsFor(int runs)
    {
        const float toLookAndSetOff = 0.5f, aRun = 23.6f, reachOfBat = 2, toTurn = 0.4f;
        return toLookAndSetOff + (runs * aRun - reachOfBat) * AtWork.Striker.Pace + (runs - 1) * toTurn;
    }

    /// <param name="Runs">What rope or board give.</param>
    /// <param name="Home">After so many seconds the ball is back at the stumps.</param>
    /// <param name="Late">By so many seconds the nearest fielder misses it at least, before it is there.</param>
    private readonly record struct Fate(int Runs, bool IsCaught, float Home, float Late);

    /// <summary>The ball flies, bounces and rolls as the real one does; every tenth of a second the field looks whether somebody could have it.</summary>
    /// <param name="added">By the first part of the field on its way that adds runs.</param>
    private Fate Follow(float angle, ZoneId zone, float force, bool isLifted, out int added)
    {
        added = 0;
        var way = ShotForce.WayOf(angle);
        var (stroke, bat) = ShotSearch.Foreseen(zone) ?? (ShotSearch.UsualStroke(zone), Trajectory.GetPredictedBallHitPos());
        var (along, up) = ShotForce.CleanSpeeds(stroke, force, isLifted, zone);
        var (at, velocity, spin) = (bat, new Vector3(way.X * along, up, way.Y * along), Vector3.Zero);
        var (hasBounced, late, runs, beforeWall) = (false, float.MaxValue, 0, 0f);
        for (var step = 1; step * Step < Longest; step++)
        {
            hasBounced |= Move(ref at, ref velocity, ref spin);
            var seconds = step * Step;
            if (IsOutdoor)
            {
                if (new Vector2(at.X, at.Z).Length() >= Fixture.GetCurrentStadiumSizeUnit) return new Fate(hasBounced ? 4 : 6, false, float.MaxValue, late);
            }
            else if (MeetsWall(at, velocity) is { } wall)
            {
                if (at.Y > hall.Gallery) return new Fate(runs == 0 ? WorthOf(wall.Direction, at) : runs, false, float.MaxValue, runs == 0 ? late : beforeWall);
                if (runs == 0) (runs, beforeWall) = (WorthOf(wall.Direction, at), late);
                PhysicsWorld.Bounce(ref velocity, ref spin, ball.Radius, ball.Surface, ball.Board, wall.Normal, LeastBounce);
            }
            if (step % StepsBetweenLooks != 0) continue;
            if (added == 0) added = ZoneAt(at);
            if (at.Y > OverHeads) continue;
            var lies = velocity.LengthSquared() < 0.1f;
            foreach (var (place, pace) in field)
            {
                var needs = Fielder.GetReactionTime + (hasBounced ? ToGather : ToCatch)
                    + MathF.Max(Vector3.Distance(place, at with { Y = 0 }) * pace - Reach * pace, 0);
                late = MathF.Min(late, needs - seconds);
                if (needs <= seconds) return new Fate(runs, !hasBounced, Home(at, seconds), beforeWall);
            }
            if (lies) return new Fate(runs, false, Home(at, seconds + late), beforeWall);
        }
        return new Fate(runs, false, Longest, beforeWall);
    }

    private int ZoneAt(Vector3 ball)
    {
        foreach (var zone in zones)
            if (zone.Holds(new Vector2(ball.X, ball.Z))) return zone.Runs;
        return 0;
    }

    /// <summary>One step of a ball that nobody holds.</summary>
    /// <returns>It has touched the ground.</returns>
    private bool Move(ref Vector3 at, ref Vector3 velocity, ref Vector3 spin)
    {
        velocity.Y -= 9.81f * Step;
        at += velocity * Step;
        if (at.Y > ball.Radius || velocity.Y >= 0) return false;
        at.Y = ball.Radius;
        PhysicsWorld.Bounce(ref velocity, ref spin, ball.Radius, ball.Surface, floor, Vector3.UnitY, LeastBounce);
        return true;
    }

    /// <summary>
    /// The way that the player's own stroke would take in time, if the ball suits it and nobody stands there: to
    /// where it lies still, or to rope or wall.
    /// </summary>
    /// <param name="force">In percent, as his controls give it.</param>
    /// <param name="way">A point for each twentieth of a second.</param>
    public void Foresee(Vector3 bat, float angle, float force, bool isLifted, List<Vector3> way)
    {
        const int stepsToPoint = 2;
        LookRound();
        var zone = Zones.GetZoneIdBasedOnAngle(StrikerIsLefty ? 360 - angle : angle);
        var (at, velocity, spin) = (bat, ShotForce.CleanVelocity(ShotSearch.UsualStroke(zone), angle, force, isLifted, zone), Vector3.Zero);
        way.Clear();
        way.Add(at);
        for (var step = 1; step * Step < Longest && velocity.LengthSquared() > 0.1f; step++)
        {
            Move(ref at, ref velocity, ref spin);
            var isOut = IsOutdoor ? new Vector2(at.X, at.Z).Length() >= Fixture.GetCurrentStadiumSizeUnit : MeetsWall(at, velocity) != null;
            if (isOut || step % stepsToPoint == 0) way.Add(at);
            if (isOut) return;
        }
    }

    private (int Direction, Vector3 Normal)? MeetsWall(Vector3 at, Vector3 velocity) =>
        at.X < -hall.HalfWidth && velocity.X < 0 ? (0, Vector3.UnitX)
        : at.X > hall.HalfWidth && velocity.X > 0 ? (1, -Vector3.UnitX)
        : at.Z < hall.Back && velocity.Z < 0 ? (2, Vector3.UnitZ)
        : at.Z > hall.Front && velocity.Z > 0 ? (3, -Vector3.UnitZ)
        : null;

    private int WorthOf(int wall, Vector3 at)
    {
        boards ??= [.. hall.Zones(StadiumManager.ArenaLayoutOf(Fixture.mCurrentStadiumName))];
        foreach (var (result, direction, where, size) in boards)
        {
            var off = Vector3.Abs(at - where) * 2;
            if (direction == wall && off.Y <= size.Y && (wall < 2 ? off.Z <= size.Z : off.X <= size.X))
                return result switch
                {
                    BallResult.eRun1 => 1,
                    BallResult.eRun2 => 2,
                    BallResult.eRun3 => 3,
                    BallResult.eFour => 4,
                    BallResult.eSix => 6,
                    _ => 0,
                };
        }
        return 0;
    }

    private float Home(Vector3 at, float held)
    {
        var way = MathF.Min(Vector3.Distance(at, Pitch.StumpsAt(ThrowBallEnd.eBowlerEnd)), Vector3.Distance(at, Pitch.StumpsAt(ThrowBallEnd.eWkEnd)));
        return held + ToThrow + mFielderManager.InHand.GetThrowTime(way);
    }
}
