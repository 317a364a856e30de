using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// A ball on the grass says little by itself: whoever runs after it belongs into the picture.
public sealed partial class UniCamController
{
    /// <summary>Of a camera that stands and waits, in degrees.</summary>
    private const float StillView = 30;

    private float leastView = StillView;
    private bool isOverRope;

    /// <summary>Degrees at which a man so far away fills a good part of the picture.</summary>
    private static float ViewOfMan(float metres) => Math.Clamp(float.RadiansToDegrees(2 * MathF.Atan(4 / metres)), 7, 34);

    /// <summary>A ball alone on the grass says little: the picture makes room for whoever runs after it.</summary>
    private Vector3 TowardsFielder
    {
        get
        {
            if (BallAt.Y > 2.5f || !sceneManager.ShotForce.IsloftedShot || sceneManager.mFielderManager.GetActiveFielder is not { } chaser) return Vector3.Zero;
            var way = (chaser.myCharacter.RootPosition - BallAt) with { Y = 0 };
            var most = uniCam.distance * 0.2f;
            return way.Length() > most * 2 ? Vector3.Normalize(way) * most : way / 2;
        }
    }

    /// <summary>The camera swings round until it looks past the ball at the man who chases it.</summary>
    private void TurnToChaser()
    {
        // Faster than that it would be a cut without a picture.
        const float share = 0.045f, fastest = 1.1f;
        if (BallAt.Y > 2.5f || YawToChaser is not { } wanted) return;
        pivot.Euler = new Vector3(0, pivot.Euler.Y + Math.Clamp(share * Angles.Between(pivot.Euler.Y, wanted), -fastest, fastest), 0);
    }

    /// <summary>
    /// From the ball to him, as far as the boards leave room behind the camera. None when he is so close that any step would throw the picture round.
    /// </summary>
    private float? YawToChaser
    {
        get
        {
            const float most = 115;
            if (sceneManager.mFielderManager.GetActiveFielder is not { } chaser) return null;
            var way = (chaser.myCharacter.RootPosition - BallAt) with { Y = 0 };
            if (way.Length() < 5) return null;
            var place = BallAt - Vector3.Normalize(way) * uniCam.distance;
            return new Vector2(place.X, place.Z).Length() < sceneManager.Fixture.GetCurrentStadiumSizeUnit ? YawOf(way)
                : yawOfShot + Math.Clamp(Angles.Between(yawOfShot, YawOf(way)), -most, most);
        }
    }

    /// <summary>Once it is clear who chases a rolling ball, the picture closes in on both.</summary>
    private void CloseInOnChase()
    {
        const float nearest = 20, most = 30, aspect = 16f / 9, margin = 0.75f, share = 0.045f;
        if (sceneManager.ShotForce.IsloftedShot || isSignatureShot || sceneManager.Ball.mCurrentBallInFieldTime < 1.1f
            || sceneManager.mFielderManager.GetActiveFielder is not { } chaser)
            return;
        var apart = MathF.Abs(Angles.Between(YawOf(uniCam.Object.Forward), YawOf(chaser.myCharacter.RootPosition - uniCam.Position)));
        uniCam.cam.FieldOfView += share * (Math.Clamp(2 * apart / (aspect * margin), nearest, most) - uniCam.cam.FieldOfView);
    }

    /// <summary>
    /// From far away a ball may roll so long; then one is on the grass with it, and sees who comes. A shorter view than that nobody understands.
    /// </summary>
    private const float SecondsFromAfar = 0.6f, ShortestRun = 0.7f;

    private float rolled;

    /// <summary>Nobody will stop it.</summary>
    private bool IsOnWayToRope
    {
        get
        {
            const float low = 2;
            return sceneManager.IsOutdoor && Result.IsBoundary() && sceneManager.Foresight.mIsHitBoundary && !isOverRope && BallAt.Y < low
                && sceneManager.mCurrentGamePlayState == GamePlayState.eBallInField;
        }
    }

    /// <summary>One runs behind it, towards those for whom it is.</summary>
    private bool looksAhead;

    private void ComeNearRollingBall()
    {
        rolled = BallAt.Y < 1.2f ? rolled + Time.Delta : 0;
        if (rolled >= SecondsFromAfar && MayCut) ComeNearBall();
    }

    /// <summary>False when it isn't worth it: he is there already, or one would stand before the wall.</summary>
    private bool ComeNearBall()
    {
        const float near = 20;
        if (!sceneManager.IsOutdoor || isOverRope || SecondsToPickUp < ShortestRun) return false;
        looksAhead = IsOnWayToRope && !(sceneManager.mFielderManager.GetActiveFielder is { } chaser && !HasGivenUp(chaser)
            && Vector3.Distance(chaser.myCharacter.RootPosition, BallAt) < near);
        if ((looksAhead ? YawOf(sceneManager.ActualBody.Velocity) : YawToChaser) is not { } yaw) return false;
        sight.End();
        UniCamOnOff(true);
        pivot.SetParent(Object);
        (pivot.Position, pivot.Euler) = (BallAt with { Y = 0 }, new Vector3(0, yaw, 0));
        Frame(Table.Chase, pivot);
        uniCam.InstantUpdateFollowCam();
        (follow, lean) = (FollowWhat.Chase, Vector3.Zero);
        return true;
    }

    /// <summary>While the ball is in the field the game runs faster than our clocks.</summary>
    private static float ForUs(float seconds) => seconds / MathF.Max(Time.Scale, 0.5f);

    /// <summary>Until somebody has the ball, or it is over the rope.</summary>
    private float SecondsToPickUp
    {
        get
        {
            var chase = sceneManager.Chase;
            return ForUs(sceneManager.Foresight.mIsHitBoundary
                ? RopeSeat.AtRope.From * sceneManager.Foresight.GetTimeForBallToReachBoundary - sceneManager.Ball.mCurrentBallInFieldTime
                : chase.fielderWaitTime + chase.fielderRunningTime - chase.SecondsSinceStart);
        }
    }

    /// <summary>Before the ball, which jumps while the camera doesn't, and so that one sees behind it the face of the man who runs for it.</summary>
    private void RunWithBall()
    {
        const float share = 0.08f, narrowest = 19, widest = 30;
        pivot.Position = BallAt with { Y = 0 };
        if (looksAhead) return;
        if (YawToChaser is { } wanted) pivot.Euler = new Vector3(0, pivot.Euler.Y + share * Angles.Between(pivot.Euler.Y, wanted), 0);
        if (sceneManager.mFielderManager.GetActiveFielder is not { } chaser) return;
        var away = Vector3.Distance(chaser.myCharacter.RootPosition, uniCam.Position);
        uniCam.cam.FieldOfView += share * (Math.Clamp(ViewOfMan(away), narrowest, widest) - uniCam.cam.FieldOfView);
    }

    /// <summary>One sees him come, not go: from as far ahead of him as the walls leave room. False when there is none.</summary>
    private bool ShowWhoFetchesIt()
    {
        const float height = 1.7f, leastAhead = 0.1f;
        ReadOnlySpan<float> farAway = [6.8f, 5.4f, 4.4f];
        var place = MeetingPoint with { Y = 0 };
        var coming = sceneManager.mFielderManager.GetActiveFielder is { } fetcher ? WayOfFace(fetcher) : Vector3.Normalize(Vector3.UnitZ * 0.01f - place);
        // The ball comes there, too: beside its way one stands well.
        var right = Vector3.Cross(Vector3.UnitY, coming);
        var wanted = coming + right * (Vector3.Dot(BallAt - place, right) > 0 ? -0.8f : 0.8f);
        foreach (var away in farAway)
        {
            var eye = WithRoom(place, wanted, away);
            if (Vector3.Dot(Vector3.Normalize(eye - place), coming) < leastAhead || IsFarAside(eye)) continue;
            sight.End();
            UniCamOnOff(true);
            pivot.SetParent(Object);
            pivot.Position = BallAt;
            uniCam.PlaceAt(eye with { Y = height }, Vector3.Zero);
            uniCam.Frame(UniCamPropertyType.OnlyLookAt, pivot, Vector3.Zero, 0, 0, StillView);
            (follow, lean, leastView) = (FollowWhat.BallAndChaser, Vector3.Zero, StillView);
            FrameBallAndChaser(1);
            return true;
        }
        return false;

        // Out of a corner one would see only the ball, and he would still be on his way.
        bool IsFarAside(Vector3 eye) => sceneManager.mFielderManager.GetActiveFielder is { } runs
            && MathF.Abs(Angles.Between(YawOf(BallAt - eye), YawOf(runs.Position - eye))) > 60;
    }

    /// <summary>He looks one way while he runs, and another when he has it: from between them one sees his face all the time.</summary>
    private Vector3 WayOfFace(Fielder fielder)
    {
        const float step = 0.8f, opposite = 0.4f;
        var (way, then) = ((MeetingPoint - fielder.Position) with { Y = 0 }, WayOf(sceneManager.Chase.mRotationBeforeAnim.Y));
        if (way.Length() < step) return then;
        way = Vector3.Normalize(way);
        var middle = way + then;
        // He turns right round: from beside him one sees both. There is more room towards the middle.
        if (middle.Length() < opposite) middle = Vector3.Cross(Vector3.UnitY, then) is var aside && Vector3.Dot(aside, fielder.Position) > 0 ? -aside : aside;
        return Vector3.Normalize(middle);
    }

    private static Vector3 WayOf(float yaw) => Vector3.Transform(Vector3.UnitZ, Angles.FromEuler(0, yaw, 0));

    /// <summary>So far from a place, and as much to one side as walls and boards allow.</summary>
    /// <param name="fromWall">Metres. Right before a wall there is only its board, and what shines on it; who has it behind him
    /// needs no more than room to stand.</param>
    private Vector3 WithRoom(Vector3 place, Vector3 wanted, float away, float fromWall = 3)
    {
        const int ways = 24;
        const float behindRope = 2, bareWall = 0.7f;
        var offWall = new Vector3(fromWall, 0, fromWall);
        var (best, most) = (place - Vector3.Normalize(place + Vector3.UnitZ * 0.01f) * away, float.MinValue);
        for (var i = 0; i < ways; i++)
        {
            var way = Vector3.Transform(Vector3.UnitZ, Angles.FromEuler(0, i * 360f / ways, 0));
            var eye = place + way * away;
            var hasRoom = sceneManager.IsOutdoor ? eye.Length() < sceneManager.Fixture.GetCurrentStadiumSizeUnit + behindRope
                : Vector3.Clamp(eye, NearCorner + offWall, FarCorner - offWall) == eye;
            if (!hasRoom) continue;
            var worth = Vector3.Dot(way, wanted) - (IsBeforeBareWall(place, eye) ? bareWall : 0);
            if (worth > most) (best, most) = (eye, worth);
        }
        return best;
    }

    /// <summary>A camera that stands still has both in the picture, if they aren't too far apart: the view widens as far as it must.</summary>
    /// <param name="share">Of the way to there, in a frame.</param>
    private void FrameBallAndChaser(float share = 0.07f)
    {
        const float widest = 46, aspect = 16f / 9, ofHim = 0.9f, halfOfHim = 1.25f;
        var middle = BallAt;
        var view = leastView;
        if (BallAt.Y < 4 && sceneManager.mFielderManager.GetActiveFielder is { } chaser)
        {
            var (toBall, toChaser) = (BallAt - uniCam.Position, chaser.myCharacter.RootPosition - uniCam.Position);
            var apart = Angles.Between(YawOf(toBall), YawOf(toChaser));
            var most = widest * aspect * 0.75f;
            if (MathF.Abs(apart) < most)
            {
                view = MathF.Max(view, MathF.Min(MathF.Max(MathF.Abs(apart) / (aspect * 0.75f),
                    float.RadiansToDegrees(2 * MathF.Atan(halfOfHim / MathF.Max(toChaser.Length(), 1)))), widest));
                middle = uniCam.Position + Vector3.Transform(toBall, Angles.FromEuler(0, apart / 2, 0));
                // He is to be seen from head to foot, and the ball at his feet.
                middle.Y = MathF.Max(middle.Y, ofHim);
            }
        }
        lean = Vector3.Lerp(lean, middle - BallAt, share);
        pivot.Position = BallAt + lean;
        uniCam.cam.FieldOfView += share * (view - uniCam.cam.FieldOfView);
    }

    /// <summary>A throw has missed everybody: those who run profit from it, and somebody has to run after it.</summary>
    private IEnumerable<Wait> WatchStrayBall()
    {
        // The wall has decided it: nobody minds where it goes.
        if (isAmongJoy && IsDecidedByWall) yield break;
        while (!MayCut) yield return Wait.NextFrame;
        if (sceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease()) ShowRunnersMeanwhile();
        // Between walls there is no room for him: he runs on.
        else if (!sceneManager.IsOutdoor) LookAtStriker();
        else if (sceneManager.Chase.Thrower is { } thrower) LookInFace(thrower.myCharacter, thrower.Heading);
        yield return Wait.Seconds(SecondsInSky);
        while (IsFlying) yield return Wait.NextFrame;
        if (sceneManager.mCurrentGamePlayState != GamePlayState.eBallInField) yield break;
        while (!MayCut) yield return Wait.NextFrame;
        if (!ComeNearBall()) ShowBestNow();
    }

    /// <summary>Degrees above the horizon.</summary>
    private static float PitchOf(Vector3 way) => float.RadiansToDegrees(MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length()));

    internal static float YawOf(Vector3 way) => float.RadiansToDegrees(MathF.Atan2(way.X, way.Z));
}
