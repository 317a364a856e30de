using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>A picture file from assets/pictures, known by its name without ending.</summary>
public sealed class Sprite : IAsset<Sprite>, IDisposable
{
    private const int ShadowStep = 4, ShadowBorder = 8;
    private const float Softness = 2.5f;

    private SKImage? shadow;

    private Sprite(string name, SKImage picture) => (Name, Picture) = (name, picture);

    public static string Folder => "pictures";
    public static IReadOnlyList<string> Endings { get; } = [".png", ".webp", ".jpg"];

    public string Name { get; }
    public SKImage Picture { get; }

    /// <summary>What the figure shuts out of the light, small and soft; it lies around <see cref="ShadowOf"/>.</summary>
    public SKImage Shadow => shadow ??= MakeShadow();

    public long Bytes => Picture.Width * Picture.Height * 4L;

    public static Sprite Read(string path)
    {
        using var encoded = SKImage.FromEncodedData(path) ?? throw new InvalidDataException("it is no picture");
        return new Sprite(Path.GetFileNameWithoutExtension(path), encoded.ToRasterImage(true));
    }

    /// <summary>The box of the shadow behind a figure that fills a box.</summary>
    public SKRect ShadowOf(SKRect figure)
    {
        figure.Inflate(figure.Width / Picture.Width * ShadowStep * ShadowBorder, figure.Height / Picture.Height * ShadowStep * ShadowBorder);
        return figure;
    }

    public void Dispose()
    {
        shadow?.Dispose();
        Picture.Dispose();
    }

    /// <summary>Blurring it at its full size for each card would take longer than a frame.</summary>
    private SKImage MakeShadow()
    {
        var (width, height) = ((float)Picture.Width / ShadowStep, (float)Picture.Height / ShadowStep);
        using var small = SKSurface.Create(new SKImageInfo((int)MathF.Ceiling(width) + 2 * ShadowBorder, (int)MathF.Ceiling(height) + 2 * ShadowBorder));
        using var paint = new SKPaint
        {
            ImageFilter = SKImageFilter.CreateBlur(Softness, Softness), ColorFilter = SKColorFilter.CreateBlendMode(SKColors.White, SKBlendMode.SrcIn),
        };
        small.Canvas.DrawImage(Picture, SKRect.Create(ShadowBorder, ShadowBorder, width, height), new SKSamplingOptions(SKFilterMode.Linear), paint);
        return small.Snapshot();
    }
}
