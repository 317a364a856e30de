using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale.Pictures;

/// <summary>The pictures that can be made, each a file of assets/pictures, and those that were asked for.</summary>
/// <param name="first">Several processes share the work: this one begins with the picture of that number,</param>
/// <param name="step">and goes on with the one that lies so many further.</param>
internal sealed class Album(int first, int step, string[] words)
{
    private readonly List<(string File, Func<SKImage> Make, int Quality)> pictures = [];

    /// <param name="file">Folder and name, without an ending. The game knows a picture by its name alone.</param>
    public void Add(string file, Func<SKImage> make, int quality = 82)
    {
        if (words.Length == 0 || words.Any(word => file.Contains(word, StringComparison.OrdinalIgnoreCase))) pictures.Add((file, make, quality));
    }

    /// <summary>Several pictures side by side, to be judged together: art/pictures/sheets/NAME.webp. It is made only when asked for by this name.</summary>
    public void AddSheet(string name, int columns, Func<IEnumerable<SKImage>> make)
    {
        if (words.Contains("sheet_" + name)) pictures.Add(($"../../art/pictures/sheets/{name}", () => Tile([.. make()], columns), 80));
    }

    private static SKImage Tile(SKImage[] pictures, int columns)
    {
        const int Gap = 6;
        var (width, height) = (pictures[0].Width + Gap, pictures[0].Height + Gap);
        using var surface = SKSurface.Create(new SKImageInfo(columns * width + Gap, (pictures.Length + columns - 1) / columns * height + Gap));
        surface.Canvas.Clear(new SKColor(0xFF, 0xF3, 0xDC));
        for (var i = 0; i < pictures.Length; i++)
            surface.Canvas.DrawImage(pictures[i], Gap + i % columns * width, Gap + i / columns * height, SKSamplingOptions.Default);
        return surface.Snapshot();
    }

    public void Make()
    {
        for (var i = first; i < pictures.Count; i += step)
        {
            var (file, make, quality) = pictures[i];
            using var picture = make();
            using var data = picture.Encode(SKEncodedImageFormat.Webp, quality);
            var path = AssetFolder.Path("pictures", file + ".webp");
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, data.ToArray());
            Console.WriteLine($"{file} {data.Size / 1024} KB");
        }
    }
}
