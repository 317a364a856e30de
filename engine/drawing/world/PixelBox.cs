/*
 * Finds which pixels a flat piece of ground at height zero covers, so that drawing can be limited
 * to them. SeenGround.Add projects a rectangle's corners and widens the bounds in shares of the
 * screen, from -1 to 1. Within turns these into a PixelBox inside the window.
 */
using System.Numerics;

namespace Quorvale.Engine;

/// <summary>Pixels of the framebuffer, from its lower left corner.</summary>
internal readonly record struct PixelBox(int Left, int Bottom, int Right, int Top)
{
    public bool IsEmpty => Right <= Left || Top <= Bottom;
}

/// <summary>Grows around rectangles of the ground as a camera sees them.</summary>
internal struct SeenGround(Matrix4x4 sight)
{
    private const float Nearest = 0.1f;

    /// <summary>
    /// They start inside out, so the first point sets both, and least above most means that nothing
    /// was seen.
    /// </summary>
    private Vector2 least = new(float.MaxValue), most = new(float.MinValue);

    /// <summary>
    /// Starts at the last corner to close the round. If W runs from -0.3 to 0.5, the edge is cut at
    /// (0.1 + 0.3) / 0.8 = 0.5, its middle.
    /// </summary>
    public void Add(Vector2 from, Vector2 to)
    {
        var last = See(from.X, to.Y);
        for (var corner = 0; corner < 4; corner++)
        {
            var next = See(corner is 0 or 3 ? from.X : to.X, corner < 2 ? from.Y : to.Y);
            // An edge that runs behind the camera ends just before it.
            if (next.W < Nearest != last.W < Nearest) Take(Vector4.Lerp(last, next, (Nearest - last.W) / (next.W - last.W)));
            if (next.W >= Nearest) Take(next);
            last = next;
        }
    }

    public readonly PixelBox Within(PixelBox window)
    {
        if (least.X > most.X) return new PixelBox(window.Left, window.Bottom, window.Left, window.Bottom);
        return new PixelBox(Pixel(least.X, window.Left, window.Right), Pixel(least.Y, window.Bottom, window.Top),
            Pixel(most.X, window.Left, window.Right), Pixel(most.Y, window.Bottom, window.Top));
    }

    private readonly Vector4 See(float x, float z) => Vector4.Transform(new Vector3(x, 0, z), sight);

    private void Take(Vector4 point)
    {
        var at = new Vector2(point.X, point.Y) / point.W;
        (least, most) = (Vector2.Min(least, at), Vector2.Max(most, at));
    }

    /// <summary>
    /// A share of 0.5 between 0 and 800 gives pixel 600.
    /// </summary>
    private static int Pixel(float share, int from, int to) => from + (int)MathF.Round((Math.Clamp(share, -1, 1) + 1) / 2 * (to - from));
}
