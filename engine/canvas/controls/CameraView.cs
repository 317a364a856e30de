using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>
/// Shows what a camera sees, as sharp as the window: a legend in a card, a kit that opens. The camera works only while the widget is shown, and rests while it
/// is scrolled out of sight.
/// With <see cref="Clear.Colour"/> and a transparent background, what lies behind the widget shows around the figure.
/// </summary>
public sealed class CameraView : Widget
{
    /// <summary>Pixels along a side.</summary>
    private const int Most = 4096;

    private readonly Camera camera;
    private RenderPicture picture;
    private RenderPicture? last;
    private bool hasSize;

    public CameraView(SceneObject? parent, Camera camera) : base(parent, camera.Name)
    {
        this.camera = camera;
        camera.Target = picture = new RenderPicture(256, 256);
        (camera.IsEnabled, camera.IsWatched) = (IsActive, true);
    }

    public float Radius { get; set; }

    /// <summary>So far before its right edge the picture begins to fade: what is larger than the widget has no hard end there.</summary>
    public float SoftRight { get; set; }

    /// <summary>There is something to see.</summary>
    public bool HasPicture => hasSize && (picture.Texture ?? last?.Texture) is not null;

    protected internal override void Draw(Brush brush)
    {
        if (camera != null) camera.IsWatched = true;
        // The last picture stands in until the new one is drawn. It must not go while what was drawn with it still waits in the batch.
        if (picture.Texture is not null) DropLast();
        // Until the first one has the widget's own shape, there is nothing to see.
        if (HasPicture && (picture.Texture ?? last?.Texture) is { } texture)
        {
            var (full, cut) = (Actual.X - SoftRight, texture.Width * (1 - SoftRight / Actual.X));
            brush.Texture(texture, SKRect.Create(full, Actual.Y), new SKRect(0, texture.Height, cut, 0), Radius, premultiplied: true);
            if (SoftRight > 0)
                brush.Texture(texture, SKRect.Create(full, 0, SoftRight, Actual.Y),
                    new SKRect(cut, texture.Height, texture.Width, 0), premultiplied: true, rightOpacity: 0);
        }
        // Colour without opacity would still add its light.
        if (camera != null && camera.Background.Alpha == 0) camera.Background = SKColor.Empty;
        // The next picture fits the window as it is now; while the widget grows or shrinks the old one will do.
        // What would be too large keeps its shape.
        var pixels = MathF.Min(brush.PixelsPerUnit, Most / MathF.Max(Actual.X, Actual.Y));
        int width = Math.Clamp((int)MathF.Round(Actual.X * pixels), 16, Most), height = Math.Clamp((int)MathF.Round(Actual.Y * pixels), 16, Most);
        var isFirst = !hasSize;
        hasSize = true;
        if (width == picture.Width && height == picture.Height) return;
        if (camera == null) return;
        if (isFirst) picture.Dispose();
        else if (picture.Texture is not null) last = picture;
        camera.Target = picture = new RenderPicture(width, height);
    }

    protected override void ActiveChanged()
    {
        base.ActiveChanged();
        // Whoever comes back may have changed: the first picture is a new one.
        if (camera != null) (camera.IsEnabled, camera.IsWatched) = (IsActive, true);
    }

    protected override void OnBuried()
    {
        base.OnBuried();
        if (camera != null) camera.IsEnabled = false;
        picture.Dispose();
        DropLast();
    }

    private void DropLast()
    {
        last?.Dispose();
        last = null;
    }
}
