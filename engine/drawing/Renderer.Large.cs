/*
 * Draws a model's ground at easy levels by cutting the window into five rectangles, one fine and
 * four plainer. DrawLarge picks the fine one: around the shadows if the level has them, else
 * around the layer's detailed middle. SeenPart finds its borders by sending rectangles of the
 * ground through the camera's matrix, and DrawPart draws the mesh again under a scissor. Begin
 * must have set seen beforehand, and window must hold the borders of what is being drawn.
 */
using System.Numerics;
using Raylib_cs;

namespace Quorvale.Engine;

// Where the processor draws by itself, a whole ground with its stands costs the most. It is lit at its corners, and only the part of
// the picture that needs it is painted finely or looks for shadows.
public sealed partial class Renderer
{
    private const float LargeRadius = 20;

    private Part window;

    /// <summary>Pixels of the framebuffer, from its lower left corner.</summary>
    private readonly record struct Part(int Left, int Bottom, int Right, int Top);

    private void DrawLarge(in Item item, GpuModel gpu, GpuModel.Layer layer, Material? material)
    {
        if (layer.Detail is not { } detail)
        {
            Draw(item, gpu, layer, material, Finish.Plain | Finish.Shadowless);
            return;
        }
        var (fine, rest) = level.Shadows > 0 ? (ShadowedPart(), Finish.Shadowless) : (DetailedPart(detail), Finish.Bare);
        Rlgl.EnableScissorTest();
        DrawPart(fine, item, gpu, layer, material, Finish.Plain);
        // The strips below and above take the full width, those left and right only the fine
        // part's height, so no pixel is painted twice. With a window of 1280 by 720 and a fine
        // part from 400, 100 to 800, 300, they cover rows 0 to 100, rows 300 to 720, columns 0 to
        // 400 and columns 800 to 1280.
        DrawPart(window with { Top = fine.Bottom }, item, gpu, layer, material, Finish.Plain | rest);
        DrawPart(window with { Bottom = fine.Top }, item, gpu, layer, material, Finish.Plain | rest);
        DrawPart(fine with { Left = window.Left, Right = fine.Left }, item, gpu, layer, material, Finish.Plain | rest);
        DrawPart(fine with { Left = fine.Right, Right = window.Right }, item, gpu, layer, material, Finish.Plain | rest);
        Rlgl.DisableScissorTest();
    }

    private void DrawPart(Part part, in Item item, GpuModel gpu, GpuModel.Layer layer, Material? material, Finish finish)
    {
        // A fine part at the window's edge leaves strips without pixels; skipping them saves
        // drawing the whole mesh for nothing.
        if (part.Right <= part.Left || part.Top <= part.Bottom) return;
        Rlgl.Scissor(part.Left, part.Bottom, part.Right - part.Left, part.Top - part.Bottom);
        Draw(item, gpu, layer, material, finish);
    }

    private Part DetailedPart(Vector2 half)
    {
        var seenPart = new SeenPart(seen);
        seenPart.Add(-half, half);
        return seenPart.Within(window);
    }

    /// <summary>The pixels around all shadows that the sun's map throws onto the ground.</summary>
    private Part ShadowedPart()
    {
        var seenPart = new SeenPart(seen);
        var sun = air.SunFrom;
        // Metres that a shadow runs per metre of height. A sun from (0.6, 0.5, 0) gives 1.2, so
        // the tip of something 2 m high lies 2.4 m from its foot, away from the sun. The floor of
        // 0.1 keeps a low sun from stretching shadows without end.
        var slope = new Vector2(sun.X, sun.Z) / MathF.Max(sun.Y, 0.1f);
        // Goes through what was collected, not only what is seen: somebody outside the picture may
        // throw a shadow into it.
        for (var i = 0; i < count; i++)
        {
            ref var item = ref items[i];
            if (!item.IsInSunMap) continue;
            var (breadth, height) = item.IsSkinned ? (1.3f, item.View.Animator!.HipsInWorld.Y + 1.3f) : (item.Radius, item.Centre.Y + item.Radius);
            var foot = new Vector2(item.Centre.X, item.Centre.Z);
            var tip = foot - slope * MathF.Max(height, 0);
            seenPart.Add(Vector2.Min(foot, tip) - new Vector2(breadth), Vector2.Max(foot, tip) + new Vector2(breadth));
        }
        return seenPart.Within(window);
    }

    /// <summary>Grows around rectangles of the ground as a camera sees them.</summary>
    private struct SeenPart(Matrix4x4 sight)
    {
        private const float Nearest = 0.1f;

        private Vector2 least = new(float.MaxValue), most = new(float.MinValue);

        public void Add(Vector2 from, Vector2 to)
        {
            // Begins at the fourth corner, so that the loop also tests the edge which closes the
            // rectangle. If W goes from -0.9 to 1.1 along an edge, the cut lies at half its
            // length, where W is 0.1; dividing by a W at or below zero would throw points to the
            // wrong side.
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

        public readonly Part Within(Part window)
        {
            // Nothing lies before the camera. The empty part at the lower left corner makes
            // DrawLarge's strip above it cover the whole window.
            if (least.X > most.X) return new Part(window.Left, window.Bottom, window.Left, window.Bottom);
            return new Part(Pixel(least.X, window.Left, window.Right), Pixel(least.Y, window.Bottom, window.Top),
                Pixel(most.X, window.Left, window.Right), Pixel(most.Y, window.Bottom, window.Top));
        }

        private readonly Vector4 See(float x, float z) => Vector4.Transform(new Vector3(x, 0, z), sight);

        private void Take(Vector4 point)
        {
            var at = new Vector2(point.X, point.Y) / point.W;
            (least, most) = (Vector2.Min(least, at), Vector2.Max(most, at));
        }

        /// <summary>
        /// Turns -1 to 1 into pixels: 0.5 between 0 and 1280 gives 960. What lies outside is
        /// clamped to the border.
        /// </summary>
        private static int Pixel(float share, int from, int to) => from + (int)MathF.Round((Math.Clamp(share, -1, 1) + 1) / 2 * (to - from));
    }
}
