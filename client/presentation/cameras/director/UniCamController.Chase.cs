using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// A ball on the grass says little by itself: whoever runs after it belongs into the picture.
public sealed partial class UniCamController
{
    /// <summary>Seconds that a ball may roll through the picture alone.</summary>
    private const float Patience = 0.25f;

    /// <summary>Of a camera that stands and waits, in degrees.</summary>
    private const float StillView = 30;

    private float alone, leastView = StillView;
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
        if (BallAt.Y > 2.5f || YawToChaser is not { } wanted) return;
        pivot.Euler = new Vector3(0, pivot.Euler.Y + 0.045f * Angles.Between(pivot.Euler.Y, wanted), 0);
    }

    /// <summary>From the ball to him, as far as the boards leave room behind the camera. None when he is so close that any step would throw the picture round.</summary>
    private float? YawToChaser
    {
        get
        {
            const float most = 115;
            if (sceneManager.mFielderManager.GetActiveFielder is not { } chaser) return null;
            var way = (chaser.myCharacter.RootPosition - BallAt) with { Y = 0 };
            if (way.Length() < 5) return null;
            var place = BallAt - Vector3.Normalize(way) * uniCam.distance;
            return new Vector2(place.X, place.Z).Length() < sceneManager.Fixture.BoundaryRadius ? YawOf(way) : yawOfShot + Math.Clamp(Angles.Between(yawOfShot, YawOf(way)), -most, most);
        }
    }

    /// <summary>Once it is clear who chases a rolling ball, the picture closes in on both.</summary>
    private void CloseInOnChase()
    {
        const float nearest = 20, most = 30, aspect = 16f / 9, margin = 0.75f, share = 0.045f;
        if (sceneManager.ShotForce.IsloftedShot || isSignatureShot || sceneManager.Ball.mCurrentBallInFieldTime < 1.1f || sceneManager.mFielderManager.GetActiveFielder is not { } chaser) return;
        var apart = MathF.Abs(Angles.Between(YawOf(uniCam.Object.Forward), YawOf(chaser.myCharacter.RootPosition - uniCam.Position)));
        uniCam.cam.FieldOfView += share * (Math.Clamp(2 * apart / (aspect * margin), nearest, most) - uniCam.cam.FieldOfView);
    }

    /// <summary>From far away a ball may roll so long; then one is on the grass with it, and sees who comes. A shorter view than that nobody understands.</summary>
    private const float SecondsFromAfar = 0.6f, ShortestRun = 0.7f;

    private float rolled;

    private void ComeNearRollingBall()
    {
        rolled = BallAt.Y < 1.2f ? rolled + Time.Delta : 0;
        if (rolled >= SecondsFromAfar) ComeNearBall();
    }

    /// <summary>False when it isn't worth it: he is there already, or one would stand before the wall.</summary>
    private bool ComeNearBall()
    {
        if (!sceneManager.IsOutdoor || isOverRope || SecondsToPickUp < ShortestRun || YawToChaser is not { } yaw) return false;
        sight.End();
        pivot.SetParent(Object);
        (pivot.Position, pivot.Euler) = (BallAt with { Y = 0 }, new Vector3(0, yaw, 0));
        Frame(Table.Chase, pivot);
        uniCam.InstantUpdateFollowCam();
        (follow, lean) = (FollowWhat.Chase, Vector3.Zero);
        return true;
    }

    /// <summary>Until somebody has the ball, or it is over the rope.</summary>
    private float SecondsToPickUp
    {
        get
        {
            var chase = sceneManager.Chase;
            return sceneManager.Foresight.mIsHitBoundary
                ? AtRope.From * sceneManager.Foresight.GetTimeForBallToReachBoundary - sceneManager.Ball.mCurrentBallInFieldTime
                : chase.fielderWaitTime + chase.fielderRunningTime - chase.SecondsSinceStart;
        }
    }

    /// <summary>Before the ball, which jumps while the camera doesn't, and so that one sees behind it the face of the man who runs for it.</summary>
    private void RunWithBall()
    {
        const float share = 0.08f, narrowest = 19, widest = 30;
        pivot.Position = BallAt with { Y = 0 };
        if (YawToChaser is { } wanted) pivot.Euler = new Vector3(0, pivot.Euler.Y + share * Angles.Between(pivot.Euler.Y, wanted), 0);
        if (sceneManager.mFielderManager.GetActiveFielder is not { } chaser) return;
        var away = Vector3.Distance(chaser.myCharacter.RootPosition, uniCam.Position);
        uniCam.cam.FieldOfView += share * (Math.Clamp(ViewOfMan(away), narrowest, widest) - uniCam.cam.FieldOfView);
    }

    /// <summary>Between walls a ball soon lies somewhere, and whoever fetches it may have a long way: meanwhile one looks at those who run, or at him who has hit it.</summary>
    private IEnumerable<Wait> WatchLonelyBall()
    {
        const float near = 6, patience = 0.5f, secondsAtBoard = 0.7f;
        var (lonely, atBoard) = (0f, 0f);
        while (sceneManager.mCurrentGamePlayState == GamePlayState.eBallInField && sceneManager.mFielderManager.GetActiveFielder is { } chaser)
        {
            var isAlone = BallAt.Y < 1.5f && Vector3.Distance(chaser.myCharacter.RootPosition, BallAt) > near;
            lonely = isAlone ? lonely + Time.Delta : 0;
            if (lonely > patience && follow is not (FollowWhat.Runners or FollowWhat.Face))
            {
                if (sceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease()) ShowRunnersMeanwhile();
                else LookAtStriker();
            }
            // The board has told what it is worth: from there on one sees who has to fetch the ball.
            if (follow == FollowWhat.Board && !sceneManager.mScoreManager.mIsCollisionAllowForActualBall) atBoard += Time.Delta;
            if (!isAlone && (follow is FollowWhat.Runners or FollowWhat.Face || atBoard > secondsAtBoard))
            {
                ShowWhoFetchesIt();
                yield break;
            }
            yield return Wait.NextFrame;
        }
    }

    /// <summary>One sees him come, not go: from as far ahead of him as the walls leave room.</summary>
    private void ShowWhoFetchesIt()
    {
        const float away = 8, height = 1.7f;
        var place = MeetingPoint with { Y = 0 };
        var coming = sceneManager.mFielderManager.GetActiveFielder is { } chaser ? place - chaser.myCharacter.RootPosition with { Y = 0 } : -place;
        sight.End();
        pivot.SetParent(Object);
        pivot.Position = BallAt;
        uniCam.PlaceAt(WithRoom(place, coming, away) with { Y = height }, Vector3.Zero);
        uniCam.Frame(UniCamPropertyType.OnlyLookAt, pivot, Vector3.Zero, 0, 0, StillView);
        (follow, lean, leastView) = (FollowWhat.BallAndChaser, Vector3.Zero, StillView);
    }

    /// <summary>So far from a place, and as much to one side as walls and boards allow.</summary>
    private Vector3 WithRoom(Vector3 place, Vector3 wanted, float away)
    {
        const int ways = 24;
        const float behindRope = 2;
        var (best, most) = (place - Vector3.Normalize(place + Vector3.UnitZ * 0.01f) * away, float.MinValue);
        for (var i = 0; i < ways; i++)
        {
            var way = Vector3.Transform(Vector3.UnitZ, Angles.FromEuler(0, i * 360f / ways, 0));
            var eye = place + way * away;
            var hasRoom = sceneManager.IsOutdoor ? eye.Length() < sceneManager.Fixture.BoundaryRadius + behindRope : Vector3.Clamp(eye, NearCorner, FarCorner) == eye;
            if (hasRoom && Vector3.Dot(way, wanted) > most) (best, most) = (eye, Vector3.Dot(way, wanted));
        }
        return best;
    }

    /// <summary>The ball has come down and rolls about alone: another view, from behind it to whoever comes.</summary>
    private void LookForChaser()
    {
        var isAlone = !isOverRope && !IsAboutToCross && BallAt.Y < 2.5f && sceneManager.Ball.mCurrentBallInFieldTime > 0.3f && sceneManager.mFielderManager.GetActiveFielder is { } chaser && !IsInPicture(chaser.myCharacter);
        alone = isAlone ? alone + Time.Delta : 0;
        if (alone > Patience) ShowFromBehindBall();
        else LookForFace();
    }

    private float turnedAway;

    /// <summary>He runs away from us, and it is still far: one waits for him where he will have it.</summary>
    private void LookForFace()
    {
        const float back = 110, patience = 0.35f, worthIt = 0.9f;
        var isTurnedAway = !isOverRope && !Result.IsBoundary() && BallAt.Y < 2.5f && SecondsToPickUp > worthIt && sceneManager.mFielderManager.GetActiveFielder?.myCharacter is { } chaser
            && MathF.Abs(Angles.Between(chaser.Facing, YawOf(uniCam.Position - chaser.RootPosition))) > back;
        turnedAway = isTurnedAway ? turnedAway + Time.Delta : 0;
        if (turnedAway < patience) return;
        turnedAway = 0;
        ShowWhoFetchesIt();
    }

    /// <summary>Now everybody wants to see the rope.</summary>
    private bool IsAboutToCross => Result.IsBoundary() && new Vector2(BallAt.X, BallAt.Z).Length() > sceneManager.Fixture.BoundaryRadius - 16;

    private void ShowFromBehindBall()
    {
        alone = -1;
        pivot.SetParent(Object);
        pivot.Position = BallAt;
        if (YawToChaser is { } yaw) pivot.Euler = new Vector3(0, yaw, 0);
        Frame(Table.GroundShot, pivot);
        uniCam.InstantUpdateFollowCam();
        (follow, lean) = (FollowWhat.Ball, Vector3.Zero);
    }

    private bool IsInPicture(Character who) => IsInPicture(who.RootPosition + Vector3.UnitY);

    private bool IsInPicture(Vector3 point)
    {
        var at = uniCam.Object.ToLocal(point);
        var half = at.Z * MathF.Tan(float.DegreesToRadians(uniCam.cam.FieldOfView / 2));
        return at.Z > 1 && MathF.Abs(at.Y) < half && MathF.Abs(at.X) < half * 1.6f;
    }

    /// <summary>A camera that stands still has both in the picture, if they aren't too far apart: the view widens as far as it must.</summary>
    private void FrameBallAndChaser()
    {
        const float widest = 46, aspect = 16f / 9;
        var middle = BallAt;
        var view = leastView;
        if (BallAt.Y < 4 && sceneManager.mFielderManager.GetActiveFielder is { } chaser)
        {
            var (toBall, toChaser) = (BallAt - uniCam.Position, chaser.myCharacter.RootPosition - uniCam.Position);
            var apart = Angles.Between(YawOf(toBall), YawOf(toChaser));
            var most = widest * aspect * 0.75f;
            if (MathF.Abs(apart) < most)
            {
                view = MathF.Max(view, MathF.Min(MathF.Abs(apart) / (aspect * 0.75f), widest));
                middle = uniCam.Position + Vector3.Transform(toBall, Angles.FromEuler(0, apart / 2, 0));
            }
        }
        lean = Vector3.Lerp(lean, middle - BallAt, 0.07f);
        pivot.Position = BallAt + lean;
        uniCam.cam.FieldOfView += 0.07f * (view - uniCam.cam.FieldOfView);
    }

    /// <summary>Somebody tries to catch it, whether he holds it or not.</summary>
    private bool IsCatchTried => sceneManager.Chase.mCurrentCatchResult is not (CatchResult.eNone or CatchResult.eFailBecauseOfBallGround
        or CatchResult.eFailBecauseAnimNotSutableForCatch or CatchResult.eCatchInOverthrow);

    /// <summary>The ball is high in the air, and somebody waits for it, or will be there when it has come down.</summary>
    private bool IsSomebodyBelow => StaysInField && sceneManager.ShotForce.IsloftedShot
        && sceneManager.mFielderManager.GetActiveFielder != null && (IsCatchTried || FallsBeforeHisFeet);

    /// <summary>Metres a second: a slower ball is down again before anybody has looked up.</summary>
    private const float LeastRise = 8;

    private bool StaysInField => !sceneManager.EndOfBall.ResultBehindNoBall.IsBoundary();

    private bool FallsBeforeHisFeet
    {
        get
        {
            const float near = 9, latest = 1.3f;
            return SecondsToPickUp - SecondsToGround < latest && sceneManager.ShotForce.mFinalVelocity.Y > LeastRise && sceneManager.Foresight.isBallGrounded
                && Vector3.Distance(sceneManager.Foresight.Landing with { Y = 0 }, MeetingPoint with { Y = 0 }) < near;
        }
    }

    /// <summary>The ball above, the man below: the camera stands, and looks between them, as wide as it must.</summary>
    /// <param name="share">Of the way to there, in a frame.</param>
    private void FrameBallAndCatcher(float share)
    {
        const float widest = 60, border = 17, aspect = 16f / 9, most = 0.2f, farAside = 75, farAbove = 42;
        if (sceneManager.mFielderManager.GetActiveFielder is not { } catcher) return;
        var (toBall, toCatcher) = (BallAt - uniCam.Position, catcher.myCharacter.RootPosition + Vector3.UnitY * 0.8f - uniCam.Position);
        var (up, down, apart) = (PitchOf(toBall), PitchOf(toCatcher), Angles.Between(YawOf(toCatcher), YawOf(toBall)));
        // What is behind the camera, or right above it, is not there yet.
        if (MathF.Abs(apart) > farAside || up - down > farAbove) (up, apart) = (down, 0);
        // A ball at the right would fly behind the map of the field.
        var map = most * Math.Clamp(apart / 10, 0, 1);
        var view = Math.Clamp(MathF.Max(up - down, MathF.Abs(apart) / aspect / (1 - map)) + border, StillView, widest);
        var yaw = YawOf(toCatcher) + apart / 2 + map / 2 * view * aspect;
        var middle = uniCam.Position + Vector3.Transform(Vector3.UnitZ, Angles.FromEuler(-(up + down) / 2, yaw, 0)) * 10;
        pivot.Position = Vector3.Lerp(pivot.Position, middle, share);
        uniCam.cam.FieldOfView += share * (view - uniCam.cam.FieldOfView);
    }

    /// <summary>A six or four between walls: one sees the board that the ball flies to, and not the lamps that it passes. Then the ball alone.</summary>
    private void FrameBallAndBoard(float share)
    {
        const float widest = 60, border = 17, aspect = 16f / 9;
        var score = sceneManager.mScoreManager;
        var (toBall, toBoard) = (BallAt - uniCam.Position, (score.mIsCollisionAllowForActualBall ? score.mHitPoint : BallAt) - uniCam.Position);
        var (up, aside) = (PitchOf(toBoard) - PitchOf(toBall), Angles.Between(YawOf(toBall), YawOf(toBoard)));
        var view = Math.Clamp(MathF.Max(MathF.Abs(up), MathF.Abs(aside) / aspect) + border, StillView, widest);
        // Where both have no room, the ball stays in the picture.
        var most = (view - border) / 2;
        var way = Angles.FromEuler(-PitchOf(toBall) - Math.Clamp(up / 2, -most, most), YawOf(toBall) + Math.Clamp(aside / 2, -most * aspect, most * aspect), 0);
        pivot.Position = Vector3.Lerp(pivot.Position, uniCam.Position + Vector3.Transform(Vector3.UnitZ, way) * 10, share);
        uniCam.cam.FieldOfView += share * (view - uniCam.cam.FieldOfView);
    }

    /// <summary>So long before the ball is there one looks into the face of whoever waits for it.</summary>
    private const float SecondsToCatch = 1.4f;

    /// <summary>A high ball takes its time: first one sees how it flies, then who looks up to it.</summary>
    private IEnumerable<Wait> WaitForCatch()
    {
        while (follow is FollowWhat.Ball or FollowWhat.Catch && IsFlying && SecondsToGround > SecondsToCatch) yield return Wait.NextFrame;
        if (follow is not (FollowWhat.Ball or FollowWhat.Catch) || !IsFlying || SecondsToGround < ShortestView) yield break;
        const float away = 7, aside = 20, height = 1.1f;
        if (sceneManager.mFielderManager.GetActiveFielder is not { } catcher) yield break;
        // Whoever stands below it looks towards the bat, whoever runs back for it looks the other way.
        var (place, way) = (MeetingPoint with { Y = 0 }, Vector3.Transform(Vector3.UnitZ, Angles.FromEuler(0, catcher.myCharacter.Facing, 0)));
        // A little aside, for the ball comes there, too.
        var eye = WithRoom(place, Vector3.Transform(way, Angles.FromEuler(0, aside, 0)), away);
        sight.End();
        uniCam.PlaceAt(eye with { Y = height }, Vector3.Zero);
        pivot.SetParent(Object);
        uniCam.Frame(UniCamPropertyType.OnlyLookAt, pivot, Vector3.Zero, 0, 0, StillView);
        follow = FollowWhat.Catch;
        FrameBallAndCatcher(1);
    }

    /// <summary>Nobody can look at a ball before the sky for longer: meanwhile one sees those who run, or him who has hit it.</summary>
    private const float SecondsInSky = 0.7f;

    /// <summary>Up there it is alone, and nobody will be below it. When it comes down, one is there.</summary>
    private IEnumerable<Wait> LookAwayFromSky()
    {
        yield return Wait.Seconds(SecondsInSky);
        if (follow is not (FollowWhat.Ball or FollowWhat.BallAndChaser) || SecondsToGround < ShortestView + 0.2f) yield break;
        if (sceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease()) ShowRunnersMeanwhile();
        else LookAtStriker();
        while (IsFlying) yield return Wait.NextFrame;
        if (sceneManager.mCurrentGamePlayState == GamePlayState.eBallInField && follow is FollowWhat.Runners or FollowWhat.Face && !ComeNearBall()) ShowFromBehindBall();
    }

    private bool IsFlying
    {
        get
        {
            const float low = 2.5f;
            return sceneManager.mCurrentGamePlayState == GamePlayState.eBallInField && (BallAt.Y > low || sceneManager.ActualBody.Velocity.Y > low);
        }
    }

    private float SecondsToGround
    {
        get
        {
            const float gravity = 9.81f;
            var up = sceneManager.ActualBody.Velocity.Y;
            return (up + MathF.Sqrt(up * up + 2 * gravity * MathF.Max(BallAt.Y, 0))) / gravity;
        }
    }

    /// <summary>A throw has missed everybody: those who run profit from it, and somebody has to run after it.</summary>
    private IEnumerable<Wait> WatchStrayBall()
    {
        if (sceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease()) ShowRunnersMeanwhile();
        else if (sceneManager.IsOutdoor && sceneManager.Chase.Thrower is { } thrower) LookInFace(thrower.myCharacter, thrower.Heading);
        yield return Wait.Seconds(SecondsInSky);
        while (IsFlying) yield return Wait.NextFrame;
        if (sceneManager.mCurrentGamePlayState != GamePlayState.eBallInField) yield break;
        if (!sceneManager.IsOutdoor) ShowWhoFetchesIt();
        else if (!ComeNearBall()) ShowFromBehindBall();
    }

    /// <summary>It has fallen to the grass after all: now one looks after both.</summary>
    private void LookAfterDrop()
    {
        if (BallAt.Y > 0.4f || Result != BallResult.eNone) return;
        (follow, lean, leastView) = (FollowWhat.BallAndChaser, pivot.Position - BallAt, StillView);
    }

    /// <summary>The camera that flies after a high ball looks down as far as it must to see the man below it, too.</summary>
    private void MakeRoomForCatcher()
    {
        const float most = 46, border = 16;
        if (!IsSomebodyBelow || BallAt.Y < 2.5f || sceneManager.mFielderManager.GetActiveFielder is not { } catcher) return;
        var eye = uniCam.Position;
        var (up, down) = (PitchOf(BallAt - eye), PitchOf(catcher.myCharacter.RootPosition + Vector3.UnitY * 0.8f - eye));
        if (MathF.Abs(up - down) > most) return;
        var away = Vector2.Distance(new Vector2(eye.X, eye.Z), new Vector2(BallAt.X, BallAt.Z));
        var middle = eye.Y + away * MathF.Tan(float.DegreesToRadians((up + down) / 2)) - BallAt.Y;
        uniCam.targetOffset.Y += 0.12f * (middle - uniCam.targetOffset.Y);
        uniCam.cam.FieldOfView += 0.12f * (MathF.Max(MathF.Abs(up - down) + border, StillView) - uniCam.cam.FieldOfView);
    }

    /// <summary>Degrees above the horizon.</summary>
    private static float PitchOf(Vector3 way) => float.RadiansToDegrees(MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length()));

    private static float YawOf(Vector3 way) => float.RadiansToDegrees(MathF.Atan2(way.X, way.Z));
}
