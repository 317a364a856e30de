using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The ball above, the man below: the camera stands, and looks between them, as wide as it must.</summary>
internal sealed class CatchView(UniCamController director, Vector3 eye) : View(director)
{
    protected override Character? Comes => Hero;

    /// <summary>From ahead of whoever waits below it. None when there is nobody.</summary>
    /// <param name="aside">Degrees, for the ball comes there, too.</param>
    public static CatchView? Before(UniCamController director, float aside = 20)
    {
        const float height = 1.9f, runs = 0.8f, ahead = 38, facing = 0.4f;
        var (standpoints, place) = (director.Standpoints, director.Outlook.MeetingPoint with { Y = 0 });
        if (director.sceneManager.mFielderManager.GetActiveFielder is not { } catcher) return null;
        // Between walls it comes down steeply: from a little farther away one sees it sooner.
        ReadOnlySpan<float> farAway = director.sceneManager.IsOutdoor ? [7] : [9, 6.5f, 4.6f];
        var way = standpoints.WayOfFace(catcher);
        // Who runs away from the ball has it behind him: from ahead of him one sees both.
        if ((place - catcher.Position) with { Y = 0 } is var run && run.Length() > runs)
        {
            aside = MathF.Max(aside, ahead);
            if (Vector3.Dot(Vector3.Cross(Vector3.UnitY, way), run) < 0) aside = -aside;
        }
        var eye = place;
        foreach (var away in farAway)
        {
            eye = standpoints.WithRoom(place, Vector3.Transform(way, Angles.FromEuler(0, aside, 0)), away, fromWall: 1);
            // In a corner there is only room before his face if one comes near.
            if (Vector3.Dot(Vector3.Normalize(eye - place), way) > facing) break;
        }
        return new CatchView(director, eye with { Y = height });
    }

    public override void Begin()
    {
        Director.FreeSight.End();
        StandAt(eye, Pivot.Position, PairView.StillView);
        Frame(1);
    }

    public override void GoOn()
    {
        const float onGrass = 0.4f;
        CircleCatcher();
        Frame(0.15f);
        // It has fallen to the grass after all: now one looks after both.
        if (BallAt.Y <= onGrass && Outlook.Result == BallResult.eNone) Director.Show(new PairView(Director) { Lean = Pivot.Position - BallAt });
    }

    /// <param name="share">Of the way to there, in a frame.</param>
    private void Frame(float share)
    {
        const float widest = 60, narrowest = 13, border = 20, lower = 2.5f, aspect = Standpoints.Aspect, most = 0.2f, farAside = 75;
        // Above the boards of a hall there is only the roof.
        var farAbove = Match.IsOutdoor ? 42 : 34;
        if (Chaser is not { } catcher) return;
        var (toBall, toCatcher) = (BallAt - UniCam.Position, catcher.myCharacter.RootPosition + Vector3.UnitY * 0.8f - UniCam.Position);
        var (up, down, apart) = (Angles.RiseOf(toBall), Angles.RiseOf(toCatcher), Angles.Between(Angles.YawOf(toCatcher), Angles.YawOf(toBall)));
        // What is behind the camera, or right above it, is not there yet: until then he has the picture for himself.
        var least = PairView.StillView;
        if (MathF.Abs(apart) > farAside || up - down > farAbove)
        {
            // From so near the middle of him is the middle of the picture, or his head would be above it.
            up = down = Angles.RiseOf(toCatcher + Vector3.UnitY * 0.3f);
            (apart, least) = (0, Standpoints.ViewOfMan(toCatcher.Length()));
        }
        // Below his feet there is room for the strip of those who run, unless the picture is his alone. A ball at the
        // right would fly behind the map of the field.
        var map = most * Math.Clamp(apart / 10, 0, 1);
        var view = least < PairView.StillView ? MathF.Max(least, narrowest)
            : Math.Clamp(MathF.Max(up - down, MathF.Abs(apart) / aspect / (1 - map)) + border, PairView.StillView, widest);
        var yaw = Angles.YawOf(toCatcher) + apart / 2 + map / 2 * view * aspect;
        var middle = UniCam.Position + Vector3.Transform(Vector3.UnitZ,
            Angles.FromEuler(lower * Math.Clamp((up - down) / 10, 0, 1) - (up + down) / 2, yaw, 0)) * 10;
        Pivot.Position = Vector3.Lerp(Pivot.Position, middle, share);
        Widen(view, share);
    }

    /// <summary>While he waits one goes round him, as the ball comes: slowly, and never through the boards.</summary>
    private void CircleCatcher()
    {
        const float degreesASecond = 9;
        if (!Catch.IsTried || !Outlook.IsFlying || Chaser is not { MovesHisLegs: false } catcher) return;
        var around = catcher.myCharacter.RootPosition with { Y = UniCam.Position.Y };
        var side = Angles.Between(Angles.YawOf(around - UniCam.Position), Angles.YawOf(BallAt - UniCam.Position)) > 0 ? 1 : -1;
        var place = around + Vector3.Transform(UniCam.Position - around, Angles.FromEuler(0, side * degreesASecond * Time.Delta, 0));
        if (Standpoints.OnField(place) == place) UniCam.Object.Position = place;
    }
}
