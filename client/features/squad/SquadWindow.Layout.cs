using Quorvale.Engine;

namespace Quorvale;

public sealed partial class SquadWindow
{
    private DropDownHelper sort = null!;
    private Row squad = null!;
    private Grid pavilion = null!;
    private ScrollView scroll = null!;
    private Label pavilionTitle = null!, swapText = null!;
    private Panel swapPlate = null!;

    protected override void Build()
    {
        new Room(Root);
        squad = new Row(Root) { Place = Place.Top(208), Gap = 24 };
        pavilionTitle = new Label(Root, "", Style.Heading, Colour.White) { Place = Place.TopLeft(56, 606), Outline = 5 };
        scroll = new ScrollView(Root) { Place = Place.Fill(30, 664, 30, 0) };
        pavilion = new Grid(scroll, 7) { Place = Place.Top(), Cell = new(232, 356), Gap = new(24, 70), Padding = new(0, 60, 0, 60) };
        sort = new DropDownHelper(Root) { Place = Place.TopRight(56, 574, 300, 78), Name = "sort" };
        sort.sortingOptionHelpers.AddRange([new("RARITY"), new("LEVEL"), new("TOUR"), new("TYPE"), new("CLASS"), new("NEWEST")]);
        sort.InitDropdownState();
        sort.ValueChanged += SortLegends;
        sort.ValueChanged += sort.UpdateDropdownItems;
        swapPlate = new Panel(Root, PanelKind.Float) { Place = Place.Top(596, 1060, 110) };
        swapText = new Label(swapPlate, "", Style.Label, Colour.White) { Place = Place.Left(48, 720) };
        new Button(swapPlate, "CANCEL", EndSwap, Role.Plain) { Place = Place.Right(20, 230, 78), Style = Style.Label };
    }

    /// <summary>A legend's card that knows whom it shows.</summary>
    private sealed class SquadCard : Widget
    {
        private readonly LegendCard card;

        public SquadCard(SceneObject parent, Action<CharacterFixedData> clicked) : base(parent, "legend")
        {
            card = new LegendCard(this, "", () => clicked(Legend)) { Place = Place.Fill() };
            OwnSize = new System.Numerics.Vector2(232, 356);
        }

        public CharacterFixedData Legend { get; private set; } = null!;

        public void Take(CharacterFixedData legend)
        {
            Legend = legend;
            card.SetData(legend);
        }

        /// <summary>Whether he could make room for a newcomer; null while there is none.</summary>
        public void Offer(bool? mayLeave)
        {
            card.IsChosen = mayLeave == true;
            Opacity = mayLeave == false ? 0.35f : 1;
        }
    }
}
