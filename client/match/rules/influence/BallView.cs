using System.Numerics;

namespace Quorvale;

/// <summary>What the batter sees of a ball before he has hit it, and what the pitch shows.</summary>
public readonly record struct BallView()
{
    /// <summary>The mark where it will pitch.</summary>
    public bool Marker { get; init; } = true;

    /// <summary>How well he sees the red ball that tells where it will arrive, from 0 to 1.</summary>
    public float Dot { get; init; } = 1;

    /// <summary>It comes out of nothing, and grows on its way.</summary>
    public bool DotGrows { get; init; }

    /// <summary>It stands where the ball will be, and not where it would be if it went straight on.</summary>
    public bool DotKnowsWay { get; init; }

    /// <summary>What he sees is not what comes, or not all of it: he has to guess.</summary>
    public bool Deceives { get; init; }

    /// <summary>Places of red balls that nobody bowls.</summary>
    public Vector3? FalseDot { get; init; }

    public Vector3? OtherFalseDot { get; init; }

    /// <summary>The scope tells how hard the shot would be.</summary>
    public bool ReadsPower { get; init; } = true;

    /// <summary>An arrow at the red ball says which way it will go.</summary>
    public bool Arrow { get; init; }

    /// <summary>He sees when a hit would be perfect, however long he has played.</summary>
    public bool Timing { get; init; }

    /// <summary>The map shows where the field stands.</summary>
    public bool Map { get; init; } = true;

    /// <summary>The pitch may show its lengths.</summary>
    public bool Lengths { get; init; } = true;

    /// <summary>Metres of his shot that he sees on the grass.</summary>
    public float AimLength { get; init; }

    /// <summary>His aim is sure: it stands out.</summary>
    public bool AimIsSure { get; init; }

    /// <summary>The better his technique, the farther he sees his shot.</summary>
    public static BallView Of(PhysicsSceneManager match) =>
        new() { AimLength = LongestAim * (match.mBatsmanManager.mStrikerBatsman?.Attribute.mConeSizeLengthPercentage ?? 100) / 100 };

    private const float LongestAim = 16;
}
