using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>
/// Shows in the world what another camera draws: a screen in a stadium, a mirror. It faces along its object's -z. Keep it out of that
/// camera's layers: a picture cannot show itself.
/// </summary>
public sealed class PictureView : FlatView
{
    /// <summary>In metres.</summary>
    public Vector2 Size { get; set; } = new(1, 1);

    public RenderPicture? Picture { get; set; }

    protected internal override void Draw(FlatBatch batch)
    {
        if (Picture?.Texture is not { } texture) return;
        var (right, up) = (Object.Right * (Size.X / 2), Object.Up * (Size.Y / 2));
        // Upside down, as all pictures that were drawn by the graphics card.
        batch.Quad(Position - right + up, Position + right + up, Position + right - up, Position - right - up, SKColors.White, texture.Id);
    }
}
