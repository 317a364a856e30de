using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>On the grass with a rolling ball, which jumps while the camera doesn't, and so that one sees behind it the face of the man who runs for it.</summary>
internal sealed class ChaseView : View
{
    /// <summary>Seconds: a shorter run nobody understands.</summary>
    private const float ShortestRun = 0.7f;

    /// <summary>Metres: from nearer one would see nothing but the ball.</summary>
    private const float Nearest = 3.5f;

    private readonly float? yaw;

    /// <summary>One runs behind it, towards those for whom it is.</summary>
    private readonly bool looksAhead;

    private ChaseView(UniCamController director) : base(director)
    {
        const float near = 20;
        looksAhead = Rope.IsNextOnGrass
            && !(Chaser is { } chaser && !Outlook.HasGivenUp(chaser) && Vector3.Distance(chaser.myCharacter.RootPosition, BallAt) < near);
        yaw = looksAhead ? Angles.YawOf(Match.ActualBody.Velocity) : Stroke.YawToChaser;
    }

    /// <summary>None when it isn't worth it: he is there already, or one would stand before the wall.</summary>
    public static ChaseView? Of(UniCamController director)
    {
        if (director.Film.Rope.IsCrossed || director.Outlook.SecondsToPickUp < ShortestRun) return null;
        var chase = new ChaseView(director);
        return chase.yaw == null || chase.Away < Nearest ? null : chase;
    }

    /// <summary>From the ball to the camera, which goes round it: between walls there is not always room for that.</summary>
    private float Away => MathF.Min(Table.Chase.Distance, Standpoints.RoomAround(BallAt));

    public override void Begin()
    {
        Director.FreeSight.End();
        Director.UniCamOnOff(true);
        Pivot.SetParent(Director.Object);
        (Pivot.Position, Pivot.Euler) = (BallAt with { Y = 0 }, new Vector3(0, yaw ?? 0, 0));
        Director.Frame(Table.Chase with { Distance = Away });
        UniCam.InstantUpdateFollowCam();
    }

    public override void GoOn()
    {
        const float share = 0.08f, narrowest = 19, widest = 30, aside = -20, degreesASecond = 22;
        Pivot.Position = BallAt with { Y = 0 };
        UniCam.distance = MathF.Max(Away, 0);
        if (looksAhead)
        {
            // From beside it one sees how fast it runs.
            UniCam.customTintAngle = MathF.Max(aside, UniCam.customTintAngle - degreesASecond * Time.Delta);
            return;
        }
        if (Stroke.YawToChaser is { } wanted) Pivot.Euler = new Vector3(0, Pivot.Euler.Y + share * Angles.Between(Pivot.Euler.Y, wanted), 0);
        if (Chaser is not { } chaser) return;
        Widen(Math.Clamp(Standpoints.ViewOfMan(Vector3.Distance(chaser.myCharacter.RootPosition, UniCam.Position)), narrowest, widest), share);
    }
}
