/*
 * Scales and stacks the canvases once for the whole window, then draws them from bottom to top and
 * searches them for a touch from top to bottom. In each phase of a frame, Input measures the
 * window before the pointers work, AfterUpdate lays out the active canvases, and Draw measures
 * again and walks the sheets. Draw and WidgetAt both refill the shared list of sheets through
 * SortSheets, so drawing and touching follow one order. A lifted widget is left out where its
 * parent is walked and gets a sheet of its own.
 */
using System.Numerics;

namespace Quorvale.Engine;

/// <summary>All canvases of a game: their measure, their order, who is touched, and what is drawn.</summary>
public sealed class Canvases : GameSystem
{
    private readonly List<Canvas> canvases = [];
    private readonly List<Sheet> sheets = [];
    private readonly List<Widget> lifted = [];
    private readonly Host host = Game.Current.Host;
    private Brush? brush;
    private int serial;

    /// <summary>A canvas, or a part of one that was lifted out of its place.</summary>
    private readonly record struct Sheet(Widget Top, int Order, int Serial, float Opacity);

    public Canvases()
    {
        Pointers = new Pointers(this);
        Measure();
    }

    /// <summary>After the world, which lies behind.</summary>
    public override int Order => 100;

    public Pointers Pointers { get; }

    /// <summary>Pixels of the window for one unit.</summary>
    public float PixelsPerUnit { get; private set; }

    /// <summary>The size of every canvas in units.</summary>
    public Vector2 Units { get; private set; }

    /// <summary>
    /// Pixels count down from the top edge, units up from the bottom, hence the flip. With 2 pixels
    /// per unit and 1080 units of height, pixel (200, 160) is unit (100, 1000).
    /// </summary>
    public Vector2 FromWindow(Vector2 pixels) => new(pixels.X / PixelsPerUnit, Units.Y - pixels.Y / PixelsPerUnit);
    public Vector2 ToWindow(Vector2 units) => new(units.X * PixelsPerUnit, (Units.Y - units.Y) * PixelsPerUnit);

    public override void Input()
    {
        Measure();
        Pointers.Work();
    }

    public override void AfterUpdate()
    {
        foreach (var canvas in canvases)
            if (canvas.IsActive) canvas.ForceLayout();
    }

    public override void Draw()
    {
        Measure();
        brush ??= new Brush();
        brush.Begin(PixelsPerUnit, Units);
        SortSheets();
        for (var i = 0; i < sheets.Count; i++) DrawBelow(sheets[i].Top, sheets[i].Opacity, 0, sheets[i].Top);
        brush.End();
    }

    /// <summary>The uppermost widget at a point that catches pointers.</summary>
    public Widget? WidgetAt(Vector2 point)
    {
        SortSheets();
        for (var i = sheets.Count - 1; i >= 0; i--)
            if (Hit(sheets[i].Top, point, sheets[i].Top) is { } found) return found;
        return null;
    }

    internal void Add(Canvas canvas)
    {
        canvas.Serial = serial++;
        canvas.FitWindow(Units);
        canvases.Add(canvas);
    }

    internal void Remove(Canvas canvas) => canvases.Remove(canvas);

    /// <summary>
    /// The tighter side sets the scale and the other gains units. With a least size of 1920 x 1080,
    /// a window of 2560 x 1080 gives scale 1 and 2560 x 1080 units; 1280 x 960 gives scale 2/3 and
    /// 1920 x 1440.
    /// </summary>
    private void Measure()
    {
        var least = Theme.Current.Canvas;
        // A window without area counts as one pixel, which keeps the divisions below finite.
        float width = Math.Max(host.Width, 1), height = Math.Max(host.Height, 1);
        PixelsPerUnit = MathF.Min(width / least.Width, height / least.Height);
        Units = width / least.Width < height / least.Height ? new Vector2(least.Width, least.Width * height / width)
            : new Vector2(least.Height * width / height, least.Height);
        foreach (var canvas in canvases) canvas.FitWindow(Units);
    }

    private void SortSheets()
    {
        sheets.Clear();
        foreach (var canvas in canvases)
        {
            if (!canvas.IsActive) continue;
            // The shift leaves 65536 places per canvas: the canvas takes the first, its lifted
            // widgets the following ones. Sort doesn't keep equals in order, so sheets of the same
            // Order need distinct serials.
            sheets.Add(new Sheet(canvas, canvas.Order, canvas.Serial << 16, 1));
            if (lifted.Count > 0) AddLifted(canvas);
        }
        if (sheets.Count > 1) sheets.Sort(static (a, b) => a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.Serial.CompareTo(b.Serial));
    }

    internal void Lift(Widget widget, bool apart)
    {
        // Removing first prevents doubles and moves a widget that is lifted again to the end,
        // above others of equal order on its canvas.
        lifted.Remove(widget);
        if (apart) lifted.Add(widget);
    }

    private void AddLifted(Canvas canvas)
    {
        // Backwards, so that dropping a destroyed widget doesn't shift those still to be visited.
        for (var i = lifted.Count - 1; i >= 0; i--)
        {
            var widget = lifted[i];
            if (widget.IsDestroyed) { lifted.RemoveAt(i); continue; }
            if (!widget.IsActive || !ReferenceEquals(widget.Canvas, canvas)) continue;
            var opacity = 1f;
            // The walk through the parents is skipped for a lifted widget, so their fading is
            // multiplied in here; its own follows in DrawBelow.
            for (var above = widget.Parent as Widget; above is not null; above = above.Parent as Widget) opacity *= above.Opacity * above.Glass;
            sheets.Add(new Sheet(widget, widget.DrawOrder!.Value, (canvas.Serial << 16) + i + 1, opacity));
        }
    }

    private void DrawBelow(Widget widget, float opacity, float drop, Widget top)
    {
        opacity *= widget.Opacity * widget.Glass;
        if (opacity <= 0.002f) return;
        brush!.Enter(widget, opacity, drop);
        var clipped = widget.Clips;
        // Nothing below is drawn when Clip refuses, and Unclip runs only after a Clip that
        // succeeded.
        if (clipped && !brush.Clip(widget)) return;
        widget.Draw(brush);
        var children = widget.Children;
        if (children.Count > 0) drop += widget.ChildrenDrop;
        for (var i = 0; i < children.Count; i++)
            if (children[i] is Widget { IsActive: true } child && (child.DrawOrder is null || ReferenceEquals(child, top)))
                DrawBelow(child, opacity, drop, top);
        if (widget.DrawsOver)
        {
            // The children have entered the brush since, so the widget enters again, now with the
            // drop that its children had.
            brush.Enter(widget, opacity, drop);
            widget.DrawOver(brush);
        }
        if (clipped) brush.Unclip();
    }

    private static Widget? Hit(Widget widget, Vector2 point, Widget top)
    {
        if (!widget.TakesInput || (widget.Clips && !widget.Covers(point))) return null;
        var children = widget.Children;
        // The last child is drawn last and so is asked first; the widget itself lies beneath them
        // all and comes after. A child may be hit outside its parent unless the parent clips.
        for (var i = children.Count - 1; i >= 0; i--)
            if (children[i] is Widget { IsActive: true } child
                && (child.DrawOrder is null || ReferenceEquals(child, top)) && Hit(child, point, top) is { } found)
                return found;
        return widget.CatchesPointer && widget.Covers(point) ? widget : null;
    }
}
