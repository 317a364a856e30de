using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <param name="title">What opens.</param>
/// <param name="trophies">From so many on.</param>
/// <param name="about">What one does there, line by line, each with its pin.</param>
/// <param name="shortcut">The last line names another way in: what its button says and does.</param>
/// <param name="ground">Where they play behind it.</param>
/// <param name="promise">What he looks forward to, in a few words.</param>
public sealed class UnlockPreviewProperties(string title, int trophies, IReadOnlyList<(string Pin, string Text)> about,
    (string Text, Action Take)? shortcut, StadiumName ground, string promise) : PanelProperties
{
    public StadiumName Ground { get; } = ground;
    public string Promise { get; } = promise;
    public string Title { get; } = title;
    public int Trophies { get; } = trophies;
    public IReadOnlyList<(string Pin, string Text)> About { get; } = about;
    public (string Text, Action Take)? Shortcut { get; } = shortcut;
}

/// <summary>Behind a door that is still closed: what waits there, and how far it is.</summary>
public sealed class UnlockPreview : APanelController<UnlockPreviewProperties>
{
    private const float Edge = 36, Column = 480, Gap = 24;

    private PopupFrame frame = null!;
    private Gate? gate;
    private Row about = null!;
    private Label when = null!;
    private Bar way = null!;
    private Button road = null!, shortcut = null!;

    public static void Show(string title, int trophies, IReadOnlyList<(string Pin, string Text)> about, (string Text, Action Take)? shortcut = null,
        StadiumName ground = StadiumName.Outdoor_Mumbai, string promise = "") =>
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.UnlockPreview, new UnlockPreviewProperties(title, trophies, about, shortcut, ground, promise));

    protected override void Build()
    {
        BePopup();
        new Veil(Root);
        frame = new PopupFrame(Root, "", 3 * Column + 2 * (Gap + Edge), 920, Close);
        about = new Row(frame) { Place = Place.Top(480), Gap = Gap };
        when = new Label(frame, "", Style.Heading) { Place = Place.BottomLeft(Edge + 12, 112) };
        way = new Bar(frame, role: Role.Sun);
        road = new Button(frame, "TROPHY ROAD", GoToRoad, Role.Primary);
        shortcut = new Button(frame, "", () => Properties!.Shortcut?.Take(), Role.Gain) { Place = Place.BottomRight(Edge, 40, Column, 120) };
    }

    protected override void OnPropertiesSet()
    {
        var (mine, needed) = (UserSession.Instance.MaxTrophy, Properties!.Trophies);
        frame.Title = Properties.Title;
        // The player may have another captain by now. The title and the key to close it lie over them.
        gate.OrNull()?.Destroy();
        gate = new Gate(frame, Properties.Ground, Properties.Promise) { Place = Place.Top(Edge, 3 * Column + 2 * Gap, 420), SiblingIndex = 1 };
        when.Text = $"UNLOCKS AT {needed} {{cup}}";
        // A door that his best day has opened stays open, whatever he has lost since.
        (way.Value, way.Text) = (mine / (float)needed, mine > UserSession.Instance.Trophy ? $"YOUR BEST: {mine}/{needed}" : $"{mine}/{needed}");
        foreach (var card in about.Children.ToArray()) card.Destroy();
        foreach (var (pin, text) in Properties.About)
        {
            var card = new Panel(about, PanelKind.Well) { Size = new(Column, 220) };
            _ = new Icon(card, pin, 116) { Place = Place.Left(22) };
            _ = new Label(card, text, Style.Strong) { Place = Place.Fill(156, 14, 20, 14), Wrap = true, Align = Align.Left };
        }
        // The other way in stands below the line that tells of it.
        var other = Properties.Shortcut;
        shortcut.SetActive(other != null);
        shortcut.Text = other?.Text ?? "";
        var aside = other == null ? 0 : Column + Gap;
        road.Place = Place.BottomRight(Edge + aside, 40, Column, 120);
        way.Place = Place.BottomLeft(Edge, 44, 2 * Column + Gap - aside, 60);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
    }

    private void GoToRoad()
    {
        Close();
        Doors.Open(UIController.UIWindowName.TrophyRoadWindow);
    }

    private void Close() => UIFrame.Instance!.HidePanel(ScreenId);

    /// <summary>Behind it waits the ground, and on it somebody who wants to play the player's captain.</summary>
    private sealed class Gate : PaintedWidget
    {
        private const float Tall = 440, Wide = 488, Aside = 500;
        private const CharacterId Rival = CharacterId.Frio;

        private readonly StadiumName ground;
        private readonly string promise;

        public Gate(SceneObject parent, StadiumName ground, string promise) : base(parent, "gate")
        {
            (this.ground, this.promise) = (ground, promise);
            _ = new LegendWindow(this, UserSession.Instance.Captain?.mCharacterId ?? CharacterId.Dorez) { Place = Place.Bottom(0, Wide, Tall, -Aside) };
            _ = new LegendWindow(this, Rival, isForOpponent: true) { Place = Place.Bottom(0, Wide, Tall, Aside) };
            new Label(this, "VS", Style.Hero, Colour.White) { Place = Place.Centre(0, 10), TextSize = 130, Outline = 10, Drop = 6 }.Add<Breathing>();
        }

        protected override object? Appearance => ground;

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Canvas.Save();
            using (var edge = Pen.Shape(path => path.AddRoundRect(box, pen.Theme.Radius.M, pen.Theme.Radius.M)))
                pen.Canvas.ClipPath(edge, SKClipOperation.Intersect, true);
            pen.Cover($"ground_{ground}", box, focusY: 0.42f);
            pen.Canvas.Restore();
            if (promise != "") pen.Text(promise, box.MidX, box.Bottom - 44, Style.Heading, SKColors.White, Align.Centre, 620, stroke: 8);
        }
    }
}
