using System.Numerics;

namespace Quorvale;

/// <summary>Where things are on the pitch, in metres from its middle: the striker at the end of negative z, the bowler at the other.</summary>
public static class Pitch
{
    /// <summary>The stumps of both ends.</summary>
    public const float Stumps = 13.6f;

    /// <summary>Whoever is behind this line is at home.</summary>
    public const float Crease = 11.8f;

    /// <summary>The depth at which the striker waits for the ball.</summary>
    public const float Guard = -12.1f;

    /// <summary>The depth at which the bowler lets go of the ball: just in front of his crease.</summary>
    public const float Release = 11.5f;

    public static Vector3 StumpsAt(ThrowBallEnd end, float height = 0) => new(0, height, end == ThrowBallEnd.eBowlerEnd ? Stumps : -Stumps);
}
