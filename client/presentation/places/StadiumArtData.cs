using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>assets/data/places.json: the sets that menus and matches are played in, by the names of their templates.</summary>
public sealed record PlaceTable(Dictionary<string, LightingProperty> Lights, Dictionary<string, PlaceEntry> Places,
    Dictionary<string, BoardEntry[]>? Boards = null, Dictionary<string, RingEntry>? Rings = null,
    Dictionary<string, BoardsEntry>? Running = null, Dictionary<string, FansEntry>? Fans = null, Dictionary<string, BenchEntry[]>? Benches = null,
    Dictionary<string, BystanderEntry[]>? Bystanders = null,
    Dictionary<string, Vector3[]>? Towers = null, Dictionary<string, PlaceSpot[]>? Screens = null, Dictionary<string, StadiumArtData>? Events = null,
    Dictionary<string, GroundView>? Views = null) : ICheckedTable
{
    public string? Fault => Places.FirstOrDefault(place => IsMissing(place.Value.Day) || IsMissing(place.Value.Night) || IsMissing(place.Value.Evening))
        is { Key: { } name } ? $"{name} asks for a light that isn't there." : null;

    private bool IsMissing(string? light) => light != null && !Lights.ContainsKey(light);
}

/// <param name="Day">The light by day, or at any time for places without a night.</param>
/// <param name="Evening">The light into which the day's turns while the second side bats.</param>
/// <param name="Mown">How the grass is cut: 0 in stripes, 1 in squares, 2 in rings.</param>
/// <param name="Stretch">How much wider the ground is than its model.</param>
/// <param name="Colours">Materials that look different here.</param>
/// <param name="Shown">The parts of the model to be seen; nothing shows all.</param>
/// <param name="Soft">Parts that lie far behind the figures: a <see cref="LobbyDepthManager"/> keeps them out of focus.</param>
/// <param name="Spots">Where figures, cameras and things stand.</param>
/// <param name="Mirrors">How much the floor shows of what stands on it, from 0 to 1.</param>
/// <param name="Grading">The mood of this place, over that of its light.</param>
public sealed record PlaceEntry(string Model, string Day, string? Night = null, string? Evening = null, int Mown = 0, float Stretch = 1,
    Dictionary<string, string>? Colours = null, string[]? Shown = null, string[]? Soft = null,
    Dictionary<string, PlaceSpot>? Spots = null, float Mirrors = 0, Grading? Grading = null);

/// <summary>From where one knows a ground again.</summary>
/// <param name="Enter">Where the camera comes in before a match: degrees from +z to +x, metres away from the middle, metres up.</param>
/// <param name="Sight">What it sees first, in the same way.</param>
/// <param name="Behind">Degrees to what stands behind a hero while he is cheered.</param>
/// <param name="Above">Degrees from which one looks down at him then; below 0 up to him.</param>
public sealed record GroundView(Vector3 Enter, Vector3 Sight, float Behind, float Above = 0)
{
    private static readonly GroundView Usual = new(new Vector3(150, 40, 20), new Vector3(0, 0, 2.5f), 0);

    public static GroundView Of(StadiumName ground) => Tables.Get<PlaceTable>("places").Views?.GetValueOrDefault(ground.ToString()) ?? Usual;

    public static Vector3 Around(Vector3 at)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(at.X));
        return new Vector3(sin * at.Y, at.Z, cos * at.Y);
    }
}

/// <summary>How every ground looks while an event is on.</summary>
/// <param name="Words">What the boards say in place of the ground's name.</param>
public sealed record StadiumArtData(string Words, Dictionary<string, string> Colours, Grading? Grading = null);

/// <summary>Where the game writes on a place; the board looks down the pitch, towards -z.</summary>
public sealed record BoardEntry(Vector3 At, Vector2 Size);

/// <summary>The stands of a model, which throw their shadow onto its field.</summary>
/// <param name="High">The higher ones: degrees from +z to +x to their middle, half their breadth in degrees, their height.</param>
public sealed record RingEntry(float Away, float Height, Vector3[] High);

/// <summary>The rows of a model's lower stand: how far out and how high the first one is, and how much each adds.</summary>
/// <param name="IsGallery">They stand above the walls of a hall, and not round a field.</param>
public sealed record FansEntry(float Away, float Height, float Depth, float Rise, int Count, bool IsGallery = false);

/// <summary>Where the substitutes of a side stand.</summary>
/// <param name="Side">1 for the player's own, -1 for the other one.</param>
/// <param name="Degrees">From +z to +x.</param>
public sealed record BenchEntry(int Side, float Degrees);

/// <summary>Some who do the same at several places beside the rope.</summary>
/// <param name="Who">A part of bystanders.glb.</param>
/// <param name="Far">The part that stands for him from afar; many have the same, and are drawn at once.</param>
/// <param name="Away">Metres from the middle of the ground.</param>
/// <param name="Turn">Degrees by which they look away from the field.</param>
/// <param name="Degrees">From +z to +x, for each of them.</param>
public sealed record BystanderEntry(string Who, string Far, float Away, float Turn, float[] Degrees);

/// <param name="Turn">Euler angles in degrees.</param>
/// <param name="View">For cameras: the height of their view in degrees.</param>
public sealed record PlaceSpot(Vector3 At, Vector3 Turn = default, float View = 0);

/// <summary>A light besides the sun: from behind, or from another tower.</summary>
public sealed record OtherLight(Vector3 From, string Colour, float Strength);

/// <summary>Sun, sky and air. Colours are written RRGGBB.</summary>
/// <param name="Clouds">How much of the sun a cloud takes away that drifts by.</param>
/// <param name="DimEdge">How much of the floodlights' light is missing at the edge of the ground.</param>
/// <param name="Others">Up to three.</param>
public sealed record LightingProperty(Vector3 SunFrom, string Sun, float SunStrength, string FromSky, string FromGround, float Around,
    string SkyTop, string SkyBottom,
    string Haze, float HazeFrom, float HazeTo, float HazeMost, float Clouds = 0, float DimEdge = 0,
    OtherLight[]? Others = null, Grading? Grading = null)
{
    public Surroundings ToSurroundings() => Towards(this, 0);

    /// <summary>Somewhere between this light and another one.</summary>
    public Surroundings Towards(LightingProperty other, float share)
    {
        return new Surroundings
        {
            SunFrom = Vector3.Lerp(Vector3.Normalize(SunFrom), Vector3.Normalize(other.SunFrom), share), SunColour = Mix(Sun, other.Sun),
                SunStrength = Between(SunStrength, other.SunStrength),
            FromSky = Mix(FromSky, other.FromSky), FromGround = Mix(FromGround, other.FromGround),
                AmbientStrength = Between(Around, other.Around),
            SkyTop = Mix(SkyTop, other.SkyTop), SkyBottom = Mix(SkyBottom, other.SkyBottom),
            Haze = Mix(Haze, other.Haze), HazeFrom = Between(HazeFrom, other.HazeFrom), HazeTo = Between(HazeTo, other.HazeTo),
                HazeMost = Between(HazeMost, other.HazeMost),
            Grading = (Grading ?? Engine.Grading.None).Towards(other.Grading ?? Engine.Grading.None, share),
            CloudShade = Between(Clouds, other.Clouds), DimEdge = Between(DimEdge, other.DimEdge),
            Others = [.. Fading(Others, 1 - share), .. Fading(other.Others, share)],
        };

        static IEnumerable<FarLight> Fading(OtherLight[]? lights, float strength) => strength == 0 ? []
            : (lights ?? []).Select(light => new FarLight(light.From, SKColor.Parse(light.Colour), light.Strength * strength));

        float Between(float from, float to) => from + (to - from) * share;
        SKColor Mix(string from, string to) => Pen.Mix(SKColor.Parse(from), SKColor.Parse(to), share);
    }
}
