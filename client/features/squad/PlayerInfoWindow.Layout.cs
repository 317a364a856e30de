using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

public sealed partial class PlayerInfoWindow
{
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
    private Button upgrade = null!, play = null!, found = null!, compare = null!, maxedOut = null!, levelDifference = null!;
    private PlayerInfoWildCard wildCards = null!;
    private LegendRise rise = null!;
    private Panel pad = null!;
    private Widget stand = null!;
    private Row plinth = null!;
    private KeyButton book = null!;
    private Action? wayToHim;

    protected override void Build()
    {
        var room = new Room(Root) { Light = 0.24f };
        var light = new Widget(Root, "light") { Place = Place.Fill(), TakesInput = false };
        stage = new BaseCharacterLoader(Root, room) { Place = Place.Bottom(-10, 1180, 1010, -560) };
        pitches = new SceneObject("pitches", Root).Add<PitchConditionsManager>();
        pad = new Panel(Root) { Place = Place.Right(Theme.Current.Canvas.Side, 1090, 900, -50) };
        var page = new Widget(pad, "page") { Place = Place.Fill(44, 32, 44, 36) };

        // All that the pad leaves free, however wide the window is.
        stand = new Widget(Root, "stand") { Place = Place.Fill(0, 0, 1090 + Theme.Current.Canvas.Side + 28, 0) };

        // Who he is stands at his feet, as on a figure for the shelf; what he can, on the pad.
        plinth = new Row(Root) { Place = Place.Bottom(26, 0, 0, -560), Gap = 18 };
        level = new PlayerLevelUIInfo(plinth) { Size = new(124) };
        var called = new Column(plinth) { Gap = 2 };
        name = new Label(called, "", Style.Hero, Colour.White) { TextSize = 66, Outline = 7, Drop = 5 };
        var born = new Row(called) { Gap = 12 };
        flag = new Image(born) { Size = new(54, 37), Whole = true };
        kind = new Label(born, "", Style.Label, Colour.White) { TextSize = 28, Outline = 5 };
        story = new Panel(Root) { Place = Place.Bottom(180, 720, 340, -560), Name = "his story" };
        var told = new Column(story) { Place = Place.Fill(36, 24, 36, 24), Gap = 12, Along = Lean.Middle };
        quote = Told(Style.Strong);
        bio = Told(Style.Body);
        career = Told(Style.Strong);
        book = new KeyButton(Root, "book", ToggleBio) { Place = Place.TopLeft(Theme.Current.Canvas.Side, 150), Name = "story" };

        sign = new ClassSign(page, legend => classes.Open(legend)) { Place = Place.TopLeft(0, 0, 488, 92) };
        rarity = new FlagMark(page, "") { Place = Place.TopRight(0, 6) };
        pitch = new Label(page, "", Style.Tag, Colour.Quiet) { Place = Place.TopRight(0, 54, 488), Align = Align.Right, TextSize = 24 };

        skillsTitle = new Label(page, "", Style.Label) { Place = Place.TopLeft(0, 142) };
        levelDifference = new Button(page, "NEXT LEVEL", ShowLevelDifferencePopup, Role.Plain)
        {
            Place = Place.TopRight(334, 130, 240, 62), Style = Style.Tag, Name = "next level",
        };
        maxedOut = new Button(page, "TOP LEVEL", role: Role.Plain) { Place = Place.TopRight(82, 130, 240, 62), Style = Style.Tag, Name = "top level" };
        maxedOut.Pressed += _ => ShowTop(true);
        maxedOut.Released += _ => ShowTop(false);
        new KeyButton(page, "i", ShowAttributeInfoPopup, Role.Secondary) { Place = Place.TopRight(0, 130, 66, 62), Name = "attributes" };
        var skills = new Grid(page, 2) { Place = Place.TopLeft(0, 208), Cell = new(488, 78), Gap = new(26, 18) };
        for (var i = 0; i < skillRows.Length; i++) skillRows[i] = new AttributeStatUI(skills);

        ability = new MoveCard(page, ShowAbility) { Place = Place.TopLeft(0, 410, 488, 200) };
        special = new MoveCard(page, ShowSignature, () => steps.Open(Legend)) { Place = Place.TopRight(0, 410, 488, 200) };

        own = new SpecialSign(special);
        special.Show(own);

        cards = new Bar(page) { Place = Place.AlongBottom(48, 147, 0, 350) };
        wildCards = new PlayerInfoWildCard(page, Root, OnWildCardUsed) { Place = Place.BottomRight(0, 135, 330, 72) };
        locked = new Label(page, "", Style.Heading) { Place = Place.Bottom(40) };
        found = new Button(page, "", () => wayToHim?.Invoke()) { Place = Place.BottomRight(0, 0, 820, 116), Style = Style.Heading, Name = "where to find him" };
        compare = new Button(page, "COMPARE", OnCompare, Role.Plain) { Place = Place.BottomLeft(0, 14, 152, 84), Style = Style.Tag, Name = "compare" };
        var buttons = new Row(page) { Place = Place.BottomRight(0, 0), Gap = 20 };
        play = new Button(buttons, "ADD TO SQUAD", OnPlay) { Size = new(330, 0), Style = Style.Label, Name = "into the squad" };
        upgrade = new Button(buttons, "", () => _ = UpgradeCharacterClick(), Role.Gain) { Size = new(480, 0), Name = "upgrade" };
        rise = new LegendRise(Root, light, stage);
        rise.Risen += OnRisen;
        rise.Taught += FlyToAcademy;
        rise.Over += AfterUpgradeCycleComplete;
        classes = new ClassInfoPopup(Root);
        steps = new SpecialStepsPopup(Root);

        Label Told(Style style) => new(told, "", style) { Size = new(648, 0), Align = Align.Left, Wrap = true, TextSize = 26 };
    }

    /// <summary>The new cards fly over to the others, which are counted again.</summary>
    private void OnWildCardUsed(int before)
    {
        wildCards.FlyTo(cards);
        cards.Tween(before, Legend.units, 0.9f, shown => ShowCards((int)MathF.Round(shown))).After(PlayerInfoWildCard.Flight).Then(() =>
        {
            cards.Punch(1.05f);
            UpdateUIValues();
        });
        stage.PlayUpgradeVfx();
    }

    /// <summary>A legend's level is the number on a shirt.</summary>
    private sealed class PlayerLevelUIInfo(SceneObject parent) : PaintedWidget(parent, "level")
    {
        private int shown = 1;

        public int Level { get => shown; set => Show(ref shown, value); }
        public override string Caption => $"{shown}";
        protected override object? Appearance => shown;
        protected override void Paint(Pen pen, SKRect box) => pen.Level(box.MidX, box.MidY, box.Width, shown, Role.Own);
    }

    /// <summary>How good he is at something, what his next level adds, and how good he can become.</summary>
    private sealed class AttributeStatUI : Widget
    {
        private readonly Label name, value;
        private readonly Icon pin;
        private readonly Bar bar;

        public AttributeStatUI(SceneObject parent) : base(parent, "skill")
        {
            pin = new Icon(this, "star", 62) { Place = Place.Left(0) };
            name = new Label(this, "", Style.Tag, Colour.Quiet) { Place = Place.TopLeft(74) };
            value = new Label(this, "", Style.Label) { Place = Place.TopRight(0, -4) };
            bar = new Bar(this) { Place = Place.AlongBottom(32, 6, 72) };
        }

        public void Show(string skill, string sign, int now, int more, int most)
        {
            (name.Text, pin.Pin) = (skill, sign);
            value.Text = more > 0 ? $"{now} <color=#{Theme.Current[Role.Gain].Deep.ToString()[3..]}>+{more}</color>" : $"{now}";
            (bar.Most, bar.Value, bar.Role) = (Math.Max(1, most), now, Role.Own);
        }

        /// <summary>What he could be, for as long as somebody wants to see it.</summary>
        public void Dream(int skill) => (value.Text, bar.Value, bar.Role) = ($"{skill}", skill, Role.Sun);
    }

    /// <summary>Something that only he can do. A touch lets him show it.</summary>
    private sealed class MoveCard : Panel
    {
        private readonly Icon pin;
        private readonly Label title, name, text;
        private readonly Row points;
        private int reached;

        /// <param name="explained">Says what its steps are; nothing for what has none.</param>
        public MoveCard(SceneObject parent, Action shown, Action? explained = null) : base(parent, PanelKind.Well)
        {
            pin = new Icon(this, "star", 104) { Place = Place.TopLeft(14, 14) };
            title = new Label(this, "", Style.Note, Colour.Quiet) { Place = Place.TopLeft(132, 14), TextSize = 22 };
            name = new Label(this, "", Style.Label) { Place = Place.TopLeft(132, 40, 262), Align = Align.Left };
            text = new Label(this, "", Style.Note, Colour.Quiet) { Place = Place.TopLeft(132, 82, 340), Wrap = true, Align = Align.Left, TextSize = 22 };
            points = new Row(this) { Place = Place.BottomLeft(11, 40), Gap = 0 };
            new KeyButton(this, "play", shown, Quorvale.Engine.Role.Secondary) { Place = Place.TopRight(10, 10, 66, 66) };
            if (explained == null) return;
            text.Size = text.Size with { X = 268 };
            new KeyButton(this, "i", explained, Quorvale.Engine.Role.Plain) { Place = Place.BottomRight(10, 10, 66, 66), Name = "steps" };
        }

        /// <summary>How many of its five steps it has made; 0 for what has no steps.</summary>
        public int Points
        {
            set
            {
                if (value == reached) return;
                foreach (var star in points.Children.ToArray()) star.Destroy();
                for (var i = 0; i < 5; i++)
                {
                    var star = new Icon(points, "star", 22) { Opacity = i < value ? 1 : 0.22f };
                    if (reached > 0 && i >= reached && i < value) star.Punch(2.2f, 0.5f);
                }
                reached = value;
            }
        }

        /// <summary>In place of a picture that says less.</summary>
        public void Show(SpecialSign sign)
        {
            pin.SetActive(false);
            sign.Place = Place.TopLeft(18, 14, 96, 96);
        }

        public void Show(string sign, string what, string called, string tells) =>
            (pin.Pin, title.Text, name.Text, text.Text) = (sign, what, called.ToUpperInvariant(), tells);
    }
}
