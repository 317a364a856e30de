using Quorvale.Engine;

namespace Quorvale;

/// <summary>What a card of the carousel shows: a tour, or the practice ground.</summary>
/// <param name="tourIndex">The tour's number; -1 for practice.</param>
/// <param name="mTourClickAction">What its play button calls.</param>
public sealed record ItemData(int tourIndex, TourData? Tour, Action<int> mTourClickAction)
{
    public bool GetPractice => Tour == null;
}

/// <summary>Shared by all cards.</summary>
public sealed class TourContext
{
    public int SelectedIndex { get; set; } = -1;
    public Action<int> OnCellClicked { get; set; } = static _ => { };
}

/// <summary>
/// The tours side by side: practice first, then tour after tour, so that a tour stands at its number plus one. The chosen card lies open in
/// the middle; of the others one sees the posters.
/// </summary>
public sealed class TourScrollView : Carousel<ItemData, TourContext>
{
    public TourScrollView(SceneObject parent) : base(parent, 500, static carousel => new Cell(carousel))
    {
        Context.OnCellClicked = SelectCell;
        Snapped += UpdateSelection;
    }

    public event Action<int>? SelectionChanged;

    /// <summary>Takes another card as the chosen one, without moving.</summary>
    public void UpdateSelection(int index)
    {
        if (index == Context.SelectedIndex) return;
        Context.SelectedIndex = index;
        Refresh();
        SelectionChanged?.Invoke(index);
    }

    public void SelectCell(int index)
    {
        if (index < 0 || index >= Items.Count) return;
        UpdateSelection(index);
        ScrollTo(index);
    }

    public void SelectNextCell() => SelectCell(Context.SelectedIndex + 1);
    public void SelectPrevCell() => SelectCell(Context.SelectedIndex - 1);
}
