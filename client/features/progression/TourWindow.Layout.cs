/*
 * Puts together what the tour window shows: the carousel of cards, the row below it and the
 * practice corner. Boosters and friendly facts share one place in that row, and ShowWhatIsBelow
 * switches between them.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class TourWindow
{
    private Room room = null!;
    private TourScrollView scrollView = null!;
    private ConsumableShelf ConsumablePanel = null!;
    private TrainingMode training = null!;
    private FriendlyFacts facts = null!;
    private Row below = null!;
    private PracticeCorner corner = null!;
    private HandAnimTutorial hand = null!;

    protected override void Build()
    {
        room = new Room(Root);
        scrollView = new TourScrollView(Root) { Place = Place.Fill(0, 120, 0, 220) };
        below = new Row(Root) { Place = Place.Bottom(Theme.Current.Canvas.Bottom) };
        training = new TrainingMode(below, Root, () =>
        {
            // Training leads into the first tour, but only if MayPay agrees.
            if (Cell.MayPay(Tours.ToursDataList[0])) OnClickTourBtn(0);
        }) { Size = new(348, ConsumableShelf.High) };
        ConsumablePanel = new ConsumableShelf(below) { Size = new(ConsumableShelf.Wide, ConsumableShelf.High) };
        // In the place of boosters, which stay at home then.
        facts = new FriendlyFacts(below) { Size = new(1150, ConsumableShelf.High) };
        corner = new PracticeCorner(Root) { Place = Place.Fill() };
        // Subscribed after room, row, facts and corner exist, since the handler touches them all.
        scrollView.SelectionChanged += OnSelectionChanged;
        hand = new HandAnimTutorial(Root);
    }
}
