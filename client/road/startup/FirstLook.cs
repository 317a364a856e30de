using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What one sees while the game still gets ready: its sign on the desktop, and the colour of its first room.</summary>
public static class FirstLook
{
    private const int SignSize = 128;

    private static readonly Task<SKBitmap> Sign = Task.Run(Paint);

    /// <summary>The first stroke of a pen takes as long as opening a window, for it looks through all fonts of the machine: so both happen together.</summary>
    public static void Begin() => _ = Sign;

    public static void Show(Host host) => host.Introduce(Sign.Result, Theme.Current[Role.Sky].Base);

    /// <summary>The ball of the game's name, on its own sky.</summary>
    private static SKBitmap Paint()
    {
        var sign = new SKBitmap(new SKImageInfo(SignSize, SignSize, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        using var canvas = new SKCanvas(sign);
        var (pen, box) = (new Pen(canvas), SKRect.Create(SignSize, SignSize));
        pen.Plate(Pen.Grow(box, -4), 30, pen.Ink);
        pen.Plate(Pen.Grow(box, -9), 25, pen.Theme[Role.Sky].Base);
        Drawings.Ball(pen, box.MidX, box.MidY, 92);
        return sign;
    }
}
