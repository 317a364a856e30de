using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The way that a shot would take, dot by dot from the bat, over the real field.</summary>
internal sealed class WayOfShot : Widget
{
    private readonly PhysicsSceneManager match;
    private readonly Vector3[] points = new Vector3[20];
    private int count;
    private (float Least, float Most) size;
    private SKColor colour;

    public WayOfShot(SceneObject parent, PhysicsSceneManager match) : base(parent, "way of the shot")
    {
        this.match = match;
        Place = Place.Fill();
        TakesInput = false;
    }

    private Vector3 Bat => match.mBatsmanManager.GetStrikerBatsmanPosRoot + new Vector3(match.StrikerIsLefty ? -0.49f : 0.49f, 1.08f, 0.22f);

    /// <summary>A curve whose end runs away from the bat with the force: along the grass, or over the fielders.</summary>
    public void Curve(float angle, float force, bool isLofted)
    {
        const int dots = 8;
        const float shortest = 9, longest = 48, highest = 14;
        var reach = shortest + (longest - shortest) * force / 100;
        var (from, to, up) = (Bat, Along(angle, reach), isLofted ? highest * (0.4f + 0.6f * force / 100) : 0);
        var (first, second) = (Along(angle, reach / 3) + Vector3.UnitY * up, Along(angle, reach * 2 / 3) + Vector3.UnitY * up);
        count = dots;
        for (var i = 0; i < dots; i++)
        {
            var (t, rest) = ((i + 1f) / dots, 1 - (i + 1f) / dots);
            points[i] = rest * rest * rest * from + 3 * rest * rest * t * first + 3 * rest * t * t * second + t * t * t * to;
        }
        (size, colour) = ((7, 13 + 8 * force / 100), ColourOf(isLofted));
    }

    /// <summary>As it would fly if nothing but gravity held it back.</summary>
    public void Flight(float angle, float power, bool isLofted)
    {
        const float gap = 0.1f, rise = 0.15f;
        var (from, speed) = (Bat, Zones.GetPosition(angle, power) + Vector3.UnitY * (isLofted ? rise * power : 0));
        count = points.Length;
        for (var i = 0; i < count; i++)
        {
            var t = i * gap;
            var point = from + speed * t + Game.Service<Physics>().Main.Gravity * (t * t / 2);
            // It does not go on below the grass.
            if (point.Y < 0) { count = Math.Max(i, 2); break; }
            points[i] = point;
        }
        (size, colour) = ((9, 9), ColourOf(isLofted));
    }

    private static SKColor ColourOf(bool isLofted) => isLofted ? Theme.Current[Role.Sun].Light : SKColors.White;

    private Vector3 Along(float angle, float metres) => match.mBatsmanManager.GetStrikerBatsmanPosRoot with { Y = 0.05f } + Zones.GetPosition(angle, metres);

    protected override void Draw(Brush brush)
    {
        if (Camera.Main is not { } camera) return;
        for (var i = 0; i < count; i++)
        {
            // Behind the eye there is nothing to draw.
            if (camera.ToScreen(points[i]).Z < 0.5f) continue;
            var (at, radius) = (camera.ToCanvas(points[i]), float.Lerp(size.Least, size.Most, i / (float)count));
            brush.Circle(at.X, Height - at.Y, radius + 4, Theme.Current[Role.Ink].Base.WithAlpha(150));
            brush.Circle(at.X, Height - at.Y, radius, colour);
        }
    }
}
