using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The board that the ball will strike: from so near that it is a wall, and that the ball comes over one's head, or ahead of one on the grass.</summary>
internal sealed class BoardView(UniCamController director) : View(director)
{
    private Vector3 start, stand, drift;

    /// <summary>Metres that a rolling ball had still to go; 0 for one that flies.</summary>
    private float toRoll;

    public override Character? Hero => null;

    /// <summary>Those who run after the ball belong into the picture, unless they fill it.</summary>
    public override void KeepFree(FreeSight sight) => sight.KeepFromLens(UniCam.cam);

    private float ToGo => Vector3.Distance(BallAt with { Y = 0 }, Match.mScoreManager.mHitPoint with { Y = 0 });

    public override void Begin()
    {
        const float away = 19.5f, beside = 4, eye = 2.4f, view = 33.5f, lowest = 3, highest = 8, below = 4, nearer = 1.2f, behindBall = 11, low = 1.8f;
        // What strikes it high up has to be in the picture, too.
        var hit = Match.mScoreManager.mHitPoint.Y;
        var (place, outwards) = Board.WallOfHit(Math.Clamp(hit, lowest, MathF.Max(highest, hit - below)));
        var along = Vector3.Cross(Vector3.UnitY, outwards);
        if (Vector3.Dot(along, place) > 0) along = -along;
        Director.FreeSight.End();
        start = stand = (place - outwards * away + along * beside) with { Y = eye };
        // From where one stands in the end, a ball on the grass would come into the picture when it is almost there.
        if (!Match.ShotForce.IsloftedShot && ToGo > away - behindBall)
        {
            toRoll = ToGo;
            start = Standpoints.OnField(BallAt - Vector3.Normalize((place - BallAt) with { Y = 0 }) * behindBall) with { Y = low };
        }
        StandAt(start, place, view);
        drift = outwards * nearer;
    }

    public override void GoOn()
    {
        if (toRoll > 0 && Board.IsToCome) UniCam.Object.Position = Vector3.Lerp(start, stand, Eases.Smooth(Math.Clamp(1 - ToGo / toRoll, 0, 1)));
        else UniCam.Object.Position += drift * Time.Delta;
        // One looks after the ball, but not so soon that the board leaves the picture before it is read.
        if (!Board.IsToCome && !Match.Foresight.IsGone) Pivot.Position = Vector3.Lerp(Pivot.Position, BallAt, 0.015f);
    }
}
