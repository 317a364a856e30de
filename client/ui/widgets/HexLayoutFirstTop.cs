/*
 * Counts settles how many rows and columns the children take, and ContentWidth and ContentHeight
 * turn such numbers into the size of the whole comb; Measure and Arrange both build on them.
 * Fitting solves the same size formulas for the count, and Arrange repeats their steps from cell
 * to cell, so a change to the spacing rules must be made in all of these places. Setters ask for a
 * new layout only when the value differs.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Children in a honeycomb. Flat-topped cells stand in columns, every other half a cell higher; pointed ones in rows, every other half a cell further right.
/// </summary>
public sealed class HexLayoutFirstTop(SceneObject? parent) : Widget(parent, "honeycomb")
{
    public enum Axis { Horizontal, Vertical }
    public enum ConstraintType { Flexible, FixedRow, FixedColumn }

    /// <summary>
    /// Half the square root of 3: a hexagon's width between two flat sides, as a share of its width
    /// from corner to corner.
    /// </summary>
    private const float Narrow = 0.8660254f;

    private float circumradius = 50;
    private Vector2 spacing = new(20);
    private Axis startAxis, cellOrientation;
    private ConstraintType constraint;
    private int constraintCount = 10;
    private Insets padding;

    /// <summary>From a cell's middle to its corners.</summary>
    public float Circumradius { get => circumradius; set => Change(ref circumradius, value); }

    public Vector2 Spacing { get => spacing; set => Change(ref spacing, value); }
    public Axis StartAxis { get => startAxis; set => Change(ref startAxis, value); }

    /// <summary>Horizontal: flat on top; vertical: pointed.</summary>
    public Axis CellOrientation { get => cellOrientation; set => Change(ref cellOrientation, value); }

    public ConstraintType Constraint { get => constraint; set => Change(ref constraint, value); }
    /// <summary>
    /// At least 1, because Counts divides by it.
    /// </summary>
    public int ConstraintCount { get => constraintCount; set => Change(ref constraintCount, Math.Max(1, value)); }
    public Insets Padding { get => padding; set => Change(ref padding, value); }

    private bool IsFlat => cellOrientation == Axis.Horizontal;
    public Vector2 CellSize => IsFlat ? new Vector2(2, 2 * Narrow) * circumradius : new Vector2(2 * Narrow, 2) * circumradius;
    /// <summary>
    /// Decides whether the limit found in Counts stands for rows or columns. A flexible comb limits
    /// the direction that startAxis fills first.
    /// </summary>
    public bool ConstraintIsRowCount => constraint == ConstraintType.FixedRow || (constraint == ConstraintType.Flexible && startAxis == Axis.Vertical);

    /// <summary>
    /// Flat columns interlock, so each adds three quarters of a cell: three columns of 100 with
    /// gaps of 20 take 25 + 95 * 3 - 20 = 290. Pointed rows are shifted sideways, so half a step is
    /// added instead, even for a single row.
    /// </summary>
    public float ContentWidth(int columns) => columns < 1 ? 0 : MathF.Max(0, IsFlat
        ? CellSize.X * 0.25f + (0.75f * CellSize.X + spacing.X) * columns - spacing.X
        : (CellSize.X + spacing.X) * 0.5f + (CellSize.X + spacing.X) * columns - spacing.X);

    public float ContentHeight(int rows) => rows < 1 ? 0 : MathF.Max(0, IsFlat
        ? (CellSize.Y + spacing.Y) * 0.5f + (CellSize.Y + spacing.Y) * rows - spacing.Y
        : CellSize.Y * 0.25f + (0.75f * CellSize.Y + spacing.Y) * rows - spacing.Y);

    public (int Rows, int Columns) Counts(int children, Vector2 room)
    {
        var most = Math.Min(constraint == ConstraintType.Flexible ? Fitting(room) : constraintCount, children);
        if (most <= 0) return (0, 0);
        // Rounds up: 7 children with at most 3 in a line need 3 lines.
        var others = (children - 1) / most + 1;
        return ConstraintIsRowCount ? (most, others) : (others, most);
    }

    protected override Vector2 Measure(float width)
    {
        var count = LaidOut().Count();
        // The guess while the room is unknown: 10 children are measured as 4 by 4.
        var square = (int)MathF.Ceiling(MathF.Sqrt(count));
        // How many rows find room is not known yet.
        var (rows, columns) = constraint != ConstraintType.Flexible || width > 0 && startAxis == Axis.Horizontal
            ? Counts(count, new Vector2(width, 0)) : (square, square);
        return new Vector2(ContentWidth(columns), ContentHeight(rows)) + padding.Sum;
    }

    protected override void Arrange()
    {
        var room = new Vector2(Width, Height);
        var (rows, columns) = Counts(LaidOut().Count(), room);
        // Spare room is split evenly on both sides. A comb larger than its room begins at the
        // padding and runs over to the right and below.
        var start = new Vector2(padding.Left, padding.Top)
            + Vector2.Max(Vector2.Zero, room - padding.Sum - new Vector2(ContentWidth(columns), ContentHeight(rows))) / 2;
        // The first column stands half a cell higher: all begin so much lower that it stays inside.
        if (IsFlat) start.Y += (CellSize.Y + spacing.Y) / 2;
        var i = 0;
        foreach (var child in LaidOut())
        {
            // Neither count can be zero here, since the loop runs only when there are children.
            var (column, row) = startAxis == Axis.Horizontal ? (i % columns, i / columns) : (i / rows, i % rows);
            var x = IsFlat ? (0.75f * CellSize.X + spacing.X) * column : (CellSize.X + spacing.X) * (column + (row % 2 == 0 ? 0.5f : 0));
            var y = IsFlat ? (CellSize.Y + spacing.Y) * (row - (column % 2 == 0 ? 0.5f : 0)) : (0.75f * CellSize.Y + spacing.Y) * row;
            Put(child, start.X + x, start.Y + y, CellSize.X, CellSize.Y);
            i++;
        }
        AnchorTheRest();
    }

    /// <summary>How many columns, or rows, find room.</summary>
    private int Fitting(Vector2 room)
    {
        var (cell, gap, all) = startAxis == Axis.Vertical ? (CellSize.Y, spacing.Y, room.Y - padding.Sum.Y) : (CellSize.X, spacing.X, room.X - padding.Sum.X);
        var isNested = IsFlat == (startAxis == Axis.Horizontal);
        // The content formulas turned round: with cells of 100 and gaps of 20, a width of 290
        // gives (290 + 20 - 25) / 95 = 3 nested columns.
        var fit = isNested ? (all + gap - 0.25f * cell) / (0.75f * cell + gap) : (all + gap - 0.5f * (cell + gap)) / (cell + gap);
        // Even a room too small for one cell gets one, and so does a step of zero, where the
        // division has no finite result.
        return float.IsFinite(fit) ? Math.Max(1, (int)fit) : 1;
    }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        LayoutChanged();
    }
}
