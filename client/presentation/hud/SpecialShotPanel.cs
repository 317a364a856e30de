/*
 * Gathers an aim in canvas units from finger, mouse, keys or stick and turns it into a point just
 * before the far wall. Clock calls Follow in each update, which reads the input, places the labels
 * and counts real time; Draw paints from the same aim and time. Take ends it on release, on Space
 * or when time is up: it hands the point to the ball's special shot and destroys the panel. If the
 * match leaves the special shot state first, the panel goes without a shot.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Targets hang on the far wall, and the batter has two seconds to aim at one of them. A press takes the point at once.</summary>
public sealed class SpecialShotPanel : Widget
{
    private const float SecondsToAim = 2, ByKey = 620, Ring = 58, DegreesPerSecond = 180, Shiver = 8, SecondsOfShiver = 0.2f, FromWall = 0.4f;

    private static readonly Vector2[] Corners = [new(-1, 1), new(1, 1), new(1, -1), new(-1, -1)];

    private readonly PhysicsSceneManager match;
    private readonly ArenaTable hall = Tables.Get<ArenaTable>("arena");
    private readonly Label[] worths;
    /// <summary>
    /// Starting from the present hover keeps a resting mouse from pulling the aim out of the
    /// middle.
    /// </summary>
    private Vector2 aim, lastHover = Game.Current.Host.Hover;
    private float passed;

    public SpecialShotPanel(SceneObject parent, PhysicsSceneManager match) : base(parent, "special shot")
    {
        this.match = match;
        Place = Place.Fill();
        new Label(this, "SPECIAL SHOT!", Style.Hero, Colour.Sun) { Place = Place.Bottom(190), Outline = 8, Drop = 6, TakesInput = false }.Punch(1.3f, 0.3f);
        new Label(this, "AIM AT A TARGET, AND PRESS", Style.Heading, Colour.White) { Place = Place.Bottom(130), Outline = 5, Drop = 3, TakesInput = false };
        worths = [.. ScoreManager.totalTargetPoints.Select((_, i) => new Label(this, $"+{ScoreManager.GetSpecialZonScore(i)}", Style.Title,
            Colour.White) { Place = Place.BottomLeft().About(0.5f, 0.5f), Outline = 6, TakesInput = false })];
        aim = Game.Service<Canvases>().Units / 2;
        Pressed += finger => Lead(finger.Position);
        Dragged += finger => Lead(finger.Position);
        Released += _ => Take();
        Add<Clock>(clock => clock.Panel = this);
    }

    private void Lead(Vector2 to) => aim = Vector2.Clamp(to, Vector2.Zero, Game.Service<Canvases>().Units);

    private static Vector2 Keys
    {
        get
        {
            var host = Game.Current.Host;
            int Is(Key one, Key other) => host.KeysHeld.Contains(one) || host.KeysHeld.Contains(other) ? 1 : 0;
            // A stick that is moved at all wins over the keys. Opposite keys cancel out, and two
            // keys at a right angle give (1, 1), which is about 1.4 times as fast as one.
            return host.Gamepad.Stick is var lean && lean != default ? lean
                : new Vector2(Is(Key.Right, Key.D) - Is(Key.Left, Key.A), Is(Key.Up, Key.W) - Is(Key.Down, Key.S));
        }
    }

    private void Follow()
    {
        if (match.mCurrentGamePlayState != GamePlayState.eSpecialShotExecution)
        {
            Destroy();
            return;
        }
        if (match.IsHeld) return;
        var host = Game.Current.Host;
        // The mouse leads only when it has moved; otherwise it would undo in each frame what keys
        // or stick did.
        if (host.Hover != lastHover) Lead(Game.Service<Canvases>().FromWindow(lastHover = host.Hover));
        Lead(aim + Keys * (ByKey * Time.RealDelta));
        // The camera is there with the second picture.
        for (var i = 0; i < worths.Length; i++) (worths[i].At, worths[i].Opacity) = (Seen(i).Middle, passed > 0 ? 1 : 0);
        // Space counts only after 0.2 seconds, so a press from just before the panel came does not
        // take the shot.
        if ((passed += Time.RealDelta) >= SecondsToAim || passed > SecondsOfShiver && host.KeysPressed.Contains(Key.Space)) Take();
    }

    private Vector3 Target(int i) => new(ScoreManager.totalTargetPoints[i], hall.Front - FromWall);

    private (Vector2 Middle, float Radius) Seen(int i)
    {
        if (Camera.Main is not { } camera) return default;
        var middle = camera.ToCanvas(Target(i));
        // Projecting a second point, one target radius higher, gives the size that the target has
        // at this distance.
        return (middle, Vector2.Distance(middle, camera.ToCanvas(Target(i) + Vector3.UnitY * ScoreManager.RadiusOfTarget)));
    }

    /// <summary>His hand trembles a little.</summary>
    private Vector2 Pointer
    {
        get
        {
            // One side of the square takes 0.2 seconds. At 0.5 seconds the quotient is 2.5:
            // halfway from corner 2 to corner 3, thus 8 units below the aim.
            var (corner, share) = ((int)(passed / SecondsOfShiver), passed / SecondsOfShiver % 1);
            return aim + Vector2.Lerp(Corners[corner % 4], Corners[(corner + 1) % 4], share) * Shiver;
        }
    }

    /// <summary>The point of the far wall that lies behind his pointer.</summary>
    private void Take()
    {
        // If time runs out without a camera, the panel stays and Follow tries again in the next
        // update.
        if (Camera.Main is not { } camera || match.IsHeld) return;
        var sight = camera.ToRay(Game.Service<Canvases>().ToWindow(Pointer));
        // The distance along the ray to the plane of the targets; the floor of 0.01 avoids
        // dividing by zero when the ray runs level with the wall.
        var at = sight.At((hall.Front - FromWall - sight.From.Z) / MathF.Max(sight.Direction.Z, 0.01f));
        // Math.Clamp throws when the lower bound exceeds the upper, so half width and gallery must
        // each be at least 1.
        match.Ball.SpecialShot.UpdateDataForSpecialShot(new Vector3(Math.Clamp(at.X, 1 - hall.HalfWidth, hall.HalfWidth - 1),
            Math.Clamp(at.Y, 0.5f, hall.Gallery - 0.5f), at.Z));
        Destroy();
    }

    protected override void Draw(Brush brush)
    {
        if (passed <= 0) return;
        var (ink, cherry, sun) = (Theme.Current[Role.Ink].Base, Theme.Current[Role.Cherry].Base, Theme.Current[Role.Sun].Light);
        for (var i = 0; i < worths.Length; i++)
        {
            var (at, radius) = Seen(i);
            foreach (var (size, tone) in ((float, SKColor)[])[(1.12f, ink), (1, cherry), (0.72f, SKColors.White), (0.44f, cherry)])
                brush.Circle(at.X, Height - at.Y, radius * size, tone);
        }
        var (x, y) = (Pointer.X, Height - Pointer.Y);
        brush.Arc(x, y, Ring, 18, 0, 360, ink);
        // The ring empties as time passes: after 0.5 of 2 seconds, 270 degrees are left.
        brush.Arc(x, y, Ring - 4, 10, -90, 360 * (1 - passed / SecondsToAim), sun);
        for (var i = 0; i < 4; i++) brush.Arc(x, y, Ring - 22, 6, passed * DegreesPerSecond + i * 90, 40, SKColors.White);
        brush.Circle(x, y, 6, SKColors.White);
    }

    private sealed class Clock : Component
    {
        public SpecialShotPanel Panel { get; set; } = null!;
        protected override void OnUpdate() => Panel.Follow();
    }
}
