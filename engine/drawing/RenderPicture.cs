using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>
/// A picture that a camera draws: <c>camera.Target = new RenderPicture(512, 512)</c>. Panels show it by its <see cref="Texture"/>.
/// Its memory is taken when something is drawn into it.
/// </summary>
public sealed class RenderPicture(int width, int height) : IDisposable
{
    private RenderTexture2D made;

    public int Width => width;
    public int Height => height;

    /// <summary>Upside down, as all pictures that were drawn by the graphics card. Nothing before the first picture.</summary>
    public Texture2D? Texture => made.Id == 0 ? null : made.Texture;

    internal uint Framebuffer
    {
        get
        {
            if (made.Id != 0) return made.Id;
            made = Raylib.LoadRenderTexture(width, height);
            Raylib.SetTextureFilter(made.Texture, TextureFilter.Bilinear);
            Raylib.SetTextureWrap(made.Texture, TextureWrap.Clamp);
            return made.Id;
        }
    }

    public void Dispose()
    {
        if (made.Id != 0) Raylib.UnloadRenderTexture(made);
        made = default;
    }
}
