using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>assets/data/places.json: the sets that menus and matches are played in, by the names of their templates.</summary>
public sealed record PlaceTable(Dictionary<string, LightEntry> Lights, Dictionary<string, PlaceEntry> Places,
    Dictionary<string, BoardEntry>? Boards = null) : ICheckedTable
{
    public string? Fault => Places.FirstOrDefault(place => !Lights.ContainsKey(place.Value.Day) || !Lights.ContainsKey(place.Value.Night ?? place.Value.Day)) is { Key: { } name }
        ? $"{name} asks for a light that isn't there." : null;
}

/// <param name="Day">The light by day, or at any time for places without a night.</param>
/// <param name="Stretch">How much wider the ground is than its model.</param>
/// <param name="Colours">Materials that look different here.</param>
/// <param name="Shown">The parts of the model to be seen; nothing shows all.</param>
/// <param name="Soft">Parts that lie far behind the figures: a <see cref="SoftDistance"/> keeps them out of focus.</param>
/// <param name="Spots">Where figures, cameras and things stand.</param>
public sealed record PlaceEntry(string Model, string Day, string? Night = null, float Stretch = 1, Dictionary<string, string>? Colours = null, string[]? Shown = null, string[]? Soft = null,
    Dictionary<string, PlaceSpot>? Spots = null);

/// <summary>Where the game writes on a place; the board looks down the pitch, towards -z.</summary>
public sealed record BoardEntry(Vector3 At, Vector2 Size);

/// <param name="Turn">Euler angles in degrees.</param>
/// <param name="View">For cameras: the height of their view in degrees.</param>
public sealed record PlaceSpot(Vector3 At, Vector3 Turn = default, float View = 0);

/// <summary>Sun, sky and air. Colours are written RRGGBB.</summary>
public sealed record LightEntry(Vector3 SunFrom, string Sun, float SunStrength, string FromSky, string FromGround, float Around, string SkyTop, string SkyBottom,
    string Haze, float HazeFrom, float HazeTo, float HazeMost)
{
    public Surroundings ToSurroundings() => new()
    {
        SunFrom = SunFrom, SunColour = SKColor.Parse(Sun), SunStrength = SunStrength,
        FromSky = SKColor.Parse(FromSky), FromGround = SKColor.Parse(FromGround), AmbientStrength = Around,
        SkyTop = SKColor.Parse(SkyTop), SkyBottom = SKColor.Parse(SkyBottom),
        Haze = SKColor.Parse(Haze), HazeFrom = HazeFrom, HazeTo = HazeTo, HazeMost = HazeMost,
    };
}
