using System.Numerics;

namespace Quorvale.Engine;

// Where an object stands. The world is left-handed: x right, y up, z forward; positive yaw turns clockwise seen from above.
public partial class SceneObject
{
    private Vector3 localPosition;
    private Quaternion localRotation = Quaternion.Identity;
    private Vector3 localScale = Vector3.One;
    private Matrix4x4 world = Matrix4x4.Identity;
    private bool moved = true;

    /// <summary>What it stands on: its place, turn and size are counted from there.</summary>
    private SceneObject? Base => IsOverScreen ? null : Parent;

    /// <summary>A sheet over the screen belongs to its parent, but stays where it is while that one moves and turns, as a camera does.</summary>
    private protected bool IsOverScreen { get; set; }

    /// <summary>Counts up with every change of place, so that others can tell cheaply whether something moved.</summary>
    public int MoveCount { get; private set; }

    public Vector3 LocalPosition
    {
        get { Settle(); return localPosition; }
        set { Settle(); localPosition = value; MarkMoved(); PlacedByHand(); }
    }

    public Quaternion LocalRotation { get => localRotation; set { localRotation = value; MarkMoved(); } }
    public Vector3 LocalScale { get => localScale; set { localScale = value; MarkMoved(); } }

    /// <summary>Degrees about x, y and z, read back in [0, 360); applied z first, then x, then y.</summary>
    public Vector3 LocalEuler { get => Angles.ToEuler(localRotation); set => LocalRotation = Angles.FromEuler(value); }

    public Vector3 Euler { get => Angles.ToEuler(Rotation); set => Rotation = Angles.FromEuler(value); }

    /// <summary>Row vectors: a point of this object times this matrix is its place in the world.</summary>
    public Matrix4x4 World
    {
        get
        {
            Settle();
            if (!moved) return world;
            world = Matrix4x4.CreateScale(localScale) * Matrix4x4.CreateFromQuaternion(localRotation);
            world.Translation = localPosition;
            if (Base is { } under) world *= under.World;
            moved = false;
            return world;
        }
    }

    public Vector3 Position
    {
        get => World.Translation;
        set => LocalPosition = Base is { } under ? under.ToLocal(value) : value;
    }

    public Quaternion Rotation
    {
        get => Base is { } under ? Quaternion.Normalize(under.Rotation * localRotation) : localRotation;
        set => LocalRotation = Base is { } under ? Quaternion.Normalize(Quaternion.Inverse(under.Rotation) * value) : value;
    }

    public Vector3 WorldScale => Base is { } under ? under.WorldScale * localScale : localScale;

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 ToWorld(Vector3 point) => Vector3.Transform(point, World);

    public Vector3 ToLocal(Vector3 point) => Matrix4x4.Invert(World, out var inverse) ? Vector3.Transform(point, inverse) : Vector3.Zero;

    public void LookAt(Vector3 target) => Rotation = Angles.Look(target - Position, Rotation);

    /// <summary>Called before a place is read: what is laid out by its parent takes its place now.</summary>
    private protected virtual void Settle() { }

    /// <summary>Called when a place was set from outside.</summary>
    private protected virtual void PlacedByHand() { }

    private protected void PlaceByLayout(Vector3 position)
    {
        if (localPosition == position) return;
        localPosition = position;
        MarkMoved();
    }

    private protected void MarkMoved()
    {
        MoveCount++;
        if (moved && children.Count == 0) return;
        moved = true;
        foreach (var child in children)
            if (!child.IsOverScreen) child.MarkMoved();
    }
}
