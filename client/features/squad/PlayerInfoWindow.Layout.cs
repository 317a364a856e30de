/*
 * Builds the widgets of the legend page once and connects their buttons, with most texts left
 * empty for ShowLegend and UpdateUIValues to fill. The legend, his name and his story share one
 * axis on the left, while the pad on the right holds abilities, skills, cards and the key at the
 * bottom. The widget fields are null until Build has run, so nothing may use them earlier.
 * OnWildCardUsed plays the arrival of new cards, and two small private widgets draw the present
 * and the next level.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

public sealed partial class PlayerInfoWindow
{
    /// <summary>
    /// StageAside shifts the stage, the plinth and the story alike; change it here, or he no longer
    /// stands over his own name.
    /// </summary>
    private const float PadWidth = 820, StageAside = -430;

    /// <summary>
    /// Also used by OnPropertiesSet, which fits the stage to the height from this same place.
    /// </summary>
    private static readonly Place StagePlace = Place.Bottom(-10, 1250, 1068, StageAside);

    private readonly AttributeStatUI[] skillRows = new AttributeStatUI[4];
    private BaseCharacterLoader stage = null!;
    private PitchConditionsManager pitches = null!;
    private PlayerLevelUIInfo level = null!;
    private Image flag = null!;
    private Label name = null!, kind = null!, quote = null!, bio = null!, career = null!, pitch = null!, skillsTitle = null!, locked = null!;
    private ClassSign sign = null!;
    private ClassInfoPopup classes = null!;
    private SpecialStepsPopup steps = null!;
    private Panel story = null!;
    private MoveCard ability = null!, special = null!;
    private SpecialSign own = null!;
    private FlagMark rarity = null!;
    private Bar cards = null!;
    private Button upgrade = null!, found = null!, maxedOut = null!;
    private NextShirt levelDifference = null!;
    private StepStars stars = null!;
    private Tile play = null!;
    private PlayerInfoWildCard wildCards = null!;
    private LegendRise rise = null!;
    private Panel pad = null!;
    private Widget stand = null!;
    private Column asides = null!;
    /// <summary>
    /// Set by ShowWhereHeIs for the present legend and null when no window leads to him.
    /// </summary>
    private Action? wayToHim;

    protected override void Build()
    {
        var room = new Room(Root) { Light = 0.24f };
        var light = new Widget(Root, "light") { Place = Place.Fill(), TakesInput = false };
        stage = new BaseCharacterLoader(Root, room) { Place = StagePlace };
        pitches = new SceneObject("pitches", Root).Add<PitchConditionsManager>();
        pad = new Panel(Root) { Place = Place.Right(Theme.Current.Canvas.Side, PadWidth, 900, -50) };
        // The margins of 40 leave 740 of the pad's 820. Two columns of 358 with a gap of 24 fill
        // that exactly, so these numbers change together.
        var page = new Widget(pad, "page") { Place = Place.Fill(40, 30, 40, 34) };

        // All that the pad leaves free, however wide the window is.
        stand = new Widget(Root, "stand") { Place = Place.Fill(0, 0, PadWidth + Theme.Current.Canvas.Side + 28, 0) };

        // Who he is stands at his feet, as on a figure for the shelf; what he can, on the pad.
        var plinth = new Row(Root) { Place = Place.Bottom(26, 0, 0, StageAside), Gap = 18 };
        level = new PlayerLevelUIInfo(plinth) { Size = new(124) };
        var called = new Column(plinth) { Gap = 2 };
        name = new Label(called, "", Style.Hero, Colour.White) { TextSize = 76, Outline = 7, Drop = 5 };
        var born = new Row(called) { Gap = 12 };
        flag = new Image(born) { Size = new(54, 37), Whole = true };
        kind = new Label(born, "", Style.Label, Colour.White) { TextSize = 28, Outline = 5 };
        // Hidden by ShowLegend and opened by ToggleBio, over the figure on the same axis.
        story = new Panel(Root) { Place = Place.Bottom(180, 720, 340, StageAside), Name = "his story" };
        var told = new Column(story) { Place = Place.Fill(36, 24, 36, 24), Gap = 12, Along = Lean.Middle };
        quote = Told(Style.Strong);
        bio = Told(Style.Body);
        career = Told(Style.Strong);

        // What one may ask about him, beside him; what one does for him, below on the pad.
        asides = new Column(Root) { Place = Place.TopLeft(Theme.Current.Canvas.Side, 150), Gap = Theme.Current.Space.M };
        new Tile(asides, "book", "STORY", ToggleBio) { Name = "story", IsQuiet = true };
        new Tile(asides, "search", "COMPARE", OnCompare) { Name = "compare", IsQuiet = true };
        play = new Tile(asides, "squad", "SQUAD", OnPlay) { Name = "into the squad", Flag = "ADD TO" };

        rarity = new FlagMark(pad, "") { Place = Place.TopRight(56, -18) };
        // The lambda reads the classes field only when pressed, which is why the popup can be made
        // further down; the steps popup below works the same way.
        sign = new ClassSign(page, legend => classes.Open(legend)) { Place = Place.TopLeft(0, 0, 400, 84) };
        pitch = new Label(page, "", Style.Tag, Colour.Quiet) { Place = Place.TopRight(0, 24, 310), Align = Align.Right };

        ability = new MoveCard(page, ShowAbility) { Place = Place.TopLeft(0, 102, 358, 232) };
        special = new MoveCard(page, ShowSignature) { Place = Place.TopRight(0, 102, 358, 232) };
        // A child of the special card, so it moves with it.
        own = new SpecialSign(special) { Place = Place.TopLeft(18, 16, 96, 96) };
        stars = new StepStars(page, () => steps.Open(Legend)) { Place = Place.TopRight(12, 62, 176, 46), Name = "steps" };

        skillsTitle = new Label(page, "", Style.Tag, Colour.Quiet) { Place = Place.TopLeft(0, 382) };
        // This key has no click action: it works while held, with Pressed showing the top values
        // and Released taking them back.
        maxedOut = new Button(page, "TOP LEVEL", role: Role.Plain) { Place = Place.TopRight(80, 368, 200, 56), Style = Style.Tag, Name = "top level" };
        maxedOut.Pressed += _ => ShowTop(true);
        maxedOut.Released += _ => ShowTop(false);
        new KeyButton(page, "i", ShowAttributeInfoPopup) { Place = Place.TopRight(0, 368, 64, 56), Name = "attributes" };
        var skills = new Grid(page, 2) { Place = Place.TopLeft(0, 434), Cell = new(358, 68), Gap = new(24, 14) };
        // One row for each skill; InitiliseStatAttribute fills them by index, so names, pins and
        // values must cover all four.
        for (var i = 0; i < skillRows.Length; i++) skillRows[i] = new AttributeStatUI(skills);

        // Gets no place here, because UpdateUIValues sets it anew depending on which buttons stand
        // beside and below it.
        cards = new Bar(page);
        wildCards = new PlayerInfoWildCard(page, Root, OnWildCardUsed) { Place = Place.BottomRight(104, 142, 200, 88) };
        levelDifference = new NextShirt(page, ShowLevelDifferencePopup) { Place = Place.BottomRight(0, 142, 88, 88), Name = "next level" };
        // This label and the two buttons after it share the foot of the pad. At most one is shown:
        // upgrade needs an unlocked legend, the other two a locked one, and the label only steps
        // in when the button is hidden.
        locked = new Label(page, "", Style.Heading) { Place = Place.Bottom(40) };
        // Looks up wayToHim at the press, so the one button serves whichever legend is shown.
        found = new Button(page, "", () => wayToHim?.Invoke()) { Place = Place.AlongBottom(124, 0), Style = Style.Heading, Name = "where to find him" };
        upgrade = new Button(page, "", () => _ = UpgradeCharacterClick(), Role.Gain) { Place = Place.AlongBottom(124, 0), Name = "upgrade" };
        // The celebration reports back in three events: Risen changes the shirt number, Taught
        // sends experience to the academy, and Over brings the page back.
        rise = new LegendRise(Root, light, stage);
        rise.Risen += OnRisen;
        rise.Taught += FlyToAcademy;
        rise.Over += AfterUpgradeCycleComplete;
        classes = new ClassInfoPopup(Root);
        steps = new SpecialStepsPopup(Root);

        // The width of 648 is the story's 720 less its two margins of 36.
        Label Told(Style style) => new(told, "", style) { Size = new(648, 0), Align = Align.Left, Wrap = true, TextSize = 26 };
    }

    /// <summary>The new cards fly over to the others, which are counted again.</summary>
    private void OnWildCardUsed(int before)
    {
        // The cards fly to the bar itself, whose middle is read now.
        wildCards.FlyTo(cards);
        // Counting waits for one flight, so the number starts to move as the first card lands. The
        // steps in between, say 42 to 47, are rounded because ShowCards takes whole cards.
        cards.Tween(before, Legend.units, 0.9f, shown => ShowCards((int)MathF.Round(shown))).After(PlayerInfoWildCard.Flight).Then(() =>
        {
            cards.Punch(1.05f);
            // Only now does the whole page follow, since the new cards may have made an upgrade
            // possible.
            UpdateUIValues();
        });
        stage.PlayUpgradeVfx();
    }

    /// <summary>A legend's level is the number on a shirt.</summary>
    private sealed class PlayerLevelUIInfo(SceneObject parent) : PaintedWidget(parent, "level")
    {
        private int shown = 1;

        /// <summary>
        /// May differ from the legend's own level for a while: Celebrate puts the old number back,
        /// and OnRisen sets the new one.
        /// </summary>
        public int Level { get => shown; set => Show(ref shown, value); }
        public override string Caption => $"{shown}";
        protected override object? Appearance => shown;
        protected override void Paint(Pen pen, SKRect box) => pen.Level(box.MidX, box.MidY, box.Width, shown, Role.Own);
    }

    /// <summary>The shirt that he will wear next waits at the end of his cards. A touch tells what comes with it.</summary>
    private sealed class NextShirt : Pressable
    {
        /// <summary>
        /// Written through Level only; UpdateUIValues gives it his level plus one and hides the
        /// shirt once he is maxed.
        /// </summary>
        private int number;

        public NextShirt(SceneObject parent, Action told) : base(parent, "next level", Role.Plain) => Clicked += told;

        public int Level { set => Show(ref number, value); }
        public override string Caption => $"{number}";
        protected override ButtonStyle Slab => Theme.Current.Buttons.Key;
        protected override object? Appearance => (number, State);
        protected override void PaintFace(Pen pen, SKRect face, Tone tone) => pen.Level(face.MidX, face.MidY, face.Height - 6, number, Role.Sun);
    }
}
