using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale.Pictures;

/// <summary>
/// "ground_NAME" and "ground_NAME_night": the grounds from above, as loading screens show them. "poster_NAME": the same on the cards of tours.
/// </summary>
internal static class PlacePictures
{
    public static void Add(Album album, Studio studio)
    {
        foreach (var name in Enum.GetNames<StadiumName>().Where(static name => name[0] != 'e'))
        {
            album.Add($"grounds/ground_{name}", () => Shoot(studio, name, 1600, 900), 78);
            if (Tables.Get<PlaceTable>("places").Places[name].Night is not null)
                album.Add($"grounds/ground_{name}_night", () => Shoot(studio, name, 1600, 900, true), 78);
        }
        foreach (var name in Tables.Get<PlaceTable>("places").Views!.Keys)
        {
            album.Add($"posters/poster_{name}", () => Poster(studio, name, isNight: false), 80);
            if (Tables.Get<PlaceTable>("places").Places[name].Night is not null)
                album.Add($"posters/poster_{name}_night", () => Poster(studio, name, isNight: true), 80);
        }
        album.AddSheet("places", 6, () => All(studio));
    }

    /// <summary>Each place from the batter's end, from the bowler's and from the side, by day and by night.</summary>
    private static IEnumerable<SKImage> All(Studio studio)
    {
        foreach (var (name, place) in Tables.Get<PlaceTable>("places").Places)
            foreach (var isNight in place.Night is null ? new[] { false } : [false, true])
            {
                if (place.Spots?.GetValueOrDefault("camera") is { } camera)
                    yield return studio.Shoot(480, 270, camera.At, camera.At + new Vector3(0, -0.05f, 1), camera.View,
                        stage => EnvironmentManager.Build(name, stage), isCutOut: false);
                else
                    foreach (var (from, at) in new[] { (new Vector3(0, 3.4f, -20), new Vector3(0, 3, 30)),
                        (new Vector3(0, 3.4f, 20), new Vector3(0, 3, -30)), (new Vector3(-18, 2, 0), new Vector3(30, 8, 18)) })
                        yield return studio.Shoot(480, 270, from, at, 52,
                            stage => EnvironmentManager.Build(name, stage).Get<EnvironmentManager>()!.IsNight = isNight, isCutOut: false);
            }
    }

    private static SKImage Shoot(Studio studio, string name, int width, int height, bool isNight = false) =>
        name.StartsWith("Indoor", StringComparison.Ordinal)
            ? studio.Shoot(width, height, new Vector3(4, 4.2f, -22), new Vector3(0, 4.6f, 20), 56, stage => Build(name, stage, isNight), isCutOut: false)
            : studio.Shoot(width, height, new Vector3(-30, 52, -84), new Vector3(5, 3, 16), 60, stage => Build(name, stage, isNight), isCutOut: false);

    /// <summary>High and narrow: over the mown field to what one knows the ground by.</summary>
    private static SKImage Poster(Studio studio, string name, bool isNight)
    {
        var (towards, isHall) = (Tables.Get<PlaceTable>("places").Views![name].Sight, name.StartsWith("Indoor", StringComparison.Ordinal));
        var (sin, cos) = isHall ? (0, 1) : MathF.SinCos(float.DegreesToRadians(towards.X));
        var from = isHall ? new Vector3(1.5f, 3.6f, -20) : new Vector3(-sin * 46, 18, -cos * 46);
        var at = isHall ? new Vector3(0, 5, 20) : new Vector3(sin * 60, 16, cos * 60);
        return studio.Shoot(620, 980, from, at, isHall ? 58 : 46, stage => Build(name, stage, isNight), isCutOut: false);
    }

    private static void Build(string name, SceneObject stage, bool isNight)
    {
        EnvironmentManager.Build(name, stage).Get<EnvironmentManager>()!.IsNight = isNight;
        // From so far above, the air of the match would hide half of the ground.
        Surroundings.Current = Surroundings.Current with { HazeFrom = 110, HazeTo = 520, HazeMost = 0.45f };
    }
}
