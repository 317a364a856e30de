namespace Quorvale;

/// <summary>What cameras and fielders can follow; <see cref="PhysicsSceneManager.GetTargetPos"/> tells where it is.</summary>
public enum FollowTarget
{
    eZero,
    eTargetBall,
    eTargetFielder,
    eTargetIntersectPoint,
    eTargetWk,
    eTargetBowler,
    eTargetStrikerStump,
    eTargetNonStrikerStump,
    eTargetStriker,
    eTargetNonStriker,
    eSpecialShot,
    eBoundaryCollidePoint,
}
