/*
 * Begin puts the pivot at the striker's head; GoOn then eases it after him sideways and in height,
 * while its Z stays.
 */
using System.Numerics;

namespace Quorvale;

/// <summary>Over the striker's head to the bowler; it goes along with each of his steps.</summary>
internal sealed class StrikerView(UniCamController director) : View(director)
{
    /// <summary>
    /// Taken once in Begin, so ducking alone does not lower the pivot later.
    /// </summary>
    private float height;

    private Vector3 Head => Striker.PlaceOf("Head");

    public override void Begin()
    {
        Director.UniCamOnOff(true);
        height = Head.Y;
        Pivot.SetParent(Director.Object);
        (Pivot.Position, Pivot.Euler) = (Head, Vector3.Zero);
        var framing = Match.IsOutdoor ? Table.Striker : Table.StrikerInHall;
        Director.Frame(Match.StrikerIsLefty ? framing with { Offset = framing.Offset with { X = -framing.Offset.X } } : framing);
        UniCam.InstantUpdateFollowCam();
    }

    public override void GoOn()
    {
        if (Match.mBatsmanManager.mStrikerBatsman == null) return;
        var head = Head;
        // Each unit of head Z away from -12 lifts the goal by 0.25: at -10 it is height + 0.5.
        Pivot.Position = Vector3.Lerp(Pivot.Position, new Vector3(head.X, MathF.Abs(-12 - head.Z) * 0.25f + height, Pivot.Position.Z), 0.1f);
    }
}
