using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>A drawing surface with several samples for each pixel. It is copied to where the picture belongs when it is finished.</summary>
internal sealed class SmoothBuffer : IDisposable
{
    private readonly Gl gl;
    private readonly uint colour, depth;

    public SmoothBuffer(Gl gl, int width, int height, int samples)
    {
        (this.gl, Width, Height, Samples) = (gl, width, height, samples);
        Id = Rlgl.LoadFramebuffer();
        Rlgl.EnableFramebuffer(Id);
        (colour, depth) = gl.AttachSmooth(width, height, samples);
        IsWhole = Rlgl.FramebufferComplete(Id);
        Rlgl.DisableFramebuffer();
        CardMemory.Take(CardUse.SmoothEdges, Bytes);
    }

    /// <summary>Colour and depth.</summary>
    private long Bytes => 8L * Width * Height * Samples;

    public uint Id { get; }
    public int Width { get; }
    public int Height { get; }
    public int Samples { get; }
    public bool IsWhole { get; }

    /// <summary>The part that a picture took, from the lower left corner.</summary>
    public void CopyTo(uint framebuffer, int width, int height)
    {
        Rlgl.BindFramebuffer(Gl.ReadFramebuffer, Id);
        Rlgl.BindFramebuffer(Gl.DrawFramebuffer, framebuffer);
        gl.Copy(width, height);
    }

    public void Dispose()
    {
        CardMemory.GiveBack(CardUse.SmoothEdges, Bytes);
        gl.Delete(colour);
        gl.Delete(depth);
        Rlgl.UnloadFramebuffer(Id);
    }
}
