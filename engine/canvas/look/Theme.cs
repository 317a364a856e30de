using System.Text.Json;
using System.Text.Json.Serialization;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>The tones by name, and the roles that they play. Screens name these, never a colour.</summary>
public enum Role
{
    Paper, Ink, Sun, Sky, Cherry, Leaf, Mango, Violet, Slate, Mint, Wood, Grass, Stone,
    Primary, Secondary, Plain, Gain, Danger, Disabled, Own, Opponent, Common, Rare, Epic,
}

/// <summary>The nine sizes of text, from the loudest to the smallest.</summary>
public enum Style { Cheer, Hero, Title, Heading, Label, Tag, Body, Strong, Note }

/// <summary>What text is written in.</summary>
public enum Colour { Ink, White, Quiet, QuietOnDark, QuietOnOwn, Sun, Gain, Loss, Disabled }

public enum ButtonState { Normal, Hover, Pressed, Disabled }

/// <summary>Pad and cloth are thick; float, well and dim are flat.</summary>
public enum PanelKind { Pad, Cloth, Float, Well, Dim }

/// <summary>One colour in its four uses: light on top of a face, the face itself, its edge and shade, text on it.</summary>
public sealed record Tone(SKColor Light, SKColor Base, SKColor Deep, SKColor On);

public sealed record TextStyle(string Font, float Size);
public sealed record ShadowStyle(float Y, float Blur, float Alpha);
public sealed record CanvasSize(float Width, float Height, float Side, float Top, float Bottom, float Module);
public sealed record Steps(float Xs, float S, float M, float L, float Xl);
public sealed record Radii(float S, float M, float L);
public sealed record Strokes(float Hair, float Line, float Ring);
public sealed record Quiet(SKColor OnLight, SKColor OnDark, SKColor OnOwn, SKColor OnOpponent);
public sealed record PanelStyle(Role Tone, string Shade, float Alpha, float Radius, float Depth, string? Shadow);
public sealed record ButtonStyle(float Width, float Height, float Depth, float Radius, Style Text);
public sealed record StateStyle(float Lift, float Edge, float Light, string? Shadow, Role? Tone);

public sealed record ButtonStyles(ButtonStyle Action, ButtonStyle Key, ButtonStyle Tile, Dictionary<string, StateStyle> States)
{
    public StateStyle Of(ButtonState state) => States[state switch
    {
        ButtonState.Hover => "hover", ButtonState.Pressed => "pressed", ButtonState.Disabled => "disabled", _ => "normal",
    }];
}

public sealed record MotionStyle(float Seconds, string Ease, float Delay = 0, float Stagger = 0);

/// <summary>All values of the look, read once from assets/theme.json.</summary>
public sealed class Theme
{
    private static readonly Lazy<Theme> Shared = new(static () => Load(Look.File("theme.json")));
    private Tone[]? byRole;
    private TextStyle[]? byStyle;

    /// <summary>The game's theme. It never changes while the program runs, so all games share it.</summary>
    public static Theme Current => Shared.Value;

    public required CanvasSize Canvas { get; init; }
    public required Steps Space { get; init; }
    public required Radii Radius { get; init; }
    public required Strokes Stroke { get; init; }
    public required Dictionary<string, ShadowStyle> Shadow { get; init; }
    public required Dictionary<string, Tone> Tones { get; init; }
    public required Quiet Quiet { get; init; }
    public required Dictionary<string, string> Roles { get; init; }
    public required Dictionary<string, SKColor> Mark { get; init; }
    public required Dictionary<string, TextStyle> Text { get; init; }
    public required float Smallest { get; init; }

    /// <summary>What a face's own blank lacks, of the letters' size: words in capitals with an ink line around them grow together.</summary>
    public required Dictionary<string, float> WordGap { get; init; }
    public required Dictionary<string, PanelStyle> Panels { get; init; }
    public required ButtonStyles Buttons { get; init; }
    public required Dictionary<string, MotionStyle> Motion { get; init; }

    public Tone this[Role role] => (byRole ??= [.. Enum.GetValues<Role>().Select(each => this[Name(each)])])[(int)role];
    public TextStyle this[Style style] => (byStyle ??= [.. Enum.GetValues<Style>().Select(each => Text[Name(each)])])[(int)style];
    public PanelStyle this[PanelKind kind] => Panels[Name(kind)];

    public SKColor this[Colour colour] => colour switch
    {
        Colour.White => SKColors.White,
        Colour.Quiet => Quiet.OnLight,
        Colour.QuietOnDark => Quiet.OnDark,
        Colour.QuietOnOwn => Quiet.OnOwn,
        Colour.Sun => this[Role.Sun].Light,
        Colour.Gain => Pen.Mix(this[Role.Gain].Deep, this[Role.Ink].Base, 0.25f),
        Colour.Loss => Pen.Mix(this[Role.Danger].Deep, this[Role.Ink].Base, 0.25f),
        Colour.Disabled => this[Role.Disabled].On,
        _ => this[Role.Ink].Base,
    };

    /// <summary>A tone by the name that icons and tables use.</summary>
    public Tone this[string name] => Tones[Roles.GetValueOrDefault(name, name)];

    public static Theme Load(string path)
    {
        try
        {
            return JsonSerializer.Deserialize<Theme>(File.ReadAllText(path), new JsonSerializerOptions
            {
                PropertyNameCaseInsensitive = true,
                Converters = { new ColourConverter(), new JsonStringEnumConverter() },
            })!;
        }
        catch (JsonException error) { throw new InvalidDataException($"{path}: {error.Message}", error); }
    }

    private static string Name<T>(T value) where T : struct, Enum => value.ToString().ToLowerInvariant();

    private sealed class ColourConverter : JsonConverter<SKColor>
    {
        public override SKColor Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => SKColor.Parse(reader.GetString()!);
        public override void Write(Utf8JsonWriter writer, SKColor value, JsonSerializerOptions options) => writer.WriteStringValue(value.ToString());
    }
}
