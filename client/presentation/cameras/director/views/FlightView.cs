using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>One flies after the ball. A ball alone says little: the picture makes room for whoever goes for it.</summary>
internal sealed class FlightView(UniCamController director) : LooseBallView(director)
{
    private const float LowFlight = 2.5f;

    private Vector3 lean;

    public override void GoOn()
    {
        lean = Vector3.Lerp(lean, TowardsFielder, 0.05f);
        Pivot.Position = BallAt + lean;
        TurnToChaser();
        MakeRoomForCatcher();
        SwingAside();
        EaseOntoBall();
        CloseInOnChase();
        ComeNearRollingBall();
    }

    private Vector3 TowardsFielder
    {
        get
        {
            if (BallAt.Y > LowFlight || !Match.ShotForce.IsloftedShot || Chaser is not { } chaser) return Vector3.Zero;
            var way = (chaser.myCharacter.RootPosition - BallAt) with { Y = 0 };
            var most = UniCam.distance * 0.2f;
            return way.Length() > most * 2 ? Vector3.Normalize(way) * most : way / 2;
        }
    }

    /// <summary>The camera swings round until it looks past the ball at the man who chases it.</summary>
    private void TurnToChaser()
    {
        // Faster than that it would be a cut without a picture.
        const float share = 0.045f, fastest = 1.1f;
        if (BallAt.Y > LowFlight || Stroke.YawToChaser is not { } wanted) return;
        Pivot.Euler = new Vector3(0, Pivot.Euler.Y + Math.Clamp(share * Angles.Between(Pivot.Euler.Y, wanted), -fastest, fastest), 0);
    }

    /// <summary>The camera that flies after a high ball looks down as far as it must to see the man below it, too.</summary>
    private void MakeRoomForCatcher()
    {
        const float most = 46, border = 16, share = 0.12f;
        if (!Catch.IsSomebodyBelow || BallAt.Y < LowFlight || Chaser is not { } catcher) return;
        var eye = UniCam.Position;
        var (up, down) = (Angles.RiseOf(BallAt - eye), Angles.RiseOf(catcher.myCharacter.RootPosition + Vector3.UnitY * 0.8f - eye));
        if (MathF.Abs(up - down) > most) return;
        var away = Vector2.Distance(new Vector2(eye.X, eye.Z), new Vector2(BallAt.X, BallAt.Z));
        var middle = eye.Y + away * MathF.Tan(float.DegreesToRadians((up + down) / 2)) - BallAt.Y;
        UniCam.targetOffset.Y += share * (middle - UniCam.targetOffset.Y);
        Widen(MathF.Max(MathF.Abs(up - down) + border, PairView.StillView), share);
    }

    /// <summary>From right behind it a ball that flies is a dot on a straight line: from beside one sees it rise and fall.</summary>
    private void SwingAside()
    {
        const float aside = -26, degreesASecond = 34;
        var wanted = Match.ShotForce.IsloftedShot && BallAt.Y > LowFlight && !Catch.IsSomebodyBelow && !UniCam.IsGliding ? aside : 0;
        var most = degreesASecond * Time.Delta;
        UniCam.customTintAngle += Math.Clamp(wanted - UniCam.customTintAngle, -most, most);
    }

    /// <summary>
    /// A high ball is seen from below its flight; when it has come down, the camera looks straight at it. After a legend's stroke it closes in.
    /// </summary>
    private void EaseOntoBall()
    {
        if (Stroke.IsLegends) UniCam.distance = UniCam.distance > 12 ? Math.Clamp(UniCam.distance - 10 * Time.Delta, 12, 17) : UniCam.distance;
        else if (Match.ShotForce.IsloftedShot && !Stroke.IsMighty && BallAt.Y <= 1.15f) UniCam.targetOffset.Y *= 0.9f;
        else KeepHorizon();
    }

    /// <summary>From above a ball that flies one would see nothing but grass: the stands belong into the picture.</summary>
    private void KeepHorizon()
    {
        const float high = 2, steepest = 0.06f, share = 0.14f;
        if (BallAt.Y < high || UniCam.height <= 0 || Catch.IsSomebodyBelow) return;
        var wanted = UniCam.height - steepest * UniCam.distance;
        if (UniCam.targetOffset.Y < wanted) UniCam.targetOffset.Y += share * (wanted - UniCam.targetOffset.Y);
    }

    /// <summary>Once it is clear who chases a rolling ball, the picture closes in on both.</summary>
    private void CloseInOnChase()
    {
        const float nearest = 20, most = 30, aspect = Standpoints.Aspect, margin = 0.75f, share = 0.045f;
        if (Match.ShotForce.IsloftedShot || Stroke.IsLegends || Match.Ball.mCurrentBallInFieldTime < 1.1f || Chaser is not { } chaser) return;
        var apart = MathF.Abs(Angles.Between(Angles.YawOf(UniCam.Object.Forward), Angles.YawOf(chaser.myCharacter.RootPosition - UniCam.Position)));
        Widen(Math.Clamp(2 * apart / (aspect * margin), nearest, most), share);
    }
}
