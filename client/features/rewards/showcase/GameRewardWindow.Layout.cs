using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

public partial class GameRewardWindow
{
    private const float Aside = 290, CardScale = 1.42f, CardHeight = 150, WordsHeight = 60, BelowTitle = 190, BesideFew = 620, LargestCard = 1.35f,
        WidestWords = 720, NarrowestWords = 420;
    private const int MostColumns = 8, Few = 4;

    private static readonly Vector2 RoomForCards = new(1780, 690), PieceSize = new(148, 176);

    /// <summary>A single thing leaves whoever shows it to be seen; a row of them lies at his feet.</summary>
    private static readonly Place BesideHolder = Place.Bottom(600, x: Aside + 400), BeforeHolder = Place.Bottom(330, x: Aside);

    private static readonly Place Stand = Place.Bottom(0, 1340, 1080, Aside);

    /// <summary>Of a bag: wide enough for its podium, however near one comes. What only stands there is larger than what gives out cards.</summary>
    private static readonly Place BelowCards = Place.Bottom(-60, 1720, 1140, Aside), ByItself = Place.Bottom(-60, 2100, 1500, Aside);

    private Room room = null!;
    private Sunburst rays = null!;
    private BaseCharacterLoader stage = null!;
    private LootCaseContainer bag = null!;
    private Widget party = null!, leaving = null!, cardHolder = null!, words = null!, summary = null!;
    private Label headline = null!, name = null!, help = null!, purse = null!, how = null!, tapToContinue = null!, useHint = null!;
    private RewardCardStack left = null!;
    private Button skip = null!, use = null!, more = null!, collect = null!, nextKit = null!;
    private KeyButton close = null!;
    private Grid cards = null!;
    private TitlePlate occasion = null!;
    private Row pieces = null!;

    protected override void Build()
    {
        BePopup();
        room = new Room(Root, Role.Paper) { Light = 0.5f + Aside / 1920 };
        rays = new Sunburst(Root, 1700, Role.Paper) { Place = Place.Centre(Aside, 40) };
        bag = new LootCaseContainer(Root);
        // Whatever is not a button leads on.
        new Widget(Root, "next reward") { Place = Place.Fill(), CatchesPointer = true }.Clicked += OnTapToContinue;
        stage = new BaseCharacterLoader(Root);
        stage.Clicked += OnTapToContinue;
        party = new Widget(Root, "party") { Place = Place.Fill(), TakesInput = false };
        leaving = new Widget(Root, "leaving") { Place = Place.Centre(Aside, 150) };
        cardHolder = new Widget(Root, "card") { Place = Place.Centre(Aside, 150) };

        words = new Column(Root) { Place = Place.Left(130, 720, y: WordsHeight), Gap = 18, Across = Lean.Start };
        headline = new Label(words, "", Style.Title, Colour.Sun) { Outline = 6, Align = Align.Left, Size = new(680, 60) };
        name = new Label(words, "", Style.Cheer, Colour.White) { Outline = 9, Drop = 7, Align = Align.Left, Size = new(720, 150), TextSize = 130 };
        help = new Label(words, "", Style.Heading, Colour.White) { Outline = 7, Align = Align.Left, Wrap = true };
        purse = new Label(words, "", Style.Title, Colour.White) { Outline = 6, Align = Align.Left, Size = new(620, 76) };
        pieces = new Row(words) { Gap = 16 };
        how = new Label(words, "", Style.Heading, Colour.Sun) { Outline = 5, Align = Align.Left, Size = new(620, 60) };

        occasion = new TitlePlate(Root, "") { Place = Place.TopLeft(110, 44) };

        tapToContinue = new GoOnWord(Root) { Place = Place.Bottom(40, x: Aside) };
        tapToContinue.Add<SelfBlink>(static blink => blink.Faintest = 0.55f);
        left = new RewardCardStack(Root) { Place = Place.BottomLeft(110, 54) };
        skip = new Button(Root, "SHOW ALL", ShowAll) { Place = Place.BottomRight(48, 48, 300, 104) };

        summary = new Widget(Root, "summary") { Place = Place.Fill() };
        new Label(summary, "YOU GOT", Style.Hero, Colour.White) { Place = Place.Top(44), Outline = 7, Drop = 5 };
        cards = new Grid(summary, MostColumns) { Place = Place.Centre(0, 36), Cell = new(232, 356), Gap = new(26, 60), LastRow = Lean.Middle };
        useHint = new Label(summary, "CLICK A REWARD TO USE IT", Style.Label, Colour.White) { Place = Place.Bottom(172), Outline = 5 };
        collect = new Button(Root, "COLLECT", Leave, Role.Primary) { Style = Style.Title };
        use = new Button(Root, "USE IT", () => LeaveFor(shown == null ? null : GainWords.DoorOf(RewardOrder.Flat(shown.Gains).First())))
        {
            Place = Place.BottomLeft(500, 64, 300, 104),
        };
        new Shine(collect);
        nextKit = new Button(Root, "NEXT KIT", () => LeaveFor(shown?.NextKit), Role.Gain) { Style = Style.Title };
        more = new Button(Root, "", ReadOn, Role.Primary) { Place = Place.BottomLeft(110, 54, 480, 116), Name = "more about legend" };
        close = new KeyButton(Root, "x", Leave, Role.Danger) { Place = Place.TopRight(40, 40), Name = "close" };
    }
}
