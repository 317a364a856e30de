using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>Grass, clay and clouds are uneven. To reckon that for each pixel takes most of a picture's time: looking it up takes little.</summary>
internal sealed class Grains : IDisposable
{
    /// <summary>Cells along each side, as noise.glsl counts them, and the last place that every card has for a texture.</summary>
    private const int Cells = 256, Slot = 15;

    private uint texture;

    public void GiveTo(ShaderProgram program)
    {
        if (program.Place("grains") < 0) return;
        if (texture == 0) texture = Make();
        program.SetTexture(program.Place("grains"), texture, Slot);
    }

    public void Dispose()
    {
        if (texture == 0) return;
        Rlgl.UnloadTexture(texture);
        CardMemory.GiveBack(CardUse.Paintings, Cells * Cells);
        texture = 0;
    }

    private static unsafe uint Make()
    {
        var cells = new byte[Cells * Cells];
        new Random(1).NextBytes(cells);
        CardMemory.Take(CardUse.Paintings, cells.Length);
        fixed (byte* first = cells)
        {
            var made = new Texture2D
            {
                Id = Rlgl.LoadTexture(first, Cells, Cells, PixelFormat.UncompressedGrayscale, 1), Width = Cells, Height = Cells,
                Mipmaps = 1, Format = PixelFormat.UncompressedGrayscale,
            };
            Raylib.SetTextureWrap(made, TextureWrap.Repeat);
            Raylib.SetTextureFilter(made, TextureFilter.Bilinear);
            // Where they lie on the grass as they are, they must not flicker from afar.
            int levels;
            Rlgl.GenTextureMipmaps(made.Id, Cells, Cells, PixelFormat.UncompressedGrayscale, &levels);
            Rlgl.TextureParameters(made.Id, 0x2801, 0x2701);
            return made.Id;
        }
    }
}
