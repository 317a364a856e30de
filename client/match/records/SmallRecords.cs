/*
 * Small mutable records for points, a taunt and a bowler; the implicit conversions let a Vector3
 * be assigned straight to a point, which makes a new object each time.
 */
using System.Numerics;

namespace Quorvale;

public sealed class CustomVector3
{
    public float x, y, z;

    public static implicit operator CustomVector3(Vector3 v) => new() { x = v.X, y = v.Y, z = v.Z };
    public static implicit operator Vector3(CustomVector3 v) => new(v.x, v.y, v.z);
}

/// <summary>A point on the ground.</summary>
public sealed class CustomVector2
{
    public float x, z;

    /// <summary>
    /// The height is dropped: (1, 2, 3) becomes x = 1, z = 3, and no conversion leads back.
    /// </summary>
    public static implicit operator CustomVector2(Vector3 v) => new() { x = v.X, z = v.Z };
}

public sealed class TauntRelatedData
{
    public bool mIsBattingTaunt;
    public string mTauntId = "";
}

/// <summary>The bowler of the next over.</summary>
public sealed class BowlerInfo
{
    public CharacterId bowlerCharecterId;
}
