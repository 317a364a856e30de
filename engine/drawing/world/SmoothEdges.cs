using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>
/// Where pictures with smooth edges are drawn, one after the other, before each is copied to its place. The room for it is there as long as
/// cameras need it, and follows the largest of their pictures.
/// </summary>
internal sealed class SmoothEdges(Easel easel) : IDisposable
{
    private const int SamplesOfPictures = 4, Step = 64;

    private SmoothBuffer? buffer;
    private bool isTaken;

    /// <param name="scale">How many of the window's points are drawn, along each side.</param>
    public void Prepare(List<Camera> cameras, float scale)
    {
        var (width, height, samples) = (0, 0, 1);
        if (easel.Card.CanSmooth)
            foreach (var camera in cameras)
            {
                if (SamplesFor(camera) is var own && own == 1) continue;
                samples = own;
                width = Math.Max(width, camera.Target?.Width ?? (int)(Raylib.GetRenderWidth() * scale));
                height = Math.Max(height, camera.Target?.Height ?? (int)(Raylib.GetRenderHeight() * scale));
            }
        if (buffer is not null && buffer.Samples == samples && buffer.Width >= width && buffer.Height >= height
            && buffer.Width * buffer.Height < 2 * (width + Step) * (height + Step))
            return;
        buffer?.Dispose();
        // A widget that grows passes through many sizes.
        buffer = width == 0 ? null
            : new SmoothBuffer(easel.Card, (width + Step - 1) / Step * Step, (height + Step - 1) / Step * Step, samples);
    }

    /// <summary>What is drawn until its end belongs into this picture.</summary>
    public void Begin(RenderPicture picture, int samples)
    {
        isTaken = samples > 1 && buffer is { IsWhole: true };
        Rlgl.EnableFramebuffer(isTaken ? buffer!.Id : picture.DeepFramebuffer);
    }

    public void End(RenderPicture picture)
    {
        if (isTaken) buffer!.CopyTo(picture.Framebuffer, picture.Width, picture.Height);
        Rlgl.DisableFramebuffer();
    }

    /// <summary>The softening that the whole window gets in the end never comes to a picture of its own that somebody looks at.</summary>
    public int SamplesFor(Camera camera) =>
        Math.Min(camera.Target is not null && (camera.CutsOut || camera.IsWatched != null) ? Math.Max(easel.Level.Samples, SamplesOfPictures)
            : easel.Level.Samples, easel.Card.MostSamples);

    public void Dispose() => buffer?.Dispose();
}
