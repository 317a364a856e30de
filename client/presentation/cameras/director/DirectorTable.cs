using System.Numerics;

namespace Quorvale;

/// <summary>assets/data/director.json: how the second camera frames the moments of a ball.</summary>
/// <param name="Striker">While the bowler runs up: over the striker's head.</param>
/// <param name="StrikerInHall">The boards with the highest numbers stand clear of the score.</param>
/// <param name="Shot">The ball that flies away.</param>
/// <param name="GroundShot">The ball that runs over the grass.</param>
/// <param name="Chase">The same ball, when it has rolled for a while: on the grass with it.</param>
/// <param name="BigSix">The ball that leaves the ground: from below, against the sky.</param>
/// <param name="FreeLook">The player looks around.</param>
public sealed record DirectorTable(Framing Striker, Framing StrikerInHall, Framing Shot, Framing GroundShot, Framing Chase, Framing BigSix, Framing FreeLook);

/// <param name="View">Height of the view in degrees.</param>
/// <param name="Turn">Degrees by which the camera stands beside the way that is looked along, seen from above.</param>
public sealed record Framing(float Height, float Distance, float View, Vector3 Offset, float Turn = 0);
