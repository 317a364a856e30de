using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// Where ball and men are only dots one looks at whoever goes for it: from ahead of him, and as fast as he.
public sealed partial class UniCamController
{
    /// <summary>After a longer run it is time for those between the wickets.</summary>
    private const float LongestPursuit = 1.15f;

    private float pursued;
    private bool isPickUpAwaited;
    private Vector3 ahead;

    /// <summary>Nobody runs any more: one sees what those make of it who have hit it, or let it through.</summary>
    private void LookAtWhoCannotReachIt()
    {
        if (sceneManager.IsBatting) LookAtStriker();
        else if (sceneManager.mFielderManager.GetActiveFielder is { } beaten) LookInFace(beaten.myCharacter, beaten.Heading);
    }

    /// <summary>Until there is something else to see: he has the ball, or waits for it, or it comes to the rope.</summary>
    private float SecondsOfChase => IsFlying && IsCatchTried ? SecondsToPickUp - AlmostThere
        : Result.IsBoundary() && sceneManager.Foresight.mIsHitBoundary
        ? ForUs(SeatOfBoundary.From * sceneManager.Foresight.GetTimeForBallToReachBoundary - sceneManager.Ball.mCurrentBallInFieldTime)
        : SecondsToPickUp;

    /// <summary>False when there is nobody, or he stands where he is.</summary>
    private bool RunAheadOfChaser()
    {
        const float away = 6.2f, aside = 2.4f, height = 1.15f, aboveHim = 2.4f, view = 36, least = 2.5f;
        if (sceneManager.mFielderManager.GetActiveFielder is not { } chaser) return false;
        var (at, place) = (chaser.myCharacter.RootPosition with { Y = 0 },
            Result.IsBoundary() && sceneManager.IsOutdoor ? sceneManager.Foresight.mBoundaryPoints : MeetingPoint);
        var way = (place - at) with { Y = 0 };
        // After a six nobody runs in earnest: there is more in the face of him who has hit it.
        if (way.Length() < least || Result == BallResult.eSix || Result.IsBoundary() && HasGivenUp(chaser)) return false;
        way = Vector3.Normalize(way);
        // Before he runs he only stands there, and perhaps with his back to us.
        if (!chaser.mIsFielderRunning && (SecondsToSetOff > Patience || Vector3.Dot(WayOf(chaser.myCharacter.Facing), way) < 0)) return false;
        // At the wall there is no room before him: there one waits for him beside the ball.
        if (!sceneManager.IsOutdoor && SecondsToPickUp < 2 * ShortestCut && OnField(place + way * away) != place + way * away && ShowWhoFetchesIt())
            return true;
        var right = Vector3.Cross(Vector3.UnitY, way);
        // The ball rolls at the other side. Whoever looks up to it shows his face to those above him only.
        ahead = way * away + right * (Vector3.Dot(BallAt - at, right) > 0 ? -aside : aside) + Vector3.UnitY * (IsFlying ? aboveHim : height);
        sight.End();
        UniCamOnOff(true);
        pivot.SetParent(Object);
        pivot.Position = at + Vector3.UnitY * MiddleOfPicture;
        uniCam.PlaceAt(OnField(at + ahead), Vector3.Zero);
        uniCam.Frame(UniCamPropertyType.OnlyLookAt, pivot, Vector3.Zero, 0, 0, view);
        (follow, pursued) = (FollowWhat.Pursuit, 0);
        return true;
    }

    private const float LowestFlight = 3;

    /// <summary>From behind it, against the sky and those who wait for it.</summary>
    private void FlyAfterBall()
    {
        sight.End();
        UniCamOnOff(true);
        pivot.SetParent(Object);
        pivot.Position = BallAt;
        FaceLevel(pivot, BallAt + sceneManager.ActualBody.Velocity);
        yawOfShot = pivot.Euler.Y;
        Frame(Table.BigSix, pivot);
        uniCam.InstantUpdateFollowCam();
        BeginWithBall();
    }

    private float SecondsToSetOff => ForUs(sceneManager.Chase.fielderWaitTime - sceneManager.Chase.SecondsSinceStart);

    private bool HasGivenUp(Fielder chaser) => sceneManager.Chase.mFielderStartRunningAfterWaitTime && !chaser.mIsFielderRunning;

    private void KeepAheadOfChaser()
    {
        const float nearest = 4.8f, fastest = 190;
        if (sceneManager.mFielderManager.GetActiveFielder is not { } chaser) return;
        var at = chaser.myCharacter.RootPosition with { Y = 0 };
        pivot.Position = Vector3.Lerp(pivot.Position, at + Vector3.UnitY * MiddleOfPicture, 0.3f);
        // At the rope or at a wall there is no more room before him: there one goes round him, and not through him.
        var eye = OnField(at + ahead);
        if (Vector3.Distance(eye, at) < nearest)
        {
            ahead = Vector3.Transform(ahead, Angles.FromEuler(0, fastest * Time.Delta, 0));
            eye = OnField(at + ahead);
        }
        if (Vector3.Distance(eye, at) > nearest / 2) uniCam.Object.Position = Vector3.Lerp(uniCam.Position, eye, 0.3f);
        pursued += Time.RealDelta;
        // He will throw himself to where one stands: one waits for him beside the ball.
        if (!sceneManager.IsOutdoor && !IsFlying && pursued > ShortestCut && SecondsToPickUp < ShortestCut
            && MeetingPoint with { Y = 0 } + ahead is var there && OnField(there) != there && ShowWhoFetchesIt())
            return;
        // Whoever has hit it wants to see his ball run to the rope.
        if (IsOnWayToRope && pursued > ShortestCut && ComeNearBall()) return;
        if (IsOnWayToStands && pursued > ShortestCut && SecondsOfChase > ShortestCut && BallAt.Y > LowestFlight)
        {
            FlyAfterBall();
            return;
        }
        if (Result.IsBoundary() && HasGivenUp(chaser) && pursued > ShortestCut && SecondsOfChase > ShortestCut)
        {
            LookAtWhoCannotReachIt();
            return;
        }
        // He runs on, and one has seen him: what does it mean to him who has hit it?
        if (Result.IsBoundary() && pursued > LongestPursuit && SecondsOfChase > ShortestCut)
        {
            LookAtWhoCannotReachIt();
            return;
        }
        if (IsSoonAtBall && ShowWhoFetchesIt()) return;
        if (pursued < LongestPursuit || SecondsOfChase < ShortestCut * 2 || IsFlying && IsCatchTried || Result.IsBoundary()
            || !sceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease())
            return;
        ShowRunnersMeanwhile();
        isPickUpAwaited = true;
    }

    /// <summary>One has seen him run, and there is no time for anybody else: where he will meet the ball one sees both come.</summary>
    private bool IsSoonAtBall => sceneManager.IsOutdoor && pursued > LongestPursuit && !IsFlying && !Result.IsBoundary() && SecondsOfChase > ShortestCut
        && (SecondsOfChase < ShortestCut * 2 || !sceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease());

    /// <summary>Those who run have had their moment: now he will have the ball.</summary>
    private void ComeBackForPickUp()
    {
        if (!isPickUpAwaited || SecondsToPickUp > ShortestView || !MayCut) return;
        isPickUpAwaited = false;
        if (sceneManager.mCurrentGamePlayState == GamePlayState.eBallInField) ShowWhoFetchesIt();
    }

    /// <summary>Whoever runs past so close that his head is out of the picture fills it with his shirt: one steps back before him.</summary>
    private void StepBackBeforeWhoComes()
    {
        const float nearest = 3.6f, ofRunner = 5.4f, share = 0.5f;
        var comes = follow switch
        {
            FollowWhat.Face => hero.OrNull(),
            // He runs on past his stumps.
            FollowWhat.Race => BatterAt(GetThrowBallEndTrans(sceneManager.Chase.mCurrentThrowBallEnd)),
            FollowWhat.BallAndChaser or FollowWhat.Pursuit or FollowWhat.Fielder or FollowWhat.Catch =>
                sceneManager.mFielderManager.GetActiveFielder?.myCharacter,
            _ => null,
        };
        if (!uniCam.cam.IsEnabled || comes is not { } who) return;
        var way = (uniCam.Position - who.RootPosition) with { Y = 0 };
        var away = way.Length();
        // Between the wickets some are as fast as lightning, and one looks closely at who is home.
        var room = follow == FollowWhat.Race || who.CurrentState == nameof(AnimIdForBatsman.RunningBwWickets) ? ofRunner : nearest;
        if (away < 0.1f || away >= room) return;
        uniCam.Object.Position = Vector3.Lerp(uniCam.Position, OnField(uniCam.Position + way / away * (room - away)), share);
    }

    private Vector3 OnField(Vector3 eye)
    {
        const float behindRope = 1.6f;
        if (!sceneManager.IsOutdoor) return Vector3.Clamp(eye, NearCorner, FarCorner);
        var (flat, most) = (eye with { Y = 0 }, sceneManager.Fixture.GetCurrentStadiumSizeUnit + behindRope);
        return flat.Length() > most ? Vector3.Normalize(flat) * most + Vector3.UnitY * eye.Y : eye;
    }
}
