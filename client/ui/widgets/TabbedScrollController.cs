using Quorvale.Engine;

namespace Quorvale;

/// <summary>Pages side by side in a horizontal scroll view, with a tab for each: a tab scrolls to its page, and scrolling chooses the tab.</summary>
public sealed class TabbedScrollController : Component
{
    /// <summary>A wide page begins this far inside the view: what lies at the edge fades away.</summary>
    private const float Inside = 48;

    public float snapSpeed = 8;

    private readonly List<float> snapPositions = [];
    private TabStrip tabButtons = null!;
    private int currentIndex = -1;
    private bool isSnapping;

    public ScrollView scrollRect => (ScrollView)Object;
    public bool IsDragging { get; private set; }
    public event Action<int>? Highlighted;

    public void SetTabs(TabStrip tabs)
    {
        tabButtons = tabs;
        tabButtons.ChosenChanged += index => { if (index != currentIndex) ScrollToTab(index); };
        scrollRect.Moved += _ => Follow();
        scrollRect.DragStarted += _ => (isSnapping, IsDragging) = (false, true);
        scrollRect.DragStopped += _ => IsDragging = false;
    }

    /// <summary>The pages have been filled.</summary>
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
        if (Object.IsActive) Run(SmoothScroll(index));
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
        Highlighted?.Invoke(index);
    }

    /// <summary>Each page stands in the middle of the view, as far as the content reaches; one that is wider begins at its left edge.</summary>
    private void FindSnapPositions()
    {
        snapPositions.Clear();
        var (range, middle) = (scrollRect.Range, scrollRect.FromCanvas(scrollRect.Middle).X);
        foreach (var page in scrollRect.Content!.Children.OfType<Widget>())
        {
            var beyond = MathF.Max(0, page.Width + 2 * Inside - scrollRect.Width) / 2;
            snapPositions.Add(Math.Clamp(scrollRect.Offset + scrollRect.FromCanvas(page.Middle).X - beyond - middle, 0, range));
        }
    }

    private void Follow()
    {
        var nearest = GetNearestSnapIndex(scrollRect.Offset);
        if (!isSnapping && nearest != currentIndex) HighlightTab(nearest);
    }

    private IEnumerable<Wait> SmoothScroll(int index)
    {
        isSnapping = true;
        var (from, to) = (scrollRect.Offset, snapPositions[index]);
        for (float t = 0; t < 1;)
        {
            t += Time.Delta * snapSpeed;
            scrollRect.Offset = from + (to - from) * Math.Min(t, 1);
            yield return Wait.NextFrame;
        }
        Arrive(index);
    }

    private void Arrive(int index)
    {
        scrollRect.Offset = snapPositions[index];
        HighlightTab(index);
        isSnapping = false;
    }
}
