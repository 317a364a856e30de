using Raylib_cs;

namespace Quorvale.Engine;

// Grass, clay and clouds are uneven. To reckon that for each pixel takes most of a picture's time: looking it up takes little.
public sealed partial class Renderer
{
    /// <summary>Cells along each side, as noise.glsl counts them, and the last place that every card has for a texture.</summary>
    private const int GrainCells = 256, GrainSlot = 15;

    private uint grains;

    private void UseGrains(ShaderProgram program)
    {
        if (program.Place("grains") < 0) return;
        if (grains == 0) grains = MakeGrains();
        program.SetTexture(program.Place("grains"), grains, GrainSlot);
    }

    private static unsafe uint MakeGrains()
    {
        var cells = new byte[GrainCells * GrainCells];
        new Random(1).NextBytes(cells);
        CardMemory.Take(CardUse.Paintings, cells.Length);
        fixed (byte* first = cells)
        {
            var made = new Texture2D
            {
                Id = Rlgl.LoadTexture(first, GrainCells, GrainCells, PixelFormat.UncompressedGrayscale, 1), Width = GrainCells, Height = GrainCells,
                Mipmaps = 1, Format = PixelFormat.UncompressedGrayscale,
            };
            Raylib.SetTextureWrap(made, TextureWrap.Repeat);
            Raylib.SetTextureFilter(made, TextureFilter.Bilinear);
            // Where they lie on the grass as they are, they must not flicker from afar.
            int levels;
            Rlgl.GenTextureMipmaps(made.Id, GrainCells, GrainCells, PixelFormat.UncompressedGrayscale, &levels);
            Rlgl.TextureParameters(made.Id, 0x2801, 0x2701);
            return made.Id;
        }
    }

    private void DropGrains()
    {
        if (grains == 0) return;
        Rlgl.UnloadTexture(grains);
        CardMemory.GiveBack(CardUse.Paintings, GrainCells * GrainCells);
        grains = 0;
    }
}
