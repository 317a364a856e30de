using System.Collections.Concurrent;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>Fonts, icons and pictures that the pen draws with. They are read once and never change.</summary>
public static class Look
{
    /// <summary>Knows more letters than the loud one.</summary>
    private const string Everywhere = "Rubik-Medium";

    private static readonly ConcurrentDictionary<string, SKTypeface> Faces = new();
    private static readonly ConcurrentDictionary<(string, float), SKFont> Fonts = new();
    private static readonly Lazy<Dictionary<string, Pin>> LoadedPins = new(static () => Pin.LoadAll(File("icons/icons.json")));

    public static IReadOnlyDictionary<string, Pin> Pins => LoadedPins.Value;

    public static bool HasPin(string name) => Pins.ContainsKey(name) || Drawn.ContainsKey(name);

    /// <summary>Pins that the game draws by itself: middle and size.</summary>
    public static Dictionary<string, Action<Pen, float, float, float>> Drawn { get; } = [];

    public static string File(string name) => AssetFolder.Path(name);

    public static SKFont Font(string face, float size) => Fonts.GetOrAdd((face, MathF.Round(size * 4) / 4), static key =>
        new SKFont(Faces.GetOrAdd(key.Item1, static name => SKTypeface.FromFile(File($"fonts/{name}.ttf")) ?? MissingFace(name)), key.Item2)
        {
            Edging = SKFontEdging.Antialias, Subpixel = true, Hinting = SKFontHinting.None,
        });

    /// <summary>A picture by its name, to be painted now; null, with a warning, when there is none.</summary>
    public static SKImage? Picture(string name) => Assets.Borrow<Sprite>(name)?.Picture;

    /// <summary>The face itself, or one that knows letters which it lacks: players have names from everywhere.</summary>
    public static string FaceFor(string text, string face)
    {
        if (Font(face, 20).ContainsGlyphs(text)) return face;
        if (Font(Everywhere, 20).ContainsGlyphs(text)) return Everywhere;
        foreach (var letter in text.EnumerateRunes())
        {
            if (Font(face, 20).ContainsGlyph(letter.Value) || SKFontManager.Default.MatchCharacter(letter.Value) is not { } found) continue;
            Faces.TryAdd(found.FamilyName, found);
            return found.FamilyName;
        }
        return face;
    }

    private static SKTypeface MissingFace(string name)
    {
        Log.Error($"Font {name} is missing or broken.");
        return SKTypeface.Default;
    }
}
