using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// The ball near the rope, in a fielder's hands, and on its way back.
public sealed partial class UniCamController
{
    private const float SecondsToFace = 0.4f;

    private Routine? CamBoundaryCheck, throwWatch;

    /// <summary>What comes now is the umpire's, or nobody's.</summary>
    private bool IsBallOver => sceneManager.mCurrentGamePlayState is GamePlayState.eNone or GamePlayState.eDroneUmpireState or GamePlayState.eRelaxState or GamePlayState.eTransiction;

    public void OnBallInField()
    {
        CamBoundaryCheck?.Stop();
        if (sceneManager.IsOutdoor) CamBoundaryCheck = Run(CheckBallReachedBoundary());
    }

    public void OnFielderFieldTheBall(ThrowBallEnd throwBallEnd)
    {
        CamBoundaryCheck?.Stop();
        if (!Batsmanhit) this.After(SecondsToFace, ShowWhoMissed);
        if (!Batsmanhit || !uniCam.cam.IsEnabled || Result == BallResult.eCatchOut) return;
        if (IsDecidedByWall)
        {
            if (!isAmongJoy) Run(LookAtThoseWhoCheer());
            return;
        }
        // Whoever is small in a picture that was made for somebody else, or turns his back to us, gets one of his own.
        if (sceneManager.mFielderManager.GetActiveFielder is { } holder && (follow == FollowWhat.Runners || SizeOf(holder.myCharacter) < GoodSize || TurnsAway(holder.myCharacter)))
        {
            if (!MayCut && follow != FollowWhat.Runners && SizeOf(holder.myCharacter) > 0) CloseInOnFielder();
            // Whoever has thrown himself after it in vain still lies there.
            CutTo(() => LookInFace(holder.myCharacter, sceneManager.Chase.mIsMissField ? holder.myCharacter.Facing : holder.Heading));
        }
        else CloseInOnFielder();
        // A cut is worth it only when there is time to see something after it.
        var left = sceneManager.mFielderManager.GetActiveFielder is { } fielder ? sceneManager.mFielderManager.SecondsToThrow(fielder) : 0;
        if (left > SecondsToGather + ShortestView) this.After(SecondsToGather, LookElsewhereMeanwhile);
    }

    /// <summary>Of the picture's height for each of his metres.</summary>
    private const float GoodSize = 0.3f;

    /// <summary>After that one has seen him pick it up; less than the shortest view nobody understands.</summary>
    private const float SecondsToGather = 0.45f, ShortestView = 0.5f;

    /// <summary>Until he throws, those who run for it are what one wants to see. Where nobody runs it is he, but not his back.</summary>
    private void LookElsewhereMeanwhile()
    {
        if (follow != FollowWhat.Fielder || !MayCut || sceneManager.mCurrentGamePlayState != GamePlayState.eFielderFieldBall) return;
        // He has dropped it: one stays with him.
        if (sceneManager.Chase.mIsMissField) return;
        if (IsRopeInDoubt) return;
        if (sceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease()) ShowRunnersMeanwhile();
        else if (sceneManager.mFielderManager.GetActiveFielder is { } fielder) ShowThrowersFace(fielder);
    }

    /// <summary>He has it right before the rope: will he take it over?</summary>
    private bool IsRopeInDoubt => sceneManager.mCurrentGamePlayState == GamePlayState.eFielderFieldBall && sceneManager.mFielderManager.IsBallNearToBoundary(BallAt, -3);

    /// <summary>False when one sees him already.</summary>
    private bool StayAtRope()
    {
        if (sceneManager.mFielderManager.GetActiveFielder is not { myCharacter: { } holder } || follow == FollowWhat.Face && hero == holder) return false;
        LookInFace(holder, holder.Facing);
        return true;
    }

    private bool ShowRunnersMeanwhile()
    {
        const float away = 9.5f, height = 1.6f;
        UniCamOnOff(true);
        follow = FollowWhat.Runners;
        sight.End();
        runner = LongestWay;
        pivot.SetParent(Object);
        pivot.Position = RunnerAt + Vector3.UnitY;
        // From where the ball is: so one does not come to see the pitch from the other side.
        uniCam.PlaceAt(new Vector3(BallAt.X > 0 ? away : -away, height, BesideRunner), Vector3.Zero);
        uniCam.Frame(UniCamPropertyType.OnlyLookAt, pivot, Vector3.Zero, 0, 0, 27);
        return true;
    }

    /// <summary>
    /// Along the pitch the camera makes a part of his way, too: he stays as large as he is, and the field moves behind him. It is where he
    /// looks, also when he is home and turns: his back tells nothing.
    /// </summary>
    private float BesideRunner
    {
        get
        {
            const float share = 0.6f, ahead = 5;
            return pivot.Position.Z * share + (runner?.Object.Forward.Z ?? 0) * ahead;
        }
    }

    private void RideAlongPitch()
    {
        const float share = 0.05f, fastest = 7;
        // One stays with him as long as he runs: to look from one to the other at each turn would make anybody dizzy.
        if (runner is not { IsRunning: true } && LongestWay is { IsRunning: true } other && other != runner && MayCut)
        {
            ShowRunnersMeanwhile();
            return;
        }
        var before = pivot.Position.Z;
        pivot.Position = Vector3.Lerp(pivot.Position, RunnerAt + Vector3.UnitY, 0.2f);
        var at = uniCam.Position;
        // Some run like lightning: nobody shall leave the camera behind.
        var most = MathF.Max(fastest * Time.Delta, MathF.Abs(pivot.Position.Z - before));
        uniCam.Object.Position = at with { Z = at.Z + Math.Clamp(share * (BesideRunner - at.Z), -most, most) };
    }

    /// <summary>He turns to throw, forwards or over his shoulder: there one waits for him, unless one sees his face anyway.</summary>
    private void ShowThrowersFace(Fielder fielder)
    {
        const float ahead = 6.5f, seen = 0.25f;
        var heading = HeadingOfThrow(fielder);
        var (way, at) = (Vector3.Transform(Vector3.UnitZ, Angles.FromEuler(0, heading, 0)), fielder.myCharacter.RootPosition with { Y = 0 });
        if (Vector3.Dot(Vector3.Normalize((at - uniCam.Position) with { Y = 0 }), way) < seen) return;
        if (!sceneManager.IsOutdoor && at + way * ahead is var eye && Vector3.Clamp(eye, NearCorner, FarCorner) != eye) return;
        LookInFace(fielder.myCharacter, heading);
    }

    private float HeadingOfThrow(Fielder fielder) =>
        fielder.YawTo(GetThrowBallEndTrans(sceneManager.Chase.mCurrentThrowBallEnd)) + (sceneManager.Chase.mFieldingAnimType.ThrowsBackwards() && !sceneManager.mFielderManager.KeepsBall ? 180 : 0);

    private static Vector3 GetThrowBallEndTrans(ThrowBallEnd end) => new(0, 0.5f, end == ThrowBallEnd.eBowlerEnd ? 13.6f : -13.6f);

    /// <summary>Whom one sees run.</summary>
    private Batsman? runner;

    /// <summary>To the stumps to which it will be thrown.</summary>
    private Batsman? LongestWay => sceneManager.mBatsmanManager.RunnerTo(sceneManager.Chase.mCurrentThrowBallEnd) ?? sceneManager.mBatsmanManager.mStrikerBatsman;

    private Vector3 RunnerAt => (runner?.myCharacter ?? sceneManager.Striker).RootPosition with { Y = 0 };

    /// <summary>Metres along the pitch.</summary>
    private const float LeftHisGround = -11.6f;

    private bool isMissSeen;

    /// <summary>Two backs tell nothing: from the front one sees what both make of it.</summary>
    private void ShowWhoMissed()
    {
        if (Batsmanhit || isMissSeen || sceneManager.mTimelineManager.IsPlaying || sceneManager.mCurrentGamePlayState is < GamePlayState.eBowlerThrowBall or GamePlayState.eTransiction) return;
        isMissSeen = true;
        // He has left his ground, and the keeper has the ball.
        if (sceneManager.Striker.RootPosition.Z > LeftHisGround) LookAcrossCrease();
        else
        {
            UniCamOnOff(false);
            sceneManager.mCameraController.ActivateCameraBehaviour(CameraType.eBatsmanFocusCloseCam, 0, 0);
        }
    }

    /// <summary>One sees him hold the ball. His face comes when he turns to his friends.</summary>
    public void OnFielderCatch()
    {
        if (!uniCam.cam.IsEnabled) return;
        // One looked at those who run, far away from him, or sees his back.
        if (sceneManager.mFielderManager.GetActiveFielder is { } catcher && (follow is FollowWhat.Runners or FollowWhat.Crease || TurnsAway(catcher.myCharacter))) CutTo(() => LookInFace(catcher.myCharacter, catcher.Heading));
        else CloseInOnFielder();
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
        const float share = 0.17f, gently = 0.25f, lowest = 0.5f, standing = 1.3f, ofHead = 0.62f;
        sinceClose += Time.Delta;
        // Whoever throws himself down lies flat.
        var (feet, head) = (fielder.RootPosition, fielder.PlaceOf("Head"));
        var middle = ((feet + head) / 2) with { Y = Math.Clamp(head.Y * ofHead, lowest, standing) };
        pivot.Position = Vector3.Lerp(pivot.Position, middle, share * Eases.Smooth(MathF.Min(sinceClose / gently, 1)));
        var away = Vector3.Distance(pivot.Position, uniCam.Position);
        // From close by there is still room for all of him.
        var least = MathF.Min(float.RadiansToDegrees(2 * MathF.Atan(HalfOfHim / MathF.Max(away, 0.1f))), WidestOfMan);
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
        // Nothing hangs on this throw.
        if (isAmongJoy && IsDecidedByWall) return;
        var isSeen = uniCam.cam.IsEnabled && Tells(thrower.myCharacter);
        UniCamOnOff(true);
        throwWatch?.Stop();
        throwWatch = Run(DelayThrowCam(BallAt, throwBallEnd, isSeen));
    }

    private IEnumerable<Wait> CheckBallReachedBoundary()
    {
        var radius = sceneManager.Fixture.GetCurrentStadiumSizeUnit;
        // Behind the striker's back it is there before one thinks.
        var tellsAt = sceneManager.IsBatting && IsBehindPoinNSquareLegbasedShotAngle(sceneManager.Shot.GetCurrentShotAngle) ? radius - 5 : radius;
        while (!IsBallOver)
        {
            var away = new Vector2(BallAt.X, BallAt.Z).Length();
            if (away >= tellsAt)
            {
                OnBoundaryReachEvent?.Invoke();
                OnBoundaryReachEvent = null;
            }
            if (!isOverRope && away >= radius)
            {
                isOverRope = true;
                switchCam.OnCompleteCycle(0);
                // Who runs with the man who goes for it has him in the picture.
                if (!isAwaited && follow is not (FollowWhat.Pursuit or FollowWhat.Face))
                {
                    // From here on it stands still, and keeps whoever threw himself after the ball in the picture.
                    (follow, lean) = (FollowWhat.BallAndChaser, follow == FollowWhat.Nothing ? Vector3.Zero : pivot.Position - BallAt);
                    uniCam.Look(UniCamPropertyType.OnlyLookAt, pivot);
                }
            }
            yield return Wait.NextFrame;
        }
    }

    /// <summary>So long one looks at whoever has thrown it.</summary>
    private const float SecondsAtThrower = 0.3f;

    /// <summary>Then it is clear that he has made it.</summary>
    private const float SecondsAfterRace = 0.4f;

    private bool LookAtWhoIsHome(Vector3 stumps)
    {
        var home = BatterAt(stumps);
        if (Vector3.Distance(home.RootPosition, stumps) >= 5) return false;
        LookAtBatter(home, isLast: true);
        return true;
    }

    private Character BatterAt(Vector3 stumps)
    {
        var (one, other) = (sceneManager.Striker, sceneManager.mBatsmanManager.mNonStrikerBatsman?.myCharacter ?? sceneManager.Striker);
        return MathF.Abs(one.RootPosition.Z - stumps.Z) < MathF.Abs(other.RootPosition.Z - stumps.Z) ? one : other;
    }

    /// <summary>
    /// Whoever runs for it comes towards us, before him are line and stumps, and the ball flies past us: all that counts is in one picture.
    /// </summary>
    private void LookAlongCrease()
    {
        follow = FollowWhat.Race;
        // Whoever runs through this picture belongs to it.
        sight.End();
        pivot.SetParent(Object);
        uniCam.PlaceAt(new Vector3(BallAt.X > 0 ? 1 : -1, 0, 0), Vector3.Zero);
        uniCam.Frame(UniCamPropertyType.OnlyLookAt, pivot, Vector3.Zero, 0, 0, NarrowestRace);
        FrameRace(1);
    }

    /// <summary>Degrees.</summary>
    private const float NarrowestRace = 27;

    /// <summary>As long as he is far one stands behind the stumps. The nearer he comes, the more one looks along the line: whoever comes first is seen to come first.</summary>
    /// <param name="share">Of the way to there, in a frame.</param>
    private void FrameRace(float share)
    {
        // At the right, the map of the field lies over the picture.
        const float farAway = 7, widest = 44, around = 23, aspect = 16f / 9, map = 0.13f, height = 1.2f, middle = 0.95f, line = 12.1f, aboveEye = 1.2f;
        var end = sceneManager.Chase.mCurrentThrowBallEnd;
        var (side, outwards) = (MathF.Sign(uniCam.Position.X), end == ThrowBallEnd.eBowlerEnd ? 1 : -1);
        var home = new Vector3(0, 0, outwards * line);
        var who = sceneManager.mBatsmanManager.RunnerTo(end)?.myCharacter.RootPosition ?? home;
        var far = Eases.Smooth(Math.Clamp((line - who.Z * outwards) / farAway, 0, 1));
        var eye = new Vector3(side * float.Lerp(5.8f, 3.4f, far), height, outwards * (line + float.Lerp(0.6f, 5.1f, far)));
        uniCam.Object.Position = Vector3.Lerp(uniCam.Position, eye, share);
        var (atStumps, atRunner) = (YawOf(GetThrowBallEndTrans(end) - eye), YawOf(who - eye));
        var apart = Angles.Between(atRunner, atStumps);
        // Whoever is home stands up again: there has to be room for his head, below the score.
        var nearest = Vector3.Distance(BatterAt(GetThrowBallEndTrans(end)).RootPosition with { Y = height }, eye);
        var least = MathF.Max(NarrowestRace, 2 * float.RadiansToDegrees(MathF.Atan(aboveEye / nearest)));
        var view = Math.Clamp((MathF.Abs(apart) + around) / aspect / (1 - map), MathF.Min(least, widest), widest);
        var way = Vector3.Transform(Vector3.UnitZ, Angles.FromEuler(0, atRunner + apart / 2 + map / 2 * view * aspect, 0));
        pivot.Position = Vector3.Lerp(pivot.Position, eye with { Y = middle } + way * MathF.Max(Vector3.Distance(who, eye), 5), share);
        uniCam.cam.FieldOfView += share * (view - uniCam.cam.FieldOfView);
    }

    /// <summary>Some throws have nobody to take them.</summary>
    private bool IsSomebodyAt(Vector3 stumps) =>
        sceneManager.mFielderManager.mTotalFielders.Exists(fielder => Vector3.Distance(fielder.myCharacter.RootPosition, stumps) < 3);

    /// <summary>First whoever throws it, then the stumps to which it comes: between them a ball flies over grass, and says nothing.</summary>
    private IEnumerable<Wait> DelayThrowCam(Vector3 from, ThrowBallEnd end, bool isThrowerSeen)
    {
        var (stumps, chase) = (GetThrowBallEndTrans(end), sceneManager.Chase);
        var arrival = Time.Now + sceneManager.mFielderManager.GetThrowTime(Vector3.Distance(from, stumps));
        if (isThrowerSeen) yield return Wait.Seconds(SecondsAtThrower);
        while (IsThrown() && !MayCut) yield return Wait.NextFrame;
        if (!IsThrown()) yield break;
        if (sceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease()) LookAlongCrease();
        else
        {
            // Nothing hangs on this throw: meanwhile one looks at whoever has hit the ball.
            if (Batsmanhit && arrival - Time.Now > SecondsToGloves + ShortestCut)
            {
                sceneManager.mBatsmanManager.GoOnWaiting();
                LookAtStriker();
                while (IsThrown() && (arrival - Time.Now > SecondsToGloves || !MayCut)) yield return Wait.NextFrame;
            }
            if (!IsThrown()) yield break;
            if (IsSomebodyAt(stumps) && sceneManager.mFielderManager.CollectorAt(end) is var collector) LookInFace(collector.myCharacter, collector.Heading);
            // Nobody guards them: he aims at them, and whoever stands there looks on.
            else if (IsAboutToTurn(BatterAt(stumps)) || !LookAtWhoIsHome(stumps)) LookAlongCrease();
        }
        while (IsThrown() && Vector2.Distance(new Vector2(BallAt.X, BallAt.Z), new Vector2(stumps.X, stumps.Z)) > 1) yield return Wait.NextFrame;
        yield return Wait.Seconds(SecondsAfterRace);
        while (!MayCut || IsAboutToTurn(BatterAt(stumps)) && !IsBallOver) yield return Wait.NextFrame;
        if (!IsBallOver && chase == sceneManager.Chase && !Result.IsOut() && !sceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease()) LookAtWhoIsHome(stumps);

        bool IsThrown() => !IsBallOver && chase == sceneManager.Chase && sceneManager.mCurrentGamePlayState <= GamePlayState.eFielderThrowBall;
    }

    /// <summary>So long before the ball is there one looks at whoever waits for it.</summary>
    private const float SecondsToGloves = 0.45f;
}
