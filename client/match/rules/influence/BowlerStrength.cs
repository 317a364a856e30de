using System.Numerics;

namespace Quorvale;

/// <summary>What a bowler can do with this ball.</summary>
public readonly record struct BowlerStrength
{
    /// <summary>Seconds a metre of his fastest ball, and the same in kilometres an hour as players read it.</summary>
    public float Fastest { get; init; }

    public float FastestShown { get; init; }

    /// <summary>Points on top of what the meter says, beyond its end too.</summary>
    public float AddedSpeed { get; init; }

    /// <summary>Degrees that his ball turns his own way and the other way.</summary>
    public float Turn { get; init; }

    public float OtherTurn { get; init; }

    /// <summary>Factor of the bounce.</summary>
    public float Bounce { get; init; }

    /// <summary>Factor of the skid; above 1 a ball that would not skid does so a little.</summary>
    public float Skid { get; init; }

    /// <summary>Depth of the ball from which on the batter sees where it will arrive.</summary>
    public float DotSeenFrom { get; init; }

    /// <summary>He can overstep, and he has a variation ball.</summary>
    public bool NoBalls { get; init; }

    public bool Variations { get; init; }

    /// <summary>Where the ball may pitch: half the width, and the depths nearest to him and to the batter. Nothing leaves him all of the pitch.</summary>
    public Vector3? Reach { get; init; }

    /// <summary>Where across the pitch the computer lets it come past the batter; nothing lets it choose.</summary>
    public float? Line { get; init; }

    /// <summary>Seconds that he waits before he sets off.</summary>
    public float Waits { get; init; }

    /// <summary>Somebody comes from the other side of the wicket too.</summary>
    public bool BothSides { get; init; }

    /// <summary>What becomes of a ball that skids by itself so much.</summary>
    public float WithSkid(float own) => Skid <= 1 ? own : Math.Clamp(own == 0 ? 0.06f : own + MathF.Abs(own) * (Skid - 1), -0.3f, 0.3f);

    /// <summary>His own, before anything is at work.</summary>
    public static BowlerStrength Of(PhysicsSceneManager match)
    {
        var own = match.mFielderManager.mCurrentBowler!.Attribute;
        return new BowlerStrength
        {
            Fastest = own.mBowlingSpeed.Y, FastestShown = own.mBowlingSpeedForUI.Y, Turn = own.mSpin.X, OtherTurn = own.mSpin.Y,
            Bounce = 1, Skid = 1, DotSeenFrom = DotFor(match) ?? own.mWhiteDotVisibility, NoBalls = !match.IsTutorial, Variations = true,
        };
    }

    /// <summary>Whoever learns to bat or practises sees it from the first moment, whoever bowls.</summary>
    private static float? DotFor(PhysicsSceneManager match) => !match.IsBatting ? null : match.Fixture.mCurrentMatchType switch
    {
        MatchType.eTutorialMatch => 17,
        MatchType.ePracticeModeMatch or MatchType.eFirstTraineeMatchOutdoor or MatchType.eLocalBotMatchOutdoor_BotBatFirst or MatchType.eLocalBotMatchIndoor
            or MatchType.eLocalBotMatchOutdoor_PlayerBatFirst => 40,
        MatchType.eOnlineBotMatch when match.Fixture.GetCurrentMatchCount is > 0 and < 6 && RemoteConfigService.Instance.RemoteConfigData.MatchState => 30,
        _ => null,
    };
}
