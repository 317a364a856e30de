using System.Numerics;

namespace Quorvale;

/// <summary>A batter's strength, as the match uses it.</summary>
public class BattingAttribute
{
    /// <summary>Limit of the shot's force in percent.</summary>
    public float mPower { get; protected set; } = 95;

    /// <summary>Share of the force that a mistimed shot loses, in percent.</summary>
    public float mTimingForceReducedByPercentage { get; protected set; } = 15;

    /// <summary>Width of the shot's cone in degrees.</summary>
    public float mConeSize { get; protected set; } = 25;

    /// <summary>Power at the rim of the scope and at its full-power circle, in percent.</summary>
    public (float Rim, float Middle) mBattingScopeForcePercentage { get; protected set; } = (60, 100);

    public int mCurrentCharUpgradeLevel { get; protected set; } = 1;

    /// <summary>Seconds a batter needs for a metre of running.</summary>
    public float GetRunningSpeed { get; set; } = 0.15f;

    /// <summary>The timing windows in metres along the pitch, against one kind of bowling.</summary>
    public virtual (float Distance, float Average, float Good, float Perfect) WindowsAgainst(BowlingClass bowling) =>
        bowling.IsSpin() ? (2, 1, 1, 2) : (2.5f, 1.5f, 1.5f, 3);
}
