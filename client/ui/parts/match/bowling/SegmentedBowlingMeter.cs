using System.Numerics;

namespace Quorvale;

/// <summary>How wide the band of the bowler's meter is, from its left end to its right one: a curve through a few points, worked out once.</summary>
public sealed class SegmentedBowlingMeter
{
    private const int Columns = 500;

    private readonly Vector2[] variableWidthCurve;
    private readonly float[] widths = new float[Columns];

    /// <param name="variableWidthCurve">Places from 0 to 1, and the share of the full width there. Without any it is equally wide everywhere.</param>
    public SegmentedBowlingMeter(Vector2[] variableWidthCurve)
    {
        this.variableWidthCurve = variableWidthCurve;
        for (var column = 0; column < Columns; column++) widths[column] = Evaluate((float)column / Columns);
    }

    /// <param name="place">From 0 at the left end to 1 at the right.</param>
    public float WidthAt(float place) => widths[Math.Clamp((int)(place * Columns), 0, Columns - 1)];

    /// <summary>Smooth between two points, and level beyond the outer ones.</summary>
    private float Evaluate(float place)
    {
        if (variableWidthCurve.Length == 0) return 1;
        var next = Array.FindIndex(variableWidthCurve, point => point.X >= place);
        if (next <= 0) return variableWidthCurve[next < 0 ? ^1 : 0].Y;
        var (a, b) = (variableWidthCurve[next - 1], variableWidthCurve[next]);
        var share = (place - a.X) / (b.X - a.X);
        return float.Lerp(a.Y, b.Y, share * share * (3 - 2 * share));
    }
}
