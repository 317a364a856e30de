namespace Quorvale.Engine;

/// <summary>The game's worlds. The main one moves with the game's fixed steps while it runs; others are stepped by whoever made them.</summary>
public sealed class Physics : GameSystem
{
    public PhysicsWorld Main { get; } = new("Main");

    public override void FixedStep()
    {
        if (Main.IsRunning) Main.Step(Time.FixedDelta);
    }
}
