using System.Numerics;
using Raylib_cs;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>assets/data/materials.json: how the materials of models are painted, by their names. All others are plain cloth.</summary>
/// <param name="Shader">A file of assets/shaders.</param>
/// <param name="Gloss">0 is cloth, 1 hard plastic.</param>
/// <param name="Glow">Shines by itself, also at night.</param>
/// <param name="Matter">What it is made of, for the shader "lit", which knows how that looks.</param>
/// <param name="Detail">Half the width and length of the part, about the middle of the world, that is painted finely. Without it all is.</param>
public sealed record MaterialEntry(string Shader = "lit", float Gloss = 0, float Glow = 0, Vector2? Detail = null, Matter Matter = Matter.Plain)
{
    internal static IReadOnlyDictionary<string, MaterialEntry> All => Tables.Get<Dictionary<string, MaterialEntry>>("materials");
}

/// <summary>Numbered as in assets/shaders/matter.glsl.</summary>
public enum Matter { Plain, Shirt, Trousers, Skin, Pads, Wood, Lamps, Hair, Curls, Eyes, Windows }

/// <summary>
/// An own way to paint surfaces: a shader of assets/shaders and its values by name. One material may be used by many views;
/// what is set here changes for all of them.
/// </summary>
public sealed class Material(string shader, bool isTransparent = false)
{
    private readonly Dictionary<string, float> numbers = [];
    private readonly Dictionary<string, Vector4> values = [];
    private readonly Dictionary<string, RenderPicture> pictures = [];
    private readonly Dictionary<string, Painting> paintings = [];

    public string Shader => shader;
    public bool IsTransparent { get; set; } = isTransparent;

    /// <summary>The shader's "tone".</summary>
    public SKColor? Colour { get; set; }

    /// <summary>Grows with every number that changes: whoever has painted it once knows that it is time again.</summary>
    internal int Version { get; private set; }

    public void Set(string name, float value)
    {
        if (!numbers.TryGetValue(name, out var known) || known != value) Version++;
        numbers[name] = value;
    }

    public void Set(string name, Vector4 value) => values[name] = value;
    public void Set(string name, SKColor value) => values[name] = value.ToVector();

    /// <summary>Also one into which nothing is drawn yet: that is done before the surface is.</summary>
    public void Set(string name, RenderPicture value) => pictures[name] = value;

    public void Set(string name, Painting value) => paintings[name] = value;
    public float Get(string name) => numbers.GetValueOrDefault(name);

    internal void GiveTo(ShaderProgram program)
    {
        // The places before it belong to the pictures that all materials share.
        const int FirstSlot = 6;

        if (Colour is { } tone) program.Set(program.Place("tone"), tone.ToVector());
        foreach (var (name, value) in numbers) program.Set(program.Place(name), value);
        foreach (var (name, value) in values) program.Set(program.Place(name), value);
        var slot = FirstSlot;
        foreach (var (name, picture) in pictures)
            program.SetTexture(program.Place(name), picture.Texture is { } texture ? texture.Id : Rlgl.GetTextureIdDefault(), slot++);
        foreach (var (name, painting) in paintings) program.SetTexture(program.Place(name), painting.Texture, slot++);
    }
}

public static class ColourExtensions
{
    public static Vector4 ToVector(this SKColor colour) => new Vector4(colour.Red, colour.Green, colour.Blue, colour.Alpha) / 255;

    /// <summary>As light adds up. The shaders turn it back with a square root.</summary>
    internal static Vector3 ToLight(this SKColor colour) =>
        new Vector3(colour.Red * colour.Red, colour.Green * colour.Green, colour.Blue * colour.Blue) / (255 * 255);
}
