using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The board that the ball will strike: from so near that it is a wall, and that the ball comes over one's head.</summary>
internal sealed class BoardView(UniCamController director) : View(director)
{
    private Vector3 drift;

    /// <summary>Nobody's back belongs before it.</summary>
    public override Character? Hero => null;

    public override void Begin()
    {
        const float away = 19.5f, beside = 4, eye = 2.4f, view = 33.5f, lowest = 3, highest = 8, below = 4, nearer = 1.2f;
        // What strikes it high up has to be in the picture, too.
        var hit = Match.mScoreManager.mHitPoint.Y;
        var (place, outwards) = Board.WallOfHit(Math.Clamp(hit, lowest, MathF.Max(highest, hit - below)));
        var along = Vector3.Cross(Vector3.UnitY, outwards);
        if (Vector3.Dot(along, place) > 0) along = -along;
        Director.FreeSight.End();
        StandAt((place - outwards * away + along * beside) with { Y = eye }, place, view);
        drift = outwards * nearer;
    }

    public override void GoOn()
    {
        UniCam.Object.Position += drift * Time.Delta;
        if (!Board.IsToCome && !Match.Foresight.IsGone) Pivot.Position = Vector3.Lerp(Pivot.Position, BallAt, 0.03f);
    }
}
