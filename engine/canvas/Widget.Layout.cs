using System.Numerics;

namespace Quorvale.Engine;

// Anchors, sizes and the layout pass. A change only marks; the first look at a place, or the next frame, lays out what was marked.
public partial class Widget
{
    private Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), at, size, slot, actual, natural;
    private float naturalFor = -1, grow;
    private bool unsettled = true, settling;

    /// <summary>The size of a widget whose content gives none.</summary>
    protected Vector2 OwnSize { get; init; }

    /// <summary>Anchors, pivot, position and size at once.</summary>
    public Place Place
    {
        get => new(anchorMin, anchorMax, pivot, at, size);
        set
        {
            (anchorMin, anchorMax, pivot, at, size) = (value.AnchorMin, value.AnchorMax, value.Pivot, value.At, value.Size);
            LayoutChanged();
        }
    }

    public Vector2 AnchorMin { get => anchorMin; set { anchorMin = value; LayoutChanged(); } }
    public Vector2 AnchorMax { get => anchorMax; set { anchorMax = value; LayoutChanged(); } }
    public Vector2 Pivot { get => pivot; set { pivot = value; LayoutChanged(); } }

    /// <summary>How far the pivot stands from its anchor, or from its place in a row or grid; right and up.</summary>
    public Vector2 At
    {
        get => at;
        set
        {
            if (at == value) return;
            at = value;
            PlaceByLayout(new Vector3(slot + at, LocalDepth));
        }
    }

    /// <summary>Width and height; 0 is the widget's own. Between anchors that lie apart it is what the widget has more than they span.</summary>
    public Vector2 Size { get => size; set { if (size != value) { size = value; LayoutChanged(); } } }

    /// <summary>The share of a row's or column's free room that this widget takes.</summary>
    public float Grow { get => grow; set { grow = value; LayoutChanged(); } }

    public float Width { get { Settle(); return actual.X; } }
    public float Height { get { Settle(); return actual.Y; } }

    /// <summary>The widget's box about its pivot.</summary>
    public Bounds Box { get { Settle(); return new Bounds(-pivot * actual, (Vector2.One - pivot) * actual); } }

    internal Vector2 Actual => actual;
    internal Bounds DrawnBox => new(-pivot * actual, (Vector2.One - pivot) * actual);
    private float LocalDepth => 0;

    /// <summary>To be called when something changed that a size or place depends on.</summary>
    protected void LayoutChanged()
    {
        naturalFor = -1;
        if (unsettled && Parent is Widget { unsettled: true, naturalFor: -1 }) return;
        unsettled = true;
        (Parent as Widget)?.LayoutChanged();
    }

    /// <summary>Lays out everything that waits for it, now.</summary>
    public void ForceLayout() => Settle();

    /// <summary>The size that content gives. <paramref name="width"/> is the width it must keep to, 0 where it is free.</summary>
    protected virtual Vector2 Measure(float width) => OwnSize;

    /// <summary>Gives each child its box with <see cref="Widget.Put"/>. The base keeps them to their anchors.</summary>
    protected virtual void Arrange()
    {
        for (var i = 0; i < Children.Count; i++)
            if (Children[i] is Widget widget) Anchor(widget);
    }

    /// <summary>Called when the size changed.</summary>
    protected virtual void Resized() { }

    protected void Anchor(Widget child)
    {
        var span = (child.anchorMax - child.anchorMin) * actual;
        var width = child.anchorMin.X != child.anchorMax.X ? span.X + child.size.X : child.DesiredWidth();
        var height = child.anchorMin.Y != child.anchorMax.Y ? span.Y + child.size.Y : child.DesiredHeight(width);
        var anchor = child.anchorMin + (child.anchorMax - child.anchorMin) * child.pivot;
        child.Take((anchor - pivot) * actual, new Vector2(width, height));
    }

    /// <summary>Gives a child a box; x and y are its upper left corner from this widget's, y down.</summary>
    protected void Put(Widget child, float x, float y, float width, float height)
    {
        var left = -pivot.X * actual.X + x;
        var top = (1 - pivot.Y) * actual.Y - y;
        child.Take(new Vector2(left + child.pivot.X * width, top - (1 - child.pivot.Y) * height), new Vector2(width, height));
    }

    /// <summary>The size that it would take if nothing hindered it.</summary>
    public Vector2 DesiredSize { get { var width = DesiredWidth(); return new Vector2(width, DesiredHeight(width)); } }

    protected internal float DesiredWidth() => size.X != 0 && anchorMin.X == anchorMax.X ? size.X : Natural(0).X;
    protected internal float DesiredHeight(float width) => size.Y != 0 && anchorMin.Y == anchorMax.Y ? size.Y : Natural(width).Y;

    /// <summary>The children that take part in a layout, in their order.</summary>
    protected LaidOutWidgets LaidOut() => new(Children);

    /// <summary>Keeps those that take no part to their anchors.</summary>
    protected void AnchorTheRest()
    {
        for (var i = 0; i < Children.Count; i++)
            if (Children[i] is Widget { ActiveSelf: false } widget) Anchor(widget);
    }

    private protected sealed override void Settle()
    {
        if (settling) return;
        var top = this;
        for (var above = Parent as Widget; above is not null; above = above.Parent as Widget) top = above;
        if (!top.unsettled || top.settling) return;
        top.TakeRootSize();
        top.SettleBelow();
    }

    private protected virtual void TakeRootSize()
    {
        var width = DesiredWidth();
        SetActual(new Vector2(width, DesiredHeight(width)));
    }

    private protected void SetActual(Vector2 value)
    {
        if (actual == value) return;
        actual = value;
        unsettled = true;
        Resized();
    }

    private protected sealed override void PlacedByHand()
    {
        var local = LocalPosition;
        at = new Vector2(local.X, local.Y) - slot;
    }

    private void SettleBelow()
    {
        if (!unsettled) return;
        settling = true;
        try
        {
            Arrange();
            unsettled = false;
        }
        finally { settling = false; }
    }

    private void Take(Vector2 place, Vector2 newSize)
    {
        slot = place;
        PlaceByLayout(new Vector3(slot + at, LocalDepth));
        SetActual(newSize);
        SettleBelow();
    }

    private Vector2 Natural(float width)
    {
        if (naturalFor == width) return natural;
        natural = Measure(width);
        naturalFor = width;
        return natural;
    }
}
