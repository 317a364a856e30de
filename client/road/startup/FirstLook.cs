using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What one sees while the game still gets ready: its sign on the desktop, and its name in the colour of its first room.</summary>
public static class FirstLook
{
    private const int SignSize = 128;

    private static readonly Task<(SKBitmap Sign, SKBitmap Name)> Pictures = Task.Run(static () => (Paint(), PaintName()));

    /// <summary>The first stroke of a pen takes as long as opening a window, for it looks through all fonts of the machine: so both happen together.</summary>
    public static void Begin() => _ = Pictures;

    public static void Show(Host host) => host.Introduce(Pictures.Result.Sign, Pictures.Result.Name, Theme.Current[Role.Sky].Base);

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

    /// <summary>It stands where the first room will show it, and as there its O is the ball.</summary>
    private static SKBitmap PaintName()
    {
        const string before = "QU", name = "QUORVALE";
        const int above = 112;
        var size = Theme.Current[Style.Cheer].Size;
        var picture = new SKBitmap(new SKImageInfo((int)(size * 8), (int)(size * 1.6f) + 2 * above, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(picture);
        var pen = new Pen(canvas);
        canvas.Clear(pen.Theme[Role.Sky].Base);
        float x = picture.Width / 2f, y = picture.Height / 2f - above;
        foreach (var lower in new[] { size * 0.08f, 0 }) pen.Text(name, x, y + lower, Style.Cheer, pen.Ink, Align.Centre, size: size, stroke: size * 0.095f);
        pen.Text(name, x, y, Style.Cheer, SKColors.White, Align.Centre, size: size, face: pen.Theme[Role.Primary]);
        var ball = x - WidthOf(name) / 2 + (WidthOf(before) + WidthOf(name[..3])) / 2;
        pen.Plate(Pen.Box(ball - size * 0.42f, y - size * 0.42f, size * 0.84f, size * 0.84f), size * 0.42f, pen.Ink);
        Drawings.Ball(pen, ball, y, size * 0.74f);
        return picture;

        float WidthOf(string text) => TextBlock.Lay(text, Style.Cheer, size).Width;
    }
}
