using System.Numerics;

namespace Quorvale;

public enum ShotAnimationType { SignatureShot, AllShots }

public enum ShotFootType { eBackFoot, eFrontFoot, eYorker }

/// <summary>How the bat swings: across the ball or straight through it.</summary>
public enum ShotAlignmentType { eHorizontal, eVertical }

/// <summary>One stroke: where its bat meets the ball, and how hard it hits.</summary>
public sealed class BattingShotData
{
    /// <summary>So many of the meeting points are clean hits; the rest are edges.</summary>
    public const int CleanPoints = 5, AllPoints = 15;

    public string mShotName = "";
    public ShotAnimId mShotAnimId = ShotAnimId.eNone;
    public ShotAlignmentType mShotAlignmentType;

    /// <summary>Speeds in metres a second at full power: along the ground, and up.</summary>
    public Vector2 mForceRangeForPerfactGround;

    /// <summary>Lofted: along the ground and up at full power, and up at none.</summary>
    public Vector3 mForceRangeForPerfactLoft;

    public ZoneId mZoonIdForInsideEdge, mZoonIdForOutsideEdge;
    public Vector2 mForceRangeForInsideEdgeGround, mForceRangeForOutsideEdgeGround, mForceRangeForInsideEdgeLoft, mForceRangeForOutsideEdgeLoft;

    /// <summary>Seconds into the stroke at which bat meets ball.</summary>
    public float mPerfectFrameTime;

    /// <summary>Where the ball is then, from the striker's feet, for a right-hander.</summary>
    public Vector3[] mPerfectFrameBallPos = [];

    public long NoOfTimesPlayed;
    public List<ZoneId> mAssignedZoneList = [];

    public Vector3 GetPerfectFrameBallPos(int index, bool isLefty) =>
        isLefty ? mPerfectFrameBallPos[index] with { X = -mPerfectFrameBallPos[index].X } : mPerfectFrameBallPos[index];
}

/// <summary>A stroke as a candidate for one ball.</summary>
public readonly record struct ShotDataV21(int mShotIndex, ShotAnimationType currentShotAnimationType);
