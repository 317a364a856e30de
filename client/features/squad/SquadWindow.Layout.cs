/*
 * Builds the window's controls around one SquadManager and connects their events to the window's
 * handlers. The board comes first, because the tabs, line-up buttons, academy and sorting are its
 * children and the corner is borrowed from it.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class SquadWindow
{
    private readonly KeyButton[] toggles = new KeyButton[2];
    private Room room = null!;
    private TabStrip tabs = null!;
    private SquadManager board = null!;
    private SquadAcademyInfo academy = null!;
    private DropDownHelper sort = null!;
    private KeyButton copy = null!;
    private Question question = null!;

    protected override void Build()
    {
        var side = Theme.Current.Canvas.Side;
        room = new Room(Root) { Light = 0.3f };
        board = new SquadManager(Root) { Place = Place.Fill(0, 208, 0, 0) };
        // Copies the places of the finished slots. Without it no card may leave the squad.
        board.AllowFreePlaces();
        var head = new Row(board) { Place = Place.TopLeft(side, -76), Gap = 16, Across = Lean.End };
        tabs = new TabStrip(head, null, "OUTDOOR", "INDOOR") { TabWidth = 220 };
        tabs.ChosenChanged += TabClicked;
        _ = new Label(head, "LINE-UP", Style.Label, Colour.White) { Size = new(0, 70), Outline = 5 };
        for (var i = 0; i < toggles.Length; i++)
        {
            // A for loop has a single i for all its lambdas, so without this copy both buttons
            // would choose preset 2.
            var preset = i;
            toggles[i] = new KeyButton(head, $"{i + 1}", () => ChoosePreset(preset)) { Name = $"line-up {i + 1}", Size = new(66, 70) };
            toggles[i].Add<Explains>(static about => about.Words = static () => "Two line-ups per ground.\nThe lit one plays your next match.");
        }
        copy = new KeyButton(head, "copy", OnClickCopySquadBtn) { Size = new(66, 70), Name = "copy squad" };
        // Words is a function, so the text follows the tab that is open when it is asked for.
        copy.Add<Explains>(about => about.Words = () => m_currentTab == Indoor ? "COPY TO OUTDOOR" : "COPY TO INDOOR");
        academy = new SquadAcademyInfo(board);
        sort = new DropDownHelper(board) { Place = Place.TopRight(side, -70, 290, 74), Name = "sort" };
        sort.sortingOptionHelpers.AddRange([new("RARITY"), new("LEVEL"), new("TOUR"), new("TYPE"), new("CLASS"), new("NEWEST")]);
        sort.InitDropdownState();
        // Handlers run in the order they were added: the legends are sorted before the items are
        // updated.
        sort.ValueChanged += SortLegends;
        sort.ValueChanged += sort.UpdateDropdownItems;
        // ShareCorner uses academy, so that must exist before Considered can be raised.
        BuildCorner(board.Corner);
        question = new Question(Root);
    }
}
