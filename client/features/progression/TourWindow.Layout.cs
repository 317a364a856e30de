using Quorvale.Engine;

namespace Quorvale;

public sealed partial class TourWindow
{
    private Room room = null!;
    private TourScrollView scrollView = null!;
    private ConsumableShelf ConsumablePanel = null!;
    private TrainingMode training = null!;
    private FriendlyFacts facts = null!;
    private HandAnimTutorial hand = null!;

    protected override void Build()
    {
        room = new Room(Root);
        scrollView = new TourScrollView(Root) { Place = Place.Fill(0, 120, 0, 220) };
        ConsumablePanel = new ConsumableShelf(Root) { Place = Place.Bottom(Theme.Current.Canvas.Bottom, 1100, 168) };
        // In the place of boosters, which stay at home then.
        facts = new FriendlyFacts(Root) { Place = Place.Bottom(Theme.Current.Canvas.Bottom, 1150, 168) };
        scrollView.SelectionChanged += OnSelectionChanged;
        training = new TrainingMode(Root, () => OnClickTourBtn(0)) { Place = Place.BottomLeft(Theme.Current.Canvas.Side, Theme.Current.Canvas.Bottom, 348, 182) };
        hand = new HandAnimTutorial(Root);
    }
}
