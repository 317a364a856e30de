using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Between walls, from where the batter has hit it or a fielder has thrown it past everybody: one looks after the ball until it meets a wall, or
/// somebody. Whoever has to decide whether he runs must see where it goes.
/// </summary>
internal sealed class HallShotView(UniCamController director) : View(director)
{
    /// <summary>Metres: over the batter's head, but below the lamps, where everybody would be small.</summary>
    private const float Height = 3.6f;

    /// <summary>So much of the way to the ball one goes along with it.</summary>
    private const float Along = 0.22f;

    private Vector3 start;

    /// <summary>It is still on its way, and one sees it.</summary>
    public bool IsWatched => Match.mCurrentGamePlayState == GamePlayState.eBallInField && Onlooker.Sees(BallAt);

    public override void Begin()
    {
        start = UniCam.Position;
        UniCam.zoomData = new ZoomData(42, 16, 17, 34);
        UniCam.Look(UniCamPropertyType.MoveToPoseNLookAt, Director.Ball);
        UniCam.Glide(StrokeScene.SecondsAfterBall);
        GoOn();
    }

    public override void GoOn() => UniCam.wantedPose = Standpoints.OnField(Vector3.Lerp(start, BallAt, Along)) with { Y = Height };

    /// <summary>He has just hit it: nobody makes him vanish because one looks past him.</summary>
    public override void KeepFree(FreeSight sight) => sight.KeepFromLens(UniCam.cam);
}
