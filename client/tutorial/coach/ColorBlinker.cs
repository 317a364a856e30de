using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Green rings on the pitch, and an arrow that hops above them: here the coach wants the ball to land.</summary>
public sealed class ColorBlinker : FlatView
{
    private const float Reach = 7;

    /// <summary>Across and along the pitch.</summary>
    public Vector2 Place { get; set; }

    protected override void Draw(FlatBatch batch)
    {
        var green = Theme.Current[Role.Leaf];
        var pulse = 1.4f + 0.12f * MathF.Sin((float)Time.RealNow * 5);
        var at = new Vector3(Place.X, 0.025f, Place.Y);
        // The nearer the marker comes, the brighter it shines.
        var far = Math.Clamp(Vector3.Distance(at, PhysicsSceneManager.Instance!.Marker.PitchMarkerPosition) / Reach, 0, 1);
        batch.Ring(at, 0, 0.62f * pulse, green.Light, 0.2f + 0.4f * (1 - far * far * (3 - 2 * far)));
        batch.Ring(at, 0.56f * pulse, 0.74f * pulse, green.Deep, 0.9f);
        batch.Ring(at, 0.58f * pulse, 0.7f * pulse, green.Light, 1);
        var tip = at with { Y = 0.35f + 0.25f * MathF.Abs(MathF.Sin((float)Time.RealNow * 4)) };
        Arrow(batch, tip - new Vector3(0, 0.11f, 0.01f), 0.08f, Theme.Current[Role.Ink].Base);
        Arrow(batch, tip, 0, green.Light);
    }

    /// <summary>Seen from the bowler's end the rings are almost a line: this stands upright.</summary>
    /// <param name="rim">Metres that it is larger on all sides.</param>
    private static void Arrow(FlatBatch batch, Vector3 tip, float rim, SKColor colour)
    {
        const float head = 0.38f, neck = 0.16f, tall = 0.4f, all = 0.85f;
        Vector3 At(float aside, float up) => tip + new Vector3(aside, up, 0);
        batch.Quad(tip, At(head + rim, tall + rim), At(0, tall + rim), At(-head - rim, tall + rim), colour);
        batch.Quad(At(neck + rim, tall), At(neck + rim, all + 2 * rim), At(-neck - rim, all + 2 * rim), At(-neck - rim, tall), colour);
    }
}
