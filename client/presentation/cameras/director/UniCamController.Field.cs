using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// The ball near the rope, in a fielder's hands, and on its way back.
public sealed partial class UniCamController
{
    private const float SecondsToFace = 0.4f;

    private Routine? boundaryWatch;

    private bool IsBallOver => sceneManager.mCurrentGamePlayState is GamePlayState.eNone or GamePlayState.eRelaxState or GamePlayState.eTransiction;

    public void OnBallInField()
    {
        boundaryWatch?.Stop();
        if (sceneManager.IsOutdoor) boundaryWatch = Run(WatchBoundary());
    }

    public void OnFielderFieldTheBall(ThrowBallEnd throwBallEnd)
    {
        boundaryWatch?.Stop();
        if (!hasHit) this.After(SecondsToFace, ShowWhoMissed);
        if (!hasHit || !uniCam.cam.IsEnabled || Result == BallResult.eCatchOut) return;
        if (IsDecidedByWall)
        {
            if (!isAmongJoy) Run(LookAtThoseWhoCheer());
            return;
        }
        CloseInOnFielder();
        // A cut is worth it only when there is time to see something after it.
        var left = sceneManager.mFielderManager.GetActiveFielder is { } fielder ? sceneManager.mFielderManager.SecondsToThrow(fielder) : 0;
        if (left > SecondsToGather + ShortestView) this.After(SecondsToGather, LookElsewhereMeanwhile);
    }

    /// <summary>After that one has seen him pick it up; less than the shortest view nobody understands.</summary>
    private const float SecondsToGather = 0.45f, ShortestView = 0.5f;

    /// <summary>Until he throws, those who run for it are what one wants to see. Where nobody runs it is he, but not his back.</summary>
    private void LookElsewhereMeanwhile()
    {
        const float atRope = 3;
        if (follow != FollowWhat.Fielder || sceneManager.mCurrentGamePlayState != GamePlayState.eFielderFieldBall) return;
        // Will he step over it?
        if (sceneManager.mFielderManager.IsBallNearToBoundary(BallAt, -atRope)) return;
        if (sceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease()) ShowRunnersMeanwhile();
        else if (sceneManager.mFielderManager.GetActiveFielder is { } fielder) ShowThrowersFace(fielder);
    }

    private bool TurnsAway(Character who)
    {
        const float back = 110;
        return MathF.Abs(Angles.Between(who.Facing, YawOf(uniCam.Position - who.RootPosition))) > back;
    }

    private void ShowRunnersMeanwhile()
    {
        const float away = 9.5f, height = 1.6f;
        follow = FollowWhat.Runners;
        sight.End();
        runner = LongestWay;
        pivot.SetParent(Object);
        pivot.Position = RunnerAt + Vector3.UnitY;
        // From where the ball is: so one does not come to see the pitch from the other side.
        uniCam.PlaceAt(new Vector3(BallAt.X > 0 ? away : -away, height, BesideRunner), Vector3.Zero);
        uniCam.Frame(UniCamPropertyType.OnlyLookAt, pivot, Vector3.Zero, 0, 0, 27);
    }

    /// <summary>
    /// Along the pitch the camera makes a part of his way, too: he stays as large as he is, and the field moves behind him. It is ahead of
    /// him, for his back tells nothing.
    /// </summary>
    private float BesideRunner
    {
        get
        {
            const float share = 0.6f, ahead = 5;
            var way = runner?.mCurrentRunningState switch { RunningState.eRunningTowardsStriker => -1, RunningState.eRunningTowardsNonStriker => 1, _ => 0 };
            return pivot.Position.Z * share + way * ahead;
        }
    }

    private void RideAlongPitch()
    {
        const float share = 0.05f, fastest = 7;
        // One stays with him as long as he runs: to look from one to the other at each turn would make anybody dizzy.
        if (runner is not { IsRunning: true } && LongestWay is { IsRunning: true } other && other != runner)
        {
            ShowRunnersMeanwhile();
            return;
        }
        pivot.Position = Vector3.Lerp(pivot.Position, RunnerAt + Vector3.UnitY, 0.2f);
        var at = uniCam.Position;
        var most = fastest * Time.Delta;
        uniCam.Object.Position = at with { Z = at.Z + Math.Clamp(share * (BesideRunner - at.Z), -most, most) };
    }

    /// <summary>He turns to throw, forwards or over his shoulder: there one waits for him, unless one sees his face anyway.</summary>
    private void ShowThrowersFace(Fielder fielder)
    {
        const float ahead = 6.5f, seen = 0.25f;
        var heading = fielder.YawTo(StumpsAt(sceneManager.Chase.mCurrentThrowBallEnd)) + (sceneManager.Chase.mFieldingAnimType.ThrowsBackwards() && !sceneManager.mFielderManager.KeepsBall ? 180 : 0);
        var (way, at) = (Vector3.Transform(Vector3.UnitZ, Angles.FromEuler(0, heading, 0)), fielder.myCharacter.RootPosition with { Y = 0 });
        if (Vector3.Dot(Vector3.Normalize((at - uniCam.Position) with { Y = 0 }), way) < seen) return;
        if (!sceneManager.IsOutdoor && at + way * ahead is var eye && Vector3.Clamp(eye, NearCorner, FarCorner) != eye) return;
        LookInFace(fielder.myCharacter, heading);
    }

    private static Vector3 StumpsAt(ThrowBallEnd end) => new(0, 0.5f, end == ThrowBallEnd.eBowlerEnd ? 13.6f : -13.6f);

    /// <summary>Whom one sees run.</summary>
    private Batsman? runner;

    /// <summary>To the stumps to which it will be thrown.</summary>
    private Batsman? LongestWay => sceneManager.mBatsmanManager.RunnerTo(sceneManager.Chase.mCurrentThrowBallEnd) ?? sceneManager.mBatsmanManager.mStrikerBatsman;

    private Vector3 RunnerAt => (runner?.myCharacter ?? sceneManager.Striker).RootPosition with { Y = 0 };

    /// <summary>Two backs tell nothing: from the front one sees what both make of it.</summary>
    private void ShowWhoMissed()
    {
        if (hasHit || sceneManager.mTimelineManager.IsPlaying || sceneManager.mCurrentGamePlayState is < GamePlayState.eBowlerThrowBall or GamePlayState.eTransiction) return;
        sceneManager.mCameraController.ActivateCameraBehaviour(CameraType.eBatsmanBowledOutCam, 0, 0);
    }

    /// <summary>One sees him hold the ball. His face comes when he turns to his friends.</summary>
    public void OnFielderCatch()
    {
        if (uniCam.cam.IsEnabled) CloseInOnFielder();
    }

    /// <summary>The man, not the ball: that one swings with his hand.</summary>
    private void CloseInOnFielder()
    {
        pivot.SetParent(Object, keepWorld: true);
        pivot.Position = uniCam.target == pivot ? pivot.Position + uniCam.targetOffset : BallAt;
        (follow, sinceClose) = (FollowWhat.Fielder, 0);
        uniCam.Look(UniCamPropertyType.ZoomCamNLookAt, pivot, view: uniCam.cam.FieldOfView);
    }

    private float sinceClose;

    /// <summary>From the ball to him the eye sets off gently.</summary>
    private void StayWithFielder(Character fielder)
    {
        const float share = 0.17f, gently = 0.25f, half = 1.6f, widest = 46, lowest = 0.5f, standing = 1.3f, ofHead = 0.62f;
        sinceClose += Time.Delta;
        // Whoever throws himself down lies flat.
        var (feet, head) = (fielder.RootPosition, fielder.PlaceOf("Head"));
        var middle = ((feet + head) / 2) with { Y = Math.Clamp(head.Y * ofHead, lowest, standing) };
        pivot.Position = Vector3.Lerp(pivot.Position, middle, share * Eases.Smooth(MathF.Min(sinceClose / gently, 1)));
        var away = Vector3.Distance(pivot.Position, uniCam.Position);
        // From close by there is still room for all of him.
        var least = MathF.Min(float.RadiansToDegrees(2 * MathF.Atan(half / MathF.Max(away, 0.1f))), widest);
        uniCam.fov += 0.08f * (MathF.Max(0.55f * ViewOfMan(away), least) - uniCam.fov);
    }

    public void OnFielderThrow(ThrowBallEnd throwBallEnd)
    {
        if (sceneManager.mFielderManager.GetActiveFielder is not { } thrower) return;
        if (Result == BallResult.eCatchOut)
        {
            CloseInOnFielder();
            return;
        }
        var stumps = StumpsAt(throwBallEnd);
        // Nothing hangs on this throw.
        if (isAmongJoy && IsDecidedByWall) return;
        UniCamOnOff(true);
        // Whose face one sees already throws it over the lens, or away from it.
        if (follow != FollowWhat.Face || hero != thrower.myCharacter) LookAfterThrow(thrower.myCharacter.RootPosition, stumps);
        Run(WatchThrow(thrower.myCharacter.RootPosition, stumps, ThrowView.Flight));
    }

    private void LookAfterThrow(Vector3 from, Vector3 stumps)
    {
        // Beside him, so that he doesn't stand before his own throw.
        const float besideThrower = 1.7f;
        pivot.SetParent(Object, keepWorld: true);
        second.Position = stumps;
        FaceLevel(second, from);
        if (!sceneManager.IsOutdoor)
        {
            // Between walls one sees the whole way of the ball, if one doesn't stand before him who throws it.
            const float room = 13, beyond = 5, aside = 4, height = 3;
            // From where one has looked in a face one would see the grass before the wall.
            var isCloseUp = follow is FollowWhat.Face or FollowWhat.Pursuit or FollowWhat.Catch;
            follow = FollowWhat.Nothing;
            if (isCloseUp || Vector3.Distance(uniCam.Position, from) < room)
            {
                var way = Vector3.Normalize((stumps - from) with { Y = 0 });
                uniCam.PlaceAt(Vector3.Clamp(stumps + way * beyond + Vector3.Cross(Vector3.UnitY, way) * aside, NearCorner, FarCorner) with { Y = height }, Vector3.Zero);
            }
            uniCam.Look(UniCamPropertyType.BroadCastCam, ball, new Vector3(0, 0.5f, 0), 35);
        }
        else if (Vector3.Distance(stumps, from) is var away && away < Table.BlockDistance && away < Vector3.Distance(stumps, uniCam.Position))
        {
            var step = aside.Float(Table.BlockAngle.X, Table.BlockAngle.Y) * (aside.Int(2) == 0 ? 1 : -1);
            second.Euler = new Vector3(0, second.Euler.Y + step, 0);
            follow = FollowWhat.Nothing;
            // Whoever runs there belongs into the picture from head to foot.
            Frame(Table.Throw with { Offset = new Vector3(0, 0.7f, 0) }, second);
            uniCam.InstantUpdateFollowCam();
        }
        else
        {
            second.Position = BallAt with { Y = 0 };
            FaceLevel(second, stumps);
            Frame(Table.Throw with { Offset = Table.Throw.Offset + second.Right * besideThrower }, second);
            uniCam.InstantUpdateFollowCam();
            follow = FollowWhat.BallBySecond;
        }
    }

    private IEnumerable<Wait> WatchBoundary()
    {
        var radius = sceneManager.Fixture.BoundaryRadius;
        // Behind the striker's back it is there before one thinks.
        var tellsAt = sceneManager.IsBatting && IsBehind(sceneManager.Shot.ShotAngle) ? radius - 5 : radius;
        while (!IsBallOver)
        {
            var away = new Vector2(BallAt.X, BallAt.Z).Length();
            if (away >= tellsAt)
            {
                onBoundary?.Invoke();
                onBoundary = null;
            }
            if (!isOverRope && away >= radius)
            {
                isOverRope = true;
                switchCam.OnCompleteCycle(0);
                // Who runs with the man who goes for it has him in the picture.
                if (!isAwaited && follow != FollowWhat.Pursuit)
                {
                    // From here on it stands still, and keeps whoever threw himself after the ball in the picture.
                    (follow, lean) = (FollowWhat.BallAndChaser, follow == FollowWhat.Nothing ? Vector3.Zero : pivot.Position - BallAt);
                    uniCam.Look(UniCamPropertyType.OnlyLookAt, pivot);
                }
            }
            yield return Wait.NextFrame;
        }
    }

    /// <summary>So long before the ball is there one looks along the crease: a ball over empty grass says nothing.</summary>
    private const float LastStretch = 1.7f, SecondsAfterThrow = 0.3f;

    /// <summary>Metres: higher than that a ball in the hall is lost to the eye. Nobody throws so high who means to hit something.</summary>
    private const float UnderLamps = 6.5f, HighThrow = 4.5f;

    /// <summary>So long one looks at whoever has thrown it.</summary>
    private const float SecondsAtThrower = 0.5f;

    /// <summary>The race to the stumps is worth so long, and whoever is so many metres from them isn't in its picture.</summary>
    private const float SecondsOfRace = 0.75f, FarthestRunner = 10;

    /// <summary>Then it is clear that he has made it.</summary>
    private const float SecondsAfterRace = 0.4f;

    private void LookAtWhoIsHome(Vector3 stumps)
    {
        var home = BatterAt(stumps);
        if (Vector3.Distance(home.RootPosition, stumps) < 5) LookAtBatter(home, isLast: true);
    }

    private Character BatterAt(Vector3 stumps)
    {
        var (one, other) = (sceneManager.Striker, sceneManager.mBatsmanManager.mNonStrikerBatsman?.myCharacter ?? sceneManager.Striker);
        return MathF.Abs(one.RootPosition.Z - stumps.Z) < MathF.Abs(other.RootPosition.Z - stumps.Z) ? one : other;
    }

    /// <summary>Level with the crease: whoever comes first is seen to come first.</summary>
    private void LookAlongCrease(Vector3 stumps, float thrownFrom)
    {
        // From where the throw comes one sees the face of whoever waits for it; a little aside, for the ball comes there, too.
        const float away = 8.2f, aside = 1.9f, beforeStumps = 1.5f;
        var crease = stumps with { Z = stumps.Z - MathF.Sign(stumps.Z) * beforeStumps, Y = 1.05f };
        follow = FollowWhat.Race;
        // Whoever runs through this picture belongs to it, and the small one shows nothing more.
        sight.End();
        switchCam.OnCompleteCycle(0);
        pivot.SetParent(Object);
        pivot.Position = crease;
        uniCam.PlaceAt(crease + new Vector3(thrownFrom > 0 ? away : -away, 0.35f, -MathF.Sign(stumps.Z) * aside), Vector3.Zero);
        uniCam.Frame(UniCamPropertyType.OnlyLookAt, pivot, Vector3.Zero, 0, 0, NarrowestRace);
        FrameRace(1);
    }

    /// <summary>Degrees of the picture at the crease, and when there is nobody on his way to it.</summary>
    private const float NarrowestRace = 32, AtStumps = 28;

    /// <summary>The stumps at one side, the runner at the other: the nearer he is, the closer one looks.</summary>
    /// <param name="share">Of the way to there, in a frame.</param>
    private void FrameRace(float share)
    {
        // At the right, the map of the field lies over the picture.
        const float farthest = 8.5f, beforeStumps = 1.5f, around = 1.9f, aspect = 16f / 9, map = 0.13f;
        var atBowler = sceneManager.Chase.mCurrentThrowBallEnd == ThrowBallEnd.eBowlerEnd;
        var (crease, inwards) = (atBowler ? 13.6f - beforeStumps : beforeStumps - 13.6f, atBowler ? -1 : 1);
        var (middle, view) = (crease - inwards * 0.8f, AtStumps);
        if (sceneManager.mBatsmanManager.RunnerTo(sceneManager.Chase.mCurrentThrowBallEnd) is { } runner)
        {
            var gap = Math.Clamp((runner.myCharacter.RootPosition.Z - crease) * inwards, 0, farthest);
            var half = (gap / 2 + beforeStumps + around) / (1 - map);
            var right = MathF.Sign(uniCam.Position.X);
            (middle, view) = (crease + inwards * gap / 2 + right * half * map, MathF.Max(NarrowestRace, float.RadiansToDegrees(2 * MathF.Atan(half / MathF.Max(MathF.Abs(uniCam.Position.X), 1) / aspect))));
        }
        pivot.Position = Vector3.Lerp(pivot.Position, pivot.Position with { Z = middle }, share);
        uniCam.cam.FieldOfView += share * (view - uniCam.cam.FieldOfView);
    }

    /// <summary>Some throws have nobody to take them.</summary>
    private bool IsSomebodyAt(Vector3 stumps) =>
        sceneManager.mFielderManager.mTotalFielders.Exists(fielder => Vector3.Distance(fielder.myCharacter.RootPosition, stumps) < 3);

    /// <summary>The throw is in: slowly one comes to see who stands there, and what he makes of it.</summary>
    private void SettleOnStumps(Vector3 stumps)
    {
        switchCam.OnCompleteCycle(0);
        pivot.SetParent(Object);
        pivot.Position = uniCam.Position + uniCam.Object.Forward * Vector3.Distance(uniCam.Position, stumps);
        second.Position = stumps with { Y = 1.2f };
        follow = FollowWhat.Stumps;
        uniCam.Look(UniCamPropertyType.ZoomCamNLookAt, pivot, view: uniCam.cam.FieldOfView);
    }

    private IEnumerable<Wait> WatchThrow(Vector3 from, Vector3 stumps, ThrowView what)
    {
        var (thrownFrom, began, end, chase) = (BallAt.X, Time.Now, sceneManager.Chase.mCurrentThrowBallEnd, sceneManager.Chase);
        while (!IsBallOver && chase == sceneManager.Chase)
        {
            var left = sceneManager.mCurrentGamePlayState == GamePlayState.eFielderThrowBall ? sceneManager.Throw.SecondsLeft : 0;
            // Where everybody holds his breath, time is slow: one must not miss who it is about.
            var isRace = left < SecondsOfRace && sceneManager.mBatsmanManager.RunnerTo(end) != null;
            if (what == ThrowView.Flight && (isRace || Time.Now > began + SecondsAfterThrow) && left is > 0 and < LastStretch)
            {
                // A throw straight at the stumps needs nobody there: the race is run all the same. Whoever is far from it is seen running first.
                if (sceneManager.mBatsmanManager.RunnerTo(end) is { } runner && left > SecondsOfRace && MathF.Abs(runner.myCharacter.RootPosition.Z - stumps.Z) > FarthestRunner)
                {
                    if (follow != FollowWhat.Runners) ShowRunnersMeanwhile();
                }
                else if (sceneManager.mBatsmanManager.RunnerTo(end) != null || (sceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease() && IsSomebodyAt(stumps)))
                {
                    what = ThrowView.Race;
                    LookAlongCrease(stumps, thrownFrom);
                }
                else if (hasHit && left > SecondsToGloves * 2)
                {
                    // Nothing hangs on this throw: meanwhile one looks at whoever has hit the ball.
                    what = ThrowView.Striker;
                    sceneManager.mBatsmanManager.GoOnWaiting();
                    LookAtStriker();
                }
            }
            // Among the lamps there is nothing to see: those who run for it are down here.
            if (!sceneManager.IsOutdoor && what == ThrowView.Flight && follow == FollowWhat.Nothing && BallAt.Y > HighThrow)
            {
                if (sceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease()) ShowRunnersMeanwhile();
                else LookAtStriker();
            }
            if (what == ThrowView.Flight && follow == FollowWhat.Face && Time.Now > began + SecondsAtThrower) LookAfterThrow(from, stumps);
            if (what is ThrowView.Flight or ThrowView.Striker && left is > 0 and < SecondsToGloves && IsSomebodyAt(stumps))
            {
                what = ThrowView.Gloves;
                var collector = sceneManager.mFielderManager.CollectorAt(end);
                LookInFace(collector.myCharacter, collector.Heading);
            }
            if (Vector2.Distance(new Vector2(BallAt.X, BallAt.Z), new Vector2(stumps.X, stumps.Z)) < 1)
            {
                if (what == ThrowView.Flight) SettleOnStumps(stumps);
                yield return Wait.Seconds(SecondsAfterRace);
                var isSeen = follow is FollowWhat.Race or FollowWhat.Stumps || what == ThrowView.Gloves && follow == FollowWhat.Face;
                if (!IsBallOver && isSeen && !Result.IsOut() && !sceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease()) LookAtWhoIsHome(stumps);
                yield break;
            }
            yield return Wait.NextFrame;
        }
    }

    /// <summary>So long before the ball is there one looks at whoever waits for it.</summary>
    private const float SecondsToGloves = 0.45f;

    private enum ThrowView { Flight, Striker, Race, Gloves }
}
