using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Pages side by side in a horizontal scroll view, with a tab for each: a tab scrolls to its page, and scrolling chooses
/// the tab. It never rests between two pages.
/// </summary>
public sealed class TabbedScrollController : Component
{
    /// <summary>Who has moved so far from a page wants to see the next one.</summary>
    private const float Leaving = 60;

    public float snapSpeed = 8;

    private readonly List<float> snapPositions = [];
    private TabStrip tabButtons = null!;
    private int currentIndex = -1;
    private float home;
    private bool isSnapping;

    public ScrollView scrollRect => (ScrollView)Object;
    public bool IsDragging { get; private set; }

    public void SetTabs(TabStrip tabs)
    {
        tabButtons = tabs;
        tabButtons.ChosenChanged += index => { if (index != currentIndex) ScrollToTab(index); };
        scrollRect.Moved += _ => Follow();
        scrollRect.DragStarted += _ =>
        {
            StopRoutines();
            (isSnapping, IsDragging) = (false, true);
        };
        scrollRect.DragStopped += _ => IsDragging = false;
    }

    /// <summary>The pages have been filled, or have another size now.</summary>
    public void Init(int tabId)
    {
        FindSnapPositions();
        ScrollToTab(tabId);
    }

    public void ScrollToTab(int index)
    {
        if (index < 0 || index >= snapPositions.Count) return;
        StopRoutines();
        scrollRect.Stop();
        if (Object.IsActive && scrollRect.Offset != snapPositions[index]) Run(SmoothScroll(index));
        else Arrive(index);
    }

    public int GetNearestSnapIndex(float currentX)
    {
        var best = 0;
        for (var i = 1; i < snapPositions.Count; i++)
            if (MathF.Abs(snapPositions[i] - currentX) < MathF.Abs(snapPositions[best] - currentX)) best = i;
        return best;
    }

    public void HighlightTab(int index)
    {
        currentIndex = index;
        tabButtons.Chosen = index;
    }

    /// <summary>Hidden on its way to a page, it is there when it comes back.</summary>
    protected override void OnEnabled()
    {
        if (isSnapping) Arrive(currentIndex);
    }

    /// <summary>A wheel, a finger or a key has moved the pages and let go of them.</summary>
    protected override void OnUpdate()
    {
        if (IsDragging || isSnapping || snapPositions.Count == 0 || scrollRect.Offset == home) return;
        var gone = scrollRect.Offset - home;
        if (MathF.Abs(gone) > Leaving)
            ScrollToTab(gone > 0 ? snapPositions.FindIndex(at => at >= scrollRect.Offset) : snapPositions.FindLastIndex(at => at <= scrollRect.Offset));
        else if (!scrollRect.IsMoving) ScrollToTab(snapPositions.IndexOf(home));
    }

    /// <summary>Each page stands in the middle of the view, as far as the content reaches.</summary>
    private void FindSnapPositions()
    {
        snapPositions.Clear();
        var (range, middle) = (scrollRect.Range, scrollRect.FromCanvas(scrollRect.Middle).X);
        foreach (var page in scrollRect.Content!.Children.OfType<Widget>())
            snapPositions.Add(Math.Clamp(scrollRect.Offset + scrollRect.FromCanvas(page.Middle).X - middle, 0, range));
    }

    private void Follow()
    {
        // Before there are pages a tab may be chosen already.
        if (snapPositions.Count == 0) return;
        var nearest = GetNearestSnapIndex(scrollRect.Offset);
        if (!isSnapping && nearest != currentIndex) HighlightTab(nearest);
    }

    private IEnumerable<Wait> SmoothScroll(int index)
    {
        isSnapping = true;
        HighlightTab(index);
        var (from, to) = (scrollRect.Offset, snapPositions[index]);
        for (float t = 0; t < 1;)
        {
            t = Math.Min(t + Time.Delta * snapSpeed, 1);
            scrollRect.Offset = from + (to - from) * Eases.CubicOut(t);
            yield return Wait.NextFrame;
        }
        Arrive(index);
    }

    private void Arrive(int index)
    {
        scrollRect.Offset = home = snapPositions[index];
        HighlightTab(index);
        isSnapping = false;
    }
}
