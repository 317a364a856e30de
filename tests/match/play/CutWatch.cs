using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Notices when the picture jumps: no camera moves or turns so far within a frame.</summary>
public sealed class CutWatch
{
    private const float Farthest = 1.5f, LeastAlike = 0.94f;

    private (Vector3 At, Vector3 Ahead) last;
    private bool wasFast;

    /// <summary>Once a frame. A camera that still finds its place after a jump has not jumped again.</summary>
    public bool IsCut(Camera camera)
    {
        var (before, now) = (last, (camera.Position, camera.Object.Forward));
        last = now;
        var isFast = Vector3.Distance(now.Position, before.At) > Farthest || Vector3.Dot(now.Forward, before.Ahead) < LeastAlike;
        var isCut = isFast && !wasFast;
        wasFast = isFast;
        return isCut;
    }
}
