using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>It is decided, or nothing else happens: one looks in somebody's face.</summary>
/// <param name="heading">Where he looks, in degrees. None: one stays where one has seen him.</param>
internal sealed class FaceView(UniCamController director, Character who, float? heading) : View(director)
{
    /// <summary>Metres above the grass: above his head the score has room.</summary>
    public const float Middle = 1.45f;

    private Vector3 drift;

    /// <summary>Degrees a second at which one walks round him.</summary>
    private float rounds;

    public override Character Hero => who;
    protected override Character? Comes => who.OrNull();

    /// <summary>Degrees at which somebody so far away is in the picture from head to foot. Wider, and he would be bent.</summary>
    public static float ViewOfAll(float metres)
    {
        const float half = 1.6f, widest = 58;
        return MathF.Min(float.RadiansToDegrees(2 * MathF.Atan(half / MathF.Max(metres, 0.1f))), widest);
    }

    public override void Begin()
    {
        const float nearer = 0.45f, past = 0.4f, asBefore = 1.05f;
        Film.LastFace = who;
        var at = who.RootPosition with { Y = 0 };
        if (heading is not { } degrees)
        {
            Pivot.Position = at with { Y = asBefore };
            UniCam.Frame(UniCamPropertyType.OnlyLookAt, Pivot, Vector3.Zero, 0, 0, Match.mCameraController.GetCamera.FieldOfView);
            return;
        }
        Match.mFielderManager.Moods.ShowMood(who);
        // While somebody picks it up in a corner, the runners are what one wants to see.
        if (Outlook.IsBallOver || Outlook.Result.IsOut() || !AreRunning) Director.EndRunPicture();
        var eye = Portraits.EyeFor(who, degrees);
        StandAt(eye, at + Vector3.UnitY * Middle, Portraits.Height);
        var way = Vector3.Normalize((at - eye) with { Y = 0 });
        drift = way * nearer + Vector3.Cross(Vector3.UnitY, way) * past;
    }

    public override void GoOn()
    {
        const float belowHead = 0.1f;
        UniCam.Object.Position += drift * Time.Delta;
        if (who.IsDestroyed) return;
        GoRound();
        // Whoever jumps for joy takes the picture with him, and where a wall leaves little room it is as wide as he needs it.
        Pivot.Position = Vector3.Lerp(Pivot.Position, who.RootPosition with { Y = MathF.Max(Middle, who.PlaceOf("Head").Y - belowHead) }, 0.12f);
        Widen(MathF.Max(UniCam.fov, ViewOfAll(Vector3.Distance(Pivot.Position, UniCam.Position))), 0.08f);
        // He has ended what he did, and would stand there like a picture of himself.
        if (who.IsIdle && !AreRunning) Match.mBatsmanManager.Moods.GoOnWaiting();
        Match.mFielderManager.Moods.ShowMood(who);
    }

    /// <summary>He turns his back on us: one goes round him until one sees his face.</summary>
    private void GoRound()
    {
        const float turnedAway = 45, fastest = 130, share = 0.12f, rightBehind = 130;
        var away = (UniCam.Position - who.RootPosition) with { Y = 0 };
        var left = Angles.Between(Angles.YawOf(away), who.Facing);
        // From right behind him both ways are as long: one goes on, and does not turn back halfway.
        var side = MathF.Abs(left) > rightBehind && rounds != 0 ? rounds : left;
        rounds += share * ((MathF.Abs(left) > turnedAway ? MathF.CopySign(fastest, side) : 0) - rounds);
        if (MathF.Abs(rounds) < 1) return;
        var place = who.RootPosition with { Y = UniCam.Position.Y } + Vector3.Transform(away, Angles.FromEuler(0, rounds * Time.Delta, 0));
        // Along a wall one glides: to stop there and to go on would make the picture tremble.
        UniCam.Object.Position = Match.IsOutdoor ? place : Standpoints.OnField(place);
    }

    public override void KeepFree(FreeSight sight) => sight.Keep(UniCam.cam, UniCam.target?.Position ?? BallAt, who, isHisFace: true);
}
