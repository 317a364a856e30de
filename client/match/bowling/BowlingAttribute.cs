using System.Numerics;

namespace Quorvale;

/// <summary>A bowler's strength, as the match uses it.</summary>
public class BowlingAttribute(BowlingClass bowling)
{
    /// <summary>Seconds per metre at an empty (x) and at a full (y) speed meter.</summary>
    public Vector2 mBowlingSpeed { get; protected set; } = bowling.IsSpin() ? new(0.057f, 0.046f) : new(0.036f, 0.027f);

    public Vector2 mBowlingSpeedForUI { get; protected set; } = bowling.IsSpin() ? new(75, 104) : new(131, 155);
    public float mSwing { get; protected set; } = bowling == BowlingClass.eSwingSpecialists ? 0.4f : 0.1f;

    /// <summary>Shown turn to the bowler's own side (x) and to the other (y).</summary>
    public Vector2 mSpin { get; protected set; } = bowling.IsSpin() ? new(6, 4) : new(2, 1.5f);

    public float mPitchMarkerSize { get; protected set; } = 1;
    public float mWhiteDotVisibility { get; protected set; } = 6;
    public float mWhiteDotOffset { get; protected set; }
    public int mCurrentCharUpgradeLevel { get; protected set; } = 1;
}
