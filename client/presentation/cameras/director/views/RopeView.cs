using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Over the rope nobody could turn his head as fast as it flies: after a four the eye goes to whoever has lost it, after a six, or where
/// nobody was near, to the stands, while everything before them begins to burn and to flutter.
/// </summary>
/// <param name="crossing">Where the ball comes over the rope.</param>
/// <param name="seat">From where one sees it come. None when it is there already.</param>
internal sealed class RopeView(UniCamController director, Vector3 crossing, RopeSeat? seat) : View(director)
{
    /// <summary>Metres from where it has crossed the rope: nobody farther away has had a part in it.</summary>
    private const float HadPart = 10;

    /// <summary>The fielder whom the ball has passed.</summary>
    private Character? beaten;

    private Vector3 drift;

    protected override Character? Comes => Film.IsAmongJoy ? null : beaten;

    public override Character? Hero => Film.IsAmongJoy ? null : base.Hero;

    /// <summary>They reach for a six; a four one follows over their heads.</summary>
    private bool IsAmongSpectators => Outlook.Result == BallResult.eSix;

    private bool IsOnGrass => UniCam.Position.Y < 4;

    public override void Begin()
    {
        if (seat is not { } place)
        {
            ShowStands();
            return;
        }
        StandAt(place.At(crossing, Match.Fixture.GetCurrentStadiumSizeUnit), BallAt, place.View);
        Pivot.Position = BallAt with { Y = HeightToLookAt };
        if (!IsAmongSpectators) UniCam.cam.FieldOfView = ViewOfRollingBall;
    }

    public override void GoOn()
    {
        if (!Rope.IsCrossed && !Film.IsAmongJoy)
        {
            // So close to it, the eye does not jump with each bounce.
            Pivot.Position = TurnTo(BallAt with { Y = float.Lerp(Pivot.Position.Y, HeightToLookAt, 0.25f) });
            if (!IsAmongSpectators) UniCam.cam.FieldOfView = ViewOfRollingBall;
            return;
        }
        beaten ??= Match.mFielderManager.mTotalFielders.MinBy(each => Vector3.DistanceSquared(each.myCharacter.RootPosition, crossing))!.myCharacter;
        if (IsAmongSpectators || Film.IsAmongJoy || Vector3.Distance(beaten.RootPosition, crossing) > HadPart)
        {
            if (!Film.IsAmongJoy && Onlooker.MayCut) ShowStands();
            UniCam.Object.Position += drift * Time.Delta;
            return;
        }
        Match.mFielderManager.Moods.ShowMood(beaten);
        // He may lie there, stretched out towards us.
        var (feet, head) = (beaten.RootPosition, beaten.PlaceOf("Head"));
        Pivot.Position = Vector3.Lerp(Pivot.Position, ((feet + head) / 2) with { Y = Math.Clamp(head.Y * 0.7f, 0.4f, 1.4f) }, 0.16f);
        var away = Vector3.Distance(Pivot.Position, UniCam.Position);
        Widen(MathF.Max(0.62f * Standpoints.ViewOfMan(away), FaceView.ViewOfAll(away)), 0.1f);
    }

    /// <summary>It comes nearer, and the picture makes room for it: it is as large all the way.</summary>
    private float ViewOfRollingBall
    {
        get
        {
            const float widest = 34;
            // From farther away one sees a little more around it.
            var (half, narrowest) = IsOnGrass ? (2.2f, 15) : (2.85f, 7);
            return Math.Clamp(float.RadiansToDegrees(2 * MathF.Atan(half / MathF.Max(Vector3.Distance(BallAt, UniCam.Position), 1))), narrowest, widest);
        }
    }

    /// <summary>From the grass one sees above the ball who runs after it, from the stands below it the heads and hands of those who want it.</summary>
    private float HeightToLookAt
    {
        get
        {
            const float above = 0.07f, below = 0.25f, low = 2.5f, highest = -0.07f;
            var (away, eye) = (Vector3.Distance(BallAt, UniCam.Position), UniCam.Position.Y);
            // It comes down before them: then one looks at it over their heads.
            return IsAmongSpectators ? Math.Clamp(BallAt.Y - below * away, MathF.Min(eye - below * away, BallAt.Y), eye + highest * away)
                : IsOnGrass ? BallAt.Y + above * Math.Clamp(1 - BallAt.Y / low, 0, 1) * away
                : BallAt.Y;
        }
    }

    /// <summary>Where the ball flies past the lens one looks after it, but nobody turns his head as fast as that.</summary>
    private Vector3 TurnTo(Vector3 point)
    {
        const float fastest = 240;
        var (eye, most) = (UniCam.Position, fastest * Time.Delta);
        var turn = Angles.Between(Angles.YawOf(Pivot.Position - eye), Angles.YawOf(point - eye));
        return MathF.Abs(turn) <= most ? point : eye + Vector3.Transform(Pivot.Position - eye, Angles.FromEuler(0, MathF.CopySign(most, turn), 0));
    }

    /// <summary>From the grass into the rows where it comes down.</summary>
    private void ShowStands()
    {
        // So far away that the flames at the rope burn left and right of them, and so high that one sees those who cheer, not those on the teams' benches.
        const float aside = 1, rows = 15, height = 6.9f, eye = 1.7f;
        var beforeRope = Onlooker.IsCrowdPainted ? 40 : 9;
        var view = Onlooker.IsCrowdPainted || Renderer.Instance.Quality >= Quality.High ? 20 : 12;
        Film.IsAmongJoy = true;
        var outwards = BoundaryShow.Stage(Match, crossing);
        var along = Vector3.Cross(Vector3.UnitY, outwards);
        var radius = Match.Fixture.GetCurrentStadiumSizeUnit;
        StandAt(outwards * (radius - beforeRope) + along * aside + Vector3.UnitY * eye, outwards * (radius + rows) + Vector3.UnitY * height, view);
        drift = -along * 1.2f + outwards * 1.5f;
    }
}
