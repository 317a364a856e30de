using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>assets/data/particles.json: what sparks, dust, confetti and the like do. Pairs are the least and the most.</summary>
/// <param name="Rate">How many begin in a second, while it plays.</param>
/// <param name="Burst">How many begin at once when it starts.</param>
/// <param name="Spread">Degrees around the object's up axis; 180 is every way.</param>
/// <param name="Area">Radius in which they begin.</param>
/// <param name="Size">Radius in metres at the begin and at the end.</param>
/// <param name="Glow">1 adds light only, 0 covers what is behind.</param>
/// <param name="Shape">Stars, smoke, streamers ... Paper flutters.</param>
/// <param name="Length">Metres of a streamer; of a spark for each metre a second that it flies.</param>
/// <param name="Lasts">Seconds that a burst goes on giving out more.</param>
/// <param name="With">Other styles that burst at the same place.</param>
/// <param name="Turns">Degrees a second, to either side.</param>
public sealed record ParticleStyle(string[] Colours, float Rate = 0, int Burst = 0, Vector2? Life = null, Vector2? Speed = null,
    float Spread = 180, float Area = 0, Vector2? Size = null, float Weight = 1, float Drag = 0, float Glow = 0,
    float Opacity = 1, SpriteShape Shape = SpriteShape.Spot,
    float Length = 0, float Turns = 0, float Lasts = 0, string[]? With = null)
{
    private SKColor[]? parsed;

    internal SKColor Colour(int number)
    {
        parsed ??= [.. Colours.Select(static text => SKColor.TryParse(text, out var colour) ? colour : SKColors.White)];
        return parsed.Length == 0 ? SKColors.White : parsed[number % parsed.Length];
    }
}
