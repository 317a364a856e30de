using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>assets/data/match.json: the numbers that shape a ball.</summary>
public sealed record MatchRules(BallRules Ball, ShotRules Shot, DeliveryRules Delivery, PaceRules Pace);

/// <param name="Grass">What the ball lands on outdoors.</param>
/// <param name="Mat">And under a roof: it takes the pace from what rolls on it.</param>
/// <param name="Board">What it hits at the edge.</param>
public sealed record BallRules(float Radius, PhysicsSurface Surface, PhysicsSurface Grass, PhysicsSurface Mat, PhysicsSurface Board)
{
    public PhysicsSurface Floor(bool isOutdoor) => isOutdoor ? Grass : Mat;
}

/// <param name="MaxCount">Most steps that a shot is flown ahead.</param>
/// <param name="MinDistanceToStop">A ball that moves less between two recorded points has come to rest.</param>
/// <param name="FrameGapInPoints">Every how many steps a point is recorded.</param>
/// <param name="MinHeightToBeGround">Lower than this the ball has touched the ground.</param>
/// <param name="ReduceXAsPerIncreaseY">How much of its length a lofted shot loses for each percent below full force.</param>
public sealed record ShotRules(int MaxCount, float MinDistanceToStop, int FrameGapInPoints, float MinHeightToBeGround, float ReduceXAsPerIncreaseY,
    float PenaltyMin, float PenaltyMax);

/// <param name="MarkerX">Where the rim of the marker may reach, from the least to the most; so does MarkerZ.</param>
/// <param name="MarkerSeenFrom">Depth from which a weaker batter sees the marker: one level behind, and fourteen.</param>
/// <param name="BouncePace">Height of the ball at the keeper for the shortest (x) and for the fullest (y) length.</param>
public sealed record DeliveryRules(Vector2 BouncePace, Vector2 BounceSpin, float MarkerRadius, Vector2 MarkerX, Vector2 MarkerZ,
    Vector2 MarkerSeenFrom, int RunsForBattingAbility);

/// <summary>The speed of time while the ball is in the field.</summary>
/// <param name="LongestBall">Seconds after which a ball that hangs is ended.</param>
public sealed record PaceRules(float FieldOutdoor, float FieldIndoor, float GatherOutdoor, float GatherIndoor, float LongestBall);
