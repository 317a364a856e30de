using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Where ball and men are only dots one looks at whoever goes for it: from ahead of him, and as fast as he.</summary>
internal sealed class PursuitView : View
{
    /// <summary>Seconds: after a longer run it is time for those between the wickets.</summary>
    private const float Longest = 1.15f;

    /// <summary>From him to the camera.</summary>
    private Vector3 ahead;

    private float passed;

    private PursuitView(UniCamController director, Vector3 ahead) : base(director) => this.ahead = ahead;

    protected override Character? Comes => Hero;

    /// <summary>None when there is nobody, or he stands where he is.</summary>
    public static View? Of(UniCamController director)
    {
        const float away = 6.2f, aside = 2.4f, height = 1.15f, aboveHim = 2.4f, least = 2.5f;
        var (match, outlook, standpoints) = (director.sceneManager, director.Outlook, director.Standpoints);
        if (match.mFielderManager.GetActiveFielder is not { } chaser) return null;
        var (at, place) = (chaser.myCharacter.RootPosition with { Y = 0 },
            outlook.Result.IsBoundary() && match.IsOutdoor ? match.Foresight.mBoundaryPoints : outlook.MeetingPoint);
        var way = (place - at) with { Y = 0 };
        // After a six nobody runs in earnest: there is more in the face of him who has hit it.
        if (way.Length() < least || outlook.Result == BallResult.eSix || outlook.Result.IsBoundary() && outlook.HasGivenUp(chaser)) return null;
        way = Vector3.Normalize(way);
        // Before he runs he only stands there, and perhaps with his back to us.
        if (!chaser.mIsFielderRunning && (outlook.SecondsToSetOff > Onlooker.Patience || Vector3.Dot(Angles.Ahead(chaser.myCharacter.Facing), way) < 0)) return null;
        // A ball on the grass comes to him: from beside it one sees both, and how long he still needs.
        if (!outlook.IsFlying && !outlook.Result.IsBoundary() && director.View is not ChaseView && ChaseView.Of(director) is { } chase) return chase;
        // At the wall there is no room before him: there one waits for him beside the ball.
        if (!match.IsOutdoor && outlook.SecondsToPickUp < 2 * Onlooker.ShortestCut && standpoints.OnField(place + way * away) != place + way * away
            && PairView.WhereTheyMeet(director) is { } pair)
            return pair;
        var right = Vector3.Cross(Vector3.UnitY, way);
        // The ball rolls at the other side. Whoever looks up to it shows his face to those above him only.
        return new PursuitView(director, way * away + right * (Vector3.Dot(match.BallSeenAt - at, right) > 0 ? -aside : aside)
            + Vector3.UnitY * (outlook.IsFlying ? aboveHim : height));
    }

    public override void Begin()
    {
        const float view = 36;
        if (Chaser is not { } chaser) return;
        Director.FreeSight.End();
        var at = chaser.myCharacter.RootPosition with { Y = 0 };
        StandAt(Standpoints.OnField(at + ahead), at + Vector3.UnitY * FaceView.Middle, view);
    }

    public override void GoOn()
    {
        const float nearest = 4.8f, fastest = 190, lowest = 0.4f, ofHead = 0.75f;
        if (Chaser is not { } chaser) return;
        var at = chaser.myCharacter.RootPosition with { Y = 0 };
        // He may throw himself down, and towards us.
        var height = Math.Clamp(chaser.myCharacter.PlaceOf("Head").Y * ofHead, lowest, FaceView.Middle);
        Pivot.Position = Vector3.Lerp(Pivot.Position, at + Vector3.UnitY * height, 0.3f);
        // At the rope or at a wall there is no more room before him: there one goes round him, and not through him.
        var eye = Standpoints.OnField(at + ahead);
        if (Vector3.Distance(eye, at) < nearest)
        {
            ahead = Vector3.Transform(ahead, Angles.FromEuler(0, fastest * Time.Delta, 0));
            eye = Standpoints.OnField(at + ahead);
        }
        if (Vector3.Distance(eye, at) > nearest / 2) UniCam.Object.Position = Vector3.Lerp(UniCam.Position, eye, 0.3f);
        passed += Time.RealDelta;
        LookElsewhere(chaser);
    }

    private void LookElsewhere(Fielder chaser)
    {
        const float lowestFlight = 3;
        var (shortest, left) = (Onlooker.ShortestCut, Outlook.SecondsOfChase);
        if (passed > shortest)
        {
            // He will throw himself to where one stands: one waits for him beside the ball.
            if (!Match.IsOutdoor && !Outlook.IsFlying && Outlook.SecondsToPickUp < shortest
                && Outlook.MeetingPoint with { Y = 0 } + ahead is var there && Standpoints.OnField(there) != there && Director.Show(PairView.WhereTheyMeet(Director)))
                return;
            // Whoever has hit it wants to see his ball run to the rope.
            if (Rope.IsNextOnGrass && Director.Show(ChaseView.Of(Director))) return;
            if (Rope.IsNext && left > shortest && BallAt.Y > lowestFlight)
            {
                Stroke.FlyAfterBall();
                return;
            }
        }
        if (Outlook.Result.IsBoundary())
        {
            // He runs on, or has given up, and one has seen him: what does it mean to those who have hit it, or let it through?
            if (passed > (Outlook.HasGivenUp(chaser) ? shortest : Longest) && left > shortest)
            {
                if (Match.IsBatting) Director.LookAtBatter(Striker);
                else Director.LookInFace(chaser.myCharacter, chaser.Heading);
            }
            return;
        }
        // Nobody can tell how high it still is as long as he only runs: from behind him one sees it come down.
        if (passed > shortest && Outlook.IsFlying && left > shortest)
        {
            Catch.ShowFromBehindHim();
            return;
        }
        if (IsSoonAtBall && Director.Show(PairView.WhereTheyMeet(Director))) return;
        if (passed >= Longest && left >= shortest * 2 && !(Outlook.IsFlying && Catch.IsTried) && AreRunning)
            Director.Show(new RunnersView(Director, isPickUpAwaited: true));
    }

    /// <summary>One has seen him run, and there is no time for anybody else: where he will meet the ball one sees both come.</summary>
    private bool IsSoonAtBall => Match.IsOutdoor && passed > Longest && !Outlook.IsFlying && Outlook.SecondsOfChase > Onlooker.ShortestCut
        && (Outlook.SecondsOfChase < Onlooker.ShortestCut * 2 || !AreRunning);
}
