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
            return Outlook.IsFlying && IsTried && Chaser is { } catcher && Onlooker.SizeOf(catcher.myCharacter) > small && Onlooker.Sees(BallAt);
        }
    }

    /// <summary>He reaches for it: whatever else there is can wait, if one sees his face or the ball.</summary>
    public bool IsNow => IsTried && Chaser is { } catcher && Onlooker.SizeOf(catcher.myCharacter) > Onlooker.Dot
        && (Onlooker.Sees(BallAt) || !Onlooker.SeesBackOf(catcher.myCharacter))
        && (Match.mCurrentGamePlayState == GamePlayState.eFielderReachedAtFieldPoint || Outlook.IsFlying && Outlook.SecondsToPickUp < Onlooker.ShortestCut);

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
