namespace Quorvale;

/// <summary>A batter's strength. It grows with his level; without a backend that says how, everybody is equally good.</summary>
public sealed class BattingAttribute
{
    private readonly TimingSpan pace = new(2.5f, 9, 33), spin = new(2, 6, 33);

    public BattingAttribute(CharacterFixedData legend, int level)
    {
        mCurrentCharUpgradeLevel = Math.Max(1, level);
        if (AttributeLevelValueHolder.SkillsOf(legend, level) is not { } skills || AttributeLevelValueHolder.Batting(skills.Timing) is not { } timing) return;
        var (power, technique, scope) = (AttributeLevelValueHolder.Batting(skills.Power)!, AttributeLevelValueHolder.Batting(skills.Technique)!,
            AttributeLevelValueHolder.Batting(skills.BattingScope)!);
        mPower = power.Power;
        (mConeSize, mConeSizeLengthPercentage) = (technique.ConeSize, technique.ConeSizeLengthPercentage);
        mBattingScopeForcePercentage = (scope.BattingScopeMinPercentage, scope.BattingScopeMaxPercentage);
        mTimingForceReducedByPercentage = timing.TimingForceReduced;
        pace = new TimingSpan(timing.FastZoneDistance, timing.FastZoneSize, timing.PerfectZoneSizeReduced);
        spin = new TimingSpan(timing.SpinZoneDistance, timing.SpinZoneSize, timing.PerfectZoneSizeReduced);
    }

    /// <summary>Limit of the shot's force in percent.</summary>
    public float mPower { get; } = 95;

    /// <summary>Share of the force that a mistimed shot loses, in percent.</summary>
    public float mTimingForceReducedByPercentage { get; } = 15;

    /// <summary>So many degrees a shot may stray to either side; and the length of its cone in percent.</summary>
    public float mConeSize { get; } = 12.5f;

    public float mConeSizeLengthPercentage { get; } = 80;

    /// <summary>Power at the rim of the scope and at its full-power circle, in percent.</summary>
    public (float Rim, float Middle) mBattingScopeForcePercentage { get; } = (60, 100);

    public int mCurrentCharUpgradeLevel { get; }

    /// <summary>Seconds a batter needs for a metre of running.</summary>
    public float GetRunningSpeed { get; set; } = 0.15f;

    /// <summary>The timing windows in metres along the pitch, against one kind of bowling.</summary>
    /// <param name="levelsAhead">The batter's level minus the bowler's: whoever is behind finds the perfect moment less easily.</param>
    public (float Distance, float Average, float Good, float Perfect) WindowsAgainst(BowlingClass bowling, int levelsAhead)
    {
        var span = bowling.IsSpinBowlingClass() ? spin : pace;
        var loss = levelsAhead < 0 ? LossOf(-levelsAhead) / 100 : 0;
        var (perfect, other) = (span.Size * span.PerfectShare / 100, span.Size * (100 - span.PerfectShare) / 400);
        return (span.Distance, other * (1 + loss), other * (1 + loss), perfect * MathF.Max(1 - loss, 0));
    }

    /// <summary>Percent that the perfect window loses, from one level behind to fourteen.</summary>
    private static float LossOf(int levelsBehind)
    {
        if (DataContainer.Instance.toursData.TunedBy is not { } tour) return 0;
        var (least, most) = (tour.BatsmanPerfectTimeReduceLevelDiffMin, tour.BatsmanPerfectTimeReduceLevelDiffMax);
        return least + (levelsBehind - 1) / 13f * (most - least);
    }

    /// <param name="Distance">From where bat and ball meet to the last moment that is not late.</param>
    /// <param name="Size">From average to average.</param>
    /// <param name="PerfectShare">Percent of the size; the good and the average windows share the rest.</param>
    private readonly record struct TimingSpan(float Distance, float Size, float PerfectShare);
}
