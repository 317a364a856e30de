/*
 * Checks the camera seats of RopeSeat against what is built around the field. The first test
 * builds a stadium, has ThingsOf turn its model and bystanders into named points, files these by
 * compass sector with SectorOf, and fails if a point within 4 m of the lens falls into the picture
 * as IsInPicture reckons it. The second takes the benches from the places table and compares their
 * angles with the line from the crossing to the seat. Each test starts its own host before it asks
 * for tables or scene objects.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>From where one sees a ball come to the rope.</summary>
public sealed class RopeSeatTests
{
    /// <summary>
    /// The ways lie 360 / 72 = 5° apart.
    /// </summary>
    private const int Ways = 72;

    /// <summary>Metres before the lens that belong to the ball alone.</summary>
    private const float Free = 4;

    [Theory]
    [InlineData(StadiumName.Outdoor_Mumbai)]
    [InlineData(StadiumName.Outdoor_Jamaica)]
    [InlineData(StadiumName.Outdoor_Sharjah)]
    [InlineData(StadiumName.Outdoor_SouthAfrica)]
    [InlineData(StadiumName.Outdoor_Sydney)]
    [InlineData(StadiumName.Outdoor_Islamabad)]
    [InlineData(StadiumName.Outdoor_Singapore)]
    public void Nothing_of_the_ground_stands_before_the_lens_wherever_a_ball_crosses_the_rope(StadiumName ground)
    {
        using var game = HeadlessHost.Start();
        var place = EnvironmentManager.Build(ground.ToString());
        var camera = new SceneObject("camera") { Tag = "MainCamera" }.Add<Camera>();
        // A lookup answers with an empty sequence for a sector without points, so Look may ask for
        // any sector.
        var (radius, things) = (Fixture.RadiusOf(ground), ThingsOf(place).ToLookup(static thing => SectorOf(thing.Point)));
        Assert.NotEmpty(things);
        for (var i = 0; i < Ways; i++)
        {
            var outwards = Vector3.Transform(Vector3.UnitZ, Angles.FromEuler(0, i * 360f / Ways, 0));
            // A four rolls and bounces up to the rope, a six comes down from high above it.
            Look(RopeSeat.AtRope, 0.1f);
            Look(RopeSeat.BelowFlight, 0.1f);
            // The camera still has its last BelowFlight pose here, so this is the pose for which
            // no close fans may be shown; the seat among the spectators comes after the check.
            game.Advance();
            Assert.DoesNotContain(Game.All<CloseFans>(), static fans => fans.Shown.Count > 0);
            Look(RopeSeat.AmongSpectators, 8);

            void Look(RopeSeat seat, float height)
            {
                var eye = seat.At(outwards * radius, radius);
                camera.FieldOfView = seat.View;
                // Three sectors are enough: at 58 m one of 6° is about 6 m wide, more than the 4 m
                // that count. Adding Sectors before the remainder turns -1 into 59, and 60 into 0.
                var near = Enumerable.Range(SectorOf(eye) - 1, 3).SelectMany(sector => things[(sector + Sectors) % Sectors])
                    .Where(thing => Vector3.Distance(thing.Point, eye) < Free).ToArray();
                foreach (var before in new[] { 30, 15, 1 })
                {
                    camera.Object.Position = eye;
                    camera.Object.LookAt(outwards * (radius - before) + Vector3.UnitY * height);
                    var seen = near.Where(thing => IsInPicture(camera, thing.Point)).Select(static thing => thing.Name).Distinct();
                    Assert.True(!seen.Any(),
                        $"{string.Join(", ", seen)} before the lens {seat.Height} m up, {i * 360 / Ways}°, the ball {before} m before the rope");
                }
            }
        }
    }

    [Fact]
    public void The_benches_stand_beside_the_place_where_a_six_comes_down()
    {
        const float radius = 60, bench = 66.5f, half = 4.5f;
        using var game = HeadlessHost.Start();
        var benches = Tables.Get<PlaceTable>("places").Benches!["stadium"];
        for (var degrees = 0; degrees < 360; degrees += 3)
        {
            var crossing = Angles.Ahead(degrees) * radius;
            // Only the direction over the ground matters, so the height of the seat is dropped.
            var way = (RopeSeat.AmongSpectators.At(crossing, radius) - crossing) with { Y = 0 };
            // Follows that line from the rope to the ring of the benches: 66.5 - 60 = 6.5 m of the
            // seat's whole distance Behind.
            var passes = crossing + way * ((bench - radius) / RopeSeat.AmongSpectators.Behind);
            Assert.DoesNotContain(benches, each => MathF.Abs(Angles.Between(Angles.YawOf(passes), each.Degrees)) < half);
        }
    }

    private const int Sectors = 60;

    /// <summary>
    /// Atan2 gives -0.5 to 0.5 of a turn; the added 1 keeps it positive, so that the cast rounds
    /// down everywhere. A point on +X has a quarter turn: 1.25 * 60 = 75, and 75 % 60 is sector 15.
    /// </summary>
    private static int SectorOf(Vector3 point) => (int)((MathF.Atan2(point.X, point.Z) / MathF.Tau + 1) * Sectors) % Sectors;

    /// <summary>
    /// The field of view is taken as the vertical one and the picture as 16:9. With 90° at a depth
    /// of 2 m, half the height is 2 m and half the width 3.56 m; points behind the lens have a
    /// negative Z and are out.
    /// </summary>
    private static bool IsInPicture(Camera camera, Vector3 point)
    {
        var at = camera.Object.ToLocal(point);
        var half = at.Z * MathF.Tan(float.DegreesToRadians(camera.FieldOfView / 2));
        return at.Z > 0 && MathF.Abs(at.Y) < half && MathF.Abs(at.X) < half * 16 / 9;
    }

    /// <summary>Points all over what is built where a camera may stand, but for the ground and the seats themselves.</summary>
    private static (string Name, Vector3 Point)[] ThingsOf(SceneObject place)
    {
        const float step = 0.4f, nearest = 58, farthest = 95, highest = 12;
        var entry = Tables.Get<PlaceTable>("places").Places[place.Name];
        var (model, size) = (Assets.Get<Model>(entry.Model)!, new Vector3(entry.Stretch, 1, entry.Stretch));
        var points = new List<(string, Vector3)>();
        foreach (var part in model.Parts.Where(part => entry.Shown!.Contains(part.Name)))
            foreach (var surface in part.Surfaces.Where(surface =>
                model.Materials[surface.Material].Name is not ("Field" or "Verge" or "Crowd" or "Rope" or "RopeFoot")))
                for (var i = 0; i < surface.Corners.Length; i += 3)
                {
                    var (a, b, c) = (At(i), At(i + 1), At(i + 2));
                    // The first corner decides for the whole triangle.
                    if (new Vector2(a.X, a.Z).Length() is < nearest or > farthest || a.Y > highest) continue;
                    // The longest edge sets how finely a triangle is cut: 2.1 m / 0.4 gives 5
                    // pieces and 21 points. At least one piece remains, so a tiny triangle still
                    // yields its three corners.
                    var pieces = Math.Max(1, (int)(MathF.Max(Vector3.Distance(a, b), MathF.Max(Vector3.Distance(b, c), Vector3.Distance(c, a))) / step));
                    for (var u = 0; u <= pieces; u++)
                        for (var v = 0; v <= pieces - u; v++)
                            points.Add(($"{part.Name} of {model.Materials[surface.Material].Name}", a + (b - a) * u / pieces + (c - a) * v / pieces));

                    // The stretch comes after the part's own place, so it moves the part outwards
                    // as well as widening it; heights stay as they are.
                    Vector3 At(int corner) => Vector3.Transform(surface.Points[surface.Corners[corner]], part.Place) * size;
                }
        // Bystanders are not in the model. Each becomes a column of points from 0.2 m up to about
        // 2.2 m, at a distance stretched like the ground.
        foreach (var kind in Tables.Get<PlaceTable>("places").Bystanders![entry.Model])
            foreach (var degrees in kind.Degrees)
                for (var high = 0.2f; high < 2.2f; high += step)
                    points.Add((kind.Who, GroundView.Around(new Vector3(degrees, kind.Away * entry.Stretch, high))));
        return [.. points];
    }
}
