/*
 * Shows a long list through a small pool of row widgets that are moved and filled again as it
 * scrolls. The content widget gets the height of all rows, so the scrolling of the base class
 * works as if they existed. Scrolling, resizing and a new Count lead to UpdateVisible, which alone
 * grows the pool, places rows and calls fillRow.
 */
using System.Numerics;

namespace Quorvale.Engine;

/// <summary>A long list of equal rows that holds only as many widgets as can be seen.</summary>
public sealed class RecyclingList<TRow> : ScrollView where TRow : Widget
{
    private readonly Widget content;
    private readonly Func<SceneObject, TRow> makeRow;
    private readonly Action<TRow, int> fillRow;
    private readonly List<(TRow Row, int Index)> pool = [];
    private int count;

    public RecyclingList(SceneObject? parent, float rowHeight, Func<SceneObject, TRow> makeRow, Action<TRow, int> fillRow) : base(parent, name: "list")
    {
        (RowHeight, this.makeRow, this.fillRow) = (rowHeight, makeRow, fillRow);
        content = new Widget(this, "rows");
        Moved += _ => UpdateVisible(false);
    }

    public float RowHeight { get; }
    public int PoolSize => pool.Count;
    public IEnumerable<(TRow Row, int Index)> Visible => pool.Where(static each => each.Row.ActiveSelf);
    public IEnumerable<TRow> VisibleRows => pool.Where(static each => each.Row.ActiveSelf).Select(static each => each.Row);

    /// <summary>How many rows there are. Setting it fills all visible rows anew.</summary>
    public int Count
    {
        get => count;
        set
        {
            count = value;
            content.Size = new Vector2(0, MathF.Max(1, count * RowHeight));
            // The new height must be laid out before the old offset is clamped to the range.
            ForceLayout();
            Offset = Math.Clamp(Offset, 0, Range);
            UpdateVisible(true);
        }
    }

    /// <summary>
    /// The distance to the nearest row boundary: with rows of 50, an edge at 120 gives 20, and one
    /// at 100 gives 0, so nothing fades.
    /// </summary>
    protected override float CutAt(float edge) => MathF.Min(edge % RowHeight, RowHeight - edge % RowHeight);

    protected override void Resized()
    {
        if (count > 0) UpdateVisible(false);
    }

    private void UpdateVisible(bool refill)
    {
        // Two spare rows cover those cut at both edges; -1 marks a widget as not filled yet.
        var inView = (int)MathF.Ceiling(Actual.Y / RowHeight);
        while (pool.Count < Math.Min(inView + 2, Math.Max(count, 0))) pool.Add((makeRow(content), -1));
        var first = Math.Max(0, (int)MathF.Floor(Offset / RowHeight));
        var last = Math.Min(count - 1, first + inView + 1);
        // Widget i takes the index in view whose remainder by the pool size is i: with 5 widgets
        // and first 7, widget 2 shows row 7 and widget 0 row 10.
        for (var i = 0; i < pool.Count; i++)
        {
            // Each row of the list keeps to one widget while it is in view.
            var index = first + (i - first % pool.Count + pool.Count) % pool.Count;
            var (row, shown) = pool[i];
            row.SetActive(index <= last);
            if (index > last || (index == shown && !refill)) continue;
            pool[i] = (row, index);
            row.Place = Place.AlongTop(RowHeight, index * RowHeight);
            fillRow(row, index);
        }
    }
}
