using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// Where ball and men are only dots one looks at whoever goes for it: from ahead of him, and as fast as he.
public sealed partial class UniCamController
{
    /// <summary>Of the picture's height: whoever is smaller is a dot. So long a picture may show nothing else.</summary>
    private const float Dot = 0.16f, SecondsOfDots = 0.42f;

    /// <summary>A shorter run isn't worth a cut, after a longer one it is time for those between the wickets.</summary>
    private const float ShortestPursuit = 0.6f, LongestPursuit = 1.6f;

    private float dots, pursued;
    private bool isPickUpAwaited;
    private Vector3 ahead;

    private void LookForLife()
    {
        var isDull = !isOverRope && !isAwaited && sceneManager.Ball.mCurrentBallInFieldTime > SecondsAtBat && sceneManager.mFielderManager.GetActiveFielder is { } chaser && SizeOf(chaser.myCharacter) < Dot;
        dots = isDull ? dots + Time.Delta : 0;
        if (dots < SecondsOfDots || SecondsOfChase < ShortestPursuit || RunAheadOfChaser()) return;
        if (Result.IsBoundary()) LookAtWhoCannotReachIt();
        // It comes straight to him.
        else if (sceneManager.mFielderManager.GetActiveFielder is { } waiting) LookInFace(waiting.myCharacter, waiting.YawTo(BallAt));
        dots = 0;
    }

    /// <summary>Nobody runs any more: one sees what those make of it who have hit it, or let it through.</summary>
    private void LookAtWhoCannotReachIt()
    {
        if (sceneManager.IsBatting) LookAtStriker();
        else if (sceneManager.mFielderManager.GetActiveFielder is { } beaten) LookInFace(beaten.myCharacter, beaten.Heading);
    }

    private float SizeOf(Character who) => IsInPicture(who) ? 1 / (Vector3.Distance(who.RootPosition, uniCam.Position) * MathF.Tan(float.DegreesToRadians(uniCam.cam.FieldOfView / 2))) : 0;

    /// <summary>Until there is something else to see: he has the ball, or waits for it, or it comes to the rope.</summary>
    private float SecondsOfChase => IsFlying && IsCatchTried ? SecondsToPickUp - AlmostThere
        : Result.IsBoundary() && sceneManager.Foresight.mIsHitBoundary ? SeatOfBoundary.From * sceneManager.Foresight.GetTimeForBallToReachBoundary - sceneManager.Ball.mCurrentBallInFieldTime
        : SecondsToPickUp;

    /// <summary>False when there is nobody, or he stands where he is.</summary>
    private bool RunAheadOfChaser()
    {
        const float away = 6.2f, aside = 2.4f, height = 1.15f, aboveHim = 2.4f, view = 36, least = 2.5f;
        if (sceneManager.mFielderManager.GetActiveFielder is not { } chaser) return false;
        var (at, place) = (chaser.myCharacter.RootPosition with { Y = 0 }, Result.IsBoundary() && sceneManager.IsOutdoor ? sceneManager.Foresight.mBoundaryPoints : MeetingPoint);
        var way = (place - at) with { Y = 0 };
        if (way.Length() < least || Result.IsBoundary() && HasGivenUp(chaser)) return false;
        way = Vector3.Normalize(way);
        var right = Vector3.Cross(Vector3.UnitY, way);
        // The ball rolls at the other side. Whoever looks up to it shows his face to those above him only.
        ahead = way * away + right * (Vector3.Dot(BallAt - at, right) > 0 ? -aside : aside) + Vector3.UnitY * (IsFlying ? aboveHim : height);
        sight.End();
        pivot.SetParent(Object);
        pivot.Position = at + Vector3.UnitY * MiddleOfPicture;
        uniCam.PlaceAt(OnField(at + ahead), Vector3.Zero);
        uniCam.Frame(UniCamPropertyType.OnlyLookAt, pivot, Vector3.Zero, 0, 0, view);
        (follow, dots, pursued) = (FollowWhat.Pursuit, 0, 0);
        return true;
    }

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
        pursued += Time.Delta;
        if (Result.IsBoundary() && HasGivenUp(chaser) && pursued > ShortestView)
        {
            LookAtWhoCannotReachIt();
            return;
        }
        if (pursued < LongestPursuit || SecondsOfChase < ShortestPursuit * 2 || IsFlying || Result.IsBoundary() || !sceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease()) return;
        ShowRunnersMeanwhile();
        isPickUpAwaited = true;
    }

    /// <summary>Those who run have had their moment: now he will have the ball.</summary>
    private void ComeBackForPickUp()
    {
        if (!isPickUpAwaited || SecondsToPickUp > ShortestView) return;
        isPickUpAwaited = false;
        if (sceneManager.mCurrentGamePlayState == GamePlayState.eBallInField) ShowWhoFetchesIt();
    }

    private Vector3 OnField(Vector3 eye)
    {
        const float behindRope = 1.6f;
        if (!sceneManager.IsOutdoor) return Vector3.Clamp(eye, NearCorner, FarCorner);
        var (flat, most) = (eye with { Y = 0 }, sceneManager.Fixture.BoundaryRadius + behindRope);
        return flat.Length() > most ? Vector3.Normalize(flat) * most + Vector3.UnitY * eye.Y : eye;
    }
}
