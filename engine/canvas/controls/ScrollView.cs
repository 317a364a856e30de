using System.Numerics;

namespace Quorvale.Engine;

/// <summary>
/// A window onto something larger: its first child, a column, row or grid, which grows with what it holds. A drag that begins on a button scrolls too.
/// </summary>
public class ScrollView : Widget
{
    private const float SoftEnd = 44;

    private readonly Motion motion;
    private readonly bool isVertical;
    private float offset, lastRange = -1, glideTo;
    private Tween? glide;

    public ScrollView(SceneObject? parent, bool isVertical = true, string name = "") : base(parent, name)
    {
        this.isVertical = isVertical;
        Clips = CatchesPointer = true;
        ClipRoom = isVertical ? new Vector2(24, 0) : new Vector2(0, 24);
        motion = Add<Motion>(added => added.IsEnabled = false);
    }

    /// <summary>Called with the share scrolled so far, 0 at the start, 1 at the end.</summary>
    public event Action<float>? Moved;

    public Widget? Content => Children.Count > 0 ? Children[0] as Widget : null;

    /// <summary>How many units lie before the first that is seen.</summary>
    public float Offset { get => offset; set => MoveTo(value, free: false); }

    /// <summary>How far it can scroll.</summary>
    public float Range { get { ForceLayout(); return MaximumOffset; } }

    /// <summary>0 at the start, 1 at the end.</summary>
    public float Progress { get => Range <= 0 ? 0 : offset / Range; set => Offset = value * Range; }

    public bool IsMoving => motion.IsEnabled || glide is { IsDone: false };

    /// <summary>Ends any movement.</summary>
    public void Stop()
    {
        motion.IsEnabled = false;
        glide?.Cancel();
    }

    public Tween ScrollTo(float to, float seconds)
    {
        Stop();
        float? from = null;
        glideTo = to;
        return glide = this.Tween(seconds, t => MoveTo((from ??= offset) + (to - from.Value) * t, free: false)).With(Eases.CubicOut);
    }

    /// <summary>Scrolls until a widget in it stands in the middle, as far as that goes.</summary>
    public Tween ScrollTo(Widget item, float seconds = 0.3f)
    {
        var at = FromCanvas(item.Middle);
        var wanted = isVertical ? offset + Box.Middle.Y - at.Y : offset + at.X - Box.Middle.X;
        return ScrollTo(Math.Clamp(wanted, 0, Range), seconds);
    }

    protected internal override bool WantsDrag => true;
    protected internal override bool WantsWheel => Range > 0;
    protected internal override bool RefusesDrag(Vector2 way) => isVertical ? MathF.Abs(way.X) > MathF.Abs(way.Y) : MathF.Abs(way.Y) > MathF.Abs(way.X);

    protected internal override void PointerPressed(Pointer pointer)
    {
        Stop();
        base.PointerPressed(pointer);
    }

    protected internal override void DragBegan(Pointer pointer)
    {
        Stop();
        base.DragBegan(pointer);
    }

    protected internal override void DragMoved(Pointer pointer)
    {
        // It stays below the finger where all of it is drawn larger.
        var way = FromCanvas(pointer.Position) - FromCanvas(pointer.Position - pointer.Delta);
        var step = isVertical ? way.Y : -way.X;
        // Beyond its ends the content follows the finger more and more slowly.
        var beyond = offset < 0 ? -offset : offset > MaximumOffset ? offset - MaximumOffset : 0;
        MoveTo(offset + step / (1 + beyond / 60), free: true);
        base.DragMoved(pointer);
    }

    protected internal override void DragEnded(Pointer pointer)
    {
        motion.Speed = isVertical ? pointer.Speed.Y : -pointer.Speed.X;
        motion.IsEnabled = true;
        base.DragEnded(pointer);
    }

    protected internal override void WheelTurned(float steps)
    {
        // Notch after notch it runs on, and never jumps.
        ScrollTo(Math.Clamp((glide is { IsDone: false } ? glideTo : offset) - steps * 150, 0, Range), 0.14f).InRealTime();
    }

    protected override void Arrange()
    {
        if (Content is { } content)
        {
            var width = isVertical ? Actual.X : MathF.Max(content.DesiredWidth(), 0);
            var height = isVertical ? content.DesiredHeight(width) : Actual.Y;
            Put(content, 0, 0, width, height);
            if (!motion.IsEnabled && MaximumOffset != lastRange) offset = Math.Clamp(offset, 0, MaximumOffset);
            lastRange = MaximumOffset;
            Follow(content);
        }
        for (var i = 1; i < Children.Count; i++)
            if (Children[i] is Widget other) Anchor(other);
    }

    /// <summary>Where there is more, the content fades away instead of being cut: so many units at the start and at the end.</summary>
    internal (bool IsVertical, float Start, float End) SoftEnds => (isVertical, MathF.Min(Math.Clamp(offset, 0, SoftEnd), CutAt(offset)),
        MathF.Min(Math.Clamp(MaximumOffset - offset, 0, SoftEnd), CutAt(offset + (isVertical ? Actual.Y : Actual.X))));

    /// <summary>How much of a thing an edge there cuts off: what is whole doesn't fade.</summary>
    protected virtual float CutAt(float edge) => SoftEnd;

    private float MaximumOffset => Content is { } content ? MathF.Max(0, isVertical ? content.Actual.Y - Actual.Y : content.Actual.X - Actual.X) : 0;

    private void MoveTo(float to, bool free)
    {
        ForceLayout();
        if (!free) to = Math.Clamp(to, 0, MaximumOffset);
        if (to == offset) return;
        offset = to;
        if (Content is { } content) Follow(content);
        Moved?.Invoke(MaximumOffset <= 0 ? 0 : offset / MaximumOffset);
    }

    private void Follow(Widget content) => content.At = isVertical ? new Vector2(0, offset) : new Vector2(-offset, 0);

    /// <summary>Lets the content run on after the finger has gone, and springs back from beyond the ends.</summary>
    private sealed class Motion : Component
    {
        public float Speed;

        protected internal override void OnUpdate()
        {
            var view = (ScrollView)Object;
            var end = view.MaximumOffset;
            var home = Math.Clamp(view.offset, 0, end);
            if (home != view.offset)
            {
                Speed *= 0.6f;
                var next = view.offset + (home - view.offset) * 0.2f + Speed * Time.RealDelta;
                view.MoveTo(MathF.Abs(next - home) < 0.5f ? home : next, free: true);
            }
            else
            {
                Speed *= 0.95f;
                view.MoveTo(view.offset + Speed * Time.RealDelta, free: true);
            }
            if (MathF.Abs(Speed) < 8 && view.offset >= 0 && view.offset <= end) IsEnabled = false;
        }
    }
}
