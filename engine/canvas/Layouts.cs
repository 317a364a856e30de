/*
 * Arranges child widgets in a row, a column or a grid. Each container answers two questions:
 * Measure says how large it would like to be, and Arrange places the children within the size it
 * actually got. Stack does the work for Row and Column, swapping the axes by isColumn. Every
 * setter reports LayoutChanged, because both answers depend on these values.
 */
using System.Numerics;

namespace Quorvale.Engine;

/// <summary>Where children stand across a row, or all of them along it.</summary>
public enum Lean { Start, Middle, End, Stretch }

/// <summary>Children one after the other. Without a size of its own it is as large as they are.</summary>
public abstract class Stack(SceneObject? parent, string name, bool isColumn) : Widget(parent, name)
{
    /// <summary>
    /// Read from the theme once, when the stack is made.
    /// </summary>
    private float gap = Theme.Current.Space.S;
    private Insets padding;
    private Lean across = Lean.Middle, along = Lean.Start;

    public float Gap { get => gap; set { gap = value; LayoutChanged(); } }
    public Insets Padding { get => padding; set { padding = value; LayoutChanged(); } }

    /// <summary>Across the direction: at its start (left or top), in the middle, at its end, or stretched.</summary>
    public Lean Across { get => across; set { across = value; LayoutChanged(); } }

    /// <summary>Where the children stand when they leave room.</summary>
    public Lean Along { get => along; set { along = value; LayoutChanged(); } }

    protected override Vector2 Measure(float width)
    {
        float length = 0, breadth = 0;
        var count = 0;
        // Zero stands for an unknown width; a stretching column then asks its children for their
        // own widths.
        var inner = width > 0 ? width - padding.Sum.X : 0;
        foreach (var child in LaidOut())
        {
            var wide = isColumn && across == Lean.Stretch && inner > 0 ? inner : child.DesiredWidth();
            var high = child.DesiredHeight(wide);
            length += isColumn ? high : wide;
            breadth = MathF.Max(breadth, isColumn ? wide : high);
            count++;
        }
        // Gaps lie only between children: lengths 100, 50 and 50 with a gap of 10 make 220, and an
        // empty stack has none.
        length += gap * Math.Max(0, count - 1);
        return (isColumn ? new Vector2(breadth, length) : new Vector2(length, breadth)) + padding.Sum;
    }

    protected override void Arrange()
    {
        var room = Actual - padding.Sum;
        var (deep, broad) = isColumn ? (room.Y, room.X) : (room.X, room.Y);
        float used = 0, shares = 0;
        var count = 0;
        foreach (var child in LaidOut())
        {
            used += Length(child, broad);
            shares += child.Grow;
            count++;
        }
        used += gap * Math.Max(0, count - 1);
        // Negative when the children need more than there is; those that grow then shrink by their
        // shares.
        var free = deep - used;
        // Growing children use up the free room, so Along counts only when none grows.
        var at = shares > 0 ? 0 : along switch { Lean.Middle => free / 2, Lean.End => free, _ => 0 };
        // With 60 free and three children, 30 is added to each of the two gaps, and the last child
        // ends at the far edge.
        var spread = along == Lean.Stretch && shares == 0 && count > 1 ? free / (count - 1) : 0;
        foreach (var child in LaidOut())
        {
            // With 100 free and Grow of 1 and 3, the children gain 25 and 75.
            var length = Length(child, broad) + (shares > 0 ? free * child.Grow / shares : 0);
            // A row asks for the height only now, because it can depend on the width that the
            // child finally gets.
            var breadth = across == Lean.Stretch ? broad : isColumn ? child.DesiredWidth() : child.DesiredHeight(length);
            var aside = across switch { Lean.Middle => (broad - breadth) / 2, Lean.End => broad - breadth, _ => 0 };
            if (isColumn) Put(child, padding.Left + aside, padding.Top + at, breadth, length);
            else Put(child, padding.Left + at, padding.Top + aside, length, breadth);
            at += length + gap + spread;
        }
        AnchorTheRest();
    }

    /// <summary>
    /// Both passes of Arrange use this, so the places add up to what was counted. In a column the
    /// height is asked for the width that the child will have.
    /// </summary>
    private float Length(Widget child, float broad) =>
        isColumn ? child.DesiredHeight(across == Lean.Stretch ? broad : child.DesiredWidth()) : child.DesiredWidth();
}

/// <summary>Children from left to right.</summary>
public class Row(SceneObject? parent, string name = "") : Stack(parent, name, isColumn: false);

/// <summary>Children from top to bottom.</summary>
public class Column(SceneObject? parent, string name = "") : Stack(parent, name, isColumn: true);

/// <summary>Children in rows of equal cells.</summary>
public sealed class Grid : Widget
{
    private Vector2 cell = new(Theme.Current.Canvas.Module), gap = new(Theme.Current.Space.S);
    private Insets padding;
    private int columns;

    public Grid(SceneObject? parent, int columns = 0, string name = "") : base(parent, name) => this.columns = columns;

    /// <summary>0: as many as find room.</summary>
    public int Columns { get => columns; set { columns = value; LayoutChanged(); } }

    /// <summary>Where a row lies that isn't full.</summary>
    public Lean LastRow { get; init; }

    public Vector2 Cell { get => cell; set { cell = value; LayoutChanged(); } }
    public Vector2 Gap { get => gap; set { gap = value; LayoutChanged(); } }
    public Insets Padding { get => padding; set { padding = value; LayoutChanged(); } }

    protected override Vector2 Measure(float width)
    {
        var count = LaidOut().Count();
        var across = Across(width, count);
        // Rounds up: seven children at three across need three rows, and none need no row.
        var rows = (count + across - 1) / Math.Max(across, 1);
        return new Vector2(across * (cell.X + gap.X) - gap.X, MathF.Max(0, rows * (cell.Y + gap.Y) - gap.Y)) + padding.Sum;
    }

    protected override void Arrange()
    {
        var across = Across(Actual.X, LaidOut().Count());
        // Centres the block of columns; where it is wider than the room, it starts at the padding
        // instead of left of it.
        var left = padding.Left + MathF.Max(0, (Actual.X - padding.Sum.X - (across * (cell.X + gap.X) - gap.X)) / 2);
        var (i, count) = (0, LaidOut().Count());
        foreach (var child in LaidOut())
        {
            // Seven children at three across leave one in the last row: two are missing, so it
            // moves by one cell, into the middle column. A full last row misses none, and every
            // Lean but Middle leaves the row at the left.
            var missing = LastRow == Lean.Middle && i / across == (count - 1) / across ? across - 1 - (count - 1) % across : 0;
            // The whole-number division comes first and gives the row.
            Put(child, left + (i % across + missing / 2f) * (cell.X + gap.X), padding.Top + i / across * (cell.Y + gap.Y), cell.X, cell.Y);
            i++;
        }
        AnchorTheRest();
    }

    /// <summary>
    /// A number of cells needs one gap fewer, so one gap is added to the room before dividing: 320
    /// with cells of 100 and gaps of 10 is 330 / 110 = 3. The extra half unit keeps a rounding
    /// error from costing a column. Without a known width all children stand in one row, and the
    /// result is at least 1, since callers divide by it.
    /// </summary>
    private int Across(float width, int count) => columns > 0 ? columns
        : width > 0 ? Math.Max(1, (int)((width - padding.Sum.X + gap.X + 0.5f) / (cell.X + gap.X)))
        : Math.Max(1, count);
}
