using System.Numerics;

namespace Quorvale.Engine;

/// <summary>One of the few cells that a carousel uses again and again.</summary>
public abstract class CarouselCell<TItem, TContext>(SceneObject parent) : Widget(parent) where TContext : class, new()
{
    /// <summary>The number of the item that it shows now.</summary>
    public int Index { get; internal set; } = -1;

    /// <summary>Shared by all cells of the carousel.</summary>
    public TContext Context { get; internal set; } = null!;

    /// <summary>Once, after it was made.</summary>
    public virtual void Initialize() { }

    /// <summary>Whenever it takes an item, and at each refresh.</summary>
    public abstract void UpdateContent(TItem item);

    /// <summary>While the carousel scrolls: 0 at the left end of what can be seen, 0.5 in the middle, 1 at the right end.</summary>
    public virtual void UpdatePosition(float position) => At = new Vector2((position - 0.5f) * ((Widget)Parent!).Width, At.Y);
}

/// <summary>Large cards side by side that one drags and that snap into the middle. A drag may begin on a button of a card.</summary>
public class Carousel<TItem, TContext> : Widget where TContext : class, new()
{
    private readonly Func<Carousel<TItem, TContext>, CarouselCell<TItem, TContext>> makeCell;
    private readonly List<CarouselCell<TItem, TContext>> cells = [];
    private Tween? running;
    private float position, turned;
    private int aim;

    /// <param name="spacing">From one card's middle to the next, in units.</param>
    public Carousel(SceneObject? parent, float spacing, Func<Carousel<TItem, TContext>, CarouselCell<TItem, TContext>> makeCell) : base(parent, "carousel")
    {
        (Spacing, this.makeCell) = (spacing, makeCell);
        CatchesPointer = true;
        Place = Place.Fill();
    }

    public float Spacing { get; }
    public TContext Context { get; } = new();
    public IReadOnlyList<TItem> Items { get; private set; } = [];

    /// <summary>
    /// After the last item comes the first one again. Then a cell's <c>Index</c> may lie beyond them; <see cref="ItemOf"/> tells which it shows.
    /// </summary>
    public bool IsEndless { get; protected set; }

    /// <summary>Whoever drags a card farther than this, in units, comes to its neighbour. 0: half the way there.</summary>
    public float DragThreshold { get; init; }

    /// <summary>The number of the item that stands at a place of the row.</summary>
    public int ItemOf(int index) => IsEndless ? (index % Items.Count + Items.Count) % Items.Count : index;

    /// <summary>The item in the middle; between two while it scrolls.</summary>
    public float ScrollPosition { get => position; set { position = value; ShowCells(false); PositionChanged?.Invoke(value); } }

    public event Action<float>? PositionChanged;

    /// <summary>A drag has snapped to another item.</summary>
    public event Action<int>? Snapped;

    public void UpdateContents(IReadOnlyList<TItem> items)
    {
        Items = items;
        if (!IsEndless) position = Math.Clamp(position, 0, Math.Max(0, items.Count - 1));
        ShowCells(true);
    }

    /// <summary>Lets every visible cell take its item anew.</summary>
    public void Refresh() => ShowCells(true);

    public void JumpTo(int index)
    {
        running?.Cancel();
        ScrollPosition = Nearest(index);
    }

    public Tween ScrollTo(int index, float seconds = 0.35f)
    {
        running?.Cancel();
        float? from = null;
        float to = aim = Nearest(index);
        return running = this.Tween(seconds, t => ScrollPosition = (from ??= position) + (to - from.Value) * t).With(Eases.CubicOut);
    }

    /// <summary>The place of an item: in an endless row the one that is closest.</summary>
    private int Nearest(int index) => IsEndless && Items.Count > 0 ? index + Items.Count * (int)MathF.Round((position - index) / Items.Count)
        : Math.Clamp(index, 0, Math.Max(0, Items.Count - 1));

    /// <summary>The cell that shows an item now, if any.</summary>
    public CarouselCell<TItem, TContext>? CellOf(int index) => cells.Find(cell => cell.ActiveSelf && cell.Index == index);

    protected internal override bool WantsDrag => true;
    protected internal override bool RefusesDrag(Vector2 way) => MathF.Abs(way.Y) > MathF.Abs(way.X);

    protected internal override void DragBegan(Pointer pointer)
    {
        running?.Cancel();
        base.DragBegan(pointer);
    }

    protected internal override void DragMoved(Pointer pointer)
    {
        // Beyond its ends it follows the finger at a third.
        var free = !IsEndless && (position < 0 || position > Items.Count - 1) ? 0.33f : 1;
        ScrollPosition -= pointer.Delta.X / Spacing * free;
        base.DragMoved(pointer);
    }

    protected internal override void DragEnded(Pointer pointer)
    {
        var to = (int)MathF.Round(position - Math.Clamp(pointer.Speed.X / Spacing * 0.25f, -1, 1));
        var way = pointer.Position.X - pointer.Start.X;
        if (DragThreshold > 0 && MathF.Abs(way) > DragThreshold && to == (int)MathF.Round(position + way / Spacing)) to -= MathF.Sign(way);
        to = IsEndless ? ItemOf(to) : Math.Clamp(to, 0, Math.Max(0, Items.Count - 1));
        ScrollTo(to, 0.3f);
        Snapped?.Invoke(to);
        base.DragEnded(pointer);
    }

    protected internal override bool WantsWheel => Items.Count > 1;

    /// <summary>A notch is a card; a touchpad's small steps add up to one.</summary>
    protected internal override void WheelTurned(float steps)
    {
        turned += steps;
        if (MathF.Abs(turned) < 0.7f) return;
        var from = running is { IsDone: false } ? aim : (int)MathF.Round(position);
        var to = from - MathF.Sign(turned);
        turned = 0;
        if (!IsEndless && (to < 0 || to >= Items.Count)) return;
        to = ItemOf(to);
        ScrollTo(to, 0.3f);
        Snapped?.Invoke(to);
    }

    protected override void Resized()
    {
        if (Items.Count > 0) ShowCells(false);
    }

    protected override void ActiveChanged()
    {
        base.ActiveChanged();
        if (IsActive && Items.Count > 0) ShowCells(false);
    }

    private void ShowCells(bool refresh)
    {
        if (Actual.X <= 0) ForceLayout();
        var reach = Actual.X / 2 / Spacing + 0.6f;
        int first = (int)MathF.Ceiling(position - reach), last = (int)MathF.Floor(position + reach);
        if (!IsEndless) (first, last) = (Math.Max(0, first), Math.Min(Items.Count - 1, last));
        foreach (var cell in cells)
            if (cell.ActiveSelf && (cell.Index < first || cell.Index > last)) cell.SetActive(false);
        for (var index = first; index <= last; index++)
        {
            var cell = CellOf(index);
            var isNew = cell is null;
            if (cell is null)
            {
                cell = cells.Find(static each => !each.ActiveSelf) ?? Make();
                cell.Index = index;
                cell.SetActive(true);
            }
            if (isNew || refresh) cell.UpdateContent(Items[ItemOf(index)]);
            cell.UpdatePosition(0.5f + (index - position) * Spacing / Actual.X);
        }
    }

    private CarouselCell<TItem, TContext> Make()
    {
        var cell = makeCell(this);
        cell.Context = Context;
        cell.Initialize();
        cells.Add(cell);
        return cell;
    }
}
