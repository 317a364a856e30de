/*
 * Lays out the squad's cards in two rows with the pavilion's scrolling grid beside them, and keeps
 * both in step with the order. Refresh copies the order into the cards, then calls ShowStates and
 * ShowKind, which work from chosen, CardInteractionType and the free places. When only the
 * selection changes, those two are enough. ShowStates also switches the driver and passes news of
 * the considered pair on. The slide button moves the squad out to give the pavilion the whole
 * width, and ShowSquad brings it back when a pavilion card needs a partner.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class SquadManager
{
    /// <summary>
    /// An index into Places: batters fill 0 to Batters - 1, so the bowlers begin at Batters.
    /// </summary>
    public const int FirstBowler = Batters;
    public const float CardWidth = 232, CardHeight = 328;

    private const int Batters = SquadOrder.Batters, Bowlers = SquadOrder.Bowlers;
    /// <summary>
    /// The last card has no gap after it, so one Apart comes off, and an Edge is added on both
    /// sides. With four batters that is 4 * 246 - 14 + 40 = 1010.
    /// </summary>
    private const float Edge = 20, Apart = 14, Between = 18,
        SquadWidth = Batters * (CardWidth + Apart) - Apart + 2 * Edge, Head = 76, SlideTime = 0.28f;

    /// <summary>A level hangs so far over the edge of its card.</summary>
    private const float Shirt = 8;

    /// <summary>Where the words above a row stand: nearer to it than to what is over them.</summary>
    private const float TitleTop = 18;

    /// <summary>
    /// Card i starts i * GrowApart late. The seventh starts at 0.21 and is full at 0.55, just
    /// inside AppearTime, which is 0.585.
    /// </summary>
    private const float GrowTime = 0.34f, GrowApart = 0.035f;

    /// <summary>Until all cards of the squad have come up.</summary>
    public const float AppearTime = GrowTime + 7 * GrowApart;

    private readonly Widget ours, theirs;
    /// <summary>
    /// slots[i] shows order.Places[i], so both must keep the same length and the same order.
    /// </summary>
    private readonly PlayerCard[] slots = new PlayerCard[Batters + Bowlers];
    private readonly TradeLine batting, bowling;
    private readonly ScrollView scroll;
    private readonly Grid list;
    private readonly Label title, question;
    private readonly Panel plate;
    private readonly KeyButton slide;
    private readonly Driver driver;
    /// <summary>
    /// Empty until AllowFreePlaces is called, and while it is empty MayLeave refuses everybody.
    /// Afterwards free[i] lies exactly where slots[i] does.
    /// </summary>
    private FreePlace[] free = [];
    /// <summary>
    /// True while the squad is slid out and the pavilion has its room.
    /// </summary>
    private bool isWide;

    public CardsInAir Air { get; }

    /// <summary>The free place beside the bowlers, for whatever the window has to say.</summary>
    public Panel Corner { get; }

    public SquadManager(SceneObject parent) : base(parent, "board")
    {
        Clicked += Deselect;
        var side = Theme.Current.Canvas.Side;
        ours = new Widget(this, "squad") { Place = Place.TopLeft(side, 0, SquadWidth, 2 * (CardHeight + Head)) };
        _ = new Panel(ours) { Place = Place.Fill(0, 4, 0, -Edge), Seam = false, TakesInput = false };
        for (var i = 0; i < slots.Length; i++)
        {
            // With four batters, i = 5 gives row 1, place 1. The half cards added below make the
            // position the card's middle, here 20 + 1.5 * 232 + 14 = 382 across, to fit About(0.5,
            // 0.5), so that cards scale from their middle.
            var (row, place) = (i / Batters, i % Batters);
            slots[i] = new PlayerCard(ours, this, ePlacement.Squad)
            {
                Place = Place.TopLeft(Edge + (place + 0.5f) * CardWidth + place * Apart, Head + (row + 0.5f) * CardHeight + row * Head,
                    CardWidth, CardHeight).About(0.5f, 0.5f),
            };
        }
        batting = new TradeLine(ours, "BATTERS") { Place = Place.TopLeft(Edge, TitleTop, SquadWidth - 2 * Edge, 44) };
        bowling = new TradeLine(ours, "BOWLERS") { Place = Place.TopLeft(Edge, Head + CardHeight + TitleTop, Bowlers * (CardWidth + Apart) - Apart, 44) };
        // Beside the three bowlers there is room for one more card.
        Corner = new Panel(ours, PanelKind.Float)
        {
            Place = Place.TopLeft(Edge + Bowlers * (CardWidth + Apart), Head + CardHeight + Head, CardWidth, CardHeight),
        };

        theirs = new Widget(this, "pavilion") { Place = Place.Fill(side + SquadWidth + Between, 0, 0, 0) };
        title = new Label(this, "", Style.Heading, Colour.White) { Place = Place.TopLeft(side + SquadWidth + Between + 78, -52), Outline = 5 };
        slide = new KeyButton(this, "left", OnSlideInOut) { Place = Place.TopLeft(side + SquadWidth + Between, -62, 64, 66), Name = "slide" };
        scroll = new ScrollView(theirs) { Place = Place.Fill(0, 10, 0, 0), ClipRoom = new Vector2(30, 0) };
        list = new Grid(scroll) { Place = Place.Top(), Cell = new Vector2(CardWidth, CardHeight),
            Gap = new Vector2(20, Head), Padding = new Insets(4, Head - 10, 28, 60) };

        // Over the tabs and the pavilion's name, beside the sorting.
        plate = new Panel(this) { Place = Place.AlongTop(100, -86, side, side + 310) };
        question = new Label(plate, "", Style.Label) { Place = Place.Fill(44, 0, 260, 0), Align = Align.Left };
        new Button(plate, "CANCEL", Cancel, Role.Plain) { Place = Place.Right(20, 230, 72, -6), Style = Style.Label, Name = "no" };
        plate.SetActive(false);
        Air = new CardsInAir(this);
        // Asleep until ShowStates finds a swap going on.
        driver = Add<Driver>(static each => each.IsEnabled = false);
    }

    /// <summary>Lets places be free for a while.</summary>
    public void AllowFreePlaces() => free = [.. slots.Select((slot, i) => new FreePlace(ours, i < Batters) { Place = slot.Place })];

    /// <summary>The room of the bowlers and the free place, where nobody bowls.</summary>
    public Place LowerRow => Place.TopLeft(Edge, Head + CardHeight + Head, SquadWidth - 2 * Edge, CardHeight);

    /// <summary>Where the bowlers stand, without the free place.</summary>
    public Place OverBowlers => Place.TopLeft(Edge, Head + CardHeight + Head - Shirt, Bowlers * (CardWidth + Apart) - Apart, CardHeight + Shirt);

    public float SquadHeight => 2 * (CardHeight + Head);

    public Place BelowSquad(float high) => Place.TopLeft(0, SquadHeight + Head, SquadWidth, high);

    /// <summary>Stands above the pavilion.</summary>
    public string PavilionTitle { set => title.Text = value; }

    /// <summary>
    /// Empty slots are left out because Refresh doesn't clear them: they still hold the legend who
    /// was there last, and CardOf would find him twice. Pavilion cards hidden by ShowKind are
    /// included. The squad comes first, so searches meet it first.
    /// </summary>
    private IEnumerable<PlayerCard> Cards => slots.Where(static card => card.ActiveSelf).Concat(list.Children.Cast<PlayerCard>());

    /// <summary>The pavilion takes the whole board, or goes back to its side.</summary>
    public void OnSlideInOut()
    {
        // A swap must end before isWide changes, or ShowStates could see a pavilion card looking
        // for a partner and slide the squad straight back.
        Deselect();
        isWide = !isWide;
        slide.Sign = isWide ? "right" : "left";
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.Selection);
        var (left, right) = (Theme.Current.Canvas.Side, Theme.Current.Canvas.Side + SquadWidth + Between);
        ours.SlideTo(new Vector2(isWide ? -SquadWidth - 60 : left, ours.At.Y), SlideTime).With(Eases.SineInOut);
        // Only the left edge of the pavilion moves: from right to left as it widens, the other way
        // as it returns.
        this.Tween(SlideTime, share => theirs.Place = Place.Fill(isWide ? right + (left - right) * share : left + (right - left) * share, 0))
            .With(Eases.SineInOut);
        scroll.Offset = 0;
    }

    /// <summary>The squad's cards come up one after the other.</summary>
    public void ShowSquadCardAnim()
    {
        for (var i = 0; i < slots.Length; i++)
        {
            // Tweens left from an earlier call would go on changing the scale that is set to 0
            // here.
            slots[i].CancelTweens();
            slots[i].Scale = 0;
            slots[i].ScaleTo(1, GrowTime).With(Eases.BackOut).After(i * GrowApart).InRealTime();
        }
    }

    /// <summary>
    /// Call this once the order is final. It reuses cards, so a card may show another legend
    /// afterwards, and whoever holds on to one must look it up again with CardOf.
    /// </summary>
    private void Refresh()
    {
        for (var i = 0; i < slots.Length; i++)
        {
            slots[i].SetActive(order.Places[i] != null);
            if (order.Places[i] is { } member) Fill(slots[i], member);
        }
        // Cards are matched by index. With 10 cards and 8 legends, 8 are filled anew and the last
        // 2 destroyed; with too few, new ones are added. The loop ends only because Destroy takes
        // the card out of Children at once.
        var pavilion = order.Pavilion;
        for (var i = 0; i < pavilion.Count; i++)
            Fill(i < list.Children.Count ? (PlayerCard)list.Children[i] : new PlayerCard(list, this, ePlacement.Pavillion), pavilion[i]);
        while (list.Children.Count > pavilion.Count) list.Children[^1].Destroy();
        batting.Show(order.Places.Take(Batters), LevelIn);
        bowling.Show(order.Places.Skip(Batters), LevelIn);
        ShowStates();
        ShowKind();
    }

    private int LevelIn(CharacterFixedData legend) => LevelOf?.Invoke(legend) ?? legend.level;

    /// <summary>Whoever looks for somebody in the pavilion doesn't have to look among those who can't help.</summary>
    private void ShowKind()
    {
        // Only a squad card that looks for a partner without dragging narrows the list. Otherwise
        // wanted is null and all pavilion cards are switched on again.
        var wanted = CardInteractionType == SquadCardInteractionType.SwapWithoutDrag && chosen is { m_placement: ePlacement.Squad } ? chosen : null;
        foreach (var card in list.Children.Cast<PlayerCard>()) card.SetActive(wanted == null || card.Legend.isbatsman == wanted.Legend.isbatsman);
    }

    private void Fill(PlayerCard card, CharacterFixedData legend) => card.SetData(legend, LevelOf?.Invoke(legend) ?? 0);

    private PlayerCard.Look LookOf(PlayerCard card)
    {
        // With nobody chosen, looks matter only while a place is free: pavilion cards that fit one
        // are partners, the others step back.
        if (chosen == null)
        {
            if (!HasFreePlace || card.m_placement != ePlacement.Pavillion) return PlayerCard.Look.Idle;
            return IsWanted(card) ? PlayerCard.Look.Partner : PlayerCard.Look.Away;
        }
        var isSwap = CardInteractionType is SquadCardInteractionType.SwapWithDrag or SquadCardInteractionType.SwapWithoutDrag;
        if (card == chosen) return isSwap ? PlayerCard.Look.Leaving : PlayerCard.Look.Chosen;
        // Outside a swap, a chosen batter of the squad dims its bowlers and leaves the pavilion
        // idle. A chosen pavilion card dims the other unlocked ones there.
        if (!isSwap) return IsBeside(chosen, card) ? PlayerCard.Look.Away : PlayerCard.Look.Idle;
        return IsSwapMatched(chosen, card) ? PlayerCard.Look.Partner : PlayerCard.Look.Away;
    }

    private void ShowStates()
    {
        foreach (var card in Cards) card.SetState(LookOf(card));
        driver.IsEnabled = IsSwapping;
        // The driver calls this too, but stops when the swap ends. This call then tells listeners
        // that nobody is considered any more.
        Consider();
        for (var i = 0; i < free.Length; i++) free[i].SetActive(order.IsFree(i));
        plate.SetActive(CardInteractionType == SquadCardInteractionType.SwapWithoutDrag || HasFreePlace && chosen == null);
        // The order counts: flying cards must end up above the plate.
        plate.MoveToFront();
        Air.MoveToFront();
        question.Text = chosen == null ? "WHO FILLS THE EMPTY SPOT?" : chosen.Legend.isbatsman ? "Select a Batsman to replace" : "Select a Bowler to replace";
        // ShowSquad clears isWide, so the next call doesn't start the slide again.
        if (IsSwapping && isWide && chosen!.m_placement == ePlacement.Pavillion) ShowSquad();
    }

    /// <summary>Whoever has been touched stands out: of the squad only his own kind stays as bright, and in the pavilion nobody.</summary>
    private static bool IsBeside(PlayerCard touched, PlayerCard card) =>
        card.m_placement == touched.m_placement && !card.m_locked
        && (card.m_placement == ePlacement.Pavillion || card.Legend.isbatsman != touched.Legend.isbatsman);

    /// <summary>
    /// PlaceFor gives -1 where no place is free for his kind.
    /// </summary>
    private bool IsWanted(PlayerCard card) => !card.m_locked && order.PlaceFor(card.Legend) >= 0;

    private void Cancel()
    {
        // Nobody is put back here: Regretted only tells the listeners. In a swap, Deselect raises
        // SwapCancelled if the chosen card belongs to the squad.
        if (CardInteractionType == SquadCardInteractionType.Normal && HasFreePlace) Regretted?.Invoke();
        else Deselect();
    }

    /// <summary>Whoever looks for a place in the squad has to see it.</summary>
    private void ShowSquad()
    {
        // Unlike OnSlideInOut this keeps the selection, since the chosen card is the reason for
        // it. The pavilion takes its narrow place at once, while the squad slides in.
        isWide = false;
        slide.Sign = "left";
        ours.SlideTo(new Vector2(Theme.Current.Canvas.Side, ours.At.Y), SlideTime).With(Eases.SineInOut);
        theirs.Place = Place.Fill(Theme.Current.Canvas.Side + SquadWidth + Between, 0);
    }
}
