/*
 * Turns neighbouring points into flat ribbons that face the camera, one for each stretch or one
 * for each dash. Draw walks the points in order and adds up the metres behind it, which carry the
 * dash pattern over corners. Fewer than two points draw nothing.
 */
using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>A line through points of the world, which always turns its breadth to the camera.</summary>
public sealed class Line : FlatView
{
    public List<Vector3> Points { get; } = [];
    public float Width { get; set; } = 0.05f;
    public SKColor Start { get; set; } = SKColors.White;
    public SKColor End { get; set; } = SKColors.White;
    public float Glow { get; set; }

    /// <summary>Length of dashes and gaps in metres; 0 draws one line.</summary>
    public float Dash { get; set; }

    protected internal override void Draw(FlatBatch batch)
    {
        var length = 0f;
        for (var i = 1; i < Points.Count; i++)
        {
            var (from, to) = (Points[i - 1], Points[i]);
            var metres = Vector3.Distance(from, to);
            if (metres < 1e-5f) continue;
            var across = Vector3.Cross(to - from, batch.Eye - from);
            // A stretch that points straight at the eye gives a cross product of zero, and
            // normalizing that would give NaN, so a fixed side stands in.
            across = across.LengthSquared() < 1e-10f ? Vector3.UnitX : Vector3.Normalize(across);
            across *= Width / 2;
            var (a, b) = (Colour((i - 1f) / (Points.Count - 1)), Colour((float)i / (Points.Count - 1)));
            if (Dash <= 0) batch.Ribbon(from - across, from + across, to + across, to - across, a, b, a.Alpha / 255f, b.Alpha / 255f, Glow);
            else
            {
                // Begins where the pattern stands after the metres already walked. With Dash 1 and
                // 2.5 m walked, at is -0.5: this stretch opens with half a dash, and the next
                // begins at 1.5 m.
                for (var at = -(length % (2 * Dash)); at < metres; at += 2 * Dash)
                {
                    var (start, end) = (MathF.Max(at, 0) / metres, MathF.Min(at + Dash, metres) / metres);
                    if (end <= start) continue;
                    var (p, q) = (Vector3.Lerp(from, to, start), Vector3.Lerp(from, to, end));
                    batch.Ribbon(p - across, p + across, q + across, q - across, a, b, a.Alpha / 255f, b.Alpha / 255f, Glow);
                }
            }
            length += metres;
        }
    }

    private SKColor Colour(float share) => new((byte)(Start.Red + (End.Red - Start.Red) * share), (byte)(Start.Green + (End.Green - Start.Green) * share),
        (byte)(Start.Blue + (End.Blue - Start.Blue) * share), (byte)(Start.Alpha + (End.Alpha - Start.Alpha) * share));
}
