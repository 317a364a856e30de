using System.Numerics;

namespace Quorvale.Engine;

/// <summary>
/// A world in which one sphere moves and all else stands still or only tells of it. The same throw ends on the same bits,
/// here and on every other machine.
/// </summary>
public sealed class PhysicsWorld(string name)
{
    /// <summary>So near counts as touching.</summary>
    internal const float Skin = 0.0005f;

    private const int MostBouncesInStep = 5;

    // Replaced, never changed: a step that runs goes on with the colliders that it began with.
    private Collider[] colliders = [];
    private SphereBody? body;

    public string Name => name;
    public Vector3 Gravity { get; set; } = new(0, -9.81f, 0);

    /// <summary>A push, in metres a second, that brakes a ball half as much as the same push would in rolling.</summary>
    private const float HardLanding = 50;

    /// <summary>What lands more slowly than this does not bounce any more.</summary>
    public float LeastBounce { get; set; } = 0.6f;

    /// <summary>Stepped with the game's fixed steps; else only by <see cref="Step"/>.</summary>
    public bool IsRunning { get; set; }

    public void Step(float seconds)
    {
        if (body is not { } ball || !ball.Collides) return;
        var all = colliders;
        foreach (var collider in all) collider.Refresh();
        if (ball.IsKinematic)
        {
            var from = ball.LastPosition;
            ball.LastPosition = ball.Position;
            Pass(ball, all, from, ball.Position - from);
            return;
        }
        ball.Velocity = (ball.Velocity + Gravity * seconds) * MathF.Max(1 - ball.Drag * seconds, 0);
        Move(ball, all, seconds);
        ball.LastPosition = ball.Position;
    }

    /// <summary>The first shape of a layer that a line from one point to another meets, triggers included.</summary>
    public Collider? LineCast(Vector3 from, Vector3 to, string layer)
    {
        var move = to - from;
        var length = Exact.Length(move);
        if (length < 1e-6f) return null;
        var (least, most) = (Vector3.Min(from, to), Vector3.Max(from, to));
        Collider? first = null;
        var nearest = 2f;
        foreach (var collider in colliders)
        {
            if (collider.LayerName != layer) continue;
            collider.Refresh();
            if (!collider.CanTouch(least, most)) continue;
            var along = collider.DistanceTo(from, out _) <= 0 ? 0 : collider.Sweep(from, move, length, 0, out _);
            if (along >= nearest) continue;
            (first, nearest) = (collider, along);
        }
        return first;
    }

    internal void Add(Collider collider) => colliders = [.. colliders, collider];
    internal void Remove(Collider collider) => colliders = colliders.Where(other => !ReferenceEquals(other, collider)).ToArray();

    internal void Enter(SphereBody newBody)
    {
        if (body is { } other && !ReferenceEquals(other, newBody))
            throw new InvalidOperationException($"{other.Name} already moves in the world {name}; {newBody.Name} needs another.");
        body = newBody;
    }

    internal void Leave(SphereBody oldBody)
    {
        if (ReferenceEquals(body, oldBody)) body = null;
    }

    private void Move(SphereBody ball, Collider[] all, float seconds)
    {
        var at = ball.Position;
        for (var bounce = 0; bounce < MostBouncesInStep && seconds > 0; bounce++)
        {
            var move = ball.Velocity * seconds;
            var along = FirstSolid(ball, all, at, move, out var solid, out var normal);
            var travelled = solid == null ? move : move * along;
            Pass(ball, all, at, travelled);
            at += travelled;
            if (solid == null) break;
            seconds *= 1 - along;
            at += normal * MathF.Max(ball.Radius - solid.DistanceTo(at, out _), 0);
            ball.Position = at;
            BounceOff(ball, solid, normal);
            solid.RaiseHit(ball);
            // A callback may have caught the ball or put it elsewhere.
            if (ball.IsKinematic || ball.Position != at) return;
        }
        ball.Position = at;
    }

    private static float FirstSolid(SphereBody ball, Collider[] all, Vector3 from, Vector3 move, out Collider? solid, out Vector3 normal)
    {
        (solid, normal) = (null, default);
        var length = Exact.Length(move);
        if (length < 1e-9f) return 2;
        var reach = new Vector3(ball.Radius + Skin);
        var (least, most) = (Vector3.Min(from, from + move) - reach, Vector3.Max(from, from + move) + reach);
        var nearest = 2f;
        foreach (var collider in all)
        {
            if (collider.IsTrigger || !collider.CanTouch(least, most)) continue;
            var along = collider.Sweep(from, move, length, ball.Radius, out var facing);
            if (along >= nearest) continue;
            (solid, normal, nearest) = (collider, facing, along);
        }
        return nearest;
    }

    /// <summary>Tells the triggers on the way, in the order in which they are met.</summary>
    private void Pass(SphereBody ball, Collider[] all, Vector3 from, Vector3 move)
    {
        var length = Exact.Length(move);
        var to = from + move;
        var reach = new Vector3(ball.Radius + Skin);
        var (least, most) = (Vector3.Min(from, to) - reach, Vector3.Max(from, to) + reach);
        var after = -1f;
        while (true)
        {
            Collider? next = null;
            var nearest = 2f;
            foreach (var collider in all)
            {
                if (!collider.IsTrigger || collider.HoldsBody || !ReferenceEquals(collider.World, this) || !collider.CanTouch(least, most)) continue;
                var along = collider.DistanceTo(from, out _) <= ball.Radius ? 0
                    : length < 1e-9f ? 2
                    : collider.Sweep(from, move, length, ball.Radius, out _);
                if (along >= nearest || along < after) continue;
                (next, nearest) = (collider, along);
            }
            if (next == null) break;
            next.HoldsBody = true;
            after = nearest;
            ball.Position = from + move * nearest;
            var there = ball.Position;
            next.RaiseEntered(ball);
            if (ball.Position != there) return;
        }
        ball.Position = to;
        foreach (var collider in all)
            if (collider.HoldsBody && collider.DistanceTo(to, out _) > ball.Radius + Skin) collider.HoldsBody = false;
    }

    private void BounceOff(SphereBody ball, Collider solid, Vector3 normal)
    {
        var (velocity, spin) = (ball.Velocity, ball.Spin);
        Bounce(ref velocity, ref spin, ball.Radius, ball.Surface, solid.Surface, normal, LeastBounce);
        (ball.Velocity, ball.Spin) = (velocity, spin);
    }

    /// <summary>Bounce, grip and rolling of a ball of even weight. Whoever wants to foresee a ball reckons with the same.</summary>
    public static void Bounce(ref Vector3 velocity, ref Vector3 spin, float radius, PhysicsSurface a, PhysicsSurface b, Vector3 normal, float leastBounce)
    {
        var into = -Exact.Dot(velocity, normal);
        if (into <= 0) return;
        var bounce = into < leastBounce ? 0 : (a.Bounce + b.Bounce) / 2;
        var push = into * (1 + bounce);
        velocity += normal * push;

        // Where it touches, the ball slides by its speed and its spin; grip takes that away as far as the push allows.
        var arm = normal * -radius;
        var slide = velocity + Exact.Cross(spin, arm);
        slide -= normal * Exact.Dot(slide, normal);
        var slip = Exact.Length(slide);
        if (slip > 1e-6f)
        {
            var grip = MathF.Min(slip * 2 / 7, MathF.Min(a.Friction, b.Friction) * push);
            var pull = slide * (-grip / slip);
            velocity += pull;
            spin += Exact.Cross(arm, pull) * (2.5f / (radius * radius));
        }

        var along = velocity - normal * Exact.Dot(velocity, normal);
        var speed = Exact.Length(along);
        if (speed < 1e-6f) return;
        // The ground gives way only so far: a landing brakes the ball less than as much weight that rolls.
        var kept = MathF.Max(1 - (a.Rolling + b.Rolling) * push / (1 + push / HardLanding) / speed, 0);
        velocity += along * (kept - 1);
        spin *= kept;
    }
}
