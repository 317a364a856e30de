using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Finds the height at which loud words cover neither the ball nor the face of somebody who fills the picture.</summary>
public sealed class FreeView(PhysicsSceneManager match)
{
    /// <summary>From the middle of the screen: the sky, above it all, and the lower half. Taunts lie below the last but two.</summary>
    private static readonly float[] Heights = [190, 270, -200, -270, -350];

    /// <summary>Where somebody aims or bowls, only what lies above his hands is free.</summary>
    private const float AboveHands = 270;

    private float Lowest => match.mCurrentGamePlayState is >= GamePlayState.eBowlingControlSelection and <= GamePlayState.eBowlerThrowBall ? AboveHands
        : match.mTauntSytem.IsOffering ? -200 : float.MinValue;

    /// <summary>Metres from the feet to the middle of the head, and its radius.</summary>
    private const float Head = 1.78f, HeadRadius = 0.3f;

    /// <summary>Units on the canvas: a smaller face is nobody's portrait.</summary>
    private const float Portrait = 26, AroundBall = 46;

    /// <param name="now">Where the words are: they stay as long as nothing is behind them.</param>
    public float HeightFor(Vector2 words, float now)
    {
        if (Camera.Main is not { } camera) return now;
        if (now >= Lowest && IsFree(camera, words, now)) return now;
        foreach (var height in Heights)
            if (height != now && height >= Lowest && IsFree(camera, words, height)) return height;
        return MathF.Max(now, Lowest);
    }

    /// <summary>Whether words there lie over the face of somebody who is shown because of what he did.</summary>
    public bool HasFace(Vector2 words, float height) =>
        match.mScoreManager.currentBallResult != BallResult.eNone && Camera.Main is { } camera && HasFace(camera, words, Middle(height));

    private bool IsFree(Camera camera, Vector2 words, float height)
    {
        var middle = Middle(height);
        return !HasFace(camera, words, middle) && (!match.actualBall.IsActive || !Covers(middle, words, camera, match.BallSeenAt, AroundBall));
    }

    private static Vector2 Middle(float height) => Game.Service<Canvases>().Units / 2 + new Vector2(0, height);

    private bool HasFace(Camera camera, Vector2 words, Vector2 middle)
    {
        foreach (var fielder in match.mFielderManager.mTotalFielders)
            if (Covers(camera, middle, words, fielder.myCharacter)) return true;
        if (match.mBatsmanManager.mStrikerBatsman is { } striker && Covers(camera, middle, words, striker.myCharacter)) return true;
        return match.mBatsmanManager.mNonStrikerBatsman is { } other && Covers(camera, middle, words, other.myCharacter);
    }

    private static bool Covers(Camera camera, Vector2 middle, Vector2 words, Character who)
    {
        if (!who.Object.IsActive) return false;
        var head = who.RootPosition with { Y = Head };
        if (camera.ToScreen(head).Z < 0.5f) return false;
        var radius = Vector2.Distance(camera.ToCanvas(head), camera.ToCanvas(head + new Vector3(0, HeadRadius, 0)));
        return radius > Portrait && Covers(middle, words, camera, head, radius);
    }

    private static bool Covers(Vector2 middle, Vector2 words, Camera camera, Vector3 point, float radius)
    {
        if (camera.ToScreen(point).Z < 0.5f) return false;
        var off = Vector2.Abs(camera.ToCanvas(point) - middle) - words / 2;
        return off.X < radius && off.Y < radius;
    }
}
