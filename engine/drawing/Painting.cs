using System.Runtime.InteropServices;
using Raylib_cs;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>
/// A picture for a <see cref="Material"/>, drawn by a pen and repeated as often as the surface asks for it. It is painted when it is first
/// seen, and again after a change.
/// </summary>
public sealed unsafe class Painting(int width, int height)
{
    private uint texture;
    private bool isDue;

    public Action<Pen, SKRect>? Paint
    {
        get;
        set
        {
            field = value;
            isDue = true;
        }
    }

    internal uint Texture
    {
        get
        {
            if (isDue) Make();
            return texture != 0 ? texture : Rlgl.GetTextureIdDefault();
        }
    }

    /// <summary>Gives its memory back; the next look paints it anew.</summary>
    public void Free()
    {
        if (texture != 0)
        {
            Rlgl.UnloadTexture(texture);
            CardMemory.GiveBack(CardUse.Paintings, Bytes);
        }
        (texture, isDue) = (0, Paint != null);
    }

    /// <summary>With the smaller ones for those who stand far away.</summary>
    private long Bytes => 4L * width * height * 4 / 3;

    private void Make()
    {
        isDue = false;
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var pixels = NativeMemory.AllocZeroed((nuint)info.BytesSize);
        using (var surface = SKSurface.Create(info, (nint)pixels, info.RowBytes))
        {
            Paint?.Invoke(new Pen(surface.Canvas), SKRect.Create(width, height));
            surface.Flush();
        }
        if (texture == 0)
        {
            CardMemory.Take(CardUse.Paintings, Bytes);
            texture = Rlgl.LoadTexture(pixels, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
            var named = new Texture2D { Id = texture, Width = width, Height = height, Mipmaps = 1,
                Format = PixelFormat.UncompressedR8G8B8A8 };
            Raylib.SetTextureWrap(named, TextureWrap.Repeat);
        }
        else Rlgl.UpdateTexture(texture, 0, 0, width, height, PixelFormat.UncompressedR8G8B8A8, pixels);
        NativeMemory.Free(pixels);
        // From afar it must not flicker.
        int levels;
        Rlgl.GenTextureMipmaps(texture, width, height, PixelFormat.UncompressedR8G8B8A8, &levels);
        Rlgl.TextureParameters(texture, 0x2800, 0x2601);
        Rlgl.TextureParameters(texture, 0x2801, 0x2703);
    }
}
