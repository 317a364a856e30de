using Quorvale.Engine;

namespace Quorvale;

public sealed partial class PlayerInfoWindow
{
    private readonly SkillRow[] skillRows = new SkillRow[4];
    private Room room = null!;
    private Image figure = null!, abilityPicture = null!;
    private LevelShirt level = null!;
    private Label name = null!, kind = null!, bio = null!, abilityName = null!, abilityText = null!, specialName = null!, specialText = null!, locked = null!;
    private Icon specialIcon = null!;
    private FlagMark rarity = null!;
    private Bar cards = null!;
    private Button upgrade = null!, play = null!;

    protected override void Build()
    {
        room = new Room(Root) { Light = 0.24f };
        figure = new Image(Root) { Place = Place.BottomLeft(90, -40, 640, 960), Whole = true };
        var pad = new Panel(Root) { Place = Place.TopRight(Theme.Current.Canvas.Side, 140, 1090, 888) };
        var page = new Widget(pad, "page") { Place = Place.Fill(48, 36, 48, 40) };
        level = new LevelShirt(page) { Place = Place.TopLeft(-6, -6, 130, 130) };
        name = new Label(page, "", Style.Hero) { Place = Place.TopLeft(140, -6), TextSize = 70 };
        kind = new Label(page, "", Style.Strong, Colour.Quiet) { Place = Place.TopLeft(142, 82) };
        rarity = new FlagMark(page, "") { Place = Place.TopRight(0, 8) };
        bio = new Label(page, "", Style.Body, Colour.Quiet) { Place = Place.TopLeft(0, 136, 990, 64), Wrap = true, Align = Align.Left, TextSize = 26 };

        var skills = new Grid(page, 2) { Place = Place.TopLeft(0, 216), Cell = new(484, 82), Gap = new(26, 14) };
        for (var i = 0; i < skillRows.Length; i++) skillRows[i] = new SkillRow(skills);

        var ability = new Panel(page, PanelKind.Well) { Place = Place.TopLeft(0, 414, 484, 190) };
        abilityPicture = new Image(ability) { Place = Place.Left(16, 116, 116), Whole = true };
        abilityName = new Label(ability, "", Style.Label) { Place = Place.TopLeft(148, 18, 320), Align = Align.Left };
        abilityText = new Label(ability, "", Style.Note, Colour.Quiet) { Place = Place.TopLeft(148, 62, 320, 118), Wrap = true, Align = Align.Left, TextSize = 23 };
        var special = new Panel(page, PanelKind.Well) { Place = Place.TopRight(0, 414, 484, 190) };
        specialIcon = new Icon(special, "bat", 110) { Place = Place.Left(18) };
        specialName = new Label(special, "", Style.Label) { Place = Place.TopLeft(148, 18, 320), Align = Align.Left };
        specialText = new Label(special, "", Style.Note, Colour.Quiet) { Place = Place.TopLeft(148, 62, 320, 118), Wrap = true, Align = Align.Left, TextSize = 23 };

        cards = new Bar(page) { Place = Place.AlongBottom(52, 144) };
        locked = new Label(page, "", Style.Heading) { Place = Place.Bottom(40) };
        var buttons = new Row(page) { Place = Place.BottomRight(0, 0), Gap = 24 };
        play = new Button(buttons, "LET HIM PLAY", OnPlay) { Size = new(360, 0), Name = "into the squad" };
        upgrade = new Button(buttons, "", () => _ = OnUpgrade(), Role.Gain) { Size = new(470, 0), Name = "upgrade" };
    }

    /// <summary>A legend's level is the number on a shirt.</summary>
    private sealed class LevelShirt(SceneObject parent) : PaintedWidget(parent, "level")
    {
        private int shown = 1;

        public int Level { get => shown; set => Show(ref shown, value); }
        public override string Caption => $"{shown}";
        protected override object? Appearance => shown;
        protected override void Paint(Pen pen, SkiaSharp.SKRect box) => pen.Level(box.MidX, box.MidY, box.Width, shown, Role.Own);
    }

    /// <summary>How good he is at something, and what his next level adds.</summary>
    private sealed class SkillRow : Widget
    {
        private readonly Label name, value;
        private readonly Bar bar;

        public SkillRow(SceneObject parent) : base(parent, "skill")
        {
            name = new Label(this, "", Style.Tag, Colour.Quiet) { Place = Place.TopLeft() };
            value = new Label(this, "", Style.Label) { Place = Place.TopRight(0, -4) };
            bar = new Bar(this) { Place = Place.AlongBottom(34, 4) };
        }

        public void Show(string skill, int now, int more, int most)
        {
            name.Text = skill;
            value.Text = more > 0 ? $"{now} <color=#{Theme.Current[Role.Gain].Deep.ToString()[3..]}>+{more}</color>" : $"{now}";
            (bar.Most, bar.Value) = (Math.Max(1, most), now);
        }
    }
}
