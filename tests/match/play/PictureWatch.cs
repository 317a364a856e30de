using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Looks through the match's camera: is there a ball in flight or anybody to be seen, on the field or close by in the stands?</summary>
public static class PictureWatch
{
    /// <summary>The least share of the picture's height at which one sees a man.</summary>
    private const float Seen = 0.05f;

    public static bool ShowsSomething(PhysicsSceneManager match, Camera camera) =>
        (match.mCurrentGamePlayState is >= GamePlayState.eBowlerThrowBall and <= GamePlayState.eFielderReachedAtFieldPoint or GamePlayState.eFielderThrowBall && IsInView(camera, match.BallPosition))
        || match.mFielderManager.mTotalFielders.Exists(fielder => IsSeen(camera, fielder.myCharacter))
        || IsAtStands(match, camera) || IsSeen(camera, match.Striker) || IsSeen(camera, match.mBatsmanManager.mNonStrikerBatsman!.myCharacter);

    /// <summary>The ball has come to them, and one stands before them.</summary>
    private static bool IsAtStands(PhysicsSceneManager match, Camera camera)
    {
        const float gallery = 9;
        if (!match.mScoreManager.currentBallResult.IsBoundary()) return false;
        // Between walls they sit above the boards.
        if (!match.IsOutdoor) return camera.Position.Y > gallery;
        var (at, ahead) = (camera.Position with { Y = 0 }, camera.Object.Forward);
        return at.Length() > match.Fixture.BoundaryRadius - 12 && Vector3.Dot(Vector3.Normalize(at), ahead) > 0.7f;
    }

    private static bool IsSeen(Camera camera, Character who)
    {
        var chest = who.RootPosition + Vector3.UnitY * 1.3f;
        return who.IsShown && IsInView(camera, chest) && 1 / (Vector3.Distance(chest, camera.Position) * MathF.Tan(float.DegreesToRadians(camera.FieldOfView / 2))) > Seen;
    }

    private static bool IsInView(Camera camera, Vector3 point)
    {
        var at = camera.Object.ToLocal(point);
        var half = at.Z * MathF.Tan(float.DegreesToRadians(camera.FieldOfView / 2));
        return at.Z > 0.3f && MathF.Abs(at.Y) < half && MathF.Abs(at.X) < half * 16 / 9;
    }
}
