using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A ball high in the air takes its time: one looks at those to whom it matters.</summary>
internal sealed class CatchScene(UniCamController director) : Crew(director)
{
    /// <summary>So long before the ball is there one looks into the face of whoever waits for it. Among the lamps one soon loses it from sight.</summary>
    private const float SecondsToCatch = 1.4f, SecondsToCatchInHall = 2.1f;

    /// <summary>Nobody can look at a ball before the sky for longer: meanwhile one sees those who run, or him who has hit it.</summary>
    public const float SecondsInSky = 0.7f;

    /// <summary>Metres a second: a slower ball is down again before anybody has looked up.</summary>
    public const float LeastRise = 8;

    public bool IsTried => Match.Chase.IsCatchTried;

    /// <summary>The ball is high in the air, and somebody waits for it, or will be there when it has come down.</summary>
    public bool IsSomebodyBelow => !Outlook.Result.IsBoundary() && Match.ShotForce.IsloftedShot && Chaser != null && (IsTried || FallsBeforeHisFeet);

    private bool FallsBeforeHisFeet
    {
        get
        {
            const float near = 9, latest = 1.3f;
            return Outlook.SecondsToPickUp - Outlook.SecondsToGround < latest && Match.ShotForce.mFinalVelocity.Y > LeastRise && Match.Foresight.isBallGrounded
                && Vector3.Distance(Match.Foresight.Landing with { Y = 0 }, Outlook.MeetingPoint with { Y = 0 }) < near;
        }
    }

    /// <summary>The ball above, and below it whoever wants to catch it: nobody looks away, though he turns his back.</summary>
    public bool IsToSee
    {
        get
        {
            // The ball tells where to look: he may be smaller than others.
            const float small = 0.1f;
            return Outlook.IsFlying && !Outlook.Result.IsBoundary() && Chaser is { } catcher && Onlooker.SizeOf(catcher.myCharacter) > small && Onlooker.Sees(BallAt);
        }
    }

    /// <summary>He reaches for it: whatever else there is can wait, if one sees his face or the ball.</summary>
    public bool IsNow => IsTried && Chaser is { } catcher && Onlooker.SizeOf(catcher.myCharacter) > Onlooker.Dot
        && (Onlooker.Sees(BallAt) || !Onlooker.SeesBackOf(catcher.myCharacter))
        && (Match.mCurrentGamePlayState == GamePlayState.eFielderReachedAtFieldPoint || Outlook.IsFlying && Outlook.SecondsToPickUp < Onlooker.ShortestCut);

    /// <summary>
    /// Somebody waits below it: from behind him one sees the ball come down to him all the way. At the rope there is no room behind him;
    /// there the camera stands more beside him.
    /// </summary>
    public void ShowFromBehindHim()
    {
        const float leastAside = 2.5f, behindRope = 2, height = 1.9f;
        var place = Outlook.MeetingPoint with { Y = 0 };
        var way = (place - Striker.RootPosition) with { Y = 0 };
        way = way.Length() > 0.5f ? Vector3.Normalize(way) : Vector3.UnitZ;
        var wanted = NearestView(place, way);
        var (along, rim) = (Vector3.Dot(place, way), Match.Fixture.GetCurrentStadiumSizeUnit + behindRope);
        var room = MathF.Sqrt(MathF.Max(along * along - place.LengthSquared() + rim * rim, 0)) - along;
        var behind = Math.Clamp(room, 0, wanted);
        // On the side from which he does not come.
        var right = Vector3.Cross(Vector3.UnitY, way);
        var side = Chaser is { } catcher && Vector3.Dot(catcher.myCharacter.RootPosition - place, right) > 0 ? -1 : 1;
        var eye = place + way * behind + right * (side * (leastAside + (wanted - behind) * 0.6f));
        // Before a wall he would stand with his back at the lens.
        if (Standpoints.IsInWall(eye) && Director.Show(CatchView.Before(Director))) return;
        Director.Show(new CatchView(Director, eye with { Y = height }));
    }

    /// <summary>Metres behind him: so near that he is more than a dot, and so far that the ball doesn't rise out of the picture.</summary>
    private float NearestView(Vector3 place, Vector3 way)
    {
        const float nearest = 6, farthest = 14, steepest = 0.75f;
        var away = nearest;
        while (away < farthest
            && Match.Foresight.ballList.Exists(point => point.Y > steepest * Vector3.Distance(point with { Y = 0 }, place + way * away)))
            away++;
        return away;
    }

    /// <summary>A high ball takes its time: first one sees how it flies, then who looks up to it.</summary>
    public IEnumerable<Wait> Await()
    {
        while (View is FlightView or CatchView or FaceView or RunnersView && Outlook.IsFlying
            && Outlook.SecondsToGround > (Match.IsOutdoor ? SecondsToCatch : SecondsToCatchInHall))
            yield return Wait.NextFrame;
        // Whom one runs with one sees from another side when he waits for it, if there is time for that. Else one stays with him: he may throw himself.
        while (View is PursuitView && Outlook.IsFlying && Outlook.SecondsToPickUp > Outlook.AlmostThere) yield return Wait.NextFrame;
        if (!Outlook.IsFlying || View is not (FlightView or CatchView or PursuitView or FaceView or RunnersView)) yield break;
        while (!Onlooker.MayCut && Outlook.IsFlying) yield return Wait.NextFrame;
        var runsAlong = View is PursuitView;
        if (Outlook.SecondsToGround < (runsAlong ? 2 : 1) * Onlooker.ShortestView) yield break;
        // Though he shows his back: one wants to see whether he holds it.
        if (!Film.Cutter.IsWorthIt(() => Director.Show(CatchView.Before(Director, aside: runsAlong ? 60 : 20))) && !IsTried) Film.Cutter.ShowBestNow();
    }

    /// <summary>Up there it is alone, and nobody will be below it. When it comes down, one is there.</summary>
    public IEnumerable<Wait> LookAwayFromSky()
    {
        yield return Wait.Seconds(SecondsInSky);
        while (!Onlooker.MayCut) yield return Wait.NextFrame;
        if (View is not (FlightView or PairView) || Outlook.SecondsToGround < Onlooker.ShortestView + 0.2f) yield break;
        // Whoever has set off too soon runs for nothing: one wants to see the six.
        if (AreRunning && Outlook.Result.IsBoundary()) yield break;
        Director.ShowThoseWhoWait();
        while (Outlook.IsFlying) yield return Wait.NextFrame;
        while (!Onlooker.MayCut) yield return Wait.NextFrame;
        if (Match.mCurrentGamePlayState == GamePlayState.eBallInField && View is RunnersView or FaceView && !Director.Show(ChaseView.Of(Director)))
            Film.Cutter.ShowBestNow();
    }
}
