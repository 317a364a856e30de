using Quorvale.Engine;

namespace Quorvale;

/// <summary>What a batter can do with this ball.</summary>
public readonly record struct BatterStrength
{
    /// <summary>Power at the rim of the scope and in its middle, in percent.</summary>
    public float Rim { get; init; }

    public float Middle { get; init; }

    /// <summary>Share of the scope in which a shot has all of its power.</summary>
    public float FullCircle { get; init; }

    /// <summary>Factors of the scope's size and of the shot's power.</summary>
    public float ScopeSize { get; init; }

    public float Power { get; init; }

    /// <summary>Points of power beyond what his arm has.</summary>
    public float AddedPower { get; init; }

    /// <summary>Nobody hits harder than that: with the ball well in his scope, where he has all of his power.</summary>
    public float MostPower => MathF.Max(Middle, 100) * Power + AddedPower;

    /// <summary>Metres from the bat to the last moment that is not late; then those of the timing windows.</summary>
    public float Late { get; init; }

    public float Average { get; init; }
    public float Good { get; init; }
    public float Perfect { get; init; }

    /// <summary>So many degrees his shot may stray to either side.</summary>
    public float Stray { get; init; }

    /// <summary>Seconds for a metre of running.</summary>
    public float Pace { get; init; }

    public bool CanLift { get; init; }
    public bool CanStep { get; init; }
    public bool CanRun { get; init; }

    /// <summary>His own, before anything is at work.</summary>
    public static BatterStrength Of(Batsman batter, PhysicsSceneManager match)
    {
        var (own, bowler, table) = (batter.Attribute, match.CurrentBowler.GetMyBowllingClass, Tables.Get<BattingTable>("batting-controls"));
        var behind = -match.Delivery.GetBatsmanBowlerLevelDiff();
        var (late, average, good, perfect) = own.WindowsAgainst(bowler, -behind);
        // The first matches give a newcomer more time, but not against somebody whose device would not know of it.
        if (match.Exchange == null && match.Fixture.FirstMatches is { } number
            && DataContainer.Instance.balancingValueHolder.TimingValue(number, bowler.IsSpinBowlingClass()) is { } eased)
            (late, average, good, perfect) = (eased[0], eased[1], eased[2], eased[3]);
        var (rim, middle) = match.Fixture.mCurrentMatchType == MatchType.eFirstTraineeMatchOutdoor ? table.PowerInFirstMatch : own.mBattingScopeForcePercentage;
        return new BatterStrength
        {
            Rim = rim, Middle = middle, FullCircle = table.FullCircleBehind(behind), ScopeSize = 1, Power = 1,
            Late = late, Average = average, Good = good, Perfect = perfect,
            Stray = match.IsTutorial ? TutorialV2Controller.tutorialData.StrikerTechniqueAngle : own.mConeSize,
            Pace = own.GetRunningSpeed, CanLift = true, CanStep = true, CanRun = true,
        };
    }
}
