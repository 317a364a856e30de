using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A roof of glowing panels hangs low over the pitch: nothing gets up past it.</summary>
internal sealed class Ceiling : Spell
{
    /// <summary>Seen from below, and above every delivery.</summary>
    private const float Height = 4.4f, HalfWidth = 6, From = -8, To = 16, Panel = 3, Frame = 0.05f, Lamp = 0.9f, Edge = 0.6f;

    private static readonly SKColor Roof = new(0xFF2E4396), Beam = new(0xFFDCE8F8), Glow = new(0xFFFF5A4E), Warning = new(0xFFFFC629), Ink = new(0xFF16224F);

    protected override void Draw(FlatBatch batch)
    {
        // Whoever looks down on the pitch, as a bowler does who chooses his ball, would see nothing else.
        if (Camera.Main is { } camera && camera.Position.Y > Height) return;
        // It comes down.
        var y = Height + 6 * (1 - Grown);
        for (var z = From; z < To; z += Panel)
        {
            // Light runs along it, towards the batter.
            var lit = MathF.Max(0, MathF.Sin((float)(Time.Now * 3 % MathF.Tau) + z * 0.35f));
            for (var x = -HalfWidth; x < HalfWidth; x += Panel)
            {
                Lay(batch, x, y, z, Frame, Roof, 0.85f, glow: 0);
                Lay(batch, x, y - 0.01f, z, Lamp, Glow, 0.25f + 0.75f * lit, lit);
            }
        }
        for (var z = From; z <= To; z += Panel) Cord(batch, new Vector3(-HalfWidth, y, z), new Vector3(HalfWidth, y, z), 2 * Frame, 2 * Frame, Beam);
        for (var x = -HalfWidth; x <= HalfWidth; x += Panel) Cord(batch, new Vector3(x, y, From), new Vector3(x, y, To), 2 * Frame, 2 * Frame, Beam);
        Warn(batch, y, To);
    }

    /// <param name="rim">As much of the panel stays free on each side.</param>
    private static void Lay(FlatBatch batch, float x, float y, float z, float rim, SKColor colour, float opacity, float glow) =>
        batch.Quad(new Vector3(x + rim, y, z + rim), new Vector3(x + Panel - rim, y, z + rim), new Vector3(x + Panel - rim, y, z + Panel - rim),
            new Vector3(x + rim, y, z + Panel - rim), colour, opacity: opacity, glow: glow);

    /// <summary>Mind your head: slanting stripes along an edge.</summary>
    private static void Warn(FlatBatch batch, float y, float z)
    {
        const float stripe = 0.75f, slant = 0.35f;
        for (var i = 0; i * stripe < 2 * HalfWidth; i++)
        {
            var (left, right) = (i * stripe - HalfWidth, (i + 1) * stripe - HalfWidth);
            batch.Quad(new Vector3(left, y - Edge, z), new Vector3(right, y - Edge, z), new Vector3(MathF.Min(HalfWidth, right + slant), y, z),
                new Vector3(MathF.Min(HalfWidth, left + slant), y, z), i % 2 == 0 ? Warning : Ink);
        }
    }
}
