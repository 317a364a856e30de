using Quorvale.Engine;
using Raylib_cs;
using SkiaSharp;

namespace Quorvale.Scenes;

/// <summary>
/// Keeps a picture of the window every quarter of a second, or every GAP seconds, and saves them all as one sheet. Slow motion is
/// as long in it as it is for who looks on.
/// </summary>
public sealed class Film : GameSystem
{
    private const int Whole = 4096;

    /// <summary>WIDE=960 shows more of each; COLUMNS=12 and MOST=600 keep a whole match.</summary>
    private static readonly int Width = Setting("WIDE", 480), Columns = Setting("COLUMNS", 5), MostPictures = Setting("MOST", 60);

    private readonly List<SKBitmap> pictures = [];
    private double next;
    private string? file, single;

    /// <summary>Seconds between two pictures.</summary>
    public double Gap { get; set; } = double.TryParse(Environment.GetEnvironmentVariable("GAP"), out var gap) ? gap : 0.25;

    /// <summary>The game isn't over when the sheet is full.</summary>
    public bool GoesOn { get; set; }

    /// <summary>After everything else is drawn.</summary>
    public override int Order => 1000;

    private static int Setting(string name, int usual) => int.TryParse(Environment.GetEnvironmentVariable(name), out var number) ? number : usual;

    public void Begin(string into)
    {
        if (file != null) return;
        (file, next) = (into, Time.RealNow);
        if (Game.Current.Host is WindowHost { WantsPicture: null } window)
            window.UpdatesForEachPicture = Math.Max(1, (int)Math.Round(Gap / Clock.FrameSeconds));
    }

    public override void Draw()
    {
        if (single is { } picture)
        {
            single = null;
            using var shot = Screen(Whole);
            using var stream = File.Create(picture);
            shot.Encode(stream, SKEncodedImageFormat.Png, 100);
        }
        if (file == null || Time.RealNow < next - Clock.FrameSeconds / 2) return;
        next = Time.RealNow + Gap;
        pictures.Add(Screen(Width));
        if (pictures.Count < MostPictures) return;
        if (GoesOn) Save();
        else End();
    }

    /// <summary>One more picture, whatever the gap is.</summary>
    public void Take() => next = 0;

    /// <summary>Only the pictures that are taken are drawn, and the game hurries from one to the next.</summary>
    public void Hurry()
    {
        Gap = 1000;
        if (Game.Current.Host is WindowHost window) window.WantsPicture = () => file != null && Time.RealNow >= next;
    }

    /// <summary>Saves what there is, and closes the window.</summary>
    public void End()
    {
        if (file == null || pictures.Count == 0) return;
        Save();
        Game.Current.Host.QuitRequested = true;
    }

    /// <summary>One sheet of all that was taken since it began.</summary>
    public void Save()
    {
        if (file == null || pictures.Count == 0) return;
        var (width, height) = (pictures[0].Width, pictures[0].Height);
        using var sheet = new SKBitmap((width + 4) * Columns, (height + 4) * ((pictures.Count + Columns - 1) / Columns));
        using (var canvas = new SKCanvas(sheet))
            for (var i = 0; i < pictures.Count; i++)
                canvas.DrawBitmap(pictures[i], i % Columns * (width + 4), i / Columns * (height + 4), SKSamplingOptions.Default);
        using (var stream = File.Create(file)) sheet.Encode(stream, SKEncodedImageFormat.Png, 100);
        file = null;
        foreach (var picture in pictures) picture.Dispose();
        pictures.Clear();
    }

    /// <summary>Saves the next picture by itself.</summary>
    public void Keep(string into) => single = into;

    public bool IsKeeping => single != null;

    public static unsafe SKBitmap Screen(int width)
    {
        Rlgl.DrawRenderBatchActive();
        var picture = Raylib.LoadImageFromScreen();
        if (width < picture.Width) Raylib.ImageResize(ref picture, width, width * picture.Height / picture.Width);
        Raylib.ImageFormat(ref picture, PixelFormat.UncompressedR8G8B8A8);
        var kept = new SKBitmap(new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        Buffer.MemoryCopy(picture.Data, (void*)kept.GetPixels(), kept.ByteCount, kept.ByteCount);
        Raylib.UnloadImage(picture);
        return kept;
    }
}
