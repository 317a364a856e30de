using System.Numerics;

namespace Quorvale.Engine;

/// <summary>
/// A shape that stands in a world: something to bounce off, or a trigger that only tells. It follows its object, with its size.
/// </summary>
public abstract class Collider : Component
{
    private PhysicsWorld? world;
    private int seenMove = -1;

    private protected Frame Place;
    private protected Vector3 Least, Most;

    /// <summary>The world it stands in; the main one unless said. It can change at any time, even from a callback of a step.</summary>
    public PhysicsWorld World
    {
        get => world ??= Game.Service<Physics>().Main;
        set
        {
            if (ReferenceEquals(world, value)) return;
            if (IsLive) world?.Remove(this);
            world = value;
            if (IsLive) value.Add(this);
        }
    }

    public bool IsTrigger { get; set; }
    public PhysicsSurface Surface { get; set; } = PhysicsSurface.Plain;

    /// <summary>Groups shapes for <see cref="PhysicsWorld.LineCast"/>.</summary>
    public string LayerName { get; set; } = "";

    /// <summary>A body has come into the trigger. Raised within the step, with the body where it touches.</summary>
    public event Action<SphereBody>? Entered;

    /// <summary>A body has bounced off. Raised within the step, after its velocity has changed.</summary>
    public event Action<SphereBody>? Hit;

    internal bool HoldsBody { get; set; }

    internal void RaiseEntered(SphereBody body) => Guard(Entered, body);
    internal void RaiseHit(SphereBody body) => Guard(Hit, body);

    protected internal override void OnEnabled() => World.Add(this);

    protected internal override void OnDisabled()
    {
        HoldsBody = false;
        World.Remove(this);
    }

    /// <summary>Takes in where the object is now, if it has moved.</summary>
    internal void Refresh()
    {
        if (seenMove == Object.MoveCount) return;
        seenMove = Object.MoveCount;
        Place = Frame.Of(Object);
        Fit(Object.WorldScale);
    }

    internal bool CanTouch(Vector3 least, Vector3 most) =>
        least.X <= Most.X && most.X >= Least.X && least.Z <= Most.Z && most.Z >= Least.Z && least.Y <= Most.Y && most.Y >= Least.Y;

    /// <summary>Distance from a point to the surface, negative inside, and the way out from there.</summary>
    internal abstract float DistanceTo(Vector3 point, out Vector3 normal);

    /// <summary>
    /// How far along a move a sphere first touches: 0 to 1, or 2 when it does not. It steps ahead by the free distance, so that
    /// nothing is too thin or too fast to be met.
    /// </summary>
    internal virtual float Sweep(Vector3 from, Vector3 move, float length, float radius, out Vector3 normal)
    {
        var along = 0f;
        normal = default;
        for (var tries = 0; tries < 32; tries++)
        {
            var free = DistanceTo(from + move * along, out normal) - radius;
            if (free < PhysicsWorld.Skin) return Exact.Dot(move, normal) < 0 ? along : 2;
            along += free / length;
            if (along > 1) return 2;
        }
        return 2;
    }

    /// <summary>The shape itself has changed, not its place.</summary>
    private protected void Resize() => seenMove = -1;

    /// <summary>Works out the size and the box around the shape.</summary>
    private protected abstract void Fit(Vector3 scale);

    private protected void Surround(Vector3 half)
    {
        var reach = new Vector3(
            MathF.Abs(Place.Right.X) * half.X + MathF.Abs(Place.Up.X) * half.Y + MathF.Abs(Place.Forward.X) * half.Z,
            MathF.Abs(Place.Right.Y) * half.X + MathF.Abs(Place.Up.Y) * half.Y + MathF.Abs(Place.Forward.Y) * half.Z,
            MathF.Abs(Place.Right.Z) * half.X + MathF.Abs(Place.Up.Z) * half.Y + MathF.Abs(Place.Forward.Z) * half.Z);
        (Least, Most) = (Place.Middle - reach, Place.Middle + reach);
    }
}
