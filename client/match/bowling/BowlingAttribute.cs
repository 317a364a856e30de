using System.Numerics;

namespace Quorvale;

/// <summary>A bowler's strength. It grows with his level; without a backend that says how, all bowlers of a class are equally good.</summary>
public sealed class BowlingAttribute
{
    public BowlingAttribute(CharacterFixedData legend, int level)
    {
        mCurrentCharUpgradeLevel = Math.Max(1, level);
        var isSpin = legend.mBowlingClass.IsSpinBowlingClass();
        if (AttributeLevelValueHolder.SkillsOf(legend, level) is { } skills && AttributeLevelValueHolder.Bowling(skills.Speed) is { } speed)
        {
            var turn = AttributeLevelValueHolder.Bowling(skills.Turn)!;
            mBowlingSpeed = isSpin ? new(speed.SpinnerMin, speed.SpinnerMax) : new(speed.FastMin, speed.FastMax);
            mSwing = isSpin ? turn.SpinnerSwing : turn.FastSwing;
            mSpin = isSpin ? new(turn.SpinnerSpinDominant, turn.SpinnerSpinNonDominant) : new(turn.FastSeamDominant, turn.FastSeamNonDominant);
            mPitchMarkerSize = AttributeLevelValueHolder.Bowling(skills.PitchMarkerSize)!.PitchMarkerSize;
            mWhiteDotVisibility = AttributeLevelValueHolder.Bowling(skills.WhiteBallVisibility)!.WhiteDotVisibility;
            GetCurrentTurnLevelIndex = (int)MathF.Round(Math.Clamp(skills.Turn, 10, 100) / 10f);
        }
        else
        {
            mBowlingSpeed = isSpin ? new(0.057f, 0.046f) : new(0.036f, 0.027f);
            mSwing = legend.mBowlingClass == BowlingClass.eSwingSpecialists ? 0.4f : 0.1f;
            mSpin = isSpin ? new(6, 4) : new(2, 1.5f);
        }
        mBowlingSpeedForUI = new(Shown(mBowlingSpeed.X), Shown(mBowlingSpeed.Y));
    }

    /// <summary>Seconds per metre at an empty (x) and at a full (y) speed meter.</summary>
    public Vector2 mBowlingSpeed { get; }

    /// <summary>The same in kilometres an hour.</summary>
    public Vector2 mBowlingSpeedForUI { get; }

    public float mSwing { get; }

    /// <summary>Shown turn to the bowler's own side (x) and to the other (y).</summary>
    public Vector2 mSpin { get; }

    public float mPitchMarkerSize { get; } = 1;

    /// <summary>Depth of the ball from which on the batter sees where it will come.</summary>
    public float mWhiteDotVisibility { get; } = 6;

    public float mWhiteDotOffset => 100;
    public int mCurrentCharUpgradeLevel { get; }

    /// <summary>The level of his meter, from 1 to 10.</summary>
    public int GetCurrentTurnLevelIndex { get; } = 1;

    /// <summary>Kilometres an hour, as bowler and batter read them.</summary>
    public static float Shown(float secondsPerMetre) => 75 + (Delivery.SlowestBall - secondsPerMetre)
        / (Delivery.SlowestBall - Delivery.FastestBall) * 85;
}
