using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// A ball high in the air takes its time: one looks at those to whom it matters.
public sealed partial class UniCamController
{
    private bool IsCatchTried => sceneManager.Chase.IsCatchTried;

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
        const float widest = 60, narrowest = 13, border = 20, lower = 2.5f, aspect = 16f / 9, most = 0.2f, farAside = 75;
        // Above the boards of a hall there is only the roof.
        var farAbove = sceneManager.IsOutdoor ? 42 : 34;
        if (sceneManager.mFielderManager.GetActiveFielder is not { } catcher) return;
        var (toBall, toCatcher) = (BallAt - uniCam.Position, catcher.myCharacter.RootPosition + Vector3.UnitY * 0.8f - uniCam.Position);
        var (up, down, apart) = (PitchOf(toBall), PitchOf(toCatcher), Angles.Between(YawOf(toCatcher), YawOf(toBall)));
        // What is behind the camera, or right above it, is not there yet: until then he has the picture for himself.
        var least = StillView;
        if (MathF.Abs(apart) > farAside || up - down > farAbove)
        {
            // From so near the middle of him is the middle of the picture, or his head would be above it.
            up = down = PitchOf(toCatcher + Vector3.UnitY * 0.3f);
            (apart, least) = (0, ViewOfMan(toCatcher.Length()));
        }
        // Below his feet there is room for the strip of those who run, unless the picture is his alone. A ball at the
        // right would fly behind the map of the field.
        var map = most * Math.Clamp(apart / 10, 0, 1);
        var view = least < StillView ? MathF.Max(least, narrowest)
            : Math.Clamp(MathF.Max(up - down, MathF.Abs(apart) / aspect / (1 - map)) + border, StillView, widest);
        var yaw = YawOf(toCatcher) + apart / 2 + map / 2 * view * aspect;
        var middle = uniCam.Position + Vector3.Transform(Vector3.UnitZ,
            Angles.FromEuler(lower * Math.Clamp((up - down) / 10, 0, 1) - (up + down) / 2, yaw, 0)) * 10;
        pivot.Position = Vector3.Lerp(pivot.Position, middle, share);
        uniCam.cam.FieldOfView += share * (view - uniCam.cam.FieldOfView);
    }

    /// <summary>While he waits one goes round him, as the ball comes: slowly, and never through the boards.</summary>
    private void CircleCatcher()
    {
        const float degreesASecond = 9;
        if (!IsCatchTried || !IsFlying || sceneManager.mFielderManager.GetActiveFielder is not { MovesHisLegs: false } catcher) return;
        var around = catcher.myCharacter.RootPosition with { Y = uniCam.Position.Y };
        var side = Angles.Between(YawOf(around - uniCam.Position), YawOf(BallAt - uniCam.Position)) > 0 ? 1 : -1;
        var eye = around + Vector3.Transform(uniCam.Position - around, Angles.FromEuler(0, side * degreesASecond * Time.Delta, 0));
        if (OnField(eye) == eye) uniCam.Object.Position = eye;
    }

    /// <summary>So long before the ball is there one looks into the face of whoever waits for it.</summary>
    private const float SecondsToCatch = 1.4f, AlmostThere = 0.35f;

    /// <summary>Among the lamps one soon loses it from sight.</summary>
    private const float SecondsToCatchInHall = 2.1f;

    /// <summary>A high ball takes its time: first one sees how it flies, then who looks up to it.</summary>
    private IEnumerable<Wait> WaitForCatch()
    {
        while (follow is FollowWhat.Ball or FollowWhat.Catch or FollowWhat.Face or FollowWhat.Runners && IsFlying
            && SecondsToGround > (sceneManager.IsOutdoor ? SecondsToCatch : SecondsToCatchInHall))
            yield return Wait.NextFrame;
        // Whom one runs with one sees from another side when he waits for it, if there is time for that. Else one stays with him: he may throw himself.
        while (follow == FollowWhat.Pursuit && IsFlying && SecondsToPickUp > AlmostThere) yield return Wait.NextFrame;
        if (!IsFlying || follow is not (FollowWhat.Ball or FollowWhat.Catch or FollowWhat.Pursuit or FollowWhat.Face or FollowWhat.Runners)) yield break;
        while (!MayCut && IsFlying) yield return Wait.NextFrame;
        if (SecondsToGround < (follow == FollowWhat.Pursuit ? 2 : 1) * ShortestView) yield break;
        var aside = follow == FollowWhat.Pursuit ? 60 : 20;
        // Though he shows his back: one wants to see whether he holds it.
        if (!IsWorthIt(() => LookAtWhoeverWaitsBelow(aside)) && !IsCatchTried) ShowBestNow();
    }

    /// <param name="aside">Degrees.</param>
    private bool LookAtWhoeverWaitsBelow(float aside = 20)
    {
        const float height = 1.9f, runs = 0.8f, ahead = 38, facing = 0.4f;
        if (sceneManager.mFielderManager.GetActiveFielder is not { } catcher) return false;
        // Between walls it comes down steeply: from a little farther away one sees it sooner.
        ReadOnlySpan<float> farAway = sceneManager.IsOutdoor ? [7] : [9, 6.5f, 4.6f];
        var (place, way) = (MeetingPoint with { Y = 0 }, WayOfFace(catcher));
        // Who runs away from the ball has it behind him: from ahead of him one sees both.
        if ((place - catcher.Position) with { Y = 0 } is var run && run.Length() > runs)
        {
            aside = MathF.Max(aside, ahead);
            if (Vector3.Dot(Vector3.Cross(Vector3.UnitY, way), run) < 0) aside = -aside;
        }
        // A little aside, for the ball comes there, too.
        var eye = place;
        foreach (var away in farAway)
        {
            eye = WithRoom(place, Vector3.Transform(way, Angles.FromEuler(0, aside, 0)), away, fromWall: 1);
            // In a corner there is only room before his face if one comes near.
            if (Vector3.Dot(Vector3.Normalize(eye - place), way) > facing) break;
        }
        sight.End();
        uniCam.PlaceAt(eye with { Y = height }, Vector3.Zero);
        pivot.SetParent(Object);
        uniCam.Frame(UniCamPropertyType.OnlyLookAt, pivot, Vector3.Zero, 0, 0, StillView);
        follow = FollowWhat.Catch;
        FrameBallAndCatcher(1);
        return true;
    }

    /// <summary>Nobody can look at a ball before the sky for longer: meanwhile one sees those who run, or him who has hit it.</summary>
    private const float SecondsInSky = 0.7f;

    /// <summary>Up there it is alone, and nobody will be below it. When it comes down, one is there.</summary>
    private IEnumerable<Wait> LookAwayFromSky()
    {
        yield return Wait.Seconds(SecondsInSky);
        while (!MayCut) yield return Wait.NextFrame;
        if (follow is not (FollowWhat.Ball or FollowWhat.BallAndChaser) || SecondsToGround < ShortestView + 0.2f) yield break;
        var areRunning = sceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease();
        // Whoever has set off too soon runs for nothing: one wants to see the six.
        if (areRunning && Result.IsBoundary()) yield break;
        if (areRunning) ShowRunnersMeanwhile();
        else LookAtStriker();
        while (IsFlying) yield return Wait.NextFrame;
        while (!MayCut) yield return Wait.NextFrame;
        if (sceneManager.mCurrentGamePlayState == GamePlayState.eBallInField && follow is FollowWhat.Runners or FollowWhat.Face && !ComeNearBall())
            ShowBestNow();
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
            return ForUs((up + MathF.Sqrt(up * up + 2 * gravity * MathF.Max(BallAt.Y, 0))) / gravity);
        }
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
}
