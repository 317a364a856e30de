/*
 * Lays out the academy window: the preview at the left, the fielders' skills at the right and the
 * scrolling track of levels along the bottom.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class AcademyV2Window
{
    private ScrollView scroll = null!;
    private Row track = null!;
    private PreviewAcademyChar preview = null!;
    private AcedemyStatWindow stats = null!;

    protected override void Build()
    {
        var side = Theme.Current.Canvas.Side;
        new Room(Root, Role.Sky);
        preview = new PreviewAcademyChar(Root) { Place = Place.Fill(side, 140, side + 640, 300) };
        stats = new AcedemyStatWindow(Root) { Place = Place.AlongRight(610, side, 176, 300) };
        scroll = new ScrollView(Root, isVertical: false) { Place = Place.AlongBottom(286, 0) };
        // Stays empty here; InitRewards adds the cards in the order of the levels, so a card's
        // index is its place in that list.
        track = new Row(scroll) { Gap = 18, Padding = new(48, 22, 48, 30) };
    }
}
