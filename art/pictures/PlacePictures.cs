using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale.Pictures;

/// <summary>"ground_NAME" and "ground_NAME_night": the grounds as posters and loading screens show them. "outdoor" and "indoor" stand on the posters of tours.</summary>
internal static class PlacePictures
{
    public static void Add(Album album, Studio studio)
    {
        foreach (var name in Enum.GetNames<StadiumName>().Where(static name => name[0] != 'e'))
        {
            album.Add($"grounds/ground_{name}", () => Shoot(studio, name, 1600, 900), 78);
            if (Tables.Get<PlaceTable>("places").Places[name].Night is not null) album.Add($"grounds/ground_{name}_night", () => Shoot(studio, name, 1600, 900, true), 78);
        }
        album.AddSheet("places", 6, () => All(studio));
        album.Add("outdoor", () => Shoot(studio, "Outdoor_Jamaica", 960, 540), 80);
        album.Add("indoor", () => Shoot(studio, "Indoor_Kolkata", 960, 540), 80);
    }

    /// <summary>Each place from the batter's end, from the bowler's and from the side, by day and by night.</summary>
    private static IEnumerable<SKImage> All(Studio studio)
    {
        foreach (var (name, place) in Tables.Get<PlaceTable>("places").Places)
            foreach (var isNight in place.Night is null ? new[] { false } : [false, true])
            {
                if (place.Spots?.GetValueOrDefault("camera") is { } camera)
                    yield return studio.Shoot(480, 270, camera.At, camera.At + new Vector3(0, -0.05f, 1), camera.View, stage => EnvironmentManager.Build(name, stage), isCutOut: false);
                else
                    foreach (var (from, at) in new[] { (new Vector3(0, 3.4f, -20), new Vector3(0, 3, 30)), (new Vector3(0, 3.4f, 20), new Vector3(0, 3, -30)), (new Vector3(-18, 2, 0), new Vector3(30, 8, 18)) })
                        yield return studio.Shoot(480, 270, from, at, 52, stage => EnvironmentManager.Build(name, stage).Get<EnvironmentManager>()!.IsNight = isNight, isCutOut: false);
            }
    }

    private static SKImage Shoot(Studio studio, string name, int width, int height, bool isNight = false) =>
        name.StartsWith("Indoor", StringComparison.Ordinal)
            ? studio.Shoot(width, height, new Vector3(4, 4.2f, -22), new Vector3(0, 4.6f, 20), 56, stage => Build(name, stage, isNight), isCutOut: false)
            : studio.Shoot(width, height, new Vector3(-30, 52, -84), new Vector3(5, 3, 16), 60, stage => Build(name, stage, isNight), isCutOut: false);

    private static void Build(string name, SceneObject stage, bool isNight)
    {
        EnvironmentManager.Build(name, stage).Get<EnvironmentManager>()!.IsNight = isNight;
        // From so far above, the air of the match would hide half of the ground.
        Surroundings.Current = Surroundings.Current with { HazeFrom = 110, HazeTo = 520, HazeMost = 0.45f };
    }
}
