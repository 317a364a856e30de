using System.Numerics;

namespace Quorvale;

/// <summary>What one fielder could do about the ball, and what it would take.</summary>
public readonly record struct Candidate(int Who, AnimIdForBowlerAndFielder Attempt, bool Mirror, BallForwardDir From, Vector3 Start, float Yaw,
    float Running, float Total);

/// <summary>Somebody could meet the ball there, at that moment.</summary>
/// <param name="Index">The foreseen point.</param>
/// <param name="Seconds">From the bat.</param>
public readonly record struct Interception(Candidate By, Vector3 Point, int Index, float Seconds, bool IsGrounded)
{
    /// <summary>Seconds that he has to spare; below zero his hands have to hurry.</summary>
    public float Slack => Seconds - By.Total;
}

/// <summary>Who goes for the ball in a chase if nobody better does.</summary>
public sealed class SecondChoices
{
    /// <summary>He is below a ball that comes down, but with hardly any time to reach for it.</summary>
    public Interception? HalfChance { get; set; }

    /// <summary>The keeper, far from the stumps at which he should wait for the throw.</summary>
    public Interception? Keeper { get; set; }
}
