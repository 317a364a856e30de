using Raylib_cs;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>
/// A sign of lamps, whose text a shader writes: it gets nothing but the numbers of the letters, so that a sign that says something else
/// in each frame costs no more than one that stands still.
/// </summary>
public sealed class TextMeshElite : Widget
{
    public const int Cells = 25;

    /// <summary>The first letter that the sheet knows, and the cell of the sheet that is empty.</summary>
    private const char First = '!', Last = '_';
    private const int Empty = 63;

    private readonly float[] charIndices = new float[Cells];
    private readonly ShaderProperty<float[]> letters;
    private readonly Action apply;
    private string text = "";

    public TextMeshElite(SceneObject? parent, string text) : base(parent)
    {
        letters = new ShaderProperty<float[]>("_CharIndex",
            static (name, isWritten, numbers) => LampSheet.Instance.Letters(name, isWritten, numbers), charIndices);
        // All signs share the shader: whoever has drawn before has left his letters in it.
        apply = () => letters.ApplyToShader(ignoreDirty: true);
        Text = text;
    }

    /// <summary>In the middle of the sign, if it leaves room.</summary>
    public bool CenterAlign { get; init; } = true;

    public SKColor Colour { get; set; } = new(255, 196, 40);

    public string Text
    {
        get => text;
        set
        {
            if (text == value) return;
            text = value;
            Spell(value, CenterAlign, charIndices);
            letters.Value = charIndices;
        }
    }

    public override string Caption => text;

    /// <summary>The number of each cell's letter.</summary>
    public static void Spell(string text, bool isCentred, Span<float> into)
    {
        if (isCentred && text.Length < Cells) text = text.PadLeft(text.Length + (Cells - text.Length) / 2);
        for (var i = 0; i < into.Length; i++)
            into[i] = i < text.Length && char.ToUpperInvariant(text[i]) is >= First and <= Last and var letter ? letter - First : Empty;
    }

    protected internal override void Draw(Brush brush) =>
        brush.Shade(LampSheet.Instance.Shader, LampSheet.Instance.Sheet, SKRect.Create(Actual.X, Actual.Y), Colour, apply);
}

/// <summary>All letters of the signs in one picture, and the shader that reads it.</summary>
internal sealed unsafe class LampSheet : IDisposable
{
    private const int Columns = 8, Cell = 48;

    private Shader? shader;
    private Texture2D sheet;

    public static LampSheet Instance => Game.Service<LampSheet>();

    public Shader Shader => shader ??= Make();
    public Texture2D Sheet => sheet;

    public float[] Letters(string name, bool isWritten, float[] numbers)
    {
        if (isWritten) Raylib.SetShaderValueV(Shader, Raylib.GetShaderLocation(Shader, name), numbers, ShaderUniformDataType.Float, numbers.Length);
        return numbers;
    }

    public void Dispose()
    {
        if (shader is not { } made) return;
        Raylib.UnloadShader(made);
        Rlgl.UnloadTexture(sheet.Id);
    }

    private Shader Make()
    {
        var info = new SKImageInfo(Columns * Cell, Columns * Cell, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(info);
        using var white = new SKPaint { Color = SKColors.White, IsAntialias = true };
        var font = Look.Font("Rubik-Bold", Cell);
        for (var i = 0; i < Columns * Columns - 1; i++)
        {
            var letter = ((char)('!' + i)).ToString();
            var wide = font.MeasureText(letter);
            surface.Canvas.Save();
            surface.Canvas.Translate(i % Columns * Cell + Cell / 2f, i / Columns * Cell + Cell * 0.86f);
            // As wide as there is room: lamps stand in a grid.
            surface.Canvas.Scale(MathF.Min(0.84f * Cell / MathF.Max(wide, 1), 1.25f), 1);
            surface.Canvas.DrawText(letter, -wide / 2, 0, SKTextAlign.Left, font, white);
            surface.Canvas.Restore();
        }
        using var pixels = surface.PeekPixels();
        sheet = new Texture2D { Id = Rlgl.LoadTexture((void*)pixels.GetPixels(), info.Width, info.Height, PixelFormat.UncompressedR8G8B8A8, 1),
            Width = info.Width, Height = info.Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
        Raylib.SetTextureFilter(sheet, TextureFilter.Bilinear);
        return Raylib.LoadShaderFromMemory(null, "#version 330\n" + File.ReadAllText(AssetFolder.Path("shaders", "letters.glsl")));
    }
}
