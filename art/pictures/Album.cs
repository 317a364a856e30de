using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale.Pictures;

/// <summary>The pictures that can be made, each a file of assets/pictures, and those that were asked for.</summary>
internal sealed class Album(string[] words)
{
    private readonly List<(string File, Func<SKImage> Make, int Quality)> pictures = [];

    /// <param name="file">Folder and name, without an ending. The game knows a picture by its name alone.</param>
    public void Add(string file, Func<SKImage> make, int quality = 82)
    {
        if (words.Length == 0 || words.Any(word => file.Contains(word, StringComparison.OrdinalIgnoreCase))) pictures.Add((file, make, quality));
    }

    public void Make()
    {
        long bytes = 0;
        foreach (var (file, make, quality) in pictures)
        {
            using var picture = make();
            using var data = picture.Encode(SKEncodedImageFormat.Webp, quality);
            var path = AssetFolder.Path("pictures", file + ".webp");
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, data.ToArray());
            bytes += data.Size;
        }
        Console.WriteLine($"{pictures.Count} pictures, {bytes / 1024} KB");
    }
}
