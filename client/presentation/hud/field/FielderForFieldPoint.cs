/*
 * Draws a fielder's round portrait and lets the pointer carry it over the map. A press enlarges it
 * and brings it to the front, a drag moves it, and a release shrinks it and raises Dropped. The
 * marker does not choose its point itself: the window answers Dropped by setting mMyFieldIndex and
 * calling SnapToPos.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A fielder's portrait that can be dragged over the map.</summary>
public sealed class FielderForFieldPoint : PaintedWidget
{
    private const float selectedScaleValue = 1.3f, Seconds = 0.1f;

    private readonly CharacterId who;
    private bool isSelected;

    public FielderForFieldPoint(SceneObject parent, CharacterId who, int point) : base(parent, $"field {who}")
    {
        (this.who, mMyFieldIndex, CatchesPointer) = (who, point, true);
    }

    /// <summary>The point on which he stands.</summary>
    public int mMyFieldIndex { get; set; }

    public event Action<FielderForFieldPoint>? Dropped;

    protected override bool WantsPress => true;
    protected override bool WantsDrag => true;
    /// <summary>
    /// Both values that change the picture are named here: whose face it is and whether the ring is
    /// lit.
    /// </summary>
    protected override object? Appearance => (who, isSelected);
    protected override float Margin => 10;
    protected override Vector2 Measure(float width) => new(92);

    public void SnapToPos(Vector2 aUpdatedPos) => SlideTo(aUpdatedPos, Seconds).InRealTime();

    protected override void PointerPressed(Pointer pointer)
    {
        Select(true);
        MoveToFront();
        base.PointerPressed(pointer);
    }

    protected override void DragMoved(Pointer pointer)
    {
        // Adding the movement, instead of taking the pointer's place, keeps the portrait under the
        // finger where it was gripped.
        At += pointer.Delta;
        base.DragMoved(pointer);
    }

    protected override void PointerReleased(Pointer pointer, bool isClick)
    {
        Select(false);
        // Raised after a mere click too, since isClick is not asked; the window then settles the
        // marker just as after a drag.
        Dropped?.Invoke(this);
        base.PointerReleased(pointer, isClick);
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        var (x, y, canvas) = (box.MidX, box.MidY, pen.Canvas);
        // Discs of radius 46, 42 and 36 lie over each other, which leaves an outer rim of 4 and a
        // ring of 6 around the face. The largest just fills the measured 92.
        using (var rim = Pen.Fill(pen.Ink)) canvas.DrawCircle(x, y, 46, rim);
        using (var rim = Pen.Fill(isSelected ? pen.Theme[Role.Sun].Base : SKColors.White)) canvas.DrawCircle(x, y, 42, rim);
        using var face = Pen.Shape(b => b.AddCircle(x, y, 36));
        canvas.Save();
        // The plate and the face are square, so the clip cuts them round; Restore lifts it again.
        canvas.ClipPath(face, SKClipOperation.Intersect, true);
        pen.Plate(box, 0, pen.Theme[Role.Own].Light);
        pen.Cover($"face_{who}", SKRect.Inflate(box, 2, 2));
        canvas.Restore();
    }

    private void Select(bool selected)
    {
        Show(ref isSelected, selected);
        this.ScaleTo(selected ? selectedScaleValue : 1, Seconds).InRealTime();
    }
}
