using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Green rings on the pitch: here the coach wants the ball to land.</summary>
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
    }
}
