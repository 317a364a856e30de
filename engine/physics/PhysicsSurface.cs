namespace Quorvale.Engine;

/// <summary>How something answers to touch.</summary>
/// <param name="Friction">Of two that touch, the smoother decides.</param>
/// <param name="Bounce">Of two that touch, the mean counts.</param>
/// <param name="Rolling">How much it holds back what rolls on it, as a share of the weight.</param>
public sealed record PhysicsSurface(float Friction = 0.6f, float Bounce = 0.4f, float Rolling = 0.05f)
{
    public static PhysicsSurface Plain { get; } = new();
}
