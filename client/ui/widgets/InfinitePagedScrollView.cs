using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Pages of equal width, one at a time, that go round without end. Pages are its children, counted from 1.</summary>
public sealed class InfinitePagedScrollView : Widget
{
    private const float Seconds = 0.3f, LeastSwipe = 0.2f;

    private float position;

    public InfinitePagedScrollView(SceneObject? parent) : base(parent, "pages") => (Clips, CatchesPointer) = (true, true);

    public int totalItems => Children.Count;
    public int currentIndex { get; private set; } = 1;
    public bool isScrolling { get; private set; }

    /// <summary>After another page has come, with its number.</summary>
    public event Action<int>? onSlideChanged;

    /// <summary>To be called when the pages are there.</summary>
    public void Init()
    {
        foreach (var page in Children.OfType<Widget>()) page.Place = Place.Fill();
        MoveTo(currentIndex - 1);
    }

    public void ScrollNext() => Scroll(1);
    public void ScrollPrev() => Scroll(-1);

    protected override bool WantsDrag => totalItems > 1;
    protected override bool RefusesDrag(Vector2 way) => MathF.Abs(way.Y) > MathF.Abs(way.X);
    protected override void Resized() => MoveTo(position);

    protected override void DragMoved(Pointer pointer)
    {
        if (!isScrolling) MoveTo(position - pointer.Delta.X / MathF.Max(Width, 1));
        base.DragMoved(pointer);
    }

    protected override void DragEnded(Pointer pointer)
    {
        var way = pointer.Position.X - pointer.Start.X;
        if (MathF.Abs(way) <= LeastSwipe * Width) Scroll(0);
        else if (way > 0) ScrollPrev();
        else ScrollNext();
        base.DragEnded(pointer);
    }

    private void Scroll(int pages)
    {
        if (isScrolling || totalItems == 0) return;
        isScrolling = true;
        float from = position, to = currentIndex - 1 + pages;
        this.Tween(Seconds, t => MoveTo(from + (to - from) * t)).Then(() =>
        {
            currentIndex = ((int)to % totalItems + totalItems) % totalItems + 1;
            MoveTo(currentIndex - 1);
            isScrolling = false;
            if (pages != 0) onSlideChanged?.Invoke(currentIndex);
        });
    }

    /// <summary>Each page stands on the side from which it comes into view, so that the row has no end.</summary>
    private void MoveTo(float to)
    {
        position = to;
        var count = totalItems;
        for (var i = 0; i < count; i++)
        {
            var away = i - to;
            away -= MathF.Floor(away / count + 0.5f) * count;
            if (Children[i] is Widget page) page.At = new Vector2(away * Width, 0);
        }
    }
}
