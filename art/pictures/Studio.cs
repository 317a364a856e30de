using System.Numerics;
using Quorvale.Engine;
using Raylib_cs;
using SkiaSharp;

namespace Quorvale.Pictures;

/// <summary>Takes photographs of things that are put before the camera, alone on a transparent ground or in a place.</summary>
internal sealed class Studio
{
    private const int Finer = 3;

    private static readonly Surroundings Lamps = new()
    {
        SunFrom = new Vector3(-0.6f, 0.8f, 1), SunStrength = 1.28f, FromSky = new SKColor(188, 200, 232), FromGround = new SKColor(168, 158, 140),
        AmbientStrength = 0.72f, HazeMost = 0,
        Others = [new(new Vector3(0.9f, 0.55f, -0.8f), new SKColor(130, 180, 255), 0.9f),
            new(new Vector3(-0.9f, 0.3f, -0.7f), new SKColor(255, 190, 160), 0.5f)],
    };

    private readonly Game game;

    public Studio(Game game)
    {
        this.game = game;
        // Each picture comes out the same, whichever others are made before it.
        Renderer.Instance.Moment = 8;
    }

    /// <param name="seconds">How long the scene lives before the picture is taken.</param>
    public SKImage Shoot(int width, int height, Vector3 from, Vector3 at, float view, Action<SceneObject> build, float seconds = 0.1f, bool isCutOut = true,
        Quality quality = Quality.High)
    {
        var stage = new SceneObject("stage");
        Renderer.Instance.Quality = quality;
        if (isCutOut) Surroundings.Current = Lamps;
        build(stage);
        using var picture = new RenderPicture(width * Finer, height * Finer);
        var to = Vector3.Normalize(at - from);
        new SceneObject("camera", stage)
        {
            LocalPosition = from,
            LocalEuler = new Vector3(-float.RadiansToDegrees(MathF.Asin(to.Y)), float.RadiansToDegrees(MathF.Atan2(to.X, to.Z)), 0),
        }.Add<Camera>(camera => (camera.Target, camera.FieldOfView, camera.Clear, camera.Background) =
            (picture, view, isCutOut ? Clear.Colour : Clear.Sky, SKColors.Transparent));
        // Some things are only ready for the second picture: the crowd, for one.
        Live(0.25f);
        Draw();
        Live(seconds);
        Draw();
        var seen = Read(picture, isCutOut);
        stage.Destroy();
        game.Frame();
        game.EndFrame();
        return seen;
    }

    private void Live(float seconds)
    {
        for (var frame = 0; frame < seconds * 60 + 1; frame++)
        {
            game.Frame();
            game.EndFrame();
        }
    }

    private void Draw()
    {
        Raylib.BeginDrawing();
        game.Draw();
        Raylib.EndDrawing();
    }

    /// <summary>Smaller by so much that all edges become smooth.</summary>
    private static unsafe SKImage Read(RenderPicture picture, bool isCutOut)
    {
        var image = Raylib.LoadImageFromTexture(picture.Texture!.Value);
        Raylib.ImageFlipVertical(ref image);
        var info = new SKImageInfo(image.Width, image.Height, SKColorType.Rgba8888, isCutOut ? SKAlphaType.Premul : SKAlphaType.Opaque);
        using var large = SKImage.FromPixelCopy(info, (nint)image.Data, image.Width * 4);
        Raylib.UnloadImage(image);
        using var surface = SKSurface.Create(new SKImageInfo(image.Width / Finer, image.Height / Finer, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.DrawImage(large, SKRect.Create(image.Width / Finer, image.Height / Finer),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), null);
        return surface.Snapshot();
    }
}
