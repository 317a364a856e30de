using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What all cards of the row need to know.</summary>
public sealed class EventContext
{
    public Action<EventKind> Chosen { get; set; } = static _ => { };
    public EventKind Selected { get; set; } = EventKind.All[0];

    /// <summary>In which phase a kind is for the player, and what waits for him there.</summary>
    public Func<EventKind, (string Phase, string Flag)> Tell { get; set; } = static _ => default;
}

/// <summary>The kinds of events in a ring: it can be turned without end, and always comes to rest with one of them in the middle, which is chosen then.</summary>
public sealed class InfiniteSnapScrollSystem : Carousel<EventKind, EventContext>
{
    private const float CardSpacing = 610;

    public InfiniteSnapScrollSystem(SceneObject parent, Action<EventKind> chosen) : base(parent, CardSpacing, static row => new EventCell(row))
    {
        IsEndless = true;
        Context.Chosen = kind =>
        {
            Context.Selected = kind;
            chosen(kind);
        };
        Snapped += index => Context.Chosen(Items[index]);
        UpdateContents(EventKind.All);
    }

    /// <summary>At once, without turning the ring.</summary>
    public void Show(EventKind kind)
    {
        JumpTo(Items.ToList().IndexOf(kind));
        Context.Chosen(kind);
    }

    public void MoveToNext() => SelectCard(ItemOf((int)MathF.Round(ScrollPosition) + 1));
    public void MoveToPrevious() => SelectCard(ItemOf((int)MathF.Round(ScrollPosition) - 1));

    private void SelectCard(int index)
    {
        ScrollTo(index, 0.3f);
        Context.Chosen(Items[index]);
    }

    private sealed class EventCell(Carousel<EventKind, EventContext> row) : CarouselCell<EventKind, EventContext>(row)
    {
        private EventsCard card = null!;

        public override void Initialize()
        {
            Place = Place.Centre(0, 0, 560, 176);
            card = new EventsCard(this, () => ((InfiniteSnapScrollSystem)row).SelectCard(row.ItemOf(Index)));
        }

        public override void UpdateContent(EventKind kind)
        {
            (card.Kind, card.IsChosen) = (kind, kind == Context.Selected);
            (card.Phase, card.Flag) = Context.Tell(kind);
        }

        public override void UpdatePosition(float position)
        {
            base.UpdatePosition(position);
            Scale = 1 - 0.14f * MathF.Min(1, MathF.Abs(position - 0.5f) * row.Width / row.Spacing);
        }
    }
}
