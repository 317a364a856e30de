using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>A picture file from assets/pictures, known by its name without ending.</summary>
public sealed class Sprite : IAsset<Sprite>, IDisposable
{
    private Sprite(string name, SKImage picture) => (Name, Picture) = (name, picture);

    public static string Folder => "pictures";
    public static IReadOnlyList<string> Endings { get; } = [".png", ".webp", ".jpg"];

    public string Name { get; }
    public SKImage Picture { get; }
    public long Bytes => Picture.Width * Picture.Height * 4L;

    public static Sprite Read(string path)
    {
        using var encoded = SKImage.FromEncodedData(path) ?? throw new InvalidDataException("it is no picture");
        return new Sprite(Path.GetFileNameWithoutExtension(path), encoded.ToRasterImage(true));
    }

    public void Dispose() => Picture.Dispose();
}
