/*
 * Runs the row of event cards, in which the card that comes to rest in the middle becomes the
 * chosen one. A drag ends in Snapped, while clicks, Select and the next and previous moves go
 * through SnapToCard; both ways lead to Context.OnCardSelected, which notes the turn and then
 * tells the owner. The cells share that one EventContext and read the selection and the news from
 * it when they are filled.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What all cards of the row need to know.</summary>
public sealed class EventContext
{
    public Action<EventTurn> OnCardSelected { get; set; } = static _ => { };
    public EventTurn Selected { get; set; } = EventTurn.Now;
    /// <summary>
    /// Set this before InitializeCards: a default EventNews has null for its strings, and a card
    /// reads the length of Flag when it paints.
    /// </summary>
    public Func<EventTurn, EventNews> Tell { get; set; } = static _ => default;
}

/// <summary>
/// The events one after the other, always with one of them in the middle, which is chosen then. Three of them
/// make a ring that can be turned without end.
/// </summary>
public sealed class InfiniteSnapScrollSystem : Carousel<EventTurn, EventContext>
{
    private const float CardSpacing = 610;

    public InfiniteSnapScrollSystem(SceneObject parent, Action<EventTurn> chosen) : base(parent, CardSpacing, static row => new EventCell(row))
    {
        DragThreshold = 50;
        Context.OnCardSelected = turn =>
        {
            // Noted before the owner is told, so whatever the owner does in answer already finds
            // the new selection.
            Context.Selected = turn;
            chosen(turn);
        };
        Snapped += index => Context.OnCardSelected(Items[index]);
    }

    /// <summary>At once, without turning the ring.</summary>
    public void InitializeCards(IReadOnlyList<EventTurn> turns, EventTurn chosen)
    {
        IsEndless = turns.Count > 2;
        // Must come before UpdateContents, because cells compare their turn with Selected. The
        // owner isn't told of this first choice.
        Context.Selected = chosen;
        UpdateContents(turns);
        // The chosen turn has to be in the list, as IndexOf gives -1 otherwise.
        JumpTo(turns.ToList().IndexOf(chosen));
    }

    public void Select(EventTurn turn) => SnapToCard(Items.ToList().IndexOf(turn));

    public void MoveToNext() => SnapToCard((int)MathF.Round(ScrollPosition) + 1);
    public void MoveToPrevious() => SnapToCard((int)MathF.Round(ScrollPosition) - 1);

    private void SnapToCard(int place)
    {
        // A row without an end accepts places beyond its items, and ItemOf turns them into an
        // index. Otherwise a step before the first or past the last card does nothing.
        if (!IsEndless && (place < 0 || place >= Items.Count)) return;
        var index = ItemOf(place);
        ScrollTo(index, 0.3f);
        // Told at once, not after the 0.3 given to the scroll.
        Context.OnCardSelected(Items[index]);
    }

    private sealed class EventCell(Carousel<EventTurn, EventContext> row) : CarouselCell<EventTurn, EventContext>(row)
    {
        private EventsCard card = null!;

        public override void Initialize()
        {
            Place = Place.Centre(0, 0, 560, 176);
            // Index is read at the click, so the cell answers for the item it holds then.
            card = new EventsCard(this, () => ((InfiniteSnapScrollSystem)row).SnapToCard(Index));
        }

        public override void UpdateContent(EventTurn turn) => (card.When, card.IsChosen, card.News) = (turn, turn == Context.Selected, Context.Tell(turn));

        public override void UpdatePosition(float position)
        {
            base.UpdatePosition(position);
            // The distance from the middle is counted in cards. With Width 1220 and Spacing 610,
            // position 0.5 gives scale 1, 0.75 is half a card away and gives 0.93, and 1.0 is a
            // full card away and gives 0.86, the smallest.
            Scale = 1 - 0.14f * MathF.Min(1, MathF.Abs(position - 0.5f) * row.Width / row.Spacing);
        }
    }
}
