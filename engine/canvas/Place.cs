using System.Numerics;

namespace Quorvale.Engine;

/// <summary>
/// Where a widget hangs in its parent. Distances from an edge or corner count inwards, from a middle to the right and up.
/// A width or height of 0 is the widget's own: that of its text, its children or its style.
/// </summary>
public readonly record struct Place(Vector2 AnchorMin, Vector2 AnchorMax, Vector2 Pivot, Vector2 At, Vector2 Size)
{
    public static Place TopLeft(float x = 0, float y = 0, float width = 0, float height = 0) => Point(0, 1, x, -y, width, height);
    public static Place Top(float y = 0, float width = 0, float height = 0, float x = 0) => Point(0.5f, 1, x, -y, width, height);
    public static Place TopRight(float x = 0, float y = 0, float width = 0, float height = 0) => Point(1, 1, -x, -y, width, height);
    public static Place Left(float x = 0, float width = 0, float height = 0, float y = 0) => Point(0, 0.5f, x, y, width, height);
    public static Place Centre(float x = 0, float y = 0, float width = 0, float height = 0) => Point(0.5f, 0.5f, x, y, width, height);
    public static Place Right(float x = 0, float width = 0, float height = 0, float y = 0) => Point(1, 0.5f, -x, y, width, height);
    public static Place BottomLeft(float x = 0, float y = 0, float width = 0, float height = 0) => Point(0, 0, x, y, width, height);
    public static Place Bottom(float y = 0, float width = 0, float height = 0, float x = 0) => Point(0.5f, 0, x, y, width, height);
    public static Place BottomRight(float x = 0, float y = 0, float width = 0, float height = 0) => Point(1, 0, -x, y, width, height);

    /// <summary>All of the parent, but for these margins.</summary>
    public static Place Fill(float left = 0, float top = 0, float right = 0, float bottom = 0) => new(
        Vector2.Zero, Vector2.One, new(0.5f), new((left - right) / 2, (bottom - top) / 2), new(-left - right, -top - bottom));

    public static Place Fill(float margin) => Fill(margin, margin, margin, margin);

    /// <summary>A strip along an edge, as long as the parent is wide or high.</summary>
    public static Place AlongTop(float height, float y = 0, float left = 0, float right = 0) => new(
        new(0, 1), Vector2.One, new(0.5f, 1), new((left - right) / 2, -y), new(-left - right, height));

    public static Place AlongBottom(float height, float y = 0, float left = 0, float right = 0) => new(
        Vector2.Zero, new(1, 0), new(0.5f, 0), new((left - right) / 2, y), new(-left - right, height));

    public static Place AlongLeft(float width, float x = 0, float top = 0, float bottom = 0) => new(
        Vector2.Zero, new(0, 1), new(0, 0.5f), new(x, (bottom - top) / 2), new(width, -top - bottom));

    public static Place AlongRight(float width, float x = 0, float top = 0, float bottom = 0) => new(
        new(1, 0), Vector2.One, new(1, 0.5f), new(-x, (bottom - top) / 2), new(width, -top - bottom));

    /// <summary>The same place with another pivot: the point that stands at the given distance, and about which the widget turns and grows.</summary>
    public Place About(float x, float y) => this with { Pivot = new(x, y) };

    private static Place Point(float anchorX, float anchorY, float x, float y, float width, float height) =>
        new(new(anchorX, anchorY), new(anchorX, anchorY), new(anchorX, anchorY), new(x, y), new(width, height));
}

/// <summary>Room between a container's edge and its children.</summary>
public readonly record struct Insets(float Left, float Top, float Right, float Bottom)
{
    public Insets(float all) : this(all, all, all, all) { }
    public Insets(float sides, float ends) : this(sides, ends, sides, ends) { }
    public Vector2 Sum => new(Left + Right, Top + Bottom);
    public static implicit operator Insets(float all) => new(all);
}

/// <summary>A box about a widget's pivot, y up.</summary>
public readonly record struct Bounds(Vector2 Min, Vector2 Max)
{
    public Vector2 Size => Max - Min;
    public Vector2 Middle => (Min + Max) / 2;
    public bool Contains(Vector2 point) => point.X >= Min.X && point.Y >= Min.Y && point.X <= Max.X && point.Y <= Max.Y;
}
