using System.Numerics;

namespace Quorvale.Engine;

/// <summary>The one thing that moves in a world by itself. Its object is where it is.</summary>
public sealed class SphereBody : Component
{
    private PhysicsWorld? world;

    public PhysicsWorld World
    {
        get => world ??= Game.Service<Physics>().Main;
        set
        {
            if (ReferenceEquals(world, value)) return;
            if (IsLive) world?.Leave(this);
            world = value;
            if (IsLive) value.Enter(this);
        }
    }

    public float Radius { get; set; } = 0.5f;

    /// <summary>Share of the speed that the air takes in a second.</summary>
    public float Drag { get; set; }

    public PhysicsSurface Surface { get; set; } = PhysicsSurface.Plain;

    /// <summary>Moved by the game alone: it neither falls nor bounces, but triggers still notice it.</summary>
    public bool IsKinematic { get; set; }

    /// <summary>Without it the body passes through everything unnoticed.</summary>
    public bool Collides { get; set; } = true;

    public Vector3 Velocity { get; set; }

    /// <summary>Turns in radians a second, about the axis that it points along.</summary>
    public Vector3 Spin { get; set; }

    internal Vector3 LastPosition { get; set; }

    /// <summary>A push on a body of one kilogram.</summary>
    public void AddImpulse(Vector3 impulse) => Velocity += impulse;

    public void Stop() => Velocity = Spin = Vector3.Zero;

    protected internal override void OnEnabled()
    {
        LastPosition = Position;
        World.Enter(this);
    }

    protected internal override void OnDisabled() => World.Leave(this);
}
