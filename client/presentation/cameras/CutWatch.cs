using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Tells when one sees another picture. Whoever has to know keeps a watch of his own, and asks it once a frame: some before the cameras
/// move, some after.
/// </summary>
internal sealed class CutWatch
{
    /// <summary>Metres, and how much alike the directions are: no camera flies or turns so far in a frame.</summary>
    private const float Farthest = 1.5f, LeastAlike = 0.94f;

    private Vector3 at, ahead;

    /// <summary>Whether it has cut since the last time one asked.</summary>
    public bool HasCut(Camera camera)
    {
        var (wasAt, wasAhead) = (at, ahead);
        (at, ahead) = (camera.Position, camera.Object.Forward);
        return Vector3.Distance(at, wasAt) > Farthest || Vector3.Dot(ahead, wasAhead) < LeastAlike;
    }
}
