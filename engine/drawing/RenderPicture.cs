using System.Numerics;
using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>
/// A picture that a camera draws: <c>camera.Target = new RenderPicture(512, 512)</c>. Panels show it by its <see cref="Texture"/>.
/// Its memory is taken when something is drawn into it.
/// </summary>
/// <param name="shrinks">It is also seen from afar: smaller copies of it belong to it, and are made by <see cref="ShrinkFarther"/>.</param>
public sealed class RenderPicture(int width, int height, bool shrinks = false) : IDisposable
{
    private uint framebuffer, colour;
    private bool hasDepth;

    public int Width => width;
    public int Height => height;

    /// <summary>Upside down, as all pictures that were drawn by the graphics card. Nothing before the first picture.</summary>
    public Texture2D? Texture => colour == 0 ? null : new Texture2D
    {
        Id = colour, Width = width, Height = height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8,
    };

    /// <summary>For what is painted flat, or copied into it. It has no depth, which would take as much memory as the colours.</summary>
    internal unsafe uint Framebuffer
    {
        get
        {
            if (framebuffer != 0) return framebuffer;
            framebuffer = Rlgl.LoadFramebuffer();
            colour = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8,
                shrinks ? BitOperations.Log2((uint)Math.Max(width, height)) + 1 : 1);
            Raylib.SetTextureFilter(Texture!.Value, TextureFilter.Bilinear);
            Raylib.SetTextureWrap(Texture!.Value, TextureWrap.Clamp);
            Rlgl.FramebufferAttach(framebuffer, colour, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
            CardMemory.Take(CardUse.CameraPictures, Bytes);
            return framebuffer;
        }
    }

    /// <summary>For models that are drawn into it.</summary>
    internal uint DeepFramebuffer
    {
        get
        {
            if (hasDepth) return framebuffer;
            Rlgl.FramebufferAttach(Framebuffer, Rlgl.LoadTextureDepth(width, height, true), FramebufferAttachType.Depth,
                FramebufferAttachTextureType.Renderbuffer, 0);
            hasDepth = true;
            CardMemory.Take(CardUse.CameraPictures, Bytes);
            return framebuffer;
        }
    }

    private long Bytes => 4L * width * height;

    /// <summary>From afar each pixel stands for many points.</summary>
    internal unsafe void ShrinkFarther()
    {
        int levels;
        Rlgl.GenTextureMipmaps(colour, width, height, PixelFormat.UncompressedR8G8B8A8, &levels);
        Rlgl.TextureParameters(colour, 0x2801, 0x2701);
    }

    public void Dispose()
    {
        if (framebuffer == 0) return;
        CardMemory.GiveBack(CardUse.CameraPictures, hasDepth ? 2 * Bytes : Bytes);
        // It takes its depth along.
        Rlgl.UnloadFramebuffer(framebuffer);
        Rlgl.UnloadTexture(colour);
        (framebuffer, colour, hasDepth) = (0, 0, false);
    }
}
