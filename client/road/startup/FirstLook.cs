using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What one sees while the game still gets ready: its sign on the desktop, and the colour of its first room.</summary>
public static class FirstLook
{
    private const int SignSize = 128;

    public static void Show(Host host)
    {
        using var sign = new SKBitmap(new SKImageInfo(SignSize, SignSize, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        using (var canvas = new SKCanvas(sign)) Paint(new Pen(canvas), SKRect.Create(SignSize, SignSize));
        host.Introduce(sign, Theme.Current[Role.Sky].Base);
    }

    /// <summary>The ball of the game's name, on its own sky.</summary>
    private static void Paint(Pen pen, SKRect box)
    {
        pen.Plate(Pen.Grow(box, -4), 30, pen.Ink);
        pen.Plate(Pen.Grow(box, -9), 25, pen.Theme[Role.Sky].Base);
        Drawings.Ball(pen, box.MidX, box.MidY, 92);
    }
}
