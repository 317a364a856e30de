namespace Quorvale.Engine;

/// <summary>Keeps the pictures of one game and frees them with it.</summary>
internal sealed class PictureStore : IDisposable
{
    private Pictures? pictures;

    /// <summary>Made by the first one that draws: without a window there are none.</summary>
    public Pictures Pictures => pictures ??= new Pictures();

    public Pictures? Made => pictures;
    public void Dispose() => pictures?.Dispose();
}
